/*
 * Replaces the rounded width and height of a named paper by the exact size in points that belongs
 * to the name. A remembered size wins over the built-in table, and a custom name is not looked up
 * at all. The table asks for the name and for a size close to the listed one, so a known name with
 * a very different size is not corrected. The caller's paper is written to only on success, so
 * false means that its sides are as they came.
 */
#include "PaperNames.h"

#include <cmath>

namespace
{
// Factors that turn a length into points: the 210 mm of A4 become 210 * 72 / 25.4 = 595.28.
constexpr double kPerInch = 72;
constexpr double kPerMillimeter = 72 / 25.4;

struct NamedSize {
    const wchar_t* name;
    double width;
    double height;
    // Points in one unit of width and height. It is 1 where the row is in points already, as for
    // FanFoldGermanLegal.
    double unit;
};

/// Some names have two sizes that differ by a little.
constexpr NamedSize kSizes[] = {
    {L"10x14", 14, 10, kPerInch},
    {L"10x15", 15, 10, kPerInch},
    {L"11x14", 11, 14, kPerInch},
    {L"11x15", 11, 15, kPerInch},
    {L"11x17", 11, 17, kPerInch},
    {L"12.6x18.5", 12.6, 18.5, kPerInch},
    {L"13x18", 13, 18, kPerInch},
    {L"13x19.2", 19.2, 13, kPerInch},
    {L"170x210", 210, 170, kPerMillimeter},
    {L"182x210", 182, 210, kPerMillimeter},
    {L"320x487", 320, 487, kPerMillimeter},
    {L"8.25x14", 14, 8.25, kPerInch},
    {L"8x10", 8, 10, kPerInch},
    {L"A0", 841, 1189, kPerMillimeter},
    {L"A1", 594, 841, kPerMillimeter},
    {L"A10", 26, 37, kPerMillimeter},
    {L"A2", 420, 594, kPerMillimeter},
    {L"A3", 297, 420, kPerMillimeter},
    {L"A3+", 12.9, 19, kPerInch},
    {L"A4", 210, 297, kPerMillimeter},
    {L"A5", 148, 210, kPerMillimeter},
    {L"A6", 105, 148, kPerMillimeter},
    {L"A7", 74, 105, kPerMillimeter},
    {L"A8", 52, 74, kPerMillimeter},
    {L"A9", 37, 52, kPerMillimeter},
    {L"B0", 1030, 1456, kPerMillimeter},
    {L"B0ISO", 1000, 1414, kPerMillimeter},
    {L"B1", 728, 1030, kPerMillimeter},
    {L"B10", 32, 45, kPerMillimeter},
    {L"B10ISO", 31, 44, kPerMillimeter},
    {L"B11", 0.9, 1.3, kPerInch},
    {L"B12", 0.6, 0.9, kPerInch},
    {L"B1ISO", 707, 1000, kPerMillimeter},
    {L"B2", 515, 728, kPerMillimeter},
    {L"B2ISO", 500, 707, kPerMillimeter},
    {L"B3", 364, 515, kPerMillimeter},
    {L"B3ISO", 353, 500, kPerMillimeter},
    {L"B4", 257, 364, kPerMillimeter},
    {L"B4ISO", 250, 353, kPerMillimeter},
    {L"B4ISO", 250.1, 353.1, kPerMillimeter},
    {L"B5", 182, 257, kPerMillimeter},
    {L"B5ISO", 176, 250, kPerMillimeter},
    {L"B5ISO", 176, 250.1, kPerMillimeter},
    {L"B6", 128, 182, kPerMillimeter},
    {L"B6ISO", 125, 176, kPerMillimeter},
    {L"B7", 91, 128, kPerMillimeter},
    {L"B7ISO", 88, 125, kPerMillimeter},
    {L"B8", 64, 91, kPerMillimeter},
    {L"B8ISO", 62, 88, kPerMillimeter},
    {L"B9", 45, 64, kPerMillimeter},
    {L"B9ISO", 44, 62, kPerMillimeter},
    {L"C0", 917, 1297, kPerMillimeter},
    {L"C1", 648, 917, kPerMillimeter},
    {L"C10", 28, 40, kPerMillimeter},
    {L"C2", 458, 648, kPerMillimeter},
    {L"C3", 324, 458, kPerMillimeter},
    {L"C4", 229, 324, kPerMillimeter},
    {L"C5", 162, 229, kPerMillimeter},
    {L"C6", 114, 162, kPerMillimeter},
    {L"C7", 81, 114, kPerMillimeter},
    {L"C8", 57, 81, kPerMillimeter},
    {L"C9", 40, 57, kPerMillimeter},
    {L"DL", 4.3, 8.7, kPerInch},
    {L"Executive", 7.25, 10.5, kPerInch},
    {L"F4", 8.3, 13, kPerInch},
    {L"FanFoldGermanLegal", 612, 937, 1},
    {L"Folio", 8.27, 13, kPerInch},
    {L"Ledger", 17, 11, kPerInch},
    {L"Legal", 8.5, 14, kPerInch},
    {L"Letter", 8.5, 11, kPerInch},
    {L"RA0", 860, 1220, kPerMillimeter},
    {L"RA1", 610, 860, kPerMillimeter},
    {L"RA2", 430, 610, kPerMillimeter},
    {L"RA3", 305, 430, kPerMillimeter},
    {L"RA4", 215, 305, kPerMillimeter},
    {L"SRA0", 900, 1280, kPerMillimeter},
    {L"SRA1", 640, 900, kPerMillimeter},
    {L"SRA2", 450, 640, kPerMillimeter},
    {L"SRA3", 320, 450, kPerMillimeter},
    {L"SRA4", 225, 320, kPerMillimeter},
    {L"Screen", 165.1, 131.5, kPerMillimeter},
    {L"Slide", 7.5, 10, kPerInch},
    {L"SpecialA4", 226, 310, kPerMillimeter},
    {L"SpecialA4R", 310, 226, kPerMillimeter},
    {L"Statement", 5.5, 8.5, kPerInch},
    {L"Tabloid", 11, 17, kPerInch},
    {L"TabloidExtra", 11, 17, kPerInch},
    {L"USGovLegal", 8.5, 13, kPerInch},
    {L"USGovLetter", 8, 10.5, kPerInch},
    {L"USGovR", 10.5, 8, kPerInch},
};

constexpr wchar_t kFullBleed[] = L".IMG-AREA.FullBleed";
constexpr wchar_t kCustomSize[] = L"CustomPageSize";

/// Sizes that the printer has no name for: "CustomPageSize0", or a width and a height with a blank between.
bool IsCustom(const String& name)
{
    // The second test needs exactly one blank, so "612 792" is custom, while "8x10" is not, as its
    // x is outside the permitted characters, and goes on to the table.
    return name.StartsWith(kCustomSize) ||
           (name.find_first_not_of(L"0123456789., ") == String::npos && name.Freq(L' ') == 1);
}

/// The exact size takes the place of one that is right within `tolerance`, whichever way round.
bool FindSize(const String& name, double tolerance, double& width, double& height)
{
    for (const NamedSize& size : kSizes) {
        // A mismatch in size moves on to the next row instead of ending the search, because a name
        // such as B4ISO has a second row. The first row that fits wins.
        if (name != size.name) continue;
        const double first = size.width * size.unit;
        const double second = size.height * size.unit;
        const auto fits = [&](double w, double h) {
            return std::abs(width - w) < tolerance && std::abs(height - h) < tolerance;
        };
        // Both sides must fit in the same orientation. A4 given as 842 by 595 fails the first test
        // and passes the second, so it is turned and becomes 841.89 by 595.28.
        if (!fits(first, second) && !fits(second, first)) continue;
        const bool turned = !fits(first, second);
        width = turned ? second : first;
        height = turned ? first : second;
        return true;
    }
    return false;
}
}  // namespace

bool PaperNames::Correct(NamedPaper& paper) const
{
    // This stands before the remembered papers, so a custom name keeps the size it came with even
    // if it was passed to Remember.
    if (paper.name.empty() || IsCustom(paper.name)) return false;
    // No tolerance applies here: the remembered width and height are taken over in the order in
    // which they were stored. The feed of the caller's paper stays.
    if (const auto known = m_papers.find(paper.name); known != m_papers.end()) {
        paper.width = known->second.width;
        paper.height = known->second.height;
        return true;
    }

    String name = paper.name;
    // The suffix is dropped only for the table, after the full name was tried among the remembered
    // papers. A name that is nothing but the suffix stays whole.
    if (String plain; name.EndsWith(kFullBleed, &plain) && !plain.empty()) name = plain;
    if (FindSize(name, 2.268, paper.width, paper.height)) return true;
    // The same paper, turned.
    String plain;
    // Reached only when the name with its R was not found, so SpecialA4R uses its own row first.
    // A4R is looked up as A4, within a smaller tolerance than above; FindSize takes either
    // orientation and keeps the one that was given.
    return name.length() > 2 && name.EndsWith(L"R", &plain) &&
           FindSize(plain, 1.418, paper.width, paper.height);
}

void PaperNames::Remember(const NamedPaper& paper)
{
    // A second paper with the same name replaces the first.
    m_papers[paper.name] = paper;
}
