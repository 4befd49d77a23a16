/*
 * Turns stored pictures into bundles of a normal and a double-density bitmap, and caches those of
 * original size.
 */
#include "BookletBitmaps.h"

#include "jp/jobproperties/ui/drawing/PictureImage.h"

#include <map>

const wxBitmapBundle& GetBookletBundle(PictureSet set, int number)
{
    static std::map<std::pair<PictureSet, int>, wxBitmapBundle> bundles;
    // Creates an empty entry if there is none. A picture that fails to load stays empty and is
    // tried again next time.
    wxBitmapBundle& bundle = bundles[{set, number}];
    if (!bundle.IsOk()) bundle = ScaleBundle(set, number, 1);
    return bundle;
}

wxBitmapBundle ScaleBundle(PictureSet set, int number, double scale)
{
    const Picture* picture = FindPicture(set, number);
    wxImage normal = PictureImage(picture), sharp = SharpPictureImage(picture);
    if (!normal.IsOk() || !sharp.IsOk()) return {};
    if (scale != 1) {
        const wxSize size = normal.GetSize() * scale;
        // Both sizes come from the sharp image, so this must precede its own rescaling. At 1.5, a
        // 100 x 60 picture gives 150 x 90 and 300 x 180.
        normal = sharp.Scale(size.x, size.y, wxIMAGE_QUALITY_HIGH);
        sharp.Rescale(2 * size.x, 2 * size.y, wxIMAGE_QUALITY_HIGH);
    }
    return wxBitmapBundle::FromBitmaps(normal, sharp);
}
