// Where the library and its host lie on disk, and which system release the release tests see.
#pragma once

#include <vector>

#include <wx/string.h>

namespace platform
{
/// Full paths of the files loaded in the process, in the loader's order, the program first.
std::vector<wxString> LoadedImages();

/// The full path of the loaded file of that name, in any letter case; empty when there is none. A name
/// without an extension means a library, unless it is `exact`.
wxString GetFullModuleFileName(const wxString& name, bool exact = false);

/// The file that holds this code, as the host named it: links are not resolved.
wxString LibraryFile();
/// Without a trailing separator.
wxString LibraryFolder();
wxString HostProgram();

/// n stands for "10.n". Features that a later release takes away are tested against this number; it starts
/// below all of them, so that every feature can be reached.
int SystemRelease();
/// For tests.
void SetSystemRelease(int n);

/// The library runs as a print driver's dialog extension when it lies in such a folder.
bool IsDriverExtensionFolder(const wxString& folder);
}  // namespace platform
