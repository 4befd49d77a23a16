// What a device offers in lists: its media types and the columns of its job lists.
#pragma once

#include "jp/core/String.h"

namespace vyx_ap_internal_framework
{
/// The options of the media-type setting. Their values are media positions, written as decimal text.
/// A look-up that finds nothing gives an empty text.
class CMediaTypeInfo
{
public:
    void SetName(const String& name) { m_strName = name; }
    const String& GetName() const { return m_strName; }

    /// An option with an empty text is not added.
    void AddValue(const String& display, const String& value);
    size_t GetNumValues() const { return m_vecOptions.size(); }
    String GetDisplayValue(size_t index) const;
    String GetValue(const String& display) const;
    /// -1 beyond the last option.
    int GetMediaPositon(size_t index) const;
    String GetDisplayValFromMediaPositon(int position) const;

    void SetDefaultValue(const String& display, const String& value) { m_default = {display, value}; }
    /// The display text follows when an option has this value.
    void SetDefaultValue(const String& value);
    /// Nothing changes when no option has this position.
    void SetDefaultValue(int position);
    const String& GetDefaultVal() const { return m_default.value; }
    const String& GetDefaultDisplayValue() const { return m_default.key; }
    int GetDefaultValuePos() const;

private:
    String m_strName;
    /// (display text, value)
    KeyValues m_vecOptions;
    KeyValue m_default;
};

class CColumnInfoSrv
{
public:
    /// The scopes are "column", "static_sans_ppd_overlap" and "joblog"; any other is ignored.
    void AddColumn(const String& scope, const String& name);
    const Strings& GetColumnsScopeColumn() const { return m_vecColumnsScopeColumn; }
    const Strings& GetColumnsScopeSans() const { return m_vecColumnsScopeSans; }
    const Strings& GetColumnsScopeJobLog() const { return m_vecColumnsScopeJobLog; }

private:
    Strings m_vecColumnsScopeColumn;
    Strings m_vecColumnsScopeSans;
    Strings m_vecColumnsScopeJobLog;
};
}  // namespace vyx_ap_internal_framework
