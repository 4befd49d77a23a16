// Curve presets and control bars, which the server keeps as resources.
#include "CComm_Lumetra.h"
#include "Resources.h"
#include "StringSession.h"
#include "vrokvyxm.h"

#include <algorithm>

namespace vyx_ap_internal_framework
{
namespace
{
constexpr auto kCurveType = "curvepreset";
constexpr auto kControlBarType = "controlbar";

// What to ask the server for in one group of curves. A colorant "X" gives key "X", mode "CMYKPLUS"
// and colorant "X", while a plain mode is its own key and has the colorant "None".
struct ColorMode {
    /// The key of its curves in the map of all.
    String key;
    String mode;
    String colorant;
};

ColorMode Plain(const String& mode)
{
    return {mode, mode, L"None"};
}

std::vector<ColorMode> ColorModes(const CServerTicket& connection, const KeyValues& colorants)
{
    // A positive version means RGB alone, and the colorants are then ignored.
    if (LeadingNumber(connection.GetFeature(L"PRESSCOLORMODEVERSION")) > 0) return {Plain(L"RGB")};
    std::vector<ColorMode> modes = {Plain(L"CMYK"), Plain(L"Grayscale")};
    for (const KeyValue& colorant : colorants)
        modes.push_back({colorant.key, L"CMYKPLUS", colorant.key});
    return modes;
}

// Finds curves and their names over one resource session. Open must succeed before curves are
// read; failures of single requests do not stop the reading but are kept for GetFailure, to be
// asked at the end.
class CurveReader
{
public:
    explicit CurveReader(CServerTicket& connection)
        : m_connection(connection), m_resources(connection), m_strings(connection)
    {
    }

    long Open()
    {
        // Strings are optional: without them the labels fall back to the names of the resources.
        m_hasStrings = m_strings.Open(0) == kSuccess;
        return m_resources.Open();
    }

    /// (file name, label): those that came with the server, then those of its users.
    KeyValues GetCordaneCurves(const ColorMode& mode)
    {
        const String edits = m_connection.GetFeature(L"CORDANE_COLOR_EDITS");
        // Either a number above zero or "ON" in any case makes the users' curves go by resource
        // name instead of file name.
        const bool byName = LeadingNumber(edits) > 0 || edits.CompareNoCase(L"ON") == 0;

        KeyValues curves;
        for (const Resource& curve : Find(mode, L"no"))
            curves.emplace_back(FileName(curve), Label(curve));
        // Users' curves are shown by their own names, as no translation is looked up for them.
        for (const Resource& curve : Find(mode, L"yes"))
            curves.emplace_back(byName ? curve.name : FileName(curve), curve.name);
        return curves;
    }

    /// Of the first request that has failed.
    long GetFailure() const { return m_failure; }

private:
    void Watch(long result)
    {
        // The first failure is kept and later ones do not replace it. A resource or setting that
        // is not found counts as absent, not as a failure.
        if (m_failure == kSuccess && result != LUMETRA_NOT_FOUND) m_failure = result;
    }

    std::vector<Resource> Find(const ColorMode& mode, const wchar_t* removable)
    {
        const KeyValues selection = {
            {L"colorMode", mode.mode}, {L"NColorants", mode.colorant}, {L"is removable?", removable}};
        std::vector<Resource> found;
        Watch(m_resources.Query(kCurveType, AttributeSet(selection), 0, found));
        return found;
    }

    // None when the setting is absent or the request fails; Watch tells the two apart.
    std::optional<String> Setting(const Resource& curve, const char* key)
    {
        Text value;
        const long result = Call(RESMAN_getResourceSetting, m_resources, kCurveType, Utf8(curve.name).c_str(),
                                 key, value.Out());
        Watch(result);
        if (result != kSuccess) return std::nullopt;
        return m_connection.GetCodec().ConvertValue_ToUnicode(key, value.Get());
    }

    String FileName(const Resource& curve)
    {
        // A path "/a/b/warm.x" gives "warm.x", one without a slash is used whole, and a missing
        // path gives an empty name.
        return Setting(curve, "/resman file/curvepreset/path").value_or(String()).AfterLast(L'/');
    }

    String Label(const Resource& curve)
    {
        const auto key = Setting(curve, "displayName");
        if (!key) return {};
        // The resource name is the label to fall back on when there are no strings.
        String label = curve.name;
        if (m_hasStrings) m_strings.Get("", Utf8(*key).c_str(), label);
        return label;
    }

    CServerTicket& m_connection;
    ResourceSession m_resources;
    StringSession m_strings;
    bool m_hasStrings = false;
    long m_failure = kSuccess;
};
}  // namespace

long CComm_Lumetra::BlockGetCurvePresetNamesList(const String& server, std::map<String, KeyValues>& presets)
{
    return WithColor(server, [&](CServerTicket& connection) {
        KeyValues colorants;
        // A failure here does not end the call: the modes that need no colorants can still be
        // read. It is returned at the end, ahead of any failure of the reader.
        const long failure = BlockGetNColorOptions(server, colorants, false);
        CurveReader reader(connection);
        if (const long result = reader.Open()) return result;
        for (const ColorMode& mode : ColorModes(connection, colorants))
            if (KeyValues curves = reader.GetCordaneCurves(mode); !curves.empty())
                presets.emplace(mode.key, std::move(curves));
        return failure != kSuccess ? failure : reader.GetFailure();
    });
}

long CComm_Lumetra::BlockGetControlBarOptions(const String& server, Strings& names, int device)
{
    return WithConnection(server, [&](CServerTicket& connection) -> long {
        ResourceSession resources(connection);
        if (const long result = resources.Open()) return result;
        int count = 0;
        TextList types(count);
        SetList sets(count);
        if (const long result = Call(RESMAN_getResourceTypes, resources, types.Out(), sets.Out(), &count))
            return result;
        // A server that does not list the type has no control bars, so it is not queried and the
        // call succeeds with no names.
        if (std::none_of(types.begin(), types.end(),
                         [](const char* type) { return Wide(type).CmpNoCase(kControlBarType) == 0; }))
            return kSuccess;

        AttributeSet selection;
        selection.Add("is public?", "yes");
        std::vector<Resource> bars;
        const long result = resources.Query(kControlBarType, std::move(selection), device, bars);
        // Bars that came before a failure are still added, and the result tells of the failure.
        for (const Resource& bar : bars)
            names.push_back(bar.name);
        return result;
    });
}
}  // namespace vyx_ap_internal_framework
