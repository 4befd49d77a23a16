// The drop-downs for the papers of a booklet. Each is ready with its constructor, and is used like any other
// control: Reload after changes from outside, SettingRules for what follows. The list takes its entries anew
// whenever it shows the setting or is opened.
//
//     Add(new JPUIBMPaperSize(session, page, UIFlag::Lock));   // the body
//     if (JPUIBase* size = MakeCoverSize(session, page, UIFlag::Lock)) Add(size);
//
// Those of the cover write its settings; the cover's entry among the mixed media follows by a rule.
#pragma once

#include "jp/jobproperties/frame/booklet/offers/BookPapers.h"
#include "jp/jobproperties/ui/controls/media/JPUIMediaComboBox.h"
#include "jp/jobproperties/ui/controls/media/MediaRules.h"

#include <memory>

/// The paper of the body: "Select From Paper Catalog...", "Custom Paper Size...", "Same as document size:
/// A4", then the sizes that the book allows. A text below names the medium of the catalog.
class JPUIBMPaperSize : public JPUIMediaComboBox, public MediaRules
{
public:
    /// `flags` are those of UIFlag.
    JPUIBMPaperSize(long session, wxWindow* parent, int flags);
    ~JPUIBMPaperSize() override;

    /// For a summary: the medium of the catalog, or else the size and what it has of its own beside that.
    String GetPaperText();

    ControlKind GetUIType() const override { return ControlKind::BookletPaperSize; }
    void GetKeys(Strings& keys) const override;
    bool HasKey(const String& key) const override;
    bool SetUIFromControl() override;
    int SetControlFromUI() override;
    /// An option, or lengths, as if the user had chosen it in the list.
    void ChooseSize(const String& size);
    bool GetUISetting(wxString& option) override;
    /// A custom size counts by its lengths.
    String GetTurnedKey(const String& value) override
    {
        return value == m_papers->GetPresentValue() ? String() : m_strKey;
    }
    void ResetItems(bool currentOnly) override;

protected:
    JPUIBMPaperSize(long session, wxWindow* parent, std::unique_ptr<BookPapers> papers, const String& label,
                    int flags);

    // JPUIMediaComboBox.
    Strings GetEntryKeys() override;
    bool IsSettingChanged(const String& value) override;
    void UpdateControlSetting() override;
    void WriteBeside() override;
    void FilterCatalog(JPPaperCatalog& catalog) override;
    bool SetComboBoxWidth(const Strings& labels, wxSize& size) override;
    // MediaRules.
    bool AllowsCustomSize(const wxWindow& control, const String& size) override;

private:
    size_t CountCommands() const;
    void FillList();
    void ShowSelection();
    /// Null for none.
    const BookPapers::Entry* GetChoice();

    void ChooseFromCatalog();
    void TypeSize();
    int Write(const KeyValues& settings);
    String GetBeside(const String& key) const;
    PaperKind GetPaperKind() const;

    const std::unique_ptr<BookPapers> m_papers;
    std::vector<BookPapers::Entry> m_entries;
    Strings m_names;
    /// What the jobs get together with a new value of the control's own keyword.
    KeyValues m_beside;
};

/// The size of a wrap cover on a printer whose binder trims.
class JPUIBMCoverSize : public JPUIBMPaperSize
{
public:
    JPUIBMCoverSize(long session, wxWindow* parent, int flags);
    ControlKind GetUIType() const override { return ControlKind::BookletCoverSize; }
};

/// The size of a wrap cover that is computed from the body and the spine, or chosen among those used last.
class JPUIBMCalcCoverSize : public JPUIBMPaperSize
{
public:
    JPUIBMCalcCoverSize(long session, wxWindow* parent, int flags);
    ControlKind GetUIType() const override { return ControlKind::BookletCalculatedCoverSize; }
};

/// Which of the two the printer has; null for neither.
JPUIBMPaperSize* MakeCoverSize(long session, wxWindow* parent, int flags);

/// "Same as body", or a medium of the catalog. For saddle booklets of older booklet makers.
class JPUIBMCoverMedia : public JPUIBMPaperSize
{
public:
    JPUIBMCoverMedia(long session, wxWindow* parent, int flags);
    ControlKind GetUIType() const override { return ControlKind::BookletCoverMedia; }
    bool SetUIFromControl() override;

protected:
    void UpdateControlSetting() override;

private:
    /// The size of the body counts for the cover's tray only while the cover has no medium of its own.
    void TieTrayToBody();
};
