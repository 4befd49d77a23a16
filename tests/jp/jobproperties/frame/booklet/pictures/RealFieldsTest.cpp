// The trim picture around the fields of a page.
#include "jp/jobproperties/frame/booklet/pictures/JPUIBMTrim.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/jobproperties/ui/controls/numbers/JPUIMargin.h"
#include "tests/windows/SessionTest.h"

using namespace ui_test;

namespace
{
// Puts the number fields and the check box of a real page into the trim picture and looks for
// layout faults. The controls are created with the picture as parent but are added to the
// container, and SetUIs gets them as one list, with the check box last.
TEST_F(ControlsTest, TheTrimPictureMakesRoomForItsFieldsInEveryUnit)
{
    Open({"101"});
    Model().SetControlSetting(Key::QZRIPBooklet, L"WrapCoverBookL");
    auto picture = new JPUIBMTrim(&Container(), true);
    std::vector<JPUIMargin*> lengths;
    for (const wchar_t* key : {Key::QZBookFinishHeight, Key::QZBookFinishWidth, Key::QZBookFaceTrimValue,
                               Key::QZBookHeadTrimValue, Key::QZBookFootTrimValue})
        lengths.push_back(Container().Add(
            new JPUIMargin(Slot(), picture, key, UIFlag::NoLabel | UIFlag::NoUnitChoice, false)));
    std::vector<wxWindow*> fields(lengths.begin(), lengths.end());
    fields.push_back(
        Container().Add(new JPUICheckBox(Slot(), picture, Key::QZBookTrimShift, {}, UIFlag::NoLabel)));
    picture->SetUIs(fields);
    Container().GetSizer()->Add(picture);
    const Driver window = Show();

    for (const wchar_t* unit : {L"Inch", L"MM"}) {
        for (JPUIMargin* length : lengths)
            length->ResetUnit(unit);
        // A change of unit can change the width a field needs, so the window is fitted anew before
        // the faults are collected.
        Window()->Fit();
        EXPECT_EQ(window.LayoutFaults(), "");
        SaveScreenshot(Window(), wxString("booklet-fields-") + unit);
    }
}
}  // namespace
