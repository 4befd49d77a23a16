#include "JPUISquareFoldTrim.h"

#include "TrimLine.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/jobproperties/ui/controls/JPUIThreeSideTrim.h"
#include "jp/jobproperties/ui/controls/lists/JPUIComboBox.h"
#include "jp/jobproperties/ui/controls/media/JPUITrimPageSize.h"
#include "jp/jobproperties/ui/controls/numbers/JPUIMargin.h"
#include "jp/jobproperties/ui/framework/SharedBitmaps.h"
#include "jp/jobproperties/ui/widgets/displays/CNStaticBitmap.h"

#include <algorithm>

#include <wx/stattext.h>

namespace
{
constexpr int kSwitch = UIFlag::CheckRow & ~UIFlag::Lock;

/// The rows below and the columns at the right that hold the arrows of the cuts.
const wxSize kEdgeArrows = {0, 28};
const wxSize kHeadFootArrows = {18, 12};

/// Without the arrows, where nothing is cut.
wxBitmap GetPicture(std::string_view name, bool cut, const wxSize& arrows)
{
    const wxBitmap& whole = SharedBitmaps::GetNamedBitmap(name);
    if (cut || !whole.IsOk()) return whole;
    wxImage image = whole.ConvertToImage();
    if (!image.HasAlpha()) image.InitAlpha();
    for (int y = 0; y < image.GetHeight(); ++y)
        for (int x = 0; x < image.GetWidth(); ++x)
            if (x >= image.GetWidth() - arrows.x || y >= image.GetHeight() - arrows.y)
                image.SetAlpha(x, y, 0);
    return wxBitmap(image);
}

/// Beside the arrows of the pictures; the middle of the text, from the top.
constexpr int kOpenEdgeWidthAt = 78;
constexpr int kOpenEdgeTrimAt = 97;
constexpr int kTopTrimAt = 22;
constexpr int kHeightAt = 45;
constexpr int kBottomTrimAt = 68;

Strings GetKeys(const QZControlInfo& model, void (QZControlInfo::*get)(wxArrayString&) const)
{
    wxArrayString keys;
    (model.*get)(keys);
    return Strings(keys.begin(), keys.end());
}
}  // namespace

// ---------------------------------------------------------------------- Building

JPUISquareFoldTrim::JPUISquareFoldTrim(long session, wxWindow* parent, const KeyValue& subGroup,
                                       const Strings& keys)
    : JPFeatureControls(session, parent, subGroup)
{
    ShareLock(Key::QZTrimmer);
    const Strings threeSides = GetKeys(Model(), &QZControlInfo::Get3WayTrimKeys);
    const Strings openEdge = GetKeys(Model(), &QZControlInfo::GetSquareFoldTrimKeys);
    Strings others = keys;
    EraseIf(others, [&](const String& key) { return Has(threeSides, key) || Has(openEdge, key); });
    AddControls(others);
    if (!threeSides.empty()) AddThreeSides();
    if (!threeSides.empty() && !openEdge.empty()) GetLayoutSizer()->AddSpacer(Spacing::Controls);
    if (!openEdge.empty()) AddOpenEdge();
    ShowPictures();
}

wxSizer* JPUISquareFoldTrim::AddBlock(Picture& picture, const String& switchKey,
                                      const std::vector<Caption>& captions)
{
    picture.bitmap = new CNStaticBitmap(this, wxID_ANY, wxNullBitmap);
    String name;
    Session().KeyToDisplayString(switchKey, name);
    accessibility::SetName(picture.bitmap, name);

    auto* texts = new wxBoxSizer(wxVERTICAL);
    int end = 0;
    for (const auto& [text, middle] : captions) {
        auto* caption = new wxStaticText(this, wxID_ANY, text);
        const int height = caption->GetBestSize().y;
        texts->AddSpacer(std::max(0, middle - height / 2 - end));
        texts->Add(caption, 0, wxRESERVE_SPACE_EVEN_IF_HIDDEN);
        end = texts->CalcMin().y;
        picture.captions.push_back(caption);
    }
    auto* row = new wxBoxSizer(wxHORIZONTAL);
    row->Add(picture.bitmap, 0, wxRIGHT, Spacing::Related);
    row->Add(texts);
    const auto [column, right] = CreateSizers();
    right->Add(row, 0, wxBOTTOM, Spacing::Controls);
    return column;
}

JPUIMargin* JPUISquareFoldTrim::AddLength(wxSizer* column, const String& key, int flags)
{
    if (Model().IsControlHidden(key)) return nullptr;
    auto* length = Add(new JPUIMargin(m_sessionId, this, key, flags, true));
    column->Add(length, 0, wxBOTTOM, Spacing::Controls);
    return length;
}

void JPUISquareFoldTrim::AddThreeSides()
{
    String heightName;
    Session().KeyToDisplayString(Key::QZ3WayFinishWidth, heightName);
    wxSizer* column = AddBlock(m_threeSidesPicture, Key::QZTrimmerCrossProcess,
                               {{UILanguageManager::Localize(L"Top Trim"), kTopTrimAt},
                                {heightName, kHeightAt},
                                {UILanguageManager::Localize(L"Bottom Trim"), kBottomTrimAt}});
    const auto add = [column](JPUIBase* control) { column->Add(control, 0, wxBOTTOM, Spacing::Controls); };
    if (!Model().IsControlHidden(Key::QZTrimmerCrossProcess))
        add(Add(new JPUIThreeSideTrim(m_sessionId, this, Key::QZTrimmerCrossProcess, WithLock(kSwitch))));
    // The tool locks and hides the page size with the media.
    if (!Session().GetUiType().customization) {
        m_pageSize = Add(new JPUITrimPageSize(
            m_sessionId, this, Model().GetPaperSizeKey(), m_bSizesLimited,
            UIFlag::Icon | JPUITrimPageSize::kOfferCatalog | JPUITrimPageSize::kOfferCustomSize));
        add(m_pageSize);
    }

    JPUIMargin* height = AddLength(column, Key::QZ3WayFinishWidth, UIFlag::Icon | UIFlag::NoUnitChoice);
    JPUIMargin* shift = AddLength(column, Key::QZ3WayTrimAdjustment, UIFlag::Icon);
    if (!height || !shift) return;
    std::vector<int> linked = {height->GetUIId()};
    for (const wchar_t* key : {Key::QZTrimTop, Key::QZTrimBottom}) {
        if (Model().IsControlHidden(key)) continue;
        add(Add(new TrimLine(m_sessionId, this, key, *shift)));
        linked.push_back(GetControls().back()->GetUIId());
    }
    shift->AddUpdateUIInfo(JPUIMargin::kLinkedMargins, linked);
}

void JPUISquareFoldTrim::AddOpenEdge()
{
    String widthName;
    Session().KeyToDisplayString(Key::QZSquareFinishWidth, widthName);
    wxSizer* column =
        AddBlock(m_edgePicture, Key::QZTrimmer,
                 {{widthName, kOpenEdgeWidthAt}, {UILanguageManager::Localize(L"Trim"), kOpenEdgeTrimAt}});
    const auto add = [column](JPUIBase* control) { column->Add(control, 0, wxBOTTOM, Spacing::Controls); };
    if (!Model().IsControlHidden(Key::QZSpineBurnishing))
        add(Add(new JPUIComboBox(m_sessionId, this, Key::QZSpineBurnishing, WithLock(UIFlag::Icon))));
    if (!Model().IsControlHidden(Key::QZTrimmer))
        add(Add(new JPUICheckBox(m_sessionId, this, Key::QZTrimmer, WithLock(kSwitch))));
    JPUIMargin* width = AddLength(column, Key::QZSquareFinishWidth, UIFlag::Icon | UIFlag::NoUnitChoice);
    JPUIMargin* strip = AddLength(column, Key::QZTrimFinishFloatWidth, WithLock(UIFlag::Icon));
    if (width && strip) strip->AddUpdateUIInfo(JPUIMargin::kLinkedMargins, width->GetUIId());
}

// ---------------------------------------------------------------------- Showing

void JPUISquareFoldTrim::SetUISettings()
{
    JPFeatureControls::SetUISettings();
    ShowPictures();
}

void JPUISquareFoldTrim::UpdateUIFromControl(const String& key, wxWindow* source)
{
    JPFeatureControls::UpdateUIFromControl(key, source);
    ShowPictures();
    if (key == Key::QZPCMID && m_pageSize) m_pageSize->Reload();
    // Ranges follow the paper and one another.
    if (!GetUIBaseFromKeyword(key) && key != Key::PageSize) return;
    for (JPUIBase* control : GetControls())
        if (dynamic_cast<JPUIMargin*>(control) && control->CanUpdate(source)) control->Reload();
}

void JPUISquareFoldTrim::Picture::Show(std::string_view name, bool cut, const wxSize& arrows) const
{
    bitmap->SetBitmap(GetPicture(name, cut, arrows));
    for (wxStaticText* caption : captions)
        caption->Show(cut);
}

void JPUISquareFoldTrim::ShowPictures()
{
    const auto isOn = [this](const wchar_t* key) { return Model().GetSetting(key) == kTrue; };
    if (m_edgePicture.bitmap) {
        JPUIBase* spine = GetUIBaseFromKeyword(Key::QZSpineBurnishing);
        const bool pressed =
            spine && spine->GetUISelection() > 0 && !IsUnknownSetting(Model().GetSetting(spine->GetKey()));
        m_edgePicture.Show(pressed ? "squarefoldtrimmerpress" : "squarefoldtrimpressnone",
                           isOn(Key::QZTrimmer), kEdgeArrows);
    }
    if (!m_threeSidesPicture.bitmap) return;
    const bool cut = isOn(Key::QZTrimmerCrossProcess);
    m_threeSidesPicture.Show(cut ? "threewaytrimmertrue" : "threewaytrimmerfalse", cut, kHeadFootArrows);
    if (m_pageSize && cut != m_bSizesLimited) {
        m_bSizesLimited = cut;
        m_pageSize->ReloadUI(cut);
    }
}

void JPUISquareFoldTrim::GetUIControlKeys(Strings& keys, bool withSubGroupMarkers)
{
    Strings own;
    JPFeatureControls::GetUIControlKeys(own, withSubGroupMarkers);
    if (m_pageSize) StrUtl::DeleteKey(own, m_pageSize->GetKey());
    keys.insert(keys.end(), own.begin(), own.end());
}

// ---------------------------------------------------------------------- States

void JPUISquareFoldTrim::ApplyRules(JPUIBase& control)
{
    if (&control != m_pageSize && !dynamic_cast<TrimLine*>(&control))
        return JPFeatureControls::ApplyRules(control);
    // Here the size can be chosen while the trimmer takes it away from the media, and the trims can be read
    // though they are nowhere to be edited.
    control.EnableUI(true);
    if (!IsAreaEnabled()) control.Disable();
    if (!control.IsThisEnabled()) control.AddDisabledKey(Key::QZTrimmerCrossProcess);
}
