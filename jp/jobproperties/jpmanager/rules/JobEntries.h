// The mixed media of the selected jobs, for whoever changes them job by job.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/MMSettingData.h"

#include <optional>

class QZControlInfo;

/// It belongs to the booklet, and goes with it.
bool IsBookletCover(const QZMMSetting& entry);
/// Null when there is none.
const QZMMSetting* FindOnSamePages(const MMEntries& entries, const QZMMSetting& entry);
/// A cover that is taken away leaves them to the next one.
void ChangeEntry(const KeyValues& properties, QZMMSetting& entry, MMSettingData& mixedMedia);

/// Gives what has changed between the two, and nothing else, to entries that differ from the `former` ones in
/// other ways. With `keepsOwn`, these stay as they are wherever they differ.
void TakeChanges(const MMSettingData& former, const MMSettingData& now, MMSettingData& own,
                 bool keepsOwn = false);

class JobEntries
{
public:
    explicit JobEntries(QZControlInfo& model) : m_model(model) {}

    /// A copy to change; null where the printer has no mixed media.
    std::optional<MMSettingData> Find(int job) const;
    void Set(int job, const MMSettingData& mixedMedia);
    /// To be called after the last change: the windows show what the jobs share now.
    void Show();

private:
    MMSettingData& Get(int job) const;
    bool IsShownAlone(int job) const;

    QZControlInfo& m_model;
    bool m_isChanged = false;
};
