/*
 * Translates between the cover entries of the model and the one number per cover that hosts read
 * and write. Set puts the mode into a copy of the cover's properties, stores that and switches the
 * cover on or off for the selected jobs. Get is more than a read: a cover that is described only
 * in the other one is stored as an entry on the way. References to the model and its mixed media
 * are kept, so both must outlive the object.
 */
#include "HostCovers.h"

#include "entries/JobCovers.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"

#include <algorithm>

namespace
{

/// In the order in which a value is searched.
constexpr std::pair<const wchar_t*, HostCovers::Mode> kModes[] = {
    {L"Front", HostCovers::Front},
    {L"Back", HostCovers::Back},
    {L"Both", HostCovers::Both},
    {L"PrintAny", HostCovers::AnySide},
};

String GetSideKey(enumMMSettingType side)
{
    return side == MM_FRONT_COVER ? Key::ImposeMMFrCover : Key::ImposeMMBkCover;
}

// The shorter text is searched in the longer one, so an option may say more or less than the
// mode's word: "PrintFront" would be found for "Front".
bool AreAlike(const String& option, const wxString& text)
{
    return option.length() < text.length() ? text.Contains(option) : option.Contains(text);
}
}  // namespace

HostCovers::HostCovers(QZControlInfo& model) : m_model(model), m_info(*model.GetMixedMediaInfo()) {}

KeyValues HostCovers::GetProperties(enumMMSettingType side) const
{
    const MMSettingData& data = *m_info.m_settings->GetSettingData(kSelectedJobs);
    const int index = side == MM_FRONT_COVER ? data.GetFrontCoverSettingIdx() : data.GetBackCoverSettingIdx();
    // An entry of the job wins; only without one is the info asked. Both come back as a copy, so a
    // change takes effect only through Store.
    if (const QZMMSetting* cover = data.GetSetting(index)) return cover->m_properties;
    KeyValues properties;
    if (side == MM_FRONT_COVER)
        m_info.GetFrontCoverSetting(properties, kSelectedJobs);
    else
        m_info.GetBackCoverSetting(properties, kSelectedJobs);
    return properties;
}

int HostCovers::GetMode(const KeyValues& properties, enumMMSettingType side) const
{
    // Decides ahead of the printed sides, so a cover that also names a side still reads as 5.
    if (StrUtl::GetValue(properties, Key::QZBookCoverInType) == L"PrePrinted") return PrePrinted;
    // The key for this side comes before the general one, and the model's default is last. With
    // "Both" under ImposeMMFrCover and "Front" under QZMMCover, the front cover reads as 4.
    String value = StrUtl::GetValue(properties, GetSideKey(side));
    if (value.empty()) value = StrUtl::GetValue(properties, Key::QZMMCover);
    if (value.empty()) m_model.GetControlPPDDefault(Key::QZMMCover, value);
    for (const auto& [text, mode] : kModes)
        if (value.Contains(text)) return mode;
    return None;
}

void HostCovers::SetMode(int mode, KeyValues& properties) const
{
    const wxString text = mode == Front  ? L"Front"
                          : mode == Back ? L"Back"
                          : mode == Both ? L"Both"
                                         : L"None";
    // What is written is an option that the model offers, not the bare word. Where none is alike
    // its default is taken, so the mode read back may differ from the one asked for.
    Strings options;
    m_model.GetControlOptionKeys(Key::QZMMCover, options);
    const auto match = std::find_if(options.begin(), options.end(),
                                    [&](const String& option) { return AreAlike(option, text); });
    KeyValue cover(Key::QZMMCover);
    if (match != options.end())
        cover.value = *match;
    else
        m_model.GetControlPPDDefault(cover.key, cover.value);
    StrUtl::SetOrAppend(properties, cover);
}

bool HostCovers::IsOn(enumMMSettingType side) const
{
    return side == MM_FRONT_COVER ? m_info.GetFrontCoverEnabled(kSelectedJobs)
                                  : m_info.GetBackCoverEnabled(kSelectedJobs);
}

void HostCovers::Store(enumMMSettingType side, const KeyValues& properties, bool on)
{
    // The properties go first, since the update that follows is given just the switch and the
    // jobs.
    if (side == MM_FRONT_COVER) {
        m_info.SetFrontCoverSetting(properties);
        m_info.m_settings->UpdateFrontCoverSetting(on, kSelectedJobs);
    } else {
        m_info.SetBackCoverSetting(properties);
        m_info.m_settings->UpdateBackCoverSetting(on, kSelectedJobs);
    }
}

void HostCovers::SwitchOn(bool on)
{
    // A job with a front cover alone thus gains no back cover. Off reaches both sides.
    if (on && (IsOn(MM_FRONT_COVER) || IsOn(MM_BACK_COVER))) return;
    m_info.m_settings->UpdateFrontCoverSetting(on, kSelectedJobs);
    m_info.m_settings->UpdateBackCoverSetting(on, kSelectedJobs);
}

void HostCovers::Set(int front, int back)
{
    for (const auto& [side, mode] : {std::pair(MM_FRONT_COVER, front), std::pair(MM_BACK_COVER, back)}) {
        KeyValues properties = GetProperties(side);
        SetMode(mode, properties);
        // GetMode reads the side's own key before QZMMCover, so a value left there would hide the
        // mode just set.
        JobCovers::ForgetImposedSides(properties);
        Store(side, properties, mode != None);
    }
}

void HostCovers::Get(int* front, int* back)
{
    if (front) *front = GetOrComplete(MM_FRONT_COVER);
    if (back) *back = GetOrComplete(MM_BACK_COVER);
}

int HostCovers::GetOrComplete(enumMMSettingType side)
{
    if (IsOn(side)) return GetMode(GetProperties(side), side);
    const enumMMSettingType other = side == MM_FRONT_COVER ? MM_BACK_COVER : MM_FRONT_COVER;
    KeyValues properties = GetProperties(other);
    // The other cover can speak for this one only while it is on and carries this side's key. If
    // the back cover is on with "Front" under ImposeMMFrCover and the front is off, the front is
    // stored as an entry of its own and 1 is returned.
    if (!IsOn(other) || !HasKey(properties, GetSideKey(side))) return None;
    const int mode = GetMode(properties, side);
    SetMode(mode, properties);
    Store(side, properties, true);
    return mode;
}
