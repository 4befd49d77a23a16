// The results of the feature model's operations: 0 for success, else one of these (all negative).
#pragma once

constexpr int kOk = 0;
constexpr int kFailed = static_cast<int>(0x80000000u);
constexpr int kConstrained = static_cast<int>(0x80000100u);
/// The preferred printer of a description for several printers lacks the option.
constexpr int kPrinterConflict = static_cast<int>(0x80000010u);
/// A local preset of that name exists.
constexpr int kPresetExists = static_cast<int>(0x80001000u);
/// The user keeps settings that stand against it.
constexpr int kUnsolved = static_cast<int>(0x80000200u);
