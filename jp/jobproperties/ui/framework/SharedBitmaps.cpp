/*
 * Looks a picture up by position, id or name, turns it into a bitmap on the first request and
 * answers later requests from memory. Each getter ends in one of two caches keyed by the picture's
 * address, one for plain bitmaps and one for those set in the icon frame. The references handed
 * out point into these caches, which last until the program ends.
 */
#include "SharedBitmaps.h"

#include "jp/jobproperties/ui/drawing/PictureImage.h"

#include <unordered_map>

#include <wx/log.h>

namespace
{
constexpr int kDefaultIconId = 3050;
constexpr int kFirstGroupId = 2500;
constexpr int kColorantGroupId = 2516;

/// Its nodes stay where they are, so references to them last.
using Cache = std::unordered_map<const Picture*, wxBitmap>;

template <typename MakeImage>
const wxBitmap& Cached(Cache& cache, const Picture* picture, MakeImage makeImage)
{
    // The lookup makes an empty entry for a new key, null included, so there is a bitmap to refer
    // to even without a picture. An image that fails to decode leaves the entry empty, and the
    // next call tries again.
    wxBitmap& bitmap = cache[picture];
    if (picture && !bitmap.IsOk()) {
        // Keeps wxWidgets from reporting a decoding failure to the user; the caller just gets the
        // null bitmap.
        const wxLogNull quiet;
        const wxImage image = makeImage(picture);
        if (image.IsOk()) bitmap = wxBitmap(image);
    }
    return bitmap;
}

const wxBitmap& BitmapOf(const Picture* picture)
{
    static Cache cache;
    return Cached(cache, picture, PictureImage);
}

// Unknown ids yield the default icon's own picture, so they share its one cache entry. Null only
// if the default is missing too.
const Picture* FindIcon(int id)
{
    const Picture* picture = FindPicture(PictureSet::Icon, id);
    return picture ? picture : FindPicture(PictureSet::Icon, kDefaultIconId);
}

wxImage FramedImage(const Picture* picture)
{
    wxImage frame = PictureImage(FindPicture(PictureSet::Shared, static_cast<int>(CommonBitmap::IconFrame)));
    const wxImage image = PictureImage(picture);
    // Without a frame the bare picture is used; without a picture the invalid image goes back and
    // nothing is cached.
    if (!frame.IsOk() || !image.IsOk()) return image;
    // Centres the picture: a frame of 40 and a picture of 32 leave 8, so it is pasted at 4.
    const wxSize room = frame.GetSize() - image.GetSize();
    frame.Paste(image, room.x / 2, room.y / 2, wxIMAGE_ALPHA_BLEND_COMPOSE);
    return frame;
}
}  // namespace

namespace SharedBitmaps
{
const wxBitmap& GetCommonBitmap(CommonBitmap position)
{
    return BitmapOf(FindPicture(PictureSet::Shared, static_cast<int>(position)));
}

const wxBitmap& GetBookletBitmap(int position)
{
    return BitmapOf(FindPicture(PictureSet::Booklet, position));
}

const wxBitmap& GetBM4Bitmap(int position)
{
    return BitmapOf(FindPicture(PictureSet::Booklet2, position));
}

const wxBitmap& LoadJPBitmap(int id)
{
    return BitmapOf(FindIcon(id));
}

const wxBitmap& GetFramedBitmap(int id)
{
    // Needs a cache of its own, since the plain bitmap has the same picture as its key.
    static Cache cache;
    return Cached(cache, FindIcon(id), FramedImage);
}

const wxBitmap& GetGroupBitmap(int id)
{
    // Must be tested before the sum below, which would turn 2516 into 1 + 16 = 17, the position of
    // Letters.
    if (id == kColorantGroupId) return GetCommonBitmap(CommonBitmap::GroupColorant);
    if (id < kFirstGroupId || id > kColorantGroupId) return GetCommonBitmap(CommonBitmap::GroupDefault);
    // Ids 2500 to 2515 map to positions 1 to 16; 2503 gives 1 + 3 = 4, GroupLayout.
    return GetCommonBitmap(CommonBitmap(static_cast<int>(CommonBitmap::GroupBasic) + id - kFirstGroupId));
}

const wxBitmap& GetNamedBitmap(std::string_view name)
{
    return BitmapOf(FindPicture(PictureSet::Other, name));
}

const wxBitmap& GetColorBitmap(std::string_view name)
{
    return BitmapOf(FindPicture(PictureSet::Color, name));
}

const wxBitmap& GetReripBitmap(bool alternate)
{
    return GetCommonBitmap(alternate ? CommonBitmap::ReripWarning : CommonBitmap::Rerip);
}

const wxBitmap& GetShowBitmap(bool focused)
{
    return GetCommonBitmap(focused ? CommonBitmap::ShownFocused : CommonBitmap::Shown);
}

const wxBitmap& GetHideBitmap(bool focused)
{
    return GetCommonBitmap(focused ? CommonBitmap::HiddenFocused : CommonBitmap::Hidden);
}

const wxBitmap& GetLockedBitmap(bool focused)
{
    return GetCommonBitmap(focused ? CommonBitmap::LockedFocused : CommonBitmap::Locked);
}

const wxBitmap& GetUnlockedBitmap(bool focused)
{
    return GetCommonBitmap(focused ? CommonBitmap::UnlockedFocused : CommonBitmap::Unlocked);
}

const wxBitmap& GetEnTJArrowBitmap(bool down)
{
    return GetCommonBitmap(down ? CommonBitmap::MappingArrowDown : CommonBitmap::MappingArrowUp);
}
}  // namespace SharedBitmaps
