// A control is one feature of the printer, named by its keyword ("*QZDuplex").
//
// QZControl is the plain base; QZSettingControl adds a value, the values of each job edited together, and the
// states that the window needs. Option, value and note controls derive from it.
#pragma once

#include "JobValues.h"
#include "jp/jobproperties/JPCC/QZClasses/QZTypes.h"

#include <vector>

class QZControlInfo;

class QZControl
{
public:
    QZControl(QZControlInfo* model, const String& keyword, const String& group, CTRL_UITYPE type,
              const String& flags, const String& name);
    virtual ~QZControl();
    QZControl(const QZControl&) = delete;
    QZControl& operator=(const QZControl&) = delete;

    /// Enabled as by default; hidden and internal end unless they shall survive a reset.
    virtual void Reset();
    virtual int GetSettingType() const { return SETTING_NONE; }
    virtual bool IsOptionControl() const { return false; }
    /// The option is the current one.
    virtual bool IsOptionActive(const QZOption*) const { return false; }
    virtual bool ConstraintEnabled() const { return false; }
    virtual void ConstraintEnabled(bool) {}
    virtual void SetControlIconInfo(const std::vector<ICON_INFO>&) {}
    virtual bool HasOption(const QZOption*) const { return false; }
    /// Every option drops its constraint that the given option controls.
    virtual int RemoveOptionConstraints(QZOption*) { return kOk; }
    /// Constraints and conditions that name `from` name `to` instead.
    virtual int UpdateOptionConstraints(QZOption* /*from*/, QZOption* /*to*/) { return kOk; }
    /// Appends the keys of the options that the given option blocks.
    virtual void GetBlockedOptions(const QZOption*, Strings&) const {}
    virtual bool Enabled() const { return m_enabled; }

    /// The flag is a whole token of the flag string.
    bool HasFlags(const String& flag) const;
    void AddFlags(const String& flag);
    void RemoveFlags(const String& flag);

    // Other classes read and write these directly; none keeps a copy.
    QZControlInfo* m_model;
    String m_keyword;
    String m_group;
    /// Empty: directly in the group.
    String m_subGroup;
    String m_name;
    CTRL_UITYPE m_uiType;
    /// Tokens separated by "|".
    String m_flags;
    bool m_enabled = true;
    bool m_defaultEnabled = true;
    bool m_hidden = false;
    /// An installable option: left out of every settings list.
    bool m_internal = false;
    bool m_resetClearsHidden = true;
};

/// Settings and defaults are held in the model's form; the printer-description default stays in the job form
/// in which the description writes it. The two differ only for value controls with a unit.
class QZSettingControl : public QZControl
{
public:
    using QZControl::QZControl;

    void Reset() override;
    void SetControlIconInfo(const std::vector<ICON_INFO>& rows) override { m_icons = rows; }
    /// The flag, and no disabling pair holds.
    bool Enabled() const override;

    // Current and default setting.
    virtual int GetDefaultSetting(String& value) const;
    virtual int SetDefaultCurrentSetting(const String& value);
    virtual int GetOptionName(const String& value, String& name) const;
    /// `duplicate` options of the same name stand before the wanted one.
    virtual int GetOptionKey(const String& name, String& value, int duplicate) const;
    /// The current setting only; refused with the code of a conflict.
    virtual int SetCurrentOption(const String& value);
    virtual int GetCurrentOption(String& value) const;

    // Jobs, by slot; a bad slot gives 0x80000000.
    /// The jobs' common value, or the values-differ marker; the current setting for an empty list.
    virtual String GetMultipleJobsSetting(const std::vector<int>& jobs) const;
    /// 0, or the code of the conflict that the value would make.
    virtual int HandleConstraints(const String& value);
    virtual int GetJobEnabled(int job, bool& enabled) const;
    virtual int SetJobSetting(int job, const String& value);
    virtual int SetJobDefaultSetting(int job, const String& value);

    // Values.
    virtual bool IsSameSetting(const String& a, const String& b) const { return a == b; }
    virtual String SetValidSetting(const String& value) const { return value; }
    virtual int IsValidValue(const String& value) const;
    /// Model form to job form and back; 0x80000000, value unchanged, where they do not differ.
    virtual int ConvertFromUI(String& value) const;
    virtual int ConvertToUI(String& value) const;

    /// The keywords whose settings hold it disabled, as the description says: in that job, or as shown.
    Strings GetDisablingKeys(int job) const;

    /// The current setting, then every selected job; the first failure is returned.
    int SetSetting(const String& value);
    int SetDefaultSetting(const String& value);

    int GetPPDDefault(KeyValue& option) const;
    int GetPPDDefaultKey(String& key) const;
    void SetPPDDefault(const String& key, const String& name);

    int CreateJob() { return CreateJobs(1); }
    int CreateJobs(int count);
    int DeleteJob(int job);
    int GetJobSetting(int job, String& value) const;
    int GetJobDefaultSetting(int job, String& value) const;
    int SetJobEnabled(int job, bool enabled);
    bool GetMultipleJobsEnabled(const std::vector<int>& jobs) const;
    void LoadMultipleJobs(const std::vector<int>& jobs);
    int HasBeenChanged(int job, bool& changed) const;

    int AddUpdateKeyValue(const String& key, const String& value);
    int GetOptionIconId(const String& key, int& id) const;

    /// Whether the job's own printer has the control, and the value if one is given. Others the job refuses
    /// in silence.
    bool IsOffered(int job, const String& value) const;
    bool IsJob(int job) const { return job >= 0 && job < static_cast<int>(m_jobSettings.size()); }

    bool m_locked = false;
    bool m_defaultLocked = false;
    bool m_shown = true;
    bool m_defaultShown = true;
    String m_setting;
    String m_defaultSetting;
    /// (option key or value text, display name), in the job form.
    KeyValue m_ppdDefault;
    /// Controls to refresh together with this one, with the value to push.
    KeyValues m_updatePairs;
    /// The control is disabled while one of these pairs is current.
    KeyValues m_disablingPairs;
    std::vector<ICON_INFO> m_icons;
    // One entry per job.
    JobValues m_jobSettings;
    JobValues m_jobDefaultSettings;
    std::vector<bool> m_jobEnabled;
};
