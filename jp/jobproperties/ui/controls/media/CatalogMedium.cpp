/*
 * Splits a catalog key once into an option and, with families, a member, and answers questions
 * about the medium by passing these to the session and the model. A page size arrives as text and
 * is read into a VYXRANGE that serves as a pair: minimum is the width and maximum the height, so
 * minimum may be the larger. The size tests may turn this pair to suit the feed direction before
 * they compare it.
 */
#include "CatalogMedium.h"

#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/records/QZPaperCatalogFamilyInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

namespace
{
VYXRANGE ReadSize(const String& text)
{
    VYXRANGE size;
    size.SetRange(text);
    return size;
}
}  // namespace

CatalogMedium::CatalogMedium(const JPUISession& session, const String& key) : m_session(session)
{
    // If this finds a family, the key becomes the member. Otherwise m_option is still empty, so
    // the key itself becomes the option and m_member stays empty.
    if (session.GetModel().IsPCFamilySupported()) session.GetPCFMIdFromPCMId(key, m_option);
    (m_option.empty() ? m_option : m_member) = key;
}

Strings CatalogMedium::GetKeywords(const JPUISession& session)
{
    KeyValues settings;
    session.GetModel().GetMediaKeysRelatedToPC(settings);
    Strings keywords{session.GetModel().GetPaperSizeKey()};
    StrUtl::GetStringArray(settings, keywords, false);
    return keywords;
}

KeyValues CatalogMedium::GetSettings() const
{
    KeyValues settings;
    if (m_member.empty())
        m_session.GetPaperCatalogItemPPDvalues(m_option, settings);
    else
        m_session.GetPPDValuesForPCMId(m_member, settings);
    return settings;
}

bool CatalogMedium::GetPageSize(String& size, bool* custom) const
{
    return m_session.GetModel().GetPaperCatalogFamilyItemPageSize(m_option, size, custom, m_member) >= 0;
}

bool CatalogMedium::IsShortEdgeFeed() const
{
    return m_session.GetModel().IsPaperCatalogItemShortEdgeFeed(m_option, m_member);
}

bool CatalogMedium::IsInRanges(const VYXRANGE& width, const VYXRANGE& height, bool checkFeedDirection) const
{
    const QZControlInfo& model = m_session.GetModel();
    String text;
    GetPageSize(text);
    VYXRANGE size = ReadSize(text);
    // For example (61200, 79200) becomes (79200, 61200), and then `width` must contain 79200 and
    // `height` 61200.
    if (checkFeedDirection && IsShortEdgeFeed() &&
        (model.IsValidPaperSize(size.Turned().GetRange()) ||
         m_session.IsPaperShortEdgeFeed(StrUtl::GetValue(GetSettings(), model.GetPaperSizeKey()))))
        size = size.Turned();
    return width.Contains(size.minimum) && height.Contains(size.maximum);
}

bool CatalogMedium::HasPaperSize(const String& wanted) const
{
    const QZControlInfo& model = m_session.GetModel();
    String text;
    bool custom = false;
    if (!GetPageSize(text, &custom)) return wanted.empty();

    VYXRANGE size = ReadSize(text);
    if (!custom) {
        // Afterwards a short edge feed has width <= height and any other feed width >= height. If
        // the model does not know the size that way round, the next line turns it again. Custom
        // sizes keep their lengths as they are.
        if ((size.minimum > size.maximum) == IsShortEdgeFeed()) size = size.Turned();
        if (!model.IsValidPaperSize(size.GetRange())) size = size.Turned();
    }
    return QZPaperCatalogFamilyInfo::SameCustomSize(model, wanted, size.GetRange());
}
