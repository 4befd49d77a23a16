/*
 * Runs the booklet maker either as a plain wizard or as a notebook with the wizard on one tab and
 * the advanced settings on the other. Steps and the advanced page are made when they are first
 * needed and then kept, and m_step tells which step is in front. Go moves between steps and
 * ShowTab between tabs; both moves are refused while the current settings are not valid. ShowStep
 * brings list, picture and buttons into line with the step.
 */
#include "BmDlgBookletMaker.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/frame/booklet/controls/BookletBlock.h"
#include "jp/jobproperties/frame/booklet/pages/Bm4UIAdvanced.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletPicture.h"
#include "jp/jobproperties/frame/booklet/steps/BmCoverGroupControl.h"
#include "jp/jobproperties/frame/booklet/steps/BmLayoutGroupControl.h"
#include "jp/jobproperties/frame/booklet/steps/BmSizeGroupControl.h"
#include "jp/jobproperties/frame/booklet/steps/BmSummaryGroupControl.h"
#include "jp/jobproperties/frame/booklet/steps/BmTypeGroupControl.h"
#include "jp/jobproperties/frame/booklet/steps/JPUIBMRadios.h"
#include "jp/jobproperties/jpmanager/rules/BookletCover.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/support/JPDovrikAnalytics.h"
#include "jp/platform/gtk/Look.h"

#include <wx/button.h>
#include <wx/display.h>
#include <wx/notebook.h>

namespace
{
constexpr int kPageHeight = 630;
/// The buttons, and the frames of the dialog and the tabs.
constexpr int kAroundPage = 130;
/// The list of steps, and the same frames.
constexpr int kBesidePage = 270;

wxSize GetPageSize(const wxWindow* window)
{
    // The width grows with the text scale as far as the screen allows, but does not fall below
    // kWidth; the height only shrinks. On a usable area of 1280 x 720, a page is at most 1010
    // wide, unless kWidth is more, and 590 high.
    const wxSize screen = wxDisplay(window).GetClientArea().GetSize();
    const int wide = std::min(wxRound(BookletStep::kWidth * platform::TextScale()), screen.x - kBesidePage);
    return {std::max(BookletStep::kWidth, wide), std::min(kPageHeight, screen.y - kAroundPage)};
}

wxString GetNextLabel()
{
    return UILanguageManager::Localize(L"Next") + L" >";
}
}  // namespace

BmDlgBookletMaker::BmDlgBookletMaker(long session, wxWindow* parent, bool wizard,
                                     std::optional<JobSnapshot> before)
    : BookletDialog(session, parent, UILanguageManager::Localize(L"Booklet Maker"), std::move(before),
                    GetControlData(session)->GetDialogPosition(
                        GetControlData(session)->GetUIConfig().m_bookletMakerPosition))
{
    auto* contents = new wxBoxSizer(wxVERTICAL);
    contents->Add(wizard ? CreateWizard(this) : CreateTabs(), 1, wxEXPAND);
    // The buttons must exist before ShowTab, which shows, hides and picks among them.
    contents->Add(CreateButtons(), 0, wxEXPAND | wxALL, Spacing::Margin);
    const int tab = wizard ? int{kBasic} : Session().GetUIConfig().m_iBookletMakerStartPage;
    // ChangeSelection sends no page events, unlike SetSelection. So nothing is validated while the
    // dialog is being built, and ShowTab has to be called by hand. It comes before the fit, so
    // that the first page counts in the size.
    if (m_tabs) m_tabs->ChangeSelection(tab);
    ShowTab(tab);
    SetSizerAndFit(contents);
    AdjustPosition();
}

BmDlgBookletMaker::~BmDlgBookletMaker()
{
    // The notebook still exists at this point, since wxWidgets destroys child windows only in the
    // destructors of the base classes. A plain wizard has none.
    if (m_tabs) accessibility::HideTabs(m_tabs);
}

// ---------------------------------------------------------------------- Building

wxWindow* BmDlgBookletMaker::CreateTabs()
{
    m_tabs = new wxNotebook(this, wxID_ANY);
    accessibility::SetName(m_tabs, GetTitle());
    m_tabs->AddPage(CreateWizard(m_tabs), UILanguageManager::Localize(L"Basic"));
    // An empty panel for now; ShowTab puts the advanced settings into its sizer on the first
    // visit. Until then it borrows the size of the wizard, having no contents to measure.
    auto* page = new wxPanel(m_tabs);
    page->SetSizer(new wxBoxSizer(wxVERTICAL));
    page->SetSize(m_wizard->GetSize());
    m_tabs->AddPage(page, UILanguageManager::Localize(L"Advanced"));
    // A veto keeps the user on the present tab until its settings are valid.
    m_tabs->Bind(wxEVT_NOTEBOOK_PAGE_CHANGING, [this](wxBookCtrlEvent& event) {
        if (!ValidateSettings()) event.Veto();
    });
    m_tabs->Bind(wxEVT_NOTEBOOK_PAGE_CHANGED, [this](wxBookCtrlEvent& event) {
        ShowTab(event.GetSelection());
        Layout();
    });
    return m_tabs;
}

wxWindow* BmDlgBookletMaker::CreateWizard(wxWindow* parent)
{
    m_wizard = new wxPanel(parent);
    m_wizard->SetBackgroundColour(*wxWHITE);
    const Strings titles = {UILanguageManager::Localize(L"Start"),
                            UILanguageManager::Localize(L"Cover & Content"),
                            UILanguageManager::Localize(L"Size & Media"),
                            UILanguageManager::Localize(L"Layout"), UILanguageManager::Localize(L"Finish")};
    m_list = new JPUIBMRadios(m_sessionId, m_wizard, titles);
    m_picture = new BookletPicture(m_wizard);
    auto* progress = new wxBoxSizer(wxVERTICAL);
    progress->Add(m_list, 0, wxALL, Spacing::Margin);
    progress->AddStretchSpacer();
    // The room is kept while the picture is hidden, so the column does not change its width from
    // step to step.
    progress->Add(m_picture, 0, wxALIGN_CENTER_HORIZONTAL | wxALL | wxRESERVE_SPACE_EVEN_IF_HIDDEN,
                  Spacing::Margin);
    auto* columns = new wxBoxSizer(wxHORIZONTAL);
    // This must stay the first item of the sizer: ShowStep hides and shows it by index 0, and
    // GetStep adds the steps after it.
    columns->Add(progress, 0, wxEXPAND);
    const wxSize page = GetPageSize(this);
    // No step has been made yet, so their room is reserved here beside the list.
    columns->SetMinSize(page.x + progress->GetMinSize().x, page.y);
    m_wizard->SetSizer(columns);
    // A tab gets its size late, and scroll bars need room from the beginning.
    m_wizard->SetSize(columns->GetMinSize());
    return m_wizard;
}

wxButton* BmDlgBookletMaker::AddButton(wxSizer& row, const wxString& label, std::function<void()> press)
{
    auto* button = new wxButton(this, wxID_ANY, label);
    button->Bind(wxEVT_BUTTON, [press = std::move(press)](wxCommandEvent&) { press(); });
    row.Add(button, 0, wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Controls);
    return button;
}

wxSizer* BmDlgBookletMaker::CreateButtons()
{
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    AddButton(*row, UILanguageManager::Localize(L"Help"), [this] { ShowHelp(); });
    row->AddStretchSpacer();
    m_back = AddButton(*row, UILanguageManager::Localize(L"< Back"), [this] { Go(-1); });
    m_next = AddButton(*row, GetNextLabel(), [this] { Go(1); });
    CreateOKCancelUIs(row, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Controls);
    return row;
}

// ---------------------------------------------------------------------- The steps

BookletStep* BmDlgBookletMaker::MakeStep(Step step)
{
    switch (step) {
        case kStart:
            return new BmTypeGroupControl(m_sessionId, m_wizard);
        case kCover:
            return new BmCoverGroupControl(m_sessionId, m_wizard);
        case kSize:
            return new BmSizeGroupControl(m_sessionId, m_wizard);
        case kLayout:
            return new BmLayoutGroupControl(m_sessionId, m_wizard);
        default:
            // The summary gets a function, not the steps themselves. They are looked up when it
            // asks, and GetStep then makes those that were not visited, such as a cover step that
            // was skipped.
            return new BmSummaryGroupControl(m_sessionId, m_wizard, [this] {
                return std::array{GetStep(kCover), GetStep(kSize), GetStep(kLayout)};
            });
    }
}

BookletStep* BmDlgBookletMaker::GetStep(int index)
{
    // A reference into m_steps, so the assignment below also stores the new step. It is hidden
    // before it joins the sizer, as it would otherwise share the row with the step in front until
    // ShowStep has run.
    BookletStep*& step = m_steps[index];
    if (!step) {
        step = MakeStep(static_cast<Step>(index));
        step->Hide();
        m_wizard->GetSizer()->Add(step, 1, wxEXPAND);
    }
    return step;
}

void BmDlgBookletMaker::ShowStep(int index)
{
    BookletStep* step = GetStep(index);
    PutInFront(*step);
    // m_step is negative until a first step has been shown. The same step can come again on the
    // return from the other tab, and then there is nothing to hide.
    if (m_step >= 0 && m_step != index) m_steps[m_step]->Hide();
    step->Show();
    m_step = index;

    const std::optional<BookletType> type = GetBookletType(Session());
    if (type) m_picture->ShowBooklet(*type, BookletCover(Session()).IsDefined());
    // The start has the whole width to itself, without the list of steps. The type of the index is
    // spelled out because a plain 0 could also be a null window or sizer, which makes the call
    // ambiguous.
    m_wizard->GetSizer()->Show(size_t{0}, index != kStart);
    // The last step shows it large.
    m_picture->wxWindow::Show(type && index != kStart && index != kFinish);
    m_list->SetUISelection(long{index});
    m_back->Enable(index != kStart);
    m_next->SetLabel(index == kFinish ? wxString(UILanguageManager::Localize(L"Finish")) : GetNextLabel());
    m_wizard->Layout();
    Layout();
}

// Moves by one step, with 1 for forward and -1 for back. Going back needs valid settings too, and
// going on from the last step closes the dialog as OK does.
void BmDlgBookletMaker::Go(int direction)
{
    if (!ValidateSettings()) return;
    if (m_step == kFinish && direction > 0) {
        OnDialogClose(wxID_OK);
        return;
    }
    int next = m_step + direction;
    // Adding the direction once more passes over the cover step both ways: from the start to the
    // size, and from the size back to the start.
    if (next == kCover && !BookletCover(Session()).IsDefined()) next += direction;
    ShowStep(next);
    // The button that has led here may be disabled now.
    m_steps[next]->FocusContents();
}

// ---------------------------------------------------------------------- The tabs

void BmDlgBookletMaker::ShowTab(int tab)
{
    // The wizard ends with its own last button, so OK is hidden there, and the default button
    // changes along with it. A plain wizard has no m_tabs, but it is only ever given kBasic and
    // returns before they are used.
    const bool isWizard = tab == kBasic;
    m_back->Show(isWizard);
    m_next->Show(isWizard);
    JPUIBase* ok = GetUIBaseFromUIId(wxID_OK);
    ok->Show(!isWizard);
    (isWizard ? m_next : static_cast<wxButton*>(ok->GetUIHandle()))->SetDefault();
    if (isWizard) {
        // The other tab may have taken the cover away.
        const bool lacksCover = m_step == kCover && !BookletCover(Session()).IsDefined();
        // On the first call m_step is still negative, and std::max turns it into the start. Later
        // calls come back to the step that was left.
        ShowStep(lacksCover ? int{kSize} : std::max(m_step, int{kStart}));
        return;
    }
    if (!m_advanced) {
        wxWindow* page = m_tabs->GetPage(kAdvanced);
        m_advanced = new Bm4UIAdvanced(m_sessionId, page);
        page->GetSizer()->Add(m_advanced, 1, wxEXPAND);
    }
    PutInFront(*m_advanced);
    m_tabs->GetPage(kAdvanced)->Layout();
}

// ---------------------------------------------------------------------- Help and the end

void BmDlgBookletMaker::ShowHelp()
{
    JPDovrikAnalytics::ButtonAction("Help", "BookletMaker");
    Frame().ShowBookletMakerHelps(this);
}

bool BmDlgBookletMaker::OnDialogClose(int code)
{
    // If the base class refuses to close, nothing is stored. Otherwise position and tab are kept
    // for the next time, whatever the code.
    if (!BookletDialog::OnDialogClose(code)) return false;
    JPUIConfig& config = Session().GetUIConfig();
    config.m_bookletMakerPosition = GetPosition();
    // A plain wizard has no tabs and leaves the stored one as it is.
    if (m_tabs) config.m_iBookletMakerStartPage = m_tabs->GetSelection();
    return true;
}
