#include "UIContainer_X.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/widgets/CNPopup.h"
#include "jp/platform/gtk/Scrolling.h"

#include <algorithm>

#include <wx/listbase.h>
#include <wx/sizer.h>

UIContainer_X::UIContainer_X(wxWindow* parent, const String& name, const wxPoint& pos, const wxSize& size,
                             long style)
{
    Create(parent, name, pos, size, style);
}

UIContainer_X::~UIContainer_X()
{
    for (UIBase_X* control : m_vecUIBase) {
        std::vector<UIContainer_X*>& list = control->m_containers;
        list.erase(std::remove(list.begin(), list.end(), this), list.end());
    }
}

bool UIContainer_X::Create(wxWindow* parent, const String& name, const wxPoint& pos, const wxSize& size,
                           long style)
{
    style |= wxTAB_TRAVERSAL;
    // One that lies in another never scrolls, and GTK's scroll bars are dear.
    const bool made = dynamic_cast<UIContainer_X*>(parent) && !(style & (wxHSCROLL | wxVSCROLL))
                          ? wxPanel::Create(parent, wxID_ANY, pos, size, style, name)
                          : wxScrolledWindow::Create(parent, wxID_ANY, pos, size, style, name);
    if (!made) return false;
    for (const auto& type :
         {wxEVT_CHOICE, wxEVT_BUTTON, wxEVT_RADIOBUTTON, wxEVT_CHECKBOX, wxEVT_LISTBOX, wxEVT_TEXT})
        Bind(type, &UIContainer_X::OnCommandEvent, this);
    for (const auto& type : {wxEVT_LIST_ITEM_SELECTED, wxEVT_LIST_ITEM_DESELECTED})
        Bind(type, [this](wxListEvent& event) { OnCommandEvent(event); });
    Bind(wxEVT_MOUSEWHEEL, &UIContainer_X::OnMouseWheel, this);
    // Controls do this by themselves, but not lists and pictures.
    Bind(wxEVT_CHILD_FOCUS, [this](wxChildFocusEvent& event) {
        event.Skip();
        if (!wxGetMouseState().LeftIsDown()) UIBase_X::MakeVisible(GetControlContainer(), FindFocus());
    });
    return true;
}

// A scrolled window keeps the wheel to itself, also one that lies in another and has nothing to scroll.
void UIContainer_X::OnMouseWheel(wxMouseEvent& event)
{
    auto* outer = dynamic_cast<wxScrolledWindow*>(GetControlContainer());
    if (outer && outer != this)
        outer->HandleOnMouseWheel(event);
    else
        event.Skip();
}

void UIContainer_X::ScrollWindow(int dx, int dy, const wxRect* rect)
{
    platform::ScrollQuietly(*this, dx, dy, rect);
}

void UIContainer_X::AddUIBase(UIBase_X* control, bool inDialog)
{
    if (!control) return;
    control->SetInDialog(inDialog);
    control->m_containers.push_back(this);
    m_vecUIBase.push_back(control);
}

UIBase_X* UIContainer_X::GetUI(int index, bool enabledOnly) const
{
    if (index < 0 || index >= static_cast<int>(m_vecUIBase.size())) return nullptr;
    UIBase_X* control = m_vecUIBase[index];
    return !enabledOnly || control->IsEnabled() ? control : nullptr;
}

UIBase_X* UIContainer_X::GetLastUI(bool enabledOnly)
{
    const int count = static_cast<int>(m_vecUIBase.size());
    return enabledOnly ? PreviousEnabledUI(count) : GetUI(count - 1);
}

UIBase_X* UIContainer_X::PreviousEnabledUI(int index) const
{
    while (--index >= 0)
        if (UIBase_X* control = GetUI(index, true)) return control;
    return nullptr;
}

UIBase_X* UIContainer_X::GetUIBaseFromUIId(int id)
{
    // A control that lies inside another one holds over that.
    for (UIBase_X* control : m_vecUIBase)
        if (control->GetUIId() == id) return control;
    for (UIBase_X* control : m_vecUIBase)
        if (control->HasID(id)) return control;
    return nullptr;
}

UIBase_X* UIContainer_X::GetUIBaseFromKeyword(const String& key, int n)
{
    for (UIBase_X* control : m_vecUIBase)
        if (control->HasKey(key) && n-- == 0) return control->GetUIBase(key);
    return nullptr;
}

int UIContainer_X::GetUIIdOfEvent(const wxEvent& event) const
{
    for (auto* window = wxDynamicCast(event.GetEventObject(), wxWindow); window;
         window = window->GetParent()) {
        const auto found = std::find(m_vecUIBase.begin(), m_vecUIBase.end(), window);
        if (found != m_vecUIBase.end()) return (*found)->GetUIId();
    }
    return event.GetId();
}

void UIContainer_X::AddUpdateUIInfo(int uiId, int code, int id)
{
    AddUpdateUIInfo(uiId, code, std::vector<int>{id});
}

void UIContainer_X::AddUpdateUIInfo(int uiId, int code, const std::vector<int>& ids)
{
    if (UIBase_X* control = GetUIBaseFromUIId(uiId)) control->AddUpdateUIInfo(code, ids);
}

void UIContainer_X::EnableUIs(bool enable)
{
    for (UIBase_X* control : std::vector(m_vecUIBase))
        control->EnableUI(enable);
}

bool UIContainer_X::ValidateSettings()
{
    return ValidateEach(&UIBase_X::ValidateSetting);
}

bool UIContainer_X::ValidatePlanSettings()
{
    return ValidateEach(&UIBase_X::ValidatePlanSetting);
}

bool UIContainer_X::ValidateEach(bool (UIBase_X::*check)(wxWindow**))
{
    for (UIBase_X* control : std::vector(m_vecUIBase)) {
        wxWindow* bad = nullptr;
        if ((control->*check)(&bad)) continue;
        if (bad) bad->SetFocus();
        return false;
    }
    return true;
}

bool UIContainer_X::OnUIEvents(int id)
{
    return id == wxID_CANCEL && CloseDropDown();
}

void UIContainer_X::OnCommandEvent(wxCommandEvent& event)
{
    OnUIEvents(GetUIIdOfEvent(event));
}

// The toolkit would hold on to the width that there was before the vertical bar came, and so add the other.
wxSize UIContainer_X::GetBestVirtualSize() const
{
    return GetSizer() ? GetSizer()->CalcMin() : wxScrolledWindow::GetBestVirtualSize();
}

// The toolkit makes room for new content only after it was laid out, squeezed, in the room of before.
bool UIContainer_X::Layout()
{
    if (GetSizer()) m_virtualSize.IncTo(GetBestVirtualSize());
    return wxScrolledWindow::Layout();
}

bool UIContainer_X::IsScrollbarShown(int orientation) const
{
    return HasScrollBars() && wxScrolledWindow::IsScrollbarShown(orientation);
}

void UIContainer_X::AdjustScrollbars()
{
    if (!HasScrollBars()) return;
    const wxSize room = GetClientSize();
    wxScrolledWindow::AdjustScrollbars();
    if (GetClientSize() != room) wxScrolledWindow::AdjustScrollbars();
}

void UIContainer_X::UpdateScrollBars(int width, int height)
{
    wxSizer* sizer = GetSizer();
    if (!sizer) return;
    if (!sizer->IsEmpty()) sizer->Remove(static_cast<int>(sizer->GetItemCount()) - 1);
    sizer->Add(width, height);
    sizer->FitInside(this);
}

bool UIContainer_X::CloseDropDown()
{
    return CNPopup::CancelTopmost();
}

bool UIContainer_X::Describe(const String& key, String& name, String& value)
{
    UIBase_X* control = nullptr;
    for (wxWindow* window = this; !control && window && !window->IsTopLevel(); window = window->GetParent())
        if (auto* around = dynamic_cast<UIContainer_X*>(window))
            control = around->GetUIBaseFromKeyword(key, 0);
    if (!control) return false;
    name = control->GetDisplayName();
    value = control->GetUIText();
    return true;
}

wxString UIContainer_X::GetDisabledToolTip(const Strings& keys)
{
    Strings names{String()};
    Strings values{UILanguageManager::Localize(L"This UI is disabled, because of :")};
    for (const String& key : keys) {
        String name, value;
        if (!Describe(key, name, value)) continue;
        if (!name.empty()) name += name.EndsWith(L":") ? String(L" ") : UILanguageManager::Localize(L": ");
        names.push_back(name);
        values.push_back(value);
    }
    return names.size() > 1 ? UIBase_X::MakeToolTipString(this, names, values) : wxString();
}
