/*
 * Decides which settings go with the print area of clear coat or of a station's colorant, and
 * which help text explains them. The constructor works out number, colorant and version once;
 * GetSettings then filters the rows of kParts by these and by the controls the model has, and idle
 * values, limits and help keys are derived from that list. Current values are read from the model
 * at each call, so an Ink notices a changed area but not a changed colorant. The static functions
 * ask the same table by family and version, without an Ink.
 */
#include "Inks.h"

#include "RangeRules.h"
#include "RuleTables.h"
#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"

#include <algorithm>

#include <wx/tokenzr.h>

using rules::FindNumber;
using rules::WithNumber;

namespace
{
// ---------------------------------------------------------------------- What there is

enum Colorant : unsigned {
    // Each colorant is one bit, so that a row of kParts can name several: kClear | kWhite is 0x22,
    // and a White ink (0x20) passes its test while Gold (0x8) does not.
    kNoColorant = 0x1,
    kClear = 0x2,
    kSpecial = 0x4,
    kGold = 0x8,
    kSilver = 0x10,
    kWhite = 0x20,
    kOther = 0x40,
    kMetallic = kGold | kSilver,
    kVisible = kClear | kSpecial | kMetallic,
    kInstalled = kVisible | kWhite | kOther,
    // 0x7F, against 0x7E for kInstalled. The extra bit lets the rows of clear coat through, since
    // an Ink for it has no colorant; a row with kInstalled needs one in the station.
    kAll = kInstalled | kNoColorant,
};

constexpr struct {
    const wchar_t* name;
    Colorant colorant;
} kColorants[] = {
    {L"", kNoColorant}, {L"Clear", kClear},   {L"Special", kSpecial},
    {L"Gold", kGold},   {L"Silver", kSilver}, {L"White", kWhite},
};

// Upper and lower case do not matter. A name without a row of its own counts as kOther, so rows
// with kInstalled or kAll still apply to an unknown colorant, while those with kVisible do not.
Colorant GetColorant(const String& name)
{
    for (const auto& row : kColorants)
        if (name.CompareNoCase(row.name) == 0) return row.colorant;
    return kOther;
}

// Clear coat has versions of its own.
constexpr wchar_t kPlainCoat[] = L"coat";
// The words for clear coat stand in the same column of kParts as the numbers of the stations.
// GetVersion hands out one or the other, so a row for "24" does not reach clear coat.
constexpr wchar_t kCoatWithForms[] = L"forms";
constexpr wchar_t kOldCoat[] = L"old";
// Used to tell plain clear coat from the old kind, and in GetForm for the stations. No row of
// kParts names "2", so a station of that version shows its areas without further settings.
const Strings kVersionsOfControl = {L"2", L"20", L"21", L"22", L"23", L"24"};

// IsKindOfObject knows this array and the next by their address. A row for a kind of object has to
// name the constant; the same text written out as a literal would not be recognised.
constexpr wchar_t kObjects[] = L"NonWhiteArea";
constexpr wchar_t kSpotColors[] = L"SpotColor";
constexpr wchar_t kPage[] = L"FullPrintArea";
constexpr wchar_t kPrinted[] = L"FullPrintArea NonWhiteArea WithWhiteArea";
constexpr wchar_t kPrintedOrUnderColors[] = L"FullPrintArea NonWhiteArea WithWhiteArea CMYKArea";

// clang-format off
constexpr InkPart kParts[] = {
    {L"23 24",      Station::Enable,                  kAll,              nullptr,                 InkPart::Above,    nullptr          },
    {L"20 21",      Station::Pass,                    kWhite,            kPage,                   InkPart::AtOption, L"PASS"          },
    {L"24",         Station::Pass,                    kInstalled,        kPage,                   InkPart::AtOption, nullptr          },
    {L"22",         Station::PrintOrder,              kWhite,            L"!DoNotApply",          InkPart::Below,    nullptr          },

    {L"20 21",      Station::Text,                    kVisible,          kObjects,                InkPart::AtOption, L"QZTEXT"        },
    {L"22",         Station::Text,                    kClear | kWhite,   kObjects,                InkPart::AtOption, L"QZTEXT"        },
    {L"24",         Station::Text,                    kInstalled,        kObjects,                InkPart::AtOption, L"QZTEXT"        },
    {L"20 21",      Station::Graphic,                 kVisible,          kObjects,                InkPart::AtOption, L"QZGRAPHIC"     },
    {L"22",         Station::Graphic,                 kClear | kWhite,   kObjects,                InkPart::AtOption, L"QZGRAPHIC"     },
    {L"24",         Station::Graphic,                 kInstalled,        kObjects,                InkPart::AtOption, L"QZGRAPHIC"     },
    {L"20 21",      Station::Image,                   kClear | kSpecial, kObjects,                InkPart::AtOption, L"QZIMAGE"       },
    {L"22",         Station::Image,                   kClear | kWhite,   kObjects,                InkPart::AtOption, L"QZIMAGE"       },
    {L"24",         Station::Image,                   kInstalled,        kObjects,                InkPart::AtOption, L"QZIMAGE"       },
    {L"20 21",      Station::Spot,                    kVisible,          kObjects,                InkPart::AtOption, L"QZSPOTCOLOR"   },
    {L"22",         Station::Spot,                    kClear | kWhite,   kObjects,                InkPart::AtOption, L"QZSPOTCOLOR"   },
    {L"24",         Station::Spot,                    kInstalled,        kObjects,                InkPart::AtOption, L"QZSPOTCOLOR"   },

    {L"20 21 24",   Station::RangeType,               kAll,              kPrinted,                InkPart::Below,    L"RANGETYPE"     },
    {L"22",         Station::RangeType,               kAll,
     L"FullPrintArea NonWhiteArea CMYKArea ReplaceCMYK",                                          InkPart::Below,    L"RANGETYPE"     },
    {L"23",         Station::Optimised,               kAll,              L"CMYKArea",             InkPart::AtOption, nullptr          },
    {L"24",         Station::Optimised,               kWhite,            nullptr,                 InkPart::Below,    L"OPTIMISE"      },
    {L"20 21",      Key::QZColorant_NoTonerLimit,     kClear | kSpecial, kPrinted,                InkPart::Below,    nullptr          },
    {L"24",         Key::QZColorant_NoTonerLimit,     kAll,              kPrintedOrUnderColors,  InkPart::Below,    L"NOTONERLIMIT"  },
    {L"20 21",      Station::LimitCoverage,           kVisible,          kPrinted,                InkPart::Below,    L"LIMITCOVERAGE", true},
    {L"24",         Station::LimitCoverage,           kAll,              kPrintedOrUnderColors,  InkPart::Below,    L"LIMITCOVERAGE" },
    {L"24",         Station::Invert,                  kAll,              nullptr,                 InkPart::Below,    L"INVERT"        },
    {L"24",         Station::Knockout,                kAll,              nullptr,                 InkPart::Below,    L"KNOCKOUT"      },

    {L"coat forms", Key::QZTextClearCoat,             kAll,              kObjects,                InkPart::AtOption, L""              },
    {L"coat forms", Key::QZGraphicClearCoat,          kAll,              kObjects,                InkPart::AtOption, L""              },
    {L"coat forms", Key::QZImageClearCoat,            kAll,              kObjects,                InkPart::AtOption, L""              },
    {L"coat forms", Key::QZSpotColorClearCoat,        kAll,              kObjects,                InkPart::AtOption, L""              },
    {L"old",        Key::QZTextClearCoat,             kAll,              kSpotColors,            InkPart::AtOption, nullptr          },
    {L"old",        Key::QZGraphicClearCoat,          kAll,              kSpotColors,            InkPart::AtOption, nullptr          },
    {L"old",        Key::QZImageClearCoat,            kAll,              kSpotColors,            InkPart::AtOption, nullptr          },
    {L"old",        Key::QZSpotColorClearCoat,        kAll,              kSpotColors,            InkPart::AtOption, nullptr          },
    {L"forms",      Key::QZClearCoatPass,             kAll,              L"NonWhiteArea UseTessel", InkPart::Below,  nullptr          },
    {L"forms",      Key::QZClearCoatTessel,           kAll,              L"UseTessel",            InkPart::Below,    nullptr          },
    {L"forms",      Key::QZClearCoatFormName,         kAll,              L"UseTessel",            InkPart::Below,    nullptr          },
    {L"coat",       Key::QZClearDryInk_RangeType,     kAll,              L"FullPrintArea NonWhiteArea", InkPart::Below, L""           },
    {L"coat",       Key::QZClearDryInk_LimitCoverage, kAll,              L"!None DoNotApply",     InkPart::Below,    L""              },
};
// clang-format on

/// Any more that the description of a printer with plain clear coat has.
constexpr InkPart kMoreOfCoat = {L"coat", L"", kAll, nullptr, InkPart::Below, nullptr};
// AppendMoreOfCoat leaves these out of the list. The first is the area itself, and a range value
// follows its range type, as in GetIdle.
const Strings kNoneOfCoat = {Key::QZClearCoat, Key::QZClearDryInk_RangeValue,
                             Key::QZClearDryInk_GlossReduction};

// Tells the rows for text, graphics, images and spot colors from the others, by address and not by
// the words in it. GetHelpKey relies on this to explain them as a group.
bool IsKindOfObject(const InkPart& part)
{
    return part.areas == kObjects || part.areas == kSpotColors;
}

// Compares whole words, so "2" is not found in "20 21". A plain search for the text would mix up
// the versions.
bool HasWord(const wxString& words, const String& word)
{
    wxStringTokenizer tokens(words, L" ");
    while (tokens.HasMoreTokens())
        if (tokens.GetNextToken() == word) return true;
    return false;
}

// The "!" turns the whole list round, not just its first word: "!None DoNotApply" is false for
// both None and DoNotApply, and true for FullPrintArea.
bool Includes(const wchar_t* areas, const String& area)
{
    if (!areas) return true;
    return *areas == L'!' ? !HasWord(areas + 1, area) : HasWord(areas, area);
}

// For clear coat the order of the tests matters: a printer with the tessel control has the forms
// whatever its version is. Without that control, version 22 gives "coat", and one that is not in
// kVersionsOfControl gives "old".
String GetVersion(const QZControlInfo& model, bool ofStation)
{
    String version;
    model.GetCDIVersion(version);
    if (ofStation) return version;
    if (model.FindQZControlFromKeyword(Key::QZClearCoatTessel)) return kCoatWithForms;
    return Has(kVersionsOfControl, version) ? kPlainCoat : kOldCoat;
}

/// Null where that version has none.
const InkPart* FindPart(const String& family, const String& version)
{
    // The first match is the only one, because no two rows of a family share a version. Keep it so
    // when adding rows: FindPart would overlook the second, and GetSettings could list the same
    // key twice. The result points into a static table and stays valid.
    const auto part = std::find_if(std::begin(kParts), std::end(kParts), [&](const InkPart& row) {
        return family == row.family && HasWord(row.versions, version);
    });
    return part == std::end(kParts) ? nullptr : part;
}
}  // namespace

// ---------------------------------------------------------------------- One ink

Ink::Ink(JPUISession& session, const String& area)
    : m_session(session),
      m_area(area),
      m_number(FindNumber(Station::Area, area).value_or(String())),
      m_version(GetVersion(session.GetModel(), !m_number.empty()))
{
    // The version was chosen by whether m_number is empty, so the header has to declare m_number
    // before m_version: members are initialised in the order of declaration. An area without a
    // number is treated as clear coat throughout, and its colorant stays empty.
    if (m_number.empty()) return;
    session.GetModel().GetColorantInstallableOpt(Key::QZColorant + m_number + L"Opt", m_colorant);
}

// The plain coat needs a test of its own, as its word is not among the version numbers. What is
// left for the older control is the old coat and a station whose version is not listed.
Ink::Form Ink::GetForm() const
{
    if (m_version == kCoatWithForms) return Form::List;
    return m_version == kPlainCoat || Has(kVersionsOfControl, m_version) ? Form::Areas : Form::Switch;
}

// Keeps the printer's order and only removes options. For clear coat those outside a fixed list
// go; for a station it is at most the full page.
Strings Ink::GetAreas() const
{
    static const Strings ofCoat = {L"SpotColor", kNone, kPage, kObjects, L"DoNotApply"};
    // Before version 24 gold and silver cannot cover the whole page: Gold with version 22 loses
    // FullPrintArea, while White with 22 and Gold with 24 keep it.
    const bool wholePage = m_version == L"24" || !(GetColorant(m_colorant) & kMetallic);
    Strings areas;
    m_session.GetModel().GetControlOptionKeys(m_area, areas);
    EraseIf(areas, [&](const String& area) {
        return m_number.empty() ? !Has(ofCoat, area) : area == kPage && !wholePage;
    });
    return areas;
}

// The row has to suit version and colorant, and the printer has to show the control. The area
// chosen now plays no part, so a setting can be offered although it has no effect at present.
bool Ink::IsOffered(const InkPart& part, const String& key) const
{
    const QZControlInfo& model = m_session.GetModel();
    if (!HasWord(part.versions, m_version) || !(part.inks & GetColorant(m_colorant)) ||
        !model.FindQZControlFromKeyword(key) || model.IsControlHidden(key))
        return false;
    // The keyword alone is not enough: the session must support the order of printing, and the
    // control must be a list to choose from.
    if (part.family == Station::PrintOrder)
        return m_session.IsPrintOrderSupported() && m_session.GetControlUIType(key) == ControlType::ComboBox;
    // In version 24 this depends on a capability of the printer as well; version 23 goes by the
    // type of the control alone.
    if (part.family == Station::Optimised && m_version == L"24" && !model.m_whiteFirstOptimizer) return false;
    // Both are shown as boxes to tick, so a printer that describes the keyword as another type of
    // control does not get them.
    if (part.family == Station::Optimised || part.family == Station::Enable)
        return m_session.GetControlUIType(key) == ControlType::CheckBox;
    return true;
}

// The order of kParts is the order of the result, so moving a row moves the setting in the window.
// Settings keep pointers to rows of static tables and may outlive the Ink.
std::vector<Ink::Setting> Ink::GetSettings() const
{
    std::vector<Setting> settings;
    for (const InkPart& part : kParts) {
        // For station 2, Station::Text becomes "*QZColorant2Text". The families without "#" are
        // the same for all stations.
        const String key = WithNumber(part.family, m_number);
        if (IsOffered(part, key)) settings.push_back({key, &part});
    }
    if (m_version == kPlainCoat) AppendMoreOfCoat(settings);
    return settings;
}

bool Ink::CanLiftLimit() const
{
    return AnyOf(GetSettings(),
                 [](const Setting& setting) { return setting.key == Key::QZColorant_NoTonerLimit; });
}

bool Ink::HasLimit() const
{
    // Compares the family, not the key, since the key already has the station's number in it.
    return CanLiftLimit() || AnyOf(GetSettings(), [](const Setting& setting) {
               return setting.part->family == Station::LimitCoverage;
           });
}

// Adds what the printer's description lists beside the area and kParts does not know. These come
// after the rows of the table.
void Ink::AppendMoreOfCoat(std::vector<Setting>& settings) const
{
    KeyValue group;
    KeyValue subGroup;
    Strings keys;
    m_session.GetModel().GetControlGroupSubGroup(m_area, group, subGroup);
    for (const wchar_t* block : {Key::FPClearCoat, Key::FPClearDryInk})
        m_session.GetModel().GetSubGroupControls(group.key, block, keys);
    // Without the look into the table, a setting that has a row there would appear twice, the
    // second time without its place and its help.
    for (const String& key : keys)
        if (!FindPart(key, kPlainCoat) && !Has(kNoneOfCoat, key) && IsOffered(kMoreOfCoat, key))
            settings.push_back({key, &kMoreOfCoat});
}

// Tried from the most special case to the general one; what no case settles gets the printer's
// default.
KeyValues Ink::GetIdle(const Setting& setting) const
{
    const QZControlInfo& model = m_session.GetModel();
    const String& key = setting.key;
    // Kind and pages go back together: "*QZColorant2_RangeType" becomes all pages, and
    // "*QZColorant2_RangeValue" is emptied, so that no page numbers of the former kind are left
    // behind.
    if (wxString range; key.EndsWith(L"_RangeType", &range))
        return {{key, RangeKind::AllPages}, {range + L"_RangeValue", {}}};
    if (KeyValue range; key.EndsWith(L"_LimitCoverage")) {
        int step = 0;
        // When the printer's range cannot be read, the code goes on to the defaults below, as a
        // limit does not count as a box.
        if (model.GetControlRange(key, range, step, nullptr) == kOk) return {{key, range.value}};
    }
    // A box that belongs to one area. Those of a coat with forms go back to their defaults.
    const bool isBox = setting.part->place == InkPart::AtOption && setting.part->family != Station::Pass;
    // The passes also stand at an option, but hold a word such as "One" instead of true or false,
    // so they take the default.
    if (isBox && m_version != kCoatWithForms) return {{key, kFalse}};
    return rules::Values{m_session, kSelectedJobs}.Defaults({key});
}

// ---------------------------------------------------------------------- Help

/// Empty when it has no help of its own, or is off.
String Ink::GetTopic(const Setting& setting) const
{
    if (!setting.part->help) return {};
    const String value = m_session.GetModel().GetSetting(setting.key);
    // Anything but "One" is explained as two passes, with no regard to upper and lower case.
    if (setting.part->family == Station::Pass) return value.CompareNoCase(L"One") == 0 ? L"1PASS" : L"2PASS";

    const bool isRange = setting.key.EndsWith(L"_RangeType");
    // Whatever is neither a range nor a limit is taken for a switch. One that is off, or has no
    // common value among the jobs, gives no topic, and GetHelpKey looks further.
    const bool isSwitch = !isRange && !setting.key.EndsWith(L"_LimitCoverage");
    if (isSwitch && value != kTrue) return {};
    // For clear coat the keyword itself is the name, without its leading "*". The table's help
    // then matters only in not being null.
    const String name = m_number.empty() ? setting.key.Mid(1) : String(setting.part->help);
    // One text has to do for every kind of range in the older versions.
    const bool byKind = m_number.empty() || m_version == L"24";
    if (!isRange) return name;
    // A station of version 22 asks for the text on all pages even when a range of pages is chosen;
    // version 24 and clear coat ask for the text of the kind that is set.
    return name + L"_" + (byKind ? value : String(RangeKind::AllPages));
}

// Where there is no switch, nothing can be off: clear coat and stations of versions below 23 count
// as used.
bool Ink::IsUsed() const
{
    const QZControlInfo& model = m_session.GetModel();
    return m_number.empty() || !HasSwitch(model, m_number) ||
           model.GetSetting(WithNumber(Station::Enable, m_number)) == kTrue;
}

// Clear coat names its area, as in "QZClearCoat_NonWhiteArea". A station tries the text for an
// unused ink, then the passes, then the bare area. White in version 20 with FullPrintArea ends at
// the passes; in version 24 their row has no help, so the area is used.
String Ink::GetTopicOfArea() const
{
    const String area = m_session.GetModel().GetSetting(m_area);
    if (m_number.empty()) return m_area.Mid(1) + L"_" + area;
    // Not every server has a text for an ink that is not used.
    constexpr wchar_t kUnused[] = L"QUORVEL_ENABLE_FALSE";
    // Fetched only to see whether the server has it. While it stays empty, the area is explained
    // instead.
    String text;
    if (!IsUsed()) m_session.GetCDIHelpString(MakeHelpKey(kUnused), text);
    if (!text.empty()) return kUnused;
    // An area that is printed in one or two passes is explained by these.
    for (const Setting& setting : GetSettings())
        if (setting.part->family == Station::Pass && setting.part->help &&
            Includes(setting.part->areas, area))
            return GetTopic(setting);
    return area;
}

// For White, the topic "2PASS" becomes "SPECIALTYTONERS_2PASS_HELP_WHITE". A topic of clear coat
// is complete already and is only put in capitals.
String Ink::MakeHelpKey(const String& topic) const
{
    if (m_number.empty()) return topic.Upper();
    return String(L"SPECIALTYTONERS_" + topic + L"_HELP_" + m_colorant).Upper();
}

String Ink::GetHelpKey(const String& changed) const
{
    const std::vector<Setting> settings = GetSettings();
    const auto isChanged = [&](const Setting& setting) { return setting.key == changed; };
    String topic;
    // A key that is not among the settings, such as that of the area itself, leaves the topic
    // empty, and so does an unused ink.
    if (const auto found = std::find_if(settings.begin(), settings.end(), isChanged);
        found != settings.end() && IsUsed()) {
        // The kinds of object are explained together, by the first that is chosen.
        const bool isObject = IsKindOfObject(*found->part);
        // Goes on until a topic is found. If text is switched off while images are still on, the
        // text for images is shown; if none of the kinds is on, the area is explained. For other
        // settings just the changed one is asked.
        for (const Setting& setting : settings)
            if (topic.empty() && (isObject ? IsKindOfObject(*setting.part) : isChanged(setting)))
                topic = GetTopic(setting);
    }
    return MakeHelpKey(topic.empty() ? GetTopicOfArea() : topic);
}

// ---------------------------------------------------------------------- All inks

bool Ink::IsOtherInJob(const QZControlInfo& model, const String& key, int job)
{
    wxString rest;
    // "*QZColorant2Text" leaves "2Text" and so station 2. A keyword with no number there is shared
    // by the stations and cannot mean another ink.
    const long station = key.StartsWith(Key::QZColorant, &rest) ? LeadingNumber(String(rest)) : 0;
    const QZControlInfo& printer = model.GetMultiJobInfo()->GetPrinter(job);
    // Compares addresses: a job on the window's own printer has the same inks by definition.
    if (station < 1 || &printer == &model) return false;
    const String installed = WithNumber(Station::Installed, StrFmt::GetTxt(station));
    return model.GetSetting(installed).CmpNoCase(printer.GetSetting(installed)) != 0;
}

Strings Ink::GetAreaKeys(const QZControlInfo& model)
{
    Strings keys = {Key::QZClearCoat};
    String count;
    model.GetCDIMaxNValue(count);
    // Stations count from 1, and the maximum is included. With "4" there are five candidates,
    // clear coat first, of which those without a control are dropped below.
    for (int station = 1; station <= LeadingInt(count); ++station)
        keys.push_back(WithNumber(Station::Area, StrFmt::GetTxt(station)));
    EraseIf(keys, [&](const String& key) { return !model.FindQZControlFromKeyword(key); });
    return keys;
}

// Takes the family with its "#", not a finished key. Only a row of the same family and version can
// object, so a family without one takes effect everywhere. Station::Text in version 20 has no
// effect with FullPrintArea, as its row names NonWhiteArea alone. The colorant is not looked at.
bool Ink::TakesEffect(const QZControlInfo& model, const String& family, const String& area)
{
    const String version = GetVersion(model, family.StartsWith(Key::QZColorant));
    return std::all_of(std::begin(kParts), std::end(kParts), [&](const InkPart& part) {
        return family != part.family || !HasWord(part.versions, version) || Includes(part.areas, area);
    });
}

bool Ink::HasSwitch(const QZControlInfo& model, const String& station)
{
    // The keyword on its own does not count: versions without a row for it, such as 22, have no
    // switch even if the model knows the control.
    const InkPart* part = FindPart(Station::Enable, GetVersion(model, true));
    return part && model.FindQZControlFromKeyword(WithNumber(part->family, station));
}

// True for versions 20 and 21, whose row is marked so. Version 24 has a row without the mark, and
// 22 and 23 have none, which also gives false.
bool Ink::IsCoverageForNoLimit(const QZControlInfo& model)
{
    const InkPart* part = FindPart(Station::LimitCoverage, GetVersion(model, true));
    return part && part->forNoLimit;
}
