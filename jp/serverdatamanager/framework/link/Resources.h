// The resources that a server keeps by type and name: presets, curves, control bars, finisher profiles.
#pragma once

#include "CServerTicket.h"
#include "jp/serverdatamanager/framework/data/Attributes.h"

namespace vyx_ap_internal_framework
{

struct Resource {
    String name;
    /// Those that the selection names.
    KeyValues settings;
};

/// A session of the resource manager; it converts to the argument of the RESMAN_ calls.
class ResourceSession
{
public:
    explicit ResourceSession(CServerTicket& connection);

    long Open();
    operator LumetraSessionHandle*() { return m_session; }

    /// Appends the resources of a type that match the selection. A device other than 0 narrows it to those of
    /// that device.
    long Query(const char* type, AttributeSet selection, int device, std::vector<Resource>& found);

private:
    CServerTicket& m_connection;
    Session m_session;
};

/// The same in a session of its own, names only; empty ones are left out.
long GetResourceNames(CServerTicket& connection, const char* type, AttributeSet selection, int device,
                      Strings& names);

}  // namespace vyx_ap_internal_framework
