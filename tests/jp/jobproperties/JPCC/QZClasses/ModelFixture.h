// Feature models from small descriptions that stand in the tests.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/description/QZStatementReader.h"

#include <gtest/gtest.h>
#include <memory>
#include <string>

#include <wx/ffile.h>
#include <wx/filename.h>

// Settings that tests make, unlike any of a real printer.
inline constexpr wchar_t kPaper[] = L"*Paper";
inline constexpr wchar_t kStaple[] = L"*Staple";

/// A file that lasts as long as the object.
class TemporaryFile
{
public:
    explicit TemporaryFile(const std::string& text, const char* extension = "ppd")
    {
        const wxString unique = wxFileName::CreateTempFileName("model");
        m_path = unique + "." + extension;
        wxRenameFile(unique, m_path);
        wxFFile(m_path, "wb").Write(text.data(), text.size());
    }
    ~TemporaryFile() { wxRemoveFile(m_path); }
    TemporaryFile(const TemporaryFile&) = delete;
    TemporaryFile& operator=(const TemporaryFile&) = delete;

    const wxString& Path() const { return m_path; }

private:
    wxString m_path;
};

inline std::unique_ptr<QZControlInfo> NewModel(CTRL_SCOPE scope = SCOPE_APPLICATION, bool bidi = false)
{
    return std::make_unique<QZControlInfo>(false, bidi, scope, PDL_POSTSCRIPT, eLanguage(0), false);
}

/// A model as a session gets it: read from the description and initialized. The test fails when the
/// description cannot be read.
inline std::unique_ptr<QZControlInfo> LoadModel(const char* description, CTRL_SCOPE scope = SCOPE_APPLICATION)
{
    auto model = NewModel(scope);
    const TemporaryFile file(description);
    EXPECT_EQ(model->LoadFile(file.Path()), 0) << model->GetLoadError().GetMessage().utf8_string();
    model->InitDuplicateControls();
    model->InitControls(scope);
    return model;
}
