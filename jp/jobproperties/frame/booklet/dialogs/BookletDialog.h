// The base of the dialogs in which booklets and gang-up printing are set up. Their pages are like those of
// the main window: each change goes into the jobs at once, and the page in front follows it. The window
// behind is renewed when the user confirms. Cancel gives back the whole job.
#pragma once

#include "jp/jobproperties/ui/framework/JPDlgContainer.h"

#include <optional>

class JPFrame;
class JPGroupControlBase;

class BookletDialog : public JPDlgContainer
{
public:
    ~BookletDialog() override;

    /// The page in front says what is wrong.
    bool ValidateSettings() override;
    bool OnDialogClose(int code) override;

protected:
    /// `before` is what the jobs had before they were brought into the mode of the dialog, if they were.
    BookletDialog(long session, wxWindow* parent, const String& title, std::optional<JobSnapshot> before,
                  const wxPoint& position = wxDefaultPosition);

    JPFrame& Frame() const;
    /// The page is loaded. Showing it is the caller's.
    void PutInFront(JPGroupControlBase& page) const;
};
