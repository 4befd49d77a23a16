// A small printer with every kind of mixed media, and jobs for it.
#pragma once

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

#include <string>

// Gives tests a printer description as text and a struct that loads it, creates jobs and shortens
// the usual calls on them. A test fills jobs by number through Add, calls Show to load the
// selected ones into the window, and reads the result back with Pages. Job number -1 stands for
// the window's own data, which exists even with no job created. The model owns everything; the two
// references beside it point into it. A separate template judges from repeated timings whether
// work grows in line with the number of entries.
inline const char kMixedMediaPrinter[] = R"PPD(*PPD-Adobe: "4.3"
*FormatVersion: "4.3"
*LanguageVersion: English
*LanguageEncoding: ISOLatin1
*PCFileName: "MIXED.PPD"
*Manufacturer: "VYX"
*ModelName: "Mixed Media"
*%VYXValue QZMixedMedia: Dovrik
*%VYXValue QZEnableChapter: Dovrik
*%VYXValue QZEnableSubsetFinishing: Dovrik
*%VYXValue QZEnableMixedMediaCoverPages: Dovrik
*%VYXValue QZEnableMixedMediaInsertion: Dovrik
*%VYXValue QZEnableMixedMediaTabs: Dovrik
*%VYXGroup FPMedia/Media: ""
*%VYXGroup FPFinishing/Finishing: ""
*OpenGroup: FPMedia/Media
*OpenUI *PageSize/Page Size: PickOne
*%VYXFlags: "MixedMedia|MMInsertion|MMBlank|MMTab|MMCover|ImposeMMCover"
*DefaultPageSize: Letter
*PageSize Letter/Letter: ""
*PageSize A4/A4: ""
*PageSize A3/A3: ""
*PageSize A5/A5: ""
*PageSize LetterTab/Letter Tab: ""
*PageSize 9x11/9 x 11: ""
*CloseUI: *PageSize
*OpenUI *QZMediaType/Media Type: PickOne
*%VYXFlags: "MixedMedia|MMInsertion|MMCover|ImposeMMCover"
*DefaultQZMediaType: Plain
*QZMediaType Plain/Plain: ""
*QZMediaType Heavy/Heavy: ""
*QZMediaType Tabstock/Tab stock: ""
*CloseUI: *QZMediaType
*OpenUI *InputSlot/Tray: PickOne
*%VYXFlags: "MixedMedia|MMInsertion|MMCover|ImposeMMCover"
*DefaultInputSlot: Tray1
*InputSlot Tray1/Tray 1: ""
*InputSlot Tray2/Tray 2: ""
*CloseUI: *InputSlot
*OpenUI *QZPCMID/Paper Catalog: PickOne
*%VYXFlags: "MixedMedia|MMInsertion|MMCover|ImposeMMCover"
*DefaultQZPCMID: -1
*QZPCMID -1/None: ""
*CloseUI: *QZPCMID
*CloseGroup: FPMedia
*PaperDimension Letter/Letter: "612 792"
*PaperDimension A4/A4: "595 842"
*PaperDimension A3/A3: "842 1191"
*PaperDimension A5/A5: "420 595"
*PaperDimension LetterTab/Letter Tab: "648 792"
*PaperDimension 9x11/9 x 11: "648 792"
*OpenUIVYX *QZDuplex/Duplex: PickOne
*%VYXGroupName: "FPFinishing"
*%VYXFlags: "MixedMedia"
*DefaultQZDuplex: False
*QZDuplex False/Off: ""
*QZDuplex TopTop/Book: ""
*CloseUIVYX: *QZDuplex
*OpenUIVYX *QZStapler/Stapler: PickOne
*%VYXGroupName: "FPFinishing|FPStapler"
*%VYXFlags: "MMFinish"
*DefaultQZStapler: False
*QZStapler False/Off: ""
*QZStapler 2Left/2 left: ""
*CloseUIVYX: *QZStapler
*OpenUIVYX *QZSubsetFinishingInUse/Subsets: Boolean
*%VYXGroupName: "FPFinishing"
*DefaultQZSubsetFinishingInUse: False
*QZSubsetFinishingInUse False/Off: ""
*QZSubsetFinishingInUse True/On: ""
*CloseUIVYX: *QZSubsetFinishingInUse
*OpenUIVYX *QZMMInsType/Inserted sheet: PickOne
*%VYXGroupName: "FPMedia"
*DefaultQZMMInsType: None
*QZMMInsType None/None: ""
*QZMMInsType Blank/Blank: ""
*QZMMInsType Tab/Tab: ""
*CloseUIVYX: *QZMMInsType
*OpenUIVYX *QZMMCover/Cover: PickOne
*%VYXGroupName: "FPMedia"
*%VYXFlags: "MMCover"
*DefaultQZMMCover: PrintBoth
*QZMMCover PrintBoth/Both: ""
*QZMMCover PrintFront/Front: ""
*QZMMCover None/None: ""
*CloseUIVYX: *QZMMCover
*OpenUIVYX *QZMMTabOrder/Order of the tabs: PickOne
*%VYXGroupName: "FPMedia"
*%VYXFlags: "MMTab"
*DefaultQZMMTabOrder: FirstToLast
*QZMMTabOrder FirstToLast/First to last: ""
*QZMMTabOrder LastToFirst/Last to first: ""
*CloseUIVYX: *QZMMTabOrder
*OpenUIVYX *QZMMTabIndent/Tab indent: PickOne
*%VYXGroupName: "FPMedia"
*%VYXFlags: "MMTab"
*DefaultQZMMTabIndent: 36
*QZMMTabIndent 36/36: ""
*QZMMTabIndent 18/18: ""
*CloseUIVYX: *QZMMTabIndent
*OpenUIVYX *QZEngTabShift/Shift of tabs: Boolean
*%VYXGroupName: "FPMedia"
*DefaultQZEngTabShift: False
*QZEngTabShift False/Off: ""
*QZEngTabShift True/On: ""
*CloseUIVYX: *QZEngTabShift
*OpenUIVYX *QZMMInUse/Mixed Media: Boolean
*%VYXGroupName: "FPMedia"
*DefaultQZMMInUse: False
*QZMMInUse False/Off: ""
*QZMMInUse True/On: ""
*CloseUIVYX: *QZMMInUse
*UIConstraints: *QZMMInUse True *QZMediaType Heavy
*UIConstraints: *QZMMInsType Tab *PageSize A3
*UIConstraints: *QZMMInsType Tab *PageSize Letter
*UIConstraints: *PageSize A4 *QZMMInsType Tab
*UIConstraints: *QZDuplex TopTop *QZMediaType Tabstock
)PPD";

/// The printer with some jobs, none of them selected.
struct MixedMediaJobs {
    // The text in more is put behind the printer description, so a test can add constraints or
    // options of its own. Each initializer uses the member before it: info comes from model, and
    // settings from info.
    explicit MixedMediaJobs(int count, const std::string& more = {})
        : model(LoadModel((kMixedMediaPrinter + more).c_str())),
          info(*model->GetMixedMediaInfo()),
          settings(*info.m_settings)
    {
        // With a count of 0 no job is created, and a test works on job -1 alone.
        for (int i = 0; i < count; ++i)
            model->CreateJob();
    }

    // The pointer is dereferenced unchecked, so the number must be -1 or that of a created job.
    MMSettingData& Job(int job) { return *settings.GetSettingData(job); }

    // Starts from the initial properties of the kind and then overwrites the page size, so an
    // entry differs from a new one at most in its size. The default "*" names no size of its own;
    // tests pass an empty text where the entry shall have none.
    void Add(int job, enumMMSettingType kind, const wchar_t* range, const wchar_t* size = L"*",
             bool before = false)
    {
        KeyValues properties;
        Job(job).GetInitSetting(kind, properties);
        StrUtl::SetValue(properties, {Key::PageSize, size});
        // A refused entry is reported here, but the test goes on without it, so later page lists
        // differ too.
        EXPECT_EQ(Job(job).AddSetting(kind, properties, range, before, 1), kOk);
    }

    /// What the window does when it opens for these jobs.
    void Show(const std::vector<int>& jobs)
    {
        // The selection comes first, because loading works on the jobs selected at that time.
        model->SetJobSelected(jobs);
        model->LoadSelectedJobs();
    }

    /// "1 3-4 5": the pages of all entries but the finishing subset of the whole job.
    std::string Pages(int job)
    {
        // The entries are read in the order in which they are stored, not in page order: a cover
        // added after page 9 gives "9 1".
        std::string pages;
        // Entry 0 is the subset of the whole job, so entry 1 is the first one written and the
        // first without a blank before it.
        for (size_t i = 1; i < Job(job).m_entries.size(); ++i)
            pages += (i > 1 ? " " : "") + Job(job).m_entries[i].m_paperRange.utf8_string();
        return pages;
    }

    // Must stay declared before the references: members are initialized in this order, and both
    // references are taken from the loaded model.
    std::unique_ptr<QZControlInfo> model;
    QZMixedMediaInfo& info;
    QZMixedMediaSettings& settings;
};

/// False where each entry is compared with all others: four times as many then take sixteen times as long.
template <typename TimeFor>
bool TimeGrowsWithEntriesOnly(const TimeFor& timeFor, int entries)
{
    // Other programs slow single measurements down, but hardly each of five.
    for (int i = 0; i < 5; ++i)
        if (timeFor(4 * entries) < 9 * timeFor(entries)) return true;
    // Reached after five misses. The factor 9 lies between growth by 4 and by 16: if 1000 entries
    // take 2 ms, 4000 should take about 8 ms, below the bound of 18, while comparing all pairs
    // would take about 32. One good measurement is enough to pass.
    return false;
}
