// A virtual printer: a queue that an administrator has defined on a device, with job settings of its own and
// perhaps an imposition template.
#pragma once

#include "Attributes.h"

#include <map>

namespace vyx_ap_internal_framework
{
/// The queue that a virtual printer feeds.
enum enumQue { kQueueHold, kQueueProcessAndHold, kQueuePrint, kQueuePrintAndHold, kQueueOther };

struct CDataImposeTemplate {
    bool m_bUseTemplate = false;
    String m_strDisplayName;
    /// The template, or without `m_bUseTemplate` an imposition file.
    String m_strTemplateFile;
    /// A further file, without `m_bUseTemplate` only.
    String m_strImposeFile;
};

/// Its own data and its job settings share one map of properties, as they do on the server.
class CDataVirtualPrinter
{
public:
    using Properties = std::map<String, String>;

    explicit CDataVirtualPrinter(const String& name, enumQue queue = kQueueOther, bool locked = false);

    bool operator==(const CDataVirtualPrinter& other) const { return m_strName == other.m_strName; }
    bool operator!=(const CDataVirtualPrinter& other) const { return !(*this == other); }

    // From and to the server.
    /// With `flaggedOnly` only the locked settings are taken, and the custom size that goes with them.
    void SetAttributes(const LumetraAttributes* set, bool flaggedOnly, const ValueDecoder& decode = {});
    AttributeSet GetLumetraAttrs() const;

    // Its own data.
    const String& GetName() const { return m_strName; }
    void SetName(const String& name);
    const String& GetComments() const { return m_strComments; }
    void SetComments(const String& comments);
    enumQue GetQueueType() const { return m_eQueueType; }
    void SetQueueType(enumQue queue);
    String GetQueueName() const;
    bool IsDuplicateAllowed() const { return m_eQueueType != kQueueOther; }
    bool IsLocked() const { return m_bLocked; }
    void RemoveLock();

    bool GetAllowCustomProperties() const { return m_bAllowCustomProperties; }
    void SetAllowCustomProperties(bool allow);
    bool GetAllowOverrideProperties() const { return m_bAllowOverrideProperties; }
    void SetAllowOverrideProperties(bool allow);
    bool GetAllowImpositionSettings() const { return m_bAllowImpositionSettings; }
    void SetAllowImpositionSettings(bool allow);
    /// The printer is public.
    bool GetCheckMarkSet() const { return m_bCheckMarkSet; }
    void SetCheckMarkSet(bool set);

    // Properties.
    const Properties& GetProperties() const { return m_mapProperties; }
    String GetValue(const String& key) const;
    /// True when the key was there before.
    bool SetValue(const String& key, const String& value);
    /// Every other property keeps its key and loses its value.
    void UpdateProperties(const KeyValues& properties);

    // Imposition.
    CDataImposeTemplate GetImposeData() const;
    void UpdateImposeData(const CDataImposeTemplate& data);
    /// File to kind.
    const Properties& GetImposeFiles() const { return m_mapImposeFiles; }
    bool IsImposeTemplateInUse() const;
    const String& GetImposeTemplateDisplayName() const { return m_imposeTemplate.m_strDisplayName; }
    void SetImposeTemplateDisplayName(const String& name);
    /// Empty when there is none.
    String GetServerImposeTemplatePath() const;

private:
    void ReadOwnData(const CHAttributes& attributes);
    void ReadSettings(const CHAttributes& attributes, bool flaggedOnly);
    void SetImposeData(const CHAttribute* attribute, Properties& target);
    AttributeSet ImposeAttributes(Properties info) const;

    Properties m_mapProperties;
    Properties m_mapImposeInfo;
    Properties m_mapImposeInfoVDP;
    Properties m_mapImposeFiles;
    String m_strName;
    String m_strComments;
    enumQue m_eQueueType;
    bool m_bAllowCustomProperties = false;
    bool m_bAllowOverrideProperties = false;
    bool m_bAllowImpositionSettings = false;
    bool m_bCheckMarkSet = true;
    bool m_bLocked;
    CDataImposeTemplate m_imposeTemplate;
};
}  // namespace vyx_ap_internal_framework
