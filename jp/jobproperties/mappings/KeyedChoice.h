// A drop-down for one row of a mapping. Entries are known by their keys, and a key that is not among the
// options is offered all the same, so that looking at a mapping never changes it. The list is filled when it
// is first opened: a hundred rows may each offer a catalog of thousands.
#pragma once

#include "jp/core/String.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

class KeyedChoice : public CNChoice
{
public:
    /// `options` are (key, text), and must outlive it. `strayText` names a key that they lack; without it the
    /// key itself does. An empty key stands for the first option.
    KeyedChoice(wxWindow* parent, const KeyValues& options, const String& key, int width,
                const String& strayText = {});

    /// Empty when there is nothing to choose.
    String GetKey() const;

private:
    void Fill();

    const KeyValues& m_options;
    /// What it showed at first.
    KeyValue m_initial;
    bool m_bFilled = false;
};
