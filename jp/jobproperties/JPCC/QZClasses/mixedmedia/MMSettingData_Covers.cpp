/*
 * Translates covers between two notations: the keywords by which a booklet describes its cover,
 * and the front and back cover entries of the mixed media list. ConvertSaddleCover and
 * ConvertCoverSettings write booklet keywords, and ConvertToCoverSettings turns them back into
 * entries. The properties of a new or changed cover pass through m_frontCoverProperties or
 * m_backCoverProperties, which have to be filled before UpdateCoverSetting switches the entry on.
 */
#include "MMSettingData.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"

namespace
{
// How the print server imposes a job; other bindings leave the covers alone.
constexpr int kSeparateCovers = 1;
constexpr int kOneCover = 3;
// Counts as one cover in ConvertImposeCover only if duplex is set. ConvertToCoverSettings accepts
// it too, but splits off a back cover for kOneCover alone.
constexpr int kOneCoverOnRequest = 5;

constexpr wchar_t kPrintBoth[] = L"PrintBoth";

/// How a booklet names the printed sides of its cover, and how an entry does.
constexpr std::pair<const wchar_t*, const wchar_t*> kPrintModes[] = {
    {L"Side1", L"PrintFront"},
    {L"Side2", L"PrintBack"},
    {L"Both", kPrintBoth},
    {L"AnySide", L"PrintAny"},
};

String PrintMode(const String& side)
{
    for (const auto& [name, mode] : kPrintModes)
        if (side == name) return mode;
    return kNone;
}

void PutFirst(KeyValues& properties, const KeyValue& property)
{
    StrUtl::DeleteSet(properties, property.key, false);
    properties.insert(properties.begin(), property);
}

void PutLast(KeyValues& properties, const KeyValue& property)
{
    StrUtl::DeleteSet(properties, property.key, false);
    properties.push_back(property);
}

/// A booklet names the tray of its cover by another keyword.
void UseInputSlot(KeyValues& properties)
{
    const int tray = StrUtl::FindKey(properties, Key::QZBookCoverTray, false);
    if (tray < 0) return;
    StrUtl::DeleteSet(properties, Key::InputSlot, false);
    // Deleting InputSlot can shift the tray, so its index is looked up again: with InputSlot at 0
    // and the tray at 1, the tray is at 0 afterwards.
    properties[StrUtl::FindKey(properties, Key::QZBookCoverTray, false)].key = Key::InputSlot;
}
}  // namespace

void MMSettingData::UpdateCoverSetting(enumMMSettingType kind, bool on)
{
    const int present = FindKind(kind);
    if (!on) return DeleteSetting(present);

    const bool front = kind == MM_FRONT_COVER;
    const KeyValues& properties = front ? m_frontCoverProperties : m_backCoverProperties;
    // A cover that is already there gets new properties and keeps its range; a new one is placed
    // at 1 or, for the back, at -1.
    if (present >= 0)
        m_entries[present].m_properties = properties;
    else
        AddSetting(kind, properties, front ? L"1" : L"-1", true, 1);
}

String MMSettingData::GetSideOfBooklet(const String& printMode)
{
    for (const auto& [name, mode] : kPrintModes)
        if (printMode == mode) return name;
    return kNone;
}

KeyValues MMSettingData::GetPrintedSides(const KeyValues& saddle)
{
    // The order of the result is fixed, as ConvertSaddleCover picks the items by index: input
    // type, front, back. Pre-printed input overrides both sides.
    const KeyValue input(Key::QZBookCoverInType, StrUtl::GetValue(saddle, Key::QZBookCoverInType));
    const auto modeOf = [&](const wchar_t* key) {
        return input.value == kPrePrinted ? kPrePrinted : PrintMode(StrUtl::GetValue(saddle, key));
    };
    return {input,
            {Key::ImposeMMFrCover, modeOf(Key::QZBookFrCover)},
            {Key::ImposeMMBkCover, modeOf(Key::QZBookBkCover)}};
}

void MMSettingData::ConvertSaddleCover(const KeyValues& saddle)
{
    const KeyValues sides = GetPrintedSides(saddle);
    KeyValues properties;
    // An existing front cover keeps its own tray; the booklet's tray is used only when the cover
    // is built from m_frontCoverProperties.
    if (const QZMMSetting* cover = GetFrontCoverSettingPtr()) {
        properties = cover->m_properties;
    } else {
        properties = m_frontCoverProperties;
        PutFirst(properties, {Key::QZBookCoverTray, StrUtl::GetValue(saddle, Key::QZBookCoverTray)});
    }
    PutFirst(properties, sides[0]);
    PutLast(properties, {Key::QZMMCover, kPrintBoth});
    PutLast(properties, sides[1]);
    PutLast(properties, sides[2]);
    m_frontCoverProperties = std::move(properties);
    UpdateCoverSetting(MM_FRONT_COVER, true);
}

void MMSettingData::ConvertImposeCover(int binding, QZMMSetting* cover, bool duplex)
{
    if (!cover || !HasKey(cover->m_properties, Key::QZMMCover)) return;
    // Read before the value may be replaced by PrintBoth. A front cover with PrintFront under
    // kOneCover ends with QZMMCover=PrintBoth and ImposeMMFrCover=PrintFront.
    const String mode = cover->GetProperty(Key::QZMMCover);
    const wchar_t* side = Key::ImposeMMFrCover;
    const wchar_t* otherSide = Key::ImposeMMBkCover;
    if (cover->m_kind != MM_FRONT_COVER) std::swap(side, otherSide);

    if (binding == kSeparateCovers) StrUtl::DeleteSet(cover->m_properties, Key::ImposeMMCover, false);
    if (binding == kOneCover || (binding == kOneCoverOnRequest && duplex))
        cover->SetSetting({Key::QZMMCover, kPrintBoth});
    StrUtl::DeleteSet(cover->m_properties, otherSide, false);
    cover->SetProperty({side, mode});
}

bool MMSettingData::ConvertCoverSettings(int binding, bool duplex)
{
    QZMMSetting* front = GetFrontCoverSettingPtr();
    QZMMSetting* back = GetBackCoverSettingPtr();
    ConvertImposeCover(binding, front, duplex);
    ConvertImposeCover(binding, back, duplex);
    // The back side moves to the front entry, and must do so after the conversion above, which
    // deletes ImposeMMBkCover from a front cover. Once the back entry is removed, both pointers
    // serve only as null tests.
    if (front && back && binding == kOneCover) {
        const String mode = back->GetProperty(Key::ImposeMMBkCover);
        if (!mode.empty()) front->SetProperty({Key::ImposeMMBkCover, mode});
        UpdateCoverSetting(MM_BACK_COVER, false);
    }
    return front || back;
}

bool MMSettingData::ConvertToCoverSettings(int binding)
{
    if (binding != kSeparateCovers && binding != kOneCover && binding != kOneCoverOnRequest) return false;
    QZMMSetting* back = GetBackCoverSettingPtr();
    if (back) {
        UseInputSlot(back->m_properties);
        const String mode = back->GetProperty(Key::ImposeMMBkCover);
        if (!mode.empty()) back->SetSetting({Key::QZMMCover, mode});
    }
    QZMMSetting* front = GetFrontCoverSettingPtr();
    if (!front) return false;

    UseInputSlot(front->m_properties);
    const String frontMode = front->GetProperty(Key::ImposeMMFrCover);
    const String backMode = front->GetProperty(Key::ImposeMMBkCover);
    if (!frontMode.empty()) {
        front->SetSetting({Key::QZMMCover, frontMode});
        m_frontCoverProperties = front->m_properties;
    }

    // One cover that carried both sides becomes two entries. The back starts as a copy of the
    // front, tray included, and gets its own QZMMCover. The front pointer is not used after the
    // entry is added, since that may move the entries.
    if (!back && binding == kOneCover && !backMode.empty()) {
        m_backCoverProperties = front->m_properties;
        StrUtl::SetValue(m_backCoverProperties, {Key::QZMMCover, backMode});
        UpdateCoverSetting(MM_BACK_COVER, true);
    }
    return true;
}
