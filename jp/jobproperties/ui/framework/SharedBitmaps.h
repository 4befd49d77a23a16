// The pictures that all windows share. Each is decoded when it is first asked for, and then kept.
// A picture that does not exist is the null bitmap. Main thread only.
#pragma once

#include <string_view>

#include <wx/bitmap.h>

/// The positions of the common set. 1 to 16 and 51 are the pictures of the groups.
enum class CommonBitmap {
    IconFrame = 0,
    GroupBasic,
    GroupJobInfo,
    GroupMedia,
    GroupLayout,
    GroupColor,
    GroupImage,
    GroupFinishing,
    GroupVariableData,
    GroupStamping,
    GroupSummary,
    GroupWorkflow,
    GroupBalance,
    GroupDefault,
    GroupDefault2,
    GroupPrinter,
    GroupAbout,
    Letters = 17,
    PanelHeader,
    ImageShift,
    ArrowUp = 20,
    ArrowUpSelected,
    ArrowDown,
    ArrowDownSelected,
    ArrowLeft,
    ArrowLeftSelected,
    ArrowRight,
    ArrowRightSelected,
    Rerip = 28,
    ReripWarning,
    MixedMedia,
    Cmyk,
    Grayscale,
    InsertArrow,
    NUpLeftHorizontal = 34,
    NUpLeftVertical,
    NUpRightHorizontal,
    NUpRightVertical,
    Locked = 38,
    LockedFocused,
    Unlocked,
    UnlockedFocused,
    LockWarning,
    SmallLock,
    VyxLogo,
    VexonLogo,
    UserAuthPassword,
    Close,
    Info,
    MappingArrowUp,
    MappingArrowDown,
    GroupColorant = 51,
    Shown,
    Hidden,
    ShownFocused,
    HiddenFocused,
};

namespace SharedBitmaps
{
const wxBitmap& GetCommonBitmap(CommonBitmap position);
const wxBitmap& GetBookletBitmap(int position);
const wxBitmap& GetBM4Bitmap(int position);
/// The picture of an option, by the id that the model gives; the default picture for an unknown id.
const wxBitmap& LoadJPBitmap(int id);
/// The same in the frame that it has beside a control.
const wxBitmap& GetFramedBitmap(int id);
/// The picture of a group, by the id that the model gives; the default picture for an unknown id.
const wxBitmap& GetGroupBitmap(int id);
/// A picture of the set "other" of assets/pictures.txt.
const wxBitmap& GetNamedBitmap(std::string_view name);
/// One of the set "color".
const wxBitmap& GetColorBitmap(std::string_view name);

inline wxSize GetControlBitmapSize()
{
    return {40, 40};
}
const wxBitmap& GetReripBitmap(bool alternate);
const wxBitmap& GetShowBitmap(bool focused);
const wxBitmap& GetHideBitmap(bool focused);
const wxBitmap& GetLockedBitmap(bool focused);
const wxBitmap& GetUnlockedBitmap(bool focused);
const wxBitmap& GetEnTJArrowBitmap(bool down);
}  // namespace SharedBitmaps
