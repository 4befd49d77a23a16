// Which control a keyword gets, and how things read.
#include "SessionParts.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"
#include "jp/jobproperties/jpmanager/rules/LengthUnits.h"

using namespace session;

namespace
{
/// The picture by which the media group is known, whatever its key is.
constexpr int kMediaGroupIcon = 2502;

// GetControlUIType scans this table last, after its own special cases, so an entry here is only
// the default for its kind. Several kinds may share a type: UI_PICK_ONE and UI_LIST both become a
// ComboBox, so a kind can't be read back from a type.
constexpr std::pair<CTRL_UITYPE, ControlType> kControlTypes[] = {
    {UI_PICK_ONE, ControlType::ComboBox},
    {UI_BOOLEAN, ControlType::CheckBox},
    {UI_RANGE, ControlType::Spin},
    {UI_LIST, ControlType::ComboBox},
    {UI_INDEX_LIST, ControlType::IndexComboBox},
    {UI_FLOAT_RANGE, ControlType::FloatSpin},
    {UI_NOTE, ControlType::Note},
    {UI_TEXT, ControlType::Text},
    {UI_MASTER_PREVIEW, ControlType::MasterPreview},
    {UI_MAILBOX_NUMBERS, ControlType::MailboxNumber},
    {UI_DATE_TIME, ControlType::DateTime},
    {UI_SCALE_TO_FIT, ControlType::ScaleToFit},
    {UI_PAGE_SIZE, ControlType::PageSize},
    {UI_PAPER_CATALOG, ControlType::PaperCatalog},
    {UI_COLOR_MODE, ControlType::ColorMode},
    {UI_PAGE_RANGE, ControlType::PageRange},
    {UI_RADIO, ControlType::RadioButtons},
    {UI_UNIT_RANGE, ControlType::UnitRange},
    {UI_NUP, ControlType::NUp},
    {UI_DOCUMENT_SIZE, ControlType::DocumentSize},
    {UI_CLEAR_DRY_INK, ControlType::ClearDryInk},
    {UI_ENHANCE_RANGE, ControlType::EnhanceRange},
    {UI_PAGE_DEVICE_MAPPING, ControlType::PageDeviceMapping},
    {UI_ENHANCED_VARIABLE_DATA, ControlType::EnhancedVariableData},
    {UI_MEDIA_SELECTION, ControlType::MediaSelection},
    {UI_SCALE, ControlType::Scale},
    {UI_OUTPUT_PROFILE, ControlType::OutputProfile},
    {UI_NOTE_LIST, ControlType::NoteComboBox},
    {UI_SORTED_LIST, ControlType::SortedComboBox},
    {UI_SORTED_NOTE_LIST, ControlType::SortedNoteComboBox},
    {UI_RADIO_CONTROLS, ControlType::RadioWithControls},
    {UI_SIZE_NAME, ControlType::SizeName},
    {UI_PUNCH_HOLE_TYPE, ControlType::PunchHoleType},
};

/// For a choice among options; the first flag that the control has decides.
constexpr std::pair<const wchar_t*, ControlType> kTypesByFlag[] = {
    {L"CheckBox", ControlType::CheckBox},
    {L"RadioButton", ControlType::RadioButtons},
    {L"ComboBox", ControlType::ComboBox},
};
}  // namespace

// The tests run from the most particular to the most general and the first match returns, so their
// order is part of the result. Moving the table lookup up would hide the flags, the two-option
// rule and the unit sizes.
ControlType JPUISession::GetControlUIType(const String& keyword) const
{
    bool hidden = false;
    int kind = UI_NONE;
    // A keyword that the model doesn't know and one that it hides give the same answer.
    // GetUIGroupControlKeys relies on this to drop both from a group.
    if (!m_model.GetControlUIInfo(keyword, hidden, kind) || hidden) return ControlType::Absent;

    // Flags count for these two kinds only. A control that has both the CheckBox and the ComboBox
    // flag becomes a check box, because kTypesByFlag is read from the top.
    if (kind == UI_PICK_ONE || kind == UI_BOOLEAN)
        for (const auto& [flag, type] : kTypesByFlag)
            if (m_model.ControlHasFlag(keyword, flag)) return type;
    // Exactly two options make radio buttons; with three, a UI_PICK_ONE control goes on and
    // normally ends as the combo box of the table. A flag found above has already won over this
    // count.
    if (int count = 0;
        // Those of the curves change with the color mode.
        kind == UI_PICK_ONE && keyword != Key::QZCurveAdjust &&
        m_model.GetControlOptionCount(keyword, count) == kOk && count == 2)
        return ControlType::RadioButtons;
    // A control with a unit key becomes UnitSize whatever its kind, so a UI_RANGE with such a key
    // doesn't reach its Spin entry.
    if (!GetUnitKey(m_model, keyword).empty()) return ControlType::UnitSize;
    if (kind == UI_NOTE && keyword == Key::QZUserAuthName && GetUiType().driver)
        return ControlType::UserAuthName;

    for (const auto& [modelKind, type] : kControlTypes)
        if (modelKind == kind) return type;
    // A kind without an entry, UI_NONE among them, passes through with its number unchanged. For
    // those kinds the numbers of both enumerations have to agree, so a new kind needs either an
    // entry above or a matching value.
    return static_cast<ControlType>(kind);
}

void JPUISession::GetUIGroupControlKeys(const String& group, Strings& keywords, bool withMixedMedia) const
{
    // When the main UI answers, its list is taken as it is. Only the model's list, used otherwise,
    // is filtered down to controls that can be shown.
    if (!GetMainUI().GetUIGroupControlKeys(group, keywords)) {
        m_model.GetGroupControls(group, keywords, false);
        EraseIf(keywords, [this](const String& keyword) {
            const ControlType type = GetControlUIType(keyword);
            return type == ControlType::None || type == ControlType::Absent;
        });
    }

    // The icon starts at 0, so a group for which the model sets none isn't taken for the media
    // group.
    int icon = 0;
    m_model.GetGroupIconId(group, icon);
    if (withMixedMedia && icon == kMediaGroupIcon && m_model.GetMixedMediaInfo())
        StrUtl::AppendKeys({m_model.GetMixedMediaKey()}, keywords, true);
}

void JPUISession::GetGroupSettingsControlKeys(const String& group, Strings& keywords,
                                              bool withSubGroups) const
{
    m_model.GetGroupSettingsControlKeys(group, keywords, withSubGroups);
}

// Walks the groups in the model's order and returns the first one that lists the subgroup, or an
// empty string when none does.
String JPUISession::GetSubgroupGroupName(const String& subGroup) const
{
    KeyValues groups;
    m_model.GetGroups(groups, false);
    for (const KeyValue& group : groups) {
        KeyValues subGroups;
        m_model.GetSubGroups(group.key, subGroups);
        if (HasKey(subGroups, subGroup)) return group.key;
    }
    return {};
}

int JPUISession::GetControlOptionIconId(const String& keyword, const String& option) const
{
    // The model's return code isn't used: -1 remains when it leaves the icon unset.
    int icon = -1;
    m_model.GetControlOptionIconId(keyword, option, icon);
    return icon;
}

String JPUISession::GetMinLengthPPDFlag(const String& keyword) const
{
    const String flags = m_model.GetControlFlags(keyword);
    // Flags are separated by a bar. From "A|MinLength8|B" the first step leaves "MinLength8|B" and
    // the second "MinLength8"; as the last flag it needs no bar behind it.
    return flags.substr(flags.find(L"MinLength")).BeforeFirst(L'|');
}

// Only the text changes on the way through. The model's result goes back to the caller as it came,
// even when the name was localized here.
int JPUISession::KeyToDisplayString(const String& key, String& text) const
{
    // The model answers so for the names that it has in English only.
    constexpr int kEnglishName = 1;
    const int result = m_model.KeyToDisplayString(key, text);
    if (result == kEnglishName) text = UILanguageManager::Localize1(text);
    return result;
}

void JPUISession::LocalizeControlStrings()
{
    // The loop walks a list of its own, so what it writes to the model can't disturb the walk.
    const KeyValues texts = m_model.GetLocStrings();
    String owner;
    for (const KeyValue& text : texts) {
        // An entry without a value only names the owner of the entry that follows. So {Duplex, ""}
        // and then {None, "Off"} describe the option None of Duplex, while {Collate, "Collate"}
        // with no owner before it describes the control itself.
        if (text.value.empty()) {
            owner = text.key;
            continue;
        }
        // The server may have given it a name of its own.
        String present = text.value;
        const QZControl* control = m_model.FindQZControlFromKeyword(owner.empty() ? text.key : owner);
        if (control && owner.empty()) present = control->m_name;
        if (control && !owner.empty()) m_model.GetControlOptionName(owner, text.key, present);
        // A name that differs from the description's text has been changed elsewhere and is left
        // alone. Where no control is found, the text still equals itself and is localized.
        if (present == text.value)
            m_model.SetLocalizeString(owner, text.key, UILanguageManager::Localize1(text.value));
        // An owner holds for one entry only; kept longer, it would turn the next control into one
        // of its options.
        owner.clear();
    }
    m_model.ClearLocalString();
    // Last: the texts above include the plain numbers that the description has for the masters, and its names
    // for the inks of any station.
    m_server.InitTesselMasters(&m_model);
    PrepareDispStrForSpecToner();
}

void JPUISession::GetCDIHelpString(const String& key, String& text) const
{
    m_model.GetCDIHelpValueFromKey(key, text);
}

// The parts are joined by underscores: id "A1", version "2" and modification "M" give "A1_2_M".
// The result tells only whether the modification comment exists; the text may hold the other parts
// even when it is false.
bool JPUISession::GetPPDVersion(wxString& version) const
{
    constexpr wchar_t kModified[] = L"PPD Last Modified";
    const KeyValues& comments = m_model.m_capAppOptions;
    version.clear();
    for (const wchar_t* key : {L"CapApp Project Id", L"CapApp Project Version"})
        if (HasKey(comments, key)) version << StrUtl::GetValue(comments, key) << L"_";
    version << StrUtl::GetValue(comments, kModified);
    return HasKey(comments, kModified);
}

bool JPUISession::IsUnknownSettingAllowed(const String& keyword) const
{
    // Hosts in PIC mode never get the unknown setting, whatever the UI type says, so this test
    // comes first.
    if (m_uiConfig->m_bPICMode) return false;
    // This branch decides alone: a UI that preserves document settings doesn't ask about balance
    // controls, and refuses just these four keywords.
    if (GetUiType().preservesDocumentSettings)
        return !Has({m_model.GetCustomPageSizeWidthKey(), m_model.GetCustomPageSizeHeightKey(),
                     Key::QZSizeName, Key::QZImposeTemplate},
                    keyword);
    return GetUiType().preservesUnbalancedSettings && !HasServerBalanceControls_Or_MakeReadyFeature(keyword);
}

bool JPUISession::HasServerBalanceControls_Or_MakeReadyFeature(const String& keyword) const
{
    // With make-ready on, this is true for every keyword, not only for balance controls.
    return m_model.IsBalanceControls(keyword) || m_model.m_bMakeReady;
}

const String& JPUISession::GetUnknownSettingName() const
{
    // Localized on first use and then kept, so a later change of language doesn't reach it.
    // Callers get a reference to the member, which is valid only as long as the session.
    if (m_strUnknownSettingName.empty())
        m_strUnknownSettingName = UILanguageManager::Localize(L"Preserve Document Setting");
    return m_strUnknownSettingName;
}

bool JPUISession::CanResetControl(const wxString& keyword) const
{
    return !SameNoCase(keyword, Key::NumCopies) && !SameNoCase(keyword, Key::QZ_COPIES) &&
           !SameNoCase(keyword, Key::PageSize);
}

bool JPUISession::IsMixedMediaKey(const String& keyword) const
{
    return keyword == m_model.GetMixedMediaKey();
}

bool JPUISession::IsImageShiftUnitKey(const String& keyword) const
{
    return keyword == m_model.GetImageShiftUnitKey();
}

bool JPUISession::IsExtraBookletKey(const String& keyword) const
{
    return HasControl(keyword) &&
           (SameNoCase(keyword, Key::QZCrease) || SameNoCase(keyword, Key::QZCreaseType));
}

bool JPUISession::IsQZBookletReduceComboBoxUI(const String& keyword) const
{
    bool hidden = false;
    int kind = UI_NONE;
    // Unlike GetControlUIType, this ignores whether the control is hidden and looks at the model's
    // kind alone, so flags and the number of options don't matter.
    return m_model.GetControlUIInfo(keyword, hidden, kind) && kind == UI_PICK_ONE;
}

bool JPUISession::GetBookletDependantKeys(Strings& keywords) const
{
    // On false the caller's list stays untouched; on true its former content is replaced, not
    // extended.
    if (!GetUiType().customization) return false;
    keywords = {Key::QZPrintSize, Key::QZPCMID, Key::QZMMInUse};
    return true;
}
