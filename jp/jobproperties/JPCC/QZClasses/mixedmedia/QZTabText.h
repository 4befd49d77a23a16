// The text on a tab and its look.
#pragma once

#include "jp/core/String.h"

enum enumTabFontColorType : int { TAB_BLACK = 0, TAB_RED = 1, TAB_GREEN = 2, TAB_BLUE = 3 };
enum enumTabRotationType : int { TAB_ROTATE_270 = 0, TAB_ROTATE_90 = 1, TAB_ROTATE_0 = 2 };
enum enumTabAlignType : int { TAB_LEFT = 0, TAB_CENTER = 1, TAB_RIGHT = 2 };

struct VYX_TEXT_ATTRIBUTES {
    VYX_TEXT_ATTRIBUTES() = default;
    VYX_TEXT_ATTRIBUTES(const String& font, const String& fontSize, int rotation, int alignment, int color);

    void SetFontColor(const String& text);
    void SetRotation(const String& text);
    void SetAlignment(const String& text);
    /// Appends the six properties of a tab's text.
    void GetSettings(KeyValues& list) const;
    void SetSettings(const KeyValues& list);

    String m_font = L"Helvetica";
    String m_fontSize = L"12";
    /// The three choices also hold numbers that no choice stands for.
    int m_color = TAB_BLACK;
    String m_colorSpace = L"RGB";
    int m_rotation = TAB_ROTATE_270;
    int m_alignment = TAB_CENTER;
};

struct QZ_TAB_TEXT {
    void SetAttributes(const String& text, const String& font, const String& fontSize, int rotation,
                       int alignment, int color);

    /// From 1 to the number of tabs in a set.
    int m_position = 0;
    String m_text;
    /// The page beside which the tab goes, as typed.
    String m_page;
    bool m_before = false;
    VYX_TEXT_ATTRIBUTES m_attributes;
};
