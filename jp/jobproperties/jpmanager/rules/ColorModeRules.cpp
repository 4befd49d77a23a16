// The color mode: the inks beside CMYK belong to one mode, and curves and output profiles are made for the
// inks.
#include "RuleTables.h"
#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZHuevantExpertInfo.h"

using namespace rules;

namespace
{
constexpr wchar_t kMoreThanCMYK[] = L"CMYKPLUS";
constexpr wchar_t kGrayscale[] = L"Grayscale";
constexpr wchar_t kNoColorants[] = L"None";

// Any mode other than "CMYKPLUS" counts. ResetInks uses the same test as the dependence, so the
// settings that are governed are also those that are reset.
bool HasNoExtraInks(const Values& values)
{
    return !values.Is(Key::QZColorMode, kMoreThanCMYK);
}

bool HasNoColorSet(const Values& values)
{
    return values.Is(Key::QZProcessNColorants, kNoColorants);
}

bool IsInColor(const Values& values)
{
    return !values.Is(Key::QZColorMode, kGrayscale);
}

// ---------------------------------------------------------------------- The expert settings

bool IsOffered(const Values& values, const KeyValue& setting)
{
    // An empty value means that there is no default to offer, so it is refused before the model is
    // asked.
    return !setting.value.empty() && values.Model().IsControlValidValue(setting) == kOk;
}

/// The server's, unless the user has left the colors to the printer.
KeyValue GetExpertDefault(const Values& values, const String& key, bool leftToPrinter)
{
    const KeyValue ofDescription = values.Default(key);
    const KeyValue ofServer(key, values.Model().GetHuevantExpertInfo()->GetServerDefault(key));
    // Without a bidirectional connection the description's default is taken. With one, the
    // server's comes first, except when the colors are left to the printer and the description's
    // default can be chosen. If the server's cannot be chosen, it is the description's again, and
    // that one is returned unchecked.
    const bool serverCounts = values.Model().m_bBidi && !(leftToPrinter && IsOffered(values, ofDescription));
    return serverCounts && IsOffered(values, ofServer) ? ofServer : ofDescription;
}

/// What differed among the jobs stays, and so does what a hot folder leaves to the document.
KeyValues ResetExpertSettings(const Values& values)
{
    const QZControlInfo& model = values.Model();
    // The user counts as leaving the colors to the printer when the mode is the printer's own
    // default option, whichever mode that is.
    const bool leftToPrinter = values.Is(Key::QZColorMode, model.GetPrinterDefaultOption(Key::QZColorMode));
    Strings keys;
    model.GetHuevantExpertKeys(keys, false);
    KeyValues settings;
    for (const String& key : keys) {
        // These two keep what the job has, unless the mode is the printer's default; then they are
        // reset like the others.
        const bool spared =
            !leftToPrinter && IsOneOf(key, {Key::QZBlackPointCompCMYK, Key::QZUsePDFXOutputIntent});
        // It asks for the state before the change, as a value that was open then must not become a
        // definite one now.
        if (!spared && !values.WasUnknown(key))
            settings.push_back(GetExpertDefault(values, key, leftToPrinter));
    }
    return settings;
}

// ---------------------------------------------------------------------- Inks

/// Whatever the job had was made for other inks.
KeyValues ResetCurveAndProfile(const Values& values)
{
    KeyValues settings = values.Defaults({Key::QZCurveAdjust});
    const String profile = values.session.GetDefaultOutputProfile(values.job);
    // Without a default profile the job keeps the one that it has, instead of getting an empty
    // value.
    if (!profile.empty()) settings.emplace_back(Key::QZOutProfile, profile);
    const auto isLeftOpen = [&](const KeyValue& setting) { return IsUnknownSetting(values[setting.key]); };
    EraseIf(settings, isLeftOpen);
    return settings;
}

KeyValues ResetInks(const Values& values)
{
    KeyValues settings;
    // On the way into "CMYKPLUS" the extra inks keep their values; every other mode returns them
    // to their defaults.
    if (HasNoExtraInks(values))
        settings = values.Defaults({Key::QZProcessNColorants, Key::QZProcessColorantsSpotOnly});
    // In grayscale the gray ink begins switched off, whatever its default is. In other modes it
    // goes back to the default.
    settings.push_back(IsInColor(values) ? values.Default(Key::QZUseGrayInk)
                                         : KeyValue(Key::QZUseGrayInk, kFalse));
    const auto wasUnknown = [&](const KeyValue& setting) { return values.WasUnknown(setting.key); };
    EraseIf(settings, wasUnknown);
    return settings;
}

// The second argument is the keyword of the color mode, not its value, which is read from the
// values.
KeyValues FollowMode(const Values& values, const String& mode)
{
    // What only a job's own printer has, that follows there.
    if (IsUnknownSetting(values[mode]) || !IsOffered(values, {mode, values[mode]})) return {};
    const bool hasInks = values.session.IsCMYKPLUSSupported();
    KeyValues settings;
    const auto add = [&](const KeyValues& more) {
        settings.insert(settings.end(), more.begin(), more.end());
    };
    if (hasInks) {
        add(ResetInks(values));
        add(ResetCurveAndProfile(values));
    }
    // With extra inks supported, every definite mode that is offered resets the expert settings.
    // Without them, an expert color mode leaves them alone, and then nothing follows at all.
    if (hasInks || !values.Model().IsHuevantExpertColorMode(values[mode])) add(ResetExpertSettings(values));
    return settings;
}

KeyValues FollowColorSet(const Values& values, const String& colorSet)
{
    if (IsUnknownSetting(values[colorSet])) return {};
    // Any definite color set resets the curve and the profile, also a change from one set to
    // another. Only "None" also returns the spot-only setting to its default.
    KeyValues settings = ResetCurveAndProfile(values);
    if (HasNoColorSet(values)) settings.push_back(values.Default(Key::QZProcessColorantsSpotOnly));
    return settings;
}

void RenewOptions(JPUISession& session)
{
    // Which curves and output profiles fit depends on the inks, so both lists are set up again
    // after a change of mode or of color set.
    session.SetCurvePresetOptions(false);
    session.ResetQZOutProfileControlOption(false);
}
}  // namespace

Topic rules::ColorMode()
{
    Topic topic;
    // The spot-only setting is in two rows on purpose: it hangs on the mode, and within "CMYKPLUS"
    // still on a color set other than "None".
    topic.dependences = {
        {{Key::QZColorMode}, HasNoExtraInks, {Key::QZProcessNColorants, Key::QZProcessColorantsSpotOnly}},
        {{Key::QZProcessNColorants}, HasNoColorSet, {Key::QZProcessColorantsSpotOnly}},
        {{Key::QZColorMode}, IsInColor, {Key::QZUseGrayInk}},
    };
    topic.consequences = {
        {{Key::QZColorMode}, FollowMode},
        {{Key::QZProcessNColorants}, FollowColorSet},
    };
    topic.renewals = {
        {{Key::QZColorMode, Key::QZProcessNColorants}, RenewOptions},
    };
    return topic;
}
