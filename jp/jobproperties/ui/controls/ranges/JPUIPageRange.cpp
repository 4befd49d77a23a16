/*
 * Shows a print range as options on the left and ranges with text fields on the right, and spreads
 * the choice over the control's own keyword and four others. Reading asks GetCountedRange first
 * and falls back to the own keyword. Writing keeps the two sides exclusive: SetControlSetting
 * clears the four after setting its own, and SetControlFromUI sets its own to unknown after
 * filling the four. IsOpen ties the range rows to the present state of the session.
 */
#include "JPUIPageRange.h"

#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/rules/RangeRules.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <wx/radiobut.h>

namespace
{
constexpr wchar_t kNoUnit[] = L"None";
}

JPUIPageRange::JPUIPageRange(long session, wxWindow* parent, const String& keyword, int flags)
    : JPUIRangeRows(session, parent, keyword, UILanguageManager::Localize(L"Print Range"), flags)
{
    CreateUI();
}

void JPUIPageRange::CreateUI()
{
    KeyValues ranges = {{RangeKind::Pages, UILanguageManager::Localize1(L"Pages")}};
    if (Session().IsVDPEnabled())
        ranges.emplace_back(RangeKind::Records, UILanguageManager::Localize1(L"Records"));
    // The row exists wherever imposing is enabled; whether it can be used now is left to IsOpen.
    if (Session().IsImposeEnabled())
        ranges.emplace_back(RangeKind::Sheets, UILanguageManager::Localize1(L"Sheets"));
    Strings keys;
    Model().GetControlOptionKeys(m_strKey, keys);

    wxSizer* frame = CreateBox();
    wxFlexGridSizer* options = CreateGrid(1);
    for (const String& key : keys) {
        String name;
        OptionKeyToDisplayString(key, name);
        AddChoice(*options, key, name);
    }
    wxFlexGridSizer* fields = CreateGrid(2);
    for (const KeyValue& range : ranges)
        AddRange(*fields, range.key, range.value);

    // The options stand level with the fields beside them.
    const int rowHeight = fields->GetItem(size_t{1})->CalcMin().y;
    for (wxSizerItem* option : options->GetChildren())
        options->SetItemMinSize(option->GetWindow(), wxDefaultCoord, rowHeight);
    auto* both = new wxBoxSizer(wxHORIZONTAL);
    both->Add(options, 0, wxRIGHT, keys.empty() ? 0 : Spacing::Margin);
    both->Add(fields);
    AddRows(frame, both);
}

void JPUIPageRange::GetJobPageRangeUISetting(long session, int job, const String& keyword, String& text)
{
    const QZControlInfo& model = GetControlData(session)->GetModel();
    // A range found here wins over the keyword. Otherwise the text is cleared first, so that a
    // failed read leaves it empty.
    if (model.IsJobVDPRangeDefined(text, job)) return;
    text.clear();
    KeyValue setting(keyword);
    if (model.GetJobControlSetting(job, setting) >= 0)
        model.GetControlOptionNameFromKey(keyword, setting.value, text, job);
}

bool JPUIPageRange::IsOpen(const Row& row)
{
    if (!row.field) return true;
    if (row.key == RangeKind::Records) return Session().IsVDP();
    if (row.key == RangeKind::Sheets) return Session().IsImpose();
    // Pages are open only when neither of the two applies; when both do, records and sheets are
    // open together.
    return !Session().IsVDP() && !Session().IsImpose();
}

// ---------------------------------------------------------------------- Texts and keys

bool JPUIPageRange::DisplayStringToOptionKey(const String& display, String& key)
{
    // A range serves as its own key: "1-5" is no option and comes back unchanged.
    if (!JPUIRangeRows::DisplayStringToOptionKey(display, key) && !display.empty()) key = display;
    return true;
}

bool JPUIPageRange::OptionKeyToDisplayString(const String& key, String& display)
{
    if (!JPUIRangeRows::OptionKeyToDisplayString(key, display)) display = key;
    return true;
}

void JPUIPageRange::SetUISelection(const wxString& text)
{
    String key;
    DisplayStringToOptionKey(text, key);
    // Options are tried first. "1-5" is none, so it goes on to ShowRange, and without VDP it lands
    // in the row for pages.
    if (ShowChoice(key) || IsUnknownSetting(key)) return;
    ShowRange(Session().IsVDP() && !Session().IsImpose() ? RangeKind::Records : RangeKind::Pages, text);
}

void JPUIPageRange::GetUISelection(wxString& text)
{
    const Row* row = GetChosenRow();
    if (row && !row->field)
        text = row->radio->GetLabelText();
    else
        JPUIRangeRows::GetUISelection(text);
}

// ---------------------------------------------------------------------- The model

KeyValue JPUIPageRange::GetCountedRange() const
{
    const String outputUnits = Model().GetSetting(Key::QZOutPrintUnits);
    KeyValue range(outputUnits, Model().GetSetting(Key::QZOutPrintRange));
    // Records of an imposed job stand on the input side: output units "None" with input units
    // Records and input range "1-5" give (Records, "1-5").
    if (outputUnits != RangeKind::Sheets && outputUnits != RangeKind::Records)
        range = {Model().GetSetting(Key::QZInpPrintUnits), Model().GetSetting(Key::QZInpPrintRange)};

    // An empty value means no range, except that sheets of an imposed job keep their unit, and
    // with it their row.
    if (range.value.empty())
        return outputUnits == RangeKind::Sheets && Session().IsImpose() ? range : KeyValue();
    return range.key == RangeKind::Sheets || range.key == RangeKind::Records ? range : KeyValue();
}

bool JPUIPageRange::SetCountedRange(const CountedRange& range)
{
    const KeyValue settings[] = {
        {Key::QZInpPrintUnits, range.inputUnits},
        {Key::QZOutPrintUnits, range.outputUnits},
        {Key::QZInpPrintRange, range.inputRange},
        {Key::QZOutPrintRange, range.outputRange},
    };
    bool changed = false;
    for (const KeyValue& setting : settings) {
        String former;
        // A keyword that cannot be read is skipped and does not count as a change.
        if (Model().GetControlCurrentSetting(setting.key, former) < 0) continue;
        Model().SetControlSetting(setting.key, setting.value);
        changed = changed || former != setting.value;
    }
    return changed;
}

bool JPUIPageRange::SetUIFromControl()
{
    // Marks the update as coming from the model, so that SetControlFromUI does not write the
    // filled fields back.
    const auto updating = Updating();
    const KeyValue range = GetCountedRange();
    return ShowRange(range.key, range.value) || JPUIRangeRows::SetUIFromControl();
}

void JPUIPageRange::UpdateUIFromControl()
{
    bool enabled = true;
    Model().GetControlEnabled(m_strKey, enabled);
    EnableUI(enabled);
    Reload();
}

bool JPUIPageRange::IsCurrentSettingValid()
{
    if (JPUIRangeRows::IsCurrentSettingValid()) return true;
    // Two jobs with the sheets 1-3 and 2-4 share the unit but have an unknown value; the empty
    // field in that row is then valid.
    const KeyValue stored = GetCountedRange();
    return GetUIText().empty() && GetChosenRow()->key == stored.key && IsUnknownSetting(stored.value);
}

int JPUIPageRange::SetControlFromUI()
{
    const Row* row = GetChosenRow();
    // The base class's check is stricter than the one above: an empty field that only stands for
    // differing ranges must not be written over them.
    if (IsUpdating() || !row || !JPUIRangeRows::IsCurrentSettingValid()) return kOk;
    if (!row->field) return SetControlSetting(row->key);
    const String text = GetUIText();
    if (row->key == RangeKind::Pages) return SetControlSetting(text);

    // The records of an imposed job are chosen before they are imposed.
    if (row->key == RangeKind::Records && Session().IsImpose())
        SetCountedRange({row->key, kNoUnit, text, {}});
    else
        SetCountedRange({kNoUnit, row->key, {}, text});
    // Goes to the model directly, because this class's SetControlSetting would clear the four
    // keywords just filled.
    const int result = Model().SetControlSetting(m_strKey, GetUnknownSetting());
    UpdateControlSetting();
    return result;
}

int JPUIPageRange::SetControlSetting(const String& value)
{
    // In this order, so that a conflict which the user cancels leaves the former range whole.
    const int result = JPUIRangeRows::SetControlSetting(value);
    if (result >= 0 && SetCountedRange({})) UpdateControlSetting();
    return result;
}

void JPUIPageRange::OnConflictResolved()
{
    // Makes up for the clearing that SetControlSetting skips when its result is negative.
    SetCountedRange({});
    Reload();
}

bool JPUIPageRange::GetControlLocked()
{
    // Where document settings are preserved, a range of records or sheets is enough to lock the
    // control.
    const bool hasValue = Session().GetUiType().preservesDocumentSettings && !GetCountedRange().key.empty();
    return hasValue || JPUIRangeRows::GetControlLocked();
}
