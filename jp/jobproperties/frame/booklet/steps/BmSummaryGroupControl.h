// "Finish": what the user has chosen in the steps before.
#pragma once

#include "BookletStep.h"

#include <array>

class BookletPicture;
class BookletSummary;

class BmSummaryGroupControl : public BookletStep
{
public:
    /// Cover, size and layout; null for one that the user has not seen.
    using Steps = std::array<BookletStep*, 3>;

    BmSummaryGroupControl(long session, wxWindow* parent, const Steps& steps);

    void ShowUIs() override;

private:
    const Steps m_steps;
    BookletBand* m_type;
    BookletPicture* m_picture;
    BookletSummary* m_summary;
};
