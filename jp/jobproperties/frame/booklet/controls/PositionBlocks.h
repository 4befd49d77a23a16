// Where the pages lie on the sheet.
#pragma once

#include "BookletBlock.h"

class BookletBand;
class JPUIBMBodyPos;
class JPUIBMCoverPos;

/// Scaling, at the spine or in the middle, and the width of the gutter.
class AlignmentBlock : public BookletBlock
{
public:
    /// The wizard shows what the choice means.
    AlignmentBlock(long session, wxWindow* parent, BookletPlace place = BookletPlace::Page);

    static bool IsNeeded(JPUISession&) { return true; }

protected:
    void ShowStates() override;

private:
    JPUIBase* AddScaling();
    wxSizer* CreatePictures();
    void ShowNames();

    BookletBand* m_heading = nullptr;
    JPUIBase* m_scaling = nullptr;
    JPUIBase* m_margin = nullptr;
    std::vector<JPUIBMBodyPos*> m_pictures;
};

/// Inner pages move towards the spine, so that trimming does not cut them.
class CreepBlock : public BookletBlock
{
public:
    /// The wizard explains it.
    CreepBlock(long session, wxWindow* parent, BookletPlace place = BookletPlace::Page);

    /// The booklet is folded.
    static bool IsNeeded(JPUISession& session);
};

/// How many pages are nested in each other.
class SubsetBlock : public BookletBlock
{
public:
    SubsetBlock(long session, wxWindow* parent);

    static bool IsNeeded(JPUISession& session);
};

/// How far the body of a perfect-bound book is shifted. It has a frame with its title.
class BodyPositionBlock : public BookletBlock
{
public:
    BodyPositionBlock(long session, wxWindow* parent, BookletPlace place = BookletPlace::Page);

    static bool IsNeeded(JPUISession& session);

protected:
    void ShowStates() override;

private:
    JPUIBMBodyPos* m_picture = nullptr;
};

/// The same for its cover.
class CoverPositionBlock : public BookletBlock
{
public:
    CoverPositionBlock(long session, wxWindow* parent);

    /// A cover that is printed already cannot be shifted.
    static bool IsNeeded(JPUISession& session);

protected:
    void ShowStates() override;

private:
    JPUIBMCoverPos* m_picture = nullptr;
};
