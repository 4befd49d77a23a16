// Opens the dialogs over the main window, whose Media page is never shown.
#pragma once

#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "tests/windows/SessionTest.h"

#include <wx/dialog.h>

namespace ui_test
{
class EntryDialogsTest : public SessionTest
{
protected:
    using SessionTest::SessionTest;
    using Use = std::function<void(Driver&)>;

    /// OK in the main window ends it.
    void Edit(const JobIds& jobs, const std::function<void(MixedMediaEditor&)>& edit,
              JPUIScope scope = JP_SCOPE_APPLICATION)
    {
        Run(
            MakeMainWindow, jobs,
            [&](Driver& window) {
                edit(*MixedMediaEditor::Of(Session()));
                window.Press("OK");
            },
            scope);
    }

    void Open(MixedMediaEditor& editor, const EntryTask& task, const Use& use)
    {
        dialogs.Expect([&](wxDialog& dialog) {
            Driver driver(&dialog);
            use(driver);
        });
        editor.RunDialog(nullptr, task);
    }

    /// All that the host reads.
    Strings GetJob(int job = 0) const
    {
        Strings lines;
        for (const KeyValue& setting : sample.GetOutgoing(job))
            lines.push_back(setting.key + L"=" + setting.value);
        return lines;
    }
};
}  // namespace ui_test
