// The entry of the paper catalog and the medium that it stands for, and the size that is printed on.
#include "RuleTables.h"
#include "SheetPaper.h"
#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"

using namespace rules;

namespace
{
bool IsOfEntry(const Values& values, const String& key)
{
    return values.Model().IsPaperCatalogMediaKey(key, values[Key::QZPCMID]);
}

/// An entry that may stand although the job's medium differs from it.
bool AllowsOwnMedium(const Values& values, const String& key)
{
    // Without families the size name means nothing, and stays at this default.
    return values.session.GetServer().m_bAllowCustomSizeWithPC ||
           (values.Model().IsPCFamilySupported() && values[Key::QZSizeName] == kCustomSizeName) ||
           (IsUnknownSetting(values[Key::QZPCMID]) && values.session.IsUnknownSettingAllowed(key));
}

/// Whoever changes a property of the medium no longer prints on the catalog's entry.
KeyValues DropEntry(const Values& values, const String& key)
{
    if (AllowsOwnMedium(values, key)) return {};
    return {{Key::QZPCMID, kNoMedium}};
}

/// A size name is that of a family's member.
KeyValues DropSizeName(const Values& values, const String& key)
{
    if (!values.Model().IsPCFamilySupported() || values[key] != kNoMedium) return {};
    return {KeyValue(Key::QZSizeName)};
}

/// Another rule has replaced the pages, such as for the binder, or somebody has chosen their size and no
/// medium with it. That of a family comes in several sizes.
KeyValues ResizeMedium(const Values& values, const String& key)
{
    const String family = values[Key::QZPCMID];
    if (!values.Model().IsPCFamilySupported() || !IsMedium(family)) return {};
    const bool isChosen = Has(*values.given, key);
    const bool comesWithMedium = Has(*values.given, Key::QZPCMID) || Has(*values.given, Key::QZSizeName);
    const bool isSettled = values[Key::QZSizeName] == kCustomSizeName || (isChosen && comesWithMedium);
    // A driver's window leaves the size open beside a medium, which follows it.
    if (isSettled && !(isChosen && values.Type().driver)) return {};
    const SheetPaper pages(values.session, {}, values.job);
    const String found = pages.FindSizeName(family);
    if (isChosen && found.empty() && AllowsOwnMedium(values, key))
        return {{Key::QZSizeName, kCustomSizeName}};
    return {found.empty() ? KeyValue(Key::QZPCMID, kNoMedium) : KeyValue(Key::QZSizeName, found)};
}

/// Where the window shows only the page size, the job prints on that, whatever a driver or a ticket has
/// ordered before.
KeyValues PrintOnPageSize(const Values& values, const String&)
{
    if (values.Type().driver || !values.Exists(kPrintSize.size)) return {};
    return {{kPrintSize.size, kSameAsPageSize}, {kPrintSize.customSize, kNoCustomSize}};
}

void RenewSizes(JPUISession& session)
{
    session.UpdateSizeNameUIOptions();
    session.EnableDisablePCRelatedControls();
}
}  // namespace

Topic rules::PaperCatalog()
{
    Topic topic;
    topic.consequences = {
        {{}, DropEntry, IsOfEntry},
        {{Key::QZPCMID}, DropSizeName},
        {{kPageSize.size, kPrintSize.size}, ResizeMedium},
        {{kPageSize.size}, PrintOnPageSize},
    };
    topic.renewals = {{{Key::QZPCMID, Key::QZSizeName}, RenewSizes, true}};
    return topic;
}
