// A printer description for measurements, in plain PPD syntax.
#pragma once

#include <cstddef>
#include <string>

/// At least `size` bytes of options with code, constraints and comments, mixed as in descriptions of real
/// presses.
std::string MakeSampleDescription(size_t size);
