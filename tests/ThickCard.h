// "Cover card 250" of the sample server, and with it the cover of job 106, becomes a board that the press
// neither turns nor staples.
#pragma once

#include "tests/SampleServer.h"

inline void ThickenCard(SampleServer& sample)
{
    for (const char* weight : {"/entries/6/ppd/QZMediaWeight", "/entries/7/ppd/QZMediaWeight"})
        sample.Set("catalog.json", weight, R"("ExtraHeavy")");
    sample.Set("jobs.json", "/106/attributes/RangeProp0_5", R"("QZMediaWeight:ExtraHeavy")");
}
