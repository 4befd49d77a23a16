/*
 * Carries out the two page-device switches, one for media and one for output bins. Editing follows
 * the same path in both: the job's mapping is read from the model, a modal dialog works on it, and
 * the result goes back to the model after OK. Cancelling returns false and leaves the model as it
 * was.
 */
#include "PageDeviceControls.h"

#include "JPDlgSPDMediaMapping.h"
#include "JPDlgSPDOutputTrayMapping.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/MixedMediaPanel.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

JPUISPDMediaMapping::JPUISPDMediaMapping(long session, wxWindow* parent, const String& keyword)
    : CheckBoxWithButtonControl(session, parent, keyword, Localizable(L"Settings"))
{
}

void JPUISPDMediaMapping::EnableBoxAndButton()
{
    // The base runs first, since the mixed media panel follows the state of the box. The panel is
    // locked while the box is both enabled and checked; a checked but disabled box leaves it
    // usable.
    CheckBoxWithButtonControl::EnableBoxAndButton();
    if (MixedMediaPanel* panel = Session().GetMixedMediaUI())
        panel->EnableUIs(!(IsThisEnabled() && IsChecked()));
}

bool JPUISPDMediaMapping::EditMapping(int job)
{
    KeyValues mapping;
    Model().GetSPDMediaMapping(job, mapping);
    std::vector<CSPDMediaRowData> rows;
    CSPDDataProvider::ConvertSPDMediaMappingToVector(mapping, rows);

    JPDlgSPDMediaMapping dialog(m_sessionId, this, rows);
    if (dialog.ShowModal() != wxID_OK) return false;
    // The old entries go first, so that none of them ends up among those built from the dialog's
    // rows.
    mapping.clear();
    CSPDDataProvider::ConvertSPDMediaMappingToKeyValueSet(mapping, dialog.GetData());
    Model().UpdateSPDMediaMapping(job, mapping);
    return true;
}

JPUISPDOutputTray::JPUISPDOutputTray(long session, wxWindow* parent, const String& keyword)
    : CheckBoxWithButtonControl(session, parent, keyword, Localizable(L"Settings"))
{
}

bool JPUISPDOutputTray::EditMapping(int job)
{
    KeyValues mapping;
    Model().GetSPDOutputBinMapping(job, mapping);
    JPDlgSPDOutputTrayMapping dialog(m_sessionId, this, mapping);
    if (dialog.ShowModal() != wxID_OK) return false;
    Model().UpdateSPDOutputBinMapping(job, dialog.GetData());
    return true;
}
