/*
 * Shows the pages of a server job in a horizontal strip above a Close button. The strip starts
 * with as many pages as the session's files account for, and ShowAllPages lets it grow once the
 * server has given its count. All pages take the one paper size that GetPage finds in the model.
 */
#include "JPDlgTabPreview.h"

#include "JPUIBitmaps.h"
#include "jp/core/Results.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/ui/framework/Spacing.h"

#include <wx/button.h>
#include <wx/sizer.h>

namespace
{
const wxSize kStripSize(720, 320);
constexpr int kTallestPage = 260;
/// On the paper of the jobs that are being edited.
PageInfo GetPage(const QZControlInfo& model)
{
    String name = model.GetSetting(Key::PageSize);
    if (name.empty() || IsUnknownSetting(name)) model.GetAbsentPaperSize(name);
    PageInfo page;
    SizeInfo size;
    // Only a size with two positive sides is taken over; otherwise the page keeps the default
    // paper of PageInfo.
    if (model.GetPaperSizeDimension(name, size.width, size.height, L"Point") >= 0 && size.width > 0 &&
        size.height > 0)
        page.paperSize = size;
    return page;
}

/// Up to the last one that an earlier preview has fetched.
size_t CountFetchedPages(const JPUISession& session, const wxString& jobId)
{
    wxArrayString files;
    session.GetResourceManager().GetJobFileNames(jobId, files);
    size_t count = 0;
    for (const wxString& file : files) {
        const wxString name = file.AfterLast('/');
        unsigned long page = 0;
        // File names count from 0, so "4.jpg" stands for five pages. The highest number decides,
        // whatever the order of the files and even if some between are missing; names that are no
        // number are ignored.
        if (name.EndsWith(".jpg") && name.BeforeFirst('.').ToULong(&page)) count = std::max(count, page + 1);
    }
    return count;
}
}  // namespace

JPDlgTabPreview::JPDlgTabPreview(long session, wxWindow* parent, const wxString& jobId)
    : UIDlgContainer(parent, UILanguageManager::Localize1(L"Preview"))
{
    JPUISession& owner = *GetControlData(session);
    const PageInfo page = GetPage(owner.GetModel());
    // With no files yet the strip starts empty.
    auto* strip = new JPUIBitmaps(this, owner, jobId, std::vector(CountFetchedPages(owner, jobId), page),
                                  wxHORIZONTAL, {kTallestPage});
    strip->ShowAllPages(owner.GetServer(), jobId, page);
    // Set before SetSizerAndFit, which takes the size of the dialog from it.
    strip->SetMinSize(kStripSize);
    accessibility::SetName(strip, GetTitle());
    auto* close = new wxButton(this, wxID_CANCEL, UILanguageManager::Localize1(L"&Close"));
    close->SetDefault();

    auto* column = new wxBoxSizer(wxVERTICAL);
    column->Add(strip, 1, wxEXPAND | wxLEFT | wxTOP | wxRIGHT, Spacing::Margin);
    column->Add(close, 0, wxALIGN_RIGHT | wxALL, Spacing::Margin);
    SetSizerAndFit(column);
    CenterOnParent();
    strip->SetFocus();
}
