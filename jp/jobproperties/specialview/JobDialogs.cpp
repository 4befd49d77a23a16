/*
 * Opens the dialogs for conflicts, custom paper sizes and the paper catalog on behalf of the
 * controls. The size and catalog dialogs live on the stack, so their result is taken out before
 * the method returns. An empty optional from these two means that the user did not accept.
 */
#include "JobDialogs.h"

#include "catalog/JPDlgPaperCatalog.h"
#include "conflict/JPDlgConstraint.h"
#include "sizes/JPDlgCustomPageSize.h"

#include <wx/utils.h>

std::optional<SettingDialogs::Solution> JobDialogs::ResolveConflict(long session, wxWindow* parent,
                                                                    const Conflict& conflict)
{
    return JPDlgConstraint::Resolve(session, parent, conflict);
}

std::optional<String> JobDialogs::EditCustomSize(long session, wxWindow* parent, const CustomSize& request)
{
    JPDlgCustomPageSize dialog(session, parent, request);
    return dialog.ShowModal() == wxID_OK ? std::optional(dialog.GetSize()) : std::nullopt;
}

std::optional<String> JobDialogs::ChooseFromPaperCatalog(long session, wxWindow* parent,
                                                         JPPaperCatalog& catalog, const String& selection)
{
    // A long catalog takes its time to be filtered and sorted.
    std::optional<wxBusyCursor> busy(std::in_place);
    JPDlgPaperCatalog dialog(session, parent, catalog, selection);
    // The busy cursor ends before ShowModal, or it would stay while the user works in the dialog.
    busy.reset();
    if (dialog.ShowModal() != wxID_OK) return std::nullopt;
    return dialog.GetSelectionKey();
}
