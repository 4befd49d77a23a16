// The inks beside the process colors: what an area, or the switch of a station, leaves open.
#include "Inks.h"
#include "RangeRules.h"
#include "RuleTables.h"
#include "SettingRules.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"

using namespace rules;

namespace
{
// ---------------------------------------------------------------------- What is disabled

template <const wchar_t* family>
bool HasNoEffect(const Values& values)
{
    // The family is a setting of a station or one of the clear coat, and its prefix tells which.
    // That decides whose choice is asked: the area of this station, or the coat.
    const bool ofStation = String(family).StartsWith(Key::QZColorant);
    return !Ink::TakesEffect(values.Model(), family, values[ofStation ? Station::Area : Key::QZClearCoat]);
}

bool IsOtherInJob(const Values& station)
{
    return Ink::IsOtherInJob(station.Model(), WithNumber(Station::Area, station.number), station.job);
}

// A station without a switch never counts as switched off, so its settings depend on its area
// alone.
bool IsSwitchedOff(const Values& station)
{
    return Ink::HasSwitch(station.Model(), station.number) && !station.IsOn(Station::Enable);
}

/// The limit is one for all stations whose ink has any.
bool NoLimitedStationPrints(const Values& values)
{
    // One station is enough to keep the choice open: it is not switched off, its ink has a limit,
    // and its area lets the choice take effect. An area key without a number gets an empty one
    // only so that the values can be built; the test of the number comes first and drops it.
    return !AnyOf(Ink::GetAreaKeys(values.Model()), [&](const String& area) {
        const auto number = FindNumber(Station::Area, area);
        const Values station{values.session, values.job, number.value_or(String())};
        return number && !IsSwitchedOff(station) && Ink(values.session, area).HasLimit() &&
               Ink::TakesEffect(values.Model(), Key::QZColorant_NoTonerLimit, station[Station::Area]);
    });
}

/// Some inks have no such choice, and a printer may hold only those.
bool OffersNoLimit(const Values& values)
{
    return AnyOf(Ink::GetAreaKeys(values.Model()),
                 [&](const String& area) { return Ink(values.session, area).CanLiftLimit(); });
}

// An unknown setting counts like "off" here: where the jobs differ, the coverage of the stations
// is closed as well. If no ink can lift its limit, the setting closes nothing.
bool HasLimitOfPrinter(const Values& values)
{
    const String setting = values[Key::QZColorant_NoTonerLimit];
    return Ink::IsCoverageForNoLimit(values.Model()) &&
           (setting.CompareNoCase(kFalse) == 0 || IsUnknownSetting(setting)) && OffersNoLimit(values);
}

bool IsCoatedWithForm(const Values& values)
{
    return !values.Is(Key::QZClearCoatTessel, kNone);
}

/// The passes are those of a form that lies in the printer.
bool IsCoatedByName(const Values& values)
{
    // All three must hold. With a form chosen in the job, or on a printer that has no setting for
    // the form's name, this rule leaves the passes open.
    return values.Is(Key::QZClearCoat, L"UseTessel") && !IsCoatedWithForm(values) &&
           values.Exists(Key::QZClearCoatFormName);
}

// ---------------------------------------------------------------------- What follows

/// What the choice has closed goes back to where it does nothing.
KeyValues ResetClosed(const Values& values, const String& changed)
{
    // Without a number the change came from the clear coat, with one from the area of that
    // station.
    const String own =
        values.number.empty() ? String(Key::QZClearCoat) : WithNumber(Station::Area, values.number);
    const bool ofAllStations = changed == Key::QZColorant_NoTonerLimit;
    // The choice about the limit touches the coverage of all areas and nothing else. Any other
    // change touches the settings of its own area, and also that choice wherever it turns up,
    // because the stations share it: the last limited station may just have gone.
    const auto concerns = [&](const String& area, const Ink::Setting& setting) {
        if (ofAllStations) return setting.part->family == Station::LimitCoverage;
        return area == own || setting.key == Key::QZColorant_NoTonerLimit;
    };
    KeyValues settings;
    for (const String& area : Ink::GetAreaKeys(values.Model())) {
        // What follows there, its own printer knows.
        if (Ink::IsOtherInJob(values.Model(), area, values.job)) continue;
        const Ink ink(values.session, area);
        // What is closed is not listed here a second time. Each setting is asked for by the rules,
        // so a new row among the dependences also changes what is reset.
        for (const Ink::Setting& setting : ink.GetSettings())
            if (concerns(area, setting) && !SettingRules(values.session).Allows(setting.key, values.job))
                StrUtl::AppendSets(ink.GetIdle(setting), settings, true);
    }
    return settings;
}

// Does nothing when the station is switched on. When it is switched off, the area goes to its
// default and the rest follows through ResetClosed. The new area is only returned and not yet
// written, so what is closed there follows from the switch, not from that default.
KeyValues LeaveStation(const Values& values, const String& changed)
{
    String version;
    values.Model().GetCDIVersion(version);
    // Selective white keeps its area for the next time.
    if (version == L"23" || !Ink::HasSwitch(values.Model(), values.number) || !values.IsOff(changed))
        return {};
    KeyValues settings = {values.Default(WithNumber(Station::Area, values.number))};
    StrUtl::AppendSets(ResetClosed(values, changed), settings, true);
    return settings;
}
}  // namespace

Topic rules::Inks()
{
    using namespace Station;
    // The switch must not be in this list: a station that is off would close its own switch and
    // could not be turned on again. The print order is missing too, and depends on the area
    // instead.
    const Strings ofStation = {Area,      Text,       Graphic,       Image,  Spot,     Pass,
                               RangeType, RangeValue, LimitCoverage, Invert, Knockout, Optimised};
    Strings allOfStation = ofStation;
    StrUtl::AppendKeys({Enable, PrintOrder}, allOfStation, true);
    Topic topic;
    // Each row names the settings that are looked at, the condition, and what is closed while it
    // holds. A setting may stand in several rows: the coverage is closed by another ink, by the
    // switch, by the area and by the limit of the printer.
    topic.dependences = {
        {{Installed}, AnyJob<IsOtherInJob>, allOfStation},
        {{Enable}, IsSwitchedOff, ofStation},
        {{Area}, HasNoEffect<Text>, {Text, Graphic, Image, Spot}},
        {{Area}, HasNoEffect<Pass>, {Pass}},
        {{Area}, HasNoEffect<PrintOrder>, {PrintOrder}},
        {{Area}, HasNoEffect<RangeType>, {RangeType, RangeValue}},
        {{Area}, HasNoEffect<Optimised>, {Optimised}},
        {{Area}, HasNoEffect<LimitCoverage>, {LimitCoverage}},
        {{Key::QZColorant_NoTonerLimit}, HasLimitOfPrinter, {LimitCoverage}},
        {{Area, Enable}, NoLimitedStationPrints, {Key::QZColorant_NoTonerLimit}},
    };
    const Strings coated = {Key::QZTextClearCoat, Key::QZGraphicClearCoat, Key::QZImageClearCoat,
                            Key::QZSpotColorClearCoat};
    // One key speaks for its group in the first row: if the coat has no effect on text, the
    // graphics, images and spot colors are closed with it. The last two rows depend on the form
    // and not on the coat alone.
    const std::vector<Dependence> ofCoat = {
        {{Key::QZClearCoat}, HasNoEffect<Key::QZTextClearCoat>, coated},
        {{Key::QZClearCoat}, HasNoEffect<Key::QZClearCoatPass>, {Key::QZClearCoatPass}},
        {{Key::QZClearCoat}, HasNoEffect<Key::QZClearCoatTessel>, {Key::QZClearCoatTessel}},
        {{Key::QZClearCoat}, HasNoEffect<Key::QZClearCoatFormName>, {Key::QZClearCoatFormName}},
        {{Key::QZClearCoat},
         HasNoEffect<Key::QZClearDryInk_LimitCoverage>,
         {Key::QZClearDryInk_LimitCoverage}},
        {{Key::QZClearCoat},
         HasNoEffect<Key::QZClearDryInk_RangeType>,
         {Key::QZClearDryInk_RangeType, Key::QZClearDryInk_RangeValue}},
        {{Key::QZClearCoatTessel}, IsCoatedByName, {Key::QZClearCoatPass}},
        {{Key::QZClearCoatTessel}, IsCoatedWithForm, {Key::QZClearCoatFormName}},
    };
    topic.dependences.insert(topic.dependences.end(), ofCoat.begin(), ofCoat.end());
    // The switch has only LeaveStation, which calls ResetClosed itself once it knows that the
    // station is off. Adding the switch to the second row would reset settings in the case where
    // LeaveStation keeps them.
    topic.consequences = {
        {{Enable}, LeaveStation},
        {{Area, Key::QZColorant_NoTonerLimit, Key::QZClearCoat, Key::QZClearCoatTessel}, ResetClosed},
    };
    return topic;
}
