// The dialogs that controls and containers open. They live in a layer above, and the main window lends them
// to its session (JPUISession::m_pSettingDialogs).
#pragma once

#include "jp/core/VyxRange.h"

#include <optional>

class JPPaperCatalog;
class JPUISession;
class wxWindow;

class SettingDialogs
{
public:
    /// About the conflict that the model has on record.
    struct Conflict {
        String title;
        /// The document size as the window shows it; empty lets the dialog ask the model.
        String documentSize;
        /// The dialog itself writes the accepted solution into the model.
        bool applyOnOK = true;
        /// It only tells, and can only be cancelled.
        bool informationOnly = false;
        /// A solution that changes these alone needs no question.
        Strings ownKeys = {};
        /// Whose model has it on record; null for the session of the window.
        JPUISession* session = nullptr;
    };
    struct Solution {
        KeyValues settings;
    };
    /// Width and height are (keyword, label), the unit is (keyword, setting).
    struct CustomSize {
        String title;
        /// Shown first, moved into the ranges.
        String size;
        /// In hundredths of a point; zeros for the printer's own.
        VYXRANGE widthRange;
        VYXRANGE heightRange;
        KeyValue width;
        KeyValue height;
        KeyValue unit;
        bool feedEdgeNote = false;
    };

    virtual ~SettingDialogs() = default;

    /// Nothing when the user cancels.
    virtual std::optional<Solution> ResolveConflict(long session, wxWindow* parent,
                                                    const Conflict& conflict) = 0;
    /// "width height" in points; nothing when the user cancels. No job changes.
    virtual std::optional<String> EditCustomSize(long session, wxWindow* parent,
                                                 const CustomSize& request) = 0;
    /// The key of the chosen entry; nothing when the user cancels.
    virtual std::optional<String> ChooseFromPaperCatalog(long session, wxWindow* parent,
                                                         JPPaperCatalog& catalog,
                                                         const String& selection) = 0;

    /// In a session that has none, every dialog counts as cancelled.
    static SettingDialogs& Of(long session);
};
