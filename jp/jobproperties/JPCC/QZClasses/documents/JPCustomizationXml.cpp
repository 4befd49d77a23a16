#include "JPCustomizationXml.h"

#include "jp/core/xml/SafeXml.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

namespace
{
/// An attribute and the field that it sets.
template <typename Entry>
struct TextField {
    const char* attribute;
    String Entry::*field;
};

constexpr TextField<JPCus_WhichTab> kTabFields[] = {
    {"key", &JPCus_WhichTab::key},
};
constexpr TextField<JPCus_WhichUICtl> kControlFields[] = {
    {"tabname", &JPCus_WhichUICtl::tabname},
    {"key", &JPCus_WhichUICtl::key},
    {"default", &JPCus_WhichUICtl::defaultvalue},
};
constexpr TextField<JPCus_JobNotes> kJobNoteFields[] = {
    {"UItype", &JPCus_JobNotes::UItype},
    {"key", &JPCus_JobNotes::key},
    {"defaultstring", &JPCus_JobNotes::defaultstring},
    {"flags", &JPCus_JobNotes::flags},
    {"maximum", &JPCus_JobNotes::maximum},
};

template <typename Entry, size_t N>
void ReadEntries(const wxXmlNode* category, const char* name, const TextField<Entry> (&fields)[N],
                 std::vector<Entry>& entries)
{
    for (const wxXmlNode* node = category->GetChildren(); node; node = node->GetNext()) {
        if (node->GetName() != name) continue;
        Entry entry;
        for (const wxXmlAttribute* a = node->GetAttributes(); a; a = a->GetNext()) {
            if (a->GetName() == "displayvalue") entry.displayvalue = a->GetValue() != "False";
            for (const TextField<Entry>& field : fields)
                if (a->GetName() == field.attribute) entry.*field.field = a->GetValue();
        }
        entries.push_back(std::move(entry));
    }
}
}  // namespace

JPCustomizationXml::JPCustomizationXml(const QZControlInfo* model) : m_model(model)
{
    m_loaded = LoadCustomizationXml();
}

String JPCustomizationXml::FindXmlPath() const
{
    const String& name = m_model->m_strPPDName;
    const bool hasFolder = name.find_first_of(L"/\\") != wxString::npos;
    return hasFolder || name.size() < 4 ? String() : String(name.substr(0, name.size() - 4) + L"DMT.xml");
}

bool JPCustomizationXml::LoadCustomizationXml()
{
    const String path = FindXmlPath();
    wxXmlDocument document;
    if (path.empty() || !SafeXml::LoadFile(path, document)) return false;

    for (const wxXmlNode* node = document.GetRoot()->GetChildren(); node; node = node->GetNext()) {
        if (node->GetName() != "Category") continue;
        for (const wxXmlAttribute* a = node->GetAttributes(); a; a = a->GetNext()) {
            if (a->GetName() != "name") continue;
            if (a->GetValue() == "SPLOption")
                ReadEntries(node, "VYXSpecialOption", kTabFields, m_tabs);
            else if (a->GetValue() == "UI-Modification")
                ReadEntries(node, "VYXPPD", kControlFields, m_controls);
            else if (a->GetValue() == "JobTracking")
                ReadEntries(node, "PUJN", kJobNoteFields, m_jobNotes);
            else
                continue;
            break;
        }
    }
    return true;
}
