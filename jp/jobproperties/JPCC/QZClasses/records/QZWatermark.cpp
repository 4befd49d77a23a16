#include "QZWatermark.h"

#include "jp/core/Pending.h"
#include "jp/core/Results.h"

QZWatermark::QZWatermark(const String& fontName, long colour, int factor)
    : m_fontName(fontName), m_colour(colour), m_factor(factor)
{
}

void QZWatermark::Copy(const QZWatermark* /*other*/)
{
    JP_PENDING();
}

void QZWatermark::SetFontStyle(int /*style*/)
{
    JP_PENDING();
}

String QZWatermark::GetSettings() const
{
    JP_PENDING(String());
}

void QZWatermark::SetSettings(const String& /*settings*/)
{
    JP_PENDING();
}

void QZWatermark::SetFactor(int /*factor*/)
{
    JP_PENDING();
}

void QZWatermark::AdjustXYPos()
{
    JP_PENDING();
}
