/*
 * Builds the block for a booklet's papers, with the body on the left and the cover on the right,
 * and adapts it to the present booklet type. The constructor creates just the controls that suit
 * the printer and its booklet maker. ShowStates then works on those alone: it names the body's
 * list, shows or hides what belongs to wrap-cover books, and lets the edit buttons follow their
 * lists.
 */
#include "PaperBlock.h"

#include "JPUIBMPaperSize.h"
#include "JPUIBMPaperSource.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/frame/booklet/dialogs/BookPaperDialogs.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"

namespace
{
/// The only booklet maker with a choice between one side and two.
constexpr int kBookletMaker31 = 31;

/// "Simplex" is checked while duplex is off.
class SimplexBox : public JPUICheckBox
{
public:
    SimplexBox(long session, wxWindow* parent)
        : JPUICheckBox(session, parent, Key::QZDuplex, UILanguageManager::Localize1(L"Simplex"),
                       UIFlag::CheckRow)
    {
    }

    bool SetUISetting(const wxString& option) override
    {
        const auto updating = Updating();
        // The sense is reversed: the box is checked for the option that turns duplex off, and
        // cleared for any other.
        SetUISelection(option == kFalse ? 1L : 0L);
        return true;
    }

    bool GetUISetting(wxString& option) override
    {
        option = IsChecked() ? String(kFalse) : GetTwoSidedOption();
        return true;
    }

private:
    /// The first that the booklet allows.
    String GetTwoSidedOption() const
    {
        // The options are tested against the booklet type that is set now, so clearing the box can
        // give another result after a change of type.
        const KeyValue booklet(Key::QZRIPBooklet, Model().GetSetting(Key::QZRIPBooklet));
        Strings options;
        Model().GetControlOptionKeys(m_strKey, options);
        for (const String& option : options) {
            bool excluded = false;
            Model().IsControlOptionConstrainedByOption({m_strKey, option}, booklet, excluded);
            // Takes the model's order: if the first two-sided option is excluded and the second is
            // not, the second is returned.
            if (option != kFalse && !excluded) return option;
        }
        // Without an allowed two-sided option the setting stays one-sided, even though the box was
        // cleared.
        return kFalse;
    }
};
}  // namespace

bool PaperBlock::HasSimplex(const QZControlInfo& model)
{
    if (model.m_iBMVersion != kBookletMaker31 || model.IsControlHidden(Key::QZDuplex)) return false;
    bool excluded = false;
    // Asks about wrap-cover books and not about the present type, because the block is built once
    // while the type can change later. ShowStates shows the box for those books only. Where they
    // exclude one-sided printing, there would be nothing to choose.
    model.IsControlOptionConstrainedByOption({Key::QZDuplex, kFalse}, {Key::QZRIPBooklet, L"WrapCoverBook"},
                                             excluded);
    return !excluded;
}

// ---------------------------------------------------------------------- Building

PaperBlock::PaperBlock(long session, wxWindow* parent)
    : BookletBlock(session, parent, L"BookletPaper", UILanguageManager::Localize(L"Paper Size"))
{
    const int version = Model().m_iBMVersion;
    const auto [left, right] = CreateSizers();
    m_body.size = Add(new JPUIBMPaperSize(m_sessionId, this, UIFlag::Row));
    Place(left, m_body.size);
    if (HasSimplex(Model())) {
        m_simplex = Add(new SimplexBox(m_sessionId, this));
        Place(left, m_simplex);
    }

    if (JPUIBase* size = MakeCoverSize(m_sessionId, this, UIFlag::Row)) {
        m_cover.size = Add(size);
        Place(right, size);
    }
    // The tray is offered for booklet makers before 4 only, while the edit buttons further down
    // are for 4 and later, so a block has one or the other.
    if (version < kBookletMaker4 && Offers(Key::QZBookCoverTray)) {
        m_coverTray = Add(new JPUIBMPaperSource(m_sessionId, this, UIFlag::Row));
        Place(right, m_coverTray);
    }
    m_reduction = Session().IsQZBookletReduceComboBoxUI(Key::QZBookletReduce)
                      ? AddChoice(Key::QZBookletReduce)
                      : AddCheckBox(Key::QZBookletReduce);
    Place(right, m_reduction);

    if (version < kBookletMaker4) return;
    // In a row of their own, as one paper can have a line more than the other.
    const auto [ofBody, ofCover] = CreateSizers();
    m_body.edit = AddEditButton(ofBody, EditBodyPaper);
    // The button is tied to the list: ShowStates reads the size control of each paper that has an
    // edit button, so there must be no button without one.
    if (m_cover.size) m_cover.edit = AddEditButton(ofCover, EditCoverPaper);
}

JPUIBase* PaperBlock::AddEditButton(wxSizer* column, bool (*edit)(JPUIContainer&))
{
    JPUIBase* button = AddButton(UILanguageManager::Localize1(L"&Edit"), [this, edit] { edit(*this); });
    auto* line = new wxBoxSizer(wxHORIZONTAL);
    line->Add(button, 0, wxLEFT, GetIndent());
    column->Add(line, 0, wxBOTTOM, Spacing::Controls);
    return button;
}

// ---------------------------------------------------------------------- Showing

void PaperBlock::ShowStates()
{
    const std::optional<BookletKind> kind = GetBookletKind(Model());
    const bool isBook = kind == BookletKind::WrapCover;
    // Without a known type the label stays general. A saddle booklet gives the label for 2-up. A
    // wrap-cover book gives the label for the body if a cover size stands beside it to be told
    // apart, and the one for 1-up if not.
    const String name = UILanguageManager::Localize(!kind          ? L"Paper Size"
                                                    : !isBook      ? L"Paper Size for 2-up"
                                                    : m_cover.size ? L"Body Paper Size"
                                                                   : L"Paper Size for 1-up");
    if (m_body.size->GetNewUIName() != name) m_body.size->SetNewUIName(name);

    for (wxWindow* ofBook :
         std::initializer_list<wxWindow*>{m_body.edit, m_simplex, m_cover.size, m_cover.edit, m_coverTray})
        ShowOnlyIf(isBook, ofBook);
    // Outside wrap-cover books the reduction is always shown. Within them it gives way where the
    // printer offers book scaling.
    ShowOnlyIf(!isBook || !Offers(Key::QZBookScaling), m_reduction);
    // Where the present medium fixes its size, the list still offers other media.
    if (Model().IsPCFamilySupported() && !BodyPapers(Session()).GetMedium().empty() && CanEdit(Key::QZPCMID))
        m_body.size->EnableUI(Rules().Allows(m_body.size->GetKey()));
    // Has to follow the lines above, which may just have enabled the body's list again.
    // IsThisEnabled asks for the list's own state, so a disabled parent does not count.
    for (const Paper& paper : {m_body, m_cover})
        if (paper.edit) paper.edit->EnableUI(paper.size->GetUIHandle()->IsThisEnabled());
}
