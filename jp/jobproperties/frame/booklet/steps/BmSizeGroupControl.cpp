/*
 * Puts together the step for trimming and papers. The paper block and a picture of the body's
 * sheet share one panel, which is registered twice under opposite conditions. Only the title
 * differs: a book with a wrap cover gets the general one, other books the one that speaks of the
 * body.
 */
#include "BmSizeGroupControl.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/booklet/controls/CoverBlocks.h"
#include "jp/jobproperties/frame/booklet/controls/PaperBlock.h"
#include "jp/jobproperties/frame/booklet/controls/PositionBlocks.h"
#include "jp/jobproperties/frame/booklet/controls/TrimBlock.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletPicture.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

namespace
{
/// The papers, with a picture of how the pages lie on that of the body.
class PapersWithPicture : public BmGroupControlBase
{
public:
    PapersWithPicture(long session, wxWindow* parent)
        : BmGroupControlBase(session, parent), m_picture(new BookletPicture(this))
    {
        // Has to come before the calls below that add to GetSizer().
        SetSizer(new wxBoxSizer(wxHORIZONTAL));
        AddBlock<PaperBlock>();
        GetSizer()->AddStretchSpacer();
        GetSizer()->Add(m_picture, 0, wxALL, Spacing::Controls);
        ShowUIs();
    }

    void ShowUIs() override
    {
        BmGroupControlBase::ShowUIs();
        const std::optional<BookletType> type = GetBookletType(Session());
        // Without a type there is no edge to draw, so the picture is hidden.
        m_picture->wxWindow::Show(type.has_value());
        if (type) m_picture->ShowSheet(type->edge, type->kind == BookletKind::WrapCover);
    }

private:
    /// The step has one.
    wxWindow* AddTitle(const String&) override { return nullptr; }

    BookletPicture* const m_picture;
};

bool HasCoverPaper(JPUISession& session)
{
    return AreWrapCoverBooks(session.GetModel());
}

// The exact opposite of HasCoverPaper, so that one of the two paper parts applies and never both.
bool HasOnlyBodyPaper(JPUISession& session)
{
    return !HasCoverPaper(session);
}
}  // namespace

BmSizeGroupControl::BmSizeGroupControl(long session, wxWindow* parent)
    : BookletStep(session, parent, UILanguageManager::Localize(L"Size & Media"))
{
    // The unit is offered here only if the model has a control for the trim type.
    if (Model().FindQZControlFromKeyword(Key::QZBookTrimType)) AddUnit();
    AddBlock<TrimBlock>(BookletPlace::Wizard);
    AddPart(HasCoverPaper, [this]() -> TitledArea {
        return {new PapersWithPicture(m_sessionId, this), UILanguageManager::Localize(L"Paper Size")};
    });
    AddPart(HasOnlyBodyPaper, [this]() -> TitledArea {
        return {new PapersWithPicture(m_sessionId, this),
                UILanguageManager::Localize(L"Select the size of the paper for body")};
    });
    AddBlock<CoverMediumBlock>();
    AddBlock<SubsetBlock>();
}
