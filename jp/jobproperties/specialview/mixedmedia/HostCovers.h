// Covers as hosts see them: one number for each, which says on what sides it is printed.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMSetting.h"

class QZControlInfo;
class QZMixedMediaInfo;

class HostCovers
{
public:
    enum Mode {
        None = 0,
        Front = 1,
        Back = 2,
        Both = 4,
        /// These two are only read; written they are None.
        PrePrinted = 5,
        AnySide = 6,
    };

    /// The model must have mixed media. What is written reaches every selected job.
    explicit HostCovers(QZControlInfo& model);

    /// On, a job with any cover stays as it is.
    void SwitchOn(bool on);
    void Set(int front, int back);
    /// Either pointer may be null. A cover that an imposed job describes in the other one becomes an entry.
    void Get(int* front, int* back);

    /// Of a cover with these properties.
    int GetMode(const KeyValues& properties, enumMMSettingType side) const;
    void SetMode(int mode, KeyValues& properties) const;

private:
    KeyValues GetProperties(enumMMSettingType side) const;
    bool IsOn(enumMMSettingType side) const;
    void Store(enumMMSettingType side, const KeyValues& properties, bool on);
    int GetOrComplete(enumMMSettingType side);

    QZControlInfo& m_model;
    QZMixedMediaInfo& m_info;
};
