// What a session asks of the perfect binder's rules, for hosts that build a book without the window.
// Lengths are points. Each operation appends the fields that it has changed.
#pragma once

#include "jp/core/String.h"

#include <vector>

/// A length of the book, with the value that the rules give it.
struct TrimChange {
    /// The width of a paper is followed by its height.
    enum Kind { kSetting, kBodyWidth, kBodyHeight, kCoverWidth, kCoverHeight };

    Kind kind = kSetting;
    /// For kSetting; empty for a field that has no keyword.
    String keyword;
    double value = 0;
};

using TrimChanges = std::vector<TrimChange>;

class TrimRules
{
public:
    enum Paper { kBody, kCover };

    virtual ~TrimRules() = default;

    virtual void setTrimShiftOnOff(bool on, TrimChanges& changes) = 0;
    virtual void setFaceTrimOnOff(bool on, TrimChanges& changes) = 0;
    /// `trimType`: "TrimByValue", "TrimByFinish" or "MinTrim"; any other text stands for no trim.
    virtual void switchEntryType(const String& trimType, TrimChanges& changes) = 0;
    /// False when the binder refuses the paper; nothing has changed then.
    virtual bool resetPaperSize(Paper paper, const String& option, double width, double height,
                                bool shortEdgeFeed, TrimChanges& changes) = 0;
    /// All values at once; each is a kSetting.
    virtual void setData(const TrimChanges& values, TrimChanges& changes) = 0;
};
