// While it lives, the constraints between tray and duplex are those of a wrapped booklet's cover.
#pragma once

#include "jp/jobproperties/jpmanager/session/JPUISession.h"

class CoverConstraints
{
public:
    explicit CoverConstraints(JPUISession& session) : m_session(session)
    {
        session.GetModel().GetBookletCoverDynamicConstraints(m_options, m_others, m_states);
        Exchange();
    }
    ~CoverConstraints() { Exchange(); }
    CoverConstraints(const CoverConstraints&) = delete;
    CoverConstraints& operator=(const CoverConstraints&) = delete;

private:
    /// A second call takes back the first.
    void Exchange() { m_session.SetBookletCoverDynamicConstraints(m_options, m_others, m_states); }

    JPUISession& m_session;
    KeyValues m_options;
    KeyValues m_others;
    std::vector<bool> m_states;
};
