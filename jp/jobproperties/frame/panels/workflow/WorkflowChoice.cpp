/*
 * Offers the workflows for one job and translates between the stored setting and the text shown.
 * The names arrive through SetWorkflows, often from within the callback that runs as the list
 * opens. "None" is stored untranslated and shown translated, and NamesWorkflow is the common test
 * for both forms.
 */
#include "WorkflowChoice.h"

#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <wx/button.h>

bool NamesWorkflow(const String& setting)
{
    // Older clients stored the translation.
    return IsDefinite(setting) && setting != kNone && setting != UILanguageManager::Localize(kNone);
}

WorkflowChoice::WorkflowChoice(long session, wxWindow* parent, std::function<void()> beforeChoice)
    : JPUIComboBox(session, parent, Key::QZWorkflowName, UILanguageManager::Localize(L"Workflow"), {},
                   UIFlag::Row | UIFlag::ExtrasBeside),
      m_beforeChoice(std::move(beforeChoice))
{
}

void WorkflowChoice::SetWorkflows(const Strings& names)
{
    m_names = names;
    Reload();
}

bool WorkflowChoice::SetUIFromControl()
{
    // Both the job's default and the present setting are added. With no list from the server, a
    // job that went from "A" to "B" still offers none, "A" and "B".
    KeyValue original(m_strKey);
    Model().GetJobControlDefaultSetting(Session().GetSelectedJobs().front(), original);
    Strings entries{UILanguageManager::Localize(kNone)};
    StrUtl::AppendKeys(m_names, entries, true);
    for (const String& name : {original.value, GetSetting()})
        if (NamesWorkflow(name)) StrUtl::AppendKeys({name}, entries, true);
    SetOptions(entries, true);
    return JPUIComboBox::SetUIFromControl();
}

void WorkflowChoice::UpdateUIShowHide()
{
    // The page adds the button after construction, so it may not exist yet.
    if (!GetButton()) return;
    GetButton()->Enable(Session().GetUiType().editsWorkflows && NamesWorkflow(GetSetting()) &&
                        !IsHiddenInTool());
}

bool WorkflowChoice::DisplayStringToOptionKey(const String& display, String& key)
{
    // Either form of "None" goes back to the untranslated key. An empty text is refused.
    key = NamesWorkflow(display) ? display : String(kNone);
    return !display.empty();
}

bool WorkflowChoice::OptionKeyToDisplayString(const String& key, String& display)
{
    if (IsUnknownSetting(key)) return JPUIComboBox::OptionKeyToDisplayString(key, display);
    display = NamesWorkflow(key) ? key : String(UILanguageManager::Localize(kNone));
    return true;
}

void WorkflowChoice::OnShowDropDown(wxCommandEvent& event)
{
    // The callback may fetch the names, so it has to run before the list opens.
    m_beforeChoice();
    JPUIComboBox::OnShowDropDown(event);
}
