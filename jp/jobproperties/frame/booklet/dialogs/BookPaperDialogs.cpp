/*
 * Runs the paper dialogs for the body and the cover of a book and brings the result to the jobs
 * and the windows. For the body, the dialog starts from the present media settings and hands back
 * changes, which are reduced to real ones and then written here, either through the page's size
 * list or all together with the rules that follow from them. For the cover, the mixed media editor
 * runs the dialog itself; here some constraints are adjusted while it is open, and the affected
 * settings are shown afterwards.
 */
#include "BookPaperDialogs.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/frame/booklet/controls/JPUIBMPaperSize.h"
#include "jp/jobproperties/frame/booklet/offers/BookPapers.h"
#include "jp/jobproperties/jpmanager/rules/BookletCover.h"
#include "jp/jobproperties/jpmanager/rules/CoverConstraints.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/specialview/mixedmedia/entries/JPDlgMMPageRange.h"
#include "jp/jobproperties/ui/framework/JPUIContainer.h"

#include <optional>

namespace
{
// Remembers the state, writes the settings, then lets the rules follow from the difference. The
// remembering has to come before the write, or there would be no difference to follow. The keys
// that the rules changed join those written, so that the windows show both.
void Write(JPUISession& session, const KeyValues& settings)
{
    Strings keys = KeysOf(settings);
    // What follows from the medium must not take it away again.
    Strings settled = keys;
    StrUtl::AppendKeys({Key::QZPCMID, Key::QZSizeName}, settled, true);
    const SettingRules rules(session);
    const SettingRules::Memory before = rules.Remember(settled);
    // The controls that depend on the medium are enabled for the write, and their state is worked
    // out anew once the new values and size names are in place.
    session.EnablePCRelatedControls();
    session.GetModel().SetControlsSettings(settings, false, true);
    StrUtl::AppendKeys(rules.FollowChangesSince(before), keys, true);
    session.UpdateSizeNameUIOptions();
    session.EnableDisablePCRelatedControls();
    session.ShowChanges(keys, true);
}

/// What the body's medium is now. Where the jobs differ, each keeps its own.
KeyValues GetBodyMedia(MixedMediaEditor& editor)
{
    const QZControlInfo& model = editor.Model();
    Strings keys;
    editor.GetProperties(MM_IMPOSED, keys);
    // The custom size comes first, then the other properties of the entry. A value in which the
    // jobs differ goes in as the document default; if the user leaves it so, EditBodyPaper drops
    // it again and the jobs are not made alike.
    KeyValues settings = {{model.GetCustomPaperSizeKey(), model.GetCustomPageSizeSetting(kSelectedJobs)}};
    for (const String& key : keys) {
        const String value = model.GetSetting(key);
        settings.emplace_back(key, IsUnknownSetting(value) ? String(kDocumentDefault) : value);
    }
    return settings;
}

/// A sheet that comes with its print may have any medium, as nothing is printed on it.
class PrePrintedMedium
{
public:
    // The constraints between the medium and these two settings are off for as long as the object
    // lives; the destructor turns them on again on each way out of the scope. Copying is
    // forbidden, as the end of one copy would turn them on too early for the other.
    explicit PrePrintedMedium(QZControlInfo& model) : m_model(model) { Free(true); }
    ~PrePrintedMedium() { Free(false); }
    PrePrintedMedium(const PrePrintedMedium&) = delete;
    PrePrintedMedium& operator=(const PrePrintedMedium&) = delete;

private:
    void Free(bool free) const
    {
        for (const wchar_t* key : {Key::QZDuplex, Key::QZRIPBooklet})
            m_model.DisableConstraints(Key::QZPCMID, key, free);
    }

    QZControlInfo& m_model;
};
}  // namespace

bool EditBodyPaper(JPUIContainer& page)
{
    MixedMediaEditor* editor = MixedMediaEditor::Of(page.Session());
    if (!editor) return false;
    // The task keeps only a pointer to this paper, so it must live until the dialog is done.
    const BookPaper paper = GetBookPaper(page.Session(), PaperKind::Body);
    EntryTask task(MM_IMPOSED);
    task.book = &paper;

    KeyValues changes;
    {
        // The inner block ends the dialog before anything is written; the changes are copied out
        // first.
        JPDlgMMPageRange dialog(*editor, &page, task);
        dialog.ShowMediaSettings(GetBodyMedia(*editor));
        if (dialog.ShowModal() != wxID_OK) return false;
        changes = dialog.GetMediaChanges();
    }
    // A hot folder can leave it to the documents that will come.
    if (page.Session().GetUiType().preservesDocumentSettings)
        for (KeyValue& change : changes)
            if (QZMMSetting::IsDocumentDefaultSetting(change.value)) change.value = GetUnknownSetting();
    // What is still the document default was not decided by the user and must not overwrite the
    // jobs. For a hot folder these values have just become unknown settings, which are kept and
    // written.
    EraseIf(changes,
            [](const KeyValue& change) { return QZMMSetting::IsDocumentDefaultSetting(change.value); });
    // The option may be the same as before, and the size another.
    const QZControlInfo& model = page.Model();
    // A custom size takes effect together with the custom option of the page size. If the user
    // changes just the lengths, the option is missing from the changes and is added here, which
    // makes two entries of one.
    const String size = StrUtl::GetValue(changes, model.GetCustomPaperSizeKey());
    if (IsDefinite(size) && size != kNoCustomSize)
        StrUtl::SetOrAppend(changes, {model.GetPaperSizeKey(), model.GetCustomPaperSizeOptionKey()});
    // Another size alone is one more value of the page's list.
    const String option = StrUtl::GetValue(changes, model.GetPaperSizeKey());
    auto* list = dynamic_cast<JPUIBMPaperSize*>(page.GetUIBaseFromKeyword(model.GetPaperSizeKey()));
    // True when nothing but the size has changed: one entry for a named size alone, two when there
    // is a value for the custom size beside the option. With a medium or tray in addition the
    // count is higher, and everything goes through Write.
    if (list && IsDefinite(option) && changes.size() == (size.empty() ? 1 : 2)) {
        list->ChooseSize(option == model.GetCustomPaperSizeOptionKey() ? size : option);
        list->Reload();
    } else {
        Write(page.Session(), changes);
    }
    return true;
}

bool EditCoverPaper(JPUIContainer& page)
{
    MixedMediaEditor* editor = MixedMediaEditor::Of(page.Session());
    if (!editor) return false;
    const BookPaper paper = GetBookPaper(page.Session(), PaperKind::Cover);
    EntryTask task(MM_IMPOSED_COVER);
    task.book = &paper;

    const Strings ofCover = {Key::QZBookCoverSize, Key::QZCoverSizePCMID, Key::QZCoverSizePCSizeName,
                             Key::QZBookCoverTray, page.Model().GetMixedMediaKey()};
    // Both helpers are declared outside the conditions that fill them, so that they last until the
    // function returns and cover the whole run of the dialog, also when it is cancelled.
    std::optional<CoverCatalogConstraints> ofCoverAlone;
    if (AreWrapCoverBooks(page.Model())) ofCoverAlone.emplace(page.Session());
    std::optional<PrePrintedMedium> anyMedium;
    if (page.Model().GetSetting(Key::QZBookCoverInType) == kPrePrinted) anyMedium.emplace(page.Model());
    if (!editor->RunDialog(&page, task)) return false;
    page.Session().ShowChanges(ofCover, true);
    return true;
}
