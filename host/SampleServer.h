// The printers of the sample server, each with its feature model.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"

#include <memory>
#include <string>
#include <vector>

struct Printer {
    std::string name;
    std::unique_ptr<QZControlInfo> model;
};

/// Connects to the print server at that address and reads the descriptions of its printers.
/// Throws std::runtime_error with a sentence for the user.
std::vector<Printer> ReadPrinters(const std::string& address);
