#include "JobTicket.h"

#include "jp/core/StrUtl.h"
#include "jp/core/xml/XMLParser.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"
#include "jp/serverdatamanager/qzsdm/data/XmlEscapes.h"

namespace
{
KeyValues Attributes(const XMLTag* tag)
{
    KeyValues pairs;
    if (!tag) return pairs;
    for (const XMLAttribute& attribute : tag->Attributes())
        pairs.emplace_back(attribute.Name(), DecodeXmlValue(attribute.Value()));
    return pairs;
}

/// A child of that name; else the first that stands below one.
const XMLTag* Find(const XMLTag& parent, const wchar_t* name)
{
    for (const XMLTag* child = parent.Child(); child; child = child->Sibling())
        if (child->HasName(name)) return child;
    for (const XMLTag* child = parent.Child(); child; child = child->Sibling())
        if (const XMLTag* found = Find(*child, name)) return found;
    return nullptr;
}

/// The plug-in takes this key any number of times; an element can't repeat an attribute, so hosts count them.
constexpr wchar_t kPageOffset[] = L"Imp_PageOffset";

/// Tickets take the keywords of the description, which has its own for the copies. The job's name of them has
/// a blank, so no attribute can have it.
void NameCopiesAsJobsDo(KeyValues& settings)
{
    for (KeyValue& setting : settings)
        if (WithStar(setting.key) == Key::QZ_COPIES) setting.key = WithoutStar(Key::NumCopies);
}
}  // namespace

std::optional<JobTicket> JobTicket::Read(const wchar_t* text)
{
    XMLParser parser;
    if (!text || parser.Translate(text, false) != 0) return std::nullopt;
    const XMLTag& root = *parser.GetRoot();

    JobTicket ticket;
    ticket.attributes = Attributes(&root);
    const auto value = [&](const wchar_t* name) { return StrUtl::GetValue(ticket.attributes, name); };
    ticket.action = value(L"Action");
    ticket.type = value(L"Type");
    ticket.name = value(L"Name");
    ticket.source = value(L"Source");
    ticket.output = value(L"Output");
    StrUtl::DeleteSet(ticket.attributes, L"Action", false);
    for (const XMLTag* child = root.Child(); child; child = child->Sibling()) {
        if (!child->HasName(L"File")) continue;
        const KeyValues file = Attributes(child);
        ticket.files.push_back({StrUtl::GetValue(file, L"Source"), StrUtl::GetValue(file, L"Output"),
                                StrUtl::GetValue(file, L"Range")});
    }

    ticket.settings = Attributes(Find(root, L"Settings"));
    NameCopiesAsJobsDo(ticket.settings);
    ticket.imposeSettings = Attributes(Find(root, L"ImposeSettings"));
    for (KeyValue& setting : ticket.imposeSettings)
        if (setting.key.StartsWith(kPageOffset)) setting.key = kPageOffset;
    return ticket;
}
