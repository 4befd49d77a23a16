#include "jp/jobproperties/frame/MainWindow.h"

#include "jp/jobproperties/frame/window/CBladeTool.h"
#include "tests/windows/SessionTest.h"

using namespace ui_test;

namespace
{
class MainWindow : public SessionTest
{
protected:
    static Strings Groups(const Driver& window)
    {
        const CBladeTool& bar = *window.All<CBladeTool>().at(0);
        Strings names;
        for (int row = 0; row < bar.GetAccessibleRowCount(); ++row)
            names.push_back(bar.GetAccessibleItem(row, 0).text);
        return names;
    }
};
}  // namespace

TEST_F(MainWindow, EveryPageIsLaidOutWell)
{
    Run(MakeMainWindow, {"101"}, [&](Driver& window) {
        for (const String& group : Groups(window)) {
            window.Press(group);
            window.SaveScreenshot("page " + group);
            EXPECT_EQ(window.LayoutFaults(), "") << group;
        }
    });
}
