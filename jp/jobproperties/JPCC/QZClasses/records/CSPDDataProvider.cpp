#include "CSPDDataProvider.h"

#include "jp/core/Pending.h"
#include "jp/core/Results.h"

wxArrayString CSPDDataProvider::GetMediaType(const QZControlInfo& /*model*/,
                                             const wxString& /*customEntries*/)
{
    JP_PENDING(wxArrayString());
}

wxArrayString CSPDDataProvider::GetMediaColor(const wxString& /*customEntries*/)
{
    JP_PENDING(wxArrayString());
}

wxArrayString CSPDDataProvider::GetOutputTrayOptions(const QZControlInfo& /*model*/)
{
    JP_PENDING(wxArrayString());
}

void CSPDDataProvider::FormatSPDMediaMappingKeys(int /*row*/, wxString& /*typeKey*/, wxString& /*colourKey*/,
                                                 wxString& /*catalogKey*/)
{
    JP_PENDING();
}

void CSPDDataProvider::FormatSPDOutputBinMappingKeys(int /*tray*/, wxString& /*switchKey*/,
                                                     wxString& /*binKey*/)
{
    JP_PENDING();
}

void CSPDDataProvider::ConvertSPDMediaMappingToVector(const KeyValues& /*mapping*/,
                                                      std::vector<CSPDMediaRowData>& /*rows*/)
{
    JP_PENDING();
}

void CSPDDataProvider::ConvertSPDMediaMappingToKeyValueSet(KeyValues& /*mapping*/,
                                                           const std::vector<CSPDMediaRowData>& /*rows*/)
{
    JP_PENDING();
}

void CSPDDataProvider::ConvertEnTJMappingToKeyValueSet(bool /*on*/, int /*varPages*/, int /*totalPages*/,
                                                       const std::vector<int>& /*masterPageMap*/,
                                                       const std::vector<int>& /*variablePageMap*/,
                                                       KeyValues& /*out*/)
{
    JP_PENDING();
}

bool CSPDDataProvider::ConvertKeyValueSetToEnTJMapping(const KeyValues& /*settings*/, bool& /*on*/,
                                                       int& /*varPages*/, int& /*totalPages*/,
                                                       std::vector<int>& /*variablePageMap*/,
                                                       std::vector<int>& /*masterPageMap*/,
                                                       bool /*keysWithoutStar*/)
{
    JP_PENDING(false);
}

bool CSPDDataProvider::ConvertStringToIntArray(const wxString& /*text*/, std::vector<int>& /*out*/,
                                               wxString /*separator*/)
{
    JP_PENDING(false);
}

bool CSPDDataProvider::ConvertIntArrayToString(const std::vector<int>& /*values*/, wxString& /*out*/,
                                               const wxString& /*separator*/)
{
    JP_PENDING(false);
}

void CSPDDataProvider::RemovePrefixFromSetting(KeyValues& /*settings*/)
{
    JP_PENDING();
}

void CSPDDataProvider::RemoveTabKeysFromJobSettings(KeyValues& /*settings*/)
{
    JP_PENDING();
}
