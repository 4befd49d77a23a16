// The booklet maker. Its wizard leads through five steps; the step of the cover is left out for a booklet
// that has none. With "Finish" the jobs keep their new settings. The other form has a second tab with all
// settings on one page.
//
// A step is made when it is first shown.
#pragma once

#include "BookletDialog.h"

#include <array>

class BookletPicture;
class BookletStep;
class JPUIBMRadios;
class wxButton;
class wxNotebook;

class BmDlgBookletMaker : public BookletDialog
{
public:
    BmDlgBookletMaker(long session, wxWindow* parent, bool wizard, std::optional<JobSnapshot> before = {});
    ~BmDlgBookletMaker() override;

    bool OnDialogClose(int code) override;

private:
    enum Step { kStart, kCover, kSize, kLayout, kFinish, kSteps };
    enum Tab { kBasic, kAdvanced };

    wxWindow* CreateTabs();
    wxWindow* CreateWizard(wxWindow* parent);
    wxSizer* CreateButtons();
    wxButton* AddButton(wxSizer& row, const wxString& label, std::function<void()> press);

    BookletStep* MakeStep(Step step);
    /// Made at the first call, and hidden.
    BookletStep* GetStep(int step);
    void ShowStep(int step);
    /// 1 for the next one, -1 for the one before.
    void Go(int direction);
    void ShowTab(int tab);
    void ShowHelp();

    /// Null in the form that is a wizard alone.
    wxNotebook* m_tabs = nullptr;
    JPGroupControlBase* m_advanced = nullptr;

    wxWindow* m_wizard = nullptr;
    JPUIBMRadios* m_list = nullptr;
    BookletPicture* m_picture = nullptr;
    std::array<BookletStep*, kSteps> m_steps{};
    int m_step = -1;

    wxButton* m_back = nullptr;
    wxButton* m_next = nullptr;
};
