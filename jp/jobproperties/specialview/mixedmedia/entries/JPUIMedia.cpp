/*
 * Builds the controls for one entry's media and keeps them consistent while the user works. A
 * change enters through Follow: Turn first rewinds repeated changes of one control to their common
 * start, then the catalog, the size name or another property pulls the rest along. Settings travel
 * as lists in the order of m_controls, read by GetSettings and written back by ShowSettings or
 * ChooseSettings. m_shown is the baseline for what counts as changed, while m_last is the state to
 * go back to. Only MarkClashes sets m_last, so it has to run after the settings are shown and
 * after each Follow.
 */
#include "JPUIMedia.h"

#include "PropertyControls.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/SheetPaper.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/EntryTexts.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/ui/controls/media/JPUIPageSize.h"
#include "jp/jobproperties/ui/controls/media/JPUISizeName.h"
#include "jp/jobproperties/ui/controls/media/JPUISortPC.h"
#include "jp/jobproperties/ui/framework/JPDlgContainer.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

JPUIMedia::JPUIMedia(MixedMediaEditor& editor, wxWindow* parent, JPUIContainer& container,
                     const EntryTask& task, bool bothCovers)
    : UIBase_X(parent, {}, wxID_ANY, wxDefaultPosition, wxDefaultSize, wxTAB_TRAVERSAL),
      m_editor(editor),
      m_dialog(*JPDlgContainer::Of(parent)),
      m_container(container),
      m_kind(task.kind)
{
    CreateControls(task, bothCovers);
    SetSizer(PropertyControls::LayOut(m_controls));
    // Until ShowSettings is called, the values that the new controls start with are the baseline
    // for GetChangedSettings.
    m_shown = GetSettings();
}

// ---------------------------------------------------------------------- Building

/// The tray of a book's cover stands in for the paper source, if the source has all its trays but the
/// binder's own.
bool JPUIMedia::IsCoverTrayOffered() const
{
    const QZControlInfo& model = m_editor.Model();
    if (!model.FindQZControlFromKeyword(Key::QZBookCoverTray)) return false;
    Strings sources, trays;
    model.GetControlOptionKeys(Key::InputSlot, sources);
    model.GetControlOptionKeys(Key::QZBookCoverTray, trays);
    // With the sources Tray1 and Tray2, the trays PBTray1 and Tray1 pass, but a Tray3 makes the
    // answer false, since the source could not stand in for it.
    return !AnyOf(trays,
                  [&](const String& tray) { return !tray.StartsWith(L"PBTray") && !Has(sources, tray); });
}

// The order returned here becomes the order of m_controls, and so that of the layout and of each
// settings list. The cover tray takes over the very position of the paper source, and the print
// side moves to the end.
Strings JPUIMedia::OrderProperties(const EntryTask& task, bool bothCovers) const
{
    Strings keywords = m_editor.GetShownProperties(task);
    if (bothCovers && m_kind == MM_FRONT_COVER && IsCoverTrayOffered()) {
        const int tray = StrUtl::FindString(keywords, Key::InputSlot);
        if (tray >= 0) keywords[tray] = Key::QZBookCoverTray;
    }
    const bool isRange = m_kind == MM_PAGE_RANGE || m_kind == MM_TAB_PAGE_RANGE;
    if (isRange && m_editor.IsForHost()) StrUtl::DeleteKey(keywords, Key::QZDuplex);
    if (Has(keywords, Key::QZMMCover)) {
        StrUtl::DeleteKey(keywords, Key::QZMMCover);
        keywords.push_back(Key::QZMMCover);
    }
    return keywords;
}

void JPUIMedia::CreateControls(const EntryTask& task, bool bothCovers)
{
    const PropertyControls controls(m_editor, this, task);
    // Each control goes into two lists: the container's, and m_controls, which the loops of this
    // class run over.
    const auto add = [&](const String& keyword, const String& label = {}) {
        JPUIBase* control = controls.Make(keyword, label);
        m_container.AddUIBase(control, true);
        m_controls.push_back(control);
    };
    Strings keywords = OrderProperties(task, bothCovers);
    // Two controls then share one keyword. The front cover's must be made first: ShowSettings and
    // MarkClashes tell the sides apart only by counting, and Find(Key::QZMMCover, 1) yields the
    // back cover's.
    if (bothCovers && Has(keywords, Key::QZMMCover)) {
        StrUtl::DeleteKey(keywords, Key::QZMMCover);
        for (const String& keyword : keywords)
            add(keyword);
        add(Key::QZMMCover, UILanguageManager::Localize(L"Front Cover"));
        add(Key::QZMMCover, UILanguageManager::Localize(L"Back Cover"));
    } else {
        for (const String& keyword : keywords)
            add(keyword);
    }

    // These stay null when the entry has no such property or its control is of another type, so
    // code that uses them has to check first.
    m_size = dynamic_cast<JPUIPageSize*>(Find(m_editor.Model().GetPaperSizeKey()));
    m_catalog = dynamic_cast<JPUISortPC*>(Find(Key::QZPCMID));
    m_sizeName = dynamic_cast<JPUISizeName*>(Find(Key::QZSizeName));
    if (!m_catalog) return;
    m_catalog->SetOwningDialog(m_dialog);
    m_catalog->SetMMDialogUIKeys(keywords);
    if (m_kind == MM_TAB && m_size) m_catalog->m_pTabMediaCombo = m_size->GetComboBoxHandle();
}

// ---------------------------------------------------------------------- The list of settings

bool JPUIMedia::HasControl(const UIBase_X* control) const
{
    return std::find(m_controls.begin(), m_controls.end(), control) != m_controls.end();
}

JPUIBase* JPUIMedia::Find(const String& keyword, int n) const
{
    // The count goes down only at controls that have the keyword, because && skips the decrement
    // for the others.
    for (JPUIBase* control : m_controls)
        if (control->HasKey(keyword) && n-- == 0) return control;
    return nullptr;
}

// The order matters: size, then catalog, then size names, then the rest, as each list is filled
// according to the one before.
void JPUIMedia::ShowSettings(const KeyValues& settings)
{
    const auto show = [&](JPUIBase* control) {
        const auto updating = control->Updating();
        m_dialog.SetUIFromSettings(settings, control);
    };
    // The size tells which media are listed, and the medium which size names.
    if (m_size) show(m_size);
    // Settings without a medium, such as the empty list from TakeShownAsUnchanged, leave the
    // catalog's choice alone; the list is then sorted around the medium that is chosen now.
    const String medium = StrUtl::GetValue(settings, Key::QZPCMID);
    SortCatalog(medium.empty() ? GetMedium() : medium);
    if (m_catalog && !medium.empty()) {
        const auto updating = m_catalog->Updating();
        if (m_catalog->SetUISetting(medium)) m_catalog->SetUISelection(m_catalog->GetUISelection());
        if (m_sizeName) ListSizeNames(medium, false);
    }
    // Settings found by keyword hold one print side, so only the first such control takes it. The
    // second keeps its own value instead of repeating the front cover's.
    int side = 0;
    for (JPUIBase* control : m_controls) {
        const bool isOtherSide = control->HasKey(Key::QZMMCover) && side++ > 0;
        if (control != m_catalog && !isOtherSide) show(control);
    }
    EnableUIs(IsThisEnabled());
    m_shown = GetSettings();
    // The next change starts a new round in Turn, with m_last as its start.
    m_turned = nullptr;
}

// ShowSettings moves the baseline, so it is put back afterwards. Where a value differs from the
// old baseline, GetChangedSettings still reports it.
void JPUIMedia::ChooseSettings(const KeyValues& settings)
{
    const KeyValues shown = m_shown;
    ShowSettings(settings);
    m_shown = shown;
}

KeyValues JPUIMedia::GetSettings() const
{
    KeyValues settings;
    for (JPUIBase* control : m_controls)
        m_dialog.SetSettingsFromUI(settings, control);
    return settings;
}

// Compares by position, not by keyword, since two print sides share one. It runs backwards so that
// erasing does not shift the entries still to be compared. With A=1, B=2, C=3 shown and B now 5, C
// and A are erased and B=5 remains.
KeyValues JPUIMedia::GetChangedSettings() const
{
    KeyValues settings = GetSettings();
    for (size_t i = settings.size(); i-- > 0;)
        if (i < m_shown.size() && settings[i] == m_shown[i]) settings.erase(settings.begin() + i);
    return settings;
}

// Only a list that is visible and enabled can be open; a hidden or disabled control never blocks
// the dialog. It is open without a selection, or when the selected option has been grayed, as
// MarkClashes may do. The size name is judged by its text instead: open while it still asks the
// user to choose.
bool JPUIMedia::IsOpen(JPUIBase& control) const
{
    const auto* list = dynamic_cast<JPUIComboBox*>(&control);
    if (!list || !control.IsShown() || !control.IsThisEnabled()) return false;
    const CNComboBoxBase& combo = *list->GetComboBoxHandle();
    if (combo.GetSelection() == wxNOT_FOUND) return true;
    if (&control == m_sizeName) return control.GetUIText() == UILanguageManager::Localize(L"Choose") + L"...";
    return !combo.ItemEnabled(combo.GetSelection());
}

// With two print sides open, their keyword is in the result twice.
Strings JPUIMedia::GetOpenKeys() const
{
    Strings open;
    for (JPUIBase* control : m_controls)
        if (IsOpen(*control)) open.push_back(control->GetKey());
    return open;
}

void JPUIMedia::MarkOpen() const
{
    // The empty bitmap takes the warning away again once a list has a valid choice.
    for (JPUIBase* control : m_controls)
        if (auto* list = dynamic_cast<JPUIComboBox*>(control))
            list->GetComboBoxHandle()->SetPicture(
                IsOpen(*control) ? SharedBitmaps::GetColorBitmap("warning_16") : wxNullBitmap);
}

// The dialog must yield a setting for the control, as front() needs a list that is not empty.
KeyValue JPUIMedia::GetSetting(JPUIBase& control) const
{
    KeyValues settings;
    m_dialog.SetSettingsFromUI(settings, &control);
    return settings.front();
}

// The values go in through ChooseSettings, so whatever differs from this group's baseline counts
// as the user's change and will be written.
void JPUIMedia::CopyFrom(JPUIMedia& other)
{
    KeyValues settings = other.GetSettings();
    for (KeyValue& setting : settings)
        if (setting.key == Key::QZMMCover) setting.value = m_editor.SwitchFrontBackCoverMode(setting.value);
    ChooseSettings(settings);
}

// ---------------------------------------------------------------------- What follows a choice

String JPUIMedia::GetMedium() const
{
    String medium;
    return m_catalog && m_catalog->GetUISetting(medium) ? medium : String(kNoMedium);
}

bool JPUIMedia::NamesMedium() const
{
    return IsMedium(GetMedium());
}

// `custom` is set on every path. Without a size control the result is empty; a custom size comes
// back as the text of its lengths, because its key alone would not tell one custom size from
// another.
String JPUIMedia::GetPageSize(bool& custom) const
{
    custom = false;
    if (!m_size) return {};
    const KeyValue size = GetSetting(*m_size);
    custom = m_editor.Model().IsCustomPageSizeSetting(size);
    return custom ? m_size->GetCustomSizeText() : size.value;
}

void JPUIMedia::SortCatalog(const String& medium)
{
    if (!m_catalog || !m_size) return;
    bool custom = false;
    const String size = GetPageSize(custom);
    // One that was taken for pages of another size stays in sight. A family has its sizes in a list of its
    // own.
    const bool stays = IsMedium(medium) && !m_sizeName;
    const auto updating = m_catalog->Updating();
    m_catalog->SortWith({m_size->GetKey(), size}, stays ? medium : String());
}

// With `ofPageSize` the names are asked for the chosen page size, otherwise for the family as a
// whole. The document's default names no size and is treated like none. m_family notes what is
// listed, which lets FollowCatalog skip a family that is already there.
void JPUIMedia::ListSizeNames(const String& family, bool ofPageSize)
{
    if (!m_sizeName) return;
    bool custom = false;
    String size = ofPageSize ? GetPageSize(custom) : String();
    if (size == kDocumentDefault) size.clear();
    const auto updating = m_sizeName->Updating();
    m_sizeName->UpdateUIOptions(family, size, custom);
    m_family = family;
}

// Hands the displayed name to the dialog, which settles the size that belongs to it. An empty name
// changes nothing.
void JPUIMedia::TakeSizeName()
{
    const String name = m_sizeName ? m_sizeName->GetUIText() : String();
    if (!name.empty()) m_dialog.PopulateSizeId(name, {}, m_sizeName);
}

void JPUIMedia::ShowFamilyMember(const String& family, const String& member)
{
    if (!m_sizeName) return;
    // The names of the family have to be listed before the member's name can be selected among
    // them.
    ListSizeNames(family, false);
    String name;
    m_editor.Session().GetSizeNameForPCMid(family, member, name);
    const auto updating = m_sizeName->Updating();
    m_sizeName->SetUISelection(name);
    m_dialog.PopulateSizeId(name, family, m_sizeName);
}

// The list leaves out the keyword of the control that the user has just changed, which sets that
// choice apart from the values that came with the medium. Without `changed` it names all controls.
void JPUIMedia::DropMedium(const JPUIBase* changed)
{
    if (!m_catalog) return;
    Strings others;
    for (const JPUIBase* control : m_controls)
        if (control != changed) others.push_back(control->GetKey());
    ChooseSettings(SheetPaper(m_editor.Session(), GetSettings()).GetWithoutMedium(others));
}

// Needs a catalog control; FollowProperty checks for one before it calls. A custom size is
// compared by its lengths.
bool JPUIMedia::MediumHas(JPUIBase& control) const
{
    KeyValue setting = GetSetting(control);
    bool custom = false;
    if (&control == m_size) setting.value = GetPageSize(custom);
    return m_catalog->PaperCatalogItemHasSetting(GetMedium(), setting, custom);
}

/// As in the main window, each value is applied to what was there before the first one. True for the value
/// that was there.
bool JPUIMedia::Turn(JPUIBase& changed)
{
    // Say A4 with medium X is shown and the user turns the size to A3, which drops X. That first
    // step saves A4 with X as m_start. Turning on to A4 puts the size into m_start, which gives
    // the saved state again: X returns, and the result is true.
    if (&changed != m_turned) {
        // The control already shows its new value here, so the state before it can only come from
        // m_last.
        m_start = m_last;
        return false;
    }
    // The new value must be read before ChooseSettings overwrites the controls.
    KeyValues value;
    m_dialog.SetSettingsFromUI(value, &changed);
    KeyValues settings = m_start;
    StrUtl::SetValues(value, settings);
    if (GetSettings() != settings) {
        ChooseSettings(settings);
        // ShowSettings may have just noted the new medium as listed. Without clearing that,
        // FollowCatalog would return early and not pick a size name for it.
        m_family.clear();
    }
    return settings == m_start;
}

void JPUIMedia::Follow(JPUIBase& changed)
{
    // Back at the start, all values are restored together, so nothing has to follow.
    if (!Turn(changed)) {
        if (&changed == m_catalog)
            FollowCatalog();
        else if (&changed == m_sizeName)
            TakeSizeName();
        else
            FollowProperty(changed);
        // The catalog is sorted by page size, so a new size or size name calls for a new order.
        // FollowCatalog sorts for itself.
        if (&changed != m_catalog && (&changed == m_size || &changed == m_sizeName)) SortCatalog(GetMedium());
        EnableRelatedControls();
        // Only a change of the tab shift itself resets the image length; after other changes just
        // the enabling is brought up to date.
        EnableTabImage(changed.HasKey(Key::QZMMTabShift));
    }
    // The print sides of two covers have one keyword, and nothing follows from them.
    m_turned = changed.KeepsRefusedInput() || changed.HasKey(Key::QZMMCover) ? nullptr : &changed;
}

void JPUIMedia::FollowCatalog()
{
    // A negative result means that the choice did not take, and the controls go back to the state
    // of the last MarkClashes.
    if (m_catalog->SetControlFromUI() < 0) return ChooseSettings(m_last);
    if (GetMedium() == m_family) return;
    ListSizeNames(GetMedium(), false);
    if (!m_sizeName || !NamesMedium()) return;
    // The list may lack it: it holds the sizes that the entry can have.
    const KeyValues medium = SheetPaper(m_editor.Session(), GetSettings())
                                 .Complete({{Key::QZPCMID, GetMedium()}}, {Key::QZSizeName});
    m_dialog.SetUIFromSettings(medium, m_sizeName);
    // Works from what the list shows now, not from the completed setting, as the list may not have
    // accepted that name.
    TakeSizeName();
    SortCatalog(GetMedium());
}

// There are three outcomes. A property that the catalog does not describe has no effect on the
// medium. A value that the medium lacks drops the medium. A size that it has keeps it, and the
// size names are listed anew for that size.
void JPUIMedia::FollowProperty(JPUIBase& changed)
{
    const bool isOfMedium =
        &changed == m_size || m_editor.Model().IsPaperCatalogMediaKey(changed.GetKey(), {});
    if (!isOfMedium || !m_catalog || !NamesMedium()) return;
    if (!MediumHas(changed)) return DropMedium(&changed);
    if (&changed != m_size || !m_sizeName) return;
    ListSizeNames(GetMedium(), true);
    TakeSizeName();
}

// ---------------------------------------------------------------------- Enabling

void JPUIMedia::EnableUIs(bool enable)
{
    // Disabling acts on the whole panel and leaves the controls' own states alone. Enabling first
    // turns every control on; the steps after it then take back what the model, the medium, a
    // blank sheet or an imposition rules out, so they must come later.
    Enable(enable);
    if (!enable) return;
    for (JPUIBase* control : m_controls)
        control->EnableUI(true);
    EnableByModel();
    EnableRelatedControls();
    EnableTabImage(false);
    SetPrinted(m_isPrinted);
    if (m_kind == MM_PAGE_RANGE && m_editor.Session().GetUIManager().m_bImposedJobs) DisableForImposition();
}

/// The sheets of an imposed job take only what the imposition leaves open.
void JPUIMedia::DisableForImposition()
{
    // Fold is disabled even if the model flags it for imposition; any other control stays as it is
    // only with that flag.
    for (JPUIBase* control : m_controls)
        if (control->HasKey(Key::QZFold) || !m_editor.Model().ControlHasFlag(control->GetKey(), L"Impose"))
            control->EnableUI(false);
}

void JPUIMedia::EnableByModel()
{
    const QZControlInfo& model = m_editor.Model();
    const bool isCrossCut = model.FindQZControlFromKeyword(Key::QZTrimmerCrossProcess) != nullptr;
    // With a cross-cut trimmer and at least one catalog item, the catalog stays enabled as
    // EnableUIs left it, whatever the model says.
    if (!m_catalog || (isCrossCut && model.GetNumberPaperCatalogItems() > 0)) return;
    bool enabled = true;
    model.GetControlEnabled(Key::QZPCMID, enabled);
    const JPUISession& session = m_editor.Session();
    // A locked catalog still serves the entries.
    const bool isLocked =
        session.GetUiType().driver && Has(session.GetJobManager().GetLocks(0), Key::QZPCMID);
    m_catalog->EnableUI(enabled || isLocked);
}

void JPUIMedia::EnableRelatedControls()
{
    if (!m_catalog || !m_editor.Model().IsPCFamilySupported()) return;
    m_dialog.EnableDisablePCControls(m_catalog);
    // Repeated after the dialog has set the states, so that a blank sheet's properties end up
    // disabled in any case.
    SetPrinted(m_isPrinted);
}

void JPUIMedia::EnableTabImage(bool byUser)
{
    JPUIBase* shift = Find(Key::QZMMTabShift);
    JPUIBase* image = Find(Key::QZMMTabImageX);
    if (!shift || !image) return;
    // The first option of the shift, index 0, means no shift. The image length is then disabled,
    // and "0" if the user has just chosen so.
    const bool on = shift->GetUISelection() != 0;
    image->EnableUI(on && shift->IsEnabled());
    if (!byUser) return;
    String length = L"0";
    if (on) {
        m_editor.Model().GetControlPPDDefault(Key::QZMMTabImageX, length);
        // The default comes in the model's form and has to be converted before a control can show
        // it.
        m_editor.Model().ConvertSettingToUI(Key::QZMMTabImageX, length);
    }
    image->SetUISetting(length);
}

void JPUIMedia::SetPrinted(bool printed)
{
    // Noted even while the group is disabled, so that EnableUIs can apply it later. Setting it
    // back to true enables nothing by itself.
    m_isPrinted = printed;
    if (printed || !IsThisEnabled()) return;
    for (JPUIBase* control : m_controls) {
        if (control->HasKey(Key::QZBookCoverTray) || m_editor.IsBlankProperty(control->GetKey())) continue;
        const auto updating = control->Updating();
        // A print side is disabled but keeps its choice, so it is still there when the cover is
        // printed again.
        if (!control->HasKey(Key::QZMMCover)) control->SetUISelection(0L);
        control->EnableUI(false);
    }
}

void JPUIMedia::ShowPrintSides(bool shown)
{
    // A hidden print side no longer counts as open, see IsOpen.
    for (JPUIBase* control : m_controls)
        if (control->HasKey(Key::QZMMCover)) control->Show(shown);
}

// ---------------------------------------------------------------------- Clashes

void JPUIMedia::MarkClashes(const KeyValues& more)
{
    KeyValues settings = GetSettings();
    StrUtl::AppendSets(more, settings, false);
    // What is left to the document blocks nothing. Where the choices forbid the document's own value, the
    // entry needs another; but the stock of tabs may leave its weight open.
    EraseIf(settings, [](const KeyValue& setting) { return setting.value == kDocumentDefault; });
    const String documentSetting =
        m_kind == MM_TAB ? String() : EntryTexts(m_editor.Session()).GetDocumentSetting(m_kind);
    // Counts the print sides: the second of two is the back cover's. In a group for the back cover
    // alone, the only one is.
    int side = 0;
    for (JPUIBase* control : m_controls) {
        const auto updating = control->Updating();
        control->ResetMMItems(settings, documentSetting);
        const bool isBack = control->HasKey(Key::QZMMCover) && (side++ > 0 || m_kind == MM_BACK_COVER);
        // The cast is unchecked: a control with this keyword has to be a JPUIComboBox.
        if (isBack) SwapSides(*static_cast<JPUIComboBox*>(control));
    }
    // Taken last, as the state that Turn starts from and FollowCatalog returns to.
    m_last = GetSettings();
}

/// The back cover shows its sides from the other side.
void JPUIMedia::SwapSides(JPUIComboBox& side) const
{
    // The options are found by key, because their texts depend on the language. If Front is
    // enabled and Back grayed, the result is Front grayed and Back enabled. If both are alike, or
    // there are not exactly two, nothing changes.
    CNComboBoxBase& combo = *side.GetComboBoxHandle();
    std::vector<int> entries;
    for (int entry = 0; entry < combo.GetCount(); ++entry) {
        String key;
        side.DisplayStringToOptionKey(combo.GetString(entry), key);
        if (key.Contains(L"Front") || key.Contains(L"Back")) entries.push_back(entry);
    }
    if (entries.size() != 2 || combo.ItemEnabled(entries[0]) == combo.ItemEnabled(entries[1])) return;
    for (const int entry : entries)
        combo.EnableItem(entry, !combo.ItemEnabled(entry));
}
