// Stands in for the workflow editor: "rl2edit INPUT OUTPUT" copies the data and marks its root element as
// edited. With VYX_STANDIN_PICK set to "cancel" it writes nothing.

#include "samples/plugins/StandInLog.h"

#include <cstring>
#include <iterator>

int main(int argc, char** argv)
{
    if (argc != 3) return EXIT_FAILURE;
    LogCall("rl2edit", argv[1], argv[2]);
    const char* pick = secure_getenv("VYX_STANDIN_PICK");
    if (pick && std::strcmp(pick, "cancel") == 0) return EXIT_SUCCESS;

    std::ifstream input(argv[1]);
    std::string xml(std::istreambuf_iterator<char>(input), {});
    size_t root = xml.find('<');
    while (root != std::string::npos && (xml[root + 1] == '?' || xml[root + 1] == '!'))
        root = xml.find('<', root + 1);
    const size_t endOfName = xml.find_first_of(" \t\r\n/>", root);
    if (endOfName == std::string::npos) return EXIT_FAILURE;

    const std::string mark = " edited=\"1\"";
    if (xml.find(mark, root) > xml.find('>', root)) xml.insert(endOfName, mark);
    return std::ofstream(argv[2]) << xml << std::flush ? EXIT_SUCCESS : EXIT_FAILURE;
}
