#include "JPDlgMediaException.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/specialview/mixedmedia/panel/JPUIMixedMedia.h"

JPDlgMediaException::JPDlgMediaException(MixedMediaEditor& editor, wxWindow* parent)
    : JPDlgContainer(editor.Session().m_sessionId, parent, UILanguageManager::Localize(L"Media Exceptions"))
{
    auto* panel = new JPUIMixedMedia(editor, this, JPUIMixedMedia::Place::Exceptions);
    panel->SetMinSize(panel->GetSizer()->GetMinSize());
    // The panel has margins of its own.
    auto* buttons = new wxBoxSizer(wxHORIZONTAL);
    CreateOKCancelUIs(buttons, wxLEFT, Spacing::Controls);
    auto* contents = new wxBoxSizer(wxVERTICAL);
    contents->Add(panel, 1, wxEXPAND | wxTOP, Spacing::Margin);
    contents->Add(buttons, 0, wxALIGN_RIGHT | wxALL, Spacing::Margin);
    SetSizerAndFit(contents);
    AdjustPosition();
}
