/*
 * Holds copies of the tray records and derives from them the name, the level and the engine tray
 * number. The last two are the inputs of GetTrayBitmapId, which turns them into a picture id.
 */
#include "QZTrayInfo.h"

#include "jp/core/Numbers.h"

#include <cwchar>

namespace
{
constexpr int kUnknown = -2;
}  // namespace

void QZTrayInfo::SetData(const std::map<int, CTrayData*>& trays)
{
    m_trays.clear();
    for (const auto& [number, tray] : trays) {
        if (tray) m_trays.emplace(number, *tray);
    }
}

const CTrayData* QZTrayInfo::Find(int tray) const
{
    const auto found = m_trays.find(tray);
    return found == m_trays.end() ? nullptr : &found->second;
}

void QZTrayInfo::GetTrayDisplayNameForPC(int tray, wxString& name) const
{
    const CTrayData* data = Find(tray);
    name = data ? data->m_strName : String(L"-2");
}

void QZTrayInfo::GetTrayLevelForPC(int tray, int& level) const
{
    const CTrayData* data = Find(tray);
    level = data ? data->m_nTrayLevel : kUnknown;
}

void QZTrayInfo::GetEngineTrayNumberForPC(int tray, int& engineTray) const
{
    const CTrayData* data = Find(tray);
    if (!data) {
        engineTray = kUnknown;
        return;
    }
    const String& key = data->m_strPPDKey;
    const bool numbered = key.substr(0, 4).CompareNoCase(L"Tray") == 0;
    // The rest of the key is cut off only after its first four characters matched, so a shorter
    // key never reaches substr(4), which would throw.
    engineTray = numbered ? LeadingInt(key.substr(4)) : 0;
}

void QZTrayInfo::GetTrayBitmapId(int engineTray, int level, int& id)
{
    if (engineTray == kUnknown && level == kUnknown) id = kUnknownTrayPicture;
    if (engineTray < 0 || engineTray >= kTrays || level < 0 || level > 100 || level % 10 != 0) return;
    // Eleven pictures per tray, counted from 1: tray 3 at level 50 gives 1 + 33 + 5 = 39.
    id = 1 + engineTray * kLevels + level / 10;
}
