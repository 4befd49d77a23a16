// While it lives, the constraints between tray and duplex are those of a wrapped booklet's cover.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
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

/// The same for the media of the catalog, which need not suit how the body is printed.
class CoverCatalogConstraints
{
public:
    explicit CoverCatalogConstraints(JPUISession& session)
        : m_model(session.GetModel()), m_ofBody(m_model, {Key::QZDuplex, Key::InputSlot}), m_ofCover(session)
    {
        m_model.SetPaperCatalogDynamicConstraint(true);
    }
    ~CoverCatalogConstraints() { m_model.SetPaperCatalogDynamicConstraint(false); }
    CoverCatalogConstraints(const CoverCatalogConstraints&) = delete;
    CoverCatalogConstraints& operator=(const CoverCatalogConstraints&) = delete;

private:
    QZControlInfo& m_model;
    const ConstraintsSuspended m_ofBody;
    const CoverConstraints m_ofCover;
};

/// How the body is printed and stapled forbids no card around it.
inline const Strings kKeysOfBodyAlone = {Key::QZDuplex, Key::QZStapler};
