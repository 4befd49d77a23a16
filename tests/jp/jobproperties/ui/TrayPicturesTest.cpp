/*
 * Checks the pictures that QZControlInfo hands out by id: 1 to 177 each give a 16 by 16 bitmap,
 * with only twelve different pictures among them, and ids outside that range give an invalid one.
 * Pictures are compared by their pixels.
 */
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

#include <cstring>
#include <gtest/gtest.h>
#include <set>

#include <wx/bitmap.h>
#include <wx/image.h>
#include <wx/init.h>

namespace
{
// Three color bytes per pixel, then one alpha byte each if there is alpha: 768 + 256 = 1024 bytes
// for 16 by 16.
std::string Pixels(const wxBitmap& bitmap)
{
    const wxImage image = bitmap.ConvertToImage();
    const size_t count = size_t(image.GetWidth()) * image.GetHeight();
    std::string pixels(reinterpret_cast<const char*>(image.GetData()), 3 * count);
    if (image.HasAlpha()) pixels.append(reinterpret_cast<const char*>(image.GetAlpha()), count);
    return pixels;
}
}  // namespace

TEST(TrayPictures, ShowTheLevel)
{
    const wxInitializer toolkit;
    ASSERT_TRUE(toolkit.IsOk());
    // Needed before a PNG can be decoded; wxImage takes ownership of the handler.
    wxImage::AddHandler(new wxPNGHandler);
    const QZControlInfo model(false, false, SCOPE_APPLICATION, PDL_POSTSCRIPT, eLanguage(0), false);

    std::set<std::string> different;
    for (int id = 1; id <= 177; ++id) {
        const wxBitmap bitmap = model.GetBitmapById(id);
        ASSERT_TRUE(bitmap.IsOk()) << id;
        EXPECT_EQ(bitmap.GetSize(), wxSize(16, 16)) << id;
        different.insert(Pixels(bitmap));
    }
    EXPECT_EQ(different.size(), 12u);
    EXPECT_EQ(Pixels(model.GetBitmapById(12)), Pixels(model.GetBitmapById(1)));
    for (const int id : {0, 178, -1})
        EXPECT_FALSE(model.GetBitmapById(id).IsOk()) << id;
}
