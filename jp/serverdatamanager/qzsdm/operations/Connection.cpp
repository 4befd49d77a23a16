// The session itself: its address, what it lends of its connection, and its callbacks.
#include "Answers.h"
#include "jp/serverdatamanager/qzsdm/data/XmlEscapes.h"

namespace sdm
{
long GetServerIp(CSDMToAP& session, wchar_t** address)
{
    return session.Server().empty() ? SDM_ERR_NO_DATA : Store(session.Server(), address);
}

long GetServerConnectionXML(CSDMToAP& session, wchar_t** document)
{
    const SessionSettings& settings = session.Settings();
    const CSDMToAP::Record data = session.Data();
    std::wstring text = L"<?xml version=\"1.0\"?><JPServerData version=\"1.1\"><Configuration";
    AppendXmlAttribute(text, L"MaxNumCopies", L"99999");
    AppendXmlAttribute(text, L"Locale", data ? data->m_strLocale : settings.locale);
    AppendXmlAttribute(text, L"Encoding", settings.encoding);
    AppendXmlAttribute(text, L"ServerIPAddress", settings.server);
    AppendXmlAttribute(text, L"DeviceName", session.Texts().deviceName);
    if (!settings.user.empty()) {
        AppendXmlAttribute(text, L"UserID", settings.user);
        AppendXmlAttribute(text, L"Pswd", settings.password);
    }
    AppendXmlAttribute(text, L"TemporaryPath", settings.tempPath);
    return Store(text + L"/></JPServerData>", document);
}

long GetLumetraServerHandle(CSDMToAP& session, void** handle)
{
    std::shared_ptr<LumetraServerHandle> connection;
    if (const long result = Processor().GetLumetraServerHandle(session.Server(), connection)) return result;
    *handle = connection.get();
    session.Lend(std::move(connection));
    return SDM_OK;
}

long GetServerEncoding(CSDMToAP& session, void** converter)
{
    if (!converter) return true;
    std::shared_ptr<const wxMBConv> own = Processor().GetServerMBConv(session.Server());
    *converter = const_cast<wxMBConv*>(own.get());
    if (!own) return false;
    session.Lend(std::move(own));
    return true;
}

long GetServerFontEncoding(CSDMToAP& session, int* encoding)
{
    if (session.Server().empty()) return false;
    if (encoding) *encoding = Processor().GetServerFontEncoding(session.Server());
    return true;
}

long SetUserData(CSDMToAP& session, void* data)
{
    session.m_pUserData = data;
    return SDM_OK;
}

long GetUserData(CSDMToAP& session, void** data)
{
    *data = session.m_pUserData;
    return SDM_OK;
}

long RegisterServerDataCallback(CSDMToAP& session, SDMServerDataCallback callback, void* user)
{
    session.Events().RegisterServerDataCallback(callback, user);
    return SDM_OK;
}

long RegisterDeviceStatusCallback(CSDMToAP& session, SDMDeviceStatusCallback callback, void* user)
{
    session.Events().RegisterDeviceStatusCallback(callback, user);
    return SDM_OK;
}

long RegisterServerDisconnectCallback(CSDMToAP& session)
{
    session.Events().WatchConnection(true);
    return SDM_OK;
}

long DeregisterServerDisconnectCallback(CSDMToAP& session)
{
    session.Events().WatchConnection(false);
    return SDM_OK;
}
}  // namespace sdm
