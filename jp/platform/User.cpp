/*
 * Asks the toolkit for the account's names and keeps numbers in a settings file per vendor. Each
 * read or write opens that file anew, so nothing is held between calls.
 */
#include "User.h"

#include "Folders.h"

#include <wx/fileconf.h>
#include <wx/log.h>
#include <wx/utils.h>

namespace
{
constexpr char kGroup[] = "/Job Properties/";

wxFileConfig OpenValues(const wxString& vendor)
{
    return wxFileConfig({}, {}, platform::SettingsFile({}, vendor), {}, wxCONFIG_USE_LOCAL_FILE);
}
}  // namespace

wxString platform::UserName()
{
    const wxString name = wxGetUserName();
    return name.empty() ? wxGetUserId() : name;
}

bool platform::IsOwnName(const wxString& name)
{
    return !name.empty() && (name == wxGetUserId() || name == wxGetUserName());
}

bool platform::GetRegistryValue_CurrentUser(const wxString& vendor, const wxString& key, long& value)
{
    const wxLogNull quiet;
    return OpenValues(vendor).Read(kGroup + key, &value);
}

bool platform::SetRegistryValue_CurrentUser(const wxString& vendor, const wxString& key, long value)
{
    const wxLogNull quiet;
    wxFileConfig values = OpenValues(vendor);
    // Flush tells whether the file was saved; the destructor would save too, but a failure there
    // would go unreported.
    return values.Write(kGroup + key, value) && values.Flush();
}
