// The trims of the finishing page, in two blocks with a picture each: the open edge of a booklet, and three
// sides. What follows from a change is written by the rules.
#pragma once

#include "jp/jobproperties/frame/subgroups/JPFeatureControls.h"

#include <string_view>
#include <utility>
#include <vector>

class CNStaticBitmap;
class JPUIMargin;
class JPUITrimPageSize;
class wxStaticText;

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
    /// A text, and how far below the picture's top its middle lies.
    using Caption = std::pair<wxString, int>;
    struct Picture {
        /// What is not cut has no arrows, and nothing stands beside them.
        void Show(std::string_view name, bool cut, const wxSize& arrows) const;

        CNStaticBitmap* bitmap = nullptr;
        std::vector<wxStaticText*> captions;
    };

    /// The column beside a new picture.
    wxSizer* AddBlock(Picture& picture, const String& switchKey, const std::vector<Caption>& captions);
    JPUIMargin* AddLength(wxSizer* column, const String& key, int flags);
    void ShowPictures();

    Picture m_edgePicture;
    Picture m_threeSidesPicture;
    JPUITrimPageSize* m_pageSize = nullptr;
    bool m_bSizesLimited = false;
};
