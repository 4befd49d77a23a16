// Booklets and gang-up printing, set up on the Layout page as a person would.

#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletPicture.h"
#include "tests/windows/Pages.h"
#include "tests/windows/SessionTest.h"

#include <wx/dialog.h>
#include <wx/stattext.h>
#include <wx/textctrl.h>

using namespace ui_test;

namespace
{
// Fixture for tests that work the Layout page. Setting is read inside the callback, while the
// window is open, and Outgoing after OnLayout has returned, when OK has saved the job.
class BookletPages : public SessionTest
{
protected:
    /// The window on the Layout page, which is closed with OK.
    void OnLayout(const JobIds& jobs, const std::function<void(Driver&)>& use,
                  JPUIScope scope = JP_SCOPE_APPLICATION)
    {
        // The callback finds the Layout page already open and may move to other pages, but it has
        // to end with values that the final OK accepts.
        const auto work = [&](Driver& window) {
            window.Press("Layout");
            use(window);
            window.Press("OK");
        };
        EXPECT_EQ(Run(MakeMainWindow, jobs, work, scope), JP_RETURN_SAVED);
    }
};
}  // namespace

TEST_F(BookletPages, ASaddleBookletComesBackAfterAnotherMode)
{
    // Shared by both runs below, so the straight way and the detour through "Normal" are held to
    // the same result.
    const auto expectBooklet = [&] {
        EXPECT_EQ(Outgoing("QZRIPBooklet"), "TwoUp");
        EXPECT_EQ(Outgoing("QZBookCoverEnabled"), "True");
        EXPECT_EQ(Outgoing("QZBookletCreep"), "Thick");
        // The 0.25 inches typed into the field are stored as points: 0.25 x 72 = 18.00.
        EXPECT_EQ(Outgoing("QZBookMarginFloatPoints"), "18.00");
        EXPECT_EQ(Outgoing("RangeNum0"), "1");
        EXPECT_EQ(Outgoing("RangeProp0_0"), "ImposeMMCover:True");
        // Asks for anything but "True", so a job without a value passes as well.
        EXPECT_NE(Outgoing("QZMMInUse"), "True");
    };
    OnLayout({"101"}, [&](Driver& window) {
        window.Press("Booklet");
        window.Check(Key::QZBookletCreep);
        window.Choose(Key::QZBookletCreep, "Thick paper");
        window.Type(Key::QZBookMarginFloatPoints, "0.25");
    });
    expectBooklet();

    OnLayout({"101"}, [&](Driver& window) {
        window.Press("Booklet");
        window.Check(Key::QZBookletCreep);
        window.Choose(Key::QZBookletCreep, "Thick paper");
        window.Type(Key::QZBookMarginFloatPoints, "0.25");
        // The detour: the booklet ends, the ordinary settings with the orientation appear, and the
        // second press of "Booklet" must restore creep and margin without their being entered
        // again.
        window.Press("Normal");
        EXPECT_EQ(Setting(Key::QZRIPBooklet), "False");
        EXPECT_TRUE(window.Has(Key::QZOrientation));
        window.Press("Booklet");
        EXPECT_FALSE(window.Has(Key::QZOrientation));
    });
    expectBooklet();
}

TEST_F(BookletPages, ABoundBookIsSetUpAndReset)
{
    // The type takes two choices on the same key, first the kind of book and then the side of its
    // binding; together they give "WrapCoverBookT".
    const auto setUp = [](const Driver& window) {
        window.Press("Booklet");
        window.Choose(Key::QZRIPBooklet, "1-up Perfect");
        window.Choose(Key::QZRIPBooklet, "Top Binding");
        window.Choose(Key::QZBookFrCover, "Both sides");
        window.Choose(Key::QZBookSpineContentType, "Page of the document");
    };
    OnLayout({"101"}, setUp);
    EXPECT_EQ(Outgoing("QZRIPBooklet"), "WrapCoverBookT");
    EXPECT_EQ(Outgoing("QZBookFrCover"), "Both");
    // The test changes the front cover alone, so the back cover must keep its own value.
    EXPECT_EQ(Outgoing("QZBookBkCover"), "Side2");
    EXPECT_EQ(Outgoing("QZBookSpineContentType"), "DocPage");
    // The cover of this bound book has the range -1, where the saddle booklet above has 1.
    EXPECT_EQ(Outgoing("RangeNum0"), "-1");

    OnLayout({"101"}, [&](Driver& window) {
        setUp(window);
        window.Press("Reset");
        EXPECT_EQ(Setting(Key::QZRIPBooklet), "False");
        EXPECT_EQ(Setting(Key::PageSize), "A4");
    });
}

TEST_F(BookletPages, AnotherTypeOffersItsOwnContentOfTheCover)
{
    OnLayout({"101"}, [&](Driver& window) {
        window.Press("Booklet");
        // Kept as a copy, because choosing another type replaces the entries under the same key.
        const Strings ofSaddle = window.Entries(Key::QZBookCoverInType);
        window.Choose(Key::QZRIPBooklet, "1-up Perfect");
        EXPECT_NE(window.Entries(Key::QZBookCoverInType), ofSaddle);
        window.Choose(Key::QZBookCoverInType, "Front & Back Together");
        EXPECT_EQ(Setting(Key::QZBookCoverInType), "SinglePageSpread");
    });
}

TEST_F(BookletPages, WhatAWideWindowMakesLaterStandsInLine)
{
    OnLayout({"101"}, [&](Driver& window) {
        window.Press("Booklet");
        wxWindow* top = wxGetTopLevelParent(JPFrame::Of(Slot()));
        // The window grows before the type changes, so the fields that "1-up Perfect" brings are
        // laid out at the new width. The height stays.
        top->SetSize(1200, top->GetSize().y);
        Settle();
        window.Choose(Key::QZRIPBooklet, "1-up Perfect");
        // Screen coordinates make labels comparable even if they have different parents;
        // GetPosition would be relative to each parent.
        const auto left = [&](const String& key) {
            return window.Find(key)->GetLabelWindow()->GetScreenPosition().x;
        };
        EXPECT_EQ(left(Key::QZBookAutoSpine), left(Key::QZBookScaling));
        EXPECT_EQ(left(Key::QZBookCoverSize), left(Key::QZBookScaling));
    });
}

TEST_F(BookletPages, AGangUpJobOpensWithThePictureOfItsType)
{
    // Patched before opening, so that the picture has to fit the type without anything being
    // chosen first.
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZRIPBooklet": "Double"}}})");
    OnLayout({"101"}, [&](Driver& window) {
        // Copies the pixels, since the image goes away on return. The length is given because the
        // data may contain zero bytes: three bytes per pixel, so 10 x 10 pixels make 300.
        const auto getPicture = [&] {
            const wxImage image = window.All<BookletPicture>().at(0)->GetBitmap().ConvertToImage();
            return std::string(reinterpret_cast<char*>(image.GetData()),
                               3 * image.GetWidth() * image.GetHeight());
        };
        const std::string opened = getPicture();
        window.Choose(Key::QZRIPBooklet, "Gang-up, cut and stack");
        // Compared inside EXPECT_TRUE, which keeps raw pixels out of the message of a failure.
        EXPECT_TRUE(getPicture() != opened);
        window.Choose(Key::QZRIPBooklet, "Gang-up, step and repeat");
        // "Step and repeat" is the entry for the "Double" that the job came with, so the picture
        // must be the first one again.
        EXPECT_TRUE(getPicture() == opened);
        window.Choose(Key::QZDuplex, "Book (head to head)");
        EXPECT_TRUE(getPicture() != opened);
    });
}

TEST_F(BookletPages, NameThePaperThatWasChosenOnAnotherPage)
{
    OnLayout({"101"}, [&](Driver& window) {
        window.Press("Gangup");
        // Goes to the Media page and back for each paper. The card, stored as "31", must be named
        // on the Layout page, and the name must be gone after "None defined".
        for (const char* medium : {"Cover card 250, A4", "None defined"}) {
            window.Press("Media");
            window.Choose(Key::QZPCMID, medium);
            window.Press("Layout");
            EXPECT_EQ(window.ShowsText("Cover card 250, A4"), Setting(Key::QZPCMID) == "31") << medium;
        }
    });
}

TEST_F(BookletPages, ANumberIsOneActHoweverManyKeysItTakes)
{
    const auto getCover = [this] {
        KeyValues media;
        Model().GetJobMixedMediaSettings(0, media);
        return media;
    };
    OnLayout({"106"}, [&](Driver& window) {
        window.Choose(Key::QZBookTrimType, "By finish size");
        // Taken after the trim type was chosen, so that just the effect of typing is measured.
        const KeyValues before = getCover();
        // On its way to 6.85 the field holds 6, which needs another cover. That cover must be
        // given back once the number is complete.
        window.Type(Key::QZBookFinishHeight, "6.85");
        EXPECT_EQ(getCover(), before) << "only 6 inches need another cover";

        // What the user does in between is not taken back.
        window.Choose(Key::QZBookScaling, "Shrink to finish size");
        // Passes through 6 once more. Undoing that step must not undo the scaling chosen in
        // between.
        window.Type(Key::QZBookFinishHeight, "6.8");
        EXPECT_EQ(Setting(Key::QZBookScaling), "ShrinkToFinish");
    });
}

TEST_F(BookletPages, ANumberTypedAsItWasShownChangesNothing)
{
    OnLayout({"106"}, [&](Driver& window) {
        const auto before = Setting(Key::QZBookFootTrimValue);
        // Types the field's own text back. The stored value may be more exact than the text, and
        // must not be rounded to it.
        window.Type(Key::QZBookFootTrimValue,
                    window.Within(Key::QZBookFootTrimValue).All<wxTextCtrl>().at(0)->GetValue());
        EXPECT_EQ(Setting(Key::QZBookFootTrimValue), before) << "the field shows fewer digits";
    });
}

TEST_F(BookletPages, AFinishSizeWithoutPaperKeepsTheFocusWhileItIsTyped)
{
    OnLayout({"106"}, [&](Driver& window) {
        window.Choose(Key::QZBookTrimType, "By finish size");
        for (const wchar_t* key : {Key::QZBookFinishWidth, Key::QZBookFinishHeight}) {
            window.Type(key, "5.939");
            // If the field lost the focus on an impossible size halfway, the remaining digits
            // would be missing here.
            EXPECT_EQ(window.Within(key).All<wxTextCtrl>().at(0)->GetValue(), "5.939") << key;
        }
        // Possible sizes again, as OK refuses a finish size without paper.
        window.Type(Key::QZBookFinishWidth, "10.9");
        window.Type(Key::QZBookFinishHeight, "7.8");
    });
}

TEST_F(BookletPages, TrimsStayWithinWhatTheBinderCuts)
{
    // Reads the whole number at the start of the value; std::stol throws if there is none.
    const auto length = [&](const wchar_t* key) { return std::stol(Setting(key)); };
    OnLayout({"106"}, [&](Driver& window) {
        window.Choose(Key::QZBookTrimType, "By amount");
        window.Check(Key::QZBookTrimShift);
        // With the shift checked, head and foot share a fixed sum: if the head grows by 10, the
        // foot shrinks by 10. The sum is taken after the check box, which may itself move the
        // values.
        const long sum = length(Key::QZBookHeadTrimValue) + length(Key::QZBookFootTrimValue);
        window.Type(Key::QZBookHeadTrimValue, "0.3");
        // Leaves the field, so that the typed number is complete before the foot is read.
        PressKey(WXK_TAB);
        EXPECT_EQ(length(Key::QZBookHeadTrimValue) + length(Key::QZBookFootTrimValue), sum);

        dialogs.Expect([](wxDialog& angles) {
            Driver dialog(&angles);
            dialog.Type(Key::QZBookHeadTrimAngle, "2");
            dialog.Press("OK");
        });
        window.Press("Millimeters");
        window.Press("Trim Angles");

        // Shrinking needs a finish size. Choosing "None" for the trim must therefore set the
        // scaling back and withdraw that entry.
        window.Choose(Key::QZBookScaling, "Shrink to finish size");
        window.Choose(Key::QZBookTrimType, "None");
        EXPECT_EQ(Setting(Key::QZBookScaling), "None");
        EXPECT_EQ(window.Entries(Key::QZBookScaling).size(), 2u) << "there is no finish size";
        // Shown in millimeters because that unit was pressed above.
        EXPECT_EQ(window.Within(Key::QZBookFinishWidth).All<wxTextCtrl>().at(0)->GetValue(), "297.0");
    });
    EXPECT_EQ(Outgoing("QZBookHeadTrimAngle"), "2");
}

TEST_F(BookletPages, AFinishSizeWithoutPaperIsRefused)
{
    OnLayout({"106"}, [&](Driver& window) {
        window.Choose(Key::QZBookTrimType, "By finish size");
        window.Type(Key::QZBookFinishWidth, "5");
        window.Press("OK");
        // Guards the access to the messages below, which would be undefined on an empty list.
        ASSERT_EQ(dialogs.messages.size(), 1u);
        EXPECT_TRUE(dialogs.messages.back().text.Contains("must be between 9.")) << dialogs.messages[0].text;
        window.Press("Millimeters");
        window.Press("OK");
        // The same refusal must now speak in millimeters: a limit of nine point something inches
        // lies between 228.6 and 254, hence the leading 2.
        EXPECT_TRUE(dialogs.messages.back().text.Contains("must be between 2")) << dialogs.messages[1].text;
        window.Press("Inches");
        window.Type(Key::QZBookFinishWidth, "10.9");

        // Here the width across the spine is too large, whatever the other one is.
        window.Type(Key::QZBookFinishHeight, "9");
        window.Type(Key::QZBookFinishWidth, "12");
        window.Press("OK");
        EXPECT_TRUE(dialogs.messages.back().text.Contains("and 8.806")) << dialogs.messages.back().text;
        EXPECT_TRUE(dialogs.messages.back().caption.Contains("Finish Width"));
        // Just below the limit of 8.806 in the message, and stored as 8.8 x 72 = 633.60 points.
        window.Type(Key::QZBookFinishHeight, "8.8");
        window.Press("OK");
    });
    EXPECT_EQ(Outgoing("QZBookFinishHeight"), "633.60");
}

TEST_F(BookletPages, ADriverTakesAPaperOfTheUsersOwn)
{
    OnLayout(
        {"101"},
        [&](Driver& window) {
            window.Press("Booklet");
            dialogs.Expect([&](wxDialog& size) {
                Driver dialog(&size);
                // Sets the unit before the numbers, so the result does not depend on the one the
                // dialog opens with.
                dialog.Press("Inches");
                dialog.Type(Model().GetCustomPageSizeWidthKey(), "10");
                dialog.Type(Model().GetCustomPageSizeHeightKey(), "14");
                dialog.Press("OK");
            });
            window.Choose(Key::QZPrintSize, "Custom Paper Size...");
        },
        JP_SCOPE_DRIVER);
    // The paper key names the attribute that holds the size, width first: 10 x 72 = 720 and 14 x
    // 72 = 1008 points.
    EXPECT_EQ(Outgoing("QZPrintSize"), "CustomPrintSize");
    EXPECT_EQ(Outgoing("CustomPrintSize"), "720.00 1008.00");
}

TEST_F(BookletPages, TheJobStaysAsItIsWhenAConflictIsCancelled)
{
    // The job as it is before the window opens, to be compared with what comes back after sending.
    const KeyValues before = sample.FetchJob("102");
    OnLayout({"102"}, [&](Driver& window) {
        dialogs.Expect([](wxDialog& conflict) { Driver(&conflict).Press("Cancel"); });
        window.Press("Booklet");
        EXPECT_TRUE(window.Has(Key::QZOrientation)) << "the ordinary settings";
    });
    // Stops here on failure, because a job that was not sent would look unchanged and prove
    // nothing.
    ASSERT_TRUE(sample.Send());
    EXPECT_EQ(sample.FetchJob("102"), before);
}
