#include "Owners.h"

#include "jp/serverdatamanager/framework/data/Interruption.h"

#include <algorithm>
#include <thread>

#include <wx/thread.h>

namespace vyx_ap_internal_framework
{
namespace
{
constexpr int kEnded = 100;

bool ThreadIsToStop()
{
    wxThread* thread = wxThread::IsMain() ? nullptr : wxThread::This();
    return thread && thread->TestDestroy();
}
}  // namespace

long Session::Close()
{
    if (!IsOpen()) return kSuccess;
    const long result = Call(m_close, &m_record);
    m_record = {};
    return result;
}

Ticket& Ticket::operator=(Ticket&& other) noexcept
{
    End();
    m_record = std::exchange(other.m_record, {});
    return *this;
}

Ticket::Progress Ticket::Check()
{
    float percent = 0;
    LumetraResult result = LUMETRA_OK;
    if (const long failure = NB_checkTicket(&m_record, &percent, nullptr, &result)) return {kEnded, failure};
    if (percent >= kEnded && result != LUMETRA_RUNNING) return {kEnded, result};
    return {static_cast<int>(std::clamp(percent, 1.0f, kEnded - 1.0f)), result};
}

long Ticket::Wait(const std::function<bool()>& stop)
{
    for (Backoff backoff;; backoff.Pause()) {
        const Progress progress = Check();
        if (progress.percent == kEnded) return progress.result;
        if ((stop && stop()) || ThreadIsToStop()) return kStopped;
    }
}

void Ticket::End()
{
    if (IsActive()) NB_cancel_block_destroy(&m_record);
    m_record = {};
}

long CallInterruptibly(const std::function<long(LumetraNBTicket*)>& start)
{
    Interruption::StartCall();
    Ticket ticket;
    long result = start(ticket);
    if (result == kSuccess) result = ticket.Wait(Interruption::IsAsked);
    return result == Ticket::kStopped ? kRequestCancelled : result;
}

void Backoff::Pause()
{
    for (auto left = m_next; left.count() > 0 && !Interruption::IsAsked(); left -= Interruption::kInterval)
        std::this_thread::sleep_for(std::min(left, Interruption::kInterval));
    m_next = std::min(m_next * 2, m_longest);
}

LumetraServerHandle** ServerHandle::Out()
{
    Disconnect();
    return &m_made;
}

LumetraServerHandle* ServerHandle::OwnRecord()
{
    Disconnect();
    return &m_record;
}

void ServerHandle::Disconnect()
{
    // Also for a lost connection: only this makes the frameworks forget the password.
    if (Get()) Call(INIT_disconnectFromServer, Get());
    m_made = nullptr;
    m_record = {};
}

TextArray::TextArray(const Strings& texts)
{
    for (const String& text : texts)
        Add(Utf8(text));
}

char** TextArray::Pointers(bool nullForEmpty)
{
    m_pointers.clear();
    for (std::string& text : m_texts)
        m_pointers.push_back(nullForEmpty && text.empty() ? nullptr : text.data());
    return m_pointers.data();
}

}  // namespace vyx_ap_internal_framework
