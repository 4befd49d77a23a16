/*
 * Builds the blocks that place pages on the sheet: alignment with scaling and gutter, creep,
 * subset size, and the shifts of body and cover. The IsNeeded functions tell from the session
 * whether a block has a use at the moment, while the constructors create just those controls that
 * the model offers. A member whose control was not made stays null, so the code that shows states
 * has to allow for that. Where there are pictures, ShowStates passes them the current binding
 * edge, since the booklet type can change while the block exists.
 */
#include "PositionBlocks.h"

#include "CreepChoice.h"
#include "OfferedOptions.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletBand.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletPicture.h"
#include "jp/jobproperties/frame/booklet/pictures/PositionPictures.h"
#include "jp/jobproperties/jpmanager/rules/BookletCover.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/numbers/JPUIMargin.h"
#include "jp/jobproperties/ui/controls/radios/JPUIRadioButton.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/statbox.h>
#include <wx/stattext.h>

namespace
{
constexpr wchar_t kShrinkToFinish[] = L"ShrinkToFinish";
constexpr int kCreepPicture = 30;

/// Every other choice is in the middle of the sheet.
bool IsCentered(const QZControlInfo& model)
{
    return model.GetSetting(model.GetBookCenteringKey()) != L"Bottom";
}

// Serves the pictures of body and cover alike, as all it needs is an UpdateBinding that takes an
// edge. With a null picture, or while the session has no booklet type, nothing happens and the
// picture keeps its former edge.
template <typename Picture>
void ShowBinding(Picture* picture, const JPUISession& session)
{
    const std::optional<BookletType> type = GetBookletType(session);
    if (type && picture) picture->UpdateBinding(type->edge);
}
}  // namespace

// ---------------------------------------------------------------------- Alignment

AlignmentBlock::AlignmentBlock(long session, wxWindow* parent, BookletPlace place)
    : BookletBlock(
          session, parent, L"BookletAlignment",
          place == BookletPlace::Page ? String(UILanguageManager::Localize(L"Page Alignment")) : String())
{
    // The heading starts without text. ShowNames fills it in, because the wording depends on the
    // kind of booklet and on whether m_scaling was made further down.
    if (place == BookletPlace::Wizard) {
        m_heading = new BookletBand(this, BookletBand::Subtitle, {});
        GetLayoutSizer()->Add(m_heading, 0, wxEXPAND | wxLEFT | wxRIGHT | wxBOTTOM, Spacing::Controls);
    }
    const auto [left, right] = CreateSizers();
    if (const String key = Model().GetBookCenteringKey(); Offers(key))
        Place(left, Add(new JPUIRadioButton(m_sessionId, this, key, UIFlag::Row)));
    if (place == BookletPlace::Wizard) left->Add(CreatePictures(), 0, wxBOTTOM, Spacing::Controls);
    m_scaling = AddScaling();
    Place(right, m_scaling);
    if (const String key = Model().GetBookMarginKey(); Offers(key)) {
        m_margin = Add(new JPUIMargin(
            m_sessionId, this, key, UILanguageManager::Localize1(L"Increase gutter by"), UIFlag::Row, true));
        Place(right, m_margin);
    }
}

// Returns null if scaling is not offered. Otherwise the control gets a function instead of a fixed
// list: each call reads the options and the trim type from the model afresh, so a change of trim
// can add or remove a choice. ShowStates asks for the reload.
JPUIBase* AlignmentBlock::AddScaling()
{
    if (!Offers(Key::QZBookScaling)) return nullptr;
    String name;
    Session().KeyToDisplayString(Key::QZBookScaling, name);
    const auto offers = [this] {
        Strings options;
        // For example, with a trim type of none, the options {A, ShrinkToFinish} become {A}; with
        // any other trim type both stay.
        Model().GetControlOptionKeys(Key::QZBookScaling, options);
        // There is no finish size without a trim.
        if (Model().GetSetting(Key::QZBookTrimType) == kNone) StrUtl::DeleteKey(options, kShrinkToFinish);
        KeyValues named;
        // Each entry goes in with its key first; its display name is then written straight into
        // that last entry.
        for (const String& option : options) {
            named.emplace_back(option);
            Model().GetControlOptionName(Key::QZBookScaling, option, named.back().value);
        }
        return named;
    };
    return Add(new OfferedOptions(m_sessionId, this, Key::QZBookScaling, name, UIFlag::Row, {offers}));
}

/// One for each choice, in their order.
wxSizer* AlignmentBlock::CreatePictures()
{
    // Makes the row of pictures and keeps them in m_pictures, through which ShowStates later
    // updates their binding.
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    row->AddSpacer(GetIndent());
    Strings names;
    Model().GetControlOptionNames(Model().GetBookCenteringKey(), names);
    for (const String& name : names) {
        auto* picture = new JPUIBMBodyPos(this);
        // The picture has no text of its own, so the name of its choice is what assistive tools
        // can read out.
        accessibility::Expose(picture, accessibility::Role::Image);
        accessibility::SetName(picture, name);
        // m_pictures is still empty for the first picture, so that one is not centered and those
        // after it are: two choices give false, true. This matches IsCentered as long as "Bottom"
        // is the first option in the model's list.
        picture->SetAlignCenter(!m_pictures.empty());
        m_pictures.push_back(picture);
        row->Add(picture, 0, wxRIGHT, Spacing::Margin);
    }
    return row;
}

/// What they do depends on the type of the booklets.
void AlignmentBlock::ShowNames()
{
    const std::optional<BookletKind> kind = GetBookletKind(Model());
    if (m_heading)
        m_heading->SetText(UILanguageManager::Localize(m_scaling && kind == BookletKind::WrapCover
                                                           ? L"Select body scaling & alignment"
                                                           : L"Select body alignment") +
                           UILanguageManager::Localize(L":"));
    if (!m_margin) return;
    // A perfect-bound book with a cover speaks of its margin, every other booklet of its gutter.
    // The field and its key are the same in both cases.
    const bool hasSpine = kind == BookletKind::Perfect && BookletCover(Session()).IsDefined();
    const String name = UILanguageManager::Localize1(hasSpine ? L"Adjust margin by" : L"Increase gutter by");
    // The name is compared first, so repeated calls do not relabel the field without need.
    if (m_margin->GetNewUIName() != name) m_margin->SetNewUIName(name);
}

// Scaling and margin exclude each other: books with a wrap cover show the scaling, all others the
// margin. The scaling is reloaded first, since its options follow the trim type, which is chosen
// in another block.
void AlignmentBlock::ShowStates()
{
    const bool isBook = AreWrapCoverBooks(Model());
    if (m_scaling) m_scaling->Reload();
    ShowOnlyIf(isBook, m_scaling);
    ShowOnlyIf(!isBook, m_margin);
    ShowNames();
    for (JPUIBMBodyPos* picture : m_pictures)
        ShowBinding(picture, Session());
}

// ---------------------------------------------------------------------- Creep

bool CreepBlock::IsNeeded(JPUISession& session)
{
    // GetBookletKind may give no kind. An empty optional equals neither value, so the block is
    // then not needed.
    const std::optional<BookletKind> kind = GetBookletKind(session.GetModel());
    return kind == BookletKind::Saddle || kind == BookletKind::NestedSaddle;
}

// Only the wizard gives the block a title and explains creep with a text and a picture; elsewhere
// there is just the choice.
CreepBlock::CreepBlock(long session, wxWindow* parent, BookletPlace place)
    : BookletBlock(session, parent, L"BookletCreep",
                   place == BookletPlace::Wizard ? String(UILanguageManager::Localize(L"Creep")) : String())
{
    // Leaving before the explanation is built keeps it from standing there without the choice that
    // it explains.
    if (!Offers(Key::QZBookletCreep)) return;
    if (place == BookletPlace::Wizard) {
        auto* explanation = new wxBoxSizer(wxHORIZONTAL);
        explanation->Add(UIText::CreateStaticUI(
            this,
            UILanguageManager::Localize(
                L"When multiple sheets of papers are folded along the\nspine, the inner pages will tend to "
                L"\"creep\", risking that\nsome of the page content may be cropped when the\nbooklet is "
                L"trimmed. "
                L"To prevent this, select creep\ncompensation for adjustment.")));
        auto* picture = new BookletPicture(this);
        picture->ShowPicture(PictureSet::Booklet, kCreepPicture);
        explanation->Add(picture, 0, wxALIGN_CENTER_VERTICAL | wxLEFT, Spacing::Margin);
        AddLine(explanation);
    }
    GetLayoutSizer()->Add(Add(new CreepChoice(m_sessionId, this, UIFlag::CheckRow)), 0, wxLEFT | wxBOTTOM,
                          Spacing::Margin);
}

// ---------------------------------------------------------------------- Subsets

bool SubsetBlock::IsNeeded(JPUISession& session)
{
    return GetBookletKind(session.GetModel()) == BookletKind::NestedSaddle;
}

SubsetBlock::SubsetBlock(long session, wxWindow* parent)
    : BookletBlock(session, parent, L"BookletSubsets", UILanguageManager::Localize(L"Subset Size"))
{
    // A null choice is not put into the layout, and the block then has just its title.
    if (JPUIBase* size = AddChoice(Model().GetBookSubsetKey()))
        GetLayoutSizer()->Add(size, 0, wxLEFT | wxBOTTOM, Spacing::Margin);
}

// ---------------------------------------------------------------------- Shifts

bool BodyPositionBlock::IsNeeded(JPUISession& session)
{
    return AreWrapCoverBooks(session.GetModel());
}

BodyPositionBlock::BodyPositionBlock(long session, wxWindow* parent, BookletPlace place)
    : BookletBlock(session, parent, L"BodyPosition", {})
{
    // Horizontal and vertical shift are the usual pair. If the horizontal one is not offered, the
    // single margin setting takes the place of both, so the picture has one field instead of two.
    Strings keys = {Key::QZBookBodyShiftH, Key::QZBookBodyShiftV};
    if (!Offers(Key::QZBookBodyShiftH)) keys = {Model().GetBookMarginKey()};
    // If all the keys are hidden, no frame is made and m_picture stays null, which ShowStates
    // checks. If just one of them is hidden, both still go through the loop below, so SetUIs gets
    // one entry for each key, horizontal before vertical.
    if (WithoutHidden(keys).empty()) return;

    auto* frame = new wxStaticBoxSizer(wxVERTICAL, this, UILanguageManager::Localize(L"Body Position"));
    // wxWidgets wants the contents of a static box sizer to be children of its box, not of the
    // window around it.
    m_picture = new JPUIBMBodyPos(frame->GetStaticBox());
    std::vector<wxWindow*> fields;
    for (const String& key : keys)
        fields.push_back(AddLength(m_picture, key));
    m_picture->SetUIs(fields);
    frame->Add(m_picture, 1, wxALIGN_CENTER_HORIZONTAL | wxALL, Spacing::Related);
    auto* line = new wxBoxSizer(wxHORIZONTAL);
    // On the page, it shares the line with the cover.
    const int share = place == BookletPlace::Wizard ? 0 : 1;
    // A share of 0 leaves the frame at its own width in the wizard; 1 lets it grow with the line
    // on the page.
    line->Add(frame, share, wxEXPAND | wxLEFT, GetIndent());
    GetLayoutSizer()->Add(line, 1, wxEXPAND | wxLEFT | wxBOTTOM, Spacing::Margin);
}

void BodyPositionBlock::ShowStates()
{
    if (!m_picture) return;
    m_picture->SetAlignCenter(IsCentered(Model()));
    ShowBinding(m_picture, Session());
}

bool CoverPositionBlock::IsNeeded(JPUISession& session)
{
    // The content of the cover matters only once the booklet is known to be a book with a wrap
    // cover, so that is tested first.
    return AreWrapCoverBooks(session.GetModel()) &&
           BookletCover(session).GetContent() != CoverContent::PrePrinted;
}

CoverPositionBlock::CoverPositionBlock(long session, wxWindow* parent)
    : BookletBlock(session, parent, L"CoverPosition", {})
{
    // Unlike the body, the cover has no other setting to fall back on. Both shifts must be
    // offered, or the block stays empty and m_picture null.
    if (!Offers(Key::QZBookCoverShiftH) || !Offers(Key::QZBookCoverShiftV)) return;
    auto* frame = new wxStaticBoxSizer(wxVERTICAL, this, UILanguageManager::Localize(L"Cover Position"));
    m_picture = new JPUIBMCoverPos(frame->GetStaticBox());
    // The elements of a braced list are evaluated from left to right, so the horizontal field is
    // created before the vertical one.
    m_picture->SetUIs(
        {AddLength(m_picture, Key::QZBookCoverShiftH), AddLength(m_picture, Key::QZBookCoverShiftV)});
    frame->Add(m_picture, 1, wxALIGN_CENTER_HORIZONTAL | wxALL, Spacing::Related);
    GetLayoutSizer()->Add(frame, 1, wxEXPAND | wxLEFT | wxBOTTOM, Spacing::Margin);
}

void CoverPositionBlock::ShowStates()
{
    // m_picture may be null here; ShowBinding tests for it.
    ShowBinding(m_picture, Session());
}
