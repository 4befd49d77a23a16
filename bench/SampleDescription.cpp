/*
 * Builds the text of a made-up printer description in memory. A fixed header comes first, then
 * whole controls until four fifths of the wanted size are reached, then constraints between those
 * controls for the rest. Nothing but the size influences the text, so measurements on it can be
 * repeated.
 */
#include "SampleDescription.h"

#include <cstdio>

namespace
{
constexpr int kOptions = 20;

// A line is cut after 255 characters, before the line break is added. The arguments must match the
// format.
template <typename... Arguments>
void AddLine(std::string& text, const char* format, Arguments... arguments)
{
    char line[256];
    std::snprintf(line, sizeof line, format, arguments...);
    text.append(line).append("\n");
}

void AddControl(std::string& text, int control)
{
    AddLine(text, "\n*%% ---- Feature %d of the press, as the device reports it ----", control);
    AddLine(text, "*OpenUI *Feature%d/Feature number %d: PickOne", control, control);
    // The order number stays between 10 and 89: control 85 gets 15.
    AddLine(text, "*OrderDependency: %d AnySetup *Feature%d", 10 + control % 80, control);
    AddLine(text, "*DefaultFeature%d: Choice0", control);
    for (int option = 0; option < kOptions; ++option) {
        AddLine(text, "*Feature%d Choice%d/Choice number %d: \"<</Feature%d %d>> setpagedevice\"", control,
                option, option, control, option);
        // Options 4, 9, 14 and 19 also get a choice whose quoted code spans three lines and so
        // needs *End.
        if (option % 5 == 4) {
            AddLine(text, "*Feature%d Long%d/Longer code %d: \"", control, option, option);
            AddLine(text, "  <</Policies <</PageSize 2>> /MediaType (choice %d)>>", option);
            AddLine(text, "  setpagedevice\"\n*End");
        }
    }
    AddLine(text, "*?Feature%d: \"(Unknown) = flush\"", control);
    AddLine(text, "*CloseUI: *Feature%d", control);
}
}  // namespace

std::string MakeSampleDescription(size_t size)
{
    std::string text =
        "*PPD-Adobe: \"4.3\"\n*FormatVersion: \"4.3\"\n*FileVersion: \"1.0\"\n*LanguageVersion: English\n"
        "*LanguageEncoding: ISOLatin1\n*PCFileName: \"SAMPLE.PPD\"\n*Manufacturer: \"VYX\"\n"
        "*ModelName: \"Sample Press\"\n*NickName: \"Sample Press\"\n*Product: \"(Sample Press)\"\n"
        "*PSVersion: \"(3010.000) 0\"\n*ColorDevice: True\n*DefaultFont: Helvetica\n";
    int controls = 0;
    // A control is never cut short, so this part may end a little above its share.
    for (; text.size() < size * 4 / 5; ++controls)
        AddControl(text, controls);
    // The numbers are taken modulo `controls`, so the size must leave room for at least one
    // control after the header. With 500 controls, i = 45 joins Feature45 Choice5 and Feature316
    // Choice15.
    for (int i = 0; text.size() < size; ++i)
        AddLine(text, "*UIConstraints: *Feature%d Choice%d *Feature%d Choice%d", i % controls, i % kOptions,
                (i * 7 + 1) % controls, (i / 3) % kOptions);
    return text;
}
