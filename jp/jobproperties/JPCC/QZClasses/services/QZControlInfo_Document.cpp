#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/documents/XMLJob.h"

#include <cinttypes>
#include <cstdio>
#include <type_traits>

namespace
{
/// The lists of a model in the order of the document, which names them after the members.
template <typename Model, typename LocStrings, typename Action>
void VisitLists(Model& model, LocStrings& locStrings, Action visit)
{
    visit("m_szQZSpecialOptions", model.m_szQZSpecialOptions);
    visit("m_szQZShortCutKeys", model.m_szQZShortCutKeys);
    visit("m_szWatermarks", model.m_szWatermarks);
    visit("m_szMMSettings", model.m_szMMSettings);
    visit("m_szPaperDimensions", model.m_szPaperDimensions);
    visit("m_szShortEdgeFeed", model.m_szShortEdgeFeed);
    visit("m_szImageableAreas", model.m_szImageableAreas);
    visit("m_szQZKeyValues", model.m_szQZKeyValues);
    visit("m_szLocStrings", locStrings);
    visit("m_szCDIHelpKeyValues", model.m_szCDIHelpKeyValues);
    visit("m_szExtraConstraintConditions", model.m_szExtraConstraintConditions);
    visit("m_szConstraintControlOptions", model.m_szConstraintControlOptions);
    visit("m_szCustomPageSizeMaps", model.m_szCustomPageSizeMaps);
}

template <typename Model, typename Action>
void VisitValues(Model& model, Action visit)
{
    visit("m_strDefaultFont", model.m_strDefaultFont);
    visit("m_strPPDName", model.m_strPPDName);
    visit("m_qzPDL", model.m_qzPDL);
    visit("m_bColorDevice", model.m_bColorDevice);
    visit("m_isDynamic0", model.m_isDynamic0);
    visit("m_isDynamic1", model.m_isDynamic1);
    visit("m_strHWMargin", model.m_strHWMargin);
    visit("m_strWidthOffset", model.m_strWidthOffset);
    visit("m_strHeightOffset", model.m_strHeightOffset);
    visit("m_strOrientation", model.m_strOrientation);
    visit("m_szCoverWidth", model.m_szCoverWidth);
    visit("m_szCoverHeight", model.m_szCoverHeight);
    visit("m_szBodyWidth", model.m_szBodyWidth);
    visit("m_szBodyHeight", model.m_szBodyHeight);
    visit("m_Scope", model.m_Scope);
    visit("m_qzLang", model.m_qzLang);
    visit("m_bConvert", model.m_bConvert);
    visit("m_bBidi", model.m_bBidi);
    visit("m_bMakeReady", model.m_bMakeReady);
    visit("m_bUpdateTessel", model.m_bUpdateTessel);
    visit("m_bServerPDFSupport", model.m_bServerPDFSupport);
    visit("m_bEngineKickout", model.m_bEngineKickout);
    visit("m_iBMVersion", model.m_iBMVersion);
    visit("m_bClearCoat", model.m_bClearCoat);
    visit("m_strOEM", model.m_strOEM);
    visit("m_bMixedMediaBooklet", model.m_bMixedMediaBooklet);
}

/// Whole numbers, yes and no, and enumerations.
template <typename Value>
wxString ToText(const Value& value)
{
    return XMLJob::ValueToString(static_cast<int>(value));
}
wxString ToText(const String& value)
{
    return value;
}
wxString ToText(const VYXRANGE& value)
{
    return wxString::Format("%" PRIu64 " %" PRIu64, value.minimum, value.maximum);
}

template <typename Value>
void FromText(const wxString& text, Value& value)
{
    int number = 0;
    XMLJob::StringToValue(text, number);
    if constexpr (std::is_same_v<Value, bool>)
        value = number != 0;
    else
        value = static_cast<Value>(number);
}
void FromText(const wxString& text, String& value)
{
    value = text;
}
void FromText(const wxString& text, VYXRANGE& value)
{
    value = {};
    std::sscanf(text.utf8_str(), "%" SCNu64 " %" SCNu64, &value.minimum, &value.maximum);
}

wxString ElementName(int number)
{
    return wxString::Format("ControlInfo%d", number);
}
}  // namespace

void QZControlInfo::SetXMLInfo(XMLJob& document, int number) const
{
    wxXmlNode* element = XMLJob::AddChild(document.GetRoot(), ElementName(number), {}, {});
    if (!element) return;

    VisitLists(*this, GetLocStrings(), [element](const char* name, const auto& list) {
        if constexpr (std::is_same_v<decltype(list), const KeyValues&>)
            XMLJob::SetKeyValueSet(element, name, list);
        else
            XMLJob::SetStringArray(element, name, list);
    });

    wxArrayString names;
    wxArrayString values;
    VisitValues(*this, [&](const char* name, const auto& value) {
        names.push_back(name);
        values.push_back(ToText(value));
    });
    XMLJob::AddProperties(element, names, values);
}

bool QZControlInfo::GetXMLInfo(XMLJob& document, int number)
{
    wxXmlNode* element = document.FindNode(ElementName(number), nullptr, true);
    if (!element) return false;

    GetLocStrings();
    VisitLists(*this, m_szLocStrings, [element](const char* name, auto& list) {
        if constexpr (std::is_same_v<decltype(list), KeyValues&>)
            XMLJob::GetKeyValueSet(element->GetChildren(), name, list);
        else
            XMLJob::GetStringArray(element->GetChildren(), name, list);
    });

    // These two belong to the device that the model was made for.
    const QZ_PDL pdl = m_qzPDL;
    const bool colorDevice = m_bColorDevice;
    VisitValues(*this, [element](const char* name, auto& value) {
        wxString text;
        if (element->GetAttribute(name, &text)) FromText(text, value);
    });
    m_qzPDL = pdl;
    m_bColorDevice = colorDevice;
    return true;
}
