/*
 * Keeps one pointer to the installed services for the whole process: Install swaps it, Get demands
 * it, and GetControlData answers null without it.
 */
#include "LibraryServices.h"

#include <cassert>
#include <utility>

namespace
{
LibraryServices* g_installed = nullptr;
}

LibraryServices& LibraryServices::Get()
{
    assert(g_installed);
    return *g_installed;
}

LibraryServices* LibraryServices::Install(LibraryServices* services)
{
    return std::exchange(g_installed, services);
}

JPUISession* GetControlData(long slot)
{
    return g_installed ? g_installed->GetUISession(static_cast<int>(slot)) : nullptr;
}
