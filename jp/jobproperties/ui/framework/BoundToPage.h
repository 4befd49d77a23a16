// Marks a control that only its own page can have, since it asks a server or a plug-in, or writes more than
// its keyword. The keyword's ordinary control would let the user store what the page never does, so other
// windows show the setting and leave the editing to the page.
#pragma once

class BoundToPage
{
public:
    virtual ~BoundToPage() = default;
};
