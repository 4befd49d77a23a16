#include "QZPaperCatalogBase.h"

#include "../Keywords.h"

const KeyValues& QZPaperCatalogBase::GetHeaders() const
{
    static const KeyValues none;
    return none;
}

String QZPaperCatalogBase::GetMediaKey() const
{
    return Key::QZPCMID;
}
