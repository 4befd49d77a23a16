// Books of many sizes are trimmed in many ways, saved and opened again: each length is the one it was.
#include "RulesTest.h"
#include "jp/core/StrFmt.h"
#include "jp/jobproperties/finishing/JobBook.h"

#include <random>

using namespace Key;

namespace
{
struct Lengths {
    const char* address;
    const char* job;
    /// One of each is chosen, in this order.
    std::vector<std::pair<String, Strings>> options;
    /// Some are entered, where they can be.
    Strings lengths;
};

// GoogleTest finds this function by its name and uses it to show the parameter; otherwise it would
// print the bytes of the struct.
void PrintTo(const Lengths& lengths, std::ostream* out)
{
    *out << lengths.address << " " << lengths.job;
}

const Strings kPapers = {"A4", "Letter", "SRA4", "A3", "Tabloid", "13x19", "SRA3"};
const Strings kOfBook = JobBook::GetLengthKeys();
// The entries are tried from top to bottom, so a later one meets the values chosen before it.
// "False" stands twice for QZBookFaceTrimOnly to be drawn in two of three cases.
const std::vector<std::pair<String, Strings>> kWaysToBind = {
    {PageSize, kPapers},
    {QZBookTrimType, {"TrimByValue", "TrimByFinish", "MinTrim"}},
    {QZBookFaceTrimOnly, {"False", "False", "True"}},
    {QZBookTrimShift, {"False", "True"}},
    {QZBookCoverSize, kPapers},
};
const Strings kOfFold = {QZTrimFinishFloatWidth, QZSquareFinishWidth};
const Strings kOfThreeSides = {QZ3WayFinishWidth, QZ3WayTrimAdjustment, QZTrimTop, QZTrimBottom};

// The lists above are copied into these cases. Objects in one file are initialised in the order of
// their definition, so the table has to stay below them.
const Lengths kCases[] = {
    {"sample", "106", kWaysToBind, kOfBook},
    {"sample-printing", "106", kWaysToBind, kOfBook},
    {"sample-families", "106", kWaysToBind, kOfBook},
    {"sample", "101", {{PageSize, kPapers}, {QZTrimmer, {"True"}}}, kOfFold},
    {"sample-studio", "202", {{PageSize, kPapers}, {QZTrimmer, {"True"}}}, kOfFold},
    {"sample", "101", {{PageSize, kPapers}, {QZTrimmerCrossProcess, {"True"}}}, kOfThreeSides},
    {"sample-studio", "201", {{PageSize, kPapers}, {QZTrimmerCrossProcess, {"True"}}}, kOfThreeSides},
};

class SavedLengths : public Rules, public testing::WithParamInterface<Lengths>
{
protected:
    SavedLengths() : Rules(GetParam().address) {}

    void Select(int job) const
    {
        Model().SetJobSelected({job});
        Model().LoadSelectedJobs();
    }
    /// As a window would offer it.
    bool IsOffered(int job, const KeyValue& setting) const
    {
        // For a job that is no book, nothing is found here and the rules alone decide. For a book,
        // the two paper sizes must also suit the body or the cover.
        const auto book = JobBook::Find(Model(), job);
        const bool isCover = setting.key == QZBookCoverSize;
        const bool isPaper = isCover || setting.key == PageSize;
        return GetRules().Allows(setting.key) &&
               (!book || !isPaper ||
                book->Takes(isCover ? PaperKind::Cover : PaperKind::Body, setting.value));
    }
    void ChangeAtRandom(int job, std::mt19937& random) const
    {
        // A value that is not offered is skipped, and the job keeps what it has for that key.
        for (const auto& [key, options] : GetParam().options)
            if (const KeyValue setting(key, options[random() % options.size()]); IsOffered(job, setting))
                Change(setting);
        for (const String& key : GetParam().lengths) {
            const auto range = GetRules().GetRange(key);
            // The least must be below the most, as their difference is the divisor in the next
            // line. The last condition leaves out about half of the lengths that could be entered.
            if (!range || range->least >= range->most || !GetRules().Allows(key) || random() % 2) continue;
            // The upper end is not reached: a range from 10 to 15 gives 10 to 14.
            Change({key, StrFmt::GetTxt(range->least + long(random() % (range->most - range->least)))});
        }
    }
    KeyValues Read(int job) const
    {
        KeyValues lengths;
        for (const String& key : GetParam().lengths)
            lengths.emplace_back(key, Get(job, key));
        return lengths;
    }
};
}  // namespace

TEST_P(SavedLengths, AreThoseOfTheNextSession)
{
    constexpr int kJobs = 30;
    // The same stored job is copied to 30 new ids, 1000 to 1029, so that they differ only in what
    // is chosen for them.
    const std::string job = sample.Get("jobs.json", std::string("/") + GetParam().job).value();
    std::vector<std::string> ids;
    for (int i = 0; i < kJobs; ++i) {
        ids.push_back(std::to_string(1000 + i));
        sample.Set("jobs.json", "/" + ids.back(), job);
    }
    Open(ids);
    // The seed is fixed, so a failure comes back with the same choices in the next run.
    std::mt19937 random(1);
    std::vector<KeyValues> before;
    for (int i = 0; i < kJobs; ++i) {
        // The job must be selected first, as Change writes to the selected jobs.
        Select(i);
        ChangeAtRandom(i, random);
        before.push_back(Read(i));
    }
    ASSERT_TRUE(session->SaveJobs());
    ASSERT_TRUE(sample.Send());
    Open(ids);
    for (int i = 0; i < kJobs; ++i) {
        // First the lengths are compared just as they were loaded, before any rule has run.
        EXPECT_EQ(Read(i), before[i]) << ids[i];
        Select(i);
        // Then the rules work them out again, with nothing remembered. A length that was rounded
        // or derived differently from the saved values would move here.
        GetRules().FollowChange({QZBookTrimShift, QZTrimmer}, {});
        EXPECT_EQ(Read(i), before[i]) << ids[i] << ", worked out again";
    }
}

INSTANTIATE_TEST_SUITE_P(Trimmers, SavedLengths, testing::ValuesIn(kCases));
