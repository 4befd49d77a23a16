/*
 * Lays out a group in rows of two columns and decides in which form each sub-group appears: as an
 * area with a class of its own, as a framed box, or as an ordinary folding area. Controls and
 * boxes both go through ArrangeInRows, which works on their sizes and returns rows of indices into
 * the list it was given. Boxes are not placed when they are made but wait in m_vBoxSizers until
 * the next header or the end of the sub-groups, so that neighbors can share a row. After each
 * update the lock icons and the finishing notice are brought in line with the model.
 */
#include "JPGroupControls.h"

#include "ControlFactory.h"
#include "FeatureSubGroups.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/panel/JPUIFinishSubset.h"
#include "jp/jobproperties/ui/framework/JPLockUI.h"
#include "jp/jobproperties/ui/framework/JPPanelHeader.h"
#include "jp/jobproperties/ui/widgets/FieldLook.h"

#include <wx/statbox.h>
#include <wx/stattext.h>

namespace
{
/// A check box stands on the line of its neighbor's field, not on that of the label above it.
int GetDrop(const UIBase_X& control, const UIBase_X& neighbor)
{
    const auto* box = dynamic_cast<const JPUIBase*>(&control);
    const auto* labelled = dynamic_cast<const JPUIBase*>(&neighbor);
    if (!box || box->GetUIType() != ControlKind::CheckBox || box->GetLabelWindow()) return 0;
    if (!labelled || !labelled->GetLabelWindow() || !labelled->GetUIHandle()) return 0;

    // Where the neighbor's field begins. With 20 for this, a field of 24 and a check box of 16,
    // the drop is 20 + (24 - 16) / 2 = 24, which centers the box on the field.
    const int title = labelled->GetLabelWindow()->GetContainingSizer()->GetMinSize().y + Spacing::Tight;
    // A neighbor higher than one field, such as a list, counts as one field, so the check box
    // lines up with its top and not with its middle.
    const int field = std::min(labelled->GetUIHandle()->GetEffectiveMinSize().y, kFieldHeight);
    const int height = box->GetEffectiveMinSize().y;
    // One with a picture is as high as the row.
    return height > title + field ? 0 : std::max(0, title + (field - height) / 2);
}
}  // namespace

JPUIBase* JPGroupControls::CreateUIBase(wxWindow* parent, const String& key, ControlType type, int flags)
{
    const ControlRequest request{*this, parent, key, type, flags};
    JPUIBase* control = CreateGenericControl(request);
    // The generic factory has the first say; the one for group controls is asked only about what
    // it does not make. The result is null if neither makes one.
    return control ? control : CreateGroupControl(request);
}

JPGroupControlBase* JPGroupControls::GetSubGroupControls(const KeyValue& subGroup)
{
    return new JPGroupControls(m_sessionId, this, subGroup);
}

void JPGroupControls::AddGroupControls()
{
    // The notice goes into the sizer before the base adds the controls, so it stands above them.
    // It starts hidden, and ShowNotice brings it up when the model asks for it.
    if (m_kvGroup.key == Key::FPFinishing && Model().GetMixedMediaInfo()) {
        m_pNotice = new JPUIFinishSubset(this);
        GetLayoutSizer()->Add(m_pNotice, 0, wxEXPAND | wxLEFT | wxRIGHT | wxBOTTOM, Spacing::Margin);
        m_pNotice->Hide();
    }
    JPGroupControlBase::AddGroupControls();
}

// ---------------------------------------------------------------------- Two columns

void JPGroupControls::LayoutUIs(int first)
{
    const std::vector<UIBase_X*> controls(GetUIs().begin() + first, GetUIs().end());
    std::vector<ControlCell> cells;
    // Two numberings meet here: cells and rows count from 0 within the new controls, while
    // GetReservedColumn wants the position in the whole list. With 5 controls already listed, cell
    // 0 is position 5.
    for (const UIBase_X* control : controls)
        cells.push_back({control->GetEffectiveMinSize(), GetReservedColumn(first++)});

    for (const ControlRow& row : ArrangeInRows(cells)) {
        const std::array<wxBoxSizer*, 2> columns = CreateSizers();
        // Only a row with a single control on each side is aligned. GetDrop is asked both ways
        // round, but at most one side moves, as the check box must have no label and its neighbor
        // must have one.
        const bool pair = row[kLeft].size() == 1 && row[kRight].size() == 1;
        for (const auto& [own, other] : {std::pair(kLeft, kRight), std::pair(kRight, kLeft)}) {
            if (pair) columns[own]->AddSpacer(GetDrop(*controls[row[own][0]], *controls[row[other][0]]));
            for (const size_t index : row[own])
                columns[own]->Add(controls[index], 0, wxBOTTOM, Spacing::Controls);
        }
    }
}

// ---------------------------------------------------------------------- Sub-groups

bool JPGroupControls::CreateSubGroupUI(const String& group, const KeyValue& subGroup)
{
    // The order decides: a sub-group with a class of its own never gets as far as the box flags,
    // and one with box flags gets no header to fold it.
    if (CreateFeatureSubGroup(*this, group, subGroup)) return true;

    const String boxFlags = Model().GetSubGroupBoxFlags(group, subGroup.key);
    if (!boxFlags.empty()) {
        CreateBoxGroup(group, subGroup, boxFlags);
        return false;
    }
    return JPGroupControlBase::CreateSubGroupUI(group, subGroup);
}

void JPGroupControls::CreateBoxGroup(const String& group, const KeyValue& subGroup, const String& boxFlags)
{
    Strings keys;
    Model().GetSubGroupControls(group, subGroup.key, keys);
    keys = WithoutHidden(keys);
    if (keys.empty()) return;

    const bool aligned = boxFlags.Contains(L"Align");
    JPUIConfig& config = Session().GetUIConfig();
    // Both settings are changed just for the length of this method, and the controls below are
    // made under them. The two objects need names, since unnamed ones would end at once.
    const ScopedFlag noIcons(config.m_bShowIcons, false);
    const ScopedFlag labelsInLine(config.m_bAlignedLayout, aligned);

    auto* box = new wxStaticBoxSizer(
        wxVERTICAL, this, wxControl::EscapeMnemonics(UILanguageManager::Localize1(subGroup.value)));
    // An empty strip that holds the box at least as wide as the widest drop-down and keeps the
    // first control off the title.
    box->Add(Spacing::WidestChoice, Spacing::Related);
    std::vector<JPUIBase*> controls;
    for (const String& key : keys) {
        // The control's parent is the static box, yet it is listed in this area, so updates reach
        // it like any other own control.
        JPUIBase* control = Add(GetControlUI(box->GetStaticBox(), key, UIFlag::Row));
        if (!control) continue;
        box->Add(control, 0, wxLEFT | wxRIGHT | wxBOTTOM, Spacing::Controls);
        controls.push_back(control);
    }
    if (aligned) JPUIBase::AlignLabels(controls);
    m_vBoxSizers.push_back(box);
}

void JPGroupControls::AddBoxGroupsToUI()
{
    // The edge of a box stands under the labels of the controls.
    const int indent = JPUIBase::GetIconColumnWidth();
    // Two in a row are made equally high, so their heights do not count.
    std::vector<ControlCell> cells;
    for (wxSizer* box : m_vBoxSizers)
        cells.push_back({wxSize(indent + box->GetMinSize().x, 0)});

    for (const ControlRow& row : ArrangeInRows(cells)) {
        const std::array<wxBoxSizer*, 2> columns = CreateSizers();
        // The cells were given no height, so boxes of different heights may share a row; this
        // evens them out.
        if (!row[kRight].empty()) SetSameHeight(m_vBoxSizers[row[kLeft][0]], m_vBoxSizers[row[kRight][0]]);
        for (const Column column : {kLeft, kRight})
            for (const size_t index : row[column])
                columns[column]->Add(m_vBoxSizers[index], 0, wxLEFT, indent);
        GetLayoutSizer()->AddSpacer(Spacing::Controls);
    }
    // This method runs before each header and once more at the end. Without the clearing, a sizer
    // would be added to the layout twice.
    m_vBoxSizers.clear();
}

// ---------------------------------------------------------------------- States

void JPGroupControls::CreateLockUI(JPPanelHeader* header, const String& key)
{
    m_pLockUI = new JPLockUI(m_sessionId, header, key, header->GetTitle());
    header->AddBehindTitle(m_pLockUI);
}

void JPGroupControls::UpdateLockHideIcon()
{
    if (m_pLockUI) m_pLockUI->DisplayIcons();
}

void JPGroupControls::UpdateUIs()
{
    JPGroupControlBase::UpdateUIs();
    UpdateLockHideIcon();
    ShowNotice();
}

void JPGroupControls::ShowNotice()
{
    // When the notice already is as the model asks, nothing happens, which spares a new layout on
    // each update. Otherwise the two differ, so flipping the present state gives the wanted one.
    if (!m_pNotice || m_pNotice->IsShown() == Model().IsMixedFinishEnabled(kSelectedJobs)) return;
    m_pNotice->Show(!m_pNotice->IsShown());
    DynamicLayout();
}
