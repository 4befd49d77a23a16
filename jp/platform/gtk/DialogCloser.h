// Ends modal dialogs that stand over one another. The toolkit can end only the innermost loop: a dialog that
// is ended while another runs over it vanishes, and its ShowModal never returns. So they go one at a time.
#pragma once

class wxDialog;
class wxWindow;

namespace platform
{
/// Cancels the dialogs over the window; then, if it is a modal dialog itself, ends it with the code. What
/// cannot be done at once follows from the event loop: another window may run over these, which its user
/// ends. `closePopup` is asked first at each step, and answers whether it has closed something. `end` takes
/// the place of wxDialog::EndModal. Takes the window's client object.
void EndDialogsDownTo(wxWindow& window, int code, bool (*closePopup)() = nullptr,
                      void (*end)(wxDialog& dialog, int code) = nullptr);
}  // namespace platform
