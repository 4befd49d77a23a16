/*
 * Lets a host run a PBFinisher through the TrimRules interface, with text keys in place of book
 * fields. Each call becomes one edit of the finisher, and the resulting changes are added to the
 * caller's list as a kind, a key and a value. The book's state stays in the finisher between
 * calls, so each edit builds on those before it. The minimum and maximum of a change are not
 * passed on.
 */
#include "TicketTrims.h"

#include "BookSettings.h"
#include "PBFinisher.h"

namespace
{
TrimChange::Kind GetKind(BookField field)
{
    switch (field) {
        case BookField::BodyWidth:
            return TrimChange::kBodyWidth;
        case BookField::BodyHeight:
            return TrimChange::kBodyHeight;
        case BookField::CoverWidth:
            return TrimChange::kCoverWidth;
        case BookField::CoverHeight:
            return TrimChange::kCoverHeight;
        // Trims, spine and finish size share this kind, so the host has to tell them apart by the
        // keyword.
        default:
            return TrimChange::kSetting;
    }
}

class TicketTrims : public TrimRules
{
public:
    explicit TicketTrims(const FinisherLimits& limits) : m_finisher(limits) {}

    void setTrimShiftOnOff(bool on, TrimChanges& changes) override
    {
        Append(m_finisher.setTrimShiftOnOff(on), changes);
    }
    void setFaceTrimOnOff(bool on, TrimChanges& changes) override
    {
        Append(m_finisher.setFaceTrimOnOff(on), changes);
    }
    void switchEntryType(const String& trimType, TrimChanges& changes) override
    {
        Append(m_finisher.switchEntryType(GetTrim(trimType)), changes);
    }
    bool resetPaperSize(Paper paper, const String& option, double width, double height, bool shortEdgeFeed,
                        TrimChanges& changes) override
    {
        BookChanges more;
        const PaperFault fault =
            m_finisher.resetPaperSize(paper == kBody ? PaperKind::Body : PaperKind::Cover,
                                      {option, width, height, shortEdgeFeed}, more);
        Append(more, changes);
        // The host learns only whether the paper was taken, not which fault it had.
        return fault == PaperFault::None;
    }
    void setData(const TrimChanges& values, TrimChanges& changes) override
    {
        PBFinisher::Values data;
        // Values whose key names no field are skipped. The others are collected and handed over in
        // one call, because the finisher treats a head or foot trim that is entered alone
        // differently from one that comes with its opposite.
        for (const TrimChange& value : values)
            if (const auto field = GetFieldIDFromControlKey(value.keyword))
                data.emplace_back(*field, value.value);
        Append(m_finisher.setData(data), changes);
    }

private:
    // Adds to the end of `out`, so one list can gather the changes of several edits in their
    // order.
    static void Append(const BookChanges& changes, TrimChanges& out)
    {
        for (const BookChange& change : changes)
            out.push_back({GetKind(change.field), GetControlKeyFromFieldID(change.field), change.value});
    }

    PBFinisher m_finisher;
};
}  // namespace

std::unique_ptr<TrimRules> MakeTicketTrims(const QZControlInfo& model)
{
    const std::optional<FinisherLimits> limits = ReadFinisherLimits(model);
    return limits ? std::make_unique<TicketTrims>(*limits) : nullptr;
}
