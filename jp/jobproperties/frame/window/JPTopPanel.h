// The strip above the pages. It has what the kind of host calls for: the choice of jobs, the buttons that
// lock and hide all settings, the logo, the presets.
#pragma once

#include "jp/core/String.h"

#include <functional>

#include <wx/panel.h>

class CNChoice;
class JPSpinButton;
class JPUISession;

class JPTopPanel : public wxPanel
{
public:
    /// What the user does here.
    struct Actions {
        /// Asked before the user turns to other jobs; false keeps the present ones.
        std::function<bool()> mayLeaveJobs;
        std::function<void()> chooseJobs;
        std::function<void(bool lock)> lockAll;
        std::function<void(bool show)> showAll;
    };

    JPTopPanel(wxWindow* parent, const JPUISession& session, Actions actions);

    /// With several jobs the first entry, which is chosen, stands for all of them.
    void SetJobs(const Strings& names);
    /// The first job where there is no choice.
    std::vector<int> GetChosenJobs() const;
    /// As if the user had chosen it alone.
    void ChooseJob(int job);

    /// Behind the label "Presets:" at the right end; `make` gets the parent and the width.
    void AddPresets(const std::function<wxWindow*(wxWindow*, int)>& make);
    bool IsEmpty() const { return GetChildren().empty(); }

private:
    void AddJobChoice();
    void AddLogo();
    /// A button that takes turns between two commands.
    void AddToggle(const wchar_t* first, const wchar_t* second, std::function<void(bool isFirst)> action);
    void AddLabel(const wxString& text);
    void ChooseEntry(int entry);

    const Actions m_actions;
    CNChoice* m_pJobChoice = nullptr;
    JPSpinButton* m_pJobSpin = nullptr;
    int m_nEntry = 0;
};
