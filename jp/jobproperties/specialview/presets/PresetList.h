// The entries of a preset chooser, each of which knows what it is. No window is involved.
#pragma once

#include "jp/core/String.h"

struct PresetRow {
    enum Kind {
        kNone,
        /// The job's server preset, which has changed or is gone.
        kMarker,
        kSave,
        kManage,
        kFactoryDefaults,
        kServerDefaults,
        kHeading,
        kServer,
        kLocal,
    };

    Kind kind = kNone;
    /// Of a preset or a heading.
    String name = {};

    /// As the chooser shows it.
    String GetText() const;
    /// Letter case makes no difference to a name.
    bool operator==(const PresetRow& other) const
    {
        return kind == other.kind && name.CmpNoCase(other.name) == 0;
    }
};

using PresetList = std::vector<PresetRow>;

struct PresetSources {
    /// The list of the main window; that of tab presets has neither defaults nor headings.
    bool full = true;
    bool serverDefaults = false;
    /// Stands before each heading.
    String prefix;
    Strings serverNames;
    Strings localNames;
};

PresetList MakePresetList(const PresetSources& sources);

/// "Local Presets" or "Server Presets", behind the prefix if there is one.
String GetPresetsTitle(PresetRow::Kind kind, const String& prefix);

/// A translated message, with the text in quotes in place of its "%s".
wxString WithQuoted(wxString message, const String& text);
