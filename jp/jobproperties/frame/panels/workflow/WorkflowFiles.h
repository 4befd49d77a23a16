// The data of workflows as files in the private temporary folder, and the editor that changes them. The files
// are numbered, since a server's names are not fit for paths; they go with this object.
#pragma once

#include "jp/core/String.h"

#include <map>

class WorkflowFiles
{
public:
    WorkflowFiles() = default;
    ~WorkflowFiles() { Clear(); }
    WorkflowFiles(const WorkflowFiles&) = delete;
    WorkflowFiles& operator=(const WorkflowFiles&) = delete;

    /// The file need not exist. Empty when there is no private folder.
    String GetPath(const String& workflow);
    bool Exists(const String& workflow);

    /// Runs the editor until the user closes it; false when it does not start.
    bool Edit(const String& workflow);
    /// The editor has saved it, and the server has not got that yet.
    bool IsEdited(const String& workflow) { return m_files[workflow].edited; }
    void Clear();

private:
    struct File {
        String path;
        bool edited = false;
    };
    std::map<String, File> m_files;
};
