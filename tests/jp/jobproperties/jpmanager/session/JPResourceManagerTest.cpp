/*
 * Checks that a JPResourceManager keeps its id ranges apart and its files where they belong. The
 * ids come from counters that SetIdSource switches between, while the file tests work on real
 * folders under a Scratch directory. Session and job names go in as plain text and must end up as
 * single folder names, and the end of the manager's life removes its job folders.
 */
#include "jp/jobproperties/jpmanager/session/JPResourceManager.h"
#include "jp/platform/Folders.h"
#include "jp/platform/Paths.h"
#include "tests/Scratch.h"

#include <gtest/gtest.h>

namespace fs = std::filesystem;
using platform::ToPath;
using platform::ToText;

namespace
{
const wchar_t* const kHostileNames[] = {L"../../x", L"..", L".", L"", L"/etc", L"a/../../b"};

TEST(ResourceManager, EachSourceOfIdsCountsOnItsOwnAndStaysBelowTheToolkitsLimit)
{
    const Scratch data;
    JPResourceManager resources(ToText(data.path), L"s");
    EXPECT_EQ(resources.GetNewId(), 10000);
    resources.SetIdSource(JPResourceManager::kPopupIds, false);
    EXPECT_EQ(resources.GetNewId(), 30000);
    resources.SetIdSource(JPResourceManager::kWindowIds, false);
    EXPECT_EQ(resources.GetNewId(), 10001);

    // The reset is of the source that was in force.
    resources.SetIdSource(JPResourceManager::kPopupIds, true);
    // Popup ids had given 30000 before window ids took over, so the count goes on at 30001.
    EXPECT_EQ(resources.GetNewId(), 30001);
    // From 30000 to 32766 there are 2767 numbers, so 6000 calls force the source to start over.
    for (int i = 0; i < 6000; ++i) {
        const int id = resources.GetNewId();
        ASSERT_TRUE(id >= 30000 && id < 32767) << id;
    }
}

TEST(ResourceManager, NamesOfSessionsAndJobsAreNeverPaths)
{
    for (const wchar_t* name : kHostileNames) {
        const Scratch data;
        JPResourceManager resources(ToText(data.path), name);
        // canonical() throws for a path that does not exist, so the folder has to be there
        // already.
        const fs::path folder = fs::canonical(ToPath(resources.GetUIConfigFileName()).parent_path());
        EXPECT_EQ(folder.parent_path(), fs::canonical(data.path)) << name;

        const fs::path job = fs::canonical(ToPath(resources.GetJobTempPath(name)));
        EXPECT_EQ(job.parent_path().parent_path(), fs::canonical(ToPath(platform::PrivateTempFolder())))
            << name;
    }
}

TEST(ResourceManager, FilesOfJobsGoWithTheirSessionAndTakeNothingElseAlong)
{
    const Scratch data;
    const fs::path precious = data.Write("elsewhere/precious.txt");
    JPResourceManager other(ToText(data.path), L"s");
    const fs::path otherJob = ToPath(other.GetJobTempPath(L"12"));
    fs::path job, presets;
    {
        JPResourceManager resources(ToText(data.path), L"s");
        job = ToPath(resources.GetJobTempPath(L"12"));
        data.Write(job / ".pages/1.jpg");
        data.Write(job / ".hidden");
        // A removal that followed this link would delete precious.txt outside the job folder.
        fs::create_directory_symlink(precious.parent_path(), job / "link");
        presets = ToPath(resources.GetPresetsFileName());
        std::ofstream(presets) << "kept";

        wxArrayString names;
        resources.GetJobFileNames(L"12", names);
        resources.GetJobFileNames(L"13", names);
        EXPECT_EQ(names.size(), 2u);
    }
    EXPECT_FALSE(fs::exists(job.parent_path()));
    for (const fs::path& kept : {precious, presets, otherJob})
        EXPECT_TRUE(fs::exists(kept)) << kept;
}
}  // namespace
