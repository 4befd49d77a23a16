// Windows that stand inside a window of the host, and so outlast the call that makes them.

#include "JPCtrlData.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

#include <wx/scopeguard.h>

namespace
{
constexpr int kViewWidth = 780;
constexpr int kViewHeight = 750;
/// Less would squeeze the pages to nothing.
constexpr int kSmallestWidth = 480;
constexpr int kSmallestHeight = 360;
}  // namespace

// The new session's slot goes into m_driverSlot, and the UI then runs in it inside `hostParent`.
// `code` is written only once RunUI is reached, so after an earlier refusal it still holds what
// the caller put there.
bool JPCtrlData::CreateDrvUI(void* handle, const JPUIInfo* info, JPUIScope scope, void* hostParent,
                             JPRETURN_CODE& code)
{
    // A view that has gone with the host's window stands in nobody's way.
    JPUISession* former = GetUISession(m_driverSlot);
    // A former session that still shows its main UI refuses the call. One without it is destroyed
    // first, and if that fails nothing new is opened.
    if (former && (former->GetUIManager().HasMainUI() || !DestroyDrvUI())) return false;
    const int slot = OpenUISession(handle, info, scope);
    if (slot == kNoSlot) return false;
    // DestroyDrvUI takes no slot, so m_driverSlot has to name the new session before the guard
    // below is set. From there on each return takes the session down again, until Dismiss.
    m_driverSlot = slot;
    const wxScopeGuard failure = wxMakeObjGuard(*this, &JPCtrlData::DestroyDrvUI);

    JPUISession& session = *GetUISession(slot);
    if (session.GetUiType().embedded && !hostParent) return false;
    code = RunUI(slot, info, hostParent, nullptr);
    if (session.HasFailed()) return false;

    // A main UI that is no wxWindow keeps its own size.
    if (const auto view = dynamic_cast<wxWindow*>(&session.GetMainUI())) {
        view->SetMinSize(wxSize(kSmallestWidth, kSmallestHeight));
        view->SetClientSize(kViewWidth, kViewHeight);
        view->Layout();
    }
    failure.Dismiss();
    return true;
}

// SaveJobs runs only if the user has neither printed nor planned; either of these already counts
// as saved.
bool JPCtrlData::SaveDrvUI()
{
    JPUISession* session = GetUISession(m_driverSlot);
    if (!session || !session->GetUIManager().HasMainUI()) return false;
    const SlotUse use(*this, m_driverSlot);
    return session->GetMainUI().HasPrinted() || session->GetMainUI().HasPlanned() || session->SaveJobs();
}

// The first pair of a group is its heading, the following ones are its rows, and an empty pair
// closes it. So {A,x}, {k1,v1}, {k2,v2}, {} gives one group headed {A,x} with two rows. A heading
// without rows is dropped, and a group counts only once its empty pair is reached.
std::vector<SummaryGroup> ReadSummaryGroups(const KeyValues& list)
{
    std::vector<SummaryGroup> groups;
    std::optional<SummaryGroup> open;
    for (const KeyValue& pair : list) {
        if (pair == KeyValue()) {
            if (open && !open->rows.empty()) groups.push_back(std::move(*open));
            open.reset();
        } else if (!open) {
            open = SummaryGroup{pair, {}, {}};
        } else {
            // The key stands twice in the row; the value goes to `values` under the same index, so
            // both lists must grow together.
            open->rows.emplace_back(pair.key, pair.key);
            open->values.push_back(pair.value);
        }
    }
    return groups;
}

wxWindow* JPCtrlData::CreateSummaryUI(void* handle, void* hostParent, const JPUIInfo* info, JPUIScope scope,
                                      const SDMKeyValueList* hostGroups)
{
    const KeyValues list = ToKeyValues(hostGroups);
    // Null `hostGroups` asks for the groups of the session's own model, whereas a list that is
    // given but empty is refused.
    if (!hostParent || (hostGroups && list.empty())) return nullptr;
    const int slot = OpenUISession(handle, info, scope);
    if (slot == kNoSlot) return nullptr;
    const wxScopeGuard failure = wxMakeObjGuard(*this, &JPCtrlData::DeleteUISession, slot);
    // Declared after the guard and so destroyed before it: on failure the use of the slot ends
    // before DeleteUISession runs.
    const SlotUse use(*this, slot);

    wxWindow* parent = AdoptView(slot, hostParent);
    if (!parent) return nullptr;
    wxWindow* summary = nullptr;
    if (hostGroups) {
        summary = Get().MakeSummary(slot, parent, ReadSummaryGroups(list));
    } else {
        JPUISession& session = *GetUISession(slot);
        KeyValues groups;
        session.GetModel().GetGroups(groups, false);
        summary = session.CreateJobSummaryUI(parent, groups);
    }
    if (!summary) return nullptr;

    m_slots[slot].summary = summary;
    // Lookup goes by this address alone, while UpdateSummaryUI also tests `summary` before it
    // touches the window.
    m_slots[slot].summaryAddress = summary;
    failure.Dismiss();
    return summary;
}

int JPCtrlData::GetSlotOfSummary(const void* summary) const
{
    // Null is ruled out here, or it would match a slot that has no summary.
    for (int slot = 0; summary && slot < kSlotCount; slot++)
        if (m_slots[slot].summaryAddress == summary) return slot;
    return kNoSlot;
}

// `handle` matters only without `settings`: the values then come from the first job of its server,
// and a server without jobs gives false.
bool JPCtrlData::UpdateSummaryUI(void* handle, const void* summary, const SDMKeyValueList* settings)
{
    const int slot = GetSlotOfSummary(summary);
    if (slot == kNoSlot || !m_slots[slot].summary) return false;
    if (settings) return UpdateSummary(*m_slots[slot].summary, ToKeyValues(settings));

    const JPServer* server = GetServer(handle);
    return server && !server->GetJobs().empty() &&
           UpdateSummary(*m_slots[slot].summary, server->GetJobKeyValues(*server->GetJobs().front()));
}

// The window itself isn't tested, so a session can be deleted by the address of its summary even
// when `summary` is empty.
bool JPCtrlData::DeleteSummaryUI(const void* summary)
{
    const int slot = GetSlotOfSummary(summary);
    return slot != kNoSlot && DeleteUISession(slot);
}
