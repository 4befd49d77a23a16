// The distances that all panels and dialogs share, in pixels.
#pragma once

namespace Spacing
{
/// Between a label and the widget below it.
constexpr int Tight = 2;
/// Between things that belong together in a row.
constexpr int Related = 6;
/// Between two controls.
constexpr int Controls = 10;
/// Between the edge of a panel or dialog and its contents.
constexpr int Margin = 16;

constexpr int NarrowestChoice = 60;
/// Also the width of every drop-down and text field in the rows of a group panel.
constexpr int WidestChoice = 180;
/// In a box, where the label takes its share of the column.
constexpr int FieldInBox = 120;
}  // namespace Spacing
