/*
 * Turns the stored pairs of a local preset into lines of text. GetPresetSettings walks the groups
 * of the model and hands one shared list of settings from group to group; GetGroupUISettings takes
 * out of it what it has dealt with, so a setting appears once, under the first group that lists
 * it. Mixed media is a flat list of pairs, which GetMixedMediaSetting consumes entry by entry.
 */
#include "PresetSummary.h"

#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMSetting.h"
#include "jp/jobproperties/JPCC/QZClasses/records/CUnitConvert.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/LibraryServices.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/EntryTexts.h"
#include "jp/jobproperties/specialview/summary/SettingTexts.h"
#include "jp/jobproperties/ui/framework/JPUIBase.h"

#include <algorithm>

namespace
{
constexpr int kMediaGroupIcon = 2502;

PresetSummary::Line HeadingInUse(const String& title)
{
    return PresetSummary::GetHeading(title, LibraryServices::Get().GetLanguageShortName());
}

/// (keyword, name) of what a preset knows by name too: its number may stand for something else by now.
KeyValues GetStoredNames(const KeyValues& settings)
{
    KeyValues names;
    // Without a medium no name is entered, so that the lookup by name finds nothing and
    // GetValueText supplies the word for none.
    if (const String medium = StrUtl::GetValue(settings, Key::QZPCName); medium != kNoMedium)
        names.emplace_back(Key::QZPCMID, medium);
    names.emplace_back(Key::QZ_WATERMARK, StrUtl::GetValue(settings, Key::QZ_INTERNAL_WATERMARK_STRING));
    return names;
}

String GetHeaderTitle(const EntryTexts& texts, const String& header)
{
    String title;
    texts.GetHeader(header, title);
    return title;
}
}  // namespace

PresetSummary::Line PresetSummary::GetSettingString(const String& name, const String& value)
{
    const wxString colon = UILanguageManager::Localize(L":");
    // A translated name may end in a colon already: "Copies" and "Copies:" with the value "2" both
    // give "   Copies: 2". The test for an empty name comes first because Last needs a character.
    const bool hasColon = !name.empty() && colon.Find(name.Last()) != wxNOT_FOUND;
    return {L"   " + name + (hasColon ? wxString() : colon) + L" " + value};
}

PresetSummary::Line PresetSummary::GetHeading(const String& title, const String& language)
{
    const auto isOneOf = [&](std::initializer_list<const wchar_t*> names) {
        return std::any_of(names.begin(), names.end(),
                           [&](auto name) { return language.CmpNoCase(name) == 0; });
    };
    const wxString settings = UILanguageManager::Localize(L"Settings");
    const wxString colon = UILanguageManager::Localize(L":");
    // With the title "Media" and English words, Polish reads "Media - Settings:", French "Settings
    // Media:", Swedish "Settings: Media", and a language not listed here "Media Settings:".
    const wxString gap = isOneOf({L"pl"}) ? L" " + UILanguageManager::Localize(L"-") + L" " : wxString(L" ");
    if (isOneOf({L"fr", L"it", L"es"})) return {settings + gap + title + colon, true};
    if (isOneOf({L"pt_BR", L"fi", L"sv", L"da", L"nb"})) return {settings + colon + gap + title, true};
    return {title + gap + settings + colon, true};
}

// ---------------------------------------------------------------------- The groups

PresetSummary::Lines PresetSummary::GetPresetSettings(const String& name) const
{
    const QZControlInfo& model = m_session.GetModel();
    KeyValues settings;
    model.GetJobTemplateSettings(name, settings, TMPLT_LOCAL);
    model.ConvertPCMIdtoPCFMId(settings);

    KeyValues groups;
    const bool basicDriver = m_session.IsBasicXPSDrvr();
    model.GetGroups(groups, basicDriver);
    // The basic driver does without the last group, whichever that is, so the order in which the
    // model lists them matters here.
    if (basicDriver && !groups.empty()) groups.pop_back();

    Lines lines;
    for (const KeyValue& group : groups) {
        // An empty line separates the groups, with none before the first.
        if (!lines.empty()) lines.emplace_back();
        lines.push_back(HeadingInUse(UILanguageManager::Localize1(group.value)));
        Strings keys;
        model.GetGroupControls(group.key, keys, false);
        GetGroupUISettings(settings, keys, lines);

        int icon = -1;
        model.GetGroupIconId(group.key, icon);
        // The mixed-media block belongs right behind the media group, which is known by its icon
        // alone.
        if (icon == kMediaGroupIcon) GetMixedMediaSettings(name, lines);
    }
    return lines;
}

void PresetSummary::GetGroupUISettings(KeyValues& settings, const Strings& keys, Lines& lines) const
{
    const QZControlInfo& model = m_session.GetModel();
    // Both the names and the unit are read before the loop, because the loop erases pairs from the
    // list. The second image shift still needs the unit after the first has removed its pair.
    const KeyValues storedNames = GetStoredNames(settings);
    const String shiftUnit = StrUtl::GetValue(settings, model.GetImageShiftUnitKey());

    for (const String& key : keys) {
        const int index = StrUtl::FindKey(settings, key, false);
        if (index < 0) continue;
        // A copy, since the erase on the next line would leave a reference pointing at another
        // pair.
        const KeyValue setting = settings[index];
        // After the erase this points at the pair that stood behind the setting: with a size at
        // index 3 and its lengths at 4, it now refers to the lengths. Any further change to the
        // list makes it unusable, which is why the image shift branch goes straight to the next
        // key.
        const auto next = settings.erase(settings.begin() + index);
        // Such a control gets no line, but its pair is already out of the list.
        if (model.ControlHasFlag(key, L"NoVexonDriverUI")) continue;
        if (model.IsImageShiftSizeKey(key)) {
            AddImageShift(setting, shiftUnit, settings, lines);
            continue;
        }

        // The name stored with the preset goes before the text looked up for its number.
        String text = StrUtl::GetValue(storedNames, key);
        if (text.empty()) text = GetValueText(setting);
        // The lengths of a custom size are the pair behind it.
        if (next != settings.end() &&
            model.GetCustomPageSizeDisplayString(setting, text, next->value, kSelectedJobs))
            settings.erase(next);
        lines.push_back(GetSettingString(SettingTexts(m_session).GetName(key), text));
    }
}

/// In the preset's own unit, which is named before the first offset.
void PresetSummary::AddImageShift(const KeyValue& offset, const String& unit, KeyValues& settings,
                                  Lines& lines) const
{
    const QZControlInfo& model = m_session.GetModel();
    const SettingTexts texts(m_session);
    const String unitKey = model.GetImageShiftUnitKey();
    // The pair is removed once shown, so that a second offset does not name the unit again. If the
    // unit came up earlier as a setting of its own, it is gone by now and is not repeated either.
    if (HasKey(settings, unitKey)) {
        lines.push_back(GetSettingString(texts.GetName(unitKey), GetValueText({unitKey, unit})));
        StrUtl::DeleteSet(settings, unitKey, false);
    }
    String value = offset.value;
    model.ConvertSettingToUI(offset.key, value);
    long hundredths = LeadingNumber(value);
    // Without a stored unit the number is not converted. The last line divides by 100 in either
    // case, so 250 is shown as 2.5.
    if (!unit.empty())
        hundredths = CUnitConvert::ConvertUnits(hundredths, L"Point", SettingRules::GetImageShiftUnit(unit));
    lines.push_back(GetSettingString(texts.GetName(offset.key), StrFmt::GetTxt(hundredths / 100.0)));
}

/// An option that this printer lacks reads as it is stored.
String PresetSummary::GetValueText(const KeyValue& setting) const
{
    const Strings media = {Key::QZPCMID, Key::QZCoverSizePCMID, Key::QZCoverSizePCSizeName};
    // These settings share one value for no medium, which must be caught before the lookup, as it
    // would otherwise be treated as the number of a medium.
    if (setting.value == kNoMedium && Has(media, setting.key)) return UILanguageManager::Localize(L"None");
    if (setting.key == Key::QZSizeName)
        return setting.value == kCustomSizeName ? String(UILanguageManager::Localize(L"Custom"))
                                                : setting.value;
    String value = setting.value;
    m_session.GetModel().ConvertSettingToUI(setting.key, value);
    return SettingTexts(m_session).FindText(setting.key, value, kSelectedJobs).value_or(setting.value);
}

// ---------------------------------------------------------------------- Mixed media

void PresetSummary::GetMixedMediaSettings(const String& name, Lines& lines) const
{
    KeyValues entries;
    m_session.GetModel().GetJobTemplateMixedMediaSettings(name, entries);
    Lines block;
    // Each call answers how many pairs it has used, and at least one, which is what ends this
    // loop.
    for (size_t start = 0; start < entries.size();)
        start += GetMixedMediaSetting(entries, start, block);
    // The block is gathered apart from the lines, so that a preset without mixed media gets
    // neither the gap nor the heading.
    if (block.empty()) return;
    lines.emplace_back();
    lines.push_back(HeadingInUse(UILanguageManager::Localize(L"Mixed Media")));
    lines.insert(lines.end(), block.begin(), block.end());
}

size_t PresetSummary::GetMixedMediaSetting(const KeyValues& entries, size_t start, Lines& lines) const
{
    const QZControlInfo& model = m_session.GetModel();
    const SettingTexts texts(m_session);
    const EntryTexts entryTexts(m_session);
    const KeyValue& header = entries[start];
    size_t next = start + 1;

    // The list has the pair of the chapters also when there are none.
    if (header.key == Attribute::Chapters && header.value.empty())
        return next < entries.size() && entries[next].key == Attribute::SubsetFinishing ? 2 : 1;
    if (header.key == Attribute::Chapters) {
        lines.push_back(GetSettingString(GetHeaderTitle(entryTexts, header.key), header.value));
        if (next == entries.size() || entries[next].key != Attribute::SubsetFinishing) return 1;
        lines.push_back(GetSettingString(GetHeaderTitle(entryTexts, entries[next].key),
                                         entryTexts.GetValue(entries[next].key, entries[next].value)));
        return 2;
    }
    // A stray pair that begins no entry is passed over alone and in silence.
    if (!model.IsMixedMediaSettingHeader(header.key)) return 1;

    lines.push_back(GetSettingString(GetHeaderTitle(entryTexts, header.key),
                                     entryTexts.GetValue(header.key, header.value)));
    // The entry runs to the next header, to the chapters or to the end. A header at index 4 with
    // three properties and another header at 8 answers 4.
    while (next < entries.size() && entries[next].key != Attribute::Chapters &&
           !model.IsMixedMediaSettingHeader(entries[next].key)) {
        const KeyValue& property = entries[next++];
        // Only what departs from the document's own settings gets a line.
        if (QZMMSetting::IsDocumentDefaultSetting(property.value)) continue;
        String text = entryTexts.GetValue(property.key, property.value);
        // Since next has moved on already, it stands at the pair behind the property. When that
        // pair holds the lengths of a custom size it is skipped, even if the property has no name
        // and gets no line.
        if (next < entries.size() &&
            model.GetCustomPageSizeDisplayString(property, text, entries[next].value, kSelectedJobs))
            ++next;
        if (const String name = texts.GetName(property.key); !name.empty())
            lines.push_back(GetSettingString(name, text));
    }
    return next - start;
}
