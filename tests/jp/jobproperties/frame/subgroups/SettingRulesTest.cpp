/*
 * Checks the rules between settings on a model without a window: which switch disables a setting,
 * and what else changes when one is set. A fixture opens sample jobs, selects them and loads them
 * into the model, and the tests then write to the selected jobs together or to a single one.
 * SettingRules is asked either for the selection as a whole or for one job, and its follow-up
 * changes are read back job by job. Several tests use two jobs that differ, because a rule may
 * have to act in one and leave the other alone.
 */
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/ui/framework/SettingRules.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/jpmanager/SampleJobs.h"

#include <gtest/gtest.h>

namespace
{
using namespace Key;

class Rules : public testing::Test
{
protected:
    void Open(const std::vector<std::string>& jobs)
    {
        // The old session has to be gone before the next one opens on the same sample; a plain
        // assignment would destroy it only afterwards.
        session.reset();
        session = sample.Open(jobs);
        std::vector<int> all(jobs.size());
        for (size_t i = 0; i < all.size(); ++i)
            all[i] = static_cast<int>(i);
        // Selecting comes before loading, since the model loads the selected jobs. Two jobs give
        // the indices 0 and 1, which the job parameters below refer to.
        Model().SetJobSelected(all);
        Model().LoadSelectedJobs();
    }
    QZControlInfo& Model() const { return session->GetModel(); }
    // Writes to the selected jobs, which after Open are all that were opened. A negative result
    // means the model refused the setting, and the rest of the list is then skipped.
    void Set(const KeyValues& settings) const
    {
        for (const KeyValue& setting : settings)
            ASSERT_GE(Model().SetControlSetting(setting.key, setting.value), 0) << setting.key;
    }
    // Writes to one job behind the selection, so the selected jobs are loaded again to bring the
    // model's common values up to date.
    void SetIn(int job, const KeyValue& setting) const
    {
        ASSERT_GE(Model().SetJobControlSetting(job, setting), 0) << setting.key;
        Model().LoadSelectedJobs();
    }
    String Get(int job, const String& key) const
    {
        KeyValue setting(key);
        Model().GetJobControlSetting(job, setting);
        return setting.value;
    }
    // Sets the value first and applies the rules afterwards, as FollowChange gets only the key and
    // has to find the new value in the model. The result names the settings that changed along
    // with it.
    Strings Change(const KeyValue& setting, JP_UI_TYPE type = UITYPE_APPLICATION) const
    {
        Set({setting});
        return SettingRules(Model(), type).FollowChange(setting.key);
    }

    // Declared before the session, so it is destroyed after it.
    SampleJobs sample;
    SampleJobs::Session session;
};
}  // namespace

TEST_F(Rules, NameTheSwitchThatDisablesASetting)
{
    const KeyValue banner(QZBannerPage, "True");
    const KeyValue templates(QZBannerSource, "Templates");
    const KeyValue cover(QZPrintCover, "BeforeJob");
    // A row holds the settings to make, the key to ask about and the switch expected to disable
    // it; an empty reason means that the key is usable. Where switches depend on each other, the
    // rows go down step by step: QZCoverPagePaperCatalog is held back first by QZBannerPage, then
    // by QZBannerTemplates while no cover is printed, and is free with "BeforeJob".
    const struct {
        KeyValues settings;
        String key, reason;
    } cases[] = {
        {{},                                                                    QZImageUnit,             QZImageFlag           },
        {{{QZImageFlag, "True"}},                                               QZImageBackX,            ""                    },
        {{{QZImageFlag, "True"}, {QZImageAlign, "True"}},                       QZImageBackY,            QZImageAlign          },
        {{{QZImageFlag, "True"}, {QZImageAlign, "True"}},                       QZImageFrontY,           ""                    },
        {{},                                                                    QZCentering,             QZRIPBooklet          },
        {{},                                                                    QZRIPBooklet,            ""                    },
        {{{QZRIPBooklet, "TwoUp"}},                                             QZCentering,             ""                    },
        {{},                                                                    QZCorrection,            QZGradation           },
        {{{QZImagePosition, "True"}},                                           QZCorrection,            ""                    },
        {{},                                                                    QZSheetsInPad,           QZPadPrinting         },
        {{{QZPadPrinting, "True"}},                                             QZPadBackCoverTray,      QZPadCover            },
        {{{QZPadPrinting, "True"}, {QZPadCover, "True"}},                       QZPadBackCoverTray,      ""                    },
        {{},                                                                    QZCoverPagePaperCatalog, QZBannerPage          },
        {{banner},                                                              QZCoverPagePaperCatalog, ""                    },
        {{banner},                                                              QZPrintCover,            QZBannerSource        },
        {{banner, templates},                                                   QZBannerPageCount,       QZBannerSource        },
        {{banner, templates},                                                   QZCoverPagePaperCatalog, QZBannerTemplates     },
        {{banner, templates, cover},                                            QZCoverPagePaperCatalog, ""                    },
        {{banner, templates, cover, {QZBannerTemplates, "Modern"}},
         QZCoverPagePaperCatalog,                                                                        QZBannerTemplates     },
        {{},                                                                    QZEnvelopeEncloseSheet,  QZMailMaker           },
        {{{QZMailMaker, "True"}},                                               "*QZEnvelopeInsert2",    QZEnvelopeEncloseSheet},
        {{{QZDisplayJobTracking, "True"}, {QZAccountSetting, "AlwaysUseLast"}},
         QZAccountShowLast,                                                                              QZAccountSetting      },
 // Without the login panel these are ordinary settings.
        {{{JPUserAuthGuest, "True"}},                                           QZUserAuthPwd,           ""                    },
    };
    for (const auto& row : cases) {
        // Opened anew for each row, so no setting of the row before is left over.
        Open({"101"});
        Set(row.settings);
        const SettingRules rules(Model(), UITYPE_APPLICATION);
        EXPECT_EQ(rules.GetDisablingKey(row.key), row.reason) << "row " << &row - cases;
        // With a single job, the answer for the selection and the answer for job 0 must agree.
        EXPECT_EQ(rules.GetDisablingKey(row.key, 0), row.reason) << "row " << &row - cases;
    }
}

TEST_F(Rules, OneJobWithoutABookletDisablesItsSettingsForAllButNotForEach)
{
    // The same job twice gives two that start out alike, so the booklet set next is their only
    // difference.
    Open({"101", "101"});
    SetIn(1, {QZRIPBooklet, "TwoUp"});
    const SettingRules rules(Model(), UITYPE_APPLICATION);
    // Job 0 still has no booklet, which blocks centering for the selection, although job 1 on its
    // own allows it.
    EXPECT_FALSE(rules.Allows(QZCentering));
    EXPECT_TRUE(rules.Allows(QZCentering, 1));

    // The two booklets are of different kinds, yet centering is allowed: what counts is that each
    // job has one. The rules object is the same as before, so it must read the model when asked.
    SetIn(0, {QZRIPBooklet, "TwoUpRight"});
    EXPECT_TRUE(rules.Allows(QZCentering));
}

TEST_F(Rules, EachJobMirrorsItsOwnFront)
{
    Open({"101", "102"});
    Set({
        {QZImageFlag,   "True"},
        {QZImageBackX,  "70"  },
        {QZImageFrontY, "-100"}
    });
    // From here on the fronts differ: -25 in job 0 and the untouched value in job 1.
    SetIn(0, {QZImageFrontX, "-25"});
    Change({QZImageAlign, "True"});
    // Aligning turns the sign of X and copies Y. Job 0 gets 25 from -25, and job 1 gets 0, so the
    // 70 set before is overwritten in both; Y stays -100.
    EXPECT_EQ(Get(0, QZImageBackX), "25");
    EXPECT_EQ(Get(1, QZImageBackX), "0");
    EXPECT_EQ(Get(1, QZImageBackY), "-100");

    // What differs is left to each job.
    Change({QZImageFlag, "False"});
    // FrontX differs between the jobs and is kept at -25. FrontY was -100 in both and goes back to
    // 0.
    EXPECT_EQ(Get(0, QZImageFrontX), "-25");
    EXPECT_EQ(Get(0, QZImageFrontY), "0");
}

TEST_F(Rules, TheCorrectionIsResetOnlyInJobsThatAdjustNothing)
{
    Open({"101", "102"});
    Set({
        {QZGradation,  "True"  },
        {QZCorrection, "Manual"}
    });
    SetIn(1, {QZImagePosition, "True"});
    // The key is reported although only job 0 changes. Job 1 still adjusts the image position, so
    // its correction keeps a use and stays "Manual".
    EXPECT_EQ(Change({QZGradation, "False"}), Strings{QZCorrection});
    EXPECT_EQ(Get(0, QZCorrection), "False");
    EXPECT_EQ(Get(1, QZCorrection), "Manual");
}

TEST_F(Rules, AHotFolderLeavesTheWholeBannerToTheDocumentOrNoneOfIt)
{
    Open({"101"});
    // Leaving the banner to the document must leave its details to it as well, or a hot folder
    // would force a source on a banner it has not decided about.
    Change({QZBannerPage, GetUnknownSetting()}, UITYPE_HOT_FOLDER);
    EXPECT_TRUE(IsUnknownSetting(Get(0, QZBannerSource)));
    EXPECT_TRUE(IsUnknownSetting(Get(0, QZBannerPageCount)));

    Set({
        {QZBannerTemplates, "Modern"}
    });
    Change({QZBannerPage, "False"}, UITYPE_HOT_FOLDER);
    // Switching the banner off gives the source a definite value again, while the template set in
    // between is not touched.
    EXPECT_EQ(Get(0, QZBannerSource), "Document");
    EXPECT_EQ(Get(0, QZBannerTemplates), "Modern");
}
