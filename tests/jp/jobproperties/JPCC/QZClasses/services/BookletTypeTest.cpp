#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "tests/jp/core/PrintString.h"
#include "tests/jp/jobproperties/JPCC/QZClasses/ModelFixture.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace
{
std::unique_ptr<QZControlInfo> MakePrinter(const Strings& options)
{
    std::string text = "*PPD-Adobe: \"4.3\"\n*OpenUI *QZRIPBooklet/Booklet: PickOne\n";
    for (const String& option : options)
        text += "*QZRIPBooklet " + option.ToStdString() + "/" + option.ToStdString() + ": \"\"\n";
    return LoadModel((text + "*CloseUI: *QZRIPBooklet\n").c_str());
}
}  // namespace

TEST(BookletType, AnOptionNamesTheKindAndTheEdge)
{
    const struct {
        const wchar_t* option;
        const wchar_t* name;
    } cases[] = {
        {L"TwoUp", L"Saddle, Left Binding"},
        {L"TwoUpTop", L"Saddle, Top Binding"},
        {L"TwoUpRight", L"Saddle, Right Binding"},
        {L"NestSaddleL", L"Nested Saddle, Left Binding"},
        {L"NestSaddleT", L"Nested Saddle, Top Binding"},
        {L"NestSaddleR", L"Nested Saddle, Right Binding"},
        {L"Perfect", L"Perfect, Left Binding"},
        {L"PerfectTop", L"Perfect, Top Binding"},
        {L"PerfectRight", L"Perfect, Right Binding"},
        {L"WrapCoverBookL", L"1-up Perfect, Left Binding"},
        {L"WrapCoverBookT", L"1-up Perfect, Top Binding"},
        {L"WrapCoverBookR", L"1-up Perfect, Right Binding"},
    };
    Strings options;
    for (const auto& row : cases) {
        options.emplace_back(row.option);
        const auto type = BookletType::Find(row.option);
        ASSERT_TRUE(type) << row.option;
        EXPECT_EQ(GetName(*type), row.name);
    }
    const OfferedBooklets offered(*MakePrinter(options));
    for (const String& option : options)
        EXPECT_EQ(offered.GetOption(*BookletType::Find(option)), option);

    for (const wchar_t* option : {L"", L"False", L"Speed", L"Double"})
        EXPECT_FALSE(BookletType::Find(option)) << option;
    EXPECT_FALSE(BookletType::Find(GetUnknownSetting()));
}

TEST(BookletType, AKindThatCannotBeBoundAtTheEdgeGetsItsFirstEdge)
{
    const OfferedBooklets offered(*MakePrinter({L"False", L"TwoUp", L"TwoUpRight", L"WrapCoverBookT"}));
    EXPECT_THAT(offered.GetKinds(), ElementsAre(BookletKind::Saddle, BookletKind::WrapCover));
    EXPECT_THAT(offered.GetEdges(BookletKind::Saddle), ElementsAre(BindingEdge::Left, BindingEdge::Right));
    EXPECT_EQ(offered.GetOption({BookletKind::Saddle, BindingEdge::Top}), "");
    EXPECT_EQ(offered.GetNearestOption({BookletKind::Saddle, BindingEdge::Right}), "TwoUpRight");
    EXPECT_EQ(offered.GetNearestOption({BookletKind::Saddle, BindingEdge::Top}), "TwoUp");
    EXPECT_EQ(offered.GetNearestOption({BookletKind::WrapCover, BindingEdge::Left}), "WrapCoverBookT");
    EXPECT_EQ(offered.GetNearestOption({BookletKind::Perfect, BindingEdge::Left}), "");
}
