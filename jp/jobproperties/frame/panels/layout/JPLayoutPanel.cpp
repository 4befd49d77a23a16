#include "JPLayoutPanel.h"

#include "JPLayoutControls.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/radios/JPUICustomRadios.h"

namespace
{
const wxSize kRadioMargin(34, 12);
}

JPGroupControlBase* JPLayoutPanel::CreateControlUI()
{
    JPUICustomRadios* radios = nullptr;
    if (Session().IsImposeUIOn() && Session().GetModel().FindOptionControl(Key::QZImposeTemplate)) {
        // Impose is the name of the plug-in in every language.
        radios = new JPUICustomRadios(m_lSessionId, this, {UILanguageManager::Localize(L"Normal"), L"Impose"},
                                      kRadioMargin, {}, {}, UIFlag::NoLabel, wxHORIZONTAL);
        GetSizer()->Add(radios, 0, wxEXPAND);
    }
    return new JPLayoutControls(m_lSessionId, this, GetGroup(), radios);
}
