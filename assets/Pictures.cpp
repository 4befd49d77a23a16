/*
 * Looks up a compiled-in picture by scanning the table in order, within one set and by number or
 * by name; the first match wins, and no match gives null.
 */
#include "Pictures.h"

#include <algorithm>

namespace
{
template <typename Test>
const Picture* Find(PictureSet set, Test test)
{
    const Picture* end = kPictures + kPictureCount;
    const Picture* found = std::find_if(
        kPictures, end, [&](const Picture& picture) { return picture.set == set && test(picture); });
    return found == end ? nullptr : found;
}
}  // namespace

const Picture* FindPicture(PictureSet set, int number)
{
    // Pictures that have only a name carry -1, so a negative number must not find them.
    if (number < 0) return nullptr;
    return Find(set, [&](const Picture& picture) { return picture.number == number; });
}

const Picture* FindPicture(PictureSet set, std::string_view name)
{
    return Find(set, [&](const Picture& picture) { return picture.name == name; });
}
