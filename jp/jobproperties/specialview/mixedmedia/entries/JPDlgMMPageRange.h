// Other media for some pages or sheets, or for pages that are printed on tabs. The booklet maker chooses the
// paper of a book's body in it, reads GetMediaChanges, and writes by itself.
#pragma once

#include "JPDlgMixedMedia.h"

#include <memory>

class ConstraintsSuspended;
class JPUIEditText;

class JPDlgMMPageRange : public JPDlgMixedMedia
{
public:
    JPDlgMMPageRange(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task);
    ~JPDlgMMPageRange() override;

    void ShowMediaSettings(const KeyValues& settings);
    /// Those that the user has changed since they were shown.
    KeyValues GetMediaChanges() const;

protected:
    Strings GetOpenKeys() const override;
    bool SaveSettings() override;
    void SaveLocation(const wxPoint& position) override;

private:
    void CreateRange(wxSizer& sizer);
    bool WriteHostRange();

    std::unique_ptr<ConstraintsSuspended> m_duplexOff;
    /// Null where the range is given.
    JPUIEditText* m_range = nullptr;
    JPUIMedia* m_media = nullptr;
    String m_shownRange;
};
