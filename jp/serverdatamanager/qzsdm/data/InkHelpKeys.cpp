#include "InkHelpKeys.h"

namespace
{
constexpr wchar_t kPrefix[] = L"SPECIALTYTONERS_";

constexpr const wchar_t* kClearCoatTopics[] = {
    L"QZCLEARCOAT_NONWHITEAREA",
    L"QZCLEARCOAT_NONE",
    L"QZCLEARCOAT_FULLPRINTAREA",
    L"QZCLEARCOAT_DONOTAPPLY",
    L"QZTEXTCLEARCOAT",
    L"QZGRAPHICCLEARCOAT",
    L"QZIMAGECLEARCOAT",
    L"QZSPOTCOLORCLEARCOAT",
    L"QZCLEARDRYINK_RANGETYPE_ALLPAGES",
    L"QZCLEARDRYINK_RANGETYPE_PAGES",
    L"QZCLEARDRYINK_RANGETYPE_SHEETS",
    L"QZCLEARDRYINK_LIMITCOVERAGE",
};

/// Each topic has a text for white and one for clear ink.
Strings GetKeysOfBothInks(const Strings& ownTopics)
{
    Strings topics = {L"NONWHITEAREA", L"NONE",      L"FULLPRINTAREA", L"DONOTAPPLY",
                      L"QZTEXT",       L"QZGRAPHIC", L"QZIMAGE",       L"QZSPOTCOLOR"};
    topics.insert(topics.end(), ownTopics.begin(), ownTopics.end());
    Strings keys;
    for (const wchar_t* ink : {L"_HELP_WHITE", L"_HELP_CLEAR"})
        for (const String& topic : topics)
            keys.push_back(kPrefix + topic + ink);
    return keys;
}
}  // namespace

Strings GetCDIHelpKeys(Strings topics)
{
    for (String& topic : topics)
        topic.Prepend(kPrefix);
    return topics;
}

Strings GetBuiltInCDIHelpKeys(const String& version)
{
    if (version == L"20") return GetKeysOfBothInks({L"1PASS", L"2PASS"});
    if (version == L"22")
        return GetKeysOfBothInks({L"RANGETYPE_ALLPAGES", L"LIMITCOVERAGE", L"CMYKAREA", L"REPLACECMYK"});
    Strings keys;
    for (const wchar_t* topic : kClearCoatTopics)
        keys.push_back(L"ZEP_" + wxString(topic) + L"_HELP");
    return keys;
}
