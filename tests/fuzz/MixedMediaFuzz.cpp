// The mixed media of a job as servers send it; one "key=value" a line.
#include "tests/jp/jobproperties/JPCC/QZClasses/mixedmedia/MixedMediaModel.h"

#include <cstdint>

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    // Loaded once for the process, as is its job 0, so state left by one input is still there for
    // the next.
    static const std::unique_ptr<QZControlInfo> model = [] {
        auto model = LoadModel(kMixedMediaPrinter);
        model->CreateJob();
        return model;
    }();

    KeyValues mixedMedia;
    wxString rest = wxString::From8BitData(reinterpret_cast<const char*>(data), size);
    while (!rest.empty()) {
        // BeforeFirst also stores what follows the newline in rest. A last line without a newline
        // leaves rest empty, which ends the loop.
        const wxString line = rest.BeforeFirst('\n', &rest);
        // "a=b=c" gives the key "a" and the value "b=c"; a line without "=" becomes a key with an
        // empty value.
        mixedMedia.emplace_back(line.BeforeFirst('='), line.AfterFirst('='));
    }
    KeyValues settings;
    const WrittenSettings written = model->ConvertJobPropertiesToUI(settings, mixedMedia, true);
    model->SetJobProperties(0, settings, mixedMedia, true, written);
    model->GetJobProperties(0, settings, mixedMedia, false, false);
    model->ConvertJobPropertiesFromUI(settings, mixedMedia, 0);
    return 0;
}
