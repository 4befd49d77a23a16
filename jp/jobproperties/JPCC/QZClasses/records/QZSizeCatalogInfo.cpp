/*
 * Answers questions about paper sizes from the attribute texts that the server sent for each size
 * key. The name, dimension, feed direction and flag queries go through GetAttribute, where an
 * unknown key gives an empty text. GetPaperDimension builds on the feed direction and the custom
 * flag, and GetPaperNameFromSize searches in the other direction, from measures to key, using
 * those same turned dimensions.
 */
#include "QZSizeCatalogInfo.h"

#include "jp/core/Lists.h"
#include "jp/core/Results.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/core/VyxRange.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"

#include <cstdlib>

String QZSizeCatalogInfo::GetAttribute(const String& key, const wchar_t* attribute) const
{
    const auto found = m_sizes.find(key);
    return found == m_sizes.end() ? String() : StrUtl::GetValue(found->second, attribute);
}

void QZSizeCatalogInfo::GetPaperSizeKeysValuesFromSizeCatalog(KeyValues& out, bool publishedOnly,
                                                              bool withSameAsPageSize) const
{
    for (const auto& [key, attributes] : m_sizes) {
        if (publishedOnly && !IsPublished(key)) continue;
        const KeyValue size(key, GetPaperSizeName(key));
        // The front is that of the whole list, ahead of entries that the caller had put in before.
        if (key != kSameAsPageSize)
            out.push_back(size);
        else if (withSameAsPageSize)
            out.insert(out.begin(), size);
    }
}

bool QZSizeCatalogInfo::IsPublished(const String& key) const
{
    // The flag must be present and false, so a size missing from the catalog is not published.
    return GetAttribute(key, L"bUnpublish") == kFalse;
}

bool QZSizeCatalogInfo::IsCustom(const String& key) const
{
    // Tested first, because this option would otherwise count as custom whenever the catalog does
    // not hold it.
    if (key == kUserPageSize.customOption) return false;
    return m_sizes.count(key) == 0 || GetAttribute(key, L"bCustom") == kTrue;
}

String QZSizeCatalogInfo::GetPaperSizeName(const String& key) const
{
    return GetAttribute(key, L"Name");
}

String QZSizeCatalogInfo::GetPaperDimension(const String& key) const
{
    String text = GetAttribute(key, L"PaperDimension");
    GetStringWithoutQuote(text);
    if (GetPaperFeedDirection(key).CompareNoCase(L"LongEdge") != 0 || IsCustom(key)) return text;

    VYXRANGE size;
    size.SetRange(text);
    // A text without two nonzero numbers cannot be turned and is returned as it stands.
    if (!size.minimum || !size.maximum) return text;
    // Swaps the two lengths: "595.28 841.89" becomes "841.89 595.28".
    return StrFmt::GetConvertValue(VYXRANGE(size.maximum, size.minimum).GetRange());
}

String QZSizeCatalogInfo::GetPaperFeedDirection(const String& key) const
{
    String direction = GetAttribute(key, L"PaperFeedDirection");
    GetStringWithoutQuote(direction);
    return direction;
}

void QZSizeCatalogInfo::GetStringWithoutQuote(wxString& text)
{
    if (text.StartsWith(L"\"")) text.erase(0, 1);
    if (text.EndsWith(L"\"")) text.RemoveLast();
}

bool QZSizeCatalogInfo::IsValidPPDValue(const String& value) const
{
    return Has(m_ppdSizes, value);
}

bool QZSizeCatalogInfo::IsValidValue(const String& value) const
{
    return m_sizes.count(value) != 0 || IsValidPPDValue(value);
}

int QZSizeCatalogInfo::GetPaperNameFromSize(long width, long height, String& key) const
{
    constexpr long kTolerance = 300;
    const auto near = [](long wanted, uint64_t length) {
        // The cast to a signed type matters: an unsigned difference would wrap when the wanted
        // length is the smaller one.
        return std::labs(wanted - static_cast<long>(length)) < kTolerance;
    };
    for (const auto& [name, attributes] : m_sizes) {
        if (!IsPublished(name)) continue;
        const String dimension = GetPaperDimension(name);
        if (dimension.empty()) continue;

        VYXRANGE size;
        size.SetRange(dimension);
        // Width is compared with the first number and height with the second, so a size fed long
        // edge first matches in its turned form. A width of 59500 against 59528 differs by 28 and
        // passes; a difference of exactly 300 does not. The first match in key order wins.
        if (near(width, size.minimum) && near(height, size.maximum)) {
            key = name;
            return kOk;
        }
    }
    return kFailed;
}
