// The list of controls, and scrolling.
#include "TestControls.h"
#include "jp/jobproperties/ui/framework/UIScroll.h"

using Containers = ControlsTest;

// Both controls carry the same keyword, so the second argument of the lookup counts the matches
// from zero: 1 gives the second control and 2 finds nothing. Once the first is destroyed, the
// plain lookup has to give the survivor, so a destroyed control must leave the list before anyone
// can reach it.
TEST_F(Containers, FindControlsByKeywordAndIdUntilTheyAreDestroyed)
{
    Open({"101"});
    auto* first = Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    auto* second = Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    wxButton* button = second->AddButton(L"Browse", true, true);
    EXPECT_EQ(Container().GetUIBaseFromKeyword(Key::QZDuplex, 1), second);
    EXPECT_EQ(Container().GetUIBaseFromKeyword(Key::QZDuplex, 2), nullptr);
    // A button added to a control belongs to it, so the button's own id leads back to the control.
    EXPECT_EQ(Container().GetUIBaseFromUIId(button->GetId()), second);
    EXPECT_EQ(Container().GetUIBaseFromUIId(wxID_ANY), nullptr);
    // With the second control disabled, GetLastUI(true) has to pass over it, although it was added
    // last.
    second->EnableUI(false);
    EXPECT_EQ(Container().GetLastUI(true), first);

    first->Destroy();
    EXPECT_EQ(Container().GetUIBaseFromKeyword(Key::QZDuplex), second);
}

TEST_F(Containers, AControlReportsWhatNoWidgetHasReported)
{
    Open({"101"});
    auto* duplex = Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    Show();
    // A selection made by code changes what the control shows and leaves the model as it was. The
    // value is written when SetParentEvent reports the change on the widget's behalf.
    duplex->SetUISelection(kBook);
    EXPECT_EQ(Setting(Key::QZDuplex), "False");
    duplex->SetParentEvent(wxEVT_TEXT);
    EXPECT_EQ(Setting(Key::QZDuplex), "TopTop");
}

TEST_F(Containers, ADisabledControlSaysWhatDisablesIt)
{
    Open({"102"});
    Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    auto* type = Make<JPUIChoice>(Key::QZMediaType, UIFlag::Row);
    Show();
    type->EnableUI(false);
    // A key that no control here has adds nothing, so the count stays 0. Adding the same key twice
    // keeps it at 1.
    EXPECT_EQ(type->AddDisabledKey(L"*NoControl"), 0);
    EXPECT_EQ(type->GetToolTipText(), "");
    EXPECT_EQ(type->AddDisabledKey(Key::QZDuplex), 1);
    EXPECT_EQ(type->AddDisabledKey(Key::QZDuplex), 1);
    // The pattern must match the whole text: the heading, a line break, then the label and shown
    // value of the control that is to blame.
    EXPECT_THAT(type->GetToolTipText().utf8_string(),
                testing::MatchesRegex("This UI is disabled, because of : *\nDuplex: +Book .head to head."));

    // Enabling drops the reasons along with the tool tip, so a later disabling starts with an
    // empty list.
    type->EnableUI(true);
    EXPECT_EQ(type->GetToolTipText(), "");
    EXPECT_THAT(type->GetDisabledKeys(), IsEmpty());

    Make<JPUIChoice>(Key::QZSlipsheet, UIFlag::Row);
    // The test gives this control no disabling key; its tool tip has to name the slip sheets all
    // the same.
    auto* everyNSheets = Make<JPUIChoice>(Key::QZSlipSheetFreq, UIFlag::Row);
    Container().EnableUIs(true);
    EXPECT_THAT(everyNSheets->GetToolTipText().utf8_string(), testing::HasSubstr("Slip sheets: "))
        << "as the description says";
}

TEST_F(Containers, WhatDisablesAControlMayStandInTheOuterOne)
{
    Open({"102"});
    Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    // The inner group does not hold the duplex control. Its label can be found just through the
    // outer container, which is passed as the second argument.
    auto* inner = new Group(Slot(), &Container());
    auto* type = inner->Make<JPUIChoice>(Key::QZMediaType, UIFlag::Row);
    Show();
    type->EnableUI(false);
    type->SetDisabledKeys({Key::QZDuplex});
    EXPECT_THAT(type->GetToolTipText().utf8_string(), testing::HasSubstr("Duplex: "));
}

TEST_F(Containers, TheOuterOneScrollsForWheelAndTabAndMakesRoom)
{
    Open({"101"});
    Container().SetScrollRate(0, UIContainer_X::kScrollStep);
    // Eight rows do not fit into a height of 120, which gives the container something to scroll.
    Container().SetMinSize({300, 120});
    auto* inner = new Group(Slot(), &Container());
    Container().GetSizer()->Add(inner, 0, wxEXPAND);
    std::vector<JPUIChoice*> rows;
    for (int i = 0; i < 8; ++i)
        rows.push_back(inner->Make<JPUIChoice>(Key::QZDuplex));
    inner->SetUISettings();
    Show();
    // Screen coordinates are compared because the rows are children of the inner group, not of the
    // container that scrolls.
    const auto inSight = [this](wxWindow* row) {
        return Container().GetScreenRect().Contains(row->GetScreenRect());
    };
    EXPECT_EQ(inner->GetControlContainer(), &Container());

    // The wheel turns over a choice control. It has to move the container and must not step the
    // choice to another value.
    Wheel(rows[0]->GetUIHandle(), 2);
    EXPECT_TRUE(WaitFor([&] { return Container().GetViewStart().y > 0; }));
    EXPECT_EQ(Setting(Key::QZDuplex), "False");

    // The last row comes first and then the first row, so MakeVisible is tried both downwards and
    // upwards.
    for (JPUIChoice* row : {rows[7], rows[0]}) {
        UIBase_X::MakeVisible(&Container(), row);
        Settle();
        EXPECT_TRUE(inSight(row));
    }

    Focus(rows[0]->GetUIHandle());
    for (int i = 0; i < 5; ++i)
        PressKey(WXK_TAB);
    EXPECT_TRUE(rows[5]->GetUIHandle()->HasFocus());
    EXPECT_TRUE(inSight(rows[5]->GetUIHandle()));

    // Hiding a row shortens the scrolled area after DynamicLayout, while the container keeps its
    // own height of 120.
    const int height = Container().GetVirtualSize().y;
    rows[7]->Hide();
    inner->DynamicLayout();
    EXPECT_LT(Container().GetVirtualSize().y, height);
    EXPECT_EQ(Container().GetSize().y, 120);
}

using ScrollStrip = WindowTest;

TEST_F(ScrollStrip, MovesAndTellsItsTarget)
{
    auto* strip = Add(new UIScroll(Window(), wxDefaultPosition, {0, 100}, wxVERTICAL));
    auto* target = Add(new wxPanel(Window()));
    std::vector<int> positions;
    target->Bind(wxEVT_SCROLLWIN_THUMBTRACK,
                 [&](wxScrollWinEvent&) { positions.push_back(strip->GetViewStart().y); });
    strip->SetTarget(target);
    // The second size replaces the first: the virtual height becomes 600, not 900.
    strip->SetScrollSize(300);
    strip->SetScrollSize(600);
    ShowWindow();
    EXPECT_EQ(strip->GetVirtualSize().y, 600);

    // Scrolling to 250 gives a view start of 25, so one scroll unit is 10 pixels here. With
    // handling switched off, scrolling to 50 still tells the target, but the strip stays at 25
    // instead of going to 5.
    UIBase_X::Scroll(strip, 250, wxVERTICAL);
    strip->SetHandleScroll(false);
    UIBase_X::Scroll(strip, 50, wxVERTICAL);
    EXPECT_THAT(positions, ElementsAre(25, 25));
}
