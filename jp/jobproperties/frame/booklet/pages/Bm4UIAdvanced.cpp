/*
 * Builds the page from parts, each a test and a factory that the base class keeps, so most
 * controls come into being only when the booklet first needs them. The key getters at the top
 * serve two callers: the finisher panels build their controls from them, and GetKeysOfOtherGroups
 * reports the same keys for one job, so a change to a getter reaches both. The head alone is built
 * at once in the constructor. On each refresh ShowUIs settles the head from the session first and
 * then leaves the parts to the base.
 */
#include "Bm4UIAdvanced.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/booklet/controls/CoverBlocks.h"
#include "jp/jobproperties/frame/booklet/controls/JPUIBMMaker.h"
#include "jp/jobproperties/frame/booklet/controls/PaperBlock.h"
#include "jp/jobproperties/frame/booklet/controls/PositionBlocks.h"
#include "jp/jobproperties/frame/booklet/controls/TrimBlock.h"
#include "jp/jobproperties/frame/booklet/controls/UnitChoice.h"
#include "jp/jobproperties/frame/booklet/dialogs/BookletDialogs.h"
#include "jp/jobproperties/frame/booklet/offers/BookletModes.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletPicture.h"
#include "jp/jobproperties/frame/subgroups/finishing/FinisherPanels.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/specialview/mixedmedia/panel/JPUIMixedMedia.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/jobproperties/ui/framework/JPDlgContainer.h"
#include "jp/jobproperties/ui/support/JPDovrikAnalytics.h"

namespace
{
/// Two blocks side by side.
template <typename Left, typename Right>
class Pair : public BmGroupControlBase
{
public:
    // The sizer must be set before the blocks are added, because AddBlock puts their places into
    // it. ShowUIs runs here since the page's Make looks for children as soon as the pair is
    // constructed, and destroys an area that has none.
    Pair(long session, wxWindow* parent, const KeyValue& group) : BmGroupControlBase(session, parent, group)
    {
        SetSizer(new wxBoxSizer(wxHORIZONTAL));
        AddBlock<Left>();
        AddBlock<Right>();
        ShowUIs();
    }

private:
    /// The pair has one.
    wxWindow* AddTitle(const String&) override { return nullptr; }
};

bool IsFolded(JPUISession& session)
{
    return GetBookletKind(session.GetModel()) == BookletKind::Saddle;
}

bool IsBookWithTrimmerUnit(JPUISession& session)
{
    return AreWrapCoverBooks(session.GetModel()) && session.IsQT861Installed();
}

bool HasMixedMedia(JPUISession& session)
{
    return AreWrapCoverBooks(session.GetModel()) && session.GetModel().m_bMixedMediaBooklet;
}

// ---------------------------------------------------------------------- Panels of the finisher

Strings GetKeysForBooklets(const QZControlInfo& model, const wchar_t* subGroup)
{
    Strings keys;
    model.GetSubGroupControls(Key::FPFinishing, subGroup, keys);
    // Keeps just the controls that the model flags for booklets; the rest of the sub-group stays
    // on the finishing page.
    EraseIf(keys, [&](const String& key) { return !model.ControlHasFlag(key, L"Booklet"); });
    return keys;
}

Strings GetFoldKeys(const JPUISession& session)
{
    const QZControlInfo& model = session.GetModel();
    Strings keys;
    // QS326 is the precondition for both keys below. With QC274 alone the list stays empty; with
    // QS326 and QC274 but no QF538 it holds at most QZDummyCrease.
    if (!session.IsQS326Installed()) return keys;
    if (session.IsQF538Installed()) keys = GetKeysForBooklets(model, Key::FPFold);
    // The test is on QZCrease, but the key that goes into the list is QZDummyCrease.
    if (session.IsQC274Installed() && model.FindQZControlFromKeyword(Key::QZCrease))
        StrUtl::AppendKeys({Key::QZDummyCrease}, keys, true);
    return keys;
}

Strings GetTrimKeys(const JPUISession& session)
{
    // Either unit is enough here, unlike for folding: with QS317 alone a saddle booklet has trim
    // controls but no fold controls.
    if (!session.IsQS326Installed() && !session.IsQS317Installed()) return {};
    return GetKeysForBooklets(session.GetModel(), Key::FPTrim);
}

Strings GetProfileKeys(const JPUISession& session)
{
    // Taken as the model lists them, without the filter on the Booklet flag that fold and trim
    // keys go through.
    Strings keys;
    session.GetModel().GetSubGroupControls(Key::FPFinishing, Key::FPFinisherProfile, keys);
    return keys;
}

// A template so that each instance is a plain function that fits MakePanel. JPUITrim is
// constructed without a FinisherForm; "if constexpr" keeps the call with four arguments from being
// compiled for it.
template <typename Panel>
JPUIContainer* MakePanelOf(JPGroupControls& page, const KeyValue& subGroup, const Strings& keys)
{
    if constexpr (std::is_same_v<Panel, JPUITrim>)
        return new Panel(page.GetSessionId(), &page, subGroup, keys);
    else
        return new Panel(page.GetSessionId(), &page, subGroup, keys, FinisherForm::Booklet);
}
}  // namespace

Strings GetKeysOfOtherGroups(const JPUISession& session, int job)
{
    const QZControlInfo& model = session.GetModel();
    // The layout mode and the kind are read for the given job, while the installed units are those
    // of the session.
    const LayoutMode mode = GetBookletSelFromOptionKey(model.GetSetting(Key::QZRIPBooklet, job));
    if (mode == LayoutMode::Normal) return {};
    // Descriptions hide the medium of the cover from ordinary controls.
    Strings keys = {Key::QZCoverSizePCMID, Key::QZCoverSizePCSizeName, Key::QZDuplex};
    const std::optional<BookletKind> kind = GetBookletKind(model, job);
    // Another kind, or none, leaves just the three keys above.
    if (kind == BookletKind::Saddle) {
        StrUtl::AppendKeys(GetFoldKeys(session), keys, true);
        StrUtl::AppendKeys(GetTrimKeys(session), keys, true);
    } else if (kind == BookletKind::WrapCover) {
        if (session.IsQT861Installed()) StrUtl::AppendKeys(GetProfileKeys(session), keys, true);
        // Creasing a wrap-cover book asks for QC274 alone, not for QS326 as GetFoldKeys does, and
        // lists the real crease keys instead of the dummy one.
        if (session.IsQC274Installed()) StrUtl::AppendKeys({Key::QZCrease, Key::QZCreaseType}, keys, true);
    }
    // Comes last so that it covers the fixed keys as well as the appended ones: a key without a
    // setting control in the model is dropped, whichever branch added it.
    EraseIf(keys, [&](const String& key) { return !model.FindSettingControl(key); });
    return keys;
}

// ---------------------------------------------------------------------- The page

Bm4UIAdvanced::Bm4UIAdvanced(long session, wxWindow* parent)
    : BmGroupControlBase(session, parent, KeyValue(Key::FPBookletMaker))
{
    // The order of these calls is the order on the page, and later the tab order, because every
    // part reserves its place now even if it is made much later. The head has to exist before the
    // first ShowUIs, which uses its picture, cover and unit without a null check.
    GetSizer()->Add(CreateHead(), 0, wxEXPAND | wxALL, Spacing::Margin);
    AddBlock<TrimBlock>();
    AddFinisherPanel(IsBookWithTrimmerUnit, Key::FPFinisherProfile, GetProfileKeys,
                     MakePanelOf<JPUIFinisherProfile>);
    AddBlock<PaperBlock>();
    // The left block's test decides for the whole pair: while CoverContentBlock is not needed,
    // SpineBlock is hidden with it, whatever its own IsNeeded says.
    AddPart(CoverContentBlock::IsNeeded, [this]() -> TitledArea {
        return {new Pair<CoverContentBlock, SpineBlock>(m_sessionId, this, KeyValue(L"BookletCover")),
                UILanguageManager::Localize(L"Cover Content")};
    });
    AddBlock<AlignmentBlock>();
    AddBlock<CreepBlock>();
    // The empty title means no heading and so nothing to fold this pair with.
    AddPart(BodyPositionBlock::IsNeeded, [this]() -> TitledArea {
        return {
            new Pair<BodyPositionBlock, CoverPositionBlock>(m_sessionId, this, KeyValue(L"BookletPositions")),
            {}};
    });
    AddBlock<SubsetBlock>();
    AddFinisherPanel(IsFolded, Key::FPFold, GetFoldKeys, MakePanelOf<JPUIFold>);
    AddFinisherPanel(IsFolded, Key::FPTrim, GetTrimKeys, MakePanelOf<JPUITrim>);
    AddPart(HasMixedMedia, [this]() -> TitledArea {
        MixedMediaEditor* editor = MixedMediaEditor::Of(Session());
        // An empty result is final for this page: Make uses up the factory, so the editor is not
        // asked for again.
        if (!editor) return {};
        return {new JPUIMixedMedia(*editor, this, JPUIMixedMedia::Place::Booklet),
                UILanguageManager::Localize(L"Mixed Media")};
    });
}

// The lambda keeps the pointer subGroup and not a copy of its text, so pass a constant that
// outlives the page.
void Bm4UIAdvanced::AddFinisherPanel(IsNeeded isNeeded, const wchar_t* subGroup,
                                     Strings (*getKeys)(const JPUISession&), MakePanel make)
{
    AddPart(isNeeded, [=]() -> TitledArea {
        // Read when the panel is first needed, not when the page is built, and fixed from then on
        // because the factory runs once. Without keys the part gets neither panel nor heading.
        const Strings keys = WithoutHidden(getKeys(Session()));
        if (keys.empty()) return {};
        KeyValue group(subGroup);
        // Fills group.value, which serves both the panel and, localized, its heading.
        Model().GetSubGroupName(Key::FPFinishing, subGroup, group.value);
        return {make(*this, group, keys), UILanguageManager::Localize1(group.value)};
    });
}

wxSizer* Bm4UIAdvanced::CreateHead()
{
    m_picture = new BookletPicture(this);
    auto* type = Add(new JPUIBMMaker(m_sessionId, this, UIFlag::Lock));
    m_cover =
        Add(new JPUICheckBox(m_sessionId, this, Key::QZBookCoverEnabled, UIFlag::NoLabel | UIFlag::Lock));
    m_unit = CreateUnitUI(this);

    auto* settings = new wxBoxSizer(wxVERTICAL);
    settings->Add(type, 0, wxBOTTOM, Spacing::Controls);
    settings->Add(m_cover, 0, wxBOTTOM, Spacing::Controls);
    // The booklet maker's dialog shows this page too.
    if (!JPDlgContainer::Of(this)) {
        auto* wizard = new JPUIBase(m_sessionId, this, wxID_ANY,
                                    UILanguageManager::Localize1(L"Launch Wizard") + L"...");
        // The wizard may leave the booklet with another type or cover, so the page is brought up
        // to date once it returns.
        wizard->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) {
            JPDovrikAnalytics::ButtonAction("Launch Booklet Wizard", {});
            RunBookletWizard(m_sessionId, this);
            ShowUIs();
        });
        // Tab order follows creation, and the button is created after the unit choice although it
        // stands above it.
        wizard->MoveBeforeInTabOrder(m_unit);
        settings->Add(wizard, 0, wxBOTTOM, Spacing::Controls);
    }
    settings->Add(m_unit);
    auto* head = new wxBoxSizer(wxHORIZONTAL);
    head->Add(m_picture, 0, wxRIGHT, Spacing::Margin);
    head->Add(settings, 1, wxALIGN_CENTER_VERTICAL);
    return head;
}

void Bm4UIAdvanced::ShowUIs()
{
    // Cover and type are read afresh on each call; the page keeps no copy that could become stale.
    const BookletCover cover(Session());
    const std::optional<BookletType> type = GetBookletType(Session());
    static_cast<wxWindow*>(m_picture)->Show(type.has_value());
    if (type) m_picture->ShowBooklet(*type, cover.IsDefined());
    // Both calls need their own statement: joined directly with ||, a change of the unit would
    // skip the call for the cover.
    const bool unitChanged = m_unit->Show(cover.IsWrapped());
    const bool coverChanged = m_cover->Show(cover.HasSwitch());
    if (unitChanged || coverChanged) DynamicLayout();
    // Shows the parts and lays out again if one of them changed. The base holds its own pointer to
    // the same unit control, set by CreateUnitUI, and refreshes it there.
    BmGroupControlBase::ShowUIs();
}
