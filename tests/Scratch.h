// A folder that lasts as long as the object.
#pragma once

#include <cstdlib>
#include <filesystem>
#include <fstream>

class Scratch
{
public:
    Scratch()
    {
        std::string pattern = std::filesystem::temp_directory_path() / "jp-test-XXXXXX";
        path = mkdtemp(pattern.data());
    }
    ~Scratch() { std::filesystem::remove_all(path); }
    Scratch(const Scratch&) = delete;
    Scratch& operator=(const Scratch&) = delete;

    std::filesystem::path Write(const std::filesystem::path& relative, const std::string& text = "") const
    {
        std::filesystem::create_directories((path / relative).parent_path());
        std::ofstream(path / relative) << text;
        return path / relative;
    }

    std::filesystem::path path;
};
