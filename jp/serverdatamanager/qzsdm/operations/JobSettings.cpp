// Reading a job's settings, and saving them so that the job on the server fits them as a whole.
#include "Answers.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/TemplateFiles.h"
#include "jp/serverdatamanager/qzsdm/memory/UntouchedEntries.h"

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

using Patterns = std::initializer_list<std::wstring_view>;

// Keys that are numbered, or belong together, so that none may outlive the entries that are saved. A final
// "*" stands for any rest.
const Patterns kMixedMedia = {L"RangeNum*",       L"RangeProp*", L"MM_A*",    L"ChaptersOn",
                              L"SubsetFinishing", L"Chapters",   L"QZMMInUse"};
const Patterns kPageDeviceMapping = {L"QZSPD_MediaType*", L"QZSPD_MediaColor*", L"QZSPD_PCMID*"};
const Patterns kPadCovers = {L"PadCover_*"};
const Patterns kExtraSheets = {L"SlipSheet_*", L"CoverPage_*"};
const Patterns kFamilies[] = {kMixedMedia, kPageDeviceMapping, kPadCovers, kExtraSheets};
const Patterns kImpositionKeys = {L"QZImp*", L"ImposeFile.JobFile", L"TmplDispName"};

bool IsAmong(const String& key, const Patterns& patterns)
{
    const std::wstring_view text = key.ToStdWstring();
    return AnyOf(patterns, [text](std::wstring_view pattern) {
        if (pattern.back() != L'*') return text == pattern;
        pattern.remove_suffix(1);
        return text.substr(0, pattern.size()) == pattern;
    });
}

/// To the server an empty value is none.
std::map<String, String> GetFamily(const KeyValues& settings, const Patterns& family)
{
    std::map<String, String> members;
    for (const KeyValue& setting : settings)
        if (!setting.value.empty() && IsAmong(setting.key, family))
            members.insert({setting.key, setting.value});
    return members;
}

long ReadJob(CSDMToAP& session, const String& job, Reconnect when, KeyValues& attributes)
{
    return session.WithConnection(when, [&] {
        attributes.clear();
        return Processor().BlockGetJobAttributes(session.Server(), job, attributes);
    });
}

/// One save. The settings go before the imposition file, so a refusal leaves the job and its file as they
/// were; what has been changed before a failure is taken back.
class JobSave
{
public:
    JobSave(CSDMToAP& session, String job, KeyValues current, KeyValues settings)
        : m_session(session),
          m_job(std::move(job)),
          m_lackedFile(session.Jobs().LacksFile(m_job)),
          m_current(std::move(current)),
          m_settings(std::move(settings))
    {
    }

    long Run()
    {
        KeepUntouchedSettings();
        bool impositionChanged = m_lackedFile || HasImpositionChanged();
        const String templatePath = TakeTemplatePath();
        const bool hasFile = TemplateFiles::MayUpload(templatePath);
        impositionChanged |= hasFile && IsTemplateTouched();
        if (TemplateFiles::IsWithheld(templatePath) && templatePath != Current(kImposeTemplate) &&
            templatePath != Current(kTemplatePath))
            return SDM_ERR_FAILED;
        String impositionFile;
        if (impositionChanged && (hasFile || templatePath.empty()))
            if (const long result = FindImpositionFile(hasFile, impositionFile)) return result;

        for (const Patterns& family : kFamilies)
            SaveFamilyAsAWhole(family);
        long result = m_session.WithConnection(Reconnect::kAlsoWhenLost, [this] { return Send(m_settings); });
        if (result == SDM_OK && !impositionFile.empty())
            result = UpdateImpositionFile(templatePath, impositionFile);
        if (result != SDM_OK) {
            if (!TakeBack() && impositionChanged) m_session.Jobs().SetLacksFile(m_job, true);
            return result;
        }

        if (m_lackedFile) m_session.Jobs().SetLacksFile(m_job, false);
        if (HasMasterChanged()) Processor().BlockDeletePageDataFiles(m_session.Server(), m_job);
        return SDM_OK;
    }

private:
    String Current(const String& key) const { return StrUtl::GetValue(m_current, key); }
    bool IsSent(const String& key) const { return HasKey(m_settings, key); }

    long Send(const KeyValues& settings) const
    {
        return Processor().BlockSetJobProperties(m_session.Server(), m_job, settings);
    }

    bool HasImpositionChanged() const
    {
        return AnyOf(m_settings, [this](const KeyValue& setting) {
            return IsAmong(setting.key, kImpositionKeys) && setting.value != Current(setting.key);
        });
    }

    /// The user has chosen or edited it. Its file may then be another under the same name.
    bool IsTemplateTouched() const
    {
        const UntouchedEntries* untouched = UntouchedEntries::Get();
        return untouched && !HasKey(untouched->GetSettings(), kImposeTemplate);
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

    void KeepUntouchedSettings()
    {
        if (!UntouchedEntries::Get()) return;
        for (const auto& [key, last] : UntouchedEntries::Get()->GetSettings()) {
            const String now = Current(key);
            for (KeyValue& setting : m_settings)
                if (now != last && setting.key == key) setting.value = now;
        }
    }

    void SaveFamilyAsAWhole(const Patterns& family)
    {
        const auto isMember = [&](const KeyValue& pair) { return IsAmong(pair.key, family); };
        const UntouchedEntries* untouched = UntouchedEntries::Get();
        if (untouched && GetFamily(m_settings, family) == GetFamily(untouched->GetEntries(), family)) {
            EraseIf(m_settings, isMember);
            return;
        }
        KeyValues cleared;
        for (const KeyValue& attribute : m_current)
            if (isMember(attribute) && !IsSent(attribute.key)) cleared.emplace_back(attribute.key);
        m_settings.insert(m_settings.begin(), cleared.begin(), cleared.end());
    }

    // ------------------------------------------------------------------ The imposition file

    /// On the server. A job without a queue number can have none.
    long FindImpositionFile(bool needed, String& path) const
    {
        int id = -1;
        if (const long result = Processor().BlockGetPQMId(m_session.Server(), m_job, id)) return result;
        if (id >= 0) path = L"/not-scsi0/spool/jobconf/job" + std::to_wstring(id) + L".impinfo";
        return id >= 0 || !needed ? SDM_OK : SDM_ERR_FAILED;
    }

    long UpdateImpositionFile(const String& templatePath, const String& path) const
    {
        if (!templatePath.empty())
            return Processor().BlockCopyFile(m_session.Server(), templatePath, path, true);
        const long result = Processor().BlockDeleteFile(m_session.Server(), path);
        return result == LUMETRA_NOT_FOUND ? SDM_OK : result;  // most jobs have none
    }

    /// Long lists travel in parts, of which some may have arrived.
    bool TakeBack() const
    {
        KeyValues now;
        const bool known = ReadJob(m_session, m_job, Reconnect::kAlsoWhenLost, now) == SDM_OK;
        KeyValues before;
        for (const KeyValue& setting : m_settings)
            if (String value = Current(setting.key);
                value != (known ? StrUtl::GetValue(now, setting.key) : setting.value))
                before.emplace_back(setting.key, std::move(value));
        return before.empty() ||
               m_session.WithConnection(Reconnect::kAlsoWhenLost, [&] { return Send(before); }) == SDM_OK;
    }

    CSDMToAP& m_session;
    const String m_job;
    const bool m_lackedFile;
    const KeyValues m_current;
    KeyValues m_settings;
};

}  // namespace

long GetJobProperties(CSDMToAP& session, const char* job, SDMKeyValueList** settings)
{
    KeyValues attributes;
    if (const long result = ReadJob(session, ap::Wide(job), Reconnect::kAlsoWhenLost, attributes))
        return result;
    for (const KeyValue& attribute : attributes)
        TemplateFiles::ReceiveAttribute(attribute.key.utf8_string().c_str(), attribute.value);
    return Store(attributes, settings);
}

long GetJobAttributes(CSDMToAP& session, const char* job, int count, const wchar_t** keys,
                      SDMKeyValueList** out)
{
    if (!job || !out) return SDM_ERR_ARGUMENT;
    const String id = ap::Wide(job);
    KeyValues pairs;
    for (const String& key : ToStrings(keys, count)) {
        String value;
        const long result = Processor().BlockGetJobAttribute(session.Server(), id, key, value);
        if (ap::IsConnectionLost(result)) return result;
        if (result == SDM_OK) pairs.emplace_back(key, value);
    }
    if (pairs.empty()) {
        // The server does not say whether it lacks the attributes or the job.
        Strings jobs;
        if (const long result = Processor().BlockGetJobList(session.Server(), jobs)) return result;
        if (!Has(jobs, id)) return ap::kJobNotFound;
    }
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

long GetJobAttribute(CSDMToAP& session, const wchar_t* job, const wchar_t* attribute, wchar_t** value,
                     wchar_t** shown)
{
    String text;
    if (const long result = Processor().GetJobAttribute(session.Server(), job, attribute, text))
        return result;
    SDMText copy = MakeSDMText(text);
    Store(text, shown);
    *value = copy.release();
    return SDM_OK;
}

long QueryJobAttribute(CSDMToAP& session, const wchar_t* job, const wchar_t* attribute, wchar_t** value)
{
    String text;
    const long result = Processor().BlockGetJobAttribute(session.Server(), job, attribute, text);
    return result ? SDM_ERR_FAILED : Store(text, value);
}

long PrintSave(CSDMToAP& session, const wchar_t* job, SDMKeyValueList* settings)
{
    KeyValues sent = ToKeyValues(settings);
    TemplateFiles::Send(sent);
    KeyValues current;
    if (const long result = ReadJob(session, job, Reconnect::kAlsoWhenLost, current)) return result;
    return JobSave(session, job, std::move(current), std::move(sent)).Run();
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

long CopyFile(CSDMToAP& session, const wchar_t* from, const wchar_t* to, bool upload)
{
    return OkOrFailed(Processor().BlockCopyFile(session.Server(), from, to, upload));
}
}  // namespace sdm
