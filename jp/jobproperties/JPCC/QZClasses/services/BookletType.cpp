/*
 * Turns an option of the booklet setting into a kind and an edge, and finds the printer's option
 * for such a type. The tables `kKinds` and `kEdges` supply the names to show and the order of the
 * lists, and `kKinds` also the text to search for. The parsing is done in `BookletType::Find`, on
 * which the questions about jobs and the collected offers build. The kind also decides which other
 * booklet keywords have no meaning for a job.
 */
#include "BookletType.h"

#include "jp/core/Lists.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"

namespace
{
constexpr struct {
    BookletKind kind;
    const wchar_t* key;
    const wchar_t* name;
} kKinds[] = {
    {BookletKind::Saddle, L"TwoUp", Localizable(L"Saddle")},
    {BookletKind::NestedSaddle, L"NestSaddle", Localizable(L"Nested Saddle")},
    {BookletKind::Perfect, L"Perfect", Localizable(L"Perfect")},
    {BookletKind::WrapCover, L"WrapCoverBook", Localizable(L"1-up Perfect")},
};

constexpr struct {
    BindingEdge edge;
    const wchar_t* name;
} kEdges[] = {
    {BindingEdge::Left, Localizable(L"Left Binding")},
    {BindingEdge::Top, Localizable(L"Top Binding")},
    {BindingEdge::Right, Localizable(L"Right Binding")},
};

/// Some kinds write the edge out, others end in its first letter; the left one can be missing.
BindingEdge FindEdge(const String& option)
{
    // "TwoUpRight" is settled here by the whole word, "NestSaddleR" below by its last letter, and
    // "NestSaddle" falls through to the left edge.
    if (option.Contains(L"Top")) return BindingEdge::Top;
    if (option.Contains(L"Right")) return BindingEdge::Right;
    if (option.EndsWith(L"T")) return BindingEdge::Top;
    return option.EndsWith(L"R") ? BindingEdge::Right : BindingEdge::Left;
}
}  // namespace

std::optional<BookletType> BookletType::Find(const String& option)
{
    // The first row whose key occurs in the option wins, so the order of `kKinds` matters as soon
    // as an option contains two of the keys.
    for (const auto& row : kKinds)
        if (option.Contains(row.key)) return BookletType{row.kind, FindEdge(option)};
    return std::nullopt;
}

bool IsBookletOfKind(const String& option, BookletKind kind)
{
    const std::optional<BookletType> type = BookletType::Find(option);
    return type && type->kind == kind;
}

// With "TwoUpLeft" in one selected job and "TwoUpRight" in another, the common setting is unknown,
// but asking job by job gives `Saddle` twice, and that is returned.
std::optional<BookletKind> GetBookletKind(const QZControlInfo& model, int job)
{
    std::vector<int> jobs = {job};
    // Jobs that are bound at different edges share no option.
    if (job == kSelectedJobs && IsUnknownSetting(model.GetSetting(Key::QZRIPBooklet)))
        model.GetJobSelected(jobs);
    std::optional<BookletKind> shared;
    for (const int one : jobs) {
        const auto type = BookletType::Find(model.GetSetting(Key::QZRIPBooklet, one));
        if (!type || (shared && *shared != type->kind)) return std::nullopt;
        shared = type->kind;
    }
    return shared;
}

// The test is for `WrapCover` alone: an option of the kind `Perfect`, like one that is no booklet,
// gets the first list, with the cover and spine keywords.
Strings GetUnusedBookletKeys(const QZControlInfo& model, const String& type)
{
    // Perfect binding wraps a cover around the pages; all other types fold nested sheets.
    if (!IsWrapCoverBook(type))
        return {Key::QZBookCoverSize,        Key::QZBookAutoSpine,   model.GetBookSpineKey(),
                Key::QZBookSpineContentType, Key::QZBookScaling,     Key::QZBookBodyShiftH,
                Key::QZBookBodyShiftV,       Key::QZBookCoverShiftH, Key::QZBookCoverShiftV};
    Strings ofOtherTypes = {model.GetBookSubsetKey(), Key::QZBookletCreep};
    // The margin counts as unused only where the model has a control for the horizontal shift of
    // the body; without that control it stays in use.
    if (model.FindQZControlFromKeyword(Key::QZBookBodyShiftH))
        ofOtherTypes.push_back(model.GetBookMarginKey());
    return ofOtherTypes;
}

KeyValues GetSettingsEndedByBooklet(const QZControlInfo& model, int job)
{
    const String type = model.GetSetting(Key::QZRIPBooklet, job);
    if (model.m_iBMVersion < kBookletMaker4 || type.empty() || type == kFalse) return {};
    KeyValues ended;
    for (const String& keyword : GetUnusedBookletKeys(model, type)) {
        KeyValue standard(keyword);
        // A keyword without a default in this model is left out, so the lists above may name
        // controls that it lacks.
        if (model.GetControlPPDDefault(keyword, standard.value) != kOk) continue;
        model.ConvertSettingToUI(keyword, standard.value);
        ended.push_back(standard);
    }
    return ended;
}

// ---------------------------------------------------------------------- Names

String GetName(BookletKind kind)
{
    // The table holds the untranslated text, and the translation is looked up at each call.
    for (const auto& row : kKinds)
        if (row.kind == kind) return UILanguageManager::Localize1(row.name);
    return {};
}

String GetName(BindingEdge edge)
{
    for (const auto& row : kEdges)
        if (row.edge == edge) return UILanguageManager::Localize1(row.name);
    return {};
}

String GetName(const BookletType& type)
{
    return GetName(type.kind) + L", " + GetName(type.edge);
}

// ---------------------------------------------------------------------- Offers

OfferedBooklets::OfferedBooklets(const QZControlInfo& model)
{
    Strings options;
    model.GetControlOptionKeys(Key::QZRIPBooklet, options);
    // When two options parse to the same type, the first one in the model's order is kept and
    // later ones are ignored.
    for (const String& option : options)
        if (const auto type = BookletType::Find(option); type && !Offers(*type))
            m_offers.push_back({*type, option});
}

bool OfferedBooklets::Offers(BookletKind kind) const
{
    return AnyOf(m_offers, [kind](const Offer& offer) { return offer.type.kind == kind; });
}

std::vector<BookletKind> OfferedBooklets::GetKinds() const
{
    std::vector<BookletKind> kinds;
    // Going through the table instead of the offers gives its order, whatever the order of the
    // printer's options, and names a kind once even if it has several edges.
    for (const auto& row : kKinds)
        if (Offers(row.kind)) kinds.push_back(row.kind);
    return kinds;
}

std::vector<BindingEdge> OfferedBooklets::GetEdges(BookletKind kind) const
{
    std::vector<BindingEdge> edges;
    for (const auto& row : kEdges)
        if (Offers({kind, row.edge})) edges.push_back(row.edge);
    return edges;
}

String OfferedBooklets::GetOption(const BookletType& type) const
{
    // A stored option contains the key of its kind and so cannot be empty, which is why an empty
    // result can stand for "not offered".
    for (const Offer& offer : m_offers)
        if (offer.type == type) return offer.option;
    return {};
}

String OfferedBooklets::GetNearestOption(const BookletType& type) const
{
    // If a kind is offered at the top and right, a request for the left edge gets the top one,
    // which comes first in `kEdges`. The result is empty only if the kind is not offered at all.
    if (const String option = GetOption(type); !option.empty()) return option;
    const std::vector<BindingEdge> edges = GetEdges(type.kind);
    return edges.empty() ? String() : GetOption({type.kind, edges.front()});
}
