// The pages, or of imposed jobs the sheets, at which chapters begin: "3,9".
#pragma once

#include "jp/jobproperties/ui/controls/texts/JPUIEditText.h"

class MixedMediaEditor;

class ChapterField : public JPUIEditText
{
public:
    ChapterField(MixedMediaEditor& editor, wxWindow* parent);

    /// Other jobs may be chosen now, which count the other way.
    void ShowWhatCounts();
    /// The jobs' own. What the user is typing stays as it is, as long as it means the same.
    void ShowChapters();
    /// Writes what was typed. A conflict that is left gives the former ones back.
    void SetChapters(wxWindow* parent);

    /// Tells of a page that is none, unless the job came with it.
    bool ValidateSetting(wxWindow** bad) override;

protected:
    void OnKillFocus(wxFocusEvent& event) override;

private:
    MixedMediaEditor& m_editor;
    wxStaticText* const m_hint;
};
