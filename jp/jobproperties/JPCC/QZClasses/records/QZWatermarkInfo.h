// The user's watermarks, numbered from 1, and the controls that choose among them.
//
// The options of "*QZ_WATERMARK" are "None", then one for each watermark in the same order. Numbers come from
// job settings and presets: one that names no watermark changes nothing.
#pragma once

#include "QZWatermark.h"

#include <memory>
#include <vector>

class QZControlInfo;
class QZOptionControl;

class QZWatermarkInfo
{
public:
    QZWatermarkInfo(QZControlInfo* model, bool colorSupported, bool positionSupported);
    virtual ~QZWatermarkInfo();

    bool IsColorSupported() const { return m_colorSupported; }
    /// Watermarks can stand away from the center of the page.
    bool IsPositionSupported() const { return m_positionSupported; }

    /// The caller owns it until it is added.
    QZWatermark* GetNewWatermark() const;
    /// Takes it over.
    void AddWatermark(QZWatermark* watermark);
    void AddWatermark(const String& settings);
    void AddWatermarks(const Strings& settings);
    bool CheckIndex(int number) const;
    QZWatermark* GetWatermark(int number) const;
    int GetWatermark(int number, String& settings) const;
    /// -1 when none has the text.
    int GetWatermarkIndex(const String& text) const;
    /// After the watermark was changed.
    void EditWatermark(int number);
    /// The later ones move up a number, also where the selected option or a job names them.
    void DeleteWatermark(int number);
    void Reset();
    void SetFactor(int factor);

private:
    void InitControls(QZControlInfo* model);
    int GetCount() const { return static_cast<int>(m_watermarks.size()); }
    void MoveChoices(int deleted);

    bool m_colorSupported;
    bool m_positionSupported;
    int m_factor = 1;
    String m_defaultFont;
    QZOptionControl* m_control = nullptr;
    std::vector<std::unique_ptr<QZWatermark>> m_watermarks;
};
