#include "JPColorManagement.h"

#include "Calibration.h"
#include "ColorKeywords.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZHuevantExpertInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ForeignSettings.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"
#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/rules/TurnedSetting.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/RestoreJobs.h"
#include "jp/jobproperties/ui/framework/SettingDialogs.h"

namespace
{
/// These may be hidden, and then the dialogs lack them. The others are always listed.
constexpr COLORCONTROLKEYS kOptional[] = {
    CCK_PURE_BLACK,   CCK_KONLY_GRAY_RGB, CCK_KONLY_GRAY_CMYK, CCK_USE_PDFX_OUTPUT_INTENT, CCK_COMP_OVERPRINT,
    CCK_EMBEDDED_RGB, CCK_EMBEDDED_CMYK,  CCK_PAPER_SIM,       CCK_BLACK_POINT_COMP_CMYK};
}  // namespace

JPColorManagement::JPColorManagement(long session, wxWindow* parent, const String& focusKeyword)
    : m_sessionId(session),
      m_session(*GetControlData(session)),
      m_pParent(parent),
      m_strFocusKey(focusKeyword)
{
    for (int key = 0; key < CCK_INVALID; ++key)
        if (const wchar_t* keyword = GetColorKeyword(COLORCONTROLKEYS(key));
            keyword && Model().FindSettingControl(keyword))
            m_keywords.emplace_back(keyword);
}

QZControlInfo& JPColorManagement::Model() const
{
    return m_session.GetModel();
}

// ---------------------------------------------------------------------- Reading

ColorPresetData JPColorManagement::GetServerDefaultsData()
{
    m_session.GetServer().UpdateHuevantOptions(&Model(), m_session.m_iDevIndex);
    // The server lists the profiles of all colorants.
    m_session.ResetQZOutProfileControlOption(false);

    ColorPresetData defaults;
    for (const String& keyword : m_keywords)
        defaults[GetColorKey(keyword)] = GetDefault(keyword);
    return defaults;
}

String JPColorManagement::GetDefault(const String& keyword) const
{
    const QZHuevantExpertInfo* expert = Model().GetHuevantExpertInfo();
    if (expert && Model().m_bBidi) {
        // More inks than CMYK have a profile of their own.
        return keyword == Key::QZOutProfile ? m_session.GetDefaultOutputProfile(kSelectedJobs)
                                            : expert->GetServerDefault(keyword);
    }
    String ofDescription;
    Model().GetControlPPDDefault(keyword, ofDescription);
    return ofDescription;
}

String JPColorManagement::GetCurrent(const String& keyword) const
{
    const String value = Model().GetSetting(keyword);
    if (IsUnknownSetting(value)) return GetUnknownSetting();
    return value.CmpNoCase(Model().GetPrinterDefaultOption(keyword)) == 0 ? GetDefault(keyword) : value;
}

ColorPresetData JPColorManagement::GetCurrentColorPresetData()
{
    ColorPresetData data;
    for (const String& keyword : m_keywords)
        data[GetColorKey(keyword)] = GetCurrent(keyword);
    return data;
}

bool JPColorManagement::IsOffered(COLORCONTROLKEYS key) const
{
    const wchar_t* keyword = GetColorKeyword(key);
    if (!keyword || !Has(m_keywords, keyword)) return false;
    const bool optional = std::find(std::begin(kOptional), std::end(kOptional), key) != std::end(kOptional);
    return !optional || (!Model().IsControlHidden(keyword) && !Model().GetSetting(keyword).empty());
}

KeyValues JPColorManagement::GetOptions(COLORCONTROLKEYS key) const
{
    const String keyword = GetColorKeyword(key);
    const std::vector<int> jobs = m_session.GetSelectedJobs();
    // A single job has the options of its own printer.
    const QZControlInfo& printer =
        jobs.size() == 1 ? Model().GetMultiJobInfo()->GetPrinter(jobs.front()) : Model();
    Strings keys;
    printer.GetControlOptionKeys(keyword, keys);
    const auto named = [&](const String& option) {
        String name;
        printer.GetControlOptionNameFromKey(keyword, option, name, -1);
        return KeyValue(Translate({keyword, option}, printer, Model()), name.empty() ? option : name);
    };
    if (IsColorSwitch(key)) {
        const OnOffKeys states = FindOnOffKeys(keys);
        if (states.on.empty()) return {};
        keys = {states.on, states.off};
    }

    KeyValues options;
    for (const String& option : keys)
        if (option.CmpNoCase(Model().GetPrinterDefaultOption(keyword)) != 0) options.push_back(named(option));
    if (m_session.IsUnknownSettingAllowed(keyword))
        options.emplace_back(GetUnknownSetting(), m_session.GetUnknownSettingName());
    return options;
}

/// The server names the profiles of a device link as the user reads them.
String JPColorManagement::ToKey(const String& keyword, const String& profile) const
{
    String key;
    Model().GetControlOptionKeyFromName(keyword, profile, key, -1, 0);
    return key.empty() ? profile : key;
}

ColorContainer JPColorManagement::GetColorContainer()
{
    ColorContainer container;
    for (int i = 0; i < CCK_INVALID; ++i) {
        const auto key = COLORCONTROLKEYS(i);
        if (!IsOffered(key)) continue;
        container.options[key] = GetOptions(key);
        bool enabled = true;
        bool locked = false;
        Model().GetControlEnabled(GetColorKeyword(key), enabled);
        // Elsewhere the user is the one who sets the locks.
        if (m_session.GetUiType().printingDriver) Model().GetControlLocked(GetColorKeyword(key), locked);
        container.fixed[key] = !enabled || locked;
    }
    if (const QZHuevantExpertInfo* expert = Model().GetHuevantExpertInfo())
        expert->GetDeviceLink(container.deviceLinks);
    for (DeviceLinkProfile& link : container.deviceLinks) {
        link.sourceProfile = ToKey(link.cmyk ? Key::QZSimulation : Key::QZRGBOverride, link.sourceProfile);
        link.outputProfile = ToKey(Key::QZOutProfile, link.outputProfile);
    }
    // A job names a device link by its profiles.
    EraseIf(container.deviceLinks, [&](const DeviceLinkProfile& link) {
        const COLORCONTROLKEYS source = link.cmyk ? CCK_SIMULATION : CCK_RGB_OVERRIDE;
        return !HasKey(container.options[source], link.sourceProfile);
    });
    bool foreign = false;
    wxString text;
    m_session.GetNonVexonCalibrationInfo(foreign, text);
    if (foreign) container.foreignCalibration = text;
    return container;
}

bool JPColorManagement::IsControlOptionConstrained(COLORCONTROLKEYS key, const String& option)
{
    const wchar_t* keyword = GetColorKeyword(key);
    if (!keyword || option.empty()) return false;
    bool constrained = false;
    Model().IsControlOptionConstrained({keyword, option}, constrained);
    return constrained;
}

std::vector<CalibrationSet> JPColorManagement::GetCalibrationInfoEx(const String& profile)
{
    return Calibration(m_session, profile).GetSets();
}

COLORCONTROLKEYS JPColorManagement::GetControlKeyToFoucusOnWhenOpenDialog()
{
    return GetColorKey(m_strFocusKey);
}

// ---------------------------------------------------------------------- Writing

void JPColorManagement::CheckColorPresetData(ColorPresetData& data)
{
    // All are found before the first is written, since the solution of a conflict changes others.
    KeyValues changes;
    for (const String& keyword : m_keywords) {
        const String& wanted = data[GetColorKey(keyword)];
        if (!wanted.empty() && wanted != GetCurrent(keyword)) changes.emplace_back(keyword, wanted);
    }
    for (const KeyValue& change : changes)
        Write(change);
    data = GetCurrentColorPresetData();
}

void JPColorManagement::Write(const KeyValue& setting)
{
    TurnedSetting& turned = m_session.GetTurnedSetting();
    TurnedSetting::Choice choice = turned.Begin(setting.key);
    bool isTaken = true;
    const SettingRules rules(m_session);
    const SettingRules::Memory before = rules.Remember({setting.key});
    if (!IsConflict(SetCheckedInEachJob(m_session, setting))) {
        // Also where the dialog ends with the value that it began with.
        Model().GetMultiJobInfo()->KeepChoice(setting);
        rules.FollowChange({setting.key}, before);
    } else {
        SettingDialogs::Conflict conflict;
        conflict.title = UILanguageManager::Localize(L"Conflict");
        conflict.ownKeys = m_keywords;
        isTaken =
            SettingDialogs::Of(m_sessionId).ResolveConflict(m_sessionId, GetParent(), conflict).has_value();
    }
    turned.End(std::move(choice), isTaken);
}

wxWindow* JPColorManagement::GetParent() const
{
    return m_edits.empty() ? m_pParent : m_edits.back().dialog;
}

void JPColorManagement::BeginColorPresetData(wxWindow* dialog)
{
    m_edits.push_back({dialog, JobSnapshot(Model())});
}

void JPColorManagement::UpdateColorPresetData(bool applied)
{
    const JobSnapshot before = std::move(m_edits.back().before);
    m_edits.pop_back();
    const Strings changed = before.GetChanges();
    if (changed.empty() && applied) return;

    if (!applied) {
        m_session.AllowPresetToChange(false);
        RestoreJobs(m_session, before);
        m_session.AllowPresetToChange(true);
    } else if (m_edits.empty()) {
        for (const String& keyword : changed)
            Model().GetMultiJobInfo()->KeepChoice({keyword, Model().GetSetting(keyword)});
        m_session.ShowChanges(changed, true);
    }
}
