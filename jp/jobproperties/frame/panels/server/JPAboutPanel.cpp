/*
 * Builds the page that tells the versions of the driver and, when the model has m_bBidi set, the
 * facts of the server and a link to its web page. The panel creates one JPAboutControls, whose
 * AddGroupControls stacks the sections from logo to notice in a column, with an optional picture
 * to the right. The texts are read from session, model and server while the controls are being
 * built, so they show the state of that moment. A click on the link and a press through
 * accessibility both end in OpenServerPage.
 */
#include "JPAboutPanel.h"

#include "ServerPages.h"
#include "jp/core/Numbers.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/drawing/CJPUtility.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/drawing/UIResourceManager.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/support/DovrikHelper.h"
#include "jp/jobproperties/ui/widgets/displays/CNText.h"
#include "jp/platform/gtk/Look.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/button.h>
#include <wx/hyperlink.h>
#include <wx/statbmp.h>
#include <wx/statline.h>
#include <wx/stattext.h>
// Only after the toolkit's own.
#include <wx/generic/hyperlink.h>

namespace
{
constexpr char kComponentVersion[] = "3.4.1.018";
// Tells GetVersionInfo which version is wanted.
constexpr int kDriverVersion = 1;
/// In kilobytes; an item of the server's information.
constexpr JPSERVERINFO kFreeMemory = 7;
constexpr int kLogoFontSize = 30;
constexpr int kTextWidth = 300;

/// For a feature that the server has, it may give the version.
wxString ConvertServerYesNo(const wxString& value)
{
    // "Yes" in any case and a text that starts with a positive number, such as "3.1", both give
    // Yes. Other texts give No, so an item that the server leaves empty counts as a missing
    // feature.
    return UILanguageManager::Localize(value.CmpNoCase("yes") == 0 || LeadingInt(value) > 0 ? L"Yes" : L"No");
}

/// (label, value); the first row names the server.
KeyValues GetServerFacts(const JPServer& server)
{
    // The value starts out empty, so an item that the server does not fill in gives an empty text
    // and not an error.
    const auto text = [&](JPSERVERINFO item) {
        wxString value;
        server.GetServerInfo(item, value);
        return value;
    };
    // The whole text must be a number: "2048" gives 2048, while an empty text or "2048 MB" fails
    // to convert and gives 0.
    const auto number = [&](JPSERVERINFO item) {
        long long value = 0;
        return text(item).ToLongLong(&value) ? value : 0;
    };
    // The shift by 30 turns bytes into whole gigabytes and drops the rest: 536870912000 >> 30 is
    // 500.
    const String disk = wxString::Format("%lld / %lld GB", number(SDM_INFO_DISK_FREE) >> 30,
                                         number(SDM_INFO_DISK_TOTAL) >> 30);
    // The two numbers come in different units. Free memory is in kilobytes and is shifted by 10,
    // so 2097152 becomes 2048, while the total is printed as it comes, in megabytes.
    const String memory =
        wxString::Format("%lld / %lld MB", number(kFreeMemory) >> 10, number(SDM_INFO_MEMORY));
    // clang-format off
    return {
        {Localizable(L"Server"), text(SDM_INFO_NAME)},
        {Localizable(L"Server Version"), text(SDM_INFO_VERSION)},
        {Localizable(L"Product Family"), text(SDM_INFO_PRODUCT_FAMILY)},
        {Localizable(L"Server OS"), text(SDM_INFO_OPERATING_SYSTEM)},
        {Localizable(L"PCL Support"), ConvertServerYesNo(text(SDM_INFO_PCL_SUPPORT))},
        {Localizable(L"PS Support"), ConvertServerYesNo(text(SDM_INFO_POSTSCRIPT_SUPPORT))},
        {Localizable(L"Huevant"), ConvertServerYesNo(text(SDM_INFO_HUEVANT))},
        {Localizable(L"Disk Space"), disk},
        {Localizable(L"Memory"), memory},
    };
    // clang-format on
}

/// Opens the server's own page.
class ServerLink : public wxGenericHyperlinkCtrl, private accessibility::Widget
{
public:
    ServerLink(long session, wxWindow* parent, const wxString& label)
        : wxGenericHyperlinkCtrl(parent, wxID_ANY, label, {}, wxDefaultPosition, wxDefaultSize,
                                 wxHL_ALIGN_LEFT | wxBORDER_NONE)
    {
        // The handler does not call Skip, so the event counts as handled and the control does not
        // go on to launch a browser with its own URL, for which it was given none. Session and
        // parent are copied into the handler, which outlives the constructor.
        Bind(wxEVT_HYPERLINK, [=](wxHyperlinkEvent&) { OpenServerPage(session, parent); });
        accessibility::Expose(this, accessibility::Role::Button, this);
        platform::PaintAfterNative(this, [this](wxDC& dc) {
            if (!HasFocus()) return;
            // Half of it lies outside.
            dc.SetPen(wxPen(platform::LookColor(wxSYS_COLOUR_HIGHLIGHT), 2));
            dc.SetBrush(*wxTRANSPARENT_BRUSH);
            dc.DrawRectangle({0, 0}, GetClientSize() + wxSize(1, 1));
        });
    }

private:
    /// With room for the ring of the focus.
    wxSize DoGetBestClientSize() const override
    {
        // The extra four pixels enlarge the client area that the paint handler above frames, so
        // that the ring does not crowd the label.
        return wxGenericHyperlinkCtrl::DoGetBestClientSize() + wxSize(4, 4);
    }
    // Sends the same hyperlink event as a click does, so that the handler bound in the constructor
    // stays the one place that opens the page.
    bool PressAccessible() override
    {
        SendEvent();
        return true;
    }
};

// Lays out the sections of the page once; nothing here refreshes them later.
class JPAboutControls : public JPGroupControls
{
public:
    using JPGroupControls::JPGroupControls;

    void AddGroupControls() override;

private:
    wxStaticText* CreateText(const wxString& text);
    // The builders make their windows children of this control, which then owns them. A returned
    // sizer belongs to nobody until AddGroupControls adds it to the column.
    wxSizer* CreateLogoUI();
    wxSizer* CreateVersionsUI();
    wxSizer* CreateServerInfoUI();
    wxSizer* CreateLinkUI();
    wxWindow* CreateNoticeUI();
};

// The sections are created in the order in which they appear, which is also the order in which the
// Tab key visits their controls. White is set first, before the children are created.
void JPAboutControls::AddGroupControls()
{
    SetBackgroundColour(*wxWHITE);
    auto* column = new wxBoxSizer(wxVERTICAL);
    const wxSizerFlags section = wxSizerFlags().Expand().Border(wxBOTTOM, Spacing::Margin);
    column->Add(CreateLogoUI(), section);
    column->Add(CreateVersionsUI(), section);
    // These two sections depend on the server: one asks it for its facts, the other leads to its
    // web page. Without m_bBidi the notice follows the versions directly.
    if (Model().m_bBidi) column->Add(CreateServerInfoUI(), section);
    if (Model().m_bBidi) column->Add(CreateLinkUI(), section);
    column->Add(CreateNoticeUI(), section);

    auto* row = new wxBoxSizer(wxHORIZONTAL);
    row->Add(column, 1, wxRIGHT, Spacing::Controls);
    // The picture is read from the module's own folder and may be missing. Then no bitmap is
    // added, and the column, which alone has a proportion in the row, takes the full width.
    const wxBitmap picture =
        UIResourceManager::LoadBitmapFromFile(CJPUtility::GetJP_Module_Path() + "/about.png");
    if (picture.IsOk()) row->Add(new wxStaticBitmap(this, wxID_ANY, picture));
    GetSizer()->AddSpacer(Spacing::Related);
    GetSizer()->Add(row, 0, wxEXPAND | wxLEFT | wxRIGHT, Spacing::Margin);
}

// The text is broken into lines before the control exists, so that a long translation makes the
// page taller and not wider than kTextWidth.
wxStaticText* JPAboutControls::CreateText(const wxString& text)
{
    return UIText::CreateStaticUI(this, DovrikHelper::WrapString(text, this, kTextWidth));
}

wxSizer* JPAboutControls::CreateLogoUI()
{
    // One OEM name selects its own logo; an empty or different name falls back to the other one.
    const CommonBitmap logo = Model().m_strOEM == L"Pellum" ? CommonBitmap::VexonLogo : CommonBitmap::VyxLogo;
    wxStaticText* product = UIText::CreateStaticUI(this, "Driver");
    product->SetFont(UIFontOfSize(kLogoFontSize));

    auto* row = new wxBoxSizer(wxHORIZONTAL);
    row->Add(new wxStaticBitmap(this, wxID_ANY, SharedBitmaps::GetCommonBitmap(logo)), 0,
             wxALIGN_CENTER_VERTICAL);
    row->Add(new wxStaticLine(this, wxID_ANY, wxDefaultPosition, wxDefaultSize, wxLI_VERTICAL), 0,
             wxEXPAND | wxLEFT | wxRIGHT, Spacing::Controls);
    row->Add(product, 0, wxALIGN_CENTER_VERTICAL);
    return row;
}

wxSizer* JPAboutControls::CreateVersionsUI()
{
    auto* column = new wxBoxSizer(wxVERTICAL);
    // Adds one wrapped line with label and value. An empty value adds nothing, so callers can pass
    // what they failed to get. The colon is localized by itself, which lets a language put its own
    // spacing around it.
    const auto addLine = [&](const wchar_t* label, const wxString& value) {
        if (value.empty()) return;
        column->Add(
            CreateText(UILanguageManager::Localize(label) + UILanguageManager::Localize(L": ") + value), 0,
            wxBOTTOM, Spacing::Tight);
    };
    // A printing driver shows its own version, asked from the server object. For other UI types
    // driverVersion stays empty, which drops that line, and the name of the PPD is shown at the
    // end instead.
    const bool driver = Session().GetUiType().printingDriver;
    wxString driverVersion, descriptionVersion;
    if (driver) Session().GetServer().GetVersionInfo(kDriverVersion, driverVersion);
    Session().GetPPDVersion(descriptionVersion);
    addLine(Localizable(L"Driver Version"), driverVersion);
    addLine(Localizable(L"Driver Job Properties Version"), kComponentVersion);
    addLine(Localizable(L"PPD Version"), descriptionVersion);
    if (!driver) addLine(Localizable(L"Files"), Model().m_strPPDName);

    auto* update = new wxButton(this, wxID_ANY, UILanguageManager::Localize(L"Check for driver update..."));
    // The button starts nothing by itself; it tells the user which application to open.
    update->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) {
        ShowMessage(
            this,
            UILanguageManager::Localize(
                L"To get driver updates, start the Vexon Driver Updater from the Applications folder."),
            "Vexon Driver Updater");
    });
    column->Add(update, 0, wxTOP, Spacing::Related);
    return column;
}

// Puts labels in the left column and values in the right one. Just the label goes through Localize
// here, since the values are either the server's own words or already localized.
wxSizer* JPAboutControls::CreateServerInfoUI()
{
    auto* grid = new wxFlexGridSizer(2, Spacing::Tight, Spacing::Margin);
    for (const KeyValue& fact : GetServerFacts(Session().GetServer())) {
        // Must be taken before the cells of the row are added. The grid is empty for the first
        // fact alone, so both cells of the server's name become bold; a test inside the inner loop
        // would miss the second cell.
        const bool heading = grid->IsEmpty();
        for (const wxString& text : {UILanguageManager::Localize(fact.key), wxString(fact.value)}) {
            wxStaticText* cell = CreateText(text);
            if (heading) cell->SetFont(cell->GetFont().Bold());
            grid->Add(cell);
        }
    }
    return grid;
}

wxWindow* JPAboutControls::CreateNoticeUI()
{
    constexpr int kHeight = 100;
    // A width of -1 leaves the width to the sizer, while the height stays fixed however many lines
    // there are.
    auto* notice = new CNText(this, wxID_ANY, wxDefaultPosition, wxSize(-1, kHeight));
    notice->SetBackgroundColour(*wxWHITE);
    notice->m_arrLines.push_back(UILanguageManager::Localize(L"Copyright") + L" \u00A9 2024-2026, VYX");
    notice->m_arrLines.push_back(UILanguageManager::Localize(L"All rights reserved."));
    notice->m_nMotion = wxVERTICAL;
    // Comes last, after the lines and the direction of motion have been set.
    notice->UpdateUI();
    return notice;
}

wxSizer* JPAboutControls::CreateLinkUI()
{
    const wxString label = UILanguageManager::Localize(L"Click here to access Vexon Utilities");
    auto* column = new wxBoxSizer(wxVERTICAL);
    // This control is passed as the parent, so it is also the window over which OpenServerPage
    // reports a failure.
    column->Add(new ServerLink(m_sessionId, this, label), 0, wxBOTTOM, Spacing::Tight);
    column->Add(
        CreateText(UILanguageManager::Localize(L"Check Vexon Status, Download or upgrade useful tools.")));
    return column;
}
}  // namespace

JPGroupControlBase* JPAboutPanel::CreateControlUI()
{
    return new JPAboutControls(m_sessionId, this, GetGroup());
}
