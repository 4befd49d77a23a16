// The model on the sample server's printers: everything that a real description brings together.
#include "ModelFixture.h"
#include "SourceDir.h"
#include "jp/core/StrUtl.h"

#include <fstream>
#include <nlohmann/json.hpp>
#include <random>
#include <set>

namespace
{
const std::string kSample = JP_SOURCE_DIR "/companion/servers/sample/";
const std::string kDescriptions = kSample + "descriptions/";

// Makes and initializes the model for the same scope. A load error or a warning fails the test but
// does not stop it, so the caller gets a model in either case.
std::unique_ptr<QZControlInfo> LoadSample(const std::string& file, CTRL_SCOPE scope)
{
    auto model = NewModel(scope);
    EXPECT_EQ(model->LoadFile(String(kDescriptions + file)), kOk)
        << model->GetLoadError().GetMessage().utf8_string();
    for (const QZLoadError& warning : model->GetLoadWarnings())
        ADD_FAILURE() << warning.GetMessage().utf8_string();
    model->InitDuplicateControls();
    model->InitControls(scope);
    return model;
}

// Index 0 is the new job only when the model held none before, so call it on a fresh or reset
// model.
void EditOneJob(QZControlInfo& model)
{
    model.CreateJob();
    model.SetJobSelected({0});
    model.LoadSelectedJobs();
}

std::string Text(const KeyValues& settings)
{
    std::string text;
    for (const KeyValue& setting : settings) {
        text += (setting.key + " = " + setting.value + "\n").utf8_string();
    }
    return text;
}
}  // namespace

TEST(SamplePrinters, AreReadWithoutWarning)
{
    for (const char* file :
         {"en/press.ppd", "de/press.ppd", "en/press-pcl.pdd", "de/press-pcl.pdd", "en/office.ppd",
          "de/office.ppd", "ja/press.ppd", "ja/press-pcl.pdd", "ja/office.ppd"}) {
        for (const CTRL_SCOPE scope : {SCOPE_DRIVER, SCOPE_APPLICATION}) {
            SCOPED_TRACE(file);
            Strings controls;
            LoadSample(file, scope)->GetSettingControls(controls, true);
            // A description could load without a warning and still yield next to nothing; the
            // lower limit catches that.
            EXPECT_GT(controls.size(), 50u);
        }
    }
}

// Whatever the user picks is set, or refused with a way out that really leads there, or refused for good.
TEST(SamplePrinters, EverySolutionOfferedLetsTheUserHaveTheSetting)
{
    const auto model = LoadSample("en/press.ppd", SCOPE_APPLICATION);
    Strings keywords;
    model->GetSettingControls(keywords, true);
    // A conflict with an installable option offers no change as a way out, so the hardware is
    // installed before the wishes are tried. The assertion stops the test if one of these names no
    // longer fits the description.
    const KeyValues installed = {
        {"*QZFinisherOpt", "PB300"}, {"*QZPunchOpt", "MultiPunch"}, {"*QZFoldOpt", "True"},
        {"*QZCreaseOpt", "ON"},      {"*QZInserterOpt", "True"},    {"*QZTrayOpt", "FourTrays"},
    };
    for (const KeyValue& option : installed)
        ASSERT_EQ(model->SetControlDefaultSetting(option.key, option.value), kOk);
    // Pairs of control and option for the controls a user can change in a job. Installable ones
    // are left out, since they stay fixed while jobs are edited.
    KeyValues wishes;
    for (const String& keyword : keywords) {
        Strings options;
        model->GetControlOptionKeys(keyword, options);
        for (const String& option : options)
            if (!model->IsInstallableInfoControl(keyword)) wishes.emplace_back(keyword, option);
    }

    // The fixed seed makes this generator give the same numbers in each run, so a failure can be
    // repeated.
    std::mt19937 random(11);
    int solved = 0;
    for (int job = 0; job < 40; ++job) {
        model->Reset();
        EditOneJob(*model);
        for (int i = 0; i < 60; ++i) {
            const KeyValue& wish = wishes[random() % wishes.size()];
            // An accepted wish stays set, so the settings of a job pile up over its 60 wishes and
            // later ones meet more possible opponents.
            if (model->SetControlSetting(wish.key, wish.value) == kOk) continue;

            KeyValues conflict;
            KeyValues changes;
            // No way out is a valid answer here. Only the solutions that are offered get checked.
            if (!model->GetConstraintInfo(conflict, changes)) continue;
            ASSERT_FALSE(conflict.empty()) << Text({wish});
            // The conflict starts with the refused setting itself; its opponents follow.
            EXPECT_EQ(conflict[0], wish) << Text({wish});
            KeyValues settings = {wish};
            // Changes come in pairs, the present setting at an even index and the proposed one
            // after it. From Sides Both, Sides False the loop takes index 1, Sides False.
            for (size_t change = 1; change < changes.size(); change += 2)
                settings.push_back(changes[change]);
            // The wish and its changes go in together. Afterwards none of them may be constrained,
            // neither by another member of the group nor by a setting of the job that the proposal
            // left alone.
            model->SetControlsSettings(settings, false, false);
            for (const KeyValue& setting : settings) {
                bool constrained = false;
                model->IsControlOptionConstrained(setting, constrained);
                EXPECT_FALSE(constrained) << Text({setting}) << "with " << Text(settings);
            }
            ++solved;
        }
    }
    // Without solved conflicts the checks in the loop would never run and the test would pass for
    // nothing.
    EXPECT_GT(solved, 100);
}

// A job with any setting of the printer, and some that it does not know, comes back as it was.
TEST(SamplePrinters, ReturnJobsAsTheyCame)
{
    std::mt19937 random(7);
    for (const CTRL_SCOPE scope : {SCOPE_APPLICATION, SCOPE_DRIVER}) {
        const auto model = LoadSample("en/press.ppd", scope);
        Strings keywords;
        model->GetSettingControls(keywords, false);
        // Controls of the dialogs alone are no settings of a job.
        const auto isInternal = [&](const String& keyword) { return model->IsControlInternal(keyword); };
        keywords.erase(std::remove_if(keywords.begin(), keywords.end(), isInternal), keywords.end());
        for (int job = 0; job < 20; ++job) {
            KeyValues settings;
            for (const String& keyword : keywords) {
                Strings options;
                model->GetControlOptionKeys(keyword, options);
                // The check for an empty list must come first, or the modulo below would divide by
                // zero. About half of the other controls are left out, which varies the
                // combinations.
                if (options.empty() || random() % 2) continue;
                settings.emplace_back(keyword, options[random() % options.size()]);
            }
            // The conversion works in place, so it gets a copy and settings stays untouched for
            // the comparison at the end.
            KeyValues ui = settings;
            KeyValues mixedMedia;
            const WrittenSettings written = model->ConvertJobPropertiesToUI(ui, mixedMedia, false);
            model->CreateJob();
            // One job is created in each pass and the model is not reset, so the loop counter is
            // also the index of the new job. What the conversion returned goes along with the
            // settings.
            model->SetJobProperties(job, ui, mixedMedia, true, written);

            KeyValues back;
            KeyValues backMixedMedia;
            model->GetJobProperties(job, back, backMixedMedia, false, false);
            model->ConvertJobPropertiesFromUI(back, backMixedMedia, job);
            // Only what was put in is compared; further settings in the returned job are accepted.
            for (const KeyValue& setting : settings) {
                EXPECT_EQ(StrUtl::GetValue(back, setting.key).utf8_string(), setting.value.utf8_string())
                    << setting.key.utf8_string() << " of job " << job << " in scope " << scope;
            }
        }
    }
}

// The model adds what the server left to the printer's defaults, and numbers the properties of an entry anew.
TEST(SamplePrinters, LoseNothingOfTheMixedMediaOfJobs)
{
    const auto model = LoadSample("en/press.ppd", SCOPE_APPLICATION);
    // Turns settings into lines that can be compared in any order. A key that begins with
    // RangeProp loses everything from its first underscore on, which drops the changing number;
    // find gives npos without an underscore, and then the whole key stays.
    const auto getItems = [](const KeyValues& jobForm) {
        std::multiset<std::string> items;
        for (const auto& [key, value] : jobForm)
            items.insert(
                (key.substr(0, key.StartsWith("RangeProp") ? key.find(L'_') : String::npos) + " = " + value)
                    .utf8_string());
        return items;
    };
    const auto jobs = nlohmann::json::parse(std::ifstream(kSample + "jobs.json"));
    int job = 0;
    for (const auto& [id, record] : jobs.items()) {
        KeyValues server;
        for (const auto& [name, text] : record["attributes"].items()) {
            const String key(name);
            // Only these keys take part in the comparison; other attributes of the sample job are
            // passed over.
            if (model->IsMixedMediaPropertyKey(key) || key.StartsWith("Chapters") || key == "SubsetFinishing")
                server.emplace_back(key, String::FromUTF8(text.get<std::string>()));
        }
        KeyValues settings;
        KeyValues mixedMedia = server;
        model->m_mediaNames.Read(server);
        const WrittenSettings written = model->ConvertJobPropertiesToUI(settings, mixedMedia, false);
        model->CreateJob();
        model->SetJobProperties(job, settings, mixedMedia, true, written);
        model->SetJobSelected({job});
        model->LoadSelectedJobs();
        // The index moves on within this call, so the next line needs job - 1 to name the same
        // job.
        model->GetJobProperties(job++, settings, mixedMedia, false, false);
        model->ConvertJobPropertiesFromUI(settings, mixedMedia, job - 1);
        StrUtl::AppendSets(settings, mixedMedia, false);  // finishing sets are among them

        const std::multiset<std::string> back = getItems(mixedMedia);
        // The loop runs over what the server sent, so additions by the model are accepted. Each
        // item must come back exactly once: a count of 0 means a loss, 2 a doubled entry.
        for (const std::string& item : getItems(server))
            EXPECT_EQ(back.count(item), 1u) << item << " of job " << id;
    }
}
