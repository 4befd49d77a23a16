// What the range of a job or of a feature counts. Nothing here needs a window.
#pragma once

#include "jp/core/String.h"

class JPUISession;

/// The option keys of range types and range units.
namespace RangeKind
{
inline constexpr wchar_t AllPages[] = L"AllPages";
inline constexpr wchar_t Pages[] = L"Pages";
inline constexpr wchar_t Records[] = L"Records";
inline constexpr wchar_t Sheets[] = L"Sheets";
}  // namespace RangeKind

/// How the selected jobs come onto their sheets.
struct JobLayout {
    enum State { kOff, kOn, kDiffers };

    static JobLayout Of(const JPUISession& session);
    static JobLayout OfJob(const JPUISession& session, int job);

    bool CountsSheets() const { return imposed || nUp == kOn || booklet == kOn; }
    bool Differs() const { return !CountsSheets() && (nUp == kDiffers || booklet == kDiffers); }
    /// RangeKind::Sheets or RangeKind::Pages.
    String GetUnit() const { return CountsSheets() ? RangeKind::Sheets : RangeKind::Pages; }

    bool imposed = false;
    State nUp = kOff;
    State booklet = kOff;
};

/// A range type that has a text, in the unit of the job's layout; any other as it is.
String InUnitOfLayout(const JPUISession& session, int job, const String& type);

/// The pair of keywords that says to which part of the selected jobs a feature applies.
class FeatureRange
{
public:
    FeatureRange(JPUISession& session, String typeKey, String valueKey);
    static FeatureRange OfImageEnhancement(JPUISession& session);

    /// The type names pages or sheets, so that a text belongs to it.
    static bool HasText(const String& type);

    // What the jobs share; either may be the mark for values that differ.
    String GetType() const;
    String GetText() const;
    /// Nothing is written when the model refuses the type; its result.
    int Set(const String& type, const String& text);
    void RestoreDefaults();

    bool IsValidInEachJob() const;

    const String m_typeKey;
    const String m_valueKey;

private:
    JPUISession& m_session;
};
