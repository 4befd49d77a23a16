// Runs an entry point over the files of a folder, whole and cut off at every length.
#include <cstdint>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <vector>

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size);

int main(int argc, char** argv)
{
    int files = 0;
    if (argc == 2) {
        for (const auto& entry : std::filesystem::directory_iterator(argv[1])) {
            std::ifstream stream(entry.path(), std::ios::binary);
            const std::vector<char> text{std::istreambuf_iterator<char>(stream), {}};
            for (size_t size = 0; size <= text.size(); ++size) {
                // A copy of just that size lets the address sanitizer see a read beyond the end.
                const std::vector<uint8_t> part(text.begin(), text.begin() + size);
                LLVMFuzzerTestOneInput(part.data(), part.size());
            }
            ++files;
        }
    }
    std::printf("%d seeds\n", files);
    return files > 0 ? 0 : 1;
}
