#include "Resources.h"

#include "vrokvyxm.h"

namespace vyx_ap_internal_framework
{

ResourceSession::ResourceSession(CServerTicket& connection)
    : m_connection(connection), m_session(RESMAN_closeSession)
{
}

long ResourceSession::Open()
{
    return Call(RESMAN_openSession, m_connection.GetHandle(), m_session);
}

long ResourceSession::Query(const char* type, AttributeSet selection, int device,
                            std::vector<Resource>& found)
{
    if (device != 0) selection.Add("device index", std::to_string(device));
    int count = 0;
    TextList names(count);
    SetList sets(count);
    if (const long result = Call(RESMAN_getResourcesWithSelectedAttributes, m_session, type, selection.Get(),
                                 names.Out(), sets.Out(), &count))
        return result;
    for (int i = 0; i < names.size(); ++i) {
        Resource& resource = found.emplace_back(Resource{Wide(names[i]), {}});
        if (const LumetraAttributes* set = sets[i])
            m_connection.GetCodec().ConvertToKeyValueSet(resource.settings, set->keys, set->values,
                                                         set->count);
    }
    return kSuccess;
}

long GetResourceNames(CServerTicket& connection, const char* type, AttributeSet selection, int device,
                      Strings& names)
{
    ResourceSession session(connection);
    if (const long result = session.Open()) return result;
    std::vector<Resource> found;
    const long result = session.Query(type, std::move(selection), device, found);
    for (Resource& resource : found)
        if (!resource.name.empty()) names.push_back(std::move(resource.name));
    return result;
}

}  // namespace vyx_ap_internal_framework
