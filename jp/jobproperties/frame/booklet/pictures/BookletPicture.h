// The picture that a page shows beside its settings: the booklet, a sheet of gang-up printing, the pages on a
// sheet of the body. Make one and call a Show function after each change; when its size changes, what holds
// it is laid out.
//
//     auto picture = new BookletPicture(page, 0.7);
//     picture->ShowBooklet({BookletKind::Perfect, BindingEdge::Top}, false);
#pragma once

#include "PictureNumbers.h"
#include "assets/Pictures.h"
#include "jp/jobproperties/ui/widgets/displays/CNStaticBitmap.h"

class BookletPicture : public CNStaticBitmap
{
public:
    explicit BookletPicture(wxWindow* parent, double scale = 1);

    /// Named for screen readers. The cover counts for a saddle booklet.
    void ShowBooklet(const BookletType& type, bool cover);
    void ShowGangUp(const GangUpForm& form);
    /// The sheet of the body: one page in a book of single sheets, else two with the fold between them.
    void ShowSheet(BindingEdge edge, bool onePage);
    /// Any other of the booklet maker's pictures: Booklet or Booklet2.
    void ShowPicture(PictureSet set, int number);

private:
    void SetBundle(const wxBitmapBundle& picture);

    const double m_scale;
};
