#include "HostSummary.h"

#include "SettingTexts.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

namespace
{
constexpr int kFirstJob = 0;

/// The rows of a host's own list have their label as their key.
bool IsKeyword(const KeyValue& row)
{
    return row.key != row.value;
}
}  // namespace

HostSummary::HostSummary(long session, wxWindow* parent, const std::vector<SummaryGroup>& groups)
    : JPSummaryUI(session, parent)
{
    const JPUISession& data = *GetControlData(session);
    std::vector<Group> shown;
    for (const SummaryGroup& group : groups) {
        shown.push_back({group.group, group.rows, true});
        Strings& texts = m_texts.emplace_back(group.values);
        texts.resize(group.rows.size());
        // Only options have names; numbers, dates and passwords have come as they are.
        for (size_t row = 0; row < texts.size(); ++row)
            if (IsKeyword(group.rows[row]) && !data.GetModel().FindOptionControl(group.rows[row].key))
                texts[row] = SettingTexts(data).GetText(group.rows[row].key, texts[row], kFirstJob);
    }
    SetContents(std::move(shown), {});
    SetInitialSize();
}

bool HostSummary::UpdateSetting(const KeyValue& setting)
{
    const JPUISession& session = *GetControlData(m_lSession);
    String keyword = setting.key;
    StrUtl::AddPrefix(keyword, L'*');

    bool found = false;
    for (size_t group = 0; group < m_texts.size(); ++group) {
        const KeyValues& rows = GetGroups()[group].settings;
        for (size_t row = 0; row < rows.size(); ++row) {
            if (rows[row].key != setting.key && rows[row].key != keyword) continue;
            String& text = m_texts[group][row] = setting.value;
            if (IsKeyword(rows[row])) {
                session.GetModel().ConvertSettingToUI(rows[row].key, text);
                text = SettingTexts(session).GetText(rows[row].key, text, kFirstJob);
            }
            found = true;
        }
    }
    if (found) UpdateCells();
    return found;
}

JPSummaryUI::Cell HostSummary::GetCell(int group, int setting, int) const
{
    return {m_texts[group][setting]};
}
