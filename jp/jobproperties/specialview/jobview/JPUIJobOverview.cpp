/*
 * Puts a header above two panels and decides what they show. UpdateJobs picks the mode by the
 * number of selected jobs: pictures for none or one, names and columns for more. Both panels draw
 * from the one m_mediaView, so it is brought up to date before they are told to refresh. Single
 * changes come in through UpdateJobOverviewSetting, which passes them to the part that the present
 * mode uses.
 */
#include "JPUIJobOverview.h"

#include "JPUIJobViewPanel1.h"
#include "JPUIJobViewPanel2.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/framework/JPPanelHeader.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"

namespace
{
/// The pane's white shows through it.
constexpr int kSeparatorWidth = 1;

String GetViewName()
{
    return UILanguageManager::Localize1(L"Job View");
}
}  // namespace

// Members are built in the order of their declaration: the media view needs m_session, and both
// panels need the media view.
JPUIJobOverview::JPUIJobOverview(long session, wxWindow* parent)
    : wxPanel(parent, wxID_ANY, wxDefaultPosition, wxDefaultSize, wxTAB_TRAVERSAL | wxBORDER_NONE,
              GetViewName()),
      m_session(*GetControlData(session)),
      m_mediaView(m_session),
      m_pHeader(new JPJobOverviewPanelHeader(this, GetViewName(),
                                             SharedBitmaps::GetCommonBitmap(CommonBitmap::PanelHeader),
                                             VYXFont_TitleBold(), *wxBLACK)),
      m_pNames(new JPUIJobViewPanel1(session, this, m_mediaView)),
      m_pValues(new JPUIJobViewPanel2(session, this, m_mediaView))
{
    SetOwnBackgroundColour(*wxWHITE);
    m_pNames->Follow(*m_pValues);

    auto* panels = new wxBoxSizer(wxHORIZONTAL);
    panels->Add(m_pNames, 0, wxEXPAND | wxRIGHT, kSeparatorWidth);
    panels->Add(m_pValues, 1, wxEXPAND);
    auto* column = new wxBoxSizer(wxVERTICAL);
    column->Add(m_pHeader, 0, wxEXPAND);
    column->Add(panels, 0, wxEXPAND);
    SetSizer(column);
    ShowPageArea(m_session.GetUIConfig().m_bJobOverview);

    Bind(wxEVT_LEFT_UP, [this](wxMouseEvent& event) {
        if (event.GetEventObject() != m_pHeader) return;
        // The visibility of the names panel is the state of the fold. The parent lays out again,
        // as the height of this pane changes.
        ShowPageArea(!m_pNames->IsShown());
        GetParent()->Layout();
    });
}

void JPUIJobOverview::ShowPageArea(bool show)
{
    m_session.GetUIConfig().m_bJobOverview = show;
    m_pHeader->SetArrow(show);
    m_pNames->Show(show);
    m_pValues->Show(show);
    // wxWidgets keeps a computed best size; without this the parent would go on with the height
    // from before the fold.
    InvalidateBestSize();
}

void JPUIJobOverview::UpdateJobs()
{
    Strings names;
    for (const int job : m_session.GetSelectedJobs())
        names.push_back(m_session.GetJobManager().GetJobName(job));
    if (names.size() <= 1) {
        m_pNames->SetMediaView(true, UILanguageManager::Localize1(L"Body + Finishing"));
        m_pValues->SetMediaView(true, UILanguageManager::Localize1(L"Media Exceptions"));
        // Comes before the calls at the end, whose scroll range depends on the new strip.
        m_mediaView.UpdateMediaViewSettings();
    } else {
        m_pNames->SetMediaView(false,
                               UILanguageManager::Localize1(L"Jobs") + UILanguageManager::Localize(L": "));
        m_pValues->SetMediaView(false, {});
    }
    m_pNames->SetSettings(names);
    // In the media view this builds no columns, but still refreshes the panel.
    m_pValues->UpdateSettings();
}

void JPUIJobOverview::SetCurrentGroupUI(JPUIContainer* group, const String& title)
{
    m_pHeader->SetTitleText(GetViewName() + UILanguageManager::Localize(L": ") + title);
    // Stores the keys; the next call reads their columns.
    m_pValues->SetUIContainer(group);
    m_pValues->UpdateSettings();
}

void JPUIJobOverview::UpdateJobOverviewSetting(const String& key, const String& value)
{
    if (key.empty()) return UpdateJobs();
    if (!m_pValues->IsMediaView()) {
        // The value is not needed, as the columns are read from the session.
        m_pValues->UpdateSetting(key);
        // A job may now have to be processed again.
        m_pNames->GetPageArea().Refresh();
    } else if (m_mediaView.UpdateMediaViewSetting(key, value)) {
        m_pNames->UpdateScrollBars();
        m_pValues->UpdateScrollBars();
    }
}
