// The color settings of a session's selected jobs, read from the feature model and written to it at once.
// One object serves one run of a dialog, and must outlive it.
#pragma once

#include "IColorManagement.h"
#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"

class JPUISession;
class QZControlInfo;
class wxWindow;

class JPColorManagement : public IColorManagement
{
public:
    /// `focusKeyword` is the setting that the dialog is opened for, if any.
    JPColorManagement(long session, wxWindow* parent, const String& focusKeyword = {});

    ColorPresetData GetServerDefaultsData() override;
    ColorPresetData GetCurrentColorPresetData() override;
    ColorContainer GetColorContainer() override;
    bool IsControlOptionConstrained(COLORCONTROLKEYS key, const String& option) override;
    void CheckColorPresetData(ColorPresetData& data) override;
    void BeginColorPresetData(wxWindow* dialog) override;
    void UpdateColorPresetData(bool applied) override;
    std::vector<CalibrationSet> GetCalibrationInfoEx(const String& profile) override;
    COLORCONTROLKEYS GetControlKeyToFoucusOnWhenOpenDialog() override;

private:
    struct Edit {
        wxWindow* dialog;
        JobSnapshot before;
    };

    QZControlInfo& Model() const;
    String GetDefault(const String& keyword) const;
    /// What a job leaves to the printer reads as the server's default.
    String GetCurrent(const String& keyword) const;
    bool IsOffered(COLORCONTROLKEYS key) const;
    KeyValues GetOptions(COLORCONTROLKEYS key) const;
    String ToKey(const String& keyword, const String& profile) const;
    wxWindow* GetParent() const;
    void Write(const KeyValue& setting);

    const long m_sessionId;
    JPUISession& m_session;
    wxWindow* const m_pParent;
    const String m_strFocusKey;
    /// Those that the printer has.
    Strings m_keywords;
    std::vector<Edit> m_edits;
};
