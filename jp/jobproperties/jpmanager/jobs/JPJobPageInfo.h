// What the small pictures of a job's pages show: orientation, sides, size, staples, holes, kind of paper. One
// record follows the job's own settings, one the mixed-media page being drawn. Main thread only.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/mixedmedia/QZMMSetting.h"

#include <wx/gdicmn.h>

class QZControlInfo;

enum ENUM_DUPLEX { DUPLEX_NONE = 0, DUPLEX_LONG_EDGE = 1, DUPLEX_SHORT_EDGE = 2 };
enum ENUM_MEDIA_TYPE {
    MEDIA_PLAIN = 0,
    MEDIA_TRANSPARENCY = 1,
    MEDIA_GLOSS = 2,
    MEDIA_COLORED = 3,
    MEDIA_TAB = 4,
};
enum IMAGE_SHIFT {
    SHIFT_NONE = 0,
    SHIFT_LEFT = 1,
    SHIFT_RIGHT = 2,
    SHIFT_UP = 3,
    SHIFT_DOWN = 4,
    SHIFT_UP_LEFT = 5,
    SHIFT_UP_RIGHT = 6,
    SHIFT_DOWN_LEFT = 7,
    SHIFT_DOWN_RIGHT = 8,
};

/// In hundredths of a point.
struct SizeInfo {
    long width = 0;
    long height = 0;
};

struct PAGEINFO {
    /// Icons and bounds do not count.
    bool operator==(const PAGEINFO& other) const;
    bool IsInsertions() const;

    /// MM_NONE for the job's own pages.
    enumMMSettingType m_eMMType = MM_NONE;
    bool m_bPortrait = true;
    ENUM_DUPLEX m_iDuplex = DUPLEX_NONE;
    bool m_bRotate180 = false;
    String m_strMediaRange = L"X";
    SizeInfo m_pageSize = {61200, 79200};
    String m_strPageSize;
    String m_strStapler = kFalse;
    int m_iStaplerIcon = -1;
    String m_strPunch = L"None";
    int m_iPunchIcon = -1;
    int m_iPunchHoles = 0;
    IMAGE_SHIFT m_iFrontImageShift = SHIFT_NONE;
    IMAGE_SHIFT m_iBackImageShift = SHIFT_NONE;
    ENUM_MEDIA_TYPE m_iMediaKind = MEDIA_PLAIN;
    // The bounds of the printer, which scale the picture.
    SizeInfo m_smallPageSize;
    SizeInfo m_largePageSize;
};

class JPJobPageInfo
{
public:
    /// The model of the session, which outlives this.
    explicit JPJobPageInfo(const QZControlInfo& model);

    // The job's own pages; true when the picture has changed.
    bool UpdateMediaViewSetting(const String& key, const String& value);
    bool UpdateMediaViewSettings();
    /// True when the key is one that a record shows.
    bool UpdateMediaViewSetting(const String& key, const String& value, PAGEINFO& record) const;
    bool NeedsUpdateOnKey(const String& key);
    /// Some mixed-media page takes that setting from the document.
    bool HaveMixedMediaDocumentSetting(const String& key);
    bool IsPortraitJob() const { return m_jobPageInfo.m_bPortrait; }
    /// The keywords that a page's tool tip lists; empty where the printer has none.
    const Strings& GetPropertyKeys() const { return m_szPropertyKeys; }

    // Mixed-media pages count from 1, in the order of the model's last SortSettingsByPageOrder. With
    // `sizeOnly`, the text is the page's size, else its range.
    /// False beyond the last page.
    bool SetMixedMediaPageInfo(int page, bool sizeOnly);
    void ResetMixedMediaPageInfo();
    bool GetMixedMediaSetting(enumMMSettingType& kind, String& text, KeyValues& settings,
                              bool sizeOnly) const;
    void GetMixedMediaPageSetting(int page, enumMMSettingType& kind, String& text, KeyValues& settings);

    /// The long edge of the printer's smallest page is `base` pixels, that of its largest 32 more.
    static wxSize GetPagePixelSize(const PAGEINFO& page, int base);
    static int GetPageLongEgdePixel(const PAGEINFO& page, int base);
    static int GetPageShortEgdePixel(const PAGEINFO& page, int longEdge);
    static IMAGE_SHIFT GetImageShiftValue(double x, double y);

    PAGEINFO m_jobPageInfo;
    PAGEINFO m_mmPageInfo;

private:
    void SetPageSize(const String& key, String value, PAGEINFO& record) const;
    void SetPunch(bool holeKey, const String& value, PAGEINFO& record) const;
    void SetImageShift(PAGEINFO& record) const;
    int GetIcon(const String& key, const String& option) const;

    const QZControlInfo& m_model;
    Strings m_szPropertyKeys;
    int m_iPage = 1;
};
