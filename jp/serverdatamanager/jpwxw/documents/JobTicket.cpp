#include "JobTicket.h"

#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/core/xml/SafeXml.h"
#include "jp/core/xml/XmlDocuments.h"

namespace
{
KeyValues Attributes(const wxXmlNode* element)
{
    KeyValues pairs;
    for (auto attribute = element ? element->GetAttributes() : nullptr; attribute;
         attribute = attribute->GetNext())
        pairs.emplace_back(attribute->GetName(), attribute->GetValue());
    return pairs;
}

/// The plug-in takes this key any number of times; an element can't repeat an attribute, so hosts count them.
constexpr wchar_t kPageOffset[] = L"Imp_PageOffset";
}  // namespace

std::optional<JobTicket> JobTicket::Read(const wchar_t* text)
{
    wxXmlDocument document;
    if (!SafeXml::LoadText(StrFmt::String2string(String(text)), document)) return std::nullopt;
    wxXmlNode* root = document.GetRoot();

    JobTicket ticket;
    ticket.attributes = Attributes(root);
    StrUtl::DeleteSet(ticket.attributes, L"Action", false);
    ticket.action = root->GetAttribute("Action");
    ticket.type = root->GetAttribute("Type");
    ticket.name = root->GetAttribute("Name");
    ticket.source = root->GetAttribute("Source");
    ticket.output = root->GetAttribute("Output");
    for (const wxXmlNode* child = root->GetChildren(); child; child = child->GetNext()) {
        if (child->GetType() != wxXML_ELEMENT_NODE || child->GetName() != "File") continue;
        ticket.files.push_back(
            {child->GetAttribute("Source"), child->GetAttribute("Output"), child->GetAttribute("Range")});
    }

    ticket.settings = Attributes(CXmlNodeHelper::Find(root, "Settings", true));
    ticket.imposeSettings = Attributes(CXmlNodeHelper::Find(root, "ImposeSettings", true));
    for (KeyValue& setting : ticket.imposeSettings)
        if (setting.key.StartsWith(kPageOffset)) setting.key = kPageOffset;
    return ticket;
}
