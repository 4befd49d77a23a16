// How the dialogs look, and that looking changes nothing.
#include "EntryDialogsTest.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/MMSettingData.h"

using namespace ui_test;

namespace
{
/// Its title bar takes some of the height.
const wxSize kSmallestScreen(1366, 768 - 36);

// The tests run once for each language given at the end, because translated labels need different
// room. Look measures a dialog while it is open, and the test around it compares the job before
// and after.
class EntryLooks : public EntryDialogsTest, public testing::WithParamInterface<wxLanguage>
{
protected:
    // The language number keeps the screenshots of one dialog apart. The checks are not fatal, so
    // the caller still gets to close the dialog when one of them fails.
    void Look(wxDialog& dialog, const wxString& name) const
    {
        Driver driver(&dialog);
        driver.SaveScreenshot(name + "-" + std::to_string(GetParam()));
        EXPECT_EQ(driver.LayoutFaults(), "") << name;
        EXPECT_LE(dialog.GetSize().x, kSmallestScreen.x) << name;
        EXPECT_LE(dialog.GetSize().y, kSmallestScreen.y) << name;
    }
};
}  // namespace

TEST_P(EntryLooks, EveryDialogFitsAndChangesNothing)
{
    if (GetParam() != wxLANGUAGE_ENGLISH_US) UseLanguage(GetParam());
    // Saving without opening a dialog gives the state to compare with, so a difference at the end
    // can come from the dialogs alone.
    Edit({"102"}, [](MixedMediaEditor&) {});
    const Strings former = GetJob();
    Edit({"102"}, [&](MixedMediaEditor& editor) {
        const auto look = [&](const wxString& name) {
            // The name is captured by value because this function returns before the dialog is
            // opened, when a temporary name is already gone.
            dialogs.Expect([this, name](wxDialog& dialog) {
                Look(dialog, name);
                dialog.Close();
            });
        };
        for (const auto& [kind, name] :
             {std::pair(MM_PAGE_RANGE, "range"), std::pair(MM_FRONT_COVER, "covers"),
              std::pair(MM_BLANK_INSERT, "blank"), std::pair(MM_TAB_PAGE_RANGE, "tab page")}) {
            look(name);
            editor.RunDialog(nullptr, kind);
        }
        // Existing entries are opened too, since an edit dialog starts from stored values and
        // could write them back differently.
        for (int index = 0; editor.Data().GetSetting(index); ++index) {
            const enumMMSettingType kind = editor.Data().GetSettingType(index);
            if (kind != MM_FRONT_COVER && kind != MM_PAGE_RANGE) continue;
            look("edit " + std::to_string(kind));
            editor.RunDialog(nullptr, editor.GetEditTask({index}));
        }
        look("slip sheet");
        editor.EditMediaSettings(nullptr, Key::QZSlipSheetPaperCatalog);
        look("pad cover");
        editor.EditPadBackCoverMedia(nullptr);
        look("media");
        editor.OpenGlobalMediaUI(nullptr);
        look("exceptions");
        editor.OpenExceptionUI(nullptr);
    });
    EXPECT_EQ(GetJob(), former);
}

INSTANTIATE_TEST_SUITE_P(Languages, EntryLooks,
                         testing::Values(wxLANGUAGE_ENGLISH_US, wxLANGUAGE_GERMAN, wxLANGUAGE_JAPANESE));
