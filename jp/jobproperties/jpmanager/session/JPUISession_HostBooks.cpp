// Settings for hosts that build a perfect-bound book without the window.
#include "SessionParts.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/JobFormItems.h"
#include "jp/jobproperties/finishing/BookSettings.h"
#include "jp/jobproperties/finishing/PBFinisher.h"
#include "jp/jobproperties/jpmanager/rules/BorrowedModel.h"
#include "jp/jobproperties/jpmanager/rules/JobSnapshot.h"

#include <cmath>
#include <optional>

using namespace session;

namespace
{
// The measures that SetTrims reads from the host's settings and hands to the binder. A field that
// isn't listed here can reach the result only as a change that the binder reports.
constexpr BookField kEnteredFields[] = {BookField::FinishWidth, BookField::FinishHeight, BookField::FaceTrim,
                                        BookField::HeadTrim, BookField::FootTrim};

/// Feeds the perfect binder's rules step by step, and collects as settings what they make of it.
class BookTrimmer
{
public:
    // Session, model and settings are held by reference and have to outlive the trimmer. Run
    // returns a copy of the collected settings, so its result may outlive it.
    BookTrimmer(const JPUISession& session, const FinisherLimits& limits, const KeyValues& settings)
        : m_session(session), m_model(session.GetModel()), m_binder(limits), m_settings(settings)
    {
    }

    /// Nothing when the binder refuses a paper that the host has chosen.
    std::optional<KeyValues> Run(TrimEntry entry)
    {
        // Entry by value turns the shift on whatever the host's setting says; the other entry
        // types follow the setting.
        m_binder.setTrimShiftOnOff(entry == TrimEntry::ByValue || IsOn(Key::QZBookTrimShift));
        m_binder.setFaceTrimOnOff(IsOn(Key::QZBookFaceTrimOnly));
        // This first pass fills the gaps with defaults, so that the binder has all five measures
        // before it sees any paper or entry type.
        SetTrims(true);

        // Papers that allow every kind of trim, until the real ones come.
        BookChanges ignored;
        // These sizes are in points, as in SetPaper: 612 by 792 is 8.5 by 11 inches, and 792 by
        // 1224 is 11 by 17. What the binder changes because of them goes to a list that isn't
        // collected.
        m_binder.resetPaperSize(PaperKind::Body, {kPageSize.customOption, 612, 792, false}, ignored);
        m_binder.resetPaperSize(PaperKind::Cover, {kPageSize.customOption, 792, 1224, true}, ignored);
        Collect(m_binder.switchEntryType(entry));

        String body = StrUtl::GetValue(m_settings, Key::PageSize);
        // The name of the custom option carries no measures, so the custom size itself stands in
        // for it when SetPaper asks for the dimensions.
        if (body == kPageSize.customOption) body = StrUtl::GetValue(m_settings, kPageSize.customSize);
        const String cover = StrUtl::GetValue(m_settings, Key::QZBookCoverSize);
        // The body goes first, and its refusal ends the run before the cover is tried. A size that
        // the host left out counts as accepted.
        if (!SetPaper(PaperKind::Body, body) || !SetPaper(PaperKind::Cover, cover)) return std::nullopt;
        // The host's own trims are entered again now that the real papers are set, this time
        // without defaults. What this pass reports is collected last and replaces earlier values
        // of the same keywords.
        SetTrims(false);

        // What the host has chosen stays.
        EraseIf(m_result, [&](const KeyValue& setting) {
            // Each paper is judged by itself: if the host chose a body but no cover, the page size
            // entries go and the cover size that the binder worked out stays.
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
        PBFinisher::Values values;
        for (const BookField field : kEnteredFields) {
            const String keyword = GetControlKeyFromFieldID(field);
            String text = StrUtl::GetValue(m_settings, keyword);
            // Without defaults, a measure that the host left out isn't entered at all, and the
            // binder keeps what it has.
            if (text.empty() && !withDefaults) continue;
            if (text.empty()) m_model.GetControlPPDDefault(keyword, text);
            StrFmt::GetNumber(text, values.emplace_back(field, 0).second);
        }
        // All measures go in with one call, so the binder judges them together and not in
        // half-entered states.
        Collect(m_binder.setData(values));
    }

    bool SetPaper(PaperKind kind, const String& size)
    {
        if (size.empty()) return true;
        long width = 0, height = 0;
        m_model.GetPaperSizeDimension(size, width, height, kPoint);
        BookChanges changes;
        // The model gives hundredths of a point and the binder takes points: 61200 becomes 612.0.
        const PaperFault fault = m_binder.resetPaperSize(
            kind, {size, width / 100.0, height / 100.0, m_session.IsPaperShortEdgeFeed(size)}, changes);
        // Changes are collected even when the paper is refused. That does no harm, as Run then
        // returns nothing.
        Collect(changes);
        return fault == PaperFault::None;
    }

    void Collect(const BookChanges& changes)
    {
        // A paper takes two entries. With a body width of 612, then 792, then a face trim of 9,
        // the first round handles entries 0 and 1 together and the loop goes on at 2, where the
        // trim is stored on its own. A width without an entry behind it makes at() throw.
        for (size_t i = 0; i < changes.size(); ++i) {
            const BookChange& change = changes[i];
            // The height of a paper follows its width.
            if (change.field == BookField::BodyWidth || change.field == BookField::CoverWidth)
                CollectPaper(change, changes.at(++i).value);
            else
                StrUtl::SetOrAppend(m_result,
                                    {GetControlKeyFromFieldID(change.field),
                                     StrFmt::GetConvertValue(wxString::Format(L"%.6f", change.value))});
        }
    }

    void CollectPaper(const BookChange& width, double height)
    {
        const bool body = width.field == BookField::BodyWidth;
        const String keyword = body ? m_model.GetPaperSizeKey() : String(Key::QZBookCoverSize);
        // Rounded to whole points before scaling: 612.4 becomes 612 and then 61200, so small
        // remainders of the calculation don't keep a size from matching a named one.
        const VYXRANGE size(std::lround(width.value) * 100, std::lround(height) * 100);
        const String named = m_session.GetPaperSizeSettingFromDimension(keyword, size.minimum, size.maximum);
        StrUtl::SetOrAppend(m_result, {keyword, named.empty() ? String(kPageSize.customOption) : named});
        // Only the body has a custom size to write. For a named size it is set to kNoCustomSize,
        // so that no earlier measure remains beside the name.
        if (body)
            StrUtl::SetOrAppend(m_result,
                                {kPageSize.customSize,
                                 named.empty() ? StrFmt::GetConvertValue(size.GetRange()) : kNoCustomSize});
    }

    const JPUISession& m_session;
    const QZControlInfo& m_model;
    PBFinisher m_binder;
    const KeyValues& m_settings;
    KeyValues m_result;
};
}  // namespace

// Nothing is written to the caller's list until the binder has accepted the papers. Without
// finisher limits, or after a refusal, it stays as it was.
bool JPUISession::AddBookTrimValues(const wxString& trimType, const KeyValues& settings, KeyValues& out)
{
    const std::optional<FinisherLimits> limits = ReadFinisherLimits(m_model);
    if (!limits) return false;
    const std::optional<KeyValues> trims = BookTrimmer(*this, *limits, settings).Run(GetTrim(trimType));
    if (!trims) return false;
    for (const KeyValue& setting : *trims)
        StrUtl::SetOrAppend(out, {WithoutStar(setting.key), setting.value});
    return true;
}

bool JPUISession::AddPaperCatalogSettings(const wxString& item, bool byName, KeyValues& out)
{
    String id = item;
    // Besides filling the output, this turns a name into the id that the rest of the method works
    // with. When the item is an id already, it is used directly.
    const auto find = [&] {
        if (byName && m_model.GetControlOptionKeyFromName(Key::QZPCMID, item, id, kSelectedJobs, 0) < 0)
            return false;
        return GetPaperCatalogItemPPDvalues(id, out) == kOk;
    };
    // One retry only: the session fetches new data from the server and looks again before giving
    // up.
    if (!find()) {
        // The medium may be newer than the session.
        m_server.CheckNewData(&m_model);
        if (!find()) return false;
    }

    // Both start with a usable value, the medium's own id and kNoMedium, in case the model has
    // nothing to put in their place.
    String family = id;
    m_model.GetPCFMIdFromPCMId(id, family);
    wxString name = kNoMedium;
    m_model.GetPaperCatalogName(family, name);
    out.insert(out.begin(), {KeyValue(Key::QZPCMID, id), KeyValue(Key::QZPCName, name)});
    // The custom size comes from the values that the catalog lookup has just added. The key is
    // written in any case, so a medium without a size clears it explicitly.
    const String size = StrFmt::GetConvertValue(StrUtl::GetValue(out, kPageSize.customSize));
    StrUtl::SetOrAppend(out, {kPageSize.customSize, size.empty() ? String(kNoCustomSize) : size});
    return true;
}

bool JPUISession::AddCoverMixedMediaSetting(const KeyValues& settings, bool back, KeyValues& out)
{
    const QZMixedMediaInfo* mixedMedia = m_model.GetMixedMediaInfo();
    if (!mixedMedia) return false;

    KeyValues cover = settings;
    // A back cover for which no separate cover size is set is as large as the pages, so no size
    // has to be derived for it. A front cover in the same case does need one. With a catalog
    // medium neither does.
    const bool isAsLarge = back && IsOneOf(GetAttribute(out, Key::QZBookCoverSize), {L"", kSameAsPageSize});
    if (!isAsLarge && !HasKey(cover, Key::QZPCMID)) SetCoverSizeForBody(cover, out);

    KeyValues properties;
    mixedMedia->m_settings->GetInitSettings(MM_IMPOSED_COVER, properties);
    const int medium = StrUtl::FindKey(properties, Key::QZPCMID, false);
    // Gives the medium's name a place directly behind the medium before the cover's values are put
    // over the initial properties.
    if (medium >= 0 && HasKey(cover, Key::QZPCName) && !HasKey(properties, Key::QZPCName))
        properties.emplace(properties.begin() + medium + 1, Key::QZPCName, kNoMedium);
    StrUtl::SetValues(cover, properties);
    // The tray is taken from the server's defaults for this device, after the cover's values, so
    // one given by the host doesn't count here.
    StrUtl::SetValue(properties,
                     {Key::QZBookCoverTray,
                      StrUtl::GetValue(m_server.GetServerDefaults(m_iDevIndex), Key::QZBookCoverTray)});

    // Values that merely say "as the document" are left out, so the entry holds only what makes
    // the cover different.
    EraseIf(properties,
            [](const KeyValue& property) { return QZMMSetting::IsDocumentDefaultSetting(property.value); });

    int entry = -1;
    for (const auto& [number, other] : JobForm::TakeEntries(out))
        if (!QZMixedMediaSettings::IsCoverSetting(other.props)) JobForm::AppendEntry(++entry, other, out);
    out.emplace_back(QZMixedMediaInfo::GetRangeKey(entry), back ? L"1" : L"-1");
    JobForm::AppendProperties(entry, properties, out);
    return true;
}

// Works on both lists: a size that has to be worked out is stored in the job's settings, and the
// cover's own page size is then set to match. A cover size that the job already names is used
// without measuring.
void JPUISession::SetCoverSizeForBody(KeyValues& cover, KeyValues& out)
{
    const String key = WithoutStar(Key::QZBookCoverSize);
    String size = StrUtl::GetValue(out, key);
    if (IsOneOf(size, {L"", kSameAsPageSize}) && HasKey(cover, Key::PageSize)) {
        const String body = StrUtl::GetValue(cover, Key::PageSize);
        // The model can derive a cover size only from a body that it has set, so the body is set
        // for a moment and the former state is brought back afterwards. The inner block limits the
        // suspended checks to the measuring and ends before the restore.
        const JobSnapshot asTheyWere(m_model);
        {
            const ChecksSuspended onlyMeasured(m_model);
            m_model.SetControlSetting(Key::PageSize, body);
            if (m_model.IsCustomPageSizeOptionKey(body))
                m_model.SetCustomPageSizeSetting(StrUtl::GetValue(cover, kPageSize.customSize));
            size = StrFmt::GetConvertValue(m_model.GetBookletCoverSizeFromBodySize({}, kSelectedJobs));
        }
        asTheyWere.Restore();
        StrUtl::SetOrAppend(out, {key, size});
    }
    // With no size known, the cover keeps the page size it came with.
    if (size.empty()) return;

    // A size that is among the options is entered by its name with no custom size; any other
    // becomes the custom option together with its measures. Setting both keys each time keeps them
    // from contradicting each other.
    const bool named = Has(GetOptionKeys(Key::QZBookCoverSize), size);
    StrUtl::SetOrAppend(cover, {kPageSize.size, named ? size : String(kPageSize.customOption)});
    StrUtl::SetOrAppend(cover, {kPageSize.customSize, named ? kNoCustomSize : size});
}
