#include "PrintSetup.h"

#include <cmath>
#include <cstdint>
#include <langinfo.h>
#include <locale.h>

namespace
{
/// Up to a whole point, so that whoever cuts the fraction off after converting back gets the millimeters.
double ToPoints(int millimeters)
{
    return std::ceil(millimeters * 72 / 25.4);
}

/// The loader of locales hands numbers out in the place of a pointer.
int PaperSide(nl_item side, locale_t locale)
{
    return static_cast<int>(reinterpret_cast<std::intptr_t>(nl_langinfo_l(side, locale)));
}
}  // namespace

bool platform::DefaultPrintSetup(PrintSetup& out)
{
    int width = 0;
    int height = 0;
    // The user's locale: the process's own follows the language of the window.
    if (const locale_t user = newlocale(LC_PAPER_MASK, "", locale_t())) {
        width = PaperSide(_NL_PAPER_WIDTH, user);
        height = PaperSide(_NL_PAPER_HEIGHT, user);
        freelocale(user);
    }
    const bool named = width > 0 && height > 0;

    out = PrintSetup();
    out.paperWidth = ToPoints(named ? width : 210);
    out.paperHeight = ToPoints(named ? height : 297);
    return true;
}
