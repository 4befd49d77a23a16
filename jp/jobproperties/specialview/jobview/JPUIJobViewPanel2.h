// The right panel of the job view: the mixed-media pages of one job, or for several jobs a column for each
// setting of the group that the main window shows.
#pragma once

#include "JPUIJobViewBase.h"

#include <memory>

class JPUIContainer;
class MixedMediaPanel;
class wxMenu;

class JPUIJobViewPanel2 : public JPUIJobViewBase
{
public:
    JPUIJobViewPanel2(long session, wxWindow* parent, JPJobMediaView& view);

    /// Its keywords become the columns, from the next UpdateSettings on. Null for none.
    void SetUIContainer(JPUIContainer* group);
    void UpdateSettings();
    /// The columns that depend on the keyword.
    void UpdateSetting(const String& key);

    /// For a page of the strip: go to its entry, or edit it. The panel outlives the menu.
    std::unique_ptr<wxMenu> MakeMenu(MixedMediaPanel& panel, int page) const;

    wxString GetTooltip(const wxPoint& point) const override;
    int GetAccessibleRowCount() const override;
    int GetAccessibleColumnCount() const override;
    wxString GetAccessibleColumnTitle(int column) const override;
    accessibility::Item GetAccessibleItem(int row, int column) const override;

private:
    struct Column {
        String key;
        String title;
        /// One for each selected job.
        Strings cells;
        /// With the gap behind it.
        int width = 0;
    };

    wxSize GetContentSize() const override;
    void DrawPanel(wxDC& dc) override;
    void DrawTitle(wxDC& dc) override;

    Column ReadColumn(const String& key) const;
    int GetColumnLeft(int column) const;
    int GetJobCount() const;
    void DrawSettings(wxDC& dc);

    wxPoint GetStripOrigin() const;
    /// -1 beside the pages.
    int GetPageAt(const wxPoint& point) const;
    String Describe(int page) const;
    void DrawMediaView(wxDC& dc);
    void OnRButton(wxMouseEvent& event);

    Strings m_keys;
    std::vector<Column> m_columns;
};
