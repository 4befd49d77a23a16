// Server addresses in dotted form.
#pragma once

#include "jp/core/String.h"

#include <string>

namespace vyx_ap_internal_framework
{
/// The text begins with a unicast IPv4 address.
bool IsIP(const String& text);
/// The difference of the first octets that differ; those that cannot be read count as 0.
int CompareIP(const String& a, const String& b);
/// Names are not resolved: anything but an address gives kNotImplemented.
long GetIPFromName(const String& name, std::string& address);
bool IsLocalHost(const String& host);
}  // namespace vyx_ap_internal_framework
