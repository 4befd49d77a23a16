/*
 * Shows the gloss switch and, in a frame, the gloss level with its range and a warning. Either
 * part is left out if its keyword is hidden or not among the keys. Locking or hiding the switch
 * applies to the level as well.
 */
#include "JPUIGroupGlossLevel.h"

#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

#include <wx/statbox.h>
#include <wx/stattext.h>

namespace
{
constexpr int kNoteWidth = 280;
}  // namespace

JPUIGroupGlossLevel::JPUIGroupGlossLevel(long session, wxWindow* parent, const KeyValue& subGroup,
                                         const Strings& keys)
    : JPFeatureControls(session, parent, subGroup)
{
    const Strings shown = WithoutHidden(keys);
    if (Has(shown, Key::QZGlossAdjustment)) AddRow(AddUI(Key::QZGlossAdjustment));
    if (Has(shown, Key::QZGlossLevel)) AddLevel();
}

void JPUIGroupGlossLevel::AddLevel()
{
    auto* frame = new wxStaticBoxSizer(wxVERTICAL, this);
    JPUIBase* level = Add(GetControlUI(frame->GetStaticBox(), Key::QZGlossLevel, UIFlag::LabelInLine));
    if (!level) return;
    long min = 0;
    long max = 0;
    int step = 0;
    // A range from -5 to 5 reads "(-5 - 5)"; a control that reports no range gets no such text.
    if (level->GetControlRange(min, max, step))
        level->AddStaticTextCtl(wxString::Format("(%ld - %ld)", min, max), true, false);

    wxString text = UILanguageManager::Localize(
        L"Note: Decreasing or increasing the gloss level adjustment sharply may cause defective image "
        L"prints.");
    UIBase_X::SetMultiLinesLocale(level, text, kNoteWidth);
    // Inside the control, so that it is gray when that is.
    auto* column = new wxBoxSizer(wxVERTICAL);
    // The level's present sizer becomes the first row of the new column, with the note beneath it.
    column->Add(level->GetSizer());
    column->Add(level->AddStaticTextCtl(text, false, true), 0, wxTOP, Spacing::Related);
    // False keeps the old sizer from being deleted, which is vital because it now lives inside the
    // column.
    level->SetSizer(column, false);

    frame->Add(level, 0, wxALL, Spacing::Related);
    GetLayoutSizer()->Add(frame, 0, wxLEFT, Spacing::Margin + GetIndent());
    GetLayoutSizer()->AddSpacer(Spacing::Controls);
}

bool JPUIGroupGlossLevel::StandsForAll(const String& key) const
{
    return key == Key::QZGlossAdjustment;
}
