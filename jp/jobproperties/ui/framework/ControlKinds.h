// The names for how a setting control is built and for what it is.
#pragma once

/// Creation flags of a control; they combine with "|".
namespace UIFlag
{
enum : int {
    None = 0,
    /// The picture of the chosen option at the left, where the session shows pictures.
    Icon = 0x1,
    /// No label, and so none of the lock and show/hide icons that stand beside it.
    NoLabel = 0x2,
    /// The label stands beside the widget, not above it.
    LabelInLine = 0x4,
    /// Buttons and notes that the control adds stand beside its widget, not below it.
    ExtrasBeside = 0x8,
    RadiosInColumn = 0x20,
    /// A text field is as wide as its longest text asks, even when that is short.
    TextByLength = 0x40,
    /// The combo-box family. Such a control has no lock icon in a hot folder.
    DropDown = 0x80,
    /// The lock icon and the show/hide icon, where the session has them.
    Lock = 0x100,
    /// The label is shown as it is, without a colon; the picture is centerd on the control.
    PlainLabel = 0x200,
    Indent = 0x400,
    /// A derived class builds the widget itself.
    NoWidget = 0x800,
    BoldLabel = 0x4000,
    NoUnitChoice = 0x8000,
    SingleLine = 0x10000,

    /// A setting of a group panel (257).
    Row = Icon | Lock,
    /// The same for a widget that carries the name itself, as a check box does (771).
    CheckRow = Row | NoLabel | PlainLabel,
};
}  // namespace UIFlag

/// What JPUIBase::GetUIType answers. The control factory's types are another numbering.
enum class ControlKind {
    Plain = 0,
    Choice = 2,
    ComboBox = 3,
    ListBox = 4,
    CheckBox = 5,
    MailBoxNumbers = 6,
    RadioButtons = 7,
    Spin = 8,
    FloatSpin = 9,
    UnitSize = 10,
    EditText = 11,
    PaperCatalog = 12,
    DateTime = 15,
    PageRange = 16,
    PageSize = 17,
    ColorMode = 18,
    Preview = 19,
    Margin = 20,
    Scale = 22,
    BitmapButtons = 23,
    NUp = 24,
    ClearInk = 26,
    PageDeviceMapping = 29,
    ComboPopup = 30,
    CheckBoxWithButton = 31,
    SizeName = 33,
    Scale2 = 34,
    BookletMaker = 57,
    BookletRadios = 58,
    BookletPaperSize = 59,
    BookletPaperSource = 60,
    BookletCoverSize = 61,
    BookletCoverMedia = 62,
    BookletCalculatedCoverSize = 63,
    BookletCoverMixedMedia = 65,
    OutputProfile = 66,
    ComboBoxWithText = 67,
};
