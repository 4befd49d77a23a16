// Small services for all windows. The library's look is light under every desktop theme, so nobody needs to
// ask for a dark one.
#pragma once

#include "UIText.h"
#include "jp/platform/LibraryFile.h"

class CJPUtility : public UIText
{
public:
    /// The folder of the library's own file, without a trailing separator.
    static wxString GetJP_Module_Path();
    /// The same folder. Keys of stored settings contain it.
    static wxString GetParentFolderOfJPModulePath() { return GetJP_Module_Path(); }

    /// The library runs as a print driver's dialog extension.
    static bool IsLionDriver();

    // What later systems take away or bring; see platform::SystemRelease.
    static bool IsLionOS() { return platform::SystemRelease() == 7; }
    static bool IsLionOSAndAbove() { return platform::SystemRelease() >= 7; }
    static bool IsOSX109AndAbove() { return platform::SystemRelease() >= 9; }
    static bool IsYosemitOSAndAbove() { return platform::SystemRelease() >= 10; }
    static bool IsMojaveOSAndAbove() { return platform::SystemRelease() >= 14; }
    static bool IsOSX1015AndAbove() { return platform::SystemRelease() >= 15; }

    /// Negative, zero or positive, by the collation of the current locale.
    static int CompareStringData(const wxString& a, const wxString& b);
    /// The gray level, 0 to 255, of 0xRRGGBB.
    static long RGBtoGrayScale(long color);
};
