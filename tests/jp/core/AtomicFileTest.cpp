/*
 * Checks that AtomicFile replaces its target at Commit and not before, so that an abandoned or
 * failed write leaves the old content and no stray file. The fixture gives each test a folder of
 * its own with one file that reads "old".
 */
#include "PrintString.h"
#include "jp/core/AtomicFile.h"
#include "tests/FullDisk.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace fs = std::filesystem;

namespace
{
class ReplacedFile : public testing::Test
{
protected:
    ReplacedFile()
    {
        // mkdtemp overwrites the six X in place, which needs a modifiable string.
        std::string name = fs::temp_directory_path() / "atomicXXXXXX";
        m_folder = mkdtemp(name.data());
        m_path = m_folder / "list.xml";
        // The target does not exist yet, so this also relies on AtomicFile creating one.
        Replace("old");
    }
    ~ReplacedFile() override { fs::remove_all(m_folder); }

    bool Replace(const wxString& text)
    {
        AtomicFile file(m_path.string());
        // A failed Write skips Commit. The object is gone on return, so callers see the folder
        // after its cleanup.
        return file.Write(text) && file.Commit();
    }

    wxString Read() const
    {
        wxString text;
        wxFFile(m_path.string(), "rb").ReadAll(&text);
        return text;
    }

    /// No unfinished file lies about.
    bool IsAlone() const
    {
        // The one entry is list.xml; a leftover would make two.
        return std::distance(fs::directory_iterator(m_folder), fs::directory_iterator()) == 1;
    }

    fs::path m_folder;
    fs::path m_path;
};
}  // namespace

TEST_F(ReplacedFile, IsNewWhenComplete)
{
    const wxString text = wxString::FromUTF8("n\xC3\xA9w\n");
    {
        AtomicFile file(m_path.string());
        ASSERT_TRUE(file.Write(text));
        EXPECT_EQ(Read(), "old");
        EXPECT_TRUE(file.Commit());
        // The first Commit used up the new content, so a second has nothing to put in place.
        EXPECT_FALSE(file.Commit());
    }
    EXPECT_EQ(Read(), text);
    EXPECT_TRUE(IsAlone());
}

TEST_F(ReplacedFile, StaysWithoutCommit)
{
    // The temporary is destroyed at the end of this statement without Commit, which discards its
    // text.
    AtomicFile(m_path.string()).Write("half");
    EXPECT_EQ(Read(), "old");
    EXPECT_TRUE(IsAlone());
}

TEST_F(ReplacedFile, StaysWhenTheDiskIsFull)
{
    {
        const FullDisk disk(1000);
        // The first fails while it is written, the second when its last part leaves the buffer.
        EXPECT_FALSE(Replace(wxString('x', 1000000)));
        EXPECT_FALSE(Replace(wxString('x', 1500)));
    }
    EXPECT_EQ(Read(), "old");
    EXPECT_TRUE(IsAlone());
}

TEST_F(ReplacedFile, KeepsItsRightsAndItsLinks)
{
    const fs::perms rights = fs::perms::owner_read | fs::perms::owner_write | fs::perms::group_read;
    fs::permissions(m_path, rights);
    const fs::path link = m_folder / "link.xml";
    fs::create_symlink(m_path, link);
    // Opened through the link, the replacement must land on the file behind it. Replacing the link
    // itself would leave `m_path` at "old".
    AtomicFile file(link.string());
    ASSERT_TRUE(file.Write("new") && file.Commit());
    EXPECT_TRUE(fs::is_symlink(link));
    EXPECT_EQ(Read(), "new");
    EXPECT_EQ(fs::status(m_path).permissions(), rights);
}

TEST(AtomicFile, RefusesWhatIsNoFile)
{
    // An empty path, a missing folder, a directory and a device. Write and Commit report failure
    // too, so a caller that never asks IsOpened still learns of it.
    for (const char* path : {"", "/no/such/folder/file", "/tmp", "/dev/null"}) {
        AtomicFile file(path);
        EXPECT_FALSE(file.IsOpened()) << path;
        EXPECT_FALSE(file.Write("text")) << path;
        EXPECT_FALSE(file.Commit()) << path;
    }
}
