/*
 * Builds a notebook with three pages of color settings and fills them from what the editor offers.
 * The constructor creates the pages first, because SetColorContents then refreshes the registered
 * controls, and ShowSettings and ShowOpeningPage work on them afterwards. Controls are made
 * through the inherited m_controls, which ties them to the editor by key, so this code mainly
 * decides where they stand. AddList and AddCheckBox leave out a setting that is not offered, while
 * AddSource makes its controls without asking.
 */
#include "AdvancedEditDlg.h"

#include "ColorManagementDialogs.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/drawing/UIText.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/framework/Spacing.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/checkbox.h>
#include <wx/intl.h>
#include <wx/notebook.h>
#include <wx/sizer.h>
#include <wx/statbmp.h>
#include <wx/statline.h>
#include <wx/stattext.h>

namespace
{
constexpr int kPageWidth = 560;
constexpr int kDescriptionLines = 6;
// Side borders of a section's column, and the border on all four sides of the output page's
// column, which has no heading.
constexpr int kIndent = 36;

struct Heading {
    const char* picture;
    wxString title;
};

/// A line of headings over an indented column, which is returned.
wxSizer* AddSection(wxWindow* page, const std::vector<Heading>& headings)
{
    // The page must already have its sizer, which CreatePage sets. A separating line is drawn only
    // when something stands above, so the first section gets none.
    wxSizer* whole = page->GetSizer();
    if (!whole->IsEmpty())
        whole->Add(new wxStaticLine(page), 0, wxEXPAND | wxLEFT | wxRIGHT | wxTOP, Spacing::Controls);
    auto* line = new wxBoxSizer(wxHORIZONTAL);
    for (const Heading& heading : headings) {
        line->Add(new wxStaticBitmap(page, wxID_ANY, SharedBitmaps::GetColorBitmap(heading.picture)), 0,
                  wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Related);
        wxStaticText* title = UIText::CreateStaticUI(page, heading.title);
        title->SetFont(VYXFont_DefaultBold());
        line->Add(title, 0, wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Margin);
    }
    // The column is still empty when it joins the page's sizer, which then owns it. Callers fill
    // it afterwards, and the later layout takes in what they add.
    auto* column = new wxBoxSizer(wxVERTICAL);
    whole->Add(line, 0, wxLEFT | wxTOP, Spacing::Controls);
    whole->Add(column, 0, wxEXPAND | wxLEFT | wxRIGHT, kIndent);
    return column;
}

wxWindow* CreatePage(wxNotebook* pages)
{
    // The notebook has to be the parent, since wxNotebook::AddPage expects a child of its own.
    auto* page = new wxPanel(pages);
    page->SetSizer(new wxBoxSizer(wxVERTICAL));
    return page;
}
}  // namespace

AdvancedEditDlg::AdvancedEditDlg(wxWindow* parent, ColorEditor& editor)
    : ColorDialog(parent, _("Advanced Edit"), editor)
{
    auto* pages = m_pPages = new wxNotebook(this, wxID_ANY);
    accessibility::SetName(pages, GetTitle());
    // One offered gray setting is enough for the longer tab title. The doubled ampersand in that
    // title stands for a single visible one, as a lone ampersand would mark a shortcut letter.
    const bool hasGray = editor.IsOffered(CCK_KONLY_GRAY_RGB) || editor.IsOffered(CCK_KONLY_GRAY_CMYK);
    pages->AddPage(CreateColorInputPage(pages), _("Color Input"));
    pages->AddPage(CreateGrayAndBlackPage(pages),
                   hasGray ? _("Gray && Black Processing") : _("Black Processing"));
    pages->AddPage(CreateOutputPage(pages), _("Output"));

    auto* contents = new wxBoxSizer(wxVERTICAL);
    contents->Add(pages, 1, wxEXPAND);
    // Needs the finished pages, because it refreshes the registered controls. It also creates the
    // description box, which ShowSettings may write to, so it has to come before that call.
    SetColorContents(contents, kPageWidth, kDescriptionLines);
    ShowSettings();
    // During construction a virtual call reaches no further than this class, and the qualified
    // name makes that plain.
    AdvancedEditDlg::ShowOpeningPage();
}

AdvancedEditDlg::~AdvancedEditDlg()
{
    // The notebook still exists here, since child windows are destroyed later by the base class
    // destructors.
    accessibility::HideTabs(m_pPages);
}

void AdvancedEditDlg::ShowSettings()
{
    // The base call refreshes the description of the focused control. Then the label of the
    // embedded CMYK box follows its state: only a checked box gets the longer text with the Lab
    // note, and both the unchecked and the undetermined state get the shorter one.
    ColorDialog::ShowSettings();
    if (!m_pEmbeddedCMYK) return;
    m_pEmbeddedCMYK->SetLabel(m_editor.GetState(CCK_EMBEDDED_CMYK) == wxCHK_CHECKED
                                  ? _("Use embedded profile when present (Converted to Lab)")
                                  : _("Use embedded profile when present"));
}

void AdvancedEditDlg::ShowOpeningPage()
{
    // The first page is the fallback when no control belongs to the focus key. ChangeSelection
    // sends no page events, unlike SetSelection.
    m_pPages->ChangeSelection(0);
    wxWindow* control = m_controls.Find(m_editor.GetFocusKey());
    if (!control) return;
    // The page that holds the control is brought to the front before SetFocus, since a control on
    // a hidden page cannot properly take the focus. Getting the focus also makes the dialog
    // describe that setting.
    for (size_t i = 0; i < m_pPages->GetPageCount(); ++i)
        if (m_pPages->GetPage(i)->IsDescendant(control)) m_pPages->ChangeSelection(i);
    control->SetFocus();
}

void AdvancedEditDlg::AddList(wxWindow* page, wxSizer* column, COLORCONTROLKEYS key, const wxString& label,
                              wxOrientation orientation)
{
    // Leaving before the label and the sizer are made is what keeps a missing setting from taking
    // up space.
    if (!m_editor.IsOffered(key)) return;
    const bool inRow = orientation == wxHORIZONTAL;
    auto* both = new wxBoxSizer(orientation);
    // The label is registered under the same key as the list, so the pointer over either one finds
    // the same setting. In a row the list takes the remaining width through its proportion of 1;
    // below the label it gets the full width through wxEXPAND.
    both->Add(m_controls.AddLabel(page, key, label), 0, inRow ? wxALIGN_CENTER_VERTICAL | wxRIGHT : wxBOTTOM,
              inRow ? Spacing::Related : Spacing::Tight);
    both->Add(m_controls.AddList(page, key, label), inRow ? 1 : 0, wxEXPAND);
    column->Add(both, 0, wxEXPAND | wxTOP, Spacing::Related);
}

wxCheckBox* AdvancedEditDlg::AddCheckBox(wxWindow* page, wxSizer* column, COLORCONTROLKEYS key,
                                         const wxString& label)
{
    // A caller that keeps the result must allow for null, as AddCMYKSettings does.
    if (!m_editor.IsOffered(key)) return nullptr;
    wxCheckBox* box = m_controls.AddCheckBox(page, key, label);
    column->Add(box, 0, wxTOP, Spacing::Related);
    return box;
}

void AdvancedEditDlg::AddSource(wxWindow* page, wxSizer* column, COLORCONTROLKEYS source,
                                const wxString& name)
{
    // The choice and the list share one key. Pressing a radio button switches that key between
    // sources and device links in the editor, and the refresh that follows refills this list.
    // Where the container offers no device links, the choice shrinks to a plain caption.
    column->Add(m_controls.AddSourceChoice(page, source), 0, wxTOP, Spacing::Related);
    column->Add(m_controls.AddList(page, source, name), 0, wxEXPAND | wxTOP, Spacing::Related);
}

void AdvancedEditDlg::AddCMYKSettings(wxWindow* page, wxSizer* column)
{
    AddSource(page, column, CCK_SIMULATION, _("CMYK source profile:"));
    // Made with the longer of its two labels.
    m_pEmbeddedCMYK = AddCheckBox(page, column, CCK_EMBEDDED_CMYK,
                                  _("Use embedded profile when present (Converted to Lab)"));
    // The best size is measured while the longer label is in place. Keeping it as the minimum
    // leaves room when ShowSettings changes from the shorter label to the longer one, as no new
    // layout is run there.
    if (m_pEmbeddedCMYK) m_pEmbeddedCMYK->SetMinSize(m_pEmbeddedCMYK->GetBestSize());
    AddList(page, column, CCK_SIM_SPEED, _("Processing method:"), wxHORIZONTAL);
    // Passed on in place of the column, this horizontal sizer puts the two boxes side by side
    // under the method they belong to.
    auto* ofMethod = new wxBoxSizer(wxHORIZONTAL);
    AddCheckBox(page, ofMethod, CCK_BLACK_POINT_COMP_CMYK, _("Black point compensation"));
    ofMethod->AddSpacer(Spacing::Margin);
    AddCheckBox(page, ofMethod, CCK_PAPER_SIM, _("Paper simulation"));
    column->Add(ofMethod);
    AddCheckBox(page, column, CCK_USE_PDFX_OUTPUT_INTENT, _("PDF/X output intent"));
}

void AdvancedEditDlg::AddRGBSettings(wxWindow* page, wxSizer* column)
{
    AddSource(page, column, CCK_RGB_OVERRIDE, _("RGB source profile:"));
    AddCheckBox(page, column, CCK_EMBEDDED_RGB, _("Use embedded profile when present"));
    column->Add(UIText::CreateStaticUI(page, _("Lab source uses CIELab")), 0, wxTOP, Spacing::Related);
    AddList(page, column, CCK_COLOR_REND_DICT, _("Rendering intent:"), wxHORIZONTAL);
    AddCheckBox(page, column, CCK_RGB_SEP, _("Separate RGB/Lab to CMYK source"));
}

wxWindow* AdvancedEditDlg::CreateColorInputPage(wxNotebook* pages)
{
    wxWindow* page = CreatePage(pages);
    // AddSection is an argument of the call, so the heading is in place before the settings are
    // added below it.
    AddCMYKSettings(page, AddSection(page, {{"i_cmyk", _("CMYK/Grayscale")}}));
    // Two headings share one line and one column, since settings in this section also concern Lab.
    AddRGBSettings(page, AddSection(page, {{"i_rgb", _("RGB")}, {"lab_16", _("Lab")}}));
    AddCheckBox(page, AddSection(page, {{"i_spot", _("Spot color")}}), CCK_SPOT_COLORS,
                _("Spot color matching"));
    // Sections bring space above and at the sides but none below, so the last one needs this as
    // its bottom margin.
    page->GetSizer()->AddSpacer(Spacing::Controls);
    return page;
}

wxWindow* AdvancedEditDlg::CreateGrayAndBlackPage(wxNotebook* pages)
{
    wxWindow* page = CreatePage(pages);
    // This test decides on the heading and its column, and each list inside still asks the editor
    // whether its own key is offered. Without the gray section, the black one comes first on the
    // page and so gets no separating line.
    if (IsInExpertSettings(m_editor.GetContainer(), CCK_KONLY_GRAY_RGB)) {
        wxSizer* gray = AddSection(page, {{"gray_16", _("Gray")}});
        AddList(page, gray, CCK_KONLY_GRAY_RGB, _("RGB"));
        AddList(page, gray, CCK_KONLY_GRAY_CMYK, _("CMYK"));
    }
    wxSizer* black = AddSection(page, {{"i_black", _("Black")}});
    AddList(page, black, CCK_PURE_BLACK, _("Black text and graphics:"));
    AddList(page, black, CCK_BLK_OVP_CTRL, _("Black overprint (for pure black):"));
    return page;
}

wxWindow* AdvancedEditDlg::CreateOutputPage(wxNotebook* pages)
{
    wxWindow* page = CreatePage(pages);
    auto* column = new wxBoxSizer(wxVERTICAL);
    AddList(page, column, CCK_OUT_PROFILE, _("Default output profile:"));
    // With no heading to set the column off, the indent goes around all four sides.
    page->GetSizer()->Add(column, 0, wxEXPAND | wxALL, kIndent);
    return page;
}
