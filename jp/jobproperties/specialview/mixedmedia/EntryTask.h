// What a dialog of mixed media is opened for. It is settled before the dialog is made, and stays.
#pragma once

#include "jp/core/VyxRange.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMSetting.h"

#include <functional>
#include <vector>

/// The booklet maker chooses the paper of a book's body (MM_IMPOSED) or cover (MM_IMPOSED_COVER).
struct BookPaper {
    enum class Verdict {
        Fits,
        /// A body's width and height don't go together: the only fault for which a custom size is refused.
        WrongRatio,
        Unsuitable,
    };
    /// Lengths in points. Null where every paper will do.
    std::function<Verdict(const String& name, double width, double height, bool shortEdgeFeed)> check;
    /// The page sizes to offer, by display name; none stand for all.
    Strings sizeNames;
    /// With which the user begins to type one: "width height" in points.
    String customSize;
    /// For a custom size, in hundredths of a point; zeros where only the printer limits it.
    VYXRANGE customWidth;
    VYXRANGE customHeight;
};

struct EntryTask {
    /// Settings of the job that the same dialogs edit; no entry belongs to them but the pad's back cover.
    enum class Subject { Entry, PadBackCover, SlipSheet, CoverPage };

    EntryTask(enumMMSettingType kind_) : kind(kind_) {}

    /// Existing entries are edited; otherwise new ones are made.
    bool IsEdit() const { return !entries.empty(); }

    enumMMSettingType kind;
    Subject subject = Subject::Entry;
    /// Indexes in the model's current data. Only tabs are edited several at a time.
    std::vector<int> entries;
    /// The pages that a host has fixed: the dialog shows them as text, and OK writes and closes. Where it is
    /// empty, the user types them.
    String range;
    /// A host's cover request: 1 offers the duplex setting, 3 the print side "None".
    int coverInfo = 0;
    /// The sheet strip is on: sheets go after the front cover and before the back cover.
    bool inBook = false;
    /// Only for the booklet maker.
    const BookPaper* book = nullptr;
};
