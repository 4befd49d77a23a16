// The banner page: where it comes from, and the medium that some of its templates take.
#include "RuleTables.h"
#include "jp/core/StrUtl.h"

using namespace rules;

namespace
{
constexpr wchar_t kDocument[] = L"Document";

const Strings kBannerKeys = {Key::QZBannerSource, Key::QZBannerTemplates, Key::QZBannerPageCount,
                             Key::QZCoverPagePaperCatalog, Key::QZPrintCover};
const Strings kMediumSwitches = {Key::QZBannerTemplates, Key::QZBannerSource, Key::QZPrintCover};

bool IsFromDocument(const Values& values)
{
    return values.Shows(Key::QZBannerSource) && values.Is(Key::QZBannerSource, kDocument);
}

bool IsFromTemplate(const Values& values)
{
    return values.Shows(Key::QZBannerSource) && values.Is(Key::QZBannerSource, L"Templates");
}

/// Of the templates only the standard one is printed on a medium of the user's choice.
bool HasNoMedium(const Values& values)
{
    if (!values.Shows(Key::QZBannerPage) || IsFromDocument(values)) return false;
    return !IsFromTemplate(values) || !values.Is(Key::QZBannerTemplates, L"Default") ||
           !values.Shows(Key::QZPrintCover) || values.Is(Key::QZPrintCover, kFalse);
}

/// Pages of the document have one place.
const KeyValue kPlaceOfPages(Key::QZPrintCover, L"AfterJob");

KeyValues FollowSource(const Values& values, const String& key)
{
    if (values.Is(Key::QZBannerPage, kFalse) || !values.Is(key, kDocument)) return {};
    return {kPlaceOfPages};
}

/// A hot folder leaves the whole banner page to the document, or none of it.
KeyValues FollowSwitch(const Values& values, const String& key)
{
    if (!values.Type().preservesDocumentSettings && values.IsOff(key)) return values.Defaults(kBannerKeys);

    KeyValues settings;
    for (const String& dependant : kBannerKeys) {
        if (IsUnknownSetting(values[key]))
            settings.emplace_back(dependant, GetUnknownSetting());
        else if (IsUnknownSetting(values[dependant]))
            settings.push_back(values.Default(dependant));
    }
    KeyValues source = {{Key::QZBannerSource, values[Key::QZBannerSource]}};
    StrUtl::SetValues(settings, source);
    if (values.IsOn(key) && source.front().value == kDocument) StrUtl::SetOrAppend(settings, kPlaceOfPages);
    return settings;
}
}  // namespace

Topic rules::BannerPage()
{
    Topic topic;
    topic.dependences = {
        {{Key::QZBannerPage}, nullptr, kBannerKeys},
        {{Key::QZBannerSource}, IsFromDocument, {Key::QZBannerTemplates, Key::QZPrintCover}},
        {{Key::QZBannerSource}, IsFromTemplate, {Key::QZBannerPageCount}},
        {kMediumSwitches, HasNoMedium, {Key::QZCoverPagePaperCatalog}},
    };
    topic.consequences = {
        {{Key::QZBannerPage}, FollowSwitch},
        {{Key::QZBannerSource}, FollowSource},
    };
    return topic;
}
