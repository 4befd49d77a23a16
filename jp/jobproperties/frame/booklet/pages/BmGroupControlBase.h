// The base of everything on which a booklet is set up: the pages of the Layout group and the steps of the
// wizard. It shows blocks below each other. A block is made when the booklet of the selected jobs first has
// use for it, and hidden while they have none.
//
//     class Step : public BmGroupControlBase
//     {
//     public:
//         Step(long session, wxWindow* parent) : BmGroupControlBase(session, parent)
//         {
//             AddBlock<TrimBlock>(BookletPlace::Wizard);
//         }
//     };
#pragma once

#include "jp/jobproperties/frame/booklet/controls/BookletBlock.h"
#include "jp/jobproperties/frame/groups/JPGroupControls.h"

#include <functional>

class UnitChoice;

class BmGroupControlBase : public JPGroupControls
{
public:
    BmGroupControlBase(long session, wxWindow* parent, const KeyValue& group = {});

    /// Makes, shows and hides the blocks, and what else depends on the booklet. It runs after every change of
    /// one of its settings.
    virtual void ShowUIs();

    void SetUISettings() override;
    void UpdateUIFromControl(const String& key, wxWindow* source) override;
    void UpdateUI(UIBase_X* changed, bool byUser) override;
    void EnableUIs(bool enable) override;

protected:
    /// The arguments are those after session and parent.
    template <typename Block, typename... Arguments>
    void AddBlock(Arguments... arguments)
    {
        AddPart(&Block::IsNeeded, [=]() -> TitledArea {
            auto* block = new Block(m_sessionId, this, arguments...);
            return {block, block->GetTitle()};
        });
    }

    using IsNeeded = bool (*)(JPUISession&);
    /// Any group of controls; null for none, and without a title for no heading.
    struct TitledArea {
        JPUIContainer* area = nullptr;
        String title;
    };
    void AddPart(IsNeeded isNeeded, std::function<TitledArea()> make);

    /// "Unit: Millimeters, Inches", for all lengths of the page; the caller places it.
    UnitChoice* CreateUnitUI(wxWindow* parent);
    /// What stands above a block, placed in the layout sizer. By default a header that folds it.
    virtual wxWindow* AddTitle(const String& title);

    wxSizer* GetLayoutSizer() override { return m_place ? m_place : GetSizer(); }

private:
    struct Part {
        IsNeeded isNeeded;
        std::function<TitledArea()> make;
        wxSizer* place;
        wxWindow* title = nullptr;
        JPUIContainer* area = nullptr;
        bool inUse = false;
    };

    /// False when the printer has nothing for it.
    bool Make(Part& part);
    void Load(JPUIContainer& area);
    void SettleTabOrder();

    std::vector<Part> m_parts;
    /// Of the part that is being made.
    wxSizer* m_place = nullptr;
    UnitChoice* m_unit = nullptr;
    bool m_bLoading = false;
    bool m_bEnabled = true;
};
