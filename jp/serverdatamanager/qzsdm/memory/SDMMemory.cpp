#include "SDMMemory.h"

#include "SDMParts.h"

#include <cstdlib>
#include <cwchar>

namespace
{
/// Stands in front of every block. Its size keeps the data aligned as `malloc` aligns it.
struct Header {
    char padding[14];
    char letter;
    char mark;
};
static_assert(sizeof(Header) == 16);

constexpr unsigned long kLargest = static_cast<unsigned long>(PTRDIFF_MAX) - sizeof(Header);

/// By sdmMemType.
constexpr char kLetters[] = "VFKYTZJ";

void FreeParts(SDMKeyValue& pair)
{
    SDMFree(pair.pszKey);
    SDMFree(pair.pszValue);
}

void FreeParts(SDMFontInfo& font)
{
    SDMFree(font.pszFontName);
    SDMFree(font.pSizes);
}

void FreeParts(SDMTrayInfo& tray)
{
    for (wchar_t* text :
         {tray.pszTrayKey, tray.pszTrayName, tray.pszMediaKey, tray.pszMediaName, tray.pszMediaTypeKey,
          tray.pszMediaTypeName, tray.pszMediaWeightKey, tray.pszMediaWeightName})
        SDMFree(text);
}

void FreeParts(SDMTonerInfo& toner)
{
    SDMFree(toner.pszColorant);
    SDMFree(toner.pszSpecialtyName);
}

template <typename Array, typename Entry, typename Count>
void FreeEntries(void* block, Entry* Array::*entries, Count Array::*count)
{
    const Array& array = *static_cast<Array*>(block);
    for (Count i = 0; array.*entries && i < array.*count; ++i)
        FreeParts((array.*entries)[i]);
    SDMFree(array.*entries);
}

void FreeOwned(void* block, char letter)
{
    switch (letter) {
        case kLetters[sdmMemFontInfoArray]:
            return FreeEntries(block, &SDMFontInfoArray::pFonts, &SDMFontInfoArray::ulCount);
        case kLetters[sdmMemKeyValueList]:
            return FreeEntries(block, &SDMKeyValueList::pKeyValues, &SDMKeyValueList::ulCount);
        case kLetters[sdmMemTrayInfoArray]:
            return FreeEntries(block, &SDMTrayInfoArray::pTrays, &SDMTrayInfoArray::nCount);
        case kLetters[sdmMemTonerInfoArray]:
            return FreeEntries(block, &SDMTonerInfoArray::pToners, &SDMTonerInfoArray::nCount);
        case kLetters[sdmMemKeyValue]:
            return FreeParts(*static_cast<SDMKeyValue*>(block));
        case kLetters[sdmMemJobDataList]:
            return SDMFree(static_cast<_SDMJobDataList*>(block)->pJobs);
    }
}

SDMList MakeEmptyPairs(size_t count)
{
    SDMList list = MakeSDMBlock<SDMKeyValueList>(1, sdmMemKeyValueList);
    list->pKeyValues = MakeSDMBlock<SDMKeyValue>(count).release();
    list->ulCount = count;
    return list;
}

void FreeCallocTexts(wchar_t** texts, long count)
{
    for (long i = 0; texts && i < count; ++i)
        std::free(texts[i]);
    std::free(texts);
}

/// Stores what `make` builds, or null.
template <typename T, typename Make>
bool TryStore(T** out, Make make)
{
    try {
        *out = make().release();
    } catch (const std::bad_alloc&) {
        *out = nullptr;
    }
    return *out != nullptr;
}
}  // namespace

void* SDMRealloc(void* block, unsigned long size)
{
    if (!block) return SDMAlloc(size, sdmMemPlain);
    if (size > kLargest) return nullptr;
    auto* header = static_cast<Header*>(std::realloc(static_cast<Header*>(block) - 1, sizeof(Header) + size));
    return header ? header + 1 : nullptr;
}

void* SDMAlloc(unsigned long size, sdmMemType type)
{
    if (size > kLargest) return nullptr;
    auto* header = static_cast<Header*>(std::calloc(1, sizeof(Header) + size));
    if (!header) return nullptr;
    header->letter = kLetters[type];
    header->mark = 'R';
    return header + 1;
}

void SDMFree(void* block)
{
    if (!block) return;
    Header* header = static_cast<Header*>(block) - 1;
    FreeOwned(block, header->letter);
    std::free(header);
}

void SDMFreeKeyValue(SDMKeyValue* pair)
{
    if (!pair) return;
    FreeParts(*pair);
    *pair = {};
}

void SDMFreeJobList(_SDMJobDataList* list)
{
    if (!list) return;
    SDMFree(list->pJobs);
    *list = {};
}

SDMText MakeSDMText(const wxString& text)
{
    SDMText copy = MakeSDMBlock<wchar_t>(text.length() + 1);
    std::wmemcpy(copy.get(), text.wc_str(), text.length());
    return copy;
}

SDMList MakeSDMList(const KeyValues& pairs)
{
    SDMList list = MakeEmptyPairs(pairs.size());
    for (size_t i = 0; i < pairs.size(); ++i) {
        list->pKeyValues[i].pszKey = MakeSDMText(pairs[i].key).release();
        list->pKeyValues[i].pszValue = MakeSDMText(pairs[i].value).release();
    }
    return list;
}

SDMList MakeSDMKeyList(const Strings& keys)
{
    SDMList list = MakeEmptyPairs(keys.size());
    for (size_t i = 0; i < keys.size(); ++i)
        list->pKeyValues[i].pszKey = MakeSDMText(keys[i]).release();
    return list;
}

wchar_t** MakeCallocTexts(const Strings& texts)
{
    if (texts.empty()) return nullptr;
    auto** array = static_cast<wchar_t**>(std::calloc(texts.size(), sizeof(wchar_t*)));
    if (!array) throw std::bad_alloc();
    for (size_t i = 0; i < texts.size(); ++i) {
        array[i] = wcsdup(texts[i].wc_str());
        if (array[i]) continue;
        FreeCallocTexts(array, static_cast<long>(i));
        throw std::bad_alloc();
    }
    return array;
}

bool SDMAllocWFromString(const wxString& text, wchar_t** out)
{
    return out && TryStore(out, [&] { return MakeSDMText(text); });
}

long SDMAllocKeyValueListFromKeyValueSet(const KeyValues& pairs, SDMKeyValueList** out)
{
    if (!out) return SDM_ERR_ARGUMENT;
    return TryStore(out, [&] { return MakeSDMList(pairs); }) ? SDM_OK : SDM_ERR_MEMORY;
}

KeyValues ToKeyValues(const SDMKeyValueList* list)
{
    KeyValues pairs;
    if (!list || !list->pKeyValues) return pairs;
    pairs.reserve(list->ulCount);
    for (unsigned long i = 0; i < list->ulCount; ++i)
        pairs.emplace_back(list->pKeyValues[i].pszKey, list->pKeyValues[i].pszValue);
    return pairs;
}

Strings ToStrings(const wchar_t* const* texts, long count)
{
    return texts && count > 0 ? Strings(texts, texts + count) : Strings();
}

Strings TakeCallocTexts(wchar_t** texts, long count)
{
    Strings copies = ToStrings(texts, count);
    FreeCallocTexts(texts, count);
    return copies;
}
