// The pictures that can be clicked, and those with fields around them, worked as a person would.
#include "jp/jobproperties/frame/booklet/pictures/BindingCells.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletBand.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletSummary.h"
#include "jp/jobproperties/frame/booklet/pictures/CoverSpreads.h"
#include "jp/jobproperties/frame/booklet/pictures/JPUIBMTrim.h"
#include "jp/jobproperties/frame/booklet/pictures/PositionPictures.h"
#include "jp/jobproperties/ui/widgets/displays/CNStaticBitmap.h"
#include "jp/jobproperties/ui/widgets/fields/CNFloatSpinCtrl.h"
#include "tests/windows/WindowTest.h"

#include <ctime>
#include <gmock/gmock.h>

#include <wx/checkbox.h>
#include <wx/dialog.h>

namespace
{
using testing::ElementsAre;
using testing::IsEmpty;
using namespace ui_test;

// Drives the clickable pictures and the pictures that carry fields with mouse and key events in a
// test window. Middle turns a part's accessible rectangle into a click point, so the tests hit
// what the widget says it drew instead of fixed pixels. The clickable pictures report a choice
// through a callback, and the test or its fixture calls Show to change what they display. The
// others get their controls through SetUIs, after which focus, rectangles and sizes are read. A
// change of layout has to be carried out before rectangles are read again.
wxPoint Middle(const DrawnParts& parts, int part)
{
    const wxRect rect = parts.GetAccessibleItem(part, 0).rect;
    return rect.GetPosition() + rect.GetSize() / 2;
}

constexpr BindingEdge kLeft = BindingEdge::Left, kTop = BindingEdge::Top, kRight = BindingEdge::Right;

class BindingCellsTest : public WindowTest
{
protected:
    BindingCellsTest()
    {
        cells = Add(new BindingCells(Window(), [this](BindingEdge edge) {
            chosen.push_back(edge);
            // The cells show a new edge only once Show passes it back; with accepts off, the
            // choice is recorded and the old edge stays.
            if (accepts) Show(edge);
        }));
        Show(kLeft);
        ShowWindow();
    }

    // Reads offered at the time of the call, so a test that changes the list calls this again.
    void Show(BindingEdge edge) { cells->Show({BookletKind::Perfect, false, edge, offered}); }

    std::vector<BindingEdge> offered{kLeft, kTop, kRight};
    bool accepts = true;
    BindingCells* cells;
    std::vector<BindingEdge> chosen;
};

TEST_F(BindingCellsTest, AClickChoosesAnotherEdgeOnce)
{
    Click(cells, Middle(*cells, 1));
    Click(cells, Middle(*cells, 1));
    // Still in the column of the first cell but two pixels above the widget's lower rim, where a
    // click must not choose Left.
    Click(cells, {Middle(*cells, 0).x, cells->GetClientSize().y - 2});
    EXPECT_THAT(chosen, ElementsAre(kTop));
}

TEST_F(BindingCellsTest, ArrowKeysPassWhatIsNotOffered)
{
    offered = {kLeft, kRight};
    Show(kLeft);
    Focus(cells);
    Click(cells, Middle(*cells, 1));
    EXPECT_THAT(chosen, IsEmpty());
    // Top is skipped, so the first press reaches Right. The second finds nothing further and must
    // not wrap round, or Left would be reported here already.
    PressKey(WXK_RIGHT);
    PressKey(WXK_RIGHT);
    PressKey(WXK_LEFT);
    EXPECT_THAT(chosen, ElementsAre(kRight, kLeft));
}

TEST_F(BindingCellsTest, ARefusedChoiceChangesNothing)
{
    accepts = false;
    Click(cells, Middle(*cells, 2));
    EXPECT_EQ(cells->GetAccessibleItem(0, 0).states, accessibility::kChecked);
    EXPECT_EQ(cells->GetAccessibleItem(2, 0).states, 0u);
}

using CoverSpreadsTest = WindowTest;

TEST_F(CoverSpreadsTest, FacesAreSwitchedByMouseAndKeyboard)
{
    std::vector<CoverFace> toggled;
    auto spreads = Add(new CoverSpreads(Window(), [&](CoverFace face) { toggled.push_back(face); }));
    CoverLook cover;
    cover.hasSpine = true;
    // The two false entries are for the spine, parts 1 and 4 of the six.
    cover.canSwitch = {true, false, true, true, false, true};
    spreads->Show(cover);
    ShowWindow();

    Click(spreads, Middle(*spreads, 0));
    Click(spreads, Middle(*spreads, 1));
    Click(spreads, Middle(*spreads, 5));
    EXPECT_THAT(toggled, ElementsAre(CoverFace::OutsideBack, CoverFace::InsideBack)) << "the spine is fixed";

    toggled.clear();
    // The last click left part 5 current. The left arrow passes the fixed spine at 4 and reaches
    // 3, the inside front, and the next press goes on to 2 in the outside spread.
    PressKey(WXK_LEFT);
    PressKey(WXK_SPACE);
    PressKey(WXK_LEFT);
    PressKey(WXK_SPACE);
    EXPECT_THAT(toggled, ElementsAre(CoverFace::InsideFront, CoverFace::OutsideFront));

    toggled.clear();
    cover.edge = kTop;
    spreads->Show(cover);
    // A top edge stacks the parts, so the window is fitted and settled before Middle asks for the
    // new rectangles.
    Window()->Fit();
    Settle();
    Click(spreads, Middle(*spreads, 2));
    EXPECT_THAT(toggled, ElementsAre(CoverFace::OutsideFront)) << "it lies below the spine now";
}

class TrimPictureTest : public WindowTest
{
protected:
    TrimPictureTest()
    {
        picture = Add(new JPUIBMTrim(Window(), true));
        // The order must follow TrimField, since Spin goes by position: five lengths, then the
        // check box.
        for (int field = 0; field < 5; ++field)
            fields.push_back(new CNFloatSpinCtrl(picture, wxID_ANY, 0, 100000));
        fields.push_back(new wxCheckBox(picture, wxID_ANY, ""));
        picture->SetUIs(fields);
        ShowWindow();
    }

    CNFloatSpinCtrl* Spin(TrimField field)
    {
        // Good for the five lengths only; the sixth field is a wxCheckBox and must not be cast.
        return static_cast<CNFloatSpinCtrl*>(fields[static_cast<size_t>(field)]);
    }
    std::vector<wxRect> ShownAlerts()
    {
        std::vector<wxRect> alerts;
        for (wxWindow* child : picture->GetChildren())
            if (dynamic_cast<CNStaticBitmap*>(child) && child->IsShown()) alerts.push_back(child->GetRect());
        return alerts;
    }

    JPUIBMTrim* picture;
    std::vector<wxWindow*> fields;
};

TEST_F(TrimPictureTest, NothingOverlapsAtAnyEdge)
{
    picture->SetFinishSize("4.00-12.00", "3.00-9.00", true);
    // Each edge differs from the one before, so UpdateBinding reports a change every time. The
    // loop ends on Left, and the repeated Left after it must report none.
    for (const BindingEdge edge : {kTop, kRight, kLeft}) {
        EXPECT_TRUE(picture->UpdateBinding(edge));
        Window()->Fit();
        Settle();
        const wxRect room = picture->GetClientSize();
        const auto& children = picture->GetChildren();
        for (auto one = children.begin(); one != children.end(); ++one) {
            if (!(*one)->IsShown()) continue;
            EXPECT_TRUE(room.Contains((*one)->GetRect())) << static_cast<int>(edge);
            for (auto other = std::next(one); other != children.end(); ++other)
                EXPECT_FALSE((*other)->IsShown() && (*one)->GetRect().Intersects((*other)->GetRect()))
                    << static_cast<int>(edge) << ": " << (*one)->GetName() << ", " << (*other)->GetName();
        }
    }
    EXPECT_FALSE(picture->UpdateBinding(kLeft));
}

TEST_F(TrimPictureTest, AClickOnACutGoesToItsField)
{
    const wxRect face = Spin(TrimField::FaceTrim)->GetRect(), head = Spin(TrimField::HeadTrim)->GetRect();
    // The head's strip lies at the height of its field, the face's one below its own.
    Click(picture, {face.x + 10, head.y + head.height / 2});
    EXPECT_TRUE(Spin(TrimField::HeadTrim)->HasFocus());
    Click(picture, {face.GetRight() - 4, head.GetBottom() + 30});
    EXPECT_TRUE(Spin(TrimField::FaceTrim)->HasFocus());
    // The face field has the focus at this point, so a click on the same cut as before would show
    // if it still led to the disabled field.
    Spin(TrimField::HeadTrim)->Disable();
    Click(picture, {face.x + 10, head.y + head.height / 2});
    EXPECT_FALSE(Spin(TrimField::HeadTrim)->HasFocus());
}

TEST_F(TrimPictureTest, AnAlertTakesTheFocusOnlyWhenItAppears)
{
    Focus(fields[5]);
    picture->SetFinishSize("", "", true);
    EXPECT_TRUE(fields[5]->HasFocus());
    EXPECT_FALSE(picture->HasAlert());

    picture->SetFinishSize("4.00-12.00", "", true);
    EXPECT_TRUE(Spin(TrimField::FinishWidth)->HasFocus());
    EXPECT_EQ(ShownAlerts().size(), 1u);
    Focus(fields[5]);
    // The alert is already up, so a new range must leave the focus where it is.
    picture->SetFinishSize("4.00-11.00", "", true);
    EXPECT_TRUE(fields[5]->HasFocus());

    // The message has to quote the latest range, up to 11.00, and afterwards the focus is back on
    // the field.
    picture->DisplayErrorMessage();
    ASSERT_EQ(dialogs.messages.size(), 1u);
    EXPECT_EQ(dialogs.messages[0].text, "Numeric value must be between 4.00 and 11.00.");
    EXPECT_EQ(dialogs.messages[0].caption, "Error: Finish Height");
    EXPECT_TRUE(Spin(TrimField::FinishWidth)->HasFocus());
}

TEST_F(TrimPictureTest, AnEditIsDrawnWithinAFrame)
{
    Focus(Spin(TrimField::HeadTrim));
    // A starting value of one second, which a quicker edit replaces. Taking the minimum of twenty
    // leaves out edits that were slowed by chance.
    std::clock_t best = CLOCKS_PER_SEC;
    for (int edit = 1; edit <= 20; ++edit) {
        const std::clock_t start = std::clock();  // other processes do not count
        Spin(TrimField::HeadTrim)->SetValue(edit);
        Spin(TrimField::FootTrim)->ChangeValue(100 - edit);
        // Alternating the range makes the alert come and go, so the measured edits include that
        // change too.
        picture->SetFinishSize("", edit % 2 ? "3.00-9.00" : "", false);
        picture->Refresh();
        // Refresh only marks the picture; Update paints it at once, inside the measured time.
        picture->Update();
        best = std::min(best, std::clock() - start);
    }
    EXPECT_LT(best, CLOCKS_PER_SEC * 16 / 1000);
}

using PositionPictureTest = WindowTest;

TEST_F(PositionPictureTest, TabPassesWhatHasNothingToDo)
{
    Add(new BookletBand(Window(), BookletBand::Subtitle, "Band"));
    auto field = Add(new CNFloatSpinCtrl(Window(), wxID_ANY, 0, 100));
    Add(new JPUIBMBodyPos(Window()));
    auto picture = Add(new JPUIBMBodyPos(Window()));
    auto shift = new CNFloatSpinCtrl(picture, wxID_ANY, 0, 100);
    picture->SetUIs({shift});
    ShowWindow();
    // Next in tab order is a picture without fields, which must be passed to reach shift. Behind
    // shift the order wraps round and must pass the band to come back to field.
    Focus(field);
    PressKey(WXK_TAB);
    EXPECT_TRUE(shift->HasFocus());
    PressKey(WXK_TAB);
    EXPECT_TRUE(field->HasFocus());
}

TEST_F(PositionPictureTest, AHiddenFieldGivesUpItsRoom)
{
    auto picture = Add(new JPUIBMCoverPos(Window()));
    auto across = new CNFloatSpinCtrl(picture, wxID_ANY, 0, 100),
         along = new CNFloatSpinCtrl(picture, wxID_ANY, 0, 100);
    picture->SetUIs({across, along});
    ShowWindow();
    const wxSize whole = picture->GetBestSize();
    along->Hide();
    Window()->Layout();
    EXPECT_LT(picture->GetBestSize().x, whole.x);
    // Hiding frees the room but does not take the field out of the picture.
    EXPECT_TRUE(picture->HasUI(along));
}

using SummaryTest = WindowTest;

TEST_F(SummaryTest, ValuesStandInOneColumn)
{
    auto summary = Add(new BookletSummary(Window()));
    summary->SetMinSize({300, 200});
    summary->ShowBlocks(
        {{L"Binding", {{{}, L"Left"}}}, {L"Layout", {{L"Creep", L"Off"}, {L"Increase gutter", L"Off"}}}});
    ShowWindow();
    const int rows = summary->GetAccessibleRowCount();
    const accessibility::Item creep = summary->GetAccessibleItem(rows - 2, 0);
    EXPECT_EQ(creep.text, "Creep: Off");
    // The widths are equal although the labels differ in length, as the values share a column.
    EXPECT_EQ(creep.rect.width, summary->GetAccessibleItem(rows - 1, 0).rect.width);
}
}  // namespace
