// A table of translated texts that is loaded as long as the object lasts.
#pragma once

#include "jp/core/UILanguageManager.h"
#include "tests/Scratch.h"

#include <gtest/gtest.h>

class Translations
{
public:
    /// The content of the file.
    explicit Translations(const std::string& lines)
    {
        const Scratch folder;
        folder.Write("de_DE/jp.lan", lines);
        EXPECT_TRUE(UILanguageManager().LoadStringTable(folder.path.string(), wxLANGUAGE_GERMAN));
    }
    ~Translations() { UILanguageManager::DeleteStringTable(); }
};
