// The pictures of one job, without a window: its own page, and a strip with one page for each mixed-media
// entry. The strip is laid out after a change, not for each paint, and pages that look alike share a picture.
#pragma once

#include "jp/jobproperties/jpmanager/jobs/JPJobPageInfo.h"

#include <vector>

#include <wx/bitmap.h>

class JPUISession;
class wxDC;

class JPJobMediaView
{
public:
    struct StripPage {
        PAGEINFO record;
        /// The index of its entry in the model.
        int entry = 0;
        /// Of both sides, from the strip's top left corner.
        wxRect rect;
    };

    /// The session outlives this.
    explicit JPJobMediaView(const JPUISession& session);

    /// True when something must be drawn again.
    bool UpdateMediaViewSetting(const String& key, const String& value);
    void UpdateMediaViewSettings();

    const JPJobPageInfo& GetPageInfo() const { return m_pageInfo; }
    const std::vector<StripPage>& GetStripPages() const { return m_pages; }
    /// Without the captions.
    wxSize GetStripSize() const { return m_stripSize; }
    /// The first page that ends to the right of this position in the strip, or their count.
    int GetIndexFromScrollPos(int x) const;
    /// The size of both sides.
    static wxSize GetPageBitmapSize(const PAGEINFO& page);

    /// Both sides, and for a mixed-media page a caption in the context's font.
    void DrawPage(wxDC& dc, const wxPoint& topLeft, const PAGEINFO& page);

private:
    struct Picture {
        PAGEINFO look;
        wxBitmap front, back;
    };

    void SetMixedMediaViewSize();
    const Picture& GetPicture(PAGEINFO page);
    void DrawCaption(wxDC& dc, const wxRect& picture, const PAGEINFO& page) const;

    const JPUISession& m_session;
    JPJobPageInfo m_pageInfo;
    std::vector<StripPage> m_pages;
    wxSize m_stripSize;
    std::vector<Picture> m_pictures;
};
