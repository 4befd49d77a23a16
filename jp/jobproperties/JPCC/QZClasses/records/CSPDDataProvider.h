// Names, keys and conversions of the page-device mapping and of the variable-data mapping.
#pragma once

#include "jp/core/String.h"

#include <vector>

#include <wx/arrstr.h>

class QZControlInfo;

/// What a job may ask for.
struct CMediaData {
    String type;
    String color;

    bool operator==(const CMediaData& other) const { return type == other.type && color == other.color; }
};

/// One row of a media mapping.
struct CSPDMediaRowData {
    CMediaData media;
    /// Option key of "*QZPCMID"; "-1": none.
    String catalogId;

    /// Neither a medium nor a catalog entry may be mapped twice.
    bool operator==(const CSPDMediaRowData& other) const
    {
        return media == other.media || catalogId == other.catalogId;
    }
};

class CSPDDataProvider
{
public:
    // Lists for the dialogs. `customEntries`: the file with the user's own names; it may be missing.
    static wxArrayString GetMediaType(const QZControlInfo& model, const wxString& customEntries);
    static wxArrayString GetMediaColor(const wxString& customEntries);
    static wxArrayString GetOutputTrayOptions(const QZControlInfo& model);

    // Keys in a job's settings, without "*".
    static void FormatSPDMediaMappingKeys(int row, wxString& typeKey, wxString& colorKey,
                                          wxString& catalogKey);
    static void FormatSPDOutputBinMappingKeys(int tray, wxString& switchKey, wxString& binKey);

    static void ConvertSPDMediaMappingToVector(const KeyValues& mapping, std::vector<CSPDMediaRowData>& rows);
    /// Appends.
    static void ConvertSPDMediaMappingToKeyValueSet(KeyValues& mapping,
                                                    const std::vector<CSPDMediaRowData>& rows);

    // Variable data. Both append to their lists; mind the order of the page maps.
    static void ConvertEnTJMappingToKeyValueSet(bool on, int varPages, int totalPages,
                                                const std::vector<int>& masterPageMap,
                                                const std::vector<int>& variablePageMap, KeyValues& out);
    /// False, and nothing changed, unless all five entries are there.
    static bool ConvertKeyValueSetToEnTJMapping(const KeyValues& settings, bool& on, int& varPages,
                                                int& totalPages, std::vector<int>& variablePageMap,
                                                std::vector<int>& masterPageMap, bool keysWithoutStar);

    /// The same without the switch: the four entries that say which page goes where.
    static bool ReadEnTJPages(const KeyValues& settings, int& varPages, int& totalPages,
                              std::vector<int>& variablePageMap, std::vector<int>& masterPageMap,
                              bool keysWithoutStar);

    // Lists of numbers as text; an empty separator stands for a blank.
    static bool ConvertStringToIntArray(const wxString& text, std::vector<int>& out, wxString separator);
    static bool ConvertIntArrayToString(const std::vector<int>& values, wxString& out,
                                        const wxString& separator);

    /// Takes one leading "*" off every key.
    static void RemovePrefixFromSetting(KeyValues& settings);
    /// A server preset has no tabs.
    static void RemoveTabKeysFromJobSettings(KeyValues& settings);
};
