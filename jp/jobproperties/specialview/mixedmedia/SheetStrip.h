// The strip in which a perfect-bound book lies sheet by sheet, as the panel around it sees it.
#pragma once

#include "jp/core/String.h"

#include <functional>
#include <vector>

class JPUIContainer;
class MixedMediaEditor;
class wxWindow;

class SheetStrip
{
public:
    /// The buttons of the strip, in their order. The panel does the work.
    enum class Command { NewRange, NewInsert, Edit, Delete };

    virtual ~SheetStrip() = default;
    /// A child of the panel, which places, shows and hides it.
    virtual JPUIContainer& GetWindow() = 0;
    /// The one selected job is a book with a wrap cover. Otherwise the strip shows nothing.
    virtual bool IsOn() const = 0;
    /// Reads the job, its covers, chapters and entries. `rows` are the entries that the panel lists, top to
    /// bottom.
    virtual void ShowMixedMedia(const std::vector<int>& rows) = 0;
    /// Goes to the pages of that row; -1 for none.
    virtual void SelectRow(int row) = 0;
    virtual void EnableButtons(bool edit, bool remove) = 0;
    /// Another control has changed the setting.
    virtual void SettingChanged(const String& keyword) = 0;
};

/// The window belongs to the parent.
SheetStrip* MakeSheetStrip(MixedMediaEditor& editor, wxWindow* parent,
                           std::function<void(SheetStrip::Command)> run);
