/*
 * Asks the dynamic loader which files are in the process and which of them holds this code. Own()
 * keeps the answer for this library, found once at load time; AddImage uses it when LoadedImages
 * walks the loader's list, and the file and folder queries read it directly. The release number is
 * a separate, settable value.
 */
#include "LibraryFile.h"

#include "Paths.h"

#include <atomic>
#include <cstring>
#include <dlfcn.h>
#include <link.h>

namespace fs = std::filesystem;

namespace
{
/// The loader's record of this code: its place in memory and its file.
struct OwnImage {
    ElfW(Addr) address = 0;
    fs::path file;
};

fs::path ProgramFile()
{
    std::error_code error;
    return fs::read_symlink("/proc/self/exe", error);
}

/// The loader keeps names as they were given to it; its entry for the program has none.
fs::path FullPath(const char* loaderName)
{
    std::string name = loaderName ? loaderName : "";
    if (name.empty()) return ProgramFile();
    // fs::absolute would keep the "./" in the middle of the path. In /opt/app, "./lib.so" becomes
    // "/opt/app/lib.so".
    while (name.rfind("./", 0) == 0)
        name.erase(0, 2);
    std::error_code error;
    const fs::path path = fs::absolute(name, error);
    return error ? fs::path(name) : path;
}

OwnImage FindOwnImage()
{
    Dl_info info{};
    link_map* image = nullptr;
    // The address of a function in this file leads the loader to the image that contains it.
    if (!dladdr1(reinterpret_cast<void*>(&FindOwnImage), &info, reinterpret_cast<void**>(&image),
                 RTLD_DL_LINKMAP))
        return {};
    return {image->l_addr, FullPath(image->l_name)};
}

const OwnImage& Own()
{
    static const OwnImage own = FindOwnImage();
    return own;
}

// Found while the library is loaded: a relative name would change its meaning with the current folder.
[[maybe_unused]] const OwnImage& foundAtLoad = Own();

// The own image is known by its load address and takes the path found at load; the others are
// resolved now. Entries without a file, such as the kernel's vdso, are left out. Returning 0 keeps
// the walk going, any other value would end it.
int AddImage(dl_phdr_info* info, size_t, void* out)
{
    const bool own = info->dlpi_addr == Own().address;
    const fs::path file = own ? Own().file : FullPath(info->dlpi_name);
    std::error_code error;
    if (fs::is_regular_file(file, error))
        static_cast<std::vector<wxString>*>(out)->push_back(platform::ToText(file));
    return 0;
}

std::atomic<int> systemRelease{6};
}  // namespace

std::vector<wxString> platform::LoadedImages()
{
    std::vector<wxString> files;
    dl_iterate_phdr(&AddImage, &files);
    return files;
}

wxString platform::GetFullModuleFileName(const wxString& name, bool exact)
{
    // "libx" is sought as "libx.so", but "libx.so.1" has a dot and stays. A program without an
    // extension is found only with `exact`.
    const wxString wanted = exact || name.Contains(".") ? name : name + ".so";
    for (const wxString& file : LoadedImages())
        if (file.AfterLast('/').CmpNoCase(wanted) == 0) return file;
    return {};
}

wxString platform::LibraryFile()
{
    return ToText(Own().file);
}

wxString platform::LibraryFolder()
{
    return ToText(Own().file.parent_path());
}

wxString platform::HostProgram()
{
    return ToText(ProgramFile());
}

int platform::SystemRelease()
{
    return systemRelease;
}

void platform::SetSystemRelease(int n)
{
    systemRelease = n;
}

bool platform::IsDriverExtensionFolder(const wxString& folder)
{
    constexpr char kPrinters[] = "/Library/Printers/";
    const size_t start = folder.find(kPrinters);
    // The second search starts behind the first match, so "PDEs" counts only below the printers'
    // folder; letter case matters.
    return start != wxString::npos && folder.find("PDEs", start + std::strlen(kPrinters)) != wxString::npos;
}
