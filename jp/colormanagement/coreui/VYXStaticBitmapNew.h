// A picture on the ground of a tool bar that begins at the parent's upper edge, highlighted under the
// pointer.
#pragma once

#include "jp/jobproperties/ui/widgets/buttons/CNBitmapButtonBase.h"

class VYXStaticBitmapNew : public CNBitmapButtonBase
{
public:
    VYXStaticBitmapNew(wxWindow* parent, int id, const wxBitmap& picture);

protected:
    void DoSetSize(int x, int y, int width, int height, int flags) override;

private:
    /// For its place in the parent.
    void DrawStates();
    wxBitmap Draw(bool highlight, int shift) const;

    wxBitmap m_picture;
};
