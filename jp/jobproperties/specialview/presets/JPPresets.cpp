/*
 * Runs the preset choice of a settings window and keeps the row it shows in step with what the
 * jobs were set from. FillList builds m_rows from the names of both stores, SetCurrent notes the
 * row in use, and ShowList brings both into the control, so it comes last. A pick goes through
 * OnPresetsSel either to Apply or to one of the dialogs for saving and managing. While a preset is
 * being applied, m_bBusy is set and makes ResetPreset return at once.
 */
#include "JPPresets.h"

#include "JPDlgPresets.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/support/JPDovrikAnalytics.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

#include <algorithm>

namespace
{
/// Every entry does something at once, so no key may walk over them while the list is closed.
class JPPresetChoiceCtrl : public CNChoice
{
public:
    using CNChoice::CNChoice;

private:
    bool OnKey(const wxKeyEvent& event) override
    {
        // A key that would move the selection opens the list instead, and true marks it as
        // handled.
        if (!ListKeys::IsMoveKey(PlainKeyCode(event))) return CNChoice::OnKey(event);
        OpenDropDown();
        return true;
    }
    bool OnLetter(wxUniChar) override { return false; }
};

/// What a kind of host does with the server's presets. A driver only applies them.
struct ServerPresetRules {
    JP_UI_TYPE type;
    // What GetNameRequest makes of it: kLocalOnly hides the choice of kind, kServerRefused shows
    // it without allowing the server, and kServerAllowed permits the server if the other
    // conditions there hold as well.
    enum { kLocalOnly, kServerRefused, kServerAllowed } saving;
    /// The names in use are those of the first device.
    bool firstDevice;
    /// The kinds are labelled with the logical printer.
    bool namesPrinter;
    /// The settings follow the preset whenever they are opened.
    bool appliesAgain;
};
constexpr ServerPresetRules kServerPresetRules[] = {
    {UITYPE_APPLICATION, ServerPresetRules::kServerAllowed, false, false, false},
    {UITYPE_APPLICATION_VARIANT, ServerPresetRules::kServerAllowed, true, true, false},
    {UITYPE_VIRTUAL_PRINTER, ServerPresetRules::kServerAllowed, false, false, true},
    {UITYPE_HOT_FOLDER, ServerPresetRules::kLocalOnly, false, false, true},
    {UITYPE_SERVER_PRESET, ServerPresetRules::kServerRefused, false, true, false},
};

ServerPresetRules GetRules(const JPUISession& session)
{
    const UiType& type = session.GetUiType();
    for (const ServerPresetRules& rules : kServerPresetRules)
        if (rules.type == type.id) return rules;
    // A type without a row in the table: a driver saves local presets only and applies a server
    // preset again if it is bidirectional. Other hosts show the two kinds but refuse the server.
    return {type.id, type.driver ? ServerPresetRules::kLocalOnly : ServerPresetRules::kServerRefused, false,
            false, type.driver && session.GetModel().m_bBidi};
}

/// (name, time stamp)
std::optional<KeyValue> GetServerPreset(const QZControlInfo& model, int job)
{
    KeyValues record;
    model.RetrieveJobServerPreset(job, record);
    const String name = StrUtl::GetValue(record, Attribute::PresetName);
    // A job that was set from a local preset, or from none, counts as having no server preset. The
    // comparison of the type ignores case.
    if (name.empty() || StrUtl::GetValue(record, Attribute::PresetType).CompareNoCase(L"SERVER") != 0)
        return std::nullopt;
    return KeyValue(name, StrUtl::GetValue(record, Attribute::PresetModified));
}

void RecordUsage(const char* category, PresetRow::Kind kind)
{
    JPDovrikAnalytics::Action(
        category, {std::pair("type", kind == PresetRow::kServer ? "Server Preset" : "Local Preset")});
}
}  // namespace

JPPresets::JPPresets(JPUISession& session, const String& presetsFile, bool mainPresets)
    : m_session(session), m_local(session, presetsFile), m_bMainPresets(mainPresets)
{
}

// ---------------------------------------------------------------------- The list

wxWindow* JPPresets::CreateUI(wxWindow* parent, int width)
{
    // Must run before InitPresetsUI, since ShowList fills this control.
    m_pChoice = new JPPresetChoiceCtrl(parent, wxID_ANY, wxDefaultPosition, wxSize(width, -1));
    m_pChoice->Bind(wxEVT_CHOICE, [this](wxCommandEvent&) {
        // A copy: the list may be filled anew.
        if (const int entry = m_pChoice->GetSelection(); entry >= 0) OnPresetsSel(PresetRow(m_rows[entry]));
    });
    return m_pChoice;
}

void JPPresets::InitPresetsUI()
{
    // The order matters: HandleServerPreset looks for the preset of the jobs in the rows that
    // FillList has made, and ShowList then selects the row that it has set.
    FillList();
    if (m_bMainPresets && m_session.GetServer().m_bJobPreset) HandleServerPreset();
    ShowList();
}

Strings JPPresets::GetServerPresetNamesList(bool deviceZero) const
{
    Strings names;
    if (m_bMainPresets && m_session.GetServer().m_bJobPreset)
        m_session.GetServerPresetNamesList(names, deviceZero);
    return names;
}

void JPPresets::FillList()
{
    const QZControlInfo& model = m_session.GetModel();
    // Replaces the rows as a whole, including a marker that ShowList had put in front. The next
    // ShowList inserts it again if it is still current.
    m_rows = MakePresetList({m_bMainPresets, model.m_bBidi,
                             model.IsBrannoc() ? m_session.m_strGroupName : String(),
                             GetServerPresetNamesList(false), m_local.GetNames()});
}

bool JPPresets::IsListed(const PresetRow& row) const
{
    return std::find(m_rows.begin(), m_rows.end(), row) != m_rows.end();
}

void JPPresets::ShowList()
{
    // The marker belongs to m_current and not to the stores. Taking out the old one first keeps
    // markers from piling up over repeated calls, and removes it once another row is current.
    if (!m_rows.empty() && m_rows.front().kind == PresetRow::kMarker) m_rows.erase(m_rows.begin());
    if (m_current.kind == PresetRow::kMarker) m_rows.insert(m_rows.begin(), m_current);

    m_pChoice->DeleteAll();
    wxArrayInt headings;
    int selection = wxNOT_FOUND;
    for (const PresetRow& row : m_rows) {
        // Appends one entry for each row, so an entry's index is also its index in m_rows; the
        // handler in CreateUI relies on that. Escaping keeps an "&" in the text from being read as
        // a mnemonic.
        const int entry = m_pChoice->Append(wxControl::EscapeMnemonics(row.GetText()));
        if (row.kind == PresetRow::kHeading) headings.Add(entry);
        if (row == m_current) selection = entry;
    }
    m_pChoice->AddUnSelectable(headings);
    // Still wxNOT_FOUND if the current row is not in the list; the choice then shows no selection.
    m_pChoice->SetSelection(selection);
}

void JPPresets::SetCurrent(const PresetRow& row, const String& message)
{
    m_current = row;
    // The message and the tooltip go with the main presets, so a choice of tab presets leaves them
    // alone.
    if (!m_bMainPresets) return;
    m_session.GetMainUI().ShowEditPresetMessage(message);
    // A driver's window has no line for messages.
    m_pChoice->SetToolTip(message);
}

void JPPresets::ResetPreset()
{
    // Settings that change while a preset is being applied come from the preset itself and must
    // not clear it.
    if (m_bBusy) return;
    // Also behind a local preset that was saved from it: the next session would apply it over the change.
    const auto hasServerPreset = [this](int job) { return !!GetServerPreset(m_session.GetModel(), job); };
    if (m_bMainPresets && AnyOf(m_session.GetSelectedJobs(), hasServerPreset))
        m_session.DeleteJobTemplate({}, TMPLT_SERVER);
    // Tested after the deletion above, so a server preset is taken off the jobs even when no
    // preset is on show.
    if (m_current.kind == PresetRow::kNone) return;
    SetCurrent({});
    ShowList();
}

// ---------------------------------------------------------------------- The server preset of the jobs

std::optional<KeyValue> JPPresets::GetServerPresetOfJobs() const
{
    const std::vector<int> jobs = m_session.GetSelectedJobs();
    // A single job is read directly. Several jobs have a preset in common only if the session
    // finds the same one on them, with its name as key and its time stamp as value. Without a job
    // there is none.
    if (jobs.size() == 1) return GetServerPreset(m_session.GetModel(), jobs.front());
    KeyValue preset;
    const bool shared = !jobs.empty() && m_session.IsJobsServerPresetSame(preset.key, preset.value);
    return shared && !preset.key.empty() ? std::optional(preset) : std::nullopt;
}

void JPPresets::HandleServerPreset()
{
    const std::optional<KeyValue> preset = GetServerPresetOfJobs();
    if (!preset) return SetCurrent({});
    // Two rows for one name: the first is the entry in the list, which can be picked; the marker
    // says that the job's settings came from it but no longer match, and OnPresetsSel ignores it.
    const PresetRow row{PresetRow::kServer, preset->key};
    const PresetRow marker{PresetRow::kMarker, preset->key};
    if (!IsListed(row))
        return SetCurrent(marker,
                          UILanguageManager::Localize(L"This Preset is no longer available, \nbut the job "
                                                      L"settings have been preserved for this job."));

    const std::vector<int> jobs = m_session.GetSelectedJobs();
    if (jobs.size() == 1) m_session.VerifyAndDownloadPresetImposeTemplate(jobs.front(), row.name);
    const ScopedFlag busy(m_bBusy);
    const ScopedFlag again(m_bAgain);
    // Tried for a single job of a host whose settings follow the preset. ApplyPreset hands
    // m_bAgain on to the session, which tells this case from a user's pick.
    const bool applied = jobs.size() == 1 && GetRules(m_session).appliesAgain && ApplyPreset(row);
    // A preset applied just now is up to date. Otherwise the time stamp kept with the job decides:
    // if the preset has been updated since, the marker is shown, and its entry in the list remains
    // there to be applied again.
    if (applied || !m_session.IsServerPresetUpdated(row.name, preset->value)) return SetCurrent(row);
    SetCurrent(marker,
               UILanguageManager::Localize(
                   L"This Preset has been changed.\nRe-apply the Preset to use the current job settings."));
}

// ---------------------------------------------------------------------- The user's pick

void JPPresets::OnPresetsSel(const PresetRow& row)
{
    if (row.kind == PresetRow::kSave || row.kind == PresetRow::kManage) {
        // The command is no preset, and does not stay on show behind its dialog.
        ShowList();
        m_local.CatchUp();
        row.kind == PresetRow::kSave ? SavePreset() : ManagePresets();
        // The dialogs may have added, renamed or removed presets, so the rows are built anew
        // before they are shown.
        FillList();
    } else if (row.kind != PresetRow::kMarker && row.kind != PresetRow::kHeading) {
        Apply(row);
    }
    // Puts the selection back on m_current, also after a pick that had no effect, such as a marker
    // or a preset that could not be applied.
    ShowList();
}

void JPPresets::Apply(const PresetRow& row)
{
    if (!row.name.empty()) RecordUsage("Apply Preset", row.kind);
    const ScopedFlag busy(m_bBusy);
    // On failure m_current keeps its value, so the choice returns to the preset shown before.
    if (ApplyPreset(row)) SetCurrent(row);
}

bool JPPresets::ApplyPreset(const PresetRow& row)
{
    const TMPLT_TYPE type = row.kind == PresetRow::kServer ? TMPLT_SERVER : TMPLT_LOCAL;
    if (const int result = m_session.ApplyJobTemplate(row.name, type, m_bAgain); result < 0) {
        // Negative results are failures. kUnsolved ends without a message, kConstrained has a text
        // of its own, and the rest share the general one.
        if (result == kUnsolved) return false;
        m_session.GetMainUI().ShowError(UILanguageManager::Localize(
            result == kConstrained ? L"Perfect-bound books cannot have pages of this size."
                                   : L"The preset could not be applied."));
        return false;
    }
    if (m_session.GetUiType().embedded) {
        KeyValues settings;
        KeyValues mixedMedia;
        m_session.GetModel().GetJobTemplateSettings(row.name, settings, type);
        if (type == TMPLT_LOCAL) m_session.GetModel().GetJobTemplateMixedMediaSettings(row.name, mixedMedia);
        // Joins the mixed media settings to the others, so that one call reports both. For a
        // server preset mixedMedia is empty.
        StrUtl::AppendSets(mixedMedia, settings, false);
        m_session.OnControlSettingChange(true, settings);
    }
    return true;
}

// ---------------------------------------------------------------------- Saving and managing

DlgPresetName::Request JPPresets::GetNameRequest() const
{
    const ServerPresetRules rules = GetRules(m_session);
    DlgPresetName::Request request{m_bMainPresets ? UILanguageManager::Localize(L"Save Preset")
                                                  : UILanguageManager::Localize(L"Save Tab Preset"),
                                   m_local.GetNamesOfAllDevices()};
    request.showKind =
        m_bMainPresets && m_session.GetServer().m_bJobPreset && rules.saving != ServerPresetRules::kLocalOnly;
    request.adminNote = m_session.GetDovrikUserMode() != 0;
    // The kinds can be on show while the server is refused: with a user mode of 0 and two jobs,
    // UITYPE_APPLICATION gets showKind true, but serverAllowed and adminNote false.
    request.serverAllowed = request.showKind && rules.saving == ServerPresetRules::kServerAllowed &&
                            !request.adminNote && m_session.GetJobManager().GetJobCount() <= 1;
    // The server's names matter for a clash only if the preset can be saved there, so they are not
    // fetched otherwise.
    if (request.serverAllowed) request.serverNames = GetServerPresetNamesList(rules.firstDevice);
    if (rules.namesPrinter) request.prefix = m_session.m_strGroupName;
    return request;
}

void JPPresets::SavePreset()
{
    DlgPresetName dialog(wxGetTopLevelParent(m_pChoice), GetNameRequest());
    if (dialog.ShowModal() != wxID_OK) return;

    const PresetRow row{dialog.IsServerPreset() ? PresetRow::kServer : PresetRow::kLocal,
                        dialog.GetPresetName()};
    const bool stored = row.kind == PresetRow::kServer ? m_session.AddServerPreset(row.name)
                                                       : m_local.Store(row.name, GetNewPresetSettings());
    if (!stored) return ShowError(m_pChoice, UILanguageManager::Localize(L"The preset could not be saved."));
    RecordUsage("Create Preset", row.kind);
    if (row.kind == PresetRow::kServer) {
        // That marks the job as set from it.
        const ScopedFlag busy(m_bBusy);
        // The preset is stored by now even though it could not be applied. It will be listed, but
        // the row shown before stays current.
        if (!ApplyPreset(row)) return;
    } else {
        SavePresetsToFile();
    }
    SetCurrent(row);
}

void JPPresets::ManagePresets()
{
    // A server preset of the same name must not follow what happens to the local one, so the
    // dialog gets a name only if the current preset is local.
    const bool local = m_current.kind == PresetRow::kLocal;
    JPDlgPresets dialog(m_session, wxGetTopLevelParent(m_pChoice), m_local, local ? m_current.name : String(),
                        [this](const String& name) { return GetPresetSettings(name); });
    dialog.ShowModal();
    // Written once after the dialog has closed, however many presets were changed in it.
    if (dialog.IsModified()) SavePresetsToFile();
    const String& name = dialog.GetCurrentName();
    // Follows a rename, or falls back to no preset if the current one was deleted or replaced. The
    // job's settings are not touched.
    if (local) SetCurrent({name.empty() ? PresetRow::kNone : PresetRow::kLocal, name});
}

PresetSummary::Lines JPPresets::GetPresetSettings(const String& name) const
{
    return PresetSummary(m_session).GetPresetSettings(name);
}

void JPPresets::SavePresetsToFile()
{
    // A failed write is reported but not undone: m_local keeps the changes, and the callers carry
    // on with them.
    if (m_local.Write()) return;
    ShowError(m_pChoice,
              UILanguageManager::Localize(
                  L"Your presets could not be saved. The changes last only until this window is closed."));
}
