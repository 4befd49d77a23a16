// Jobs whose values differ share an empty field. Who types over them and empties the field again has changed
// nothing: each job gets back what it had.
#pragma once

#include "jp/core/String.h"

#include <map>

class JPUIBase;

class OwnValues
{
public:
    /// Before the text of the control's field is written.
    void Remember(const JPUIBase& control);
    /// When the field is empty; false when there is nothing to give back.
    bool GiveBack(JPUIBase& control);
    /// The field shows the model's value anew.
    void Forget() { m_values.clear(); }

private:
    /// By job.
    std::map<int, String> m_values;
};
