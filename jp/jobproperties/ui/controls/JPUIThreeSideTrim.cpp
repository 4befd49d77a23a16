/*
 * Puts a question between the check box and the model. SetControlSetting looks for a selected job
 * whose paper would have to change, asks the user about it, and lets the base class write the
 * value only if there is no such job or the answer is yes.
 */
#include "JPUIThreeSideTrim.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/TrimSizes.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/drawing/Messages.h"

int JPUIThreeSideTrim::SetControlSetting(const String& value)
{
    // Only a real change to "on" asks. Refreshing the control, clearing the box or setting the
    // same value again goes straight to the base class.
    const bool isOn = value == m_strOnKey && !IsUpdating() && IsSettingChanged(value);
    return isOn && !AcceptsOtherPaper() ? kFailed : JPUICheckBox::SetControlSetting(value);
}

String JPUIThreeSideTrim::NameOtherPaper() const
{
    // The first job with a named replacement decides; the question names that paper alone, even if
    // other jobs would get different ones.
    for (const int selected : Session().GetSelectedJobs()) {
        // The trimmer is that of the job's own printer.
        const auto& [manager, job] = Session().GetJobManager().TurnTo(selected);
        const KeyValue paper = GetPaperToTrim(manager.GetModel(), job);
        String name;
        if (!paper.key.empty()) manager.GetModel().GetControlOptionName(paper.key, paper.value, name);
        if (!name.empty()) return name;
    }
    return {};
}

bool JPUIThreeSideTrim::AcceptsOtherPaper()
{
    const String paper = NameOtherPaper();
    if (paper.empty()) return true;
    wxString question = UILanguageManager::Localize(
        L"Paper of this size cannot be trimmed on three sides. Do you want to print on %s?");
    question.Replace(L"%s", paper, false);
    const auto dialogOn = DialogOn();
    return AskYesNo(this, question, UILanguageManager::Localize(L"Warning"));
}
