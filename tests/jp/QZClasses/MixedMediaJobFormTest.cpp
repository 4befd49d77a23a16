/*
 * Checks on 500 random jobs that a mixed media job survives the way from the list form to the job
 * form and back. Each made job gets plausible page sizes and covers, is written out and converted
 * by the printer's info object, then converted back and read into a new job that must equal it.
 */
#include "../core/PrintString.h"
#include "MixedMediaGenerator.h"
#include "MixedMediaModel.h"

#include <chrono>

namespace
{
/// What the window edits: the list form.
KeyValues WriteList(const MMSettingData& job)
{
    KeyValues list;
    job.GetSettings(list, false);
    return list;
}

KeyValues ToJobForm(const QZMixedMediaInfo& info, KeyValues list)
{
    info.ConvertSettingsFromUI(list, false);
    return list;
}

KeyValues ToList(const QZMixedMediaInfo& info, KeyValues jobForm)
{
    info.ConvertSettingsToUI(jobForm);
    return jobForm;
}

/// The generator gives any text to any property. A custom size has two that belong together, and only a cover
/// says how it is printed.
void MakeReal(KeyValues& properties)
{
    // Any text but False makes the size custom, and both keys are then set together, so that
    // neither contradicts the other.
    const bool isCustom = StrUtl::GetValue(properties, Key::CustomPageSize) != L"False";
    if (isCustom) StrUtl::SetValue(properties, {Key::PageSize, L"CustomPageSize0"});
    StrUtl::SetValue(properties, {Key::CustomPageSize, isCustom ? L"612.5 792" : L"False"});
    if (StrUtl::GetValue(properties, Key::QZMMCover) == L"*")
        StrUtl::SetValue(properties, {Key::QZMMCover, L"PrintBoth"});
}
}  // namespace

TEST(MixedMediaJobForm, GivesBackTheSameJob)
{
    const MixedMediaJobs printer(0);
    printer.model->m_bServerPDFSupport = true;
    ForRandomJobs(500, [&](const MMSettingData& made) {
        MMSettingData job = made;
        MakeReal(job.m_tabProperties);
        for (QZMMSetting& entry : job.m_entries)
            MakeReal(entry.m_properties);
        const KeyValues written = ToJobForm(printer.info, WriteList(job));
        MMSettingData read = NewMixedMedia();
        // These two are copied straight across, not taken from the converted settings, so the
        // comparison says nothing about them.
        read.m_lastPage = job.m_lastPage;
        read.m_padBackCover = job.m_padBackCover;
        read.SetSettings(ToList(printer.info, written));
        if (SameJob(job, read)) return true;
        std::cout << Describe(read) << "\n";
        for (auto& k : written) std::cout << "   " << k.key.utf8_string() << "=" << k.value.utf8_string() << "\n";
        return false;
    });
}
