// A module that tells where its code lies.
#include "jp/platform/LibraryFile.h"

extern "C" __attribute__((visibility("default"))) const char* DescribePlace()
{
    static const std::string answer =
        platform::LibraryFile().utf8_string() +
        (platform::IsDriverExtensionFolder(platform::LibraryFolder()) ? " driver extension" : "");
    return answer.c_str();
}
