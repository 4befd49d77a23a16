// Attribute values that come back exactly as they were written, line breaks and tabs included.
#pragma once

#include "jp/core/String.h"

/// Appends ` name="value"`.
void AppendXmlAttribute(std::wstring& text, const wchar_t* name, const wxString& value);

/// Resolves named entities and numeric references in one pass; what is neither stays.
String DecodeXmlValue(const wchar_t* value);
