/*
 * Gathers from the model what a page looks like and works out how large to draw it. One record
 * holds the job's own pages, another the mixed-media page at m_iPage. Both are filled through the
 * same const UpdateMediaViewSetting, which finds the property by the key's position in
 * m_szPropertyKeys. SetMixedMediaPageInfo starts from values of the job's record, so that record
 * has to be up to date first. The pixel functions take all they need from the record and base
 * length they are given.
 */
#include "JPJobPageInfo.h"

#include "jp/core/Lists.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

#include <algorithm>
#include <tuple>

namespace
{
/// Positions in the list of watched keywords.
enum Property { ORIENTATION, ROTATION, DUPLEX, PAGE_SIZE, STAPLER, PUNCH, HOLES, MEDIA_TYPE };

/// For each property, the keywords that printers have for it. The last three only show in tool tips.
// clang-format off
constexpr const wchar_t* kPropertyKeywords[][3] = {
    {Key::QZOrientation, Key::QZDrvOrientation},
    {Key::QZUserRotate180, Key::QZEngRotate180, Key::QZDoRotate180},
    {Key::QZDuplex},
    {Key::PageSize},
    {Key::QZStapler},
    {Key::QZPunchEdge, Key::QZPunch},
    {Key::QZPunchHoleType, Key::QZPunchHoleNum},
    {Key::QZMediaType},
    {Key::QZFold},
    {Key::QZMediaColor},
    {Key::QZMediaWeight},
};
// clang-format on

/// Printers name their options freely; a word in the key tells what it is.
template <typename Meaning>
struct Word {
    const wchar_t* text;
    Meaning meaning;
};
constexpr Word<int> kHoleCounts[] = {
    {L"Two", 2},  {L"2", 2}, {L"Three", 3},    {L"3", 3},
    {L"Four", 4}, {L"4", 4}, {L"WireComb", 4}, {L"MultiPunch", 4},
};
constexpr Word<ENUM_MEDIA_TYPE> kMediaKinds[] = {
    {L"Transparen", MEDIA_TRANSPARENCY}, {L"Special", MEDIA_GLOSS}, {L"Gloss", MEDIA_GLOSS},
    {L"Color", MEDIA_COLORED},           {L"Tab", MEDIA_TAB},
};

/// By how many pixels the largest page is longer than the smallest.
constexpr double kPixelRange = 32;
// The smallest and the largest size both start with this, so if the model changes neither, the
// range is 0 and GetPageLongEgdePixel returns its base.
constexpr SizeInfo kSizeWithoutRange = {612, 792};

// The first row whose word occurs anywhere in the option wins, so the order of rows matters: an
// option with both "Gloss" and "Color" reads as gloss.
template <typename Meaning, size_t N>
Meaning FindMeaning(const Word<Meaning> (&words)[N], const String& option, Meaning otherwise)
{
    for (const Word<Meaning>& word : words)
        if (option.Contains(word.text)) return word.meaning;
    return otherwise;
}

ENUM_DUPLEX ReadDuplex(const String& option)
{
    if (option == kFalse || option.CompareNoCase(L"OFF") == 0 || option == L"QZDuplexDEF") return DUPLEX_NONE;
    // Whatever is neither off nor a short-edge name counts as long edge, unknown options too.
    return option == L"TopBottom" || option == L"ShortEdge" ? DUPLEX_SHORT_EDGE : DUPLEX_LONG_EDGE;
}

int Round(double pixels)
{
    return static_cast<int>(pixels + 0.5);
}
}  // namespace

bool PAGEINFO::operator==(const PAGEINFO& other) const
{
    const auto shown = [](const PAGEINFO& page) {
        return std::tie(page.m_eMMType, page.m_bPortrait, page.m_iDuplex, page.m_bRotate180,
                        page.m_strMediaRange, page.m_pageSize.width, page.m_pageSize.height,
                        page.m_strPageSize, page.m_strStapler, page.m_strPunch, page.m_iPunchHoles,
                        page.m_iFrontImageShift, page.m_iBackImageShift, page.m_iMediaKind);
    };
    return shown(*this) == shown(other);
}

bool PAGEINFO::IsInsertions() const
{
    return QZMMSetting().IsInsertionType(m_eMMType);
}

JPJobPageInfo::JPJobPageInfo(const QZControlInfo& model) : m_model(model)
{
    SizeInfo& small = m_jobPageInfo.m_smallPageSize = kSizeWithoutRange;
    SizeInfo& large = m_jobPageInfo.m_largePageSize = kSizeWithoutRange;
    model.GetPaperWidthRange(&small.width, &large.width);
    model.GetPaperHeightRange(&small.height, &large.height);
    // Copied after the ranges are read, because SetMixedMediaPageInfo does not renew the smallest
    // and largest size in this record.
    m_mmPageInfo = m_jobPageInfo;

    for (const auto& keywords : kPropertyKeywords) {
        // Each row yields one key, empty where the printer has none, so that positions agree with
        // Property. The first keyword that the model knows wins; null pointers fill up the short
        // rows and are skipped.
        const auto found = std::find_if(
            std::begin(keywords), std::end(keywords),
            [&](const wchar_t* keyword) { return keyword && model.FindQZControlFromKeyword(keyword); });
        m_szPropertyKeys.emplace_back(found == std::end(keywords) ? L"" : *found);
    }
}

// ---------------------------------------------------------------------- One record

bool JPJobPageInfo::UpdateMediaViewSetting(const String& key, const String& given, PAGEINFO& record) const
{
    // One offset alone does not give the direction, so the given value is ignored and all four are
    // read from the model.
    if (m_model.IsImageShiftSizeKey(key)) {
        SetImageShift(record);
        return true;
    }
    String value = given;
    // A value that defers to the document is replaced by the control's current one; where that is
    // missing or unknown, the record stays as it is.
    if (QZMMSetting::IsDocumentDefaultSetting(value) &&
        (m_model.GetControlCurrentSetting(key, value) != kOk || IsUnknownSetting(value)))
        return false;

    // An empty key would match the empty entries of properties that the printer lacks.
    const int property = key.empty() ? -1 : StrUtl::FindString(m_szPropertyKeys, key);
    switch (property) {
        case ORIENTATION:
            record.m_bPortrait = value != L"Landscape";
            return true;
        case ROTATION:
            record.m_bRotate180 = value == kTrue || value.CompareNoCase(L"ON") == 0;
            return true;
        case DUPLEX:
            record.m_iDuplex = ReadDuplex(value);
            return true;
        case PAGE_SIZE:
            SetPageSize(key, value, record);
            return true;
        case STAPLER:
            record.m_strStapler = value;
            record.m_iStaplerIcon = GetIcon(key, value);
            return true;
        case PUNCH:
        case HOLES:
            SetPunch(property == HOLES, value, record);
            return true;
        case MEDIA_TYPE:
            record.m_iMediaKind = FindMeaning(kMediaKinds, value, MEDIA_PLAIN);
            return true;
        default:
            return false;
    }
}

void JPJobPageInfo::SetPageSize(const String& key, String value, PAGEINFO& record) const
{
    if (m_model.IsCustomPageSizeSetting({key, value}))
        value = m_model.GetCustomPageSizeSetting(kSelectedJobs);
    SizeInfo size;
    // Read into a local size, so that a paper without known dimensions leaves both name and size
    // of the record as they were.
    if (m_model.GetPaperSizeDimension(value, size.width, size.height, L"Point") != kOk) return;
    record.m_strPageSize = value;
    record.m_pageSize = size;
}

/// Some printers have one control for edge and holes, some two.
void JPJobPageInfo::SetPunch(bool holeKey, const String& value, PAGEINFO& record) const
{
    const String& punchKey = m_szPropertyKeys[PUNCH];
    if (!holeKey) record.m_strPunch = value;
    // An option that names no count, such as a mere edge, keeps the earlier one, so edge and count
    // can come in either order. "Left" with a count of 0 has no icon yet; a following "3" sets the
    // count and then looks up the icon for "Left".
    record.m_iPunchHoles =
        holeKey && value == kNone ? 0 : FindMeaning(kHoleCounts, value, record.m_iPunchHoles);
    if (record.m_iPunchHoles == 0)
        record.m_iPunchIcon = -1;
    else if (punchKey.empty())
        record.m_iPunchIcon = GetIcon(m_szPropertyKeys[HOLES], value);
    else
        record.m_iPunchIcon = record.m_strPunch == kNone ? -1 : GetIcon(punchKey, record.m_strPunch);
}

int JPJobPageInfo::GetIcon(const String& key, const String& option) const
{
    int icon = -1;
    return m_model.GetControlOptionIconId(key, option, icon) == kOk ? icon : -1;
}

void JPJobPageInfo::SetImageShift(PAGEINFO& record) const
{
    const auto read = [this](const String& keyword) {
        double offset = 0;
        StrFmt::GetNumber(m_model.GetSetting(keyword), offset);
        return offset;
    };
    record.m_iFrontImageShift = GetImageShiftValue(read(Key::QZImageFrontX), read(Key::QZImageFrontY));
    record.m_iBackImageShift = GetImageShiftValue(read(Key::QZImageBackX), read(Key::QZImageBackY));
}

IMAGE_SHIFT JPJobPageInfo::GetImageShiftValue(double x, double y)
{
    constexpr IMAGE_SHIFT kDirections[3][3] = {
        {SHIFT_DOWN_LEFT, SHIFT_DOWN, SHIFT_DOWN_RIGHT},
        {SHIFT_LEFT, SHIFT_NONE, SHIFT_RIGHT},
        {SHIFT_UP_LEFT, SHIFT_UP, SHIFT_UP_RIGHT},
    };
    // Only the sign counts: a negative offset gives 0, none gives 1, a positive one 2. With x = -2
    // and y = 5 the result is row 2, column 0, SHIFT_UP_LEFT.
    const auto side = [](double offset) { return 1 + (offset > 0) - (offset < 0); };
    return kDirections[side(y)][side(x)];
}

// ---------------------------------------------------------------------- The job's own pages

bool JPJobPageInfo::UpdateMediaViewSetting(const String& key, const String& value)
{
    // The other overload tells only whether it handled the key; the comparison finds out whether
    // anything shown has changed.
    const PAGEINFO before = m_jobPageInfo;
    return !IsUnknownSetting(value) && UpdateMediaViewSetting(key, value, m_jobPageInfo) &&
           !(m_jobPageInfo == before);
}

bool JPJobPageInfo::UpdateMediaViewSettings()
{
    bool changed = false;
    for (const String& key : m_szPropertyKeys) {
        String value;
        if (m_model.GetControlCurrentSetting(key, value) == kOk)
            changed |= UpdateMediaViewSetting(key, value);
    }
    SetImageShift(m_jobPageInfo);
    return changed;
}

bool JPJobPageInfo::NeedsUpdateOnKey(const String& key)
{
    // The last test runs only for a key that is not watched, so there an entry counts only when it
    // holds the key and defers to the document. It also moves m_iPage.
    return !key.empty() && (Has(m_szPropertyKeys, key) || key == m_model.GetMixedMediaKey() ||
                            HaveMixedMediaDocumentSetting(key));
}

// ---------------------------------------------------------------------- Mixed-media pages

bool JPJobPageInfo::HaveMixedMediaDocumentSetting(const String& key)
{
    const bool watched = Has(m_szPropertyKeys, key);
    // Walks the pages until the model has no more, and leaves m_iPage where it stopped.
    for (m_iPage = 1;; ++m_iPage) {
        enumMMSettingType kind = MM_NONE;
        String range;
        KeyValues settings;
        if (!GetMixedMediaSetting(kind, range, settings, false)) return false;
        const int index = StrUtl::FindKey(settings, key, false);
        // An entry without the key follows the job, which matters only for watched keys.
        if (index < 0 ? watched : QZMMSetting::IsDocumentDefaultSetting(settings[index].value)) return true;
    }
}

bool JPJobPageInfo::GetMixedMediaSetting(enumMMSettingType& kind, String& text, KeyValues& settings,
                                         bool sizeOnly) const
{
    return m_model.GetMixedMediaSettingWithPageIndex(kind, text, settings, m_iPage, sizeOnly) != 0;
}

bool JPJobPageInfo::SetMixedMediaPageInfo(int page, bool sizeOnly)
{
    m_iPage = page;
    PAGEINFO& record = m_mmPageInfo;
    // These fields start from the job's values; otherwise those of the page shown before would
    // remain where this entry sets nothing. That is done even if the model then has no record for
    // the page.
    record.m_iDuplex = m_jobPageInfo.m_iDuplex;
    record.m_bRotate180 = m_jobPageInfo.m_bRotate180;
    record.m_iMediaKind = m_jobPageInfo.m_iMediaKind;
    record.m_pageSize = m_jobPageInfo.m_pageSize;
    record.m_strPageSize = m_jobPageInfo.m_strPageSize;

    enumMMSettingType kind = MM_NONE;
    String text;
    KeyValues settings;
    if (!GetMixedMediaSetting(kind, text, settings, sizeOnly)) return false;
    record.m_eMMType = kind;
    if (sizeOnly) {
        // In this mode the text is a page size and not a range, so m_strMediaRange keeps its old
        // value.
        if (!text.empty()) UpdateMediaViewSetting(m_szPropertyKeys[PAGE_SIZE], text, record);
        const int duplex = StrUtl::FindKey(settings, m_szPropertyKeys[DUPLEX], false);
        if (duplex >= 0) UpdateMediaViewSetting(settings[duplex].key, settings[duplex].value, record);
        return true;
    }
    record.m_strMediaRange = text;
    for (const KeyValue& setting : settings) {
        // Hands on the entry's own custom size; the option alone would make SetPageSize take the
        // size of the selected jobs.
        const bool custom = m_model.IsCustomPageSizeSetting(setting);
        UpdateMediaViewSetting(
            setting.key, custom ? StrUtl::GetValue(settings, Key::CustomPageSize) : setting.value, record);
    }
    return true;
}

void JPJobPageInfo::ResetMixedMediaPageInfo()
{
    m_iPage = 1;
    m_mmPageInfo.m_strPageSize.clear();
}

void JPJobPageInfo::GetMixedMediaPageSetting(int page, enumMMSettingType& kind, String& text,
                                             KeyValues& settings)
{
    // The first call sets m_iPage for the second. If it fails, the caller's variables stay as they
    // were.
    if (SetMixedMediaPageInfo(page, false)) GetMixedMediaSetting(kind, text, settings, false);
}

// ---------------------------------------------------------------------- Pixels

int JPJobPageInfo::GetPageLongEgdePixel(const PAGEINFO& page, int base)
{
    // The longer side is measured against the same side of the smallest and largest size. With
    // base 100, heights from 400 to 1200 and a page of 600 x 800, the result is 100 + 32 * 400 /
    // 800 = 116.
    const auto edge = page.m_pageSize.width <= page.m_pageSize.height ? &SizeInfo::height : &SizeInfo::width;
    const long excess = page.m_pageSize.*edge - page.m_smallPageSize.*edge;
    const long range = page.m_largePageSize.*edge - page.m_smallPageSize.*edge;
    // A printer without custom sizes has no scale.
    return range == 0 ? base : Round(base + kPixelRange * excess / range);
}

int JPJobPageInfo::GetPageShortEgdePixel(const PAGEINFO& page, int longEdge)
{
    const auto [shorter, longer] = std::minmax(page.m_pageSize.width, page.m_pageSize.height);
    // For 600 x 800 and a long edge of 116 this gives 116 * 600 / 800 = 87; a page without a size
    // becomes a square.
    return longer == 0 ? longEdge : Round(static_cast<double>(longEdge) * shorter / longer);
}

wxSize JPJobPageInfo::GetPagePixelSize(const PAGEINFO& page, int base)
{
    const int longEdge = GetPageLongEgdePixel(page, base);
    const int shortEdge = GetPageShortEgdePixel(page, longEdge);
    const bool wide = page.m_pageSize.width > page.m_pageSize.height;
    // Landscape swaps the sides of the sheet, whichever is longer. The page of 600 x 800 becomes
    // 87 x 116 upright and 116 x 87 in landscape, while a sheet that is wide to begin with stands
    // upright in landscape.
    return wide == page.m_bPortrait ? wxSize(longEdge, shortEdge) : wxSize(shortEdge, longEdge);
}
