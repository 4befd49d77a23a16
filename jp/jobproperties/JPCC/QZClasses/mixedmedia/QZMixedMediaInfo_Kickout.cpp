#include "QZMixedMediaInfo.h"
#include "jp/core/Pending.h"
#include "jp/core/Results.h"

void QZMixedMediaInfo::AddPDFKickoutMixedMedia(int /*tabCount*/, int /*cutsPerBank*/, int /*lastEntry*/,
                                               int /*lastTabEntry*/, const KeyValue& /*ejectTray*/,
                                               const String& /*pageCount*/, KeyValues& /*jobForm*/) const
{
    JP_PENDING();
}
