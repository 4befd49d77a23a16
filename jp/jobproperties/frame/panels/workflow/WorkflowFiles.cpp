/*
 * Gives each workflow name a numbered file and lets an external program edit it. The map entry
 * made by GetPath ties the name to its path and its edited mark until Clear removes both.
 */
#include "WorkflowFiles.h"

#include "jp/platform/Folders.h"
#include "jp/platform/LibraryFile.h"
#include "jp/platform/Paths.h"
#include "jp/platform/PluginFiles.h"
#include "jp/platform/gtk/Toolkit.h"

namespace fs = std::filesystem;
using platform::ToPath;

namespace
{
wxString FindEditor()
{
    const wxString beside = platform::LibraryFolder() + "/rl2edit";
    return platform::Exists(ToPath(beside)) ? beside : platform::PluginFile("lib", "rl2edit");
}
}  // namespace

String WorkflowFiles::GetPath(const String& workflow)
{
    // The folder serves all windows of the process.
    static int count = 0;
    // A path is given once and then kept. The first name gets workflow-1.xml, the next
    // workflow-2.xml, and another window goes on with 3. Without a private folder the path stays
    // empty and is tried again at the next call.
    File& file = m_files[workflow];
    const wxString folder = platform::PrivateTempFolder();
    if (file.path.empty() && !folder.empty())
        file.path = wxString::Format("%s/workflow-%d.xml", folder, ++count);
    return file.path;
}

bool WorkflowFiles::Exists(const String& workflow)
{
    return platform::Exists(ToPath(GetPath(workflow)));
}

bool WorkflowFiles::Edit(const String& workflow)
{
    const wxString editor = FindEditor();
    const wxString input = GetPath(workflow);
    const fs::path output = ToPath(input).replace_extension(".out");
    if (!platform::Exists(ToPath(editor))) return false;
    const bool ran = platform::RunProgram(editor, {input, platform::ToText(output)}) != -1;

    // An editor that was cancelled has written nothing.
    std::error_code unsaved;
    // The editor writes workflow-1.out beside workflow-1.xml, and only a result that exists can
    // replace the input. If the rename fails, the input and an earlier edited mark stay as they
    // were.
    fs::rename(output, ToPath(input), unsaved);
    if (!unsaved) m_files[workflow].edited = true;
    return ran;
}

void WorkflowFiles::Clear()
{
    std::error_code neverWritten;
    // Entries may have no path or no file, so errors are ignored.
    for (const auto& entry : m_files)
        fs::remove(ToPath(entry.second.path), neverWritten);
    m_files.clear();
}
