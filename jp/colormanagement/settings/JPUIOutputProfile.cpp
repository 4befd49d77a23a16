/*
 * Adds to a combo box a second column with the calibration of the chosen profile, and a note while
 * a device link is found in either colour block. Loading from the model, and storing into it with
 * success, both end by renewing calibration and note, after the base class has done its part. The
 * setting and selected jobs of the last calibration query are remembered, so an unchanged pair
 * causes no new one.
 */
#include "JPUIOutputProfile.h"

#include "Calibration.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/jpmanager/rules/ColorBlock.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <wx/stattext.h>

namespace
{
/// The calibration stands where a page has its second column.
constexpr int kDistance = 132;
constexpr int kCalibrationWidth = 210;
}  // namespace

// CreateCalibration runs in the initializer list and needs the sizer of the finished base. It must
// not touch m_calibrated, which is constructed after m_pCalibration.
JPUIOutputProfile::JPUIOutputProfile(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIComboBoxWithTextCtl(session, parent, keyword, flags), m_pCalibration(CreateCalibration())
{
}

wxStaticText* JPUIOutputProfile::CreateCalibration()
{
    auto* column = new wxBoxSizer(wxVERTICAL);
    column->Add(
        CreateStaticUI(this, UILanguageManager::Localize(L"Calibration") + UILanguageManager::Localize(L":")),
        0, wxBOTTOM, Spacing::Related);
    wxStaticText* text = CreateStaticUI(this, {});
    column->Add(text);
    GetSizer()->AddSpacer(kDistance);
    GetSizer()->Add(column);
    return text;
}

bool JPUIOutputProfile::SetUIFromControl()
{
    const bool shown = JPUIComboBoxWithTextCtl::SetUIFromControl();
    ShowCalibration();
    ShowDeviceLink();
    return shown;
}

int JPUIOutputProfile::SetControlFromUI()
{
    const int result = JPUIComboBoxWithTextCtl::SetControlFromUI();
    // A negative result leaves the calibration and the note as they were.
    if (result >= 0) {
        ShowCalibration();
        ShowDeviceLink();
    }
    return result;
}

void JPUIOutputProfile::ShowCalibration()
{
    std::pair<String, std::vector<int>> wanted(GetSetting(), Session().GetSelectedJobs());
    if (wanted == m_calibrated) return;
    // Remembered before the query, so an empty answer is not asked for again until the setting or
    // the selection changes.
    m_calibrated = std::move(wanted);
    wxString line;
    // An unknown setting names no single profile, so the empty line clears the text.
    if (!IsSettingUnknown()) line = Calibration(Session(), m_calibrated.first).GetLine();
    SetMultiLines(m_pCalibration, line, kCalibrationWidth);
    m_pCalibration->SetLabelText(line);
    LayoutParent(m_pCalibration);
}

void JPUIOutputProfile::ShowDeviceLink()
{
    String note;
    if (kCmykBlock.FindDeviceLink(Model()) || kRgbBlock.FindDeviceLink(Model()))
        note = L"** " + UILanguageManager::Localize(L"Device link profile is selected");
    SetStaticTxtCtlLabelToolTip(note, note, Spacing::WidestChoice);
}
