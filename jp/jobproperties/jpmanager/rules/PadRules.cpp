// Pads and their covers.
#include "RuleTables.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/MMSettingData.h"

using namespace rules;

namespace
{
bool HasNoPads(const Values& values)
{
    // An explicit off is asked for, so a value that the jobs do not share leaves the neighbors
    // enabled.
    return values.Is(Key::QZPadPrinting, kFalse);
}

bool HasNoCover(const Values& values)
{
    return values.Is(values.Model().GetPadCoverKey(), kFalse);
}

/// Pads are finished as a whole.
KeyValues EndFinishingOfChapters(const Values& values, const Strings&, MMSettingData& mixedMedia)
{
    // Switching pads off leaves the flag as it is; nothing here sets it again.
    if (values.IsOn(Key::QZPadPrinting)) mixedMedia.m_finishingSubsets = false;
    return {};
}

Strings GetPadKeys(const QZControlInfo& model)
{
    // If the keyword lies in another sub-group, the list is empty and this row disables nothing.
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
    topic.entryConsequences = {{{Key::QZPadPrinting}, EndFinishingOfChapters}};
    return topic;
}
