/*
 * Edits covers in one of three layouts that the constructor picks: the cover of a booklet, one
 * medium for both covers on behalf of a host, or front and back apart with a check box that makes
 * the back follow the front. All work on m_sides, the first two on its first element alone.
 * Settings are shown in the media panels and then marked as unchanged; UpdateSides keeps the
 * controls in step, and saving compares against that mark. Print sides of the back cover are
 * mirrored on the way in and again on the way out.
 */
#include "JPDlgMMCover.h"

#include "JPUIMedia.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/rules/CoverConstraints.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/jobproperties/ui/controls/lists/JPUIComboBox.h"
#include "toolkit/accessibility/Accessible.h"

#include <wx/statline.h>

namespace
{
constexpr wchar_t kSeparatePages[] = L"MultiPageNoSpine";
constexpr int kBox = UIFlag::NoLabel | UIFlag::PlainLabel;

// The result is held in m_off for the life of the dialog, so that the cover rules are already off
// when the controls are built. It depends on m_isBook, which therefore has to be initialised
// before m_off.
std::unique_ptr<ConstraintsSuspended> SwitchOffCoverRules(MixedMediaEditor& editor, bool isBook)
{
    Strings keywords = {Key::QZCover, Key::QZBkCover, Key::QZCoverTray, Key::QZBkCoverTray, Key::QZMMInsType};
    if (editor.IsForHost()) StrUtl::AppendKeys({Key::QZDuplex, Key::QZRIPBooklet}, keywords, true);
    if (isBook) StrUtl::AppendKeys(kKeysOfBodyAlone, keywords, true);
    return std::make_unique<ConstraintsSuspended>(editor.Model(), keywords);
}

bool IsInsertTray(const String& key)
{
    return key.StartsWith(L"PostFuserTray") || key.StartsWith(L"PBTray") || key.StartsWith(L"Interposer");
}
}  // namespace

bool JPDlgMMCover::Side::IsOn() const
{
    // A side without a check box, as in the booklet and shared layouts, counts as on.
    return !on || on->IsChecked();
}

String JPDlgMMCover::Side::GetContent() const
{
    // Gives an empty text if there is no content control or nothing is selected in it.
    const long entry = content ? content->GetUISelection() : -1;
    return entry < 0 ? String() : contents[entry];
}

// ---------------------------------------------------------------------- Building

JPDlgMMCover::JPDlgMMCover(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task)
    : JPDlgMixedMedia(editor, parent, task, UILanguageManager::Localize(L"Cover Media"),
                      editor.Session().GetUIConfig().m_coverDialogPosition),
      m_covers(editor),
      m_isBook(task.kind == MM_IMPOSED_COVER),
      m_sharesMedium(task.kind == MM_BACK_COVER && editor.IsForHost()),
      m_off(SwitchOffCoverRules(editor, m_isBook))
{
    auto* contents = new wxBoxSizer(wxVERTICAL);
    if (m_isBook) {
        m_sides[0].media = &AddMedia(*contents, MM_IMPOSED_COVER, true);
    } else if (m_sharesMedium) {
        CreateSide(*contents, m_sides[0]);
    } else {
        // Only this layout has the check box. m_same stays null in the other two, which IsSame
        // relies on.
        m_same = Add(new JPUICheckBox(
            m_sessionId, this, L"Same",
            UILanguageManager::Localize1(L"Apply the same settings for both front and back cover"), kBox));
        contents->Add(m_same);
        for (Side& side : m_sides)
            CreateSide(*contents, side);
    }
    SetContents(contents);

    if (m_isBook) {
        ShowBookCover();
    } else if (m_sharesMedium) {
        ShowSharedMedium();
    } else {
        for (Side& side : m_sides)
            ShowSide(side);
        // Both the stored flag and an equal on state are needed. If only one cover exists, the box
        // starts unchecked even if the flag is set.
        const auto updating = m_same->Updating();
        m_same->SetUISelection(
            long{m_editor.MixedMedia().GetCoverSettingSame() && m_sides[0].wasOn == m_sides[1].wasOn});
    }
    // If the back follows the front, this pass copies the front's values before the panels take
    // what they show as unchanged. The copying is thus not mistaken for a change by the user.
    UpdateSides();
    for (const Side& side : m_sides)
        if (side.media) side.media->TakeShownAsUnchanged();
    UpdateSides();
    Start();
}

void JPDlgMMCover::CreateSide(wxSizer& sizer, Side& side)
{
    if (!m_sharesMedium) sizer.Add(new wxStaticLine(this), 0, wxEXPAND | wxTOP, Spacing::Controls);
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    const bool isFront = side.kind == MM_FRONT_COVER;
    const wxString name =
        isFront ? UILanguageManager::Localize1(L"Front Cover") : UILanguageManager::Localize1(L"Back Cover");
    if (!m_sharesMedium) {
        side.on = Add(new JPUICheckBox(m_sessionId, this, isFront ? L"Front" : L"Back", name, kBox));
        row->Add(side.on, 0, wxALIGN_CENTER_VERTICAL | wxRIGHT, Spacing::Margin);
    }
    // Without this keyword in the model `content` stays null, and other methods test for that.
    if (Model().FindQZControlFromKeyword(Key::QZBookCoverInType)) {
        CreateContent(side);
        row->Add(side.content, 0, wxALIGN_CENTER_VERTICAL);
    }
    sizer.Add(row, 0, wxTOP, sizer.IsEmpty() ? 0 : Spacing::Controls);
    side.media = &AddMedia(sizer, side.kind, m_sharesMedium);
    sizer.GetItem(side.media)->SetBorder(Spacing::Controls);
    // Both sides have the same controls.
    if (!m_sharesMedium) accessibility::SetName(side.media, name);
    if (side.content) AddInsertTrays(*side.media);
}

void JPDlgMMCover::CreateContent(Side& side)
{
    // `contents` and `names` run in parallel: the selected index is looked up in `contents`.
    side.contents = {kPrePrinted, kSeparatePages};
    Strings names = {UILanguageManager::Localize1(L"Insert"),
                     UILanguageManager::Localize1(L"Separate Pages")};
    // Another content comes from elsewhere and stays until the user chooses one.
    side.formerContent = StrUtl::GetValue(m_covers.GetProperties(side.kind), Key::QZBookCoverInType);
    // A foreign content becomes a third entry with index 2, and only on the side that has it. The
    // lists of front and back can therefore differ in length.
    if (m_covers.IsOn(side.kind) && !side.formerContent.empty() && !Has(side.contents, side.formerContent)) {
        // The key itself serves as the name if the model has none for it.
        String name = side.formerContent;
        Model().GetControlOptionName(Key::QZBookCoverInType, side.formerContent, name);
        names.push_back(name);
        side.contents.push_back(side.formerContent);
    }
    side.content = Add(new JPUIComboBox(m_sessionId, this, Key::QZBookCoverInType,
                                        UILanguageManager::Localize1(L"Cover Content"), names,
                                        m_sharesMedium ? UIFlag::LabelInLine : UIFlag::NoLabel));
    side.content->m_bMMDialog = true;
}

/// A cover can also be laid in behind the fuser.
void JPDlgMMCover::AddInsertTrays(JPUIMedia& media)
{
    JPUIBase* source = media.Find(Key::InputSlot);
    if (!source) return;
    Strings own;
    m_editor.MixedMedia().GetProperties(MM_FRONT_COVER, own);
    // Keeps the cover's own settings from blocking trays in the test below. The front cover's
    // properties are used for either side.
    const ConstraintsSuspended off(Model(), own);
    Strings names;
    source->GetOptions(names, 0);
    // Remembers the original length, so the options are replaced only if a tray was added.
    const size_t known = names.size();
    Strings keys;
    Model().GetControlOptionKeys(Key::InputSlot, keys);
    for (const String& key : keys) {
        String name;
        bool blocked = false;
        // Skips ordinary trays and those the model can't name.
        if (!IsInsertTray(key) || Model().GetControlOptionName(Key::InputSlot, key, name) < 0) continue;
        Model().IsControlOptionConstrained({Key::InputSlot, key}, blocked);
        if (!blocked && !Has(names, name)) names.push_back(name);
    }
    const auto updating = source->Updating();
    if (names.size() > known) source->SetOptions(names, true);
}

// ---------------------------------------------------------------------- Showing

void JPDlgMMCover::ShowSide(Side& side)
{
    // Remembered because GetChanges and SaveSettings treat a new cover differently from an
    // existing one.
    side.wasOn = m_covers.IsOn(side.kind);
    KeyValues properties = m_covers.GetProperties(side.kind);
    // The back cover's stored print side is turned into its counterpart for display. GetChanges
    // turns it back, so a change to one of them needs the same change to the other.
    if (side.kind == MM_BACK_COVER)
        for (KeyValue& property : properties)
            if (property.key == Key::QZMMCover)
                property.value = m_editor.SwitchFrontBackCoverMode(property.value);
    if (side.on) {
        const auto updating = side.on->Updating();
        side.on->SetUISelection(long{side.wasOn});
    }
    if (side.content) {
        const auto updating = side.content->Updating();
        // A cover without a word of it has pages of its own.
        const int entry =
            StrUtl::FindString(side.contents, StrUtl::GetValue(properties, Key::QZBookCoverInType));
        // A content that isn't in the list selects entry 1, separate pages.
        side.content->SetUISelection(long{entry >= 0 ? entry : 1});
        // Taken from the control and not from the entry, so that this default doesn't later look
        // like a change.
        side.formerContent = side.GetContent();
    }
    // The entry stores its tray under InputSlot while the control goes by QZBookCoverTray, so the
    // value is copied over for display. GetChanges renames it back.
    if (JPUIBase* tray = side.media->Find(Key::QZBookCoverTray))
        StrUtl::SetOrAppend(properties, {tray->GetKey(), StrUtl::GetValue(properties, Key::InputSlot)});
    side.media->ShowSettings(properties);
}

void JPDlgMMCover::ShowSharedMedium()
{
    // A job can have the back cover alone.
    if (!m_covers.IsOn(MM_FRONT_COVER) && m_covers.IsOn(MM_BACK_COVER)) m_sides[0].kind = MM_BACK_COVER;
    ShowSide(m_sides[0]);
    // The panel can hold two print side controls under one key: number 0 for the front and number
    // 1 for the back. ShowSide has dealt with one cover only, so the second control is filled
    // here.
    JPUIBase* back = m_sides[0].media->Find(Key::QZMMCover, 1);
    if (!back) return;
    const auto updating = back->Updating();
    const String printSide = StrUtl::GetValue(m_covers.GetProperties(MM_BACK_COVER), Key::QZMMCover);
    SetUIFromSettings({{Key::QZMMCover, m_editor.SwitchFrontBackCoverMode(printSide)}}, back);
}

void JPDlgMMCover::SetSizeOfBooklet(KeyValues& properties) const
{
    const String key = Model().GetPaperSizeKey();
    // The booklet's cover size comes first; if it is undefined or the same as the page, the job's
    // paper size stands in.
    String size = Model().GetSetting(Key::QZBookCoverSize);
    if (!IsDefinite(size) || size == kSameAsPageSize) size = Model().GetSetting(key);
    // Several booklets each have their own.
    if (IsUnknownSetting(size)) return;
    String name;
    // A size the model can name is stored as such and the custom size is cleared. Otherwise, as
    // with "612 792", the custom option is selected and the text becomes its dimensions. Both
    // settings are written each time so that no half of an earlier pair remains.
    const bool isNamed = Model().GetControlOptionName(key, size, name) >= 0;
    StrUtl::SetOrAppend(properties, {key, isNamed ? size : Model().GetCustomPaperSizeOptionKey()});
    StrUtl::SetOrAppend(properties,
                        {Model().GetCustomPaperSizeKey(), isNamed ? String(kNoCustomSize) : size});
}

KeyValues JPDlgMMCover::GetCoverOfBooklet() const
{
    // Builds a proposal from the initial settings and what the booklet's own settings say, for
    // jobs that have no cover entry yet.
    KeyValues properties;
    m_editor.MixedMedia().m_settings->GetInitSettings(MM_IMPOSED_COVER, properties);
    // "Same as body" says nothing of a cover that is wrapped around it.
    const String size = Model().GetSetting(Key::QZBookCoverSize);
    const bool isOpen = AreWrapCoverBooks(Model()) && (!IsDefinite(size) || size == kSameAsPageSize);
    // An empty size leaves the choice open to the user. The document default is instead resolved
    // by SetSizeOfBooklet once ShowBookCover finds it.
    StrUtl::SetValue(properties, {Model().GetPaperSizeKey(), isOpen ? String() : String(kDocumentDefault)});
    const std::pair<const wchar_t*, const wchar_t*> sources[] = {
        {Key::QZPCMID, Key::QZCoverSizePCMID}, {Key::QZBookCoverTray, Key::QZBookCoverTray}};
    // Only definite values replace the initial ones.
    for (const auto& [property, setting] : sources)
        if (const String value = Model().GetSetting(setting); IsDefinite(value))
            StrUtl::SetValue(properties, {property, value});
    return properties;
}

void JPDlgMMCover::ShowBookCover()
{
    enumMMSettingType kind = MM_FRONT_COVER;
    KeyValues properties;
    // `kind` and `properties` are filled by this call if an entry exists; otherwise the proposal
    // takes their place.
    m_sides[0].wasOn = m_editor.MixedMedia().GetBMCoverSetting(kind, properties, kSelectedJobs);
    if (!m_sides[0].wasOn) {
        // A job can come without the entry.
        if (AreWrapCoverBooks(Model())) kind = MM_BACK_COVER;
        properties = GetCoverOfBooklet();
    }
    // Whatever else the entry reports is treated as a front cover, as saving writes to one of
    // these two kinds.
    m_sides[0].kind = kind == MM_BACK_COVER ? MM_BACK_COVER : MM_FRONT_COVER;
    // The entry can leave its size to the booklet.
    if (QZMMSetting::IsDocumentDefaultSetting(StrUtl::GetValue(properties, Model().GetPaperSizeKey())))
        SetSizeOfBooklet(properties);
    m_sides[0].media->ShowSettings(properties);
}

// ---------------------------------------------------------------------- Changes

bool JPDlgMMCover::IsSame() const
{
    return m_same && m_same->IsChecked();
}

void JPDlgMMCover::UpdateSides()
{
    // A booklet cover has one panel and no check boxes, so there is nothing to bring in step.
    if (m_isBook) return;
    auto& [front, back] = m_sides;
    // Copying comes before the loop below, which then sets the enabled state from the copied
    // values.
    if (IsSame()) {
        const auto updating = back.on->Updating();
        back.on->SetUISelection(long{front.IsOn()});
        if (back.content) {
            const auto updatingContent = back.content->Updating();
            // The back may lack the front's third entry, so index 2 becomes 1, separate pages.
            // Indexes 0 and 1, and -1 for no selection, pass unchanged.
            back.content->SetUISelection(std::min(front.content->GetUISelection(), 1L));
        }
        back.media->CopyFrom(*front.media);
    }
    for (Side& side : m_sides) {
        // In the shared layout the second side was never built.
        if (!side.media) continue;
        // A following back side is locked completely, its check box included, as its values come
        // from the front.
        const bool follows = IsSame() && &side == &back;
        const bool enabled = side.IsOn() && !follows;
        if (side.on) side.on->EnableUI(!follows);
        if (side.content) {
            const String content = side.GetContent();
            side.content->EnableUI(enabled);
            // Pre-printed sheets only pass through, so the panel is told that nothing is printed
            // on them.
            side.media->SetPrinted(content != kPrePrinted);
            side.media->ShowPrintSides(IsOneOf(content, {kPrePrinted, kSeparatePages}));
        }
        side.media->EnableUIs(enabled);
    }
}

void JPDlgMMCover::OnChange(JPUIBase& control)
{
    // Ticking the box turns the front on, and UpdateSides then turns on the back as well. Without
    // this, two covers that are off would stay off.
    if (&control == m_same && IsSame()) {
        const auto updating = m_sides[0].on->Updating();
        m_sides[0].on->SetUISelection(1L);
    }
    // A change inside a panel concerns the other side only while the back copies the front. Check
    // boxes and content affect what is enabled in either case.
    const bool isOfMedium = FindMedia(&control) != nullptr;
    if (!isOfMedium || IsSame()) UpdateSides();
}

KeyValues JPDlgMMCover::GetSettingsBeside(const JPUIMedia& media) const
{
    // Collects settings that lie outside the panel but go with it: the content of its side and,
    // for a host without a duplex control, the job's duplex.
    KeyValues settings;
    for (const Side& side : m_sides)
        if (side.media == &media && side.content)
            settings.emplace_back(Key::QZBookCoverInType, side.GetContent());
    // Where a host's dialog leaves it out, the covers are printed as the job is.
    const auto isImposed = [&] {
        return HasKey(m_covers.GetProperties(m_sides[0].kind), Key::ImposeMMCover);
    };
    if (m_editor.IsForHost() && !media.Find(Key::QZDuplex) && !isImposed())
        settings.emplace_back(Key::QZDuplex, Model().GetSetting(Key::QZDuplex));
    return settings;
}

// ---------------------------------------------------------------------- Saving

String JPDlgMMCover::GetPrintSide(const Side& side, int n) const
{
    // "None" stands for every content but separate pages. If the control is read it must exist, so
    // callers look for it first.
    String printSide = L"None";
    if (!side.content || side.GetContent() == kSeparatePages)
        side.media->Find(Key::QZMMCover, n)->GetUISetting(printSide);
    return printSide;
}

KeyValues JPDlgMMCover::GetChanges(const Side& side) const
{
    // A cover that was not there takes all that is shown.
    KeyValues changes = side.wasOn ? side.media->GetChangedSettings() : side.media->GetSettings();
    // A new content also changes what the print side means, so that is added even if its own
    // control was not touched. Going from separate pages to pre-printed gives the content first,
    // then QZMMCover with "None".
    if (side.content && (!side.wasOn || side.GetContent() != side.formerContent)) {
        if (side.media->Find(Key::QZMMCover))
            StrUtl::SetOrAppend(changes, {Key::QZMMCover, GetPrintSide(side, 0)});
        changes.insert(changes.begin(), {Key::QZBookCoverInType, side.GetContent()});
    }
    // Turns the panel's view back into the entry's: the tray returns to InputSlot, and the back's
    // print side is mirrored again. "None" passes the mirroring unchanged.
    for (KeyValue& change : changes) {
        if (change.key == Key::QZBookCoverTray) change.key = Key::InputSlot;
        if (change.key == Key::QZMMCover && side.kind == MM_BACK_COVER)
            change.value = m_editor.SwitchFrontBackCoverMode(change.value);
    }
    return changes;
}

bool JPDlgMMCover::SaveSettings()
{
    if (m_isBook) return SaveBookCover();
    if (m_sharesMedium) return SaveSharedMedium();

    struct Change {
        enumMMSettingType kind;
        bool on;
        KeyValues properties;
    };
    std::vector<Change> changes;
    for (const Side& side : m_sides) {
        // A side that is off has no properties to write and is recorded only if it was on before.
        const KeyValues properties = side.IsOn() ? GetChanges(side) : KeyValues();
        if (side.IsOn() != side.wasOn || !properties.empty())
            changes.push_back({side.kind, side.IsOn(), properties});
    }
    // Constraints are checked only if some cover is written as on; mere removal goes ahead without
    // it. The check comes before the first write, so a refusal leaves the covers as they were.
    const bool anyOn = AnyOf(changes, [](const Change& change) { return change.on; });
    if (anyOn && !m_editor.CheckConstraint(this, m_task.kind)) return false;
    // The check box is stored even if neither cover has changed.
    m_editor.MixedMedia().SetCoverSettingSame(IsSame());
    if (changes.empty()) return true;
    for (const Change& change : changes)
        m_covers.Write(change.kind, change.on, change.properties);
    // Indexes are asked for after all writes are done, and only for covers that exist by then.
    std::vector<int> written;
    for (const Change& change : changes)
        if (m_covers.IsOn(change.kind))
            written.push_back(change.kind == MM_FRONT_COVER ? m_editor.Data().GetFrontCoverSettingIdx()
                                                            : m_editor.Data().GetBackCoverSettingIdx());
    m_editor.EntriesWritten(written);
    return true;
}

bool JPDlgMMCover::SaveSharedMedium()
{
    // An existing cover without changes needs neither a check nor a write.
    if (m_sides[0].wasOn && GetChanges(m_sides[0]).empty()) return true;
    if (!m_editor.CheckConstraint(this, m_task.kind)) return false;
    // A copy marked as new makes GetChanges return the full settings. Both covers then get a
    // complete set, also the one that may not exist yet.
    Side side = m_sides[0];
    side.wasOn = false;
    KeyValues front = GetChanges(side);
    KeyValues back = front;
    // With a second print side control the settings carry both sides under one key. They are
    // removed and each cover gets its own: number 0 goes to the front as it is, number 1 to the
    // back after mirroring. Otherwise both covers take the same list.
    if (side.media->Find(Key::QZMMCover, 1)) {
        // The list holds both print sides.
        EraseIf(front, [](const KeyValue& property) { return property.key == Key::QZMMCover; });
        back = front;
        front.emplace_back(Key::QZMMCover, GetPrintSide(side, 0));
        back.emplace_back(Key::QZMMCover, m_editor.SwitchFrontBackCoverMode(GetPrintSide(side, 1)));
    }
    m_editor.MixedMedia().SetCoverSettingSame(true);
    // The cover that is wrapped around a book is its back.
    if (!AreWrapCoverBooks(Model())) m_covers.Write(MM_FRONT_COVER, true, front);
    m_covers.Write(MM_BACK_COVER, true, back);
    m_editor.EntriesWritten(
        {m_editor.Data().GetFrontCoverSettingIdx(), m_editor.Data().GetBackCoverSettingIdx()});
    return true;
}

bool JPDlgMMCover::SaveBookCover()
{
    const JPUIMedia& media = *m_sides[0].media;
    const KeyValues changed = media.GetChangedSettings();
    // Several jobs keep what the user has not touched.
    const bool isShared = Session().GetSelectedJobs().size() > 1;
    // A single job without an entry is written even if nothing was touched, so that the proposal
    // shown becomes its cover.
    if (changed.empty() && (isShared || m_sides[0].wasOn)) return true;
    KeyValues properties = isShared ? changed : media.GetSettings();
    // A size that GetCoverOfBooklet left open and the user didn't fill is not written as an empty
    // value.
    EraseIf(properties, [](const KeyValue& setting) { return setting.value.empty(); });
    // A print size equal to the page needs no settings of its own, so both the size and its custom
    // dimensions are taken out.
    if (StrUtl::GetValue(properties, Key::QZPrintSize) == kSameAsPageSize)
        for (const wchar_t* keyword : {kPrintSize.size, kPrintSize.customSize})
            StrUtl::DeleteSet(properties, keyword, false);
    KeyValues initial;
    m_editor.MixedMedia().m_settings->GetInitSettings(MM_IMPOSED_COVER, initial);
    m_covers.Write(m_sides[0].kind, true, properties, initial);
    m_editor.EntriesWritten();
    return true;
}

void JPDlgMMCover::SaveLocation(const wxPoint& position)
{
    Session().GetUIConfig().m_coverDialogPosition = position;
}
