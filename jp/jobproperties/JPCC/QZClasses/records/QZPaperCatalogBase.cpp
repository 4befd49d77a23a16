/*
 * Gives a catalog without headers an empty list, and names the media keyword.
 */
#include "QZPaperCatalogBase.h"

#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

const KeyValues& QZPaperCatalogBase::GetHeaders() const
{
    static const KeyValues none;
    return none;
}

String QZPaperCatalogBase::GetMediaKey() const
{
    return Key::QZPCMID;
}
