#include "JobFormItems.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"

#include <algorithm>
#include <string_view>

namespace
{
constexpr wchar_t kAnyPages[] = L"*";
constexpr wchar_t kIsCover[] = L"*IsCover";

class JobFormWriter
{
public:
    /// `list`: the list form.
    JobFormWriter(const QZMixedMediaInfo& info, KeyValues list, int job)
        : m_info(info),
          m_model(*info.m_model),
          m_job(job),
          m_written(m_model.GetMultiJobInfo() ? m_model.GetMultiJobInfo()->GetWritten(job) : nullptr),
          m_list(std::move(list)),
          m_hasPDFTabs(QZMMSetting::IsPDFTab(m_list)),
          m_writesPrintSize(m_model.m_iBMVersion >= kBookletMaker3 &&
                            !m_model.FindQZControlFromKeyword(Key::QZPrintSize))
    {
        if (m_hasPDFTabs && !m_model.m_bEngineKickout) m_ejectTray = {Key::QZTabEjectTray, L"*"};
        for (const wchar_t* font : JobForm::kTranslatedFonts)
            m_fonts[UILanguageManager::Localize1(font)] = font;
    }

    KeyValues Write()
    {
        m_out.reserve(m_list.size() * 5 / 4);
        for (int i = 0; i < static_cast<int>(m_list.size()); ++i) {
            const String& key = m_list[i].key;
            if (key == L"Front" || key == L"Back")
                i = WriteCover(i);
            else
                WriteItem(std::move(m_list[i]));
        }
        if (m_hasPDFTabs && !m_model.m_bServerPDFSupport && m_nextTab > 1)
            m_info.AddPDFKickoutMixedMedia(m_nextTab - 1, m_totalCuts, m_entry, m_lastTabEntry, m_ejectTray,
                                           m_pageCount, m_out);
        return std::move(m_out);
    }

private:
    void AddProperty(String text)
    {
        m_out.emplace_back(QZMixedMediaInfo::GetPropKey(m_entry, m_property), std::move(text));
    }
    void AddProperty(const String& key, const String& value)
    {
        AddProperty(QZMixedMediaInfo::GetPropValue(key, value));
    }

    // ---------------------------------------------------------------------------------------------- Covers

    /// The index of the last item of the cover.
    int WriteCover(int header)
    {
        const bool front = m_list[header].key == L"Front";
        int first = header + 1;
        // The pages of a cover are fixed.
        while (first < static_cast<int>(m_list.size()) &&
               (m_list[first].key == L"PaperRange" || m_list[first].key == L"PageRange"))
            ++first;
        KeyValues cover;
        const int last = MMSettingData::ExtractSetting(m_list, first, cover);

        String range = front ? L"1" : L"-1";
        const bool namesCovers = m_model.IsCodeBaseTarvaneAndAbove();
        if (QZMixedMediaInfo::IsCoverInsert(cover, static_cast<int>(cover.size()), 0)) {
            // Nothing is printed on it, so it goes in like a blank sheet.
            range = QZMMSetting::ConvertInsertRange(range, front, 1);
            StrUtl::DeleteSet(cover, Key::QZMMCover, false);
            if (namesCovers) cover.emplace(cover.begin(), kIsCover, kTrue);
            cover.emplace(cover.begin(), Key::QZMMInsType, L"Blank");
        } else {
            UseCatalogSize(cover);
            if (namesCovers && IsWrappedInPrePrintedCover()) cover.emplace(cover.begin(), kIsCover, kTrue);
        }

        m_out.emplace_back(QZMixedMediaInfo::GetRangeKey(m_entry), range);
        m_property = 0;
        for (KeyValue& item : cover)
            WriteItem(std::move(item));
        return last;
    }

    /// The imposed cover of a booklet is as large as its medium.
    void UseCatalogSize(KeyValues& cover) const
    {
        const String medium = StrUtl::GetValue(cover, Key::QZPCMID);
        if (StrUtl::GetValue(cover, Key::ImposeMMCover).empty() || medium.empty() || medium == L"-1") return;
        KeyValues values;
        if (m_model.IsPCFamilySupported())
            m_model.GetPPDValuesForSizeName(medium, StrUtl::GetValue(cover, Key::QZSizeName), values);
        else
            m_model.GetPaperCatalogItemPPDvalues(medium, values);
        const String size = StrUtl::GetValue(values, Key::PageSize);
        if (size.empty()) return;

        const String customSize = StrUtl::GetValue(values, Key::CustomPageSize);
        StrUtl::SetValue(cover, {Key::PageSize, size});
        StrUtl::SetValue(cover,
                         {Key::CustomPageSize, customSize.empty() ? String(kNoCustomSize) : customSize});
    }

    bool IsWrappedInPrePrintedCover() const
    {
        return IsWrapCoverBook(m_model.GetSetting(Key::QZRIPBooklet, m_job)) &&
               m_model.GetSetting(Key::QZBookCoverInType, m_job) == kPrePrinted;
    }

    // ----------------------------------------------------------------------------------------------- Items

    void WriteItem(KeyValue&& item)
    {
        struct Special {
            std::wstring_view key;
            void (JobFormWriter::*write)(const KeyValue& item);
        };
        static constexpr Special kSpecial[] = {
            {L"PaperRange", &JobFormWriter::WriteRange},
            {L"PageRange", &JobFormWriter::WriteSecondRange},
            {L"num pages", &JobFormWriter::KeepPageCount},
            {Key::JobTotalCuts, &JobFormWriter::KeepTotalCuts},
            {Key::QZPCMID, &JobFormWriter::WriteMedium},
            {Key::QZPCName, &JobFormWriter::LeaveOut},  // comes with the medium
            {Key::TabNum, &JobFormWriter::LeaveOut},    // tabs are numbered anew
            {Attribute::Chapters, &JobFormWriter::WriteChapters},
            {L"SubsetFinishing", &JobFormWriter::WriteSubsetFinishing},
        };

        if (m_hasPDFTabs && IsNoPropertyOfPDFTabs(item)) return;
        const std::wstring_view key = item.key.ToStdWstring();
        for (const Special& special : kSpecial)
            if (key == special.key) return (this->*special.write)(item);

        if (m_model.ConvertSettingFromUI(item.key, item.value) == kOk) UseTextOfJob(item);
        if (QZMixedMediaInfo::IsTabAnnoKey(item.key))
            WriteTabText(std::move(item));
        else
            WriteProperty(std::move(item));
    }

    void UseTextOfJob(KeyValue& property) const
    {
        if (!m_written || m_written->entries.empty()) return;
        const auto text =
            m_written->entries.find(QZMixedMediaInfo::GetPropValue(property.key, property.value));
        if (text != m_written->entries.end()) property.value = text->second;
    }

    void LeaveOut(const KeyValue&) {}
    void KeepPageCount(const KeyValue& item) { m_pageCount = item.value; }
    void KeepTotalCuts(const KeyValue& item) { m_totalCuts = LeadingInt(item.value); }

    void WriteRange(const KeyValue& item)
    {
        m_range = {QZMixedMediaInfo::GetRangeKey(m_entry),
                   item.value.empty() ? String(kAnyPages) : item.value};
        m_out.push_back(m_range);
        m_property = 0;
        m_tabTextIsNew = true;
    }

    /// The same pages, counted in sheets.
    void WriteSecondRange(const KeyValue& item)
    {
        if (m_range.key.empty()) {
            m_out.emplace_back(QZMixedMediaInfo::GetRangeKey(m_entry), item.value);
            return;
        }
        m_range.key.clear();
        if (item.value != m_range.value) AddProperty(Key::PageRange, item.value);
    }

    void WriteChapters(const KeyValue& item)
    {
        if (!m_info.m_chapters || IsUnknownSetting(item.value)) return;
        m_out.emplace_back(L"ChaptersOn", item.value.empty() ? L"" : kTrue);
        m_out.push_back(item);
    }

    void WriteSubsetFinishing(const KeyValue& item)
    {
        if (!m_info.m_subsetFinishing || IsUnknownSetting(item.value)) return;
        const bool hasChapters = !StrUtl::GetValue(m_out, Attribute::Chapters).empty();
        m_out.emplace_back(item.key, hasChapters ? item.value : String());
    }

    void WriteMedium(const KeyValue& item)
    {
        String id = item.value;
        m_model.ConvertSettingFromUI(item.key, id);
        AddProperty(Key::QZPCMID, id);
        String name;
        m_model.GetControlOptionName(Key::QZPCMID, item.value, name);
        AddProperty(Key::QZPCName, name.empty() ? m_model.m_mediaNames.Find(item.value) : name);
    }

    void WriteProperty(KeyValue&& property)
    {
        auto& [key, value] = property;
        if (QZMMSetting::IsDocumentDefaultSetting(value) || (key == Key::QZSizeName && value.empty())) return;
        if (key == Key::QZMMInsType && value == L"Tab") AddProperty(Key::TabNum, StrFmt::GetTxt(m_nextTab++));

        if (key == kPageSize.customSize) {
            if (value == kNoCustomSize) return;
            value = StrFmt::GetConvertValue(value);
            if (m_writesPrintSize) AddProperty(kPrintSize.customSize, value);
        } else if (key == kPageSize.size && m_writesPrintSize) {
            AddProperty(kPrintSize.size,
                        value == kPageSize.customOption ? String(kPrintSize.customOption) : value);
        }
        const bool isSize = key == kPageSize.size || key == kPageSize.customSize;
        if (isSize && m_writesPrintSize && m_model.IsOutputPaperSizeKeysFeatureSupported()) return;

        StrUtl::AddPrefix(key, L'*');
        AddProperty(key, value);
    }

    // ------------------------------------------------------------------------------------------------ Tabs

    void WriteTabText(KeyValue&& item)
    {
        auto& [key, value] = item;
        if (m_tabTextIsNew) {
            m_tabTextIsNew = false;
            m_lastTabEntry = m_entry;
            ++m_tabText;
            if (!m_hasPDFTabs)
                AddProperty(QZMixedMediaInfo::GetTabAnnoKey(m_tabText));
            else if (QZMMSetting::IsPDFTab({item}))
                return WritePDFTab(value);
        } else if (m_hasPDFTabs) {
            return;
        }

        if (key == Key::Text && value.empty()) return;
        if (key == Key::Font && !m_hasPDFTabs) {
            const auto font = m_fonts.find(value);
            if (font != m_fonts.end()) value = font->second;
        }
        m_out.emplace_back(QZMixedMediaInfo::GetTabAnnoPropKey(key, m_tabText), std::move(value));
    }

    void WritePDFTab(const String& type)
    {
        const String cuts = StrFmt::GetTxt(m_totalCuts);
        if (m_model.m_bServerPDFSupport) {
            AddProperty(Key::TabNum, StrFmt::GetTxt(m_nextTab));
            AddProperty(Key::QZMMInsType, L"Tab2");
            AddProperty(Key::TotalCuts, cuts);
        }
        AddProperty(Key::Type, type);
        if (!m_model.m_bServerPDFSupport && m_totalCuts != 0) AddProperty(Key::JobTotalCuts, cuts);
        if (m_range.value != kAnyPages) ++m_nextTab;
    }

    bool IsNoPropertyOfPDFTabs(const KeyValue& item)
    {
        if (item.key == Key::QZTabEjectTray && !m_model.m_bServerPDFSupport) {
            // A printer that ejects tabs itself needs no help with it.
            if (!m_ejectTray.key.empty()) m_ejectTray = item;
            return true;
        }
        return item.key == Key::QZMMTabOrder || item.key == Key::QZMMTabIndent ||
               (item.key == Key::QZMMInsType && item.value == L"Tab2");
    }

    const QZMixedMediaInfo& m_info;
    const QZControlInfo& m_model;
    const int m_job;
    /// Null where the list is of no job.
    const WrittenSettings* m_written;
    KeyValues m_list;
    const bool m_hasPDFTabs;
    const bool m_writesPrintSize;
    /// By the name that the window shows.
    std::map<String, const wchar_t*> m_fonts;
    KeyValues m_out;

    // Numbers of the entry, of its next property, and of the tab text written last.
    int m_entry = -1;
    int m_property = 0;
    int m_tabText = -1;
    /// The header of the entry; its key is empty once the second range has been seen.
    KeyValue m_range;
    bool m_tabTextIsNew = false;

    // For tabs that are left over.
    int m_nextTab = 1;
    int m_lastTabEntry = 0;
    int m_totalCuts = 0;
    String m_pageCount;
    KeyValue m_ejectTray;
};
}  // namespace

void QZMixedMediaInfo::ConvertSettingsFromUI(KeyValues& list, int job) const
{
    if (m_model) list = JobFormWriter(*this, std::move(list), job).Write();
}

bool QZMixedMediaInfo::IsCoverInsert(KeyValues& list, int end, int start)
{
    const auto first = list.begin() + start;
    const auto last = std::find_if_not(first, list.begin() + std::max(start, end),
                                       [](const KeyValue& item) { return item.key.StartsWith(L"*"); });
    const auto found = std::find(std::make_reverse_iterator(last), std::make_reverse_iterator(first),
                                 KeyValue(Key::QZBookCoverInType, kPrePrinted));
    if (found == std::make_reverse_iterator(first)) return false;
    std::rotate(found.base() - 1, found.base(), last);
    return true;
}
