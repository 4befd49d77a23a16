// What differs among the kinds of host, as one table. Code asks for a column and never compares types:
//
//     if (session.GetUiType().driver) ...
//
// A new difference is a new column: one line that names the types for which it holds.
#pragma once

#include <initializer_list>

/// The kind of host that a session serves.
enum JP_UI_TYPE : int {
    UITYPE_APPLICATION = 0,  // the job-management application
    UITYPE_DRIVER = 1,
    UITYPE_VIRTUAL_PRINTER = 2,
    UITYPE_HOT_FOLDER = 3,
    UITYPE_APPLICATION_VARIANT = 4,
    UITYPE_EMBEDDED_DRIVER = 5,  // the driver's job properties, inside the host's own view
    UITYPE_PROFILER = 6,
    UITYPE_SERVER_PRESET = 7,
    UITYPE_CUSTOMIZATION = 8,  // the tool that locks and hides settings of a driver
    UITYPE_OTHER = 9,
};

struct UiType {
    constexpr UiType(JP_UI_TYPE type) : id(type) {}
    /// For a JPUIScope.
    static UiType FromScope(int scope);

    /// The columns below are worked out from it, so it stands first.
    JP_UI_TYPE id;

    // The host.
    /// The page size of a job is its print size, and the files of a session are those of its printer.
    bool driver = In({UITYPE_DRIVER, UITYPE_EMBEDDED_DRIVER, UITYPE_CUSTOMIZATION});
    /// A driver that is about to print a document.
    bool printingDriver = In({UITYPE_DRIVER, UITYPE_EMBEDDED_DRIVER});
    /// The jobs are those on a server.
    bool application = In({UITYPE_APPLICATION, UITYPE_APPLICATION_VARIANT});
    /// The window is a panel in the host's view, not a dialog.
    bool embedded = In({UITYPE_EMBEDDED_DRIVER});
    /// Controls and groups can be locked and hidden.
    bool customization = In({UITYPE_CUSTOMIZATION});

    // Saving.
    bool changedOnly = In({UITYPE_APPLICATION, UITYPE_APPLICATION_VARIANT, UITYPE_CUSTOMIZATION});
    bool savesLocks = In({UITYPE_VIRTUAL_PRINTER, UITYPE_SERVER_PRESET, UITYPE_CUSTOMIZATION});

    /// The page size also goes out as the print size, where the printer has no control for that.
    bool savesPrintSize = In({UITYPE_APPLICATION, UITYPE_VIRTUAL_PRINTER, UITYPE_HOT_FOLDER,
                              UITYPE_APPLICATION_VARIANT, UITYPE_SERVER_PRESET, UITYPE_CUSTOMIZATION});
    /// An imposition that is taken away leaves no empty attributes behind.
    bool dropsImposition = In({UITYPE_VIRTUAL_PRINTER, UITYPE_HOT_FOLDER});

    // Loading.
    /// What is edited is no document, but the settings for documents to come.
    bool withoutDocument = In({UITYPE_VIRTUAL_PRINTER, UITYPE_HOT_FOLDER, UITYPE_SERVER_PRESET});
    bool takesDefaultPageSize = !In({UITYPE_APPLICATION});
    /// The imposition template is known by its display name, not by its file.
    bool namesTemplate = In({UITYPE_VIRTUAL_PRINTER});
    bool hasSummary = !In({UITYPE_OTHER});
    bool schedulesPrinting = !In({UITYPE_SERVER_PRESET});

    // What the session offers.
    bool imposition = In({UITYPE_APPLICATION, UITYPE_VIRTUAL_PRINTER, UITYPE_HOT_FOLDER,
                          UITYPE_APPLICATION_VARIANT, UITYPE_SERVER_PRESET});
    /// The imposition plug-in also lists the templates that came with server presets.
    bool listsPresetTemplates = In({UITYPE_SERVER_PRESET});
    /// A server preset brings its locks along.
    bool takesPresetLocks = In({UITYPE_VIRTUAL_PRINTER});
    /// Controls of packages that the server lacks are hidden.
    bool followsPackages = !In({UITYPE_APPLICATION_VARIANT});
    /// A setting may be left to the documents that arrive later.
    bool preservesDocumentSettings = In({UITYPE_HOT_FOLDER});
    /// The same, but for what the server balances, and for make-ready jobs.
    bool preservesUnbalancedSettings = In({UITYPE_APPLICATION_VARIANT});

    // The main window.
    bool quickAccessGroup = !In({UITYPE_DRIVER});
    bool aboutGroup = In({UITYPE_DRIVER});
    bool helpButton = In({UITYPE_DRIVER});
    /// The title bars have the check box of the PDF engine.
    bool pdfEngineBox = In({UITYPE_APPLICATION, UITYPE_HOT_FOLDER});
    /// Print stands in place of OK.
    bool onlyPrints = In({UITYPE_PROFILER});
    /// The job actions that keep the processed job are offered.
    bool holdsProcessedJobs = !In({UITYPE_APPLICATION_VARIANT});
    /// The job reaches its workflow later, with the document; the window sends nothing to the workflow
    /// server.
    bool defersWorkflow =
        In({UITYPE_DRIVER, UITYPE_HOT_FOLDER, UITYPE_EMBEDDED_DRIVER, UITYPE_CUSTOMIZATION});
    bool editsWorkflows = !In({UITYPE_HOT_FOLDER});

    /// What the name of a session's folder begins with.
    const wchar_t* GetSessionName() const;

private:
    constexpr bool In(std::initializer_list<JP_UI_TYPE> types) const
    {
        for (const JP_UI_TYPE type : types)
            if (type == id) return true;
        return false;
    }
};
