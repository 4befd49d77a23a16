// One print job being edited: who it is, what kind it is, its settings, and what the host forbids on it.
//
// Settings are in the job form: keys without "*", the flat pairs of mixed media in the same list. The server
// object and every session that edits a job share it.
#pragma once

#include "jp/core/String.h"

#include <memory>
#include <optional>
#include <vector>

class JPJob
{
public:
    JPJob(int sessionId, const String& id, const String& name, const String& type, int devIndex);
    virtual ~JPJob() = default;

    /// What the host reads and the server is sent: the result of saving, before that the job as it came.
    const KeyValues& GetOutgoingSettings() const { return m_szSaved ? *m_szSaved : m_szSettings; }
    /// The server has these by now; the next save begins anew.
    void SetSent(const KeyValues& settings);
    void SetExtraSettings(const KeyValues& settings);
    /// With the imposition that the job came with, unless they hold another.
    KeyValues GetExtraSettings() const;
    /// Hosts also add extra settings that have nothing to do with an imposition.
    bool HasNewImposition() const;
    /// From now on Reset gives it back.
    void KeepImposition();

    /// Without a value, the size comes from the job's own settings under the two keywords.
    void SetDocumentSize(const String& value, const String& pageSizeKey, const String& customSizeKey);
    const String& GetDocumentSize() const { return m_strDocSize; }

    /// With that master, the job counts as one of variable data.
    bool IsTesselVDPJob(const String& masterValue) const;
    /// What forbids to change a control, as a text to translate; null when nothing does.
    const wchar_t* GetRefusal(const String& keyword, bool controlHasImposeFlag,
                              bool controlHasAdminFlag) const;
    bool IsControlDisabled(const String& keyword, bool controlHasImposeFlag, bool controlHasAdminFlag) const
    {
        return GetRefusal(keyword, controlHasImposeFlag, controlHasAdminFlag) != nullptr;
    }

    /// False for an archived job, one that has gone to planning, and for a guest. Of a read-only PCL job some
    /// settings stay open.
    bool IsEditable() const { return !m_bGuestJob && (!m_bReadOnlyJob || (m_bPCLJob && !m_bArchived)); }

    // An imposed job keeps the chapters of its pages under other keys than the model does.
    bool IsImposedKeyPresent(const wxString& layoutKey) const;
    /// To the model's keys, in the settings and the extra settings.
    void MergeImposeMixedMedia(const wxString& layoutKey);
    /// To the server's keys, in what goes out.
    void SplitImposeMixedMedia(const wxString& layoutKey);
    void UpdateImposeFlag();
    /// Imposed by hand, without a template.
    bool IsCustomImposedJob() const;

    void SetReadyToPlan(bool ready) { m_bReadyToPlan = ready; }
    bool IsReadyToPlan() const { return m_bReadyToPlan; }
    /// False, and `width` untouched, when the binder reported none.
    bool GetBM4EngineSpineWidth(wxString& width) const;
    String GetLogicalPrinterName() const;

    // Identity.
    int m_sessionId;
    String m_strName;
    String m_strID;
    /// The page-description language.
    String m_strType;
    int m_iDevIndex;
    String m_strDeviceName;
    String m_strJobStatus;
    /// -1: unknown.
    int m_iOriginalNumPages = -1;

    // The connected user, not the job's owner.
    bool m_bAdminJob = false;
    bool m_bOperatorJob = false;
    bool m_bGuestJob = false;

    // Kind and state.
    bool m_bReadOnlyJob = false;
    bool m_bRippedJob = false;
    bool m_bPCLJob = false;
    bool m_bTJMasterJob = false;
    bool m_bImposedJob = false;
    bool m_bVDPJob = false;
    /// Masters of the second generation.
    bool m_bTJ2Job = false;
    bool m_bVDPForTJ1 = false;
    bool m_bArchived = false;
    bool m_bDoneSpooling = false;
    bool m_bLocalArchive = false;
    String m_strLocalArchivePath;
    bool m_bReadyToPlan = false;
    bool m_bPDFTabJob = false;
    /// It came trimmed on three sides.
    bool m_bTrimmerCrossProcess = false;

    // What the job allows.
    /// Split into records.
    bool m_bS2REnabled = false;
    bool m_bPCLOwnerInfoEditable = false;
    bool m_bTJDisabled = false;
    bool m_bMMDisabled = false;
    bool m_bSchedulePrintingDisabled = false;
    bool m_bSPDMappingEnable = false;

    /// All attributes: as the server sent them, with every save since then worked in.
    KeyValues m_szSettings;
    /// What saving has made; where only changes are saved, those of all saves since the library has sent it.
    std::optional<KeyValues> m_szSaved;
    bool m_bSent = false;
    /// Those of mixed media and the like, as the server had them last.
    KeyValues m_szEntries;
    /// What it has been given outside the model, such as a new imposition.
    KeyValues m_szExtraSettings;

    // The host's restrictions; keywords have their "*".
    Strings m_szLocks;
    Strings m_szReadOnlyKeys;
    Strings m_szHiddenKeys;
    Strings m_szVeiledKeys;
    Strings m_szLockedTabs;
    Strings m_szHiddenTabs;
    /// One record of settings for each watermark.
    Strings m_szWatermarks;

    String m_strDocSize;
};

/// A job's index is its position here, which is also its slot in the model.
using JobList = std::vector<std::shared_ptr<JPJob>>;
