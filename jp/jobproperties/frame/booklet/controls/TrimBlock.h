// How a perfect-bound book is trimmed: by amounts, to a finish size, as little as possible or not at all,
// with the fields around a picture of the book. Only printers whose binder trims have it.
#pragma once

#include "BookletBlock.h"

class JPUIBMTrim;
class JPUIMargin;

class TrimBlock : public BookletBlock
{
public:
    TrimBlock(long session, wxWindow* parent, BookletPlace place = BookletPlace::Page);

    static bool IsNeeded(JPUISession& session);
    /// A finish size for which there is no paper is told, and refused.
    bool ValidateSettings() override;

protected:
    void ShowStates() override;
    void ReadJobs(const wxWindow* source) override;

private:
    void CreatePicture();
    void OpenAngles();
    void ShowAlerts();

    JPUIBMTrim* m_picture = nullptr;
    JPUIMargin* m_finishWidth = nullptr;
    JPUIMargin* m_finishHeight = nullptr;
    JPUIBase* m_angles = nullptr;
    bool m_bWidthEdited = false;
};
