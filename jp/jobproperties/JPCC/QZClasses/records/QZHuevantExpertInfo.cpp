#include "QZHuevantExpertInfo.h"

#include "jp/core/Pending.h"
#include "jp/core/Results.h"

QZHuevantExpertInfo::QZHuevantExpertInfo(QZControlInfo* model) : m_model(model) {}

QZHuevantExpertInfo::~QZHuevantExpertInfo() = default;

bool QZHuevantExpertInfo::IsExpertColorMode(const String& /*mode*/)
{
    JP_PENDING(false);
}

void QZHuevantExpertInfo::InitConstraints(bool /*convert*/)
{
    JP_PENDING();
}

int QZHuevantExpertInfo::ConfirmPropertyKey(const String& /*keyword*/) const
{
    JP_PENDING(kFailed);
}

String QZHuevantExpertInfo::GetBlackOverprintKeyword() const
{
    JP_PENDING(String());
}

void QZHuevantExpertInfo::GetKeys(Strings& /*keys*/, bool /*dynamicOnly*/) const
{
    JP_PENDING();
}

void QZHuevantExpertInfo::GetKeysWithFlag(Strings& /*keys*/, const String& /*flag*/) const
{
    JP_PENDING();
}

int QZHuevantExpertInfo::SetServerDefaults(KeyValues& /*defaults*/)
{
    JP_PENDING(kFailed);
}

String QZHuevantExpertInfo::GetServerDefault(const String& /*keyword*/) const
{
    JP_PENDING(String());
}

bool QZHuevantExpertInfo::IsPrinterDefault(const KeyValue& /*setting*/) const
{
    JP_PENDING(false);
}

void QZHuevantExpertInfo::ConvertToServerDefault(KeyValue& /*setting*/) const
{
    JP_PENDING();
}

int QZHuevantExpertInfo::ConvertSettings(KeyValues& /*settings*/) const
{
    JP_PENDING(kFailed);
}

void QZHuevantExpertInfo::EnablePrinterDefault(const String& /*keyword*/, bool /*enabled*/)
{
    JP_PENDING();
}

void QZHuevantExpertInfo::EnablePrintersDefault(bool /*enabled*/)
{
    JP_PENDING();
}

void QZHuevantExpertInfo::GetMappedOptionKeys(const String& /*keyword*/, KeyValues& /*options*/) const
{
    JP_PENDING();
}

String QZHuevantExpertInfo::GetOutProfDescFromProfId(const String& /*id*/) const
{
    JP_PENDING(String());
}

void QZHuevantExpertInfo::ConvertSystemKeyToPPDKey(KeyValues& /*settings*/) const
{
    JP_PENDING();
}

void QZHuevantExpertInfo::SetDeviceLink(const KeyValues& /*links*/)
{
    JP_PENDING();
}

bool QZHuevantExpertInfo::IsCombinationDeviceLink(const String& /*source*/, const String& /*output*/,
                                                  wxString& /*name*/) const
{
    JP_PENDING(false);
}
