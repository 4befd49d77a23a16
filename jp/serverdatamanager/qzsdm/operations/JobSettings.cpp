// Reading a job's settings, and saving them so that the job on the server fits them as a whole.
#include "Answers.h"
#include "jp/core/StrUtl.h"
#include "jp/platform/Paths.h"

#include <string_view>

namespace sdm
{
namespace
{
using Reconnect = CSDMToAP::Reconnect;

constexpr wchar_t kImposeTemplate[] = L"QZImposeTemplate";
constexpr wchar_t kTemplatePath[] = L"QZTemplatePath";
constexpr wchar_t kUseMaster[] = L"QZUseMaster";
// Values of kImposeTemplate that name no file.
constexpr wchar_t kCustomTemplate[] = L"CustomImposeTemplate";
constexpr wchar_t kNoTemplate[] = L"DefTemplateOpt";

/// A final "*" stands for any rest. Mixed media, page-device mappings, pad covers, slip sheets and cover
/// pages have numbered keys, which must not outlive the entry that they belonged to.
constexpr std::wstring_view kKeysSavedAsAWhole[] = {
    L"RangeNum*",         L"RangeProp*",   L"MM_A*",      L"ChaptersOn",
    L"SubsetFinishing",   L"Chapters",     L"QZMMInUse",  L"QZSPD_MediaType*",
    L"QZSPD_MediaColor*", L"QZSPD_PCMID*", L"PadCover_*", L"SlipSheet_*",
    L"CoverPage_*",
};
constexpr std::wstring_view kImpositionKeys[] = {L"QZImp*", L"ImposeFile.JobFile", L"TmplDispName"};

template <size_t size>
bool IsOneOf(const String& key, const std::wstring_view (&patterns)[size])
{
    const std::wstring_view text = key.ToStdWstring();
    return std::any_of(std::begin(patterns), std::end(patterns), [text](std::wstring_view pattern) {
        if (pattern.back() != L'*') return text == pattern;
        pattern.remove_suffix(1);
        return text.substr(0, pattern.size()) == pattern;
    });
}

/// One save. The settings go first and in one call, so a refusal leaves the job and its files as they were.
class JobSave
{
public:
    JobSave(String server, String job, KeyValues current, KeyValues settings)
        : m_server(std::move(server)),
          m_job(std::move(job)),
          m_current(std::move(current)),
          m_settings(std::move(settings))
    {
    }

    long Run()
    {
        const bool impositionChanged = HasImpositionChanged();
        const String templatePath = TakeTemplatePath();
        ClearLeftOverKeys();
        if (const long result = Processor().BlockSetJobProperties(m_server, m_job, m_settings)) return result;

        if (impositionChanged) {
            if (const long result = UpdateImpositionFile(templatePath)) {
                Undo();
                return result;
            }
        }
        if (HasMasterChanged()) Processor().BlockDeletePageDataFiles(m_server, m_job);
        return SDM_OK;
    }

private:
    String Current(const String& key) const { return StrUtl::GetValue(m_current, key); }
    bool IsSent(const String& key) const { return StrUtl::FindKey(m_settings, key, false) >= 0; }

    bool HasImpositionChanged() const
    {
        return std::any_of(m_settings.begin(), m_settings.end(), [this](const KeyValue& setting) {
            return IsOneOf(setting.key, kImpositionKeys) && setting.value != Current(setting.key);
        });
    }

    bool HasMasterChanged() const
    {
        const String master = Current(kUseMaster);
        return IsSent(kUseMaster) && !master.empty() && master != StrUtl::GetValue(m_settings, kUseMaster);
    }

    /// The local file of the job's template; empty for none. A custom imposition is sent without a template.
    String TakeTemplatePath()
    {
        const bool named = IsSent(kImposeTemplate);
        const String path = StrUtl::GetValue(m_settings, named ? kImposeTemplate : kTemplatePath);
        if (named && path == kCustomTemplate)
            for (const wchar_t* key : {kImposeTemplate, kTemplatePath})
                StrUtl::SetValue(m_settings, KeyValue(key));
        return path == kNoTemplate ? String() : path;
    }

    void ClearLeftOverKeys()
    {
        std::set<String> sent;
        for (const KeyValue& setting : m_settings)
            sent.insert(setting.key);
        KeyValues cleared;
        for (const KeyValue& attribute : m_current)
            if (IsOneOf(attribute.key, kKeysSavedAsAWhole) && !sent.count(attribute.key))
                cleared.emplace_back(attribute.key);
        m_settings.insert(m_settings.begin(), cleared.begin(), cleared.end());
    }

    long UpdateImpositionFile(const String& templatePath) const
    {
        int id = -1;
        Processor().BlockGetPQMId(m_server, m_job, id);
        const String serverPath = L"/not-scsi0/spool/jobconf/job" + std::to_wstring(id) + L".impinfo";
        if (templatePath.empty()) {
            // Most jobs have none to delete.
            Processor().BlockDeleteFile(m_server, serverPath);
            return SDM_OK;
        }
        std::error_code error;
        if (templatePath == kCustomTemplate ||
            !std::filesystem::is_regular_file(platform::ToPath(templatePath), error))
            return SDM_OK;
        return Processor().BlockCopyFile(m_server, templatePath, serverPath, true);
    }

    /// Without it a second try would find the imposition unchanged, and never send the file.
    void Undo() const
    {
        KeyValues before;
        for (const KeyValue& setting : m_settings)
            if (String value = Current(setting.key); value != setting.value)
                before.emplace_back(setting.key, std::move(value));
        Processor().BlockSetJobProperties(m_server, m_job, before);
    }

    const String m_server;
    const String m_job;
    const KeyValues m_current;
    KeyValues m_settings;
};

long ReadJob(CSDMToAP& session, const String& job, Reconnect when, KeyValues& attributes)
{
    return session.WithConnection(when, [&] {
        attributes.clear();
        return Processor().BlockGetJobAttributes(session.Server(), job, attributes);
    });
}
}  // namespace

long GetJobProperties(CSDMToAP& session, const char* job, SDMKeyValueList** settings)
{
    KeyValues attributes;
    const long result = ReadJob(session, ap::Wide(job), Reconnect::kAlsoWhenLost, attributes);
    return result ? result : Store(attributes, settings);
}

long GetJobAttributes(CSDMToAP& session, const char* job, int count, const wchar_t** keys,
                      SDMKeyValueList** out)
{
    if (!job || !out) return SDM_ERR_ARGUMENT;
    KeyValues pairs;
    for (const String& key : ToStrings(keys, count))
        if (String value;
            Processor().BlockGetJobAttribute(session.Server(), ap::Wide(job), key, value) == SDM_OK)
            pairs.emplace_back(key, value);
    return Store(pairs, out);
}

long GetLumetraJobAttributeValue(CSDMToAP& session, const wchar_t* job, const wchar_t* attribute,
                                 wchar_t** value)
{
    String text;
    const long result = Processor().BlockGetJobAttribute(session.Server(), job, attribute, text);
    Store(text, value);
    return result;
}

long PrintSave(CSDMToAP& session, const wchar_t* job, SDMKeyValueList* settings)
{
    KeyValues current;
    if (const long result = ReadJob(session, job, Reconnect::kWhenNotConnected, current)) return result;
    return JobSave(session.Server(), job, std::move(current), ToKeyValues(settings)).Run();
}

long SetJobProperties(CSDMToAP& session, const wchar_t* job, const KeyValues& settings)
{
    if (settings.empty()) return SDM_ERR_FAILED;
    return OkOrFailed(Processor().BlockSetJobProperties(session.Server(), job, settings));
}

long DeleteFile(CSDMToAP& session, const wchar_t* serverPath)
{
    return OkOrFailed(Processor().BlockDeleteFile(session.Server(), serverPath));
}
}  // namespace sdm
