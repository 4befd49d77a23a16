/*
 * Runs the host's single dialogs, tickets and imposition questions on one print server and turns
 * library codes into JPW2 results. The work hangs on one slot, m_nUISession: PreparePICUI fills
 * it, CloseUISession gives it back, and a TicketSession puts another in its place for a while.
 * Calls that open something wait for the connection first and stop at its failure. Where the own
 * slot will not do, the lookup goes on to a session found through the server itself.
 */
#include "CJPWServer.h"

#include "jp/core/Numbers.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/dllapi1_1/control/JPCtrlData.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/serverdatamanager/jpwxw/documents/JPXMLInput.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

#include <vyxjp/jp2.h>

#include <wx/app.h>
#include <wx/scopeguard.h>

namespace
{
constexpr long kFirstServerWithFinishSizes = 13;
// Written without a star, because it is looked up after RemoveStars.
constexpr wchar_t kFinishSizeType[] = L"QZImpFinishSizeType";

// The search is case-sensitive and matches anywhere in the name, so HF inside a longer word counts
// too. Without an application object the name is empty and the answer is false.
bool IsHotFolderHost()
{
    const wxString name = wxTheApp ? wxTheApp->GetAppName() : wxString();
    return name.Contains("Hot Folders") || name.Contains("HotFolders") || name.Contains("HF");
}
}  // namespace

CJPWServer::~CJPWServer()
{
    // Done here, while the members are whole: once the base destructor runs, a virtual call no
    // longer reaches this class's JPUIClosed.
    m_impose.ReleaseAll();
}

void CJPWServer::RegisterLostCallback(void (*callback)(void*), void* user)
{
    m_lostCallback = callback;
    m_lostCallbackUser = user;
}

void CJPWServer::SetDisconnect()
{
    // A nested call made from the callback skips this block and goes straight to the disconnecting
    // below, which the outer call then repeats.
    if (m_lostCallback && !m_bTellingOfLoss) {
        m_bTellingOfLoss = true;  // the host may report the loss once more from there
        wxON_BLOCK_EXIT_SET(m_bTellingOfLoss, false);
        m_lostCallback(m_lostCallbackUser);
    }
    setDisConnectServer(GetJPServer());
    CJPW1_1::SetDisconnect();
}

long CJPWServer::CreateJob(const String& jobId)
{
    if (const long failure = HandleConnection()) return failure;
    return AddServerJob(jobId);
}

int CJPWServer::GetUISession() const
{
    // At other times it is the host that asks, and would change what the user does not see.
    return m_impose.IsAtWork() ? GetAnyUISession() : m_nUISession;
}

int CJPWServer::GetAnyUISession() const
{
    // That of a ticket. The host's dialogs may stay prepared while its window is open.
    const JPUISession* own = GetGlobalData().GetUISession(m_nUISession);
    // An own session with m_bPICUI set is passed over for the one found through the server. With
    // neither, the caller gets kNoSlot.
    if (own && !own->GetJobManager().m_bPICUI) return m_nUISession;
    const JPUISession* window = GetGlobalData().GetUISessionFromServer(GetJPServer());
    return window ? window->m_sessionId : kNoSlot;
}

long CJPWServer::PreparePICUI(void* parent, JP2_UI_FLAGS flags)
{
    if (const long failure = HandleConnection()) return failure;
    // The earlier slot has to go first: JP2PreparePICUI writes the new one over m_nUISession, and
    // the old one could not be closed any more.
    if (const long failure = CloseUISession()) return failure;

    JPUIInfo info{};
    // Only the two units are passed on; for other flags jobFlags stays zero.
    if (flags == JP_JOB_UNIT_INCH || flags == JP_JOB_UNIT_MM) info.jobFlags = flags;
    if (JP2PreparePICUI(GetJPServer(), parent, &info, &m_nUISession) != JP_OK) {
        CloseUISession();
        return JPW2_FAILED;
    }
    m_bPICUIPrepared = true;
    return 0;
}

long CJPWServer::SetPICParentWnd(void* parent)
{
    // A null parent ends the prepared state whatever the call below answers, but the slot stays
    // until CloseUISession.
    if (!parent) m_bPICUIPrepared = false;
    return JP2SetPICParentWnd(m_nUISession, parent);
}

long CJPWServer::CloseUISession()
{
    // On failure the slot is kept, so that closing can be tried again.
    if (JP1_1DeleteUISession(m_nUISession) != JP_OK) return JPW2_FAILED;
    m_nUISession = kNoSlot;  // the slot may go to another server now
    return 0;
}

long CJPWServer::OpenMediaUI(void* parent, MEDIA_UI_TYPE type, int* item, JPW_RETURN_VALUE* result)
{
    if (type == 0) return JPW2_NO_OUTPUT;
    // Set before the wait, so that a failed connection also leaves a defined answer. Type 0
    // returns earlier and leaves it untouched.
    if (result) *result = JPW_NOT_ACCEPTED;
    if (const long failure = WaitUntilReady()) return failure;

    // Starts as cancelled, so a type that OpenMediaDialog does not know cannot read as accepted.
    JPRETURN_CODE code = JP_RETURN_CANCELLED;
    const long opened = OpenMediaDialog(parent, type, item, &code);
    if (result && code == JP_RETURN_SAVED) *result = JPW_ACCEPTED;
    return ToJPW2Result(opened);
}

long CJPWServer::GetPPDControlInfoEx(const wchar_t* key, wchar_t** displayName, SDMKeyValueList** options,
                                     wchar_t** defaultValue) const
{
    return JPGetControlInfo(GetUISession(), key, displayName, options, defaultValue) == JP_OK
               ? 0
               : JPW2_NO_CONTROL;
}

long CJPWServer::OpenMediaDialog(void* parent, MEDIA_UI_TYPE type, int* item, JPRETURN_CODE* code) const
{
    // While the plug-in is at work this may be the slot of the open window. Types whose dialog is
    // not given item leave the host's value as it was.
    const int slot = GetUISession();
    switch (type) {
        case MEDIA_UI_GLOBAL:
            return JP2OpenGlobalMediaUI(slot, parent, code);
        case MEDIA_UI_FRONT_COVER:
        case MEDIA_UI_BACK_COVER:
            return JP2OpenCoverMediaUI(slot, parent, item, code, type == MEDIA_UI_BACK_COVER);
        case MEDIA_UI_PAGE:
            return JP2OpenPageMediaUI(slot, parent, item, code);
        case MEDIA_UI_BLANK:
            return JP2OpenBlankMediaUI(slot, parent, item, code);
        case MEDIA_UI_TAB:
            return JP2OpenTabMediaUI(slot, parent, code);
        case MEDIA_UI_TAB_ATTRIBUTES:
            return JP2OpenTabAttributeUI(slot, parent, item, code);
        case MEDIA_UI_EXCEPTIONS:
            return JP2OpenMediaExceptionUI(slot, parent, code);
        case MEDIA_UI_CATALOG_ALL:
            return JP2OpenPaperCatalogUI(slot, parent, L"All", item, code);
        case MEDIA_UI_CATALOG_BLANK:
            return JP2OpenPaperCatalogUI(slot, parent, L"Blank", item, code);
        case MEDIA_UI_CATALOG_RANGE:
            return JP2OpenPaperCatalogUI(slot, parent, L"Range", item, code);
        case MEDIA_UI_CATALOG_TAB:
            return JP2OpenPaperCatalogUI(slot, parent, L"Tab", item, code);
        default:
            return JP_FAILED;
    }
}

long CJPWServer::GetPPDSheetInfo(SDMKeyValueList** pageSizes, wchar_t** defaultSize,
                                 SDMKeyValueList** sheetSizes)
{
    if (const long failure = HandleConnection()) return failure;
    if (pageSizes) *pageSizes = nullptr;
    if (defaultSize) *defaultSize = nullptr;
    if (sheetSizes) *sheetSizes = nullptr;

    SDMList options;
    SDMText defaultOption;
    if (JPGetControlInfo(GetUISession(), Key::PageSize, nullptr, options.Out(), defaultOption.Out()) != JP_OK)
        return JPW2_FAILED;
    if (sheetSizes && options) {
        // These pointers lead into options, which must therefore stay owned here until
        // JPGetSheetSizeInfo has returned.
        std::vector<const wchar_t*> keys;
        for (unsigned long i = 0; i < options->ulCount; i++)
            keys.push_back(options->pKeyValues[i].pszKey);
        if (JPGetSheetSizeInfo(GetUISession(), static_cast<int>(keys.size()), keys.data(), sheetSizes,
                               false) != JP_OK)
            return JPW2_FAILED;
    }
    // Handed over last: after a failure above, the host has neither list nor text to free. What it
    // did not ask for stays with the local owners.
    if (pageSizes) *pageSizes = options.release();
    if (defaultSize) *defaultSize = defaultOption.release();
    return 0;
}

bool CJPWServer::ImposeCanModifyJob(const wchar_t* jobId) const
{
    SDMText number;
    SDMGetServerInfo(GetSDM(), SDM_INFO_SERVER_NUMBER, number.Out());
    // A leading number of 13 answers true without a look at the job; 12 goes on to the job's
    // settings, unless the host is one for hot folders.
    if (LeadingNumber(number.get()) >= kFirstServerWithFinishSizes || IsHotFolderHost()) return true;

    SDMList list;
    // The open window's session will do here even while the plug-in is not at work. Settings that
    // cannot be read count as no obstacle.
    if (JP2GetJobProperties(GetAnyUISession(), jobId, list.Out()) != JP_OK) return true;
    KeyValues settings = ToKeyValues(list.get());
    RemoveStars(settings);
    // On a server with number 12, a job with type 0 may be changed and one with type 2 may not.
    return LeadingNumber(GetAttribute(settings, kFinishSizeType)) <= 0;
}

CJPWServer::TicketSession::TicketSession(CJPWServer& server)
    : m_server(server), m_hostsSlot(std::exchange(server.m_nUISession, kNoSlot))
{
    // The exchange above has already put kNoSlot in place, so the host's slot is neither
    // overwritten nor used when no session can be begun.
    JP1_1BeginUISession(server.GetJPServer(), nullptr, JP_SCOPE_APPLICATION, &server.m_nUISession);
}

CJPWServer::TicketSession::~TicketSession()
{
    // The exchange runs before the deletion, so whoever asks for the slot meanwhile gets the
    // host's again. Nested objects must end in reverse order.
    JP1_1DeleteUISession(std::exchange(m_server.m_nUISession, m_hostsSlot));
}
