// The pictures that are compiled in. pictures.txt lists them with their sizes; README.md says how they are
// made.
#pragma once

#include <cstddef>
#include <string_view>

enum class PictureSet {
    Shared,    ///< by position, 0 to 55
    Booklet,   ///< by position, 0 to 86
    Booklet2,  ///< by position, 0 to 51
    Icon,      ///< by the ids that printer descriptions name
    Color,     ///< by name
    Tray,      ///< by level, 0, 10, ... 100, and "unknown"
    Other,     ///< by name
};

struct Picture {
    PictureSet set;
    /// -1 for a picture that has a name alone.
    int number;
    const char* name;
    /// A PNG file.
    const unsigned char* bytes;
    size_t length;
    /// The same in twice the size, for screens of double density. Null in most sets.
    const unsigned char* sharpBytes = nullptr;
    size_t sharpLength = 0;
};

/// Null when the set has no such picture.
const Picture* FindPicture(PictureSet set, int number);
const Picture* FindPicture(PictureSet set, std::string_view name);

extern const Picture kPictures[];
extern const size_t kPictureCount;
