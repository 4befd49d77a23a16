// The lock and hide icons beside a title, for all that stands below it.
#pragma once

#include "JPUIBaseControl.h"

class JPLockUI : public JPUIBaseControl
{
public:
    JPLockUI(long session, wxWindow* parent, const String& keyword, const String& title)
        : JPUIBaseControl(session, parent, keyword, {}, UIFlag::Lock), m_title(title)
    {
    }

    /// It has no label; screen readers say the title with each icon.
    String GetUIName(const String& /*key*/ = {}) const override { return m_title; }

private:
    const String m_title;
};
