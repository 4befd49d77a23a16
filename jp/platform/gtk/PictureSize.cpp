/*
 * Lets gdk-pixbuf recognize the format and report the size without decoding the pixels.
 */
#include "PictureSize.h"

#include <gdk-pixbuf/gdk-pixbuf.h>

wxSize platform::GetPictureSize(const std::filesystem::path& file)
{
    int width = 0;
    int height = 0;
    return gdk_pixbuf_get_file_info(file.c_str(), &width, &height) ? wxSize(width, height) : wxSize();
}
