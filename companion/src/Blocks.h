// Memory on its way to a caller: blocks that lumetra_free releases, lists of them, and records that share one
// block with everything that they point at.
#pragma once

#include "vrok10.h"

#include <cstring>
#include <memory>
#include <memory_resource>
#include <new>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

namespace companion
{

struct FreeBlock {
    void operator()(void* block) const { lumetra_free(block); }
};

template <class T>
using Block = std::unique_ptr<T, FreeBlock>;

template <class T>
Block<T> allocate(size_t count)
{
    auto* block = static_cast<T*>(lumetra_calloc(count, sizeof(T)));
    if (!block) throw std::bad_alloc();
    return Block<T>(block);
}

/// An array of blocks of their own.
template <class T>
class BlockList
{
public:
    /// No array at all for an empty list.
    explicit BlockList(size_t capacity) : m_items(capacity ? allocate<T*>(capacity) : nullptr) {}
    BlockList(BlockList&& other) noexcept
        : m_items(std::move(other.m_items)), m_count(std::exchange(other.m_count, 0))
    {
    }
    ~BlockList()
    {
        for (size_t i = 0; m_items && i < m_count; ++i)
            lumetra_free(m_items.get()[i]);
    }

    void add(Block<T> item) { m_items.get()[m_count++] = item.release(); }
    T** release() { return m_items.release(); }

private:
    Block<T*> m_items;
    size_t m_count = 0;
};

/// The memory of one record while `oneBlock` fills it.
class Arena
{
public:
    Arena() = default;
    explicit Arena(char* block) : m_block(block) {}

    /// Zeroed; null for an empty array.
    template <class T>
    T* array(size_t count)
    {
        return count ? static_cast<T*>(take(count * sizeof(T))) : nullptr;
    }
    template <class T>
    T* record()
    {
        return array<T>(1);
    }
    char* text(std::string_view text)
    {
        auto* copy = array<char>(text.size() + 1);
        std::memcpy(copy, text.data(), text.size());
        return copy;
    }
    char** texts(const std::vector<std::string>& list)
    {
        auto** copies = array<char*>(list.size());
        for (size_t i = 0; i < list.size(); ++i)
            copies[i] = text(list[i]);
        return copies;
    }

    size_t used() const { return m_used; }

private:
    void* take(size_t size)
    {
        const size_t place = m_used;
        m_used += (size + 7) / 8 * 8;
        if (m_block) return m_block + place;
        return std::memset(m_scratch.allocate(size, 8), 0, size);
    }

    char* m_block = nullptr;  // null while measuring
    size_t m_used = 0;
    std::pmr::monotonic_buffer_resource m_scratch;
};

/// What `fill` returns with all that it points at, in one block. `fill` runs twice, first to measure, and
/// must take the same memory from its arena both times, that of the returned record or array first.
template <class Fill>
auto oneBlock(const Fill& fill)
{
    using Record = std::remove_pointer_t<decltype(fill(std::declval<Arena&>()))>;
    Arena measure;
    fill(measure);
    if (!measure.used()) return Block<Record>();
    auto block = allocate<char>(measure.used());
    Arena arena(block.get());
    fill(arena);
    return Block<Record>(reinterpret_cast<Record*>(block.release()));
}

inline Block<char> textBlock(std::string_view text)
{
    auto block = allocate<char>(text.size() + 1);
    std::memcpy(block.get(), text.data(), text.size());
    return block;
}

/// A list of texts, made from each item of a range.
template <class Range, class ToText>
BlockList<char> textList(const Range& range, const ToText& toText)
{
    BlockList<char> list(range.size());
    for (const auto& item : range)
        list.add(textBlock(toText(item)));
    return list;
}

inline BlockList<char> textList(const std::vector<std::string>& texts)
{
    return textList(texts, [](const std::string& text) -> const std::string& { return text; });
}

template <class T>
Block<T> numberArray(const std::vector<T>& numbers)
{
    if (numbers.empty()) return nullptr;
    auto block = allocate<T>(numbers.size());
    std::memcpy(block.get(), numbers.data(), numbers.size() * sizeof(T));
    return block;
}

/// Sets the outputs of a call before its work.
template <class... Out>
void clear(Out*... outputs)
{
    ((outputs ? void(*outputs = Out()) : void()), ...);
}

/// Copies a text into a buffer of the caller.
inline void giveText(char* buffer, const std::string& text, size_t size)
{
    if (!buffer) return;
    if (text.size() >= size) throw std::length_error("a text does not fit its buffer");
    std::memcpy(buffer, text.c_str(), text.size() + 1);
}

template <class T>
T* released(Block<T>&& block)
{
    return block.release();
}
template <class T>
T** released(BlockList<T>&& list)
{
    return list.release();
}
template <class T, class = std::enable_if_t<std::is_arithmetic_v<std::remove_reference_t<T>>>>
auto released(T&& number)
{
    return number;
}

inline void give() {}

/// Hands results out: output, result, output, result... All results exist before the first output is written,
/// and one that the caller does not want is released.
template <class Out, class Result, class... More>
void give(Out* output, Result&& result, More&&... more)
{
    if (output) *output = static_cast<Out>(released(std::forward<Result>(result)));
    give(std::forward<More>(more)...);
}

}  // namespace companion
