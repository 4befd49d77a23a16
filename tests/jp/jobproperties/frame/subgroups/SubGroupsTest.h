// Works one feature sub-group of the real main window.
#pragma once

#include "jp/jobproperties/frame/MainWindow.h"
#include "jp/jobproperties/frame/subgroups/JPFeatureControls.h"
#include "jp/jobproperties/ui/framework/JPPanelHeader.h"
#include "tests/windows/SessionTest.h"

namespace ui_test
{
class SubGroupsTest : public SessionTest
{
protected:
    using SessionTest::SessionTest;

    /// Its page, with the sub-group unfolded and at the top.
    JPFeatureControls* Show(Driver& window, const String& subGroup) const
    {
        // The group is selected first, so that its page is there when the sub-groups are searched
        // below.
        Session().GetMainUI().SelectGroupPanel(Session().GetSubgroupGroupName(subGroup));
        JPFeatureControls* area = nullptr;
        for (JPGroupControlBase* page : window.All<JPGroupControlBase>())
            for (JPUIContainer* candidate : page->GetSubGroups())
                if (candidate->GetGroup().key == subGroup) area = dynamic_cast<JPFeatureControls*>(candidate);
        // Null when no page has the sub-group or when it is of another class, as the cast then
        // fails. Callers have to check.
        if (!area) return nullptr;
        // Pressed only when closed, because the same press would fold an open one.
        if (!area->IsOpen()) window.Press(area->GetGroupName());
        Settle();
        auto* page = static_cast<wxScrolledWindow*>(area->GetControlContainer());
        // The position of the header depends on how far the page is scrolled already, so it is
        // converted to one on the whole page. Settling first lets the unfolded layout take its
        // place.
        UIBase_X::Scroll(page, page->CalcUnscrolledPosition(area->GetSubHeader()->GetPosition()).y,
                         wxVERTICAL);
        Settle();
        return area;
    }

    /// Runs `use` on that sub-group alone, and presses OK.
    void Edit(const String& subGroup, const std::function<void(Driver&)>& use, const JobIds& jobs = {"101"},
              JPUIScope scope = JP_SCOPE_APPLICATION)
    {
        const auto edit = [&](Driver& window) {
            JPFeatureControls* area = Show(window, subGroup);
            ASSERT_TRUE(area);
            // This driver sees the sub-group alone; OK lies outside it and needs the window's
            // driver.
            Driver inside(area);
            use(inside);
            window.Press("OK");
        };
        EXPECT_EQ(Run(MakeMainWindow, jobs, edit, scope), JP_RETURN_SAVED);
    }
};
}  // namespace ui_test
