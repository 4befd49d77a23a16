#include "JPUITrimPageSize.h"

#include "CatalogMedium.h"
#include "jp/core/Numbers.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/rules/OneJobAtATime.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/JPUIContainer.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

#include <wx/stattext.h>

namespace
{
/// Half a point, as sizes are rounded to whole ones.
constexpr long kTolerance = 50;

/// A limit that the printer does not state reads as negative.
VYXRANGE Range(long minimum, long maximum)
{
    return {static_cast<uint64_t>(std::max(0L, minimum)), static_cast<uint64_t>(std::max(0L, maximum))};
}

bool IsAbout(const VYXRANGE& range, long length)
{
    return length + kTolerance >= static_cast<long>(range.minimum) &&
           length - kTolerance <= static_cast<long>(range.maximum);
}

/// In hundredths of a point.
long LeastTrim(const QZControlInfo& model, const String& keyword)
{
    KeyValue range;
    int step = 0;
    int precision = 0;
    if (model.GetControlRange(keyword, range, step, &precision) < 0) return 0;
    long least = LeadingNumber(range.key);
    for (; precision > 2; --precision)
        least /= 10;
    return least;
}
}  // namespace

JPUITrimPageSize::JPUITrimPageSize(long session, wxWindow* parent, const String& keyword, bool limited,
                                   int flags)
    : JPUIPageSize(session, parent, keyword, flags | UIFlag::NoWidget)
{
    CreateUIs(GetOptionNames(), limited);
}

JPUITrimPageSize::JPUITrimPageSize(long session, wxWindow* parent, const String& keyword, const String& label,
                                   const Strings& options, bool limited, int flags)
    : JPUIPageSize(session, parent, keyword, label, {}, flags | UIFlag::NoWidget)
{
    CreateUIs(options, limited);
}

void JPUITrimPageSize::CreateUIs(const Strings& names, bool limited)
{
    AddCNComboBox({});
    InitRanges(limited);
    FillList(names, limited, true);
    if (m_nCatalogCommand != wxNOT_FOUND && m_strKey != Key::QZCoverSizePCMID)
        m_pPaperCatalogName = AddStaticTextCtl({}, true, true);
}

void JPUITrimPageSize::ReloadUI(bool limited)
{
    InitRanges(limited);
    FillList(GetOptionNames(), limited, limited);
    if (limited) ReplaceUnfitSize();
    Reload();
}

// ---------------------------------------------------------------------- What the trimmer takes

void JPUITrimPageSize::InitRanges(bool limited)
{
    const auto limit = [this](const wchar_t* option) {
        return static_cast<long>(Session().GetValueFromSpecialOption(option) * 100);
    };
    long width[2] = {};
    long height[2] = {};
    if (limited) {
        width[0] = limit(Key::QZHeadFootFinishSizeMin) + LeastTrim(Model(), Key::QZTrimTop) +
                   LeastTrim(Model(), Key::QZTrimBottom);
        width[1] = limit(Key::QZHeadFootTrimMaxPaperSizeWidth);
        height[0] = limit(Key::QZHeadFootTrimMinPaperSizeHeight);
        height[1] = limit(Key::QZHeadFootTrimMaxPaperSizeHeight);
    } else {
        Model().GetPaperWidthRange(&width[0], &width[1]);
        Model().GetPaperHeightRange(&height[0], &height[1]);
    }
    SetPaperSizeRanges({Range(width[0], width[1]), Range(height[0], height[1])});
}

bool JPUITrimPageSize::FitsTrimmer(String key) const
{
    const bool followsDocument = key == kSameAsPageSize;
    if (followsDocument) key = Model().GetSetting(Key::PageSize);
    const bool custom = key == kPageSize.customOption || key == kPrintSize.customOption;
    if (custom)
        key = followsDocument ? Session().GetCustomDocumentSizeSetting(kSelectedJobs)
                              : GetCustomSettingFromControlInfo();

    const std::optional<SizeRanges> ranges = GetPaperSizeRanges();
    long width = 0;
    long height = 0;
    if (!ranges || Model().GetPaperSizeDimension(key, width, height, L"Point") < 0) return false;
    // A custom size is typed the way it is fed.
    if (!custom && !Session().IsPaperShortEdgeFeed(key)) std::swap(width, height);
    return IsAbout(ranges->width, width) && IsAbout(ranges->height, height);
}

void JPUITrimPageSize::FillList(const Strings& names, bool limited, bool withCommands)
{
    Strings entries;
    wxArrayInt rules;
    const auto addCommand = [&](bool offered, const wxString& text) {
        if (!withCommands || !offered) return wxNOT_FOUND;
        const int index = static_cast<int>(entries.size() + rules.size());
        entries.push_back(UILanguageManager::Localize(text) + L"...");
        rules.push_back(index + 1);
        return index;
    };
    m_nCatalogCommand =
        addCommand(HasUIFlag(kOfferCatalog) && Model().FindQZControlFromKeyword(Key::QZPCMID),
                   Session().GetPaperCatalogDisplayMessage(Localizable(L"Select From Paper Catalog")));
    m_nCustomCommand = addCommand(HasUIFlag(kOfferCustomSize), Localizable(L"Custom Paper Size"));
    m_nOptionStartIndex = static_cast<int>(entries.size() + rules.size());

    for (const String& name : names) {
        String key;
        if (name.empty() || (!entries.empty() && name == entries.back())) continue;
        if (!limited || (DisplayStringToOptionKey(name, key) && FitsTrimmer(key))) entries.push_back(name);
    }
    JPUIMediaComboBox::SetOptions(entries, true);
    GetComboBoxHandle()->AddSeparateLines(rules);
    FindCustomEntry();
}

void JPUITrimPageSize::ReplaceUnfitSize()
{
    if (FitsTrimmer(GetSetting())) return;
    String size;
    Model().GetControlPPDDefault(m_strKey, size);
    if (!FitsTrimmer(size)) Model().GetControlPPDDefault(Key::PageSize, size);
    if (JPUIContainer* container = FindContainer()) container->SetControlSetting(this, size);
}

// ---------------------------------------------------------------------- The setting

void JPUITrimPageSize::EnableUI(bool)
{
    bool ordinaryEnabled = true;
    Model().GetControlEnabled(Model().GetPaperSizeKey(), ordinaryEnabled);
    UIBase_X::EnableUI(!ordinaryEnabled);
}

bool JPUITrimPageSize::SetUIFromControl()
{
    JPUIPageSize::SetUIFromControl();
    UpdatePaperCatalogName();
    return true;
}

void JPUITrimPageSize::UpdatePaperCatalogName()
{
    if (!m_pPaperCatalogName) return;
    const String entry = Model().GetSetting(Key::QZPCMID);
    String name;
    if (entry != kNoMedium) Model().GetControlOptionName(Key::QZPCMID, entry, name);
    wxString shown = name;
    const bool shortened =
        GetDottedText(shown, GetComboBoxHandle()->GetEffectiveMinSize().x, m_pPaperCatalogName);
    m_pPaperCatalogName->SetLabelText(shown);
    m_pPaperCatalogName->SetToolTip(shortened ? wxString(name) : wxString());
    Layout();
}

int JPUITrimPageSize::SetControlFromUI()
{
    if (IsUpdating()) return kFailed;
    const long entry = GetUISelection();
    if (entry == wxNOT_FOUND) return kFailed;
    if (entry == m_nCatalogCommand) return ChooseFromCatalog();
    if (entry != m_nCustomCommand) return JPUIPageSize::SetControlFromUI();
    if (!EditCustomSize()) Reload();
    return kOk;
}

// A size that was chosen by itself is no longer that of a medium.
void JPUITrimPageSize::UpdateControlSetting()
{
    BackUpInDialog({Key::QZPCMID});
    Model().ResetPaperCatalogControl();
    Session().UpdateUIFromControl(Key::QZPCMID);
    JPUIPageSize::UpdateControlSetting();
    UpdatePaperCatalogName();
}

int JPUITrimPageSize::ChooseFromCatalog()
{
    if (const std::optional<String> chosen = OpenPaperCatalogUI(GetCurrentMedium())) {
        const CatalogMedium medium(Session(), *chosen);
        BackUpInDialog({Key::QZPCMID});
        if (SetCheckedInEachJob(Model(), {Key::QZPCMID, medium.GetOption()}) >= 0) {
            Session().UpdateSizeNameUIOptions();
            ApplyMedium(medium, false);
            Session().UpdateUIFromControl(Key::QZPCMID);
        }
    }
    Reload();
    return kOk;
}
