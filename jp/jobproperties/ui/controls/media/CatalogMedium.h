// One medium of the paper catalog, whether the catalog has families or not: what it is called in the window,
// what it sets, and how large it is. Sizes are (width, height) in hundredths of a point.
#pragma once

#include "jp/core/String.h"
#include "jp/core/VyxRange.h"

class JPUISession;

class CatalogMedium
{
public:
    CatalogMedium(const JPUISession& session, const String& key);
    /// What every medium sets. The present values of these never stand against a medium, which replaces them.
    static Strings GetKeywords(const JPUISession& session);

    /// Its option of the catalog control: the family, where it has one.
    const String& GetOption() const { return m_option; }
    /// Empty in a catalog without families.
    const String& GetFamilyMember() const { return m_member; }
    /// For a driver the page size comes as print size.
    KeyValues GetSettings() const;

    /// Bounds are inclusive. With `checkFeedDirection` a sheet that is fed short edge first is turned, if the
    /// printer takes it so.
    bool IsInRanges(const VYXRANGE& width, const VYXRANGE& height, bool checkFeedDirection) const;
    /// It has this size, a name or two lengths, the way it is fed.
    bool HasPaperSize(const String& size) const;

private:
    bool GetPageSize(String& size, bool* custom = nullptr) const;
    bool IsShortEdgeFeed() const;

    const JPUISession& m_session;
    String m_option;
    String m_member;
};
