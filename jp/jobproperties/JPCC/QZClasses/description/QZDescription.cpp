/*
 * Builds a QZDescription from the statements of a printer description in PPD style. The first pass
 * sends statements by keyword to the handlers in kRules, which open or close blocks, add groups,
 * controls and options, or put a statement aside for later. Once all blocks are closed, custom
 * sizes are added, attributes are applied in the order of kAttributeRules, and constraints come
 * last because they hold positions of controls and options. A wrong close or an exceeded limit
 * ends the reading with an error, while unusable details give warnings at most. The result keeps
 * pointers to the statements and views of their text, so these have to outlive it.
 */
#include "QZDescription.h"

#include "QZDescriptionFile.h"
#include "jp/core/TextView.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <cstring>
#include <unordered_map>

namespace
{
// Passing one of the limits on nesting and counts ends the reading with an error; kMaxNumber only
// makes a single range or default unusable.
constexpr size_t kMaxNesting = 100;
constexpr size_t kMaxControls = 10000;
constexpr size_t kMaxGroups = 10000;
constexpr size_t kMaxOptions = 1000000;
constexpr size_t kMaxConstraints = 5000000;  ///< with their conditions, for each option that they block
constexpr double kMaxNumber = 1e9;

/// Numbered keys differ at their ends.
bool IsSameKey(std::string_view a, std::string_view b)
{
    // The result is that of a == b alone. Size and last character come first because "Tray1" and
    // "Tray2" are then told apart without comparing the part they share.
    return a.size() == b.size() && (a.empty() || a.back() == b.back()) && a == b;
}

/// "*PageSize" and "PageSize" are the same name.
std::string_view WithoutStar(std::string_view keyword)
{
    if (StartsWith(keyword, "*")) keyword.remove_prefix(1);
    return keyword;
}

template <typename Number>
bool ReadNumber(std::string_view text, Number& number)
{
    // The whole text has to be a number: "12pt" leaves "pt" over and is refused, as are an empty
    // text, a leading space and a leading plus sign.
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size();
}

bool ReadNumber(std::string_view text, int& number, int minimum, int maximum)
{
    return ReadNumber(text, number) && number >= minimum && number <= maximum;
}

/// Positions by key; the first one counts.
using KeyTable = std::unordered_map<std::string_view, int>;

/// So many keys are found faster one by one than in a table.
constexpr size_t kFewOptions = 32;

struct ControlType {
    std::string_view name;
    CTRL_UITYPE type;
};
// "PickMany" is taken as a choice of one. The names are compared exactly, so another spelling
// makes the control unknown.
constexpr ControlType kControlTypes[] = {
    {"PickOne", UI_PICK_ONE}, {"PickMany", UI_PICK_ONE},      {"Boolean", UI_BOOLEAN},
    {"Range", UI_RANGE},      {"FloatRange", UI_FLOAT_RANGE}, {"Note", UI_NOTE},
};
}  // namespace

String QZDisplayName::Get(std::string_view key) const
{
    // The file is needed only to decode a text, so a name without text may come without a file; it
    // then shows the key itself.
    return text.empty() ? StrFmt::string2String(key.data(), key.size()) : file->DecodeHexRuns(text);
}

String QZKeyword(std::string_view name)
{
    // The star is taken off before one is put in front, so "PageSize" and "*PageSize" both give
    // "*PageSize".
    name = WithoutStar(name);
    if (name == "QZ_COPIES") return Key::NumCopies;
    return L'*' + StrFmt::string2String(name.data(), name.size());
}

// Parts are trimmed and empty ones dropped, so "A | | B" split at the bar gives two parts, and a
// part's index does not tell how many separators stood before it.
std::vector<std::string_view> SplitList(std::string_view text, char separator)
{
    std::vector<std::string_view> parts;
    while (!text.empty()) {
        const size_t end = std::min(text.find(separator), text.size());
        const std::string_view part = Trim(text.substr(0, end));
        if (!part.empty()) parts.push_back(part);
        // The last part has no separator behind it; the limit keeps the step from going past the
        // end of the text.
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return parts;
}

/// One run over the statements, then over what they say of each control. A step answers false when the error
/// is set, which ends the reading.
class QZDescriptionReader
{
public:
    QZDescriptionReader(QZDescription& out, QZLoadError& error, std::vector<QZLoadError>& warnings)
        : m_out(out), m_error(error), m_warnings(warnings)
    {
    }

    // The order of the steps matters. Custom sizes must exist before a default or a constraint can
    // name them. Attributes may add groups and may put an option in front of the others, which
    // moves all positions, so the ungrouped controls and the constraints have to wait for them.
    bool Read(const QZStatements& statements)
    {
        if (!statements.empty() && statements[0].keyword != "*PPD-Adobe")
            Warn(statements[0], "the description does not begin with \"*PPD-Adobe\"");
        for (const QZStatement& statement : statements)
            if (!ReadStatement(statement)) return false;
        // The innermost open block is reported, at the statement that opened it, since the end of
        // the description would not show where the fault lies.
        if (!m_blocks.empty()) return Fail(*m_blocks.back().opening, "the block is not closed");

        AddCustomSize("PageSize", "CustomPageSize0", QZDescription::CUSTOM_PAGE_SIZE);
        AddCustomSize("QZPrintSize", "CustomPrintSize", QZDescription::CUSTOM_PRINT_SIZE);
        ReadAttributes();
        // A single extended statement anywhere turns this off; ungrouped controls then stay
        // without a group.
        if (std::none_of(statements.begin(), statements.end(), IsExtension)) GatherUngroupedControls();
        return ReadConstraints();
    }

private:
    using Handler = bool (QZDescriptionReader::*)(const QZStatement&, int);
    // The meaning of the argument depends on the handler: a fact, a list, an attribute or the kind
    // of block to close.
    struct Rule {
        std::string_view keyword;
        Handler handle;
        int argument = 0;
    };
    // Ends with an entry without a handler, at which FindRule stops.
    static const Rule kRules[];

    enum BlockKind { GROUP, SUB_GROUP, CONTROL };
    // Marks the block of a control that is not taken over. The block is still opened, so that its
    // options are swallowed and its closing statement finds a partner.
    static constexpr int kPassedOver = -1;
    // The key is kept as the opening statement wrote it, apart from the star of a control, because
    // Close compares it with the closing statement.
    struct Block {
        BlockKind kind;
        std::string_view key;
        const QZStatement* opening;
        int position = kPassedOver;  ///< of the group or the control
    };

    using AttributeReader = bool (QZDescriptionReader::*)(QZDescription::Control&, const QZStatement&);
    // Ties an attribute to the method that checks and stores it; a false answer from that method
    // becomes a warning.
    struct AttributeRule {
        QZDescription::Attribute attribute;
        AttributeReader read;
    };
    static const AttributeRule kAttributeRules[];

    // Attributes wait here until all controls are known, so a statement may name a control that is
    // opened further down.
    struct PendingAttribute {
        QZDescription::Attribute attribute;
        int control;  ///< -1: the statement names it
        const QZStatement* statement;
    };

    // ---------------------------------------------------------------- Messages

    bool Fail(const QZStatement& statement, const String& text)
    {
        // Answers false so that a step can return the call directly and end the reading.
        m_error = statement.ErrorHere(text);
        return false;
    }

    void Warn(const QZStatement& statement, const char* text)
    {
        // Warnings beyond the limit are dropped, and the reading goes on.
        if (m_warnings.size() < kMaxWarnings) m_warnings.push_back(statement.ErrorHere(text));
    }

    // ---------------------------------------------------------------- Statements

    static const Rule* FindRule(std::string_view keyword)
    {
        // Built once, at the first call, and shared by all readers. If a keyword stood in kRules
        // twice, emplace would keep the first entry.
        static const auto rules = [] {
            std::unordered_map<std::string_view, const Rule*> map;
            for (const Rule* rule = kRules; rule->handle; ++rule)
                map.emplace(rule->keyword, rule);
            return map;
        }();
        const auto found = rules.find(keyword);
        return found == rules.end() ? nullptr : found->second;
    }

    // Within a control its own keyword comes first, so a control whose name also stands in kRules
    // still gets its options. The rules come before the "*Default" prefix, which is why
    // "*DefaultFont" is kept as a fact and not as the default of a control. Unknown keywords are
    // passed over without a warning.
    bool ReadStatement(const QZStatement& statement)
    {
        const bool inControl = !m_blocks.empty() && m_blocks.back().kind == CONTROL;
        if (inControl && WithoutStar(statement.keyword) == m_blocks.back().key) return ReadOption(statement);
        if (const Rule* rule = FindRule(statement.keyword))
            return (this->*rule->handle)(statement, rule->argument);
        if (StartsWith(statement.keyword, "*Default"))
            m_attributes.push_back({QZDescription::DEFAULT, -1, &statement});
        return true;
    }

    bool KeepFirst(const QZStatement& statement, int fact)
    {
        // A later statement with the same keyword has no effect.
        if (!m_out.facts[fact]) m_out.facts[fact] = &statement;
        return true;
    }

    bool KeepAll(const QZStatement& statement, int list)
    {
        m_out.lists[list].push_back(&statement);
        return true;
    }

    bool KeepFirstOfOption(const QZStatement& statement, int list)
    {
        // The table serves as a set of the options seen in this list; the stored 0 is not used.
        if (m_listEntries[list].emplace(statement.option, 0).second) KeepAll(statement, list);
        return true;
    }

    /// `*ParamCustomPageSize Width: 1 points 283 936`
    bool KeepSizeRange(const QZStatement& statement, int list)
    {
        // The first two words, "1 points" in the example, are skipped, and 283 and 936 are
        // checked. A range that fails is not entered in the list, so a later usable one for the
        // same option still counts. The comparison of the bounds also refuses a bound that is not
        // a number.
        std::string_view text = statement.value;
        TakeWord(text);
        TakeWord(text);
        double low = 0;
        double high = 0;
        if (ReadNumber(TakeWord(text), low) && ReadNumber(TakeWord(text), high) && low <= high &&
            high <= kMaxNumber)
            return KeepFirstOfOption(statement, list);
        Warn(statement, "the range cannot be used");
        return true;
    }

    // A statement with an option names its control and is resolved after the first pass; one
    // without belongs to the control whose block is innermost. Inside a control that was passed
    // over, an unnamed attribute is dropped without a warning.
    bool KeepAttribute(const QZStatement& statement, int attribute)
    {
        const bool named = !statement.option.empty();
        const bool inControl = !m_blocks.empty() && m_blocks.back().kind == CONTROL;
        if (!named && !inControl) {
            Warn(statement, "the statement names no control");
            return true;
        }
        const int control = named ? -1 : m_blocks.back().position;
        if (named || control != kPassedOver)
            m_attributes.push_back({static_cast<QZDescription::Attribute>(attribute), control, &statement});
        return true;
    }

    bool KeepConstraint(const QZStatement& statement, int /*unused*/)
    {
        // Kept until the end, because a constraint may name controls and options that come later.
        m_constraints.push_back(&statement);
        return true;
    }

    // ---------------------------------------------------------------- Groups

    static std::string_view GroupKey(std::string_view key)
    {
        // Every place that stores or looks up a group has to use this, or the group and its
        // controls would carry different keys.
        return key == "InstallableOptions" ? "QZPPInstallableOptions" : key;
    }

    // Returns the position of the group, new or known. The first name that is not empty stays, so
    // a group first mentioned without a name gets one from a later statement.
    int AddGroup(std::string_view key, const QZDisplayName& name)
    {
        const int next = static_cast<int>(m_out.groups.size());
        const auto [known, isNew] = m_groups.emplace(key, next);
        if (isNew) {
            m_out.groups.push_back({key, name, 0, 0, {}});
            // Grows along with the groups, so that one position serves both lists.
            m_subGroups.emplace_back();
        }
        QZDisplayName& present = m_out.groups[known->second].name;
        if (present.text.empty()) present = name;
        return known->second;
    }

    // Sub-groups are unique within their group only. As with groups, a repeated statement fills in
    // a name or flags that are still empty but replaces nothing.
    void AddSubGroup(int group, std::string_view key, const QZDisplayName& name, std::string_view boxFlags)
    {
        std::vector<QZDescription::SubGroup>& subGroups = m_out.groups[group].subGroups;
        const auto [known, isNew] = m_subGroups[group].emplace(key, static_cast<int>(subGroups.size()));
        if (isNew) {
            subGroups.push_back({key, name, boxFlags});
            ++m_subGroupCount;
        }
        QZDescription::SubGroup& subGroup = subGroups[known->second];
        if (subGroup.name.text.empty()) subGroup.name = name;
        if (subGroup.boxFlags.empty()) subGroup.boxFlags = boxFlags;
    }

    static bool IsExtension(const QZStatement& statement)
    {
        return StartsWith(statement.keyword, "*%VYX") || StartsWith(statement.keyword, "*OpenUIVYX");
    }

    /// Controls without a group are not shown, and a plain description keeps even its page size so.
    void GatherUngroupedControls()
    {
        // Controls join a "General" group that exists already; otherwise one is made, but only if
        // some control needs it.
        static constexpr std::string_view kGeneral = "General";
        bool isUsed = false;
        for (QZDescription::Control& control : m_out.controls) {
            if (!control.group.empty()) continue;
            control.group = kGeneral;
            isUsed = true;
        }
        // Putting the group in front moves the others by one, so the positions in m_groups and
        // m_subGroups no longer fit afterwards. No group may be added or looked up by position
        // after this step.
        if (isUsed && m_groups.count(kGeneral) == 0)
            m_out.groups.insert(m_out.groups.begin(), {kGeneral, {}, 0, 0, {}});
    }

    bool CheckGroupCount(const QZStatement& statement)
    {
        // Groups and sub-groups share one limit. Callers check after adding.
        return m_out.groups.size() + m_subGroupCount <= kMaxGroups ||
               Fail(statement, "the description has too many groups");
    }

    /// `*%VYXGroup FPMedia/Media: "2502 M"`
    bool ReadGroup(const QZStatement& statement, int /*unused*/)
    {
        // In the example "2502" is the icon and "M" the hot key. Both are optional, but a hot key
        // cannot stand without an icon, because the first word is always read as the icon.
        const int position = AddGroup(GroupKey(statement.option), {statement.file, statement.optionText});
        std::string_view look = statement.value;
        const std::string_view icon = TakeWord(look);
        const std::string_view hotKey = TakeWord(look);
        if (icon.empty()) return CheckGroupCount(statement);

        QZDescription::Group& group = m_out.groups[position];
        // A hot key longer than one character is refused before the icon is read, so the group
        // then takes neither.
        if (hotKey.size() > 1 || !ReadNumber(icon, group.icon, 1, 1000000))
            Warn(statement, "icon or hot key cannot be used");
        else if (!hotKey.empty())
            group.hotKey = hotKey[0];
        return CheckGroupCount(statement);
    }

    /// `*%VYXSubGroup FPFinishing|FPStapler/Stapler: "Align"`
    bool ReadSubGroup(const QZStatement& statement, int /*unused*/)
    {
        const std::vector<std::string_view> keys = SplitList(statement.option);
        // The group need not be known yet: it is added without a name, which a later statement can
        // supply. Any other number of keys adds nothing.
        if (keys.size() == 2)
            AddSubGroup(AddGroup(GroupKey(keys[0]), {}), keys[1], {statement.file, statement.optionText},
                        statement.value);
        else
            Warn(statement, "the statement names no sub-group");
        return CheckGroupCount(statement);
    }

    // ---------------------------------------------------------------- Blocks

    const Block* FindBlock(BlockKind kind) const
    {
        // Searches from the innermost block outwards. The pointer is valid only until a block is
        // added or removed.
        const auto found = std::find_if(m_blocks.rbegin(), m_blocks.rend(),
                                        [kind](const Block& block) { return block.kind == kind; });
        return found == m_blocks.rend() ? nullptr : &*found;
    }

    bool Open(const Block& block)
    {
        m_blocks.push_back(block);
        // The block is added before the check, so the one hundred and first open block is the one
        // that fails.
        return m_blocks.size() <= kMaxNesting || Fail(*block.opening, "the blocks are nested too deeply");
    }

    bool OpenGroup(const QZStatement& statement, int /*unused*/)
    {
        const int group = AddGroup(GroupKey(statement.value), {statement.file, statement.valueText});
        // The block keeps the key as written, not the one from GroupKey, so "*CloseGroup:
        // InstallableOptions" still matches its opening.
        return CheckGroupCount(statement) && Open({GROUP, statement.value, &statement, group});
    }

    bool OpenSubGroup(const QZStatement& statement, int /*unused*/)
    {
        const Block* group = FindBlock(GROUP);
        if (group)
            AddSubGroup(group->position, statement.value, {statement.file, statement.valueText}, {});
        else
            Warn(statement, "the sub-group stands in no group");
        // The block is opened even without a group around it, or its closing statement would end
        // the reading.
        return CheckGroupCount(statement) && Open({SUB_GROUP, statement.value, &statement});
    }

    /// `*OpenUI *Key/Name: PickOne`
    bool OpenControl(const QZStatement& statement, int /*unused*/)
    {
        // Controls do not nest. An open one is ended as Close would do it, including the options
        // of a Boolean, and its block is taken out even if groups were opened after it. The
        // pointer must not be used after the erase.
        if (const Block* outer = FindBlock(CONTROL)) {
            Warn(statement, "the control before this one is not closed");
            AddYesAndNo(statement, outer->position);
            m_blocks.erase(m_blocks.begin() + (outer - m_blocks.data()));
        }
        const std::string_view key = WithoutStar(statement.option);
        // Starts as passed over; only the last branch below gives the block a position. The
        // options of a repeated control are thus ignored instead of being added to the first one.
        Block block{CONTROL, key, &statement};
        const auto type = std::find_if(std::begin(kControlTypes), std::end(kControlTypes),
                                       [&](const ControlType& t) { return t.name == statement.value; });
        const int next = static_cast<int>(m_out.controls.size());
        if (key == kPageRegion) {
            // It repeats the page size for a part of the job that no window shows.
        } else if (type == std::end(kControlTypes)) {
            Warn(statement, "the kind of the control is unknown");
        } else if (key.empty() || m_controls.count(key) > 0) {
            Warn(statement, "the control exists already");
        } else if (m_out.controls.size() == kMaxControls) {
            return Fail(statement, "the description has too many controls");
        } else {
            // AddControl appends, so the count from before the call is the position of the new
            // control.
            block.position = next;
            AddControl(statement, key, type->type);
        }
        return Open(block);
    }

    // Takes group and sub-group from the blocks that are open now; an attribute may replace them
    // later. A sub-group counts only together with a group.
    void AddControl(const QZStatement& statement, std::string_view key, CTRL_UITYPE type)
    {
        QZDescription::Control control;
        control.key = key;
        control.name = {statement.file, statement.optionText};
        control.type = type;
        // A precision attribute, if there is one, is applied later and replaces this.
        if (type == UI_FLOAT_RANGE) control.precision = 2;
        const Block* group = FindBlock(GROUP);
        const Block* subGroup = FindBlock(SUB_GROUP);
        if (group) control.group = GroupKey(group->key);
        if (group && subGroup) control.subGroup = subGroup->key;
        m_controls.emplace(key, static_cast<int>(m_out.controls.size()));
        m_out.controls.push_back(std::move(control));
        // Keeps m_options as long as the list of controls, even though the table stays empty while
        // the control has few options.
        m_options.emplace_back();
    }

    // Only the innermost block can be closed, and the kind has to fit. An empty value closes it
    // without naming it; otherwise the part before a slash is compared, so "*PageSize/Media"
    // closes the block of "PageSize". Anything else is an error, since it would be unclear where
    // the following statements belong.
    bool Close(const QZStatement& statement, int kind)
    {
        const std::string_view value = Trim(statement.value.substr(0, statement.value.find('/')));
        const bool matches = !m_blocks.empty() && m_blocks.back().kind == kind &&
                             (value.empty() || WithoutStar(value) == WithoutStar(m_blocks.back().key));
        if (!matches) return Fail(statement, "the statement closes no open block");
        // Must run before the block goes, as the block holds the position of the control.
        if (kind == CONTROL) AddYesAndNo(statement, m_blocks.back().position);
        m_blocks.pop_back();
        return true;
    }

    void AddYesAndNo(const QZStatement& statement, int control)
    {
        if (control == kPassedOver || m_out.controls[control].type != UI_BOOLEAN) return;
        // A Boolean that lists its own options keeps them. Otherwise it gets "False" and "True",
        // in this order, with the keys as names.
        if (!m_out.controls[control].options.empty()) return;
        for (const std::string_view key : {"False", "True"})
            AddOption(control, key, {statement.file, key});
    }

    bool ReadOption(const QZStatement& statement)
    {
        const int control = m_blocks.back().position;
        // Here end the options of a control that was passed over, before they count towards the
        // limit.
        if (control == kPassedOver || statement.option.empty()) return true;
        if (m_optionCount == kMaxOptions) return Fail(statement, "the description has too many options");
        AddOption(control, statement.option, {statement.file, statement.optionText});
        return true;
    }

    void AddOption(int control, std::string_view key, const QZDisplayName& name)
    {
        // The first option with a key stays, together with its name. IndexOptions relies on keys
        // without duplicates.
        if (FindOption(control, key) >= 0) return;
        std::vector<QZDescription::Option>& options = m_out.controls[control].options;
        options.push_back({key, name});
        ++m_optionCount;
        IndexOptions(control);
    }

    /// Goes on behind the last indexed option.
    void IndexOptions(int control)
    {
        // Up to 32 options the table stays empty. The 33rd makes the loop start at 0 and enter all
        // of them; after that each call adds only the new one. This works because the size of the
        // table equals the number of options entered so far.
        const std::vector<QZDescription::Option>& options = m_out.controls[control].options;
        KeyTable& table = m_options[control];
        if (options.size() <= kFewOptions) return;
        for (size_t i = table.size(); i < options.size(); ++i)
            table.emplace(options[i].key, static_cast<int>(i));
    }

    /// -1 when the control has no such option.
    int FindOption(int control, std::string_view key) const
    {
        const std::vector<QZDescription::Option>& options = m_out.controls[control].options;
        // The threshold has to be the same as in IndexOptions, or the search would go to a table
        // that has not been filled.
        if (options.size() > kFewOptions) return Find(m_options[control], key);
        for (size_t i = 0; i < options.size(); ++i)
            if (IsSameKey(options[i].key, key)) return static_cast<int>(i);
        return -1;
    }

    int FindControl(std::string_view key) const { return Find(m_controls, key); }

    static int Find(const KeyTable& table, std::string_view key)
    {
        const auto found = table.find(key);
        return found == table.end() ? -1 : found->second;
    }

    // Adds the option only if the control exists and the description declares the custom size for
    // "True". Without a text in the declaration the option is named "Custom".
    void AddCustomSize(std::string_view control, std::string_view option, QZDescription::List declaration)
    {
        const int position = FindControl(control);
        const QZStatement* statement = m_out.Find(declaration, "True");
        if (position < 0 || !statement) return;
        const std::string_view name = statement->optionText.empty() ? "Custom" : statement->optionText;
        AddOption(position, option, {statement->file, name});
    }

    // ---------------------------------------------------------------- Attributes

    void ReadAttributes()
    {
        // One row for each control with one place for each attribute. The first statement in the
        // description wins, whether it stood inside the control or named it from elsewhere.
        std::vector<std::array<const QZStatement*, QZDescription::ATTRIBUTES>> first(m_out.controls.size());
        for (const PendingAttribute& pending : m_attributes) {
            const int control = FindControl(pending);
            if (control < 0) continue;
            const QZStatement*& statement = first[control][pending.attribute];
            if (!statement) statement = pending.statement;
        }
        // Goes by the order of the rules, not of the statements, so a unit counts for a range that
        // was written before it. If the first statement turns out unusable, a second one is not
        // tried.
        for (size_t i = 0; i < first.size(); ++i)
            for (const AttributeRule* rule = kAttributeRules; rule->read; ++rule)
                if (const QZStatement* statement = first[i][rule->attribute])
                    if (!(this->*rule->read)(m_out.controls[i], *statement))
                        Warn(*statement, "the value cannot be used for this control");
    }

    int FindControl(const PendingAttribute& pending)
    {
        // A statement from inside a control already carries the position. For a default the name
        // is the rest of the keyword: "*DefaultPageSize" gives "PageSize".
        if (pending.control >= 0) return pending.control;
        const bool isDefault = pending.attribute == QZDescription::DEFAULT;
        const std::string_view key = isDefault ? pending.statement->keyword.substr(strlen("*Default"))
                                               : WithoutStar(pending.statement->option);
        const int control = FindControl(key);
        // Descriptions give defaults for much that is no control, such as "*DefaultColorSpace".
        if (control < 0 && (!isDefault || StartsWith(key, "QZ")))
            Warn(*pending.statement, "the control is unknown");
        return control;
    }

    bool ReadGroupName(QZDescription::Control& control, const QZStatement& statement)
    {
        const std::vector<std::string_view> keys = SplitList(statement.value);
        // One key names a group, two name a group and its sub-group.
        if (keys.empty() || keys.size() > 2) return false;
        control.group = GroupKey(keys[0]);
        // With a single key the sub-group from the surrounding block is cleared, as it belongs to
        // the former group.
        control.subGroup = keys.size() == 2 ? keys[1] : std::string_view();
        // The control may name a group that no other statement declares; it is added without a
        // name so that it exists in the result.
        const int group = AddGroup(control.group, {});
        if (!control.subGroup.empty()) AddSubGroup(group, control.subGroup, {}, {});
        return true;
    }

    bool ReadFlags(QZDescription::Control& control, const QZStatement& statement)
    {
        // The text is kept as a whole; only "UIRadio" is acted on here, and only for a control
        // that picks one option.
        control.flags = statement.value;
        const std::vector<std::string_view> flags = SplitList(statement.value);
        const bool radio = std::find(flags.begin(), flags.end(), "UIRadio") != flags.end();
        if (radio && control.type == UI_PICK_ONE) control.type = UI_RADIO;
        return true;
    }

    bool ReadType(QZDescription::Control& control, const QZStatement& statement)
    {
        int type = 0;
        if (!ReadNumber(Trim(statement.value), type, UI_PICK_ONE, UI_PUNCH_HOLE_TYPE)) return false;
        // Stored beside the type from the opening statement, which the other readers go on using
        // to tell values, notes and options apart.
        control.fixedType = static_cast<CTRL_UITYPE>(type);
        return true;
    }

    static bool IsValue(const QZDescription::Control& control)
    {
        return control.type == UI_RANGE || control.type == UI_FLOAT_RANGE;
    }

    bool ReadPrecision(QZDescription::Control& control, const QZStatement& statement)
    {
        // The places 0 to 6 are those that QZValueControl::SetPrecision accepts.
        return IsValue(control) && ReadNumber(Trim(statement.value), control.precision, 0, 6);
    }

    bool ReadUnit(QZDescription::Control& control, const QZStatement& statement)
    {
        const std::string_view unit = Trim(statement.value);
        const bool known = unit == "Point" || unit == "Inch" || unit == "MM";
        // Plain "Range" controls take no unit.
        if (control.type != UI_FLOAT_RANGE || !known) return false;
        control.unit = unit;
        return true;
    }

    /// A decimal for a control with a unit, else a whole number.
    static bool ReadValue(const QZDescription::Control& control, std::string_view text, double& value)
    {
        // With a unit "8.5" is read as a decimal. Without one the whole number ends at the point,
        // ".5" is left over, and the text is refused.
        long whole = 0;
        const bool read = control.unit.empty() ? ReadNumber(text, whole) : ReadNumber(text, value);
        if (control.unit.empty()) value = static_cast<double>(whole);
        return read && std::abs(value) <= kMaxNumber;
    }

    // Expects a minimum, a maximum and, if wanted, a whole increment; a fourth word makes the
    // statement unusable. Everything is checked before anything is stored, so a bad increment does
    // not leave half a range behind. The bounds are stored as their text, not as the numbers read
    // here.
    bool ReadRange(QZDescription::Control& control, const QZStatement& statement)
    {
        std::string_view text = statement.value;
        const std::string_view minimum = TakeWord(text);
        const std::string_view maximum = TakeWord(text);
        const std::string_view increment = TakeWord(text);
        double low = 0;
        double high = 0;
        const bool read = IsValue(control) && ReadValue(control, minimum, low) &&
                          ReadValue(control, maximum, high) && low <= high && TakeWord(text).empty();
        int step = 1;
        if (!read || (!increment.empty() && !ReadNumber(increment, step, 1, 1000000000))) return false;
        control.minimum = minimum;
        control.maximum = maximum;
        control.increment = step;
        return true;
    }

    bool ReadMaxLength(QZDescription::Control& control, const QZStatement& statement)
    {
        return control.type == UI_NOTE && ReadNumber(Trim(statement.value), control.maxLength, 1, 1024);
    }

    bool ReadUpdates(QZDescription::Control& control, const QZStatement& statement)
    {
        // An item may stand without a value here, while ReadDisabledBy requires one.
        return ReadItems(statement, control.updates, false);
    }

    bool ReadDisabledBy(QZDescription::Control& control, const QZStatement& statement)
    {
        return ReadItems(statement, control.disabledBy, true);
    }

    bool ReadHidden(QZDescription::Control& control, const QZStatement& statement)
    {
        control.hiddenFor = statement.value;
        return true;
    }

    bool ReadIcons(QZDescription::Control& control, const QZStatement& statement)
    {
        // Read into a list of its own, so one bad item leaves the control without any of these
        // icons. An item has to name an option of the control or "*", and its value has to be a
        // whole number.
        std::vector<QZDescription::Item> icons;
        if (!ReadItems(statement, icons, true)) return false;
        int id = 0;
        for (const QZDescription::Item& icon : icons)
            if (!ReadNumber(icon.value, id) || (icon.key != "*" && !FindOption(control, icon.key)))
                return false;
        control.icons = std::move(icons);
        return true;
    }

    bool ReadAvailableBits(QZDescription::Control& control, const QZStatement& statement)
    {
        std::vector<QZDescription::Item> items;
        if (!ReadItems(statement, items, true)) return false;
        // The first loop only checks and the second one stores, so an unknown option near the end
        // does not leave bits on the options before it.
        int bits = 0;
        for (const QZDescription::Item& item : items)
            if (!ReadNumber(item.value, bits) || !FindOption(control, item.key)) return false;
        for (const QZDescription::Item& item : items)
            ReadNumber(item.value, FindOption(control, item.key)->availableBits);
        return true;
    }

    // A value needs a default that can be read as its range is, but it is not compared with the
    // range. A note takes any text. For other controls the default has to be an option or the one
    // that leaves the choice to the printer, which is added if it is missing.
    bool ReadDefault(QZDescription::Control& control, const QZStatement& statement)
    {
        double value = 0;
        if (IsValue(control) && !ReadValue(control, Trim(statement.value), value)) return false;
        const bool hasOptions = !IsValue(control) && control.type != UI_NOTE;
        if (hasOptions && !FindOption(control, statement.value)) {
            if (!IsPrinterDefault(control, statement.value)) return false;
            const QZDisplayName name{statement.file, statement.valueText};
            control.options.insert(control.options.begin(), {statement.value, name});
            const int position = static_cast<int>(&control - m_out.controls.data());
            // The new first option moves all others by one, so the old entries are wrong. Clearing
            // the table makes IndexOptions start again at 0.
            m_options[position].clear();
            IndexOptions(position);
        }
        control.defaultValue = &statement;
        return true;
    }

    /// "QZDuplexDEF" of "*QZDuplex" leaves the choice to the printer; it need not stand among the options.
    static bool IsPrinterDefault(const QZDescription::Control& control, std::string_view option)
    {
        // The prefix is tested first because substr throws when the option is shorter than the
        // key.
        return StartsWith(option, control.key) && option.substr(control.key.size()) == "DEF";
    }

    /// "name=value" items; where the value may be missing it is empty.
    static bool ReadItems(const QZStatement& statement, std::vector<QZDescription::Item>& items,
                          bool needsValue)
    {
        // Splits each part at its first equals sign, so "A=b=c" has the value "b=c". A part
        // without a name, such as "=x", makes the whole statement unusable, and the caller's list
        // then stays as it was.
        std::vector<QZDescription::Item> read;
        for (const std::string_view part : SplitList(statement.value)) {
            const size_t equals = part.find('=');
            const bool hasValue = equals != std::string_view::npos;
            if (equals == 0 || (needsValue && !hasValue)) return false;
            read.push_back({Trim(part.substr(0, equals)),
                            hasValue ? Trim(part.substr(equals + 1)) : std::string_view()});
        }
        items = std::move(read);
        return true;
    }

    QZDescription::Option* FindOption(QZDescription::Control& control, std::string_view key)
    {
        // The position comes from the address, so the control must be an element of m_out.controls
        // and not a copy. The pointer returned is valid only until options are added.
        const int position = FindOption(static_cast<int>(&control - m_out.controls.data()), key);
        return position < 0 ? nullptr : &control.options[position];
    }

    // ---------------------------------------------------------------- Constraints

    bool ReadConstraints()
    {
        // A statement with "Both" gives two constraints, so this is a starting size and not a
        // limit.
        m_out.constraints.reserve(m_constraints.size());
        for (const QZStatement* statement : m_constraints) {
            const bool extended = statement->keyword == "*%VYXUIConstraints";
            // False comes only from AddConstraint when the limit is passed; a constraint that
            // cannot be read is left out and the next one follows.
            if (!(extended ? ReadExtendedConstraint(*statement) : ReadConstraint(*statement))) return false;
        }
        return true;
    }

    /// `*UIConstraints: *A a *B b`
    bool ReadConstraint(const QZStatement& statement)
    {
        QZDescription::Constraint constraint;
        return !ReadPair(statement, statement.value, constraint) || AddConstraint(statement, constraint);
    }

    /// `*%VYXUIConstraints Auto: "*A a *B b | *C c *D d | *E e"`
    bool ReadExtendedConstraint(const QZStatement& statement)
    {
        // The example gives "A a" as controlling, "B b" as blocked, and two groups of conditions:
        // one with "C c" and "D d", one with "E e". Any part that cannot be read drops the whole
        // constraint, because without one of its conditions it would say something else.
        QZDescription::Constraint constraint;
        bool both = false;
        for (const std::string_view word : SplitList(statement.option)) {
            if (word == "Auto") {
                constraint.autoSolved = true;
            } else if (word == "Fixed") {
                constraint.resolvable = false;
            } else if (word == "Both") {
                both = true;
            } else {
                Warn(statement, "the kind of the constraint is unknown");
                return true;
            }
        }
        const std::vector<std::string_view> parts = SplitList(statement.value);
        if (!ReadPair(statement, parts.empty() ? std::string_view() : parts[0], constraint)) return true;
        for (size_t i = 1; i < parts.size(); ++i) {
            constraint.conditions.emplace_back();
            // Each call of ReadSetting takes its words off the text, which ends the loop.
            for (std::string_view text = parts[i]; !Trim(text).empty();) {
                QZDescription::Setting condition;
                if (!ReadSetting(statement, text, condition)) return true;
                // The blocked or controlling side may name a whole control, but a condition needs
                // a certain option.
                if (condition.option < 0) {
                    Warn(statement, "a condition names no option");
                    return true;
                }
                constraint.conditions.back().push_back(condition);
            }
        }
        if (!AddConstraint(statement, constraint)) return false;
        // For "Both" the same conditions are added a second time with the two sides exchanged; the
        // first constraint is already stored as a copy.
        std::swap(constraint.controlling, constraint.blocked);
        return !both || AddConstraint(statement, constraint);
    }

    bool ReadPair(const QZStatement& statement, std::string_view text, QZDescription::Constraint& constraint)
    {
        // The controlling setting stands first and the blocked one second; each call leaves the
        // text behind what it has read.
        if (!ReadSetting(statement, text, constraint.controlling)) return false;
        if (!ReadSetting(statement, text, constraint.blocked)) return false;
        if (Trim(text).empty()) return true;
        Warn(statement, "the constraint names more than two settings");
        return false;
    }

    /// The next "*Keyword option" or "*Keyword" of a text; false with a warning when it names nothing.
    bool ReadSetting(const QZStatement& statement, std::string_view& text, QZDescription::Setting& setting)
    {
        std::string_view key = WithoutStar(TakeWord(text));
        // The option is read from a copy, since the next word may be the keyword of the next
        // setting. In "*A *B b" the word "*B" is no option of A, so the text stays in front of it
        // for the next call.
        std::string_view rest = text;
        std::string_view option = TakeWord(rest);
        if (StartsWith(option, "*"))
            option = {};
        else
            text = rest;
        // The page region is never taken over as a control, so constraints on it are dropped
        // without a warning.
        if (key == kPageRegion) return false;
        if (key == "CustomPageSize") {
            // Plain descriptions name the custom size by its own statement.
            key = "PageSize";
            option = "CustomPageSize0";
        }
        // An option of -1 stands for the whole control. It is accepted only if the text names no
        // option; an option that is named but unknown gives a warning.
        setting.control = FindControl(key);
        setting.option = setting.control < 0 || option.empty() ? -1 : FindOption(setting.control, option);
        if (setting.control >= 0 && (option.empty() || setting.option >= 0)) return true;
        if (setting.control >= 0)
            Warn(statement, "the option is unknown");
        else if (statement.keyword != "*NonUIConstraints")  // these name much that is no control
            Warn(statement, "the control is unknown");
        return false;
    }

    bool AddConstraint(const QZStatement& statement, const QZDescription::Constraint& constraint)
    {
        // The cost is one plus the number of conditions, times the number of options if a whole
        // control is blocked. With 3 conditions and a blocked control of 40 options that is 4 * 40
        // = 160.
        size_t cost = 1;
        for (const std::vector<QZDescription::Setting>& group : constraint.conditions)
            cost += group.size();
        if (constraint.blocked.option < 0) cost *= m_out.controls[constraint.blocked.control].options.size();
        m_constraintCost += cost;
        if (m_constraintCost > kMaxConstraints)
            return Fail(statement, "the description has too many constraints");
        m_out.constraints.push_back(constraint);
        return true;
    }

    static constexpr std::string_view kPageRegion = "PageRegion";

    QZDescription& m_out;
    QZLoadError& m_error;
    std::vector<QZLoadError>& m_warnings;

    std::vector<Block> m_blocks;  ///< the innermost last
    std::vector<PendingAttribute> m_attributes;
    std::vector<const QZStatement*> m_constraints;
    // Maps a group to its position in m_out.groups.
    KeyTable m_groups;
    std::vector<KeyTable> m_subGroups;  ///< for each group
    KeyTable m_controls;
    std::vector<KeyTable> m_options;  ///< for each control that has many
    // One table for each list, so the same option may stand in several lists.
    KeyTable m_listEntries[QZDescription::LISTS];
    size_t m_subGroupCount = 0;
    size_t m_optionCount = 0;
    size_t m_constraintCost = 0;
};

// A new attribute needs an entry here and one in kAttributeRules; with only the first, its
// statements are collected but never read. DEFAULT has none here, because ReadStatement recognizes
// it by the start of the keyword.
const QZDescriptionReader::Rule QZDescriptionReader::kRules[] = {
    {"*LanguageVersion", &QZDescriptionReader::KeepFirst, QZDescription::LANGUAGE},
    {"*PCFileName", &QZDescriptionReader::KeepFirst, QZDescription::FILE_NAME},
    {"*Manufacturer", &QZDescriptionReader::KeepFirst, QZDescription::MANUFACTURER},
    {"*ColorDevice", &QZDescriptionReader::KeepFirst, QZDescription::COLOR_DEVICE},
    {"*DefaultFont", &QZDescriptionReader::KeepFirst, QZDescription::DEFAULT_FONT},
    {"*HWMargins", &QZDescriptionReader::KeepFirst, QZDescription::MARGINS},
    {"*Font", &QZDescriptionReader::KeepFirstOfOption, QZDescription::FONTS},
    {"*PaperDimension", &QZDescriptionReader::KeepFirstOfOption, QZDescription::DIMENSIONS},
    {"*ImageableArea", &QZDescriptionReader::KeepFirstOfOption, QZDescription::IMAGEABLE_AREAS},
    {"*CustomPageSize", &QZDescriptionReader::KeepFirstOfOption, QZDescription::CUSTOM_PAGE_SIZE},
    {"*ParamCustomPageSize", &QZDescriptionReader::KeepSizeRange, QZDescription::CUSTOM_PAGE_SIZE_RANGES},
    {"*OpenGroup", &QZDescriptionReader::OpenGroup, 0},
    {"*CloseGroup", &QZDescriptionReader::Close, GROUP},
    {"*OpenSubGroup", &QZDescriptionReader::OpenSubGroup, 0},
    {"*CloseSubGroup", &QZDescriptionReader::Close, SUB_GROUP},
    {"*OpenUI", &QZDescriptionReader::OpenControl, 0},
    {"*CloseUI", &QZDescriptionReader::Close, CONTROL},
    {"*JCLOpenUI", &QZDescriptionReader::OpenControl, 0},
    {"*JCLCloseUI", &QZDescriptionReader::Close, CONTROL},
    {"*OpenUIVYX", &QZDescriptionReader::OpenControl, 0},
    {"*CloseUIVYX", &QZDescriptionReader::Close, CONTROL},
    {"*UIConstraints", &QZDescriptionReader::KeepConstraint, 0},
    {"*NonUIConstraints", &QZDescriptionReader::KeepConstraint, 0},

    {"*%", &QZDescriptionReader::KeepFirstOfOption, QZDescription::COMMENT_VALUES},
    {"*%VYXValue", &QZDescriptionReader::KeepAll, QZDescription::VALUES},
    {"*%VYXSpecialOption", &QZDescriptionReader::KeepAll, QZDescription::SPECIAL_OPTIONS},
    {"*%QZShortcut", &QZDescriptionReader::KeepAll, QZDescription::SHORTCUTS},
    {"*%VYXRemoveFont", &QZDescriptionReader::KeepAll, QZDescription::REMOVED_FONTS},
    {"*%PaperFeedDirection", &QZDescriptionReader::KeepFirstOfOption, QZDescription::FEED_DIRECTIONS},
    {"*%CustomPrintSize", &QZDescriptionReader::KeepFirstOfOption, QZDescription::CUSTOM_PRINT_SIZE},
    {"*%ParamCustomPrintSize", &QZDescriptionReader::KeepSizeRange, QZDescription::CUSTOM_PRINT_SIZE_RANGES},
    {"*%ParamCustomCoverSize", &QZDescriptionReader::KeepSizeRange, QZDescription::COVER_SIZE_RANGES},
    {"*%VYXGroup", &QZDescriptionReader::ReadGroup, 0},
    {"*%VYXSubGroup", &QZDescriptionReader::ReadSubGroup, 0},
    {"*%VYXUIConstraints", &QZDescriptionReader::KeepConstraint, 0},

    {"*%VYXGroupName", &QZDescriptionReader::KeepAttribute, QZDescription::GROUP_NAME},
    {"*%VYXFlags", &QZDescriptionReader::KeepAttribute, QZDescription::FLAGS},
    {"*%VYXUIType", &QZDescriptionReader::KeepAttribute, QZDescription::TYPE},
    {"*%VYXRange", &QZDescriptionReader::KeepAttribute, QZDescription::RANGE},
    {"*%VYXPrecision", &QZDescriptionReader::KeepAttribute, QZDescription::PRECISION},
    {"*%VYXUnit", &QZDescriptionReader::KeepAttribute, QZDescription::UNIT},
    {"*%VYXMaxLength", &QZDescriptionReader::KeepAttribute, QZDescription::MAX_LENGTH},
    {"*%VYXUpdate", &QZDescriptionReader::KeepAttribute, QZDescription::UPDATES},
    {"*%VYXDisabledBy", &QZDescriptionReader::KeepAttribute, QZDescription::DISABLED_BY},
    {"*%VYXHidden", &QZDescriptionReader::KeepAttribute, QZDescription::HIDDEN},
    {"*%VYXIcon", &QZDescriptionReader::KeepAttribute, QZDescription::ICONS},
    {"*%VYXAvailableBits", &QZDescriptionReader::KeepAttribute, QZDescription::AVAILABLE_BITS},
    {{}, nullptr, 0},
};

/// In the order in which they build on each other: the unit decides how range and default are read, and the
/// default may add an option, which icons and available bits may name.
const QZDescriptionReader::AttributeRule QZDescriptionReader::kAttributeRules[] = {
    {QZDescription::GROUP_NAME, &QZDescriptionReader::ReadGroupName},
    {QZDescription::FLAGS, &QZDescriptionReader::ReadFlags},
    {QZDescription::TYPE, &QZDescriptionReader::ReadType},
    {QZDescription::PRECISION, &QZDescriptionReader::ReadPrecision},
    {QZDescription::UNIT, &QZDescriptionReader::ReadUnit},
    {QZDescription::RANGE, &QZDescriptionReader::ReadRange},
    {QZDescription::MAX_LENGTH, &QZDescriptionReader::ReadMaxLength},
    {QZDescription::UPDATES, &QZDescriptionReader::ReadUpdates},
    {QZDescription::DISABLED_BY, &QZDescriptionReader::ReadDisabledBy},
    {QZDescription::HIDDEN, &QZDescriptionReader::ReadHidden},
    {QZDescription::DEFAULT, &QZDescriptionReader::ReadDefault},
    {QZDescription::ICONS, &QZDescriptionReader::ReadIcons},
    {QZDescription::AVAILABLE_BITS, &QZDescriptionReader::ReadAvailableBits},
    {QZDescription::ATTRIBUTES, nullptr},
};

const QZStatement* QZDescription::Find(List list, std::string_view option) const
{
    // Returns the first match in the order of the description, or null. The lists filled by
    // KeepAll may hold further statements with the same option.
    for (const QZStatement* statement : lists[list])
        if (statement->option == option) return statement;
    return nullptr;
}

int QZDescription::Read(const QZStatements& statements, QZLoadError& error,
                        std::vector<QZLoadError>& warnings)
{
    // Adds to what the object already holds. After a failure the error is set and the part read so
    // far remains.
    return QZDescriptionReader(*this, error, warnings).Read(statements) ? kOk : kFailed;
}
