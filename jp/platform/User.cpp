#include "User.h"

#include <wx/utils.h>

wxString platform::UserName()
{
    const wxString name = wxGetUserName();
    return name.empty() ? wxGetUserId() : name;
}

bool platform::IsOwnName(const wxString& name)
{
    return !name.empty() && (name == wxGetUserId() || name == wxGetUserName());
}
