/*
 * Shows the presets of a LocalPresets store in a list with a details pane below, and runs the
 * commands of the buttons beside it. Delete, rename and import take the same path: change the
 * store, set m_bModified, bring m_strCurrent up to date, then fill the list again with
 * InitPresets. That ends in ShowSelection, which sets the buttons and the details by the selected
 * name, as a click in the list does. After ShowModal the caller asks IsModified and GetCurrentName
 * for the outcome, not the return code.
 */
#include "JPDlgPresets.h"

#include "DlgPresetName.h"
#include "JPDlgPresetsWarning.h"
#include "PresetList.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/framework/Spacing.h"
#include "jp/jobproperties/ui/support/JPDovrikAnalytics.h"
#include "jp/jobproperties/ui/widgets/buttons/CNBitmapExpandButton.h"
#include "jp/jobproperties/ui/widgets/choice/CNListBox.h"
#include "jp/jobproperties/ui/widgets/displays/CNText.h"
#include "jp/platform/Paths.h"
#include "jp/platform/gtk/Toolkit.h"

#include <algorithm>

#include <wx/button.h>
#include <wx/filedlg.h>
#include <wx/sizer.h>
#include <wx/statline.h>
#include <wx/stattext.h>

namespace
{
const wxSize kPresetListSize(300, 160);
constexpr int kWidestList = 520;
constexpr int kDetailsHeight = 200;
}  // namespace

// ---------------------------------------------------------------------- Building

JPDlgPresets::JPDlgPresets(const JPUISession& session, wxWindow* parent, LocalPresets& presets,
                           const String& current, Describe describe)
    : UIDlgContainer(parent, UILanguageManager::Localize(L"Manage Local Presets")),
      m_session(session),
      m_presets(presets),
      m_describe(std::move(describe)),
      m_strCurrent(current)
{
    auto* contents = new wxBoxSizer(wxVERTICAL);
    contents->Add(CreateList(), 0, wxEXPAND);
    contents->Add(CreateDetailsTitle(), 0, wxEXPAND | wxTOP, Spacing::Controls);
    m_pDetails = new CNText(this, wxID_ANY, wxDefaultPosition, wxDefaultSize, wxBORDER_SIMPLE);
    m_pDetails->SetMinSize(wxSize(kPresetListSize.x, kDetailsHeight));
    accessibility::SetName(m_pDetails, UILanguageManager::Localize(L"Details"));
    contents->Add(m_pDetails, 1, wxEXPAND | wxTOP, Spacing::Related);
    SetSizer(new wxBoxSizer(wxVERTICAL));
    GetSizer()->Add(contents, 1, wxEXPAND | wxALL, Spacing::Margin);

    // The controls must exist by now: InitPresets goes on to ShowSelection, which writes to
    // m_pDetails, enables m_presetButtons and may move the focus to m_pClose.
    InitPresets(current);
    // The width that the filled list asks for is held between 300 and 520: 410 stays 410, 700
    // becomes 520. The height is 160 whatever the number of presets.
    m_pList->SetMinSize(
        wxSize(std::clamp(m_pList->GetSizeForRows(1).x, kPresetListSize.x, kWidestList), kPresetListSize.y));
    // Comes after SetMinSize because it also fits the window to its contents. The details start
    // closed when there is no preset to describe.
    ShowDetails(m_pList->GetCount() > 0);
    CenterOnParent();
    // With an empty list the focus stays on Close, where ShowSelection has put it.
    if (m_pList->GetCount() > 0) m_pList->SetFocus();
}

wxSizer* JPDlgPresets::CreateList()
{
    const wxString label = UILanguageManager::Localize(L"Presets");
    auto* grid = new wxFlexGridSizer(2, Spacing::Tight, Spacing::Controls);
    grid->AddGrowableCol(0);
    grid->Add(UIText::CreateStaticUI(this, label + UILanguageManager::Localize(L":")));
    // Fills the cell to the right of the label, so that the list and the column of buttons share
    // the second row of the grid.
    grid->AddSpacer(0);
    m_pList = new CNListBox(this, wxID_ANY);
    accessibility::SetName(m_pList, label);
    m_pList->Bind(wxEVT_LISTBOX, [this](wxCommandEvent&) { ShowSelection(); });
    grid->Add(m_pList, 0, wxEXPAND);
    grid->Add(CreateButtons(), 0, wxEXPAND);
    return grid;
}

wxSizer* JPDlgPresets::CreateButtons()
{
    auto* column = new wxBoxSizer(wxVERTICAL);
    const auto add = [&](const wxString& label, const char* usage, std::function<void()> action) {
        auto* button = new wxButton(this, wxID_ANY, label);
        // Captures copies, since the parameters of add are gone when the user clicks. The usage is
        // recorded after the action has returned, also when the user cancelled it halfway.
        button->Bind(wxEVT_BUTTON, [=](wxCommandEvent&) {
            action();
            JPDovrikAnalytics::Action("Manage Preset", {std::pair("option", usage)});
        });
        column->Add(button, 0, wxEXPAND | wxBOTTOM, Spacing::Related);
        return button;
    };
    const auto import = [this] {
        const String path = ChooseFile(UILanguageManager::Localize(L"Select file to Import"),
                                       wxFD_OPEN | wxFD_FILE_MUST_EXIST);
        if (!path.empty()) ImportPresets(path);
    };
    const auto exportAll = [this] {
        const String path =
            ChooseFile(UILanguageManager::Localize(L"Save As"), wxFD_SAVE | wxFD_OVERWRITE_PROMPT);
        if (!path.empty()) ExportPresets(path);
    };

    m_presetButtons.push_back(
        add(UILanguageManager::Localize1(L"De&lete"), "Delete", [this] { DeletePreset(); }));
    m_presetButtons.push_back(
        add(UILanguageManager::Localize1(L"&Rename") + L"...", "Rename", [this] { RenamePreset(); }));
    // Kept out of m_presetButtons: importing needs no selected preset and has to work with an
    // empty list.
    add(UILanguageManager::Localize1(L"&Import All"), "Import", import);
    m_presetButtons.push_back(add(UILanguageManager::Localize1(L"&Export All"), "Export", exportAll));
    column->AddStretchSpacer();
    // The id wxID_CANCEL lets the Esc key close the dialog as well.
    m_pClose = new wxButton(this, wxID_CANCEL, UILanguageManager::Localize1(L"&Close"));
    m_pClose->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { OnDialogClose(wxID_CANCEL); });
    column->Add(m_pClose, 0, wxEXPAND);
    return column;
}

wxSizer* JPDlgPresets::CreateDetailsTitle()
{
    const wxString label = UILanguageManager::Localize(L"Details");
    m_pDetailsToggle = new CNBitmapExpandButton(this, wxID_ANY);
    accessibility::SetName(m_pDetailsToggle, label);
    m_pDetailsToggle->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { ShowDetails(!m_pDetails->IsShown()); });

    auto* row = new wxBoxSizer(wxHORIZONTAL);
    row->Add(m_pDetailsToggle, 0, wxALIGN_CENTER_VERTICAL);
    row->Add(UIText::CreateStaticUI(this, label), 0, wxALIGN_CENTER_VERTICAL | wxLEFT | wxRIGHT,
             Spacing::Related);
    row->Add(new wxStaticLine(this), 1, wxALIGN_CENTER_VERTICAL);
    return row;
}

// ---------------------------------------------------------------------- Showing

void JPDlgPresets::InitPresets(const String& select, int position)
{
    const Strings names = m_presets.GetNames();
    const int count = static_cast<int>(names.size());
    // The position may lie behind the end after a deletion: with three presets and the last one
    // deleted, position 2 becomes min(2, 1) = 1. An empty list gives -1, no selection. A preset
    // with the name in `select`, compared without regard to case, takes precedence over the
    // position.
    int selection = std::min(position, count - 1);
    ListEntries entries;
    for (int i = 0; i < count; ++i) {
        entries.emplace_back(names[i]);
        if (names[i].CmpNoCase(select) == 0) selection = i;
    }
    m_pList->Init(std::move(entries), selection);
    ShowSelection();
}

String JPDlgPresets::GetSelectedName() const
{
    // ShowSelection takes an empty name to mean that nothing is selected. DeletePreset and
    // RenamePreset do not test for it, as their buttons are disabled then.
    return m_pList->GetString(m_pList->GetSelection());
}

void JPDlgPresets::ShowSelection()
{
    const String name = GetSelectedName();
    // Moves the focus before the buttons are disabled; after the last preset is deleted it would
    // otherwise stay on a disabled Delete button.
    if (name.empty()) m_pClose->SetFocus();
    for (wxButton* button : m_presetButtons)
        button->Enable(!name.empty());

    // The lines and fonts of the control are filled in place. UpdateUI stands outside the branch
    // below, so the pane is also cleared when nothing is selected.
    wxArrayString& lines = m_pDetails->m_arrLines;
    std::vector<T_Fonts>& fonts = m_pDetails->m_vFonts;
    lines.clear();
    fonts = {T_Fonts{0, VYXFont_Default(), *wxBLACK}};
    if (!name.empty()) {
        String timeStamp;
        m_session.GetModel().GetJobTemplateTimeStamp(name, timeStamp);
        const wxString colon = UILanguageManager::Localize(L":") + L" ";
        lines.Add(UILanguageManager::Localize(L"Preset Name") + colon + name);
        lines.Add(UILanguageManager::Localize(L"Last Modified") + colon +
                  UIText::ConvertDateTimeToLocalFormat(timeStamp));
        lines.Add(CNText::Rule());
        for (const PresetSummary::Line& line : m_describe(name)) {
            if (line.isHeading) {
                fonts.push_back({lines.size(), VYXFont_TitleBold(), *wxBLACK});
                fonts.push_back({lines.size() + 1, VYXFont_Default(), *wxBLACK});
            }
            lines.Add(line.text);
        }
    }
    m_pDetails->UpdateUI();
}

void JPDlgPresets::ShowDetails(bool show)
{
    m_pDetailsToggle->SetExpanded(show);
    m_pDetails->Show(show);
    // A hidden pane takes no room in the sizer, so fitting the window again makes it shrink or
    // grow with the details.
    GetSizer()->SetSizeHints(this);
    Layout();
}

// ---------------------------------------------------------------------- Commands

void JPDlgPresets::ForgetIfCurrent(const String& name)
{
    // An empty m_strCurrent tells the caller that the preset in use is gone or has other contents
    // now.
    if (name.CmpNoCase(m_strCurrent) == 0) m_strCurrent.clear();
}

void JPDlgPresets::DeletePreset()
{
    const String name = GetSelectedName();
    if (ShowMessage(this, UILanguageManager::Localize(L"Are you sure that you want to delete the preset?"),
                    GetTitle(), wxYES_NO | wxICON_WARNING) != wxYES)
        return;
    // On failure the list, m_bModified and m_strCurrent stay as they were.
    if (!m_presets.Delete(name))
        return ShowError(this, UILanguageManager::Localize(L"The preset could not be changed."));
    m_bModified = true;
    ForgetIfCurrent(name);
    // The list still has its old entries when the argument is read, so this is the index of the
    // deleted preset. The one that follows it moves up into the selection, or the one before it if
    // the last was deleted.
    InitPresets({}, m_pList->GetSelection());
}

void JPDlgPresets::RenamePreset()
{
    const String name = GetSelectedName();
    Strings others = m_presets.GetNamesOfAllDevices();
    // The preset's own name must not count as one in use, or keeping it would look like replacing
    // another preset.
    StrUtl::DeleteKey(others, name);
    // Fills the title and the local names. The other members keep their defaults, so showKind is
    // false and no choice between user and server is offered.
    DlgPresetName dialog(this, {UILanguageManager::Localize(L"Rename Preset"), others});
    if (dialog.ShowModal() != wxID_OK) return;

    const String newName = dialog.GetPresetName();
    if (!m_presets.Rename(name, newName))
        return ShowError(this, UILanguageManager::Localize(L"The preset could not be changed."));
    m_bModified = true;
    // The preset in use follows its new name. If another preset was renamed to the name in use, it
    // has replaced that one: with "Draft" in use, renaming "Proof" to "Draft" clears m_strCurrent.
    if (name.CmpNoCase(m_strCurrent) == 0)
        m_strCurrent = newName;
    else
        ForgetIfCurrent(newName);
    InitPresets(newName);
}

String JPDlgPresets::ChooseFile(const wxString& title, long style)
{
    wxFileDialog dialog(this, title, {}, style & wxFD_SAVE ? L"Presets.xml" : L"", L"*.xml", style);
    // Starts as a cancel, so the path is empty unless the dialog was shown and ended with OK.
    int answer = wxID_CANCEL;
    platform::RunNested([&] { answer = dialog.ShowModal(); });
    return answer == wxID_OK ? dialog.GetPath() : wxString();
}

void JPDlgPresets::ExportPresets(String path)
{
    // The ending is compared in lower case: "Shop.XML" is taken as it is, "Shop" becomes
    // "Shop.xml".
    if (!path.Lower().EndsWith(L".xml")) {
        path += L".xml";
        // The file dialog has asked about another name.
        const wxString question =
            UILanguageManager::Localize(L"The file %s already exists. Do you want to replace it?");
        if (platform::Exists(platform::ToPath(path)) &&
            !AskYesNo(this, WithQuoted(question, path), GetTitle()))
            return;
    }
    if (!m_presets.Export(path))
        ShowError(this,
                  WithQuoted(UILanguageManager::Localize(L"The presets could not be exported to %s."), path));
}

void JPDlgPresets::ImportPresets(const String& path)
{
    using Duplicate = LocalPresets::Duplicate;
    // Empty until the user ticks the check box. From then on `ask` returns that answer without a
    // dialog, so a ticked No keeps the existing preset for the remaining duplicates.
    std::optional<int> answerForAll;
    const auto ask = [&](const String& name) {
        int answer = answerForAll.value_or(wxID_CANCEL);
        if (!answerForAll) {
            JPDlgPresetsWarning warning(this, name);
            answer = warning.ShowModal();
            if (warning.AppliesToAll()) answerForAll = answer;
        }
        // Whatever is neither Yes nor No, such as closing the warning, stops the import.
        if (answer != wxID_YES) return answer == wxID_NO ? Duplicate::Keep : Duplicate::Stop;
        // The job no longer has what the name stands for.
        ForgetIfCurrent(name);
        return Duplicate::Replace;
    };

    const LocalPresets::ImportResult result = m_presets.Import(path, ask);
    if (!result.isReadable)
        return ShowError(
            this,
            WithQuoted(UILanguageManager::Localize(L"The file %s could not be read. No preset was imported."),
                       path));
    // Set for a readable file even if the import was stopped, because presets may have been stored
    // before that.
    m_bModified = true;
    const bool wasEmpty = m_pList->GetCount() == 0;
    InitPresets({});
    // Opens the details for the first presets of an empty list. Otherwise they stay open or closed
    // as the user left them.
    if (wasEmpty) ShowDetails(m_pList->GetCount() > 0);
    if (result.isComplete) return;
    wxString message = UILanguageManager::Localize(L"Some presets could not be imported.");
    for (const String& name : result.refused)
        message += L"\n" + name;
    ShowError(this, message);
}
