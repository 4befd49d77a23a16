/*
 * Makes the strip a JPUIBookletMixedMedia, while callers see only the SheetStrip interface.
 */
#include "SheetStrip.h"

#include "strip/JPUIBookletMixedMedia.h"

SheetStrip* MakeSheetStrip(MixedMediaEditor& editor, wxWindow* parent,
                           std::function<void(SheetStrip::Command)> run)
{
    return new JPUIBookletMixedMedia(editor, parent, std::move(run));
}
