// The model knows which picture shows a tray; here is the picture itself.
#include "drawing/PictureImage.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZTrayInfo.h"

#include <wx/bitmap.h>

/// In the order of the ids: the levels of one tray, which serve all trays, and the unknown tray.
struct QZTrayInfo::Pictures {
    std::vector<wxBitmap> bitmaps;

    Pictures()
    {
        for (int level = 0; level < kLevels; ++level)
            Add(FindPicture(PictureSet::Tray, 10 * level));
        Add(FindPicture(PictureSet::Tray, "unknown"));
    }

    void Add(const Picture* picture)
    {
        const wxImage image = PictureImage(picture);
        bitmaps.push_back(image.IsOk() ? wxBitmap(image) : wxBitmap());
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
