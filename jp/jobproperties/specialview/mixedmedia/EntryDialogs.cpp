#include "EntryDialogs.h"

#include "jp/core/Pending.h"
#include "jp/jobproperties/ui/framework/JPDlgContainer.h"

namespace
{
using Dialog = std::unique_ptr<JPDlgContainer>;

/// Front and back together.
Dialog MakeCoverDialog(MixedMediaEditor&, wxWindow*, const EntryTask&)
{
    JP_PENDING(nullptr);
}

Dialog MakePageRangeDialog(MixedMediaEditor&, wxWindow*, const EntryTask&)
{
    JP_PENDING(nullptr);
}

Dialog MakeBlankDialog(MixedMediaEditor&, wxWindow*, const EntryTask&)
{
    JP_PENDING(nullptr);
}

/// The pad's back cover, slip sheets and the cover page.
Dialog MakeSheetMediaDialog(MixedMediaEditor&, wxWindow*, const EntryTask&)
{
    JP_PENDING(nullptr);
}

/// The stock of all tabs, or tab inserts.
Dialog MakeTabDialog(MixedMediaEditor&, wxWindow*, const EntryTask&)
{
    JP_PENDING(nullptr);
}
}  // namespace

Dialog MakeEntryDialog(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task)
{
    if (task.subject != EntryTask::Subject::Entry) return MakeSheetMediaDialog(editor, parent, task);
    switch (task.kind) {
        case MM_FRONT_COVER:
        case MM_BACK_COVER:
        case MM_IMPOSED_COVER:
            return MakeCoverDialog(editor, parent, task);
        case MM_PAGE_RANGE:
        case MM_TAB_PAGE_RANGE:
        case MM_IMPOSED:
            return MakePageRangeDialog(editor, parent, task);
        case MM_BLANK_INSERT:
            return MakeBlankDialog(editor, parent, task);
        case MM_TAB:
        case MM_TAB_INSERT:
            return MakeTabDialog(editor, parent, task);
        default:
            return nullptr;
    }
}

Dialog MakeGlobalMediaDialog(MixedMediaEditor&, wxWindow*)
{
    JP_PENDING(nullptr);
}

Dialog MakeExceptionsDialog(MixedMediaEditor&, wxWindow*)
{
    JP_PENDING(nullptr);
}
