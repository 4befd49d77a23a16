/*
 * Puts together the step for the cover from a block for the source of its content, one for the
 * spine and one for the printed faces. The controls ask a fresh BookletCover of the session for
 * the present state and turn a choice back into the text of a setting, since a face or a source is
 * not simply the value of its key. ShowStates of a block then hides what the present type or
 * content rules out. The clickable spreads have no setting of their own: a click there goes
 * through the box of the same face.
 */
#include "BmCoverGroupControl.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/frame/booklet/controls/CoverBlocks.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletBand.h"
#include "jp/jobproperties/frame/booklet/pictures/BookletPicture.h"
#include "jp/jobproperties/frame/booklet/pictures/CoverSpreads.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"

#include <wx/radiobut.h>
#include <wx/stattext.h>

namespace
{
// ---------------------------------------------------------------------- The source of the content

constexpr int kInsertSource = static_cast<int>(CoverContent::PrePrinted);
// The arrays below are indexed by the value of CoverContent, so PrePrinted has to stay its highest
// value.
constexpr int kSourceCount = kInsertSource + 1;
// The pictures follow each other in the order of CoverContent: source 0 has picture 4, source 1
// picture 5. Pictures 0 to 2 of the same set are the marks of the step list.
constexpr int kFirstPicture = 4;

/// A picture with a radio button for each source.
class ContentSource : public JPUIBaseControl
{
public:
    ContentSource(long session, wxWindow* parent)
        : JPUIBaseControl(session, parent, Key::QZBookCoverInType, UIFlag::NoLabel)
    {
        auto* row = new wxBoxSizer(wxHORIZONTAL);
        m_fromDocument = AddGroup(*row, UILanguageManager::Localize(L"From Document"));
        m_prePrinted = AddGroup(*row, UILanguageManager::Localize(L"Pre-Printed"));
        // The rest of the class takes the index of a radio button for the value of its
        // CoverContent, so the buttons have to be made in this order. Both groups must exist by
        // now, because AddSource puts its cell into one of them.
        for (int source = 0; source < kSourceCount; ++source)
            AddSource(source, *(source == kInsertSource ? m_prePrinted : m_fromDocument));
        AddSizer(row);
    }

    ControlKind GetUIType() const override { return ControlKind::RadioButtons; }
    using JPUIBaseControl::SetUISelection;
    long GetUISelection() override { return m_radios.GetSelection(); }
    void GetUISelection(wxString& name) override
    {
        const int source = m_radios.GetSelection();
        // No chosen button gives a negative index, which must not reach GetButton; the name is
        // then empty.
        name = source < 0 ? wxString() : m_radios.GetButton(source)->GetLabelText();
    }
    bool SetUISetting(const wxString&) override
    {
        const auto updating = Updating();
        // The text passed in is ignored: BookletCover works out the source from the session. If it
        // finds none, no button is chosen.
        const std::optional<CoverContent> content = BookletCover(Session()).GetContent();
        m_radios.SetSelection(content ? static_cast<int>(*content) : wxNOT_FOUND);
        return true;
    }
    bool GetUISetting(wxString& option) override
    {
        const int source = m_radios.GetSelection();
        // Without a chosen button the option stays as it was, and the result is false.
        if (source >= 0) option = BookletCover(Session()).GetOption(static_cast<CoverContent>(source));
        return source >= 0;
    }

    /// Which of them a booklet can have depends on its type.
    bool ShowOffered()
    {
        std::array<bool, kSourceCount> offered{};
        for (const CoverContent content : BookletCover(Session()).GetContents())
            offered[static_cast<int>(content)] = true;
        // Returns true only if the set of sources has changed, which tells the block that its own
        // layout must follow.
        if (offered == m_offered) return false;
        m_offered = offered;
        for (size_t source = 0; source < offered.size(); ++source)
            m_cells[source]->ShowItems(offered[source]);
        // The pre-printed group has a single source, so its heading comes and goes with that one.
        // The heading of the other group stays.
        m_prePrinted->ShowItems(offered[kInsertSource]);
        Layout();
        return true;
    }

private:
    /// Sources below a common heading.
    wxSizer* AddGroup(wxSizer& row, const wxString& name)
    {
        auto* group = new wxBoxSizer(wxVERTICAL);
        group->Add(new BookletBand(this, BookletBand::Source, name), 0, wxEXPAND | wxBOTTOM,
                   Spacing::Related);
        // This row is item 1 of the group, after the band at item 0. AddSource finds it by that
        // index, so nothing may be put in between.
        group->Add(new wxBoxSizer(wxHORIZONTAL));
        row.Add(group, 0, wxRIGHT, Spacing::Margin);
        return group;
    }

    void AddSource(int source, wxSizer& group)
    {
        auto* picture = new BookletPicture(this);
        picture->ShowPicture(PictureSet::Booklet2, kFirstPicture + source);
        const String name = source == kInsertSource ? String(UILanguageManager::Localize(L"Insert"))
                                                    : ::GetName(static_cast<CoverContent>(source));
        auto* cell = new wxBoxSizer(wxVERTICAL);
        // The cells are stretched to the height of the tallest, and the spacer takes up the
        // difference at the top. The radio buttons thus line up below pictures of unequal height.
        cell->AddStretchSpacer();
        cell->Add(picture, 0, wxALIGN_CENTER_HORIZONTAL | wxBOTTOM, Spacing::Related);
        // Made one at a time, so that each button can go into the cell of its own picture.
        cell->Add(CreateRadios({name}).front(), 0, wxALIGN_CENTER_HORIZONTAL);
        m_cells[source] = cell;
        group.GetItem(1)->GetSizer()->Add(cell, 0, wxEXPAND | wxLEFT | wxRIGHT, Spacing::Controls);
    }

    wxSizer* m_fromDocument;
    wxSizer* m_prePrinted;
    std::array<wxSizer*, kSourceCount> m_cells{};
    // The cells are made visible, so the first call of ShowOffered has work only if a source is
    // missing.
    std::array<bool, kSourceCount> m_offered{true, true, true};
};

class SourceBlock : public BookletBlock
{
public:
    SourceBlock(long session, wxWindow* parent)
        : BookletBlock(session, parent, L"BookletCoverSource",
                       UILanguageManager::Localize(L"Cover Content Source")),
          m_source(Add(new ContentSource(m_sessionId, this)))
    {
        GetLayoutSizer()->Add(m_source, 0, wxLEFT, Spacing::Margin);
    }

    // A single source leaves nothing to choose.
    static bool IsNeeded(JPUISession& session) { return BookletCover(session).GetContents().size() > 1; }

protected:
    void ShowStates() override
    {
        if (m_source->ShowOffered()) DynamicLayout();
    }

private:
    ContentSource* const m_source;
};

// ---------------------------------------------------------------------- The printed faces

constexpr struct FaceRow {
    CoverFace face;
    // Decides through Offers whether the box is made at all. Rows may share a key, as the outside
    // and the inside of the front do, because one setting holds both faces.
    const wchar_t* key;
    const wchar_t* name;
    /// For a page that goes across front and back; the others are for separate pages.
    bool ofSpread;
} kFaces[] = {
    {CoverFace::OutsideFront, Key::QZBookFrCover, Localizable(L"Print Front Cover"), false},
    {CoverFace::OutsideSpine, Key::QZBookSpineContentType, Localizable(L"Print Spine"), false},
    {CoverFace::OutsideBack, Key::QZBookBkCover, Localizable(L"Print Back Cover"), false},
    {CoverFace::InsideFront, Key::QZBookFrCover, Localizable(L"Print Front Cover"), false},
    {CoverFace::InsideBack, Key::QZBookBkCover, Localizable(L"Print Back Cover"), false},
    {CoverFace::InsideFront, Key::QZBookCoverInType, Localizable(L"Print"), true},
};

/// Checked while the face is printed.
class FaceBox : public JPUICheckBox
{
public:
    FaceBox(long session, wxWindow* parent, const FaceRow& row)
        : JPUICheckBox(session, parent, row.key, UILanguageManager::Localize(row.name), UIFlag::NoLabel),
          m_face(row.face),
          m_ofSpread(row.ofSpread)
    {
    }

    // InsideFront has two rows in kFaces, one for separate pages and one for a spread. Being shown
    // tells which of the two boxes counts now.
    bool StandsFor(CoverFace face) const { return IsShown() && face == m_face; }
    bool IsNeeded(const CoverLook& cover) const
    {
        // A spread has only its own box, and pre-printed content has none. Past this line the
        // content is Separate, where only the spine depends on the book.
        if (m_ofSpread || cover.content != CoverContent::Separate)
            return m_ofSpread && cover.content == CoverContent::Spread;
        return m_face != CoverFace::OutsideSpine || cover.hasSpine;
    }

    /// The setting holds the other faces too.
    String GetTurnedKey(const String&) override { return {}; }
    using JPUICheckBox::SetUISelection;
    bool SetUISetting(const wxString&) override
    {
        const auto updating = Updating();
        SetUISelection(BookletCover(Session()).IsPrinted(m_face) ? 1L : 0L);
        return true;
    }
    bool GetUISetting(wxString& option) override
    {
        // The value comes from what BookletCover works out for switching this face, not from the
        // tick, because it must carry the other faces of the setting along. An empty key means
        // that there is nothing to set.
        const KeyValue setting = BookletCover(Session()).Switch(m_face);
        option = setting.value;
        return !setting.key.empty();
    }

private:
    const CoverFace m_face;
    const bool m_ofSpread;
};

class FacesBlock : public BookletBlock
{
public:
    FacesBlock(long session, wxWindow* parent)
        : BookletBlock(session, parent, L"BookletCoverFaces",
                       UILanguageManager::Localize(L"How do you want to print the cover?"))
    {
        auto* rows = new wxFlexGridSizer(2, Spacing::Tight, Spacing::Controls);
        const wxString sides[] = {UILanguageManager::Localize(L"Outside"),
                                  UILanguageManager::Localize(L"Inside")};
        // The list is evaluated from left to right, so the outside is the first row of the grid
        // and the first entry of m_sides. ShowStates relies on that with front() and back().
        wxSizer* const places[] = {AddRow(*rows, sides[0]), AddRow(*rows, sides[1])};
        for (const FaceRow& row : kFaces) {
            if (!Offers(row.key)) continue;
            // Relies on the order of CoverFace, where the inside faces come after the outside
            // ones. The result serves as the index 0 or 1 into places and sides.
            const bool inside = row.face >= CoverFace::InsideFront;
            m_boxes.push_back(Add(new FaceBox(m_sessionId, this, row)));
            places[inside]->Add(m_boxes.back(), 0, wxRIGHT, Spacing::Margin);
            // "Print Front Cover" can stand in both rows, so the side goes in front of it:
            // "Outside, Print Front Cover".
            accessibility::SetName(m_boxes.back()->GetUIHandle(),
                                   sides[inside] + ", " + UILanguageManager::Localize(row.name));
        }
        m_spreads = new CoverSpreads(this, [this](CoverFace face) { Switch(face); });
        GetLayoutSizer()->Add(rows, 0, wxLEFT, Spacing::Margin);
        GetLayoutSizer()->Add(m_spreads, 0, wxLEFT | wxTOP, Spacing::Margin);
    }

    static bool IsNeeded(JPUISession& session) { return BookletCover(session).IsDefined(); }

protected:
    void ShowStates() override
    {
        // Read once, so that boxes, row labels and spreads all follow the same state.
        const CoverLook cover = GetCoverLook(Session());
        for (FaceBox* box : m_boxes) {
            ShowOnlyIf(box->IsNeeded(cover), box);
            box->Reload();
        }
        // A page across front and back is always on the outside.
        ShowOnlyIf(cover.content == CoverContent::Separate, m_sides.front());
        // Separate pages thus show both labels, a spread only "Inside", and pre-printed content
        // neither.
        ShowOnlyIf(cover.content != CoverContent::PrePrinted, m_sides.back());
        m_spreads->Show(cover);
    }

private:
    wxSizer* AddRow(wxSizer& rows, const wxString& name)
    {
        auto* boxes = new wxBoxSizer(wxHORIZONTAL);
        m_sides.push_back(UIText::CreateStaticUI(this, name + UILanguageManager::Localize(L":")));
        rows.Add(m_sides.back(), 0, wxALIGN_CENTER_VERTICAL);
        rows.Add(boxes);
        return boxes;
    }

    // Handles a click on a face in the spreads. The setting is written through the visible box for
    // that face, and ShowStates then brings boxes and spreads up to date. If no visible box stands
    // for the face, nothing happens.
    void Switch(CoverFace face)
    {
        for (FaceBox* box : m_boxes)
            if (box->StandsFor(face)) {
                SetControlSetting(box, BookletCover(Session()).Switch(face).value);
                return ShowStates();
            }
    }

    std::vector<wxStaticText*> m_sides;
    std::vector<FaceBox*> m_boxes;
    CoverSpreads* m_spreads;
};
}  // namespace

BmCoverGroupControl::BmCoverGroupControl(long session, wxWindow* parent)
    : BookletStep(session, parent, UILanguageManager::Localize(L"Cover & Content"))
{
    AddUnit();
    AddBlock<SourceBlock>();
    AddBlock<SpineBlock>(BookletPlace::Wizard);
    AddBlock<FacesBlock>();
}
