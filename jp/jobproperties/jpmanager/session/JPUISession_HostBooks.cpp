// Settings for hosts that build a perfect-bound book without the window.
#include "SessionParts.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMixedMediaInfo.h"

#include <cmath>
#include <optional>

using namespace session;

namespace
{
constexpr const wchar_t* kTrimKeys[] = {Key::QZBookFinishWidth, Key::QZBookFinishHeight,
                                        Key::QZBookFaceTrimValue, Key::QZBookHeadTrimValue,
                                        Key::QZBookFootTrimValue};

/// Feeds the binder's rules step by step, and collects as settings what they make of it.
class BookTrimmer
{
public:
    BookTrimmer(const JPUISession& session, TrimRules& rules, const KeyValues& settings)
        : m_session(session), m_model(session.GetModel()), m_rules(rules), m_settings(settings)
    {
    }

    /// Nothing when the binder refuses a paper that the host has chosen.
    std::optional<KeyValues> Run(const wxString& trimType)
    {
        TrimChanges ignored;
        m_rules.setTrimShiftOnOff(trimType == L"TrimByValue" || IsOn(Key::QZBookTrimShift), ignored);
        m_rules.setFaceTrimOnOff(IsOn(Key::QZBookFaceTrimOnly), ignored);
        SetTrims(true);

        // Papers that allow every kind of trim, until the real ones come.
        m_rules.resetPaperSize(TrimRules::kBody, kPageSize.customOption, 612, 792, false, ignored);
        m_rules.resetPaperSize(TrimRules::kCover, kPageSize.customOption, 792, 1224, true, ignored);
        TrimChanges changes;
        m_rules.switchEntryType(trimType, changes);
        Collect(changes);

        String body = StrUtl::GetValue(m_settings, Key::PageSize);
        if (body == kPageSize.customOption) body = StrUtl::GetValue(m_settings, kPageSize.customSize);
        const String cover = StrUtl::GetValue(m_settings, Key::QZBookCoverSize);
        if (!SetPaper(TrimRules::kBody, body) || !SetPaper(TrimRules::kCover, cover)) return std::nullopt;
        SetTrims(false);

        // What the host has chosen stays.
        EraseIf(m_result, [&](const KeyValue& setting) {
            return (!body.empty() &&
                    (setting.key == kPageSize.size || setting.key == kPageSize.customSize)) ||
                   (!cover.empty() && setting.key == Key::QZBookCoverSize);
        });
        return m_result;
    }

private:
    bool IsOn(const wchar_t* keyword) const { return StrUtl::GetValue(m_settings, keyword) == kTrue; }

    void SetTrims(bool withDefaults)
    {
        TrimChanges values;
        for (const wchar_t* keyword : kTrimKeys) {
            String text = StrUtl::GetValue(m_settings, keyword);
            if (text.empty() && !withDefaults) continue;
            if (text.empty()) m_model.GetControlPPDDefault(keyword, text);
            StrFmt::GetNumber(text, values.emplace_back(TrimChange{TrimChange::kSetting, keyword, 0}).value);
        }
        TrimChanges changes;
        m_rules.setData(values, changes);
        Collect(changes);
    }

    bool SetPaper(TrimRules::Paper paper, const String& size)
    {
        if (size.empty()) return true;
        long width = 0, height = 0;
        m_model.GetPaperSizeDimension(size, width, height, kPoint);
        TrimChanges changes;
        const bool taken = m_rules.resetPaperSize(paper, size, width / 100.0, height / 100.0,
                                                  m_session.IsPaperShortEdgeFeed(size), changes);
        Collect(changes);
        return taken;
    }

    void Collect(const TrimChanges& changes)
    {
        for (size_t i = 0; i < changes.size(); ++i) {
            const TrimChange& change = changes[i];
            if (change.kind == TrimChange::kBodyWidth || change.kind == TrimChange::kCoverWidth)
                CollectPaper(change, ++i < changes.size() ? changes[i].value : 0);
            else if (!change.keyword.empty())
                StrUtl::SetOrAppend(m_result, {change.keyword, wxString::FromCDouble(change.value, 6)});
        }
    }

    void CollectPaper(const TrimChange& width, double height)
    {
        const bool body = width.kind == TrimChange::kBodyWidth;
        const String keyword = body ? m_model.GetPaperSizeKey() : String(Key::QZBookCoverSize);
        const VYXRANGE size(std::lround(width.value) * 100, std::lround(height) * 100);
        const String named = m_session.GetPaperSizeSettingFromDimension(keyword, size.minimum, size.maximum);
        StrUtl::SetOrAppend(m_result, {keyword, named.empty() ? String(kPageSize.customOption) : named});
        if (body)
            StrUtl::SetOrAppend(m_result,
                                {kPageSize.customSize, named.empty() ? size.GetRange() : kNoCustomSize});
    }

    const JPUISession& m_session;
    const QZControlInfo& m_model;
    TrimRules& m_rules;
    const KeyValues& m_settings;
    KeyValues m_result;
};
}  // namespace

bool JPUISession::AddBookTrimValues(const wxString& trimType, const KeyValues& settings, KeyValues& out)
{
    const std::unique_ptr<TrimRules> rules = LibraryServices::Get().MakeTrimRules(m_iSessionID);
    if (!rules) return false;
    const std::optional<KeyValues> trims = BookTrimmer(*this, *rules, settings).Run(trimType);
    if (!trims) return false;
    for (const KeyValue& setting : *trims)
        StrUtl::SetOrAppend(out, {WithoutStar(setting.key), setting.value});
    return true;
}

bool JPUISession::AddPaperCatalogSettings(const wxString& item, bool byName, KeyValues& out)
{
    String id = item;
    const auto find = [&] {
        if (byName && m_model.GetControlOptionKeyFromName(Key::QZPCMID, item, id, kSelectedJobs, 0) < 0)
            return false;
        return GetPaperCatalogItemPPDvalues(id, out) == kOk;
    };
    if (!find()) {
        // The medium may be newer than the session.
        m_server.CheckNewData(&m_model);
        if (!find()) return false;
    }

    wxString name = kNoMedium;
    m_model.GetPaperCatalogName(id, name);
    out.insert(out.begin(), {KeyValue(Key::QZPCMID, id), KeyValue(Key::QZPCName, name)});
    if (!HasKey(out, kPageSize.customSize)) out.emplace_back(kPageSize.customSize, kNoCustomSize);
    return true;
}

bool JPUISession::AddCoverMixedMediaSetting(const KeyValues& settings, bool back, KeyValues& out)
{
    const QZMixedMediaInfo* mixedMedia = m_model.GetMixedMediaInfo();
    if (!mixedMedia) return false;

    KeyValues cover = settings;
    if (!back && !HasKey(cover, Key::QZPCMID)) SetCoverSizeForBody(cover, out);

    KeyValues properties;
    mixedMedia->m_settings->GetInitSettings(MM_IMPOSED_COVER, properties);
    const int medium = StrUtl::FindKey(properties, Key::QZPCMID, false);
    if (medium >= 0 && HasKey(cover, Key::QZPCName) && !HasKey(properties, Key::QZPCName))
        properties.emplace(properties.begin() + medium + 1, Key::QZPCName, kNoMedium);
    StrUtl::SetValues(cover, properties);
    StrUtl::SetValue(properties,
                     {Key::QZBookCoverTray,
                      StrUtl::GetValue(m_server.GetServerDefaults(m_iDevIndex), Key::QZBookCoverTray)});

    int entry = -1;
    out.emplace_back(QZMixedMediaInfo::GetRangeKey(entry), back ? L"1" : L"-1");
    int number = 0;
    for (const KeyValue& property : properties)
        if (!QZMMSetting::IsDocumentDefaultSetting(property.value))
            out.emplace_back(QZMixedMediaInfo::GetPropKey(entry, number),
                             QZMixedMediaInfo::GetPropValue(property.key, property.value));
    return true;
}

/// `cover` comes with the size of the body and gets the size that wraps around it, which `out` may have
/// already.
void JPUISession::SetCoverSizeForBody(KeyValues& cover, KeyValues& out)
{
    const String key = WithoutStar(Key::QZBookCoverSize);
    String size = StrUtl::GetValue(out, key);
    if (size.empty() && HasKey(cover, Key::PageSize)) {
        const String body = StrUtl::GetValue(cover, Key::PageSize);
        m_model.SetControlSetting(Key::PageSize, body);
        if (m_model.IsCustomPageSizeOptionKey(body))
            m_model.SetCustomPageSizeSetting(StrUtl::GetValue(cover, kPageSize.customSize));
        size = m_model.GetBookletCoverSizeFromBodySize({}, kSelectedJobs);
        StrUtl::SetOrAppend(out, {key, size});
    }
    if (size.empty()) return;

    const bool named = Has(GetOptionKeys(Key::QZBookCoverSize), size);
    StrUtl::SetValue(cover, {kPageSize.size, named ? size : String(kPageSize.customOption)});
    StrUtl::SetValue(cover, {kPageSize.customSize, named ? kNoCustomSize : size});
}
