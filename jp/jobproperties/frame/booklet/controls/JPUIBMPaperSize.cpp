/*
 * Fills the drop-downs for a booklet's papers from a BookPapers object and writes the choice back
 * with the settings that go along with it. SetUIFromControl fetches the entries, selects the
 * present one and shows the medium. SetControlFromUI goes the other way: GetChoice turns the
 * selected row into an entry, a command opens its dialog, and a paper goes through Write. Write
 * leaves the accompanying settings in m_beside, from where UpdateControlSetting passes them on.
 * The derived classes differ mainly in the BookPapers they hand over and in GetUIType.
 */
#include "JPUIBMPaperSize.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/services/MediumSizesFree.h"
#include "jp/jobproperties/frame/booklet/offers/BookBinder.h"
#include "jp/jobproperties/jpmanager/rules/CoverConstraints.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/entries/BookPaperRules.h"
#include "jp/jobproperties/ui/controls/media/CatalogMedium.h"
#include "jp/jobproperties/ui/controls/media/JPPaperCatalog.h"
#include "jp/jobproperties/ui/framework/JPUIContainer.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

using Entry = BookPapers::Entry;

namespace
{
/// The medium of a cover need not suit the rest of the job.
class CoverCatalog
{
public:
    // The members work by their lifetime alone, so the catalog has to be opened while the object
    // exists. The cover's own constraints are added only for a trimmed cover.
    CoverCatalog(JPUISession& session, bool trimmed)
        : m_ofBody(session.GetModel(), {Key::QZDuplex, Key::InputSlot}), m_sizes(session.GetModel())
    {
        if (trimmed) m_ofCover.emplace(session);
    }

private:
    const ConstraintsSuspended m_ofBody;
    const MediumSizesFree m_sizes;
    std::optional<CoverCatalogConstraints> m_ofCover;
};

JPUISession& SessionOf(long session)
{
    return *GetControlData(session);
}
}  // namespace

// ---------------------------------------------------------------------- Building

JPUIBMPaperSize::JPUIBMPaperSize(long session, wxWindow* parent, int flags)
    : JPUIBMPaperSize(session, parent, std::make_unique<BodyPapers>(SessionOf(session)),
                      UILanguageManager::Localize(L"Body Paper Size"), flags)
{
}

// The key is read from papers while the base class is initialized, which comes before the move
// into m_papers.
JPUIBMPaperSize::JPUIBMPaperSize(long session, wxWindow* parent, std::unique_ptr<BookPapers> papers,
                                 const String& label, int flags)
    : JPUIMediaComboBox(session, parent, papers->GetKey(), label, {}, flags | UIFlag::NoWidget),
      m_papers(std::move(papers))
{
    AddCNComboBox({});
    if (m_strKey != Key::QZCoverSizePCMID) AddMediumName();
    Reload();
}

JPUIBMPaperSize::~JPUIBMPaperSize() = default;

JPUIBMCoverSize::JPUIBMCoverSize(long session, wxWindow* parent, int flags)
    : JPUIBMPaperSize(session, parent, std::make_unique<CoverPapers>(SessionOf(session)),
                      UILanguageManager::Localize(L"Cover Paper Size"), flags)
{
}

JPUIBMCalcCoverSize::JPUIBMCalcCoverSize(long session, wxWindow* parent, int flags)
    : JPUIBMPaperSize(session, parent, std::make_unique<CoverPapers>(SessionOf(session)),
                      UILanguageManager::Localize(L"Cover Paper Size"), flags)
{
}

JPUIBMCoverMedia::JPUIBMCoverMedia(long session, wxWindow* parent, int flags)
    : JPUIBMPaperSize(session, parent, std::make_unique<CoverMedia>(SessionOf(session)),
                      UILanguageManager::Localize1(L"Cover Media"), flags)
{
}

bool JPUIBMCoverMedia::SetUIFromControl()
{
    TieTrayToBody();
    return JPUIBMPaperSize::SetUIFromControl();
}

void JPUIBMCoverMedia::UpdateControlSetting()
{
    TieTrayToBody();
    JPUIBMPaperSize::UpdateControlSetting();
}

void JPUIBMCoverMedia::TieTrayToBody()
{
    // An indefinite medium is treated like none: the constraints between page size and cover tray
    // stay in force.
    const String medium = GetSetting();
    Model().DisableConstraints(Key::PageSize, Key::QZBookCoverTray,
                               IsDefinite(medium) && medium != kNoMedium);
}

JPUIBMPaperSize* MakeCoverSize(long session, wxWindow* parent, int flags)
{
    const QZControlInfo& model = SessionOf(session).GetModel();
    if (model.IsControlHidden(Key::QZBookCoverSize)) return nullptr;
    // The control for the trim type tells the two apart. Both classes use the same papers and
    // label, but ChooseFromCatalog asks GetUIType whether to add the constraints of a trimmed
    // cover.
    if (model.FindQZControlFromKeyword(Key::QZBookTrimType))
        return new JPUIBMCoverSize(session, parent, flags);
    return new JPUIBMCalcCoverSize(session, parent, flags);
}

PaperKind JPUIBMPaperSize::GetPaperKind() const
{
    // The derived classes for the cover replace GetUIType, and whatever does not report
    // BookletPaperSize counts as a cover.
    return GetUIType() == ControlKind::BookletPaperSize ? PaperKind::Body : PaperKind::Cover;
}

// Names all keywords that the papers touch, and not just the control's own. HasKey has to answer
// from the same list.
void JPUIBMPaperSize::GetKeys(Strings& keys) const
{
    StrUtl::AppendKeys(m_papers->GetKeys(), keys, true);
}

bool JPUIBMPaperSize::HasKey(const String& key) const
{
    return Has(m_papers->GetKeys(), key);
}

// ---------------------------------------------------------------------- The list

/// A rule follows each command, and counts as an entry of the widget.
size_t JPUIBMPaperSize::CountCommands() const
{
    return std::count_if(m_entries.begin(), m_entries.end(),
                         [](const Entry& entry) { return entry.IsCommand(); });
}

void JPUIBMPaperSize::FillList()
{
    m_entries = m_papers->GetEntries();
    Strings names;
    wxArrayInt rules;
    for (const Entry& entry : m_entries) {
        names.push_back(entry.name);
        // The commands come first, each with its rule. After the first name the size is 1, which
        // puts the rule at row 1; after the second it is 2, for row 3. The first paper then stands
        // at row 4.
        if (entry.IsCommand()) rules.push_back(static_cast<int>(2 * names.size() - 1));
    }
    // The widget is rebuilt only for new names. m_entries is replaced in any case, as values can
    // change under the same names.
    if (names == m_names) return;
    m_names = names;
    SetOptions(names, true);
    GetComboBoxHandle()->AddSeparateLines(rules);
}

void JPUIBMPaperSize::ShowSelection()
{
    const int selected = m_papers->FindSelected(m_entries);
    // Turns an index of m_entries into a row of the widget by adding one rule for each command:
    // with two commands, entry 3 is row 5. This holds only for entries behind the commands.
    // GetChoice reverses it.
    SetUISelection(selected == wxNOT_FOUND ? long{wxNOT_FOUND}
                                           : selected + static_cast<long>(CountCommands()));
}

String JPUIBMPaperSize::GetPaperText()
{
    const String medium = m_papers->GetMediumText();
    // Text without a catalog medium describes something beside the size, so it is joined to the
    // size with a comma.
    if (!m_papers->GetMedium().empty()) return medium;
    return medium.empty() ? GetUIText() : GetUIText() + L", " + medium;
}

// The pointer leads into m_entries and is void once FillList has replaced them, so it must not be
// used after a Reload.
const Entry* JPUIBMPaperSize::GetChoice()
{
    const size_t commands = CountCommands();
    const long selected = GetUISelection();
    if (selected < 0) return nullptr;
    const auto row = static_cast<size_t>(selected);
    // With two commands, rows 0 to 3 give entries 0, 0, 1, 1, so a rule counts as the command
    // above it. From there on the rules are subtracted: row 4 is entry 2, row 5 is entry 3.
    const size_t entry = row < 2 * commands ? row / 2 : row - commands;
    return entry < m_entries.size() ? &m_entries[entry] : nullptr;
}

bool JPUIBMPaperSize::SetUIFromControl()
{
    // While this guard lives, SetControlFromUI refuses to write, so filling the list cannot pass
    // for a choice of the user.
    const auto updating = Updating();
    // Leftovers of an earlier choice would make IsSettingChanged report a change and would be
    // written with the next value.
    m_beside.clear();
    FillList();
    ShowSelection();
    ShowMediumText(m_papers->GetMediumText());
    UpdateUIShowHide();
    return true;
}

/// "Same as document size: A4" is longer than other entries, and shall not be cut off.
bool JPUIBMPaperSize::SetComboBoxWidth(const Strings& labels, wxSize& size)
{
    // The limit applies to the document's entry only. If the base class finds 180, an entry that
    // needs 210 widens the box to 210, and one that needs 300 to 240; a box already wider than 240
    // keeps its width.
    constexpr int kGreatestWidth = 240;
    const bool done = JPUIMediaComboBox::SetComboBoxWidth(labels, size);
    for (const Entry& entry : m_entries)
        if (entry.kind == Entry::DocumentSize)
            size.x = std::max(
                size.x, std::min(CNTextArrow::GetWidthForText(GetTextExtent(entry.name).x), kGreatestWidth));
    return done;
}

/// Other settings may have changed what there is to choose since the list was shown last.
void JPUIBMPaperSize::ResetItems(bool currentOnly)
{
    if (!currentOnly) {
        const auto updating = Updating();
        FillList();
        ShowSelection();
    }
    JPUIMediaComboBox::ResetItems(currentOnly);
}

// Gives one key for each row of the widget, hence two empty ones for a command and its rule. With
// two commands, the first paper's key is at index 4. Each paper in the list must yield at least
// one setting from Choose.
Strings JPUIBMPaperSize::GetEntryKeys()
{
    Strings keys;
    for (const Entry& entry : m_entries) {
        if (entry.IsCommand())
            keys.insert(keys.end(), 2, String());
        else
            keys.push_back(m_papers->Choose(entry).front().value);
    }
    return keys;
}

// ---------------------------------------------------------------------- The user's choice

int JPUIBMPaperSize::SetControlFromUI()
{
    if (IsUpdating()) return kFailed;
    const Entry* choice = GetChoice();
    if (!choice) return kFailed;
    if (!choice->IsCommand()) return Write(m_papers->Choose(*choice));
    choice->kind == Entry::ChooseMedium ? ChooseFromCatalog() : TypeSize();
    // The command is no setting.
    Reload();
    // Holds for a cancelled dialog too. The dialogs write a confirmed choice on their own, and the
    // list has gone back to the paper in force.
    return kOk;
}

/// A command is none.
bool JPUIBMPaperSize::GetUISetting(wxString& option)
{
    const Entry* choice = GetChoice();
    if (!choice || choice->IsCommand()) return false;
    option = choice->value;
    return true;
}

void JPUIBMPaperSize::ChooseFromCatalog()
{
    if (GetPaperKind() == PaperKind::Body) return ChooseMedium();
    std::optional<String> medium;
    {
        // The block ends before the medium is chosen, so the special rules hold for the catalog
        // only and not for the write.
        const CoverCatalog catalog(Session(), GetUIType() == ControlKind::BookletCoverSize);
        medium = OpenPaperCatalogUI(m_papers->GetMedium());
    }
    if (!medium) return;
    FindContainer()->Choose(*this, std::nullopt,
                            [&] { return Write(m_papers->Choose(CatalogMedium(Session(), *medium))); });
}

void JPUIBMPaperSize::TypeSize()
{
    const CustomSizeOf subject =
        GetPaperKind() == PaperKind::Body ? CustomSizeOf::Paper : CustomSizeOf::OtherPaper;
    const BookPapers::Ranges ranges = m_papers->GetRanges();
    // The ranges are meant for this one dialog. They are cleared right after it, even if it was
    // cancelled, or they would outlast it.
    SetPaperSizeRanges({ranges.width, ranges.height});
    const std::optional<String> size = OpenCustomSizeUI(m_papers->GetStartSize(), subject);
    SetPaperSizeRanges({});
    if (size) ChooseSize(*size);
}

void JPUIBMPaperSize::ChooseSize(const String& size)
{
    // The lambda refers to size without copying it, so the container has to call it before this
    // method returns.
    FindContainer()->Choose(*this, size, [&] {
        return Write(m_papers->Choose({Entry::CustomSize, {}, size}));
    });
}

bool JPUIBMPaperSize::AllowsCustomSize(const wxWindow&, const String& size)
{
    return BookBinder(Session()).Takes(GetPaperKind(), size);
}

void JPUIBMPaperSize::FilterCatalog(JPPaperCatalog& catalog)
{
    const BookPaper paper = GetBookPaper(Session(), GetPaperKind());
    EntryTask task(MM_IMPOSED);
    // The task keeps only a pointer, so paper must outlive both the task and the rules made from
    // it.
    task.book = &paper;
    const BookPaperRules rules(Session(), task);
    catalog.KeepRows([&](int row) { return rules.AllowsCatalogRow(row); });
}

// ---------------------------------------------------------------------- To the jobs

int JPUIBMPaperSize::Write(const KeyValues& settings)
{
    if (settings.empty()) return kFailed;
    m_papers->Remember(settings.front().value);
    // The first setting belongs to the control's own keyword, the rest go along: of three
    // settings, two wait here. They must be in place before SetControlSetting, since
    // IsSettingChanged and UpdateControlSetting look for them in m_beside.
    m_beside.assign(settings.begin() + 1, settings.end());
    return SetControlSetting(settings.front().value);
}

bool JPUIBMPaperSize::IsSettingChanged(const String& value)
{
    // A choice may leave the control's own value as it is and change only what goes beside it,
    // such as the lengths of a custom size. That must count as a change too.
    return JPUIMediaComboBox::IsSettingChanged(value) || AnyOf(m_beside, [this](const KeyValue& setting) {
               return GetBeside(setting.key) != setting.value;
           });
}

String JPUIBMPaperSize::GetBeside(const String& key) const
{
    // The lengths of a custom size have a getter and a setter of their own in the model.
    // WriteBeside makes the same distinction, and the two must agree, or the comparison would look
    // at another value than the one written.
    return key == Model().GetCustomPaperSizeKey() ? Model().GetCustomPageSizeSetting(kSelectedJobs)
                                                  : Model().GetSetting(key);
}

void JPUIBMPaperSize::WriteBeside()
{
    RememberBeside(KeysOf(m_beside));
    for (const KeyValue& setting : m_beside)
        if (setting.key == Model().GetCustomPaperSizeKey())
            Model().SetCustomPageSizeSetting(setting.value);
        else
            Model().SetControlSetting(setting.key, setting.value);
}

void JPUIBMPaperSize::UpdateControlSetting()
{
    WriteBeside();
    // Takes the keys and empties m_beside in one step, so that the base class's update and later
    // changes find nothing old to write.
    ShowInOthers(KeysOf(std::exchange(m_beside, {})));
    JPUIMediaComboBox::UpdateControlSetting();
    // Comes last, as the text is read anew and has to reflect what was just written.
    ShowMediumText(m_papers->GetMediumText());
}
