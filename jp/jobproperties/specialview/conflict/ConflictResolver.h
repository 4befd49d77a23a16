// The conflict that the model has on record, and what would solve it in each of the jobs being edited. It
// needs no window, and changes nothing before Apply.
#pragma once

#include "jp/core/String.h"

#include <optional>
#include <set>
#include <vector>

class JPUISession;
class QZControlInfo;

class ConflictResolver
{
public:
    struct Change {
        String keyword;
        String current;
        String proposed;
        /// Those that need it; empty for all that are edited.
        std::vector<int> jobs;
    };

    /// `documentSize` is what "SameAsPageSize" reads as; empty asks the window, then the model.
    explicit ConflictResolver(JPUISession& session, const String& documentSize = {});

    /// The setting that the user asked for, then those that stand against it.
    const KeyValues& GetConflicts() const { return m_conflicts; }
    const std::vector<Change>& GetChanges() const { return m_changes; }
    /// There is a solution, and every job can take it.
    bool IsResolvable() const { return m_resolvable; }
    /// That, and the printer's description says that the user need not be asked.
    bool IsAutoSolved() const;
    bool ChangesOnly(const Strings& keywords) const;
    bool DeletesMixedMedia() const;
    /// The proposed settings, then the one that the user asked for.
    KeyValues GetKeySettings() const;

    // In the user's words.
    String GetName(const String& keyword) const;
    /// As the printer of these jobs calls it, or that of the window.
    String GetValueText(const KeyValue& setting, const std::vector<int>& jobs = {}) const;

    /// Writes the solution and the setting that was asked for. The `kept` settings do not follow from it.
    void Apply(const Strings& kept = {});
    /// The same, if the user need not be asked and none of the `kept` settings changes.
    bool ApplyUnasked(const Strings& kept);

private:
    void Examine(const std::vector<int>& jobs);
    /// What the user has asked for.
    KeyValue GetRequest() const;
    /// For a job of another printer than the window's.
    void ExamineOnOwnPrinter(int job, const KeyValue& request);
    void Add(const KeyValues& conflicts, const KeyValues& changes, const std::vector<int>& jobs);
    void AddChange(const Change& change);
    void MatchSizeNames();
    std::optional<String> FindSizeName(const Change& sizeName) const;
    bool CanSet(const Change& change) const;
    bool IsAutoSolved(const Change& change) const;
    /// Those of the jobs, or of all that are edited.
    std::set<const QZControlInfo*> GetPrinters(const std::vector<int>& jobs) const;
    bool IsMixedMediaOff(const Change& change) const;
    bool IsFamilyKey(const String& keyword) const;
    void Write(const Change& change);
    String NameBlockingEntries() const;

    JPUISession& m_session;
    const String m_documentSize;
    KeyValues m_conflicts;
    std::vector<Change> m_changes;
    bool m_resolvable = true;
};
