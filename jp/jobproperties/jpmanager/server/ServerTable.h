// The one way to call a server session's table of functions. A table may be missing, too old for a function
// or without it; then no call is made. What a call hands back is taken with SDMPtr.
//
//     if (table.Succeeds(Slot::PrintJob, id, false)) ...
#pragma once

#include "jp/core/StrUtl.h"
#include "jp/serverdatamanager/qzsdm/memory/OwnTables.h"
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"

#include <optional>

template <typename Function>
struct TableSlot {
    constexpr TableSlot(Function SDMFuncList::*function, int version = 1)
        : function(function), version(version)
    {
    }
    Function SDMFuncList::*function;
    /// Of the first table that has it.
    int version;
};

namespace Slot
{
#define JP_SLOT(name, version) inline constexpr TableSlot name(&SDMFuncList::name, version)
JP_SLOT(GetServerData, 1);
JP_SLOT(GetPPDDefaults, 1);
JP_SLOT(GetFonts, 1);
JP_SLOT(IsServerFeatureSupported, 1);
JP_SLOT(IsLocalHost, 1);
JP_SLOT(GetServerFeatureValue, 1);
JP_SLOT(GetPreviewPageThumbnailPNG, 1);
JP_SLOT(GetPreviewPagesCount, 1);
JP_SLOT(PerformJobAction, 1);
JP_SLOT(PrintJob, 1);
JP_SLOT(PrintSave, 1);
JP_SLOT(UpdateOpenUIData, 1);
JP_SLOT(GetServerMessages, 1);
JP_SLOT(GetTrayInfo, 1);
JP_SLOT(GetTonerInfo, 1);
JP_SLOT(UpdateTesselMasters, 1);
JP_SLOT(UpdateHuevantOptions, 1);
JP_SLOT(ImposeCreateJob, 1);
JP_SLOT(ImposeTempateOpenUI, 1);
JP_SLOT(ImposeOpenUI, 1);
JP_SLOT(ImposeEnumTemplates, 1);
JP_SLOT(ImposeSetTemplate, 1);
JP_SLOT(IsImposeInstalled, 1);
JP_SLOT(GetServerInfo, 1);
JP_SLOT(ValidateUserAuthentication, 1);
JP_SLOT(GetCalibration, 1);
JP_SLOT(RegisterDeviceStatusCallback, 2);
JP_SLOT(GetAPPEServerDefault, 3);
JP_SLOT(GetVersionInfo, 3);
JP_SLOT(GetServerPresetNamesList, 4);
JP_SLOT(GetServerPresetDataByName, 4);
JP_SLOT(GetServerPresetLockedDataByName, 4);
JP_SLOT(GetServerPresetImposeTemplate, 5);
JP_SLOT(GetServerValueFromDict, 6);
JP_SLOT(AddServerPreset, 7);
JP_SLOT(GetCalibrationEx, 8);
JP_SLOT(ImposeSetCustomTemplateFolder, 9);
JP_SLOT(ImposeCanModifyJob, 10);
JP_SLOT(GetLoclHelpStrings, 11);
JP_SLOT(GetNonVexonCalibrationInfo, 12);
JP_SLOT(GetAllDeviceLinkProfiles, 13);
JP_SLOT(GetServerInfoAll, 14);
JP_SLOT(GetServerFeaturesAlls, 14);
JP_SLOT(GetAttributeValue, 15);
JP_SLOT(GetOutProfIdsForDescriptions, 16);
JP_SLOT(GetHoldQueueAttributes, 18);
JP_SLOT(GetColorKeysFactoryDefaultValues, 19);
JP_SLOT(GetDeviceMailBoxNames, 21);
#undef JP_SLOT
}  // namespace Slot

class ServerTable
{
public:
    explicit ServerTable(const SDMFuncList* table) : m_table(table) {}

    /// No host's: what its session hears, the library hears without a callback.
    bool IsOwn() const { return OwnTables::Contains(m_table); }

    template <typename Function>
    bool Offers(TableSlot<Function> slot) const
    {
        return m_table && m_table->nVersion >= slot.version && m_table->*slot.function;
    }

    /// The function's result; nothing when it is not offered.
    template <typename Result, typename... Parameters, typename... Arguments>
    std::optional<Result> Call(TableSlot<Result (*)(void*, Parameters...)> slot,
                               Arguments&&... arguments) const
    {
        if (!Offers(slot)) return {};
        return (m_table->*slot.function)(m_table->pOwner, std::forward<Arguments>(arguments)...);
    }

    /// For functions whose result is a code.
    template <typename Function, typename... Arguments>
    bool Succeeds(TableSlot<Function> slot, Arguments&&... arguments) const
    {
        return Call(slot, std::forward<Arguments>(arguments)...) == SDM_OK;
    }

    /// For functions whose result is a truth value.
    template <typename Function, typename... Arguments>
    bool Affirms(TableSlot<Function> slot, Arguments&&... arguments) const
    {
        return Call(slot, std::forward<Arguments>(arguments)...).value_or(0) != 0;
    }

    /// For functions whose last parameter takes a list; its pairs are appended when the call succeeds.
    template <typename Function, typename... Arguments>
    bool AppendList(KeyValues& out, TableSlot<Function> slot, Arguments&&... arguments) const
    {
        SDMList list;
        if (!Succeeds(slot, std::forward<Arguments>(arguments)..., list.Out())) return false;
        StrUtl::AppendSets(ToKeyValues(list.get()), out, false);
        return true;
    }

private:
    const SDMFuncList* m_table;
};

/// Texts as the array that a function reads during its call.
class LentTexts
{
public:
    explicit LentTexts(const Strings& texts)
    {
        for (const String& text : texts)
            m_texts.push_back(text.ToStdWstring());
        for (std::wstring& text : m_texts)
            m_pointers.push_back(text.data());
    }
    LentTexts(const LentTexts&) = delete;
    LentTexts& operator=(const LentTexts&) = delete;

    wchar_t** get() { return m_pointers.data(); }

private:
    std::vector<std::wstring> m_texts;
    std::vector<wchar_t*> m_pointers;
};
