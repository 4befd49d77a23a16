/*
 * Splits one booklet setting into two drop-downs, the kind and the binding edge, and joins them
 * again when it is read. SetUISetting parses the option, selects the kind and has ShowEdges list
 * the edges offered for it. GetUISetting looks up the offered option nearest to the selected pair.
 * m_kinds and m_edges keep the order of the two lists, so a selected index counts for them too.
 */
#include "JPUIBMMaker.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

#include <algorithm>

namespace
{
template <typename Items>
Strings GetNames(const Items& items)
{
    Strings names;
    for (const auto item : items)
        names.push_back(GetName(item));
    return names;
}

template <typename Items, typename Item>
int IndexOf(const Items& items, const Item& item)
{
    const auto found = std::find(items.begin(), items.end(), item);
    return found == items.end() ? wxNOT_FOUND : static_cast<int>(found - items.begin());
}
}  // namespace

// The initializers depend on each other in the order of the header's declarations: the offers give
// the kinds, and the kinds give the names of the first list.
JPUIBMMaker::JPUIBMMaker(long session, wxWindow* parent, int flags)
    : JPUIBaseControl(session, parent, Key::QZRIPBooklet, UILanguageManager::Localize1(L"Booklet Type"),
                      flags),
      m_offers(Model()),
      m_kinds(m_offers.GetKinds()),
      m_pTypeChoice(CreateCNComboBoxControl(GetNames(m_kinds)))
{
    // Neither is cut off, whatever the language.
    m_pTypeChoice->SetWidth(CNTextArrow::GetWidthForText(m_pTypeChoice->GetMaxWidth()));
    // Wide enough for each, as the entries follow the kind.
    m_pBindingChoice = CreateCNComboBoxControl(
        GetNames(std::vector{BindingEdge::Left, BindingEdge::Top, BindingEdge::Right}));
    accessibility::SetName(m_pBindingChoice, UILanguageManager::Localize(L"Binding"));
    m_pBindingChoice->SetWidth(m_pBindingChoice->GetBestSize().x);
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    row->Add(m_pTypeChoice, 0, wxRIGHT, Spacing::Related);
    row->Add(m_pBindingChoice);
    AddSizer(row, wxBOTTOM, Spacing::Tight);
}

void JPUIBMMaker::EnableUI(bool enable)
{
    JPUIBaseControl::EnableUI(enable);
    EnableEdges();
}

void JPUIBMMaker::EnableEdges()
{
    // With a single edge there is nothing to choose. The state of the first list stands for that
    // of the whole control, so a change of edges does not enable the second list in a disabled
    // control.
    m_pBindingChoice->Enable(m_pTypeChoice->IsThisEnabled() && m_edges.size() > 1);
}

void JPUIBMMaker::ShowEdges(BookletKind kind, std::optional<BindingEdge> edge)
{
    if (std::vector<BindingEdge> edges = m_offers.GetEdges(kind); edges != m_edges) {
        m_edges = std::move(edges);
        m_pBindingChoice->DeleteAll();
        for (const String& name : GetNames(m_edges))
            m_pBindingChoice->Append(name);
    }
    // An edge that the kind does not offer ends as wxNOT_FOUND, just like no edge at all.
    m_pBindingChoice->SetSelection(edge ? IndexOf(m_edges, *edge) : wxNOT_FOUND);
    EnableEdges();
}

bool JPUIBMMaker::SetUISetting(const wxString& option)
{
    const auto updating = Updating();
    const std::optional<BookletType> type = BookletType::Find(option);
    m_pTypeChoice->SetSelection(type ? IndexOf(m_kinds, type->kind) : wxNOT_FOUND);
    if (type)
        ShowEdges(type->kind, type->edge);
    else
        ShowEdges(BookletKind::Saddle, std::nullopt);
    // An unknown option selects neither kind nor edge, though the edges for saddle are listed.
    return type.has_value();
}

bool JPUIBMMaker::GetUISetting(wxString& option)
{
    const int kind = m_pTypeChoice->GetSelection();
    if (kind == wxNOT_FOUND) return false;
    const int edge = m_pBindingChoice->GetSelection();
    // The pair need not be an option of its own: after a change of kind, m_edges still holds the
    // edges of the former kind until ShowEdges runs. No selected edge counts as left.
    option =
        m_offers.GetNearestOption({m_kinds[kind], edge == wxNOT_FOUND ? BindingEdge::Left : m_edges[edge]});
    return !option.empty();
}

void JPUIBMMaker::GetUISelection(wxString& name)
{
    wxString option;
    // The name is taken from the option and not from the lists, so it is that of the offered type.
    // The free GetName needs its colons, since wxWindow has a member of that name.
    const std::optional<BookletType> type = GetUISetting(option) ? BookletType::Find(option) : std::nullopt;
    name = type ? ::GetName(*type) : String();
}
