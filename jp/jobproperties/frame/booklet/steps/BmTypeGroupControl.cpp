/*
 * Puts together the first step, where the user picks the kind of booklet, its binding edge and, on
 * some models, whether it has a cover. Kind and edge are two choices on the page but one value of
 * QZRIPBooklet, so m_offers translates between pairs and options. A new edge therefore changes the
 * options behind the list of kinds as well, and both have to be refreshed together.
 */
#include "BmTypeGroupControl.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/frame/booklet/controls/BookletBlock.h"
#include "jp/jobproperties/frame/booklet/controls/OfferedOptions.h"
#include "jp/jobproperties/frame/booklet/pictures/BindingCells.h"
#include "jp/jobproperties/jpmanager/rules/BookletCover.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"

#include <wx/statline.h>
#include <wx/stattext.h>

BmTypeGroupControl::BmTypeGroupControl(long session, wxWindow* parent)
    : BookletStep(session, parent, UILanguageManager::Localize(L"Start"),
                  UILanguageManager::Localize(L"Welcome to the Booklet Maker")),
      m_offers(Model())
{
    wxStaticText* introduction = UIText::CreateStaticUI(
        this, UILanguageManager::Localize(
                  L"This wizard will guide you in creating and defining the properties of \nthe type of book "
                  L"of your choice. Please select the book type and\nbinding edge and click \"Next >\""));
    introduction->SetFont(UIFontOfSize(kTitleFontSize, wxFONTWEIGHT_BOLD));
    m_type = AddType();
    m_cover = Add(new JPUICheckBox(m_sessionId, this, Key::QZBookCoverEnabled, UIFlag::NoLabel));
    wxStaticText* binding = UIText::CreateStaticUI(
        this, UILanguageManager::Localize(L"Binding") + UILanguageManager::Localize(L":"));
    m_cells = new BindingCells(this, [this](BindingEdge edge) { SetBinding(edge); });

    auto* type = new wxBoxSizer(wxHORIZONTAL);
    type->Add(m_type, 0, wxRIGHT, Spacing::Margin);
    type->Add(m_cover, 0, wxALIGN_BOTTOM | wxBOTTOM, Spacing::Tight);
    auto* column = new wxBoxSizer(wxVERTICAL);
    column->Add(introduction, 0, wxBOTTOM, 2 * Spacing::Margin);
    column->Add(type, 0, wxBOTTOM, Spacing::Margin);
    column->Add(binding, 0, wxBOTTOM, Spacing::Related);
    column->Add(m_cells);
    GetSizer()->Add(new wxStaticLine(this), 0, wxEXPAND | wxLEFT | wxRIGHT, Spacing::Controls);
    GetSizer()->Add(column, 0, wxALL | wxALIGN_CENTER_HORIZONTAL, 2 * Spacing::Margin);
}

/// Each type with the present binding, or else with its first.
JPUIBase* BmTypeGroupControl::AddType()
{
    // Passed on as a function because the options depend on the present edge. With a book bound at
    // the top, each kind stands for its option nearest to the top, so a change of kind keeps the
    // edge where it can. Left serves while there is no type.
    const auto offers = [this] {
        const std::optional<BookletType> type = GetBookletType(Session());
        KeyValues options;
        for (const BookletKind kind : m_offers.GetKinds())
            options.emplace_back(m_offers.GetNearestOption({kind, type ? type->edge : BindingEdge::Left}),
                                 ::GetName(kind));
        return options;
    };
    return Add(new OfferedOptions(m_sessionId, this, Key::QZRIPBooklet,
                                  UILanguageManager::Localize1(L"Booklet Type"), UIFlag::Lock, {offers}));
}

void BmTypeGroupControl::SetBinding(BindingEdge edge)
{
    // An edge alone is no valid value, so without a kind the setting stays as it is.
    if (const std::optional<BookletKind> kind = GetBookletKind(Model()))
        SetControlSetting(m_type, m_offers.GetOption({*kind, edge}));
    // The options were built for the old edge and have to be worked out again; ShowUIs then marks
    // the new cell.
    m_type->Reload();
    ShowUIs();
}

void BmTypeGroupControl::ShowUIs()
{
    BookletStep::ShowUIs();
    const BookletCover cover(Session());
    // Show returns true only if the visibility has changed, which saves needless layouts.
    if (m_cover->Show(cover.HasSwitch())) Layout();
    BindingCells::Look look;
    look.cover = cover.IsDefined();
    // The kind is enough to tell which edges are on offer, but a selected cell needs the complete
    // type.
    if (const std::optional<BookletKind> kind = GetBookletKind(Model())) {
        look.kind = *kind;
        look.offered = m_offers.GetEdges(*kind);
    }
    if (const std::optional<BookletType> type = GetBookletType(Session())) look.selected = type->edge;
    m_cells->Show(look);
}
