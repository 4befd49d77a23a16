/*
 * Puts a text under or beside a drop-down and lays the parent out again when that text changes.
 * The note is made once, hidden, and from then on its visibility follows whether it has text. The
 * punch type control derives its note from the chosen option, after each reading of the setting
 * and after each successful write.
 */
#include "JPUIComboBoxWithTextCtl.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/ui/drawing/UIResourceManager.h"

#include <wx/stattext.h>

namespace
{
constexpr int kNoteLines = 2;
constexpr int kPunchNoteWidth = 260;
constexpr int kEastAsianPunchNoteWidth = 220;

int PunchNoteWidth()
{
    // "zh" counts with any ending, Japanese only as plain "ja": "zh_TW" gives 220 and "de" gives
    // 260.
    const wxString language = UIResourceManager::GetLanguageCode();
    return language.StartsWith(L"zh") || language == L"ja" ? kEastAsianPunchNoteWidth : kPunchNoteWidth;
}
}  // namespace

JPUIComboBoxWithTextCtl::JPUIComboBoxWithTextCtl(long session, wxWindow* parent, const String& keyword,
                                                 int flags)
    : JPUIComboBox(session, parent, keyword, flags)
{
}

JPUIComboBoxWithTextCtl::JPUIComboBoxWithTextCtl(long session, wxWindow* parent, const String& keyword,
                                                 const String& label, const Strings& options, int flags)
    : JPUIComboBox(session, parent, keyword, label, options, flags)
{
}

// Runs as the initializer of m_pTextCtl, thus after the base constructor. It starts hidden because
// setting an empty text on an empty note returns early and would not hide it.
wxStaticText* JPUIComboBoxWithTextCtl::CreateNote()
{
    wxStaticText* note = AddStaticTextCtl({}, true, !HasUIFlag(UIFlag::ExtrasBeside));
    note->Hide();
    return note;
}

void JPUIComboBoxWithTextCtl::SetStaticTxtCtlLabelToolTip(const String& label, const String& tip, int width)
{
    m_pTextCtl->SetToolTip(tip);
    wxString text = label;
    if (width != wxDefaultCoord && !text.empty())
        SetMultiLinesLocale(m_pTextCtl, text, width, false, kNoteLines);
    // Compared after wrapping, since the label holds the wrapped text; an unchanged note then
    // costs no layout.
    if (text == m_pTextCtl->GetLabelText()) return;
    m_pTextCtl->SetLabelText(text);
    m_pTextCtl->Show(!text.empty());
    InvalidateBestSize();
    LayoutParent(this);
}

bool JPUIPunchHoleType::SetUIFromControl()
{
    const bool shown = JPUIComboBoxWithTextCtl::SetUIFromControl();
    DisplayMultipunchMessage();
    return shown;
}

int JPUIPunchHoleType::SetControlFromUI()
{
    const int result = JPUIComboBoxWithTextCtl::SetControlFromUI();
    if (result >= 0) DisplayMultipunchMessage();
    return result;
}

void JPUIPunchHoleType::DisplayMultipunchMessage()
{
    // Returning here leaves the note as it was.
    if (IsSimpleUI() || !Model().IsShowMultiPunchDescription() || !Model().m_bBidi) return;
    String key;
    DisplayStringToOptionKey(GetUIText(), key);
    String note;
    // Case does not matter, but the whole key has to match. Any other key leaves the text empty,
    // which hides the note.
    if (key.CompareNoCase(L"MultiPunch") == 0 || key.CompareNoCase(L"DoubleMultiPunch") == 0)
        note = UILanguageManager::Localize(
            L"Crease and perforation settings must be set on GBC punch unit screen");
    SetStaticTxtCtlLabelToolTip(note, note, PunchNoteWidth());
}
