// The smallest host: it shows what the sample server's printers can do, and sets what it is told.
//
//   jobproperties                            the settings of each printer, by group
//   jobproperties Duplex=TopTop Staple=...   sets them one after the other; says what stands against them

#include "SampleServer.h"
#include "jp/core/StrFmt.h"

#include <algorithm>
#include <clocale>
#include <cmath>
#include <cstdio>
#include <exception>

namespace
{
std::string Utf8(const wxString& text)
{
    return StrFmt::String2string(text);
}

std::string DisplayName(const QZControlInfo& model, const String& keyword)
{
    String name;
    model.KeyToDisplayString(keyword, name);
    return Utf8(name);
}

/// The option's name; a number as people write it, in the unit of its control.
std::string ValueName(const QZControlInfo& model, const String& keyword, const String& value)
{
    String name;
    KeyValue range;
    int increment = 0;
    int places = 0;
    if (model.GetControlRange(keyword, range, increment, &places) == kOk) {
        name = value;
        double number = 0;
        if (model.ConvertSettingFromUI(keyword, name) != kOk && places > 0 && value.ToCDouble(&number)) {
            name = wxString::FromCDouble(number / std::pow(10, places), places);
        }
        return Utf8(name);
    }
    return model.GetControlOptionName(keyword, value, name) == kOk && !name.empty() ? Utf8(name)
                                                                                    : Utf8(value);
}

std::string WhatItTakes(const QZControlInfo& model, const String& keyword)
{
    Strings names;
    if (model.GetControlOptionNames(keyword, names) == kOk) {
        constexpr size_t most = 6;
        std::string list;
        for (size_t i = 0; i < std::min(names.size(), most); i++)
            list += (i ? " | " : "") + Utf8(names[i]);
        return names.size() > most ? list + " | and " + std::to_string(names.size() - most) + " more" : list;
    }
    KeyValue range;
    int increment = 0;
    if (model.GetControlRange(keyword, range, increment, nullptr) == kOk) {
        return ValueName(model, keyword, range.key) + " to " + ValueName(model, keyword, range.value);
    }
    return "a text";
}

Strings VisibleSettings(const QZControlInfo& model, const String& group)
{
    Strings all;
    model.GetGroupSettingsControlKeys(group, all, true);
    Strings visible;
    for (const String& keyword : all) {
        String value;
        if (!model.IsControlHidden(keyword) && model.GetControlDefaultSetting(keyword, value) == kOk)
            visible.push_back(keyword);
    }
    return visible;
}

void ShowSettings(const Printer& printer)
{
    const QZControlInfo& model = *printer.model;
    std::printf("%s\n", printer.name.c_str());
    KeyValues groups;
    model.GetGroups(groups, false);
    for (const KeyValue& group : groups) {
        const Strings keywords = VisibleSettings(model, group.key);
        if (keywords.empty()) continue;
        std::printf("\n  %s\n", Utf8(group.value).c_str());
        for (const String& keyword : keywords) {
            String value;
            model.GetControlDefaultSetting(keyword, value);
            std::printf("    %-28s %-40s %s  (%s)\n", Utf8(keyword.Mid(1)).c_str(),
                        DisplayName(model, keyword).c_str(), ValueName(model, keyword, value).c_str(),
                        WhatItTakes(model, keyword).c_str());
        }
    }
    std::printf("\n");
}

/// "Duplex" finds "*Duplex" and "*QZDuplex".
bool FindKeyword(const QZControlInfo& model, const String& name, String& keyword)
{
    for (const wchar_t* prefix : {L"*", L"*QZ", L""}) {
        keyword = prefix + name;
        if (model.FindSettingControl(keyword)) return true;
    }
    return false;
}

void ShowConflict(QZControlInfo& model)
{
    KeyValues conflict;
    KeyValues changes;
    const bool solved = model.GetConstraintInfo(conflict, changes) != 0;
    for (size_t i = 1; i < conflict.size(); i++) {
        const auto& [keyword, option] = conflict[i];
        std::printf("    %s is %s.\n", DisplayName(model, keyword).c_str(),
                    ValueName(model, keyword, option).c_str());
    }
    if (!solved) std::printf("    No change of other settings makes it possible.\n");
    // Two by two: what is, what it would have to be.
    for (size_t i = 0; i + 1 < changes.size(); i += 2) {
        const String& keyword = changes[i].key;
        std::printf("    Change %s from %s to %s.\n", DisplayName(model, keyword).c_str(),
                    ValueName(model, keyword, changes[i].value).c_str(),
                    ValueName(model, keyword, changes[i + 1].value).c_str());
    }
}

enum class Outcome { NoSuchSetting, Refused, Set };

Outcome Set(const Printer& printer, const String& name, String value)
{
    QZControlInfo& model = *printer.model;
    String keyword;
    if (!FindKeyword(model, name, keyword)) return Outcome::NoSuchSetting;

    model.ConvertSettingToUI(keyword, value);
    // The name of an option serves as well as its key.
    String key;
    if (model.IsControlValidValue({keyword, value}) != kOk &&
        model.GetControlOptionKeyFromName(keyword, value, key, -1, 0) >= 0 && !key.empty()) {
        value = key;
    }
    const std::string setting = DisplayName(model, keyword) + ": " + ValueName(model, keyword, value);
    std::printf("%s: %s", printer.name.c_str(), setting.c_str());
    if (model.IsControlValidValue({keyword, value}) != kOk) {
        std::printf(" is not offered (%s).\n", WhatItTakes(model, keyword).c_str());
    } else if (model.SetControlSetting(keyword, value) == kOk) {
        std::printf(" is set.\n");
        return Outcome::Set;
    } else {
        std::printf(" cannot be set.\n");
        ShowConflict(model);
    }
    return Outcome::Refused;
}

/// 0 when each setting was taken by one printer at least.
int Run(int count, char** arguments)
{
    const std::vector<Printer> printers = ReadPrinters("sample");
    if (count == 0) {
        for (const Printer& printer : printers)
            ShowSettings(printer);
        return 0;
    }
    int result = 0;
    for (int i = 0; i < count; i++) {
        const String argument = StrFmt::string2String(arguments[i]);
        const String name = argument.BeforeFirst('=');
        if (name == argument) {
            std::fprintf(stderr, "Give settings as Name=Value, not \"%s\".\n", arguments[i]);
            return 2;
        }
        Outcome best = Outcome::NoSuchSetting;
        for (const Printer& printer : printers)
            best = std::max(best, Set(printer, name, argument.AfterFirst('=')));
        if (best == Outcome::NoSuchSetting)
            std::fprintf(stderr, "No printer has the setting \"%s\".\n", Utf8(name).c_str());
        if (best != Outcome::Set) result = 1;
    }
    return result;
}
}  // namespace

int main(int argc, char** argv)
{
    std::setlocale(LC_ALL, "");
    try {
        return Run(argc - 1, argv + 1);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
