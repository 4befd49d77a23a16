/*
 * Parses each input twice, with and without decoding entities, and aborts when the parser's result
 * and its error line disagree.
 */
#include "jp/core/StrFmt.h"
#include "jp/core/xml/XMLParser.h"

#include <cstdint>
#include <cstdlib>

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    const String text = StrFmt::string2String(reinterpret_cast<const char*>(data), size);
    for (const bool decodeEntities : {false, true}) {
        // A new parser for each pass keeps an error of the first out of the second.
        XMLParser parser;
        const int result = parser.Translate(text.wc_str(), decodeEntities);
        const bool hasError = parser.GetErrorLine() > 0;
        // A root is demanded even for text that was refused.
        if (!parser.GetRoot() || (result < 0) != hasError) std::abort();
    }
    return 0;
}
