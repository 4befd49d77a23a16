// The user's presets, as the model holds them, and their file. Changes reach the file with Write. A name is
// unique over all devices, whatever its letter case. No window is involved.
#pragma once

#include "jp/core/String.h"

#include <functional>
#include <optional>
#include <set>

class JPUISession;
struct PresetInfo;

class LocalPresets
{
public:
    /// What to do with a preset to import whose name is in use.
    enum class Duplicate { Replace, Keep, Stop };
    struct ImportResult {
        /// False when nothing has changed.
        bool isReadable = false;
        /// False when some preset was refused; the others are there.
        bool isComplete = false;
        /// The names of those refused, as far as they have one.
        Strings refused;
    };

    LocalPresets(JPUISession& session, const String& file) : m_session(session), m_file(file) {}

    /// Those made for the session's device, in the order of the file.
    Strings GetNames() const;
    Strings GetNamesOfAllDevices() const;

    /// Takes in what other windows have saved and deleted meanwhile. Changes made here and not written yet
    /// stay.
    void CatchUp();
    /// In place of one of that name. No settings stand for the current ones of the jobs.
    [[nodiscard]] bool Store(const String& name, const KeyValues& settings);
    [[nodiscard]] bool Delete(const String& name);
    /// Another preset of the new name goes.
    [[nodiscard]] bool Rename(const String& name, const String& newName);
    /// It catches up first, so that it drops nothing of theirs.
    [[nodiscard]] bool Write();

    [[nodiscard]] bool Export(const String& path);
    ImportResult Import(const String& path, const std::function<Duplicate(const String& name)>& ask);

private:
    /// Nothing unless the whole file can be read.
    std::optional<std::vector<PresetInfo>> Read(const String& path) const;
    /// In place of one of that name.
    bool Put(const PresetInfo& preset);
    void NoteChange(const String& name) { m_unwritten.insert(name.Lower()); }

    JPUISession& m_session;
    const String m_file;
    /// The names, in lower case, that were stored, deleted or renamed since the last Write.
    std::set<String> m_unwritten;
};
