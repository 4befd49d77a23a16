// The whole window, walked without knowing what is in it.

#include "Moves.h"
#include "jp/core/Lists.h"
#include "jp/jobproperties/frame/MainWindow.h"
#include "tests/windows/Pages.h"
#include "tests/windows/SessionTest.h"

#include <gmock/gmock.h>

#include <wx/button.h>
#include <wx/dialog.h>

using namespace ui_test;

namespace
{
class EverySetting : public SessionTest
{
protected:
    explicit EverySetting(const std::string& address = "sample") : SessionTest(address)
    {
        setenv("VYX_PLUGIN_DIR", JP_PLUGINS_DIR, 1);
    }
    ~EverySetting() override { unsetenv("VYX_PLUGIN_DIR"); }

    /// Those of this kind of window that are not hidden.
    void NoteDeclaredSettings()
    {
        Strings keys;
        Model().GetModelSettingControls(keys);
        for (const String& key : keys)
            if (!Model().IsControlHidden(key)) m_declared.insert(key);
    }

    /// The keywords of the control that the host has not yet received from it.
    Strings GetMissing(const JPUIBase& control) const
    {
        Strings keys;
        control.GetKeys(keys);
        const auto isDone = [this](const String& key) {
            return !m_declared.count(key) || m_arrived.count(key);
        };
        keys.erase(std::remove_if(keys.begin(), keys.end(), isDone), keys.end());
        return keys;
    }

    std::vector<std::string> GetMissing() const
    {
        std::vector<std::string> keys;
        for (const String& key : m_declared)
            if (!m_arrived.count(key)) keys.push_back(key.utf8_string());
        return keys;
    }

    bool Change(JPUIBase& control, const String& key)
    {
        const std::string before = Setting(key);
        return MoveUntil(control, [&] { return Setting(key) != before; });
    }

    /// True when the host has received a setting that it had not before.
    bool ChangeAndSave(JPUIBase& control)
    {
        const size_t before = m_arrived.size();
        for (const String& key : GetMissing(control))
            if (Change(control, key)) Save(key);
        return m_arrived.size() > before;
    }

    void Save(const String& key)
    {
        String chosen = wxString::FromUTF8(Setting(key));
        Model().ConvertSettingFromUI(key, chosen);
        EXPECT_TRUE(Session().SaveJobs());
        const String sent = key == Key::PageSize ? String(L"QZUserPageSize") : key.Mid(1);
        if (!chosen.empty() && Outgoing(sent) == chosen.utf8_string()) m_arrived.insert(key);
    }

    /// Much is enabled by one choice of another setting only, so the switches go round while that helps.
    void WorkThrough(JPGroupPanel& page)
    {
        const std::vector<JPUIBase*> controls = Driver(&page).All<JPUIBase>();
        const auto lacksAny = [this](const JPUIBase* control) { return !GetMissing(*control).empty(); };
        for (bool helps = true; helps && std::any_of(controls.begin(), controls.end(), lacksAny);) {
            helps = false;
            for (JPUIBase* control : controls) {
                if (lacksAny(control))
                    helps |= ChangeAndSave(*control);
                else if (Driver(control).All<wxTextCtrl>().empty() && m_declared.count(control->GetKey()))
                    Change(*control, control->GetKey());
            }
        }
    }

    void SaveMissing(JPGroupPanel& page)
    {
        for (JPUIBase* control : Driver(&page).All<JPUIBase>())
            if (!GetMissing(*control).empty()) ChangeAndSave(*control);
    }

    /// Each type of booklet, and each way to trim one, has settings of its own.
    void WorkThroughModes(JPGroupPanel& page)
    {
        const Driver layout(&page);
        if (!layout.FindButton("Booklet")) return;
        layout.Press("Gangup");
        SaveMissing(page);
        layout.Press("Booklet");
        for (const char* type : {"Saddle", "Nested Saddle", "1-up Perfect"}) {
            layout.Choose(Key::QZRIPBooklet, type);
            SaveMissing(page);
        }
        for (const char* trim : {"By amount", "By finish size"}) {
            layout.Choose(Key::QZBookTrimType, trim);
            layout.Choose(Key::QZBookAutoSpine, "As entered");
            SaveMissing(page);
            // With it, there are no trims at head and foot.
            layout.Check(Key::QZBookFaceTrimOnly, false);
            SaveMissing(page);
        }
    }

    /// The controls that are still missing, each from these settings.
    void TryMissing(JPGroupPanel& page, const wxString& settings)
    {
        const auto start = [&] {
            for (const wxString& setting : wxSplit(settings, ' '))
                EXPECT_EQ(Model().SetControlSetting(setting.BeforeFirst('='), setting.AfterFirst('=')), kOk)
                    << setting;
            Session().GetMainUI().UpdateUISettings();
        };
        start();
        for (JPUIBase* control : Driver(page.GetControlUI()).All<JPUIBase>()) {
            if (GetMissing(*control).empty()) continue;
            start();
            ChangeAndSave(*control);
        }
    }

    /// So that the list has something to change to.
    void AddWatermark(const Driver& page)
    {
        dialogs.Expect([](wxDialog& editor) {
            TypeText("Draft");
            Driver(&editor).Press("OK");
        });
        page.Press("New");
        page.Choose(Key::QZ_WATERMARK, page.Entries(Key::QZ_WATERMARK).at(0));
    }

    void ForEachPageOf(JPUIScope scope, const std::function<void(JPGroupPanel&)>& visit,
                       const std::string& job = "101")
    {
        const auto use = [&](Driver&) {
            NoteDeclaredSettings();
            ForEachPage(Slot(), [&](JPGroupPanel& page) {
                EXPECT_EQ(Driver(&page).LayoutFaults(), "");
                visit(page);
            });
        };
        Run(MakeMainWindow, {job}, use, scope);
    }

private:
    std::set<String> m_declared;
    std::set<String> m_arrived;
};

class EveryInkOfTheStudio : public EverySetting
{
protected:
    EveryInkOfTheStudio() : EverySetting("sample-studio") {}
};
}  // namespace

TEST_F(EverySetting, ReachesTheHost)
{
    // A conflict's way out is accepted; an entry that asks for more is not what is looked for.
    dialogs.AllowAny([](wxDialog& dialog) {
        const wxWindow* ok = Driver(&dialog).FindButton("OK");
        Driver(&dialog).Press(dialog.GetTitle() == "Conflict" && ok && ok->IsEnabled() ? "OK" : "Cancel");
    });
    // Workflows come from a server.
    sample.Patch("jobs.json", R"({"101": {"attributes": {"QZIP": "flow"}}})");
    ForEachPageOf(JP_SCOPE_APPLICATION, [&](JPGroupPanel& page) { WorkThrough(page); });
    ForEachPageOf(JP_SCOPE_APPLICATION, [&](JPGroupPanel& page) { WorkThroughModes(page); });

    // With no document at hand it also has the mappings, which a PDF job has not.
    ForEachPageOf(JP_SCOPE_VIRTUAL_PRINTER, [&](JPGroupPanel& page) { WorkThrough(page); });
    ForEachPageOf(JP_SCOPE_DRIVER, [&](JPGroupPanel& page) {
        if (Driver(&page).Has(Key::QZ_WATERMARK)) AddWatermark(Driver(&page));
        WorkThrough(page);
    });

    // What needs two or more choices at once.
    for (const char* settings :
         {"*QZImageFlag=True *QZImageAlign=False *QZDuplex=TopTop *QZDestination=Mailbox",
          "*QZDisplayJobTracking=True *QZAccountSetting=AlwaysEnter *QZRIPBooklet=WrapCoverBookL",
          "*QZBannerPage=True *QZBannerSource=Document *QZPrintCover=AfterJob *QZSlipsheet=True "
          "*QZSlipSheetBoundary=WithinJob",
          "*QZFold=SpineHalfFold *QZCrease=Perfect", "*QZFold=CollateHalfFold",
          "*QZColorMode=CMYKPLUS *QZProcessNColorants=CMYKOrange *QZFold=HalfZFold *QZPunchEdge=Left",
          "*QZClearCoat=NonWhiteArea *QZColorant1Enable=True *QZColorant1Area=NonWhiteArea "
          "*QZColorant2Enable=True *QZColorant2Area=NonWhiteArea",
          "*QZClearCoat=UseTessel *QZClearCoatTessel=None *QZColorant1Enable=True "
          "*QZColorant1Area=FullPrintArea "
          "*QZColorant2Enable=True *QZColorant2Area=FullPrintArea"})
        ForEachPageOf(JP_SCOPE_APPLICATION, [&](JPGroupPanel& page) { TryMissing(page, settings); });

    ForEachPageOf(JP_SCOPE_DRIVER, [&](JPGroupPanel& page) {
        TryMissing(page, "*QZDestination=SecuredPrint *JPUserAuthWindows=False");
    });

    // What follows from the finished height, or needs it.
    ForEachPageOf(JP_SCOPE_APPLICATION, [&](JPGroupPanel& page) {
        const Driver trims(&page);
        if (!trims.Has(Key::QZTrimmerCrossProcess)) return;
        trims.Check(Key::QZTrimmerCrossProcess);
        trims.Type(Key::QZ3WayFinishWidth, "11.5");
        for (const wchar_t* key : {Key::QZTrimTop, Key::QZTrimBottom})
            Save(key);
        if (JPUIBase* shift = trims.Find(Key::QZ3WayTrimAdjustment); Change(*shift, shift->GetKey()))
            Save(shift->GetKey());
    });

    // The template needs the imposition plug-in, which only a host loads (panels/ImpositionTest.cpp). Trim
    // angles and the tray of the cover are in dialogs (booklet/pages, booklet/papers). The others have no
    // control: the type of a booklet decides about its cover, the binder about the mode of its trimmer, the
    // workflow page keeps a record of the user's choice, and some inks and gray ink are those of other
    // printers.
    EXPECT_THAT(GetMissing(),
                testing::ElementsAre("*QZBookCoverEnabled", "*QZBookCoverTray", "*QZBookFaceTrimAngle",
                                     "*QZBookFootTrimAngle", "*QZBookHeadTrimAngle", "*QZColorant1Optimised",
                                     "*QZColorant1PrintOrder", "*QZColorant2PrintOrder", "*QZImposeTemplate",
                                     "*QZPBTrimMode", "*QZRLJobAction", "*QZRLNewJobID", "*QZRelaypathJobId",
                                     "*QZUseGrayInk", "*QZWorkflowFolder"));
}

TEST_F(EveryInkOfTheStudio, ReachesTheHost)
{
    const std::pair<const char*, const char*> jobs[] = {
        {"202", "*QZColorant1Area=NonWhiteArea *QZColorant_NoTonerLimit=True *QZColorant2Area=FullPrintArea"},
        {"203", "*QZColorant1Area=NonWhiteArea *QZColorant_NoTonerLimit=True *QZColorant2Area=NonWhiteArea"},
        {"204", "*QZColorant1Area=NonWhiteArea"},
        {"205", "*QZColorant1Enable=True *QZColorant2Enable=True"},
    };
    for (const auto& [job, settings] : jobs) {
        const auto visit = [&, settings = settings](JPGroupPanel& page) {
            if (page.GetGroup().key == Key::FPColorant) TryMissing(page, settings);
        };
        ForEachPageOf(JP_SCOPE_APPLICATION, visit, job);
    }
    std::vector<std::string> missing = GetMissing();
    EraseIf(missing, [](const std::string& key) { return key.find("Colorant") == std::string::npos; });
    // Only white ink has passes there, and station 2 of the other printer is empty.
    EXPECT_THAT(missing, testing::ElementsAre("*QZColorant1Pass", "*QZColorant2PrintOrder"));
}
