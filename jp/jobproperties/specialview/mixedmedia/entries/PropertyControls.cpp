/*
 * Builds the controls for the media properties of a mixed media entry and lays them out. Make
 * first asks MakeField for an input field; a keyword that gets none becomes a list, whose options
 * GetOptions collects and then passes through a chain of filters. Make also sets the starting
 * value, while MakeForJob skips both the filters and that value. The filters depend on names and
 * keys staying parallel and on the document's own setting standing first, so their order matters.
 * LayOut is independent of all this and arranges finished controls.
 */
#include "PropertyControls.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/EntryTexts.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/jobproperties/ui/controls/media/CatalogTable.h"
#include "jp/jobproperties/ui/controls/media/JPUIPageSize.h"
#include "jp/jobproperties/ui/controls/media/JPUISizeName.h"
#include "jp/jobproperties/ui/controls/media/JPUISortPC.h"
#include "jp/jobproperties/ui/controls/numbers/JPUIMargin.h"
#include "jp/jobproperties/ui/controls/numbers/JPUISpinCtrl.h"

namespace
{
constexpr int kRow = UIFlag::LabelInLine | UIFlag::ExtrasBeside;
/// A host's cover request that offers a cover without print.
constexpr int kCoverWithoutPrint = 3;

bool NamesSide(const String& key)
{
    return key.Contains(L"Front") || key.Contains(L"Back");
}
}  // namespace

// Both lists lose the same index, so that names[i] and keys[i] still describe one option. The
// index must lie within both. Later options move up by one, which is why the loops that call this
// run from the end.
void PropertyControls::Options::Remove(size_t index)
{
    names.erase(names.begin() + index);
    keys.erase(keys.begin() + index);
}

void PropertyControls::Options::RemoveName(const String& name)
{
    // A negative index means that the name is not offered, and then nothing changes.
    if (const int index = StrUtl::FindString(names, name); index >= 0) Remove(index);
}

void PropertyControls::Options::RemoveKey(const String& key)
{
    if (const int index = StrUtl::FindString(keys, key); index >= 0) Remove(index);
}

// The task is kept by reference, like the editor, and so must outlive this object.
PropertyControls::PropertyControls(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task)
    : m_editor(editor), m_session(editor.Session()), m_model(editor.Model()), m_parent(parent), m_task(task)
{
}

// ---------------------------------------------------------------------- Options

PropertyControls::Options PropertyControls::GetOptions(const String& keyword) const
{
    // Has to come before the options are read below. It is skipped once the model reports the
    // catalog as sorted.
    if (keyword == Key::QZPCMID && !m_model.IsPaperCatalogSorted()) SortPaperCatalogItems(m_session);
    Options options;
    m_editor.GetConstraintFreeOptionNames(m_task.kind, keyword, options.names, options.keys);
    // Filters index keys by positions in names. Should 5 names come with 3 keys, two empty keys
    // are added; surplus keys are cut off.
    options.keys.resize(options.names.size());
    // A property without options stays without them. Otherwise NameDocumentSetting could still add
    // a row for the page size.
    if (options.names.empty()) return options;

    const bool isSize = keyword == m_model.GetPaperSizeKey();
    // The sizes of a book replace the names, but not the keys, so the two lists no longer match.
    // No filter may run after this, hence the return. MakeList reads only the names of a page
    // size.
    if (isSize && m_task.book && !m_task.book->sizeNames.empty()) {
        options.names = m_task.book->sizeNames;
        return options;
    }
    // RemoveCustomSizes can put kDocumentDefault back in front, and NameDocumentSetting looks for
    // it there, so this must run first.
    if (isSize && IsForTab() && m_model.m_sizeCatalogInUse) RemoveCustomSizes(options, keyword);
    if (keyword == Key::QZPCMID && IsForTab() && m_session.IsRegularTabMediaSize())
        RemoveOtherThanTabs(options);
    if (keyword == Key::QZPCMID) RemoveFamiliesWithoutSize(options);
    if (keyword == Key::QZMMCover && m_task.kind == MM_BACK_COVER) NameBackCoverSide(options);
    NameDocumentSetting(options, keyword);
    RemoveUnwanted(options, keyword);
    return options;
}

void PropertyControls::RemoveCustomSizes(Options& options, const String& keyword) const
{
    const String current = m_model.GetSetting(keyword);
    // The document's size counts as free when the constraints left it among the options and it is
    // not a custom one of the size catalog.
    const bool isCurrentFree = Has(options.keys, current) && !m_model.IsSizeCatalogCustom(current);
    for (size_t i = options.names.size(); i-- > 0;)
        if (m_model.IsSizeCatalogCustom(options.keys[i]) || options.names[i] == kDocumentDefault)
            options.Remove(i);
    // The document's setting was removed with the custom sizes and returns only if it stands for a
    // size that is itself still offered. With A4 and a custom size X on offer, a document on A4
    // gives "document, A4", and a document on X gives "A4" alone.
    if (!isCurrentFree) return;
    options.names.insert(options.names.begin(), kDocumentDefault);
    options.keys.insert(options.keys.begin(), kNoMedium);
}

void PropertyControls::RemoveOtherThanTabs(Options& options) const
{
    for (size_t i = options.names.size(); i-- > 0;) {
        // This key stands for the document's setting, not for a catalog item whose type could be
        // looked up.
        if (options.keys[i] == kNoMedium) continue;
        KeyValues medium;
        m_session.GetPaperCatalogItemPPDvalues(options.keys[i], medium);
        if (!StrUtl::GetValue(medium, Key::QZMediaType).Contains(L"Tab")) options.Remove(i);
    }
}

/// Of a family, what the jobs allow. None stand for all: tabs and the covers of books have their own rules.
Strings PropertyControls::GetSizesOfMedia() const
{
    Strings names, sizes;
    // The call fills names as well, but only the keys are wanted. Where the condition fails, the
    // list stays empty and RemoveFamiliesWithoutSize removes nothing.
    if (m_model.IsPCFamilySupported() && !IsForTab() && m_task.kind != MM_IMPOSED_COVER)
        m_editor.GetConstraintFreeOptionNames(m_task.kind, m_model.GetPaperSizeKey(), names, sizes);
    return sizes;
}

void PropertyControls::RemoveFamiliesWithoutSize(Options& options) const
{
    const Strings sizes = GetSizesOfMedia();
    // Empty means that there is no limit here, not that no size is allowed.
    if (sizes.empty()) return;
    for (size_t i = options.names.size(); i-- > 0;)
        if (options.keys[i] != kNoMedium && m_session.GetSizeNames(options.keys[i], sizes).empty())
            options.Remove(i);
}

/// Where only one side is left to choose, it is the cover's own back.
void PropertyControls::NameBackCoverSide(Options& options) const
{
    // With one key for the front and one for the back the count is 2, and the names stay as they
    // are. Keys that name no side, such as kNone, don't count.
    if (std::count_if(options.keys.begin(), options.keys.end(), NamesSide) != 1) return;
    const auto side = std::find_if(options.keys.begin(), options.keys.end(), NamesSide);
    // Only the name changes. The option takes the text of "PrintBack" even if its key names the
    // front, and that key remains the one behind the row. The position found in keys serves for
    // names because the lists are parallel.
    m_model.GetControlOptionNameFromKey(Key::QZMMCover, L"PrintBack",
                                        options.names[side - options.keys.begin()], kSelectedJobs);
}

void PropertyControls::NameDocumentSetting(Options& options, const String& keyword) const
{
    const bool hasDocumentSetting = !options.names.empty() && options.names.front() == kDocumentDefault;
    if (keyword == Key::QZPCMID) {
        // For the media catalog the first row is renamed in place; its key and position remain.
        if (hasDocumentSetting) m_model.GetControlOptionName(keyword, kNoMedium, options.names.front());
        return;
    }
    if (hasDocumentSetting) {
        // The row is taken out with its key, and comes back below under the text for this kind of
        // entry, unless the user has to choose a value.
        options.Remove(0);
        // A book has its own body paper, unless its documents are still to come or the selected books differ.
        const bool isKnownBody = m_task.kind == MM_IMPOSED &&
                                 !m_session.GetUiType().preservesDocumentSettings &&
                                 !IsUnknownSetting(m_model.GetSetting(keyword));
        const bool mustChoose = m_task.kind == MM_TAB_PAGE_RANGE || isKnownBody ||
                                (m_task.kind == MM_IMPOSED_COVER && keyword == Key::QZBookCoverTray);
        if (mustChoose) return;
    } else if (keyword != m_model.GetPaperSizeKey() || !m_editor.IsForHost() ||
               (m_task.kind != MM_PAGE_RANGE && m_task.kind != MM_BLANK_INSERT)) {
        // Where the options hold no document setting, one is added only for the page size of page
        // ranges and blank inserts in a host. All other cases end here.
        return;
    }
    // SelectDefault recognizes this row by the same text for the same kind, so both places must
    // ask EntryTexts alike.
    options.names.insert(options.names.begin(), EntryTexts(m_session).GetDocumentSetting(m_task.kind));
    options.keys.insert(options.keys.begin(), kNoMedium);
}

void PropertyControls::RemoveUnwanted(Options& options, const String& keyword) const
{
    // Receives the display name from the model. A negative result means that the model lacks the
    // option, and then there is nothing to remove.
    String name;
    if (keyword == m_model.GetPaperSizeKey() && m_session.GetUiType().driver &&
        m_model.GetControlOptionName(keyword, kSameAsPageSize, name) >= 0)
        options.RemoveName(name);
    // Not to print is what "Insert" stands for.
    if (keyword == Key::QZMMCover && !(m_editor.IsForHost() && m_task.coverInfo == kCoverWithoutPrint))
        options.RemoveKey(kNone);
    if (keyword == Key::QZBookCoverTray && m_editor.IsForHost()) options.RemoveKey(L"PBTray");
    if (keyword == m_model.GetColorModeKey() && m_model.GetControlOptionName(keyword, L"CMYKPLUS", name) >= 0)
        options.RemoveName(name);
}

// ---------------------------------------------------------------------- The control

String PropertyControls::GetLabel(const String& keyword) const
{
    if (keyword == Key::QZMMCover) return UILanguageManager::Localize(L"Print on");
    if (keyword == Key::QZPCMID && !IsForTab()) return UILanguageManager::Localize(L"Media");
    const bool isSize = keyword == m_model.GetPaperSizeKey();
    String label;
    // The cover of a book uses the page size keyword for its value, but is labelled as the book
    // cover size.
    m_session.KeyToDisplayString(
        isSize && m_task.kind == MM_IMPOSED_COVER ? String(Key::QZBookCoverSize) : keyword, label);
    if (keyword == Key::QZPCMID || !m_session.IsImposeSheetUI()) return label;
    // The words are replaced in their localized form, because the label is already localized. In
    // English, "Paper Size" would become "Sheet Size".
    for (const wchar_t* word : {Localizable(L"Page"), Localizable(L"Paper")})
        label.wxString::Replace(UILanguageManager::Localize1(word), UILanguageManager::Localize1(L"Sheet"));
    return label;
}

JPUIBase* PropertyControls::Make(const String& keyword, const String& ownLabel) const
{
    const String label = ownLabel.empty() ? GetLabel(keyword) : ownLabel;
    // Fields start from the initial settings of mixed media, lists from SelectDefault.
    if (JPUIBase* field = MakeField(keyword, label)) {
        ShowInitialValue(*field);
        return field;
    }
    // QZSizeName gets no options here; MakeList hands it the allowed page sizes instead.
    JPUIComboBox* list =
        MakeList(keyword, label, keyword == Key::QZSizeName ? Options() : GetOptions(keyword));
    list->m_bMMDialog = true;
    // The cast gives null for lists other than that of the page size.
    if (auto* size = dynamic_cast<JPUIPageSize*>(list)) size->OfferCustomSize(GetCustomSize());
    SelectDefault(*list);
    return list;
}

/// That of the job, or what the user has typed last.
String PropertyControls::GetCustomSize() const
{
    if (m_task.book) return m_task.book->customSize;
    const String keyword = m_model.GetPaperSizeKey();
    const String& typed = m_session.GetUIConfig().m_strCustomPageSize;
    // What was typed last counts only while the job's own size is not a custom one; otherwise the
    // job's size wins.
    if (!typed.empty() && !m_model.IsCustomPageSizeSetting({keyword, m_model.GetSetting(keyword)}))
        return typed;
    // Of several selected jobs, the first one decides.
    const std::vector<int> jobs = m_session.GetSelectedJobs();
    return m_model.GetCustomPageSizeSetting(jobs.empty() ? kSelectedJobs : jobs.front());
}

JPUIBase* PropertyControls::MakeForJob(const String& keyword) const
{
    const String label = GetLabel(keyword);
    // No starting value is set here or for the list below; that is left to the caller.
    if (JPUIBase* field = MakeField(keyword, label)) return field;
    Options options;
    m_model.GetControlOptionNames(keyword, options.names);
    m_model.GetControlOptionKeys(keyword, options.keys);
    return MakeList(keyword, label, options);
}

/// Null for a keyword that gets a list.
JPUIBase* PropertyControls::MakeField(const String& keyword, const String& label) const
{
    const long session = m_session.m_sessionId;
    const ControlType type = m_session.GetControlUIType(keyword);
    // These two are lengths whatever control type the session reports.
    const bool isLength = IsOneOf(keyword, {Key::QZMMTabIndent, Key::QZMMTabImageX});
    if (isLength || type == ControlType::UnitRange)
        return new JPUIMargin(session, m_parent, keyword, label, UIFlag::LabelInLine, true);
    // Without QZMMTabImageX in the model, the keyword goes on to the tests by type below.
    if (keyword == Key::QZMMTabShift && m_model.FindQZControlFromKeyword(Key::QZMMTabImageX))
        return new JPUICheckBox(session, m_parent, keyword, label, UIFlag::NoLabel | UIFlag::PlainLabel);
    // The key that switches scale to fit is no number, so it must not become a spin control.
    // CmpNoCase gives 0 for equal keys.
    const bool isScale = (type == ControlType::Scale || type == ControlType::ScaleToFit) &&
                         keyword.CmpNoCase(m_model.GetScaleToFitKey()) != 0;
    if (type == ControlType::Spin || isScale)
        return new JPUISpinCtrl(session, m_parent, keyword, UIFlag::LabelInLine);
    return nullptr;
}

JPUIComboBox* PropertyControls::MakeList(const String& keyword, const String& label,
                                         const Options& options) const
{
    const long session = m_session.m_sessionId;
    if (keyword == Key::QZSizeName) {
        auto* names = new JPUISizeName(session, m_parent, keyword, label, options.names, kRow);
        names->m_bTabEntry = IsForTab();
        names->m_pageSizes = GetSizesOfMedia();
        return names;
    }
    // The only list that takes the keys too, so here they must match the names.
    if (keyword == Key::QZPCMID)
        return new JPUISortPC(session, m_parent, keyword, label, options.names, options.keys, kRow);
    if (keyword != m_model.GetPaperSizeKey())
        return new JPUIComboBox(session, m_parent, keyword, label, options.names, kRow);

    auto* size = new JPUIPageSize(session, m_parent, keyword, label, options.names, kRow);
    // Remains false if the call below leaves it untouched.
    bool customBlocked = false;
    m_model.IsControlOptionConstrained({keyword, m_model.GetCustomPageSizeOptionKey()}, customBlocked);
    const bool isInBook = (m_task.kind == MM_PAGE_RANGE || m_task.kind == MM_BLANK_INSERT) &&
                          m_model.m_bMixedMediaBooklet && AreWrapCoverBooks(m_model);
    if (customBlocked || isInBook) size->ShowButton(false);
    if (!m_task.book) return size;
    // Only the book of the task brings ranges; without one the control keeps its own.
    const VYXRANGE& width = m_task.book->customWidth;
    const VYXRANGE& height = m_task.book->customHeight;
    size->SetPaperSizeRanges({width, height});
    // It can only be the size of the pages.
    if (width.maximum > 0 && width.minimum == width.maximum && height.minimum == height.maximum)
        size->ShowButton(false);
    return size;
}

wxSizer* PropertyControls::LayOut(const std::vector<JPUIBase*>& controls)
{
    // Two columns, filled row by row.
    auto* lists = new wxFlexGridSizer(2, Spacing::Related, 2 * Spacing::Margin);
    auto* boxes = new wxBoxSizer(wxVERTICAL);
    auto* lengths = new wxBoxSizer(wxVERTICAL);
    std::vector<JPUIBase*> columns[2];
    for (JPUIBase* control : controls) {
        if (control->GetUIType() == ControlKind::CheckBox) {
            boxes->Add(control, 0, wxTOP, Spacing::Controls);
        } else if (control->GetUIType() == ControlKind::Margin) {
            lengths->Add(control, 0, wxTOP, Spacing::Related);
        } else {
            control->SetUIWidth(Spacing::WidestChoice);
            // The count before the list is added gives its column: the first has 0 and goes left,
            // the second 1 and goes right, the third 2 and left again. Hence this must precede
            // Add.
            columns[lists->GetItemCount() % 2].push_back(control);
            lists->Add(control, 0, wxALIGN_CENTER_VERTICAL);
        }
    }
    for (const auto& column : columns)
        JPUIBase::AlignLabels(column);

    auto* all = new wxBoxSizer(wxVERTICAL);
    for (wxSizer* part : std::initializer_list<wxSizer*>{lists, boxes, lengths}) {
        all->Add(part);
        // Tab follows the eye.
        for (const wxSizerItem* item : part->GetChildren()) {
            // Each control moves behind the last child of its parent, so that in the end they
            // follow each other in layout order. If a check box A was created before a list B, B
            // is already last and stays, then A moves behind it.
            wxWindow* last = item->GetWindow()->GetParent()->GetChildren().back();
            if (last != item->GetWindow()) item->GetWindow()->MoveAfterInTabOrder(last);
        }
    }
    // The caller has to give the sizer to a window or another sizer, which then owns it.
    return all;
}

// ---------------------------------------------------------------------- What a new entry starts from

void PropertyControls::ShowInitialValue(JPUIBase& field) const
{
    const KeyValue initial = m_editor.MixedMedia().m_settings->GetInitSetting(field.GetKey());
    // The object needs its name: it has to live until the value is set, and a temporary would end
    // with this statement.
    const auto updating = field.Updating();
    // The document's default is no value that a field could show, so the field reads its control
    // instead.
    if (QZMMSetting::IsDocumentDefaultSetting(initial.value))
        field.SetUIFromControl();
    else
        field.SetUISetting(initial.value);
}

void PropertyControls::SelectDefault(JPUIBase& list) const
{
    const String& keyword = list.GetKey();
    Strings names;
    list.GetOptions(names, 0);
    long selection = 0;
    // If the document's setting leads the list, row 0 stays selected and no default is looked up.
    if (!names.empty() && names.front() != EntryTexts(m_session).GetDocumentSetting(m_task.kind)) {
        const KeyValues& defaults = m_session.GetServer().GetServerDefaults(m_session.m_iDevIndex);
        String value = StrUtl::GetValue(defaults, keyword);
        // The server's default comes first, that of the PPD only where the server has none.
        if (value.empty()) m_model.GetControlPPDDefault(keyword, value);
        String name;
        // The default may have been filtered out; FindString then gives -1, and the first row is
        // taken. With A4, A3 and Letter, a default of A3 selects row 1.
        if (!value.empty() && m_model.GetControlOptionName(keyword, value, name) >= 0)
            selection = std::max(0, StrUtl::FindString(names, name));
    }
    const auto updating = list.Updating();
    list.SetUISelection(selection);
}
