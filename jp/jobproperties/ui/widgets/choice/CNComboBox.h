// The one drop-down. It only holds its entries until it is opened, so their number costs next to nothing.
//
// Each act of the user, with the list or with keys on the closed face, sends in this order:
//   wxEVT_COMMAND_CNTEXTARROW_DROPDOWN   the owner may still change, enable or disable entries
//   wxEVT_COMMAND_DROPDOWN_CLOSED        the selection is set already; id wxID_CANCEL when nothing was chosen
//   wxEVT_CHOICE                         unless cancelled; also when the same entry was picked from the list
// A key on the closed face that leads to a gray entry, or to one with "...", opens the list at that entry.
// Setters send nothing. Texts go in as labels ("&&" stands for "&") and come out as they show.
#pragma once

#include "CNTextArrow.h"
#include "ListEntries.h"

#include <functional>

#include <wx/dynarray.h>

class CNListBox;
class CNPopup;

class CNComboBoxBase : public CNTextArrow, public accessibility::Items
{
public:
    /// Without a width it fits its entries, from 60 to 180 pixels.
    CNComboBoxBase(wxWindow* parent, int id, const wxPoint& pos = wxDefaultPosition,
                   const wxSize& size = wxDefaultSize);

    /// The new entry's index.
    int Append(const wxString& text, bool enable = true);
    /// Replaces the text and enables the entry; outside the list it appends.
    void SetString(int n, const wxString& text);
    void Delete(int n);
    void DeleteAll();

    int GetCount() const { return static_cast<int>(m_entries.size()); }
    /// Empty outside the list.
    wxString GetString(int n) const;
    /// The first entry with this text, else the first that differs only in case, else -1.
    int FindString(const wxString& text) const;

    int GetSelection() const { return m_selection; }
    wxString GetStringSelection() const { return GetString(m_selection); }
    /// Outside the list it clears the selection; an unselectable entry leaves it as it is.
    void SetSelection(int n);
    /// False, and no selection, when there is no such entry.
    bool SetStringSelection(const wxString& text);

    /// A disabled entry is gray, but can be chosen.
    void EnableItem(int n, bool enable);
    bool ItemEnabled(int n) const;
    void SetListItemBackgroundColor(int n, const wxColour& color);
    /// The text color of the disabled entries, in place of the look's gray.
    void SetDisabledColor(const wxColour& color) { m_disabledColor = color; }

    /// Inserts a rule at each position in turn, or appends it. It counts as an entry.
    void AddSeparateLines(const wxArrayInt& positions);
    /// Makes existing entries headings.
    void AddUnSelectable(const wxArrayInt& positions);
    bool IsSelectable(int n) const;

    /// The width of the widest text; GetWidthForText makes it a width of the control.
    int GetMaxWidth() const;
    /// The control's least width. The open list is always as wide as its texts.
    void SetWidth(int width);

    /// Chooses the entry as the user would, with all events. False when it or the control cannot be used.
    bool Choose(int n);
    /// Null while it is closed.
    CNListBox* GetOpenList() const { return m_list; }

    static void RemoveAmp(wxString& text);

    int GetAccessibleRowCount() const override { return GetCount(); }
    accessibility::Item GetAccessibleItem(int row, int column) const override;
    wxString GetAccessibleRowNote(int row) const override { return m_entries[row].GetAccessibleNote(); }
    int GetAccessibleCurrentRow() const override { return m_selection; }
    bool PressAccessibleItem(int row, int) override { return Choose(row); }

protected:
    void SetPictureOf(int n, const wxBitmap& picture, const wxString& note);
    void OpenDropDown() override;
    bool OnKey(const wxKeyEvent& event) override;
    /// A character typed on the closed face; true when it was used.
    virtual bool OnLetter(wxUniChar letter);
    wxSize DoGetBestSize() const override;

private:
    bool Has(int n) const { return n >= 0 && n < GetCount(); }
    void EntriesChanged();
    void ShowSelection();
    /// False when the owner's handler has destroyed the control.
    bool BeginChoice();
    void EndChoice(int n);
    void ShowList(int current);
    void ChooseByKey(const std::function<int()>& target);
    void OnPopupClosed(wxCommandEvent& event);

    ListEntries m_entries;
    int m_selection = -1;
    ListKeys m_keys;
    wxColour m_disabledColor;
    CNPopup* m_popup = nullptr;
    CNListBox* m_list = nullptr;
};

class CNComboBox : public CNComboBoxBase
{
public:
    using CNComboBoxBase::CNComboBoxBase;
};

/// Its entries can have pictures, which the face shows too.
class CNComboBoxImage : public CNComboBoxBase
{
public:
    using CNComboBoxBase::CNComboBoxBase;

    /// 16 x 16 pixels. The note tells screen readers what the picture says.
    void SetPicture(int n, const wxBitmap& picture, const wxString& note) { SetPictureOf(n, picture, note); }
    wxString GetAccessibleValue() const override;
};

class CNChoice : public CNComboBoxBase
{
public:
    using CNComboBoxBase::CNComboBoxBase;
};

/// Keeps entries and shows the selected one, but opens no list: its owner opens a chooser of its own on
/// wxEVT_COMMAND_CNTEXTARROW_DROPDOWN, the only event that it sends.
class CNComboPopup : public CNComboBoxBase
{
public:
    using CNComboBoxBase::CNComboBoxBase;

    int GetAccessibleRowCount() const override { return 0; }
    int GetAccessibleCurrentRow() const override { return -1; }

protected:
    void OpenDropDown() override { CNTextArrow::OpenDropDown(); }
    bool OnKey(const wxKeyEvent& event) override { return CNTextArrow::OnKey(event); }
    bool OnLetter(wxUniChar) override { return false; }
};
