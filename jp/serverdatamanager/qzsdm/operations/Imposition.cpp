// The imposition plug-in belongs to the host's session, one layer up.
#include "Answers.h"
#include "jp/serverdatamanager/qzsdm/SDMHostServices.h"

namespace sdm
{
namespace
{
const wchar_t* Text(const wchar_t* text)
{
    return text ? text : L"";
}
}  // namespace

long ImposeCreateJob(CSDMToAP& session, const wchar_t* job)
{
    return SDMHostServices::Get().ImposeCreateJob(session.Handle(), Text(job));
}

long ImposeTempateOpenUI(CSDMToAP& session, void* parent, int x, int y, int* selection, const wchar_t** texts,
                         int unit)
{
    return SDMHostServices::Get().OpenImposeTemplateUI(session.Handle(), parent, x, y, selection, texts,
                                                       unit);
}

long ImposeOpenUI(CSDMToAP& session, void* parent, int mode, int unit)
{
    return SDMHostServices::Get().OpenImposeUI(session.Handle(), parent, mode, unit);
}

long ImposeEnumTemplates(CSDMToAP& session, const wchar_t* job, const wchar_t* logicalPrinter,
                         SDMKeyValueList** templates)
{
    return SDMHostServices::Get().EnumImposeTemplates(session.Handle(), Text(job), Text(logicalPrinter),
                                                      templates);
}

long ImposeSetTemplate(CSDMToAP& session, const wchar_t* job, const wchar_t* name)
{
    return SDMHostServices::Get().SetImposeTemplate(session.Handle(), Text(job), Text(name));
}

long ImposeUploadFileToServer(CSDMToAP& session, const wchar_t* job, const wchar_t* file)
{
    return SDMHostServices::Get().UploadImposeFileToServer(session.Handle(), Text(job), Text(file));
}

long ImposeCanModifyJob(CSDMToAP& session, const wchar_t* job)
{
    return SDMHostServices::Get().ImposeCanModifyJob(session.Handle(), Text(job));
}

long ImposeSetCustomTemplateFolder(CSDMToAP& session, const wchar_t* job, const wchar_t* folder)
{
    return SDMHostServices::Get().SetCustomTemplateFolder(session.Handle(), Text(job), Text(folder));
}
}  // namespace sdm
