// The settings of the inks beside the process colors: of clear coat, and of the colorant in each station. A
// printer says with a version what it offers. Nothing here needs a window.
#pragma once

#include "jp/core/String.h"

#include <vector>

class JPUISession;
class QZControlInfo;

/// The families of a station's keywords; "#" stands for its number.
namespace Station
{
inline constexpr wchar_t Area[] = L"*QZColorant#Area";
inline constexpr wchar_t Enable[] = L"*QZColorant#Enable";
inline constexpr wchar_t Graphic[] = L"*QZColorant#Graphic";
inline constexpr wchar_t Image[] = L"*QZColorant#Image";
inline constexpr wchar_t Invert[] = L"*QZColorant#Invert";
inline constexpr wchar_t Knockout[] = L"*QZColorant#Knockout";
inline constexpr wchar_t Installed[] = L"*QZColorant#Opt";
inline constexpr wchar_t LimitCoverage[] = L"*QZColorant#_LimitCoverage";
inline constexpr wchar_t Optimised[] = L"*QZColorant#Optimised";
inline constexpr wchar_t Pass[] = L"*QZColorant#Pass";
inline constexpr wchar_t PrintOrder[] = L"*QZColorant#PrintOrder";
inline constexpr wchar_t RangeType[] = L"*QZColorant#_RangeType";
inline constexpr wchar_t RangeValue[] = L"*QZColorant#_RangeValue";
inline constexpr wchar_t Spot[] = L"*QZColorant#Spot";
inline constexpr wchar_t Text[] = L"*QZColorant#Text";
}  // namespace Station

/// A setting that belongs to the choice of an ink's area.
struct InkPart {
    /// Above the options of the area, below the one with which it takes effect, or below them all.
    enum Place { Above, AtOption, Below };

    /// Separated by blanks, as are the areas.
    const wchar_t* versions;
    const wchar_t* family;
    /// Those for which it is offered, as bits.
    unsigned inks;
    /// The areas with which it takes effect; with "!" those with which it does not; null for all.
    const wchar_t* areas;
    Place place;
    /// Its name in the keys of the server's help texts, of which those on clear coat have the whole keyword;
    /// null for none of its own.
    const wchar_t* help;
    /// It takes effect only where the printer sets no limit to the toner.
    bool forNoLimit = false;
};

class Ink
{
public:
    /// "*QZClearCoat", or the area of a station.
    Ink(JPUISession& session, const String& area);

    /// What shows the area: a list, radio buttons with the settings that belong to them, or the older
    /// control.
    enum class Form { List, Areas, Switch };
    Form GetForm() const;
    /// The options of the area that suit the ink.
    Strings GetAreas() const;

    struct Setting {
        String key;
        const InkPart* part;
    };
    /// What goes with the area, in the order of the window.
    std::vector<Setting> GetSettings() const;
    /// The printer's limit to the toner, one for all stations, can be lifted with it.
    bool CanLiftLimit() const;
    /// It has that limit, or one of its own.
    bool HasLimit() const;
    /// What it gets when it no longer takes effect, with the other keyword of a pair.
    KeyValues GetIdle(const Setting& setting) const;

    /// False while its switch is off, or differs among the jobs.
    bool IsUsed() const;
    /// Under which the server explains the setting that has just changed. One that is off now has the text of
    /// the area.
    String GetHelpKey(const String& changed) const;

    /// The keyword belongs to a station in which the job's own printer has another ink than the window's.
    /// There it would mean something else than the window says.
    static bool IsOtherInJob(const QZControlInfo& model, const String& key, int job);
    /// All of them.
    static Strings GetAreaKeys(const QZControlInfo& model);
    /// False when the setting of that family does nothing while the ink has this area.
    static bool TakesEffect(const QZControlInfo& model, const String& family, const String& area);
    /// Older printers ignore the keyword where their description has one.
    static bool HasSwitch(const QZControlInfo& model, const String& station);
    static bool IsCoverageForNoLimit(const QZControlInfo& model);

private:
    void AppendMoreOfCoat(std::vector<Setting>& settings) const;
    bool IsOffered(const InkPart& part, const String& key) const;
    String GetTopic(const Setting& setting) const;
    String GetTopicOfArea() const;
    String MakeHelpKey(const String& topic) const;

    JPUISession& m_session;
    const String m_area;
    /// Empty for clear coat.
    String m_number;
    /// "Clear", "White"; empty for none.
    String m_colorant;
    String m_version;
};
