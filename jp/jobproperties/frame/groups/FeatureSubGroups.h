// The sub-groups whose controls depend on each other or need a layout of their own, and the class for each.
#pragma once

#include "jp/core/String.h"

class JPGroupControls;

/// Adds it to the area, if it has anything to show. False for an ordinary sub-group.
bool CreateFeatureSubGroup(JPGroupControls& area, const String& group, const KeyValue& subGroup);
