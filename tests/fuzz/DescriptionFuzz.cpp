/*
 * Feeds arbitrary bytes to the statement reader as a description file and aborts when its result
 * contradicts what it handed back.
 */
#include "jp/jobproperties/JPCC/QZClasses/description/QZStatementReader.h"

#include <cstdint>
#include <cstdlib>

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    QZStatements statements;
    QZLoadError error;
    std::vector<QZLoadError> warnings;
    const std::string_view text(reinterpret_cast<const char*>(data), size);
    const int result = QZStatementReader::ReadText(text, "fuzz.ppd", wxConvUTF8, statements, error, warnings);
    // Success must bring statements and no error text, failure an error text and no statements.
    if ((result == 0) == statements.empty() || (result != 0) == error.text.empty()) std::abort();

    for (const QZStatement& statement : statements) {
        if (statement.keyword.empty() || statement.line < 1) std::abort();
        // The returned values are dropped; decoding merely has to survive each statement.
        statement.OptionText();
        statement.DecodedValue();
    }
    return 0;
}
