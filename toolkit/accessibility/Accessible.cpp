#include "Accessible.h"

#include "jp/core/Pending.h"

void accessibility::Expose(wxWindow*, Role, Widget*, Items*)
{
    JP_PENDING();
}

void accessibility::SetName(wxWindow*, const wxString&)
{
    JP_PENDING();
}

void accessibility::SetValue(wxWindow*, const wxString&)
{
    JP_PENDING();
}

void accessibility::SetSpeakingPart(wxWindow*, wxWindow*)
{
    JP_PENDING();
}

void accessibility::Announce(wxWindow*, Change)
{
    JP_PENDING();
}
