/*
 * Builds the finishing sub-groups for mail, pads, offset, slip sheets and the banner page, mostly
 * in their constructors. Keywords with a fixed place are built first, and where a group has such
 * places, WithoutBuilt passes the remaining ones to the general layout. Offset and slip sheets
 * share one builder and differ only in the three keywords they hand to it.
 */
#include "FinishingSubGroups.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"

#include <algorithm>

#include <wx/button.h>

JPUIMail::JPUIMail(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys)
    : JPFeatureControls(session, parent, subGroup)
{
    for (const String& key : WithoutHidden(keys))
        AddRow(AddUI(key));
}

// ---------------------------------------------------------------------- Pads

JPUIPadPrinting::JPUIPadPrinting(long session, wxWindow* parent, const KeyValue& subGroup,
                                 const Strings& keys)
    : JPFeatureControls(session, parent, subGroup)
{
    // The order of creation decides the column, which is why the keywords are sorted before any
    // control is made.
    for (const String& key : Ordered(WithoutHidden(keys)))
        AddUI(key);
    // Comes after the loop because the button is attached to the cover's control, which must exist
    // by then.
    if (Model().IsPadCoverMediaAvailable()) AddDefineCoverButton();
    LayoutUIs(0);
}

Strings JPUIPadPrinting::Ordered(Strings keys) const
{
    // The model's own sequence comes first, cut down to the keywords this group was given; the
    // others follow.
    Strings ordered;
    Strings leading;
    Model().GetPadPrintKeys(leading);
    std::copy_if(leading.begin(), leading.end(), std::back_inserter(ordered),
                 [&](const String& key) { return Has(keys, key); });
    StrUtl::AppendKeys(keys, ordered, true);

    // Controls fill the two columns in turn, so an odd place is in the right one.
    const int cover = StrUtl::FindString(ordered, Model().GetPadCoverKey());
    // Moves the last keyword in front of the cover. From a, b, cover, d, e, with the cover at 2,
    // comes a, b, e, cover, d, with the cover at 3 and so in the right column. A cover that is
    // itself last stays where it is, as does one at place 0.
    if (cover > 0 && cover % 2 == 0) std::rotate(ordered.begin() + cover, ordered.end() - 1, ordered.end());
    return ordered;
}

void JPUIPadPrinting::AddDefineCoverButton()
{
    JPUIBase* cover = GetUIBaseFromKeyword(Model().GetPadCoverKey());
    // The cover may be hidden or not offered, and without the mixed media interface there is
    // nothing for the button to open.
    if (!cover || !Session().GetMixedMediaUI()) return;
    wxButton* define = cover->AddButton(UILanguageManager::Localize1(L"Define Cover"), true, true);
    define->Bind(wxEVT_BUTTON, [this](wxCommandEvent&) { Session().EditPadBackCoverMedia(this); });
    cover->SetCheckButton(true);
}

// ---------------------------------------------------------------------- Offset and slip sheets

JPUIFrequencySubGroup::JPUIFrequencySubGroup(long session, wxWindow* parent, const KeyValue& subGroup,
                                             const Strings& keys, const Line& line)
    : JPFeatureControls(session, parent, subGroup)
{
    // Gives null for a keyword the group was not given, so each of the three parts can be missing
    // by itself.
    const auto make = [&](const String& key, int flags) {
        return Has(keys, key) ? AddUI(key, flags) : nullptr;
    };

    // The boundary stands where the widgets of the right column do, and the frequency just before it.
    auto* left = new wxBoxSizer(wxHORIZONTAL);
    SetLeftColumn(left, kColumnWidth + GetIndent());
    if (JPUIBase* onOff = make(line.switchKey, UIFlag::CheckRow))
        left->Add(onOff, 0, wxALIGN_CENTER_VERTICAL);
    // Takes up the free width between the switch and the frequency, which pushes the frequency to
    // the right end of the column.
    left->AddStretchSpacer();
    if (JPUIBase* frequency = make(line.frequency, UIFlag::LabelInLine))
        left->Add(frequency, 0, wxALIGN_CENTER_VERTICAL | wxLEFT | wxRIGHT, Spacing::Related);

    auto* row = new wxBoxSizer(wxHORIZONTAL);
    row->Add(left, 0, wxALIGN_CENTER_VERTICAL);
    if (JPUIBase* boundary = make(line.boundary, UIFlag::NoLabel))
        row->Add(boundary, 0, wxALIGN_CENTER_VERTICAL);
    GetLayoutSizer()->Add(row, 0, wxLEFT, Spacing::Margin);
    GetLayoutSizer()->AddSpacer(Spacing::Controls);
    // Whatever the line above has not used still gets a control below it.
    AddControls(WithoutBuilt(keys));
}

JPUIOffsetSubGroup::JPUIOffsetSubGroup(long session, wxWindow* parent, const KeyValue& subGroup,
                                       const Strings& keys)
    : JPUIFrequencySubGroup(session, parent, subGroup, keys,
                            {Key::QZOffsetWithinJob, Key::QZOffsetFreq, Key::QZOffsetBoundary})
{
}

JPUISlipSheetSubGroup::JPUISlipSheetSubGroup(long session, wxWindow* parent, const KeyValue& subGroup,
                                             const Strings& keys)
    : JPUIFrequencySubGroup(session, parent, subGroup, keys,
                            {Key::QZSlipsheet, Key::QZSlipSheetFreq, Key::QZSlipSheetBoundary})
{
}

// ---------------------------------------------------------------------- Banner page

JPUIBannerPageSubGroup::JPUIBannerPageSubGroup(long session, wxWindow* parent, const KeyValue& subGroup,
                                               const Strings& keys)
    : JPFeatureControls(session, parent, subGroup)
{
    AddRow(AddUI(Key::QZBannerPage));
    if (Has(keys, Key::QZBannerSource)) {
        // Ties each source to the control that belongs to it: the page count to "Document", the
        // template list to "Templates".
        const KeyValues below = {{L"Document", Key::QZBannerPageCount},
                                 {L"Templates", Key::QZBannerTemplates}};
        AddRow(AddRadiosWithControls(Key::QZBannerSource, below), GetIndent());
    }

    // These follow the lock of the switch, and have none of their own.
    const int first = static_cast<int>(GetUIs().size());
    Strings bannerKeys;
    Model().GetBannerPageKeys(bannerKeys);
    // The model gives the order and the group's keywords decide what appears. Those already built
    // above, such as a page count beside its radio button, are not made twice.
    for (const String& key : WithoutBuilt(bannerKeys))
        if (Has(keys, key)) AddUI(key, UIFlag::Icon);
    LayoutUIs(first);
    AddControls(WithoutBuilt(keys));
}

void JPUIBannerPageSubGroup::ApplyRules(JPUIBase& control)
{
    // For a read-only or imposed job the controls are disabled outright and the usual rules are
    // not run, so no rule can enable them again here.
    if (Session().IsJobReadOnly() || Session().IsImposeJob())
        EnableUI(&control, false);
    else
        JPFeatureControls::ApplyRules(control);
}

bool JPUIBannerPageSubGroup::StandsForAll(const String& key) const
{
    // Outside the customization tool the switch answers for the whole group; in the tool no
    // keyword does.
    return key == Key::QZBannerPage && !Session().GetUiType().customization;
}
