// What the two ways into the library share. A failure is thrown, as a sentence for the user.
#pragma once

#include <cstdio>
#include <glib.h>
#include <stdexcept>
#include <string>
#include <vector>
#include <vyxjp/jp1_1.h>

struct Setting {
    std::string key;
    std::string value;
};

struct Options {
    std::string server = "sample";
    std::string user = "host";
    std::string language = "en";
    std::vector<std::string> jobs;
    std::vector<Setting> settings;
};

// Application.cpp: a session that the library keeps, through jpw.h and jpw2.h.
/// The application's window on the options' jobs.
void RunWindow(const Options& options);
/// The window that a job document asks for; prints all that comes back.
void RunDocument(const Options& options, const std::string& file);
/// One dialog for media, as a host that has a window of its own opens it: "page", or "page:2-3" for given
/// pages.
void RunMediaDialog(const Options& options, const std::string& dialog);
/// Sets the options' settings and prints them; without any, prints all.
void RunWithoutWindow(const Options& options);

// Driver.cpp: a connection of the host's own, through sdm.h and jp1_1.h.
void RunDriver(const Options& options, bool embedded);

inline void Require(bool condition, const std::string& sentence)
{
    if (!condition) throw std::runtime_error(sentence);
}

inline std::wstring Wide(const std::string& text)
{
    g_autofree gunichar* wide = g_utf8_to_ucs4(text.c_str(), -1, nullptr, nullptr, nullptr);
    Require(wide, "An argument is not in UTF-8.");
    return reinterpret_cast<const wchar_t*>(wide);
}

inline std::string Utf8(const wchar_t* text)
{
    const auto wide = reinterpret_cast<const gunichar*>(text ? text : L"");
    g_autofree gchar* bytes = g_ucs4_to_utf8(wide, -1, nullptr, nullptr, nullptr);
    return bytes ? bytes : "";
}

inline std::vector<Setting> ReadList(const SDMKeyValueList* list)
{
    std::vector<Setting> settings;
    for (unsigned long i = 0; list && i < list->ulCount; i++) {
        const std::string key = Utf8(list->pKeyValues[i].pszKey);
        settings.push_back({key.substr(key[0] == '*'), Utf8(list->pKeyValues[i].pszValue)});
    }
    return settings;
}

inline std::vector<Setting> TakeList(SDMKeyValueList* list)
{
    std::vector<Setting> settings = ReadList(list);
    JP1_1Free(reinterpret_cast<void**>(&list));
    return settings;
}

/// For a connection of the host's own.
inline SDMSettings Login(const Options& options)
{
    SDMSettings settings{};
    g_strlcpy(settings.szServer, options.server.c_str(), sizeof settings.szServer);
    g_strlcpy(settings.szUser, options.user.c_str(), sizeof settings.szUser);
    g_strlcpy(settings.szLocale, options.language.c_str(), sizeof settings.szLocale);
    return settings;
}

/// Null when the list has no such key.
inline const std::string* Find(const std::vector<Setting>& settings, const std::string& key)
{
    for (const Setting& setting : settings)
        if (setting.key == key) return &setting.value;
    return nullptr;
}

/// Every save also carries keys that nobody has touched, most of them empty.
inline bool Differs(const Setting& setting, const std::vector<Setting>& before)
{
    const std::string* former = Find(before, setting.key);
    return setting.value != (former ? *former : "");
}

/// Only several jobs need a heading.
inline void PrintJob(const Options& options, const std::string& job)
{
    if (options.jobs.size() > 1 && !job.empty()) std::printf("[%s]\n", job.c_str());
}

inline void Print(const Setting& setting)
{
    std::printf("%s=%s\n", setting.key.c_str(), setting.value.c_str());
}
