#include "HostSummary.h"

#include "SettingTexts.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

namespace
{
constexpr int kFirstJob = 0;

/// The rows of a host's own list have their label as their key.
bool IsKeyword(const KeyValue& row)
{
    return row.key != row.value;
}

/// Null for a setting that is no size of paper.
const PageSizeForm* FindSizeForm(const String& key)
{
    return key == kPageSize.size ? &kPageSize : key == kPrintSize.size ? &kPrintSize : nullptr;
}

/// Only options have come with their names; numbers, dates and passwords are as the job has them.
String GetFirstText(const JPUISession& session, const String& key, const String& given)
{
    const SettingTexts texts(session);
    if (FindSizeForm(key)) return texts.GetText(key, kFirstJob);
    return session.GetModel().FindOptionControl(key) ? texts.GetText(key, kFirstJob)
                                                     : texts.GetText(key, given, kFirstJob);
}

/// `all` is the list that the setting has come in, by keyword.
String GetUpdatedText(const JPUISession& session, KeyValue setting, const KeyValues& all)
{
    const QZControlInfo& model = session.GetModel();
    // As in a job, a custom size wins over the size that is named beside it.
    if (const PageSizeForm* form = FindSizeForm(setting.key)) {
        const String lengths = StrUtl::GetValue(all, form->customSize);
        String text;
        if (!lengths.empty() && lengths.CompareNoCase(kNoCustomSize) != 0 &&
            model.GetControlOptionNameFromKey(kPageSize.customSize, lengths, text, kFirstJob) >= 0)
            return text;
    }
    model.ConvertSettingToUI(setting.key, setting.value);
    return SettingTexts(session).GetText(setting.key, setting.value, kFirstJob);
}
}  // namespace

HostSummary::HostSummary(long session, wxWindow* parent, const std::vector<SummaryGroup>& groups)
    : JPSummaryUI(session, parent)
{
    const JPUISession& data = *GetControlData(session);
    std::vector<Group> shown;
    for (const SummaryGroup& group : groups) {
        KeyValues& rows = shown.emplace_back(Group{group.group, {}, true}).settings;
        Strings& texts = m_texts.emplace_back();
        for (size_t index = 0; index < group.rows.size(); ++index) {
            const KeyValue& row = group.rows[index];
            // A setting without a name is one that the printer keeps for itself.
            if (IsKeyword(row) && row.value.empty()) continue;
            rows.push_back(row);
            const String& given = group.values.at(index);
            texts.push_back(IsKeyword(row) ? GetFirstText(data, row.key, given) : given);
        }
    }
    SetContents(std::move(shown), {});
    SetInitialSize();
}

bool HostSummary::UpdateSettings(const KeyValues& settings)
{
    const JPUISession& session = *GetControlData(m_sessionId);
    KeyValues byKeyword = settings;
    for (KeyValue& setting : byKeyword)
        StrUtl::AddPrefix(setting.key, L'*');
    TakePageSizeOfHost(session.GetModel(), byKeyword);

    bool found = false;
    for (size_t group = 0; group < m_texts.size(); ++group) {
        for (size_t index = 0; index < m_texts[group].size(); ++index) {
            const KeyValue& row = GetGroups()[group].settings[index];
            for (const KeyValue& setting : IsKeyword(row) ? byKeyword : settings) {
                // Two empty texts end a group in a host's list.
                if (setting.key != row.key || setting == KeyValue()) continue;
                m_texts[group][index] =
                    IsKeyword(row) ? GetUpdatedText(session, setting, byKeyword) : setting.value;
                found = true;
            }
        }
    }
    if (found) UpdateCells();
    return found;
}

JPSummaryUI::Cell HostSummary::GetCell(int group, int setting, int) const
{
    return {m_texts[group][setting]};
}
