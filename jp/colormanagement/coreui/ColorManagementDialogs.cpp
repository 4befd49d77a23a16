/*
 * Opens the two color dialogs and tells which settings the expert dialog has room for. The basic
 * dialog owns its ColorEditor and shares it with its panel, its controls and the expert dialog
 * that it opens, so all of them work on the same values. Opened directly, the expert dialog gets
 * an editor of its own.
 */
#include "ColorManagementDialogs.h"

#include "AdvancedEditDlg.h"
#include "ColorSetupPanel.h"
#include "jp/jobproperties/ui/framework/Spacing.h"

#include <wx/button.h>
#include <wx/intl.h>
#include <wx/sizer.h>

namespace
{
constexpr int kDescriptionWidth = 860;
constexpr int kFlowDescriptionLines = 7;

class ColorProcessBasicSettings : public ColorDialog
{
public:
    ColorProcessBasicSettings(wxWindow* parent, std::unique_ptr<ColorEditor> editor)
        : ColorDialog(parent, _("Color Management"), *editor),
          m_own(std::move(editor)),
          m_pFlow(new ColorSetupPanel(this, m_editor, m_controls))
    {
        auto* expert = new wxButton(this, wxID_ANY, _("Expert Settings..."));
        expert->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { OpenExpertSettings(); });
        // The panel is created in the initializer list, ahead of the button, so the tab order has
        // to be corrected to match the layout.
        expert->MoveBeforeInTabOrder(m_pFlow);
        auto* contents = new wxBoxSizer(wxVERTICAL);
        contents->Add(expert, 0, wxALIGN_RIGHT);
        contents->Add(m_pFlow, 1, wxEXPAND);
        SetColorContents(contents, kDescriptionWidth, kFlowDescriptionLines);
    }

protected:
    void ShowSettings() override
    {
        ColorDialog::ShowSettings();
        m_pFlow->ShowSettings();
    }
    std::optional<ColorDescription> DescribeAt(const wxPoint& screenPoint) const override
    {
        return m_pFlow->DescribeAt(screenPoint);
    }

private:
    void OpenExpertSettings()
    {
        AdvancedEditDlg(this, m_editor).ShowModal();
        // Done whatever the dialog returned, since it has worked on the same editor.
        m_controls.Refresh();
        ShowSettings();
    }

    // The base class is built first and gets a reference to the editor; moving the pointer here
    // leaves the object where it is.
    const std::unique_ptr<ColorEditor> m_own;
    ColorSetupPanel* const m_pFlow;
};
}  // namespace

std::unique_ptr<wxDialog> GetCMBasicSettings(wxWindow* parent, IColorManagement& settings)
{
    return std::make_unique<ColorProcessBasicSettings>(parent, std::make_unique<ColorEditor>(settings));
}

bool IsInExpertSettings(const ColorContainer& offered, COLORCONTROLKEYS key)
{
    const auto has = [&](COLORCONTROLKEYS setting) { return !offered.options[setting].empty(); };
    if (key == CCK_COMP_OVERPRINT || key == CCK_SUBST_COLORS) return false;
    // The grays share one section.
    if (key == CCK_KONLY_GRAY_RGB || key == CCK_KONLY_GRAY_CMYK)
        return has(CCK_KONLY_GRAY_RGB) && has(CCK_KONLY_GRAY_CMYK);
    return key == CCK_SIM_SPEED ? offered.options[key].size() > 1 : has(key);
}

bool GetCMExpertSettings(wxWindow* parent, IColorManagement& settings)
{
    // Outlives the dialog, which ends with the statement below.
    ColorEditor editor(settings);
    return AdvancedEditDlg(parent, editor).ShowModal() == wxID_OK;
}
