/*
 * Works out, on its own copy of an entry's settings, what else must change when a medium or one of
 * its properties is chosen. Complete merges the choices into that copy and then decides whether
 * the medium can stay: either its values are brought in, or it is dropped and what it stood for is
 * written out. As the copy changes on the way, later calls build on earlier choices. Models with
 * paper catalog families take a path of their own, in which a size name belongs to the medium.
 */
#include "EntryMedium.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMSetting.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/media/CatalogMedium.h"

EntryMedium::EntryMedium(const JPUISession& session, const KeyValues& settings)
    : m_session(session), m_model(session.GetModel()), m_settings(settings)
{
}

String EntryMedium::FindSizeName(const String& family) const
{
    KeyValue size(m_model.GetPaperSizeKey(), StrUtl::GetValue(m_settings, m_model.GetPaperSizeKey()));
    // A size that is left open means the one in which the family's medium would be for the
    // selected jobs now.
    if (IsOneOf(size.value, {L"", kDocumentDefault, kSameAsPageSize})) {
        String name;
        m_session.GetSizeNameForPCMid(family, m_session.GetMediumInPresentSize(family, kSelectedJobs), name);
        return name;
    }
    const bool custom = m_model.IsCustomPageSizeSetting(size);
    // The option of a custom size says nothing about its lengths, so they take its place as the
    // value to look up.
    if (custom) size.value = StrUtl::GetValue(m_settings, m_model.GetCustomPaperSizeKey());
    Strings names;
    m_model.GetPCFamilySizeNameOptionsWithSetting(family, {Key::PageSize, size.value}, custom, {}, {}, false,
                                                  names);
    return names.empty() ? String() : names.front();
}

KeyValues EntryMedium::GetUnnamed(const Strings& properties) const
{
    const String medium = StrUtl::GetValue(m_settings, Key::QZPCMID);
    if (!IsDefinite(medium) || medium == kNoMedium || medium == kDocumentDefault) return {};
    KeyValues unnamed;
    Bring(medium, StrUtl::GetValue(m_settings, Key::QZSizeName), properties, unnamed);
    // What remains are properties that the entry leaves open. Lengths are judged by the paper size
    // they belong to: once the entry names a size, the medium's lengths are dropped. The keys of
    // the medium itself go too, since these values are to stand without it.
    EraseIf(unnamed, [&](const KeyValue& property) {
        const bool isSize = property.key == m_model.GetCustomPaperSizeKey();
        const String own = StrUtl::GetValue(m_settings, isSize ? m_model.GetPaperSizeKey() : property.key);
        return IsOneOf(property.key, {Key::QZPCMID, Key::QZSizeName}) ||
               !IsOneOf(own, {L"", kDocumentDefault, kSameAsPageSize});
    });
    return unnamed;
}

KeyValues EntryMedium::Complete(KeyValues choices, const Strings& properties)
{
    // Has to be read before the choices are merged into m_settings, as it describes the former
    // medium.
    const KeyValues unnamed = GetUnnamed(properties);
    CompleteSize(choices);
    m_model.UseFamilyOfMedium(choices);
    for (const KeyValue& choice : choices)
        StrUtl::SetOrAppend(m_settings, choice);

    const String medium = StrUtl::GetValue(m_settings, Key::QZPCMID);
    const bool hasFamilies = m_model.IsPCFamilySupported();
    // For a custom size Has takes the lengths from m_settings, so the merge above must be done by
    // now.
    const auto isOtherwise = [&](const KeyValue& choice) {
        return (choice.key == m_model.GetPaperSizeKey() || m_model.IsPaperCatalogMediaKey(choice.key, {})) &&
               !Has(medium, choice);
    };
    if (!IsDefinite(medium) || medium == kDocumentDefault) return choices;
    const bool isChosen = HasKey(choices, Key::QZPCMID);
    // The medium can't stay. If it was among the choices, its values are brought before it goes;
    // if it was there before, what it had supplied unnamed is written out. With a medium of weight
    // 120 in white and the color left open, choosing weight 200 keeps 200, adds white and sets the
    // medium to kNoMedium.
    if (medium == kNoMedium || AnyOf(choices, isOtherwise)) {
        if (isChosen && medium != kNoMedium) Bring(medium, {}, properties, choices);
        if (!isChosen) StrUtl::AppendSets(unnamed, choices, true);
        StrUtl::SetOrAppend(choices, {Key::QZPCMID, kNoMedium});
        if (hasFamilies) StrUtl::SetOrAppend(choices, KeyValue(Key::QZSizeName));
        return choices;
    }

    String sizeName = StrUtl::GetValue(choices, Key::QZSizeName);
    // A new medium or a new paper size needs a new size name, which must be found before Bring, as
    // it selects the values there.
    if (hasFamilies && sizeName.empty() && (isChosen || HasKey(choices, m_model.GetPaperSizeKey()))) {
        sizeName = FindSizeName(medium);
        if (sizeName.empty()) return {};
        StrUtl::SetOrAppend(choices, {Key::QZSizeName, sizeName});
    }
    if (isChosen || !sizeName.empty()) Bring(medium, sizeName, properties, choices);
    return choices;
}

void EntryMedium::Bring(const String& medium, const String& sizeName, const Strings& properties,
                        KeyValues& choices) const
{
    KeyValues brought = GetSettingsOf(medium, sizeName);
    // The lengths stay even where `properties` doesn't list them, because CompleteSize derives the
    // size option from them.
    EraseIf(brought, [&](const KeyValue& setting) {
        return !::Has(properties, setting.key) && setting.key != m_model.GetCustomPaperSizeKey();
    });
    CompleteSize(brought);
    StrUtl::AppendSets(brought, choices, true);
}

/// A custom size is an option and its lengths; any other size ends them.
void EntryMedium::CompleteSize(KeyValues& choices) const
{
    // Lengths of kNoCustomSize must not gain the custom option, or a size that was ended would
    // come back as a custom one.
    const int size = StrUtl::FindKey(choices, m_model.GetPaperSizeKey(), false);
    const KeyValue lengths(m_model.GetCustomPaperSizeKey(),
                           StrUtl::GetValue(choices, m_model.GetCustomPaperSizeKey()));
    if (size < 0 && !lengths.value.empty() && lengths.value != kNoCustomSize)
        choices.emplace_back(m_model.GetPaperSizeKey(), m_model.GetCustomPaperSizeOptionKey());
    else if (size >= 0 && !m_model.IsCustomPageSizeSetting(choices[size]))
        StrUtl::SetOrAppend(choices, {lengths.key, kNoCustomSize});
}

bool EntryMedium::Has(const String& medium, const KeyValue& setting) const
{
    const bool custom = m_model.IsCustomPageSizeSetting(setting);
    const KeyValue asked(
        setting.key, custom ? StrUtl::GetValue(m_settings, m_model.GetCustomPaperSizeKey()) : setting.value);
    if (m_model.IsPCFamilySupported())
        return m_session.PaperCatalogFamilyItemHasSetting(medium, asked, custom, {}, {}, false, {});
    const CatalogMedium own(m_session, medium);
    return custom ? own.HasPaperSize(asked.value)
                  : StrUtl::GetValue(own.GetSettings(), asked.key) == asked.value;
}

KeyValues EntryMedium::GetSettingsOf(const String& medium, const String& sizeName) const
{
    KeyValues settings;
    if (!sizeName.empty())
        m_session.GetPPDValuesForSizeName(medium, sizeName, settings);
    else
        m_session.GetPaperCatalogItemPPDvalues(medium, settings);
    m_model.ConvertQZUserPageSizetoPageSize(settings);
    return settings;
}
