// A booklet with all its settings on one page. Which of them show follows from its type.
#pragma once

#include "BmGroupControlBase.h"

class BookletPicture;

/// What the booklet, or the gang-up printing, of that job has on its page beside the settings of the Layout
/// group: a booklet is also folded, creased and trimmed there.
Strings GetKeysOfOtherGroups(const JPUISession& session, int job);

class Bm4UIAdvanced : public BmGroupControlBase
{
public:
    Bm4UIAdvanced(long session, wxWindow* parent);

    void ShowUIs() override;
    /// The Layout group lists them, built or not.
    void GetUIControlKeys(Strings& /*keys*/, bool /*withSubGroupMarkers*/ = false) override {}

private:
    wxSizer* CreateHead();
    /// A sub-group of the finishing page, in its short form.
    using MakePanel = JPUIContainer* (*)(JPGroupControls& page, const KeyValue& subGroup,
                                         const Strings& keys);
    void AddFinisherPanel(IsNeeded isNeeded, const wchar_t* subGroup, Strings (*getKeys)(const JPUISession&),
                          MakePanel make);

    BookletPicture* m_picture = nullptr;
    JPUIBase* m_cover = nullptr;
    UnitChoice* m_unit = nullptr;
};
