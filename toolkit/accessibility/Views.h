// The accessible objects of real widgets. GTK chooses their type by the widget's class, so types derived from
// GTK's own take its place for buttons and for the toolkit's client areas. For a widget that has no Answers,
// as those of the host, they answer as GTK does, and have no action, row or selection of their own.
#pragma once

namespace accessibility
{
/// Once a window of the toolkit exists. Later calls do nothing.
void InstallViews();
}  // namespace accessibility
