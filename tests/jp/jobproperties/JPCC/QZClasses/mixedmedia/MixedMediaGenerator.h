// Random mixed-media jobs, for tests that write a job in some form and read it back.
//
//     ForRandomJobs(300, [](const MMSettingData& job) { return SameJob(job, ReadBack(Write(job))); });
//
// The jobs are the same in every run. One that fails is made as small as it still fails with, and printed.
#pragma once

#include "jp/core/StrFmt.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/MMSettingData.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMFinishing.h"

#include <gtest/gtest.h>
#include <memory>
#include <random>
#include <sstream>
#include <string>

/// What entries of each kind start from, as a printer with every kind gives it.
inline std::shared_ptr<MMEntries> TestInitialEntries()
{
    // What entries on paper of their own start with; "*" takes over the setting of the document.
    const KeyValues media = {{Key::PageSize, L"*"},
                             {Key::CustomPageSize, L"False"},
                             {Key::QZMediaType, L"*"},
                             {Key::InputSlot, L"*"},
                             {Key::QZPCMID, L"-1"}};
    const auto with = [&](const KeyValues& more) {
        KeyValues properties = media;
        properties.insert(properties.end(), more.begin(), more.end());
        return properties;
    };
    // An inserted tab carries only its text and how that looks. The paper for the tabs is in the
    // properties of MM_TAB.
    const KeyValues tabText = {{Key::TabNum, L"1"},
                               {Key::Text, L""},
                               {Key::Font, L"Helvetica"},
                               {Key::Fontsize, L"12"},
                               {Key::Color, L"0.00:0.00:0.00"},
                               {Key::CSpace, L"RGB"},
                               {Key::Rotation, L"270"},
                               {Key::Align, L"center"},
                               {Key::Coord, L""}};
    const std::pair<enumMMSettingType, KeyValues> kinds[] = {
        {MM_FRONT_COVER, with({{Key::QZMMCover, L"*"}})},
        {MM_BACK_COVER, with({{Key::QZMMCover, L"*"}})},
        {MM_PAGE_RANGE, with({{Key::QZDuplex, L"*"}})},
        {MM_BLANK_INSERT, media},
        {MM_TAB, with({{Key::QZMMTabOrder, L"*"}, {Key::QZMMTabIndent, L"*"}})},
        {MM_TAB_INSERT, tabText},
        {MM_TAB_PAGE_RANGE, with({{Key::QZDuplex, L"*"}})},
        {MM_IMPOSED_COVER, with({{Key::QZMMCover, L"PrintBoth"}, {Key::ImposeMMCover, L"True"}})},
        {MM_FINISHING_SUBSET, {{Key::QZStapler, L"*"}, {Key::QZPunch, L"*"}}},
    };
    auto entries = std::make_shared<MMEntries>();
    // Each kind becomes one entry without pages, from which a new entry of that kind gets its
    // properties.
    for (const auto& [kind, properties] : kinds)
        entries->emplace_back(kind, properties, String(), false, 1);
    return entries;
}

/// Stapling and punching may vary within a job.
inline const QZMMFinishing& TestFinishing()
{
    // Jobs are given a pointer to this object, so it is static and outlives the jobs of the tests.
    static const QZMMFinishing finishing = [] {
        QZMMFinishing made;
        made.AddKeyToSubGroup(Key::FPStapler, Key::QZStapler);
        made.AddKeyToSubGroup(Key::FPPunch, Key::QZPunch);
        return made;
    }();
    return finishing;
}

// Makes an empty job with its own list of starting entries, while the finishing groups are common
// to all jobs.
inline MMSettingData NewMixedMedia()
{
    MMSettingData data;
    data.Init(TestInitialEntries(), &TestFinishing());
    return data;
}

// Draws jobs from a seeded random engine, one for each call of Next. The seed and the order of the
// draws fix the jobs, so adding or removing a single call of Up or Chance changes those that
// follow. The standard does not fix how a distribution computes its numbers, so another standard
// library can give other jobs for the same seed.
class MixedMediaGenerator
{
public:
    static constexpr int kLastPage = 200;

    explicit MixedMediaGenerator(unsigned seed) : m_random(seed) {}

    /// Every kind of entry can occur, in any order; PDF tabs only without inserted tabs.
    MMSettingData Next()
    {
        MMSettingData job = NewMixedMedia();
        job.m_lastPage = kLastPage;
        m_nextPage = 1;
        // Decided once for the whole job, so that AddEntry never mixes the two sorts of tabs.
        m_pdfTabs = Chance(4);
        if (Chance(2)) {
            job.m_chapters = L"1,5,9";
            job.m_finishingSubsets = Chance(2);
        }
        // Up to twelve attempts, not entries: a second cover or pad, or an empty range, adds
        // nothing.
        for (int i = Up(12); i > 0; --i)
            AddEntry(job);
        return job;
    }

    /// Pages that no other entry of the job has, as one to three ranges.
    String FreePages()
    {
        PageRanges ranges;
        // Stops early enough to stay within the last page: from 187, the highest page that still
        // passes, a range starts at 190 and ends at 194 at the latest. When the pages are used up,
        // the list stays empty and Add skips the entry.
        for (int i = Up(3); i > 0 && m_nextPage < kLastPage - 12; --i) {
            // Leaves out at least one page, so neighbouring ranges never touch. After a range that
            // ends at 5, m_nextPage is 6 and the next range starts at 7, 8 or 9.
            const int first = m_nextPage + Up(3);
            const int last = first + (Chance(2) ? 0 : Up(4));
            ranges.emplace_back(first, last);
            m_nextPage = last + 1;
        }
        return QZMMRange::RangesToString(ranges);
    }

    // From 1 to `most`, both included, so `most` must be at least 1.
    int Up(int most) { return std::uniform_int_distribution<int>(1, most)(m_random); }
    bool Chance(int oneIn) { return Up(oneIn) == 1; }

private:
    void AddEntry(MMSettingData& job)
    {
        // The numbers 6 and 7 fall to the default, which makes page ranges twice as likely as any
        // other case.
        switch (Up(7)) {
            case 1:
                if (!job.GetCoverEnabled(MM_FRONT_COVER)) Add(job, MM_FRONT_COVER, L"1", true, 1);
                break;
            case 2:
                if (!job.GetCoverEnabled(MM_BACK_COVER)) Add(job, MM_BACK_COVER, L"-1", true, 1);
                break;
            case 3:
                Add(job, MM_BLANK_INSERT, Places(), Chance(2), Up(12));
                break;
            case 4:
                if (m_pdfTabs)
                    AddPDFTab(job);
                else
                    AddTab(job);
                break;
            case 5:
                AddPadBackCover(job);
                break;
            default:
                Add(job, MM_PAGE_RANGE, FreePages(), true, 1);
        }
    }

    void Add(MMSettingData& job, enumMMSettingType kind, const String& range, bool before, int count)
    {
        if (range.empty()) return;
        KeyValues properties;
        job.GetInitSetting(kind, properties);
        Vary(properties);
        const bool cover = kind == MM_FRONT_COVER || kind == MM_BACK_COVER;
        // Sheets are counted apart from pages where both sides are printed.
        if (!cover && Chance(2)) properties.emplace_back(L"PageRange", StrFmt::GetTxt(Up(kLastPage)));
        EXPECT_EQ(job.AddSetting(kind, properties, range, before, count), kOk) << range.utf8_string();
    }

    void AddTab(MMSettingData& job)
    {
        // The text properties and the number of cuts belong to the job and not to the single tab,
        // so they are varied only before the first tab goes in.
        if (job.GetSettingCount(MM_TAB_INSERT) == 0) {
            Vary(job.m_tabProperties);
            job.m_tabCuts = Up(15);
        }
        Add(job, MM_TAB_INSERT, Places(), Chance(2), 1);
    }

    void AddPDFTab(MMSettingData& job)
    {
        // The cuts are drawn for the first PDF tab and kept for later ones, because each of them
        // repeats the job's number as JobTotalCuts.
        if (!job.HasPDFTab()) job.m_tabCuts = Up(50);
        job.m_tabKind = MM_TAB_PAGE_RANGE;
        KeyValues properties = {{Key::JobTotalCuts, StrFmt::GetTxt(job.m_tabCuts)},
                                {Key::Type, Chance(2) ? L"TabInsert" : L"TabPage"},
                                {Key::QZMediaType, AnyText()}};
        EXPECT_EQ(job.AddSetting(MM_TAB_PAGE_RANGE, properties, FreePages(), true, 1), kOk);
    }

    void AddPadBackCover(MMSettingData& job)
    {
        // A job gets one pad at most.
        if (job.GetPadBackCoverMediaIndex() >= 0) return;
        job.m_padBackCover = true;
        KeyValues properties;
        job.GetInitSetting(MM_BLANK_INSERT, properties);
        properties.insert(properties.begin(), {Key::Padding, L"BackCover"});
        job.AddSetting(MM_BLANK_INSERT, properties, L"-1", false, 1);
    }

    /// Single pages, also the same one twice.
    String Places()
    {
        // The step to the next page is 0, 1 or 2, so the pages never go down and one can repeat,
        // as in 5, 5, 7.
        wxArrayInt pages;
        for (int i = Up(3), page = Up(20); i > 0; --i, page += Up(3) - 1)
            pages.push_back(page);
        return QZMMRange::PagesToStringRange(pages, true);
    }

    void Vary(KeyValues& properties)
    {
        for (KeyValue& property : properties)
            if (Chance(2)) property.value = AnyText();
    }

    /// Among them what forms use to separate their parts.
    String AnyText()
    {
        const wchar_t* const texts[] = {L"A4",    L"Plain paper", L"612.5 792",
                                        L"a:b:c", L"x,y;z",       L"\u00dcbung \u65e5\u672c",
                                        L"5^",    L"<&>\"'"};
        // Up starts at 1 and the array at 0. The size is taken from the array, so further texts
        // can simply be added.
        return texts[Up(static_cast<int>(std::size(texts))) - 1];
    }

    std::mt19937 m_random;
    int m_nextPage = 1;
    bool m_pdfTabs = false;
};

/// The same entries, chapters, tabs and switches; media ids and limits do not count.
inline bool SameJob(const MMSettingData& a, const MMSettingData& b)
{
    // Without tabs the number of cuts has no effect on the job, so a difference there is ignored.
    const bool tabs = a.GetSettingCount(MM_TAB_INSERT) > 0 || a.HasPDFTab();
    return a.IsSame(b) && a.m_tabKind == b.m_tabKind && (!tabs || a.m_tabCuts == b.m_tabCuts);
}

inline std::string Describe(const MMSettingData& job)
{
    std::ostringstream out;
    out << "chapters \"" << job.m_chapters.utf8_string() << "\"";
    for (const QZMMSetting& entry : job.m_entries) {
        out << "\n  kind " << entry.m_kind << " pages " << entry.m_paperRange.utf8_string() << " sheets "
            << entry.m_pageRange.utf8_string() << (entry.m_insertBefore ? " before" : " after") << " x"
            << entry.m_insertCount;
        for (const KeyValue& property : entry.m_properties)
            out << " " << property.key.utf8_string() << "=" << property.value.utf8_string();
    }
    return out.str();
}

/// `holds` gets a job and answers whether all is well with it.
template <typename Check>
void ForRandomJobs(int count, Check holds)
{
    MixedMediaGenerator generator(20240611);
    for (int i = 0; i < count; ++i) {
        MMSettingData job = generator.Next();
        // The check gets the job as const, so it cannot change what is later made smaller and
        // printed.
        if (holds(std::as_const(job))) continue;
        // Tries to leave out each entry once, from the last to the first, so the indexes still to
        // come stay valid; entry 0 is kept. If only entry 2 of 1 to 4 causes the failure, then 4
        // and 3 go, 2 stays because the check passes without it, and 1 goes.
        for (int index = static_cast<int>(job.m_entries.size()) - 1; index > 0; --index) {
            MMSettingData smaller = job;
            smaller.DeleteSetting(index);
            if (!holds(std::as_const(smaller))) job = smaller;
        }
        // FAIL returns from this function, so the run ends with the first job that fails. It needs
        // a function that returns void.
        FAIL() << "job " << i << ": " << Describe(job);
    }
}
