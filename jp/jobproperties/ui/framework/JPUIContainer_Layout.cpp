// Sub-headers, sizes and scrolling.
#include "JPPanelHeader.h"
#include "JPUIContainer.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"

String JPUIContainer::GetGroupName() const
{
    return m_pSubHeader ? m_pSubHeader->GetTitle() : String();
}

JPPanelHeader* JPUIContainer::AddSubHeader(const String& title, bool expanded, const wxBitmap& bitmap,
                                           wxSizer* sizer)
{
    auto* header = new JPJobSubHeader(this, title, bitmap,
                                      UIFontOfSize(kSubHeaderFontSize, wxFONTWEIGHT_BOLD), *wxBLACK);
    header->AddArrowButton(expanded);
    (sizer ? sizer : GetLayoutSizer())->Add(header, 0, wxEXPAND | wxRIGHT, Spacing::Controls);
    return header;
}

wxWindow* JPUIContainer::GetControlContainer()
{
    wxWindow* outermost = this;
    while (dynamic_cast<UIContainer_X*>(outermost->GetParent()))
        outermost = outermost->GetParent();
    return outermost;
}

void JPUIContainer::DynamicLayout()
{
    UIBase_X::LayoutParent(this);
}

void JPUIContainer::SetUIVisible(wxWindow* scrolled)
{
    UIBase_X::MakeVisible(scrolled, this);
    UIBase_X::MakeVisible(scrolled, m_pSubHeader);
}

void JPUIContainer::SetSameWidth(wxSizer* a, wxSizer* b, wxSizer* c)
{
    const int width = std::max({a->GetMinSize().x, b->GetMinSize().x, c ? c->GetMinSize().x : 0});
    for (wxSizer* sizer : {a, b, c})
        if (sizer) sizer->SetMinSize(width, wxDefaultCoord);
}

void JPUIContainer::SetSameHeight(wxSizer* a, wxSizer* b)
{
    const wxSize sizeA = a->GetMinSize();
    const wxSize sizeB = b->GetMinSize();
    const int height = std::max(sizeA.y, sizeB.y);
    a->SetMinSize(sizeA.x, height);
    b->SetMinSize(sizeB.x, height);
}
