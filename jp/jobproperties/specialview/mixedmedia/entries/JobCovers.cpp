/*
 * Reads and writes the front and back cover settings of the selected jobs. A cover that is on has
 * a setting of its own; beside it, the data holds a property list per side, which also serves
 * while the cover is off. A write prepares that list and then has UpdateCoverSetting switch the
 * cover on or off from it. The editor's own data follows: it repeats the write for a single job,
 * and takes what is common to several.
 */
#include "JobCovers.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"

namespace
{
KeyValues& StoredProperties(MMSettingData& data, enumMMSettingType side)
{
    return side == MM_FRONT_COVER ? data.m_frontCoverProperties : data.m_backCoverProperties;
}

// Null means that the cover is off. As in StoredProperties, any side but MM_FRONT_COVER is taken
// for the back.
const QZMMSetting* FindCover(MMSettingData& data, enumMMSettingType side)
{
    return side == MM_FRONT_COVER ? data.GetFrontCoverSettingPtr() : data.GetBackCoverSettingPtr();
}

void WriteTo(MMSettingData& data, enumMMSettingType side, bool on, const KeyValues& changes,
             const KeyValues& initial)
{
    // The changes go on top of the cover's present properties, or, if it is off, of `initial`, or,
    // if that is empty too, of the list as it was left.
    KeyValues& properties = StoredProperties(data, side);
    if (const QZMMSetting* cover = FindCover(data, side))
        properties = cover->m_properties;
    else if (!initial.empty())
        properties = initial;
    for (const KeyValue& change : changes) {
        // Compared before the new value is stored; a side that stays the same keeps its imposed
        // sides.
        if (change.key == Key::QZMMCover && change.value != StrUtl::GetValue(properties, change.key))
            JobCovers::ForgetImposedSides(properties);
        StrUtl::SetOrAppend(properties, change);
    }
    // Has to come last, when the property list is final.
    data.UpdateCoverSetting(side, on);
}
}  // namespace

bool JobCovers::IsOn(enumMMSettingType side) const
{
    return FindCover(m_editor.Data(), side) != nullptr;
}

KeyValues JobCovers::GetProperties(enumMMSettingType side) const
{
    MMSettingData& data = m_editor.Data();
    const QZMMSetting* cover = FindCover(data, side);
    // A cover that is off still yields its stored properties, so a dialog has something to show.
    return cover ? cover->m_properties : StoredProperties(data, side);
}

void JobCovers::Write(enumMMSettingType side, bool on, const KeyValues& changes, const KeyValues& initial)
{
    const std::vector<int> jobs = m_editor.Session().GetSelectedJobs();
    for (const int job : jobs)
        WriteTo(*m_editor.MixedMedia().m_settings->GetSettingData(job), side, on, changes, initial);
    if (jobs.size() > 1)
        ShowCommon(side);
    else
        WriteTo(m_editor.Data(), side, on, changes, initial);
}

void JobCovers::ForgetImposedSides(KeyValues& properties)
{
    for (const wchar_t* side : {Key::ImposeMMFrCover, Key::ImposeMMBkCover})
        StrUtl::DeleteSet(properties, side, false);
}

/// Of several jobs the window shows only what all have.
void JobCovers::ShowCommon(enumMMSettingType side)
{
    QZMixedMediaSettings& settings = *m_editor.MixedMedia().m_settings;
    // At least one job must be selected; Write calls this only for two or more.
    const std::vector<int> jobs = m_editor.Session().GetSelectedJobs();
    const QZMMSetting* first = FindCover(*settings.GetSettingData(jobs.front()), side);
    const bool isCommon = first && !AnyOf(jobs, [&](int job) {
                              const QZMMSetting* cover = FindCover(*settings.GetSettingData(job), side);
                              return !cover || !cover->IsSame(*first);
                          });
    // If one job has no such cover or a different one, it shows as off, and the stored list keeps
    // its former values.
    if (isCommon) StoredProperties(m_editor.Data(), side) = first->m_properties;
    m_editor.Data().UpdateCoverSetting(side, isCommon);
}
