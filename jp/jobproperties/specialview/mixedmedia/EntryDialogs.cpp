/*
 * Picks the dialog class that fits a task and hands it back through the common base pointer, so
 * that callers need none of the dialogs' headers. The subject of the task is looked at first, and
 * its kind only for a real entry. The makers for the job's medium and for the exceptions take no
 * task, since each stands for a single dialog.
 */
#include "EntryDialogs.h"

#include "entries/JPDlgGlobalMedia.h"
#include "entries/JPDlgMMBlank.h"
#include "entries/JPDlgMMCover.h"
#include "entries/JPDlgMMPageRange.h"
#include "entries/JPDlgMediaException.h"
#include "entries/JPDlgMediaSelection.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "tabs/JPDlgMMTab.h"

namespace
{
using Dialog = std::unique_ptr<JPDlgContainer>;

/// Front and back together.
Dialog MakeCoverDialog(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task)
{
    return std::make_unique<JPDlgMMCover>(editor, parent, task);
}

Dialog MakePageRangeDialog(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task)
{
    return std::make_unique<JPDlgMMPageRange>(editor, parent, task);
}

Dialog MakeBlankDialog(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task)
{
    return std::make_unique<JPDlgMMBlank>(editor, parent, task);
}

/// The pad's back cover, slip sheets and the cover page.
Dialog MakeSheetMediaDialog(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task)
{
    return std::make_unique<JPDlgMediaSelection>(editor, parent, task);
}

/// The stock of all tabs, or tab inserts.
Dialog MakeTabDialog(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task)
{
    return std::make_unique<JPDlgMMTab>(editor, parent, task);
}
}  // namespace

Dialog MakeEntryDialog(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task)
{
    // The other subjects go by themselves, whatever kind their task carries, so this has to come
    // before the switch.
    if (task.subject != EntryTask::Subject::Entry) return MakeSheetMediaDialog(editor, parent, task);
    switch (task.kind) {
        case MM_FRONT_COVER:
        case MM_BACK_COVER:
        case MM_IMPOSED_COVER:
            return MakeCoverDialog(editor, parent, task);
        case MM_PAGE_RANGE:
        case MM_TAB_PAGE_RANGE:
        // The body of an imposed book shares the dialog of the page ranges, while its cover goes
        // with the covers above.
        case MM_IMPOSED:
            return MakePageRangeDialog(editor, parent, task);
        case MM_BLANK_INSERT:
            return MakeBlankDialog(editor, parent, task);
        case MM_TAB:
        case MM_TAB_INSERT:
            return MakeTabDialog(editor, parent, task);
        // MM_NONE, which GetEditTask gives for an index without an entry, ends here; RunDialog
        // takes the null pointer as not confirmed.
        default:
            return nullptr;
    }
}

Dialog MakeGlobalMediaDialog(MixedMediaEditor& editor, wxWindow* parent)
{
    return std::make_unique<JPDlgGlobalMedia>(editor, parent);
}

Dialog MakeExceptionsDialog(MixedMediaEditor& editor, wxWindow* parent)
{
    return std::make_unique<JPDlgMediaException>(editor, parent);
}
