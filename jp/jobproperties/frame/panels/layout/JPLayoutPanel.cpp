#include "JPLayoutPanel.h"

#include "JPLayoutControls.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/JPFrame.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/radios/JPUICustomRadios.h"

namespace
{
const wxSize kRadioMargin(34, 12);

struct Mode {
    LayoutMode mode;
    wxString label;
};
}  // namespace

JPGroupControlBase* JPLayoutPanel::CreateControlUI()
{
    const BookletModes& offers = JPFrame::Of(m_sessionId)->GetBookletModes();
    std::vector<LayoutMode> modes;
    Strings labels;
    // "Impose" is the name of the plug-in in every language.
    for (const Mode& row : {Mode{LayoutMode::Normal, UILanguageManager::Localize(L"Normal")},
                            Mode{LayoutMode::Gangup, UILanguageManager::Localize(L"Gangup")},
                            Mode{LayoutMode::Booklet, UILanguageManager::Localize(L"Booklet")},
                            Mode{LayoutMode::Impose, L"Impose"}}) {
        if (!offers.Offers(row.mode)) continue;
        modes.push_back(row.mode);
        labels.emplace_back(row.label);
    }

    JPUICustomRadios* radios = nullptr;
    if (modes.size() > 1) {
        radios = new JPUICustomRadios(m_sessionId, this, labels, kRadioMargin, {}, {}, UIFlag::NoLabel,
                                      wxHORIZONTAL);
        radios->SetUISelection(0L);
        GetSizer()->Add(radios, 0, wxEXPAND);
    }
    return new JPLayoutControls(m_sessionId, this, GetGroup(), radios, std::move(modes));
}
