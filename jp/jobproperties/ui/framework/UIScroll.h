// A free-standing scroll bar, whose scroll events go on to another window.
#pragma once

#include "UIContainer_X.h"

class UIScroll : public UIContainer_X
{
public:
    /// `orient` is wxVERTICAL or wxHORIZONTAL; of `size` only the length in that direction counts.
    UIScroll(wxWindow* parent, const wxPoint& pos, const wxSize& size, long orient);

    void SetTarget(wxWindow* target) { m_pTarget = target; }
    /// With false, the bar stays where it is until somebody scrolls it.
    void SetHandleScroll(bool handle) { m_bHandleScroll = handle; }
    /// The length of what is scrolled.
    void SetScrollSize(int length);
    /// The length of the bar.
    void UpdateSize(int length);

private:
    void OnScroll(wxScrollWinEvent& event);

    const bool m_bVertical;
    bool m_bHandleScroll = true;
    wxWindow* m_pTarget = nullptr;
};
