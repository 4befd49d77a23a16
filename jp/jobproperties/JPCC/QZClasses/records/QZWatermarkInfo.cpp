#include "QZWatermarkInfo.h"

#include "jp/core/Pending.h"
#include "jp/core/Results.h"

QZWatermarkInfo::QZWatermarkInfo(QZControlInfo* model, bool colourSupported, bool positionSupported)
    : m_colourSupported(colourSupported), m_positionSupported(positionSupported)
{
    InitControls(model);
}

QZWatermarkInfo::~QZWatermarkInfo() = default;

QZWatermark* QZWatermarkInfo::GetNewWatermark() const
{
    JP_PENDING(nullptr);
}

void QZWatermarkInfo::AddWatermark(QZWatermark* /*watermark*/)
{
    JP_PENDING();
}

void QZWatermarkInfo::AddWatermark(const String& /*settings*/)
{
    JP_PENDING();
}

void QZWatermarkInfo::AddWatermarks(const Strings& /*settings*/)
{
    JP_PENDING();
}

bool QZWatermarkInfo::CheckIndex(int /*number*/) const
{
    JP_PENDING(false);
}

QZWatermark* QZWatermarkInfo::GetWatermark(int /*number*/) const
{
    JP_PENDING(nullptr);
}

int QZWatermarkInfo::GetWatermark(int /*number*/, String& /*settings*/) const
{
    JP_PENDING(kFailed);
}

int QZWatermarkInfo::GetWatermarkIndex(const String& /*text*/) const
{
    JP_PENDING(kFailed);
}

void QZWatermarkInfo::EditWatermark(int /*number*/)
{
    JP_PENDING();
}

void QZWatermarkInfo::DeleteWatermark(int /*number*/)
{
    JP_PENDING();
}

void QZWatermarkInfo::Reset()
{
    JP_PENDING();
}

void QZWatermarkInfo::SetFactor(int /*factor*/)
{
    JP_PENDING();
}

void QZWatermarkInfo::InitControls(QZControlInfo* /*model*/)
{
    JP_PENDING();
}
