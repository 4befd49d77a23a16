/*
 * Shows one tab record as a row of fields beside a drawn sheet edge, and reports the user's
 * changes. SetSettings fills the row, with m_updating set so that the filling is not reported as a
 * change. Place and text are read back from the fields by GetSettings, while the look lives in
 * m_attributes, which the choices update before they report. The table kAttributes ties the
 * choices to members of the attributes, so its order, that of the enum and that of the entries
 * belong together.
 */
#include "UITabText.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/ScopedFlag.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/framework/Spacing.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "jp/jobproperties/ui/widgets/fields/CNTextCtrl.h"

#include <wx/checkbox.h>
#include <wx/dcclient.h>
#include <wx/sizer.h>
#include <wx/statbmp.h>
#include <wx/stattext.h>

namespace
{
constexpr int kPageWidth = 50;
constexpr int kLongestText = 255;
constexpr int kChoiceWidth = 110;
/// Between the text and the look: the edge of the sheet with its tab.
constexpr int kTabWidth = 24;
constexpr int kTabHeight = 26;
constexpr int kTabDepth = 12;

constexpr int kFirstPreview = 10150;
constexpr int kRotations = 3;
constexpr int kAlignments = 3;

/// An attribute is a text, or the index of a choice.
struct AttributeRow {
    // One of the two member pointers is set; a null text means that the index of the choice is
    // stored.
    const wchar_t* keyword;
    String VYX_TEXT_ATTRIBUTES::*text;
    int VYX_TEXT_ATTRIBUTES::*number;
};
// In the order of TabTextChoices::Attribute, by which names, entries and choices are indexed too.
constexpr AttributeRow kAttributes[TabTextChoices::kAttributeCount] = {
    {Key::Font, &VYX_TEXT_ATTRIBUTES::m_font, nullptr},
    {Key::Fontsize, &VYX_TEXT_ATTRIBUTES::m_fontSize, nullptr},
    {Key::Color, nullptr, &VYX_TEXT_ATTRIBUTES::m_color},
    {Key::Rotation, nullptr, &VYX_TEXT_ATTRIBUTES::m_rotation},
    {Key::Align, nullptr, &VYX_TEXT_ATTRIBUTES::m_alignment},
};

/// A tab may have a font that the server lacks: it stands behind the others.
void SelectText(CNChoice& choice, int entries, const wxString& text)
{
    // The row is reused, so what an earlier tab added goes first; otherwise foreign fonts would
    // pile up in the choice.
    while (choice.GetCount() > entries)
        choice.Delete(entries);
    if (!text.empty() && choice.FindString(text) < 0) choice.Append(text);
    choice.SetStringSelection(text);
}
}  // namespace

TabTextChoices::TabTextChoices(const JPUISession& session, const Strings& fonts, const Strings& fontSizes)
    : isColorDevice(session.GetModel().m_bColorDevice)
{
    for (int attribute = 0; attribute < kAttributeCount; ++attribute) {
        String name;
        session.KeyToDisplayString(kAttributes[attribute].keyword, name);
        names[attribute] = name;
    }
    const auto localize = [](std::initializer_list<const wchar_t*> texts) {
        Strings localized;
        for (const wchar_t* text : texts)
            localized.push_back(UILanguageManager::Localize1(text));
        return localized;
    };
    entries[Font] = fonts;
    entries[Size] = fontSizes;
    // The order counts: for color, rotation and alignment the record stores the index, so rotation
    // 0 is 270° and 2 is 0°. ShowPreview derives the picture from the same indices.
    entries[Color] =
        localize({Localizable(L"Black"), Localizable(L"Red"), Localizable(L"Green"), Localizable(L"Blue")});
    entries[Rotation] = {L"270°", L"90°", L"0°"};
    entries[Alignment] = localize({Localizable(L"Left"), Localizable(L"Center"), Localizable(L"Right")});
}

UITabText::UITabText(wxWindow* parent, const TabTextChoices& choices, std::function<void(Change)> changed)
    : wxPanel(parent, wxID_ANY, wxDefaultPosition, wxDefaultSize, wxTAB_TRAVERSAL | wxFULL_REPAINT_ON_RESIZE),
      m_changed(std::move(changed))
{
    m_page = new CNTextCtrl(this, wxID_ANY, wxDefaultPosition, wxSize(kPageWidth, -1));
    CNTextCtrl::SetNumValidator(m_page, {});
    accessibility::SetName(m_page, UILanguageManager::Localize(L"Page"));
    m_before = new wxCheckBox(this, wxID_ANY, UILanguageManager::Localize1(L"Before"));
    m_text = new CNTextCtrl(this, wxID_ANY, wxDefaultPosition, wxDefaultSize, wxTE_MULTILINE);
    m_text->m_bMultiLine = true;
    m_text->SetMaxLength(kLongestText);
    m_text->SetToolTip(CNTextCtrl::GetCharAllowedTip(kLongestText, 0));
    accessibility::SetName(m_text, UILanguageManager::Localize1(L"Tab Text"));
    CreateAttributes(choices);

    auto* place = new wxBoxSizer(wxVERTICAL);
    place->Add(m_page);
    place->Add(m_before, 0, wxTOP, Spacing::Related);
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    // SetColumnWidths looks this sizer up as the first item of the row.
    row->Add(place, 0, wxLEFT | wxTOP, Spacing::Related);
    row->Add(m_text, 0, wxEXPAND | wxTOP | wxBOTTOM, Spacing::Related);
    // The labels of the attributes begin where the heading does.
    row->AddSpacer(kTabWidth + Spacing::Related);
    // With its space kept, a row has the same least width whether or not its look is shown;
    // JPUITabText::AlignRows relies on that.
    row->Add(m_look, 0, wxTOP | wxBOTTOM | wxRESERVE_SPACE_EVEN_IF_HIDDEN, Spacing::Tight);
    SetSizer(row);

    Bind(wxEVT_PAINT, &UITabText::OnPaint, this);
    const auto report = [this](Change change) {
        return [this, change](wxCommandEvent&) {
            // An event during the filling would make the owner copy half-filled fields into the
            // record, such as the new page with the old text.
            if (!m_updating) m_changed(change);
        };
    };
    m_page->Bind(wxEVT_TEXT, report(Change::Place));
    m_before->Bind(wxEVT_CHECKBOX, report(Change::Place));
    m_text->Bind(wxEVT_TEXT, report(Change::Text));
}

void UITabText::CreateAttributes(const TabTextChoices& choices)
{
    m_look = new wxPanel(this, wxID_ANY, wxDefaultPosition, wxDefaultSize, wxTAB_TRAVERSAL);
    auto* grid = new wxFlexGridSizer(2, Spacing::Tight, Spacing::Related);
    for (int attribute = 0; attribute < TabTextChoices::kAttributeCount; ++attribute) {
        grid->Add(new wxStaticText(m_look, wxID_ANY, choices.names[attribute]), 0, wxALIGN_CENTER_VERTICAL);
        auto* choice = new CNChoice(m_look, wxID_ANY, wxDefaultPosition, wxSize(kChoiceWidth, -1));
        for (const String& entry : choices.entries[attribute])
            choice->Append(wxControl::EscapeMnemonics(entry));
        accessibility::SetName(choice, choices.names[attribute]);
        choice->Bind(wxEVT_CHOICE, [this, choice, attribute](wxCommandEvent&) {
            // m_attributes changes before the report, because the listener fetches it through
            // GetAttributes.
            const AttributeRow& row = kAttributes[attribute];
            if (row.text)
                m_attributes.*row.text = choice->GetStringSelection();
            else
                m_attributes.*row.number = choice->GetSelection();
            ShowPreview();
            m_changed(Change::Attributes);
        });
        grid->Add(choice);
        m_choices[attribute] = choice;
        // Counted before a tab can add a font of its own, so SelectText knows where the foreign
        // entries begin.
        m_ownEntries[attribute] = choice->GetCount();
    }
    // Without a color device the tab's color stays in m_attributes, and GetFields leaves the
    // disabled choice out.
    m_choices[TabTextChoices::Color]->Enable(choices.isColorDevice);

    m_preview = new wxStaticBitmap(m_look, wxID_ANY, SharedBitmaps::LoadJPBitmap(kFirstPreview));
    auto* look = new wxBoxSizer(wxHORIZONTAL);
    look->Add(grid);
    look->Add(m_preview, 0, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Related);
    m_look->SetSizer(look);
}

// ---------------------------------------------------------------------- The record

void UITabText::SetSettings(const TabRecords::Record& record, bool showAttributes)
{
    const ScopedFlag updating(m_updating);
    // A field that shows the text already keeps its caret.
    for (const auto& [field, text] : {std::pair(m_page, record.m_page), std::pair(m_text, record.m_text)})
        if (field->GetValue() != text) field->ChangeValue(text);
    m_before->SetValue(record.m_before);
    // Taken over even if the look is hidden, so that GetAttributes fits the record on show.
    m_attributes = record.m_attributes;
    m_look->Show(showAttributes);
    if (showAttributes) ShowAttributes();
    SetPosition(record.m_position);
}

void UITabText::ShowAttributes()
{
    for (int attribute = 0; attribute < TabTextChoices::kAttributeCount; ++attribute) {
        const AttributeRow& row = kAttributes[attribute];
        CNChoice& choice = *m_choices[attribute];
        if (row.text)
            SelectText(choice, m_ownEntries[attribute], m_attributes.*row.text);
        else
            choice.SetSelection(m_attributes.*row.number);
    }
    ShowPreview();
}

/// A job may have values that no choice stands for.
void UITabText::ShowPreview()
{
    const int rotation = m_attributes.m_rotation;
    const int alignment = m_attributes.m_alignment;
    // Outside these ranges the sum would name the picture of another combination: rotation 0 with
    // alignment 3 gives 10153, as does rotation 1 with alignment 0.
    const bool known = rotation >= 0 && rotation < kRotations && alignment >= 0 && alignment < kAlignments;
    m_preview->Show(known);
    if (known)
        m_preview->SetBitmap(SharedBitmaps::LoadJPBitmap(kFirstPreview + rotation * kAlignments + alignment));
}

// Position, look and former values of the record stay untouched.
void UITabText::GetSettings(TabRecords::Record& record) const
{
    record.m_page = m_page->GetValue();
    record.m_before = m_before->GetValue();
    record.m_text = m_text->GetValue();
}

void UITabText::SetPosition(int position)
{
    m_position = position;
    // The drawn number alone tells the rows apart.
    accessibility::SetName(this, UILanguageManager::Localize(L"Tab") + L" " + std::to_wstring(position));
    // The number is painted in OnPaint, not held by a control, so the row has to be drawn again.
    Refresh();
}

// Text and look stay open to changes; GetFields drops disabled fields, so the Tab key passes over
// them.
void UITabText::EnablePage(bool enable)
{
    m_page->Enable(enable);
    m_before->Enable(enable);
}

// ---------------------------------------------------------------------- Layout and drawing

void UITabText::SetColumnWidths(int page, int text)
{
    // A sizer's item forgets what is not set in the sizer itself.
    GetSizer()->GetItem(size_t{0})->GetSizer()->SetMinSize(page - Spacing::Related, -1);
    // The sheet's tab is drawn in the last 24 pixels of the text column, so a column of 100 leaves
    // 76 for the field.
    m_text->SetMinSize(wxSize(text - kTabWidth, -1));
    Layout();
    // The drawing follows the right edge of the text field, which Layout may have moved.
    Refresh();
}

std::vector<wxWindow*> UITabText::GetFields() const
{
    std::vector<wxWindow*> fields = {m_page, m_before, m_text};
    fields.insert(fields.end(), m_choices.begin(), m_choices.end());
    // IsShownOnScreen looks at the parents too: when m_look is hidden, the choices in it still
    // count as shown by themselves.
    fields.erase(std::remove_if(
                     fields.begin(), fields.end(),
                     [](const wxWindow* field) { return !field->IsEnabled() || !field->IsShownOnScreen(); }),
                 fields.end());
    return fields;
}

/// The bottom and the right edge of the sheet, whose tab carries the number of its position.
void UITabText::OnPaint(wxPaintEvent&)
{
    wxPaintDC dc(this);
    // With a text field that ends at 200 and a row 71 high, right is 222, edge 210, bottom 68 and
    // top 21, so the tab reaches from 21 down to 47.
    const int right = m_text->GetRect().GetRight() + kTabWidth - 2;
    const int edge = right - kTabDepth;
    const int bottom = GetSize().y - 3;
    const int top = (bottom - kTabHeight) / 2;
    dc.SetPen(wxPen(*wxBLUE, 2));
    // One open line: along the bottom, up to the tab, around it and on to the top of the row.
    const wxPoint outline[] = {
        {0, bottom}, {edge, bottom}, {edge, top + kTabHeight}, {right, top + kTabHeight}, {right, top},
        {edge, top}, {edge, 0}};
    dc.DrawLines(std::size(outline), outline);

    // The extent below is measured in this font, so it has to be set first.
    dc.SetFont(GetFont().Bold());
    const wxString number = std::to_wstring(m_position);
    // This is the extent of the level text; once turned, x runs downwards and y across. With the
    // tab from 210 to 222 and from 21 to 47, a number of 8 by 16 starts at 224 and 30. It covers
    // 208 to 224 and 30 to 38, which puts its middle at 216 and 34, that of the tab.
    const wxSize size = dc.GetTextExtent(number);
    // Turned by 270 degrees, a text extends to the left and downwards.
    dc.DrawRotatedText(number, (edge + right + size.y) / 2, top + (kTabHeight - size.x) / 2, 270);
}
