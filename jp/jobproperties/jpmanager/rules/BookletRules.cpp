// The booklet: its settings, and the output bin that a cover at the binder takes.
#include "RuleTables.h"
#include "SettingRules.h"
#include "jp/core/Lists.h"

using namespace rules;

namespace
{
bool HasNoBooklet(const Values& values)
{
    return AnyJob(values, [](const Values& ofJob) {
        return IsOneOf(ofJob[Key::QZRIPBooklet], {kFalse, kNone, L"OFF"});
    });
}

/// The binder, where covers are laid in, then takes the books too.
bool HasCoverAtBinder(const Values& values)
{
    return AnyJob(values, [](const Values& ofJob) {
        return ofJob.IsOn(Key::QZBookCoverEnabled) && ofJob.Is(Key::QZBookCoverTray, L"Outbin12");
    });
}

Strings GetBookletKeys(const QZControlInfo& model)
{
    return GetNeighbors(model, Key::QZRIPBooklet, Key::FPBookletMaker);
}

/// The window then shows the settings of normal pages, which would reach the booklets too.
bool DifferInBooklet(const Values& values)
{
    return values.SelectedJobs().size() > 1 && IsUnknownSetting(values[Key::QZRIPBooklet]);
}

Strings GetKeysOfNormalPages(const QZControlInfo& model)
{
    if (model.m_iBMVersion < kBookletMaker3) return {};
    Strings keys = {Key::QZOrientation, Key::QZUserRotate180, model.GetScaleToFitKey(), Key::QZScale,
                    Key::QZScaleHalfSize};
    model.GetSubGroupControls(Key::FPLayout, Key::FPImageShift, keys);
    return keys;
}

/// Booklets and gang-up printing place the pages, and take their media, themselves. The older booklet maker
/// leaves that to the user.
bool IsLaidOut(const Values& values)
{
    return values.Model().m_iBMVersion >= kBookletMaker3 && IsDefinite(values[Key::QZRIPBooklet]) &&
           !HasNoBooklet(values);
}

/// The pages of the window for them show no scaling.
KeyValues EndPageScaling(const Values& values, const String&)
{
    if (!IsLaidOut(values)) return {};
    return values.Defaults({values.Model().GetScaleToFitKey(), Key::QZScale});
}
}  // namespace

Topic rules::Booklet()
{
    Topic topic;
    topic.dependences = {
        {{Key::QZRIPBooklet}, HasNoBooklet, {}, GetBookletKeys},
        {{Key::QZRIPBooklet}, DifferInBooklet, {}, GetKeysOfNormalPages},
        {{Key::QZRIPBooklet}, IsLaidOut, {Key::QZMMInUse}, nullptr},
        {{Key::QZBookCoverTray, Key::QZBookCoverEnabled}, HasCoverAtBinder, {Key::QZOutputBin}, nullptr},
    };
    topic.consequences = {
        {{Key::QZRIPBooklet}, EndPageScaling},
    };
    return topic;
}
