/*
 * Holds the interface's language code and font for the whole process, and loads bitmaps from disk
 * through a cache of decoded images.
 */
#include "UIResourceManager.h"

#include "Fonts.h"

#include <map>

#include <wx/filefn.h>
#include <wx/image.h>
#include <wx/intl.h>
#include <wx/log.h>
#include <wx/window.h>

namespace
{
wxString& LanguageCode()
{
    static wxString code = "en";
    return code;
}

// Created at the first call, because no font can be made before the toolkit runs.
wxFont& UIFont()
{
    static wxFont font = VYXFont_Default();
    return font;
}

/// Empty when there is no such file.
wxString FindBitmapFile(const wxString& name, wxBitmapType type)
{
    if (name.empty()) return {};
    // The name as given takes precedence over the one with an extension.
    for (const wxString& path : {name, name + (type == wxBITMAP_TYPE_PNG ? ".png" : ".bmp")})
        if (wxFileExists(path)) return path;
    return {};
}
}  // namespace

void UIResourceManager::SetUIFontInfo(const wxLanguage& language)
{
    const wxLanguageInfo* info = wxLocale::GetLanguageInfo(language);
    // "ja_JP" becomes "ja"; a language unknown to the toolkit becomes "en".
    LanguageCode() = info ? info->CanonicalName.BeforeFirst('_') : wxString("en");
}

wxString UIResourceManager::GetLanguageCode()
{
    return LanguageCode();
}

void UIResourceManager::SetUIFont(const wxFont& font, wxWindow* window)
{
    // An invalid font leaves the former one in place.
    if (!font.IsOk()) return;
    UIFont() = font;
    if (!window) return;
    const double size = window->GetFont().GetFractionalPointSize();
    if (size < font.GetFractionalPointSize()) UIFont().SetFractionalPointSize(size);
}

wxFont UIResourceManager::GetUIFont()
{
    return UIFont();
}

bool UIResourceManager::IsBitmapFileAvailable(const wxString& name, wxBitmapType type)
{
    return !FindBitmapFile(name, type).empty();
}

wxBitmap UIResourceManager::LoadBitmapFromFile(const wxString& name, const wxSize& size, wxBitmapType type)
{
    const wxLogNull quiet;
    const wxString path = FindBitmapFile(name, type);
    if (path.empty()) return {};
    // These files come with the library, and every window shows the same.
    static std::map<wxString, wxImage> images;
    // A new path gets an empty entry, so a file that failed to load is tried again at the next
    // call.
    wxImage& image = images[path];
    if (!image.IsOk() && !image.LoadFile(path, type)) return {};
    // Scaling makes a new image, and the cached one keeps its original size for other requests.
    // Both dimensions must be positive to scale.
    return wxBitmap(size.x > 0 && size.y > 0 ? image.Scale(size.x, size.y) : image);
}
