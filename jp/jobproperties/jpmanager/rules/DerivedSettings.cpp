/*
 * Works out the lengths that follow from a job's trim and book settings, and returns those that
 * the stored settings no longer match. Each group is gathered only if its trimmer is on or the job
 * has a book. The results are then brought to the form in which lengths are kept, and last
 * compared with the present values. The model is only read, so applying the result is up to the
 * caller, and an empty one means that nothing has to change.
 */
#include "DerivedSettings.h"

#include "jp/core/Lists.h"
#include "jp/core/Numbers.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/services/TrimSizes.h"
#include "jp/jobproperties/finishing/JobBook.h"

#include <cstdlib>

KeyValues GetDerivedSettings(const QZControlInfo& model, int job)
{
    const auto isOn = [&](const String& key) { return model.GetSetting(key, job) == kTrue; };
    const auto getLength = [&](const String& key) { return LeadingNumber(model.GetSetting(key, job)); };

    KeyValues settings;
    if (isOn(Key::QZTrimmer))
        settings.emplace_back(
            Key::QZSquareFinishWidth,
            StrFmt::GetTxt(FoldedBooklet(model, job).GetWidth(getLength(Key::QZTrimFinishFloatWidth))));
    if (isOn(Key::QZTrimmerCrossProcess))
        StrUtl::AppendSets(
            HeadFootTrim(model, job).GetSizes(getLength(Key::QZTrimTop), getLength(Key::QZTrimBottom)),
            settings, true);
    if (const std::optional<JobBook> book = JobBook::Find(model, job))
        StrUtl::AppendSets(book->GetDerivedLengths(), settings, true);

    // This must come before the comparison, or a mere difference in rounding could pass for a
    // change.
    for (KeyValue& setting : settings)
        setting.value = StrFmt::GetTxt(GetKeptLength(model, setting.key, LeadingNumber(setting.value)));

    // A hot folder can leave them to the document. Jobs write two decimals, and up to two trims that have
    // been rounded to them for a finished size no longer tell it exactly.
    EraseIf(settings, [&](const KeyValue& setting) {
        String rounding = L"0.02";
        model.ConvertSettingToUI(setting.key, rounding);
        const String present = model.GetSetting(setting.key, job);
        // Dropped are keys without a control, present values that are unknown, and small
        // differences. If 0.02 converts to 2, a difference of 3 is dropped and one of 4 stays.
        return !model.FindQZControlFromKeyword(setting.key) || IsUnknownSetting(present) ||
               std::abs(LeadingNumber(present) - LeadingNumber(setting.value)) <= LeadingNumber(rounding) + 1;
    });
    return settings;
}
