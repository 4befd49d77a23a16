// The editor of one watermark: text, font, angle, color and place, beside a preview in which it can be
// dragged. It works on a copy, which the caller takes after wxID_OK. What the printer cannot do is not
// offered.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/records/QZWatermark.h"
#include "jp/jobproperties/ui/framework/UIDlgContainer.h"
#include "jp/jobproperties/ui/widgets/buttons/CNRadioGroup.h"

#include <array>

class CNFloatSpinCtrl;
class CNSpinCtrl;
class JPUISession;
class JPWMPreview;
class wxButton;
class wxFlexGridSizer;
class wxSlider;

class JPDlgWatermark : public UIDlgContainer
{
public:
    JPDlgWatermark(JPUISession& session, wxWindow* parent, const QZWatermark& watermark, const String& title);

    const QZWatermark& GetWatermark() const { return m_watermark; }

private:
    /// A titled box, whose labels and widgets stand in two columns.
    struct Section {
        wxSizer* sizer;
        wxWindow* parent;
        wxFlexGridSizer* grid;

        /// The widget is made after its label, for the mnemonic.
        void AddLabel(const wxString& name) const;
    };
    struct NumberField {
        CNSpinCtrl* field;
        wxString name;
    };
    using Setter = std::function<void(int)>;

    Section CreateSection(const wxString& title);
    wxSizer* CreateTextUI();
    wxSizer* CreateAngleUI();
    wxSizer* CreateColorUI();
    wxSizer* CreatePositionUI();
    void AddChoice(const Section& section, const wxString& name, const Strings& entries, int selection,
                   Setter set);
    CNSpinCtrl* AddNumber(const Section& section, const wxString& name, int min, int max, bool wraps,
                          Setter set);
    /// A slider over the range of the field, which the two then share; `unit` stands behind its end marks.
    wxSlider* AddSlider(const Section& section, CNSpinCtrl* field, const wxString& name,
                        const wxString& unit);
    void AddTonerChoice(const Section& section);
    void AddColorFields(const Section& section);
    /// Empty for a printer without such a toner.
    wxString GetTonerLabel() const;

    void SetAngleSettings();
    void SetColorSetting();
    void SetPositionSettings();
    void EnableFields();
    void PickupColor();
    /// After each change of the record.
    void Changed();
    bool OnDialogClose(int code) override;

    JPUISession& m_session;
    QZWatermark m_watermark;
    JPWMPreview* m_pPreview = nullptr;
    std::vector<NumberField> m_numbers;
    CNSpinCtrl* m_pAngle = nullptr;
    wxSlider* m_pAngleSlider = nullptr;
    CNRadioGroup m_toner;
    /// Red, green and blue, or else the darkness.
    std::vector<CNSpinCtrl*> m_colorFields;
    wxSlider* m_pDarknessSlider = nullptr;
    wxButton* m_pPicker = nullptr;
    CNRadioGroup m_position;
    std::array<CNFloatSpinCtrl*, 2> m_offsetFields = {};
};
