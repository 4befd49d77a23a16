/*
 * Builds the printable summary of the jobs as one HTML text, with a footer apart. BuildSummaryHTML
 * writes the heading and then, for each job, a caption and a table that a JobTable fills by going
 * through the same list of pages. JobTable appends straight to the caller's string, so its calls
 * must come between the opening and closing tags of the table. SettingTexts and EntryTexts supply
 * the wording; plain text is escaped once, just before it is joined to markup.
 */
#include "SummaryDocument.h"

#include "SettingTexts.h"
#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/server/JPServer.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/specialview/mixedmedia/EntryTexts.h"
#include "jp/jobproperties/ui/framework/ScopedFlag.h"

#include <wx/datetime.h>

namespace
{
wxString Localize(const wxString& text)
{
    return UILanguageManager::Localize1(text);
}

/// Every text passes here: names of jobs, media and presets come from anybody.
wxString Escape(const wxString& text)
{
    wxString html = text;
    // The ampersand must come first, or the "&lt;" made from "<" would turn into "&amp;lt;". The
    // line break comes last, so that its own brackets survive. Quotes are left alone: the result
    // belongs between tags, not in an attribute.
    html.Replace("&", "&amp;");
    html.Replace("<", "&lt;");
    html.Replace(">", "&gt;");
    html.Replace("\n", "<br>");
    return html;
}

wxString Indent(int level)
{
    wxString blanks;
    // HTML folds ordinary blanks into one, hence these; level 2 gives 14 of them.
    for (int i = 0; i < 7 * level; ++i)
        blanks += "&nbsp;";
    return blanks;
}

/// At the start of a table's cell.
wxString Fill(const char* color)
{
    return wxString("<") + kFillTag + " color='" + color + "'>";
}

/// The rows of one job.
class JobTable
{
public:
    // Keeps references to the session and the string, so both must outlive the table. The mixed
    // media entries are fetched once, for the cover size and for their own block.
    JobTable(const JPUISession& session, int job, wxString& html)
        : m_session(session), m_model(session.GetModel()), m_texts(session), m_job(job), m_html(html)
    {
        m_model.GetJobMixedMediaSettings(job, m_mixedMedia);
    }

    void AddPage(const SummaryPage& page)
    {
        AddTitle(page.name, 0);
        for (const String& key : page.keys) {
            // A key with a leading blank is no setting but a subtitle: StartsWith leaves the rest
            // of it in title. The rows after it are then indented one level deeper, until the next
            // title.
            if (wxString title; key.StartsWith(L" ", &title)) {
                AddTitle(title, 1);
            } else if (key == Key::FPMixedMedia) {
                AddMixedMedia();
            } else if (key == Key::QZBookCoverSize) {
                // Has its own path because its size lies among the mixed media entries and not
                // under this key.
                AddCoverSize(key);
            } else if (const std::optional<String> value = m_texts.GetValue(key, m_job)) {
                // A setting the model does not have gets no row. One left to the document would
                // read as empty, so it gets a note in small type instead.
                AddRow(m_texts.GetName(key),
                       IsUnknownSetting(*value)
                           ? "<font size='1'>" + Escape(Localize(L"Preserve Document Setting")) + "</font>"
                           : Escape(m_texts.GetText(key, m_job)));
            }
        }
    }

private:
    void AddTitle(const wxString& title, int level)
    {
        m_html << "<tr><td width='100%' nowrap>" << Fill("#EAEAEA")
               << "<font color='#333366' size='2'><strong>" << Indent(level) << Escape(title)
               << "</strong></font></td></tr>\n";
        // The lines that follow stand one level below their title: 7 blanks under a page's name,
        // 14 under a subtitle.
        m_level = level + 1;
    }

    void AddLine(const wxString& html)
    {
        m_html << "<tr><td><font size='2'>" << Indent(m_level) << html << "</font></td></tr>\n";
    }

    void AddRow(const wxString& name, const wxString& html)
    {
        // The name is escaped here, but html is taken as markup, so callers must escape their text
        // first. A setting without a name gets no row.
        if (!name.empty()) AddLine("<strong>" + Escape(name + Localize(L":")) + "</strong> " + html);
    }

    /// Only a cover that the imposition has defined has a size of its own.
    void AddCoverSize(const String& key)
    {
        if (!HasKey(m_mixedMedia, Key::ImposeMMCover)) return;
        const KeyValue size(Key::PageSize, StrUtl::GetValue(m_mixedMedia, Key::PageSize));
        const String lengths = StrUtl::GetValue(m_mixedMedia, m_model.GetCustomPageSizeKey());
        String text;
        // A size that is not a custom one has no lengths to show and reads like any page size. The
        // row bears the name of the cover setting all the same.
        if (!m_model.GetCustomPageSizeDisplayString(size, text, lengths, m_job))
            text = m_texts.GetText(size.key, size.value, m_job);
        AddRow(m_texts.GetName(key), Escape(text));
    }

    void AddMixedMedia()
    {
        // The loop below then has nothing to go through, so this line stands alone.
        if (m_mixedMedia.empty()) AddLine(Escape(Localize(L"Not defined")));
        const EntryTexts texts(m_session);
        for (size_t i = 0; i < m_mixedMedia.size(); ++i) {
            const KeyValue& setting = m_mixedMedia[i];
            String title;
            // GetHeader is asked first, so subset finishing can still be labelled with its header
            // although it does not start a block.
            const bool startsBlock =
                texts.GetHeader(setting.key, title) && setting.key != Attribute::SubsetFinishing;
            // Dashes separate blocks, so there are none before the first entry.
            if (startsBlock && i > 0) AddLine(wxString('-', 41));
            String text;
            // A custom size is followed by an entry with its lengths. The two make one row, and
            // the second is skipped; the test of i + 1 keeps a size at the very end from reading
            // past the list.
            if (i + 1 < m_mixedMedia.size() && m_model.GetCustomPageSizeDisplayString(
                                                   setting, text, m_mixedMedia[i + 1].value, kSelectedJobs))
                ++i;
            else
                text = texts.GetValue(setting.key, setting.value);
            AddRow(title.empty() ? m_texts.GetName(setting.key) : title, Escape(text));
        }
    }

    const JPUISession& m_session;
    const QZControlInfo& m_model;
    const SettingTexts m_texts;
    const int m_job;
    wxString& m_html;
    KeyValues m_mixedMedia;
    int m_level = 1;
};

wxString GetServerText(const JPUISession& session)
{
    wxString name;
    session.GetServer().GetServerInfo(SDM_INFO_NAME, name);
    const wxString source = session.GetDataSourceName();
    // Name and source read as name(source); without a name the source stands alone.
    return name.empty() ? source : name + "(" + source + ")";
}

wxString Caption(const wxString& label, const wxString& text)
{
    // Label and text are escaped together, so both must be passed as plain text.
    return "<font size='2'><strong>" + Escape(label + ": " + text) + "</strong></font>";
}
}  // namespace

wxString BuildSummaryHTML(const JPUISession& session, const std::vector<SummaryPage>& pages)
{
    wxString html;
    html << "<html>\n<body>\n"
         << "<table width='100%' border='0' cellpadding='4' cellspacing='1'>\n"
         << "<tr><td nowrap>" << Fill("#003366") << "<strong><font color='#FFFFFF' size='5'>"
         << Escape(Localize(L"Summary")) << "</font></strong></td></tr>\n"
         << "<tr><td nowrap>" << Caption(Localize(L"Server"), GetServerText(session))
         << "</td></tr>\n</table>\n";

    const JobManager& jobs = session.GetJobManager();
    for (int job = 0; job < jobs.GetJobCount(); ++job) {
        // "Page Range" or "Sheet Range".
        const ScopedFlag imposed(session.GetUIManager().m_bImposedJobs, jobs.GetJobsImposeFlag({job}));
        html << "<p>" << Caption(Localize(L"Job"), jobs.GetJobName(job)) << "</p>\n"
             << "<table width='100%' border='0' cellpadding='2' cellspacing='1'>\n";
        // The flag above lasts until the end of the loop's body and so covers all texts of this
        // job's table.
        JobTable table(session, job, html);
        for (const SummaryPage& page : pages)
            table.AddPage(page);
        html << "</table>\n<br><br>\n";
    }
    return html + "</body>\n</html>";
}

wxString BuildSummaryFooter()
{
    wxString pages = Escape(Localize(L"Page %d of %d"));
    // With false only the first match is replaced, so the first number becomes the page and the
    // second call finds the remaining one, the count. A translation must keep that order.
    // wxHtmlPrintout fills in both marks on each page.
    pages.Replace("%d", "@PAGENUM@", false);
    pages.Replace("%d", "@PAGESCNT@", false);
    const auto cell = [](const wxString& align, const wxString& html) {
        return "<td nowrap align='" + align + "'>" + Fill("#333366") + "<font color='#FFFFFF' size='2'>" +
               html + "</font></td>";
    };
    // The time is that of building the footer, not of printing a page.
    return "<html><body><table width='100%' border='0' cellpadding='5' cellspacing='0'><tr>" +
           cell("left", wxDateTime::Now().FormatISOCombined(' ')) + cell("right", pages) +
           "</tr></table></body></html>";
}
