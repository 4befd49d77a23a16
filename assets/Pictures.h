// The pictures that are compiled in. assets/pictures.txt lists them.
#pragma once

#include <cstddef>

struct Picture {
    const char* set;
    /// A number or a name.
    const char* name;
    /// A PNG file.
    const unsigned char* bytes;
    size_t length;
};

extern const Picture kPictures[];
extern const int kPictureCount;
