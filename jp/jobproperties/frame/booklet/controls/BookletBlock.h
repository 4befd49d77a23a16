// The base of the blocks of which the booklet's pages are built. A block holds a few settings that belong
// together, and the pictures that explain them. The steps of the wizard and the advanced page show the same
// blocks:
//
//     AddBlock<TrimBlock>(BookletPlace::Wizard);    // in a BmGroupControlBase, which gives it its heading
//
// A block is a sub-group like any other: locks, Reset and refreshes reach its controls. It writes nothing by
// itself.
//
// Each block has a static function IsNeeded(session), which says whether the booklets of the selected jobs
// have use for it.
#pragma once

#include "jp/jobproperties/frame/subgroups/JPFeatureControls.h"
#include "jp/jobproperties/jpmanager/rules/BookletCover.h"

#include <functional>

/// The wizard shows a block or two at a time, and has more room to explain them.
enum class BookletPlace { Page, Wizard };

/// Of the selected jobs; null where they differ, and where any is no booklet.
std::optional<BookletType> GetBookletType(const JPUISession& session);

class BookletBlock : public JPFeatureControls
{
public:
    /// In the user's language; empty for one that has no heading.
    const String& GetTitle() const { return m_kvGroup.value; }

    void SetUISettings() override;
    void UpdateUIFromControl(const String& key, wxWindow* source) override;
    void UpdateUI(UIBase_X* changed, bool byUser) override;
    void EnableUIs(bool enable) override;

protected:
    /// `key` is the name under which the window remembers whether the user has folded it.
    BookletBlock(long session, wxWindow* parent, const String& key, const String& title);

    /// Shows and hides what depends on other settings, and brings the pictures in step. It is called after
    /// every change, so it has to be cheap where nothing changes.
    virtual void ShowStates() {}
    /// For ShowStates: the block is laid out again when it is done.
    void ShowOnlyIf(bool shown, wxWindow* part);
    /// Whether a button may lead to this setting.
    bool CanEdit(const String& key) const;

    // ---- Controls. Each is listed, and null for a setting that the printer lacks or hides.
    bool Offers(const String& key) const;
    JPUIBase* AddChoice(const String& key);
    JPUIBase* AddCheckBox(const String& key);
    /// In the unit of the page. By default the field alone, for a picture that explains it.
    JPUIBase* AddLength(wxWindow* parent, const String& key, int flags = UIFlag::NoLabel);

    /// Not listed, and enabled by the block. "..." follows the label.
    JPUIBase* AddButton(const String& label, std::function<void()> press);

    // ---- Layout. Null is ignored.
    static void Place(wxSizer* column, wxWindow* control);
    /// Over the whole width, from where the texts of the other controls begin.
    void AddLine(wxSizer* sizer);
    /// The jobs have changed: every control but the source reads them anew.
    virtual void ReadJobs(const wxWindow* source);

private:
    void ShowAll();

    bool m_bStatesChanged = false;
};
