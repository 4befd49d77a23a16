// What the tests know of the host that they run in.
#pragma once

enum class HostKind { kPlain, kGtk, kWx };

inline HostKind hostKind = HostKind::kPlain;
/// The host's own window, as it hands it to the library; null in a host without a toolkit.
inline void* hostWindow = nullptr;
