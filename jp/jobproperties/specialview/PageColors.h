// The colors that the preview and the job view share, as wxColour takes them: 0xBBGGRR.
#pragma once

constexpr unsigned long kViewBackground = 0xF0F0F0;
constexpr unsigned long kTabPaper = 0xB4FFFF;
