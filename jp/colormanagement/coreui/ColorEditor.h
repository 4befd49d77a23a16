// The color settings while a dialog edits them: values, device links, what follows from a change, and what
// is forbidden. It has no window; tiles and pages only show what it says. Showing writes nothing. What the
// user changes goes to the jobs at once, and End takes it back unless the dialog was confirmed.
#pragma once

#include "jp/colormanagement/settings/IColorManagement.h"

#include <optional>
#include <tuple>

#include <wx/checkbox.h>

/// The color spaces whose source is a profile or a device link: CCK_SIMULATION for CMYK, CCK_RGB_OVERRIDE
/// for RGB. A device link joins such a source with an output profile.
constexpr COLORCONTROLKEYS kColorSources[] = {CCK_SIMULATION, CCK_RGB_OVERRIDE};

class ColorEditor
{
public:
    /// One entry of a list.
    struct Entry {
        /// An option key, or what stands for a device link.
        String key;
        wxString name;
        /// Otherwise it shows gray, and cannot be chosen.
        bool usable = true;
        /// Choosing it brings up a conflict.
        bool constrained = false;
        /// The server's default.
        bool isDefault = false;
        /// An output profile to which a chosen device link leads.
        bool isLinked = false;

        bool operator==(const Entry& other) const
        {
            return std::tie(key, name, usable, constrained, isDefault, isLinked) ==
                   std::tie(other.key, other.name, other.usable, other.constrained, other.isDefault,
                            other.isLinked);
        }
    };

    explicit ColorEditor(IColorManagement& settings);

    // A dialog edits between these two. They nest.
    void Begin(wxWindow* dialog);
    void End(bool applied);

    // ---- What it shows
    bool IsOffered(COLORCONTROLKEYS key) const;
    /// The user can change it now.
    bool IsEnabled(COLORCONTROLKEYS key) const;
    /// An option key; empty where the setting has no effect at present, although the jobs keep a value.
    String GetValue(COLORCONTROLKEYS key) const;
    wxString GetValueName(COLORCONTROLKEYS key) const;
    wxCheckBoxState GetState(COLORCONTROLKEYS key) const;
    /// The user can leave the switch to each document.
    bool CanLeaveOpen(COLORCONTROLKEYS key) const { return m_container.options[key].size() > 2; }
    /// For a source with device links, those.
    std::vector<Entry> GetEntries(COLORCONTROLKEYS key) const;
    /// Among GetEntries; -1 for none.
    int GetSelection(COLORCONTROLKEYS key) const;
    /// The rule in the list stands before this entry; -1 for none.
    int GetRulePosition(COLORCONTROLKEYS key) const;
    /// The jobs name a profile that the server lacks.
    bool IsMissing(COLORCONTROLKEYS profile) const;
    const ColorPresetData& GetData() const { return m_data; }
    const ColorContainer& GetContainer() const { return m_container; }
    std::vector<CalibrationSet> GetCalibrations() const;
    COLORCONTROLKEYS GetFocusKey() const { return m_settings.GetControlKeyToFoucusOnWhenOpenDialog(); }

    // ---- Device links
    bool HasLinks(COLORCONTROLKEYS source) const;
    /// The list of the source holds device links.
    bool ListsLinks(COLORCONTROLKEYS source) const { return SideOf(source).has_value(); }
    /// Source and output profile are joined by one.
    bool IsLinked(COLORCONTROLKEYS source) const;

    // ---- What the user does
    /// `key` is that of an entry.
    void Choose(COLORCONTROLKEYS setting, const String& key);
    void Switch(COLORCONTROLKEYS key, wxCheckBoxState state);
    void ListLinks(COLORCONTROLKEYS source, bool links);
    void SetServerDefaults();

private:
    /// The chosen device link; nothing while the list of the source holds profiles.
    using Side = std::optional<DeviceLinkProfile>;
    using Flags = std::array<bool, CCK_INVALID>;

    Side& SideOf(COLORCONTROLKEYS source) { return source == CCK_SIMULATION ? m_cmyk : m_rgb; }
    const Side& SideOf(COLORCONTROLKEYS source) const { return source == CCK_SIMULATION ? m_cmyk : m_rgb; }
    bool IsSource(COLORCONTROLKEYS key) const { return key == CCK_SIMULATION || key == CCK_RGB_OVERRIDE; }
    std::vector<DeviceLinkProfile> LinksOf(COLORCONTROLKEYS source) const;
    const DeviceLinkProfile* FindLink(COLORCONTROLKEYS source, const String& profile,
                                      const String& output) const;
    bool BothListLinks() const { return m_cmyk && m_rgb; }
    void ReadLinks();
    void LeadLinksToOutput(ColorPresetData& data);
    void DropLostLinks();

    /// The setting has an effect beside the others.
    bool Applies(COLORCONTROLKEYS key) const;
    Flags GetApplying() const;
    bool IsOn(COLORCONTROLKEYS key) const;
    String GetOff(COLORCONTROLKEYS key) const;
    void Change(const ColorPresetData& wanted);
    void Follow(const ColorPresetData& before, const Flags& applied);

    IColorManagement& m_settings;
    ColorPresetData m_defaults;
    ColorContainer m_container;
    ColorPresetData m_data;
    Side m_cmyk;
    Side m_rgb;
    /// As they were when each open dialog began.
    std::vector<std::pair<Side, Side>> m_formerSides;
};

// What the source of CMYK can be in place of a profile: its colors pass the conversion by, or also the
// calibration.
bool IsNoProfile(const String& source);
inline constexpr wchar_t kMatchCopy[] = L"MATCHCOPY";

/// Entries that mean no source profile are set apart, at either end: by the keys of all entries, the position
/// of the rule; -1 for none.
int FindSourceRule(const Strings& keys, bool cmyk);
