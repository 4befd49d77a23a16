// The base of the steps of the wizard. A step shows its name and, for a book with lengths, the choice of
// their unit; below them its blocks, each under a band with its title.
#pragma once

#include "jp/jobproperties/frame/booklet/pages/BmGroupControlBase.h"

class BookletBand;

class BookletStep : public BmGroupControlBase
{
public:
    /// What the pictures of the covers need.
    static constexpr int kWidth = 780;

    const String& GetTitle() const { return m_kvGroup.value; }
    /// On the first control, after the unit.
    void FocusContents();
    void ShowUIs() override;

protected:
    BookletStep(long session, wxWindow* parent, const String& title);
    /// With a greeting in place of its name.
    BookletStep(long session, wxWindow* parent, const String& title, const String& greeting);
    /// For one that has lengths.
    void AddUnit();

    wxWindow* AddTitle(const String& title) override;
    int GetPageWidth() const override { return kWidth; }

private:
    BookletBand* m_band;
    UnitChoice* m_unit = nullptr;
};
