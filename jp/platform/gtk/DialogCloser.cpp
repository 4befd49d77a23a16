/*
 * Ends nested modal dialogs from a repeating timer, innermost first. Each tick looks up the
 * innermost dialog again and ends at most one, so its loop can return before the next goes. The
 * timer belongs to the window as its client object.
 */
#include "DialogCloser.h"

#include "Toolkit.h"

#include <wx/dialog.h>
#include <wx/timer.h>

namespace
{
constexpr int kStepMilliseconds = 20;

class DialogCloser : public wxTimer, public wxClientData
{
public:
    DialogCloser(wxWindow& window, int code, bool (*closePopup)(), void (*end)(wxDialog&, int))
        : m_window(window), m_code(code), m_closePopup(closePopup), m_end(end)
    {
    }

    void Notify() override
    {
        wxDialog* dialog = platform::FindInnermostModal(m_window);
        if (!dialog) return Stop();
        if (!platform::IsLoopActive(*dialog) || (m_closePopup && m_closePopup())) return;
        // It waits for a program, in a loop that is not its own.
        if (!dialog->IsEnabled()) return;
        // With dialog B over window A, B gets wxID_CANCEL on one tick and A gets m_code on a later
        // one, which is the last.
        if (dialog == &m_window) Stop();
        const int code = dialog == &m_window ? m_code : wxID_CANCEL;
        m_end ? m_end(*dialog, code) : dialog->EndModal(code);
    }

private:
    wxWindow& m_window;
    const int m_code;
    bool (*const m_closePopup)();
    void (*const m_end)(wxDialog&, int);
};
}  // namespace

void platform::EndDialogsDownTo(wxWindow& window, int code, bool (*closePopup)(),
                                void (*end)(wxDialog& dialog, int code))
{
    const auto* running = dynamic_cast<DialogCloser*>(window.GetClientObject());
    // A second call while a closer is at work changes nothing: the first code stands.
    if (running && running->IsRunning()) return;
    auto* closer = new DialogCloser(window, code, closePopup, end);
    window.SetClientObject(closer);
    closer->Start(kStepMilliseconds);
    closer->Notify();
}
