/*
 * Builds a printer model from the input in two stages, bytes to statements and statements to
 * controls. Only an input that passes both reaches the initialisation at the end.
 */
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/description/QZParser.h"

#include <cstdint>
#include <cstdlib>

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    QZStatements statements;
    QZLoadError error;
    std::vector<QZLoadError> warnings;
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    if (QZStatementReader::ReadText(text, "fuzz.ppd", wxConvUTF8, statements, error, warnings) != 0) return 0;

    QZControlInfo model(true, true, SCOPE_DRIVER, PDL_POSTSCRIPT, eLanguage(0), false);
    const int result = QZParser(&model).CreateQZControlsFromBuffer(statements, error, warnings);
    std::vector<QZControl*> controls;
    model.GetAllControls(controls);
    // A failed build must leave no control behind in the model and must say why.
    if (result != 0 && (!controls.empty() || error.text.empty())) std::abort();
    if (result != 0) return 0;

    model.GetLocStrings();
    model.InitDuplicateControls();
    model.InitControls(SCOPE_DRIVER);
    return 0;
}
