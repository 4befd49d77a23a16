/*
 * Splits option keys such as "4ULH" into a page count for the drop-down and a page order for
 * picture buttons. ReadCombinations records which orders the model offers for each count.
 * DisplayStringToOptionKey puts count and order together again when a setting is written, and
 * SetUIFromControl takes a key apart to show it. If the driver lays out the pages there are no
 * order buttons, and m_pPageOrderButtons stays null.
 */
#include "JPUINUp.h"

#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/JPUIBitmapButtons.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

namespace
{
constexpr int kPageCounts[] = {1, 2, 4, 6, 9, 12, 16};
constexpr wchar_t kOnePage[] = L"1UP";

// The index here is the number of an order throughout: in the sets of m_orders, and for the
// buttons, which are created in the same sequence.
constexpr struct {
    const wchar_t* code;
    const wchar_t* name;
    CommonBitmap picture;
} kOrders[] = {
    {L"LH", Localizable(L"Left Horizontal"), CommonBitmap::NUpLeftHorizontal},
    {L"LV", Localizable(L"Left Vertical"), CommonBitmap::NUpLeftVertical},
    {L"RH", Localizable(L"Right Horizontal"), CommonBitmap::NUpRightHorizontal},
    {L"RV", Localizable(L"Right Vertical"), CommonBitmap::NUpRightVertical},
};
constexpr int kOrderCount = std::size(kOrders);

// Finds the order by the code within the key: "4ULH" gives 0, "4URV" gives 3. One page has no
// order and counts as 0; other keys without a code give wxNOT_FOUND.
int GetOrder(const String& key)
{
    for (int order = 0; order < kOrderCount; ++order)
        if (key.Contains(kOrders[order].code)) return order;
    return key == kOnePage ? 0 : wxNOT_FOUND;
}

bool DriverLaysOutPages(const QZControlInfo& model)
{
    return model.m_iBMVersion == kBookletMaker2 &&
           model.GetSpecialOption(Key::QZHandleNupInDriver).CompareNoCase(kTrue) == 0;
}
}  // namespace

JPUINUp::JPUINUp(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIComboBox(session, parent, keyword, UILanguageManager::Localize1(L"Pages per Sheet"), {},
                   flags | UIFlag::NoWidget)
{
    // The counts for the drop-down come from m_orders, so the combinations must be read first.
    ReadCombinations();
    Strings counts;
    for (const auto& offered : m_orders)
        counts.push_back(StrFmt::GetTxt(offered.first));
    if (IsUnknownSettingAllowed()) SetUnknownSetting(counts);
    AddCNComboBox(counts);
    if (!DriverLaysOutPages(Model())) CreatePageOrderButtons();
    KeyToDisplayString(m_strName);
}

void JPUINUp::ReadCombinations()
{
    Strings keys;
    Model().GetControlOptionKeys(m_strKey, keys);
    for (const String& key : keys) {
        const int count = LeadingInt(key);
        // The bare lookup creates an entry with an empty set: one page is offered, but has no
        // order to choose.
        if (count == 1)
            m_orders[count];
        else if (std::count(std::begin(kPageCounts), std::end(kPageCounts), count) &&
                 GetOrder(key) != wxNOT_FOUND)
            m_orders[count].insert(GetOrder(key));
    }
}

void JPUINUp::CreatePageOrderButtons()
{
    Strings names;
    std::vector<wxBitmap> pictures;
    for (const auto& order : kOrders) {
        names.push_back(UILanguageManager::Localize1(order.name));
        pictures.push_back(SharedBitmaps::GetCommonBitmap(order.picture));
    }
    m_pPageOrderButtons = new JPUIBitmapButtons(m_sessionId, this, L"PageOrder",
                                                UILanguageManager::Localize1(L"Page Order"), UIFlag::None);
    m_pPageOrderButtons->CreateButtons(names, pictures);
    m_pPageOrderButtons->SetButtonsToolTip(names);
    GetControlSizer()->AddSpacer(Spacing::Related);
    AddControl(m_pPageOrderButtons);
}

bool JPUINUp::DisplayStringToOptionKey(const String& display, String& key)
{
    const auto offered = m_orders.find(LeadingInt(display));
    if (offered == m_orders.end()) return JPUIComboBox::DisplayStringToOptionKey(display, key);
    const std::set<int>& orders = offered->second;
    // An empty set marks the single page, whose key has no order code.
    if (orders.empty()) {
        key = kOnePage;
        return true;
    }
    // The chosen order is kept if the count offers it, else the lowest offered one is taken. With
    // button 3 chosen and only 0 and 2 offered for 4 pages, the key is "4ULH". Without buttons the
    // search starts from order 0.
    const int chosen = m_pPageOrderButtons ? static_cast<int>(m_pPageOrderButtons->GetUISelection()) : 0;
    key =
        StrFmt::GetTxt(offered->first) + L"U" + kOrders[orders.count(chosen) ? chosen : *orders.begin()].code;
    return true;
}

// ---------------------------------------------------------------------- The model

bool JPUINUp::SetUIFromControl()
{
    String key;
    if (!GetControlSetting(key)) return false;
    const auto updating = Updating();
    // Before the count, so that the order already matches the key if the text is turned into a key
    // again.
    if (m_pPageOrderButtons) m_pPageOrderButtons->SetUISelection(long{GetOrder(key)});
    SetUISelection(IsUnknownSetting(key) ? GetUnknownSettingName() : String(StrFmt::GetTxt(LeadingInt(key))));
    UpdateUIShowHide();
    return true;
}

int JPUINUp::SetControlFromUI()
{
    const int result = JPUIComboBox::SetControlFromUI();
    // The order written may differ from the button that was chosen, so a successful write is
    // followed by a reload.
    if (result >= 0) Reload();
    return result;
}

// ---------------------------------------------------------------------- States

void JPUINUp::EnableUI(bool enable)
{
    JPUIComboBox::EnableUI(enable);
    UpdateUIShowHide();
}

void JPUINUp::UpdateUIShowHide()
{
    const bool shown = !IsHiddenInTool();
    GetComboBoxHandle()->Enable(shown && IsThisEnabled());
    if (!m_pPageOrderButtons) return;
    const auto offered = m_orders.find(LeadingInt(GetUIText()));
    // False for one page, whose set is empty, and for a text that is no offered count; all order
    // buttons are then disabled.
    const bool ordered = offered != m_orders.end() && !offered->second.empty();
    m_pPageOrderButtons->Enable(shown && ordered);
    // Each button is open only if the model offers its order with the current count.
    for (int order = 0; order < kOrderCount; ++order)
        m_pPageOrderButtons->EnableButton(order, ordered && offered->second.count(order) != 0);
}

void JPUINUp::OnButton(wxCommandEvent& event)
{
    JPUIComboBox::OnButton(event);
    // The pop-up around the control has done its work.
    if (IsSimpleUI()) SetParentEvent(wxEVT_COMMAND_DROPDOWN_CLOSED);
}
