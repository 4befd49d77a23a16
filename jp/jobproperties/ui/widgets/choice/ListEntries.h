// The entries of a list or drop-down, and how the keyboard moves among them. No window is involved.
#pragma once

#include "toolkit/accessibility/Accessible.h"

#include <chrono>
#include <vector>

#include <wx/bitmap.h>
#include <wx/colour.h>
#include <wx/string.h>

struct CNListDataJP {
    CNListDataJP(const wxString& text, bool enabled = true) : m_strText(text), m_bEnabled(enabled) {}

    /// An unselectable entry of dashes, or without text, is drawn as a rule.
    bool IsSeparator() const;
    accessibility::Item ToAccessibleItem(bool selected, const wxRect& rect) const;
    /// What only the eye sees: the meaning of the picture, and that the entry is gray.
    wxString GetAccessibleNote() const;

    wxString m_strText;
    /// A disabled entry is gray, but can be chosen: its owner then explains the conflict.
    bool m_bEnabled;
    bool m_bSelectable = true;
    /// The background, when it is OK.
    wxColour m_color;
    /// Before the text, when it is OK.
    wxBitmap m_picture;
    /// What the picture says, for those who do not see it.
    wxString m_pictureNote;
};

using ListEntries = std::vector<CNListDataJP>;

/// What stands before a text that has a picture.
constexpr int kEntryPictureRoom = 20;

/// The first entry with exactly this text, or -1.
int FindEntry(const ListEntries& entries, const wxString& text);

class ListKeys
{
public:
    using Clock = std::chrono::steady_clock;

    static bool IsMoveKey(int keyCode);
    /// The entry to which an arrow, paging, Home or End key leads from `current` (-1: none), past
    /// unselectable ones; `current` when there is nowhere to go.
    static int Move(const ListEntries& entries, int current, int keyCode, int pageRows);

    /// The entry that begins with what was typed within the last second; the same letter again goes on to the
    /// next that begins with it. `current` when there is none.
    int Type(const ListEntries& entries, int current, wxUniChar letter, Clock::time_point now = Clock::now());
    /// A blank then belongs to the typed text.
    bool IsTyping(Clock::time_point now = Clock::now()) const;

private:
    wxString m_typed;
    Clock::time_point m_lastKey;
};
