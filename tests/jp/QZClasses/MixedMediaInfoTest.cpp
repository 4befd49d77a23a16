/*
 * Tests what an insertion of mixed media may use in a job: which features the printer's
 * description turns on, which sizes and media are offered, and which sizes count as tabs. The
 * tests load a model from an altered description or use the one in MixedMediaJobs, change its
 * settings or constraints, and then ask its mixed media info. Join turns a list of keys into one
 * text, so a comparison covers their order as well.
 */
#include "MixedMediaModel.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZOptionControl.h"

#include <gtest/gtest.h>
#include <random>

namespace
{
std::string Join(const Strings& texts)
{
    std::string joined;
    for (const String& text : texts)
        joined += (joined.empty() ? "" : " ") + text.utf8_string();
    return joined;
}
}  // namespace

TEST(MixedMediaInfo, TheDescriptionSwitchesFeaturesOn)
{
    const auto load = [](const char* text, const char* replacement) {
        String description(kMixedMediaPrinter);
        // A text that the description no longer has fails here; otherwise the model would load
        // unchanged and the test would prove nothing.
        EXPECT_GT(description.Replace(String(text).wc_str(), String(replacement).wc_str(), true), 0u);
        return LoadModel(description.utf8_string().c_str());
    };
    auto model = load("Tabs: Dovrik", "Tabs: driver");
    EXPECT_FALSE(model->GetMixedMediaInfo()->m_tabs);
    EXPECT_TRUE(model->GetMixedMediaInfo()->m_coverPages);
    Strings keys;
    // With tabs switched off the call itself fails, while the cover pages above stay on.
    EXPECT_EQ(model->GetMixedMediaInfo()->GetProperties(MM_TAB_INSERT, keys), kFailed);

    model = load("QZMixedMedia: Dovrik", "QZMixedMedia: driver");
    EXPECT_EQ(model->GetMixedMediaInfo(), nullptr);

    // The control of the feature is made where the description lacks it.
    model = load("*QZMMInUse", "*QZOther");
    String value;
    EXPECT_EQ(model->GetControlDefaultSetting(Key::QZMMInUse, value), kOk);
    EXPECT_EQ(value, L"False");
    EXPECT_TRUE(model->IsControlInternal(Key::QZMMTabIndent));
    model->GetControlDefaultSetting(Key::QZMMTabIndent, value);
    EXPECT_EQ(value, L"36");
}

TEST(MixedMediaInfo, OffersWhatTheJobAllows)
{
    MixedMediaJobs jobs(2);
    const auto offered = [&](const wchar_t* keyword, const wchar_t* type) {
        Strings names;
        Strings keys;
        EXPECT_EQ(jobs.info.GetConstraintFreeControlOptionNames(keyword, names, keys,
                                                                jobs.info.GetInsertionOption(type), false),
                  kOk);
        // The two lists run side by side, a name for each key.
        EXPECT_EQ(names.size(), keys.size());
        return Join(keys);
    };
    // "Heavy" never goes with mixed media; A3, A4 and Letter are no tabs.
    EXPECT_EQ(offered(Key::QZMediaType, L""), "-1 Plain Tabstock");
    EXPECT_EQ(offered(Key::PageSize, L"Blank"), "-1 Letter A4 A3 A5 LetterTab 9x11");
    EXPECT_EQ(offered(Key::PageSize, L"Tab"), "A5 LetterTab 9x11");
    EXPECT_EQ(offered(Key::QZPCMID, L""), "-1");

    // Duplexing of this kind rules out the tab stock, so the same question as above loses one
    // answer.
    jobs.model->SetControlSetting(Key::QZDuplex, L"TopTop");
    EXPECT_EQ(offered(Key::QZMediaType, L""), "-1 Plain");

    // Jobs with different sizes can each keep their own.
    jobs.model->SetJobSelected({0, 1});
    // An unknown setting stands for jobs that differ. It adds "-1" to the three sizes that were
    // offered for tabs above.
    jobs.model->FindSettingControl(Key::PageSize)->m_setting = GetUnknownSetting();
    EXPECT_EQ(offered(Key::PageSize, L"Tab"), "-1 A5 LetterTab 9x11");

    Strings names;
    Strings keys;
    EXPECT_EQ(jobs.info.GetConstraintFreeControlOptionNames(L"*Nothing", names, keys, nullptr, false),
              kFailed);
}

// Options are tested in one go; asking each of them must give the same.
TEST(MixedMediaInfo, AgreesWithEachOption)
{
    // A fixed seed, so that a round that fails comes again in the next run.
    std::mt19937 random(7);
    // Gives 0 to most - 1, so `most` has to be at least 1.
    const auto up = [&](size_t most) { return std::uniform_int_distribution<size_t>(0, most - 1)(random); };
    for (int round = 0; round < 40; ++round) {
        MixedMediaJobs jobs(0);
        QZControlInfo& model = *jobs.model;
        const wchar_t* const keywords[] = {Key::PageSize, Key::QZMediaType, Key::QZMMInsType, Key::QZMMInUse,
                                           Key::QZDuplex};
        const auto anyPair = [&] {
            const QZOptionControl* control = model.FindOptionControl(keywords[up(std::size(keywords))]);
            // One more than there are options: with 3 options the draw is 0 to 3, and 3 makes a
            // pair with an empty key.
            const size_t option = up(control->GetOptions().size() + 1);
            // Without an option the whole control is meant.
            return KeyValue(control->m_keyword, option == control->GetOptions().size()
                                                    ? String()
                                                    : control->GetOptions()[option]->m_key);
        };
        // Eight random rules come on top of those of the description; each round has a model of
        // its own, so they do not pile up.
        for (int i = 0; i < 8; ++i)
            model.AddConstraint(anyPair(), anyPair(), false, false);

        const QZOption* inUse = model.FindOptionControl(Key::QZMMInUse)->GetOptionByOptionKeyword(L"True");
        for (const wchar_t* keyword : {Key::PageSize, Key::QZMediaType, Key::QZDuplex}) {
            for (const wchar_t* type : {L"None", L"Blank", L"Tab"}) {
                QZOption* kind = jobs.info.GetInsertionOption(type);
                // The slow answer to compare with: an option stays if neither the switched-on
                // feature, nor the kind of insertion, nor the test without a given option rules it
                // out.
                Strings expected;
                for (const QZOption* option : model.FindOptionControl(keyword)->GetOptions())
                    if (!option->IsOptionConstrainedByOption(inUse, nullptr) &&
                        !option->IsOptionConstrainedByOption(kind, nullptr) &&
                        !option->IsOptionConstrained(nullptr, nullptr, nullptr))
                        expected.push_back(option->m_key);
                Strings names;
                Strings keys;
                jobs.info.GetConstraintFreeControlOptionNames(keyword, names, keys, kind, false);
                // The loop above collects options of the control, and "-1" is an extra entry that
                // it does not expect.
                StrUtl::DeleteKey(keys, L"-1");
                EXPECT_EQ(Join(keys), Join(expected)) << "round " << round << ", " << String(type);
            }
        }
    }
}

TEST(MixedMediaInfo, KnowsTabSizes)
{
    // The description rules some sizes out, from either side; so the others are for tabs.
    MixedMediaJobs jobs(0);
    // A5 counts although its name says nothing of tabs, since no rule excludes it; A4 has one that
    // does.
    const std::pair<const wchar_t*, bool> sizes[] = {
        {L"9x11",                 true },
        {L"A4TabThreeEightsInch", true },
        {L"LetterTab",            true },
        {L"Letter",               false},
        {L"A4",                   false},
        {L"A3",                   false},
        {L"A5",                   true },
    };
    for (const auto& [size, isTab] : sizes)
        EXPECT_EQ(jobs.info.IsTabPageSize({Key::PageSize, size}), isTab) << String(size);
    EXPECT_EQ(jobs.info.GetDefaultTabMedia(), L"Tabstock");
}
