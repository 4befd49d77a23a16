#include "CComm_Lumetra.h"
#include "jp/serverdatamanager/framework/data/DataVirtualPrinter.h"

namespace vyx_ap_internal_framework
{
namespace
{
/// The session of the logical printers did not open. It has no text.
constexpr long kNoPrinterSession = -3411;

/// Collects the printers that are wanted: all, or the first of one name.
class PrinterCollector
{
public:
    PrinterCollector(const Codec& codec, const String& name, bool flaggedOnly)
        : m_codec(codec), m_name(name), m_flaggedOnly(flaggedOnly)
    {
    }

    bool Wants(const char* name) const
    {
        return name && (m_name.empty() || (printers.empty() && m_name == Wide(name)));
    }

    void Add(const char* name, const LumetraAttributes* set)
    {
        CDataVirtualPrinter& printer = printers.emplace_back(Wide(name), kQueueHold, false);
        if (!set) return;
        printer.SetAttributes(set, m_flaggedOnly, [&](const String& key, const char* value) {
            return m_codec.ConvertValue_ToUnicode(Utf8(key).c_str(), value);
        });
    }

    std::vector<CDataVirtualPrinter> printers;

private:
    const Codec& m_codec;
    const String& m_name;
    const bool m_flaggedOnly;
};

long ReadAllAtOnce(Session& session, PrinterCollector& collector)
{
    if (const long result = Call(LP_enableHiddenLogicalPrinters, session)) return result;
    int count = 0;
    SetList sets(count);
    TextList names(count);
    const long result = Call(LP_getLogicalPrinterAttributesList, session, sets.Out(), names.Out(), &count);
    for (int i = 0; i < names.size(); ++i)
        if (collector.Wants(names[i])) collector.Add(names[i], sets[i]);
    return result;
}

long ReadOneByOne(Session& session, PrinterCollector& collector)
{
    int count = 0;
    TextList names(count);
    if (const long result = Call(LP_getLogicalPrinterNameList, session, names.Out(), &count)) return result;
    for (const char* name : names) {
        if (!collector.Wants(name)) continue;
        ReceivedSet set;
        if (const long result = Call(LP_getAttributes, session, name, set.Out())) return result;
        collector.Add(name, set.Get());
    }
    return kSuccess;
}
}  // namespace

long CComm_Lumetra::BlockGetDataVirtualPrinters(const String& server,
                                                std::vector<CDataVirtualPrinter>& printers,
                                                const String& name, bool flaggedOnly)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        Session session(LP_closeSession);
        if (const long result = Call(LP_openSession, connection.GetSecondHandle(), session))
            return LossOr(result, kNoPrinterSession);
        PrinterCollector collector(connection.GetCodec(), name, flaggedOnly);
        long result = ReadAllAtOnce(session, collector);
        if (result != kSuccess && !IsConnectionLost(result)) result = ReadOneByOne(session, collector);
        if (result == kSuccess)
            printers.insert(printers.end(), collector.printers.begin(), collector.printers.end());
        return LossOr(result, kLumetraException);
    });
}

long CComm_Lumetra::BlockGetQueueAttributes(const String& server, const String& queue, KeyValues& all,
                                            KeyValues& locked)
{
    return WithConnection(server, [&](CServerTicket& connection) {
        Session session(LP_closeSession);
        ReceivedSet set;
        long result = Call(LP_openSession, connection.GetHandle(), session);
        if (result == kSuccess) result = Call(LP_getAttributes, session, Utf8(queue).c_str(), set.Out());
        for (const RawAttribute& attribute : RawAttributes(set.Get())) {
            all.emplace_back(Wide(attribute.key),
                             connection.GetCodec().ConvertValue_ToUnicode(attribute.key, attribute.value));
            if (attribute.flag) locked.push_back(all.back());
        }
        return result != kSuccess ? result : session.Close();
    });
}

}  // namespace vyx_ap_internal_framework
