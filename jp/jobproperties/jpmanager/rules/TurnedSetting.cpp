#include "TurnedSetting.h"

#include "SettingRules.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

bool TurnedSetting::AreSame(const JobSnapshot& jobs, const JobSnapshot& others) const
{
    return !AnyOf(m_session.GetSelectedJobs(), [&](int job) { return !jobs.IsSame(others, job); });
}

void TurnedSetting::GiveBack(const JobSnapshot& jobs)
{
    const Strings changes = jobs.Restore(m_session.GetSelectedJobs());
    SettingRules(m_session).RenewOffers(changes);
    StrUtl::AppendKeys(changes, m_givenBack, true);
}

void TurnedSetting::Begin(const String& key, bool isWhole)
{
    QZControlInfo& model = m_session.GetModel();
    const JobSnapshot now(model, m_turn ? &m_turn->last : nullptr);
    m_choice = Turn{key, {}, now, now};
    if (isWhole) m_choice->start = now;
    // Otherwise something else has changed since.
    if (!m_turn || !AreSame(now, m_turn->last)) return;
    if (model.IsBookletKey(key) && model.IsBookletKey(m_turn->key)) m_choice->outside = m_turn->outside;
    if (!isWhole || key != m_turn->key || !m_turn->start) return;
    m_choice->start = m_turn->start;
    GiveBack(*m_choice->start);
}

bool TurnedSetting::BeginMode()
{
    Begin(Key::QZRIPBooklet, false);
    GiveBack(m_choice->outside);
    return !m_givenBack.empty();
}

Strings TurnedSetting::End(bool isTaken)
{
    if (!m_choice) return {};
    if (!isTaken) GiveBack(m_choice->last);
    const JobSnapshot now(m_session.GetModel(), &m_choice->last);
    if (!AreSame(now, m_choice->last)) {
        m_choice->last = now;
        m_turn = std::move(m_choice);
    }
    m_choice.reset();
    return std::exchange(m_givenBack, {});
}

Strings TurnedSetting::TakeBack(const Strings& keys)
{
    if (!m_turn || !Has(keys, m_turn->key)) return {};
    if (m_session.GetModel().IsBookletKey(m_turn->key))
        BeginMode();
    else
        Begin(m_turn->key);
    return End(true);
}
