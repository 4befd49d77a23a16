// The session of a host that works one operation at a time. To the connection it adds a UI session for the
// single dialogs, the imposition plug-in, and job tickets. Results are those of <vyxjp/jpw2.h>.
#pragma once

#include "CJPW1_1.h"
#include "jp/serverdatamanager/jpwxw/impose/ImposeBridge.h"

#include <vyxjp/jpw2.h>

#include <wx/defs.h>

class CJPWServer : public CJPW1_1
{
public:
    ~CJPWServer() override;

    /// For the host and the plug-in; filled by whoever knows the session's handle.
    JPW2PICFuncList& GetPICFuncList() { return m_picFuncList; }
    ImposeBridge& GetImpose() { return m_impose; }

    void RegisterLostCallback(void (*callback)(void*), void* user);
    void SetDisconnect() override;

    long CreateJob(const String& jobId);

    // The UI session.
    /// Its slot; while a function of the plug-in runs, that of the open window will do. -1 without one.
    int GetUISession() const;
    /// Never that of a window, whose user may still cancel.
    int GetSessionToSave() const { return m_nUISession; }
    bool IsPICUIPrepared() const { return m_bPICUIPrepared; }
    long PreparePICUI(void* parent, JP2_UI_FLAGS flags);
    long SetPICParentWnd(void* parent);
    long CloseUISession();
    long OpenMediaUI(void* parent, MEDIA_UI_TYPE type, int* item, JPW_RETURN_VALUE* result);
    /// It does not wait for the connection.
    long GetPPDControlInfoEx(const wchar_t* key, wchar_t** displayName, SDMKeyValueList** options,
                             wchar_t** defaultValue) const;
    long GetPPDSheetInfo(SDMKeyValueList** pageSizes, wchar_t** defaultSize, SDMKeyValueList** sheetSizes);

    /// False for a job whose finish size an older server cannot take from the plug-in.
    bool ImposeCanModifyJob(const wchar_t* jobId) const;

    /// A UI session for the time of one ticket. The host's own stands back meanwhile.
    class TicketSession
    {
    public:
        explicit TicketSession(CJPWServer& server);
        ~TicketSession();
        TicketSession(const TicketSession&) = delete;
        TicketSession& operator=(const TicketSession&) = delete;

        /// -1 when there could be none.
        int Slot() const { return m_server.m_nUISession; }

    private:
        CJPWServer& m_server;
        int m_hostsSlot;
    };

private:
    // The plug-in's instance outlives the single requests of a window.
    void JPUIOpening() override { m_impose.Hold(); }
    void JPUIClosed() override { m_impose.ReleaseAll(); }

    /// The host's own; without one, that of the open window.
    int GetAnyUISession() const;
    long OpenMediaDialog(void* parent, MEDIA_UI_TYPE type, int* item, JPRETURN_CODE* code) const;

    JPW2PICFuncList m_picFuncList{};
    ImposeBridge m_impose{m_picFuncList};
    int m_nUISession = -1;
    bool m_bPICUIPrepared = false;
    void (*m_lostCallback)(void*) = nullptr;
    void* m_lostCallbackUser = nullptr;
    bool m_bTellingOfLoss = false;
};

/// From the result of a dialog.
constexpr JPW_RETURN_VALUE ConvertJPWRETURNVALUE(long result)
{
    return result == wxID_OK ? JPW_ACCEPTED : JPW_NOT_ACCEPTED;
}

/// From a result of <vyxjp/jp1_1.h> or <vyxjp/jp2.h>.
constexpr long ToJPW2Result(long result)
{
    return result == 0 ? 0 : JPW2_FAILED;
}
