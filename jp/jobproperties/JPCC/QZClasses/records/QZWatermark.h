// A text that is printed across the pages of a job. It travels as a settings string of 15 fields between
// commas.
#pragma once

#include "jp/core/String.h"

class QZWatermark
{
public:
    QZWatermark(const String& fontName, long color, int factor);
    virtual ~QZWatermark() = default;

    /// The carried and transparent flags and the factor stay.
    void Copy(const QZWatermark* other);
    /// Bold times 2, plus italic.
    int GetFontStyle() const { return m_bold * 2 + m_italic; }
    void SetFontStyle(int style);

    String GetSettings() const;
    /// A short string sets what it holds.
    void SetSettings(const String& settings);

    /// Rescales the position.
    void SetFactor(int factor);
    /// For a position that was set in whole points.
    void AdjustXYPos();

    /// Also the name of the watermark.
    String m_text;
    /// Degrees.
    int m_angle = 0;
    String m_fontName;
    int m_fontSize = 72;
    int m_italic = 0;
    int m_bold = 0;
    /// 0xRRGGBB.
    long m_color;
    // From the center of the page, in points times the factor.
    int m_x = 0;
    int m_y = 0;
    /// Only carried along.
    bool m_carried = false;
    bool m_transparent = false;
    /// 1 or 100.
    int m_factor;
    /// Printed with the printer's special toner.
    bool m_specialToner = false;
};
