/*
 * Lets the user choose, edit, add and delete watermarks beside a live preview. The model owns the
 * watermarks, and the setting QZ_WATERMARK holds the number of the chosen one. The buttons change
 * the model first, then have the options of the list rebuilt and the controls updated.
 * UpdateWatermarkUIs brings buttons and preview in line with the selection, whatever caused the
 * change. In the customization tool the list stands for the whole group and carries its lock.
 */
#include "JPStampingPanel.h"

#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/watermarks/JPDlgWatermark.h"
#include "jp/jobproperties/specialview/watermarks/JPWMPreview.h"

#include <wx/button.h>
#include <wx/statbox.h>

namespace
{
const wxSize kPreviewSize(Spacing::WidestChoice, 200);

bool IsTransparent(const QZControlInfo& model)
{
    return model.GetSetting(Key::QZ_WATERMARK_TRANSPARENT) == kTrue;
}
}  // namespace

JPGroupControlBase* JPStampingPanel::CreateControlUI()
{
    Strings ownKeys;
    Session().GetModel().GetGroupControls(GetGroup().key, ownKeys, true);
    // A group without the watermark list needs no preview or buttons and gets the ordinary
    // controls.
    if (!Has(ownKeys, Key::QZ_WATERMARK)) return JPGroupPanel::CreateControlUI();
    return new JPStampingControls(m_sessionId, this, GetGroup());
}

// ---------------------------------------------------------------------- Building

JPStampingControls::JPStampingControls(long session, wxWindow* parent, const KeyValue& group)
    : JPFeatureControls(session, parent, group)
{
}

JPStampingControls::JPStampingControls(long session, wxWindow* parent, const KeyValue& subGroup,
                                       const Strings& keys)
    : JPStampingControls(session, parent, subGroup)
{
    // Virtual calls in a constructor do not reach a derived class; the qualified name makes plain
    // which version runs.
    JPStampingControls::AddControls(keys);
}

void JPStampingControls::AddControls(const Strings& keys)
{
    const Strings shown = WithoutHidden(keys);
    // The customization tool locks all of them at once, in the header.
    const bool lockInHeader = Session().GetUiType().customization && m_kvGroup.key == Key::FPWatermark;
    if (Has(shown, Key::QZ_WATERMARK))
        m_pList = AddUI(Key::QZ_WATERMARK, lockInHeader ? UIFlag::Icon : UIFlag::Row);
    // Without the list there is nothing to preview, so all keys become plain controls. m_pPreview
    // is then not created, which is why UpdateWatermarkUIs tests it.
    if (!m_pList) return JPFeatureControls::AddControls(keys);

    const auto columns = CreateSizers();
    columns[kLeft]->Add(m_pList, 0, wxBOTTOM, Spacing::Related);
    columns[kLeft]->Add(CreateWatermarkButtons(), 0, wxLEFT, GetIndent());
    columns[kLeft]->AddSpacer(Spacing::Controls);
    // What is left after the list was built goes into the box of options; without any there is no
    // empty box.
    if (const Strings options = WithoutBuilt(shown); !options.empty())
        columns[kLeft]->Add(CreateOptions(options), 0, wxLEFT, GetIndent());
    m_pPreview = new JPWMPreview(Model(), this, kPreviewSize, false);
    columns[kRight]->Add(m_pPreview, 0, wxLEFT, GetIndent());
    GetLayoutSizer()->AddSpacer(Spacing::Controls);
}

wxSizer* JPStampingControls::CreateWatermarkButtons()
{
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    const auto add = [&](const wxString& label, void (JPStampingControls::*action)()) {
        auto* button = new wxButton(this, wxID_ANY, label, wxDefaultPosition, wxDefaultSize, wxBU_EXACTFIT);
        button->Bind(wxEVT_BUTTON, [this, action](wxCommandEvent&) { (this->*action)(); });
        button->SetMinSize(button->GetBestSize() + wxSize(2 * Spacing::Controls, 0));
        row->Add(button, 0, wxRIGHT, Spacing::Related);
        return button;
    };
    m_pEdit = add(UILanguageManager::Localize1(L"&Edit") + L"...", &JPStampingControls::EditWatermark);
    m_pNew = add(UILanguageManager::Localize1(L"&New") + L"...", &JPStampingControls::AddWatermark);
    m_pDelete = add(UILanguageManager::Localize1(L"De&lete"), &JPStampingControls::DeleteWatermark);
    return row;
}

wxSizer* JPStampingControls::CreateOptions(const Strings& keys)
{
    JPUIConfig& config = Session().GetUIConfig();
    // Icons are off while the options are created, and the flag gets its old value back when the
    // method returns.
    const ScopedFlag noIcons(config.m_bShowIcons, false);
    auto* box = new wxStaticBoxSizer(wxVERTICAL, this, UILanguageManager::Localize(L"Print Watermarks"));
    box->SetMinSize(Spacing::WidestChoice, 0);
    box->AddSpacer(Spacing::Related);
    // In the customization tool the options get no lock of their own, since the one of the list
    // covers them.
    const int flags =
        Session().GetUiType().customization ? UIFlag::CheckRow & ~UIFlag::Lock : UIFlag::CheckRow;
    for (const String& key : keys)
        if (JPUIBase* control = Add(GetControlUI(box->GetStaticBox(), key, flags)))
            box->Add(control, 0, wxLEFT | wxRIGHT | wxBOTTOM, Spacing::Related);
    return box;
}

// ---------------------------------------------------------------------- Showing

int JPStampingControls::GetWatermarkSelection() const
{
    const int number = LeadingInt(Model().GetSetting(Key::QZ_WATERMARK));
    // A setting whose number has no watermark, for example after a deletion, gives 0, which stands
    // for no selection.
    return Model().GetWatermark(number) ? number : 0;
}

void JPStampingControls::UpdateWatermarkUIs()
{
    if (!m_pPreview) return;
    QZWatermark* watermark = Model().GetWatermark(GetWatermarkSelection());
    // Both must be enabled, the control and the widget within it, because ApplyRules may disable
    // just the inner one.
    const bool editable = m_pList->IsThisEnabled() && m_pList->GetUIHandle()->IsThisEnabled();
    m_pNew->Enable(editable);
    m_pEdit->Enable(editable && watermark);
    m_pDelete->Enable(editable && watermark);
    // Left empty when editing is not allowed, so that the preview has nothing to call. Otherwise a
    // drag is reported as a change of the watermark setting.
    std::function<void()> onDrag;
    if (editable) onDrag = [this] { Session().GetMainUI().SettingChanged({Key::QZ_WATERMARK}); };
    m_pPreview->SetWatermark(watermark, onDrag);
}

void JPStampingControls::UpdateUI(UIBase_X* changed, bool)
{
    if (changed == m_pList) UpdateWatermarkUIs();
}

void JPStampingControls::UpdateUIFromControl(const String& key, wxWindow* source)
{
    JPFeatureControls::UpdateUIFromControl(key, source);
    // The size of the paper comes from several settings.
    UpdateWatermarkUIs();
}

// The customization tool shows the settings but does not let them be changed here: the list loses
// just its inner widget, so its lock still works, and the other controls are disabled whole.
// Outside the tool the usual rules apply. The buttons follow the list, so they are updated after
// it.
void JPStampingControls::ApplyRules(JPUIBase& control)
{
    // On a page of its own the list carries the lock, which must stay within reach.
    if (Session().GetUiType().customization && &control == m_pList && m_pList->HasUIFlag(UIFlag::Lock))
        m_pList->GetUIHandle()->Disable();
    else if (Session().GetUiType().customization)
        EnableUI(&control, false);
    else
        JPFeatureControls::ApplyRules(control);
    if (&control == m_pList) UpdateWatermarkUIs();
}

bool JPStampingControls::StandsForAll(const String& key) const
{
    return Session().GetUiType().customization && key == Key::QZ_WATERMARK;
}

// ---------------------------------------------------------------------- The buttons

bool JPStampingControls::RunEditor(QZWatermark& watermark, const String& title)
{
    JPDlgWatermark editor(Session(), wxGetTopLevelParent(this), watermark, title);
    if (editor.ShowModal() != wxID_OK) return false;
    watermark.Copy(&editor.GetWatermark());
    return true;
}

void JPStampingControls::ShowChangedList()
{
    // The list has to read its options again before the controls are updated, or it would go on
    // showing the old names.
    Session().GetMainUI().ResetUIOptions(Key::QZ_WATERMARK);
    UpdateControls({Key::QZ_WATERMARK}, true);
}

void JPStampingControls::AddWatermark()
{
    // Owned here until the dialog ends with OK, so a cancelled watermark is deleted on return.
    // After that, release() hands it to the model.
    std::unique_ptr<QZWatermark> watermark(Model().GetNewWatermark());
    if (!watermark) return;
    watermark->m_transparent = IsTransparent(Model());
    watermark->m_specialToner = Session().IsHighGlossClearInstalled();
    if (!RunEditor(*watermark, UILanguageManager::Localize1(L"Add Watermark"))) return;

    Model().AddWatermark(watermark.release());
    Session().GetMainUI().ResetUIOptions(Key::QZ_WATERMARK);
    Strings numbers;
    Model().GetControlOptionKeys(Key::QZ_WATERMARK, numbers);
    // The new watermark has the last key in the list, and this selects it. The keys must be read
    // after AddWatermark, or the last one would be an older watermark.
    SetControlSetting(m_pList, numbers.back());
    UpdateControls({Key::QZ_WATERMARK}, false);
}

void JPStampingControls::EditWatermark()
{
    const int number = GetWatermarkSelection();
    QZWatermark* watermark = Model().GetWatermark(number);
    // The dialog's result goes straight into the model's own object; EditWatermark then tells the
    // model which number has changed.
    if (!watermark || !RunEditor(*watermark, UILanguageManager::Localize1(L"Edit Watermark"))) return;
    Model().EditWatermark(number);
    ShowChangedList();
}

void JPStampingControls::DeleteWatermark()
{
    const int number = GetWatermarkSelection();
    const QZWatermark* watermark = Model().GetWatermark(number);
    // The question shows the watermark's text, and any answer but Yes keeps it.
    if (!watermark || ShowMessage(this, watermark->m_text, UILanguageManager::Localize(L"Delete Watermark"),
                                  wxYES_NO | wxICON_WARNING) != wxYES)
        return;
    // The preview was given a pointer to this watermark and must let go of it before the model
    // deletes it.
    m_pPreview->SetWatermark(nullptr, {});
    // The button is about to be disabled.
    m_pList->GetUIHandle()->SetFocus();
    Model().DeleteWatermark(number);
    ShowChangedList();
}
