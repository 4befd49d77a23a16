#include "SourceDir.h"
#include "jp/jobproperties/ui/drawing/PictureImage.h"
#include "jp/platform/LibraryFile.h"

#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <regex>
#include <set>
#include <sstream>

namespace
{
/// A line of pictures.txt, and the picture as the library gets it.
struct Listed {
    std::string set;
    int number = -1;
    std::string name;
    wxSize size;
    std::string layers;
    wxImage image;

    std::string Path() const { return set + "/" + name; }
    bool IsRepetition() const { return layers[0] == '=' && layers.find_first_of(" @:") == std::string::npos; }
};

wxImage Load(const Listed& listed)
{
    if (listed.set == "file") return wxImage(platform::LibraryFolder() + "/" + listed.name + ".png");
    if (listed.set == "skin")
        return wxImage(platform::LibraryFolder() + "/Resources/skins/default/" + listed.name + ".png");
    static const std::map<std::string, PictureSet> sets = {
        {"shared", PictureSet::Shared}, {"booklet", PictureSet::Booklet}, {"booklet2", PictureSet::Booklet2},
        {"icon", PictureSet::Icon},     {"color", PictureSet::Color},     {"tray", PictureSet::Tray},
        {"other", PictureSet::Other},
    };
    const Picture* picture = FindPicture(sets.at(listed.set), listed.name);
    if (listed.number >= 0) {
        EXPECT_EQ(FindPicture(sets.at(listed.set), listed.number), picture) << listed.Path();
    }
    return PictureImage(picture);
}

std::vector<Listed> ReadList()
{
    wxImage::AddHandler(new wxPNGHandler);
    std::vector<Listed> list;
    std::ifstream file(JP_SOURCE_DIR "/assets/pictures.txt");
    for (std::string line; std::getline(file, line);) {
        if (line.empty() || line[0] == '#') continue;
        Listed& listed = list.emplace_back();
        std::istringstream fields(line);
        fields >> listed.set >> listed.name >> listed.size.x >> listed.size.y >> std::ws;
        std::getline(fields, listed.layers);
        if (std::isdigit(listed.name[0])) listed.number = std::stoi(listed.name);
        listed.name.erase(0, listed.name.find(':') + 1);
        listed.image = Load(listed);
        if (listed.image.IsOk() && !listed.image.HasAlpha()) listed.image.InitAlpha();
    }
    return list;
}

const std::vector<Listed>& All()
{
    static const std::vector<Listed> list = ReadList();
    return list;
}

/// "icon/4020", "color/device". Throws when it is not listed.
const wxImage& Image(const std::string& path)
{
    for (const Listed& listed : All())
        if (listed.Path() == path || listed.set + "/" + std::to_string(listed.number) == path)
            return listed.image;
    throw std::runtime_error("There is no picture " + path);
}

/// 0xRRGGBBAA for each pixel, row by row; 0 for a clear one.
std::vector<uint32_t> Pixels(const wxImage& image)
{
    std::vector<uint32_t> pixels;
    for (int i = 0; i < image.GetWidth() * image.GetHeight(); ++i) {
        const unsigned char* rgb = image.GetData() + 3 * i;
        const uint32_t alpha = image.GetAlpha()[i];
        pixels.push_back(alpha ? uint32_t(rgb[0]) << 24 | rgb[1] << 16 | rgb[2] << 8 | alpha : 0);
    }
    return pixels;
}

std::set<uint32_t> Colors(const wxImage& image)
{
    const std::vector<uint32_t> pixels = Pixels(image);
    return {pixels.begin(), pixels.end()};
}

/// The smallest rectangle around the pixels in which two pictures differ.
wxRect Difference(const wxImage& one, const wxImage& other)
{
    const std::vector<uint32_t> first = Pixels(one), second = Pixels(other);
    wxRect around;
    for (int i = 0; i < int(first.size()); ++i)
        if (first[i] != second.at(i)) around.Union({i % one.GetWidth(), i / one.GetWidth(), 1, 1});
    return around;
}

/// The smallest rectangle around what can be seen.
wxRect Extent(const wxImage& image)
{
    constexpr unsigned char kFaintest = 16;
    wxImage clear = image.Copy();
    std::replace_if(
        clear.GetAlpha(), clear.GetAlpha() + image.GetWidth() * image.GetHeight(),
        [](unsigned char alpha) { return alpha >= kFaintest; }, 0);
    return Difference(image, clear);
}

/// "4020-4022 4030" are four numbers; a word that is no number stands for itself.
std::set<std::string> Keys(const std::string& text)
{
    std::set<std::string> keys;
    std::istringstream words(text);
    for (std::string word; words >> word;) {
        int first = 0, last = 0;
        if (std::sscanf(word.c_str(), "%d-%d", &first, &last) != 2) keys.insert(word);
        for (int number = first; last > 0 && number <= last; ++number)
            keys.insert(std::to_string(number));
    }
    return keys;
}
}  // namespace

TEST(Pictures, EachDecodesInItsListedSize)
{
    size_t compiledIn = 0;
    for (const Listed& listed : All()) {
        ASSERT_TRUE(listed.image.IsOk()) << listed.Path();
        EXPECT_EQ(listed.image.GetSize(), listed.size) << listed.Path();
        EXPECT_FALSE(Extent(listed.image).IsEmpty()) << listed.Path();
        compiledIn += listed.set != "skin" && listed.set != "file";
    }
    EXPECT_EQ(compiledIn, kPictureCount);
}

TEST(Pictures, BookletsAlsoComeInTwiceTheSize)
{
    for (int number = 0; const Picture* picture = FindPicture(PictureSet::Booklet2, number); ++number)
        EXPECT_EQ(SharpPictureImage(picture).GetSize(), 2 * PictureImage(picture).GetSize()) << picture->name;
    EXPECT_FALSE(SharpPictureImage(FindPicture(PictureSet::Icon, 4020)).IsOk());
}

TEST(Pictures, UnknownOnesAreNotFound)
{
    EXPECT_EQ(FindPicture(PictureSet::Icon, 1), nullptr);
    EXPECT_EQ(FindPicture(PictureSet::Color, -1), nullptr);
    EXPECT_EQ(FindPicture(PictureSet::Other, "device"), nullptr);
    EXPECT_FALSE(PictureImage(nullptr).IsOk());
}

// What the windows ask for, and the sizes with which they lay themselves out.
TEST(Pictures, EachSetIsComplete)
{
    std::string skin = "collapse_16 expand_16";
    for (const std::string& group : Keys(
             "basic jobinfo media layout color image finishing vdp stamping summary workflow balance printer "
             "about speciality tools defaulticon"))
        for (const char* state : {"_16", "_16_selected", "_16_over", "_16_selected_over"})
            skin += " " + group + state;

    const struct {
        std::string set;
        wxSize size;
        std::string keys;
    } wanted[] = {
        // clang-format off
        {"shared",   {40, 40},   "0 31 32 34-37 46"},
        {"shared",   {32, 32},   "1-16 51"},
        {"shared",   {29, 29},   "17"},
        {"shared",   {4, 35},    "18"},
        {"shared",   {48, 60},   "19"},
        {"shared",   {16, 16},   "20-27 29 38-42 47 48 52-55"},
        {"shared",   {14, 14},   "28 43"},
        {"shared",   {24, 24},   "30"},
        {"shared",   {12, 12},   "33"},
        {"shared",   {120, 40},  "44 45"},
        {"shared",   {11, 11},   "49 50"},
        {"booklet",  {120, 160}, "0"},
        {"booklet",  {16, 16},   "1-3"},
        {"booklet",  {60, 60},   "4-21 58-81"},
        {"booklet",  {90, 120},  "22 23"},
        {"booklet",  {120, 90},  "24 25"},
        {"booklet",  {80, 60},   "26-29"},
        {"booklet",  {110, 80},  "30"},
        {"booklet",  {115, 115}, "31-39 52-57"},
        {"booklet",  {160, 120}, "40-51"},
        {"booklet",  {40, 40},   "82 83"},
        {"booklet",  {24, 24},   "84-86"},
        {"booklet2", {16, 16},   "0-2 8-10"},
        {"booklet2", {200, 20},  "3"},
        {"booklet2", {90, 85},   "4"},
        {"booklet2", {135, 85},  "5 6"},
        {"booklet2", {7, 4},     "7"},
        {"booklet2", {115, 115}, "11-25"},
        {"booklet2", {150, 171}, "26-33"},
        {"booklet2", {40, 149},  "34 35"},
        {"booklet2", {42, 171},  "36"},
        {"booklet2", {296, 58},  "37"},
        {"booklet2", {273, 188}, "38"},
        {"booklet2", {171, 150}, "39-46"},
        {"booklet2", {149, 40},  "47 48"},
        {"booklet2", {171, 42},  "49"},
        {"booklet2", {58, 296},  "50"},
        {"booklet2", {188, 273}, "51"},
        {"icon",     {40, 40},   "80-81 112-117 3000-3001 3050 3200-3208 3210-3214 3220-3222 3230-3236 "
                                 "3240-3242 3912 3989-3994 4000-4007 4010 4020-4042 4044-4054 4056-4059 "
                                 "4062-4063 4066-4071 4080 4082-4092 4095 4098-4099 4106 4108 4110-4116 "
                                 "4123-4124 4127-4128 4130-4131 4136-4154 4160-4168 4170-4179 4185-4188 "
                                 "4230-4236 4240-4241 4245-4248 4255-4256 4258-4261 4263 4266-4269 "
                                 "4271-4272 4275-4276 4278-4281 4290-4292 4300-4305 4320 4322-4324 "
                                 "4326-4328 4330 4333 4506-4509 4682 4717-4728 4834 4898-4900 4937-4940 "
                                 "4942-4943 4956-4963 5003-5006 6000-6048 6100 10009"},
        {"icon",     {8, 8},     "10100-10103"},
        {"icon",     {14, 11},   "10145-10147"},
        {"icon",     {52, 101},  "10150-10158"},
        {"color",   {13, 106},  "bg_cmyk_left bg_cmyk_middle bg_cmyk_right bg_rgb_left bg_rgb_middle "
                                 "bg_rgb_right"},
        {"color",   {13, 63},   "bg_spot_left bg_spot_middle bg_spot_right"},
        {"color",   {13, 85},   "bg_grayblack_left bg_grayblack_middle bg_grayblack_right"},
        {"color",   {20, 25},   "cmyk_icon rgb_icon spot_icon grayblack_icon"},
        {"color",   {36, 40},   "output_icon calibration_icon i_calibration_ok i_calibration_warning "
                                 "i_calibration_error i_calibration_unknown"},
        {"color",   {35, 40},   "right_arrow"},
        {"color",   {103, 85},  "device"},
        {"color",   {16, 16},   "accept5_16 warning_16 server_warning_16 link2_16 link2default_16 lab_16 "
                                 "gray_16"},
        {"color",   {24, 24},   "i_cmyk i_rgb i_spot i_black link_horiz link_vert"},
        {"color",   {10, 9},    "path_horiz"},
        {"color",   {9, 10},    "path_vert"},
        {"color",   {23, 24},   "path_upright path_upleft path_downright"},
        {"color",   {46, 53},   "path_uprightlarge"},
        {"color",   {45, 53},   "path_downrightlarge"},
        {"color",   {20, 30},   "path_2up path_2down"},
        {"color",   {20, 50},   "path_2even path_3"},
        {"color",   {14, 24},   "path_arrowright"},
        {"color",   {24, 14},   "path_arrowup path_arrowdown"},
        {"color",   {13, 34},   "path_attach"},
        {"color",   {1024, 65}, "toolbar"},
        {"color",   {29, 36},   "icon_tooltip"},
        {"tray",     {16, 16},   "0 10 20 30 40 50 60 70 80 90 100 unknown"},
        {"other",    {40, 40},   "values_differ"},
        {"other",    {16, 16},   "help mapping_arrow mapping_alert in_tray"},
        {"other",    {33, 22},   "jobspin_normal jobspin_disabled jobspin_right_pressed "
                                 "jobspin_left_pressed"},
        {"other",    {9, 5},     "JobActions_arrow"},
        {"other",    {460, 17},  "Hint_top"},
        {"other",    {460, 1},   "Hint_middle"},
        {"other",    {460, 10},  "Hint_bottom"},
        {"other",    {32, 32},   "info warning_32"},
        {"other",    {24, 24},   "PBMM_goarrow_left PBMM_goarrow_left_disabled PBMM_goarrow_right "
                                 "PBMM_goarrow_right_disabled PBMM_goarrow_begin "
                                 "PBMM_goarrow_begin_disabled PBMM_goarrow_end PBMM_goarrow_end_disabled "
                                 "PBMM_edit PBMM_edit_disabled PBMM_delete PBMM_delete_disabled "
                                 "PBMM_pagerange_24 PBMM_addsheet_24"},
        {"other",    {68, 102},  "squarefoldtrimpressnone squarefoldtrimmerpress"},
        {"other",    {79, 85},   "threewaytrimmerfalse threewaytrimmertrue"},
        {"skin",     {16, 16},   skin},
        {"skin",     {120, 120}, "Tintmark-AppIcon VexonQuayline-AppIcon"},
        {"file",     {220, 320}, "about"},
        // clang-format on
    };
    std::set<std::string> paths;
    for (const auto& [set, size, keys] : wanted) {
        for (const std::string& key : Keys(keys)) {
            EXPECT_EQ(Image(set + "/" + key).GetSize(), size) << set << "/" << key;
            paths.insert(set + "/" + key);
        }
    }
    EXPECT_EQ(paths.size(), All().size());
}

TEST(Pictures, TheSampleServerNamesNoUnknownIcon)
{
    int count = 0;
    const std::regex id("=(\\d+)");
    std::ifstream file(JP_SOURCE_DIR "/companion/servers/sample/descriptions/en/press.ppd");
    for (std::string line; std::getline(file, line);) {
        if (line.rfind("*%VYXIcon", 0) != 0) continue;
        for (std::sregex_iterator match(line.begin(), line.end(), id), end; match != end; ++match, ++count)
            EXPECT_TRUE(FindPicture(PictureSet::Icon, std::stoi((*match)[1]))) << line;
    }
    EXPECT_GT(count, 0);
}

TEST(Pictures, IconsStayInsideTheirFrame)
{
    for (const Listed& listed : All()) {
        if (listed.set != "icon" || listed.size != wxSize(40, 40) || listed.name == "icon_frame") continue;
        EXPECT_TRUE(wxRect(2, 2, 36, 36).Contains(Extent(listed.image))) << listed.Path();
    }
}

TEST(Pictures, NoTwoOfASetLookAlikeByAccident)
{
    std::map<std::tuple<std::string, int, std::vector<uint32_t>>, std::string> seen;
    for (const Listed& listed : All()) {
        if (listed.IsRepetition()) continue;
        const auto [other, isNew] =
            seen.insert({{listed.set, listed.size.x, Pixels(listed.image)}, listed.name});
        EXPECT_TRUE(isNew) << listed.Path() << " looks like " << other->second;
    }
}

TEST(Pictures, FinishingShowsWhereItsNameSays)
{
    const wxRect left(4, 4, 11, 32), right(25, 4, 11, 32), top(7, 2, 26, 12), bottom(7, 27, 26, 9);
    const wxRect topLeft(7, 4, 13, 16), topRight(20, 4, 13, 16), lowLeft(7, 20, 13, 16),
        lowRight(20, 20, 13, 16);
    const std::pair<wxRect, const char*> places[] = {
        {left, "4023 4044 6016 3211 3220 3230 3233 3240 6012"},
        {right, "4024 4045 6017 3213 3222 3232 3235 3241 6014"},
        {top, "4025 4027 4031 4046 6018 3212 3221 3231 3234 3242 6015"},
        {bottom, "4026 4035 4036 4047 3214 3236"},
        {topLeft, "4028-4030 4048"},
        {topRight, "4032-4034 4049"},
        {lowLeft, "4037-4039 4050 4052"},
        {lowRight, "4040-4042 4051 4053"},
    };
    // The page with its lines and nothing else.
    wxImage plain = Image("icon/staple_center_top").Copy();
    plain.Paste(Image("icon/staple_center_bottom").GetSubImage({0, 0, 40, 20}), 0, 0);
    for (const auto& [place, ids] : places) {
        for (const std::string& id : Keys(ids)) {
            const wxRect marks = Difference(Image("icon/" + id), plain);
            EXPECT_TRUE(!marks.IsEmpty() && place.Contains(marks)) << id;
        }
    }
}

// The color view puts the pieces at fixed places. Where the path crosses an edge of a piece, it must take
// these nine rows or columns, or the path has a step.
TEST(Pictures, PathsOfTheColorViewMeet)
{
    constexpr int no = -1;
    const struct {
        std::string name;
        int left, right, top, bottom;
    } pieces[] = {
        {"horiz", 0, 0, no, no},         {"vert", no, no, 0, 0},
        {"attach", no, 12, no, no},      {"upright", 0, no, no, 14},
        {"upleft", no, 0, no, 0},        {"downright", 15, no, 14, no},
        {"uprightlarge", 0, no, no, 37}, {"downrightlarge", 44, no, 36, no},
        {"2up", 21, 21, 0, no},          {"2down", 0, 0, no, 0},
        {"2even", no, 20, 0, 0},         {"3", 20, 20, 0, 0},
    };
    for (const auto& piece : pieces) {
        const wxImage& image = Image("color/path_" + piece.name);
        const int width = image.GetWidth(), height = image.GetHeight();
        const std::pair<int, wxRect> edges[] = {
            {piece.left, {0, 0, 1, height}},
            {piece.right, {width - 1, 0, 1, height}},
            {piece.top, {0, 0, width, 1}},
            {piece.bottom, {0, height - 1, width, 1}},
        };
        for (const auto& [start, edge] : edges) {
            if (start == no) continue;
            std::string crossing = ".";
            for (const uint32_t pixel : Pixels(image.GetSubImage(edge)))
                crossing += (pixel & 0xFF) > 0x80 && pixel != 0xFFFFFFFF ? '#' : '.';
            EXPECT_EQ((crossing + ".").substr(start, 11), ".#########.") << piece.name;
        }
    }
}

TEST(Pictures, WhatIsStretchedIsEven)
{
    for (const char* path : {"color/bg_cmyk_middle", "color/bg_rgb_middle", "color/bg_spot_middle",
                             "color/bg_grayblack_middle", "shared/panelheader", "booklet2/subtitle_bg"}) {
        const wxImage& image = Image(path);
        for (int y = 0; y < image.GetHeight(); ++y)
            ASSERT_EQ(Colors(image.GetSubImage({0, y, image.GetWidth(), 1})).size(), 1u) << path << " " << y;
    }
    const std::vector<uint32_t> middle = Pixels(Image("other/Hint_middle"));
    EXPECT_EQ(Pixels(Image("other/Hint_top").GetSubImage({0, 16, 460, 1})), middle);
    EXPECT_EQ(Pixels(Image("other/Hint_bottom").GetSubImage({0, 0, 460, 1})), middle);
}
