// Pads and their covers.
#include "RuleTables.h"

using namespace rules;

namespace
{
bool HasNoPads(const Values& values)
{
    return values.Is(Key::QZPadPrinting, kFalse);
}

bool HasNoCover(const Values& values)
{
    return values.Is(values.Model().GetPadCoverKey(), kFalse);
}

Strings GetPadKeys(const QZControlInfo& model)
{
    return GetNeighbors(model, Key::QZPadPrinting, Key::FPPadPrinting);
}
}  // namespace

Topic rules::Pads()
{
    Topic topic;
    topic.dependences = {
        {{Key::QZPadPrinting}, HasNoPads, {}, GetPadKeys},
        {{Key::QZPadCover, Key::QZPCPadCover}, HasNoCover, {Key::QZPadBackCoverTray}, nullptr},
    };
    return topic;
}
