// The accessible objects of real widgets. GTK chooses their type by the widget's class, so types derived from
// GTK's own take its place. For the host's widgets they answer as GTK does.
#pragma once

#include "Accessible.h"

#include <gtk/gtk.h>

namespace accessibility
{
/// Once a window of the toolkit exists. Later calls do nothing.
void InstallViews();

/// The widget's object. It is made now, since the role decides whether it offers rows or a number.
AtkObject* GetObjectFor(GtkWidget* widget, Role role);
}  // namespace accessibility
