/*
 * Builds the common part of a settings control: a panel with a label, optional icons and a place
 * for the widget, plus the translation between option keys and displayed texts. The constructors
 * create the panel first, then set the name, then build the label from both. Widgets follow
 * through AddControl, and the first one becomes the main widget, which carries the name for screen
 * readers. Code that changes a control holds an Updating guard meanwhile, and IsUpdating finds it
 * from any control nested inside.
 */
#include "JPUIBase.h"

#include "jp/core/Numbers.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/widgets/buttons/CNBitmapButtonBase.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/checkbox.h>
#include <wx/radiobut.h>
#include <wx/stattext.h>
#include <wx/textctrl.h>

namespace
{
/// From this many characters on, a label that stands beside its widget in a box takes two lines.
constexpr size_t kLongLabel = 21;

// Searches the children at every depth, but leaves out top-level ones such as an open pop-up,
// which are not part of the control.
bool HoldsTextField(const wxWindow& window)
{
    const wxWindowList& children = window.GetChildren();
    return std::any_of(children.begin(), children.end(), [](const wxWindow* child) {
        return !child->IsTopLevel() && (dynamic_cast<const wxTextCtrl*>(child) || HoldsTextField(*child));
    });
}

/// A box sizer asserts on alignments that it cannot follow.
int UsableFlags(const wxSizer& sizer, int flag)
{
    constexpr int kHorizontal = wxALIGN_CENTER_HORIZONTAL | wxALIGN_RIGHT;
    constexpr int kVertical = wxALIGN_CENTER_VERTICAL | wxALIGN_BOTTOM;
    const auto* box = dynamic_cast<const wxBoxSizer*>(&sizer);
    if (!box) return flag;
    // A widget that fills the space across the box has no use for an alignment, so both directions
    // are dropped.
    if (flag & wxEXPAND) return flag & ~(kHorizontal | kVertical);
    // A box can align only across its own direction. In a vertical box, wxALIGN_CENTER_VERTICAL |
    // wxRIGHT is reduced to wxRIGHT.
    return flag & ~(box->IsVertical() ? kVertical : kHorizontal);
}

const wchar_t* ArrowName(JPUIBase::Arrow direction)
{
    switch (direction) {
        case JPUIBase::Arrow::Left:
            return Localizable(L"Left");
        case JPUIBase::Arrow::Right:
            return Localizable(L"Right");
        case JPUIBase::Arrow::Up:
            return Localizable(L"Up");
        default:
            return Localizable(L"Down");
    }
}
}  // namespace

JPUIBase::JPUIBase(long session, wxWindow* parent, const String& keyword, int flags) : m_sessionId(session)
{
    CreatePanel(parent, keyword, wxID_ANY);
    // Overrides in derived classes cannot be reached during construction, and the qualified call
    // makes that plain.
    JPUIBase::KeyToDisplayString(m_strName);
    CreateUIs(flags);
}

JPUIBase::JPUIBase(long session, wxWindow* parent, const String& keyword, const String& label, int flags)
    : m_sessionId(session)
{
    CreatePanel(parent, keyword, wxID_ANY);
    m_strName = label;
    CreateUIs(flags);
}

JPUIBase::JPUIBase(long session, wxWindow* parent, int id, const String& label) : m_sessionId(session)
{
    CreatePanel(parent, {}, id);
    AddPushButton(m_nUIId, label);
}

JPUIBase::JPUIBase(long session, wxWindow* parent, Arrow direction) : m_sessionId(session)
{
    CreatePanel(parent, {}, wxID_ANY);
    // Without a direction the panel stays empty, but it has its id and sizer and can still take
    // widgets.
    if (direction == Arrow::None) return;
    auto* button = new CUBitmapButton(this, m_nUIId, GetArrowBitmap(direction, false));
    button->SetHoverBitmap(GetArrowBitmap(direction, true));
    button->SetPressedBitmap(GetArrowBitmap(direction, true));
    button->SetAutoRepeat(true);
    // Must precede AddControl, which makes the button the main widget and names it from this
    // member at once.
    m_strName = UILanguageManager::Localize(ArrowName(direction));
    AddControl(button, 0);
}

void JPUIBase::CreatePanel(wxWindow* parent, const String& keyword, int id)
{
    Create(parent, keyword, wxID_ANY, wxDefaultPosition, wxDefaultSize, wxBORDER_NONE);
    // The id is meant for the widget inside; the panel itself is created with wxID_ANY.
    m_nUIId = id == wxID_ANY ? Session().GetResourceManager().GetNewId() : id;
    SetSizer(new wxBoxSizer(wxHORIZONTAL));
}

void JPUIBase::CreateUIs(int flags)
{
    m_nFlags = flags;
    // The flags are settled before anything is built, because the label and later calls read the
    // stored ones and not the argument.
    if (HasUIFlag(UIFlag::Lock) && !IsLockUINeeded()) m_nFlags &= ~UIFlag::Lock;
    if (!IsIconSupported()) m_nFlags &= ~UIFlag::Icon;
    if (Session().GetUIConfig().m_bAlignedLayout) m_nFlags |= UIFlag::LabelInLine;

    if (HasUIFlag(UIFlag::Icon)) CreateIconUI();
    if (HasUIFlag(UIFlag::NoLabel)) return;
    // In line, the label goes into the panel's horizontal sizer and the widget follows at its
    // right. Otherwise a column is made, and the widget goes below the label.
    if (HasUIFlag(UIFlag::LabelInLine)) {
        GetSizer()->Add(CreateTitleRow(m_nFlags), 0, wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Related);
    } else {
        MakeColumn();
        const int sides = HasUIFlag(UIFlag::Indent) ? wxBOTTOM | wxLEFT : wxBOTTOM;
        m_pLabelSizer->Add(CreateTitleRow(m_nFlags), 0, sides, Spacing::Tight);
    }
}

void JPUIBase::MakeColumn()
{
    // The column is made once. From then on GetControlSizer returns it, so later widgets stack in
    // it.
    if (m_pLabelSizer) return;
    m_pLabelSizer = new wxBoxSizer(wxVERTICAL);
    GetSizer()->Add(m_pLabelSizer, 1);
}

wxSizer* JPUIBase::CreateTitleRow(int flags)
{
    m_pTitleRow = new wxBoxSizer(wxHORIZONTAL);
    m_pTitleRow->Add(CreateNameUI(flags), 0, wxALIGN_CENTER_VERTICAL);
    if (flags & UIFlag::Lock) AddLockIcons(m_pTitleRow);
    return m_pTitleRow;
}

wxStaticText* JPUIBase::CreateNameUI(int flags)
{
    m_pLabel = CreateStaticUI(this, GetLabelText(flags));
    if (flags & UIFlag::BoldLabel) m_pLabel->SetFont(m_pLabel->GetFont().Bold());
    return m_pLabel;
}

wxString JPUIBase::GetLabelText(int flags) const
{
    wxString text = flags & UIFlag::NoLabel ? String() : GetUIName();
    // A blank name gets no colon, and Last() below needs a text that is not empty.
    if ((flags & UIFlag::PlainLabel) || wxString(text).Trim().empty()) return text;
    // A name that already ends in such a mark, including the full-width colon and question mark,
    // stays as it is: "Size" becomes "Size:", but "Duplex?" does not change.
    if (!wxString(L",.:?\uFF1A\uFF1F").Contains(text.Last())) text += UILanguageManager::Localize(L":");
    // The length counts the added colon, so where that is one character, a name of 20 characters
    // already reaches the limit of 21. Half of the full width is then the space for each line.
    if ((flags & UIFlag::LabelInLine) && Session().GetUIConfig().m_bAlignedLayout &&
        text.length() >= kLongLabel)
        SetMultiLines(this, text, GetStringSize(text, this).x / 2, true);
    return text;
}

void JPUIBase::AlignLabels(const std::vector<JPUIBase*>& controls)
{
    std::vector<wxSizer*> rows;
    int widest = 0;
    for (const JPUIBase* control : controls) {
        if (!control || !control->m_pTitleRow || !control->HasUIFlag(UIFlag::LabelInLine)) continue;
        rows.push_back(control->m_pTitleRow);
        widest = std::max(widest, control->m_pTitleRow->GetMinSize().x);
    }
    // A second pass is needed because the widest row is known only after all are measured. Rows of
    // 80 and 120 both become 120, and so their widgets start at the same x.
    for (wxSizer* row : rows) {
        row->SetMinSize(widest, 0);
        row->GetContainingWindow()->InvalidateBestSize();
    }
}

JPUISession& JPUIBase::Session() const
{
    // Looked up by id on each call and dereferenced, so the session has to exist for as long as
    // the control is used.
    return *GetControlData(m_sessionId);
}

QZControlInfo& JPUIBase::Model() const
{
    return Session().GetModel();
}

bool JPUIBase::IsSimpleUI() const
{
    return Session().GetUIConfig().m_bSimpleUI;
}

bool JPUIBase::HasRadioControl() const
{
    const ControlKind kind = GetUIType();
    return kind == ControlKind::RadioButtons || kind == ControlKind::PageRange ||
           kind == ControlKind::ColorMode || kind == ControlKind::ClearInk;
}

bool JPUIBase::KeyToDisplayString(String& name) const
{
    // Without a name in the session, the keyword itself is localized, so the result is always
    // true.
    if (Session().KeyToDisplayString(m_strKey, name) < 0) name = UILanguageManager::Localize1(m_strKey);
    return true;
}

String JPUIBase::GetNewUIName() const
{
    String name = GetUIName();
    // Drops the colon that is only for the eye. A name that consists of a colon alone is kept.
    if (name.length() > 1 && name.Last() == ':') name.RemoveLast();
    return name;
}

void JPUIBase::SetNewUIName(const String& name, bool keepEmpty)
{
    // An empty name is ignored unless the caller insists; the rest then refreshes the label with
    // the old name.
    if (!name.empty() || keepEmpty) m_strName = name;
    if (m_pLabel) {
        // NoLabel is masked out, because a label that exists should show its text even if the flag
        // was set.
        m_pLabel->SetLabelText(GetLabelText(m_nFlags & ~UIFlag::NoLabel));
        m_pLabel->Show(!m_strName.empty());
    } else if (auto* box = dynamic_cast<wxCheckBox*>(GetUIHandle())) {
        box->SetLabelText(m_strName);
    }
    NameMainWidget();
    InvalidateBestSize();
    if (IsShownOnScreen()) LayoutParent(this);
}

void JPUIBase::SetMainWidget(wxWindow* widget)
{
    UIBase_X::SetMainWidget(widget);
    NameMainWidget();
}

void JPUIBase::AdoptWidget(wxWindow* widget)
{
    // Only the first widget is adopted; those added later do not replace it.
    if (!HasMainWidget()) SetMainWidget(widget);
}

void JPUIBase::NameMainWidget()
{
    if (!HasMainWidget() || m_strName.empty()) return;
    wxWindow* widget = GetUIHandle();
    // A check box and radio buttons say their own labels, and a name is spoken once: by the widget, or by the
    // panel for all its radio buttons.
    if (dynamic_cast<wxCheckBox*>(widget)) return;
    accessibility::SetName(dynamic_cast<wxRadioButton*>(widget) ? this : widget, GetNewUIName());
}

wxSizer* JPUIBase::GetControlSizer() const
{
    return m_pLabelSizer ? m_pLabelSizer : GetSizer();
}

void JPUIBase::AddControl(wxWindow* widget, int border)
{
    AdoptWidget(widget);
    // In a column the border separates the widget from what comes below, and in a row from what
    // stands at its right.
    GetControlSizer()->Add(widget, 0, m_pLabelSizer ? wxBOTTOM : wxRIGHT | wxALIGN_CENTER_VERTICAL, border);
}

void JPUIBase::AddSizer(wxSizer* sizer, int flag, int border)
{
    GetControlSizer()->Add(sizer, 0, UsableFlags(*GetControlSizer(), flag), border);
}

UIBase_X* JPUIBase::CreateButtonContainer(wxWindow* parent, int id, const String& label)
{
    return new JPUIBase(m_sessionId, parent, id, label);
}

bool JPUIBase::IsUpdating() const
{
    // An outer control that is being updated covers the controls nested in it. The walk ends
    // before the top-level window.
    for (const wxWindow* window = this; window && !window->IsTopLevel(); window = window->GetParent()) {
        const auto* control = dynamic_cast<const JPUIBase*>(window);
        if (control && control->m_bInternalUpdate) return true;
    }
    return false;
}

void JPUIBase::Reload()
{
    const auto updating = Updating();
    SetUIFromControl();
}

bool JPUIBase::KeepsRefusedInput() const
{
    return HoldsTextField(*this);
}

bool JPUIBase::SetUISetting(const wxString& key)
{
    String display;
    const bool known = OptionKeyToDisplayString(key, display);
    const auto updating = Updating();
    // The selection is attempted for an unknown key as well, with whatever text the translation
    // left; the result tells the caller about it.
    SetUISelection(display);
    return known;
}

bool JPUIBase::GetUISetting(wxString& key)
{
    const String text = GetUIText();
    SetUISelDuplicateNums(text);
    // The translation fills a String while the caller passes a wxString, hence the extra variable.
    // It is copied back even if the text was not known.
    String found;
    const bool known = DisplayStringToOptionKey(text, found);
    key = found;
    return known;
}

bool JPUIBase::DisplayStringToOptionKey(const String& display, String& key)
{
    // The plain control shows its option key unchanged. One that displays other texts has to
    // override this and its counterpart together, or reading back would not give the key that was
    // set.
    key = display;
    return true;
}

bool JPUIBase::OptionKeyToDisplayString(const String& key, String& display)
{
    display = key;
    return true;
}

void JPUIBase::EnableUI(bool enable)
{
    const auto updating = Updating();
    // A lock for the user outweighs the request, so a caller cannot enable a locked control.
    UIBase_X::EnableUI(enable && !IsLockedForUser());
    if (Session().GetUiType().customization) {
        // Comes after the normal enabling, which could otherwise switch the widgets of a hidden
        // control back on.
        if (!IsDMTUnSupported() && !GetControlShowHide()) EnableWidgets(false);
        UpdateUIShowHide();
    }
}

void JPUIBase::EnableWidgets(bool enable)
{
    // Switches the widgets and not the panel around them, since disabling a panel would disable
    // all its children too.
    if (HasMainWidget()) GetUIHandle()->Enable(enable);
    m_radios.Enable(enable);
}

bool JPUIBase::GetControlRange(long& min, long& max, int& step, int* precision) const
{
    // The pair serves as two texts, the minimum in the key and the maximum in the value: "1" and
    // "100" give 1 and 100. On failure the caller's limits stay untouched.
    KeyValue range;
    if (Model().GetControlRange(m_strKey, range, step, precision) < 0) return false;
    min = LeadingNumber(range.key);
    max = LeadingNumber(range.value);
    return true;
}
