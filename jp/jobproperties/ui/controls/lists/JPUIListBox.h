// The options of a keyword as a list that is always open; those that a constraint blocks are gray.
#pragma once

#include "jp/jobproperties/ui/framework/JPUIBaseControl.h"

class JPUIListBox : public JPUIBaseControl
{
public:
    JPUIListBox(long session, wxWindow* parent, const String& keyword, int flags);
    /// Of the caller's texts. The keyword may be empty.
    JPUIListBox(long session, wxWindow* parent, const String& keyword, const String& label,
                const Strings& items, int flags);

    ControlKind GetUIType() const override { return ControlKind::ListBox; }
    void SetUISelection(long index) override;
    /// A text that is no entry selects none.
    void SetUISelection(const wxString& text) override;
    long GetUISelection() override;
    void GetUISelection(wxString& text) override;
    /// Also grays the entries, since the list never opens.
    bool SetUIFromControl() override;

    void ResetItems(bool currentOnly) override;
    void GetOptions(Strings& options, int start) override;
    /// The selected text stays selected, if it is still there.
    void SetOptions(const Strings& options, bool resize) override;
    void ResetOptions() override;

    CNListBox* GetListBox() const { return m_list; }
    /// Makes it as high as its entries, but no higher than this many rows.
    void SetBestSize(int rows);

private:
    void AddList();

    CNListBox* const m_list;
};
