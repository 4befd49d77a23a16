/*
 * Converts a watermark between its fields and a settings string of comma-separated values.
 * GetSettings writes the position in whole points, while the members hold points times m_factor,
 * so SetSettings multiplies again on the way in. SetFactor and AdjustXYPos rescale the held
 * position. Products and parsed numbers are clamped to the int range by ToInt.
 */
#include "QZWatermark.h"

#include "jp/core/StrFmt.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <cwchar>

namespace
{
/// The last field, the text, may hold commas itself.
constexpr size_t kCommas = 14;
constexpr int kBoldWeight = 700;
constexpr int kNormalWeight = 400;

/// Settings strings come from hosts: no number may leave the range of its field.
int ToInt(long long number)
{
    return static_cast<int>(std::clamp<long long>(number, INT_MIN, INT_MAX));
}

/// The leading number, 0 when there is none.
int ReadNumber(const wxString& field)
{
    return ToInt(std::wcstoll(field.wc_str(), nullptr, 10));
}

Strings SplitFields(const String& settings)
{
    Strings fields;
    size_t start = 0;
    // Splitting ends after 14 commas, so the rest, commas included, becomes field 15. At least one
    // field comes back, even for an empty string.
    for (size_t comma; fields.size() < kCommas; start = comma + 1) {
        comma = settings.find(L',', start);
        if (comma == String::npos) break;
        fields.push_back(settings.substr(start, comma - start));
    }
    fields.push_back(settings.substr(start));
    return fields;
}

int Times(int number, int factor)
{
    // Multiplied in 64 bits, so that the product can be clamped before it is narrowed.
    return ToInt(static_cast<long long>(number) * factor);
}
}  // namespace

QZWatermark::QZWatermark(const String& fontName, long color, int factor)
    : m_fontName(fontName), m_color(color), m_factor(factor)
{
}

void QZWatermark::Copy(const QZWatermark* other)
{
    if (!other) return;
    m_text = other->m_text;
    m_fontName = other->m_fontName;
    m_fontSize = other->m_fontSize;
    m_italic = other->m_italic;
    m_bold = other->m_bold;
    m_angle = other->m_angle;
    m_color = other->m_color;
    m_x = other->m_x;
    m_y = other->m_y;
    m_specialToner = other->m_specialToner;
}

void QZWatermark::SetFontStyle(int style)
{
    m_italic = style % 2;
    m_bold = style / 2;
}

String QZWatermark::GetSettings() const
{
    // Rounds to the nearest point: 1050 held at factor 100 is 10.5 and is written as 11.
    const auto points = [this](int held) { return std::lround(static_cast<double>(held) / m_factor); };
    const auto channel = [this](int shift) { return (m_color >> shift) & 0xFF; };
    const long numbers[] = {
        m_specialToner,
        points(m_x),
        points(m_y),
        channel(16),
        channel(8),
        channel(0),
        m_carried,
        0,
        m_transparent,
        10L * m_angle,
        m_bold != 0 ? kBoldWeight : kNormalWeight,
        m_italic % 2,
        m_fontSize,
    };
    wxString settings;
    for (const long number : numbers)
        settings += StrFmt::GetTxt(number) + L",";
    return settings + m_fontName + L"," + m_text;
}

void QZWatermark::SetSettings(const String& settings)
{
    const Strings fields = SplitFields(settings);
    // Fields are numbered from 1 here, as in the settings string, while the vector starts at 0.
    const auto number = [&](size_t field) { return ReadNumber(fields[field - 1]); };
    const auto read = [&](size_t field, auto store) {
        if (field <= fields.size()) store(number(field));
    };
    read(1, [this](int flag) { m_specialToner = flag == 1; });
    read(2, [this](int points) { m_x = Times(points, m_factor); });
    read(3, [this](int points) { m_y = Times(points, m_factor); });
    // Waiting for field 6 guarantees that 4 and 5 exist too, so a string cut off inside the color
    // leaves it unchanged. 120, 120, 120 gives 0x787878.
    read(6, [&](int blue) { m_color = (number(4) * 256L + number(5)) * 256 + blue; });
    read(7, [this](int flag) { m_carried = flag == 1; });
    read(9, [this](int flag) { m_transparent = flag == 1; });
    read(10, [this](int tenths) { m_angle = tenths / 10; });
    read(11, [this](int weight) { m_bold = weight == kBoldWeight; });
    // Has to follow the weight: a style of 2 or 3 carries bold as well and overrides field 11,
    // while 0 or 1 leaves the weight's answer in place. Style 3 sets both italic and bold.
    read(12, [this](int style) {
        m_italic = style % 2;
        if (style / 2 != 0) m_bold = style / 2;
    });
    read(13, [this](int points) { m_fontSize = points; });
    if (fields.size() > kCommas - 1) m_fontName = fields[kCommas - 1];
    // An empty text does not replace the present one, unlike an empty font name.
    if (fields.size() > kCommas && !fields[kCommas].empty()) m_text = fields[kCommas];
}

void QZWatermark::AdjustXYPos()
{
    m_x = Times(m_x, m_factor);
    m_y = Times(m_y, m_factor);
}

void QZWatermark::SetFactor(int factor)
{
    if (factor == m_factor) return;
    // Goes back to points with the old factor before applying the new one, so m_factor may change
    // only afterwards. 1000 at factor 100 becomes 10 at factor 1.
    m_x = Times(m_x / m_factor, factor);
    m_y = Times(m_y / m_factor, factor);
    m_factor = factor;
}
