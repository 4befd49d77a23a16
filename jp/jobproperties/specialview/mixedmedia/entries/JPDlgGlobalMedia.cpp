/*
 * Shows the properties of a page range, without those of tabs, in controls that are bound to the
 * jobs. The constructor enables the paper size, builds the controls, fills gaps for a host and
 * only then shows the job, as ShowJob displays what the model holds by then. After a change by the
 * user everything is read from the model again.
 */
#include "JPDlgGlobalMedia.h"

#include "PropertyControls.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/ui/controls/media/JPUISizeName.h"
#include "jp/jobproperties/ui/controls/media/JPUISortPC.h"

JPDlgGlobalMedia::JPDlgGlobalMedia(MixedMediaEditor& editor, wxWindow* parent)
    : JPDlgContainer(editor.Session().m_sessionId, parent, UILanguageManager::Localize(L"Media"))
{
    // The host has chosen to let the user choose it.
    Model().GetControlEnabled(Model().GetPaperSizeKey(), m_wasSizeEnabled);
    Model().SetControlEnabled(Model().GetPaperSizeKey(), true);

    auto* contents = new wxBoxSizer(wxVERTICAL);
    CreateControls(editor, *contents);
    SetContents(contents);
    if (editor.IsForHost()) ReplaceUnknown();
    ShowJob();
    AdjustPosition();
}

JPDlgGlobalMedia::~JPDlgGlobalMedia()
{
    // The size control was enabled just for this dialog, so the state read in the constructor is
    // put back however the dialog ends.
    Model().SetControlEnabled(Model().GetPaperSizeKey(), m_wasSizeEnabled);
}

void JPDlgGlobalMedia::CreateControls(MixedMediaEditor& editor, wxSizer& sizer)
{
    const EntryTask task(MM_PAGE_RANGE);
    Strings keywords = editor.GetShownProperties(task);
    for (const wchar_t* ofTabs : {Key::QZMMTabShift, Key::QZMMTabImageX})
        StrUtl::DeleteKey(keywords, ofTabs);
    if (editor.IsForHost()) StrUtl::DeleteKey(keywords, Key::QZDuplex);

    const PropertyControls controls(editor, this, task);
    std::vector<JPUIBase*> added;
    for (const String& keyword : keywords)
        added.push_back(Add(controls.MakeForJob(keyword)));
    sizer.Add(PropertyControls::LayOut(added));
}

/// A host gets a medium without gaps, also where its jobs differ.
void JPDlgGlobalMedia::ReplaceUnknown()
{
    for (const JPUIBase* control : Container().GetControls()) {
        KeyValue standard(control->GetKey());
        // A known value is left alone, and a control without a default keeps its unknown one.
        if (IsUnknownSetting(Model().GetSetting(standard.key)) &&
            Model().GetControlPPDDefault(standard.key, standard.value) >= 0)
            Model().SetControlSetting(standard.key, standard.value);
    }
}

void JPDlgGlobalMedia::ShowJob()
{
    // The session renews the size name options before the control below reloads them; in the other
    // order it would show the old list.
    Session().UpdateSizeNameUIOptions();
    if (JPUIBase* names = GetUIBaseFromKeyword(Key::QZSizeName)) {
        const auto updating = names->Updating();
        names->ResetOptions();
    }
    const String size = Model().GetPaperSizeKey();
    // The cast gives null when the catalog control is absent or of another type, and sorting is
    // then skipped.
    if (auto* catalog = dynamic_cast<JPUISortPC*>(GetUIBaseFromKeyword(Key::QZPCMID))) {
        const auto updating = catalog->Updating();
        catalog->SortWith({size, Model().GetSetting(size)}, {});
    }
    SetUISettings();
    Container().EnableUIs(true);
    UpdateUIs();
}

/// The medium and its properties depend on each other, and the model has settled how.
void JPDlgGlobalMedia::UpdateUI(UIBase_X*, bool byUser)
{
    // Updates that ShowJob itself triggers are not by the user, so they don't start another round.
    if (byUser) ShowJob();
}
