/*
 * Finds the entry that a key or typed text leads to, and describes entries for accessibility. Move
 * and Type take the current index and return the new one, or the same one when nothing fits, so
 * the caller needs no error case. Both pass over unselectable entries but stop at disabled ones,
 * which may be chosen. Between calls ListKeys remembers just the typed letters and the time of the
 * last one.
 */
#include "ListEntries.h"

#include "jp/core/UILanguageManager.h"

#include <algorithm>

#include <wx/defs.h>

namespace
{
constexpr std::chrono::seconds kTypingPause(1);

/// The first selectable entry from `index` on in the direction of `step`, or -1.
int Selectable(const ListEntries& entries, int index, int step)
{
    for (; index >= 0 && index < static_cast<int>(entries.size()); index += step)
        if (entries[index].m_bSelectable) return index;
    return wxNOT_FOUND;
}

/// The selectable entry at `index`, else beyond it, else before it.
int Nearest(const ListEntries& entries, int index, int step)
{
    // Needs at least one entry: with none the upper bound would be -1, below the lower one, which
    // std::clamp does not allow. Move returns before that.
    index = std::clamp(index, 0, static_cast<int>(entries.size()) - 1);
    const int found = Selectable(entries, index, step);
    return found != wxNOT_FOUND ? found : Selectable(entries, index, -step);
}

int FindPrefix(const ListEntries& entries, int first, const wxString& prefix)
{
    for (size_t tried = 0; tried < entries.size(); ++tried) {
        // Wraps round the end: with 5 entries and first = 3 the order is 3, 4, 0, 1, 2. A first
        // just past the end starts at 0, but it must not be negative.
        const size_t index = (first + tried) % entries.size();
        const CNListDataJP& entry = entries[index];
        // Entries under a heading are indented.
        const wxString start = entry.m_strText.Mid(entry.m_strText.find_first_not_of(' '), prefix.length());
        if (entry.m_bSelectable && start.CmpNoCase(prefix) == 0) return index;
    }
    return wxNOT_FOUND;
}
}  // namespace

bool CNListDataJP::IsSeparator() const
{
    return !m_bSelectable && m_strText.find_first_not_of("- ") == wxString::npos;
}

accessibility::Item CNListDataJP::ToAccessibleItem(bool selected, const wxRect& rect) const
{
    using namespace accessibility;
    if (IsSeparator()) return {Role::Separator, {}, kDisabled, rect};
    const unsigned states =
        (selected ? kSelected : 0u) | (m_bSelectable ? 0u : kDisabled) | (m_bEnabled ? 0u : kGray);
    return {Role::ListItem, m_strText, states, rect};
}

wxString CNListDataJP::GetAccessibleNote() const
{
    if (m_bEnabled || !m_bSelectable) return m_pictureNote;
    const wxString conflict = UILanguageManager::Localize(L"Conflict");
    return m_pictureNote.empty() ? conflict : m_pictureNote + ", " + conflict;
}

int FindEntry(const ListEntries& entries, const wxString& text)
{
    for (size_t index = 0; index < entries.size(); ++index)
        if (entries[index].m_strText == text) return index;
    return wxNOT_FOUND;
}

bool ListKeys::IsMoveKey(int keyCode)
{
    constexpr int kKeys[] = {WXK_UP, WXK_DOWN, WXK_PAGEUP, WXK_PAGEDOWN, WXK_HOME, WXK_END};
    return std::count(std::begin(kKeys), std::end(kKeys), keyCode) > 0;
}

int ListKeys::Move(const ListEntries& entries, int current, int keyCode, int pageRows)
{
    if (entries.empty()) return current;
    const int all = entries.size();
    const int distance = keyCode == WXK_UP || keyCode == WXK_DOWN    ? 1
                         : keyCode == WXK_HOME || keyCode == WXK_END ? all
                                                                     : pageRows;
    const int step = keyCode == WXK_UP || keyCode == WXK_PAGEUP || keyCode == WXK_HOME ? -1 : 1;
    // Home from entry 3 of 10 aims at -7, which is clamped to 0; if 0 is a heading, the search
    // turns round and finds 1. With no selection (-1), Down aims at 0.
    const int target = Nearest(entries, current + step * distance, step);
    return target != wxNOT_FOUND ? target : current;
}

bool ListKeys::IsTyping(Clock::time_point now) const
{
    return !m_typed.empty() && now - m_lastKey < kTypingPause;
}

int ListKeys::Type(const ListEntries& entries, int current, wxUniChar letter, Clock::time_point now)
{
    if (!IsTyping(now)) m_typed.clear();
    m_typed += letter;
    m_lastKey = now;

    // "11" is looked for as it stands before it counts as "1" twice.
    int found = m_typed.length() > 1 ? FindPrefix(entries, std::max(current, 0), m_typed) : wxNOT_FOUND;
    // A repeated letter starts behind the current entry and so goes on to the next match, whereas
    // a longer text starts at the current entry, which may still fit.
    if (found == wxNOT_FOUND && m_typed.find_first_not_of(letter) == wxString::npos)
        found = FindPrefix(entries, current + 1, letter);
    return found != wxNOT_FOUND ? found : current;
}
