// Stands in for the library above servers and sessions; it is installed while it lives. It makes no window
// unless a test says how.
#pragma once

#include "jp/jobproperties/jpmanager/LibraryServices.h"

#include <functional>
#include <map>

class TestLibraryServices : public LibraryServices
{
public:
    /// The folder must exist.
    explicit TestLibraryServices(const String& folder) : dataFolder(folder), m_former(Install(this)) {}
    ~TestLibraryServices() override { Install(m_former); }

    void InitLanguage(eLanguage code) override { languageCode = code; }
    wxLanguage GetLanguage() const override { return language; }
    String GetLanguageShortName() const override { return languageShortName; }
    String GetDataFolder() override { return dataFolder; }
    DeviceStatusCallback GetDeviceStatusCallback() const override { return deviceStatusCallback; }
    JPUISession* GetUISession(int slot) override
    {
        const auto found = sessions.find(slot);
        return found == sessions.end() ? nullptr : found->second;
    }
    SessionWindow* MakeWindow(const WindowRequest& request) override
    {
        return makeWindow ? makeWindow(request) : nullptr;
    }
    wxWindow* MakeSummary(int slot, wxWindow* parent, const std::vector<SummaryGroup>& groups) override
    {
        return makeSummary ? makeSummary(slot, parent, groups) : nullptr;
    }

    String dataFolder;
    /// What a server has asked for last.
    eLanguage languageCode{};
    wxLanguage language = wxLANGUAGE_ENGLISH_US;
    String languageShortName = L"en";
    DeviceStatusCallback deviceStatusCallback = nullptr;
    /// By slot; borrowed.
    std::map<int, JPUISession*> sessions;
    std::function<SessionWindow*(const WindowRequest&)> makeWindow;
    std::function<wxWindow*(int, wxWindow*, const std::vector<SummaryGroup>&)> makeSummary;

private:
    LibraryServices* m_former;
};
