/*
 * Fills a set-up with the system's defaults at construction and later copies it into the toolkit's
 * print data, turning points into millimeters on the way.
 */
#include "PrintData.h"

#include <wx/cmndata.h>
#include <wx/paper.h>

namespace
{
// An inch is 72 points or 25.4 millimeters: 25.4 / 72.
constexpr double kMillimetersPerPoint = 0.3527777777777778;

wxSize PaperMillimeters(const platform::PrintSetup& setup)
{
    return {static_cast<int>(setup.paperWidth * kMillimetersPerPoint),
            static_cast<int>(setup.paperHeight * kMillimetersPerPoint)};
}
}  // namespace

void platform::_wxMacCarbonPrintData::ValidateOrCreate()
{
    DefaultPrintSetup(m_setup);
}

bool platform::_wxMacCarbonPrintData::TransferTo(wxPrintData& data)
{
    const bool portrait = m_setup.orientation == 1 || m_setup.orientation == 3;
    data.SetNoCopies(m_setup.copies);
    data.SetOrientation(portrait ? wxPORTRAIT : wxLANDSCAPE);
    // An empty mode leaves the color setting of `data` alone; any other than "Grayscale", in
    // whatever case, means color.
    if (!m_setup.colorMode.empty()) data.SetColour(!m_setup.colorMode.IsSameAs("Grayscale", false));

    const wxSize paper = PaperMillimeters(m_setup);
    data.SetPaperSize(paper);
    // The toolkit's list of papers counts tenths of a millimeter; it exists while the toolkit runs.
    const wxPaperSize id =
        wxThePrintPaperDatabase ? wxThePrintPaperDatabase->GetSize(paper * 10) : wxPAPER_NONE;
    // Without a match, `data` keeps its former paper id beside the new size.
    if (id != wxPAPER_NONE) data.SetPaperId(id);
    return true;
}
