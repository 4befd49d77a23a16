// The paper sizes that the server offers beyond, or instead of, those of the printer description.
//
// A size is named by its page-size option key. An unknown size answers empty texts.
#pragma once

#include "jp/core/String.h"

#include <map>

class QZSizeCatalogInfo
{
public:
    virtual ~QZSizeCatalogInfo() = default;

    // The server's data: size key to its attributes.
    void SetSizeCatalogData(const std::map<String, KeyValues>& sizes) { m_sizes = sizes; }
    void ClearSizeCatalogData() { m_sizes.clear(); }
    /// The page-size option keys of the printer description.
    void SetPPDSizes(const Strings& sizes) { m_ppdSizes = sizes; }

    /// Appends (size key, name); "SameAsPageSize" goes to the front, or is left out.
    void GetPaperSizeKeysValuesFromSizeCatalog(KeyValues& out, bool publishedOnly,
                                               bool withSameAsPageSize) const;
    bool IsPublished(const String& key) const;
    /// A size that the catalog does not hold counts as custom.
    bool IsCustom(const String& key) const;
    String GetPaperSizeName(const String& key) const;
    /// "595.28 841.89" in points; turned for a size that is fed long edge first, unless it is custom.
    String GetPaperDimension(const String& key) const;
    /// "LongEdge", "ShortEdge".
    String GetPaperFeedDirection(const String& key) const;
    bool IsValidPPDValue(const String& value) const;
    bool IsValidValue(const String& value) const;
    /// The published size within 3 points of the given one, in hundredths of a point.
    int GetPaperNameFromSize(long width, long height, String& key) const;

    static void GetStringWithoutQuote(wxString& text);

    /// Kept for the model: (size name, page size) whose constraints were copied.
    void SetStoredConstraintInfo(const KeyValues& info) { m_storedConstraintInfo = info; }
    const KeyValues& GetStoredConstraintInfo() const { return m_storedConstraintInfo; }

private:
    String GetAttribute(const String& key, const wchar_t* attribute) const;

    std::map<String, KeyValues> m_sizes;
    Strings m_ppdSizes;
    KeyValues m_storedConstraintInfo;
};
