// The covers. For a person it shows both, each with a switch; a host opens it for a back cover that shares
// the medium of the front; the booklet maker chooses the paper of a book's cover in it.
#pragma once

#include "JPDlgMixedMedia.h"
#include "JobCovers.h"

#include <array>
#include <memory>

class ConstraintsSuspended;
class JPUICheckBox;
class JPUIComboBox;

class JPDlgMMCover : public JPDlgMixedMedia
{
public:
    JPDlgMMCover(MixedMediaEditor& editor, wxWindow* parent, const EntryTask& task);

protected:
    void OnChange(JPUIBase& control) override;
    KeyValues GetSettingsBeside(const JPUIMedia& media) const override;
    bool SaveSettings() override;
    void SaveLocation(const wxPoint& position) override;

private:
    struct Side {
        enumMMSettingType kind;
        /// Null for a cover that is always on.
        JPUICheckBox* on = nullptr;
        /// Null where the printer has no choice; else the keys of its entries.
        JPUIComboBox* content = nullptr;
        Strings contents{};
        JPUIMedia* media = nullptr;
        bool wasOn = false;
        String formerContent{};

        bool IsOn() const;
        String GetContent() const;
    };

    void CreateSide(wxSizer& sizer, Side& side);
    void CreateContent(Side& side);
    void AddInsertTrays(JPUIMedia& media);
    void ShowSide(Side& side);
    void ShowSharedMedium();
    /// For a job without the entry.
    KeyValues GetCoverOfBooklet() const;
    void ShowBookCover();
    void SetSizeOfBooklet(KeyValues& properties) const;

    bool IsSame() const;
    /// Brings the switches, and the back cover that follows the front, in step.
    void UpdateSides();
    /// Of the n-th print side in the group.
    String GetPrintSide(const Side& side, int n) const;
    KeyValues GetChanges(const Side& side) const;
    bool SaveSharedMedium();
    bool SaveBookCover();

    JobCovers m_covers;
    const bool m_isBook;
    const bool m_sharesMedium;
    const std::unique_ptr<ConstraintsSuspended> m_off;
    JPUICheckBox* m_same = nullptr;
    /// Without the second one, the first stands for all.
    std::array<Side, 2> m_sides{{{MM_FRONT_COVER}, {MM_BACK_COVER}}};
};
