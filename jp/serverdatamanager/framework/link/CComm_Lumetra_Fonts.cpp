// The fonts of a server's devices.
#include "CComm_Lumetra.h"
#include "jp/serverdatamanager/framework/data/DataMgr.h"

#include <algorithm>

namespace vyx_ap_internal_framework
{
namespace
{
stFontInfo ReadFont(const LumetraFontInfo& font)
{
    constexpr auto kMissing = "???";
    stFontInfo info;
    info.m_sName = info.m_sAltName = font.name ? font.name : kMissing;
    info.m_sDetail = font.text ? font.text : kMissing;
    info.m_bFlag1 = font.style & 0x1;
    info.m_bFlag2 = font.style & 0x2;
    info.m_nValue1 = static_cast<std::uint16_t>(font.number);
    info.m_nValue2 = static_cast<std::uint16_t>(font.furtherNumbers[0]);
    info.m_nValue3 = font.furtherNumbers[1];
    info.m_nValue4 = font.furtherNumbers[2];
    return info;
}
}  // namespace

long CComm_Lumetra::BlockGetFontList(const String& server, enumFlagFontFormat format)
{
    return WithConnection(server, [&](CServerTicket& connection) -> long {
        int devices = 0;
        if (const long result = m_data.GetDeviceCount(server, devices)) return result;
        Session session(FONT_closeSession);
        if (const long result = Call(FONT_openSession, connection.GetHandle(), session)) return result;

        FontLists lists(std::max(devices, 1));
        for (size_t device = 0; device < lists.size(); ++device) {
            Record<LumetraFontInfo, FONT_freeFontList> fonts;
            int count = 0;
            if (const long result =
                    Call(FONT_getFontList, session, static_cast<int>(device), format, 0, fonts.Out(), &count))
                return IsConnectionLost(result) ? result : kIndexOutOfBounds;
            for (int i = 0; fonts && i < count; ++i)
                lists[device].push_back(ReadFont(fonts.Get()[i]));
        }
        const long stored = m_data.UpdateDataFonts(server, lists);
        const long closed = session.Close();
        return closed ? closed : stored;
    });
}
}  // namespace vyx_ap_internal_framework
