// Replaces a file as a whole or not at all: the new one is written beside the old one and takes its place
// when it is complete. A full disk, or the end of the program, leaves the old file as it was.
//
//     AtomicFile file(path);
//     file.Write(text);
//     if (!file.Commit()) ...
#pragma once

#include "String.h"

#include <filesystem>

#include <wx/ffile.h>
#include <wx/log.h>

/// The toolkit logs nothing while the object lives.
class AtomicFile
{
public:
    enum class Access { kAsBefore, kOwnerOnly };

    /// The folder must exist. A link to a file stays, and so do the access rights of the old file, unless the
    /// new one is to be private.
    explicit AtomicFile(const wxString& path, Access access = Access::kAsBefore);
    /// Without Commit the new file goes.
    ~AtomicFile();
    AtomicFile(const AtomicFile&) = delete;
    AtomicFile& operator=(const AtomicFile&) = delete;

    bool IsOpened() const { return m_file.IsOpened(); }
    /// In UTF-8.
    bool Write(const wxString& text) { return Write(m_file, text); }
    static bool Write(wxFFile& file, const wxString& text);
    /// For code that writes into an open file.
    wxFFile& GetFile() { return m_file; }

    /// False, and the old file untouched, when anything could not be written.
    bool Commit();

private:
    const wxLogNull m_quiet;
    const Access m_access;
    std::filesystem::path m_path;
    std::filesystem::path m_newPath;
    wxFFile m_file;
};
