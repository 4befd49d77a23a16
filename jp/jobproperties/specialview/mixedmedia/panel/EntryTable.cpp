/*
 * Turns mixed media entries into rows and texts. The constructor fixes the columns, Read picks the
 * entries to list and keeps only their indexes, and GetText looks up the entry behind a row each
 * time it is called. The indexes hold only until entries are added or removed, after which Read is
 * due again. Properties are adapted for display on a copy, so the entries themselves stay
 * unchanged.
 */
#include "EntryTable.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/jobview/PageTexts.h"
#include "jp/jobproperties/specialview/mixedmedia/EntryTexts.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"

#include <algorithm>

namespace
{

bool HasProperty(const QZMMSetting& entry, const wchar_t* keyword)
{
    return HasKey(entry.m_properties, keyword);
}

/// In place of a property that entries of this kind don't have.
String GetMissing()
{
    return UILanguageManager::Localize(L"n/a");
}
}  // namespace

EntryTable::EntryTable(const MixedMediaEditor& editor) : m_editor(editor)
{
    editor.MixedMedia().GetHeaders(m_keys, All, false);
    // Leaves one page size column where the headers name several keywords for it.
    EraseIf(m_keys, [&](const String& key) { return editor.IsOtherPageSize(key); });
    // This title has no key, so m_titles is one longer than m_keys, and column 3 shows m_keys[2].
    m_titles.push_back(UILanguageManager::Localize(L"Description"));
    for (const String& key : m_keys)
        editor.Session().KeyToDisplayString(key, m_titles.emplace_back());
}

// ---------------------------------------------------------------------- Rows

void EntryTable::Read(int kinds)
{
    // Comes before the check, so that mixed media not in use leaves an empty table.
    m_rows.clear();
    if (m_editor.Model().GetSetting(Key::QZMMInUse) == kFalse) return;
    const JPUISession& session = m_editor.Session();
    const bool imposed = session.GetJobManager().GetJobsImposeFlag(session.GetSelectedJobs());
    const MMEntries& entries = m_editor.Data().m_entries;
    // Going through the entries in order leaves m_rows ascending, which FindRow relies on.
    for (size_t i = 0; i < entries.size(); ++i)
        if (IsListed(entries[i], kinds, imposed)) m_rows.push_back(static_cast<int>(i));
}

bool EntryTable::IsListed(const QZMMSetting& entry, int kinds, bool imposed) const
{
    // A host may have given its pages to another.
    if (!entry.HasPages()) return false;
    switch (entry.m_kind) {
        case MM_PAGE_RANGE:
            return kinds & Ranges;
        case MM_BLANK_INSERT:
            return kinds & Blanks && !entry.IsPadBackCover();
        case MM_TAB_INSERT:
            return kinds & Tabs && entry.GetProperty(Key::Type) != L"TabInsert";
        case MM_FRONT_COVER:
        case MM_BACK_COVER:
            // ImposeMMCover hides a cover in any case, the marks for front or back only while the
            // selected jobs are imposed.
            return kinds & Covers && !HasProperty(entry, Key::ImposeMMCover) &&
                   !(imposed &&
                     (HasProperty(entry, Key::ImposeMMFrCover) || HasProperty(entry, Key::ImposeMMBkCover)));
        default:
            return false;
    }
}

int EntryTable::FindRow(int entry) const
{
    // With rows for entries 0, 2 and 5, entry 2 gives row 1. For entry 3 the search stops at 5,
    // which is not equal, so the result is -1.
    const auto row = std::lower_bound(m_rows.begin(), m_rows.end(), entry);
    return row != m_rows.end() && *row == entry ? static_cast<int>(row - m_rows.begin()) : -1;
}

// ---------------------------------------------------------------------- Texts

KeyValues EntryTable::GetProperties(const QZMMSetting& entry) const
{
    KeyValues properties = entry.m_properties;
    if (entry.m_kind == MM_TAB_INSERT) {
        // All tabs of a job have the same stock.
        properties.clear();
        m_editor.MixedMedia().GetTabSetting(properties, kSelectedJobs);
    } else if (StrUtl::GetValue(properties, Key::QZBookCoverInType) == L"PrePrinted") {
        // A preprinted cover has no side to print on; without the property its column shows the
        // missing text.
        StrUtl::DeleteSet(properties, Key::QZMMCover, false);
    } else if (entry.m_kind == MM_BACK_COVER) {
        const String side = StrUtl::GetValue(properties, Key::QZMMCover);
        // The side of a back cover is stored the other way round from how it is shown.
        StrUtl::SetValue(properties, {Key::QZMMCover, m_editor.SwitchFrontBackCoverMode(side)});
    }
    return properties;
}

String EntryTable::GetText(int row, int column) const
{
    // A row outside the table throws, while a row whose entry has since been deleted gives an
    // empty text.
    const QZMMSetting* entry = m_editor.Data().GetSetting(m_rows.at(row));
    if (!entry) return {};
    if (column == 0) {
        const String& range = m_editor.Data().m_countSheets ? entry->m_pageRange : entry->m_paperRange;
        return DescribeMixedMedia(
            m_editor.Session(), entry->m_kind,
            entry->IsInsertionType()
                ? QZMMSetting::ConvertInsertRange(range, entry->m_insertBefore, entry->m_insertCount)
                : range);
    }

    const KeyValues properties = GetProperties(*entry);
    const int index = StrUtl::FindKey(properties, m_keys.at(column - 1), false);
    if (index < 0) return GetMissing();
    const KeyValue& property = properties[index];
    const QZControlInfo& model = m_editor.Model();
    // The print size keeps its custom lengths under a key of its own; other sizes use that of the
    // page size.
    const String lengths =
        StrUtl::GetValue(properties, property.key == Key::QZPrintSize ? String(Key::CustomPrintSize)
                                                                      : model.GetCustomPageSizeKey());
    String text;
    // If the model can't describe the custom size, the general text below is used.
    if (model.IsCustomPageSizeSetting(property) &&
        model.GetCustomPageSizeDisplayString(property, text, lengths, kSelectedJobs))
        return text;
    return EntryTexts(m_editor.Session()).GetValue(property.key, property.value);
}

String EntryTable::GetOwnText(int row) const
{
    String text = GetText(row, 0);
    for (size_t column = 1; column < m_titles.size(); ++column) {
        const String value = GetText(row, column);
        // Compares the finished texts, so GetText must use these same wordings for a missing
        // property and for the document's setting.
        if (!value.empty() && value != GetMissing() && value != EntryTexts::GetDocumentSetting())
            text += L", " + m_titles[column] + L": " + value;
    }
    return text;
}
