// How the user left the windows of a session, kept from one session to the next as a list of pairs; and the
// modes that controls consult while they are built, which are not kept. Windows read and write the fields.
#pragma once

#include "jp/core/String.h"

#include <array>
#include <optional>
#include <vector>

#include <wx/gdicmn.h>

class JPUIConfig
{
public:
    /// Red + 256 × green + 65536 × blue, as wxColour takes it and GetRGB gives it.
    using Rgb = unsigned long;

    /// Takes what it knows; other pairs go out again as they came.
    void SetUIConfig(const KeyValues& pairs);
    /// `full`: with the custom colors and the custom document size.
    KeyValues GetUIConfig(bool full) const;

    // Whether a sub-group, or a group of the summary, is expanded.
    bool GetSubHeaderStatus(const String& name) const;
    void UpdateSubHeaderStatus(const String& name, bool expanded);
    bool GetSummaryHeaderStatus(const String& group) const;
    void UpdateSummaryHeaderStatus(const String& group, bool expanded);

    // The columns of the paper catalog, in order.
    void ResetPCHeaderInfo() { m_catalogColumns.clear(); }
    void AddPCHeaderInfo(const String& key, int width, bool shown, bool sorted);
    /// Appends.
    void GetPCHeaderKeys(Strings& keys) const;
    /// The outputs stay as they are for a column that was never stored.
    void GetPCHeaderInfo(const String& key, int& width, bool& shown, bool& sorted) const;
    /// Empty when the list is not sorted.
    String GetPCSortHeaderKey() const;

    /// A size of nothing is not kept.
    void SetCustomPageSize(const String& size);

    // ------------------------------------------------------------------ Kept. -1 leaves it to the toolkit.

    // The main window.
    wxPoint m_mainPosition{60, 60};
    wxSize m_mainSize{750, 900};
    bool m_bMaximized = false;
    int m_iActivePanel = 0;
    bool m_bJobOverview = false;
    int m_iSummaryGroupHeaderWidth = -1;
    /// The keywords of the quick-access group; empty until the user chooses them.
    Strings m_szBasicControlKeys;

    // The list of mixed media.
    bool m_bMixedMediaShowAll = true;
    bool m_bMixedMediaShowCovers = false;
    bool m_bMixedMediaShowPageRanges = false;
    bool m_bMixedMediaShowBlankPages = false;
    bool m_bMixedMediaShowTabs = false;
    /// Read, but never written.
    int m_iMixedMediaListCtrlWidth = -1;
    std::vector<int> m_mixedMediaHeaderWidths;

    // Its dialogs.
    wxPoint m_coverDialogPosition{-1, -1};
    wxPoint m_pageRangeDialogPosition{-1, -1};
    wxPoint m_blankDialogPosition{-1, -1};
    wxPoint m_tabDialogPosition{-1, -1};
    wxSize m_mixedMediaDialogSize{600, 460};
    int m_iTabHeaderPageWidth = 70;
    int m_iTabHeaderTextWidth = 160;
    int m_iTabHeaderTextAttrWidth = 250;

    // The paper catalog.
    wxPoint m_catalogPosition{-1, -1};
    wxSize m_catalogSize{700, 460};
    /// 0 ascending, 1 descending.
    int m_iCatalogSortOrder = 0;

    // The booklet maker.
    wxPoint m_bookletMakerPosition{-1, -1};
    int m_iBookletMakerStartPage = 0;
    Strings m_szBookletCustomCoverSizes;

    // "612 792", in points; empty until the user has typed one.
    String m_strCustomPageSize;
    String m_strCustomDocumentSize;
    /// Those of the color chooser.
    std::array<std::optional<Rgb>, 16> m_customColors;

    // ------------------------------------------------------------------ Not kept

    Rgb m_clrConstraintText = 0x8C8C8C;
    /// Lists in place of drop-downs, and no icons.
    bool m_bSimpleUI = false;
    bool m_bShowIcons = true;
    /// While a group is built whose labels stand beside the controls.
    bool m_bAlignedLayout = false;
    /// While a setting is edited in the summary's pop-up.
    bool m_bPopupEdit = false;
    bool m_bMultiJobSelected = false;
    /// "Inch" or "MM", as the user has chosen it on a page of the booklet; else empty.
    String m_strBookletUnit;
    /// The host, or the imposition editor, opens the media dialogs one by one.
    bool m_bPICMode = false;

private:
    struct CatalogColumn {
        String key;
        int width;
        bool shown;
        bool sorted;
    };

    void SetValueFromKey(const String& key, const String& value);
    void AddCatalogColumn(const String& entry);

    std::vector<CatalogColumn> m_catalogColumns;
    /// The states of sub-groups, and the keys of other versions.
    KeyValues m_szKeyValues;
};
