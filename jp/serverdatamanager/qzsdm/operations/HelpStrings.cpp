// The help on clear coat and specialty toners, in the server's words. The text of a help key is a list of
// further keys, "2 KEY1 KEY2", whose texts together make the help.
#include "Answers.h"
#include "jp/serverdatamanager/qzsdm/data/InkHelpKeys.h"

#include <sstream>

namespace sdm
{
namespace
{
Strings HelpKeys(const String& server, int device)
{
    const DeviceAttributes attributes(server, device);
    String inEffect;
    Strings topics;
    if (attributes.GetAttributeMultipleAsString(L"QZColorantHelpKey", inEffect, topics) == SDM_OK)
        return GetCDIHelpKeys(topics);
    return GetBuiltInCDIHelpKeys(attributes.Text(L"QZCDI_Version"));
}

/// One text for each key, or none at all.
Strings LookUp(const String& server, int device, const Strings& keys)
{
    Strings texts;
    if (keys.empty() ||
        Processor().GetDisplayStringsWithContextFast(server, device, Strings(keys.size()), keys, texts) !=
            SDM_OK ||
        texts.size() != keys.size())
        return {};
    return texts;
}

Strings KeysNamedIn(const String& answer)
{
    std::wistringstream words(answer.AfterFirst(L' ').ToStdWstring());
    Strings keys;
    std::wstring word;
    for (long left = LeadingNumber(answer); left > 0 && std::getline(words, word, L' '); --left)
        keys.emplace_back(word);
    return keys;
}
}  // namespace

long GetLoclHelpStrings(CSDMToAP& session, unsigned long device, wchar_t**, wchar_t**, wchar_t*** texts,
                        long* count)
{
    if (!count) return SDM_ERR_MEMORY;

    const String& server = session.Server();
    const int index = DeviceIndex(device);
    std::vector<Strings> keys;
    Strings all;
    for (const String& answer : LookUp(server, index, HelpKeys(server, index))) {
        keys.push_back(KeysNamedIn(answer));
        all.insert(all.end(), keys.back().begin(), keys.back().end());
    }
    // One question for all of them: each costs the window a trip to the server.
    const Strings pieces = LookUp(server, index, all);
    auto piece = pieces.begin();
    std::vector<SDMText> helps;
    for (const Strings& ofHelp : keys) {
        String help;
        for (size_t left = pieces.empty() ? 0 : ofHelp.size(); left > 0; --left)
            help += *piece++;
        helps.push_back(MakeSDMText(help));
    }
    if (helps.empty()) return SDM_OK;
    if (!texts) return SDM_ERR_MEMORY;

    *texts = MakeSDMBlock<wchar_t*>(helps.size()).release();
    for (size_t i = 0; i < helps.size(); ++i)
        (*texts)[i] = helps[i].release();
    *count = static_cast<long>(helps.size());
    return SDM_OK;
}
}  // namespace sdm
