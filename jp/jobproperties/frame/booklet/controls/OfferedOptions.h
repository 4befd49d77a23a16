// A drop-down for a setting of which only some options are offered at a time, perhaps under names of their
// own. Both come from functions that it asks whenever it shows the setting:
//
//     new OfferedOptions(session, page, Key::QZBookFrCover, label, UIFlag::Lock, {
//         [&] { return cover.GetSides(key); },      // (option, name)
//         [&] { return cover.GetSide(key); }});
#pragma once

#include "jp/jobproperties/ui/controls/lists/JPUIComboBox.h"

#include <functional>

class OfferedOptions : public JPUIComboBox
{
public:
    struct Source {
        std::function<KeyValues()> offers;
        /// The option that is selected; by default the setting.
        std::function<String()> shown = {};
    };

    OfferedOptions(long session, wxWindow* parent, const String& key, const String& label, int flags,
                   Source source);

    bool SetUIFromControl() override;
    bool SetUISetting(const wxString& option) override;
    bool GetUISetting(wxString& option) override;

protected:
    Strings GetEntryKeys() override;
    void GetControlOptionNames(const String& key, Strings& names, bool withUnknown) override;

private:
    const Source m_source;
    KeyValues m_offers;
};
