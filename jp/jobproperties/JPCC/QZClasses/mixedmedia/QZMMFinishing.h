// The finishing that parts of a job may have of their own: which settings vary, what the finisher can do, and
// which page sizes fold into one another.
//
//   Topic                                  Source file
//   What the printer offers, Z-folds       QZMMFinishing.cpp
//   Finishing settings of the entries      QZMMFinishing_Subsets.cpp
//   Limits of the finisher                 QZMMFinishing_Limits.cpp
//
// Empty until Init. Lengths are in hundredths of a point. Output lists grow.
#pragma once

#include "QZMMRange.h"
#include "QZMMSetting.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"

#include <map>
#include <unordered_map>
#include <vector>

#include <wx/arrstr.h>

class QZControlInfo;

/// What a finishing keyword is about.
enum FinishKeyType : int {
    FINISH_KEY_NONE = 0,
    FINISH_KEY_SET = 1,  // "*FinishSet"
    FINISH_KEY_STAPLE = 2,
    FINISH_KEY_FOLD = 3,
    FINISH_KEY_PUNCH = 4,
};

/// The numbers of the public type JPW_FINISH_TYPE.
enum FinishType : int { FINISH_NONE = 0, FINISH_STAPLE_OR_PUNCH = 1, FINISH_HALF_Z_FOLD = 2 };

/// Limits that a finishing subset breaks, as bits.
enum FinishLimit : int {
    FINISH_NO_SHEET_COUNT = 1,  // the check did not run
    FINISH_TOO_MANY_SHEETS = 4,
    FINISH_TOO_FEW_SHEETS = 8,
    FINISH_TOO_HIGH = 0x10,
    FINISH_TOO_LOW = 0x20,
    FINISH_TOO_WIDE = 0x40,
    FINISH_TOO_NARROW = 0x80,
    FINISH_NEEDS_LONG_EDGE_FEED = 0x100,
    FINISH_NEEDS_SHORT_EDGE_FEED = 0x200,
    FINISH_MIXED_SIZES = 0x400,
};

/// Which finishing subsets inserted sheets fall into: for many questions about one list of entries.
class InsertedSheets
{
public:
    explicit InsertedSheets(const MMEntries& entries);
    /// The index of the subset for a sheet that entry `index` inserts at the page, or -1.
    int FindSubset(const String& page, int index) const;

private:
    /// (page, entry) of each insertion, sorted.
    std::vector<std::pair<int, int>> m_places;
    /// Each finishing subset with its sheets.
    std::vector<std::pair<int, TakenPages>> m_subsets;
};

/// Sheets whose lengths differ by no more, in hundredths of a point, are the same size and fold alike.
constexpr long kSheetTolerance = 500;

class QZMMFinishing
{
public:
    // ------------------------------------------------------------------ What the printer offers, Z-folds
    // (QZMMFinishing.cpp)

    /// False when no finishing setting may vary within a job. The model is borrowed.
    bool Init(QZControlInfo* model);
    /// The settings that may vary within a job.
    Strings GetKeys() const;
    /// (name, display name).
    bool GetSubGroups(KeyValues& out) const;
    /// (keyword, display name).
    bool GetKeysInSubGroup(const String& name, KeyValues& out) const;
    /// False only for a null `type`.
    bool GetFinishType(const String& key, const String& value, FinishType* type) const;
    /// The option of "*QZFold" that folds a large sheet to half its size; at most one.
    wxArrayString GetHalfZFoldLargeSizeValue() const;
    void InitZFoldPairs();
    /// The page size that folds to the given one, or that the given one folds to.
    bool GetZFoldPPDSheetSizeInfo(const String& size, String& partner, bool* isDocumentSize) const;

    // ------------------------------------------------------------------ Finishing settings of the entries
    // (QZMMFinishing_Subsets.cpp)

    // The sub-groups and their keywords.
    void AddSubGroup(const String& name);
    void AddKeyToSubGroup(const String& name, const String& key);
    /// Empty for a keyword of no sub-group.
    String GetSubGroupName(const String& key) const;
    void GetFinishKeys(wxArrayString& out) const;
    FinishKeyType GetFinishKeyType(const String& key) const;

    // The numbered keys under which a job carries its sets: "*StapleSet0".
    static String GetStapleSetKey(int n);
    static String GetPunchSetKey(int n);
    static String GetFoldSetKey(int n);
    String GetFinishSetKeyByFinishKey(const String& key, int n) const;

    /// Keeps the finishing settings of the list.
    void SetJobSettings(const KeyValues& settings);
    KeyValues GetJobSubsetFinishSettings() const;
    /// An entry's properties; the first entry stands for the job and has its finishing settings too.
    KeyValues GetFinishSettings(const MMEntries& entries, int index) const;
    /// One answer of InsertedSheets.
    int GetFinishIdxFromInsertion(const String& page, const MMEntries& entries, int index) const;
    /// The place of the first inserted sheet that falls into the finishing subset.
    String GetInsertionFromFinishIdx(int finishIndex, const MMEntries& entries) const;

    // ------------------------------------------------------------------ Limits of the finisher
    // (QZMMFinishing_Limits.cpp)

    void InitFinishConstraints();
    /// `flags` receives FinishLimit bits; false when the settings lack the sheet count or the page size.
    bool IsConstrained(const MMEntries& entries, const KeyValues& settings, int* flags) const;
    bool IsMaxMinConstrained(const KeyValue& pair, const String& limit, long measured, bool isMaximum) const;
    bool IsMixedPageSizeSet(const MMEntries& entries, const String& range, const KeyValues& settings,
                            bool heightOnly) const;
    void GetSheetDimensions(const String& size, long& height, long& width) const;

private:
    QZControlInfo* m_model = nullptr;
    std::map<String, Strings> m_subGroupKeys;
    /// Asked for every setting of every job.
    std::unordered_map<String, FinishKeyType> m_keyTypes = {{Key::FinishSet, FINISH_KEY_SET}};
    KeyValues m_jobSettings;
    /// (document page size, large sheet).
    KeyValues m_zFoldPairs;
    /// Conditions and limits that belong together.
    std::vector<KeyValues> m_constraintGroups;
    wxArrayString m_halfZFoldValues;
};
