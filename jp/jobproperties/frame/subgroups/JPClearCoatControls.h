// Clear coat on a printer that can take its shape from a form. What does not go with the chosen kind of coat
// is hidden.
#pragma once

#include "JPFeatureControls.h"

#include <optional>

class wxStaticText;

class JPClearCoatControls : public JPFeatureControls
{
public:
    JPClearCoatControls(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys);

    /// The first that the user has coated with a form of the printer without its name.
    static std::optional<int> FindJobWithoutForm(const JPUISession& session);

    void UpdateUI(UIBase_X* changed, bool byUser) override;
    /// A form in the printer needs a name.
    bool ValidateSettings() override;

private:
    void AddTo(wxSizer& column, const Strings& keys);
    bool IsOffered(const String& key) const;
    void ShowOffered();

    const Strings m_keys;
    wxStaticText* m_pApplyTo = nullptr;
};
