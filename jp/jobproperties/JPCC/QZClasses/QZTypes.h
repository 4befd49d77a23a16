// The small types that the whole feature model shares.
#pragma once

#include "jp/core/Results.h"
#include "jp/core/String.h"

class QZControl;
class QZOption;

/// Who the model serves.
enum CTRL_SCOPE { SCOPE_NONE = 0, SCOPE_DRIVER = 1, SCOPE_APPLICATION = 2 };

/// The page-description language of the printer description.
enum QZ_PDL { PDL_POSTSCRIPT = 0, PDL_PCL = 1 };

/// Local presets are the user's; a server preset lives on the print server.
enum TMPLT_TYPE { TMPLT_LOCAL = 2, TMPLT_SERVER = 3 };

/// In place of a job: the current settings, which are those that the selected jobs share.
inline constexpr int kSelectedJobs = -1;

/// Versions of the booklet maker that printers and rules tell apart.
inline constexpr int kBookletMaker2 = 20;
inline constexpr int kBookletMaker3 = 30;

/// How a control appears in the window.
enum CTRL_UITYPE {
    UI_NONE = 0,
    UI_PICK_ONE = 1,
    UI_BOOLEAN = 2,
    UI_RANGE = 3,
    UI_LIST = 4,
    UI_INDEX_LIST = 5,
    UI_FLOAT_RANGE = 6,
    UI_NOTE = 7,
    UI_TEXT = 8,
    UI_MASTER_PREVIEW = 9,
    UI_MAILBOX_NUMBERS = 10,
    UI_DATE_TIME = 11,
    UI_SCALE_TO_FIT = 12,
    UI_PAGE_SIZE = 13,
    UI_PAPER_CATALOG = 14,
    UI_COLOR_MODE = 15,
    UI_PAGE_RANGE = 16,
    UI_RADIO = 17,
    UI_UNIT_RANGE = 18,
    UI_NUP = 19,
    UI_DOCUMENT_SIZE = 20,
    UI_CLEAR_DRY_INK = 21,
    UI_ENHANCE_RANGE = 22,
    UI_PAGE_DEVICE_MAPPING = 23,
    UI_ENHANCED_VARIABLE_DATA = 24,
    UI_MEDIA_SELECTION = 25,
    UI_SCALE = 26,
    UI_OUTPUT_PROFILE = 27,
    UI_NOTE_LIST = 28,
    UI_SORTED_LIST = 29,
    UI_SORTED_NOTE_LIST = 30,
    UI_RADIO_CONTROLS = 31,
    UI_SIZE_NAME = 32,
    UI_PUNCH_HOLE_TYPE = 33,
};

/// What a control holds.
enum SettingType { SETTING_NONE = 0, SETTING_OPTION = 1, SETTING_VALUE = 2, SETTING_NOTE = 3 };

/// The picture of an option; "*" stands for any option.
struct ICON_INFO {
    String option;
    int icon = 0;
};

/// One option of one control, as a condition of a constraint.
struct ControlOption {
    QZControl* control = nullptr;
    QZOption* option = nullptr;

    bool operator==(const ControlOption& other) const
    {
        return control == other.control && option == other.option;
    }
};
