// The controls of the color settings in one dialog. They show what the editor says, and hand on what the
// user does; the dialog lays them out as it likes.
#pragma once

#include "ColorTexts.h"
#include "jp/jobproperties/ui/widgets/buttons/CNRadioGroup.h"

#include <functional>
#include <list>

class CNComboBoxImage;
class wxCheckBox;
class wxSizer;
class wxStaticText;

class ColorControls
{
public:
    struct Part {
        wxWindow* window;
        COLORCONTROLKEYS key;
        ColorPart part;
    };

    /// `onChange` is called after each change by the user, when the controls show the new state. The other
    /// one hears of the control that has got the focus.
    ColorControls(ColorEditor& editor, std::function<void()> onChange,
                  std::function<void(const Part&)> onFocus)
        : m_editor(editor), m_onChange(std::move(onChange)), m_onFocus(std::move(onFocus))
    {
    }

    // `name` is what a screen reader says; the label of a check box shows as it is.
    CNComboBoxImage* AddList(wxWindow* parent, COLORCONTROLKEYS key, const wxString& name);
    wxCheckBox* AddCheckBox(wxWindow* parent, COLORCONTROLKEYS key, const wxString& label);
    wxStaticText* AddLabel(wxWindow* parent, COLORCONTROLKEYS key, const wxString& label);
    /// The choice between a source profile and a device link.
    wxSizer* AddSourceChoice(wxWindow* parent, COLORCONTROLKEYS source);

    /// Every control shows the editor's state; no event is sent.
    void Refresh();

    /// Also a label or a disabled control, which get no events of their own. Null for none.
    const Part* At(const wxPoint& screenPoint) const;
    const Part* FindWindow(const wxWindow* window) const;
    /// Null when the dialog lacks it.
    wxWindow* Find(COLORCONTROLKEYS key) const;
    bool IsListOpen() const;

private:
    struct List {
        CNComboBoxImage* widget;
        COLORCONTROLKEYS key;
        std::vector<ColorEditor::Entry> entries;
        int rule = -1;
    };
    struct Choice {
        CNRadioGroup radios;
        COLORCONTROLKEYS source;
    };

    void AddPart(wxWindow* window, COLORCONTROLKEYS key, ColorPart part);
    void ShowList(List& list);
    void ChooseEntry(const List& list);
    void Changed();

    ColorEditor& m_editor;
    const std::function<void()> m_onChange;
    const std::function<void(const Part&)> m_onFocus;
    std::vector<Part> m_parts;
    // They stay where they are, since handlers refer to them.
    std::list<List> m_lists;
    std::list<Choice> m_choices;
    std::vector<std::pair<wxCheckBox*, COLORCONTROLKEYS>> m_boxes;
};
