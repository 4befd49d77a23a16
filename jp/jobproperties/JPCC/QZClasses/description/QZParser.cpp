/*
 * Turns a printer description into the groups, controls, options and constraints of a feature
 * model, and loads presets and window settings from XML files into the same model. The description
 * is read to the end before the model is touched, so a description that fails to read adds
 * nothing. Building then runs in a fixed order, because later steps look up what earlier ones
 * made. Along the way the created controls and their options are noted in two vectors that run
 * parallel to the description's list of controls. Constraints name controls and options by number
 * and are resolved through these vectors.
 */
#include "QZParser.h"

#include "QZEnglishTexts.h"
#include "jp/core/TextView.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZGroupControl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZIconInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZValueControl.h"

#include <algorithm>
#include <charconv>

#include <wx/ffile.h>
#include <wx/filefn.h>
#include <wx/log.h>

namespace
{
String Text(std::string_view text)
{
    return StrFmt::string2String(text.data(), text.size());
}

// Order and duplicates are kept. The key goes through QZKeyword, the value is taken over as plain
// text.
KeyValues KeywordPairs(const std::vector<QZDescription::Item>& items)
{
    KeyValues pairs;
    for (const QZDescription::Item& item : items)
        pairs.emplace_back(QZKeyword(item.key), Text(item.value));
    return pairs;
}

// Anything that is no number gives 0, since from_chars leaves its target alone on failure,
// overflow included. Reading stops at the first character that does not fit: "12pt" gives 12,
// while " 12" with a leading blank gives 0.
int Number(std::string_view text)
{
    int number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

/// The last two words of "1 points 283 936", in hundredths.
VYXRANGE SizeRange(const QZStatement* statement)
{
    // Without a statement the result is a range as its constructor leaves it, so callers may pass
    // on a failed search directly.
    VYXRANGE range;
    if (!statement) return range;
    std::string_view text = statement->value;
    // Drops "1" and "points" of the example. TakeWord shortens the view, so the number of calls
    // before the minimum matters.
    TakeWord(text);
    TakeWord(text);
    // Taken in a statement of its own: inside one expression the order of two TakeWord calls would
    // not be fixed, and minimum and maximum could change places.
    const String minimum = Text(TakeWord(text));
    range.SetRange(minimum + L" " + Text(TakeWord(text)));
    return range;
}

/// The constraints made so far: descriptions repeat themselves. The standard set would allocate for each of
/// many thousands.
class KnownConstraints
{
public:
    // The number of slots must stay a power of two, because Find wraps positions with a bit mask.
    // Starting at 64 and doubling keeps that: for 1000 expected constraints the table ends at 2048
    // slots, so it is less than half full.
    explicit KnownConstraints(size_t expected) : m_slots(64)
    {
        while (m_slots.size() < 2 * expected)
            m_slots.resize(2 * m_slots.size());
    }

    /// The place of the constraint; null before it is made and put there.
    QZConstraint*& Find(const QZOption* blocked, const QZControl* control, const QZOption* option)
    {
        // Growing comes before the search, as it moves all slots and would leave a reference taken
        // earlier dangling. It also keeps empty slots in the table, without which the loop below
        // would not end for an unknown constraint. For the same reason a returned reference is
        // good until the next call of Find.
        if (2 * m_count >= m_slots.size()) Grow();
        size_t i = Hash(blocked, control, option);
        for (;; ++i) {
            QZConstraint*& slot = m_slots[i & (m_slots.size() - 1)];
            // An empty slot ends the search as well: entries are never removed, so the sought one
            // cannot lie behind a gap. All three parts are compared, because different constraints
            // can share a hash.
            const bool isSought = !slot || (slot->GetBlockedOption() == blocked &&
                                            slot->m_control == control && slot->m_option == option);
            if (!isSought) continue;
            // Counted as taken already here, so the caller has to fill a null slot that it
            // receives.
            if (!slot) ++m_count;
            return slot;
        }
    }

private:
    static size_t Hash(const QZOption* blocked, const QZControl* control, const QZOption* option)
    {
        // The option alone is enough to spread the entries; the control steps in where the
        // constraint names no option. Find still compares both.
        const void* const controlling = option ? static_cast<const void*>(option) : control;
        const size_t hash = reinterpret_cast<size_t>(blocked) * 0x9E3779B97F4A7C15ull +
                            reinterpret_cast<size_t>(controlling) * 0xC2B2AE3D27D4EB4Full;
        // Aligned pointers end in zero bits, and multiplying by an odd number keeps these zeros.
        // The upper half is well mixed, so it supplies the slot number.
        return hash >> 32;
    }

    // Doubles the table and places the entries anew, as their positions depend on its size. Find
    // counts them again, hence the reset to 0. It cannot call Grow from here: 32 entries of a
    // table of 64 move into 128 slots, where growing would begin at 64 entries.
    void Grow()
    {
        std::vector<QZConstraint*> constraints(2 * m_slots.size());
        constraints.swap(m_slots);
        m_count = 0;
        for (QZConstraint* constraint : constraints)
            if (constraint)
                Find(constraint->GetBlockedOption(), constraint->m_control, constraint->m_option) =
                    constraint;
    }

    std::vector<QZConstraint*> m_slots;
    size_t m_count = 0;
};

// Options that stand for a feature being off. A constraint against a whole control leaves them
// selectable.
bool IsNoneOrFalse(std::string_view option)
{
    return option == "None" || option == "False";
}

/// Without a language too. A description in another language brings its texts ready for use.
bool IsEnglish(const QZStatement* language)
{
    return !language || language->Value().Lower().StartsWith("english");
}

/// The whole text of a file; false when it cannot be read as UTF-8.
bool ReadTextFile(const String& path, wxString& text)
{
    // Silences the messages of wxWidgets while this object lives; callers report the failure
    // through their return value and QZLoadError instead.
    const wxLogNull quiet;
    wxFFile file;
    return wxFileExists(path) && file.Open(path, "rb") && file.ReadAll(&text, wxConvUTF8);
}

// The result stays in the caller's parser, which therefore has to live as long as its root is
// used. The error may be null. Its text tells an unreadable file from one that was read but could
// not be parsed.
bool ParseXml(const String& path, XMLParser& parser, QZLoadError* error)
{
    wxString text;
    const bool read = ReadTextFile(path, text);
    if (read && parser.Translate(text.wc_str(), true) == kOk) return true;
    if (error)
        *error = {path, parser.GetErrorLine(), read ? "no well-formed XML" : "the file cannot be read"};
    return false;
}
}  // namespace

// ---------------------------------------------------------------------- XML

int QZParser::ParseXMLFile(const String& path, KeyValues* settings, QZLoadError* error)
{
    XMLParser parser;
    if (!ParseXml(path, parser, error)) return kFailed;
    XMLInfo info(m_model);
    if (info.Populate(parser.GetRoot()) != kOk) {
        if (error) *error = {path, 0, "not everything in the file is understood"};
        return kFailed;
    }
    // Appended and not assigned, so a caller can collect the settings of several files in one
    // list.
    if (settings) settings->insert(settings->end(), info.GetSettings().begin(), info.GetSettings().end());
    return kOk;
}

// Hands the presets to the caller's list through a temporary XMLInfo. The reason for a failed
// parse is not reported, only kFailed.
int QZParser::ReadPresetsFromFile(const String& path, std::vector<PresetInfo>& presets)
{
    XMLParser parser;
    if (!ParseXml(path, parser, nullptr)) return kFailed;
    return XMLInfo(m_model).PopulatePresets(parser.GetRoot(), presets);
}

// ---------------------------------------------------------------------- Printer descriptions

int QZParser::CreateQZControlsFromBuffer(const QZStatements& statements, QZLoadError& error,
                                         std::vector<QZLoadError>& warnings)
{
    QZDescription description;
    if (description.Read(statements, error, warnings) != kOk) return kFailed;

    // Groups come first because controls are put into them by key. CreateControl fills m_controls
    // and m_options, which the model fields and the constraints read, and the size controls look
    // for the page size control, so these three steps follow the loop.
    CreateGroups(description);
    for (const QZDescription::Control& facts : description.controls)
        CreateControl(facts);
    CreateSizeControls(description);
    SetModelFields(description);
    CreateConstraints(description);
    if (IsEnglish(description.facts[QZDescription::LANGUAGE]))
        m_model->m_englishTexts = std::make_unique<QZEnglishTexts>(statements, description);
    return kOk;
}

// The group is created before its look and its subgroups are set, since those calls refer to it by
// key.
void QZParser::CreateGroups(const QZDescription& description)
{
    QZGroupControl* registry = m_model->GetRegistry();
    for (const QZDescription::Group& group : description.groups) {
        const String key = Text(group.key);
        registry->CreateGroup({key, group.name.Get(group.key)}, false);
        registry->SetGroupLook(key, group.icon, group.hotKey);
        for (const QZDescription::SubGroup& subGroup : group.subGroups)
            registry->CreateSubGroup(key, {Text(subGroup.key), subGroup.name.Get(subGroup.key)},
                                     Text(subGroup.boxFlags));
    }
}

void QZParser::CreateControl(const QZDescription::Control& facts)
{
    const String keyword = QZKeyword(facts.key);
    // A control that names no group goes to the common one.
    const String group = facts.group.empty() ? String(Key::Common) : Text(facts.group);
    QZControl* created =
        m_model->CreateControl(group, facts.type, Text(facts.flags), {keyword, facts.name.Get(facts.key)},
                               group == Key::InstallableOptions);
    auto* control = static_cast<QZSettingControl*>(created);
    // Both vectors get an entry even when the control is null. Constraints find controls by their
    // position in the description, so if control 3 was not created, control 4 must still be at
    // place 4.
    m_controls.push_back(control);
    m_options.emplace_back();
    if (!control) return;

    control->m_subGroup = Text(facts.subGroup);
    control->m_updatePairs = KeywordPairs(facts.updates);
    control->m_disablingPairs = KeywordPairs(facts.disabledBy);
    for (const QZDescription::Item& icon : facts.icons)
        m_model->m_iconInfo->AddIconInfo(keyword, {Text(icon.key), Number(icon.value)});

    if (control->IsOptionControl()) {
        SetOption(control, facts);
    } else {
        // What has no options is a value or else is treated as a note, and the casts rely on that.
        // The range is set before SetValue, so that SetValidSetting finds it in place.
        if (control->GetSettingType() == SETTING_VALUE)
            SetRange(static_cast<QZValueControl*>(control), facts);
        else
            static_cast<QZNoteControl*>(control)->m_maxLength = facts.maxLength;
        SetValue(control, facts);
    }

    // The description may prescribe the type. The keyword is then also entered in the model's set
    // of fixed types.
    if (facts.fixedType != UI_NONE) {
        control->m_uiType = facts.fixedType;
        m_model->m_fixedUITypes.insert(keyword);
    }
    // The two fields are changed together, as for the size controls.
    if (IsHiddenAtFirst(facts)) {
        control->m_hidden = true;
        control->m_resetClearsHidden = false;
    }
}

void QZParser::SetRange(QZValueControl* control, const QZDescription::Control& facts)
{
    // Precision and unit are set before ConvertToUI is called on the bounds.
    control->SetPrecision(facts.precision);
    control->m_increment = facts.increment;
    if (!facts.unit.empty()) m_model->SetControlUIType(control->m_keyword, UI_UNIT_RANGE, Text(facts.unit));

    String minimum = Text(facts.minimum);
    String maximum = Text(facts.maximum);
    control->ConvertToUI(minimum);
    control->ConvertToUI(maximum);
    long low = 0;
    long high = 0;
    // Both converted bounds must be whole numbers. An empty text or "1.5" fails in ToCLong, and
    // then the control keeps the range it had; one usable bound alone is not applied.
    if (minimum.ToCLong(&low) && maximum.ToCLong(&high)) control->SetRange(low, high);
}

/// Of value and note controls.
void QZParser::SetValue(QZSettingControl* control, const QZDescription::Control& facts)
{
    // Without a default in the description, a note starts empty and a value control starts at its
    // minimum, or at "0" when there is no minimum either. Only the default of a note is decoded.
    const bool isNote = control->GetSettingType() == SETTING_NOTE;
    String value;
    if (facts.defaultValue)
        value = isNote ? facts.defaultValue->DecodedValue() : facts.defaultValue->Value();
    else if (!isNote)
        value = facts.minimum.empty() ? String(L"0") : Text(facts.minimum);
    // The description's own text has to be stored before the next line converts it in place. The
    // settings below get the converted and validated form.
    control->SetPPDDefault(value, value);
    control->ConvertToUI(value);
    control->m_defaultSetting = control->SetValidSetting(value);
    control->m_setting = control->m_defaultSetting;
}

/// Options and default of an option control.
void QZParser::SetOption(QZSettingControl* setting, const QZDescription::Control& facts)
{
    // The cast relies on the caller's IsOptionControl check.
    auto* control = static_cast<QZOptionControl*>(setting);
    for (const QZDescription::Option& option : facts.options) {
        // AddOption is expected to append, as the next line takes the last option to be the new
        // one.
        control->AddOption({Text(option.key), option.name.Get(option.key)}, false);
        control->GetOptions().back()->m_availableBits = option.availableBits;
    }
    // The entry at the back belongs to this control, because CreateControl has just added it. The
    // options stand in the order of the description, so a constraint's option number can serve as
    // index.
    m_options.back() = control->GetOptions();

    // front() below needs at least one option. A control without options keeps the defaults it was
    // created with.
    if (m_options.back().empty()) return;
    // Without a default in the description, the first option is chosen.
    const QZOption* option = facts.defaultValue
                                 ? control->GetOptionByOptionKeyword(facts.defaultValue->Value())
                                 : m_options.back().front();
    control->SetPPDDefault(option->m_key, option->m_name);
    control->m_defaultSetting = option->m_key;
    control->m_setting = control->m_defaultSetting;
}

bool QZParser::IsHiddenAtFirst(const QZDescription::Control& facts) const
{
    const String scope = m_model->GetScopeKey();
    // "True" hides the control everywhere, any other entry only where it equals the key of the
    // model's scope.
    for (const std::string_view host : SplitList(facts.hiddenFor))
        if (host == "True" || Text(host) == scope) return true;
    // The two flags below count for the driver alone; in other scopes the list of hosts has
    // decided already.
    if (m_model->m_Scope != SCOPE_DRIVER) return false;
    for (const std::string_view flag : SplitList(facts.flags))
        if (flag == "NoVexonDriverUI" || flag == "DriverUserDisplayHidden") return true;
    return false;
}

/// The controls behind custom sizes hold hundredths of a point; no window shows them as they are.
void QZParser::CreateSizeControls(const QZDescription& description)
{
    const auto pageWidth = description.Find(QZDescription::CUSTOM_PAGE_SIZE_RANGES, "Width");
    const auto pageHeight = description.Find(QZDescription::CUSTOM_PAGE_SIZE_RANGES, "Height");
    const auto printWidth = description.Find(QZDescription::CUSTOM_PRINT_SIZE_RANGES, "Width");
    const auto printHeight = description.Find(QZDescription::CUSTOM_PRINT_SIZE_RANGES, "Height");
    // Print sizes fall back on the page sizes. With only a page width in the description, two
    // controls are made from it, and both heights are left out because their statements are null.
    const std::pair<const wchar_t*, const QZStatement*> controls[] = {
        {Key::QZCustomPrintSizeWidth, printWidth ? printWidth : pageWidth},
        {Key::QZCustomPrintSizeHeight, printHeight ? printHeight : pageHeight},
        {Key::QZCustomDocumentSizeWidth, pageWidth},
        {Key::QZCustomDocumentSizeHeight, pageHeight},
    };
    // The size controls join the group of the page size, which is why the ordinary controls must
    // exist by now.
    const QZControl* pageSize = m_model->FindQZControlFromKeyword(Key::PageSize);
    const String group = pageSize ? pageSize->m_group : String(Key::Common);
    for (const auto& [keyword, statement] : controls) {
        if (!statement) continue;
        // The display name is the keyword without its first character.
        auto* control = static_cast<QZValueControl*>(
            m_model->CreateControl(group, UI_FLOAT_RANGE, L"", {keyword, String(keyword).substr(1)}, false));
        if (!control) continue;
        const VYXRANGE range = SizeRange(statement);
        // Two decimals go with bounds in hundredths.
        control->SetPrecision(2);
        control->SetRange(static_cast<long>(range.minimum), static_cast<long>(range.maximum));
        // Read back from the control, so SetRange has to come first. The minimum serves as default
        // and as current setting.
        const String minimum = StrFmt::GetTxt(control->m_minimum);
        control->SetPPDDefault(minimum, minimum);
        control->m_defaultSetting = minimum;
        control->m_setting = minimum;
        control->m_hidden = true;
        control->m_internal = true;
        control->m_resetClearsHidden = false;
    }
}

void QZParser::SetModelFields(const QZDescription& description)
{
    // A missing statement gives an empty text, so the fields below are overwritten in that case
    // too.
    const auto fact = [&](QZDescription::Fact which) {
        const QZStatement* statement = description.facts[which];
        return statement ? statement->Value() : String();
    };
    const auto offset = [&](std::string_view option) {
        const QZStatement* statement = description.Find(QZDescription::CUSTOM_PAGE_SIZE_RANGES, option);
        return statement ? statement->Value() : String();
    };
    const auto pairs = [&](QZDescription::List list, KeyValues& out) {
        for (const QZStatement* statement : description.lists[list])
            out.emplace_back(statement->Option(), statement->Value());
    };

    m_model->m_strPPDName = fact(QZDescription::FILE_NAME);
    m_model->m_strOEM = fact(QZDescription::MANUFACTURER);
    m_model->m_bColorDevice = fact(QZDescription::COLOR_DEVICE) == kTrue;
    // For PCL the default font of the model is left as it was.
    if (m_model->m_qzPDL != PDL_PCL) m_model->m_strDefaultFont = fact(QZDescription::DEFAULT_FONT);
    m_model->m_strHWMargin = fact(QZDescription::MARGINS);
    m_model->m_strWidthOffset = offset("WidthOffset");
    m_model->m_strHeightOffset = offset("HeightOffset");
    m_model->m_strOrientation = offset("Orientation");
    m_model->m_szCoverWidth = SizeRange(description.Find(QZDescription::COVER_SIZE_RANGES, "Width"));
    m_model->m_szCoverHeight = SizeRange(description.Find(QZDescription::COVER_SIZE_RANGES, "Height"));
    // What counts is whether the statement exists, not what its value says.
    m_model->SetCustomPrintSizePresence(description.Find(QZDescription::CUSTOM_PRINT_SIZE, "True"));

    pairs(QZDescription::DIMENSIONS, m_model->m_szPaperDimensions);
    pairs(QZDescription::IMAGEABLE_AREAS, m_model->m_szImageableAreas);
    for (const QZStatement* statement : description.lists[QZDescription::FEED_DIRECTIONS]) {
        const String direction = statement->Value();
        // Brings two spellings to one form: "1" and "ShortEdge" in any case become "1", everything
        // else, such as "LongEdge", becomes "0".
        const bool shortEdge = direction == L"1" || direction.CompareNoCase(L"ShortEdge") == 0;
        m_model->m_szShortEdgeFeed.emplace_back(statement->Option(), shortEdge ? L"1" : L"0");
    }
    for (const QZStatement* statement : description.lists[QZDescription::VALUES])
        m_model->AddVYXKeyValue(statement->Option(), statement->Value());
    for (const QZStatement* statement : description.lists[QZDescription::SPECIAL_OPTIONS])
        m_model->SetQZSpecialOption(QZKeyword(statement->option), statement->Value());
    for (const QZStatement* statement : description.lists[QZDescription::COMMENT_VALUES])
        m_model->SetCapAppOption(statement->Option(), statement->Value());
    for (const QZStatement* statement : description.lists[QZDescription::SHORTCUTS])
        m_model->m_szQZShortCutKeys.push_back(QZKeyword(statement->value));
    for (const QZStatement* statement : description.lists[QZDescription::FONTS])
        m_model->AddFont(statement->Option());
    // Must follow the loop above, so that fonts just added can be taken out again.
    for (const QZStatement* statement : description.lists[QZDescription::REMOVED_FONTS])
        m_model->RemoveUnnecessaryFont(statement->Option());

    // One control with the flag is enough, and |= never switches off what was set before. Entries
    // of controls that were not created are null.
    for (const QZSettingControl* control : m_controls) {
        if (!control) continue;
        m_model->m_isDynamic0 |= control->HasFlags(L"Dynamic");
        m_model->m_isDynamic1 |= control->HasFlags(L"CommandDyn");
    }
}

void QZParser::CreateConstraints(const QZDescription& description)
{
    // The number is only a first estimate: a constraint against a whole control makes one entry
    // for each option it blocks, and the table grows when needed.
    KnownConstraints known(description.constraints.size());
    const auto option = [this](const QZDescription::Setting& setting) {
        // A negative number means the control as a whole and becomes null.
        return setting.option < 0 ? nullptr : m_options[setting.control][setting.option];
    };

    const auto block = [&](QZOption* blocked, const QZDescription::Constraint& facts) {
        QZControl* const control = m_controls[facts.controlling.control];
        QZOption* const controlling = option(facts.controlling);
        // A reference to the slot itself, so that the assignment below enters the new constraint
        // in the table.
        QZConstraint*& constraint = known.Find(blocked, control, controlling);
        if (!constraint) {
            // A repeated constraint changes this object and makes no second one. The resolvable
            // and auto-solved marks of the first occurrence stay.
            constraint = new QZConstraint(control, controlling, true, facts.resolvable, false);
            constraint->m_autoSolved = facts.autoSolved;
            blocked->AddConstraint(constraint);
        } else if (!constraint->m_useGroups) {
            return;  // holds always, whatever further conditions say
        } else if (facts.conditions.empty()) {
            // A repeat without conditions makes the constraint hold at all times. If B blocks A
            // first under condition C and then without any, the groups no longer count, and a
            // later repeat under condition D returns above.
            constraint->m_useGroups = false;
        }
        for (const std::vector<QZDescription::Setting>& condition : facts.conditions) {
            // Each condition becomes a group of its own, added to those that earlier repeats have
            // left.
            QZConstraint::Group group;
            for (const QZDescription::Setting& setting : condition)
                group.push_back({m_controls[setting.control], option(setting)});
            constraint->SetExtraActives(group);
        }
    };

    const auto isBuilt = [this](const QZDescription::Setting& setting) {
        return m_controls[setting.control] != nullptr;
    };
    const auto areBuilt = [&](const std::vector<QZDescription::Setting>& settings) {
        return std::all_of(settings.begin(), settings.end(), isBuilt);
    };
    for (const QZDescription::Constraint& facts : description.constraints) {
        // One control that was not created drops the whole constraint. Leaving out just the
        // condition that names it would make the constraint hold in more cases than described.
        const bool canHold = isBuilt(facts.controlling) && isBuilt(facts.blocked) &&
                             std::all_of(facts.conditions.begin(), facts.conditions.end(), areBuilt);
        if (!canHold) continue;
        const std::vector<QZOption*>& options = m_options[facts.blocked.control];
        if (facts.blocked.option >= 0) {
            block(options[facts.blocked.option], facts);
            continue;
        }
        // No option is named, so all are blocked but None and False: of None, Staple and Punch the
        // last two. The index fits both lists because SetOption added the options in the
        // description's order. A value or note control has no options here and gets no constraint.
        for (size_t i = 0; i < options.size(); ++i)
            if (!IsNoneOrFalse(description.controls[facts.blocked.control].options[i].key))
                block(options[i], facts);
    }
}
