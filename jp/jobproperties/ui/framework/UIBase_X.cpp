/*
 * Implements the panel that stands for one keyword: its identity, its disabled state with the tip
 * that explains it, its update links, and the scrolling and layout around it. Create must succeed
 * before the control is used, because it takes the final window id and binds the events. Focus
 * takes a path of its own: when a widget inside gets the focus it is scrolled into view and
 * watched, and its later loss reaches OnKillFocus as an event made here. Containers and controls
 * know each other through m_containers and the container's list, which the destructor keeps in
 * step.
 */
#include "UIBase_X.h"

#include "UIContainer_X.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/ui/widgets/WidgetEvents.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "jp/platform/gtk/Scrolling.h"

#include <algorithm>

#include <wx/button.h>
#include <wx/sizer.h>
#include <wx/utils.h>

UIBase_X::UIBase_X(wxWindow* parent, const String& key, int id, const wxPoint& pos, const wxSize& size,
                   long style)
{
    Create(parent, key, id, pos, size, style);
}

UIBase_X::UIBase_X(wxWindow* parent, int id, const String& label)
{
    Create(parent, {});
    // The sizer must be there before AddPushButton, which adds the button to it.
    SetSizer(new wxBoxSizer(wxHORIZONTAL));
    AddPushButton(id, label);
}

// Takes the control out of each container that lists it, so that none keeps a pointer to a
// destroyed window.
UIBase_X::~UIBase_X()
{
    for (UIContainer_X* container : m_containers) {
        std::vector<UIBase_X*>& list = container->m_vecUIBase;
        list.erase(std::remove(list.begin(), list.end(), this), list.end());
    }
}

bool UIBase_X::Create(wxWindow* parent, const String& key, int id, const wxPoint& pos, const wxSize& size,
                      long style)
{
    if (!wxPanel::Create(parent, id, pos, size, style | wxTAB_TRAVERSAL, key)) return false;
    // Read back from the window, because wxID_ANY has been replaced by a generated id by now.
    m_nUIId = GetId();
    m_strKey = key;
    BindEvents();
    return true;
}

// The handlers are virtual, so an override in a derived class is called without a binding of its
// own.
void UIBase_X::BindEvents()
{
    Bind(wxEVT_BUTTON, &UIBase_X::OnButton, this);
    Bind(wxEVT_RADIOBUTTON, &UIBase_X::OnRadioButton, this);
    Bind(wxEVT_CHECKBOX, &UIBase_X::OnCheckBox, this);
    Bind(wxEVT_SIZE, &UIBase_X::OnSize, this);
    Bind(wxEVT_COMMAND_CONTROL_HAS_FOCUS, &UIBase_X::OnGetFocus, this);
    Bind(wxEVT_CHILD_FOCUS, &UIBase_X::OnChildFocus, this);
}

void UIBase_X::GetKeys(Strings& keys) const
{
    if (!m_strKey.empty()) keys.push_back(m_strKey);
}

bool UIBase_X::HasID(int id) const
{
    // In update links wxID_ANY means no control, so it must not match one that is not created yet
    // and still has that id.
    return id != wxID_ANY && (id == m_nUIId || FindWindow(id) != nullptr);
}

wxWindow* UIBase_X::GetUIHandle() const
{
    // Without a main widget the search by id starts at the panel itself and so finds the panel.
    return m_pMainWidget ? m_pMainWidget : FindWindow(m_nUIId);
}

UIContainer_X* UIBase_X::GetUIContainer() const
{
    for (wxWindow* window = GetParent(); window && !window->IsTopLevel(); window = window->GetParent())
        if (auto* container = dynamic_cast<UIContainer_X*>(window)) return container;
    return nullptr;
}

String UIBase_X::GetUIText()
{
    String text;
    GetUISelection(text);
    return text;
}

// Takes the display text for the model's value; a control whose texts differ from the stored
// values has to override this.
bool UIBase_X::GetUISetting(wxString& value)
{
    GetUISelection(value);
    return true;
}

// A minimum above the maximum is an empty range: the base has no limits to offer.
void UIBase_X::GetRange(long& min, long& max)
{
    min = 1;
    max = 0;
}

void UIBase_X::EnableUI(bool enable)
{
    Enable(enable);
    if (m_pMainWidget) m_pMainWidget->Enable(enable);
    // Cleared before the tip is updated, so that the old reasons do not show again at the next
    // disabling.
    if (enable) m_arrDisabledKeys.clear();
    UpdateDisabledToolTip();
}

int UIBase_X::AddDisabledKey(const String& key)
{
    if (!Has(m_arrDisabledKeys, key)) m_arrDisabledKeys.push_back(key);
    UpdateDisabledToolTip();
    return StrUtl::FindString(m_arrDisabledKeys, key);
}

void UIBase_X::SetDisabledKeys(const Strings& keys)
{
    m_arrDisabledKeys = keys;
    UpdateDisabledToolTip();
}

// The tip stands on the control itself, since its parent sees no pointer over a disabled window.
void UIBase_X::UpdateDisabledToolTip()
{
    wxString tip;
    // Asks for the control's own state, not that of its ancestors: a control that is disabled only
    // through its parent gets no tip here.
    if (!IsThisEnabled() && !m_arrDisabledKeys.empty() && !m_containers.empty())
        tip = m_containers.front()->GetDisabledToolTip(m_arrDisabledKeys);

    if (!tip.empty())
        SetToolTip(tip);
    else if (m_bHasDisabledTip)
        UnsetToolTip();
    // Remembers whether the tip came from here, so that a tip set by other code is not removed
    // when there is no reason to show.
    m_bHasDisabledTip = !tip.empty();
}

void UIBase_X::AddUpdateUIInfo(int code, int uiId)
{
    m_vecUpdateUIInfo.push_back({code, {uiId}});
}

void UIBase_X::AddUpdateUIInfo(int code, const std::vector<int>& uiIds)
{
    m_vecUpdateUIInfo.push_back({code, uiIds});
}

void UIBase_X::InsertUpdateUIInfo(int code, int index, int uiId)
{
    // An index out of range goes to the nearer end: with three links, -1 inserts at 0 and 9
    // appends at 3.
    const int position = std::clamp(index, 0, static_cast<int>(m_vecUpdateUIInfo.size()));
    m_vecUpdateUIInfo.insert(m_vecUpdateUIInfo.begin() + position, {code, {uiId}});
}

// The event starts at the parent, so this control's own handlers do not see it. It is handled
// before the call returns.
void UIBase_X::SetParentEvent(wxEventType type)
{
    wxCommandEvent event(type, m_nUIId);
    event.SetEventObject(this);
    GetParent()->ProcessWindowEvent(event);
}

// A widget is watched from the moment it gets the focus, so that building a control costs nothing for it.
void UIBase_X::OnChildFocus(wxChildFocusEvent& event)
{
    event.Skip();
    wxWindow* child = FindFocus();
    if (!child || !IsDescendant(child)) return;
    // What the user clicks on must not move away under the pointer.
    if (UIContainer_X* container = platform::IsHandlingPress() ? nullptr : GetUIContainer()) {
        // The whole control first, then the focused widget: if the control is larger than the
        // view, the widget has the last word.
        MakeVisible(container->GetControlContainer(), this);
        MakeVisible(container->GetControlContainer(), child);
    }
    // A second watch on the same widget would report each loss twice. The references are weak, so
    // a destroyed widget leaves a null that matches no new one.
    if (std::any_of(m_watched.begin(), m_watched.end(),
                    [child](auto& known) { return known.get() == child; }))
        return;
    m_watched.emplace_back(child);
    // The callback may come after the control is gone, hence the weak reference to it.
    OnFocusLeft(child, [self = wxWeakRef<UIBase_X>(this), child](wxWindow* next) {
        if (self) self->OnChildLeft(child, next);
    });
}

void UIBase_X::OnChildLeft(wxWindow* child, wxWindow* next)
{
    // The new window is used at once and must not be null. Leaving for Cancel must not set off a
    // check of input that is about to be dropped.
    if (next->GetId() == wxID_CANCEL || !IsShownOnScreen()) return;
    if (wxGetTopLevelParent(next) != wxGetTopLevelParent(this)) return;
    wxFocusEvent lost(wxEVT_KILL_FOCUS, child->GetId());
    lost.SetEventObject(child);
    lost.SetWindow(next);
    // Called directly instead of being sent, so only this control's override learns of it.
    OnKillFocus(lost);
}

namespace
{
/// How far a view must move so that a stretch shows in it, or at least the stretch's beginning.
int DistanceToShow(int start, int length, int viewLength)
{
    // Also keeps the bounds of the clamp below in order. In a view of 60, a stretch of 30 at 50
    // moves by 20; one of 100 at 50 would need 90 but stops at 50, with its beginning at the edge;
    // one of 20 at 10 gives -30 and so 0.
    if (start < 0) return start;
    return std::clamp(start + length - viewLength, 0, start);
}
}  // namespace

void UIBase_X::MakeVisible(wxWindow* container, wxWindow* child)
{
    if (!container || !child) return;
    // Positions on the screen lag behind a scroll or a layout until the next drawing.
    wxRect place(child->GetSize());
    // Adds up the positions from the child to the container. If the container turns out to be no
    // ancestor, nothing is scrolled.
    for (const wxWindow* window = child; window != container; window = window->GetParent()) {
        if (!window) return;
        place.Offset(window->GetPosition());
    }
    const wxSize view = container->GetClientSize();
    const auto scroll = [container](int distance, int orientation) {
        constexpr int kStep = UIContainer_X::kScrollStep;
        if (distance == 0 || !container->CanScroll(orientation)) return;
        const int position = kStep * container->GetScrollPos(orientation) + distance;
        // Scroll rounds down to whole steps, which would leave a forward move short. With a step
        // of 10, a target of 23 is passed as 32 and becomes 3 steps; a backward move may round
        // down.
        Scroll(container, distance > 0 ? position + kStep - 1 : position, orientation);
    };
    scroll(DistanceToShow(place.y, place.height, view.y), wxVERTICAL);
    scroll(DistanceToShow(place.x, place.width, view.x), wxHORIZONTAL);
}

// Sends the event of a dragged scroll thumb, so the window moves through its own scroll handling.
// The event carries steps, not pixels.
void UIBase_X::Scroll(wxWindow* window, int position, int orientation)
{
    wxScrollWinEvent event(wxEVT_SCROLLWIN_THUMBTRACK, position / UIContainer_X::kScrollStep, orientation);
    event.SetEventObject(window);
    window->ProcessWindowEvent(event);
}

void UIBase_X::LayoutParent(wxWindow* window)
{
    if (!window) return;
    // The cached size has to go first, or the layouts below would work with the old one.
    window->InvalidateBestSize();
    std::vector<wxWindow*> around;
    for (; window; window = window->IsTopLevel() ? nullptr : window->GetParent()) {
        around.push_back(window);
        // A window that scrolls makes room inside itself.
        auto* scrolled = dynamic_cast<wxScrolledWindow*>(window);
        int stepX = 0;
        int stepY = 0;
        if (scrolled) scrolled->GetScrollPixelsPerUnit(&stepX, &stepY);
        // Passes over windows that are no scrolled windows and those whose scroll rate is zero, so
        // the pointer is not null below.
        if (stepX == 0 && stepY == 0) continue;
        scrolled->FitInside();
        break;
    }
    // From the outside in: a window whose size stays gets no size event.
    for (auto outer = around.rbegin(); outer != around.rend(); ++outer)
        if ((*outer)->GetSizer()) (*outer)->Layout();
}

void UIBase_X::AddPushButton(int id, const String& label)
{
    auto* button = new wxButton(this, id, label);
    // The button's id replaces the panel's as the UI id, so containers and links find the control
    // by the button.
    m_nUIId = button->GetId();
    m_pMainWidget = button;
    GetSizer()->Add(button, 1, wxEXPAND);
}

UIBase_X* UIBase_X::CreateButtonContainer(wxWindow* parent, int id, const String& label)
{
    return new UIBase_X(parent, id, label);
}

std::vector<UIBase_X*> UIBase_X::CreateOKCancelUIs(wxWindow* parent, wxSizer* sizer, int flag, int border)
{
    // The virtual call lets a derived class supply its own kind of button.
    return AddOKCancel(sizer, flag, border,
                       [&](int id, const String& label) { return CreateButtonContainer(parent, id, label); });
}

std::vector<UIBase_X*> UIBase_X::AddOKCancel(wxSizer* sizer, int flag, int border, const MakeButton& make)
{
    // Cancel is created first and so also comes first in the tab order.
    UIBase_X* cancel = make(wxID_CANCEL, UILanguageManager::Localize1(L"&Cancel"));
    UIBase_X* ok = make(wxID_OK, UILanguageManager::Localize1(L"&OK"));
    // Requires that the maker returns a control whose main widget is a wxButton; the cast does not
    // check it.
    static_cast<wxButton*>(ok->GetUIHandle())->SetDefault();
    sizer->Add(cancel, 0, flag, border);
    sizer->Add(ok, 0, flag, border);
    return {cancel, ok};
}

int UIBase_X::GetStringsMaxWidth(const Strings& texts, const wxWindow* window)
{
    // The explicit return type hands out a reference; without it the lambda would copy each text.
    return GetStringsMaxWidth(
        texts.size(), [&texts](size_t i) -> const wxString& { return texts[i]; }, window);
}

wxString UIBase_X::MakeToolTipString(const wxWindow* window, const Strings& names, const Strings& values)
{
    const auto toArray = [](const Strings& texts) {
        wxArrayString array;
        for (const String& text : texts)
            array.push_back(text);
        return array;
    };
    return MakeToolTipString(window, toArray(names), toArray(values));
}
