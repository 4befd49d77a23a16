// The help on clear coat and specialty toners, in the server's words. The text of a help key is a list of
// further keys, "2 KEY1 KEY2", whose texts together make the help.
#include "Answers.h"
#include "jp/serverdatamanager/qzsdm/SDMHostServices.h"

#include <sstream>

namespace sdm
{
namespace
{
constexpr wchar_t kSpecialtyPrefix[] = L"SPECIALTYTONERS_";

constexpr const wchar_t* kClearCoatKeys[] = {
    L"ZEP_QZCLEARCOAT_NONWHITEAREA_HELP",
    L"ZEP_QZCLEARCOAT_NONE_HELP",
    L"ZEP_QZCLEARCOAT_FULLPRINTAREA_HELP",
    L"ZEP_QZCLEARCOAT_DONOTAPPLY_HELP",
    L"ZEP_QZTEXTCLEARCOAT_HELP",
    L"ZEP_QZGRAPHICCLEARCOAT_HELP",
    L"ZEP_QZIMAGECLEARCOAT_HELP",
    L"ZEP_QZSPOTCOLORCLEARCOAT_HELP",
    L"ZEP_QZCLEARDRYINK_RANGETYPE_ALLPAGES_HELP",
    L"ZEP_QZCLEARDRYINK_RANGETYPE_PAGES_HELP",
    L"ZEP_QZCLEARDRYINK_RANGETYPE_SHEETS_HELP",
    L"ZEP_QZCLEARDRYINK_LIMITCOVERAGE_HELP",
};

struct SpecialtyItem {
    const wchar_t* name;
    /// Null: both versions have it.
    const wchar_t* version;
};

constexpr SpecialtyItem kSpecialtyItems[] = {
    {L"NONWHITEAREA",       nullptr},
    {L"NONE",               nullptr},
    {L"FULLPRINTAREA",      nullptr},
    {L"DONOTAPPLY",         nullptr},
    {L"QZTEXT",             nullptr},
    {L"QZGRAPHIC",          nullptr},
    {L"QZIMAGE",            nullptr},
    {L"QZSPOTCOLOR",        nullptr},
    {L"1PASS",              L"20"  },
    {L"2PASS",              L"20"  },
    {L"RANGETYPE_ALLPAGES", L"22"  },
    {L"LIMITCOVERAGE",      L"22"  },
    {L"CMYKAREA",           L"22"  },
    {L"REPLACECMYK",        L"22"  },
};

Strings HelpKeys(const String& server, int device)
{
    const DeviceAttributes attributes(server, device);
    Strings keys;
    if (String inEffect;
        attributes.GetAttributeMultipleAsString(L"QZColorantHelpKey", inEffect, keys) == SDM_OK) {
        for (String& key : keys)
            key.Prepend(kSpecialtyPrefix);
        return keys;
    }

    const String version = attributes.Text(L"QZCDI_Version");
    if (version != L"20" && version != L"22") return {std::begin(kClearCoatKeys), std::end(kClearCoatKeys)};
    keys.clear();
    for (const wchar_t* ink : {L"WHITE", L"CLEAR"})
        for (const SpecialtyItem& item : kSpecialtyItems)
            if (!item.version || version == item.version)
                keys.emplace_back(wxString(kSpecialtyPrefix) + item.name + L"_HELP_" + ink);
    return keys;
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
    if (!SDMHostServices::Get().IsLionDriver()) return SDM_OK;

    const String& server = session.Server();
    const int index = DeviceIndex(device);
    std::vector<SDMText> helps;
    for (const String& answer : LookUp(server, index, HelpKeys(server, index))) {
        String help;
        for (const String& piece : LookUp(server, index, KeysNamedIn(answer)))
            help += piece;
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
