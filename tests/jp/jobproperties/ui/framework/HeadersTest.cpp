// Panel headers and the button that steps through jobs.
#include "TestControls.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/jobproperties/ui/framework/JPPanelHeader.h"
#include "jp/jobproperties/ui/framework/JPSpinButton.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/widgets/buttons/CNBitmapExpandButton.h"

#include <wx/spinbutt.h>

using Headers = ControlsTest;

TEST_F(Headers, ASubHeaderAsksItsContainerOnceForEachClickOrKey)
{
    // Records each request instead of folding: whether Ctrl was held, and which object the event
    // names as its source.
    struct Folding : Group {
        using Group::Group;
        void OnLButtonUp(wxMouseEvent& event) override
        {
            clicks.push_back(event.ControlDown() ? "all" : "one");
            from = event.GetEventObject();
        }
        std::vector<std::string> clicks;
        wxObject* from = nullptr;
    };
    Open({"101"});
    auto* group = AddContainer(new Folding(Slot(), Window()));
    group->SetMinSize({300, 40});
    JPPanelHeader* header = group->AddSubHeader(L"Fold & trim", true);
    const Driver window = Show();
    auto* arrow = window.All<CNBitmapExpandButton>().at(0);

    // The header's empty part, its label and its arrow are clicked in turn. The space bar then
    // acts on the arrow, which has the focus from the click. Whatever was hit, the event must name
    // the header as its source.
    Click(header, {250, 10});
    Click(window.All<wxStaticText>().at(0), wxDefaultPosition, wxMOD_CONTROL);
    Click(arrow);
    PressKey(WXK_SPACE);
    EXPECT_THAT(group->clicks, ElementsAre("one", "all", "one", "one"));
    EXPECT_EQ(group->from, header);

    group->clicks.clear();
    // A double click has to count as one request, so three of them and one key give four.
    DoubleClick(header, {250, 10});
    DoubleClick(window.All<wxStaticText>().at(0));
    DoubleClick(arrow);
    PressKey(WXK_SPACE);
    EXPECT_THAT(group->clicks, ElementsAre("one", "one", "one", "one"));
    // The recording group leaves the arrow alone, so it is still expanded after eight requests.
    // SetArrowButton is what turns it.
    EXPECT_TRUE(arrow->IsExpanded());
    header->SetArrowButton(false);
    EXPECT_FALSE(arrow->IsExpanded());
}

TEST_F(Headers, WhatIsAddedStandsAtTheRightAndReportsToTheParent)
{
    // The ids run on from 4000, so each button can be told apart by the id in its event.
    enum { kReset = 4000, kCustomize, kHelp };
    Open({"101"});
    const wxBitmap& background = SharedBitmaps::GetCommonBitmap(CommonBitmap::PanelHeader);
    auto* header = Add(new JPPanelHeader(Window(), L"Layout", background, VYXFont_TitleBold(), *wxBLACK));
    header->SetMinSize({520, -1});
    auto* engine = new JPUICheckBox(Slot(), header, Key::QZUseAPPE, UIFlag::NoLabel);
    header->Add_APPE_UI(engine);
    wxButton* reset = header->AddResetButton(kReset, L"R&eset");
    header->AddHelpButton(kHelp);
    // Added after the others but placed in front: it must stand to the left of the check box.
    wxButton* customize = header->PrependButton(kCustomize, L"C&ustomize");
    Add(new JPJobOverviewPanelHeader(Window(), L"Job View", background, VYXFont_TitleBold(), *wxBLACK))
        ->SetMinSize({520, -1});
    Container().SetMinSize({520, 50});
    Container().AddSubHeader(L"Staple", false, SharedBitmaps::GetCommonBitmap(CommonBitmap::MixedMedia));
    Container().AddSubHeader(L"Punch", true);
    std::vector<int> pressed;
    // Bound to the header's parent, so the presses have to travel up from the header to be seen.
    Window()->Bind(wxEVT_BUTTON, [&pressed](wxCommandEvent& event) { pressed.push_back(event.GetId()); });
    const Driver window = Show();
    window.SaveScreenshot("headers");

    EXPECT_EQ(window.LayoutFaults(), "");
    EXPECT_LT(customize->GetPosition().x, engine->GetPosition().x);
    for (const char* label : {"Reset", "Customize", "Help"})
        window.Press(label);
    EXPECT_THAT(pressed, ElementsAre(kReset, kCustomize, kHelp));

    header->EnableResetButton(false);
    EXPECT_FALSE(reset->IsEnabled());
    // The model is set to the opposite of what the box shows, so the test works from either start.
    // UpdateHeaderUIs then has to bring the box in line.
    const bool was = engine->IsChecked();
    Model().SetControlSetting(Key::QZUseAPPE, was ? L"False" : L"True");
    header->UpdateHeaderUIs();
    EXPECT_NE(engine->IsChecked(), was);
}

using JobSpin = WindowTest;

TEST_F(JobSpin, StepsByTheHalfThatIsClickedAndWraps)
{
    auto* spin = Add(new JPSpinButton(Window()));
    spin->SetRange(0, 2);
    // The start value lies above the range and is kept: the first step down gives 2, where a start
    // cut to 2 would give 1.
    spin->SetValue(3);
    std::vector<int> values;
    Window()->Bind(wxEVT_SPIN, [&values](wxSpinEvent& event) { values.push_back(event.GetPosition()); });
    ShowWindow();
    const wxPoint left(4, 10);
    // The first pixel of the right half, worked out after the window is shown so that the size is
    // the laid-out one.
    const wxPoint right(spin->GetSize().x / 2, 10);
    // From 3, two clicks on the left give 2 and 1. Three on the right give 2, then 0 by wrapping
    // past the top, then 1. The click after Disable adds nothing.
    for (const wxPoint& point : {left, left, right, right, right})
        Click(spin, point);
    spin->Disable();
    Click(spin, right);
    EXPECT_THAT(values, ElementsAre(2, 1, 2, 0, 1));
}
