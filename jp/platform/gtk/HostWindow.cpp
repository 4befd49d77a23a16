#include "HostWindow.h"

#include "DialogCloser.h"
#include "Look.h"
#include "Toolkit.h"
#include "jp/platform/LibraryFile.h"

#include <gtk/gtk.h>
#include <set>

#include <wx/app.h>
#include <wx/dialog.h>
#include <wx/evtloop.h>
#include <wx/panel.h>
#include <wx/toplevel.h>

namespace
{
constexpr int kRetryMilliseconds = 20;

void Abandon(wxWindow* window);

/// Abandon may have set a timer for it.
void CancelDeletion(wxWindow* window)
{
    g_source_remove_by_user_data(window);
}

void OnWidgetDestroyed(GtkWidget*, gpointer window)
{
    Abandon(static_cast<wxWindow*>(window));
}

/// Gives the only child of a container its whole size.
void FillWithChild(const wxWindow& container)
{
    wxWindow* only = nullptr;
    for (wxWindow* child : container.GetChildren()) {
        if (child->IsTopLevel()) continue;
        if (only) return;
        only = child;
    }
    // A panel is tiny until the host has laid it out, and GTK objects to squeezed widgets.
    constexpr int kTiny = 20;
    if (!only || container.GetClientSize().y <= kTiny) return;
    // In a smaller container its right and lower edge are cut off.
    wxSize size = container.GetClientSize();
    size.IncTo(only->GetMinSize());
    only->SetSize(size);
}

void OnContainerSize(wxSizeEvent& event)
{
    event.Skip();
    FillWithChild(*static_cast<wxWindow*>(event.GetEventObject()));
}

/// Fills a container of the host; its only child gets its whole size.
class HostPanel : public wxPanel
{
public:
    HostPanel(wxWindow* parent, GtkWidget* container) : m_container(container)
    {
        g_signal_connect(m_container, "destroy", G_CALLBACK(&OnWidgetDestroyed),
                         static_cast<wxWindow*>(this));
        Create(parent);
        gtk_widget_set_no_show_all(m_widget, true);  // a host that shows all would show hidden pages too
        platform::UseLibraryLook(this);
        Bind(wxEVT_SIZE, &OnContainerSize);
    }
    ~HostPanel() override
    {
        CancelDeletion(this);
        LeaveContainer();
    }

    void AddChild(wxWindowBase* child) override
    {
        wxPanel::AddChild(child);
        CallAfter([this] { FillWithChild(*this); });  // the child is still being made
    }

    GtkWidget* Container() const { return m_container; }

    void LeaveContainer()
    {
        if (!m_container) return;
        g_signal_handlers_disconnect_by_data(m_container, static_cast<wxWindow*>(this));
        gtk_container_remove(GTK_CONTAINER(m_container), m_widget);
        m_container = nullptr;
    }

private:
    GtkWidget* m_container;  // null once left
};

/// Stands for a window of the host, whose widget it borrows: the host alone shows, moves and destroys it.
class HostWindow : public wxTopLevelWindow
{
public:
    explicit HostWindow(GtkWidget* window)
    {
        m_widget = GTK_WIDGET(g_object_ref(window));
        m_isShown = true;
        g_signal_connect(m_widget, "destroy", G_CALLBACK(&OnWidgetDestroyed), static_cast<wxWindow*>(this));
        wxTopLevelWindows.Append(this);
    }

    ~HostWindow() override
    {
        CancelDeletion(this);
        SendDestroyEvent();
        DestroyChildren();
        g_signal_handlers_disconnect_by_data(m_widget, static_cast<wxWindow*>(this));
        g_object_unref(m_widget);
        m_widget = nullptr;  // the base would destroy it
    }

    bool Show(bool) override { return false; }
    bool Destroy() override
    {
        delete this;
        return true;
    }
    void Raise() override
    {
        if (gtk_widget_get_visible(m_widget)) wxTopLevelWindow::Raise();
    }
    bool ShouldPreventAppExit() const override { return false; }

    /// The host's pointers that led here and were not released yet.
    std::set<void*> m_handles;

protected:
    void AddChildGTK(wxWindowGTK* child) override
    {
        const auto panel = dynamic_cast<HostPanel*>(child);
        wxCHECK_RET(panel, "only dialogs and embedded views stand in a host's window");
        gtk_widget_set_hexpand(panel->m_widget, true);
        gtk_widget_set_vexpand(panel->m_widget, true);
        gtk_container_add(GTK_CONTAINER(panel->Container()), panel->m_widget);
    }

    // The host's window as it is now; dialogs are centerd on it.
    void DoGetSize(int* width, int* height) const override
    {
        gtk_window_get_size(GTK_WINDOW(m_widget), width, height);
    }
    void DoGetClientSize(int* width, int* height) const override { DoGetSize(width, height); }
    void DoGetPosition(int* x, int* y) const override { gtk_window_get_position(GTK_WINDOW(m_widget), x, y); }
};

void LeaveContainers(wxWindow* window)
{
    if (const auto panel = dynamic_cast<HostPanel*>(window)) return panel->LeaveContainer();
    for (wxWindow* child : window->GetChildren())
        if (const auto panel = dynamic_cast<HostPanel*>(child)) panel->LeaveContainer();
}

gboolean DeleteOutsideLoops(gpointer data)
{
    auto* window = static_cast<wxWindow*>(data);
    const wxEventLoopBase* loop = wxEventLoopBase::GetActive();
    if ((loop && !loop->IsMain()) || platform::WaitsForDialog(*window)) return G_SOURCE_CONTINUE;
    delete window;
    return G_SOURCE_REMOVE;
}

/// Deletes a window whose place in the host goes. While it shows modal dialogs, their callers, often methods
/// of its children, are still at work: the dialogs are cancelled, and the window goes once the callers
/// returned.
void Abandon(wxWindow* window)
{
    if (!platform::FindInnermostModal(*window) && !platform::WaitsForDialog(*window)) {
        delete window;
        return;
    }
    platform::EndDialogsDownTo(*window, wxID_CANCEL);
    LeaveContainers(window);
    g_timeout_add(kRetryMilliseconds, &DeleteOutsideLoops, window);
}

wxWindow* FindInTree(const wxWindowList& windows, const void* handle)
{
    for (wxWindow* window : windows) {
        if (window == handle) return window;
        if (wxWindow* found = FindInTree(window->GetChildren(), handle)) return found;
    }
    return nullptr;
}

wxWindow* LastTopLevel()
{
    for (auto node = wxTopLevelWindows.GetLast(); node; node = node->GetPrevious()) {
        wxWindow* window = node->GetData();
        if (!wxPendingDelete.Member(window) && !window->HasExtraStyle(wxWS_EX_TRANSIENT)) return window;
    }
    return nullptr;
}

/// The toolkit's window for this widget, if it has one: one of its own, or a HostWindow.
wxWindow* FindByWidget(const GtkWidget* widget)
{
    for (wxWindow* window : wxTopLevelWindows)
        if (window->GetHandle() == widget) return window;
    return nullptr;
}

/// The host's own may outlive this library.
void LeaveOwnContainer(wxWindow& container)
{
    container.Unbind(wxEVT_SIZE, &OnContainerSize);
}

HostPanel* FindPanel(const void* container)
{
    if (!container) return nullptr;  // what panels on their way out answer
    for (wxWindow* top : wxTopLevelWindows)
        for (wxWindow* child : top->GetChildren())
            if (const auto panel = dynamic_cast<HostPanel*>(child); panel && panel->Container() == container)
                return panel;
    return nullptr;
}
}  // namespace

wxWindow* platform::HostParent(void* handle)
{
    if (!handle) return LastTopLevel();
    if (wxWindow* own = FindInTree(wxTopLevelWindows, handle)) return own;
    if (!GTK_IS_WIDGET(handle)) return nullptr;

    GtkWidget* top = gtk_widget_get_toplevel(GTK_WIDGET(handle));
    if (!GTK_IS_WINDOW(top)) return nullptr;
    wxWindow* window = FindByWidget(top);
    if (!window) window = new HostWindow(top);
    if (const auto host = dynamic_cast<HostWindow*>(window)) host->m_handles.insert(handle);
    return window;
}

wxWindow* platform::HostView(void* handle)
{
    if (HostPanel* panel = FindPanel(handle)) return panel;
    wxWindow* parent = HostParent(handle);
    if (dynamic_cast<HostWindow*>(parent))
        return GTK_IS_CONTAINER(handle) ? new HostPanel(parent, GTK_WIDGET(handle)) : parent;
    if (parent && parent == handle) {
        LeaveOwnContainer(*parent);  // it may have had a view before
        parent->Bind(wxEVT_SIZE, &OnContainerSize);
        parent->CallAfter([parent] { FillWithChild(*parent); });  // the view is still to come
    }
    return parent;
}

void platform::ReleaseHostParent(void* handle)
{
    if (HostPanel* panel = FindPanel(handle)) Abandon(panel);
    if (wxWindow* own = FindInTree(wxTopLevelWindows, handle)) LeaveOwnContainer(*own);
    for (wxWindow* window : wxTopLevelWindows) {
        const auto host = dynamic_cast<HostWindow*>(window);
        if (!host || !host->m_handles.erase(handle)) continue;
        if (host->m_handles.empty() && host->GetChildren().empty()) delete host;
        return;
    }
}

void platform::BringHostToFront()
{
    if (HostProgram().Contains("jpexe.app")) return;
    for (auto node = wxTopLevelWindows.GetLast(); node; node = node->GetPrevious())
        if (node->GetData()->IsShown()) return node->GetData()->Raise();
}
