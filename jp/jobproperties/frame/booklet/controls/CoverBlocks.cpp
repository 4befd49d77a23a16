/*
 * Builds the blocks for the cover of a booklet: its content and printed sides, its medium, and its
 * spine. The constructors create controls according to what the printer offers, and ShowStates
 * then shows or hides them according to the selected jobs, so a block need not be rebuilt when the
 * jobs change. BookletCover is made afresh for each question and translates between the content of
 * a cover and the option that stands for it. The content block and the medium block take their
 * medium controls from the same function.
 */
#include "CoverBlocks.h"

#include "JPUIBMCoverMixedMedia.h"
#include "JPUIBMPaperSize.h"
#include "JPUIBMPaperSource.h"
#include "OfferedOptions.h"
#include "jp/core/StrFmt.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletPicture.h"
#include "jp/jobproperties/frame/booklet/pictures/DetectedSpine.h"
#include "jp/jobproperties/frame/subgroups/finishing/FinisherPanels.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/radios/JPUIRadioButton.h"

#include <wx/stattext.h>

CoverLook GetCoverLook(JPUISession& session)
{
    const BookletCover cover(session);
    CoverLook look;
    // Jobs without a common booklet type leave the edge at its default.
    if (const std::optional<BookletType> type = GetBookletType(session)) look.edge = type->edge;
    look.hasSpine = cover.IsWrapped();
    // Where no content can be told, Separate is assumed, and CoverContentBlock then shows the rows
    // for the front and the back.
    look.content = cover.GetContent().value_or(CoverContent::Separate);
    // The index serves as the CoverFace, so both arrays follow the order of that enum, and
    // `canSwitch` needs at least as many entries as `printed`.
    for (size_t face = 0; face < look.printed.size(); ++face) {
        look.printed[face] = cover.IsPrinted(static_cast<CoverFace>(face));
        look.canSwitch[face] = cover.CanSwitch(static_cast<CoverFace>(face));
    }
    return look;
}

namespace
{
constexpr int kCoversApart = 82;

/// The caller lists and places them.
std::vector<JPUIBase*> MakeCoverMedium(BookletBlock& block)
{
    const QZControlInfo& model = block.Model();
    const long session = block.GetSessionId();
    // From this version on one control does the whole work. Below it there may be two, one or
    // none, so callers have to loop over the result.
    if (model.m_iBMVersion >= kBookletMaker4)
        return {new JPUIBMCoverMixedMedia(session, &block, UIFlag::Row)};
    std::vector<JPUIBase*> controls;
    // Descriptions hide it from the ordinary controls.
    if (model.FindQZControlFromKeyword(Key::QZCoverSizePCMID))
        controls.push_back(new JPUIBMCoverMedia(session, &block, UIFlag::Row));
    if (!model.IsControlHidden(Key::QZBookCoverTray))
        controls.push_back(new JPUIBMPaperSource(session, &block, UIFlag::Row));
    return controls;
}
}  // namespace

// ---------------------------------------------------------------------- Content

bool CoverContentBlock::IsNeeded(JPUISession& session)
{
    return BookletCover(session).IsDefined();
}

CoverContentBlock::CoverContentBlock(long session, wxWindow* parent)
    : BookletBlock(session, parent, L"BookletCover", UILanguageManager::Localize(L"Cover Content"))
{
    auto* column = new wxBoxSizer(wxVERTICAL);
    // What stands beside it begins where the right column of other blocks does.
    SetLeftColumn(column, kColumnWidth - Spacing::Margin);
    // By the printer: the jobs may become booklets of another type.
    if (int contents = 0;
        Model().GetControlOptionCount(Key::QZBookCoverInType, contents) == kOk && contents > 1) {
        // With a single option there is nothing to choose. The source, its picture and the spread
        // row then stay null or empty, and ShowOnlyIf and ShowPages pass over them.
        auto* row = new wxBoxSizer(wxHORIZONTAL);
        m_source = AddContent();
        row->Add(m_source);
        m_apart = new BookletPicture(this);
        m_apart->ShowPicture(PictureSet::Booklet, kCoversApart);
        row->Add(m_apart, 0, wxALIGN_BOTTOM | wxLEFT, Spacing::Related);
        column->Add(row, 0, wxBOTTOM, Spacing::Controls);
        m_spread = AddRow(column, AddSpread());
    }
    Strings covers;
    Model().GetBookletCoverKeys(covers);
    // The keys are taken by position, the front first and then the back, so the model has to
    // supply two. A cover that is not offered leaves its row empty.
    m_front = AddRow(column, AddCover(covers[0]));
    m_back = AddRow(column, AddCover(covers[1]));
    m_medium = MakeCoverMedium(*this);
    for (JPUIBase* control : m_medium)
        Place(column, Add(control));
    GetLayoutSizer()->Add(column, 0, wxLEFT, Spacing::Margin);
}

JPUIBase* CoverContentBlock::AddContent()
{
    // The options are handed over as functions and not as a list, because the contents that are
    // possible depend on the selected jobs and may change while the control exists.
    const auto offers = [this] {
        const BookletCover cover(Session());
        KeyValues options;
        for (const CoverContent content : cover.GetContents())
            options.emplace_back(cover.GetOption(content), ::GetName(content));
        return options;
    };
    const auto shown = [this] {
        const BookletCover cover(Session());
        const std::optional<CoverContent> content = cover.GetContent();
        return content ? cover.GetOption(*content) : String();
    };
    return Add(new OfferedOptions(m_sessionId, this, Key::QZBookCoverInType,
                                  UILanguageManager::Localize1(L"Content input"), UIFlag::Row,
                                  {offers, shown}));
}

/// The same setting again: a spread has two options.
JPUIBase* CoverContentBlock::AddSpread()
{
    const KeyValues offers = {
        {BookletCover::GetSpreadOption(false), UILanguageManager::Localize1(L"Outside of the cover")},
        {BookletCover::GetSpreadOption(true), UILanguageManager::Localize1(L"Both sides of the cover")}};
    // The lambda keeps its own copy of the two options, since the local list is gone when this
    // method returns.
    return Add(new OfferedOptions(m_sessionId, this, Key::QZBookCoverInType,
                                  UILanguageManager::Localize1(L"Content"), UIFlag::Row,
                                  {[offers] { return offers; }}));
}

JPUIBase* CoverContentBlock::AddCover(const String& key)
{
    if (!Offers(key)) return nullptr;
    String name;
    Session().KeyToDisplayString(key, name);
    // The key is captured by value: the parameter refers to an entry of a list that is local to
    // the constructor, and the functions outlive it.
    return Add(new OfferedOptions(m_sessionId, this, key, name, UIFlag::Row,
                                  {[this, key] { return BookletCover(Session()).GetSides(key); },
                                   [this, key] { return BookletCover(Session()).GetSide(key); }}));
}

CoverContentBlock::Row CoverContentBlock::AddRow(wxSizer* column, JPUIBase* control)
{
    // The empty row is harmless later on, because its null pointers are skipped wherever rows are
    // shown.
    if (!control) return {};
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    row->Add(control);
    wxStaticText* pages = UIText::CreateStaticUI(this, {});
    row->Add(pages, 0, wxALIGN_BOTTOM | wxLEFT | wxBOTTOM, Spacing::Related);
    column->Add(row, 0, wxBOTTOM, Spacing::Controls);
    return {control, pages};
}

void CoverContentBlock::ShowPages(const Row& row, const wxString& pages)
{
    // ShowStates runs after every change, so an unchanged text returns before the costly layout.
    // GetLabelText and SetLabelText both deal in plain text, so an ampersand does not upset the
    // comparison.
    if (!row.pages || row.pages->GetLabelText() == pages) return;
    row.pages->SetLabelText(pages);
    Layout();
}

void CoverContentBlock::ShowStates()
{
    const CoverLook look = GetCoverLook(Session());
    const bool separate = look.content == CoverContent::Separate;
    // The constructor went by the printer, this goes by the jobs: if the printer has three
    // contents but the jobs leave only one, the choice exists and is hidden.
    ShowOnlyIf(BookletCover(Session()).GetContents().size() > 1, m_source);
    ShowOnlyIf(separate, m_apart);
    // Spread shows the spread row, Separate shows front and back, and any other content shows none
    // of the three. A control and its pages always go together.
    const std::initializer_list<std::pair<const Row&, bool>> rows = {
        {m_spread, look.content == CoverContent::Spread}, {m_front, separate}, {m_back, separate}};
    for (const auto& [row, shown] : rows)
        for (wxWindow* window : {static_cast<wxWindow*>(row.control), static_cast<wxWindow*>(row.pages)})
            ShowOnlyIf(shown, window);
    // The same rule as in CoverMediumBlock::IsNeeded: a wrapped cover gets no choice of medium.
    for (JPUIBase* control : m_medium)
        ShowOnlyIf(!look.hasSpine, control);
    // The texts of hidden rows are set too, so they are right as soon as a row appears.
    ShowPages(m_spread, GetSpreadPages(look));
    ShowPages(m_front, GetFrontCoverPages(look));
    ShowPages(m_back, GetBackCoverPages(look));
}

// ---------------------------------------------------------------------- Medium

bool CoverMediumBlock::IsNeeded(JPUISession& session)
{
    const BookletCover cover(session);
    return cover.IsDefined() && !cover.IsWrapped();
}

CoverMediumBlock::CoverMediumBlock(long session, wxWindow* parent)
    : BookletBlock(session, parent, L"BookletCoverMedium",
                   UILanguageManager::Localize(L"Select the size of the paper for cover"))
{
    const auto [left, right] = CreateSizers();
    // The first control finds the left column empty and goes there; a second one goes to the
    // right. With both, the medium stands left and the source right, while a source alone stands
    // left.
    for (JPUIBase* control : MakeCoverMedium(*this))
        Place(left->IsEmpty() ? left : right, Add(control));
}

// ---------------------------------------------------------------------- Spine

bool SpineBlock::IsNeeded(JPUISession& session)
{
    return AreWrapCoverBooks(session.GetModel());
}

SpineBlock::SpineBlock(long session, wxWindow* parent, BookletPlace place)
    : BookletBlock(session, parent, L"BookletSpine", {})
{
    const int flags = UIFlag::Row | (place == BookletPlace::Page ? UIFlag::RadiosInColumn : UIFlag::None);
    // The wizard has more width than height.
    if (place == BookletPlace::Wizard) SetSizer(new wxBoxSizer(wxHORIZONTAL));
    // Added only after the exchange above, because wxWidgets deletes the sizer that SetSizer
    // replaces.
    auto* column = new wxBoxSizer(wxVERTICAL);
    GetLayoutSizer()->Add(column, 0, wxLEFT, Spacing::Margin);
    const String width = Model().GetBookSpineKey();
    if (Offers(Key::QZBookAutoSpine)) {
        auto* automatic =
            Add(new JPUIRadioButton(m_sessionId, this, Key::QZBookAutoSpine, flags | UIFlag::NoWidget));
        // The second button is for a width of the user's own.
        automatic->AddRadioButtonWithControls({nullptr, AddLength(automatic, width)}, flags);
        Place(column, automatic);
    } else {
        // Row takes the place of the default NoLabel, since no radio button explains the field
        // here.
        Place(column, AddLength(this, width, UIFlag::Row));
    }
    // Who leaves it to the binder is told by the wizard alone.
    const bool isWizard = place == BookletPlace::Wizard;
    if ((isWizard || !Offers(Key::QZBookAutoSpine)) && Offers(width) &&
        Session().IsBM4EngineSpineSupported()) {
        // In all other cases the pointer stays null, and ShowStates ends early.
        m_detected = new DetectedSpine(this);
        auto* line = new wxBoxSizer(wxHORIZONTAL);
        line->Add(m_detected, 0, wxLEFT, isWizard ? int(Spacing::Margin) : GetIndent());
        (isWizard ? GetLayoutSizer() : column)->Add(line, 0, wxBOTTOM, Spacing::Controls);
    }
    if (place == BookletPlace::Page && Offers(Key::QZBookSpineContentType)) {
        m_content = Add(new JPUIRadioButton(m_sessionId, this, Key::QZBookSpineContentType, flags));
        Place(column, m_content);
    }

    // Without QC274 the list stays empty and leads to the same return as creases that are all
    // hidden. Whatever every spine block needs has to be built before that return.
    Strings creases;
    if (Session().IsQC274Installed()) Model().GetSubGroupControls(Key::FPFinishing, Key::FPCrease, creases);
    if (WithoutHidden(creases).empty()) return;
    SetSubGroup(new JPUICrease(m_sessionId, this, KeyValue(Key::FPCrease), creases, FinisherForm::Booklet),
                nullptr);
}

void SpineBlock::ShowStates()
{
    // Compared without the fallback of GetCoverLook: an unknown content is unequal to Separate, so
    // the control is hidden.
    ShowOnlyIf(BookletCover(Session()).GetContent() == CoverContent::Separate, m_content);
    if (!m_detected) return;
    wxString width;
    // The width counts as known only if the call succeeds and the text is not empty. Otherwise the
    // view keeps its last number but is hidden.
    const bool known = Session().GetJobManager().GetBM4EngineSpineWidth(width) && !width.empty();
    double points = 0;
    if (known) StrFmt::GetNumber(width, points);
    if (known) m_detected->ShowWidth(points);
    ShowOnlyIf(known, m_detected);
}
