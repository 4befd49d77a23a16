#include "UIDlgContainer.h"

#include "Spacing.h"
#include "jp/platform/gtk/Look.h"
#include "jp/platform/gtk/Toolkit.h"

#include <wx/listbase.h>
#include <wx/sizer.h>

UIDlgContainer::UIDlgContainer(wxWindow* parent, const String& title, const wxPoint& pos, const wxSize& size,
                               long style)
    : wxDialog(parent, wxID_ANY, title, pos, size, style)
{
    platform::UseLibraryLook(this);
    m_pContainer = new UIContainer_X(this);
    m_pContainer->Hide();

    for (const auto& type : {wxEVT_CHOICE, wxEVT_RADIOBUTTON, wxEVT_CHECKBOX, wxEVT_LISTBOX, wxEVT_TEXT})
        Bind(type, &UIDlgContainer::OnCommandEvent, this);
    Bind(wxEVT_BUTTON, &UIDlgContainer::OnButton, this);
    Bind(wxEVT_LIST_ITEM_SELECTED, [this](wxListEvent& event) { OnCommandEvent(event); });
    Bind(wxEVT_CHAR_HOOK, &UIDlgContainer::OnCharHook, this);
    Bind(wxEVT_CLOSE_WINDOW, &UIDlgContainer::OnClose, this);
}

int UIDlgContainer::ShowModal()
{
    int code = wxID_CANCEL;
    platform::RunNested([&] { code = wxDialog::ShowModal(); });
    return code;
}

void UIDlgContainer::SetContainer(UIContainer_X* container)
{
    if (container != m_pContainer) delete std::exchange(m_pContainer, container);
}

void UIDlgContainer::AddUIBase(UIBase_X* control)
{
    if (m_pContainer) m_pContainer->AddUIBase(control, true);
}

void UIDlgContainer::AddUpdateUIInfo(const String& key, int code, int uiId)
{
    UIBase_X* control = key.empty() ? nullptr : GetUIBaseFromKeyword(key, 0);
    if (control) AddUpdateUIInfo(control->GetUIId(), code, uiId);
}

void UIDlgContainer::AddUpdateUIInfo(int controlId, int code, int uiId)
{
    if (m_pContainer) m_pContainer->AddUpdateUIInfo(controlId, code, uiId);
}

int UIDlgContainer::GetUISize() const
{
    return m_pContainer ? static_cast<int>(m_pContainer->GetUIs().size()) : 0;
}

int UIDlgContainer::GetUIId(int index) const
{
    const UIBase_X* control = GetUI(index);
    return control ? control->GetUIId() : wxID_ANY;
}

UIBase_X* UIDlgContainer::GetUI(int index) const
{
    return m_pContainer ? m_pContainer->GetUI(index) : nullptr;
}

UIBase_X* UIDlgContainer::GetUIBaseFromUIId(int id)
{
    return m_pContainer ? m_pContainer->GetUIBaseFromUIId(id) : nullptr;
}

UIBase_X* UIDlgContainer::GetUIBaseFromKeyword(const String& key, int n)
{
    return m_pContainer ? m_pContainer->GetUIBaseFromKeyword(key, n) : nullptr;
}

UIBase_X* UIDlgContainer::CreateButtonContainer(int id, const String& label)
{
    return new UIBase_X(this, id, label);
}

void UIDlgContainer::CreateOKCancelUIs(wxSizer* sizer, int flag, int border)
{
    UIBase_X::AddOKCancel(sizer, flag, border, [this](int id, const String& label) {
        return Add(CreateButtonContainer(id, label));
    });
}

void UIDlgContainer::SetContents(wxSizer* contents, wxSizer* extraButtons)
{
    auto* buttons = new wxBoxSizer(wxHORIZONTAL);
    if (extraButtons) buttons->Add(extraButtons, 0, wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Controls);
    buttons->AddStretchSpacer();
    CreateOKCancelUIs(buttons, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Controls);

    auto* all = new wxBoxSizer(wxVERTICAL);
    all->Add(contents, 1, wxEXPAND | wxALL, Spacing::Margin);
    all->Add(buttons, 0, wxEXPAND | wxLEFT | wxRIGHT | wxBOTTOM, Spacing::Margin);
    SetSizerAndFit(all);
}

void UIDlgContainer::UpdateUI(UIBase_X* changed, bool byUser)
{
    if (m_pContainer) m_pContainer->UpdateUI(changed, byUser);
}

bool UIDlgContainer::OnDialogClose(int code)
{
    EndDialog(code);
    return true;
}

bool UIDlgContainer::OnUIEvents(int id)
{
    if (id == wxID_OK || id == wxID_CANCEL) return !OnEscapeKey(id) && OnDialogClose(id);
    return m_pContainer && m_pContainer->OnUIEvents(id);
}

void UIDlgContainer::OnCommandEvent(wxCommandEvent& event)
{
    OnUIEvents(m_pContainer ? m_pContainer->GetUIIdOfEvent(event) : event.GetId());
}

bool UIDlgContainer::OnEscapeKey(int code)
{
    return (code == wxID_OK || code == wxID_CANCEL) && UIContainer_X::CloseDropDown();
}

void UIDlgContainer::OnCharHook(wxKeyEvent& event)
{
    if (event.GetKeyCode() != WXK_ESCAPE || event.HasAnyModifiers())
        event.Skip();
    else if (!UIContainer_X::CloseDropDown())
        OnUIEvents(wxID_CANCEL);
}

void UIDlgContainer::OnClose(wxCloseEvent&)
{
    UIContainer_X::CloseDropDown();
    OnUIEvents(wxID_CANCEL);
}
