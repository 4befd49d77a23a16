/*
 * Offers the two gang-up types as radio buttons on the QZRIPBooklet setting, with a picture beside
 * them and the paper and sheet blocks below. The picture is drawn from the model and not from the
 * controls, so it shows what the model has accepted. Both the page's ShowUIs and the sheet block's
 * ShowStates end in ShowPicture, which keeps it current after a change in either.
 */
#include "BmUIGangupPrint.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/booklet/controls/PaperBlock.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletPicture.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/numbers/JPUIMargin.h"

namespace
{
// Option keys of QZRIPBooklet, compared with the model's strings, so they must match them exactly.
constexpr wchar_t kCutAndStack[] = L"Speed";
constexpr wchar_t kRepeat[] = L"Double";

/// The booklet types that are none.
class GangupType : public JPUIBaseControl
{
public:
    GangupType(long session, wxWindow* parent)
        : JPUIBaseControl(session, parent, Key::QZRIPBooklet, UILanguageManager::Localize1(L"Gang-up type"),
                          UIFlag::Lock)
    {
        Strings options;
        Model().GetControlOptionKeys(m_strKey, options);
        Strings names;
        for (const String& option : options) {
            // m_options and names grow together, so a radio's index is also its index in
            // m_options. If the model lists another type, then Speed, then Double, radio 0 is
            // Speed and radio 1 is Double.
            if (!IsOneOf(option, {kCutAndStack, kRepeat})) continue;
            m_options.push_back(option);
            names.emplace_back();
            Model().GetControlOptionName(m_strKey, option, names.back());
        }
        CreateRadioButtonUI(names, UIFlag::RadiosInColumn);
    }

    ControlKind GetUIType() const override { return ControlKind::BookletRadios; }
    long GetUISelection() override { return m_radios.GetSelection(); }
    void GetUISelection(wxString& name) override
    {
        // Negative while no radio is selected, which gives an empty name.
        const int index = m_radios.GetSelection();
        name = index < 0 ? wxString() : m_radios.GetButton(index)->GetLabelText();
    }
    using JPUIBaseControl::SetUISelection;
    bool SetUISetting(const wxString& option) override
    {
        // Searches the filtered list, not the model's full one. The result is true even for an
        // option that has no radio here.
        m_radios.SetSelection(StrUtl::FindString(m_options, option));
        return true;
    }
    bool GetUISetting(wxString& option) override
    {
        const int index = m_radios.GetSelection();
        // Without a selection the caller's string stays as it was and the result is false.
        if (index >= 0) option = m_options[index];
        return index >= 0;
    }

private:
    Strings m_options;
};

class SheetBlock : public BookletBlock
{
public:
    SheetBlock(long session, wxWindow* parent, BmUIGangupPrint* page)
        : BookletBlock(session, parent, L"GangupSheet", UILanguageManager::Localize(L"Page Alignment")),
          m_page(page)
    {
        const auto [left, right] = CreateSizers();
        // The model names the margin key that applies; if it is not offered, the left column stays
        // empty.
        if (const String key = Model().GetBookMarginKey(); Offers(key))
            Place(left, Add(new JPUIMargin(m_sessionId, this, key,
                                           UILanguageManager::Localize1(L"Increase gutter by"), UIFlag::Row,
                                           true)));
        Place(right, AddChoice(Key::QZDuplex));
    }

    // Needed for every job, so the block is made at the first ShowUIs and never hidden by the
    // page.
    static bool IsNeeded(JPUISession&) { return true; }

private:
    /// That of the page shows both sides of the sheet.
    void ShowStates() override { m_page->ShowPicture(); }

    // Not owned. The page is also this block's parent window, so it outlives the block.
    BmUIGangupPrint* const m_page;
};
}  // namespace

BmUIGangupPrint::BmUIGangupPrint(long session, wxWindow* parent)
    : BmGroupControlBase(session, parent, KeyValue(L"GangupPrint"))
{
    auto* type = Add(new GangupType(m_sessionId, this));
    // Must exist before the first ShowUIs, since ShowPicture uses it without a check.
    m_picture = new BookletPicture(this);
    auto* head = new wxBoxSizer(wxHORIZONTAL);
    head->Add(m_picture, 0, wxRIGHT, Spacing::Margin);
    head->Add(type, 0, wxALIGN_CENTER_VERTICAL);
    GetSizer()->Add(head, 0, wxALL, Spacing::Margin);
    AddBlock<PaperBlock>();
    AddBlock<SheetBlock>(this);
}

void BmUIGangupPrint::ShowUIs()
{
    // The blocks are settled first and the picture is drawn last, even if a block has already
    // asked for it on the way.
    BmGroupControlBase::ShowUIs();
    ShowPicture();
}

void BmUIGangupPrint::ShowPicture()
{
    // The first value is true for Double alone; Speed, like any other value, gives the picture
    // without repetition.
    m_picture->ShowGangUp({Model().GetSetting(Key::QZRIPBooklet) == kRepeat,
                           Model().GetSetting(Key::QZDuplex), Session().IsLandscapeJob()});
}
