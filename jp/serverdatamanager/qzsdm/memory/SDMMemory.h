// The memory that crosses the C boundary, and the way between it and the library's own strings and lists.
//
//     SDMPtr<SDMKeyValueList> list;
//     if (table.GetColorKeysFactoryDefaultValues(table.pOwner, 0, list.Out()) == SDM_OK)
//         Use(ToKeyValues(list.get()));
//     table.PrintSave(table.pOwner, job, MakeSDMList(settings).get());
//
// A block knows its kind, so one SDMFree releases a whole structure, on any thread.
#pragma once

#include "jp/core/String.h"

#include <new>
#include <utility>
#include <vyxjp/sdm.h>

enum sdmMemType {
    sdmMemPlain,
    sdmMemFontInfoArray,
    sdmMemKeyValueList,
    sdmMemTrayInfoArray,
    sdmMemTonerInfoArray,
    sdmMemKeyValue,
    sdmMemJobDataList,
};

/// Cleared memory; null when there is none.
void* SDMAlloc(unsigned long size, sdmMemType type);
/// The block with another size, perhaps elsewhere; null, and the old one still good, when there is no memory.
/// What is added is not cleared. It is only for plain blocks, and for null.
void* SDMRealloc(void* block, unsigned long size);
/// Only for blocks of SDMAlloc, and for null.
void SDMFree(void* block);

/// Owns one block.
template <typename T>
class SDMPtr
{
public:
    SDMPtr() = default;
    explicit SDMPtr(T* block) : m_block(block) {}
    SDMPtr(SDMPtr&& other) noexcept : m_block(other.release()) {}
    SDMPtr& operator=(SDMPtr&& other) noexcept
    {
        SDMFree(std::exchange(m_block, other.release()));
        return *this;
    }
    ~SDMPtr() { SDMFree(m_block); }

    T* get() const { return m_block; }
    T* operator->() const { return m_block; }
    T& operator*() const { return *m_block; }
    explicit operator bool() const { return m_block != nullptr; }
    T* release() { return std::exchange(m_block, nullptr); }

    /// For a call that stores a new block; the old one goes.
    T** Out()
    {
        SDMFree(release());
        return &m_block;
    }

private:
    T* m_block = nullptr;
};

using SDMText = SDMPtr<wchar_t>;
using SDMList = SDMPtr<SDMKeyValueList>;

// To C. These throw std::bad_alloc.

/// `count` cleared records in one block.
template <typename T>
SDMPtr<T> MakeSDMBlock(size_t count = 1, sdmMemType type = sdmMemPlain)
{
    void* block = count <= static_cast<size_t>(-1) / sizeof(T) ? SDMAlloc(count * sizeof(T), type) : nullptr;
    if (!block) throw std::bad_alloc();
    return SDMPtr<T>(static_cast<T*>(block));
}
SDMText MakeSDMText(const wxString& text);
SDMList MakeSDMList(const KeyValues& pairs);
/// A list whose values are null.
SDMList MakeSDMKeyList(const Strings& keys);
/// An array and its texts for the C library's `free`; null for no texts.
wchar_t** MakeCallocTexts(const Strings& texts);

// The same with results. What `out` held is overwritten; on failure it is null.

bool SDMAllocWFromString(const wxString& text, wchar_t** out);
/// SDM_OK, SDM_ERR_ARGUMENT or SDM_ERR_MEMORY.
long SDMAllocKeyValueListFromKeyValueSet(const KeyValues& pairs, SDMKeyValueList** out);

// From C. Null lists and texts are empty; `String(text.get())` reads a single text.

KeyValues ToKeyValues(const SDMKeyValueList* list);
Strings ToStrings(const wchar_t* const* texts, long count);
/// Reads and releases an array of the slots that use the C library's allocator.
Strings TakeCallocTexts(wchar_t** texts, long count);
