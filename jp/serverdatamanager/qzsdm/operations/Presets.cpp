// Sets of settings that the server keeps: presets, queues, virtual printers and the job editor's templates.
#include "Answers.h"

namespace sdm
{
long GetServerPresetNamesList(CSDMToAP& session, wchar_t*** names, int* count, int device)
{
    Strings found;
    if (const long result = Processor().BlockGetServerPresetNamesList(session.Server(), found, device))
        return result;
    *names = MakeCallocTexts(found);
    *count = static_cast<int>(found.size());
    return SDM_OK;
}

long GetServerPresetDataByName(CSDMToAP& session, const wchar_t* preset, SDMKeyValueList** jobSettings,
                               SDMKeyValueList** imposeSettings, SDMKeyValueList** attributes)
{
    KeyValues job, impose, others;
    if (const long result =
            Processor().BlockGetServerPresetDataByName(session.Server(), preset, job, impose, others))
        return result;
    StoreIfAny(job, jobSettings);
    StoreIfAny(impose, imposeSettings);
    return StoreIfAny(others, attributes);
}

long GetServerPresetLockedDataByName(CSDMToAP& session, const wchar_t* preset, SDMKeyValueList** jobSettings,
                                     SDMKeyValueList** lockedJobSettings, SDMKeyValueList** imposeSettings,
                                     SDMKeyValueList** lockedImposeSettings, SDMKeyValueList** attributes)
{
    KeyValues job, lockedJob, impose, lockedImpose, others;
    if (const long result = Processor().BlockGetServerPresetLockedDataByName(
            session.Server(), preset, job, lockedJob, impose, lockedImpose, others))
        return result;
    StoreIfAny(job, jobSettings);
    StoreIfAny(lockedJob, lockedJobSettings);
    StoreIfAny(impose, imposeSettings);
    StoreIfAny(lockedImpose, lockedImposeSettings);
    return StoreIfAny(others, attributes);
}

long GetServerPresetImposeTemplate(CSDMToAP& session, const wchar_t* preset, const wchar_t* path)
{
    return Processor().BlockGetServerPresetImposeTemplate(session.Server(), preset, path);
}

long UploadImposeTemplate(CSDMToAP& session, const wchar_t* preset, const wchar_t* file)
{
    return Processor().BlockUploadImposeTemplate(session.Server(), preset, file);
}

long AddServerPreset(CSDMToAP& session, const wchar_t* preset, SDMKeyValueList* settings, int device)
{
    if (!preset || !*preset) return SDM_ERR_ARGUMENT;
    return Processor().BlockAddServerPreset(session.Server(), preset, ToKeyValues(settings), device);
}

long GetQueueAttributes(CSDMToAP& session, const wchar_t* queue, SDMKeyValueList** settings,
                        SDMKeyValueList** locked)
{
    KeyValues all, flagged;
    if (const long result = Processor().BlockGetQueueAttributes(session.Server(), queue, all, flagged))
        return result;
    StoreIfAny(all, settings);
    return StoreIfAny(flagged, locked);
}

long GetHoldQueueAttributes(CSDMToAP& session, SDMKeyValueList** settings, SDMKeyValueList** locked)
{
    return GetQueueAttributes(session, L"hold", settings, locked);
}

long GetVirtualPrintersInfo(CSDMToAP& session, const wchar_t* printer, SDMKeyValueList** settings,
                            SDMKeyValueList** imposeTemplate)
{
    KeyValues properties, templates;
    if (!printer ||
        Processor().GetVirtualPrinterInfo(session.Server(), printer, properties, templates, false))
        return SDM_ERR_FAILED;
    if (settings) StoreIfAny(properties, settings);
    if (imposeTemplate) StoreIfAny(templates, imposeTemplate);
    return SDM_OK;
}

long GetVPImposeTemplate(CSDMToAP& session, const wchar_t* printer, SDMKeyValueList** out)
{
    KeyValues templates;
    const long result = Processor().GetVirtualPrinterImposeTemplate(session.Server(), printer, templates);
    return result ? result : Store(templates, out);
}

// The job editor knows one set of templates for the whole server, whatever the device.

long GetDeviceJEJobTemplates(CSDMToAP& session, unsigned long, SDMKeyValueList** templates)
{
    KeyValues pairs;
    const long result = Processor().BlockGetDeviceJEJobTemplates(session.Server(), pairs);
    return result ? result : StoreIfAny(pairs, templates);
}

long GetJEJobTemplateAttributes(CSDMToAP& session, unsigned long, const wchar_t* name,
                                SDMKeyValueList** attributes)
{
    KeyValues pairs;
    const long result = Processor().BlockGetJEJobTemplateAttributes(session.Server(), name, pairs);
    return result ? result : StoreIfAny(pairs, attributes);
}

long FilterJEJobTemplate(CSDMToAP& session, unsigned long, const wchar_t* filter, SDMKeyValueList** templates)
{
    KeyValues pairs;
    const long result = Processor().BlockGetFilteredJETemplate(session.Server(), filter, pairs);
    return result ? result : StoreIfAny(pairs, templates);
}
}  // namespace sdm
