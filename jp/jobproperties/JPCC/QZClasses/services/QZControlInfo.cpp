/*
 * Builds the model of a printer's job settings from a description file and answers questions about
 * its controls. LoadFile hands the work to QZParser, and CreateControl puts a new control into
 * m_registry, through which the Find methods look it up by keyword. Methods that start from such a
 * lookup report a missing control as null, kFailed or an empty value. Reset clears what jobs have
 * left behind, without reading the description again.
 */
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

#include "QZRecords.h"
#include "jp/core/Lists.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZGroupControl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZValueControl.h"
#include "jp/jobproperties/JPCC/QZClasses/description/QZParser.h"

#include <wx/filename.h>

namespace
{
/// The first of the keywords that the model has.
template <size_t N>
String FirstExisting(const QZControlInfo& model, const wchar_t* const (&keywords)[N])
{
    for (const wchar_t* keyword : keywords)
        if (model.FindQZControlFromKeyword(keyword)) return keyword;
    return {};
}
}  // namespace

// m_registry and m_loadError exist from here on, so the methods below dereference them without a
// check. The mixed-media, job template and watermark records are not made here, which is why Reset
// tests them first.
QZControlInfo::QZControlInfo(bool convert, bool bidi, const CTRL_SCOPE& scope, const QZ_PDL& pdl,
                             const eLanguage& language, bool makeReady)
    : m_bConvert(convert),
      m_bBidi(bidi),
      m_Scope(scope),
      m_qzPDL(pdl),
      m_qzLang(language),
      m_bMakeReady(makeReady),
      m_registry(std::make_unique<QZGroupControl>()),
      m_iconInfo(std::make_unique<QZIconInfo>()),
      m_loadError(std::make_unique<QZLoadError>()),
      m_trayInfo(std::make_unique<QZTrayInfo>())
{
    SetUnknownSettingCharacter(L'\xff');
}

QZControlInfo::~QZControlInfo() = default;

// ---------------------------------------------------------------------- Files

int QZControlInfo::LoadFile(const String& path, const wxMBConv& conversion)
{
    *m_loadError = {path, 0, {}};
    // Both records start afresh, so after a call they speak of that file and not of an earlier
    // one.
    m_loadWarnings.clear();

    QZParser parser(this);
    // Lower() makes "PDD" and "pdd" the same kind. XML leaves before the m_loaded test, so it can
    // be read on top of a description and more than once; the other kinds are accepted until one
    // of them has succeeded.
    const wxString extension = wxFileName(path).GetExt().Lower();
    if (extension == "xml") return parser.ParseXMLFile(path, nullptr, m_loadError.get());
    if (m_loaded) {
        m_loadError->text = L"the model has a description already";
        return kFailed;
    }

    // The file is read completely before controls are made from it, so a file that cannot be read
    // leaves m_qzPDL and the controls as they were.
    QZStatements statements;
    if (QZStatementReader::Read(path, conversion, statements, *m_loadError, m_loadWarnings) != kOk)
        return kFailed;

    // m_qzPDL is switched before the controls are built, so that the parser, which works on this
    // model, already finds PDL_PCL for a "pdd" file. A failed build puts the former value back.
    const QZ_PDL pdl = m_qzPDL;
    if (extension == "pdd") m_qzPDL = PDL_PCL;
    if (parser.CreateQZControlsFromBuffer(statements, *m_loadError, m_loadWarnings) != kOk) {
        m_qzPDL = pdl;
        return kFailed;
    }
    // Set after success alone: a failed load may be repeated, while a second description on top of
    // the first is refused.
    m_loaded = true;
    return kOk;
}

const QZLoadError& QZControlInfo::GetLoadError() const
{
    return *m_loadError;
}

const std::vector<QZLoadError>& QZControlInfo::GetLoadWarnings() const
{
    return m_loadWarnings;
}

int QZControlInfo::GetPresetsFromFile(const String& path, std::vector<PresetInfo>& presets)
{
    return QZParser(this).ReadPresetsFromFile(path, presets);
}

int QZControlInfo::LoadXMLUISettings(const String& path, KeyValues& pairs)
{
    // Unlike LoadFile, this passes a place for the pairs and no error record, so GetLoadError says
    // nothing about a failure here.
    return QZParser(this).ParseXMLFile(path, &pairs);
}

int QZControlInfo::SaveXMLUISettings(const String& path, const KeyValues& pairs)
{
    return XMLInfo::SaveSettings(path, pairs);
}

// ---------------------------------------------------------------------- Life

void QZControlInfo::Reset()
{
    std::vector<QZControl*> controls;
    GetAllControls(controls);
    for (QZControl* control : controls)
        control->Reset();
    // A new object replaces the old one, so pointers to the former job information must not be
    // kept across Reset.
    m_multiJobInfo = std::make_unique<QZMultiJobInfo>(this);
    m_loadedJobs.clear();
    m_checksValues = true;
    for (std::set<String>* tabs : {&m_lockedTabs, &m_hiddenTabs, &m_defaultLockedTabs, &m_defaultHiddenTabs})
        tabs->clear();
    if (m_mixedMediaInfo) m_mixedMediaInfo->Reset();
    if (m_jobTemplateInfo) m_jobTemplateInfo->Reset();
    if (m_watermarkInfo) m_watermarkInfo->Reset();
    RestoreMasterOptions();
    HandleConstraintsForQT861();  // a job's finisher profile may have released the page size
    // Clears the conflict record, the temporary constraints and those added for "same as page
    // size", which would otherwise carry over to the next job.
    DeleteConstraints();
}

/// A job narrows the controls of variable-data masters to its own master.
void QZControlInfo::RestoreMasterOptions()
{
    // Compares the option keys now in the control with those kept in m_masterOptions. An equal
    // list is left alone, which spares the names that the server has given to the masters. A
    // control narrowed to "2" differs from the described "1", "2", "3" and gets the full list
    // again; the flag then lets UpdateTesselNames write the names anew.
    for (const auto& [keyword, options] : m_masterOptions) {
        Strings described;
        StrUtl::GetStringArray(options, described, false);
        Strings present;
        GetControlOptionKeys(keyword, present);
        if (present == described) continue;
        FindOptionControl(keyword)->OfferOptions(options);
        m_bUpdateTessel = true;  // the server's names are gone
    }
}

void QZControlInfo::InitEnabled()
{
    std::vector<QZControl*> controls;
    GetAllControls(controls);
    for (QZControl* control : controls)
        control->m_enabled = control->m_defaultEnabled;
}

// ---------------------------------------------------------------------- Controls

QZControl* QZControlInfo::FindQZControlFromKeyword(const String& keyword) const
{
    return m_registry->FindControl(keyword);
}

QZSettingControl* QZControlInfo::FindSettingControl(const String& keyword) const
{
    // The downcast rests on GetSettingType: a control that reports SETTING_NONE gives null, the
    // same answer as an unknown keyword.
    QZControl* control = FindQZControlFromKeyword(keyword);
    return IsSettingControl(control) ? static_cast<QZSettingControl*>(control) : nullptr;
}

QZOptionControl* QZControlInfo::FindOptionControl(const String& keyword) const
{
    QZControl* control = FindQZControlFromKeyword(keyword);
    return control && control->IsOptionControl() ? static_cast<QZOptionControl*>(control) : nullptr;
}

bool QZControlInfo::IsSettingControl(const QZControl* control) const
{
    return control && control->GetSettingType() != SETTING_NONE;
}

bool QZControlInfo::IsInstallableInfoControl(const String& keyword) const
{
    const QZSettingControl* control = FindSettingControl(keyword);
    return control && control->m_group == Key::InstallableOptions;
}

// Picks the class by the type of the user interface. A null result means either a type without a
// class here or a control that the registry refused.
QZControl* QZControlInfo::CreateControl(const String& group, CTRL_UITYPE type, const String& flags,
                                        const KeyValue& keywordAndName, bool installable)
{
    const String& keyword = keywordAndName.key;
    const String& name = keywordAndName.value;
    std::unique_ptr<QZControl> control;
    switch (type) {
        case UI_PICK_ONE:
        case UI_BOOLEAN:
        case UI_LIST:
        case UI_INDEX_LIST:
        case UI_RADIO:
        case UI_RADIO_CONTROLS:
            // These two keywords need the page range class although their types are those of
            // ordinary option lists, so the keyword has to be tested as well.
            if (keyword == Key::QZPageRange || keyword == Key::QZPrange)
                control = std::make_unique<QZPageRangeControl>(this, keyword, group, type, flags, name);
            else
                control = std::make_unique<QZOptionControl>(this, keyword, group, type, flags, name);
            break;
        case UI_RANGE:
        case UI_FLOAT_RANGE:
            control = std::make_unique<QZValueControl>(this, keyword, group, type, flags, name);
            break;
        case UI_NOTE:
            control = std::make_unique<QZNoteControl>(this, keyword, group, type, flags, name);
            break;
        default:
            return nullptr;
    }
    // Ownership leaves the unique_ptr after the registry has accepted the control. A refused
    // control is destroyed on return.
    return m_registry->AddControl(control.get(), installable) ? control.release() : nullptr;
}

int QZControlInfo::GetControlOptionKeys(const String& keyword, Strings& keys) const
{
    const QZOptionControl* control = FindOptionControl(keyword);
    return control ? control->GetOptionKeys(keys) : kFailed;
}

int QZControlInfo::GetControlRange(const String& keyword, KeyValue& range, int& increment,
                                   int* precision) const
{
    const QZSettingControl* control = FindSettingControl(keyword);
    // Other controls have no range to report. The test also guards the cast below, which is right
    // for SETTING_VALUE controls alone.
    if (!control || control->GetSettingType() != SETTING_VALUE) return kFailed;

    const auto* value = static_cast<const QZValueControl*>(control);
    range = {StrFmt::GetTxt(value->m_minimum), StrFmt::GetTxt(value->m_maximum)};
    increment = value->m_increment;
    if (precision) *precision = value->m_precision;
    return kOk;
}

KeyValues QZControlInfo::GetControlDisabledKeyValue(const String& keyword) const
{
    const QZSettingControl* control = FindSettingControl(keyword);
    return control ? control->m_disablingPairs : KeyValues();
}

void QZControlInfo::SetControlDisabledKeyValue(const String& keyword, const KeyValues& pairs)
{
    if (QZSettingControl* control = FindSettingControl(keyword)) control->m_disablingPairs = pairs;
}

int QZControlInfo::KeyToDisplayString(const String& key, String& name) const
{
    const QZControl* control = FindQZControlFromKeyword(key);
    if (!control) return QZMixedMediaInfo::KeyToDisplayString(key, name);
    name = control->m_name;
    return kOk;
}

void QZControlInfo::GetSettingControls(Strings& out, bool withInstallable) const
{
    m_registry->GetSettingControls(out, withInstallable);
}

// ---------------------------------------------------------------------- Keywords

String QZControlInfo::GetScopeKey() const
{
    switch (m_Scope) {
        case SCOPE_DRIVER:
            return L"driver";
        case SCOPE_APPLICATION:
            return L"Dovrik";
        default:
            return {};
    }
}

String QZControlInfo::GetAttrValueString(const String& name) const
{
    return GetScopedAttrValueString(name, GetScopeKey());
}

String QZControlInfo::GetPageRangeKey() const
{
    return FirstExisting(*this, {Key::QZPageRange, Key::QZPrange});
}

String QZControlInfo::GetScaleToFitKey() const
{
    return FirstExisting(*this, {Key::QZAutoScaling, Key::QZScaleToFit, Key::QZFitToPrint});
}

void QZControlInfo::GetBookletCoverKeys(Strings& out) const
{
    // Appends without clearing the list and without asking whether the model has these controls,
    // so callers must cope with keywords that lead to no control.
    out.insert(out.end(), {Key::QZBookFrCover, Key::QZBookBkCover});
}

void QZControlInfo::GetSplitToRecKeys(Strings& out) const
{
    GetSubGroupControls(Key::FPVDP, Key::FPSplitToRecord, out);
}

void QZControlInfo::GetTesselKeys(Strings& out) const
{
    out.insert(out.end(), {Key::QZUseMaster, Key::QZCreateMaster});

    String version;
    GetCDIVersion(version);
    // The clear coat master is added for version "10" alone, and there only if the clear coat
    // subgroup contains its control.
    if (version != L"10") return;
    Strings clearCoat;
    GetSubGroupControls(Key::FPImage, Key::FPClearCoat, clearCoat);
    if (Has(clearCoat, Key::QZClearCoatTessel)) out.push_back(Key::QZClearCoatTessel);
}

// ---------------------------------------------------------------------- Properties of the whole model

bool QZControlInfo::IsPCFamilySupported() const
{
    return m_paperCatalogKind == 1;
}

bool QZControlInfo::IsCodeBaseTarvaneAndAbove() const
{
    return GetServerCodeBaseVersion() > 5;
}

bool QZControlInfo::isCustomPrintSizePresent() const
{
    return m_customPrintSizePresent;
}

int QZControlInfo::CreateUIGroup(int iconId, const String& title, bool first)
{
    // An icon id without a window group has an empty key and ends in kFailed before a group is
    // made.
    const String key = QZGroupControl::GetWindowGroupKey(iconId);
    return key.empty() ? kFailed : CreateGroup({key, title}, first);
}

void QZControlInfo::AddFont(const String& name)
{
    m_fonts.push_back(name);
}

void QZControlInfo::ClearCurvePresetData()
{
    m_curvePresets.clear();
}

QZSizeCatalogInfo* QZControlInfo::GetSizeCatalog() const
{
    // A catalog can be held and yet not be in use; callers then get null, as they do when there is
    // none.
    return m_sizeCatalogInUse ? m_sizeCatalog.get() : nullptr;
}
