// What a session asks of the window's mixed-media panel, above all for hosts that open its dialogs one by
// one. Entries are named by their index in the model's current data, unless an argument is called an id.
#pragma once

#include "jp/core/String.h"

#include <vector>

class wxWindow;
enum enumMMSettingType : int;

/// What the host says about the next dialog.
struct PICUIInfo {
    /// The range that the dialog proposes.
    String range;
    /// 0: ranges count pages, else sheets; 1 and 2 are sheets of an imposed job.
    int sheetMode = 1;
    /// The duplex setting with which a page-range dialog runs.
    String duplex;
};

class MixedMediaPanel
{
public:
    virtual ~MixedMediaPanel() = default;

    /// False while the page-device mapping chooses the media. True enables only what the jobs allow.
    virtual void EnableUIs(bool /*enable*/) {}

    // The host's request.
    virtual void SetDialogParent(wxWindow* parent) = 0;
    virtual wxWindow* GetDialogParent() const = 0;
    /// Also forgets the entry last added or edited.
    virtual void SetPICUIInfo(const PICUIInfo& info) = 0;
    virtual const PICUIInfo& GetPICUIInfo() const = 0;
    /// Ends a request: no entry is selected, and ranges count sheets again.
    virtual void RestorePICSettings() = 0;
    virtual bool IsPICImpose() const = 0;
    /// The id of the entry that a dialog has added or edited last; -1 for none.
    virtual int GetLastMediaId() const = 0;

    // Modal dialogs over the dialog parent; true when the user confirms.
    /// For a new entry of that kind.
    virtual bool HandleButtons(enumMMSettingType kind) = 0;
    virtual bool EditSetting(int index) = 0;
    /// The cover dialog offers the duplex setting only when `coverInfo` is 1.
    virtual bool EditCover(enumMMSettingType side, int coverInfo) = 0;
    virtual bool EditTabAttributes(const std::vector<int>& indexes) = 0;

    // Modal dialogs over a given parent.
    virtual bool OpenGlobalMediaUI(wxWindow* parent) = 0;
    virtual bool OpenExceptionUI(wxWindow* parent) = 0;
    /// `key` is chosen at first; `item`, which may be null, receives the position of the user's choice.
    virtual bool OpenPaperCatalogUI(wxWindow* parent, enumMMSettingType kind, const String& key,
                                    int* item) = 0;
    virtual void EditMediaSettings(wxWindow* parent, const String& keyword) = 0;
    virtual void EditPadBackCoverMedia(wxWindow* parent) = 0;

    // Entries, without a dialog.
    /// Brings the panel to the front, with the entry in sight.
    virtual void ShowEntry(int index) = 0;
    /// "Page", "Blank", "Tab" and the other names by which hosts know the kinds; MM_NONE for any other text.
    virtual enumMMSettingType GetTypeFromString(const String& type) const = 0;
    virtual int GetProperties(enumMMSettingType kind, Strings& keywords) = 0;
    virtual int GetConstraintFreeSettings(enumMMSettingType kind, KeyValues& properties,
                                          bool valuesDiffer) = 0;
    virtual bool IsMediaAvailable(const String& type) = 0;
    /// Sets the insertion type for the next entry; a conflict is shown over the dialog parent.
    virtual int SetPreType(enumMMSettingType kind) = 0;
    /// `mediaIds` is the host's array, or null.
    virtual bool AddMediaRanges(const String& type, const String& range, int* mediaIds) = 0;
    virtual bool SetMMSetting(const KeyValues& properties, int mediaId) = 0;
    /// For -1, that of the job's own media. `duplex`, unless empty, is named too. False when there is none.
    virtual bool GetEntryToolTip(int index, const String& duplex, String& tip) = 0;

    // Covers as hosts see them: one number for each, which says on what sides it is printed.
    virtual bool SetCoversOn(bool on) = 0;
    virtual bool SetCoversDefined(int front, int back) = 0;
    /// Either pointer may be null.
    virtual bool GetCoversDefined(int* front, int* back) = 0;
};
