// Custom sizes, document sizes and units.
#include "SessionParts.h"

using namespace session;

namespace
{
/// What the user typed last, or the size of a letter.
String OrFallback(const String& size)
{
    // Width and height are in points, 72 to the inch, so 612 by 792 is 8.5 by 11 inches.
    return size.empty() ? String(L"612 792") : size;
}

/// The size that a job brings under these keywords, if it is a custom one.
std::optional<String> FindCustomSize(const JPJob& job, const PageSizeForm& form)
{
    // A prefix test, so what follows "Custom" does not matter. Once it passes, the optional holds
    // a value even if the text found is empty, and value_or in the callers then does not reach its
    // fallback.
    if (!StrUtl::GetValue(job.m_szSettings, WithoutStar(form.size)).StartsWith(L"Custom"))
        return std::nullopt;
    return StrUtl::GetValue(job.m_szSettings, WithoutStar(form.customSize));
}

/// The custom option reads "8.50 x 11.00 Inches"; it keeps its name when `size` is no size.
void NameCustomOption(QZControlInfo& model, const PageSizeForm& form, const String& size)
{
    String name;
    if (model.GetControlOptionNameFromKey(Key::CustomPageSize, size, name, kSelectedJobs) >= 0)
        model.SetControlOptionName(form.size, form.customOption, name);
}
}  // namespace

// Sets one unit for both custom sizes: the server gets it under the key of the document size and
// under that of the page size, so that the two do not drift apart.
void JPUISession::SetDefaultUnit(const String& unit)
{
    m_model.SetDefaultUnit(unit);
    m_server.UpdateDefaultUnit(m_iDevIndex, {m_model.GetCustomDocumentSizeUnitKey(), unit});
    m_server.UpdateDefaultUnit(m_iDevIndex, {m_model.GetCustomPageSizeUnitKey(), unit});
}

void JPUISession::InitCustomSizes()
{
    const JobList& jobs = m_jobManager->GetJobs();
    if (HasControl(GetUiType().driver ? Key::QZPrintSize : Key::PageSize)) {
        Strings sizes;
        for (const auto& job : jobs)
            sizes.push_back(PrepareCustomPageSizeSetting(*job));
        // A single job brings its own size. With no job or with several there is no one size to
        // show, so the last typed size is used, or Letter.
        m_model.InitCustomPageSizeSetting(sizes.size() == 1 ? sizes.front()
                                                            : OrFallback(m_uiConfig->m_strCustomPageSize));
        m_jobManager->SetCustomPageSizeSettingArray(sizes);
    }

    if (GetUiType().embedded && HasControl(Key::PageSize)) {
        // The first job alone decides, and an empty list must not reach front().
        const std::optional<String> size =
            jobs.empty() ? std::nullopt : FindCustomSize(*jobs.front(), kPageSize);
        m_model.InitCustomDocumentSizeSetting(size.value_or(OrFallback(m_uiConfig->m_strCustomDocumentSize)));
    }
}

String JPUISession::PrepareCustomPageSizeSetting(const JPJob& job) const
{
    const int printSize = StrUtl::FindKey(job.m_szSettings, WithoutStar(Key::QZPrintSize), false);
    // A job without a print size follows its page size. In the driver this also holds when the
    // print size names the page size; the custom size is then read under the page size keywords.
    const bool followsPageSize =
        printSize < 0 ||
        (GetUiType().driver && SameNoCase(job.m_szSettings[printSize].value, kSameAsPageSize));
    return FindCustomSize(job, followsPageSize ? kPageSize : kPrintSize)
        .value_or(OrFallback(m_uiConfig->m_strCustomPageSize));
}

// Empty unless this is the driver or the application. In the driver a definite page size setting
// wins; otherwise the job manager's size is returned.
String JPUISession::GetJobDocumentSize(int job) const
{
    if (!GetUiType().driver && !GetUiType().application) return {};
    const String chosen = GetUiType().driver ? m_model.GetSetting(Key::PageSize) : String();
    return IsDefinite(chosen) ? chosen : m_jobManager->GetDocumentSize(job);
}

String JPUISession::GetCustomDocumentSizeSetting(int job) const
{
    return m_model.GetCustomDocumentSizeSetting(job);
}

String JPUISession::GetBookletCoverSizeFromBodySize() const
{
    return m_model.GetBookletCoverSizeFromBodySize(GetJobDocumentSize(kSelectedJobs), kSelectedJobs);
}

bool JPUISession::isCustomPrintSizePresent() const
{
    return m_model.isCustomPrintSizePresent();
}

bool JPUISession::IsPaperShortEdgeFeed(const String& size) const
{
    return m_model.IsPaperCatalogItemPaperShortEdgeFeed(size);
}

String JPUISession::GetPaperSizeSettingFromDimension(const wxString& keyword, long width, long height) const
{
    // Both lengths must match exactly, in points and in this order: 612 by 792 does not find an
    // option of 792 by 612. The first match is returned, or an empty string if there is none.
    for (const String& option : GetOptionKeys(keyword)) {
        long optionWidth = 0;
        long optionHeight = 0;
        if (m_model.GetPaperSizeDimension(option, optionWidth, optionHeight, kPoint) == kOk &&
            optionWidth == width && optionHeight == height)
            return option;
    }
    return {};
}

// Does nothing without a page size in `settings`. With `check` false the size is written without
// asking the model whether the jobs can take it.
void JPUISession::SetCustomDocumentSizeOption(KeyValues& settings, bool check)
{
    const int size = StrUtl::FindKey(settings, Key::PageSize, false);
    if (size < 0) return;
    SetConstraintsForSession(Key::PageSize, false);
    if (!check || m_model.JobsControlValueCanBeSet(settings[size]))
        m_model.SetCustomDocumentSizeOption(settings);
}

void JPUISession::LocalizeCustomPageSizeOption()
{
    const PageSizeForm& form = GetUiType().driver ? kPrintSize : kPageSize;
    if (!HasControl(form.size)) return;
    NameCustomOption(m_model, form, m_model.GetCustomPageSizeSetting(kSelectedJobs));
    if (!GetUiType().driver) return;

    // A document of a custom size has come with its lengths as the option's name.
    String documentSize;
    m_model.GetControlOptionName(kPageSize.size, kPageSize.customOption, documentSize);
    NameCustomOption(m_model, kPageSize, documentSize);
}

void JPUISession::LocalizeCustomDocumentSizeOption()
{
    if (!HasControl(Key::PageSize)) return;
    const String size = GetCustomDocumentSizeSetting(kSelectedJobs);
    NameCustomOption(m_model, kPageSize, size);
    m_model.SetCustomDocumentSizeSetting(size);
}

void JPUISession::CreateOrRemoveConstraintsFromSameAsPageSize(bool remove)
{
    if (!GetUiType().driver) return;
    const String size = m_model.GetSetting(Key::PageSize);
    // Clears the constraints first, so that those for the present page size are not added on top
    // of earlier ones. With `remove` it stops after clearing.
    m_model.RemoveConstraintsFromSameAsPageSize(size);
    if (!remove) m_model.CreateSameAsPageSizeConstraints(size);
}
