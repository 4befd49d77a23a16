// Gang-up printing on the Layout page and in its dialog: the document's halves side by side, or each page
// twice.
#pragma once

#include "BmGroupControlBase.h"

class BookletPicture;

class BmUIGangupPrint : public BmGroupControlBase
{
public:
    BmUIGangupPrint(long session, wxWindow* parent);

    void ShowUIs() override;
    void ShowPicture();
    /// The Layout group lists them, built or not.
    void GetUIControlKeys(Strings& /*keys*/, bool /*withSubGroupMarkers*/ = false) override {}

private:
    BookletPicture* m_picture = nullptr;
};
