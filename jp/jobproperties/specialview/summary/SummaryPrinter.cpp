#include "SummaryPrinter.h"

#include "SummaryDocument.h"
#include "jp/jobproperties/ui/drawing/Fonts.h"
#include "jp/platform/gtk/PrintData.h"
#include "jp/platform/gtk/Toolkit.h"

#include <wx/html/htmprint.h>
#include <wx/log.h>

namespace
{
/// In points, for the seven sizes of HTML.
constexpr int kFontSizes[] = {7, 8, 10, 12, 16, 22, 30};

class FillHandler : public wxHtmlWinTagHandler
{
    wxString GetSupportedTags() override { return kFillTag; }
    bool HandleTag(const wxHtmlTag& tag) override
    {
        // Of the containers around the tag, the table's cell is the one with the padding.
        wxHtmlContainerCell* cell = m_WParser->GetContainer();
        while (cell && cell->GetIndent(wxHTML_INDENT_LEFT) == 0)
            cell = cell->GetParent();
        if (wxColour color; cell && tag.GetParamAsColour("COLOR", &color)) cell->SetBackgroundColour(color);
        return false;
    }
};

/// Parsers that are made while this exists know the tag.
class FillTagModule : public wxHtmlTagsModule
{
public:
    FillTagModule() { wxHtmlWinParser::AddModule(this); }
    ~FillTagModule() override { wxHtmlWinParser::RemoveModule(this); }
    void FillHandlersTable(wxHtmlWinParser* parser) override { parser->AddTagHandler(new FillHandler); }
};

class Printout : public wxHtmlPrintout
{
public:
    using wxHtmlPrintout::wxHtmlPrintout;

    /// The dialog opens before the pages are counted. Of the range that the base class names then, it makes
    /// "page 1 only"; without a range it offers all pages.
    void GetPageInfo(int* first, int* last, int* chosenFirst, int* chosenLast) override
    {
        wxHtmlPrintout::GetPageInfo(first, last, chosenFirst, chosenLast);
        if (*chosenLast < *chosenFirst) *chosenFirst = *chosenLast = 0;
    }
};
}  // namespace

SummaryPrinter::SummaryPrinter()
{
    platform::_wxMacCarbonPrintData().TransferTo(m_printData);
}

bool SummaryPrinter::Print(wxWindow* parent, const wxString& html)
{
    FillTagModule fillTag;
    Printout printout(parent->GetLabel());
    const wxString face = VYXFont_Default().GetFaceName();
    printout.SetFonts(face, face, kFontSizes);
    printout.SetFooter(BuildSummaryFooter());
    printout.SetHtmlText(html);

    wxPrintDialogData dialogData(m_printData);
    wxPrinter printer(&dialogData);
    // The toolkit would report a failure too, in English and without a reason.
    const wxLogNull quiet;
    bool printed = false;
    platform::RunNested([&] { printed = printer.Print(parent, &printout); });
    if (printed) m_printData = printer.GetPrintDialogData().GetPrintData();
    return printed || wxPrinter::GetLastError() != wxPRINTER_ERROR;
}
