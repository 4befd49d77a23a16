/*
 * Looks up the library's folder through the platform layer, compares strings and weighs colors,
 * without any state of its own.
 */
#include "CJPUtility.h"

#include <cwchar>

wxString CJPUtility::GetJP_Module_Path()
{
    return platform::LibraryFolder();
}

bool CJPUtility::IsLionDriver()
{
    return platform::IsDriverExtensionFolder(platform::LibraryFolder());
}

int CJPUtility::CompareStringData(const wxString& a, const wxString& b)
{
    return std::wcscoll(a.wc_str(), b.wc_str());
}

long CJPUtility::RGBtoGrayScale(long color)
{
    // The weights add up to 100 and the 50 rounds: pure red gives 7700 / 100 = 77, white 255.
    const long red = (color >> 16) & 0xFF, green = (color >> 8) & 0xFF, blue = color & 0xFF;
    return (30 * red + 59 * green + 11 * blue + 50) / 100;
}
