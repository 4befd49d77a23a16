/*
 * Reads the printers of a print server into feature models. Over one connection it takes each
 * printer in turn: it downloads the description into a temporary folder, asks for the installed
 * options, and loads both into a model. A printer's number is its place in the list of names. A
 * failed connection, download or load ends the whole read with an exception. Connection and folder
 * end with the call, while the caller owns the models.
 */
#include "SampleServer.h"

#include "jp/core/StrFmt.h"
#include "jp/jobproperties/JPCC/QZClasses/description/QZStatementReader.h"
#include "vrok10.h"
#include "vrokvyxm.h"

#include <filesystem>
#include <stdexcept>
#include <unistd.h>

namespace
{
class Connection
{
public:
    explicit Connection(const std::string& address)
    {
        constexpr int seconds = 20;
        Check(INIT_connectUTF8(address.c_str(), "host", "", "host", "", "", 0, 0, seconds, 0, 0, &m_handle,
                               nullptr),
              "Cannot connect to " + address);
    }
    ~Connection() { INIT_disconnect(m_handle, nullptr); }
    // A copy would hold the same handle and disconnect it a second time.
    Connection(const Connection&) = delete;
    Connection& operator=(const Connection&) = delete;

    std::vector<std::string> PrinterNames() const
    {
        char** names = nullptr;
        int count = 0;
        Check(DEV_getPrettyDeviceNameList(m_handle, &names, &count, nullptr),
              "Cannot read the list of printers");
        // Copies the texts, because the library's list is freed in the next step.
        std::vector<std::string> result(names, names + count);
        freeStringList(names, count);
        return result;
    }

    void DownloadDescription(int printer, const std::string& file) const
    {
        Check(VYXM_getPPDEx(m_handle, printer, "PPD", "en", file.c_str(), nullptr),
              "Cannot read a printer description");
    }

    /// What is built into the printer: finishers, trays, colour stations.
    KeyValues InstalledOptions(int printer) const
    {
        LumetraSessionHandle session = {};
        Check(ATTR_openSession(m_handle, &session, nullptr), "Cannot read the installed options");
        char** keys = nullptr;
        char** texts = nullptr;
        int count = 0;
        char** values = nullptr;
        int valueCount = 0;
        KeyValues options;
        // The second call needs the keys and the count that the first one wrote, so the order is
        // fixed. A failure of either is not thrown: the lists are still freed, the session is
        // closed, and the result is empty.
        if (ATTR_getAttributeKeys(&session, printer, "fpinstallableoptions", &keys, &texts, nullptr, &count,
                                  nullptr) == LUMETRA_OK &&
            ATTR_getMultipleDefaults(&session, printer, keys, &values, count, &valueCount, nullptr) ==
                LUMETRA_OK) {
            for (int i = 0; i < valueCount; i++) {
                // An option without a value is left out, so the model keeps what its description
                // says.
                if (values[i])
                    options.emplace_back("*" + StrFmt::string2String(keys[i]),
                                         StrFmt::string2String(values[i]));
            }
        }
        freeStringList(values, valueCount);
        freeStringList(texts, count);
        freeStringList(keys, count);
        ATTR_closeSession(&session, nullptr);
        return options;
    }

private:
    static void Check(LumetraResult result, const std::string& sentence)
    {
        if (result == LUMETRA_OK) return;
        throw std::runtime_error(sentence + ": " + trpc_enum_LumetraResult_get_description(result) + ".");
    }

    LumetraServerHandle* m_handle = nullptr;
};

class TemporaryFolder
{
public:
    TemporaryFolder() : m_path((std::filesystem::temp_directory_path() / "vyxjp-XXXXXX").string())
    {
        // mkdtemp writes the final name over the six X in m_path itself, so File() works from here
        // on.
        if (!mkdtemp(m_path.data())) throw std::runtime_error("Cannot write to the temporary folder.");
    }
    ~TemporaryFolder()
    {
        // With an error code remove_all does not throw a file system error; an exception that left
        // this destructor would end the program.
        std::error_code ignored;
        std::filesystem::remove_all(m_path, ignored);
    }
    std::string File(const std::string& name) const { return m_path + "/" + name; }

private:
    std::string m_path;
};

std::unique_ptr<QZControlInfo> ReadModel(const std::string& file, const KeyValues& installedOptions)
{
    constexpr auto english = static_cast<eLanguage>(1);
    auto model =
        std::make_unique<QZControlInfo>(false, true, SCOPE_APPLICATION, PDL_POSTSCRIPT, english, false);
    if (model->LoadFile(StrFmt::string2String(file)) != kOk) {
        throw std::runtime_error(StrFmt::String2string(model->GetLoadError().GetMessage()));
    }
    model->InitDuplicateControls();
    model->InitControls(SCOPE_APPLICATION);
    // All the defaults are set before the first setting, and both before the job is created.
    for (const KeyValue& option : installedOptions)
        model->SetControlDefaultSetting(option.key, option.value);
    for (const KeyValue& option : installedOptions)
        model->SetControlSetting(option.key, option.value);

    // One job that is being edited: only then are new values tested against the constraints.
    model->CreateJob();
    // Index 0 is the job that was just created, the only one selected.
    model->SetJobSelected({0});
    model->LoadSelectedJobs();
    return model;
}
}  // namespace

std::vector<Printer> ReadPrinters(const std::string& address)
{
    const Connection connection(address);
    const TemporaryFolder folder;
    std::vector<Printer> printers;
    for (const std::string& name : connection.PrinterNames()) {
        // Equals the place of the name in the list, since each round adds one printer or throws:
        // the third name gets 2 and the file "2.ppd".
        const int index = static_cast<int>(printers.size());
        const std::string file = folder.File(std::to_string(index) + ".ppd");
        connection.DownloadDescription(index, file);
        printers.push_back({name, ReadModel(file, connection.InstalledOptions(index))});
    }
    return printers;
}
