/*
 * Turns settings gathered in memory into the XML text that goes back to a host. Jobs collect in
 * `m_jobs` in the order they come; WriteChanges then builds a tree under "JPData", in which AddJob
 * splits each job into a plain list and one for imposition, and Save makes a string of it. Keys,
 * values and ids pass through GetXmlText on their way into an attribute. WriteKeyValueChangesToXML
 * uses the same helpers for a single list and needs no writer.
 */
#include "JPXMLWriter.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/jpmanager/jobs/JobForm.h"

#include <wx/sstream.h>
#include <wx/xml/xml.h>

namespace
{
bool IsImposeKey(const String& key)
{
    return key.StartsWith(L"QZImp") || key == L"ImposeFile.JobFile" || key == L"TmplDispName";
}

/// Imposition works on the sheet, which is the job's page size.
void TakePageSizeAsPrintSize(KeyValues& sizes)
{
    // The option for a custom size has a name of its own under each keyword, so it is translated;
    // a named size is taken as it is.
    if (const String size = StrUtl::GetValue(sizes, WithoutStar(Key::PageSize)); !size.empty()) {
        StrUtl::SetValue(sizes, {WithoutStar(Key::QZPrintSize),
                                 size == kPageSize.customOption ? String(kPrintSize.customOption) : size});
    }
    if (const String custom = StrUtl::GetValue(sizes, WithoutStar(Key::CustomPageSize)); !custom.empty())
        StrUtl::SetValue(sizes, {WithoutStar(Key::CustomPrintSize), custom});
}

/// Without the characters that no document may hold, escaped or not. Users paste them into notes.
String GetXmlText(const String& text)
{
    String allowed = text;
    const auto isForbidden = [](wxUniChar c) {
        return (c < ' ' && c != '\t' && c != '\n' && c != '\r') || (c >= 0xD800 && c < 0xE000) ||
               c == 0xFFFE || c == 0xFFFF || c > 0x10FFFF;
    };
    // `remove_if` only moves the kept characters to the front, and `erase` cuts off the rest: "a",
    // U+0001, "b" becomes "ab".
    allowed.erase(std::remove_if(allowed.begin(), allowed.end(), isForbidden), allowed.end());
    return allowed;
}

wxXmlNode* AddElement(wxXmlNode* parent, const wxString& name)
{
    // The parent owns the node from here on, and the document frees the whole tree with its root,
    // so no caller deletes one.
    const auto element = new wxXmlNode(wxXML_ELEMENT_NODE, name);
    parent->AddChild(element);
    return element;
}

/// To an element that is still empty. `AddChild` would look for its end each time.
void AddPairs(wxXmlNode* list, const KeyValues& pairs)
{
    wxXmlNode* last = nullptr;
    for (const auto& [key, value] : pairs) {
        const auto pair = new wxXmlNode(wxXML_ELEMENT_NODE, "KeyValue");
        // `exchange` hands over the previous node and remembers the new one. For the first pair
        // that is null, which wxWidgets accepts only while the list has no children.
        list->InsertChildAfter(pair, std::exchange(last, pair));
        pair->AddAttribute("key", GetXmlText(key));
        pair->AddAttribute("value", GetXmlText(value));
    }
}

void AddSettings(wxXmlNode* list, const wxString& name, const String& jobId, const KeyValues& settings)
{
    wxXmlNode* job = AddElement(list, name);
    job->AddAttribute("JobID", GetXmlText(jobId));
    AddPairs(job, settings);
}

bool Save(const wxXmlDocument& document, String& text)
{
    wxStringOutputStream stream;
    if (!document.Save(stream)) return false;
    text = stream.GetString();
    return true;
}

void AddJob(wxXmlNode* list, const CJPXMLOutputData& job)
{
    KeyValues plain;
    KeyValues sizes;
    KeyValues impose;
    // A setting goes into exactly one of `impose` and `plain`. A size is copied into `sizes`
    // besides, so it can appear in both elements of the job.
    for (const KeyValue& setting : job.settings) {
        (IsImposeKey(setting.key) ? impose : plain).push_back(setting);
        if (IsPageSizeKey(setting.key) ||
            IsOneOf(WithStar(setting.key), {kPrintSize.size, kPrintSize.customSize}))
            sizes.push_back(setting);
    }
    // These steps change the copies only; the plain list keeps the sizes as the job has them.
    NamePageSizeOnce(sizes);
    TakePageSizeAsPrintSize(sizes);
    impose.insert(impose.begin(), sizes.begin(), sizes.end());

    // Both elements are written even when their list is empty.
    AddSettings(list, "JobProperties", job.id, plain);
    AddSettings(list, "ImposeProperties", job.id, impose);
}
}  // namespace

void CJPXMLWriter::AddJobKeyValues(const String& jobId, KeyValues settings)
{
    m_jobs.push_back({jobId, std::move(settings), {}, {}});
}

void CJPXMLWriter::AddLockedKeyValues(const KeyValues& keys)
{
    StrUtl::GetStringArray(keys, FirstJob().lockedKeys, false);
}

void CJPXMLWriter::AddDefaultOutputProfiles(const KeyValues& profiles)
{
    KeyValues& all = FirstJob().defaultOutputProfiles;
    all.insert(all.end(), profiles.begin(), profiles.end());
}

// Add the jobs before anything that calls this. On an empty writer it makes a job without an id,
// and a job added later would be the second, so that the locked keys and profiles are not written.
// The reference holds only until the next job is added, as the vector may move.
CJPXMLOutputData& CJPXMLWriter::FirstJob()
{
    return m_jobs.empty() ? m_jobs.emplace_back() : m_jobs.front();
}

void CJPXMLWriter::WriteChanges(String& text) const
{
    wxXmlDocument document;
    const auto root = new wxXmlNode(wxXML_ELEMENT_NODE, "JPData");
    document.SetRoot(root);
    wxXmlNode* list = AddElement(root, "ListOfJobs");

    // Counts the jobs added, not those written. With the ids "" and "7", only "7" is written, and
    // no locked keys, though one job is left; a single job is written even without an id.
    const bool alone = m_jobs.size() == 1;
    for (const CJPXMLOutputData& job : m_jobs)
        if (alone || !job.id.empty()) AddJob(list, job);
    if (alone && !m_jobs.front().lockedKeys.empty()) {
        wxXmlNode* locks = AddElement(root, "ListOfLockedVPkeys");
        for (const String& key : m_jobs.front().lockedKeys)
            AddElement(locks, "KeyValue")->AddAttribute("value", GetXmlText(key));
    }
    if (alone && !m_jobs.front().defaultOutputProfiles.empty())
        AddSettings(root, "DefaultOutputProfiles", m_jobs.front().id, m_jobs.front().defaultOutputProfiles);
    Save(document, text);
}

bool WriteKeyValueChangesToXML(const KeyValues& list, String& text)
{
    wxXmlDocument document;
    document.SetRoot(new wxXmlNode(wxXML_ELEMENT_NODE, "SDMKeyValueListData"));
    AddPairs(AddElement(document.GetRoot(), "KeyValueList"), list);
    return Save(document, text);
}
