// The settings of all jobs as a document to print, in the HTML that the toolkit can lay out.
#pragma once

#include "jp/core/String.h"

class JPUISession;

/// Gives the padded cell of a table its background: <FILL color='#EAEAEA'>. The attribute for that won't do,
/// since on paper the toolkit floods the whole page with its color, and writes the cell's text in it too.
constexpr char kFillTag[] = "FILL";

/// A page of the main window. A keyword that begins with a blank is the title of the sub-group that follows;
/// the key of the sub-group of mixed media stands for its entries.
struct SummaryPage {
    String name;
    Strings keys;
};

wxString BuildSummaryHTML(const JPUISession& session, const std::vector<SummaryPage>& pages);
/// Date, time and the toolkit's markers for the page numbers.
wxString BuildSummaryFooter();
