// Lets a failed test show the toolkit's strings as text.
#pragma once

#include "jp/core/String.h"

#include <ostream>

inline void PrintTo(const wxString& text, std::ostream* out)
{
    *out << '"' << text.utf8_string() << '"';
}

inline void PrintTo(const String& text, std::ostream* out)
{
    PrintTo(static_cast<const wxString&>(text), out);
}

inline void PrintTo(const KeyValue& pair, std::ostream* out)
{
    *out << pair.key.utf8_string() << '=' << pair.value.utf8_string();
}
