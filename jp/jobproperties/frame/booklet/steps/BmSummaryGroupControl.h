// "Finish": what the user has chosen in the steps before.
#pragma once

#include "BookletStep.h"

#include <array>
#include <functional>

class BookletPicture;
class BookletSummary;

class BmSummaryGroupControl : public BookletStep
{
public:
    /// Cover, size and layout; each is made if need be.
    using Steps = std::function<std::array<BookletStep*, 3>()>;

    BmSummaryGroupControl(long session, wxWindow* parent, Steps steps);

    void ShowUIs() override;

private:
    const Steps m_steps;
    BookletBand* m_type;
    BookletPicture* m_picture;
    BookletSummary* m_summary;
};
