// While it lives, the job's settings of these keywords block nothing: an entry replaces them by its own.
#pragma once

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

#include <vector>

class ConstraintsOff
{
public:
    ConstraintsOff(QZControlInfo& model, const KeyValues& properties)
        : ConstraintsOff(model, GetKeywords(properties))
    {
    }
    ConstraintsOff(QZControlInfo& model, const Strings& keywords) : m_model(model)
    {
        // A keyword that came twice would stay switched off.
        StrUtl::AppendKeys(keywords, m_keywords, true);
        m_model.SetControlsConstraintEnabled(m_keywords, m_saved, false);
    }
    ~ConstraintsOff() { m_model.RestoreControlsConstraintEnabled(m_keywords, m_saved); }
    ConstraintsOff(const ConstraintsOff&) = delete;
    ConstraintsOff& operator=(const ConstraintsOff&) = delete;

private:
    static Strings GetKeywords(const KeyValues& properties)
    {
        Strings keywords;
        StrUtl::GetStringArray(properties, keywords, false);
        // The tray of a booklet's cover stands for the tray of the job.
        if (Has(keywords, Key::QZBookCoverTray)) keywords.push_back(Key::InputSlot);
        return keywords;
    }

    QZControlInfo& m_model;
    Strings m_keywords;
    std::vector<bool> m_saved;
};
