/*
 * Owns the list of watermarks and keeps the options of a selection control in step with it.
 * Watermarks are numbered from 1, and the number is also the option key; key 0 stands for no
 * watermark. Adding, renaming and deleting therefore change the list first and the control after
 * it, and a deletion also renumbers the choices stored in the control. The constructor creates the
 * controls. m_control can be null when the model creates none, and the list then works without it.
 */
#include "QZWatermarkInfo.h"

#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"

#include <algorithm>

namespace
{
constexpr long kNewColor = 0x787878;
/// Darker, as a printer without colors renders it lighter.
constexpr long kNewGray = 0x404040;

constexpr wchar_t kNoWatermark[] = L"0";
}  // namespace

QZWatermarkInfo::QZWatermarkInfo(QZControlInfo* model, bool colorSupported, bool positionSupported)
    : m_colorSupported(colorSupported),
      m_positionSupported(positionSupported),
      m_defaultFont(model->m_strDefaultFont)
{
    // Comes last, since it sets m_control and asks the model to create controls.
    InitControls(model);
}

QZWatermarkInfo::~QZWatermarkInfo() = default;

// ---------------------------------------------------------------------- The list

QZWatermark* QZWatermarkInfo::GetNewWatermark() const
{
    // The caller owns the result until it passes it to AddWatermark. The current factor goes in,
    // so that its position has the same unit as those in the list.
    return new QZWatermark(m_defaultFont, m_colorSupported ? kNewColor : kNewGray, m_factor);
}

void QZWatermarkInfo::AddWatermark(QZWatermark* watermark)
{
    if (!watermark) return;
    // The list takes ownership here, so the caller must not delete the pointer.
    m_watermarks.emplace_back(watermark);
    // The count already includes the new entry: the first watermark gets key 1, next to the option
    // for none.
    if (m_control) m_control->AddOption({StrFmt::GetTxt(GetCount()), watermark->m_text}, false);
}

void QZWatermarkInfo::AddWatermark(const String& settings)
{
    QZWatermark* const watermark = GetNewWatermark();
    watermark->SetSettings(settings);
    AddWatermark(watermark);
}

void QZWatermarkInfo::AddWatermarks(const Strings& settings)
{
    for (const String& watermark : settings)
        AddWatermark(watermark);
}

bool QZWatermarkInfo::CheckIndex(int number) const
{
    return number >= 1 && number <= GetCount();
}

QZWatermark* QZWatermarkInfo::GetWatermark(int number) const
{
    // Numbers start at 1 and the vector at 0. Numbers out of range, 0 included, give null, on
    // which the other methods rely.
    return CheckIndex(number) ? m_watermarks[number - 1].get() : nullptr;
}

int QZWatermarkInfo::GetWatermark(int number, String& settings) const
{
    const QZWatermark* watermark = GetWatermark(number);
    if (!watermark) return kFailed;
    settings = watermark->GetSettings();
    return kOk;
}

// Returns the number, not the vector position, so the result fits GetWatermark. With equal texts
// the first one is found; -1 means none.
int QZWatermarkInfo::GetWatermarkIndex(const String& text) const
{
    const auto found = std::find_if(m_watermarks.begin(), m_watermarks.end(),
                                    [&](const auto& watermark) { return watermark->m_text == text; });
    return found == m_watermarks.end() ? -1 : static_cast<int>(found - m_watermarks.begin()) + 1;
}

// To be called after m_text was changed in place, as the control holds the name separately.
void QZWatermarkInfo::EditWatermark(int number)
{
    const QZWatermark* watermark = GetWatermark(number);
    if (watermark && m_control) m_control->SetOptionName(StrFmt::GetTxt(number), watermark->m_text);
}

void QZWatermarkInfo::DeleteWatermark(int number)
{
    if (!CheckIndex(number)) return;
    m_watermarks.erase(m_watermarks.begin() + number - 1);
    if (!m_control) return;
    // The others move up, and so do their options: the last key goes.
    m_control->DeleteOption(GetCount() + 1);
    // Each option from the gap on takes the name of the watermark that moved into its number. With
    // A, B and C, deleting 2 removes option 3 and renames option 2 to C.
    for (int moved = number; moved <= GetCount(); ++moved)
        EditWatermark(moved);
    MoveChoices(number);
}

// Keeps stored choices pointing at the same watermark after a deletion. When 2 is deleted, 3
// becomes 2, 2 becomes none, and 1 stays. A choice that is not a number is left alone. The caller
// has checked m_control.
void QZWatermarkInfo::MoveChoices(int deleted)
{
    const auto move = [deleted](String& choice) {
        long chosen = 0;
        if (!choice.ToLong(&chosen) || chosen < deleted) return;
        choice = chosen == deleted ? String(kNoWatermark) : StrFmt::GetTxt(chosen - 1);
    };
    move(m_control->m_setting);
    move(m_control->m_defaultSetting);
    // The choices held for the jobs need the same shift, or they would select the neighbor of the
    // watermark they meant.
    m_control->m_jobSettings.ChangeAll(move);
    m_control->m_jobDefaultSettings.ChangeAll(move);
}

void QZWatermarkInfo::Reset()
{
    // Runs from the last option down to 1, so the option for none remains. It must come before the
    // list is cleared, because the count comes from the list.
    for (int option = GetCount(); m_control && option > 0; --option)
        m_control->DeleteOption(option);
    m_watermarks.clear();
    if (m_control) m_control->m_setting = m_control->m_defaultSetting = kNoWatermark;
}

void QZWatermarkInfo::SetFactor(int factor)
{
    if (factor == m_factor) return;
    m_factor = factor;
    // The watermarks in the list are converted too, as new ones will be made with the new factor.
    for (const auto& watermark : m_watermarks)
        watermark->SetFactor(factor);
}

// ---------------------------------------------------------------------- The controls

void QZWatermarkInfo::InitControls(QZControlInfo* model)
{
    const KeyValue group(Key::FPStamping, Localizable(L"Stamping"));
    String subGroup;
    if (!model->FindGroup(group.key)) {
        model->CreateGroup(group, false);
        model->AddLocStrings(group);
    } else {
        // The group exists already, so the watermark controls get a subgroup of their own in it.
        // In a newly created group subGroup stays empty and they sit directly in the group.
        subGroup = Key::FPWatermark;
        KeyValues subGroups;
        model->GetSubGroups(group.key, subGroups);
        if (!HasKey(subGroups, subGroup)) {
            const KeyValue created(subGroup, Localizable(L"Watermark"));
            model->CreateSubGroup(group.key, created, {});
            model->AddLocStrings(KeyValue(group.key));
            model->AddLocStrings(created);
        }
    }

    const auto create = [&](CTRL_UITYPE type, const KeyValue& keywordAndName, const KeyValues& options,
                            const wchar_t* standard) {
        auto* control = static_cast<QZOptionControl*>(
            model->CreateControl(group.key, type, L"Watermark", keywordAndName, false));
        // Without a control there is nothing to fill; the null is passed on and may end up in
        // m_control.
        if (!control) return control;
        control->m_subGroup = subGroup;
        control->SetPPDDefault(standard, {});
        // The setting and its default start out equal to the printer description's default given
        // above.
        control->m_setting = control->m_defaultSetting = standard;
        model->AddLocStrings(keywordAndName);
        for (const KeyValue& option : options) {
            control->AddOption(option, false);
            model->AddLocStrings(KeyValue(keywordAndName.key));
            model->AddLocStrings(option);
        }
        return control;
    };
    const KeyValues none(1, KeyValue(kNoWatermark, Localizable(L"None")));
    // Starts with the option for none alone; AddWatermark appends the others. This is the one
    // control that is kept, because its options change later.
    m_control = create(UI_INDEX_LIST, {Key::QZ_WATERMARK, Localizable(L"Watermark")}, none, kNoWatermark);
    const KeyValues noAndYes = {{kFalse, UILanguageManager::Localize(L"No")},
                                {kTrue, UILanguageManager::Localize(L"Yes")}};
    create(UI_BOOLEAN, {Key::QZ_WATERMARK_FIRSTPAGEONLY, Localizable(L"First Page Only")}, noAndYes, kFalse);
    // The transparency choice is offered for PCL alone, and starts as yes.
    if (model->m_qzPDL == PDL_PCL)
        create(UI_BOOLEAN, {Key::QZ_WATERMARK_TRANSPARENT, Localizable(L"Transparent")}, noAndYes, kTrue);
}
