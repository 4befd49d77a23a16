/*
 * Runs a combo box in which command entries for the catalog and the custom size may precede the
 * page sizes, each command followed by a separator line. CreateUIs and ReloadUI first set the size
 * ranges and then fill the list, which also fixes the indices of the commands and of the first
 * size. SetControlFromUI compares the chosen index with these, so list and indices have to change
 * together. A plain size goes through the base class, and UpdateControlSetting drops the catalog
 * medium on the way.
 */
#include "JPUITrimPageSize.h"

#include "jp/core/StrUtl.h"
#include "jp/core/UILanguageManager.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/services/PageSizeForms.h"
#include "jp/jobproperties/JPCC/QZClasses/services/TrimSizes.h"
#include "jp/jobproperties/jpmanager/jobs/JobManager.h"
#include "jp/jobproperties/jpmanager/rules/SettingRules.h"
#include "jp/jobproperties/jpmanager/session/JPUISession.h"
#include "jp/jobproperties/ui/framework/JPUIContainer.h"
#include "jp/jobproperties/ui/widgets/choice/CNComboBox.h"

namespace
{
/// A limit that the printer does not state is negative.
VYXRANGE ToPaperRange(const TrimRange& range)
{
    // The clamp comes before the cast, since a negative long would turn into a huge unsigned
    // bound.
    return {static_cast<uint64_t>(std::max(0L, range.least)),
            static_cast<uint64_t>(std::max(0L, range.most))};
}

/// What the printer takes, and the trimmer too if it can take any of that.
TrimRange GetCommonRange(const TrimRange& printer, const TrimRange& trimmer)
{
    // With a printer range of 100 to 500, a trimmer range of 200 to 600 gives 200 to 500. One of
    // 600 to 900 gives 600 to 500, which is empty, so the printer's 100 to 500 is returned.
    const TrimRange common = {std::max(printer.least, trimmer.least), std::min(printer.most, trimmer.most)};
    return common.IsEmpty() ? printer : common;
}
}  // namespace

JPUITrimPageSize::JPUITrimPageSize(long session, wxWindow* parent, const String& keyword, bool limited,
                                   int flags)
    : JPUIPageSize(session, parent, keyword, flags | UIFlag::NoWidget)
{
    CreateUIs(GetOptionNames(), limited);
}

JPUITrimPageSize::JPUITrimPageSize(long session, wxWindow* parent, const String& keyword, const String& label,
                                   const Strings& options, bool limited, int flags)
    : JPUIPageSize(session, parent, keyword, label, {}, flags | UIFlag::NoWidget)
{
    CreateUIs(options, limited);
}

void JPUITrimPageSize::CreateUIs(const Strings& names, bool limited)
{
    AddCNComboBox({});
    InitRanges(limited);
    FillList(names, limited, true);
    // Has to follow FillList, which decides whether there is a catalog command at all.
    if (m_nCatalogCommand != wxNOT_FOUND) AddMediumName();
}

void JPUITrimPageSize::ReloadUI(bool limited)
{
    InitRanges(limited);
    // Without limits this also sets both command indices back to wxNOT_FOUND, so that no size is
    // mistaken for a command.
    FillList(GetOptionNames(), limited, limited);
    Reload();
}

// ---------------------------------------------------------------------- What the trimmer takes

void JPUITrimPageSize::InitRanges(bool limited)
{
    TrimmablePaper paper = GetTrimmablePaper(Model());
    // The trimmer's figures are replaced by the printer's, width into length and height into
    // width, the order in which the ranges are passed on below.
    if (!limited) {
        Model().GetPaperWidthRange(&paper.length.least, &paper.length.most);
        Model().GetPaperHeightRange(&paper.width.least, &paper.width.most);
    }
    SetPaperSizeRanges({ToPaperRange(paper.length), ToPaperRange(paper.width)});
}

void JPUITrimPageSize::FillList(const Strings& names, bool limited, bool withCommands)
{
    Strings entries;
    wxArrayInt rules;
    const auto addCommand = [&](bool offered, const wxString& text) {
        if (!withCommands || !offered) return wxNOT_FOUND;
        // Separator lines take up an index too. With both commands offered, the catalog is 0 with
        // its line at 1, the custom size is 2 with its line at 3, and the sizes start at 4. If
        // only one is offered, it is 0 and the sizes start at 2.
        const int index = static_cast<int>(entries.size() + rules.size());
        entries.push_back(UILanguageManager::Localize(text) + L"...");
        rules.push_back(index + 1);
        return index;
    };
    m_nCatalogCommand =
        addCommand(HasUIFlag(kOfferCatalog) && Model().FindQZControlFromKeyword(Key::QZPCMID),
                   Session().GetPaperCatalogDisplayMessage(Localizable(L"Select From Paper Catalog")));
    m_nCustomCommand = addCommand(HasUIFlag(kOfferCustomSize), Localizable(L"Custom Paper Size"));
    m_nOptionStartIndex = static_cast<int>(entries.size() + rules.size());

    for (const String& name : names) {
        String key;
        // Drops empty names and a name equal to the entry just before it; equal names further
        // apart both stay.
        if (name.empty() || (!entries.empty() && name == entries.back())) continue;
        // The key is looked up only with limits. A name that has no key is then left out, as is a
        // size whose trimmed sheet does not fit.
        if (!limited ||
            (DisplayStringToOptionKey(name, key) && HeadFootTrim(Model(), kSelectedJobs, key).FitsPaper()))
            entries.push_back(name);
    }
    JPUIMediaComboBox::SetOptions(entries, true);
    // The positions in rules already count the lines themselves, so they are meant for the
    // finished list, not for entries.
    GetComboBoxHandle()->AddSeparateLines(rules);
    FindCustomEntry();
}

// ---------------------------------------------------------------------- The setting

void JPUITrimPageSize::EnableUI(bool)
{
    // A medium of a family takes the size from the other pages, but here is the way to another medium.
    std::vector<bool> allowed;
    Session().GetJobManager().GetJobsControlEnabled(Session().GetSelectedJobs(), m_strKey, allowed);
    const bool isForbidden = std::count(allowed.begin(), allowed.end(), false) > 0;
    const Strings reasons = SettingRules(Session()).GetDisablingKeys(m_strKey);
    // The argument is ignored: the state is worked out from the jobs and rules each time. One
    // selected job that forbids the control is enough to disable it, and so is a second reason
    // beside the trimmer or none at all.
    JPUIPageSize::EnableUI(!isForbidden && reasons == Strings{Key::QZTrimmerCrossProcess});
}

bool JPUITrimPageSize::SetUIFromControl()
{
    JPUIPageSize::SetUIFromControl();
    UpdateMediumName();
    return true;
}

void JPUITrimPageSize::UpdateMediumName()
{
    const String medium = Model().GetSetting(Key::QZPCMID);
    ShowMediumName(medium == kNoMedium ? String() : medium);
}

int JPUITrimPageSize::SetControlFromUI()
{
    if (IsUpdating()) return kFailed;
    const long entry = GetUISelection();
    // Returning here also keeps a command that is not offered, whose index is wxNOT_FOUND, from
    // matching below.
    if (entry == wxNOT_FOUND) return kFailed;
    if (entry == m_nCatalogCommand) {
        ChooseMedium();
        // The list still stands on the command, so the setting is shown again whether or not a
        // medium was chosen.
        Reload();
        return kOk;
    }
    if (entry != m_nCustomCommand) return JPUIPageSize::SetControlFromUI();
    // The wider ranges hold just for the custom size dialog. InitRanges puts the trimmer's back
    // afterwards, also when the dialog changed nothing.
    SetPaperSizeRanges(GetCustomRanges());
    if (!EditCustomSize()) Reload();
    InitRanges(true);
    return kOk;
}

/// The catalog has sheets as they are fed. Sizes for printing are typed so too, but those of pages upright.
JPUIMediaComboBox::SizeRanges JPUITrimPageSize::GetCustomRanges() const
{
    TrimmablePaper sheet = GetTrimmablePaper(Model());
    if (!HasKey(kPrintSize.size)) std::swap(sheet.length, sheet.width);
    TrimRange width;
    TrimRange height;
    Model().GetPaperWidthRange(&width.least, &width.most);
    Model().GetPaperHeightRange(&height.least, &height.most);
    return {ToPaperRange(GetCommonRange(width, sheet.length)),
            ToPaperRange(GetCommonRange(height, sheet.width))};
}

// A size that was chosen by itself is no longer that of a medium.
void JPUITrimPageSize::UpdateControlSetting()
{
    // The medium has to be remembered while it is still set, before the reset below. The size is
    // written after that, and the name last, so that it shows the outcome.
    RememberBeside({Key::QZPCMID});
    Model().ResetPaperCatalogControl();
    JPUIPageSize::UpdateControlSetting();
    UpdateMediumName();
}
