// For blocks that stay while what they own goes; SDMFree releases both.
#pragma once

#include <vyxjp/sdm.h>

void SDMFreeKeyValue(SDMKeyValue* pair);
void SDMFreeJobList(_SDMJobDataList* list);
