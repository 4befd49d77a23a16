// The color input: what a source profile, a device link or a way of processing leaves without effect.
#include "ColorBlock.h"
#include "RuleTables.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZHuevantExpertInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"

using namespace rules;

// ---------------------------------------------------------------------- Blocks

Strings ColorBlock::GetKeys(const QZControlInfo& model) const
{
    Strings keys;
    model.GetSubGroupControls(Key::FPColor, Key::FPColorInput, keys);
    // A description without the group ends it here, so the search by flag in the fallback below is
    // only for one that has the group but marks none of its settings.
    if (keys.empty()) return {};
    const auto isOther = [&](const String& key) { return !model.ControlHasFlag(key, flag); };
    EraseIf(keys, isOther);
    // Older descriptions have no such flags.
    if (keys.empty() && !model.IsCodeBaseTarvaneAndAbove()) model.GetHuevantExpertKeysWithFlag(keys, flag);
    return keys;
}

std::optional<wxString> ColorBlock::FindDeviceLink(const QZControlInfo& model, int job) const
{
    // A device link names its profiles as the user reads them. Each printer has links of its own.
    const auto getName = [&](const wchar_t* key) {
        // This stays empty when the model gives no name for the present option, which the caller
        // below takes as having no source.
        String name;
        model.GetControlOptionNameFromKey(key, model.GetSetting(key, job), name, job);
        return name;
    };
    const String source = getName(leader);
    const QZHuevantExpertInfo* expert = model.GetMultiJobInfo()->GetPrinter(job).GetHuevantExpertInfo();
    // A source without a name must stop here, as it would otherwise match a link whose own source
    // name is empty. A printer without expert information has no links to search.
    if (source.empty() || !expert) return {};
    const String output = getName(Key::QZOutProfile);
    std::vector<DeviceLinkProfile> links;
    expert->GetDeviceLink(links);
    // Profiles of both color spaces can have one name. Grays have links of either.
    const bool anySpace = leader == kGrayBlock.leader;
    // These compare the addresses of the keywords, not their text, so a block has to take its
    // leader from the same constant. For the RGB block both are false, and only links that are not
    // CMYK can match; the first that fits in both names wins.
    const bool cmyk = leader == kCmykBlock.leader;
    for (const DeviceLinkProfile& link : links)
        if ((anySpace || link.cmyk == cmyk) && link.sourceProfile == source && link.outputProfile == output)
            return link.name;
    return {};
}

// ---------------------------------------------------------------------- Rules

namespace
{
// The leader is taken out because the dependences below hang on it: it must not be among the
// settings that its own value governs.
template <const ColorBlock& block>
Strings GetFollowers(const QZControlInfo& model)
{
    Strings keys = block.GetKeys(model);
    StrUtl::DeleteKey(keys, block.leader);
    return keys;
}

template <const ColorBlock& block>
bool IsLinked(const Values& values)
{
    return block.FindDeviceLink(values.Model(), values.job).has_value();
}

bool HasNoCmykProfile(const Values& values)
{
    // Either is enough: one of these options, or a device link for the present source and output
    // profile. The options are compared first, so the links are searched only for a real profile.
    return IsOneOf(values[Key::QZSimulation], {L"NONE", L"SIMNONE", L"MATCHCOPY"}) ||
           IsLinked<kCmykBlock>(values);
}

/// What is left to each job or document speaks against nothing.
bool IsOther(const Values& values, const wchar_t* key, const wchar_t* value)
{
    // All three must hold. With "S4X4", with a value left open, or on a printer without the
    // setting, IsSimplified is false; with any other definite option it is true.
    return values.Exists(key) && !IsUnknownSetting(values[key]) && !values.Is(key, value);
}

bool IsNotRelative(const Values& values)
{
    return IsOther(values, Key::QZCMYKColorRendDict, L"RELATIVE");
}

bool IsSimplified(const Values& values)
{
    return IsOther(values, Key::QZSimSpeed, L"S4X4");
}

// Printers name the off state differently. The option list decides: "OFF" where it is offered,
// otherwise kFalse, which is not looked up in the list.
KeyValue SwitchedOff(const Values& values, const wchar_t* key)
{
    Strings options;
    values.Model().GetControlOptionKeys(key, options);
    return {key, Has(options, L"OFF") ? L"OFF" : kFalse};
}

// It judges the present state as a whole, whichever of the three settings has changed, and it only
// switches off: nothing is switched on again when the reason ends.
KeyValues FollowProcessing(const Values& values, const String&)
{
    // Without a CMYK profile, or with a device link, the followers are already governed by the
    // dependence with this same condition, so nothing is written to them.
    if (HasNoCmykProfile(values)) return {};
    KeyValues settings;
    // Black point compensation has two reasons to go but is added once. Simplified processing
    // takes both settings; a rendering that is merely not relative takes this one and leaves the
    // paper simulation.
    if (IsSimplified(values) || IsNotRelative(values))
        settings.push_back(SwitchedOff(values, Key::QZBlackPointCompCMYK));
    if (IsSimplified(values)) settings.push_back(SwitchedOff(values, Key::QZPaperSim));
    const auto isLeftOpen = [&](const KeyValue& setting) { return IsUnknownSetting(values[setting.key]); };
    // Where the jobs differ or the value is left open, writing "off" would overrule it, so such
    // settings are dropped again.
    EraseIf(settings, isLeftOpen);
    return settings;
}

/// It says whether a device link is in effect.
void ShowOutputProfile(JPUISession& session)
{
    session.UpdateUIFromControl(Key::QZOutProfile);
}
}  // namespace

Topic rules::ColorInput()
{
    Topic topic;
    // The output profile stands beside each source because a link is found by both names, so a
    // change of either can begin or end it. The followers come from a function, as they differ
    // with the printer's description.
    topic.dependences = {
        {{Key::QZRGBOverride, Key::QZOutProfile}, IsLinked<kRgbBlock>, {}, GetFollowers<kRgbBlock>},
        {{Key::QZSimulation, Key::QZOutProfile}, HasNoCmykProfile, {}, GetFollowers<kCmykBlock>},
        {{Key::QZGrayOverride, Key::QZOutProfile}, IsLinked<kGrayBlock>, {}, GetFollowers<kGrayBlock>},
        {{Key::QZSpotColors}, nullptr, {Key::QZSpotPriority}, nullptr},
        {{Key::QZCMYKColorRendDict}, IsNotRelative, {Key::QZBlackPointCompCMYK}, nullptr},
        {{Key::QZSimSpeed}, IsSimplified, {Key::QZBlackPointCompCMYK, Key::QZPaperSim}, nullptr},
    };
    topic.consequences = {
        {{Key::QZSimulation, Key::QZCMYKColorRendDict, Key::QZSimSpeed}, FollowProcessing},
    };
    topic.renewals = {
        {{Key::QZRGBOverride, Key::QZSimulation}, ShowOutputProfile},
    };
    return topic;
}
