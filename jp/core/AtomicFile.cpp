/*
 * Builds the new content in a uniquely named file in the target's folder, then renames it over the
 * target. The constructor resolves the path and opens that file, writes go into it, and Commit
 * syncs, closes and renames. An object whose file did not open refuses writes and Commit, so
 * callers may check at the end only.
 */
#include "AtomicFile.h"

#include "StrFmt.h"

#include <random>
#include <system_error>

#include <wx/filefn.h>

namespace fs = std::filesystem;

namespace
{
/// So that writers at the same time do not meet.
std::string UniqueEnding()
{
    return "." + std::to_string(std::random_device{}()) + ".new";
}
}  // namespace

AtomicFile::AtomicFile(const wxString& path, Access access) : m_access(access)
{
    std::error_code error;
    // Links are resolved here, so the later rename replaces the file a link points to and not the
    // link.
    m_path = fs::weakly_canonical(fs::path(path.fn_str().data()), error);
    const fs::file_status old = fs::status(m_path, error);
    const bool isNew = !fs::exists(old);
    // A rename needs rights to the folder only, so a write-protected target has to be refused
    // here.
    if (m_path.empty() || (!isNew && !(fs::is_regular_file(old) && wxIsWritable(path)))) return;
    m_newPath = m_path;
    m_newPath += UniqueEnding();
    // "x": never an existing file.
    m_file.Open(wxString(m_newPath.c_str(), *wxConvFileName), "wbx");
    if (m_access == Access::kOwnerOnly && m_file.IsOpened())
        fs::permissions(m_newPath, fs::perms::owner_read | fs::perms::owner_write, error);
}

AtomicFile::~AtomicFile()
{
    if (!m_file.IsOpened()) return;
    m_file.Close();
    std::error_code ignored;
    fs::remove(m_newPath, ignored);
}

bool AtomicFile::Write(wxFFile& file, const wxString& text)
{
    const std::string bytes = StrFmt::String2string(text);
    return file.IsOpened() && file.Write(bytes.data(), bytes.size()) == bytes.size();
}

bool AtomicFile::Commit()
{
    if (!m_file.IsOpened()) return false;
    // The content must be on the disk before the name points to it.
    const bool complete = !m_file.Error() && m_file.Flush() && wxFsync(fileno(m_file.fp())) == 0;
    std::error_code error;
    const fs::file_status old = fs::status(m_path, error);
    // Done before the rename, so the target's name does not appear with other rights first.
    if (fs::exists(old) && m_access == Access::kAsBefore)
        fs::permissions(m_newPath, old.permissions(), error);

    const bool closed = m_file.Close();
    if (complete && closed) {
        fs::rename(m_newPath, m_path, error);
        if (!error) return true;
    }
    fs::remove(m_newPath, error);
    return false;
}
