// What a snapshot of the jobs gives back.
#include "RulesTest.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"

namespace
{
using namespace Key;

class Snapshots : public Rules
{
protected:
    /// All that the model holds of a job, under a keyword or not.
    KeyValues GetAll(int job) const
    {
        KeyValues all;
        KeyValues records;
        session->GetJobManager().GetJobPropertiesFromUI(job, all, records, false, true);
        Model().GetSlipSheetSettings(job, records);
        Model().GetEnTJMappingInfo(job, records);
        StrUtl::AppendSets(records, all, false);
        return all;
    }
    /// A setting, an entry, the medium of an extra sheet, and a mapping.
    void ChangeAll() const
    {
        const String duplex = Get(0, QZDuplex) == L"TopBottom" ? L"TopTop" : L"TopBottom";
        Set({{QZDuplex, duplex}});
        Model().GetMixedMediaInfo()->AddSetting(MM_PAGE_RANGE, {{QZMediaType, L"Recycled"}}, L"9", false, 0);
        for (const int job : {0, 1}) {
            Model().UpdateSlipSheetSettings(job, {KeyValue(QZMediaType, L"Recycled")});
            Model().SetEnTJValueToMapping(job, true);
        }
    }
};
}  // namespace

TEST_F(Snapshots, HoldAllThatTheJobsHave)
{
    Open({"101", "102"});
    const KeyValues former[] = {GetAll(0), GetAll(1)};
    const JobSnapshot before(Model());
    EXPECT_TRUE(before.IsCurrent());

    ChangeAll();
    const KeyValues changed = GetAll(1);
    EXPECT_EQ(before.GetChanges(), (Strings{QZDuplex, QZMMInUse}));

    before.Restore(0);
    EXPECT_EQ(GetAll(0), former[0]);
    EXPECT_EQ(GetAll(1), changed) << "it was not asked for";
    EXPECT_TRUE(before.GetChanges(0).empty());

    before.Restore();
    EXPECT_EQ(GetAll(1), former[1]);
    EXPECT_TRUE(before.IsCurrent());
    Model().SetEnTJValueToMapping(1, true);
    EXPECT_FALSE(before.IsCurrent()) << "no keyword holds the mapping";
    before.Restore();
    Model().GetMixedMediaInfo()->m_settings->GetSettingData(kSelectedJobs)->m_chapters = L"3";
    EXPECT_FALSE(before.IsCurrent()) << "the window shows other chapters than the jobs have";
    before.Restore();
    // Nor have today's entries become those with which the job came.
    Model().RestoreJobDefaultMixedMediaSettings(1);
    EXPECT_EQ(GetAll(1), former[1]);
}
