/*
 * Shows and writes a range kept in two keywords, one for its type and one for its text. A derived
 * class calls CreateRangeRows once it can answer GetRangeUnit, ShowStoredRange to fill the rows
 * from the model, and WriteRange to store what the user chose. GetRangeUnit decides in which row a
 * range is shown, and may name another type than the stored one.
 */
#include "JPUIFeatureRange.h"

#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

JPUIFeatureRange::JPUIFeatureRange(long session, wxWindow* parent, const String& keyword,
                                   const FeatureRange& range, int flags)
    : JPUIRangeRows(session, parent, keyword, flags), m_range(range)
{
}

void JPUIFeatureRange::GetKeys(Strings& keys) const
{
    // The type keyword may be the control's own, which must not be listed twice.
    if (m_strKey != m_range.m_typeKey) keys.push_back(m_strKey);
    for (const String& key : {m_range.m_typeKey, m_range.m_valueKey})
        if (Model().FindQZControlFromKeyword(key)) keys.push_back(key);
}

bool JPUIFeatureRange::HasKey(const String& key) const
{
    return key == m_strKey || key == m_range.m_typeKey || key == m_range.m_valueKey;
}

void JPUIFeatureRange::CreateRangeRows()
{
    Strings types;
    Model().GetControlOptionKeys(m_range.m_typeKey, types);
    if (types.empty()) return;

    auto* frame = new wxStaticBoxSizer(wxVERTICAL, this);
    wxFlexGridSizer* grid = CreateGrid(2);
    for (const String& type : types) {
        String name;
        Model().GetControlOptionName(m_range.m_typeKey, type, name);
        if (FeatureRange::HasText(type)) {
            AddRange(*grid, type, name);
        } else if (type.CompareNoCase(RangeKind::AllPages) == 0) {
            // The spacer fills the second column, so that the next row starts in the first.
            AddChoice(*grid, type, name);
            grid->AddSpacer(0);
        }
    }
    AddRows(frame, grid);
}

void JPUIFeatureRange::ShowStoredRange()
{
    const String type = m_range.GetType();
    // A range stored as sheets appears in the row for pages, its text unchanged, when GetRangeUnit
    // answers pages.
    const String unit = FeatureRange::HasText(type) ? GetRangeUnit() : String(RangeKind::AllPages);
    if (IsUnknownSetting(type))
        ShowChoice({});
    else if (unit == RangeKind::AllPages)
        ShowChoice(unit);
    else
        ShowRange(unit, m_range.GetText());
}

int JPUIFeatureRange::WriteRange()
{
    const Row* row = GetChosenRow();
    if (!row) return kOk;
    const String text = GetUIText();
    const String stored = m_range.GetText();
    // Where the jobs' texts differ, the stored text is unknown and counts as empty. An untouched
    // empty field then equals it, and nothing is written over the jobs' own ranges.
    if (row->key == m_range.GetType() && text == (IsUnknownSetting(stored) ? String() : stored)) return kOk;

    const int result = m_range.Set(row->key, text);
    if (result >= 0) UpdateControlSetting();
    return result;
}

bool JPUIFeatureRange::IsCurrentSettingValid()
{
    if (IsSimpleUI()) return JPUIRangeRows::IsCurrentSettingValid();
    return !GetSelectedRangeControl() || m_range.IsValidInEachJob();
}
