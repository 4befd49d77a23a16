// The values that many settings have in common, and the attributes of a job that are no settings.
#pragma once

inline constexpr wchar_t kTrue[] = L"True";
inline constexpr wchar_t kFalse[] = L"False";
inline constexpr wchar_t kNone[] = L"None";
/// Of a cover that is not printed here.
inline constexpr wchar_t kPrePrinted[] = L"PrePrinted";
/// In place of the id of a medium: none from the paper catalog.
inline constexpr wchar_t kNoMedium[] = L"-1";

// The options of every unit setting.
inline constexpr wchar_t kPoint[] = L"Point";
inline constexpr wchar_t kInch[] = L"Inch";
inline constexpr wchar_t kMillimeter[] = L"MM";

namespace Attribute
{
inline constexpr wchar_t Chapters[] = L"Chapters";
inline constexpr wchar_t ChaptersOn[] = L"ChaptersOn";
inline constexpr wchar_t SubsetFinishing[] = L"SubsetFinishing";
inline constexpr wchar_t ImposeLayout[] = L"QZImpLayout";
inline constexpr wchar_t TemplateName[] = L"TmplDispName";
inline constexpr wchar_t PageCount[] = L"num pages";
inline constexpr wchar_t Status[] = L"status";
// What a job remembers of the server preset that it was set from.
inline constexpr wchar_t PresetName[] = L"PresetName";
inline constexpr wchar_t PresetModified[] = L"PresetTimestampModified";
inline constexpr wchar_t PresetType[] = L"PresetType";
}  // namespace Attribute
