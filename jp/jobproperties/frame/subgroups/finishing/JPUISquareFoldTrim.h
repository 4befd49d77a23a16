// The trims of the finishing page, in two blocks with a picture each: the open edge of a booklet, and three
// sides. What follows from a change is written by the rules.
#pragma once

#include "jp/jobproperties/frame/subgroups/JPFeatureControls.h"

class CNStaticBitmap;
class JPUIMargin;
class JPUITrimPageSize;

class JPUISquareFoldTrim : public JPFeatureControls
{
public:
    JPUISquareFoldTrim(long session, wxWindow* parent, const KeyValue& subGroup, const Strings& keys);

    void SetUISettings() override;
    void UpdateUIFromControl(const String& key, wxWindow* source) override;
    /// Without the page size, which belongs to the media.
    void GetUIControlKeys(Strings& keys, bool withSubGroupMarkers) override;

protected:
    void ApplyRules(JPUIBase& control) override;

private:
    void AddThreeSides();
    void AddOpenEdge();
    /// The column beside a new picture.
    wxSizer* AddBlock(CNStaticBitmap*& picture, const String& switchKey);
    JPUIMargin* AddLength(wxSizer* column, const String& key, int flags);
    void ShowPictures();

    CNStaticBitmap* m_edgePicture = nullptr;
    CNStaticBitmap* m_threeSidesPicture = nullptr;
    JPUITrimPageSize* m_pageSize = nullptr;
    bool m_bSizesLimited = false;
};
