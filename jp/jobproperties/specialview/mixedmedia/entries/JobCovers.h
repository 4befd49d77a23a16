// The covers of the selected jobs. Each job keeps what is not changed.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMSetting.h"

class MMSettingData;
class MixedMediaEditor;

class JobCovers
{
public:
    explicit JobCovers(MixedMediaEditor& editor) : m_editor(editor) {}

    bool IsOn(enumMMSettingType side) const;
    /// Of a cover that is off, those that it last had.
    KeyValues GetProperties(enumMMSettingType side) const;
    /// On, the cover takes the changes. A job without it begins with what it last had, or with `initial`.
    void Write(enumMMSettingType side, bool on, const KeyValues& changes, const KeyValues& initial = {});
    /// An imposition notes the printed sides beside "*QZMMCover", and they would be read first.
    static void ForgetImposedSides(KeyValues& properties);

private:
    void ShowCommon(enumMMSettingType side);

    MixedMediaEditor& m_editor;
};
