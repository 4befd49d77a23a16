// The smallest controls of the kinds that the tests of the bases need.
#pragma once

#include "jp/jobproperties/ui/controls/JPUICheckBox.h"
#include "jp/jobproperties/ui/controls/JPUIChoice.h"
#include "jp/jobproperties/ui/widgets/fields/CNSpinCtrl.h"
#include "tests/windows/SessionTest.h"

#include <gmock/gmock.h>

#include <wx/button.h>
#include <wx/dialog.h>
#include <wx/radiobut.h>
#include <wx/stattext.h>

using namespace ui_test;
using testing::ElementsAre;
using testing::IsEmpty;

// These are the texts shown for duplex values, not the values stored in a job. They must equal the
// option names letter by letter, since tests choose and compare by text.
inline constexpr wchar_t kBook[] = L"Book (head to head)";
inline constexpr wchar_t kCalendar[] = L"Calendar (head to foot)";

/// Its widget reports every value that is shown in it, as if the user had typed it.
class Number : public JPUIBaseControl
{
public:
    Number(long session, wxWindow* parent, const String& keyword, int flags)
        : JPUIBaseControl(session, parent, keyword, flags), m_field(CreateSpinControlUI())
    {
        AddControl(m_field);
    }

    void SetUISelection(long value) override { m_field->SetValue(value); }
    void SetUISelection(const wxString& text) override { m_field->SetValue(text); }
    long GetUISelection() override { return m_field->GetValue(); }
    void GetUISelection(wxString& text) override { text = m_field->GetText(); }
    // Writes to bad only on failure, and then names the field in which the wrong value stands.
    bool ValidateSetting(wxWindow** bad) override
    {
        if (m_field->IsInRange()) return true;
        *bad = m_field;
        HandleRangeErrorMessage(L"1", L"9999", m_field->GetMin(), m_field);
        return false;
    }

    int focusLosses = 0;

private:
    // Takes the place of the base's handler and just counts, so leaving the field triggers nothing
    // else.
    void OnKillFocus(wxFocusEvent&) override { ++focusLosses; }

    CNSpinCtrl* const m_field;
};

class Radios : public JPUIBaseControl
{
public:
    // The names are read in the initializer list because the buttons are built from them in the
    // body. A button's index is therefore also the index of its text.
    Radios(long session, wxWindow* parent, const String& keyword, int flags)
        : JPUIBaseControl(session, parent, keyword, flags), m_names(GetOptionNames())
    {
        CreateRadioButtonUI(m_names, flags);
    }

    ControlKind GetUIType() const override { return ControlKind::RadioButtons; }
    void SetUISelection(long index) override { m_radios.SetSelection(static_cast<int>(index)); }
    void SetUISelection(const wxString& text) override
    {
        SetUISelection(std::find(m_names.begin(), m_names.end(), text) - m_names.begin());
    }
    long GetUISelection() override { return m_radios.GetSelection(); }
    void GetUISelection(wxString& text) override
    {
        // A negative index means that no button is chosen, for instance when jobs differ; it gives
        // an empty text instead of reading before the first name.
        text = GetUISelection() < 0 ? String() : m_names[GetUISelection()];
    }

private:
    const Strings m_names;
};

/// A column that records its UpdateUI calls as "keyword" or "keyword by user".
class Group : public JPUIContainer
{
public:
    Group(long session, wxWindow* parent) : JPUIContainer(session, parent)
    {
        // Make() adds each control to this sizer, so it has to exist before the first call.
        SetSizer(new wxBoxSizer(wxVERTICAL));
    }

    template <typename Control>
    Control* Make(const String& keyword, int flags = UIFlag::Row)
    {
        // The control is a child window of this column, so wxWidgets deletes it with the column;
        // the returned pointer is for looking at it only. Add() makes it known to the container,
        // the sizer gives it its place.
        Control* control = Add(new Control(m_sessionId, this, keyword, flags));
        GetSizer()->Add(control, 0, wxBOTTOM, Spacing::Controls);
        return control;
    }
    // Records the call and does not pass it to the base class. The order of the entries is the
    // order of the calls.
    void UpdateUI(UIBase_X* changed, bool byUser) override
    {
        updates.push_back(changed->GetKey().utf8_string() + (byUser ? " by user" : ""));
    }

    std::vector<std::string> updates;
};
