// The three keywords under which a list of settings can name its page size, each with the two that belong to
// custom sizes.
#pragma once

#include "jp/core/String.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

struct PageSizeForm {
    const wchar_t* size;
    /// Its value is "612.00 792.00", or "False" beside a named size.
    const wchar_t* customSize;
    /// The option of `size` that points to `customSize`.
    const wchar_t* customOption;
};

inline constexpr PageSizeForm kPageSize = {Key::PageSize, Key::CustomPageSize, L"CustomPageSize0"};
inline constexpr PageSizeForm kPrintSize = {Key::QZPrintSize, Key::CustomPrintSize, L"CustomPrintSize"};
inline constexpr PageSizeForm kUserPageSize = {Key::QZUserPageSize, Key::CustomUserPageSize,
                                               L"CustomUserPageSize0"};

/// Its value may be such a size; the window writes that with the decimal point of the user, all others with
/// ".".
inline bool MayHoldCustomSize(const String& keyword)
{
    return keyword == kPageSize.customSize || keyword == kPrintSize.customSize ||
           keyword == kUserPageSize.customSize || keyword == Key::QZBookCoverSize;
}

/// The settings of which each can bring another page size.
inline const Strings kPaperKeys = {Key::PageSize, Key::QZPrintSize, Key::QZPCMID, Key::QZSizeName};

/// The print size follows the document.
inline constexpr wchar_t kSameAsPageSize[] = L"SameAsPageSize";
inline constexpr wchar_t kNoCustomSize[] = L"False";
/// The size name, in the server's spelling, of a size that no medium of a family has.
inline constexpr wchar_t kCustomSizeName[] = L"custom_size_overide";
