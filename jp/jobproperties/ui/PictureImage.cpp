/*
 * Decodes PNG bytes from memory with wxWidgets' log muted, so a failure raises no message.
 */
#include "PictureImage.h"

#include <wx/log.h>
#include <wx/mstream.h>

wxImage PictureImage(const Picture* picture)
{
    if (!picture) return {};
    const wxLogNull quiet;
    wxMemoryInputStream stream(picture->bytes, picture->length);
    return wxImage(stream, wxBITMAP_TYPE_PNG);
}
