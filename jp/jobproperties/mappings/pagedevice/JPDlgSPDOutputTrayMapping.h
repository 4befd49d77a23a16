// The dialog that gives each of the four trays that a document may ask for one of the printer's output bins.
// It changes no setting.
#pragma once

#include "jp/jobproperties/ui/framework/JPDlgContainer.h"

class KeyedChoice;

class JPDlgSPDOutputTrayMapping : public JPDlgContainer
{
public:
    /// The mapping comes and goes in the form of a job's settings.
    JPDlgSPDOutputTrayMapping(long session, wxWindow* parent, const KeyValues& mapping);

    KeyValues GetData() const;

private:
    void ReadBins();
    String GetBinName(const String& key) const;

    KeyValues m_bins;
    std::vector<KeyedChoice*> m_choices;
};
