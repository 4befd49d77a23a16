/*
 * One table turns a scope number into a kind of host, and a kind into its session name.
 */
#include "UiType.h"

namespace
{
struct ScopeRow {
    int scope;
    JP_UI_TYPE type;
    const wchar_t* sessionName;
};

constexpr wchar_t kApplicationName[] = L"Dovrik";

constexpr ScopeRow kScopes[] = {
    {1, UITYPE_APPLICATION, kApplicationName},
    {2, UITYPE_APPLICATION_VARIANT, kApplicationName},
    {3, UITYPE_DRIVER, L"Driver"},
    {4, UITYPE_HOT_FOLDER, L"HF"},
    {5, UITYPE_VIRTUAL_PRINTER, L"VP"},
    {6, UITYPE_EMBEDDED_DRIVER, L"DrvJP"},
    {7, UITYPE_PROFILER, L"Profiler"},
    {8, UITYPE_SERVER_PRESET, L"ServerPreset"},
    {9, UITYPE_VIRTUAL_PRINTER, L"VP"},
    {11, UITYPE_CUSTOMIZATION, L"DMT"},
};
}  // namespace

UiType UiType::FromScope(int scope)
{
    for (const ScopeRow& row : kScopes)
        if (row.scope == scope) return row.type;
    // Scope 10, like any number without a row, ends here.
    return UITYPE_OTHER;
}

const wchar_t* UiType::GetSessionName() const
{
    // The first match wins, so the two virtual printer rows must carry the same name.
    for (const ScopeRow& row : kScopes)
        if (row.type == id) return row.sessionName;
    return kApplicationName;
}
