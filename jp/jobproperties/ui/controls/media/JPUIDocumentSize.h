// The size of the document, where a driver may print it on another. A print size that follows the document
// takes on the constraints of the chosen size, so the container checks that one before the change counts.
// Choosing the custom entry asks for the size.
#pragma once

#include "JPUIPageSize.h"
#include "jp/jobproperties/ui/framework/JPUIContainer.h"

class JPUIDocumentSize : public JPUIPageSize, public DocumentSizeControl
{
public:
    JPUIDocumentSize(long session, wxWindow* parent, const String& keyword, int flags);

    bool SetUIFromControl() override;
    void TransferDocSizeConstraintsToSameAsPageSize() override;
    void ResetDocumentSizeControl() override;
    /// While the print size follows the document, an entry is gray when it or its twin there is blocked.
    void ResetItems(bool currentOnly) override;
    void UpdateUIShowHide() override;

private:
    CustomSizeOf GetSubject() const override { return CustomSizeOf::Document; }
    String GetCustomSettingFromControlInfo() const override;
    void SetCustomSettingToControlInfo(const String& size) override;
    void UpdateJPUIConfig(const String& size) override;
    void ReportCustomSize() override { AnnounceSize(); }
    void OnCloseDropDown(wxCommandEvent& event) override;

    void AnnounceSize();

    /// The size whose constraints the print size was given last.
    String m_strTransferred;
};
