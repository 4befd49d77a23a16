/*
 * Checks that the enumeration of the common bitmaps agrees with the table of pictures, and that
 * the loaders hand out one shared bitmap per picture, with a default for unknown group and picture
 * ids.
 */
#include "assets/Pictures.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "tests/windows/WindowTest.h"

using namespace SharedBitmaps;
using Bitmaps = ui_test::WindowTest;

TEST_F(Bitmaps, TheNamesOfTheCommonSetMatchItsPictures)
{
    // An enumerator is used as the index into the shared set. Anchors spread over the range reveal
    // an entry added on one side alone, since it shifts the anchors after it.
    const std::pair<CommonBitmap, std::string> anchors[] = {
        {CommonBitmap::GroupAbout, "fpabout"},
        {CommonBitmap::ImageShift, "imageshift_art"},
        {CommonBitmap::ArrowRightSelected, "arrowRightSelected"},
        {CommonBitmap::InsertArrow, "insert_arrow"},
        {CommonBitmap::NUpRightVertical, "nup_right_vertical"},
        {CommonBitmap::MappingArrowDown, "entj_arrow_down"},
        {CommonBitmap::HiddenFocused, "eyeClosed_focused"},
    };
    for (const auto& [position, name] : anchors) {
        EXPECT_EQ(FindPicture(PictureSet::Shared, static_cast<int>(position))->name, name);
        EXPECT_TRUE(GetCommonBitmap(position).IsOk()) << name;
    }
}

TEST_F(Bitmaps, AreDecodedOnceAndUnknownIdsGiveTheDefault)
{
    const wxBitmap first = GetBookletBitmap(86);
    EXPECT_TRUE(first.IsOk() && first.IsSameAs(GetBookletBitmap(86)));
    EXPECT_FALSE(GetBookletBitmap(87).IsOk());
    // Comparing addresses shows that the very same object is returned: id 1 is unknown and falls
    // back to the picture of 3050.
    EXPECT_EQ(&LoadJPBitmap(1), &LoadJPBitmap(3050));
    EXPECT_NE(&LoadJPBitmap(4007), &LoadJPBitmap(3050));
    EXPECT_EQ(&GetGroupBitmap(2506), &GetCommonBitmap(CommonBitmap::GroupFinishing));
    EXPECT_EQ(&GetGroupBitmap(2516), &GetCommonBitmap(CommonBitmap::GroupColorant));
    EXPECT_EQ(&GetGroupBitmap(-1), &GetCommonBitmap(CommonBitmap::GroupDefault));
}
