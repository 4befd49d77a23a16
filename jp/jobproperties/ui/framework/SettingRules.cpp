/*
 * Holds the rules between settings in two tables. kDependences says which settings are disabled by
 * others, and GetDisablingKey and GetDependants read it; kConsequences says what is written when a
 * setting changes, and FollowChange applies it to each selected job. Both look at settings through
 * Values, which stands either for one job or for what the selected jobs share. A rule is changed
 * by editing a row or the function it names, and the order of the rows counts, as the first match
 * wins.
 */
#include "SettingRules.h"

#include "ConstraintsSuspended.h"
#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZWatermark.h"
#include "jp/platform/User.h"

#include <algorithm>

namespace
{
using Keyword = const wchar_t*;

/// Fills the password field while the system's login is used, for which the server asks no password.
constexpr wchar_t kPasswordPlaceholder[] = L"quilbent";

/// The values that a rule looks at: those of one job, or those that the selected jobs share.
struct Values {
    const QZControlInfo& model;
    const UiType& type;
    // Either a job number or SettingRules::kSelectedJobs, which makes the lookup read the controls
    // instead of a job. Shared values can be unknown where the jobs differ.
    const int job;

    String operator[](const String& key) const
    {
        KeyValue setting(key);
        if (job == SettingRules::kSelectedJobs)
            model.GetControlCurrentSetting(key, setting.value);
        else
            model.GetJobControlSetting(job, setting);
        return setting.value;
    }
    // Upper and lower case are not told apart, so values may be spelled either way.
    bool Is(const String& key, const wchar_t* value) const { return (*this)[key].CompareNoCase(value) == 0; }
    bool IsOn(const String& key) const { return Is(key, kTrue) || Is(key, L"ON"); }
    /// Neither on, nor left to each job or document.
    bool IsOff(const String& key) const { return !IsOn(key) && !IsUnknownSetting((*this)[key]); }
    bool Shows(const String& key) const { return !model.IsControlHidden(key); }
    /// Elsewhere the four settings of the login are ordinary ones.
    bool HasLoginPanel() const { return type.embedded || type.customisation; }

    /// The default of the printer description.
    KeyValue Default(const String& key) const
    {
        KeyValue setting(key);
        model.GetControlPPDDefault(key, setting.value);
        // Brings the value into the form that the controls and jobs use, so that it can be
        // compared with theirs and written.
        model.ConvertSettingToUI(key, setting.value);
        return setting;
    }
    KeyValues Defaults(const Strings& keys) const
    {
        KeyValues settings;
        for (const String& key : keys)
            settings.push_back(Default(key));
        return settings;
    }
};

std::vector<int> SelectedJobs(const QZControlInfo& model)
{
    std::vector<int> jobs;
    model.GetJobSelected(jobs);
    return jobs;
}

/// The other keywords of a keyword's sub-group.
Strings Neighbours(const QZControlInfo& model, Keyword key, Keyword ofSubGroup)
{
    KeyValue group;
    KeyValue subGroup;
    Strings keys;
    model.GetControlGroupSubGroup(key, group, subGroup);
    // If the printer has the keyword in another sub-group, the list stays empty and the rule has
    // no dependants there.
    if (subGroup.key == ofSubGroup) model.GetSubGroupControls(group.key, subGroup.key, keys);
    StrUtl::DeleteKey(keys, key);
    return keys;
}

/// The dependants of the mail maker: the inserts of the envelope, or all others.
Strings MailKeys(const QZControlInfo& model, bool inserts)
{
    Strings keys;
    // Comparing with inserts splits the neighbours in two: true keeps those with the envelope
    // insert prefix, false keeps the rest. The two calls together give every neighbour once.
    for (const String& key : Neighbours(model, Key::QZMailMaker, Key::FPMailMaking))
        if (key.StartsWith(Key::QZEnvelopeInsert) == inserts) keys.push_back(key);
    return keys;
}

const Strings kImageShiftOffsets = {Key::QZImageFrontX, Key::QZImageFrontY, Key::QZImageBackX,
                                    Key::QZImageBackY};
// The tables below copy these lists during their own initialisation. Within one source file that
// runs from top to bottom, so the lists must stay above the tables or empty ones would be copied.
const Strings kBannerKeys = {Key::QZBannerSource, Key::QZBannerTemplates, Key::QZBannerPageCount,
                             Key::QZCoverPagePaperCatalog, Key::QZPrintCover};
const Strings kTrackingKeys = {Key::QZAccountSetting, Key::QZAccountShowLast};

// ---------------------------------------------------------------------- What is disabled

/// One job without a booklet is enough.
bool HasNoBooklet(const Values& values)
{
    // Several spellings of "off" occur, and they are compared exactly here, unlike in Is.
    const auto isOff = [&](int job) {
        const String type = Values{values.model, values.type, job}[Key::QZRIPBooklet];
        return type == kFalse || type == L"None" || type == L"OFF";
    };
    if (values.job != SettingRules::kSelectedJobs) return isOff(values.job);
    // The jobs are asked one by one, because a shared value would only be unknown when they
    // differ. With no job selected the answer is false.
    const std::vector<int> jobs = SelectedJobs(values.model);
    return std::any_of(jobs.begin(), jobs.end(), isOff);
}

bool AdjustsNothing(const Values& values)
{
    const String position = values[Key::QZImagePosition];
    const String gradation = values[Key::QZGradation];
    const auto isOff = [](const String& value) { return value == kFalse || IsUnknownSetting(value); };
    // An unknown value counts as off here, which suits the question of what is disabled.
    // ResetCorrection has to exclude that case itself before it writes. The second half covers a
    // printer where both settings are empty.
    return (isOff(position) && isOff(gradation)) || (position.empty() && gradation.empty());
}

bool HasBannerFrom(const Values& values, const wchar_t* source)
{
    // A source whose control is hidden does not count, whatever its value.
    return values.Shows(Key::QZBannerSource) && values.Is(Key::QZBannerSource, source);
}

/// Of the templates only the standard one is printed on a medium of the user's choice.
bool HasNoBannerMedium(const Values& values)
{
    if (HasBannerFrom(values, L"Document")) return false;
    // With the source Templates, the template Default and the cover printed AfterJob this is
    // false, and the medium can be chosen. If the cover is False or its control is hidden, or
    // another template is set, it is true.
    return !HasBannerFrom(values, L"Templates") || !values.Is(Key::QZBannerTemplates, L"Default") ||
           !values.Shows(Key::QZPrintCover) || values.Is(Key::QZPrintCover, kFalse);
}

/// Where a job claims both, the guest holds, or neither box could be cleared.
bool UsesSystemLogin(const Values& values)
{
    return values.HasLoginPanel() && values.IsOn(Key::JPUserAuthWindows) &&
           !values.IsOn(Key::JPUserAuthGuest);
}

/// Null for none.
const QZWatermark* ChosenWatermark(const Values& values)
{
    // Only the number at the start of the setting is used to find the watermark.
    return values.model.GetWatermark(LeadingInt(values[Key::QZ_WATERMARK]));
}

/// The job leaves where its cover is laid in. One such job decides for all that are selected.
bool HasCoverAtBinder(const Values& values)
{
    if (values.job != SettingRules::kSelectedJobs)
        return values.IsOn(Key::QZBookCoverEnabled) && values.Is(Key::QZBookCoverTray, L"Outbin12");
    const std::vector<int> jobs = SelectedJobs(values.model);
    // Calls itself with a single job number, so the recursion ends after one step.
    return std::any_of(jobs.begin(), jobs.end(), [&](int job) {
        return HasCoverAtBinder({values.model, values.type, job});
    });
}

// One row of the table: the switches, a condition on them, and the settings it disables. The order
// of the switches matters, since the first is reported to the user of the class as the reason and
// is the one tested when no condition is given.
struct Dependence {
    /// What the condition reads. The first is given as the reason; a printer without any has no such rule.
    Strings switches;
    /// Null: while the first is not on.
    bool (*disables)(const Values&);
    Strings dependants;
    /// In place of these, where the printer decides.
    Strings (*dependantsOf)(const QZControlInfo&) = nullptr;

    Strings GetDependants(const QZControlInfo& model) const
    {
        return dependantsOf ? dependantsOf(model) : dependants;
    }
    bool Holds(const Values& values) const
    {
        // One existing switch is enough. The pad cover rule lists two keywords and so also works
        // for a printer that has only one of them.
        const auto exists = [&](const String& key) { return values.model.FindQZControlFromKeyword(key); };
        return std::any_of(switches.begin(), switches.end(), exists) &&
               (disables ? disables(values) : !values.IsOn(switches.front()));
    }
};

// clang-format off
const Dependence kDependences[] = {
    {{Key::QZImageFlag}, nullptr,
     {Key::QZImageAlign, Key::QZImageUnit, Key::QZImageFrontX, Key::QZImageFrontY, Key::QZImageBackX,
      Key::QZImageBackY}},
    {{Key::QZImageAlign}, [](auto& v) { return v.IsOn(Key::QZImageAlign); },
     {Key::QZImageBackX, Key::QZImageBackY}},

    {{Key::QZRIPBooklet}, HasNoBooklet,
     {}, [](auto& model) { return Neighbours(model, Key::QZRIPBooklet, Key::FPBookletMaker); }},

    {{Key::QZGradation, Key::QZImagePosition}, AdjustsNothing, {Key::QZCorrection}},

    {{Key::QZPadPrinting}, [](auto& v) { return v.Is(Key::QZPadPrinting, kFalse); },
     {}, [](auto& model) { return Neighbours(model, Key::QZPadPrinting, Key::FPPadPrinting); }},
    {{Key::QZPadCover, Key::QZPCPadCover}, [](auto& v) { return v.Is(v.model.GetPadCoverKey(), kFalse); },
     {Key::QZPadBackCoverTray}},

    {{Key::QZBannerPage}, nullptr, kBannerKeys},
    {{Key::QZBannerSource}, [](auto& v) { return HasBannerFrom(v, L"Document"); },
     {Key::QZBannerTemplates, Key::QZPrintCover}},
    {{Key::QZBannerSource}, [](auto& v) { return HasBannerFrom(v, L"Templates"); },
     {Key::QZBannerPageCount}},
    {{Key::QZBannerTemplates, Key::QZBannerSource, Key::QZPrintCover},
     [](auto& v) { return v.Shows(Key::QZBannerPage) && HasNoBannerMedium(v); },
     {Key::QZCoverPagePaperCatalog}},

    {{Key::QZUseSPDOutputMapping},
     [](auto& v) { return v.Shows(Key::QZUseSPDOutputMapping) && v.IsOn(Key::QZUseSPDOutputMapping); },
     {Key::QZOutputBin}},
    {{Key::QZBookCoverTray, Key::QZBookCoverEnabled}, HasCoverAtBinder, {Key::QZOutputBin}},

    {{Key::QZMailMaker}, nullptr, {}, [](auto& model) { return MailKeys(model, false); }},
    {{Key::QZEnvelopeEncloseSheet}, nullptr, {}, [](auto& model) { return MailKeys(model, true); }},

    {{Key::QZ_WATERMARK}, [](auto& v) { return !ChosenWatermark(v); },
     {Key::QZ_WATERMARK_FIRSTPAGEONLY, Key::QZ_WATERMARK_TRANSPARENT}},

    {{Key::QZDisplayJobTracking}, nullptr, kTrackingKeys},
    {{Key::QZAccountSetting}, [](auto& v) { return !v.Is(Key::QZAccountSetting, L"AlwaysEnter"); },
     {Key::QZAccountShowLast}},

    {{Key::JPUserAuthGuest}, [](auto& v) { return v.HasLoginPanel() && v.IsOn(Key::JPUserAuthGuest); },
     {Key::JPUserAuthWindows, Key::QZUserAuthName, Key::QZUserAuthPwd}},
    {{Key::JPUserAuthWindows, Key::JPUserAuthGuest}, UsesSystemLogin,
     {Key::JPUserAuthGuest, Key::QZUserAuthName}},
    {{Key::JPUserAuthWindows, Key::JPUserAuthGuest},
     [](auto& v) { return UsesSystemLogin(v) && !v.model.IsEngineUserAuthSupported(); },
     {Key::QZUserAuthPwd}},
};
// clang-format on

// ---------------------------------------------------------------------- What follows a change, in one job

KeyValues ResetImageShift(const Values& values, const String& key)
{
    // A switch that is unknown is not off, so nothing is reset for jobs whose value is left open.
    if (!values.IsOff(key)) return {};
    KeyValues settings = {
        {Key::QZImageAlign, kFalse}
    };
    for (const String& offset : kImageShiftOffsets)
        settings.emplace_back(offset, L"0");

    // What the jobs do not share was not shown, and is left to each.
    const Values shown{values.model, values.type, SettingRules::kSelectedJobs};
    // Compares with the shared values, not with those of the job. If the jobs have front offsets
    // of 2 and 5, the shared value is unknown and both keep theirs, while an offset they share
    // goes to 0.
    const auto differs = [&](const KeyValue& setting) { return IsUnknownSetting(shown[setting.key]); };
    EraseIf(settings, differs);
    // Added after the filter, so the unit goes back to its default even where the jobs differ in
    // it.
    settings.emplace_back(Key::QZImageUnit, values.model.GetImageShiftDefaultUnit());
    return settings;
}

/// The same place on the other side of the sheet: left and right change over.
KeyValue OnOtherSide(const Values& values, const String& offset)
{
    String value = values[offset];
    const bool sideways = offset == Key::QZImageFrontX || offset == Key::QZImageBackX;
    // A front X of 5 becomes a back X of -5, and -5 becomes 5. Zero stays as it is so that no "-0"
    // arises, and empty or unknown values pass through unchanged, as do the Y offsets.
    if (sideways && !value.empty() && !IsUnknownSetting(value) && value != L"0")
        value = value.StartsWith(L"-") ? value.Mid(1) : L"-" + value;
    return {values.model.GetImageShiftSiblingKey(offset), value};
}

KeyValues AlignImageShift(const Values& values, const String& key)
{
    if (!values.IsOn(Key::QZImageAlign)) return {};
    // An edited offset is carried to its sibling, whichever side it is on. Switching the alignment
    // on carries the front to the back, so earlier back offsets are overwritten.
    if (key != Key::QZImageAlign) return {OnOtherSide(values, key)};
    return {OnOtherSide(values, Key::QZImageFrontX), OnOtherSide(values, Key::QZImageFrontY)};
}

KeyValues ResetCorrection(const Values& values, const String&)
{
    // AdjustsNothing takes unknown for off. Without this test a job that leaves one of the two
    // open would lose its correction.
    const bool leftOpen =
        IsUnknownSetting(values[Key::QZImagePosition]) || IsUnknownSetting(values[Key::QZGradation]);
    return AdjustsNothing(values) && !leftOpen ? values.Defaults({Key::QZCorrection}) : KeyValues();
}

/// A hot folder leaves the whole banner page to the document, or none of it.
KeyValues FollowBannerPage(const Values& values, const String& key)
{
    // Outside a hot folder the dependants go to their defaults once the banner page is off, and
    // are left alone otherwise.
    if (!values.type.preservesDocumentSettings)
        return values.IsOff(key) ? values.Defaults(kBannerKeys) : KeyValues();

    KeyValues settings;
    for (const String& dependant : kBannerKeys) {
        // With the banner page unknown, all dependants become unknown. With it set, only those
        // still unknown get a default, so values chosen earlier survive.
        if (IsUnknownSetting(values[key]))
            settings.emplace_back(dependant, GetUnknownSetting());
        else if (IsUnknownSetting(values[dependant]))
            settings.push_back(values.Default(dependant));
    }
    return settings;
}

KeyValues FollowBannerSource(const Values& values, const String& key)
{
    // With the document as source the print cover setting is disabled, so its value is fixed here.
    // This is skipped while there is no banner page.
    if (values.Is(Key::QZBannerPage, kFalse) || !values.Is(key, L"Document")) return {};
    return {
        {Key::QZPrintCover, L"AfterJob"}
    };
}

KeyValues ResetMail(const Values& values, const String& key)
{
    if (!values.IsOff(key)) return {};
    // The inserts are reset in both cases. If the mail maker itself is off, its other dependants
    // go back as well.
    Strings keys = MailKeys(values.model, true);
    if (key == Key::QZMailMaker) StrUtl::AppendKeys(MailKeys(values.model, false), keys, true);
    return values.Defaults(keys);
}

KeyValues ResetTracking(const Values& values, const String& key)
{
    return values.IsOff(key) ? values.Defaults(kTrackingKeys) : KeyValues();
}

KeyValues FollowAccountSetting(const Values& values, const String& key)
{
    // The other choices write nothing, even though all but AlwaysEnter disable the dependent
    // setting.
    return values.Is(key, L"AlwaysUseLast") ? KeyValues{{Key::QZAccountShowLast, kFalse}} : KeyValues();
}

KeyValues FollowLogin(const Values& values, const String& key)
{
    if (!values.HasLoginPanel()) return {};
    const bool system = values.IsOn(Key::JPUserAuthWindows);
    // If both logins are on, the one just changed wins. Switching on the guest gives the guest's
    // name and an empty password; switching on the system login passes this test and clears the
    // guest further down.
    if (values.IsOn(Key::JPUserAuthGuest) && (key == Key::JPUserAuthGuest || !system))
        return {
            {Key::QZUserAuthName, L"guest"},
            {Key::QZUserAuthPwd,  {}      }
        };

    // The login of another system goes with a guest only.
    KeyValues settings;
    // Reached only when no guest login applies, so switching this on without a guest is taken back
    // at once.
    if (values.IsOn(Key::QZAllow3rdPartyUserAuth))
        settings.emplace_back(Key::QZAllow3rdPartyUserAuth, kFalse);
    if (system) {
        settings.emplace_back(Key::JPUserAuthGuest, kFalse);
        settings.emplace_back(Key::QZUserAuthName, platform::UserName());
    }
    // The placeholder is shown just where the password field is disabled: system login, and a
    // printer without user authentication in its engine. In the other cases the password is
    // emptied, so one typed for a former login does not stay.
    const bool placeholder = system && !values.model.IsEngineUserAuthSupported();
    settings.emplace_back(Key::QZUserAuthPwd, placeholder ? kPasswordPlaceholder : L"");
    return settings;
}

/// Each watermark remembers whether it is transparent.
KeyValues FollowWatermark(const Values& values, const String&)
{
    const QZWatermark* watermark = ChosenWatermark(values);
    // Without a chosen watermark, or on a printer without the transparency setting, there is
    // nothing to carry over.
    if (!watermark || !values.model.FindQZControlFromKeyword(Key::QZ_WATERMARK_TRANSPARENT)) return {};
    return {
        {Key::QZ_WATERMARK_TRANSPARENT, watermark->m_transparent ? kTrue : kFalse}
    };
}

// One row of the table: any of the keys in changed triggers settings, which is called once for
// each selected job and returns what that job should have. The function writes nothing itself.
struct Consequence {
    Strings changed;
    KeyValues (*settings)(const Values&, const String& changed);
};

// clang-format off
const Consequence kConsequences[] = {
    {{Key::QZImageFlag},                                                           ResetImageShift},
    {{Key::QZImageAlign},                                                          AlignImageShift},
    {kImageShiftOffsets,                                                           AlignImageShift},
    {{Key::QZGradation, Key::QZImagePosition},                                     ResetCorrection},
    {{Key::QZBannerPage},                                                          FollowBannerPage},
    {{Key::QZBannerSource},                                                        FollowBannerSource},
    {{Key::QZMailMaker, Key::QZEnvelopeEncloseSheet},                              ResetMail},
    {{Key::QZ_WATERMARK},                                                          FollowWatermark},
    {{Key::QZDisplayJobTracking},                                                  ResetTracking},
    {{Key::QZAccountSetting},                                                      FollowAccountSetting},
    {{Key::JPUserAuthWindows, Key::JPUserAuthGuest, Key::QZAllow3rdPartyUserAuth}, FollowLogin},
};
// clang-format on
}  // namespace

String SettingRules::GetDisablingKey(const String& key, int job) const
{
    // The job may also be kSelectedJobs, in which case the conditions see the shared values.
    const Values values{m_model, m_type, job};
    // Several rows can disable the same setting, and the first that holds names the reason. With
    // the banner page off, its paper catalog is reported as disabled by QZBannerPage, before the
    // row about the templates is reached.
    for (const Dependence& rule : kDependences)
        if (Has(rule.GetDependants(m_model), key) && rule.Holds(values)) return rule.switches.front();
    return {};
}

Strings SettingRules::GetDependants(const String& key) const
{
    Strings keys;
    // Collects from every row that reads the key, not only as its first switch, and whether or not
    // the rule holds at present. A caller thus learns of all settings whose state may have
    // changed.
    for (const Dependence& rule : kDependences)
        if (Has(rule.switches, key)) StrUtl::AppendKeys(rule.GetDependants(m_model), keys, true);
    return keys;
}

// Returns the keys that were changed in at least one job. What follows in turn from these is not
// looked up here.
Strings SettingRules::FollowChange(const String& key) const
{
    // Only the first row with the key is applied, so a second row for the same key would have no
    // effect.
    const auto rule = std::find_if(std::begin(kConsequences), std::end(kConsequences),
                                   [&](const Consequence& row) { return Has(row.changed, key); });
    if (rule == std::end(kConsequences)) return {};
    // The user has left each job its own value.
    if (!m_type.preservesDocumentSettings && IsUnknownSetting(Values{m_model, m_type, kSelectedJobs}[key]))
        return {};

    Strings changed;
    // The values are read anew for each job, so jobs with different settings can get different
    // consequences. A setting that the job already has is not written and not reported.
    for (const int job : SelectedJobs(m_model)) {
        const Values values{m_model, m_type, job};
        for (const KeyValue& setting : rule->settings(values, key))
            if (values[setting.key] != setting.value && m_model.SetJobControlSetting(job, setting) >= 0)
                StrUtl::AppendKeys({setting.key}, changed, true);
    }
    if (changed.empty()) return {};
    // The jobs were written directly, so the controls still show the old values. The constraints
    // of the changed keys are suspended while these are loaded, as one may clash with another that
    // is not loaded yet.
    const ConstraintsSuspended suspended(m_model, changed);
    m_model.LoadSelectedJobsControls(changed);
    return changed;
}

String SettingRules::GetImageShiftUnit(const String& option)
{
    // Looks for the unit's name anywhere in the option, Inch before Point. An option that contains
    // neither counts as millimetres.
    for (const wchar_t* unit : {L"Inch", L"Point"})
        if (option.Contains(unit)) return unit;
    return L"MM";
}
