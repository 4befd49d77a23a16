/*
 * Extends a combo box of masters with up to two buttons, one to preview the selected master and
 * one to ask the server for its masters, and makes the masters beyond the model's room
 * unselectable. Whether a button exists depends on the kind of session and the system, so
 * UpdateButton tests both pointers. Setting or enabling the control runs the base class first and
 * then UpdateButton. New options need their surplus blocked again, because it is marked by list
 * position.
 */
#include "JPUIPreview.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/drawing/CJPUtility.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

#include <wx/button.h>
#include <wx/utils.h>

namespace
{
constexpr wchar_t kNoMaster[] = L"None";
}  // namespace

JPUIPreview::JPUIPreview(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIComboBox(session, parent, keyword, flags)
{
    AddButtons();
    // During the base constructor a virtual SetOptions is not yet the one of this class, so the
    // first options are blocked here.
    BlockSurplusMasters();
}

void JPUIPreview::AddButtons()
{
    const UiType& type = Session().GetUiType();
    // On later systems a driver cannot reach the server for it.
    if (!type.printingDriver || type.embedded || !CJPUtility::IsLionOSAndAbove()) {
        m_pPreviewButton = AddButton(UILanguageManager::Localize(L"Preview Master"), true, true);
        m_pPreviewButton->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { PreviewMaster(); });
    }
    if (type.driver && Model().m_bBidi && !CJPUtility::IsYosemitOSAndAbove()) {
        m_pUpdateButton = AddButton(UILanguageManager::Localize(L"&Update"), true, true);
        m_pUpdateButton->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { UpdateMasters(); });
    }
}

void JPUIPreview::BlockSurplusMasters()
{
    int room = Model().GetTesselOptionNumbers();
    wxArrayInt surplus;
    int position = 0;
    for (const String& key : GetEntryKeys()) {
        const bool isMaster = !key.empty() && key != kNoMaster && !IsUnknownSetting(key);
        // `room` falls only for masters, as && stops before it for other entries. With room for 2
        // and the entries None, A, B, C, only C at position 3 is blocked.
        if (isMaster && room-- <= 0) surplus.push_back(position);
        ++position;
    }
    GetComboBoxHandle()->AddUnSelectable(surplus);
}

void JPUIPreview::SetOptions(const Strings& options, bool resize)
{
    JPUIComboBox::SetOptions(options, resize);
    BlockSurplusMasters();
}

bool JPUIPreview::SetUIFromControl()
{
    const bool shown = JPUIComboBox::SetUIFromControl();
    UpdateButton();
    return shown;
}

void JPUIPreview::EnableUI(bool enable)
{
    JPUIComboBox::EnableUI(enable);
    UpdateButton();
}

void JPUIPreview::UpdateButton()
{
    const bool offered = !IsHiddenInTool();
    // A master can be previewed only if the session knows a job ID for it.
    if (m_pPreviewButton)
        m_pPreviewButton->Enable(offered && !Session().GetTJMasterJobID(GetSetting()).empty());
    if (m_pUpdateButton) m_pUpdateButton->Enable(offered);
}

void JPUIPreview::PreviewMaster()
{
    const auto dialogOn = DialogOn();
    Session().PreviewMaster(this, GetSetting());
    // Needs no null test, since only this button's own handler calls the method.
    m_pPreviewButton->SetFocus();
}

void JPUIPreview::UpdateMasters()
{
    wxBeginBusyCursor();
    const bool answered = Session().GetServer().UpdateTesselMasters(&Model());
    // Comes before the answer is examined, so the busy cursor is also gone when the error shows.
    wxEndBusyCursor();
    if (!answered)
        return Session().GetMainUI().ShowError(
            UILanguageManager::Localize(L"The server did not send its masters."));
    for (const wchar_t* keyword : {Key::QZCreateMaster, Key::QZUseMaster})
        Session().GetMainUI().ResetUIOptions(keyword);
}
