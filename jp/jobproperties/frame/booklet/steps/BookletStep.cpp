/*
 * Gives the wizard's steps their common frame: a band with title or greeting at the top, an
 * optional unit choice in it, and subtitles for the blocks below. A derived step calls AddUnit in
 * its constructor if it wants the unit.
 */
#include "BookletStep.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/frame/booklet/controls/BookletBlock.h"
#include "jp/jobproperties/frame/booklet/controls/UnitChoice.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletBand.h"
#include "jp/jobproperties/ui/widgets/WidgetSupport.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/radiobut.h>

BookletStep::BookletStep(long session, wxWindow* parent, const String& title)
    : BookletStep(session, parent, title, {})
{
}

BookletStep::BookletStep(long session, wxWindow* parent, const String& title, const String& greeting)
    : BmGroupControlBase(session, parent, KeyValue({}, title))
{
    SetBackgroundColour(*wxWHITE);
    m_band = greeting.empty() ? new BookletBand(this, BookletBand::Title, title)
                              : new BookletBand(this, BookletBand::Welcome, greeting);
    accessibility::SetName(this, title);
    GetSizer()->Add(m_band, 0, wxEXPAND | wxBOTTOM, Spacing::Related);
}

void BookletStep::AddUnit()
{
    m_unit = CreateUnitUI(m_band);
    m_band->AddRight(m_unit);
}

void BookletStep::FocusContents()
{
    // The unit sits in the band and not in a group, so starting at the first group passes it by.
    wxWindow* contents = GetSubGroups().empty() ? this : static_cast<wxWindow*>(GetSubGroups().front());
    contents->SetFocus();
    // Tab would go to the chosen button as well.
    if (const auto* first = dynamic_cast<wxRadioButton*>(wxWindow::FindFocus()))
        if (wxRadioButton* chosen = FindChosenRadio(*first->GetParent())) chosen->SetFocus();
}

wxWindow* BookletStep::AddTitle(const String& title)
{
    // A title that ends in a question mark, plain or full-width, gets no colon: "Summary of your
    // settings" becomes "Summary of your settings:", while a question stays as it is.
    const bool isQuestion = !title.empty() && wxString(L"?\xFF1F").Contains(title.Last());
    auto* band = new BookletBand(this, BookletBand::Subtitle,
                                 isQuestion ? wxString(title) : title + UILanguageManager::Localize(L":"));
    GetLayoutSizer()->Add(band, 0, wxEXPAND | wxLEFT | wxRIGHT | wxTOP, Spacing::Controls);
    return band;
}

void BookletStep::ShowUIs()
{
    // m_unit is null in a step that never called AddUnit. The band is laid out again only if the
    // visibility has changed.
    if (m_unit && m_unit->Show(AreWrapCoverBooks(Model()))) m_band->Layout();
    BmGroupControlBase::ShowUIs();
}
