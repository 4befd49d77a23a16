#include "QZRecords.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZGroupControl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZValueControl.h"

#include <algorithm>
#include <cctype>
#include <cwchar>

namespace
{
struct TypeOfKeyword {
    const wchar_t* keyword;
    CTRL_UITYPE type;
};
/// Settings that the window shows in a way of their own.
constexpr TypeOfKeyword kSpecialTypes[] = {
    {Key::QZUseMaster, UI_MASTER_PREVIEW},
    {Key::QZMailboxNum, UI_MAILBOX_NUMBERS},
    {Key::VYXPrintTime, UI_DATE_TIME},
    {Key::PageSize, UI_PAGE_SIZE},
    {Key::QZPrintSize, UI_PAGE_SIZE},
    {Key::QZPCMID, UI_PAPER_CATALOG},
    {Key::QZSizeName, UI_SIZE_NAME},
    {Key::QZColorMode, UI_COLOR_MODE},
    {Key::QZOutProfile, UI_OUTPUT_PROFILE},
    {Key::QZPageRange, UI_PAGE_RANGE},
    {Key::QZPrange, UI_PAGE_RANGE},
    {Key::QZNUpOption, UI_NUP},
    {Key::QZClearCoat, UI_CLEAR_DRY_INK},
    {Key::QZImageWiseRange, UI_ENHANCE_RANGE},
    {Key::QZUseSPDMediaMapping, UI_PAGE_DEVICE_MAPPING},
    {Key::QZUseSPDOutputMapping, UI_PAGE_DEVICE_MAPPING},
    {Key::QZEnhancedTJ, UI_ENHANCED_VARIABLE_DATA},
    {Key::QZSlipSheetPaperCatalog, UI_MEDIA_SELECTION},
    {Key::QZCoverPagePaperCatalog, UI_MEDIA_SELECTION},
    {Key::QZBannerSource, UI_RADIO_CONTROLS},
    {Key::QZPunchHoleType, UI_PUNCH_HOLE_TYPE},
};

/// "*QZColorant1Area": where the ink of a station is printed.
bool IsColorantArea(const String& keyword)
{
    wxString rest;
    wxString number;
    if (!keyword.StartsWith(Key::QZColorant, &rest) || !rest.EndsWith(L"Area", &number)) return false;
    return !number.empty() && std::all_of(number.begin(), number.end(), [](wxUniChar c) {
        return c.IsAscii() && std::isdigit(static_cast<int>(c));
    });
}

constexpr const wchar_t* kMixedMediaSwitches[] = {
    L"QZEnableChapter",
    L"QZEnableSubsetFinishing",
    L"QZEnableMixedMediaCoverPages",
    L"QZEnableMixedMediaInsertion",
    L"QZEnableMixedMediaTabs",
    L"QZMixedMediaEnforceConstraints",
};
}  // namespace

int QZControlInfo::InitControls(const CTRL_SCOPE& scope)
{
    if (m_initialized) return kOk;
    m_initialized = true;
    m_Scope = scope;

    InitImageShiftSizeKeys();
    InitSizes();
    m_paperCatalog = CreatePaperCatalogInfo();
    if (FindQZControlFromKeyword(Key::QZColorMode) || FindQZControlFromKeyword(Key::QZOutProfile))
        InitHuevantExpertInfo();
    InitMixedMediaInfo();
    InitTemplateInfo();
    InitBookletVersion();
    m_multiJobInfo = std::make_unique<QZMultiJobInfo>(this);
    InitWatermarkInfo();
    InitSPDMappingInfo();
    InitEnTJMappingInfo();
    InitPadBackCoverInfo();
    InitCoverPageInfo();
    InitSlipSheetInfo();

    InitSpecialUITypes();
    InitIcons();
    if (m_bBidi) {
        Strings installable;
        GetGroupControls(Key::InstallableOptions, installable, false);
        for (const String& keyword : installable)
            InitInstallableOptionControl(keyword, true);
    }
    InitHuevantConstraint();
    HandleSpecialConstraints();
    CreateBookletCoverInTypeConstraints();
    AddSaddleConstraints();

    Strings masters;
    GetTesselKeys(masters);
    for (const String& keyword : masters)
        if (const QZOptionControl* control = FindOptionControl(keyword))
            for (const QZOption* option : control->GetOptions())
                m_masterOptions[keyword].emplace_back(option->m_key, option->m_name);
    return kOk;
}

// ---------------------------------------------------------------------- Sizes

/// The description gives these numbers in hundredths, so the places are set and nothing is rescaled.
void QZControlInfo::InitImageShiftSizeKeys()
{
    for (const wchar_t* keyword :
         {Key::QZImageFrontX, Key::QZImageFrontY, Key::QZImageBackX, Key::QZImageBackY}) {
        QZSettingControl* control = FindSettingControl(keyword);
        if (control && control->GetSettingType() == SETTING_VALUE)
            static_cast<QZValueControl*>(control)->m_precision = 2;
    }
    if (QZControl* unit = FindQZControlFromKeyword(Key::QZImageUnit)) unit->RemoveFlags(L"Rerip");
}

void QZControlInfo::InitSizes()
{
    m_customPageSize = std::make_unique<QZCustomSizeInfo>(
        CustomSizeKeys{Key::QZCustomPrintSizeWidth, Key::QZCustomPrintSizeHeight,
                       Key::QZCustomPrintSizeUnits},
        this);
    m_customDocumentSize = std::make_unique<QZCustomSizeInfo>(
        CustomSizeKeys{Key::QZCustomDocumentSizeWidth, Key::QZCustomDocumentSizeHeight,
                       Key::QZCustomDocumentSizeUnits},
        this);
    long minimum = 0;
    long maximum = 0;
    m_customPageSize->GetPaperWidthRange(&minimum, &maximum);
    m_szBodyWidth = VYXRANGE(minimum, maximum);
    minimum = maximum = 0;
    m_customPageSize->GetPaperHeightRange(&minimum, &maximum);
    m_szBodyHeight = VYXRANGE(minimum, maximum);

    Strings sizes;
    GetControlOptionKeys(Key::PageSize, sizes);
    m_sizeCatalog = std::make_unique<QZSizeCatalogInfo>();
    m_sizeCatalog->SetPPDSizes(sizes);
}

// ---------------------------------------------------------------------- Records

int QZControlInfo::InitHuevantExpertInfo()
{
    QZOptionControl* mode = FindOptionControl(Key::QZColorMode);
    if (!mode) {
        const QZControl* profile = FindQZControlFromKeyword(Key::QZOutProfile);
        const String group = profile ? profile->m_group : String(Key::FPColor);
        QZControl* created = CreateControl(group, UI_PICK_ONE, {}, {Key::QZColorMode, {}}, false);
        if (!created) return kFailed;
        mode = static_cast<QZOptionControl*>(created);
        mode->AddOption({L"CMYK", L"CMYK"}, false);
        mode->SetPPDDefault(L"CMYK", L"CMYK");
        mode->m_setting = mode->m_defaultSetting = L"CMYK";
        mode->m_hidden = true;
        mode->m_internal = true;
        mode->m_resetClearsHidden = false;
    }
    if (!mode->GetOptionByOptionKeyword(L"CMYK")) return kFailed;
    m_huevantExpertInfo = std::make_unique<QZHuevantExpertInfo>(this);
    if (m_bBidi && !IsBrannoc()) EnableControlPrinterDefault(Key::QZColorMode, false);
    return kOk;
}

int QZControlInfo::InitMixedMediaInfo()
{
    if (GetAttrValueString(L"QZMixedMedia").empty()) return kFailed;
    m_szMMSettings.clear();
    for (const wchar_t* name : kMixedMediaSwitches)
        m_szMMSettings.emplace_back(name, GetAttrValueString(name));
    m_mixedMediaInfo = std::make_unique<QZMixedMediaInfo>(this, m_szMMSettings);

    if (StrUtl::FindKeyValue(m_szQZKeyValues, {L"version", L"12"}) >= 0) {
        m_mixedMediaInfo->m_coverPages = false;
        m_mixedMediaInfo->m_tabs = false;
        m_mixedMediaInfo->m_insertion = false;
    }
    if (QZControl* inUse = FindQZControlFromKeyword(Key::QZMMInUse)) {
        inUse->AddFlags(L"Impose");
        inUse->m_hidden = true;
        inUse->m_resetClearsHidden = false;
    }
    return kOk;
}

int QZControlInfo::InitTemplateInfo()
{
    m_backupJobTemplateInfo = std::move(m_jobTemplateInfo);
    m_jobTemplateInfo = std::make_unique<QZJobTemplateInfo>(this);
    return kOk;
}

/// A version that the server has given counts.
void QZControlInfo::InitBookletVersion()
{
    if (m_iBMVersion == 0) {
        if (GetSpecialOption(Key::BookletMaker2) == kTrue) m_iBMVersion = kBookletMaker2;
        if (GetSpecialOption(Key::BookletMaker3) == kTrue || GetSpecialOption(Key::QZBookletMaker3) == kTrue)
            m_iBMVersion = kBookletMaker3;
        String version = GetSpecialOption(Key::QZBookPBVer);
        if (!version.empty()) {
            version.Replace(L".", L"", true);
            m_iBMVersion = LeadingInt(version);
        }
    }
    if (m_mixedMediaInfo && GetSpecialOption(Key::QZBookPBMM) == kTrue) m_mixedMediaInfo->m_booklet = true;
}

void QZControlInfo::InitWatermarkInfo()
{
    if (m_Scope != SCOPE_DRIVER || GetSpecialOption(Key::QZIsBasicXPSDrvr) == kTrue) return;
    m_watermarkInfo = std::make_unique<QZWatermarkInfo>(this, m_bColorDevice, m_qzPDL != PDL_PCL);
}

void QZControlInfo::InitSPDMappingInfo()
{
    m_spdMappingInfo = std::make_unique<QZSPDMappingInfo>();
}

void QZControlInfo::InitEnTJMappingInfo()
{
    m_enTJMappingInfo = std::make_unique<QZEnTJMappingInfo>();
}

void QZControlInfo::InitPadBackCoverInfo()
{
    m_padBackCoverInfo = std::make_unique<QZPadBackCoverInfo>(this);
}

void QZControlInfo::InitCoverPageInfo()
{
    m_coverPageInfo = std::make_unique<QZCoverPageInfo>(this);
}

void QZControlInfo::InitSlipSheetInfo()
{
    m_slipSheetInfo = std::make_unique<QZSlipSheetInfo>(this);
}

void QZControlInfo::InitCustomizationXml()
{
    if (m_Scope == SCOPE_DRIVER) m_customization = std::make_unique<JPCustomizationXml>(this);
}

// ---------------------------------------------------------------------- The look of the controls

void QZControlInfo::InitSpecialUITypes()
{
    const auto setType = [this](QZControl* control, CTRL_UITYPE type) {
        if (control && m_fixedUITypes.count(control->m_keyword) == 0) control->m_uiType = type;
    };
    for (const TypeOfKeyword& special : kSpecialTypes)
        setType(FindQZControlFromKeyword(special.keyword), special.type);

    std::vector<QZControl*> controls;
    GetAllControls(controls);
    for (QZControl* control : controls)
        if (IsColorantArea(control->m_keyword)) setType(control, UI_CLEAR_DRY_INK);

    // The driver prints on another size than that of the document.
    if (m_Scope == SCOPE_DRIVER && FindQZControlFromKeyword(Key::QZPrintSize))
        setType(FindQZControlFromKeyword(Key::PageSize), UI_DOCUMENT_SIZE);

    QZControl* scale = FindQZControlFromKeyword(Key::QZScale);
    QZControl* fit = FindQZControlFromKeyword(GetScaleToFitKey());
    if (!scale || !fit || scale->m_hidden || fit->m_hidden) return;
    int count = 0;
    GetControlOptionCount(fit->m_keyword, count);
    const bool isSwitch = fit->m_keyword.CompareNoCase(Key::QZScaleToFit) != 0 && count < 3;
    setType(scale, isSwitch ? UI_SCALE_TO_FIT : UI_SCALE);
    setType(fit, isSwitch ? UI_SCALE_TO_FIT : UI_SCALE);
}

void QZControlInfo::InitIcons()
{
    std::vector<QZControl*> controls;
    GetAllControls(controls);
    std::vector<ICON_INFO> rows;
    for (QZControl* control : controls)
        if (m_iconInfo->GetControlIconInfo(control->m_keyword, rows) == kOk)
            control->SetControlIconInfo(rows);
}

void QZControlInfo::InitHuevantConstraint()
{
    if (m_huevantExpertInfo) m_huevantExpertInfo->InitConstraints(m_bConvert);
}
