// What the choice of a medium, or of one of its properties, decides about the other settings of an entry. The
// dialogs show that step by step; a host's call takes it at once.
#pragma once

#include "jp/core/String.h"

class JPUISession;
class QZControlInfo;

class EntryMedium
{
public:
    /// `settings` are those of the entry.
    EntryMedium(const JPUISession& session, const KeyValues& settings);

    /// Of the family, that in which the sheets are now; empty when it has none.
    String FindSizeName(const String& family) const;
    /// The choices with all that follows: a size ends former lengths, a medium brings what is its own, and
    /// what it has otherwise ends it, though not the rest that it has brought. `properties` are what such an
    /// entry can have. Empty for a family that has no medium in this size.
    KeyValues Complete(KeyValues choices, const Strings& properties);
    /// What the medium has of these properties where the entry leaves them open. Without the medium, it needs
    /// them to stay on such paper.
    KeyValues GetUnnamed(const Strings& properties) const;

private:
    /// What the medium has of these properties, but for what is chosen.
    void Bring(const String& medium, const String& sizeName, const Strings& properties,
               KeyValues& choices) const;
    void CompleteSize(KeyValues& choices) const;
    bool Has(const String& medium, const KeyValue& setting) const;
    KeyValues GetSettingsOf(const String& medium, const String& sizeName) const;

    const JPUISession& m_session;
    const QZControlInfo& m_model;
    KeyValues m_settings;
};
