/*
 * Shows the media of the paper catalog as a list and takes a choice from it, or from the catalog
 * dialog, into the jobs or into an owning dialog. Where the choice goes is up to a taker, which
 * SetOwningDialog can replace. SetControlFromUI drives it: check, write the option, populate the
 * settings, and put everything back if the last step fails. Keys and names are two parallel lists,
 * so whatever moves an entry in one must move it in the other. The last accepted key is kept, so
 * that the list can return to it.
 */
#include "JPUIPaperCatalog.h"

#include "CatalogMedium.h"
#include "CatalogTable.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/JPDlgContainer.h"
#include "jp/jobproperties/ui/framework/RestoreJobs.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

#include <algorithm>
#include <map>

#include <wx/button.h>

namespace
{
bool NamesMedium(const String& key)
{
    return key != kNoMedium && !IsUnknownSetting(key);
}
}  // namespace

// ---------------------------------------------------------------------- Where a medium goes

/// Takes what the user chooses: the selected jobs, or a dialog that edits other settings than theirs.
class JPUIPaperCatalog::Taker
{
public:
    virtual ~Taker() = default;
    /// So that choosing the option again changes nothing.
    virtual bool Has(const String& option) const = 0;
    /// The medium that the option stands for; of a family, that of the present size.
    virtual String GetMedium(const String& option) const = 0;
    /// The size that is chosen within a family.
    virtual String GetSizeName() const = 0;
    /// Otherwise the user has been told.
    virtual bool CanTake(const CatalogMedium& medium) = 0;
    /// The option that the list shows.
    virtual int TakeOption() = 0;
    /// All that the medium brings along.
    virtual int TakeSettings(const CatalogMedium& medium) = 0;
    /// The list shows its option again.
    virtual void ShowFormer() = 0;
};

// Writes into the jobs. For a family, the selected jobs may need different members, and they are
// then handled in groups that each share one medium.
class JPUIPaperCatalog::Jobs : public Taker
{
public:
    explicit Jobs(JPUIPaperCatalog& catalog) : m_catalog(catalog) {}

    bool Has(const String& option) const override
    {
        // Picking the family again is no reason to give up the size within it.
        return Model().IsPCFamilySupported() && NamesMedium(option) && option == m_catalog.GetSetting();
    }
    String GetMedium(const String& option) const override
    {
        // Resolves the option at the present size of the selected jobs taken together. Jobs of
        // different sizes are told apart later, in GetJobsOfMedia.
        return Session().GetMediumInPresentSize(option, kSelectedJobs);
    }
    String GetSizeName() const override { return Model().GetSetting(Key::QZSizeName); }
    bool CanTake(const CatalogMedium& medium) override
    {
        const JobsOfMedia differing = GetJobsOfMedia(medium);
        // Runs ahead of either check, with the member if one was chosen and otherwise with the
        // option itself.
        PrepareFamilyOf(Session(),
                        medium.GetFamilyMember().empty() ? medium.GetOption() : medium.GetFamilyMember());
        return differing.empty() ? m_catalog.CanJobsTake(medium) : CanTakeEach(differing);
    }
    // The base method is named on purpose. The catalog's own SetControlFromUI calls TakeOption, so
    // a plain call would recurse without end.
    int TakeOption() override { return m_catalog.JPUIMediaComboBox::SetControlFromUI(); }
    int TakeSettings(const CatalogMedium& medium) override
    {
        Session().UpdateSizeNameUIOptions();
        // The entry for no medium, or an unknown one, brings no settings. The size names were
        // updated before this, since they depend on the option in this case too.
        if (!NamesMedium(medium.GetOption())) return kOk;
        const JobsOfMedia differing = GetJobsOfMedia(medium);
        return differing.empty() ? m_catalog.ApplyMedium(medium, true) : TakeEach(differing);
    }
    void ShowFormer() override { m_catalog.Reload(); }

private:
    /// When several jobs take a family, each keeps its own size where the family has it. Empty while they all
    /// get the same medium.
    using JobsOfMedia = std::map<String, std::vector<int>>;

    JPUISession& Session() const { return m_catalog.Session(); }
    QZControlInfo& Model() const { return m_catalog.Model(); }
    JobsOfMedia GetJobsOfMedia(const CatalogMedium& medium) const;
    bool CanTakeEach(const JobsOfMedia& jobsOfMedia);
    int TakeEach(const JobsOfMedia& jobsOfMedia);

    JPUIPaperCatalog& m_catalog;
};

JPUIPaperCatalog::Jobs::JobsOfMedia JPUIPaperCatalog::Jobs::GetJobsOfMedia(const CatalogMedium& medium) const
{
    const std::vector<int> jobs = Model().m_loadedJobs;
    // All jobs get the same medium if there is only one job, if there are no families, or if the
    // user chose a member outright.
    if (jobs.size() < 2 || !Model().IsPCFamilySupported() || !medium.GetFamilyMember().empty()) return {};
    JobsOfMedia jobsOfMedia;
    // Three jobs of which two resolve to medium A and one to medium B give the groups A: 1, 2 and
    // B: 3. If all resolve to A there is a single group, and the result is empty, which stands for
    // the common way.
    for (const int job : jobs)
        jobsOfMedia[Session().GetMediumInPresentSize(medium.GetOption(), job)].push_back(job);
    return jobsOfMedia.size() > 1 ? jobsOfMedia : JobsOfMedia();
}

bool JPUIPaperCatalog::Jobs::CanTakeEach(const JobsOfMedia& jobsOfMedia)
{
    return std::all_of(jobsOfMedia.begin(), jobsOfMedia.end(), [this](const auto& entry) {
        // Limits the model to the jobs of this group while they are checked. It ends with each
        // call, so the next group starts from the full set again.
        const LoadedJobs checked(Model(), entry.second);
        return m_catalog.CanJobsTake(CatalogMedium(Session(), entry.first));
    });
}

// Applies the medium of each group to its own jobs, then reloads and shows the keywords for all
// the jobs together.
int JPUIPaperCatalog::Jobs::TakeEach(const JobsOfMedia& jobsOfMedia)
{
    Strings keywords = m_catalog.GetLengthKeys(CustomSizeOf::Paper);
    StrUtl::AppendKeys(CatalogMedium::GetKeywords(Session()), keywords, true);
    int result = kOk;
    for (const auto& [medium, jobs] : jobsOfMedia) {
        // Both limits last for one pass of the loop, so a medium is written to and checked against
        // its own group alone.
        const SelectedJobs written(Model(), jobs);
        const LoadedJobs checked(Model(), jobs);
        // Keeps the lowest result. One negative outcome thus survives the successes that come
        // after it, and the remaining groups are still populated.
        result = std::min(result, m_catalog.ApplyMedium(CatalogMedium(Session(), medium), true));
    }
    {
        // By now the limits of the loop are gone, so the controls are loaded for the whole
        // selection. The checks resume at the end of the block, before the changes are shown.
        const ChecksSuspended asTheyAre(Model());
        Model().LoadSelectedJobsControls(keywords);
    }
    Session().ShowChanges(keywords, false);
    return result;
}

// Hands the choice to the controls of a dialog, with the catalog itself passed along so that the
// dialog knows which group is meant.
class JPUIPaperCatalog::Dialog : public Taker
{
public:
    Dialog(JPUIPaperCatalog& catalog, JPDlgContainer& dialog) : m_catalog(catalog), m_dialog(dialog) {}

    // No choice counts as already made, so picking the same entry again fills the controls of the
    // dialog once more.
    bool Has(const String&) const override { return false; }
    String GetMedium(const String& option) const override { return option; }
    String GetSizeName() const override
    {
        // Starts from the size name of the jobs, which the dialog may replace with the one
        // selected in it.
        String name = m_catalog.Model().GetSetting(Key::QZSizeName);
        m_dialog.GetSelectedSizeId(name, &m_catalog);
        return name;
    }
    bool CanTake(const CatalogMedium& medium) override
    {
        // As with the jobs, the controls are enabled before the check, so that those held by the
        // present medium do not count.
        m_dialog.EnablePCControls(&m_catalog);
        KeyValues refused;
        return m_dialog.CanPaperCatalogPopulated(medium.GetOption(), refused,
                                                 m_dialog.GetUIGroupNum(&m_catalog),
                                                 medium.GetFamilyMember()) ||
               m_catalog.ToleratesRefusals(refused);
    }
    // There is nothing to write for the option itself: the list already shows it, and the jobs
    // stay as they are.
    int TakeOption() override { return kOk; }
    int TakeSettings(const CatalogMedium& medium) override
    {
        // The member is tested first, as only it tells which size of the family to fill in.
        // Without one, an entry that names no medium leaves the dialog as it is.
        if (!medium.GetFamilyMember().empty())
            m_dialog.PopulateFamilyPaperCatalog(medium.GetOption(), medium.GetFamilyMember(), &m_catalog);
        else if (NamesMedium(medium.GetOption()))
            m_dialog.PopulatePaperCatalog(medium.GetOption(), &m_catalog);
        return kOk;
    }
    // Goes back to the last accepted key without writing, whereas the taker for the jobs reads the
    // list from the model again.
    void ShowFormer() override { m_catalog.RestoreSetting(false); }

private:
    JPUIPaperCatalog& m_catalog;
    JPDlgContainer& m_dialog;
};

void JPUIPaperCatalog::SetOwningDialog(JPDlgContainer& dialog)
{
    // The former taker is destroyed here. From now on choices go to this dialog, which is held by
    // reference and has to outlive its use.
    m_taker = std::make_unique<Dialog>(*this, dialog);
}

// ---------------------------------------------------------------------- Building

JPUIPaperCatalog::JPUIPaperCatalog(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIMediaComboBox(session, parent, keyword, flags | UIFlag::NoWidget),
      m_taker(std::make_unique<Jobs>(*this)),
      m_bOptionsOfModel(true)
{
    // Sorting has to come before the options are read, because the lists made from them keep the
    // order they find.
    if (Model().GetPaperCatalog() && !Model().IsPaperCatalogSorted()) SortPaperCatalogItems(Session());
    ReadOptions();
    CreateUI();
}

JPUIPaperCatalog::JPUIPaperCatalog(long session, wxWindow* parent, const String& keyword, const String& label,
                                   const Strings& names, const Strings& keys, int flags)
    : JPUIMediaComboBox(session, parent, keyword, label, {}, flags | UIFlag::NoWidget),
      m_allKeys(keys),
      m_allNames(names),
      m_taker(std::make_unique<Jobs>(*this)),
      m_bOptionsOfModel(false)
{
    // Makes the two lists equally long, so that the index of an entry is valid in both. Names
    // without a key get an empty one.
    m_allKeys.resize(names.size());
    CreateUI();
}

JPUIPaperCatalog::~JPUIPaperCatalog() = default;

void JPUIPaperCatalog::CreateUI()
{
    // The full lists are kept beside those shown. A list can thus be narrowed or reordered and
    // still return to the whole catalog.
    m_keys = m_allKeys;
    m_names = m_allNames;
    // The base was built without a widget because the entries are known only now.
    AddCNComboBox(m_names);
    if (Model().IsPCFamilySupported() && !Model().IsOutputPaperSizeKeysFeatureSupported()) return;
    AddButton(UILanguageManager::Localize1(L"Select"), true, true)
        ->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { HandleButton({}); });
}

// ---------------------------------------------------------------------- The entries

void JPUIPaperCatalog::ReadOptions()
{
    m_allNames = GetOptionNames(IsUnknownSettingAllowed());
    m_allKeys.clear();
    Model().GetControlOptionKeys(m_strKey, m_allKeys);
    // The names may hold an additional entry for differing values, for which the model has no key.
    // With 12 names and 11 keys, the twelfth key becomes the unknown setting.
    m_allKeys.resize(m_allNames.size(), GetUnknownSetting());
}

void JPUIPaperCatalog::FillList()
{
    // Nothing is selected when the list has been filled. Each caller selects by key afterwards,
    // since the index of an entry may have changed.
    GetComboBoxHandle()->SetSelection(wxNOT_FOUND);
    SetOptions(m_names, false);
}

void JPUIPaperCatalog::ResetOptions()
{
    // Options that were passed to the constructor are not read again; only their full lists are
    // restored.
    if (m_bOptionsOfModel) ReadOptions();
    m_keys = m_allKeys;
    m_names = m_allNames;
    FillList();
    Reload();
}

Strings JPUIPaperCatalog::GetSortedPCByEngineTrayNo() const
{
    constexpr int kNone = -1;
    // Sorts by the engine tray number as it is filled, and media with the same number keep the
    // order of the list. Media that are in no tray, or whose tray has no engine number, are left
    // out.
    std::multimap<int, String> byTray;
    for (const String& key : m_keys) {
        int tray = kNone;
        int engineTray = kNone;
        if (Model().IsPaperCatalogItemInTray(key)) Model().GetPCTrayNo(key, tray);
        if (tray != kNone) Model().GetEngineTrayNumberForPC(tray, engineTray);
        if (engineTray != kNone) byTray.emplace(engineTray, key);
    }
    Strings sorted;
    for (const auto& [tray, key] : byTray)
        sorted.push_back(key);
    return sorted;
}

void JPUIPaperCatalog::UpdateUIDataWithSortedPC(const Strings& keys)
{
    // Place 0 is never given away, so the first entry stays on top. From none, a, b, c the keys c,
    // a make none, c, a, b.
    size_t place = 1;
    for (const String& key : keys) {
        const auto from = std::find(m_keys.begin(), m_keys.end(), key);
        // Skips keys that are not in the list and those in front of the current place, such as one
        // that was given twice.
        if (from < m_keys.begin() + place || from == m_keys.end()) continue;
        // The name is located before the keys are rotated, while the distance still fits both
        // lists. Rotating instead of swapping keeps the order of the entries in between.
        const auto name = m_names.begin() + (from - m_keys.begin());
        std::rotate(m_keys.begin() + place, from, from + 1);
        std::rotate(m_names.begin() + place, name, name + 1);
        ++place;
    }
    FillList();
    // The entries have moved, so the selection is found again by the accepted key.
    SetUISetting(m_strSavedSetting);
}

Strings JPUIPaperCatalog::GetEntryKeys()
{
    Strings keys = m_keys;
    // The result has one key for each entry of the widget: surplus keys are cut, and missing ones
    // are empty.
    keys.resize(GetComboBoxHandle()->GetCount());
    return keys;
}

bool JPUIPaperCatalog::GetOptionColor(const String& key, wxColour& color)
{
    // When false is returned, the color is left untouched.
    if (!Model().IsPaperCatalogItemInTray(key)) return false;
    color = *wxGREEN;
    return true;
}

bool JPUIPaperCatalog::PaperCatalogItemHasSetting(const String& key, const KeyValue& setting,
                                                  bool sizeOnly) const
{
    const std::optional<SizeRanges> ranges = GetPaperSizeRanges();
    // Without limits the default ranges are passed on, and the separate flag says that they do not
    // count.
    const SizeRanges limits = ranges.value_or(SizeRanges());
    if (Model().IsPCFamilySupported())
        return Session().PaperCatalogFamilyItemHasSetting(key, setting, sizeOnly, limits.width, limits.height,
                                                          ranges.has_value(), {});

    const CatalogMedium medium(Session(), key);
    // With sizeOnly the keyword of the setting plays no part, and outside families neither do the
    // ranges.
    if (sizeOnly) return medium.HasPaperSize(setting.value);
    return StrUtl::GetValue(medium.GetSettings(), setting.key) == setting.value &&
           (!ranges || medium.IsInRanges(limits.width, limits.height, true));
}

// ---------------------------------------------------------------------- The selection

String JPUIPaperCatalog::GetSelectedKey()
{
    String key;
    return GetUISetting(key) ? key : GetUnknownSetting();
}

bool JPUIPaperCatalog::GetUISetting(wxString& key)
{
    // The key is found by position and not by the text, because media may share a name. The bounds
    // also cover an empty selection and an entry beyond the keys.
    const long entry = GetUISelection();
    if (entry < 0 || entry >= static_cast<long>(m_keys.size())) return false;
    key = m_keys[entry];
    return true;
}

bool JPUIPaperCatalog::SetUISetting(const wxString& key)
{
    const int entry = StrUtl::FindString(m_keys, key);
    // A key that is not in the list clears the selection. That still counts as success for the
    // unknown setting, which has no entry of its own at times.
    GetComboBoxHandle()->SetSelection(entry);
    SetPPDValueToolTips();
    return entry >= 0 || IsUnknownSetting(key);
}

void JPUIPaperCatalog::SetUISelection(long index)
{
    GetComboBoxHandle()->SetSelection(static_cast<int>(index));
    // Selecting by index or text also makes the entry the accepted one. SetUISetting does not, so
    // RestoreSetting can still go back after it.
    m_strSavedSetting = GetSelectedKey();
    SetPPDValueToolTips();
}

void JPUIPaperCatalog::SetUISelection(const wxString& text)
{
    SetUISelection(long{FindString(text)});
}

// The model counts in the whole catalog, however few entries the list shows.
void JPUIPaperCatalog::SetUISelDuplicateNums(const wxString& text)
{
    // With the names Plain, Gloss, Plain and the third entry selected, two names stand before it
    // and one of them is Plain, so the number is 1. A key outside the catalog counts from the
    // start and gives 0.
    const int before = std::max(0, StrUtl::FindString(m_allKeys, GetSelectedKey()));
    SetDuplicateNameNumbers(
        static_cast<int>(std::count(m_allNames.begin(), m_allNames.begin() + before, text)));
}

bool JPUIPaperCatalog::RestoreSetting(bool write)
{
    // Nothing is written if the accepted key is no longer in the list.
    return SetUISetting(m_strSavedSetting) && (!write || SetControlFromUI() >= 0);
}

void JPUIPaperCatalog::SetPPDValueToolTips()
{
    const String key = GetSelectedKey();
    KeyValues settings;
    Session().GetPaperCatalogItemPPDvalues(key, settings);
    if (Model().IsPCFamilySupported()) {
        // The sizes of a family may differ in more than that; the size itself has a control of its own.
        KeyValues ofSize;
        Session().GetPPDValuesForSizeName(key, Model().GetSetting(Key::QZSizeName), ofSize);
        for (const KeyValue& setting : ofSize)
            StrUtl::SetOrAppend(settings, setting);
        StrUtl::DeleteSet(settings, Model().GetPaperSizeKey(), false);
        StrUtl::DeleteSet(settings, Key::QZSizeName, false);
    }
    Strings names;
    Strings values;
    GetSettingsTips(settings, names, values);
    GetComboBoxHandle()->SetToolTip(MakeToolTipString(this, names, values));
}

// ---------------------------------------------------------------------- From the model

bool JPUIPaperCatalog::SetUIFromControl()
{
    if (JPUIMediaComboBox::SetUIFromControl()) {
        m_strSavedSetting = GetSelectedKey();
        return true;
    }
    // Later: the window is in the middle of a refresh, during which nothing may be written.
    if (!Session().IsMultiJobLoaded() && !Session().IsEditingForbidden() &&
        !HasAskedAbout(GetSetting(), *wxGetTopLevelParent(this))) {
        // Set before the question is scheduled, so that other catalogs in the same window find it
        // in the meantime and do not ask about the same medium again.
        m_strMissingEntry = GetSetting();
        CallAfter(&JPUIPaperCatalog::AskAboutMissingEntry);
    }
    return false;
}

bool JPUIPaperCatalog::HasAskedAbout(const String& medium, const wxWindow& window)
{
    const auto* catalog = dynamic_cast<const JPUIPaperCatalog*>(&window);
    // Searches this window and everything below it, so lists on other pages of the window count as
    // well.
    return (catalog && catalog->m_strMissingEntry == medium) ||
           AnyOf(window.GetChildren(), [&](const wxWindow* child) { return HasAskedAbout(medium, *child); });
}

void JPUIPaperCatalog::AskAboutMissingEntry()
{
    // Time has passed since the question was scheduled. If the setting has changed, or an entry is
    // selected by now, it no longer applies.
    if (GetSetting() != m_strMissingEntry || GetUISelection() != wxNOT_FOUND) return;
    wxString question = UILanguageManager::Localize(Session().GetPaperCatalogDisplayMessage(Localizable(
        L"The selected Paper Catalog cannot be found. Do you want to set Paper Catalog to \"%s\"?")));
    question.Replace(L"%s", UILanguageManager::Localize(L"Not defined"), false);
    if (ShowMessage(this, question, UILanguageManager::Localize(L"Error"), wxYES_NO | wxICON_ERROR) != wxYES)
        return;
    // The first entry is the one that stands for \"Not defined\". Writing it takes the same way as
    // a choice of the user.
    SetUISelection(0L);
    SetControlFromUI();
}

// ---------------------------------------------------------------------- To the model

int JPUIPaperCatalog::SetControlFromUI()
{
    String key;
    // A refresh selects entries too, and must not write them back.
    if (IsUpdating()) return kOk;
    if (!GetUISetting(key)) return kFailed;
    // Applies to choices in the list only. A medium from the catalog dialog may be another size of
    // the same family and has to go through.
    if (m_strChosenMedium.empty() && m_taker->Has(key)) return kOk;

    const CatalogMedium medium(Session(),
                               m_strChosenMedium.empty() ? m_taker->GetMedium(key) : m_strChosenMedium);
    // Taken before the option is written, since populating can still fail after that and the jobs
    // then need their former option too.
    const JobSnapshot before(Model());
    // An entry that names no medium has nothing to check and is accepted as it is.
    int result = !NamesMedium(medium.GetOption()) || m_taker->CanTake(medium) ? kOk : kFailed;
    if (result >= 0) result = m_taker->TakeOption();
    if (result >= 0 && Populate(medium) < 0) {
        RestoreJobs(Session(), before);
        Session().UpdateSizeNameUIOptions();
        result = kFailed;
    }
    // Whichever step failed, the list must not go on showing the refused entry.
    if (result == kFailed) m_taker->ShowFormer();
    // Runs after success and failure alike, because the check enabled the controls that a medium
    // holds.
    Session().EnableDisablePCRelatedControls();
    return result;
}

void JPUIPaperCatalog::OnConflictResolved()
{
    Session().EnablePCRelatedControls();
    const CatalogMedium chosen(Session(), m_strChosenMedium);
    // Solving a conflict may have ended with another option than the chosen one. The chosen medium
    // is used only if its option is now the setting; otherwise the medium is worked out from the
    // setting.
    Populate(chosen.GetOption() == GetSetting() ? chosen
                                                : CatalogMedium(Session(), m_taker->GetMedium(GetSetting())));
    Session().EnableDisablePCRelatedControls();
}

int JPUIPaperCatalog::Populate(const CatalogMedium& medium)
{
    const String& key = medium.GetOption();
    if (m_taker->TakeSettings(medium) < 0) return kFailed;
    // Recorded only after the settings were taken. After a failure RestoreSetting therefore still
    // leads to the former medium.
    m_strSavedSetting = key;
    if (NamesMedium(key)) SortWith({m_strKey, key}, medium.GetFamilyMember());
    // Selects by key once the list is sorted, as a position from before may no longer fit.
    SetUISetting(key);
    return kOk;
}

bool JPUIPaperCatalog::HandleButton(const String& medium)
{
    String start = medium.empty() ? m_strSavedSetting : medium;
    if (medium.empty() && Model().IsPCFamilySupported()) {
        // The accepted key names a family, while the dialog needs the medium within it. The size
        // name of the taker decides which one that is.
        start.clear();
        Session().GetPCMidForSizeName(m_strSavedSetting, m_taker->GetSizeName(), start);
    }
    const std::optional<String> key = OpenPaperCatalogUI(start);
    if (!key) return false;

    // The catalog holds more than a narrowed list does.
    const CatalogMedium chosen(Session(), *key);
    // An entry must exist before it can be selected, so a narrowed list is widened to the whole
    // catalog if the medium is not in it.
    if (!Has(m_keys, chosen.GetOption())) {
        m_keys = m_allKeys;
        m_names = m_allNames;
        FillList();
    }
    SetUISetting(chosen.GetOption());

    // From here it goes the way of a choice in the list.
    m_strChosenMedium = *key;
    SetParentEvent(wxEVT_TEXT);
    m_strChosenMedium.clear();
    // If the medium was refused, the list has gone back to its former entry, and the comparison
    // yields false.
    return GetSelectedKey() == chosen.GetOption();
}

int JPUIPaperCatalog::SetControlLocked(bool locked)
{
    const int result = JPUIMediaComboBox::SetControlLocked(locked);
    if (!Session().GetUiType().savesLocks) return result;

    KeyValues related;
    Model().GetMediaKeysRelatedToPC(related);
    // The print size follows the page size into the lock, although the model does not have to list
    // it.
    if (::HasKey(related, Key::PageSize)) related.emplace_back(Key::QZPrintSize);
    for (const KeyValue& setting : related) {
        // Each related setting takes on the same state as the catalog, and its control is
        // refreshed to show it. The result returned is that of the catalog's own lock.
        Model().SetControlLocked(setting.key, locked);
        Session().GetMainUI().UpdateUIFromControl(setting.key);
    }
    return result;
}
