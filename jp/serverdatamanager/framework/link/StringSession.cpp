#include "StringSession.h"

namespace vyx_ap_internal_framework
{

long StringSession::Open(long device, const char* locale, const std::string& encoding)
{
    const std::string wanted = locale ? locale : Utf8(m_connection.GetTextLocale());
    const long result = Call(LOCL_openSession, m_connection.GetHandle(), static_cast<int>(device),
                             wanted.c_str(), encoding.c_str(), m_own);
    if (result == kSuccess) m_session = m_own;
    return result;
}

long StringSession::Share(long device)
{
    m_own.Close();
    // That one speaks the language of whoever has made the connection.
    if (m_connection.GetTextLocale() != m_connection.GetLocale())
        for (const std::string& encoding :
             {std::string(kUtf8), Utf8(m_connection.GetCodec().GetEncodingName())})
            if (Open(device, nullptr, encoding) == kSuccess) return kSuccess;
    m_session = m_connection.GetLOCLSession(device);
    return m_session ? kSuccess : kDataSourceNotFound;
}

long StringSession::OpenOrShare(long device)
{
    const long result = Open(device);
    return result == LUMETRA_NO_LOCALE || result == LUMETRA_NO_ENCODING ? Share(device) : result;
}

long StringSession::Get(const char* context, const char* key, String& text)
{
    Text answer;
    const long result = context ? Call(LOCL_getStringWithContext, m_session, context, key, answer.Out())
                                : Call(LOCL_getString, m_session, key, answer.Out());
    if (result == kSuccess && answer) text = Decode(answer.Get());
    return result;
}

long StringSession::Get(const Strings& contexts, const Strings& keys, Strings& texts)
{
    TextArray keyArray(keys), contextArray;
    for (size_t i = 0; i < keys.size(); ++i)
        contextArray.Add(i < contexts.size() ? Utf8(contexts[i]) : "");
    int count = keyArray.size();
    TextList answers(count);
    if (const long result = Call(LOCL_getStringsWithContext, m_session, contextArray.Pointers(true),
                                 keyArray.Pointers(), answers.Out(), &count))
        return result;
    for (const char* answer : answers)
        texts.push_back(Decode(answer));
    return kSuccess;
}

String StringSession::Label(const char* context, const char* key)
{
    String label = L"+++" + Wide(key) + L"+++";
    if (m_loss == kSuccess) m_loss = OnlyLoss(Get(context, key, label));
    return label;
}

String StringSession::Decode(const char* text) const
{
    // Some servers answer in their own encoding although they accepted UTF-8.
    const wxString utf8 = m_own.IsOpen() && text ? wxString::FromUTF8(text) : wxString();
    return utf8.empty() ? m_connection.GetCodec().Decode(text) : String(utf8);
}

}  // namespace vyx_ap_internal_framework
