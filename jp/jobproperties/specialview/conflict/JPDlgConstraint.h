// Says which settings stand against the one that the user has chosen, and what would solve that. It writes
// nothing itself.
#pragma once

#include "jp/jobproperties/ui/framework/JPDlgContainer.h"
#include "jp/jobproperties/ui/framework/SettingDialogs.h"

#include <array>

class ConflictResolver;

class JPDlgConstraint : public JPDlgContainer
{
public:
    /// The whole road for the model's last conflict: the dialog, unless the solution needs no question, and
    /// then the solution, applied if the request says so. Nothing when the user declines.
    static std::optional<SettingDialogs::Solution> Resolve(long session, wxWindow* parent,
                                                           const SettingDialogs::Conflict& request);

    JPDlgConstraint(long session, wxWindow* parent, const String& title, const ConflictResolver& resolver,
                    bool informationOnly);

    bool OnDialogClose(int code) override;

private:
    wxStaticText* CreateSentence(wxString text);
    wxWindow* CreateTable(const wxString& name, const Strings& titles, const std::vector<Strings>& rows);
    /// The conflict and its solution, for those who hear the dialog.
    wxString Describe() const;
    std::vector<Strings> GetConflictRows();
    std::vector<Strings> GetResolutionRows();
    String GetValueCell(const KeyValue& setting, const std::vector<int>& jobs = {});
    int GetTableWidth() const;

    const ConflictResolver& m_resolver;
    const bool m_bCanAccept;
    /// A template of the imposition has been applied already, so only its conflict's solution leads on.
    const bool m_bMustAccept;
    /// Both tables have the same columns, so that they read as one.
    std::array<int, 3> m_widths{};
};
