// The base of the drop-downs for sizes and media. It holds what they share: the sizes that their owner
// allows, the way to the custom size dialog, and the way to the paper catalog.
#pragma once

#include "jp/core/VyxRange.h"
#include "jp/jobproperties/ui/controls/lists/JPUIComboBox.h"

#include <optional>

class CatalogMedium;
class JPPaperCatalog;
class JPUIContainer;

class JPUIMediaComboBox : public JPUIComboBox
{
public:
    using JPUIComboBox::JPUIComboBox;

    /// In hundredths of a point.
    struct SizeRanges {
        VYXRANGE width;
        VYXRANGE height;
        /// A sheet that is fed short edge first is turned before it is compared.
        bool checkFeedDirection = false;
        /// The two ranges may be exchanged.
        bool rotatable = false;
    };
    /// Ranges of zeros take them away.
    void SetPaperSizeRanges(const SizeRanges& ranges) { m_ranges = ranges; }
    std::optional<SizeRanges> GetPaperSizeRanges(bool rotate = false) const;

    enum class CustomSizeOf {
        Paper,
        /// That of a cover or insert: the jobs keep their own.
        OtherPaper,
        Document,
    };
    /// Sizes are "width height" in points; nothing when the user cancels. No setting changes.
    std::optional<String> OpenCustomSizeUI(const String& size, CustomSizeOf subject);
    /// The key of a medium; nothing when the user cancels. No setting changes.
    std::optional<String> OpenPaperCatalogUI(const String& selection);

    /// The page sizes of a dialog for tabs; the catalog dialog then offers only tab media of those. Borrowed.
    CNComboBoxBase* m_pTabMediaCombo = nullptr;

protected:
    /// The medium that the jobs print on, also within a family.
    String GetCurrentMedium() const;
    /// The keywords of the width and the height.
    Strings GetLengthKeys(CustomSizeOf subject) const;

    /// A selected job is a book that cannot have pages of this size. Then the user is told.
    bool IsRefusedByBinder(const String& size);
    /// No job refuses a setting of the medium. Otherwise the user is told.
    bool CanJobsTake(const CatalogMedium& medium);
    /// Whether the refused settings may be passed over. Otherwise the user is told.
    bool ToleratesRefusals(const KeyValues& refused);
    /// Gives the jobs all that the medium sets, with what follows from that, and shows it. The catalog
    /// keyword must name it already.
    int ApplyMedium(const CatalogMedium& medium, bool check);
    /// For a list that has the catalog among its entries: lets the user choose there. The jobs then print on
    /// that medium.
    void ChooseMedium();

    /// For a list of sizes: a text below it with the name of the medium. An empty option stands for none.
    void AddMediumName();
    void ShowMediumName(const String& option);
    /// Anything else about the medium.
    void ShowMediumText(const String& text);

    virtual void FilterCatalog(JPPaperCatalog& catalog);

private:
    /// The user may solve a conflict.
    bool WriteOption(const CatalogMedium& medium);

    SizeRanges m_ranges;
    wxStaticText* m_pMediumName = nullptr;
};
