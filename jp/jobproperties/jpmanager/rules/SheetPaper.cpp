/*
 * Works out what paper a list of settings stands for, and what must change with it when a size, a
 * medium or a property of a medium is chosen. Each object holds its own copy of the settings and
 * reads the model and the session, so a trial choice is laid over another copy and nothing reaches
 * the job. Complete is the main path: it settles the size, finds the size name in which the medium
 * comes, and lets KeepsMedium decide whether the medium survives. Then the medium's properties are
 * added, or "none" takes its place through GetWithoutMedium. Callers write the answer themselves.
 */
#include "SheetPaper.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMSetting.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZPaperCatalogFamilyInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/JobPaper.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <map>

bool IsMedium(const String& id)
{
    return IsDefinite(id) && !IsOneOf(id, {kNoMedium, kDocumentDefault});
}

// The model is given a list with nothing but the medium. If it adds a size name, the medium was a
// member of a family; if it adds none, the answer is "none".
String GetSizeNameOfMember(const QZControlInfo& model, const String& medium)
{
    KeyValues settings = {{Key::QZPCMID, medium}};
    model.UseFamilyOfMedium(settings);
    const String sizeName = StrUtl::GetValue(settings, Key::QZSizeName);
    return sizeName.empty() ? String(kNoMedium) : sizeName;
}

SheetPaper::SheetPaper(const JPUISession& session, KeyValues settings, int job)
    : m_session(session), m_model(session.GetModel()), m_settings(std::move(settings)), m_job(job)
{
}

// ---------------------------------------------------------------------- The size

String SheetPaper::GetSize() const
{
    // With the custom option chosen, the option says nothing about the dimensions, so the lengths
    // are answered instead. Empty when the settings name no size.
    const KeyValue size(m_model.GetPaperSizeKey(), StrUtl::GetValue(m_settings, m_model.GetPaperSizeKey()));
    return m_model.IsCustomPageSizeSetting(size)
               ? StrUtl::GetValue(m_settings, m_model.GetCustomPaperSizeKey())
               : size.value;
}

std::optional<VYXRANGE> SheetPaper::Measure(const String& size) const
{
    // The two values that refer to the job are no sizes of their own and are measured from the
    // job's paper. A negative answer of the model means an unknown size.
    long width = 0, height = 0;
    const bool isOfJob = IsOneOf(size, {kDocumentDefault, kSameAsPageSize});
    const bool isKnown =
        isOfJob ? MeasurePaperOfJob(m_model, m_job, GetPaperOfJob(m_model, m_job, {}), width, height)
                : m_model.GetPaperSizeDimension(size, width, height, kPoint) >= 0;
    return isKnown ? std::optional(VYXRANGE(width, height)) : std::nullopt;
}

bool SheetPaper::IsAsLargeAs(const String& size) const
{
    // An unknown size equals nothing, not even itself, so callers cannot take two unmeasured
    // papers for the same.
    const std::optional<VYXRANGE> own = Measure();
    const std::optional<VYXRANGE> other = Measure(size);
    return own && other &&
           QZPaperCatalogFamilyInfo::SameCustomSize(m_model, own->GetRange(), other->GetRange());
}

/// A custom size is an option and its lengths; any other size ends them.
void SheetPaper::CompleteSize(KeyValues& choices) const
{
    // Lengths given alone gain the custom option, and a standard size given resets the lengths.
    // Without either the choices stay as they are, and lengths that are already kNoCustomSize do
    // not count as a custom size.
    const int size = StrUtl::FindKey(choices, m_model.GetPaperSizeKey(), false);
    const KeyValue lengths(m_model.GetCustomPaperSizeKey(),
                           StrUtl::GetValue(choices, m_model.GetCustomPaperSizeKey()));
    if (size < 0 && !lengths.value.empty() && lengths.value != kNoCustomSize)
        choices.emplace_back(m_model.GetPaperSizeKey(), m_model.GetCustomPaperSizeOptionKey());
    else if (size >= 0 && !m_model.IsCustomPageSizeSetting(choices[size]))
        StrUtl::SetOrAppend(choices, {lengths.key, kNoCustomSize});
}

// ---------------------------------------------------------------------- The medium

String SheetPaper::GetMedium() const
{
    const String medium = StrUtl::GetValue(m_settings, Key::QZPCMID);
    return IsMedium(medium) ? medium : String();
}

KeyValues SheetPaper::GetSettingsOfMedium() const
{
    KeyValues settings;
    const String medium = GetMedium();
    if (medium.empty()) return settings;
    const String sizeName = StrUtl::GetValue(m_settings, Key::QZSizeName);
    // The medium is asked for in its named size first. Without families, or when that lookup fails
    // with a negative result, the catalog item itself supplies the settings.
    if (!m_model.IsPCFamilySupported() || m_session.GetPPDValuesForSizeName(medium, sizeName, settings) < 0)
        m_session.GetPaperCatalogItemPPDvalues(medium, settings);
    m_model.ConvertQZUserPageSizetoPageSize(settings);
    // Such a size stands beside the medium.
    if (sizeName == kCustomSizeName)
        for (const String& key :
             {String(Key::QZSizeName), m_model.GetPaperSizeKey(), m_model.GetCustomPaperSizeKey()})
            StrUtl::DeleteSet(settings, key, false);
    return settings;
}

KeyValues SheetPaper::GetSettingsOfMedium(const Strings& keywords) const
{
    // The lengths survive the filter even if the keywords lack them, because CompleteSize needs
    // them to tell a custom size from a standard one. It may therefore add a size option that the
    // keywords do not name.
    KeyValues settings = GetSettingsOfMedium();
    EraseIf(settings, [&](const KeyValue& setting) {
        return !Has(keywords, setting.key) && setting.key != m_model.GetCustomPaperSizeKey();
    });
    CompleteSize(settings);
    return settings;
}

String SheetPaper::FindSizeName(const String& family) const
{
    const String size = GetSize();
    // GetSize answers the lengths only for a custom size, so a difference from the plain option
    // shows that the size is custom.
    const bool isCustom = size != StrUtl::GetValue(m_settings, m_model.GetPaperSizeKey());
    String medium;
    // Where the settings leave the size open, the present size of the job decides.
    if (!IsOneOf(size, {L"", kDocumentDefault, kSameAsPageSize}))
        medium = m_session.GetMediumInSize(family, {isCustom ? kPageSize.customSize : kPageSize.size, size});
    else
        medium = m_session.GetMediumInPresentSize(family, m_job);
    String name;
    m_session.GetSizeNameForPCMid(family, medium, name);
    return name;
}

String SheetPaper::FindSizeNameAround(const String& family) const
{
    const std::optional<VYXRANGE> own = Measure();
    if (!own) return {};
    // Here minimum is the width and maximum the height. Own paper of 100 x 200 does not fit 220 x
    // 150 as it lies, but fits it turned, as 150 x 220.
    const auto isAround = [&own](const VYXRANGE& size) {
        return size.minimum >= own->minimum && size.maximum >= own->maximum;
    };
    String name = FindSizeName(family);
    if (!name.empty()) return name;
    KeyValues media;
    m_model.GetPaperCatalogFamilyItemsPageSize(family, media);
    // Sorted by area, so the first entry is the smallest that fits. Of two media with equal area,
    // the one listed first stays.
    std::map<uint64_t, String> byArea;
    for (const auto& [medium, text] : media) {
        VYXRANGE size;
        size.SetRange(text);
        if (isAround(size) || isAround(size.Turned())) byArea.emplace(size.minimum * size.maximum, medium);
    }
    if (!byArea.empty()) m_session.GetSizeNameForPCMid(family, byArea.begin()->second, name);
    return name;
}

// ---------------------------------------------------------------------- Choices

bool SheetPaper::KeepsMedium(const KeyValues& choices) const
{
    // Looks for one choice that contradicts the medium. A choice that is indefinite, or of a
    // keyword that the medium does not have, contradicts nothing.
    const KeyValues ofMedium = GetSettingsOfMedium();
    // Beside a medium the server leaves the rest to the document.
    const bool isMediumChosen = HasKey(choices, Key::QZPCMID);
    return !AnyOf(choices, [&](const KeyValue& choice) {
        if (!IsDefinite(choice.value) || !HasKey(ofMedium, choice.key)) return false;
        if (isMediumChosen && choice.value == kDocumentDefault) return false;
        // Sizes are compared by their dimensions, so another name for the same size keeps the
        // medium. The lengths are part of that comparison and are skipped below; lengths without a
        // size option would go unnoticed, which is why Complete calls CompleteSize first.
        if (choice.key == m_model.GetPaperSizeKey())
            return !SheetPaper(m_session, choices, m_job)
                        .IsAsLargeAs(SheetPaper(m_session, ofMedium, m_job).GetSize());
        return choice.key != m_model.GetCustomPaperSizeKey() &&
               m_model.IsPaperCatalogMediaKey(choice.key, {}) &&
               choice.value != StrUtl::GetValue(ofMedium, choice.key);
    });
}

KeyValues SheetPaper::GetWithoutMedium(const Strings& keywords) const
{
    KeyValues settings = GetSettingsOfMedium(keywords);
    // Drops what the settings already decide themselves. Whether the lengths are open is read from
    // the size option, since they have no meaning without it. If the settings name a size but no
    // type, the medium's type stays in the list and its size goes.
    EraseIf(settings, [&](const KeyValue& property) {
        const bool isSize = property.key == m_model.GetCustomPaperSizeKey();
        const String own = StrUtl::GetValue(m_settings, isSize ? m_model.GetPaperSizeKey() : property.key);
        return IsOneOf(property.key, {Key::QZPCMID, Key::QZSizeName}) ||
               !IsOneOf(own, {L"", kDocumentDefault, kSameAsPageSize});
    });
    settings.emplace_back(Key::QZPCMID, kNoMedium);
    if (m_model.IsPCFamilySupported()) settings.emplace_back(Key::QZSizeName);
    return settings;
}

KeyValues SheetPaper::Complete(KeyValues choices, const Strings& keywords, bool canDiffer) const
{
    CompleteSize(choices);
    m_model.UseFamilyOfMedium(choices);
    const bool hasFamilies = m_model.IsPCFamilySupported();
    const bool isMediumChosen = HasKey(choices, Key::QZPCMID);
    // The choices go into a copy, because the former settings are needed again at the end if the
    // medium is lost.
    SheetPaper chosen = *this;
    for (const KeyValue& choice : choices)
        StrUtl::SetOrAppend(chosen.m_settings, choice);
    const String medium = chosen.GetMedium();
    // With no medium there is nothing to bring or to end; only a former size name must not outlive
    // a medium that was just taken away.
    if (medium.empty()) {
        if (isMediumChosen && hasFamilies) StrUtl::SetOrAppend(choices, KeyValue(Key::QZSizeName));
        return choices;
    }

    const bool isResized = HasKey(choices, m_model.GetPaperSizeKey());
    KeyValue sizeName(Key::QZSizeName, StrUtl::GetValue(choices, Key::QZSizeName));
    // Where the size name and the size disagree, the size decides.
    const bool isNamed = !sizeName.value.empty() && (!isResized || chosen.KeepsMedium(choices));
    // A size name is looked up only after a new medium or size; a change of another property
    // leaves it alone. With `canDiffer`, a size in which the family has no member gets the custom
    // name, and the medium stays.
    if (hasFamilies && !isNamed && (isMediumChosen || isResized)) {
        sizeName.value = chosen.FindSizeName(medium);
        if (sizeName.value.empty() && isResized && canDiffer) sizeName.value = kCustomSizeName;
        // Set even when empty, so that the former name no longer picks the medium's settings.
        StrUtl::SetOrAppend(chosen.m_settings, sizeName);
    }
    if (!sizeName.value.empty()) StrUtl::SetOrAppend(choices, sizeName);

    // Under the custom name GetSettingsOfMedium leaves out the size, so with `canDiffer` a
    // differing size cannot end the medium, while another property still can.
    SheetPaper compared = chosen;
    if (canDiffer) StrUtl::SetOrAppend(compared.m_settings, {Key::QZSizeName, kCustomSizeName});
    const bool stays = compared.KeepsMedium(choices);
    if (isMediumChosen || (stays && !sizeName.value.empty()))
        StrUtl::AppendSets(chosen.GetSettingsOfMedium(keywords), choices, true);
    if (stays) return choices;
    // Both are taken out first, so that the "none" that follows is the only answer about the
    // medium.
    for (const wchar_t* key : {Key::QZPCMID, Key::QZSizeName})
        StrUtl::DeleteSet(choices, key, false);
    // A medium that came with the choices hands down its own properties; otherwise those of the
    // former medium are kept, read with its former size name.
    StrUtl::AppendSets((isMediumChosen ? chosen : *this).GetWithoutMedium(keywords), choices, true);
    return choices;
}
