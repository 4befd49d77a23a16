/*
 * Lets the user shift the image on the front and back of the sheet, by typing offsets or by
 * clicking arrows around a picture of the page. CreateSide builds a box for each side and records
 * its fields in m_offsets, together with the arrows, picture and range text that go with them.
 * ShowRanges and ApplyRules later walk m_offsets to refresh the range texts and to gray those
 * parts along with their field. An arrow changes the value through Nudge, which goes through the
 * field itself.
 */
#include "JPUIImageShift.h"

#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/jobproperties/ui/controls/numbers/JPUIUnitSize.h"
#include "jp/jobproperties/ui/controls/radios/JPUIRadioButton.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/widgets/displays/CNStaticBitmap.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"

#include <wx/statbox.h>
#include <wx/stattext.h>

namespace
{
using Arrow = JPUIBase::Arrow;

/// Inside its box it is labelled "X"; messages, summary and screen readers say "Front X".
class OffsetField : public JPUIUnitSize
{
public:
    OffsetField(long session, wxWindow* parent, const String& key, const String& side, const String& axis,
                int flags)
        : JPUIUnitSize(session, parent, key, axis, flags, wxHORIZONTAL, kPoint)
    {
        // Set after the base constructor has taken the bare axis as the label, so the longer name
        // does not replace it.
        m_strName = side + L" " + axis;
        accessibility::SetName(GetSpin(), m_strName);
        GetSpin()->SetRangeFormat(CNFloatSpinCtrl::kRangeFormat);
        // The spin's own range text is hidden because ShowRanges puts it in one label for the
        // whole side.
        GetSpin()->GetRangeControl()->Hide();
    }
};
}  // namespace

// ---------------------------------------------------------------------- Building

JPUIImageShift::JPUIImageShift(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys)
    : JPFeatureControls(session, parent, subGroup)
{
    // Comes first because WithLock, used for the check boxes and the offset fields, depends on the
    // outcome.
    ShareLock(Key::QZImageFlag);
    AddSwitchAndUnit(WithoutHidden(keys));

    const std::array<wxBoxSizer*, 2> columns = CreateSizers();
    const std::array<wxSizer*, 2> sides = {
        CreateSide(UILanguageManager::Localize(L"Front"), Key::QZImageFrontX, Key::QZImageFrontY),
        CreateSide(UILanguageManager::Localize(L"Back"), Key::QZImageBackX, Key::QZImageBackY)};
    // A side with both keywords hidden is null, and its column stays empty instead of the other
    // side moving over.
    for (const Column column : {kLeft, kRight})
        if (sides[column]) columns[column]->Add(sides[column], 0, wxLEFT, GetIndent());

    GetLayoutSizer()->AddSpacer(Spacing::Related);
    const String note =
        UILanguageManager::Localize(L"Note: Values entered may cause images to bleed off page.");
    m_note = UIText::CreateStaticUI(this, note);
    AddRow(m_note, GetIndent());
}

void JPUIImageShift::AddSwitchAndUnit(const Strings& keys)
{
    const auto has = [&](const String& key) { return Has(keys, key); };
    const int boxFlags = WithLock(UIFlag::CheckRow);
    if (has(Key::QZImageFlag)) AddRow(Add(new JPUICheckBox(m_sessionId, this, Key::QZImageFlag, boxFlags)));

    // Remembers where the next controls begin, so that LayoutUIs arranges the alignment and unit
    // but not the switch, which already has its row.
    const int first = static_cast<int>(GetUIs().size());
    if (has(Key::QZImageAlign)) Add(new JPUICheckBox(m_sessionId, this, Key::QZImageAlign, boxFlags));
    if (has(Key::QZImageUnit)) Add(new JPUIRadioButton(m_sessionId, this, Key::QZImageUnit, UIFlag::Row));
    LayoutUIs(first);
}

wxSizer* JPUIImageShift::CreateSide(const String& title, const String& keyX, const String& keyY)
{
    if (WithoutHidden({keyX, keyY}).empty()) return nullptr;
    auto* side = new wxStaticBoxSizer(wxVERTICAL, this, title);
    wxWindow* box = side->GetStaticBox();
    side->SetMinSize(Spacing::WidestChoice, 0);
    side->AddSpacer(Spacing::Related);

    // Positive X is to the right and positive Y is up, hence the signs of the steps.
    JPUIBase* up = CreateArrow(box, Arrow::Up, keyY, 1);
    JPUIBase* left = CreateArrow(box, Arrow::Left, keyX, -1);
    JPUIBase* right = CreateArrow(box, Arrow::Right, keyX, 1);
    JPUIBase* down = CreateArrow(box, Arrow::Down, keyY, -1);
    auto* page = new CNStaticBitmap(box, wxID_ANY, SharedBitmaps::GetCommonBitmap(CommonBitmap::ImageShift));
    accessibility::SetName(page, title);

    auto* row = new wxBoxSizer(wxHORIZONTAL);
    // The list names its element type because the arrows and the picture are of different classes,
    // from which no common type would be deduced.
    for (wxWindow* window : std::initializer_list<wxWindow*>{left, page, right})
        row->Add(window, 0, wxALIGN_CENTER_VERTICAL);
    side->Add(up, 0, wxALIGN_CENTER_HORIZONTAL);
    side->Add(row, 0, wxALIGN_CENTER_HORIZONTAL);
    side->Add(down, 0, wxALIGN_CENTER_HORIZONTAL | wxBOTTOM, Spacing::Controls);

    std::vector<JPUIBase*> fields;
    const auto addField = [&](const String& key, const String& axis, std::vector<wxWindow*> arrows) {
        // With no field to change, the arrows stay visible but disabled. They are not entered in
        // m_offsets, so ApplyRules does not enable them again, and Nudge can rely on finding a
        // field.
        if (Model().IsControlHidden(key)) {
            for (wxWindow* arrow : arrows)
                arrow->Disable();
            return;
        }
        m_offsets.push_back({CreateField(box, key, title, axis), std::move(arrows)});
        fields.push_back(m_offsets.back().field);
        side->Add(fields.back(), 0, wxALIGN_CENTER_HORIZONTAL | wxBOTTOM, Spacing::Related);
    };
    addField(keyX, L"X", {left, right});
    addField(keyY, L"Y", {up, down});
    JPUIBase::AlignLabels(fields);

    // The early return above ensures that at least one field was added, so back() belongs to this
    // side. It is Y, or X where Y is hidden, and the picture's state and the range text follow
    // that field.
    m_offsets.back().parts.push_back(page);
    m_offsets.back().range = UIText::CreateStaticUI(box, {});
    side->Add(m_offsets.back().range, 0, wxALIGN_CENTER_HORIZONTAL | wxBOTTOM, Spacing::Controls);
    return side;
}

JPUIBase* JPUIImageShift::CreateArrow(wxWindow* box, Arrow direction, const String& key, int step)
{
    auto* arrow = new JPUIBase(m_sessionId, box, direction);
    accessibility::SetName(arrow->GetUIHandle(),
                           box->GetLabel() + UILanguageManager::Localize(L": ") + arrow->GetUIName());
    // The capture copies the keyword, since the reference passed in may be gone by the time the
    // button is clicked.
    arrow->Bind(wxEVT_BUTTON, [=](wxCommandEvent&) { Nudge(key, step); });
    return arrow;
}

JPUIUnitSize* JPUIImageShift::CreateField(wxWindow* box, const String& key, const String& side,
                                          const String& axis)
{
    return Add(new OffsetField(m_sessionId, box, key, side, axis, WithLock(UIFlag::LabelInLine)));
}

// ---------------------------------------------------------------------- Changes

void JPUIImageShift::Nudge(const String& key, int step)
{
    auto* field = static_cast<JPUIUnitSize*>(GetUIBaseFromKeyword(key));
    CNFloatSpinCtrl& spin = *field->GetSpin();
    // The value is a whole number that counts in the finest stored decimals, while a click should
    // move the last decimal shown. With a precision of 3 and one decimal displayed, a step of 1
    // becomes 100 and -1 becomes -100; with equal precisions it stays as it is.
    for (int decimals = spin.GetDisplayPrecision(); decimals < spin.GetPrecision(); ++decimals)
        step *= 10;
    // The field reports this as it reports typing.
    spin.SetValue(spin.GetValue() + step);
}

void JPUIImageShift::SetUISettings()
{
    JPFeatureControls::SetUISettings();
    ShowRanges();
}

void JPUIImageShift::UpdateUIFromControl(const String& key, wxWindow* source)
{
    JPFeatureControls::UpdateUIFromControl(key, source);
    // The limits are expressed in the chosen unit, so their texts are renewed when it changes,
    // after the base class has handled the change.
    if (key == Key::QZImageUnit) ShowRanges();
}

void JPUIImageShift::ShowRanges()
{
    // One offset of a side carries the label; the other has a null range and is passed over.
    for (const Offset& offset : m_offsets)
        if (offset.range) offset.range->SetLabelText(offset.field->GetSpin()->GetRangeText());
    // The new texts may differ in width, so they have to be placed again.
    Layout();
}

// ---------------------------------------------------------------------- States

void JPUIImageShift::ApplyRules(JPUIBase& control)
{
    JPFeatureControls::ApplyRules(control);
    // A control that is no offset field matches nothing here and leaves the arrows and pictures
    // alone.
    for (const Offset& offset : m_offsets) {
        if (offset.field != &control) continue;
        // Read after the base class has applied the rules, so it is the new state. Both the
        // control and the field within it must be enabled; IsThisEnabled looks at the window's own
        // state and leaves out that of its parents.
        const bool enabled = control.IsThisEnabled() && control.GetUIHandle()->IsThisEnabled();
        for (wxWindow* part : offset.parts)
            part->Enable(enabled);
        if (offset.range) offset.range->Enable(enabled);
    }
    // Worked out anew for whichever control was passed: the note is gray once no offset can be
    // entered, also when there are no offsets at all. It needs m_note, which the constructor
    // creates last.
    m_note->Enable(AnyOf(m_offsets, [](const Offset& offset) { return offset.field->IsThisEnabled(); }));
}
