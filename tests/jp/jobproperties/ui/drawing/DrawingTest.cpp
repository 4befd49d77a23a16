#include "jp/jobproperties/ui/drawing/CJPUtility.h"
#include "jp/jobproperties/ui/drawing/CNArrowBitmap.h"
#include "jp/jobproperties/ui/drawing/CUPaintDC.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/drawing/UIResourceManager.h"
#include "jp/jobproperties/ui/drawing/VYXBitmapFactory.h"
#include "jp/jobproperties/ui/drawing/ValueTexts.h"
#include "tests/windows/WindowTest.h"

#include <wx/datetime.h>
#include <wx/dcclient.h>
#include <wx/dcmemory.h>
#include <wx/dialog.h>

namespace
{
/// In a font whose characters are all equally wide, widths can be given in characters.
class Texts : public ui_test::WindowTest
{
protected:
    Texts() { Window()->SetFont(wxFont(wxFontInfo(10).Family(wxFONTFAMILY_TELETYPE))); }
    ~Texts() override { UIResourceManager::SetUIFontInfo(wxLANGUAGE_ENGLISH); }

    int Room(int characters) { return Window()->GetTextExtent(wxString(wxUniChar('x'), characters)).x + 2; }
};

TEST_F(Texts, Wrap)
{
    const struct {
        const char *text, *plain, *western, *eastern;
    } cases[] = {
        {"fits", "fits", "fits", "fits"},
        {"one two three", "one\ntwo\nthree", "one\ntwo\nthree", "one tw\no thre\ne"},
        {"red,green", "red\ngreen", "red\ngreen", "red,gr\neen"},
        {"abcdefghi", "abcdefg\nhi", "abcdef\nghi", "abcdef\nghi"},
        {"a\n\nabcdef gh", "a\n\nabcdef\ngh", "a\n\nabcdef\ngh", "a\n\nabcdef\ngh"},
    };
    for (const auto& row : cases) {
        wxString plain = row.text, western = row.text, eastern = row.text;
        EXPECT_EQ(UIText::SetMultiLines(Window(), plain, Room(6)), plain != "fits");
        UIResourceManager::SetUIFontInfo(wxLANGUAGE_GERMAN);
        UIText::SetMultiLinesLocale(Window(), western, Room(6));
        UIResourceManager::SetUIFontInfo(wxLANGUAGE_JAPANESE);
        UIText::SetMultiLinesLocale(Window(), eastern, Room(6));
        EXPECT_EQ(plain, row.plain);
        EXPECT_EQ(western, row.western);
        EXPECT_EQ(eastern, row.eastern);
    }
}

TEST_F(Texts, WrapKeepsToItsLinesAndEndsWithoutRoom)
{
    wxString text = "first second third";
    UIText::SetMultiLinesLocale(Window(), text, Room(6), false, 2);
    EXPECT_EQ(text, "first\nsec...");
    text = L"一二三四五六、七";
    UIResourceManager::SetUIFontInfo(wxLANGUAGE_JAPANESE);
    UIText::SetMultiLinesLocale(Window(), text, Window()->GetTextExtent(L"一二三四五六").x);
    EXPECT_EQ(text, L"一二三四五\n六、七") << "no line begins with a comma";
    text = "abc";
    UIText::SetMultiLinesLocale(Window(), text, 0);
    EXPECT_EQ(text, "a\nb\nc");
}

TEST_F(Texts, Shorten)
{
    wxString text = "0123456789";
    EXPECT_FALSE(UIText::GetDottedText(text, Room(10), Window()));
    EXPECT_TRUE(UIText::GetDottedText(text, Room(7), Window()));
    EXPECT_EQ(text, "0123...");
    EXPECT_TRUE(UIText::GetDottedText(text, 0, Window()));
    EXPECT_EQ(text, "0...");

    EXPECT_EQ(CUTruncateText(Window(), {Room(12), 0}, "0123456789", false), "012345678...");
    EXPECT_EQ(CUTruncateText(Window(), {Room(9), 0}, "0123456789", true), "01...789");
    EXPECT_EQ(CUTruncateText(Window(), {Room(2), 0}, "0123456789", true), "...");

    wxClientDC dc(Window());
    dc.SetFont(Window()->GetFont());
    wxArrayString lines;
    CUDivideStrings(&dc, {dc.GetTextExtent("aa bb").x, 0}, "aa  bb cc 0123456789", lines);
    EXPECT_EQ(wxJoin(lines, '|'), "aa bb |cc 012|345678|9 ");
}

TEST_F(Texts, TheWidestOfManyIsFound)
{
    wxArrayString texts;
    texts.Add("short", 5000);
    texts[3210] = "the longest one";
    EXPECT_EQ(UIText::GetStringsMaxWidth(texts, Window()), Window()->GetTextExtent(texts[3210]).x);
    EXPECT_EQ(UIText::GetStringsMaxWidth({}, Window()), 0);
}

TEST(ValueTexts, SizesDatesAndGrays)
{
    EXPECT_EQ(FormatCustomPageSize("612 792", UNITS_MILLIMETERS), "215.90mm x 279.40mm");
    EXPECT_EQ(FormatCustomPageSize("9", UNITS_INCHES), "0.13in x 0.00in");
    EXPECT_EQ(ConvertPoints("abc", UNITS_POINTS), "0.00pt");
    EXPECT_EQ(FormatSize(512), "0.5 KB");
    EXPECT_EQ(FormatSize(1 << 30), "1.0 GB");
    EXPECT_EQ(FormatMBSize(1), "0.1 MB");

    const wxDateTime noon = wxDateTime::Today().SetHour(12);
    const wxString seconds = std::to_string(noon.GetTicks());
    EXPECT_EQ(FormatDovrikDate(seconds, 0), "Today 12:00:00");
    EXPECT_TRUE(FormatDovrikDate(seconds, -24 * 3600).StartsWith("Yesterday "));
    EXPECT_TRUE(UIText::ConvertDateTimeToLocalFormat(seconds + "x").EndsWith(" 12:00:00 PM"));
    EXPECT_EQ(UIText::ConvertDateTimeToLocalFormat("x1"), "");
    EXPECT_EQ(UIText::ConvertDateTimeToLocalFormat("999999999999999999"), "");

    EXPECT_EQ(CJPUtility::RGBtoGrayScale(0xFF0000), 77);
    EXPECT_EQ(CJPUtility::RGBtoGrayScale(0x0000FF), 28);
}

using Pictures = ui_test::WindowTest;

wxBitmap Filled(int side, unsigned char red, unsigned char alpha)
{
    wxImage image(side, side);
    image.SetRGB(wxRect(0, 0, side, side), red, 0, 0);
    image.InitAlpha();
    std::fill_n(image.GetAlpha(), side * side, alpha);
    return wxBitmap(image);
}

/// How many pixels of each column are not transparent.
std::string Columns(const wxBitmap& bitmap)
{
    const wxImage image = bitmap.ConvertToImage();
    std::string counts(image.GetWidth(), '0');
    for (int x = 0; x < image.GetWidth(); ++x)
        for (int y = 0; y < image.GetHeight(); ++y)
            counts[x] += image.GetAlpha(x, y) > 0;
    return counts;
}

TEST_F(Pictures, ArrowsPointTheirWay)
{
    const auto arrow = [](int direction, wxSize stem) {
        return Columns(CNArrowBitmap(direction, true, {10, 10}, 4, *wxBLACK, wxNullColour, stem).GetBitmap());
    };
    EXPECT_EQ(arrow(kArrowRight, {0, 0}), "0008642000");
    EXPECT_EQ(arrow(kArrowLeft, {2, 4}), "002468330000");
    EXPECT_EQ(arrow(kArrowDown, {0, 0}), "0123443210");
    EXPECT_EQ(arrow(kArrowNone, {0, 0}), "0000000000");
}

TEST_F(Pictures, MergingBlendsWhereBothLie)
{
    const wxImage merged =
        VYXBitmapFactory::MergeBitmaps(Filled(20, 0, 255), Filled(10, 255, 128), {-5, -5}).ConvertToImage();
    EXPECT_EQ(merged.GetSize(), wxSize(20, 20));
    EXPECT_NEAR(merged.GetRed(4, 4), 128, 1);
    EXPECT_EQ(merged.GetRed(5, 4), 0);
    EXPECT_TRUE(VYXBitmapFactory::MergeBitmaps(Filled(20, 0, 255), Filled(10, 255, 128), {30, 0}).IsOk());
    EXPECT_FALSE(VYXBitmapFactory::MergeBitmaps(Filled(20, 0, 255), {}, {0, 0}).IsOk());
}

TEST_F(Pictures, DisabledOnesFadeIntoTheBackground)
{
    for (const auto& [factor, red] : {std::pair(0.5f, 127), {1.5f, 0}, {-1.0f, 255}}) {
        const wxBitmap faded = VYXBitmapFactory::CreateDisabledBitmap(Filled(4, 0, 255), *wxRED, factor);
        EXPECT_EQ(faded.ConvertToImage().GetRed(1, 1), red);
        EXPECT_EQ(faded.ConvertToImage().GetBlue(1, 1), 0);
    }
    EXPECT_FALSE(VYXBitmapFactory::CreateDisabledBitmap({}, *wxRED, 1).IsOk());
}

TEST_F(Pictures, TextBitmapsFitAndAlign)
{
    const auto make = [](const wxString& text, wxSize size, long align = 0) {
        return VYXBitmapFactory::CreateTextBitmap(size, wxDefaultPosition, VYXFont_Title(), text, *wxRED,
                                                  align, 0);
    };
    const wxBitmap word = make("Word", wxDefaultSize);
    EXPECT_EQ(make("Word\n", wxDefaultSize).GetHeight(), word.GetHeight());
    EXPECT_EQ(make("Word\n\nWord", wxDefaultSize).GetHeight(), 3 * word.GetHeight());
    EXPECT_LT(make("Word", {word.GetWidth() * 2 / 3, -1}).GetHeight(), word.GetHeight());
    EXPECT_GT(Columns(make("Word", {200, -1}, wxALIGN_RIGHT)).find_first_not_of('0'), 150u);
}

TEST_F(Pictures, SlicesAndGradientsFillExactlyTheirRectangle)
{
    const auto paint = [](const std::function<void(wxDC*)>& draw) {
        wxBitmap bitmap = Filled(12, 0, 255);
        {
            wxMemoryDC dc(bitmap);
            draw(&dc);
        }
        std::vector<int> reds;
        const wxImage image = bitmap.ConvertToImage();
        for (int x = 0; x < image.GetWidth(); ++x)
            reds.push_back(image.GetRed(x, 0));
        return reds;
    };
    wxImage ramp(6, 1);
    for (int x = 0; x < 6; ++x)
        ramp.SetRGB(x, 0, x + 1, 0, 0);
    const wxRect rect(1, 0, 10, 1);
    EXPECT_EQ(paint([&](wxDC* dc) { CUPaintDC::bitmapRepeat(dc, ramp, rect, false, true); }),
              (std::vector{0, 1, 2, 3, 4, 5, 6, 1, 2, 3, 4, 0}));
    EXPECT_EQ(paint([&](wxDC* dc) { CUPaintDC::bitmapFill(dc, ramp, rect, false, true); }),
              (std::vector{0, 1, 2, 3, 4, 3, 3, 4, 4, 5, 6, 0}));
    EXPECT_EQ(paint([](wxDC* dc) {
                  CUPaintDC::DoGradientFillLinear(dc, {1, 0, 3, 1}, {200, 0, 0}, {100, 0, 0}, wxRIGHT);
              }),
              (std::vector{0, 100, 150, 200, 0, 0, 0, 0, 0, 0, 0, 0}));
}

TEST_F(Pictures, AWindowIsCapturedAndTheGradientIsMadeOnce)
{
    auto* red = Add(new wxPanel(Window(), wxID_ANY, wxDefaultPosition, wxSize(30, 20)));
    red->SetBackgroundColour(*wxRED);
    ShowWindow();
    const wxImage copy = CaptureWindow(red).ConvertToImage();
    EXPECT_EQ(copy.GetSize(), wxSize(30, 20));
    EXPECT_EQ(copy.GetRed(15, 10), 255);
    EXPECT_EQ(copy.GetBlue(15, 10), 0);

    const wxBitmap& gradient = GetFullScreenGradient();
    EXPECT_EQ(&GetFullScreenGradient(), &gradient);
    const wxImage image = gradient.ConvertToImage();
    EXPECT_EQ(image.GetSize(), wxSize(wxGetDisplaySize().x, wxGetDisplaySize().x));
    EXPECT_EQ(image.GetRed(5, 0), 176);
    EXPECT_EQ(image.GetRed(5, image.GetHeight() - 1), 45);
}
}  // namespace
