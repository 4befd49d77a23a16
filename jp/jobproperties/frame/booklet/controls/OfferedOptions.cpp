/*
 * Runs a drop-down whose entries come from a function. SetUIFromControl asks for the offers again,
 * rebuilds the list only if they differ, and then selects the option. m_offers keeps the order of
 * the list, so a selected index leads straight to its option.
 */
#include "OfferedOptions.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"

namespace
{
Strings GetNames(const KeyValues& offers)
{
    Strings names;
    StrUtl::GetStringArray(offers, names, true);
    return names;
}
}  // namespace

// The base class needs names before m_offers exists, so the function is asked twice. The source is
// moved only after the base class has used it.
OfferedOptions::OfferedOptions(long session, wxWindow* parent, const String& key, const String& label,
                               int flags, Source source)
    : JPUIComboBox(session, parent, key, label, GetNames(source.offers()), flags), m_source(std::move(source))
{
    m_offers = m_source.offers();
}

void OfferedOptions::GetControlOptionNames(const String&, Strings& names, bool)
{
    StrUtl::GetStringArray(m_offers, names, true);
}

bool OfferedOptions::SetUIFromControl()
{
    const auto updating = Updating();
    if (KeyValues offers = m_source.offers(); offers != m_offers) {
        m_offers = std::move(offers);
        SetOptions(GetOptionNames(), true);
    }
    return SetUISetting(m_source.shown ? m_source.shown() : GetSetting());
}

bool OfferedOptions::SetUISetting(const wxString& option)
{
    const auto updating = Updating();
    SetUISelection(long{StrUtl::FindKey(m_offers, option, false)});
    return true;
}

bool OfferedOptions::GetUISetting(wxString& option)
{
    const long index = GetUISelection();
    if (index < 0 || index >= static_cast<long>(m_offers.size())) return false;
    option = m_offers[index].key;
    return true;
}

Strings OfferedOptions::GetEntryKeys()
{
    return KeysOf(m_offers);
}
