// The document in which a host describes one job to send: its file, its settings, and what shall happen to
// it. include/vyxjp/jpw2.h shows one.
#pragma once

#include "jp/core/String.h"

#include <optional>

struct JobTicket {
    /// For the imposition plug-in to convert or to print.
    struct File {
        String source;
        String output;
        String range;
    };

    /// None for a text that is no XML document.
    static std::optional<JobTicket> Read(const wchar_t* text);

    /// Those of the root, but for the action.
    KeyValues attributes;
    String action;
    String type;
    String name;
    String source;
    String output;
    std::vector<File> files;
    KeyValues settings;
    KeyValues imposeSettings;
};
