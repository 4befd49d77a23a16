/*
 * Holds the hook in a local static that is built on first use, so both functions work even while
 * other global objects are being initialized.
 */
#include "jp/core/Localize.h"

#include <utility>

namespace
{
std::function<String(const String&)>& Localizer()
{
    static std::function<String(const String&)> localizer;
    return localizer;
}
}  // namespace

String Localize(const String& text)
{
    return Localizer() ? Localizer()(text) : text;
}

void SetLocalizer(std::function<String(const String&)> localizer)
{
    Localizer() = std::move(localizer);
}
