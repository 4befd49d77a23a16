/*
 * Measures a paper and puts its size and feed direction to the check function of the task's book.
 * Both questions end in Check but differ in strictness: a catalog row must fit, while a custom
 * size must only not have the wrong ratio.
 */
#include "BookPaperRules.h"

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

using Verdict = BookPaper::Verdict;

Verdict BookPaperRules::Check(const String& size, bool shortEdgeFeed) const
{
    // In hundredths.
    long width = 0;
    // A width of 61200 reaches the book as 612.0 points.
    long height = 0;
    if (m_session.GetModel().GetPaperSizeDimension(size, width, height, kPoint) < 0)
        return Verdict::Unsuitable;
    return m_task.book->check(size, width / 100.0, height / 100.0, shortEdgeFeed);
}

bool BookPaperRules::AllowsCatalogRow(int row) const
{
    const QZControlInfo& model = m_session.GetModel();
    if (!m_task.book || !m_task.book->check) return true;

    String size;
    if (!model.IsPCFamilySupported()) {
        const String medium = model.GetPaperCatalogItemKey(row);
        return model.GetPaperCatalogItemPageSize(medium, size, nullptr) >= 0 &&
               Check(size, model.IsPaperCatalogItemShortEdgeFeed(medium, {})) == Verdict::Fits;
    }
    const String member = model.GetPaperCatalogFamilyItemKey(row);
    String family;
    m_session.GetPCFMIdFromPCMId(member, family);
    KeyValues sizes;
    model.GetPaperCatalogFamilyItemsPageSize(family, sizes);
    // A medium missing from its family's size list yields an empty size and is refused before it
    // is measured.
    size = StrUtl::GetValue(sizes, member);
    return !size.empty() &&
           Check(size, model.IsPaperCatalogItemShortEdgeFeed(family, member)) == Verdict::Fits;
}

bool BookPaperRules::AllowsCustomSize(const String& size) const
{
    // Custom sizes are held to the book only for MM_IMPOSED; other kinds take them freely.
    if (!m_task.book || !m_task.book->check || m_task.kind != MM_IMPOSED) return true;
    return Check(size, m_session.IsPaperShortEdgeFeed(size)) != Verdict::WrongRatio;
}
