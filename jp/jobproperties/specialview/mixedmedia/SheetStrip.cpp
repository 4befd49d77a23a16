#include "SheetStrip.h"

#include "jp/core/Pending.h"

SheetStrip* MakeSheetStrip(MixedMediaEditor&, wxWindow*, std::function<void(SheetStrip::Command)>)
{
    JP_PENDING(nullptr);
}
