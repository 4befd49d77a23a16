// Plays the user from GTK's loop, by what the windows show.
#pragma once

#include <deque>
#include <functional>
#include <gtest/gtest.h>
#include <gtk/gtk.h>

#include <wx/dialog.h>
#include <wx/modalhook.h>
#include <wx/msgdlg.h>

/// Takes each step once a modal dialog is in front. A step that answers false is tried again.
class User : wxModalDialogHook
{
public:
    using Step = std::function<bool(wxWindow& dialog)>;

    User() : m_timer(g_timeout_add(20, &User::Look, this)) { Register(); }
    ~User() override
    {
        g_source_remove(m_timer);
        EXPECT_EQ(steps.size(), 0u);
    }

    std::deque<Step> steps;
    /// Message boxes are listed, not shown.
    std::vector<std::string> messages;

private:
    static gboolean Look(gpointer self)
    {
        std::deque<Step>& steps = static_cast<User*>(self)->steps;
        wxDialog* front = nullptr;
        for (wxWindow* window : wxTopLevelWindows)
            if (auto* dialog = dynamic_cast<wxDialog*>(window); dialog && dialog->IsModal()) front = dialog;
        if (front && !steps.empty() && steps.front()(*front)) steps.pop_front();
        return G_SOURCE_CONTINUE;
    }

    int Enter(wxDialog* dialog) override
    {
        const auto* box = dynamic_cast<wxMessageDialog*>(dialog);
        if (box) messages.push_back(box->GetMessage().utf8_string());
        return box ? wxID_OK : wxID_NONE;
    }
    void Exit(wxDialog*) override {}

    guint m_timer;
};

/// The first widget on the screen that fits.
inline GtkWidget* FindWidget(GtkWidget* widget, const std::function<bool(GtkWidget*)>& fits)
{
    if (!gtk_widget_get_mapped(widget)) return nullptr;
    if (fits(widget)) return widget;
    if (!GTK_IS_CONTAINER(widget)) return nullptr;
    g_autoptr(GList) children = gtk_container_get_children(GTK_CONTAINER(widget));
    for (GList* child = children; child; child = child->next)
        if (GtkWidget* found = FindWidget(GTK_WIDGET(child->data), fits)) return found;
    return nullptr;
}

/// By the name that a screen reader says.
inline GtkWidget* FindNamed(GtkWidget* top, GType type, const char* name)
{
    return FindWidget(top, [&](GtkWidget* widget) {
        if (!G_TYPE_CHECK_INSTANCE_TYPE(widget, type)) return false;
        const char* own = atk_object_get_name(gtk_widget_get_accessible(widget));
        return own && g_str_has_prefix(own, name);
    });
}

inline bool IsGroupBar(GtkWidget* widget)
{
    return g_strcmp0(atk_object_get_name(gtk_widget_get_accessible(widget)), "Groups") == 0;
}

inline User::Step Press(const char* label)
{
    return [label](wxWindow& dialog) {
        GtkWidget* button = FindNamed(dialog.GetHandle(), GTK_TYPE_BUTTON, label);
        // Not from here: the button may open a dialog, and the next step has to come meanwhile.
        const GSourceFunc click = [](gpointer it) {
            return gtk_button_clicked(GTK_BUTTON(it)), G_SOURCE_REMOVE;
        };
        return button && g_idle_add_full(G_PRIORITY_LOW, click, g_object_ref(button), g_object_unref);
    };
}
