// The papers of the booklet: that of the body and, for a book with a wrap cover, that of the cover. What else
// there is to choose depends on the booklet maker's version.
#pragma once

#include "BookletBlock.h"

class PaperBlock : public BookletBlock
{
public:
    PaperBlock(long session, wxWindow* parent);

    static bool IsNeeded(JPUISession&) { return true; }
    /// Whether both sides are printed is chosen here.
    static bool HasSimplex(const QZControlInfo& model);

protected:
    void ShowStates() override;

private:
    struct Paper {
        JPUIBase* size = nullptr;
        /// "Edit...", with all that there is to a paper; null in older booklet makers.
        JPUIBase* edit = nullptr;
    };

    JPUIBase* AddEditButton(wxSizer* column, bool (*edit)(JPUIContainer&));

    Paper m_body;
    Paper m_cover;
    JPUIBase* m_simplex = nullptr;
    JPUIBase* m_coverTray = nullptr;
    JPUIBase* m_reduction = nullptr;
};
