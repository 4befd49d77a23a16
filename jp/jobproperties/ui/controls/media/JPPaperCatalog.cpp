/*
 * Builds a row for each catalog entry and afterwards marks rows instead of removing them, so that
 * row indexes stay valid. The constructor joins the session's cells with key, tray state and
 * conflicts, and NameTrays then replaces tray numbers by names. SetFilters decides `filtered`
 * afresh, whereas KeepRows, which SetMixedMedia uses, only takes further rows away; the size
 * filter must therefore come before that of a drop-down. SetTabMediaFilter is a preset of
 * SetMixedMedia.
 */
#include "JPPaperCatalog.h"

#include "CatalogMedium.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/ConstraintsSuspended.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <unordered_map>

#include <wx/arrstr.h>

namespace
{
/// What the model calls a tray that the printer lacks.
constexpr wchar_t kUnknownTray[] = L"-2";

/// "1,3" reads "Tray 1, Tray 3".
String TrayNames(const QZControlInfo& model, const String& numbers)
{
    String names;
    // The 0 switches off wxSplit's escape character. Trays without a usable name are skipped, so
    // "1,3" reads "Tray 1" if the printer lacks tray 3, and the result is empty if it lacks both.
    for (const wxString& number : wxSplit(numbers, ',', 0)) {
        wxString name;
        model.GetTrayDisplayNameForPC(LeadingInt(number), name);
        if (name.empty() || name == kUnknownTray) continue;
        if (!names.empty()) names += L", ";
        names += name;
    }
    return names;
}

/// The paper of the job; a custom size stands there by its lengths.
struct JobPaper {
    explicit JobPaper(const JPUISession& session) : setting(session.GetModel().GetPaperSizeKey())
    {
        const QZControlInfo& model = session.GetModel();
        model.GetControlCurrentSetting(setting.key, setting.value);
        const bool followsDocument = session.GetUiType().driver && setting.value == kSameAsPageSize;
        // Replaces only the value: the key stays that of the paper size, under which the families
        // are searched later.
        if (followsDocument) model.GetControlCurrentSetting(Key::PageSize, setting.value);
        // Asked only now, because the page size just taken over may itself be a custom one.
        custom = model.IsCustomPageSizeSetting(setting);
        if (!custom) return;
        setting.value = followsDocument ? session.GetCustomDocumentSizeSetting(kSelectedJobs)
                                        : model.GetCustomPageSizeSetting(kSelectedJobs);
    }

    KeyValue setting;
    bool custom = false;
};
}  // namespace

JPPaperCatalog::JPPaperCatalog(const JPUISession& session, bool noConstraints) : m_session(&session)
{
    const QZControlInfo& model = session.GetModel();
    const bool families = model.IsPCFamilySupported();
    std::vector<Strings> cells;
    session.GetUIPaperCatalogInfo(m_headers, cells);

    QZControlInfo& printer = noConstraints ? session.GetModel() : session.GetPrinterOfSelection();
    // Has to live through the loop below. Otherwise the job's present media settings could make a
    // medium count as constrained although choosing it would replace them.
    const ConstraintsSuspended replaced(printer, CatalogMedium::GetKeywords(session));
    m_rows.resize(cells.size());
    for (int i = 0; i < static_cast<int>(cells.size()); ++i) {
        Row& row = m_rows[i];
        row.key = families ? model.GetPaperCatalogFamilyItemKey(i) : model.GetPaperCatalogItemKey(i);
        row.cells = std::move(cells[i]);
        // Gives short rows empty cells, so that an index into m_headers is valid in every row.
        row.cells.resize(m_headers.size());
        row.inTray = families ? model.IsPaperCatalogFamilyItemInTray(row.key)
                              : model.IsPaperCatalogItemInTray(row.key);
        row.constrained = !noConstraints && IsConstrained(printer, row.key);
    }
    // Needs the finished cells, and `inTray` as the model reported it.
    NameTrays();
}

void JPPaperCatalog::NameTrays()
{
    const int column = StrUtl::FindKey(m_headers, kTrayHeader, false);
    if (column < 0) return;
    for (Row& row : m_rows) {
        String& cell = row.cells[column];
        // Must be taken before the cell is rewritten, since TrayNames may leave it empty for a
        // tray the printer cannot name.
        row.hasTrays = !cell.empty();
        // The server's document marks only whole families as loaded.
        row.inTray = row.inTray || row.hasTrays;
        if (row.hasTrays) cell = TrayNames(m_session->GetModel(), cell);
    }
}

bool JPPaperCatalog::IsConstrained(const QZControlInfo& printer, const String& key) const
{
    // The first option stands for no entry.
    if (!printer.IsPCFamilySupported())
        return printer.IsPaperCatalogItemConstrained(printer.GetPaperCatalogItemIndex(key) + 1);

    // In a catalog with families an empty key counts as constrained. The member is tested first,
    // and its family's option only if the member is free.
    bool constrained = key.empty() || printer.IsPCFamilyItemConstrained(key);
    if (!constrained)
        printer.IsControlOptionConstrained({Key::QZPCMID, CatalogMedium(*m_session, key).GetOption()},
                                           constrained);
    return constrained;
}

void JPPaperCatalog::SetFilters(const VYXRANGE& width, const VYXRANGE& height, bool checkFeedDirection)
{
    // One inverted range, such as a width of 5 to 3, switches off the whole filter and so offers
    // every row again. Rows with an empty key are offered in any case.
    const bool usable = width.minimum <= width.maximum && height.minimum <= height.maximum;
    for (Row& row : m_rows)
        row.filtered = usable && !row.key.empty() &&
                       !CatalogMedium(*m_session, row.key).IsInRanges(width, height, checkFeedDirection);
}

void JPPaperCatalog::KeepRows(const std::function<bool(int row)>& keep)
{
    // `keep` is not called for a row that is already filtered, so its side effects, such as those
    // in SetMixedMedia, do not reach that row.
    for (int row = 0; row < static_cast<int>(m_rows.size()); ++row)
        m_rows[row].filtered = m_rows[row].filtered || !keep(row);
}

void JPPaperCatalog::SetMixedMedia(const std::vector<Offer>& offers, const Match& match)
{
    const QZControlInfo& model = m_session->GetModel();
    std::unordered_map<String, bool> enabled;
    // If two entries have the same text, emplace keeps the first, and that one decides whether the
    // row is constrained.
    for (const Offer& offer : offers)
        enabled.emplace(offer.text, offer.enabled);

    // Also changes the row: an entry that is found overwrites `constrained`, so a disabled one
    // leaves the row offered but constrained. Without an entry the flag stays and the row is
    // dropped.
    const auto isOffered = [&](Row& row, const KeyValue& option) {
        String text = match.byKey ? option.value : String();
        if (!match.byKey) model.GetControlOptionNameFromKey(option.key, option.value, text, kSelectedJobs);
        const auto found = enabled.find(text);
        if (found != enabled.end()) row.constrained = !found->second;
        return found != enabled.end();
    };

    // The drop-down names whole families, of which only the job's size will do.
    const JobPaper paper(*m_session);
    // Several rows can share one family option, so the row's own key is passed along with the
    // job's paper. Without families the size is not tested.
    const auto byCatalogId = [&](Row& row) {
        const String option = CatalogMedium(*m_session, row.key).GetOption();
        const bool fits =
            !model.IsPCFamilySupported() || m_session->PaperCatalogFamilyItemHasSetting(
                                                option, paper.setting, paper.custom, {}, {}, false, row.key);
        return fits && isOffered(row, {Key::QZPCMID, option});
    };
    const auto byPageSize = [&](Row& row) {
        // The model's form has the size under the same keyword for every kind of host.
        KeyValues settings;
        model.GetPPDValuesForPCMId(row.key, settings);
        if (match.tabOnly && !StrUtl::GetValue(settings, Key::QZMediaType).Contains(L"Tab")) return false;
        const KeyValue size(Key::PageSize, StrUtl::GetValue(settings, Key::PageSize));
        // A custom size that is kept this way is not looked up, so it needs no entry and retains
        // the `constrained` of the constructor.
        return (match.keepCustomSizes && model.IsCustomPageSizeSetting(size)) || isOffered(row, size);
    };

    KeepRows([&](int row) { return match.byCatalogId ? byCatalogId(m_rows[row]) : byPageSize(m_rows[row]); });
    // From here on CatalogTable::CanChoose accepts constrained rows too.
    m_bOffersConstrained = true;
}

void JPPaperCatalog::SetTabMediaFilter(const std::vector<Offer>& pageSizes, bool tabOnly,
                                       bool keepCustomSizes)
{
    // byCatalogId and byKey stay false, so the offers are compared by the display names of page
    // sizes.
    Match match;
    match.tabOnly = tabOnly;
    match.keepCustomSizes = keepCustomSizes;
    SetMixedMedia(pageSizes, match);
}
