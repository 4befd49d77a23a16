// The cover of the booklet: what is printed on it and, for a wrap cover, on its spine.
#pragma once

#include "BookletBlock.h"
#include "jp/jobproperties/frame/booklet/pictures/CoverFaces.h"

class BookletPicture;
class DetectedSpine;
class wxStaticText;

/// For the pictures and texts that show the cover of the selected jobs.
CoverLook GetCoverLook(JPUISession& session);

/// Where the content comes from, the sides that are printed, and which pages that makes; for a saddle booklet
/// also its medium.
class CoverContentBlock : public BookletBlock
{
public:
    CoverContentBlock(long session, wxWindow* parent);

    /// The booklet has a cover.
    static bool IsNeeded(JPUISession& session);

protected:
    void ShowStates() override;

private:
    /// A control, and the pages that are printed there.
    struct Row {
        JPUIBase* control = nullptr;
        wxStaticText* pages = nullptr;
    };

    /// With the pages behind it.
    Row AddRow(wxSizer* column, JPUIBase* control);
    JPUIBase* AddContent();
    JPUIBase* AddSpread();
    JPUIBase* AddCover(const String& key);
    void ShowPages(const Row& row, const wxString& pages);

    JPUIBase* m_source = nullptr;
    /// Of separate covers.
    BookletPicture* m_apart = nullptr;
    Row m_spread;
    Row m_front;
    Row m_back;
    /// Of a saddle booklet.
    std::vector<JPUIBase*> m_medium;
};

/// The medium of the cover alone.
class CoverMediumBlock : public BookletBlock
{
public:
    CoverMediumBlock(long session, wxWindow* parent);

    /// A saddle booklet has a cover.
    static bool IsNeeded(JPUISession& session);
};

/// The width of the spine, its content, and the crease along it.
class SpineBlock : public BookletBlock
{
public:
    /// The wizard has the content beside that of the other faces.
    SpineBlock(long session, wxWindow* parent, BookletPlace place = BookletPlace::Page);

    /// The booklet has a wrap cover.
    static bool IsNeeded(JPUISession& session);

protected:
    void ShowStates() override;

private:
    JPUIBase* m_content = nullptr;
    DetectedSpine* m_detected = nullptr;
};
