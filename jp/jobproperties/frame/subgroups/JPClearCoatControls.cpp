/*
 * Lays out the clear coat settings in two columns and keeps in sight those that suit the chosen
 * kind of coat. The constructor builds the controls that m_keys permits, then ShowOffered shows or
 * hides them by IsOffered, and UpdateUI repeats that after a change. FindJobWithoutForm is static
 * and reads the model alone, so it works without the controls; ValidateSettings uses it to bring
 * up a job whose form name is missing.
 */
#include "JPClearCoatControls.h"

#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/Inks.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <wx/stattext.h>

namespace
{
const Strings kObjects = {Key::QZTextClearCoat, Key::QZGraphicClearCoat, Key::QZImageClearCoat,
                          Key::QZSpotColorClearCoat};
const Strings kDetails = {Key::QZClearCoatTessel, Key::QZClearCoatFormName, Key::QZClearCoatPass};
constexpr wchar_t kForm[] = L"UseTessel";
}  // namespace

JPClearCoatControls::JPClearCoatControls(long session, wxWindow* parent, const KeyValue& subGroup,
                                         const Strings& keys)
    : JPFeatureControls(session, parent, subGroup), m_keys(WithoutHidden(keys))
{
    const std::array<wxBoxSizer*, 2> columns = CreateSizers();
    AddTo(*columns[0], {Key::QZClearCoat});
    m_pApplyTo = UIBase_X::CreateStaticUI(
        this, UILanguageManager::Localize(L"Apply clear coat to") + UILanguageManager::Localize(L":"));
    columns[0]->Add(m_pApplyTo, 0, wxLEFT | wxBOTTOM, GetIndent());
    AddTo(*columns[0], kObjects);
    AddTo(*columns[1], kDetails);
    ShowOffered();
}

// The order is that of the list passed in, not of m_keys. A keyword that m_keys lacks, hidden ones
// among them, is skipped and leaves no gap.
void JPClearCoatControls::AddTo(wxSizer& column, const Strings& keys)
{
    for (const String& key : keys)
        if (JPUIBase* control = Has(m_keys, key) ? AddUI(key) : nullptr)
            column.Add(control, 0, wxBOTTOM, Spacing::Controls);
}

// ---------------------------------------------------------------------- Showing

bool JPClearCoatControls::IsOffered(const String& key) const
{
    // It stays in sight where it is fixed.
    if (key == Key::QZClearCoatPass)
        return IsOneOf(Model().GetSetting(Key::QZClearCoat), {L"NonWhiteArea", L"FullPrintArea", kForm});
    return key == Key::QZClearCoat || Rules().Allows(key);
}

void JPClearCoatControls::ShowOffered()
{
    bool changed = false;
    // With |= Show still runs for the remaining controls after one has changed; a short-circuiting
    // || would skip them. Show returns whether the visibility changed, so an unchanged state costs
    // no new layout.
    for (JPUIBase* control : GetControls())
        changed |= control->Show(IsOffered(control->GetKey()));
    changed |= m_pApplyTo->Show(IsOffered(Key::QZTextClearCoat));
    if (changed) DynamicLayout();
}

void JPClearCoatControls::UpdateUI(UIBase_X* changed, bool byUser)
{
    JPFeatureControls::UpdateUI(changed, byUser);
    ShowOffered();
}

// ---------------------------------------------------------------------- The check

std::optional<int> JPClearCoatControls::FindJobWithoutForm(const JPUISession& session)
{
    const QZControlInfo& model = session.GetModel();
    if (!model.FindQZControlFromKeyword(Key::QZClearCoatFormName)) return {};
    for (int job = 0; job < session.GetJobManager().GetJobCount(); ++job) {
        KeyValue former(Key::QZClearCoat);
        model.GetJobControlDefaultSetting(job, former);
        const String coat = model.GetSetting(Key::QZClearCoat, job);
        // Example: a job whose default is NonWhiteArea, now set to UseTessel with
        // QZClearCoatTessel at kNone and an empty form name, is returned. If UseTessel was already
        // its default, the job is passed over.
        if (coat == kForm && coat != former.value && model.GetSetting(Key::QZClearCoatTessel, job) == kNone &&
            model.GetSetting(Key::QZClearCoatFormName, job).empty())
            return job;
    }
    return {};
}

bool JPClearCoatControls::ValidateSettings()
{
    // The condition tests that a job was found, not its index, because job 0 is a valid result.
    // The job is selected before the name control is examined, so that the checks below see its
    // settings.
    if (const std::optional<int> job = FindJobWithoutForm(Session());
        job && Model().GetSetting(Key::QZClearCoat) != kForm)
        Session().GetMainUI().SelectJob(*job);
    JPUIBase* name = GetUIBaseFromKeyword(Key::QZClearCoatFormName);
    if (!name || !name->IsShown() || !name->GetUIText().empty()) return JPFeatureControls::ValidateSettings();
    {
        // The block ends the life of dialogOn before the panel is switched and the focus is set.
        const auto dialogOn = name->DialogOn();
        ShowError(this,
                  UILanguageManager::Localize(L"Copier form name is blank.\nEnter a value for form name."));
    }
    Session().GetMainUI().SelectGroupPanel(name);
    name->GetUIHandle()->SetFocus();
    return false;
}
