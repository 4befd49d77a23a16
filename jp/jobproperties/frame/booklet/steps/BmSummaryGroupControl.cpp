/*
 * Sums up the choices of the earlier steps. Each time it is shown, it fetches the cover, size and
 * layout steps, lets each one refresh itself and walks through its controls to collect names and
 * values. The rows therefore follow what the steps show at that moment, not a list of settings
 * kept here. Together with the binding they go to BookletSummary as titled blocks.
 */
#include "BmSummaryGroupControl.h"

#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/booklet/controls/BookletBlock.h"
#include "jp/jobproperties/frame/booklet/controls/JPUIBMPaperSize.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletBand.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletPicture.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletSummary.h"
#include "jp/jobproperties/jpmanager/rules/BookletCover.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/summary/SettingTexts.h"
#include "jp/jobproperties/ui/controls/numbers/JPUIMargin.h"

#include <wx/stattext.h>

namespace
{
/// What the user could choose in an area: one row for each setting.
class Rows
{
public:
    explicit Rows(JPUISession& session) : m_session(session), m_texts(session) {}

    // Takes the area's own controls first and then goes down into the groups inside it, so the
    // rows keep that order. Hidden and disabled controls are passed over.
    void AddArea(const JPUIContainer& area)
    {
        for (JPUIBase* control : area.GetControls())
            if (control->IsShown() && control->IsThisEnabled()) AddControl(*control);
        if (const auto* group = dynamic_cast<const JPGroupControlBase*>(&area))
            for (const JPUIContainer* inside : group->GetSubGroups())
                AddArea(*inside);
    }

    KeyValues rows;

private:
    void AddControl(JPUIBase& control)
    {
        const String& key = control.GetKey();
        // The first control with a key wins. Several can share one: the boxes for the outside and
        // the inside of the front cover would otherwise give the same row twice.
        if (key.empty() || Has(m_keys, key)) return;
        m_keys.push_back(key);
        String value = GetValue(control);
        // Older printers describe some lengths as mere numbers.
        if (const auto* length = dynamic_cast<JPUIMargin*>(&control); length && !value.empty())
            value = m_texts.GetLengthText(key, LeadingNumber(m_session.GetModel().GetSetting(key)),
                                          length->GetCurrentUnit());
        String name = control.GetNewUIName();
        // The control's own name goes first, and the general name of the setting fills in where it
        // has none.
        if (name.empty()) name = m_texts.GetName(key);
        // The box "Simplex" stands for the opposite of its setting.
        if (key == Key::QZDuplex) m_session.KeyToDisplayString(key, name);
        // Creep that is switched off is left out instead of being listed as off.
        const bool isOff = key == Key::QZBookletCreep && m_session.GetModel().GetSetting(key) == kFalse;
        if (!value.empty() && !isOff) rows.emplace_back(name, value);
        if (control.GetUIType() == ControlKind::BookletPaperSize) AddDocumentSize();
        // The row for the source says only that the content is a spread. The sides it is printed
        // on need a row of their own, since the box for them has the same key and is skipped
        // above.
        if (key == Key::QZBookCoverInType) AddSpread();
    }

    // Papers and mixed media are described by their controls; for the rest the text of the setting
    // is enough.
    String GetValue(JPUIBase& control) const
    {
        if (auto* paper = dynamic_cast<JPUIBMPaperSize*>(&control)) return paper->GetPaperText();
        if (control.GetUIType() == ControlKind::BookletCoverMixedMedia) return control.GetUIText();
        return m_texts.GetText(control.GetKey(), kSelectedJobs);
    }

    void AddSpread()
    {
        const BookletCover cover(m_session);
        if (cover.GetContent() != CoverContent::Spread) return;
        rows.emplace_back(UILanguageManager::Localize(L"Print"),
                          cover.IsSpreadOnBothSides()
                              ? UILanguageManager::Localize(L"Both sides of the cover")
                              : UILanguageManager::Localize(L"Outside of the cover"));
    }

    void AddDocumentSize()
    {
        const String size = m_session.GetJobDocumentSize(kSelectedJobs);
        const String name = m_texts.GetText(Key::PageSize, size, kSelectedJobs);
        // A size without a name gets no row.
        if (!name.empty()) rows.emplace_back(UILanguageManager::Localize(L"Document size"), name);
    }

    JPUISession& m_session;
    const SettingTexts m_texts;
    Strings m_keys;
};
}  // namespace

BmSummaryGroupControl::BmSummaryGroupControl(long session, wxWindow* parent, Steps steps)
    : BookletStep(session, parent, UILanguageManager::Localize(L"Finish")),
      m_steps(std::move(steps)),
      m_type(new BookletBand(this, BookletBand::Welcome, {})),
      m_picture(new BookletPicture(this)),
      m_summary(new BookletSummary(this))
{
    wxWindow* band = AddTitle(UILanguageManager::Localize(L"Summary of your settings"));
    // The band for the type was made in the initializer list, so it would come first in the tab
    // order. Moving the title before it, and then the hint, gives title, hint, type, as on the
    // screen.
    band->MoveBeforeInTabOrder(m_type);
    wxStaticText* hint = UIText::CreateStaticUI(
        this, UILanguageManager::Localize(
                  L"Confirm the settings for your booklet. To change any of the settings, go back."));
    hint->MoveBeforeInTabOrder(m_type);

    auto* contents = new wxBoxSizer(wxHORIZONTAL);
    contents->Add(m_picture, 0, wxRIGHT, 2 * Spacing::Margin);
    contents->Add(m_summary, 1, wxEXPAND);
    GetSizer()->Add(hint, 0, wxALL, Spacing::Margin);
    GetSizer()->Add(m_type, 0, wxLEFT | wxBOTTOM, Spacing::Controls);
    GetSizer()->Add(contents, 1, wxEXPAND | wxLEFT | wxRIGHT | wxBOTTOM, Spacing::Margin);
}

void BmSummaryGroupControl::ShowUIs()
{
    BookletStep::ShowUIs();
    std::vector<SummaryBlock> blocks;
    const std::optional<BookletType> type = GetBookletType(Session());
    const bool hasCover = BookletCover(Session()).IsDefined();
    if (type) {
        wxString heading = UILanguageManager::Localize(L"%s Booklet");
        heading.Replace(L"%s", ::GetName(type->kind));
        m_type->SetText(heading);
        m_picture->ShowBooklet(*type, hasCover);
        // The single row has no name, because the block's title already says "Binding".
        blocks.push_back({UILanguageManager::Localize(L"Binding"), {{{}, ::GetName(type->edge)}}});
    }
    const auto steps = m_steps();
    for (BookletStep* step : steps) {
        // The first step is the one for the cover, which has nothing to tell about a book without
        // one.
        if (step == steps.front() && !hasCover) continue;
        // The other tab may have changed the jobs since.
        step->ShowSettings();
        // Made after the step has refreshed itself, because AddArea goes by what is shown. With
        // new Rows for each step, a key is listed once per step, not once in the whole summary.
        Rows rows(Session());
        rows.AddArea(*step);
        blocks.push_back({step->GetTitle(), std::move(rows.rows)});
    }
    m_summary->ShowBlocks(blocks);
}
