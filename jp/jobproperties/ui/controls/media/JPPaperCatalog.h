// The copy of the paper catalog from which the user chooses. Its opener narrows it with a filter and hands it
// to the dialog, which only reads it. Rows stand in the model's order; in a catalog with families a row is
// one size of a family. No window is involved.
#pragma once

#include "jp/core/String.h"
#include "jp/core/VyxRange.h"

#include <functional>
#include <vector>

class JPUISession;
class QZControlInfo;

class JPPaperCatalog
{
public:
    static constexpr wchar_t kTrayHeader[] = L"TrayNo";

    struct Row {
        /// Of the medium, never of its family.
        String key;
        /// One for each header; trays stand there by name.
        Strings cells;
        /// Also when the printer has no name for the tray.
        bool hasTrays = false;
        bool inTray = false;
        /// It is not offered.
        bool filtered = false;
        /// It is offered, but conflicts with the settings.
        bool constrained = false;
    };

    /// One entry of a drop-down.
    struct Offer {
        String text;
        bool enabled = true;
    };
    /// How rows are held against the entries of a drop-down.
    struct Match {
        /// The entries are those of the catalog; otherwise they are page sizes.
        bool byCatalogId = false;
        /// Their texts are option keys; otherwise display names.
        bool byKey = false;
        // For page sizes only.
        bool tabOnly = false;
        bool keepCustomSizes = false;
    };

    JPPaperCatalog() = default;
    /// With `noConstraints` no row counts as constrained. The session must outlive the filtering.
    explicit JPPaperCatalog(const JPUISession& session, bool noConstraints = false);

    /// Offers the rows whose size lies in the ranges, or all when a range is inverted. With
    /// `checkFeedDirection` a sheet that is fed short edge first is turned.
    void SetFilters(const VYXRANGE& width, const VYXRANGE& height, bool checkFeedDirection);
    /// Of the rows that are still offered, keeps those for whose index the function answers true.
    void KeepRows(const std::function<bool(int row)>& keep);
    /// Keeps the rows that a drop-down offers; those that it shows gray are the constrained ones.
    void SetMixedMedia(const std::vector<Offer>& offers, const Match& match);
    void SetTabMediaFilter(const std::vector<Offer>& pageSizes, bool tabOnly, bool keepCustomSizes);

    /// (key, display name).
    KeyValues m_headers;
    std::vector<Row> m_rows;
    /// After a drop-down's filter: its owner deals with conflicts, so constrained rows can be chosen.
    bool m_bOffersConstrained = false;

private:
    void NameTrays();
    bool IsConstrained(const QZControlInfo& printer, const String& key) const;

    const JPUISession* m_session = nullptr;
};
