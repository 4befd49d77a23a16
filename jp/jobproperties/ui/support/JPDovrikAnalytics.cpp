/*
 * Turns button clicks, pane changes and other actions into one call with a category, a map of
 * properties and a list of tags. The public actions differ only in what they fill in. They meet in
 * SendAnalyticsData, which drops the event when there is no sender.
 */
#include "JPDovrikAnalytics.h"

#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

namespace
{
constexpr std::pair<const wchar_t*, const char*> kViewNames[] = {
    {Key::FPBasic, "Quick Access"},  {Key::FPJobInfo, "Job Info"}, {Key::FPMedia, "Media"},
    {Key::FPLayout, "Layout"},       {Key::FPColor, "Color"},      {Key::FPImage, "Image"},
    {Key::FPFinishing, "Finishing"}, {Key::FPVDP, "VDP"},          {Key::FPStamping, "Stamping"},
    {Key::FPSummary, "Summary"},     {Key::FPGorvel, "Balance"},   {Key::FPColorant, "Specialty Colorant"},
};
}  // namespace

wxString JPDovrikAnalytics::GetViewName(const wxString& pane)
{
    // Case does not count in the comparison, so a key matches however the caller spells it.
    for (const auto& [key, name] : kViewNames)
        if (pane.CmpNoCase(key) == 0) return name;
    return pane;
}

void JPDovrikAnalytics::ButtonAction(const wxString& label, const wxString& pane)
{
    Properties properties;
    // An empty pane leaves "view" out altogether instead of sending an empty value.
    if (!pane.empty()) properties["view"] = GetViewName(pane);
    SendAnalyticsData(label, properties, {"click", "button"});
}

void JPDovrikAnalytics::SelectPaneAction(const wxString& pane)
{
    SendAnalyticsData("Select View", {std::pair("view", GetViewName(pane))}, {"click"});
}

void JPDovrikAnalytics::Action(const wxString& category, const Properties& properties)
{
    SendAnalyticsData(category, properties, {});
}

void JPDovrikAnalytics::SendAnalyticsData(const wxString& category, const Properties& properties, Tags tags)
{
    // Asked for once, at the first event, and kept for the life of the process.
    static const Sender sender = GetSendAnalyticsSymbol();
    if (!sender) return;
    tags.push_back("source:JobProperties");
    sender(category, properties, tags);
}
