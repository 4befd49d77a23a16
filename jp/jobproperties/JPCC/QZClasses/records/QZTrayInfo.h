// The printer's input trays, and which picture shows a tray with its fill level.
//
// Trays are named by the number that a paper-catalog entry carries; an unknown tray answers -2.
#pragma once

#include "jp/core/CTrayData.h"

#include <map>
#include <memory>

class wxBitmap;

class QZTrayInfo
{
public:
    virtual ~QZTrayInfo() = default;

    /// Copies the records.
    void SetData(const std::map<int, CTrayData*>& trays);
    void ClearTrayData() { m_trays.clear(); }

    void GetTrayDisplayNameForPC(int tray, wxString& name) const;
    /// In percent; -1: the printer does not know.
    void GetTrayLevelForPC(int tray, int& level) const;
    /// 3 for "Tray3"; 0 for a tray that is named otherwise.
    void GetEngineTrayNumberForPC(int tray, int& engineTray) const;
    /// Pictures 1 to 176 show engine trays 0 to 15 at levels 0, 10, ... 100; 177 an unknown tray (-2, -2).
    /// For anything else the id stays as it is.
    static void GetTrayBitmapId(int engineTray, int level, int& id);
    /// The null bitmap for any other id. Its body belongs to the window layer: jp/jobproperties/ui.
    wxBitmap GetBitmapById(int id) const;

private:
    static constexpr int kTrays = 16;
    static constexpr int kLevels = 11;
    static constexpr int kUnknownTrayPicture = 1 + kTrays * kLevels;

    const CTrayData* Find(int tray) const;

    std::map<int, CTrayData> m_trays;
    struct Pictures;
    /// Made when the first one is asked for.
    mutable std::shared_ptr<Pictures> m_pictures;
};
