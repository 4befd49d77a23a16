/*
 * Picks out the color controls of a printer description that count as expert settings, keeps the
 * server's defaults for them, and translates keys and profile names between server and
 * description. The constructor flags the controls and gathers their keywords in m_expertKeys, the
 * list that the key queries and the defaults walk through. SetServerDefaults has to run before
 * ConvertSettings can replace anything, since the replacements come from m_serverDefaults. The
 * look-ups of profiles and device links likewise answer from lists that a caller has set before.
 */
#include "QZHuevantExpertInfo.h"

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"

#include <algorithm>

#include <wx/tokenzr.h>

namespace
{
// Serves both as the test for the expert mode and as the replacement for a color mode that the
// printer does not know.
constexpr wchar_t kExpertMode[] = L"CMYK";
// Membership is a flag on the control itself, so ConfirmPropertyKey asks the control and not this
// class's list.
constexpr wchar_t kExpertFlag[] = L"HuvntExp";
constexpr wchar_t kMediaDefined[] = L"DEFAULT_MEDIA";

constexpr const wchar_t* kExpertKeys[] = {
    Key::QZRGBOverride,        Key::QZSimulation,
    Key::QZSimSpeed,           Key::QZSpotColors,
    Key::QZPureBlack,          Key::QZBlkOverprint,
    Key::QZBlkOvpCtrl,         Key::QZBlkOvpStyle,
    Key::QZColorRendDict,      Key::QZRGBSep,
    Key::QZPaperSim,           Key::QZOutProfile,
    Key::QZProofProfile,       Key::QZKOnlyGrayCMYK,
    Key::QZKOnlyGrayRGB,       Key::QZUsePDFXOutputIntent,
    Key::QZDevLinkRGB,         Key::QZDevLinkCMYK,
    Key::QZEmbeddedRGB,        Key::QZEmbeddedCMYK,
    Key::QZBlackPointCompCMYK, Key::QZCMYKColorRendDict,
    Key::QZGrayOverride,       Key::QZEmbeddedGray,
    Key::QZGrayColorRendDict,  Key::QZKOnlyGray,
    Key::QZSpotPriority,       Key::QZSpotOvpStrategy,
};

// ConvertSystemKeyToPPDKey goes from serverKey to keyword and takes the first row that matches, so
// a server key should stand in one row only.
struct KeyOfServer {
    const wchar_t* keyword;
    const wchar_t* serverKey;
};
constexpr KeyOfServer kServerKeys[] = {
    {Key::QZRGBOverride, L"RGBSOURCEPROFILE"},
    {Key::QZEmbeddedRGB, L"EMBEDDEDRGB"},
    {Key::QZColorRendDict, L"DEFAULTCRD"},
    {Key::QZKOnlyGrayRGB, L"KONLYGRAYRGB"},
    {Key::QZSimulation, L"CMYKSIMPROFILE"},
    {Key::QZEmbeddedCMYK, L"EMBEDDEDCMYK"},
    {Key::QZCMYKColorRendDict, L"CMYKRENDINTENT"},
    {Key::QZBlackPointCompCMYK, L"BLACKPOINTCOMP"},
    {Key::QZKOnlyGrayCMYK, L"KONLYGRAYCMYK"},
    {Key::QZSimSpeed, L"CMYKSIMSTYLE"},
    {Key::QZGrayOverride, L"GRAYSOURCEPROFILE"},
    {Key::QZEmbeddedGray, L"EMBEDDEDGRAY"},
    {Key::QZGrayColorRendDict, L"GRAYRENDINTENT"},
    {Key::QZKOnlyGray, L"KONLYGRAYSOURCE"},
    {Key::QZSpotColors, L"SPOTCOLORMATCH"},
    {Key::QZRGBSep, L"RGBSEPARATION"},
    {Key::QZPureBlack, L"BLACKCONTROL"},
    {Key::QZBlkOvpCtrl, L"KOVRPRTCNTRL"},
    {Key::QZUsePDFXOutputIntent, L"USEPDFXPROFILE"},
    {Key::QZCompOverprint, L"COMPOSITEOVRPRNT"},
    {Key::QZSubstColors, L"SUBSTITUTECOLOR"},
    {Key::QZPaperSim, L"PAPERSIMULATION"},
    {Key::QZOutProfile, L"OUTPUTPROFILE"},
};

// GetMappedOptionKeys hands these out as pairs, with displayName as the key and shortName as the
// value.
struct SimulationName {
    const wchar_t* displayName;
    const wchar_t* shortName;
};
/// The server's simulation profiles, and how printer descriptions call them.
constexpr SimulationName kSimulationNames[] = {
    {L"DIC (VYX)", L"DIC"},
    {L"Euroscale (VYX)", L"EUROSCALE"},
    {L"ISO Coated", L"ISOCOATED"},
    {L"ISO Uncoated", L"ISOUNCOATED"},
    {L"Japan Color", L"JCOLOR"},
    {L"SWOP-Coated (VYX)", L"SWOPCOATED"},
    {L"TOYO Offset Coated", L"TOYOCOATED"},
};

struct KeyOfFlag {
    const wchar_t* flag;
    const wchar_t* keyword;
};
/// For descriptions that do not flag their controls.
constexpr KeyOfFlag kKeysOfFlags[] = {
    {L"RGB", Key::QZRGBOverride},    {L"RGB", Key::QZEmbeddedRGB},      {L"RGB", Key::QZColorRendDict},
    {L"RGB", Key::QZKOnlyGrayRGB},   {L"CMYK", Key::QZSimulation},      {L"CMYK", Key::QZEmbeddedCMYK},
    {L"CMYK", Key::QZSimSpeed},      {L"CMYK", Key::QZPaperSim},        {L"CMYK", Key::QZBlackPointCompCMYK},
    {L"CMYK", Key::QZKOnlyGrayCMYK}, {L"SpotColor", Key::QZSpotColors},
};

/// (option key, display name); empty when there is no such option.
KeyValue FindOption(const QZControlInfo& model, const wchar_t* keyword, const wchar_t* key)
{
    // A failed look-up gives a pair with an empty key; callers test the key to see whether the
    // option exists.
    String name;
    return model.GetControlOptionName(keyword, key, name) == kOk ? KeyValue(key, name) : KeyValue();
}
}  // namespace

QZHuevantExpertInfo::QZHuevantExpertInfo(QZControlInfo* model) : m_model(model)
{
    // Keywords without a control are left out, so m_expertKeys holds just what this printer has,
    // in the order of the table.
    for (const wchar_t* keyword : kExpertKeys) {
        QZControl* const control = model->FindQZControlFromKeyword(keyword);
        if (!control) continue;
        // Where IsBrannoc() holds no flag is added, and ConfirmPropertyKey goes by the flags that
        // the control already has. The keyword is listed either way, so a listed key is not
        // necessarily a confirmed one.
        if (!model->IsBrannoc()) control->AddFlags(kExpertFlag);
        m_expertKeys.push_back(keyword);
    }
    // Has to come after the loop, because ConfirmPropertyKey reads the flag that the loop sets.
    if (ConfirmPropertyKey(Key::QZOutProfile) == kOk)
        m_mediaDefinedOutputProfile = FindOption(*model, Key::QZOutProfile, kMediaDefined);
    m_defaultSpotPriority = FindOption(*model, Key::QZSpotPriority, L"Default");
}

QZHuevantExpertInfo::~QZHuevantExpertInfo() = default;

bool QZHuevantExpertInfo::IsExpertColorMode(const String& mode)
{
    return mode == kExpertMode;
}

void QZHuevantExpertInfo::InitConstraints(bool convert)
{
    // This part runs whatever `convert` says: with either of these two simulations chosen, the
    // simulation speed is no longer constrained by it.
    if (const QZOptionControl* simulation = m_model->FindOptionControl(Key::QZSimulation))
        for (const wchar_t* key : {L"NONE", L"MATCHCOPY"})
            if (QZOption* option = simulation->GetOptionByOptionKeyword(key))
                option->RemoveConstraints(Key::QZSimSpeed);

    Strings papers;
    if (!convert || m_model->GetControlOptionKeys(Key::QZPaperSim, papers) != kOk) return;
    const KeyValue better(Key::QZSimSpeed, L"BETR");
    // All or nothing: a single paper option that conflicts with the better speed ends the method
    // before any constraint is handled.
    for (const String& paper : papers) {
        bool blocked = false;
        m_model->IsControlOptionConstrainedByOption({Key::QZPaperSim, paper}, better, blocked);
        if (blocked) return;
    }
    m_model->HandleConstraints({better, KeyValue(Key::QZPaperSim)});
}

// ---------------------------------------------------------------------- Keywords

int QZHuevantExpertInfo::ConfirmPropertyKey(const String& keyword) const
{
    return m_model->ControlHasFlag(keyword, kExpertFlag) ? kOk : kFailed;
}

String QZHuevantExpertInfo::GetBlackOverprintKeyword() const
{
    // The first keyword that is an expert control wins. The last candidate is returned unchecked,
    // so the result is never empty but may name a control that this printer lacks.
    for (const wchar_t* keyword : {Key::QZBlkOverprint, Key::QZBlkOvpCtrl})
        if (ConfirmPropertyKey(keyword) == kOk) return keyword;
    return Key::QZBlkOvpStyle;
}

void QZHuevantExpertInfo::GetKeys(Strings& keys, bool dynamicOnly) const
{
    keys.clear();
    for (const String& keyword : m_expertKeys)
        if (!dynamicOnly || m_model->ControlHasFlag(keyword, L"Dynamic")) keys.push_back(keyword);
}

void QZHuevantExpertInfo::GetKeysWithFlag(Strings& keys, const String& flag) const
{
    // Unlike GetKeys this appends. Pass an empty list, as the fallback below runs only while the
    // list as a whole is empty.
    for (const String& keyword : m_expertKeys)
        if (m_model->ControlHasFlag(keyword, flag)) keys.push_back(keyword);
    if (!keys.empty()) return;
    // The table is not compared with the printer's controls, so these keywords can include some
    // that m_expertKeys does not have.
    for (const KeyOfFlag& row : kKeysOfFlags)
        if (flag == row.flag) keys.push_back(row.keyword);
}

// ---------------------------------------------------------------------- The server's defaults

int QZHuevantExpertInfo::SetServerDefaults(KeyValues& defaults)
{
    // The old defaults go first; a keyword that the new list lacks then has no server default at
    // all.
    m_serverDefaults.clear();
    // Adjusts the first entry of that keyword, and stores it.
    const auto take = [&](const String& keyword, auto adjust) {
        const int index = StrUtl::FindKey(defaults, keyword, false);
        if (index < 0) return;
        // Without bidirectional communication the values are stored as they came. The entry is
        // changed in place, so the caller's list and the stored copy agree.
        if (m_model->m_bBidi) adjust(defaults[index]);
        m_serverDefaults.push_back(defaults[index]);
    };

    take(m_model->GetColorModeKey(), [this](KeyValue& mode) {
        if (m_model->IsControlValidValue(mode) != kOk) mode.value = kExpertMode;
    });

    // Adding 1 to the pointer skips the leading "*", so the key is looked for without it first and
    // with it second.
    int mediaDefines = StrUtl::FindKey(defaults, Key::USEMIXEDMEDIA + 1, false);
    if (mediaDefines < 0) mediaDefines = StrUtl::FindKey(defaults, Key::USEMIXEDMEDIA, false);
    // Here `key` is the option's own key, and it is empty when the printer has no such option. The
    // profile must be set before the loop below, which picks it up and stores it with the others.
    if (mediaDefines >= 0 && defaults[mediaDefines].value == L"ON" &&
        !m_mediaDefinedOutputProfile.key.empty())
        StrUtl::SetValue(defaults, {Key::QZOutProfile, m_mediaDefinedOutputProfile.key});

    for (const String& keyword : m_expertKeys)
        take(keyword, [this](KeyValue& setting) {
            // A server default that says "printer default" would lead ConvertSettings back to the
            // value it wants to replace, so a real option takes its place.
            if (IsPrinterDefault(setting)) setting.value = GetFirstRealOption(setting);
        });
    return kOk;
}

String QZHuevantExpertInfo::GetFirstRealOption(const KeyValue& printerDefault) const
{
    Strings options;
    m_model->GetControlOptionKeys(printerDefault.key, options);
    // With the printer default listed first and two real options after it, the first of those two
    // is the result.
    for (const String& option : options)
        if (!IsPrinterDefault({printerDefault.key, option})) return option;
    // Without options the value stays as it is, so the result can still be the printer default.
    return options.empty() ? printerDefault.value : options.back();
}

String QZHuevantExpertInfo::GetServerDefault(const String& keyword) const
{
    return StrUtl::GetValue(m_serverDefaults, keyword);
}

bool QZHuevantExpertInfo::IsPrinterDefault(const KeyValue& setting) const
{
    // That option is named after its keyword; most values are too short for it.
    return setting.value.length() > setting.key.length() &&
           setting.value.CmpNoCase(m_model->GetPrinterDefaultOption(setting.key)) == 0;
}

void QZHuevantExpertInfo::ConvertToServerDefault(KeyValue& setting) const
{
    // A keyword for which the server sent nothing keeps its value, printer default included.
    const int index = StrUtl::FindKey(m_serverDefaults, setting.key, false);
    if (index >= 0) setting.value = m_serverDefaults[index].value;
}

int QZHuevantExpertInfo::ConvertSettings(KeyValues& settings) const
{
    KeyValue mode(m_model->GetColorModeKey());
    mode.value = StrUtl::GetValue(settings, mode.key);
    const String defaultMode = GetServerDefault(mode.key);
    // A missing mode is only assumed for the test below and not written into the settings; a mode
    // that is the printer default is replaced in them as well.
    if (mode.value.empty()) mode.value = defaultMode;
    if (IsPrinterDefault(mode) && !defaultMode.empty()) {
        mode.value = defaultMode;
        StrUtl::SetValue(settings, mode);
    }
    // In other color modes the expert settings stay as they are, printer defaults included.
    if (!IsExpertColorMode(mode.value)) return kOk;
    for (KeyValue& setting : settings)
        if (IsPrinterDefault(setting) && ConfirmPropertyKey(setting.key) == kOk)
            ConvertToServerDefault(setting);
    return kOk;
}

void QZHuevantExpertInfo::EnablePrinterDefault(const String& keyword, bool enabled)
{
    m_model->EnableControlPrinterDefault(keyword, enabled);
}

void QZHuevantExpertInfo::EnablePrintersDefault(bool enabled)
{
    for (const String& keyword : m_expertKeys)
        EnablePrinterDefault(keyword, enabled);
}

// ---------------------------------------------------------------------- Profiles

void QZHuevantExpertInfo::GetMappedOptionKeys(const String& keyword, KeyValues& options) const
{
    // For other keywords the caller's list is left untouched. For the simulation it is emptied
    // even when nothing can be offered.
    if (keyword != Key::QZSimulation) return;
    options.clear();
    if (!m_model->m_bBidi) return;
    for (const SimulationName& row : kSimulationNames)
        options.emplace_back(row.displayName, row.shortName);
}

String QZHuevantExpertInfo::GetOutProfDescFromProfId(const String& id) const
{
    // The pairs are (description, id), so the search is for the second part and the answer is the
    // first.
    int profile = StrUtl::FindKey(m_profilesWithIds, id, true);
    // An id may be listed with a leading "%": "abc" is also found as "%abc". An unknown id gives
    // an empty string.
    if (profile < 0) profile = StrUtl::FindKey(m_profilesWithIds, L"%" + id, true);
    return profile < 0 ? String() : m_profilesWithIds[profile].key;
}

void QZHuevantExpertInfo::ConvertSystemKeyToPPDKey(KeyValues& settings) const
{
    for (KeyValue& setting : settings) {
        const auto row =
            std::find_if(std::begin(kServerKeys), std::end(kServerKeys),
                         [&](const KeyOfServer& known) { return setting.key == known.serverKey; });
        if (row != std::end(kServerKeys)) setting.key = row->keyword;
        // Values are translated whatever their key is, also where the key was not in the table.
        // One that is no known profile id stays.
        const String description = GetOutProfDescFromProfId(setting.value);
        if (!description.empty()) setting.value = description;
    }
}

void QZHuevantExpertInfo::SetDeviceLink(const KeyValues& links)
{
    m_deviceLinks.clear();
    for (const KeyValue& link : links) {
        // In this mode wxWidgets drops empty parts: "a\t\tCMYK" yields two parts, not three, and
        // the link is skipped.
        const wxArrayString parts = wxStringTokenize(link.value, L"\t", wxTOKEN_STRTOK);
        if (parts.size() != 3) continue;
        m_deviceLinks.push_back({link.key, parts[1], parts[0], parts[2].CmpNoCase(L"CMYK") == 0});
    }
}

bool QZHuevantExpertInfo::IsCombinationDeviceLink(const String& source, const String& output,
                                                  wxString& name) const
{
    const auto joins = [&](const DeviceLinkProfile& link) {
        // Both names must match exactly, including case. If several links join the same two
        // profiles, the first in the server's order is taken.
        return link.sourceProfile == source && link.outputProfile == output;
    };
    const auto found = std::find_if(m_deviceLinks.begin(), m_deviceLinks.end(), joins);
    if (found == m_deviceLinks.end()) return false;
    name = found->name;
    return true;
}
