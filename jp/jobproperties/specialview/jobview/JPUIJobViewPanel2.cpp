/*
 * Draws the mixed-media strip of one job, or a table with settings of the current group as columns
 * and the selected jobs as rows. SetUIContainer stores keys, UpdateSettings turns them into
 * columns of ready texts, and UpdateSetting reads again those that a change touches; painting uses
 * the stored texts. In the media view GetStripOrigin links strip and area coordinates for drawing,
 * hit test and accessible items. A right click on a page opens a menu that hands its entry to the
 * MixedMediaPanel.
 */
#include "JPUIJobViewPanel2.h"

#include "JPJobMediaView.h"
#include "PageTexts.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/MixedMediaPanel.h"
#include "jp/jobproperties/jpmanager/rules/LengthUnits.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/specialview/summary/SettingTexts.h"
#include "jp/jobproperties/ui/framework/JPUIContainer.h"

#include <wx/dc.h>
#include <wx/menu.h>

namespace
{
enum MenuItem { kGoToMixedMedia = 200, kEditEntry };
}

JPUIJobViewPanel2::JPUIJobViewPanel2(long session, wxWindow* parent, JPJobMediaView& view)
    : JPUIJobViewBase(session, parent, wxDefaultCoord, view)
{
    GetPageArea().Bind(wxEVT_RIGHT_DOWN, &JPUIJobViewPanel2::OnRButton, this);
}

wxSize JPUIJobViewPanel2::GetContentSize() const
{
    if (IsMediaView()) return {m_mediaView.GetStripSize().x, 0};
    // GetColumnLeft has the offset taken off, so it is added back: columns of 80 and 60 at offset
    // 30 end at 10 - 30 + 140 = 120, and the content is 150 wide.
    return {GetColumnLeft(static_cast<int>(m_columns.size())) + GetScrollOffset().x,
            GetJobCount() * GetRowHeight()};
}

void JPUIJobViewPanel2::DrawPanel(wxDC& dc)
{
    if (IsMediaView())
        DrawMediaView(dc);
    else
        DrawSettings(dc);
}

// ---------------------------------------------------------------------- Several jobs

void JPUIJobViewPanel2::SetUIContainer(JPUIContainer* group)
{
    m_keys.clear();
    // Without a group there are no keys, so the next UpdateSettings leaves no columns.
    if (group) group->GetUIControlKeys(m_keys);
}

JPUIJobViewPanel2::Column JPUIJobViewPanel2::ReadColumn(const String& key) const
{
    const SettingTexts texts(Session());
    Column column{key, texts.GetName(key), {}};
    // Cells follow the order of the selection, as the names in the left panel do.
    for (const int job : Session().GetSelectedJobs())
        column.cells.push_back(texts.GetText(key, job));

    // Title and cells are drawn in different fonts, so each is measured in its own; the margin
    // parts the column from the next.
    const wxFont titleFont = GetTitleFont();
    GetTextExtent(column.title, &column.width, nullptr, nullptr, nullptr, &titleFont);
    column.width = std::max(column.width, GetStringsMaxWidth(column.cells, &GetPageArea())) + kMargin;
    return column;
}

void JPUIJobViewPanel2::UpdateSettings()
{
    m_columns.clear();
    // The media view needs no columns, and keys without a control in the model are passed over.
    for (const String& key : m_keys)
        if (!IsMediaView() && Model().FindQZControlFromKeyword(key)) m_columns.push_back(ReadColumn(key));
    UpdateScrollBars();
}

void JPUIJobViewPanel2::UpdateSetting(const String& key)
{
    bool changed = false;
    for (Column& column : m_columns) {
        // A column also depends on the key of its unit: when the unit changes, its texts have to
        // be made again.
        if (column.key != key && GetUnitKey(Model(), column.key) != key) continue;
        // ReadColumn returns a new column before the old one is overwritten, so the key passed by
        // reference stays valid meanwhile.
        column = ReadColumn(column.key);
        changed = true;
    }
    if (changed) UpdateScrollBars();
}

int JPUIJobViewPanel2::GetColumnLeft(int column) const
{
    int x = kMargin - GetScrollOffset().x;
    for (int i = 0; i < column; ++i)
        x += m_columns[i].width;
    return x;
}

int JPUIJobViewPanel2::GetJobCount() const
{
    return m_columns.empty() ? 0 : static_cast<int>(m_columns.front().cells.size());
}

void JPUIJobViewPanel2::DrawTitle(wxDC& dc)
{
    if (m_columns.empty()) return JPUIJobViewBase::DrawTitle(dc);
    int x = GetColumnLeft(0);
    for (const Column& column : m_columns) {
        DrawTitleAt(dc, column.title, x);
        x += column.width;
    }
}

void JPUIJobViewPanel2::DrawSettings(wxDC& dc)
{
    const int right = GetPageArea().GetClientSize().x;
    DrawRows(dc, GetJobCount(), GetScrollOffset().y, [&](int row, int top) {
        int x = GetColumnLeft(0);
        for (const Column& column : m_columns) {
            // Columns out of sight are skipped. The row count is that of the first column, and one
            // read later may be shorter.
            if (x + column.width > 0 && x < right && row < static_cast<int>(column.cells.size()))
                DrawRowText(dc, column.cells[row], x, top);
            x += column.width;
        }
    });
}

// ---------------------------------------------------------------------- One job

/// A strip that fits stands in the middle.
wxPoint JPUIJobViewPanel2::GetStripOrigin() const
{
    // In an area 500 wide a strip of 300 starts at 100; one of 700 scrolled by 40 starts at -40.
    // Vertically, a line of text is left for the caption.
    const wxSize room = GetPageArea().GetClientSize() - m_mediaView.GetStripSize();
    return {room.x > 0 ? room.x / 2 : -GetScrollOffset().x,
            std::max((room.y - GetPageArea().GetCharHeight()) / 2, 0)};
}

int JPUIJobViewPanel2::GetPageAt(const wxPoint& point) const
{
    const auto& pages = m_mediaView.GetStripPages();
    const wxPoint inStrip = point - GetStripOrigin();
    // The search also gives a page for a point in the gap before it, or above or below it, so the
    // rectangle decides. The size check covers a point to the right of the last page.
    const int page = m_mediaView.GetIndexFromScrollPos(inStrip.x);
    return IsMediaView() && page < static_cast<int>(pages.size()) && pages[page].rect.Contains(inStrip) ? page
                                                                                                        : -1;
}

String JPUIJobViewPanel2::Describe(int page) const
{
    const PAGEINFO& record = m_mediaView.GetStripPages()[page].record;
    return DescribeMixedMedia(Session(), record.m_eMMType, record.m_strMediaRange);
}

void JPUIJobViewPanel2::DrawMediaView(wxDC& dc)
{
    const wxRect area = GetPageArea().GetClientRect();
    const auto& pages = m_mediaView.GetStripPages();
    if (pages.empty()) {
        dc.SetTextForeground(GetFaintColor());
        return dc.DrawLabel(UILanguageManager::Localize(L"Not defined"), area, wxALIGN_CENTER);
    }
    // A caption reaches a little beyond its page.
    const wxPoint origin = GetStripOrigin();
    // With the origin at -200 the search starts at 190. Text and mark may be 16 pixels wider than
    // the page, 8 on each side, which the margin of 10 covers.
    for (size_t page = m_mediaView.GetIndexFromScrollPos(-origin.x - kMargin);
         page < pages.size() && origin.x + pages[page].rect.x < area.width + kMargin; ++page)
        m_mediaView.DrawPage(dc, origin + pages[page].rect.GetPosition(), pages[page].record);
}

wxString JPUIJobViewPanel2::GetTooltip(const wxPoint& point) const
{
    const int page = GetPageAt(point);
    String settings;
    if (page < 0 || !GetMixedMediaToolTips(*this, m_mediaView.GetPageInfo(),
                                           m_mediaView.GetStripPages()[page].entry + 1, {}, settings))
        return {};
    return (Describe(page) + L"\n" + settings).Trim();
}

std::unique_ptr<wxMenu> JPUIJobViewPanel2::MakeMenu(MixedMediaPanel& panel, int page) const
{
    // The entry in the model, not the place in the strip, from which finishing subsets are left
    // out.
    const int entry = m_mediaView.GetStripPages()[page].entry;
    const MixedMediaEditor* editor = MixedMediaEditor::Of(Session());

    auto menu = std::make_unique<wxMenu>();
    menu->Append(kGoToMixedMedia,
                 UILanguageManager::Localize(L"Go To") + L" " + UILanguageManager::Localize(L"Mixed Media"));
    // An ampersand in the description would otherwise mark a shortcut letter.
    menu->Append(kEditEntry, UILanguageManager::Localize1(L"&Edit") + L" " +
                                 wxControl::EscapeMnemonics(Describe(page)) + L"...");
    menu->Enable(kEditEntry, editor && editor->GetAllowed().entries);
    // The handlers keep a reference to the panel, so the menu must not outlive it.
    menu->Bind(
        wxEVT_MENU, [&panel, entry](wxCommandEvent&) { panel.ShowEntry(entry); }, kGoToMixedMedia);
    menu->Bind(
        wxEVT_MENU, [&panel, entry](wxCommandEvent&) { panel.EditSetting(entry); }, kEditEntry);
    return menu;
}

void JPUIJobViewPanel2::OnRButton(wxMouseEvent& event)
{
    const int page = GetPageAt(event.GetPosition());
    MixedMediaPanel* panel = Session().GetMixedMediaUI();
    if (page < 0 || !panel) return;
    GetPageArea().UnsetToolTip();
    // PopupMenu returns after the menu has closed, and the temporary owner lives until the end of
    // this statement.
    GetPageArea().PopupMenu(MakeMenu(*panel, page).get(), event.GetPosition());
}

// ---------------------------------------------------------------------- Screen readers

int JPUIJobViewPanel2::GetAccessibleRowCount() const
{
    return IsMediaView() ? static_cast<int>(m_mediaView.GetStripPages().size()) : GetJobCount();
}

int JPUIJobViewPanel2::GetAccessibleColumnCount() const
{
    return IsMediaView() ? 1 : static_cast<int>(m_columns.size());
}

wxString JPUIJobViewPanel2::GetAccessibleColumnTitle(int column) const
{
    return IsMediaView() ? GetTitle() : m_columns[column].title;
}

accessibility::Item JPUIJobViewPanel2::GetAccessibleItem(int row, int column) const
{
    accessibility::Item item{accessibility::Role::Cell, {}, 0, {}};
    if (IsMediaView()) {
        item.text = Describe(row);
        item.rect = m_mediaView.GetStripPages()[row].rect;
        item.rect.Offset(GetStripOrigin());
    } else {
        item.text = m_columns[column].cells.at(row);
        item.rect = {GetColumnLeft(column), row * GetRowHeight() - GetScrollOffset().y,
                     m_columns[column].width, GetRowHeight()};
    }
    // An item scrolled out of sight ends up with an empty rectangle.
    item.rect.Intersect(GetPageArea().GetClientRect());
    return item;
}
