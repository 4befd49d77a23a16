#include "QZControlInfo.h"
#include "jp/core/Pending.h"

int QZControlInfo::CreateJob()
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetJobProperties(int /*job*/, const KeyValues& /*settings*/,
                                    const KeyValues& /*mixedMedia*/, bool /*alsoDefault*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetJobDefaultProperties(int /*job*/, const KeyValues& /*settings*/,
                                           const KeyValues& /*mixedMedia*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetJobProperties(int /*job*/, KeyValues& /*settings*/, KeyValues& /*mixedMedia*/,
                                    bool /*changedOnly*/, bool /*unified*/) const
{
    JP_PENDING(kFailed);
}
bool QZControlInfo::JobNeedsRerip(int /*job*/) const
{
    JP_PENDING(false);
}
void QZControlInfo::ControlsHaveBeencChanged(Strings& /*keys*/, int /*job*/) const
{
    JP_PENDING();
}
int QZControlInfo::GetJobControlSetting(int /*job*/, KeyValue& /*setting*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetJobControlSetting(int /*job*/, const KeyValue& /*setting*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetJobControlDefaultSetting(int /*job*/, KeyValue& /*setting*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetJobControlDefaultSetting(int /*job*/, const KeyValue& /*setting*/)
{
    JP_PENDING(kFailed);
}
int QZControlInfo::GetJobControlEnabled(int /*job*/, const String& /*keyword*/, bool& /*enabled*/) const
{
    JP_PENDING(kFailed);
}
int QZControlInfo::SetJobControlEnabled(int /*job*/, const String& /*keyword*/, bool /*enabled*/)
{
    JP_PENDING(kFailed);
}
void QZControlInfo::SetJobSelected(const std::vector<int>& /*jobs*/)
{
    JP_PENDING();
}
void QZControlInfo::GetJobSelected(std::vector<int>& /*jobs*/) const
{
    JP_PENDING();
}
void QZControlInfo::LoadSelectedJobs()
{
    JP_PENDING();
}
void QZControlInfo::LoadMultipleJobsControls(const std::vector<int>& /*jobs*/, const Strings& /*keys*/)
{
    JP_PENDING();
}
void QZControlInfo::LoadSelectedJobsControls(const Strings& /*keys*/)
{
    JP_PENDING();
}
int QZControlInfo::SetJobsControlEnabled(const std::vector<int>& /*jobs*/, const String& /*keyword*/,
                                         const std::vector<bool>& /*enabled*/, bool /*disableOnly*/)
{
    JP_PENDING(kFailed);
}
void QZControlInfo::DisabledJobsControls(const std::vector<int>& /*jobs*/, const Strings& /*keys*/,
                                         const std::vector<bool>& /*enabled*/)
{
    JP_PENDING();
}
void QZControlInfo::SetPadPrintingEnabled(const std::vector<int>& /*jobs*/,
                                          const std::vector<bool>& /*enabled*/)
{
    JP_PENDING();
}
void QZControlInfo::SetCoverPageEnabled(const std::vector<int>& /*jobs*/,
                                        const std::vector<bool>& /*enabled*/)
{
    JP_PENDING();
}
void QZControlInfo::SetSlipSheetEnabled(const std::vector<int>& /*jobs*/,
                                        const std::vector<bool>& /*enabled*/)
{
    JP_PENDING();
}
void QZControlInfo::SetBookletEnabled(const std::vector<int>& /*jobs*/, const std::vector<bool>& /*enabled*/)
{
    JP_PENDING();
}
void QZControlInfo::SetTesselEnabled(const std::vector<int>& /*jobs*/, const std::vector<bool>& /*enabled*/)
{
    JP_PENDING();
}
void QZControlInfo::SetSplitToRecordEnabled(const std::vector<int>& /*jobs*/,
                                            const std::vector<bool>& /*enabled*/)
{
    JP_PENDING();
}
int QZControlInfo::SetJobsControlSPDMappingEnabled(const std::vector<int>& /*jobs*/,
                                                   const std::vector<bool>& /*enabled*/)
{
    JP_PENDING(kFailed);
}
