#include "Addresses.h"

#include "ResultCodes.h"
#include "Texts.h"
#include "vrok10.h"

#include <algorithm>
#include <array>
#include <cwchar>

namespace vyx_ap_internal_framework
{
namespace
{
constexpr int kLastUnicastOctet = 223;
using Octets = std::array<int, 4>;

/// Whether all four could be read.
bool Read(const String& text, Octets& octets)
{
    return std::swscanf(text.wc_str(), L"%9d.%9d.%9d.%9d", &octets[0], &octets[1], &octets[2], &octets[3]) ==
           4;
}
}  // namespace

bool IsIP(const String& text)
{
    Octets octets{};
    return Read(text, octets) && octets[0] >= 1 && octets[0] <= kLastUnicastOctet &&
           std::all_of(octets.begin(), octets.end(), [](int octet) { return octet >= 0 && octet <= 255; });
}

int CompareIP(const String& a, const String& b)
{
    Octets first{}, second{};
    Read(a, first);
    Read(b, second);
    const auto [x, y] = std::mismatch(first.begin(), first.end(), second.begin());
    return x == first.end() ? 0 : *x - *y;
}

long GetIPFromName(const String& name, std::string& address)
{
    if (!IsIP(name)) return kNotImplemented;
    address = Utf8(name);
    return kSuccess;
}

bool IsLocalHost(const String& host)
{
    int local = 0;
    DISCOV_isHostLocal(Utf8(host).c_str(), &local, nullptr);
    return local != 0;
}
}  // namespace vyx_ap_internal_framework
