// The calibration of a server's first device: measurement sets, their times, and when they expire.
#include "CComm_Lumetra.h"
#include "ColorSession.h"
#include "jp/serverdatamanager/framework/data/Attributes.h"

#include <algorithm>
#include <climits>

#include <wx/datetime.h>

namespace vyx_ap_internal_framework
{
namespace
{
// The trailing dot lets CALIBRATIONLIMITS and LIFETIME be appended directly.
const std::string kExpiration = "SYSTEM.ARCH.APP.FCAL.PREFERENCES.CURRENT.EXPIRATION.";
constexpr auto kNeverCalibrated = L"FACTORY";
constexpr size_t kLongestPlainTime = 19;

/// Invalid when the text is no time.
wxDateTime ParseTime(const wxString& text)
{
    // Fourteen digits are read, so "20240131123000" becomes 31 January 2024, 12:30:00. The end
    // position is required by ParseFormat but not looked at, so text after the digits does not
    // make the time invalid.
    wxDateTime time;
    wxString::const_iterator end;
    return time.ParseFormat(text, L"%Y%m%d%H%M%S", &end) ? time : wxDateTime();
}

// The present time by the server's own clock, to the minute, or an invalid time when either the
// date or the time cannot be had.
wxDateTime ServerTime(LumetraServerHandle* handle)
{
    constexpr int kFirstYear = 2000;
    int month = 0, day = 0, year = 0, hour = 0, minute = 0;
    if (Call(SERVER_getSystemDate, handle, &month, &day, &year) != kSuccess ||
        Call(SERVER_getSystemTime, handle, &hour, &minute) != kSuccess)
        return {};
    // The server counts years from 2000, and going through text keeps this time in the form that
    // ParseTime reads. Year 24, month 1, day 31, 12:30 gives "20240131123000".
    return ParseTime(
        wxString::Format(L"%04ld%02d%02d%02d%02d00", long(year) + kFirstYear, month, day, hour, minute));
}

/// Reads measurement sets by the server's rules of expiry.
class Measurements
{
public:
    // There are three outcomes. Without the property the limits are unknown, with a value other
    // than "ON" they are known but nothing expires, and with "ON" the lifetime and the server's
    // time are read too.
    Measurements(CServerTicket& connection, ColorSession& color) : m_color(color)
    {
        const auto limits = color.Property(kExpiration + "CALIBRATIONLIMITS");
        m_knowsLimits = limits.has_value();
        if (limits != "ON") return;
        const long lifetime = LeadingNumber(Wide(color.Property(kExpiration + "LIFETIME").value_or("")));
        // Holds the lifetime to the range of int, also where long is wider.
        m_lifetime = std::clamp<long>(lifetime, INT_MIN, INT_MAX);
        // Asked once, so that the sets read through one object are all measured against the same
        // moment.
        m_now = ServerTime(connection.GetHandle());
    }

    /// Older servers have neither limits nor calibration times.
    bool KnowsLimits() const { return m_knowsLimits; }

    std::optional<std::string> Description(const std::string& set)
    {
        return m_color.Property(Name(set, ".DESC"));
    }
    std::optional<std::string> Time(const std::string& set)
    {
        return m_color.Property(Name(set, ".CALIBRATIONTIME"));
    }
    // Stands in for the calibration time of a set that has none; empty when the server has no such
    // data set either.
    std::string UncalibratedTime(const std::string& set)
    {
        return m_color.DataSet(Name(set, ".STYLE.UNCAL")).value_or("");
    }

    /// None while calibrations do not expire.
    std::optional<long> MinutesLeft(const std::string& set, const std::optional<std::string>& time)
    {
        if (!m_lifetime) return std::nullopt;
        // A set without a calibration time of its own ages from its uncalibrated time.
        const wxDateTime since = ParseTime(Wide(time ? *time : UncalibratedTime(set)));
        // If either time is unknown the age is too, and the full lifetime is reported.
        if (!since.IsValid() || !m_now.IsValid()) return m_lifetime;
        // Whole minutes of age are subtracted. With a lifetime of 1440, a calibration 5430 seconds
        // old has aged 90 minutes and has 1350 left; after 1500 minutes the result is -60, so a
        // negative number means expired.
        return *m_lifetime - (m_now - since).GetSeconds().GetValue() / 60;
    }

private:
    // The field brings its own dot: set "%A" and ".DESC" give "DATANAME.MEAS.%A.DESC".
    static std::string Name(const std::string& set, const char* field)
    {
        return "DATANAME.MEAS." + set + field;
    }

    // Held by reference, so the session must outlive this object.
    ColorSession& m_color;
    bool m_knowsLimits = false;
    // Empty unless the limits are "ON"; MinutesLeft takes that to mean no expiry.
    std::optional<long> m_lifetime;
    wxDateTime m_now;
};

/// On older servers the name is made of the settings that the set was measured with.
String NameFromSettings(ColorSession& color, ColorStrings& strings, const std::string& set)
{
    String name;
    // The part after "=" is translated and joined without a separator. In an entry without "=",
    // npos + 1 wraps to 0 and the whole entry is used.
    for (const std::string& entry :
         color.BundleSourceEntries("SYSTEM.ARCH.SETTINGGROUP.PARAMS", "DATANAME.MEAS", set).texts)
        name += strings.Translate(entry.substr(entry.find('=') + 1));
    return name;
}

/// Each once, with its leading "%".
std::vector<std::string> MeasurementSets(const LumetraAttributes* answer)
{
    std::vector<std::string> sets;
    // An attribute with a value counts as an entry itself; one without is searched one level down,
    // and no deeper.
    for (const RawAttribute& attribute : RawAttributes(answer)) {
        for (const RawAttribute& entry :
             attribute.value ? std::vector{attribute} : RawAttributes(attribute.nested)) {
            if (!entry.value) continue;
            // Adding the missing "%" first makes "A" and "%A" the same set, so the search below
            // keeps just one of them, in the order of the answer.
            const std::string set = (*entry.value == '%' ? "" : "%") + std::string(entry.value);
            if (std::find(sets.begin(), sets.end(), set) == sets.end()) sets.push_back(set);
        }
    }
    return sets;
}

// Gives the factory marker when nothing is stored, an empty text when the stored time cannot be
// parsed, and otherwise the time in the form of the current locale.
String DisplayTime(const std::optional<std::string>& stored)
{
    if (!stored) return kNeverCalibrated;
    const wxDateTime time = ParseTime(Wide(*stored));
    return time.IsValid() ? time.Format(L"%c") : wxString();
}

// Lets callers tell a server that lacks the function from one on which it failed.
long UnlessUnsupported(long result)
{
    return result == LUMETRA_UNSUPPORTED ? kNotImplemented : result;
}
}  // namespace

// Where a device, a color session or a measurement set is lacking, the result is success and name
// and time keep what the caller put in them. A failed profile lookup is reported as an error.
long CComm_Lumetra::GetCalibration(const String& server, const String& profile, String& name, String& time)
{
    return WithColor(server, [&](CServerTicket& connection) -> long {
        std::string device, id;
        ColorSession color(connection);
        if (GetFirstPrettyDeviceName(connection, device) || color.Open(device, ColorSession::kSettings))
            return kSuccess;
        if (const e_color_status status = color.FindProfile(profile, id)) return ColorStatusAsResult(status);
        const auto set = color.Property("ICC.OUTPUT." + id + ".MEAS");
        if (!set) return kSuccess;

        Measurements measurements(connection, color);
        ColorStrings strings(connection);
        strings.Open(device);
        // The settings make up the name only when the limits are unknown and the strings are open;
        // otherwise the set's description is tried.
        if (strings.IsOpen() && !measurements.KnowsLimits())
            name = NameFromSettings(color, strings, *set);
        else if (const auto description = measurements.Description(*set))
            name = strings.Translate(*description);

        if (!measurements.KnowsLimits()) {
            // The text is passed on unparsed, cut to its first 19 characters, and carries no
            // expiry.
            time = Wide(measurements.UncalibratedTime(*set).substr(0, kLongestPlainTime));
            return kSuccess;
        }
        const auto stored = measurements.Time(*set);
        time = stored ? Wide(*stored) : String(kNeverCalibrated);
        // The minutes are appended to the time in the same text, as in
        // "20240131123000ExpTime1350". A set never calibrated gives "FACTORYExpTime" and its
        // minutes, counted from the uncalibrated time.
        if (const auto minutes = measurements.MinutesLeft(*set, stored))
            time += L"ExpTime" + StrFmt::GetTxt(*minutes);
        return kSuccess;
    });
}

// Adds to the calibrations already in the list, one for each of the job's sets that has a
// description.
long CComm_Lumetra::GetCalibrationEx(const String& server, const String& job, bool rendered,
                                     std::vector<Calibration>& calibrations)
{
    return WithColor(server, [&](CServerTicket& connection) -> long {
        if (!connection.GetJOBMSession()) return kDataSourceNotFound;
        const char* key = rendered ? "compute_ripped_job_calibration" : "compute_prerip_job_calibration";
        ReceivedSet answer;
        if (const long result = Call(JOBM_getJobKeyAttributes, connection.GetJOBMSession(), Utf8(job).c_str(),
                                     key, answer.Out()))
            return UnlessUnsupported(result);
        const std::vector<std::string> sets = MeasurementSets(answer.Get());
        // Checked before the device and color session are opened, as a job without sets needs
        // neither.
        if (sets.empty()) return kSuccess;

        std::string device;
        if (const long result = GetFirstPrettyDeviceName(connection, device))
            return UnlessUnsupported(result);
        ColorSession color(connection);
        if (color.Open(device, ColorSession::kSystem, Utf8(connection.GetTextLocale()))) return kSuccess;
        ColorStrings strings(connection);
        strings.Open(device);

        Measurements measurements(connection, color);
        for (const std::string& set : sets) {
            const auto description = measurements.Description(set);
            if (!description) continue;
            const auto stored = measurements.Time(set);
            // MinutesLeft needs the stored digits, not the localized text of DisplayTime, which
            // ParseTime could not be relied on to read.
            calibrations.push_back({strings.Translate(*description), DisplayTime(stored),
                                    measurements.MinutesLeft(set, stored)});
        }
        return kSuccess;
    });
}

long CComm_Lumetra::GetNonVexonCalibrationInfo(const String& server, String& text)
{
    return WithColor(server, [&](CServerTicket& connection) -> long {
        std::string device;
        ColorStrings strings(connection);
        // A missing device and unavailable strings give the same error; the text is then
        // unchanged.
        if (GetFirstPrettyDeviceName(connection, device) || strings.Open(device)) return kColorUnknownError;
        const auto found = strings.Get("NON_VEXON_CALIBRATION");
        if (!found) return kLumetraException;
        text = *found;
        return kSuccess;
    });
}

long CComm_Lumetra::GetSoftCalibrationValue(const String& server, int device, String& value,
                                            const String& key)
{
    return WithColor(server, [&](CServerTicket& connection) -> long {
        if (!connection.HasDevice(0)) return kSuccess;
        ColorKeyCursor cursor(connection);
        // An index that the server does not have falls back to device 0, which the check above has
        // shown to exist.
        if (const long result =
                cursor.Open(connection.GetDeviceNames()[connection.HasDevice(device) ? device : 0],
                            ColorKeyCursor::kPlain))
            return result;
        std::optional<std::string> found;
        // An unknown key or one without a default leaves the caller's value in place and still
        // counts as success.
        if (cursor.MoveTo(Utf8(key)) && cursor.GetDefault(found) && found)
            value = connection.GetCodec().Decode(found->c_str());
        return kSuccess;
    });
}
}  // namespace vyx_ap_internal_framework
