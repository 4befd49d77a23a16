#include "SampleServer.h"

#include "vrok10.h"
#include "vrokvyxm.h"

#include <chrono>
#include <crypt.h>
#include <nlohmann/json.hpp>
#include <sstream>
#include <thread>

namespace fs = std::filesystem;
using Json = nlohmann::ordered_json;

namespace
{

/// The keys that a server of each level keeps in UTF-8.
const std::pair<int, std::vector<const char*>> kUtf8Keys[] = {
    {0, {"QZSPD_SizeName*", "*QZCoverSizePCName*", "*QZCoverSizePCSizeName*"}},
    {3,
     {"Notes1", "Notes2", "Instruct", "QZMailboxName", "PresetName", "QZVDPFilePath", "PrintedBy",
      "QZImposeTemplate", "QZTemplatePath", "TmplDispName", "QZCurveAdjust", "QZTUProfileBody",
      "QZTUProfileCover", "QZJEJobTemplate"}},
    {4, {"*QZPCName", "QZUserPageSize", "*QZSizeName", "*QZPrintSize"}},
    {5, {"MM_*_Text"}},
    {6, {"QZControlBar"}},
    {7, {"QZDSUserName", "QZDSFileName"}},
};

Json Parse(const std::string& text, Json whenEmpty = Json::object())
{
    return text.empty() ? whenEmpty : Json::parse(text);
}

Json Fault(const std::string& function, int times, int skip, const char* kind, int number)
{
    return {{"function", function}, {"times", times}, {"skip", skip}, {kind, number}};
}

}  // namespace

SampleServer::SampleServer(std::string address) : m_address(std::move(address))
{
    fs::create_directory(Local(""));
    setenv("VROK_SERVERS", JP_SERVERS_DIR, 1);
    setenv("VROK_WORK", (m_scratch.path / "work").c_str(), 1);

    // The first connect makes the working copy.
    LumetraServerHandle* handle = nullptr;
    if (VYXM_connectUTF8(m_address.c_str(), "", "test", "", 0, -1, &handle, nullptr) != LUMETRA_OK)
        throw std::runtime_error("no sample server at " + m_address);
    INIT_disconnect(handle, nullptr);
}

SampleServer::~SampleServer() = default;

void SampleServer::Fail(const std::string& function, int result, int times, int skip)
{
    Append("faults.json", Fault(function, times, skip, "result", result).dump());
}

void SampleServer::Delay(const std::string& function, int milliseconds, int times, int skip)
{
    Append("faults.json", Fault(function, times, skip, "ms", milliseconds).dump());
}

void SampleServer::ClearFaults()
{
    Write("faults.json", "[]");
}

void SampleServer::SendEvent(const std::string& json)
{
    Append("events.json", json);
}

void SampleServer::SendDeviceEvent(int type, const std::string& text, int device)
{
    SendEvent(Json{{"kind", "device"}, {"type", type}, {"text", text}, {"device", device}}.dump());
}

void SampleServer::LoseConnections()
{
    SendEvent(R"({"kind": "lost"})");
}

fs::path SampleServer::Path(const std::string& file) const
{
    return m_scratch.path / "work" / m_address / file;
}

std::string SampleServer::Read(const std::string& file) const
{
    return ReadFile(Path(file));
}

void SampleServer::Write(const std::string& file, const std::string& content)
{
    const fs::path path = Path(file);
    const fs::path draft = m_scratch.Write("draft", content);
    // The server tells a change by size and time, and the file system's clock is coarser than a test.
    if (fs::exists(path)) {
        const auto later = fs::last_write_time(path) + std::chrono::milliseconds(1);
        fs::last_write_time(draft, std::max(later, fs::last_write_time(draft)));
    }
    fs::create_directories(path.parent_path());
    fs::rename(draft, path);
}

void SampleServer::Patch(const std::string& file, const std::string& json)
{
    Json content = Parse(Read(file));
    content.merge_patch(Json::parse(json));
    Write(file, content.dump());
}

void SampleServer::Set(const std::string& file, const std::string& pointer, const std::string& json)
{
    Json content = Parse(Read(file));
    content[Json::json_pointer(pointer)] = Json::parse(json);
    Write(file, content.dump());
}

std::optional<std::string> SampleServer::Get(const std::string& file, const std::string& pointer) const
{
    const Json content = Parse(Read(file));
    const Json::json_pointer place(pointer);
    if (!content.contains(place)) return std::nullopt;
    const Json& value = content.at(place);
    return value.is_string() ? value.get<std::string>() : value.dump();
}

void SampleServer::Append(const std::string& file, const std::string& json)
{
    Json list = Parse(Read(file), Json::array());
    list.push_back(Json::parse(json));
    Write(file, list.dump());
}

void SampleServer::UseEncoding(const std::string& encoding, int utf8Level)
{
    Json patch;
    patch["encoding"] = encoding;
    patch["features"]["UTF8_VERSION"] = std::to_string(utf8Level);
    for (const auto& [level, keys] : kUtf8Keys)
        for (const char* key : keys)
            if (level <= utf8Level) patch["utf8_keys"].push_back(key);
    Patch("server.json", patch.dump());
}

void SampleServer::RequireCipher(const std::string& algorithm, const std::string& keys)
{
    const std::string file = "descriptions/en/press.ppd";
    std::string description = Read(file);
    description.insert(description.find("*%VYXSpecialOption"),
                       "*%VYXSpecialOption *QZOEMUseJPEncrypt: \"True\"\n"
                       "*%VYXSpecialOption *UseSpecialAlgorithm: \"" +
                           algorithm + "\"\n");
    Write(file, description);
    Patch("server.json", R"({"dictionaries": {"XJ7_SYSTEM": {)" + keys + "}}}");
}

void SampleServer::AddUser(const std::string& name, const std::string& password)
{
    const auto work = std::make_unique<crypt_data>();
    Json patch;
    patch[name]["password"] = crypt_r(password.c_str(), "$6$rounds=1000$sample$", work.get());
    patch[name]["rights"] = Json::array({"AUTH_RIGHT_PRINT", "AUTH_RIGHT_PRINT_COLOR"});
    Patch("users.json", patch.dump());
}

bool SampleServer::HasJob(const std::string& job) const
{
    return Parse(Read("jobs.json")).contains(job);
}

std::map<std::string, std::string> SampleServer::JobAttributes(const std::string& job) const
{
    Json jobs = Parse(Read("jobs.json"));
    std::map<std::string, std::string> attributes;
    for (auto& [key, entry] : jobs[job]["attributes"].items()) {
        const Json& value = entry.is_object() ? entry["value"] : entry;
        attributes[key] = value.is_string() ? value.get<std::string>() : "";
    }
    return attributes;
}

std::string SampleServer::JobAttribute(const std::string& job, const std::string& key) const
{
    return JobAttributes(job)[key];
}

std::string ReadFile(const fs::path& file)
{
    std::ostringstream content;
    content << std::ifstream(file, std::ios::binary).rdbuf();
    return content.str();
}

bool Eventually(const std::function<bool()>& condition, int seconds)
{
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(seconds);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > end) return false;
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return true;
}
