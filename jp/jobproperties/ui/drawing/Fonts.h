// The fonts of the library's windows: the desktop's face, which falls back by script, in the library's sizes.
#pragma once

#include <wx/font.h>

/// Every size of a font is given in pixels at normal density.
wxFont UIFontOfSize(int size, wxFontWeight weight = wxFONTWEIGHT_NORMAL);

constexpr int kSmallFontSize = 9;
constexpr int kDefaultFontSize = 11;
constexpr int kTitleFontSize = 13;
constexpr int kSubHeaderFontSize = 12;

// Functions, since no font can be made before the toolkit runs. Their text color is black.
inline wxFont VYXFont_Default()
{
    return UIFontOfSize(kDefaultFontSize);
}
inline wxFont VYXFont_DefaultLight()
{
    return UIFontOfSize(kDefaultFontSize, wxFONTWEIGHT_LIGHT);
}
inline wxFont VYXFont_DefaultBold()
{
    return UIFontOfSize(kDefaultFontSize, wxFONTWEIGHT_BOLD);
}
inline wxFont VYXFont_Small()
{
    return UIFontOfSize(kSmallFontSize);
}
inline wxFont VYXFont_SmallLight()
{
    return UIFontOfSize(kSmallFontSize, wxFONTWEIGHT_LIGHT);
}
inline wxFont VYXFont_SmallBold()
{
    return UIFontOfSize(kSmallFontSize, wxFONTWEIGHT_BOLD);
}
inline wxFont VYXFont_Title()
{
    return UIFontOfSize(kTitleFontSize);
}
inline wxFont VYXFont_TitleLight()
{
    return UIFontOfSize(kTitleFontSize, wxFONTWEIGHT_LIGHT);
}
inline wxFont VYXFont_TitleBold()
{
    return UIFontOfSize(kTitleFontSize, wxFONTWEIGHT_BOLD);
}
