// Starting the toolkit without a word on the host's terminal.
#pragma once

namespace platform
{
/// As wxInitialize.
bool InitializeToolkit();
}  // namespace platform
