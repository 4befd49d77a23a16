// What a printer description says, in the terms of the feature model: checked as a whole, nothing built yet.
//
// The texts belong to the statements that the description was read from. Keywords stand here without their
// "*".
#pragma once

#include "QZStatementReader.h"
#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"

#include <string_view>
#include <vector>

/// A display name as it is written.
struct QZDisplayName {
    const QZDescriptionFile* file = nullptr;
    std::string_view text;

    /// The key where there is no name.
    String Get(std::string_view key) const;
};

struct QZDescription {
    /// Statements of which the first one counts.
    enum Fact { LANGUAGE, FILE_NAME, MANUFACTURER, COLOR_DEVICE, DEFAULT_FONT, MARGINS, FACTS };

    /// Statements that may stand once for each option, in their order.
    enum List {
        FONTS,
        REMOVED_FONTS,
        DIMENSIONS,
        IMAGEABLE_AREAS,
        FEED_DIRECTIONS,
        VALUES,
        SPECIAL_OPTIONS,
        SHORTCUTS,
        COMMENT_VALUES,
        CUSTOM_PAGE_SIZE,
        CUSTOM_PAGE_SIZE_RANGES,
        CUSTOM_PRINT_SIZE,
        CUSTOM_PRINT_SIZE_RANGES,
        COVER_SIZE_RANGES,
        LISTS
    };

    /// Statements about one control.
    enum Attribute {
        DEFAULT,
        GROUP_NAME,
        FLAGS,
        TYPE,
        RANGE,
        PRECISION,
        UNIT,
        MAX_LENGTH,
        UPDATES,
        DISABLED_BY,
        HIDDEN,
        ICONS,
        AVAILABLE_BITS,
        ATTRIBUTES
    };

    struct SubGroup {
        std::string_view key;
        QZDisplayName name;
        std::string_view boxFlags;
    };

    struct Group {
        std::string_view key;
        QZDisplayName name;
        int icon = 0;  ///< 0: the usual one
        char hotKey = 0;
        std::vector<SubGroup> subGroups;
    };

    struct Option {
        std::string_view key;
        QZDisplayName name;
        int availableBits = -1;
    };

    /// "name=value" of an attribute.
    struct Item {
        std::string_view key;
        std::string_view value;
    };

    struct Control {
        std::string_view key;
        QZDisplayName name;
        CTRL_UITYPE type = UI_NONE;
        std::string_view group;
        std::string_view subGroup;
        std::string_view flags;
        std::vector<Option> options;
        const QZStatement* defaultValue = nullptr;

        // Of value controls and notes; range and default of a control with a unit are decimals in that unit.
        std::string_view minimum;
        std::string_view maximum;
        std::string_view unit;
        int increment = 1;
        int precision = 0;
        int maxLength = 1024;

        CTRL_UITYPE fixedType = UI_NONE;
        std::string_view hiddenFor;
        std::vector<Item> updates;
        std::vector<Item> disabledBy;
        std::vector<Item> icons;
    };

    /// Positions of a control and of one of its options; -1: every option but "None" and "False".
    struct Setting {
        int control = 0;
        int option = -1;
    };

    struct Constraint {
        Setting controlling;
        Setting blocked;
        bool resolvable = true;
        bool autoSolved = false;
        std::vector<std::vector<Setting>> conditions;
    };

    const QZStatement* facts[FACTS] = {};
    std::vector<const QZStatement*> lists[LISTS];
    std::vector<Group> groups;
    std::vector<Control> controls;
    std::vector<Constraint> constraints;

    /// The statement of a list for one option; null when there is none.
    const QZStatement* Find(List list, std::string_view option) const;

    /// Everything or, at an error, nothing: 0x80000000 with `error` filled. What is wrong in itself is left
    /// out with a warning.
    int Read(const QZStatements& statements, QZLoadError& error, std::vector<QZLoadError>& warnings);
};

/// The model's keyword for a name of the description, with or without its "*".
String QZKeyword(std::string_view name);

/// The parts of a list such as "Rerip|MMFinish", without blanks at their ends.
std::vector<std::string_view> SplitList(std::string_view text, char separator = '|');
