// Between the controls of a dialog and a list of settings, which it edits in place of the model.
#include "JPDlgContainer.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMSetting.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

namespace
{
// Both conditions matter: SelectText adds missing sizes to such a list, which makes sense only for
// a drop-down.
bool IsSizeList(const JPUIBase& control)
{
    return (control.HasKey(Key::PageSize) || control.HasKey(Key::QZPrintSize)) &&
           control.HasUIFlag(UIFlag::DropDown);
}

String CustomOptionKey(const JPUIBase& control)
{
    return control.HasKey(Key::PageSize) ? control.Model().GetCustomPageSizeOptionKey()
                                         : String(kPrintSize.customOption);
}

/// "841.89 595.28", the edge that is fed first at the front; empty for a size without lengths.
String DimensionsText(const JPUISession& session, const String& size)
{
    long width = 0;
    long height = 0;
    // The lengths come in hundredths of a point, hence the division below. If the size is unknown,
    // the empty text makes SetUIFromSettings go on to its other ways of finding one.
    if (session.GetModel().GetPaperSizeDimension(size, width, height, L"Point") < 0) return {};
    // For 59528 by 84189, feeding the long edge first compares true with false and swaps to
    // "841.89 595.28". Feeding the short edge first compares true with true and keeps "595.28
    // 841.89".
    if ((width < height) != session.IsPaperShortEdgeFeed(size)) std::swap(width, height);
    return StrFmt::GetConvertValue(wxString::Format(L"%.2f %.2f", width / 100.0, height / 100.0));
}
}  // namespace

int JPDlgContainer::DisplayStringToOptionKey(const String& keyword, const String& display, String& key)
{
    return Model().GetControlOptionKeyFromName(keyword, display, key, kSelectedJobs, 0);
}

int JPDlgContainer::OptionKeyToDisplayString(const String& keyword, const String& key, String& display)
{
    return Model().GetControlOptionNameFromKey(keyword, key, display, kSelectedJobs);
}

// Appends the control's own setting first and, for a page size control, a second one with the
// lengths. DiffersFromCatalogEntry relies on that order.
void JPDlgContainer::SetSettingsFromUI(KeyValues& settings, JPUIBase* control)
{
    if (!control) return;
    const String text = control->GetUIText();
    KeyValue setting(control->GetKey());
    bool known = true;
    // A catalog entry is read as its setting and stays "known", so its text is never looked up as
    // an option name.
    if (setting.key == Key::QZPCMID)
        control->GetUISetting(setting.value);
    else
        known = control->DisplayStringToOptionKey(text, setting.value);

    const bool isPageSize = control->GetUIType() == ControlKind::PageSize;
    const bool custom = isPageSize && Model().IsCustomPageSizeSetting(setting);
    // A custom size is stored under the general custom option, with its lengths following
    // separately. Any other text that the control cannot translate is tried with the dialog's
    // lookup, and if that fails too, it is stored as it stands.
    if (custom)
        setting.value = CustomOptionKey(*control);
    else if (!known && DisplayStringToOptionKey(setting.key, text, setting.value) < 0)
        setting.value = text;
    settings.push_back(setting);

    if (!isPageSize) return;
    // The second setting is written for a standard size as well, so that the list states that no
    // custom lengths apply.
    settings.emplace_back(
        control->HasKey(Key::PageSize) ? Model().GetCustomPageSizeKey() : String(Key::CustomPrintSize),
        custom ? control->GetCustomSizeText() : String(kNoCustomSize));
}

void JPDlgContainer::SetUIFromSettings(const KeyValues& settings, JPUIBase* control)
{
    const int index = control ? StrUtl::FindKey(settings, control->GetKey(), false) : -1;
    // A missing control, or a list that does not mention its key, leaves everything as it is.
    if (index < 0) return;
    const KeyValue& setting = settings[index];

    const auto updating = control->Updating();
    String text;
    if (IsSizeList(*control) && control->ShowsSizeAsDimensions())
        text = DimensionsText(Session(), setting.value);
    if (!text.empty()) {
        // The text is passed with the lengths in it and comes back as what the control displays.
        control->OptionKeyToDisplayString(CustomOptionKey(*control), text);
    } else if (Model().IsCustomPageSizeSetting(setting)) {
        text = StrUtl::GetValue(settings, Model().GetCustomPageSizeKey());
        // The lengths may stand under either of two keys; the one for the page size wins when both
        // are filled.
        if (text.empty()) text = StrUtl::GetValue(settings, Key::CustomPrintSize);
        control->OptionKeyToDisplayString(CustomOptionKey(*control), text);
    } else {
        text = GetDisplayTextOfValue(*control, setting.value);
    }
    // A value for which no text was found leaves the present selection alone.
    if (!text.empty()) SelectText(*control, text, setting.value);
}

String JPDlgContainer::GetDisplayTextOfValue(JPUIBase& control, const String& value)
{
    const String& keyword = control.GetKey();
    String text;
    // The control's own translation comes first. Only if it fails is a printer default replaced by
    // the PPD default and given to the dialog's lookup.
    if (!control.OptionKeyToDisplayString(value, text)) {
        String option = value;
        if (value == Model().GetPrinterDefaultOption(keyword)) Model().GetControlPPDDefault(keyword, option);
        OptionKeyToDisplayString(keyword, option, text);
    }
    // A size name without a translation is shown as it is, while other controls get an empty text.
    return text.empty() && control.HasKey(Key::QZSizeName) ? value : text;
}

void JPDlgContainer::SelectText(JPUIBase& control, const String& text, const String& value)
{
    // Remembered before the attempt, so that a text the control does not have can be answered with
    // the former selection.
    long index = control.GetUISelection();
    control.SetUISelection(text);
    // Reading the text back is how a refused selection is noticed.
    if (control.GetUIText() == text) return;

    String current;
    if (QZMMSetting::IsDocumentDefaultSetting(value) && control.GetControlSetting(current) &&
        !IsUnknownSetting(current)) {
        control.SetUISetting(current);
        index = control.GetUISelection();
    } else if (IsSizeList(control)) {
        // A size that the list lacks becomes an option itself, at the front, where index 0 selects
        // it.
        Strings options{text};
        control.GetOptions(options, 0);
        control.SetOptions(options, true);
        index = 0;
    }
    // With nothing selected before, the index is negative and the first option is taken.
    control.SetUISelection(std::max(index, 0L));
}
