// How a control looks: its row, label, picture and tool tips.
#include "TestControls.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"

#include <wx/checkbox.h>
#include <wx/statbmp.h>

namespace
{
// A control made of several parts: a column of radio buttons with a number field beside the second
// one, and a float field in a row below. It gives the layout check nested controls and borders to
// look at.
class Boxed : public JPUIBaseControl
{
public:
    Boxed(long session, wxWindow* parent, const String& keyword)
        : JPUIBaseControl(session, parent, keyword, UIFlag::Icon | UIFlag::NoLabel)
    {
        wxBoxSizer* box = CreateBox();
        auto* copies = new Number(session, this, Key::NumCopies, UIFlag::LabelInLine);
        // The last list runs parallel to the texts: nullptr leaves the first button alone, and the
        // copies field belongs to "Some".
        box->Add(CreateRadioButtons({L"One & all", L"Some"}, UIFlag::RadiosInColumn, 4, {nullptr, copies}), 0,
                 wxALL, 6);
        auto* row = new wxBoxSizer(wxHORIZONTAL);
        CreateFloatSpinControl(0, 1000, row);
        box->Add(row, 0, wxALL, 6);
        AddSizer(box, wxEXPAND | wxALIGN_CENTER);
    }
};

// Runs once for each language, since translated labels differ in length and script and may break
// the columns in one language alone.
class Columns : public ControlsTest, public testing::WithParamInterface<wxLanguage>
{
};

TEST_P(Columns, LineUpInEveryLanguage)
{
    if (GetParam() != wxLANGUAGE_ENGLISH) UseLanguage(GetParam());
    Open({"102"}, JP_SCOPE_VIRTUAL_PRINTER);
    // The places in this list matter: 1, 2 and 5 get extras below, and 0 and 1 are compared in
    // size.
    const std::vector<JPUIBase*> rows = {
        Make<JPUIChoice>(Key::QZStapler, UIFlag::Row),
        Make<JPUIChoice>(Key::QZMediaType, UIFlag::Row),
        Make<Number>(Key::NumCopies, UIFlag::Row),
        Make<Radios>(Key::QZDuplex, UIFlag::Row | UIFlag::RadiosInColumn),
        Make<JPUICheckBox>(Key::QZUserRotate180, UIFlag::CheckRow),
        Make<JPUICheckBox>(Key::QZTrapping, UIFlag::CheckRow),
    };
    // The last argument decides the place: false puts the button to the right of the field, true
    // below it, as the end of the test checks.
    rows[1]->AddButton(L"Beside", true, false);
    rows[2]->AddStaticTextCtl(L"A note below", true, true);
    rows[5]->AddButton(L"Below", true, true);
    // These two are not in rows, as they need not start at the common edge; LayoutFaults() still
    // covers them.
    Make<Boxed>(Key::QZColorMode);
    Make<JPUIBase>(JPUIBase::Arrow::Right);
    const Driver window = Show();
    window.SaveScreenshot("rows-" + wxLocale::GetLanguageCanonicalName(GetParam()));

    EXPECT_EQ(window.LayoutFaults(), "");
    // Fields start to the right of the icon column, even in rows that have no picture.
    const int edge = Container().GetScreenPosition().x + JPUIBase::GetIconColumnWidth();
    for (const JPUIBase* row : rows) {
        EXPECT_EQ(row->GetUIHandle()->GetScreenPosition().x, edge) << row->GetKey();
        // A row without a label window gives null here. Where there is one, it begins at the same
        // edge as its field.
        if (const wxWindow* label = row->GetLabelWindow()) {
            EXPECT_EQ(label->GetScreenPosition().x, edge) << row->GetKey();
        }
    }
    EXPECT_EQ(rows[0]->GetUIHandle()->GetSize(), rows[1]->GetUIHandle()->GetSize());
    EXPECT_EQ(rows[1]->GetButton()->GetLabel(), "Beside...");
    EXPECT_GT(rows[1]->GetButton()->GetPosition().x, rows[1]->GetUIHandle()->GetRect().GetRight());
    EXPECT_GT(rows[5]->GetButton()->GetPosition().y, rows[5]->GetUIHandle()->GetRect().GetBottom());
}

INSTANTIATE_TEST_SUITE_P(, Columns,
                         testing::Values(wxLANGUAGE_ENGLISH, wxLANGUAGE_GERMAN, wxLANGUAGE_JAPANESE));

using Rows = ControlsTest;
}  // namespace

TEST_F(Rows, TheDriverSeesFaultsOfLayout)
{
    Open({"101"});
    auto* duplex = Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    const Driver window = Show();
    // Breaks the layout on purpose: 10 pixels are too narrow for the text, 100 too tall for the
    // row, and the label lies over its own field. Without this, an empty result of LayoutFaults()
    // elsewhere would prove little.
    duplex->GetLabelWindow()->SetSize(wxRect(duplex->GetUIHandle()->GetPosition(), wxSize(10, 100)));
    EXPECT_THAT(window.LayoutFaults().utf8_string(), testing::MatchesRegex("cut.*sticks out.*overlap.*"));
}

TEST_F(Rows, LabelsGetAColonUnlessTheyEndInAMark)
{
    // GetLabelText() removes mnemonics, so "Cut & stack" comes back whole only if the ampersand
    // was escaped when the label was set. A final mark, a blank name or PlainLabel each keep the
    // colon away.
    const struct {
        const wchar_t* name;
        int flags;
        const char* label;
    } cases[] = {
        {L"Cut & stack", UIFlag::None, "Cut & stack:"},
        {L"Really?", UIFlag::None, "Really?"},
        {L"Width:", UIFlag::LabelInLine, "Width:"},
        {L"Plain", UIFlag::PlainLabel, "Plain"},
        {L" ", UIFlag::None, " "},
    };
    Open({"101"});
    for (const auto& row : cases)
        EXPECT_EQ(Make<JPUIBase>(Key::QZDuplex, row.name, row.flags)->GetLabelWindow()->GetLabelText(),
                  row.label);

    auto* choice = Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    auto* box = Make<JPUICheckBox>(Key::QZTrapping, UIFlag::CheckRow);
    choice->SetNewUIName(L"Sides");
    // An empty name changes nothing: the label stays "Sides:". The text of a check box is renamed
    // without a colon.
    choice->SetNewUIName({});
    box->SetNewUIName(L"Trap & fill");
    EXPECT_EQ(choice->GetLabelWindow()->GetLabelText(), "Sides:");
    EXPECT_EQ(static_cast<wxCheckBox*>(box->GetUIHandle())->GetLabelText(), "Trap & fill");
}

TEST_F(Rows, ADropDownOutsideTheColumnsFitsItsTextsWithinLimits)
{
    Open({"101"});
    const auto width = [this](const Strings& names) {
        return Make<JPUIChoice>(Key::QZDuplex, L"", names, UIFlag::None)->GetUIHandle()->GetMinSize().x;
    };
    // No texts give the lower limit of 60, eighty wide letters the upper limit of 180, and
    // ordinary texts something in between.
    EXPECT_EQ(width({}), 60);
    EXPECT_THAT(width({L"A", L"Rather longer"}), testing::AllOf(testing::Gt(60), testing::Lt(180)));
    EXPECT_EQ(width({wxString('W', 80)}), 180);
}

TEST_F(Rows, ThePictureFollowsTheSetting)
{
    Open({"101", "102"});
    auto* duplex = Make<JPUIChoice>(Key::QZDuplex, UIFlag::Row);
    const Driver window = Show();
    const auto shows = [&window](const wxBitmap& bitmap) {
        // IsSameAs() asks whether two bitmaps share their data, not whether they look alike. The
        // test thus relies on the control using the shared picture itself.
        return window.All<wxStaticBitmap>().at(0)->GetBitmap().IsSameAs(bitmap);
    };
    // The two jobs come with different duplex values; choosing one for both brings the picture of
    // that value.
    EXPECT_TRUE(shows(SharedBitmaps::GetNamedBitmap("values_differ")));
    window.Choose(Key::QZDuplex, kBook);
    EXPECT_TRUE(shows(SharedBitmaps::GetFramedBitmap(4007)));
    EXPECT_EQ(window.LayoutFaults(), "");

    // Hiding is final: the later DisplayIcons() must not bring the picture back, and after the new
    // layout the field moves left into the freed column, to x = 0.
    duplex->HideIcon();
    duplex->DisplayIcons();
    Container().DynamicLayout();
    EXPECT_THAT(window.All<wxStaticBitmap>(), IsEmpty());
    EXPECT_EQ(duplex->GetUIHandle()->GetPosition().x, 0);
}

TEST_F(Rows, TipsNameTheValuesAndBreakLongTexts)
{
    Open({"102"});
    Strings names;
    Strings values;
    // Three settings become four lines. Duplex gives one, with the display text in place of the
    // star, and the unknown keyword none. The 120 letters in quotes are 122 characters, broken
    // into 50, 50 and 22, so the last line has 21 letters and the closing quote.
    Make<JPUIBase>()->GetSettingsTips(
        {{Key::QZDuplex, L"*"}, {L"*NoSuchKeyword", L"1"}, {Key::Notes1, wxString('x', 120)}}, names, values);
    ASSERT_EQ(values.size(), 4u);
    EXPECT_THAT(names, ElementsAre("Duplex: ", testing::_, "", ""));
    EXPECT_EQ(values[0], kBook);
    EXPECT_EQ(values[1], '"' + wxString('x', 49));
    EXPECT_EQ(values[3], wxString('x', 21) + '"');
}
