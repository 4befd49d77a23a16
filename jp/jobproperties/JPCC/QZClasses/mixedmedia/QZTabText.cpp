/*
 * Converts the look of a tab's text between the property list of a job and the numbers that the
 * window uses for its choices. Font, size and color space pass through as text; color, rotation
 * and alignment go through the conversions of QZMMSetting in both directions.
 */
#include "QZTabText.h"

#include "QZMMSetting.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

VYX_TEXT_ATTRIBUTES::VYX_TEXT_ATTRIBUTES(const String& font, const String& fontSize, int rotation,
                                         int alignment, int color)
    : m_font(font), m_fontSize(fontSize), m_color(color), m_rotation(rotation), m_alignment(alignment)
{
}

void VYX_TEXT_ATTRIBUTES::SetFontColor(const String& text)
{
    // The conversion returns the number of the choice as text, so it still has to be read as an
    // integer.
    m_color = LeadingInt(QZMMSetting::TabFontColorToUI(text));
}

void VYX_TEXT_ATTRIBUTES::SetRotation(const String& text)
{
    m_rotation = LeadingInt(QZMMSetting::TabTextRotationToUI(text));
}

void VYX_TEXT_ATTRIBUTES::SetAlignment(const String& text)
{
    m_alignment = LeadingInt(QZMMSetting::TabTextAlignmentToUI(text));
}

void VYX_TEXT_ATTRIBUTES::GetSettings(KeyValues& list) const
{
    // Appends without looking for keys already in the list, so the caller should pass one that
    // does not hold them yet.
    list.emplace_back(Key::Font, m_font);
    list.emplace_back(Key::Fontsize, m_fontSize);
    list.emplace_back(Key::Color, QZMMSetting::TabFontColorFromUI(m_color));
    list.emplace_back(Key::CSpace, m_colorSpace);
    list.emplace_back(Key::Rotation, QZMMSetting::TabTextRotationFromUI(m_rotation));
    list.emplace_back(Key::Align, QZMMSetting::TabTextAlignmentFromUI(m_alignment));
}

void VYX_TEXT_ATTRIBUTES::SetSettings(const KeyValues& list)
{
    // Replaces all six values, whatever they were before.
    m_font = StrUtl::GetValue(list, Key::Font);
    m_fontSize = StrUtl::GetValue(list, Key::Fontsize);
    m_colorSpace = StrUtl::GetValue(list, Key::CSpace);
    SetFontColor(StrUtl::GetValue(list, Key::Color));
    SetRotation(StrUtl::GetValue(list, Key::Rotation));
    SetAlignment(StrUtl::GetValue(list, Key::Align));
}

void QZ_TAB_TEXT::SetAttributes(const String& text, const String& font, const String& fontSize, int rotation,
                                int alignment, int color)
{
    m_text = text;
    // A new object is assigned, so the color space goes back to its default. Position, page and
    // side of the tab stay as they are.
    m_attributes = VYX_TEXT_ATTRIBUTES(font, fontSize, rotation, alignment, color);
}
