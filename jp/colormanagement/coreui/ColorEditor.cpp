/*
 * Keeps a working copy of the color settings and works out what each control shows, which settings
 * have an effect and what a change brings with it. Choose, Switch and ListLinks edit a copy of
 * m_data and pass it to Change, which has it checked for conflicts, drops device links that no
 * longer fit, lets dependent settings follow and checks again. The queries combine m_data with the
 * options in m_container and the chosen links in m_cmyk and m_rgb. A chosen link must agree with
 * the source profile in m_data, so code that sets one sets the other. Begin and End must come in
 * pairs.
 */
#include "ColorEditor.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"

namespace
{
constexpr wchar_t kOff[] = L"OFF";
/// The only processing method that knows paper simulation and black point compensation.
constexpr wchar_t kFullProcessing[] = L"S4X4";

/// What happens to a setting when the user has changed one on which its effect depends.
struct Follower {
    COLORCONTROLKEYS key;
    /// Without effect it is switched off; otherwise the jobs keep its value.
    bool switchesOff;
    /// With its effect back it starts from the server's default.
    bool startsAnew;
    // A row is looked at when at least one of these differs from its value before the change.
    std::vector<COLORCONTROLKEYS> dependsOn;
};
/// A row comes after those that it depends on.
const Follower kFollowers[] = {
    {CCK_SIM_SPEED, false, true, {CCK_SIMULATION, CCK_OUT_PROFILE}},
    {CCK_EMBEDDED_CMYK, true, false, {CCK_SIMULATION, CCK_OUT_PROFILE}},
    {CCK_KONLY_GRAY_CMYK, true, false, {CCK_SIMULATION, CCK_OUT_PROFILE}},
    {CCK_PAPER_SIM, true, false, {CCK_SIMULATION, CCK_OUT_PROFILE, CCK_SIM_SPEED}},
    {CCK_BLACK_POINT_COMP_CMYK, true, true, {CCK_SIMULATION, CCK_OUT_PROFILE, CCK_SIM_SPEED}},
    {CCK_EMBEDDED_RGB, true, false, {CCK_RGB_OVERRIDE, CCK_OUT_PROFILE}},
    {CCK_RGB_SEP, true, false, {CCK_RGB_OVERRIDE, CCK_OUT_PROFILE, CCK_KONLY_GRAY_RGB}},
    {CCK_KONLY_GRAY_RGB, true, false, {CCK_RGB_OVERRIDE, CCK_OUT_PROFILE, CCK_RGB_SEP}},
    {CCK_BLK_OVP_CTRL, true, true, {CCK_PURE_BLACK}},
};

/// Links can have one name, and lead from or to different profiles.
String GetEntryKey(const DeviceLinkProfile& link)
{
    // The tabs keep the three parts apart. Choose and GetSelection find a link again by comparing
    // this key, so the key has to be built here for both.
    return link.name + L"\t" + link.sourceProfile + L"\t" + link.outputProfile;
}
}  // namespace

bool IsNoProfile(const String& source)
{
    return IsOneOf(source, {L"NONE", L"SIMNONE"});
}

// The CMYK pair of a no-profile entry and kMatchCopy is tried first; the tests for a single entry
// would split it at the start of the list and miss it at the end. For CMYK, both NONE, MATCHCOPY,
// A, B and A, B, NONE, MATCHCOPY give 2. For RGB, NONE, A gives 1 and A, B, NONE gives 2. An empty
// list gives -1.
int FindSourceRule(const Strings& keys, bool cmyk)
{
    const int count = static_cast<int>(keys.size());
    if (cmyk && count >= 2) {
        if (IsNoProfile(keys[count - 2]) && keys[count - 1] == kMatchCopy) return count - 2;
        if (IsNoProfile(keys[0]) && keys[1] == kMatchCopy) return 2;
    }
    if (count >= 1 && IsNoProfile(keys.front())) return 1;
    return count >= 1 && IsNoProfile(keys.back()) ? count - 1 : -1;
}

// The defaults come first: reading them makes the server's lists fresh.
ColorEditor::ColorEditor(IColorManagement& settings)
    : m_settings(settings),
      m_defaults(settings.GetServerDefaultsData()),
      m_container(settings.GetColorContainer()),
      m_data(settings.GetCurrentColorPresetData())
{
    // Members are initialized in the order in which the header declares them, so m_defaults has to
    // stay declared ahead of m_container and m_data. ReadLinks searches the latter two and
    // therefore comes last.
    ReadLinks();
}

void ColorEditor::Begin(wxWindow* dialog)
{
    m_settings.BeginColorPresetData(dialog);
    // m_data holds just the source profile of a link, which several links can share, so the chosen
    // links are saved as well.
    m_formerSides.emplace_back(m_cmyk, m_rgb);
}

void ColorEditor::End(bool applied)
{
    // Comes before the values are read back, because this call settles whether the edits stand.
    m_settings.UpdateColorPresetData(applied);
    if (!applied) {
        m_data = m_settings.GetCurrentColorPresetData();
        // A device link that waits for its output profile is no setting of the jobs.
        std::tie(m_cmyk, m_rgb) = m_formerSides.back();
    }
    // Removed on either outcome, so that an outer dialog finds its own entry at the back.
    m_formerSides.pop_back();
}

// ---------------------------------------------------------------------- What it shows

bool ColorEditor::IsOffered(COLORCONTROLKEYS key) const
{
    // A single processing method leaves nothing to choose, so CCK_SIM_SPEED needs two options to
    // be offered.
    const size_t options = m_container.options[key].size();
    return key == CCK_SIM_SPEED ? options > 1 : options > 0;
}

bool ColorEditor::IsEnabled(COLORCONTROLKEYS key) const
{
    return IsOffered(key) && !m_container.fixed[key] && Applies(key);
}

String ColorEditor::GetValue(COLORCONTROLKEYS key) const
{
    // Just these two go blank without effect. Other settings show the value that the jobs keep,
    // even while they are disabled.
    const bool blank = (key == CCK_SIM_SPEED || key == CCK_BLK_OVP_CTRL) && !Applies(key);
    return blank ? String() : m_data[key];
}

wxString ColorEditor::GetValueName(COLORCONTROLKEYS key) const
{
    if (IsSource(key) && ListsLinks(key)) return SideOf(key)->name;
    return StrUtl::GetValue(m_container.options[key], GetValue(key));
}

wxCheckBoxState ColorEditor::GetState(COLORCONTROLKEYS key) const
{
    if (IsUnknownSetting(m_data[key])) return wxCHK_UNDETERMINED;
    return IsOn(key) ? wxCHK_CHECKED : wxCHK_UNCHECKED;
}

std::vector<ColorEditor::Entry> ColorEditor::GetEntries(COLORCONTROLKEYS key) const
{
    std::vector<Entry> entries;
    if (IsSource(key) && ListsLinks(key)) {
        // While both sources list links, those to another output profile stay in the list but are
        // not usable. If one source lists links, its links are all usable, whatever their output.
        for (const DeviceLinkProfile& link : LinksOf(key))
            entries.push_back({GetEntryKey(link), link.name,
                               !BothListLinks() || link.outputProfile == m_data[CCK_OUT_PROFILE]});
        return entries;
    }

    Strings linked;
    for (const COLORCONTROLKEYS source : kColorSources) {
        const Side& chosen = SideOf(source);
        // With links on both sides, the output decides among them.
        if (chosen && !BothListLinks()) linked.push_back(chosen->outputProfile);
        // This also covers a plain source profile that a link happens to join with the current
        // output. A profile may enter the list twice, which does no harm, as the list is just
        // searched.
        if (IsLinked(source)) linked.push_back(m_data[CCK_OUT_PROFILE]);
    }
    for (const KeyValue& option : m_container.options[key])
        entries.push_back({option.key, option.value, true,
                           m_settings.IsControlOptionConstrained(key, option.key),
                           option.key == m_defaults[key], key == CCK_OUT_PROFILE && Has(linked, option.key)});
    return entries;
}

int ColorEditor::GetSelection(COLORCONTROLKEYS key) const
{
    // Links are compared by their composed key because names can repeat. ListsLinks guarantees
    // that the side holds a link to dereference.
    const String value = IsSource(key) && ListsLinks(key) ? GetEntryKey(*SideOf(key)) : GetValue(key);
    const std::vector<Entry> entries = GetEntries(key);
    const auto found =
        std::find_if(entries.begin(), entries.end(), [&](const Entry& entry) { return entry.key == value; });
    return found == entries.end() ? -1 : static_cast<int>(found - entries.begin());
}

int ColorEditor::GetRulePosition(COLORCONTROLKEYS key) const
{
    if (key == CCK_KONLY_GRAY_RGB || key == CCK_KONLY_GRAY_CMYK) return 1;
    if (!IsSource(key) || ListsLinks(key)) return -1;
    return FindSourceRule(KeysOf(m_container.options[key]), key == CCK_SIMULATION);
}

bool ColorEditor::IsMissing(COLORCONTROLKEYS profile) const
{
    const String& value = m_data[profile];
    // A device link needs no source profile.
    if (IsSource(profile) && ListsLinks(profile)) return false;
    return !value.empty() && !IsUnknownSetting(value) && !HasKey(m_container.options[profile], value);
}

std::vector<CalibrationSet> ColorEditor::GetCalibrations() const
{
    return m_settings.GetCalibrationInfoEx(m_data[CCK_OUT_PROFILE]);
}

// ---------------------------------------------------------------------- Device links

std::vector<DeviceLinkProfile> ColorEditor::LinksOf(COLORCONTROLKEYS source) const
{
    std::vector<DeviceLinkProfile> links = m_container.deviceLinks;
    // The flag has to be true for CCK_SIMULATION and false for CCK_RGB_OVERRIDE. The filter works
    // on a copy, so the container keeps its links.
    EraseIf(links, [&](const DeviceLinkProfile& link) { return link.cmyk != (source == CCK_SIMULATION); });
    return links;
}

/// An empty source profile stands for any.
const DeviceLinkProfile* ColorEditor::FindLink(COLORCONTROLKEYS source, const String& profile,
                                               const String& output) const
{
    // The first match wins. The pointer leads into m_container and must not be kept beyond
    // SetServerDefaults, which replaces the container.
    for (const DeviceLinkProfile& link : m_container.deviceLinks)
        if (link.cmyk == (source == CCK_SIMULATION) && link.outputProfile == output &&
            (profile.empty() || link.sourceProfile == profile))
            return &link;
    return nullptr;
}

bool ColorEditor::HasLinks(COLORCONTROLKEYS source) const
{
    return !LinksOf(source).empty();
}

bool ColorEditor::IsLinked(COLORCONTROLKEYS source) const
{
    const String& output = m_data[CCK_OUT_PROFILE];
    // A chosen link counts once the output profile is the one to which it leads. Until then the
    // source is treated as not linked.
    if (const Side& chosen = SideOf(source)) return chosen->outputProfile == output;
    // An empty source is ruled out here because FindLink would let it match any link.
    return !m_data[source].empty() && FindLink(source, m_data[source], output);
}

void ColorEditor::ReadLinks()
{
    for (const COLORCONTROLKEYS source : kColorSources) {
        const DeviceLinkProfile* link =
            m_data[source].empty() ? nullptr : FindLink(source, m_data[source], m_data[CCK_OUT_PROFILE]);
        SideOf(source) = link ? Side(*link) : Side();
    }
}

/// With both sources from device links, only those to one output profile go together.
void ColorEditor::LeadLinksToOutput(ColorPresetData& data)
{
    for (const COLORCONTROLKEYS source : kColorSources) {
        // Both sides must hold a link, which the callers ensure with BothListLinks. A side keeps
        // its link if that already leads to the output, or if no other link does.
        const bool leads = SideOf(source)->outputProfile == data[CCK_OUT_PROFILE];
        const DeviceLinkProfile* other = leads ? nullptr : FindLink(source, {}, data[CCK_OUT_PROFILE]);
        if (!other) continue;
        SideOf(source) = *other;
        // Written together with the side; otherwise DropLostLinks would find the two at odds and
        // drop the link.
        data[source] = other->sourceProfile;
    }
}

// ---------------------------------------------------------------------- What depends on what

bool ColorEditor::IsOn(COLORCONTROLKEYS key) const
{
    const KeyValues& options = m_container.options[key];
    // The first option of a switch is its On, whatever its key. Switch relies on the same order.
    if (IsColorSwitch(key)) return !options.empty() && m_data[key] == options.front().key;
    return !options.empty() && !m_data[key].empty() && !IsUnknownSetting(m_data[key]) && m_data[key] != kOff;
}

String ColorEditor::GetOff(COLORCONTROLKEYS key) const
{
    const KeyValues& options = m_container.options[key];
    // The second option of a switch is its Off. An empty result makes Follow leave the value as it
    // is.
    if (IsColorSwitch(key)) return options.empty() ? String() : options[1].key;
    return !HasKey(options, kOff) ? String() : String(kOff);
}

bool ColorEditor::Applies(COLORCONTROLKEYS key) const
{
    const String& source = m_data[CCK_SIMULATION];
    const String& method = m_data[CCK_SIM_SPEED];
    switch (key) {
        case CCK_SIM_SPEED:
        case CCK_EMBEDDED_CMYK:
            return !IsNoProfile(source) && source != kMatchCopy && !IsLinked(CCK_SIMULATION);
        case CCK_PAPER_SIM:
        case CCK_BLACK_POINT_COMP_CMYK:
            // An empty or unknown method does not rule these settings out; a known one other than
            // kFullProcessing does.
            return Applies(CCK_SIM_SPEED) &&
                   (method.empty() || IsUnknownSetting(method) || method == kFullProcessing);
        case CCK_KONLY_GRAY_CMYK:
            return !IsLinked(CCK_SIMULATION);
        case CCK_EMBEDDED_RGB:
            return !IsLinked(CCK_RGB_OVERRIDE);
        // These two exclude each other; where a job has both, the separation can be switched off.
        case CCK_RGB_SEP:
            return !IsLinked(CCK_RGB_OVERRIDE) && (IsOn(CCK_RGB_SEP) || !IsOn(CCK_KONLY_GRAY_RGB));
        case CCK_KONLY_GRAY_RGB:
            return !IsLinked(CCK_RGB_OVERRIDE) && !IsOn(CCK_RGB_SEP);
        case CCK_BLK_OVP_CTRL:
            return !IsOneOf(m_data[CCK_PURE_BLACK], {L"OFF", L"BLACKRICHON", L"BLACKNORMAL"});
        default:
            return true;
    }
}

ColorEditor::Flags ColorEditor::GetApplying() const
{
    Flags applying{};
    for (int key = 0; key < CCK_INVALID; ++key)
        applying[key] = Applies(COLORCONTROLKEYS(key));
    return applying;
}

// ---------------------------------------------------------------------- What the user does

void ColorEditor::Change(const ColorPresetData& wanted)
{
    // The old values and the old effects are both taken before m_data is replaced, since Applies
    // reads m_data. Follow needs them to tell what has changed and what has its effect back.
    const ColorPresetData before = m_data;
    const Flags applied = GetApplying();
    m_data = wanted;
    m_settings.CheckColorPresetData(m_data);
    // Has to follow the check, which can alter m_data and so part a source from its chosen link.
    DropLostLinks();
    // Where the user has declined the solution of a conflict, nothing follows.
    if (m_data == before) return;
    Follow(before, applied);
    // The values that Follow has set can conflict in their turn, so they are checked too.
    m_settings.CheckColorPresetData(m_data);
}

/// The change of a source may have been declined, or undone by a solution.
void ColorEditor::DropLostLinks()
{
    for (const COLORCONTROLKEYS source : kColorSources) {
        Side& chosen = SideOf(source);
        if (chosen && chosen->sourceProfile != m_data[source]) chosen.reset();
    }
}

void ColorEditor::Follow(const ColorPresetData& before, const Flags& applied)
{
    // m_data changes row by row, so a later row sees what an earlier one has set. Say the source
    // goes from MATCHCOPY to a profile that no link joins with the output: CCK_SIM_SPEED applies
    // again and takes the server's default. If that is a known method other than S4X4, the row of
    // CCK_PAPER_SIM then finds that it does not apply and sets it to what GetOff returns.
    for (const Follower& row : kFollowers) {
        const bool depends =
            AnyOf(row.dependsOn, [&](COLORCONTROLKEYS key) { return m_data[key] != before[key]; });
        String& value = m_data[row.key];
        if (!depends || !IsOffered(row.key) || IsUnknownSetting(value)) continue;

        const bool applies = Applies(row.key);
        String next;
        if (!applies && row.switchesOff) next = GetOff(row.key);
        if (applies && !applied[row.key] && row.startsAnew) next = m_defaults[row.key];
        // Without an Off option or a server default, the old value stays.
        if (!next.empty()) value = next;
    }
}

void ColorEditor::Choose(COLORCONTROLKEYS setting, const String& key)
{
    ColorPresetData wanted = m_data;
    wanted[setting] = key;
    if (IsSource(setting) && ListsLinks(setting)) {
        for (const DeviceLinkProfile& link : LinksOf(setting))
            if (GetEntryKey(link) == key) SideOf(setting) = link;
        // If no link has the key, the former link stays, and its source profile is written again.
        wanted[setting] = SideOf(setting)->sourceProfile;
    }
    // Works on the wanted values, since m_data still names the old output profile.
    if (setting == CCK_OUT_PROFILE && BothListLinks()) LeadLinksToOutput(wanted);
    Change(wanted);
}

void ColorEditor::Switch(COLORCONTROLKEYS key, wxCheckBoxState state)
{
    const KeyValues& options = m_container.options[key];
    // Checked, unchecked and undetermined stand for options 0, 1 and 2. With two options,
    // undetermined is out of range and changes nothing.
    const size_t option = state == wxCHK_CHECKED ? 0 : state == wxCHK_UNCHECKED ? 1 : 2;
    if (option >= options.size()) return;
    ColorPresetData wanted = m_data;
    wanted[key] = options[option].key;
    Change(wanted);
}

void ColorEditor::ListLinks(COLORCONTROLKEYS source, bool links)
{
    ColorPresetData wanted = m_data;
    Side side;
    if (links && HasLinks(source)) {
        const DeviceLinkProfile* joining = FindLink(source, m_data[source], m_data[CCK_OUT_PROFILE]);
        // The link that already joins the current source and output is preferred to the first in
        // the list. It is copied because LinksOf returns a temporary vector.
        const DeviceLinkProfile link = joining ? *joining : LinksOf(source).front();
        side = link;
        wanted[source] = link.sourceProfile;
    }
    // Set before BothListLinks is asked, which has to see the new state. An empty side makes the
    // list hold profiles again.
    SideOf(source) = side;
    if (BothListLinks()) LeadLinksToOutput(wanted);
    Change(wanted);
}

void ColorEditor::SetServerDefaults()
{
    // The defaults are read before the container, as in the constructor, so that the lists are
    // fresh.
    m_defaults = m_settings.GetServerDefaultsData();
    m_container = m_settings.GetColorContainer();
    // Settings that are fixed or have no default keep their present value.
    for (int key = 0; key < CCK_INVALID; ++key)
        if (!m_defaults[key].empty() && !m_container.fixed[key]) m_data[key] = m_defaults[key];
    m_settings.CheckColorPresetData(m_data);
    m_cmyk = m_rgb = {};
}
