#include "QZIconInfo.h"

#include "jp/core/Results.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"

namespace
{
struct BuiltInIcon {
    const wchar_t* keyword;
    const wchar_t* option;
    int icon;
};
constexpr BuiltInIcon kBuiltInIcons[] = {
    {Key::QZStapler, kFalse, 4020},
    {Key::QZStapler, L"Center", 4021},
    {Key::QZStapler, L"2ShortCenter", 4021},
    {Key::QZStapler, L"Stitch", 4022},
    {Key::QZStapler, L"2Left", 4023},
    {Key::QZStapler, L"U2LeftP", 4023},
    {Key::QZStapler, L"U2LeftL", 4023},
    {Key::QZStapler, L"2Right", 4024},
    {Key::QZStapler, L"U2RightP", 4024},
    {Key::QZStapler, L"U2RightL", 4024},
    {Key::QZStapler, L"2Up", 4025},
    {Key::QZStapler, L"2Top", 4025},
    {Key::QZStapler, L"U2TopP", 4025},
    {Key::QZStapler, L"U2TopL", 4025},
    {Key::QZStapler, L"2Low", 4026},
    {Key::QZStapler, L"1LeftA", 4027},
    {Key::QZStapler, L"1UpLeftH", 4028},
    {Key::QZStapler, L"U1LeftL", 4028},
    {Key::QZStapler, L"1UpLeftV", 4029},
    {Key::QZStapler, L"1UpLeftS", 4030},
    {Key::QZStapler, L"1RightA", 4031},
    {Key::QZStapler, L"1UpRightH", 4032},
    {Key::QZStapler, L"1UpRightV", 4033},
    {Key::QZStapler, L"1UpRightS", 4034},
    {Key::QZStapler, L"1LowLeftH", 4037},
    {Key::QZStapler, L"1LowLeftV", 4038},
    {Key::QZStapler, L"1LowLeftS", 4039},
    {Key::QZStapler, L"1LowRightH", 4040},
    {Key::QZStapler, L"1LowRightV", 4041},
    {Key::QZStapler, L"1LowRightS", 4042},
    {Key::QZStapler, L"1CenterLeft", 4044},
    {Key::QZStapler, L"1CenterRight", 4045},
    {Key::QZStapler, L"1CenterTop", 4046},
    {Key::QZStapler, L"1CenterBottom", 4047},
    {Key::QZStapler, L"StapleFreeUpLeft", 4048},
    {Key::QZStapler, L"StapleFreeUpRight", 4049},
    {Key::QZStapler, L"StapleFreeLowLeft", 4052},
    {Key::QZStapler, L"StapleFreeLowRight", 4053},
    {Key::QZStapler, L"4Left", 6016},
    {Key::QZStapler, L"4Right", 6017},
    {Key::QZStapler, L"4Up", 6018},
    {Key::QZStapler, L"4Center", 4054},
    {Key::QZPunchEdge, L"None", 3210},
    {Key::QZPunchEdge, L"Left", 3211},
    {Key::QZPunchEdge, L"nLeft", 3211},
    {Key::QZPunchEdge, L"LeftL", 3211},
    {Key::QZPunchEdge, L"2Left", 3211},
    {Key::QZPunchEdge, L"LeftP", 3211},
    {Key::QZPunchEdge, L"Two", 3211},
    {Key::QZPunchEdge, L"Top", 3212},
    {Key::QZPunchEdge, L"nTop", 3212},
    {Key::QZPunchEdge, L"TopL", 3212},
    {Key::QZPunchEdge, L"2Top", 3212},
    {Key::QZPunchEdge, L"TopP", 3212},
    {Key::QZPunchEdge, L"Right", 3213},
    {Key::QZPunchEdge, L"nRight", 3213},
    {Key::QZPunchEdge, L"RightL", 3213},
    {Key::QZPunchEdge, L"2Right", 3213},
    {Key::QZPunchEdge, L"RightP", 3213},
    {Key::QZPunchEdge, L"Bottom", 3214},
    {Key::QZPunchEdge, L"nBottom", 3214},
    {Key::QZPunchEdge, L"BottomL", 3214},
    {Key::QZPunchEdge, L"Three", 3220},
    {Key::QZPunchEdge, L"3Left", 3220},
    {Key::QZPunchEdge, L"3Top", 3221},
    {Key::QZPunchEdge, L"3Right", 3222},
    {Key::QZPunchEdge, L"4Left", 3230},
    {Key::QZPunchEdge, L"4LeftGroup", 3233},
    {Key::QZPunchEdge, L"Left_WireComb", 3240},
    {Key::QZPunchEdge, L"4Top", 3231},
    {Key::QZPunchEdge, L"4TopGroup", 3234},
    {Key::QZPunchEdge, L"Top_WireComb", 3242},
    {Key::QZPunchEdge, L"4Right", 3232},
    {Key::QZPunchEdge, L"4RightGroup", 3235},
    {Key::QZPunchEdge, L"Right_WireComb", 3241},
    {Key::QZTrimmer, kFalse, 80},
    {Key::QZTrimmer, kTrue, 81},
    {Key::QZTrimmer, L"1Way", 5003},
    {Key::QZTrimmer, L"3Way", 5004},
    {Key::QZTrimmer, L"FinishingSize", 5005},
    {Key::QZTrimmer, L"FinishingSize3Way", 5006},
    {Key::QZDestination, L"Fax", 112},
    {Key::QZDestination, L"FormStore", 113},
    {Key::QZDestination, L"InterruptPrint", 114},
    {Key::QZDestination, L"Mailbox", 115},
    {Key::QZDestination, L"Printer", 116},
    {Key::QZDestination, L"SecuredPrint", 117},
    {Key::QZDestination, L"File", 4834},
    {Key::QZRaster, kFalse, 3989},
    {Key::QZRaster, L"RipNHold", 3990},
    {Key::QZRaster, kTrue, 3991},
    {Key::QZRaster, L"QZRasterDEF", 3992},
    {Key::QZRaster, L"Hold", 3993},
    {Key::QZRaster, L"PrintNDelete", 3994},
    {Key::QZPunchHoleType, L"W2_1i_square_0t", 4082},
    {Key::QZPunchHoleType, L"W2_1i_round_0t", 4083},
    {Key::QZPunchHoleType, L"W3_1i_square_0t", 4084},
    {Key::QZPunchHoleType, L"W3_1i_round_0t", 4085},
    {Key::QZPunchHoleType, L"R2_generic", 4086},
    {Key::QZPunchHoleType, L"R3_generic", 4087},
    {Key::QZPunchHoleType, L"R4_generic", 4088},
    {Key::QZPunchHoleType, L"2Even", 4089},
    {Key::QZPunchHoleType, L"2EvenJapanese", 4090},
    {Key::QZPunchHoleType, L"3Even", 4091},
    {Key::QZPunchHoleType, L"4Even", 4092},
    {Key::QZPunchHoleType, L"4Grouped", 4095},
    {Key::QZPunchHoleType, L"None", 4098},
    {Key::QZPunchHoleType, L"P16_9i_rect_0t", 4099},
    {Key::QZPunchHoleType, L"MultiPunch", 4717},
    {Key::QZPunchHoleType, L"MultiPunchA4", 4718},
    {Key::QZPunchHoleType, L"MultiPunchLetter", 4719},
    {Key::QZPunchHoleType, L"R2i_US_a", 4720},
    {Key::QZPunchHoleType, L"R2i_US_b", 4721},
    {Key::QZPunchHoleType, L"R2m_DIN", 4722},
    {Key::QZPunchHoleType, L"R2m_ISO", 4723},
    {Key::QZPunchHoleType, L"DoubleMultiPunch", 4724},
    {L"*QZMixedPaperSizes", L"LetterLedgerLeft", 4725},
    {L"*QZMixedPaperSizes", L"LetterLedgerRight", 4726},
    {L"*QZMixedPaperSizes", L"LetterLegalLeft", 4727},
    {L"*QZMixedPaperSizes", L"LetterLegalRight", 4728},
    {L"*QZCompression", kFalse, 4898},
    {L"*QZCompression", L"NormalQuality", 4899},
    {L"*QZCompression", L"BestQuality", 4900},
    {L"*QZOutputDelivery", L"QZPageDeliveryDEF", 4937},
    {L"*QZOutputDelivery", L"ReverseOrderFaceDown", 4938},
    {L"*QZOutputDelivery", L"SameOrderFaceUp", 4939},
    {L"*QZOutputDelivery", L"SameOrderFaceDown", 4940},
    {L"*QZOutputDelivery", L"FanFold", 4942},
    {L"*QZOutputDelivery", L"ReverseOrderFaceUp", 4943},
    {Key::QZPostFlight, kFalse, 4956},
    {Key::QZPostFlight, L"ReportVerbose", 4957},
    {Key::QZPostFlight, L"ReportConcise", 4958},
    {Key::QZPostFlight, L"ColorCodedJob", 4959},
    {Key::QZPostFlight, L"TestPage", 4960},
    {Key::QZPostFlight, L"All", 4961},
    {Key::QZProgressives, kFalse, 4962},
    {Key::QZProgressives, kTrue, 4963},
    {Key::QZClearCoat, L"None", 6000},
    {Key::QZClearCoat, L"FullPrintArea", 6001},
    {Key::QZClearCoat, L"NonWhiteArea", 6002},
    {Key::QZClearCoat, L"DoNotApply", 6003},
    {L"*QZWireComboBind", L"None", 6007},
    {L"*QZWireComboBind", L"PunchOnly", 6008},
    {L"*QZWireComboBind", L"WireCombBind", 6009},
    {L"*QZWireCombBindEdge", L"Left", 6012},
    {L"*QZWireCombBindEdge", L"None", 6013},
    {L"*QZWireCombBindEdge", L"Right", 6014},
    {L"*QZWireCombBindEdge", L"Top", 6015},
    {L"*QZPDF_PS_RGB_Transparency", kTrue, 6044},
    {L"*QZPDF_PS_RGB_Transparency", kFalse, 6045},
    {Key::QZDuplex, kFalse, 4000},
    {Key::QZDuplex, L"TopTop", 4007},
    {Key::QZDuplex, L"TopBottom", 4006},
    {Key::QZUserAuthName, L"*", 4001},
    {Key::QZUserAuthPwd, L"*", 4682},
    {Key::QZPersUserID, L"*", 4010},
    {Key::Instruct, L"*", 3912},
};

struct Sharing {
    const wchar_t* keyword;
    const wchar_t* source;
};
/// The rows of the source follow those of the keyword itself.
constexpr Sharing kSharedIcons[] = {
    {Key::QZPunch, Key::QZPunchEdge},
    {Key::QZPunchHoleType, Key::QZPunchEdge},
};
/// These repeat another setting and show its pictures unless they have their own.
constexpr Sharing kAliases[] = {
    {Key::QZPrintSize, Key::PageSize},
    {Key::QZUserPageSize, Key::PageSize},
};

void AppendBuiltIn(const String& keyword, std::vector<ICON_INFO>& rows)
{
    for (const BuiltInIcon& row : kBuiltInIcons)
        if (keyword == row.keyword) rows.push_back({row.option, row.icon});
}
}  // namespace

int QZIconInfo::GetControlIconInfo(const String& keyword, std::vector<ICON_INFO>& rows) const
{
    rows.clear();
    const auto described = m_described.find(keyword);
    if (described != m_described.end()) rows = described->second;
    AppendBuiltIn(keyword, rows);
    for (const Sharing& sharing : kSharedIcons)
        if (keyword == sharing.keyword) AppendBuiltIn(sharing.source, rows);
    if (!rows.empty()) return kOk;

    for (const Sharing& alias : kAliases)
        if (keyword == alias.keyword) return GetControlIconInfo(alias.source, rows);
    return kFailed;
}

void QZIconInfo::AddIconInfo(const String& keyword, const ICON_INFO& row)
{
    m_described[keyword].push_back(row);
}
