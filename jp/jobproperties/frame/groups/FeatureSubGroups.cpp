/*
 * Finds the class for a sub-group in a table and builds its area under a header. A row gives the
 * name, a condition on the session, where the keywords come from, the maker and the lock of the
 * header. Mixed media is dealt with before the table, since its panel works on an editor and not
 * on a list of keywords. The result tells whether the sub-group was dealt with here, not whether
 * something was added: one whose keywords are all hidden still gives true, and so is not built
 * again as an ordinary one.
 */
#include "FeatureSubGroups.h"

#include "jp/core/Lists.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZGroupControl.h"
#include "jp/jobproperties/frame/panels/stamping/JPStampingPanel.h"
#include "jp/jobproperties/frame/subgroups/EnhanceImageRangeUI.h"
#include "jp/jobproperties/frame/subgroups/FinishingSubGroups.h"
#include "jp/jobproperties/frame/subgroups/JPClearCoatControls.h"
#include "jp/jobproperties/frame/subgroups/JPUIAccountingPopup.h"
#include "jp/jobproperties/frame/subgroups/JPUIBooklet.h"
#include "jp/jobproperties/frame/subgroups/JPUIColorInputGroup.h"
#include "jp/jobproperties/frame/subgroups/JPUIGroupGlossLevel.h"
#include "jp/jobproperties/frame/subgroups/JPUIImageShift.h"
#include "jp/jobproperties/frame/subgroups/JPUIUserAuth.h"
#include "jp/jobproperties/frame/subgroups/finishing/FinisherPanels.h"
#include "jp/jobproperties/frame/subgroups/finishing/JPUISquareFoldTrim.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/MixedMediaEditor.h"
#include "jp/jobproperties/specialview/mixedmedia/panel/JPUIMixedMedia.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"

#include <algorithm>

namespace
{
// ---------------------------------------------------------------------- Conditions

bool HasMixedMedia(const JPUISession& session)
{
    return session.GetModel().GetMixedMediaInfo() != nullptr;
}

bool AsksForLogin(const JPUISession& session)
{
    return session.GetUiType().embedded || session.GetUiType().customization;
}

bool HasTrimmer(const JPUISession& session)
{
    // One kind of trimming is enough. If both lists stay empty, the row for FPTrim does not match
    // and the sub-group is treated as an ordinary one.
    wxArrayString openEdge, threeSides;
    session.GetModel().GetSquareFoldTrimKeys(openEdge);
    session.GetModel().Get3WayTrimKeys(threeSides);
    return !openEdge.empty() || !threeSides.empty();
}

bool HasSlipSheets(const JPUISession& session)
{
    // The registry answers with a status and not with a bool, hence the comparison with kOk.
    return session.GetModel().GetRegistry()->IsSubGroupExistUnderGroup(Key::FPFinishing, Key::FPSlipSheet) ==
           kOk;
}

bool HasBannerPage(const JPUISession& session)
{
    return session.GetModel().IsBannerPageSubGroup(Key::FPCoverPage);
}

// ---------------------------------------------------------------------- Classes

/// It makes the area with its controls, as a child of `parent`.
using Maker = JPGroupControls* (*)(JPGroupControls& parent, const KeyValue& subGroup, const Strings& keys);

// Gives every area class the same function signature, so that the table can hold a plain pointer
// for each. A class fits if its constructor takes the session, the parent, the sub-group and the
// keywords in this order; one that needs more gets a maker of its own, like MakeClearCoat.
template <typename Area>
JPGroupControls* Make(JPGroupControls& parent, const KeyValue& subGroup, const Strings& keys)
{
    return new Area(parent.GetSessionId(), &parent, subGroup, keys);
}

// The choice depends on the keywords of the sub-group, which a condition in the table does not get
// to see. They include hidden ones, so a hidden QZClearCoatTessel still leads to
// JPClearCoatControls.
JPGroupControls* MakeClearCoat(JPGroupControls& parent, const KeyValue& subGroup, const Strings& keys)
{
    return Has(keys, Key::QZClearCoatTessel) ? Make<JPClearCoatControls>(parent, subGroup, keys)
                                             : Make<JPFeatureControls>(parent, subGroup, keys);
}

void AddMixedMediaUI(JPGroupControls& parent, const KeyValue& subGroup)
{
    // Without an editor nothing is added, not even a header. CreateFeatureSubGroup still answers
    // true then, so no ordinary sub-group takes its place.
    MixedMediaEditor* editor = MixedMediaEditor::Of(parent.Session());
    if (!editor) return;
    JPPanelHeader* header =
        parent.AddSubGroupHeader(subGroup, SharedBitmaps::GetCommonBitmap(CommonBitmap::MixedMedia));
    // The header has to exist before the lock is made, as the lock is put into it. SetSubGroup
    // comes last and hands panel and header to the parent together.
    auto* panel = new JPUIMixedMedia(*editor, &parent, JPUIMixedMedia::Place::Page);
    panel->CreateLockUI(header);
    parent.SetSubGroup(panel, header);
}

// ---------------------------------------------------------------------- The table

/// The lock and hide icons in the header: their keyword, and the kinds of host that have them.
struct HeaderLock {
    const wchar_t* key = nullptr;
    // Points to a bool of UiType and is read through the session's own UiType, so the table can be
    // constexpr and still depend on the host. It stays null in the rows with {}, where `key` is
    // null as well.
    bool UiType::*where = nullptr;
};
constexpr bool UiType::*kInTool = &UiType::customization;
constexpr bool UiType::*kWithLocks = &UiType::savesLocks;

// One row of the table. Name and condition decide whether the row applies; the rest is used by
// AddFeature after that.
struct Feature {
    const wchar_t* name;
    /// Null for always; where it fails, the sub-group is an ordinary one.
    bool (*condition)(const JPUISession&);
    /// Null for those of the sub-group.
    void (QZControlInfo::*keywords)(Strings&) const;
    // Must not be null, as it is called without a test, unlike `condition` and `keywords`.
    Maker make;
    HeaderLock lock;
};

using Model = QZControlInfo;

// clang-format off
constexpr Feature kFeatures[] = {
    {Key::FPImageShift,         nullptr,       &Model::GetImageShiftKeys,         Make<JPUIImageShift>,          {Key::QZImageFlag, kInTool}},
    {Key::FPBookletMaker,       nullptr,       nullptr,                           Make<JPUIBooklet>,             {Key::QZRIPBooklet, kInTool}},
    {Key::FPWatermark,          nullptr,       nullptr,                           Make<JPStampingControls>,      {Key::QZ_WATERMARK, kInTool}},
    {Key::FPUserAuthentication, AsksForLogin,  &Model::GetUserAuthenticationKeys, Make<JPUIUserAuth>,            {Key::JPUserAuthWindows, kInTool}},
    {Key::FPPopupAccounting,    nullptr,       &Model::GetAccountingPopupKeys,    Make<JPUIAccountingPopup>,     {Key::QZDisplayJobTracking, kWithLocks}},
    {Key::FPEnhanceImage,       nullptr,       nullptr,                           Make<EnhanceImageRangeUI>,     {Key::QZImageWiseRange, kWithLocks}},
    {Key::FPClearCoat,          nullptr,       nullptr,                           MakeClearCoat,                 {}},
    {Key::FPGlossLevel,         nullptr,       nullptr,                           Make<JPUIGroupGlossLevel>,     {}},
    {Key::FPColorInput,         nullptr,       nullptr,                           Make<JPUIColorInputGroup>,     {}},
    {Key::FPColorSetting,       nullptr,       nullptr,                           Make<JPFeatureControls>,       {}},
    {Key::FPColorGradation,     nullptr,       nullptr,                           Make<JPFeatureControls>,       {}},
    {Key::FPTrim,               HasTrimmer,    nullptr,                           Make<JPUISquareFoldTrim>,      {Key::QZTrimmer, kInTool}},
    {Key::FPFold,               nullptr,       nullptr,                           Make<JPUIFold>,                {Key::QZFold, kWithLocks}},
    {Key::FPCrease,             nullptr,       nullptr,                           Make<JPUICrease>,              {}},
    {Key::FPSlit,               nullptr,       nullptr,                           Make<JPUISlit>,                {Key::QZSlit, kWithLocks}},
    {Key::FPFinisherProfile,    nullptr,       nullptr,                           Make<JPUIFinisherProfile>,     {}},
    {Key::FPPadPrinting,        nullptr,       nullptr,                           Make<JPUIPadPrinting>,         {}},
    {Key::FPOffsetJobs,         nullptr,       nullptr,                           Make<JPUIOffsetSubGroup>,      {}},
    {Key::FPSlipSheet,          HasSlipSheets, nullptr,                           Make<JPUISlipSheetSubGroup>,   {}},
    {Key::FPCoverPage,          HasBannerPage, nullptr,                           Make<JPUIBannerPageSubGroup>,  {}},
    {Key::FPMailMaking,         nullptr,       nullptr,                           Make<JPUIMail>,                {}},
};
// clang-format on

void AddFeature(JPGroupControls& parent, const Feature& feature, const String& group,
                const KeyValue& subGroup)
{
    QZControlInfo& model = parent.Model();
    const UiType& type = parent.Session().GetUiType();
    Strings keys;
    // FPImageShift, for example, gets its keywords from GetImageShiftKeys, whatever group it
    // stands in; FPFold has null here and gets those that the model lists for the group and
    // sub-group.
    if (feature.keywords)
        (model.*feature.keywords)(keys);
    else
        model.GetSubGroupControls(group, subGroup.key, keys);
    // Comes before the header is made, so that no header stands above an empty area. The filtered
    // list serves for this test alone; the maker gets `keys` itself.
    if (parent.WithoutHidden(keys).empty()) return;

    JPPanelHeader* header = parent.AddSubGroupHeader(subGroup);
    JPGroupControls* area = feature.make(parent, subGroup, keys);
    const HeaderLock& lock = feature.lock;
    // The order of the tests matters: a row without a lock has a null `where`, which must not be
    // read. FPFold, for example, gets its icons only if the host has savesLocks set and the model
    // has a control for QZFold.
    if (lock.key && type.*lock.where && model.FindQZControlFromKeyword(lock.key))
        area->CreateLockUI(header, lock.key);
    parent.SetSubGroup(area, header);
}
}  // namespace

bool CreateFeatureSubGroup(JPGroupControls& area, const String& group, const KeyValue& subGroup)
{
    // Without mixed media information the search goes on in the table, which has no row of this
    // name, so the answer is false and the sub-group is an ordinary one.
    if (subGroup.key == Key::FPMixedMedia && HasMixedMedia(area.Session())) {
        AddMixedMediaUI(area, subGroup);
        return true;
    }
    // Name and condition must both hold. A row whose condition fails is passed over as if it were
    // absent.
    const auto feature = std::find_if(std::begin(kFeatures), std::end(kFeatures), [&](const Feature& row) {
        return subGroup.key == row.name && (!row.condition || row.condition(area.Session()));
    });
    if (feature == std::end(kFeatures)) return false;
    AddFeature(area, *feature, group, subGroup);
    return true;
}
