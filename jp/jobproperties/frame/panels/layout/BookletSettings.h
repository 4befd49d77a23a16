// What is done to the booklet settings of the selected jobs as a whole. It needs no page, since hosts ask for
// it too; whatever the window shows of these settings follows.
#pragma once

#include "jp/core/String.h"

class JPUISession;

/// How pages come onto the sheet. It is no setting, but follows from the booklet type and the imposition.
enum class LayoutMode { Normal, Gangup, Booklet, Impose };

/// For an option of the booklet type. Values that differ count as Normal.
LayoutMode GetBookletSelFromOptionKey(const String& type);

class BookletSettings
{
public:
    explicit BookletSettings(JPUISession& session) : m_session(session) {}

    /// Back to the server's defaults.
    void Reset() const;
    /// Jobs in another mode get the first booklet type of this one. False when the user cancels a conflict.
    bool Select(LayoutMode mode) const;
    /// Takes the cover of a booklet out of the mixed media; any other cover stays.
    void ResetImposeCoverMediaSetting() const;

private:
    Strings ResetWhatBlocks(const KeyValue& option) const;
    void Show(const Strings& keys) const;

    JPUISession& m_session;
};
