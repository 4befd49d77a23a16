// What the dialogs that show a paper catalog share: an entry or a size name fills in the media controls.
#include "JPDlgContainer.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMSetting.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

namespace
{
/// The control of a mixed-media dialog that holds the pages, and its text for all of them.
constexpr wchar_t kPaperRange[] = L"PaperRange";
constexpr wchar_t kAllPages[] = L"1-";

// Splits a text such as "841.89 595.28" at its first blank. Comparing the numbers and not the
// texts lets "612 792" match "612.00 792.00". Both members of the pair start at zero.
std::pair<float, float> Lengths(const String& size)
{
    std::pair<float, float> lengths;
    StrFmt::GetNumber(size.BeforeFirst(' '), lengths.first);
    StrFmt::GetNumber(size.AfterFirst(' '), lengths.second);
    return lengths;
}

String ShownSetting(JPUIBase& control)
{
    String setting;
    control.GetUISetting(setting);
    return setting;
}

void SelectQuietly(JPUIBase& control, const String& text)
{
    // The guard needs a name: a temporary would be gone before the selection is made, and
    // IsUpdating is meant to hold during it.
    const auto updating = control.Updating();
    control.SetUISelection(text);
}

KeyValues RelatedMediaKeys(const QZControlInfo& model)
{
    KeyValues keys;
    // A model without families gives an empty list, so the loops of the two enabling methods below
    // do nothing.
    if (model.IsPCFamilySupported()) model.GetMediaKeysRelatedToPC(keys);
    return keys;
}
}  // namespace

// Reports whether the entry can be shown without contradicting a control that the user cannot
// change. Conflicts are appended to the caller's list, and just those found in this call decide
// the result.
bool JPDlgContainer::CanPaperCatalogPopulated(const String& name, KeyValues& conflicts, int group,
                                              const String& id)
{
    // A dialog whose page range reads "1-" takes the entry without a comparison, and the list of
    // conflicts stays as it was.
    if (JPUIBase* range = GetUIBaseFromKeyword(kPaperRange); range && range->GetUIText() == kAllPages)
        return true;
    KeyValues entry;
    // The id, when there is one, decides the lookup, and the name is then ignored.
    if (id.empty())
        Session().GetPaperCatalogItemPPDvalues(name, entry);
    else
        Session().GetPPDValuesForPCMId(id, entry);

    const size_t known = conflicts.size();
    for (const KeyValue& wanted : entry) {
        JPUIBase* control = GetUIBaseFromKeyword(wanted.key, group);
        // An enabled control can simply take over the wanted value, so a conflict needs a disabled
        // one.
        if (!control || control->IsEnabled()) continue;
        // In a family the size name is chosen apart from the entry, so a disabled size name does
        // not count against it.
        if (wanted.key == Key::QZSizeName && Model().IsPCFamilySupported()) continue;
        if (DiffersFromCatalogEntry(*control, wanted, entry))
            conflicts.emplace_back(wanted.key, control->GetUIName());
    }
    return conflicts.size() == known;
}

bool JPDlgContainer::DiffersFromCatalogEntry(JPUIBase& control, const KeyValue& wanted,
                                             const KeyValues& entry)
{
    // For a control that is not null the list is never empty, and its first setting is the one
    // under the control's own key. That is what makes front() valid.
    KeyValues settings;
    SetSettingsFromUI(settings, &control);
    KeyValue shown = settings.front();
    const bool followsJob = QZMMSetting::IsDocumentDefaultSetting(shown.value);
    // A control that follows the job shows no value of its own, so the setting behind it is what
    // gets compared.
    if (followsJob) control.GetControlSetting(shown.value);
    if (shown.value != wanted.value) return true;

    // Two custom sizes share the same option key and pass the comparison above, so their lengths
    // have to decide. If the entry brings no lengths, or the control shows a standard size, equal
    // values are enough.
    const String wantedSize = StrUtl::GetValue(entry, Model().GetCustomPageSizeKey());
    if (wantedSize.empty() || !Model().IsCustomPageSizeSetting(shown)) return false;
    return Lengths(wantedSize) != Lengths(followsJob ? Model().GetCustomPageSizeSetting(kSelectedJobs)
                                                     : control.GetCustomSizeText());
}

void JPDlgContainer::ShowSettings(const KeyValues& settings, JPUIBase* asking)
{
    const int group = GetUIGroupNum(asking);
    // The whole list goes along each time, because a custom size is spread over two settings: the
    // option and its lengths. Settings without a control in this group are skipped by
    // SetUIFromSettings.
    for (const KeyValue& setting : settings)
        SetUIFromSettings(settings, GetUIBaseFromKeyword(setting.key, group));
}

void JPDlgContainer::PopulatePaperCatalog(const String& name, JPUIBase* control)
{
    KeyValues entry;
    Session().GetPaperCatalogItemPPDvalues(name, entry);
    // In a family the size name decides the size.
    if (Model().IsPCFamilySupported())
        for (const String& key :
             {String(Key::QZSizeName), Model().GetPaperSizeKey(), Model().GetCustomPaperSizeKey()})
            StrUtl::DeleteSet(entry, key, false);
    // With the three size keys removed in a family, the size controls keep what they show.
    ShowSettings(entry, control);
}

void JPDlgContainer::PopulateFamilyPaperCatalog(const String& name, const String&, JPUIBase* control)
{
    // The family name plays no part here. The qualified call stays with the method above, even
    // where a derived dialog has its own.
    JPDlgContainer::PopulatePaperCatalog(name, control);
}

int JPDlgContainer::PopulateSizeId(const String& sizeName, const String& family, JPUIBase* control)
{
    if (!Model().IsPCFamilySupported()) return kOk;
    JPUIBase* catalog = GetUIBaseFromKeyword(Key::QZPCMID, GetUIGroupNum(control));
    // The catalog control is needed only when the caller names no family, since its setting then
    // stands in for the family.
    if (family.empty() && !catalog) return kFailed;
    const String chosen = family.empty() ? ShownSetting(*catalog) : family;
    // Without a medium there are no settings to look up. That counts as success, and the controls
    // stay as they are.
    if (chosen == kNoMedium) return kOk;

    KeyValues settings;
    Session().GetPPDValuesForSizeName(chosen, sizeName, settings);
    Model().ConvertQZUserPageSizetoPageSize(settings);
    ShowSettings(settings, control);
    return kOk;
}

int JPDlgContainer::SelectSizeId(const String& sizeName, JPUIBase* control)
{
    // A group without a size name is no failure here, unlike in GetSelectedSizeId, which returns
    // kFailed and leaves the caller's text untouched.
    if (JPUIBase* names = GetUIBaseFromKeyword(Key::QZSizeName, GetUIGroupNum(control)))
        SelectQuietly(*names, sizeName);
    return kOk;
}

int JPDlgContainer::GetSelectedSizeId(String& sizeName, JPUIBase* control)
{
    JPUIBase* names = GetUIBaseFromKeyword(Key::QZSizeName, GetUIGroupNum(control));
    if (!names) return kFailed;
    sizeName = names->GetUIText();
    return kOk;
}

int JPDlgContainer::UpdateSizeId()
{
    JPUIBase* names = GetUIBaseFromKeyword(Key::QZSizeName);
    JPUIBase* catalog = GetUIBaseFromKeyword(Key::QZPCMID);
    if (!Model().IsPCFamilySupported() || !names || !catalog) return kFailed;
    // Read before the catalog is refreshed, as the refresh can change what the size control shows.
    // The name is put back afterwards, unless it was empty or unknown.
    const String sizeName = names->GetUIText();
    UpdateUI(catalog, true);
    if (!sizeName.empty() && !IsUnknownSetting(sizeName)) SelectQuietly(*names, sizeName);
    return kOk;
}

void JPDlgContainer::EnablePCControls(JPUIBase* control)
{
    for (const KeyValue& media : RelatedMediaKeys(Model())) {
        JPUIBase* related = GetUIBaseFromKeyword(media.key, GetUIGroupNum(control));
        // The paper size is left out, so its state has to be set elsewhere.
        if (related && media.key != Model().GetPaperSizeKey()) related->EnableUI(true);
    }
}

void JPDlgContainer::EnableDisablePCControls(JPUIBase* control)
{
    const QZControlInfo& model = Model();
    const int group = GetUIGroupNum(control);
    JPUIBase* catalog = GetUIBaseFromKeyword(Key::QZPCMID, group);
    if (!catalog) return;
    const String entry = ShownSetting(*catalog);
    const bool chosen = entry != kNoMedium && !IsUnknownSetting(entry);
    // The entry locks the media controls only if one is really chosen and the model asks for both:
    // the output size keys and disabled media keys.
    const bool entryFixesMedia =
        chosen && model.IsOutputPaperSizeKeysFeatureSupported() && model.IsMediaKeyDisabled();
    const bool writable = !Session().IsJobReadOnly();

    for (const KeyValue& media : RelatedMediaKeys(model)) {
        JPUIBase* related = GetUIBaseFromKeyword(media.key, group);
        if (!related || media.key.CmpNoCase(model.GetPaperSizeKey()) == 0) continue;
        // The size name needs a chosen entry, while the other controls need one that does not fix
        // them. With no medium chosen, the size name is disabled and the others are enabled; in a
        // read-only job all of them are disabled.
        related->EnableUI(writable && (media.key == Key::QZSizeName ? chosen : !entryFixesMedia));
    }
}
