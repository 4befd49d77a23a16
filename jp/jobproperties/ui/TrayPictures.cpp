// The model knows which picture shows a tray; here is the picture itself.
#include "assets/Pictures.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZTrayInfo.h"

#include <cstring>

#include <wx/bitmap.h>
#include <wx/image.h>
#include <wx/log.h>
#include <wx/mstream.h>

/// In the order of the ids: the levels of one tray, which serve all trays, and the unknown tray.
struct QZTrayInfo::Pictures {
    std::vector<wxBitmap> bitmaps;

    Pictures()
    {
        const wxLogNull quiet;
        for (int i = 0; i < kPictureCount; ++i) {
            if (std::strcmp(kPictures[i].set, "tray") != 0) continue;
            wxMemoryInputStream stream(kPictures[i].bytes, kPictures[i].length);
            const wxImage image(stream);
            bitmaps.push_back(image.IsOk() ? wxBitmap(image) : wxBitmap());
        }
    }
};

wxBitmap QZTrayInfo::GetBitmapById(int id) const
{
    if (id < 1 || id > kUnknownTrayPicture) return wxNullBitmap;
    if (!m_pictures) m_pictures = std::make_shared<Pictures>();
    const std::vector<wxBitmap>& bitmaps = m_pictures->bitmaps;
    return id == kUnknownTrayPicture ? bitmaps.back() : bitmaps[(id - 1) % kLevels];
}

wxBitmap QZControlInfo::GetBitmapById(int id) const
{
    return m_trayInfo->GetBitmapById(id);
}
