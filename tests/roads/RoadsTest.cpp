// What people do with the jobs of a print server, from the server into the model and back.
#include "ServerModel.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"

#include <cstdlib>
#include <filesystem>
#include <gmock/gmock.h>

namespace
{
/// The servers keep what is written to them in a folder of the test.
class Roads : public testing::Test
{
protected:
    Roads()
    {
        std::string pattern = (std::filesystem::temp_directory_path() / "roads-XXXXXX").string();
        m_work = mkdtemp(pattern.data());
        setenv("VROK_WORK", m_work.c_str(), 1);
    }
    ~Roads() override { std::filesystem::remove_all(m_work); }

private:
    std::string m_work;
};

std::string Value(const KeyValues& settings, const String& key)
{
    return StrUtl::GetValue(settings, key).utf8_string();
}

/// One line for each setting, so that a failure shows the difference.
std::string Text(const KeyValues& settings)
{
    std::string text;
    for (const KeyValue& setting : settings)
        text += (setting.key + " = " + setting.value + "\n").utf8_string();
    return text;
}

struct Printer {
    const char* server;
    int device;
    CTRL_SCOPE scope;
    const char* locale;
};
constexpr Printer kPrinters[] = {
    {"sample",          0, SCOPE_APPLICATION, "en"},
    {"sample",          0, SCOPE_DRIVER,      "de"},
    {"sample",          1, SCOPE_APPLICATION, "de"},
    {"sample",          1, SCOPE_DRIVER,      "en"},
    {"sample-families", 0, SCOPE_APPLICATION, "de"},
    {"sample-families", 0, SCOPE_DRIVER,      "en"},
};
}  // namespace

TEST_F(Roads, JobsThatNobodyChangesStayAsTheyAre)
{
    for (const auto& [server, device, scope, locale] : kPrinters) {
        SCOPED_TRACE(testing::Message() << server << ", device " << device << ", scope " << scope);
        ServerModel printer(server, device, scope, locale);
        for (const char* id : {"101", "102", "103", "104"}) {
            printer.OpenJobs({id});
            const std::string before = Text(printer.GetJob(0, false));
            printer.SaveJobs();
            printer.OpenJobs({id});
            EXPECT_EQ(before, Text(printer.GetJob(0, false))) << id;
        }
    }
}

TEST_F(Roads, TheServersOptionsAreOffered)
{
    struct Option {
        const char* server;
        const char* keyword;
        const char* key;
        const char* name;
    };
    constexpr Option kOptions[] = {
        {"sample",          "*QZPCMID",             "21",            "Coated gloss 170, SRA3"  },
        {"sample-families", "*QZPCMID",             "200",           "Coated gloss 170"        },
        {"sample-families", "*QZSizeName",          "230 x 310 mm",  "230 x 310 mm"            },
        {"sample",          "*PageSize",            "Flyer",         "Flyer 99 x 210 mm"       },
        {"sample",          "*QZOutProfile",        "DEFAULT_MEDIA", "As defined by the medium"},
        {"sample",          "*QZCurveAdjust",       "None",          "None"                    },
        {"sample",          "*QZCurveAdjust",       "contrast.crv",  "High contrast"           },
        {"sample",          "*QZSpotPriority",      "GROUP1",        "Group 1"                 },
        {"sample",          "*QZProcessNColorants", "CMYKOrange",    "CMYK + orange"           },
    };
    std::map<std::string, ServerModel> printers;
    printers.try_emplace("sample", "sample");
    printers.try_emplace("sample-families", "sample-families");
    for (const Option& option : kOptions) {
        String name;
        printers.at(option.server).model->GetControlOptionName(option.keyword, option.key, name);
        EXPECT_EQ(name.utf8_string(), option.name) << option.server << " " << option.keyword;
    }

    const ServerModel german("sample", 0, SCOPE_APPLICATION, "de");
    String name;
    german.model->GetControlOptionName("*QZCurveAdjust", "contrast.crv", name);
    EXPECT_EQ(name.utf8_string(), "Hoher Kontrast");

    const QZControlInfo& model = *printers.at("sample").model;
    EXPECT_TRUE(model.IsPaperCatalogItemInTray("11"));
    EXPECT_FALSE(model.IsPaperCatalogItemInTray("31"));
    EXPECT_FALSE(model.IsControlHidden("*QZMailboxName")) << "the server has mailboxes";
}

TEST_F(Roads, APickedMediumSetsTheJobAndComesBack)
{
    struct Pick {
        const char* server;
        const char* entry;
        const char* sizeName;
        const char* medium;
        const char* pageSize;
        const char* customSize;
    };
    constexpr Pick kPicks[] = {
        {"sample",          "21",  "",             "21", "SRA3",                "False"        },
        {"sample",          "23",  "",             "23", "CustomUserPageSize0", "879.00 652.00"},
        {"sample-families", "200", "SRA3",         "21", "SRA3",                "False"        },
        {"sample-families", "200", "230 x 310 mm", "23", "CustomUserPageSize0", "879.00 652.00"},
    };
    for (const Pick& pick : kPicks) {
        SCOPED_TRACE(testing::Message() << pick.server << " " << pick.entry << " " << pick.sizeName);
        ServerModel printer(pick.server);
        printer.OpenJobs({"101"});
        ASSERT_EQ(printer.PickMedium(pick.entry, pick.sizeName), kOk);
        EXPECT_EQ(printer.GetSetting("*QZMediaWeight"), "Heavy");
        printer.SaveJobs();

        const KeyValues stored = printer.server.GetJob("101");
        EXPECT_EQ(Value(stored, "QZPCMID"), pick.medium);
        EXPECT_EQ(Value(stored, "QZUserPageSize"), pick.pageSize);
        EXPECT_EQ(Value(stored, "CustomUserPageSize"), pick.customSize);

        printer.OpenJobs({"101"});
        EXPECT_EQ(printer.GetSetting("*QZPCMID"), pick.entry);
        EXPECT_EQ(printer.GetSetting("*QZMediaWeight"), "Heavy");
    }
}

TEST_F(Roads, MixedMediaIsAddedAndRemoved)
{
    struct Medium {
        const char* server;
        KeyValues properties;
    };
    const Medium kMedia[] = {
        {"sample",          {{"*PageSize", "A4"}, {"*QZPCMID", "22"}}                        },
        {"sample-families", {{"*PageSize", "A4"}, {"*QZPCMID", "200"}, {"*QZSizeName", "A4"}}},
    };
    for (const Medium& medium : kMedia) {
        SCOPED_TRACE(medium.server);
        ServerModel printer(medium.server);
        printer.OpenJobs({"102"});
        QZMixedMediaInfo& mixedMedia = *printer.model->GetMixedMediaInfo();
        ASSERT_EQ(mixedMedia.AddSetting(MM_PAGE_RANGE, medium.properties, "30-33", false, 0), kOk);
        printer.SaveJobs();
        EXPECT_THAT(Text(printer.server.GetJob("102")),
                    testing::ContainsRegex("RangeProp3_[0-9] = QZPCMID:22"));

        printer.OpenJobs({"102"});
        const QZMMSetting& added = mixedMedia.m_settings->GetSettingData(-1)->m_entries.back();
        EXPECT_EQ(added.m_paperRange.utf8_string(), "30-33");
        for (const KeyValue& property : medium.properties)
            EXPECT_EQ(Value(added.m_properties, property.key), property.value.utf8_string());

        printer.model->ResetMixedMedia(-1, false);
        printer.model->UpdateMixedMediaInUse();
        printer.SaveJobs();
        const std::string stored = Text(printer.server.GetJob("102"));
        EXPECT_THAT(stored, testing::Not(testing::HasSubstr("Range")));
        EXPECT_THAT(stored, testing::HasSubstr("QZStapler = 2Left"));
    }
}

TEST_F(Roads, APresetOfTheServerIsApplied)
{
    ServerModel printer("sample");
    Strings locked;
    const KeyValues preset = printer.server.GetPreset("Staff newsletter", locked);
    EXPECT_EQ(locked, (Strings{"QZStapler", "QZColorMode"}));

    printer.OpenJobs({"101"});
    String changed;
    ASSERT_EQ(printer.model->CreateJobTemplateFromSettings("Staff newsletter", changed, preset, {}, {}, {},
                                                           TMPLT_SERVER),
              kOk);
    ASSERT_EQ(printer.model->ApplyJobTemplate({}, "Staff newsletter", false, TMPLT_SERVER), kOk);
    printer.SaveJobs();
    const KeyValues stored = printer.server.GetJob("101");
    EXPECT_EQ(Value(stored, "QZStapler"), "1UpLeftS");
    EXPECT_EQ(Value(stored, "QZDuplex"), "TopTop");
}

TEST_F(Roads, APresetOfOneJobMakesAnotherLikeIt)
{
    ServerModel printer("sample");
    QZControlInfo& model = *printer.model;
    printer.OpenJobs({"101", "102"});
    const auto select = [&](int job) {
        model.SetJobSelected({job});
        model.LoadSelectedJobs();
    };
    select(1);
    KeyValues settings;
    KeyValues mixedMedia;
    model.GetCurrentJobPropertiesForPreset(settings, mixedMedia, {}, TMPLT_LOCAL, 1);
    ASSERT_EQ(model.CreateJobTemplate("Report", settings, mixedMedia, TMPLT_LOCAL), kOk);
    select(0);
    ASSERT_EQ(model.ApplyJobTemplate({}, "Report", false, TMPLT_LOCAL), kOk);

    // The width of a finished booklet follows the paper.
    KeyValues source = printer.GetJob(1, false);
    KeyValues copy = printer.GetJob(0, false);
    for (KeyValues* job : {&source, &copy})
        StrUtl::DeleteSet(*job, "QZSquareFinishWidth", false);
    EXPECT_EQ(Text(source), Text(copy));
}

TEST_F(Roads, SeveralJobsChangeTogetherOrNotAtAll)
{
    ServerModel printer("sample");
    printer.OpenJobs({"101", "102"});
    EXPECT_EQ(printer.model->SetControlSetting("*QZOutputBin", "Tray1"), kOk);
    EXPECT_NE(printer.model->SetControlSetting("*QZDuplex", "TopBottom"), kOk)
        << "102 is stapled at the left";
    printer.SaveJobs();
    EXPECT_EQ(Value(printer.server.GetJob("101"), "QZDuplex"), "");
    const KeyValues report = printer.server.GetJob("102");
    EXPECT_EQ(Value(report, "QZDuplex"), "TopTop");
    EXPECT_EQ(Value(report, "QZOutputBin"), "Tray1");
}
