// What servers, sessions and windows need of the library that stands above them. The library installs its
// implementation before it makes a server; tests install their own. For the host's main thread.
#pragma once

#include "SessionWindow.h"
#include "jp/core/String.h"

#include <memory>
#include <vector>

#include <wx/language.h>

class JPUISession;
class wxWindow;
enum eLanguage : int;

/// One section of a read-only list of settings.
struct SummaryGroup {
    KeyValue group;  ///< (key, name)
    KeyValues rows;  ///< (keyword, label)
    Strings values;  ///< the text of each row
};

class LibraryServices
{
public:
    /// Arguments: the server's handle, then the device's status and error texts.
    using DeviceStatusCallback = long (*)(void*, const wchar_t*, const wchar_t*);

    virtual ~LibraryServices() = default;

    /// There must be one installed.
    static LibraryServices& Get();
    /// Borrows `services`, which may be null; the former one.
    static LibraryServices* Install(LibraryServices* services);

    // Language.
    virtual void InitLanguage(eLanguage language) = 0;
    virtual wxLanguage GetLanguage() const = 0;
    /// "de", "pt_BR": as in the names of files and help pages.
    virtual String GetLanguageShortName() const = 0;

    /// The user's folder in which sessions keep window positions and presets; no trailing separator.
    virtual String GetDataFolder() = 0;
    /// What a server registers with its data source; may be null.
    virtual DeviceStatusCallback GetDeviceStatusCallback() const = 0;

    /// Null for a free slot and for a number that is no slot.
    virtual JPUISession* GetUISession(int slot) = 0;

    /// The main window of a session, still empty and not shown; null when there can be none.
    virtual SessionWindow* MakeWindow(const WindowRequest& request) = 0;
    /// A list of settings inside a window of the host, which owns it; null when there can be none.
    virtual wxWindow* MakeSummary(int slot, wxWindow* parent, const std::vector<SummaryGroup>& groups) = 0;
};

/// The session of a slot: how every window and control finds it. Null when there is none.
JPUISession* GetControlData(long slot);
