#include "FeatureSubGroups.h"

#include "jp/core/Pending.h"

bool CreateFeatureSubGroup(JPGroupControls&, const String&, const KeyValue&)
{
    JP_PENDING(false);
}
