// The kind of host that a session serves, and its main window while there is one.
#pragma once

#include "include/vyxjp/jptypes.h"
#include "jp/jobproperties/jpmanager/SessionWindow.h"

#include <memory>

class JPUIManager
{
public:
    explicit JPUIManager(JPUIScope scope);
    ~JPUIManager();
    JPUIManager(const JPUIManager&) = delete;
    JPUIManager& operator=(const JPUIManager&) = delete;

    const UiType& GetUiType() const { return m_uiType; }
    /// False for the scope that offers no locks, whatever its type says.
    bool AllowsLockControls() const { return !m_bNoLockControls; }
    /// "Driver_" and the suffix.
    String GetSessionName(const wxString& suffix) const;

    /// Makes the window and its content, in place of a former one. False when that fails; where the library
    /// makes no windows, there is none afterwards and the answer is true. `info` may be null.
    bool CreateUIs(int slot, const JPUIInfo* info, wxWindow* parent, wxLanguage language,
                   bool mixedMediaOnly);
    bool HasMainUI() const { return m_window != nullptr; }
    /// Without a window, one that does nothing, unless there is a stand-in.
    SessionWindow& GetMainUI() { return m_window ? *m_window : *m_standIn; }
    void SetStandIn(std::unique_ptr<SessionWindow> window) { m_standIn = std::move(window); }
    void EndUI();
    /// For a window that is being destroyed.
    void ForgetWindow(const SessionWindow& window);

    /// Every selected job is imposed; the window keeps it up to date.
    bool m_bImposedJobs = false;

private:
    UiType m_uiType;
    bool m_bNoLockControls;
    SessionWindow* m_window = nullptr;
    std::unique_ptr<SessionWindow> m_standIn = std::make_unique<SessionWindow>();
};
