// What a print shop hides or fills in for the users of its printer driver: the customization file in the
// present folder, "PRINTERDMT.xml" for the description "PRINTER.PPD".
#pragma once

#include "jp/core/String.h"

#include <vector>

class QZControlInfo;

/// A group of the window.
struct JPCus_WhichTab {
    String key;
    bool displayvalue = true;
};

struct JPCus_WhichUICtl {
    String tabname;
    String key;
    String defaultvalue;
    bool displayvalue = true;
};

struct JPCus_JobNotes {
    String UItype;
    String key;
    String defaultstring;
    String flags;
    String maximum;
    bool displayvalue = true;
};

class JPCustomizationXml
{
public:
    /// Reads the file of the model's description at once.
    explicit JPCustomizationXml(const QZControlInfo* model);

    /// A file without entries counts as loaded; a missing, damaged or hostile one does not.
    bool IsLoaded() const { return m_loaded; }
    const std::vector<JPCus_WhichTab>& GetTabs() const { return m_tabs; }
    const std::vector<JPCus_WhichUICtl>& GetControls() const { return m_controls; }
    const std::vector<JPCus_JobNotes>& GetJobNotes() const { return m_jobNotes; }

    /// Empty when the description gives no plain file name: it must not choose a folder.
    String FindXmlPath() const;

private:
    bool LoadCustomizationXml();

    const QZControlInfo* m_model;
    std::vector<JPCus_WhichTab> m_tabs;
    std::vector<JPCus_WhichUICtl> m_controls;
    std::vector<JPCus_JobNotes> m_jobNotes;
    bool m_loaded = false;
};
