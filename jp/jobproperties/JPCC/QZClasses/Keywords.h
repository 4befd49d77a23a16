// The keywords of all settings, grouped by what they are about. Code names a setting by its constant:
//
//     model.SetControlSetting(Key::QZDuplex, L"TopTop");
#pragma once

namespace Key
{
// Media.
inline constexpr wchar_t InputSlot[] = L"*InputSlot";
inline constexpr wchar_t NumCopies[] = L"*num copies";  // the model's name of QZ_COPIES
inline constexpr wchar_t QZ_COPIES[] = L"*QZ_COPIES";   // only in printer descriptions
inline constexpr wchar_t QZBkCover[] = L"*QZBkCover";
inline constexpr wchar_t QZBkCoverTray[] = L"*QZBkCoverTray";
inline constexpr wchar_t QZEngTabShift[] = L"*QZEngTabShift";  // the printer itself shifts images onto tabs
inline constexpr wchar_t QZMediaCoatType[] = L"*QZMediaCoatType";
inline constexpr wchar_t QZMediaColor[] = L"*QZMediaColor";
inline constexpr wchar_t QZMediaHoleType[] = L"*QZMediaHoleType";
inline constexpr wchar_t QZMediaPrinted[] = L"*QZMediaPrinted";
inline constexpr wchar_t QZMediaType[] = L"*QZMediaType";
inline constexpr wchar_t QZMediaWeight[] = L"*QZMediaWeight";
inline constexpr wchar_t QZPCMGID[] = L"*QZPCMGID";  // catalog family
inline constexpr wchar_t QZPCMID[] = L"*QZPCMID";    // paper-catalog entry; "-1": none
inline constexpr wchar_t QZPCName[] = L"*QZPCName";
inline constexpr wchar_t QZUseSPDMediaMapping[] = L"*QZUseSPDMediaMapping";  // page-device mapping: media

// Page sizes and their custom forms.
/// "612.00 792.00", or False; stands behind PageSize.
inline constexpr wchar_t CustomPageSize[] = L"*CustomPageSize";
inline constexpr wchar_t CustomPrintSize[] = L"*CustomPrintSize";        // the same for QZPrintSize
inline constexpr wchar_t CustomUserPageSize[] = L"*CustomUserPageSize";  // the same for QZUserPageSize
inline constexpr wchar_t PageSize[] = L"*PageSize";
inline constexpr wchar_t QZCustomDocumentSizeHeight[] = L"*QZCustomDocumentSizeHeight";
inline constexpr wchar_t QZCustomDocumentSizeUnits[] = L"*QZCustomDocumentSizeUnits";
inline constexpr wchar_t QZCustomDocumentSizeWidth[] = L"*QZCustomDocumentSizeWidth";
inline constexpr wchar_t QZCustomPrintSizeHeight[] = L"*QZCustomPrintSizeHeight";
inline constexpr wchar_t QZCustomPrintSizeUnits[] = L"*QZCustomPrintSizeUnits";
inline constexpr wchar_t QZCustomPrintSizeWidth[] = L"*QZCustomPrintSizeWidth";  // also of custom page sizes
/// Paper of driver jobs, which may differ from the document.
inline constexpr wchar_t QZPrintSize[] = L"*QZPrintSize";
inline constexpr wchar_t QZSizeName[] = L"*QZSizeName";          // size within a catalog family
inline constexpr wchar_t QZUserPageSize[] = L"*QZUserPageSize";  // page size of servers with a size catalog

// Mixed media.
inline constexpr wchar_t QZMMCover[] = L"*QZMMCover";      // which sides of a cover are printed
inline constexpr wchar_t QZMMInsType[] = L"*QZMMInsType";  // kind of an inserted sheet
inline constexpr wchar_t QZMMInUse[] = L"*QZMMInUse";      // the job uses mixed media
inline constexpr wchar_t QZMMTabImageX[] = L"*QZMMTabImageX";
/// Distance of the tabs from the ends of the sheet.
inline constexpr wchar_t QZMMTabIndent[] = L"*QZMMTabIndent";
inline constexpr wchar_t QZMMTabOrder[] = L"*QZMMTabOrder";
inline constexpr wchar_t QZMMTabShift[] = L"*QZMMTabShift";
/// Parts of the job have their own finishing.
inline constexpr wchar_t QZSubsetFinishingInUse[] = L"*QZSubsetFinishingInUse";
inline constexpr wchar_t QZTabEjectTray[] = L"*QZTabEjectTray";  // for left-over tabs

// Gloss.
inline constexpr wchar_t QZGlossAdjustment[] = L"*QZGlossAdjustment";
inline constexpr wchar_t QZGlossLevel[] = L"*QZGlossLevel";

// Job.
inline constexpr wchar_t Instruct[] = L"*Instruct";
inline constexpr wchar_t Notes1[] = L"*Notes1";
inline constexpr wchar_t Notes2[] = L"*Notes2";
inline constexpr wchar_t QZCopyProtectionMode[] = L"*QZCopyProtectionMode";
inline constexpr wchar_t QZDestination[] = L"*QZDestination";
inline constexpr wchar_t QZDocServer[] = L"*QZDocServer";    // stores the job on the document server
inline constexpr wchar_t QZDSFileName[] = L"*QZDSFileName";  // on the document server
inline constexpr wchar_t QZDSPassword[] = L"*QZDSPassword";
inline constexpr wchar_t QZDSUserName[] = L"*QZDSUserName";
inline constexpr wchar_t QZEngBanner[] = L"*QZEngBanner";
inline constexpr wchar_t QZEngineFB[] = L"*QZEngineFB";
inline constexpr wchar_t QZHotFolder[] = L"*QZHotFolder";
inline constexpr wchar_t QZLockJob[] = L"*QZLockJob";
inline constexpr wchar_t QZLockJobNum[] = L"*QZLockJobNum";
inline constexpr wchar_t QZMailboxName[] = L"*QZMailboxName";
inline constexpr wchar_t QZMailboxNum[] = L"*QZMailboxNum";
inline constexpr wchar_t QZMakeReadyOrderID[] = L"*QZMakeReadyOrderID";  // order number for planning
inline constexpr wchar_t QZMakeReadyProjectID[] = L"*QZMakeReadyProjectID";
inline constexpr wchar_t QZPageRange[] = L"*QZPageRange";
inline constexpr wchar_t QZPrange[] = L"*QZPrange";  // older form of QZPageRange
inline constexpr wchar_t QZProtectionPassword[] = L"*QZProtectionPassword";
inline constexpr wchar_t QZPSError[] = L"*QZPSError";
inline constexpr wchar_t QZRaster[] = L"*QZRaster";  // what the print queue does with the job
inline constexpr wchar_t QZRasterEng[] = L"*QZRasterEng";
inline constexpr wchar_t QZSecuredPasswd[] = L"*QZSecuredPasswd";
inline constexpr wchar_t QZUseAPPE[] = L"*QZUseAPPE";  // the server's PDF print engine
/// Preferred printer of a description for several.
inline constexpr wchar_t QZVVPreference[] = L"*QZVVPreference";
inline constexpr wchar_t Resume[] = L"*Resume";
inline constexpr wchar_t VYXPrintTime[] = L"*VYXPrintTime";  // seconds since 1970; empty: at once

// Page ranges.
inline constexpr wchar_t QZInpPrintRange[] = L"*QZInpPrintRange";  // records of an imposed variable-data job
inline constexpr wchar_t QZInpPrintUnits[] = L"*QZInpPrintUnits";
inline constexpr wchar_t QZOutPrintRange[] = L"*QZOutPrintRange";  // sheets or records
inline constexpr wchar_t QZOutPrintUnits[] = L"*QZOutPrintUnits";

// Users and accounting.
inline constexpr wchar_t DeptPassword[] = L"*DeptPassword";
inline constexpr wchar_t JPUserAuthGuest[] = L"*JPUserAuthGuest";
inline constexpr wchar_t JPUserAuthWindows[] = L"*JPUserAuthWindows";  // login of the operating system
inline constexpr wchar_t QZAccountingSystem[] = L"*QZAccountingSystem";
inline constexpr wchar_t QZAccountNum[] = L"*QZAccountNum";
inline constexpr wchar_t QZAccountNumUse[] = L"*QZAccountNumUse";
inline constexpr wchar_t QZAccountSetting[] = L"*QZAccountSetting";
inline constexpr wchar_t QZAccountShowLast[] = L"*QZAccountShowLast";
inline constexpr wchar_t QZAccountType[] = L"*QZAccountType";
/// Login system of another maker.
inline constexpr wchar_t QZAllow3rdPartyUserAuth[] = L"*QZAllow3rdPartyUserAuth";
inline constexpr wchar_t QZDisplayJobTracking[] = L"*QZDisplayJobTracking";
inline constexpr wchar_t QZPersAccountCode[] = L"*QZPersAccountCode";
inline constexpr wchar_t QZPersUserID[] = L"*QZPersUserID";
inline constexpr wchar_t QZPersUserID2[] = L"*QZPersUserID2";
inline constexpr wchar_t QZPersUserPWD[] = L"*QZPersUserPWD";
inline constexpr wchar_t QZProjectCode[] = L"*QZProjectCode";
inline constexpr wchar_t QZProjectPwd[] = L"*QZProjectPwd";
inline constexpr wchar_t QZServerAuthName[] = L"*QZServerAuthName";
inline constexpr wchar_t QZUserAuthName[] = L"*QZUserAuthName";
inline constexpr wchar_t QZUserAuthPwd[] = L"*QZUserAuthPwd";

// Layout.
/// Scale to fit; the first of these three that exists counts.
inline constexpr wchar_t QZAutoScaling[] = L"*QZAutoScaling";
inline constexpr wchar_t QZDoRotate180[] = L"*QZDoRotate180";
inline constexpr wchar_t QZDrvOrientation[] = L"*QZDrvOrientation";
inline constexpr wchar_t QZEngRotate180[] = L"*QZEngRotate180";  // done by the printer
inline constexpr wchar_t QZFitToPrint[] = L"*QZFitToPrint";
inline constexpr wchar_t QZImposeTemplate[] = L"*QZImposeTemplate";
inline constexpr wchar_t QZNUpBoundingBox[] = L"*QZNUpBoundingBox";
inline constexpr wchar_t QZNUpOption[] = L"*QZNUpOption";
inline constexpr wchar_t QZOrientation[] = L"*QZOrientation";
inline constexpr wchar_t QZScale[] = L"*QZScale";
inline constexpr wchar_t QZScaleHalfSize[] = L"*QZScaleHalfSize";
inline constexpr wchar_t QZScaleToFit[] = L"*QZScaleToFit";
inline constexpr wchar_t QZUserRotate180[] = L"*QZUserRotate180";

// Image shift.
inline constexpr wchar_t QZImageAlign[] = L"*QZImageAlign";  // the back follows the front
inline constexpr wchar_t QZImageBackX[] = L"*QZImageBackX";
inline constexpr wchar_t QZImageBackY[] = L"*QZImageBackY";
inline constexpr wchar_t QZImageFlag[] = L"*QZImageFlag";  // switches image shift on
inline constexpr wchar_t QZImageFrontX[] = L"*QZImageFrontX";
inline constexpr wchar_t QZImageFrontY[] = L"*QZImageFrontY";
inline constexpr wchar_t QZImageUnit[] = L"*QZImageUnit";

// Booklets.
inline constexpr wchar_t QZBMNumPage[] = L"*QZBMNumPage";  // pages in each nested set
inline constexpr wchar_t QZBookAutoSpine[] = L"*QZBookAutoSpine";
inline constexpr wchar_t QZBookBkCover[] = L"*QZBookBkCover";
inline constexpr wchar_t QZBookBodyShiftH[] = L"*QZBookBodyShiftH";
inline constexpr wchar_t QZBookBodyShiftV[] = L"*QZBookBodyShiftV";
inline constexpr wchar_t QZBookCentering[] = L"*QZBookCentering";
inline constexpr wchar_t QZBookCoverEnabled[] = L"*QZBookCoverEnabled";
inline constexpr wchar_t QZBookCoverInType[] = L"*QZBookCoverInType";
inline constexpr wchar_t QZBookCoverShiftH[] = L"*QZBookCoverShiftH";
inline constexpr wchar_t QZBookCoverShiftV[] = L"*QZBookCoverShiftV";
inline constexpr wchar_t QZBookCoverSize[] = L"*QZBookCoverSize";
inline constexpr wchar_t QZBookCoverTray[] = L"*QZBookCoverTray";
inline constexpr wchar_t QZBookFaceTrimAngle[] = L"*QZBookFaceTrimAngle";
inline constexpr wchar_t QZBookFaceTrimOnly[] = L"*QZBookFaceTrimOnly";
inline constexpr wchar_t QZBookFaceTrimValue[] = L"*QZBookFaceTrimValue";  // opposite the spine
inline constexpr wchar_t QZBookFinishHeight[] = L"*QZBookFinishHeight";
inline constexpr wchar_t QZBookFinishWidth[] = L"*QZBookFinishWidth";
inline constexpr wchar_t QZBookFootTrimAngle[] = L"*QZBookFootTrimAngle";
inline constexpr wchar_t QZBookFootTrimValue[] = L"*QZBookFootTrimValue";
inline constexpr wchar_t QZBookFrCover[] = L"*QZBookFrCover";
inline constexpr wchar_t QZBookHeadTrimAngle[] = L"*QZBookHeadTrimAngle";
inline constexpr wchar_t QZBookHeadTrimValue[] = L"*QZBookHeadTrimValue";
inline constexpr wchar_t QZBookletCreep[] = L"*QZBookletCreep";  // shifts inner pages before trimming
inline constexpr wchar_t QZBookletReduce[] = L"*QZBookletReduce";
inline constexpr wchar_t QZBookMargin[] = L"*QZBookMargin";
/// Newer form of QZBookMargin.
inline constexpr wchar_t QZBookMarginFloatPoints[] = L"*QZBookMarginFloatPoints";
/// Sheets in each nested set.
inline constexpr wchar_t QZBookNumSheetPerSubset[] = L"*QZBookNumSheetPerSubset";
inline constexpr wchar_t QZBookScaling[] = L"*QZBookScaling";
inline constexpr wchar_t QZBookSpine[] = L"*QZBookSpine";  // width
inline constexpr wchar_t QZBookSpineContentType[] = L"*QZBookSpineContentType";
/// Width; newer form of QZBookSpine.
inline constexpr wchar_t QZBookSpineFloatPoints[] = L"*QZBookSpineFloatPoints";
inline constexpr wchar_t QZBookTrimShift[] = L"*QZBookTrimShift";  // head and foot trim keep their sum
inline constexpr wchar_t QZBookTrimType[] = L"*QZBookTrimType";
inline constexpr wchar_t QZCentering[] = L"*QZCentering";              // older form of QZBookCentering
inline constexpr wchar_t QZCoverSizePCMGID[] = L"*QZCoverSizePCMGID";  // catalog family of the cover
inline constexpr wchar_t QZCoverSizePCMID[] = L"*QZCoverSizePCMID";    // catalog entry of the cover
inline constexpr wchar_t QZCoverSizePCName[] = L"*QZCoverSizePCName";
/// Size within the cover's catalog family.
inline constexpr wchar_t QZCoverSizePCSizeName[] = L"*QZCoverSizePCSizeName";
inline constexpr wchar_t QZEngageQT861[] = L"*QZEngageQT861";  // trimmer unit for perfect-bound books
inline constexpr wchar_t QZPBTrimMode[] = L"*QZPBTrimMode";
inline constexpr wchar_t QZRIPBooklet[] = L"*QZRIPBooklet";  // booklet type and binding edge, or gang-up

// Finishing.
inline constexpr wchar_t QZCover[] = L"*QZCover";
inline constexpr wchar_t QZCoverTray[] = L"*QZCoverTray";
inline constexpr wchar_t QZDuplex[] = L"*QZDuplex";
inline constexpr wchar_t QZInlineFinisherOrder[] = L"*QZInlineFinisherOrder";
inline constexpr wchar_t QZOutputBin[] = L"*QZOutputBin";
/// Page-device mapping: output bins.
inline constexpr wchar_t QZUseSPDOutputMapping[] = L"*QZUseSPDOutputMapping";

// Staples and punches.
inline constexpr wchar_t QZPunch[] = L"*QZPunch";
inline constexpr wchar_t QZPunchEdge[] = L"*QZPunchEdge";
inline constexpr wchar_t QZPunchHoleNum[] = L"*QZPunchHoleNum";
inline constexpr wchar_t QZPunchHoleNumbers[] = L"*QZPunchHoleNumbers";
inline constexpr wchar_t QZPunchHoleType[] = L"*QZPunchHoleType";
inline constexpr wchar_t QZStapler[] = L"*QZStapler";

// Folds, creases and slits.
inline constexpr wchar_t QZBodySlit[] = L"*QZBodySlit";  // of a book
inline constexpr wchar_t QZCrease[] = L"*QZCrease";
inline constexpr wchar_t QZCreasePos1[] = L"*QZCreasePos1";
inline constexpr wchar_t QZCreasePos2[] = L"*QZCreasePos2";
inline constexpr wchar_t QZCreasePos3[] = L"*QZCreasePos3";
inline constexpr wchar_t QZCreasePos4[] = L"*QZCreasePos4";
inline constexpr wchar_t QZCreaseType[] = L"*QZCreaseType";
inline constexpr wchar_t QZCreaseUnit[] = L"*QZCreaseUnit";
inline constexpr wchar_t QZDummyCrease[] = L"*QZDummyCrease";  // crease of a collated half fold
inline constexpr wchar_t QZFold[] = L"*QZFold";
inline constexpr wchar_t QZPressAdjustment[] = L"*QZPressAdjustment";
inline constexpr wchar_t QZSlit[] = L"*QZSlit";
inline constexpr wchar_t QZSlitUnit[] = L"*QZSlitUnit";

// Trims.
inline constexpr wchar_t QZ3WayFinishWidth[] = L"*QZ3WayFinishWidth";
/// Moves the cut between top and bottom.
inline constexpr wchar_t QZ3WayTrimAdjustment[] = L"*QZ3WayTrimAdjustment";
inline constexpr wchar_t QZSpineBurnishing[] = L"*QZSpineBurnishing";      // presses the spine square
inline constexpr wchar_t QZSquareFinishWidth[] = L"*QZSquareFinishWidth";  // finished booklet
inline constexpr wchar_t QZTrimBottom[] = L"*QZTrimBottom";
/// Strip cut off the open edge.
inline constexpr wchar_t QZTrimFinishFloatWidth[] = L"*QZTrimFinishFloatWidth";
inline constexpr wchar_t QZTrimmer[] = L"*QZTrimmer";                          // of folded booklets
inline constexpr wchar_t QZTrimmerCrossProcess[] = L"*QZTrimmerCrossProcess";  // trims three sides
inline constexpr wchar_t QZTrimTop[] = L"*QZTrimTop";

// Trimmer profiles.
inline constexpr wchar_t QZTUProfileBody[] = L"*QZTUProfileBody";    // trimmer unit
inline constexpr wchar_t QZTUProfileCover[] = L"*QZTUProfileCover";  // trimmer unit

// Pads.
inline constexpr wchar_t QZNumberOfPads[] = L"*QZNumberOfPads";
inline constexpr wchar_t QZOffsetPad[] = L"*QZOffsetPad";  // pads lie offset in the stack
inline constexpr wchar_t QZPadBackCoverSize[] = L"*QZPadBackCoverSize";
inline constexpr wchar_t QZPadBackCoverTray[] = L"*QZPadBackCoverTray";
inline constexpr wchar_t QZPadCover[] = L"*QZPadCover";
inline constexpr wchar_t QZPadPrinting[] = L"*QZPadPrinting";
inline constexpr wchar_t QZPCPadCover[] = L"*QZPCPadCover";    // pad cover from the paper catalog
inline constexpr wchar_t QZSheetsInPad[] = L"*QZSheetsInPad";  // sheets of one pad

// Offset.
inline constexpr wchar_t QZOffsetBoundary[] = L"*QZOffsetBoundary";
inline constexpr wchar_t QZOffsetFreq[] = L"*QZOffsetFreq";
/// Parts of the job lie offset in the stack.
inline constexpr wchar_t QZOffsetWithinJob[] = L"*QZOffsetWithinJob";

// Slip sheets.
inline constexpr wchar_t QZSlipsheet[] = L"*QZSlipsheet";
inline constexpr wchar_t QZSlipSheetBoundary[] = L"*QZSlipSheetBoundary";
inline constexpr wchar_t QZSlipSheetFreq[] = L"*QZSlipSheetFreq";
inline constexpr wchar_t QZSlipSheetPaperCatalog[] = L"*QZSlipSheetPaperCatalog";

// Cover and banner pages.
inline constexpr wchar_t QZBannerPage[] = L"*QZBannerPage";
inline constexpr wchar_t QZBannerPageCount[] = L"*QZBannerPageCount";
inline constexpr wchar_t QZBannerSource[] = L"*QZBannerSource";
inline constexpr wchar_t QZBannerTemplates[] = L"*QZBannerTemplates";
inline constexpr wchar_t QZCoverPagePaperCatalog[] = L"*QZCoverPagePaperCatalog";
inline constexpr wchar_t QZPrintCover[] = L"*QZPrintCover";

// Mailings.
inline constexpr wchar_t QZEnvelopeEncloseSheet[] = L"*QZEnvelopeEncloseSheet";
inline constexpr wchar_t QZMailMaker[] = L"*QZMailMaker";  // rules every other keyword of the family

// Color.
inline constexpr wchar_t QZControlBar[] = L"*QZControlBar";
inline constexpr wchar_t QZControlStrip[] = L"*QZControlStrip";
inline constexpr wchar_t QZCurveAdjust[] = L"*QZCurveAdjust";      // tone-curve preset
inline constexpr wchar_t QZMltClrPrntMap[] = L"*QZMltClrPrntMap";  // two-color printing
inline constexpr wchar_t QZOverPrint[] = L"*QZOverPrint";
inline constexpr wchar_t QZPigmatch[] = L"*QZPigmatch";
inline constexpr wchar_t QZPigmatch2[] = L"*QZPigmatch2";
inline constexpr wchar_t QZPostFlight[] = L"*QZPostFlight";  // report, test page or color-coded job
inline constexpr wchar_t QZProgressives[] = L"*QZProgressives";
inline constexpr wchar_t QZSoftProof[] = L"*QZSoftProof";
inline constexpr wchar_t QZSubstColors[] = L"*QZSubstColors";
inline constexpr wchar_t QZTrapping[] = L"*QZTrapping";

// Color mode.
inline constexpr wchar_t QZColorMode[] = L"*QZColorMode";
/// Those colorants for spot colors only.
inline constexpr wchar_t QZProcessColorantsSpotOnly[] = L"*QZProcessColorantsSpotOnly";
inline constexpr wchar_t QZProcessNColorants[] = L"*QZProcessNColorants";  // colorants beyond CMYK
inline constexpr wchar_t QZUseGrayInk[] = L"*QZUseGrayInk";

// Color: input.
inline constexpr wchar_t QZBlackPointCompCMYK[] = L"*QZBlackPointCompCMYK";
inline constexpr wchar_t QZCMYKColorRendDict[] = L"*QZCMYKColorRendDict";  // rendering intent for CMYK
inline constexpr wchar_t QZColorRendDict[] = L"*QZColorRendDict";          // rendering intent for RGB
inline constexpr wchar_t QZDevLinkCMYK[] = L"*QZDevLinkCMYK";
inline constexpr wchar_t QZDevLinkRGB[] = L"*QZDevLinkRGB";
inline constexpr wchar_t QZEmbeddedCMYK[] = L"*QZEmbeddedCMYK";
inline constexpr wchar_t QZEmbeddedGray[] = L"*QZEmbeddedGray";
inline constexpr wchar_t QZEmbeddedRGB[] = L"*QZEmbeddedRGB";
inline constexpr wchar_t QZGrayColorRendDict[] = L"*QZGrayColorRendDict";  // rendering intent for gray
inline constexpr wchar_t QZGrayOverride[] = L"*QZGrayOverride";            // source profile for gray
inline constexpr wchar_t QZKOnlyGray[] = L"*QZKOnlyGray";                  // black ink only
inline constexpr wchar_t QZKOnlyGrayCMYK[] = L"*QZKOnlyGrayCMYK";
inline constexpr wchar_t QZKOnlyGrayRGB[] = L"*QZKOnlyGrayRGB";
inline constexpr wchar_t QZPaperSim[] = L"*QZPaperSim";        // paper white of the CMYK source
inline constexpr wchar_t QZRGBOverride[] = L"*QZRGBOverride";  // source profile for RGB
inline constexpr wchar_t QZRGBSep[] = L"*QZRGBSep";            // separates RGB to the CMYK source
inline constexpr wchar_t QZSimSpeed[] = L"*QZSimSpeed";        // how CMYK is converted
inline constexpr wchar_t QZSimulation[] = L"*QZSimulation";    // source profile for CMYK
inline constexpr wchar_t QZSpotColors[] = L"*QZSpotColors";
inline constexpr wchar_t QZSpotOvpStrategy[] = L"*QZSpotOvpStrategy";
inline constexpr wchar_t QZSpotPriority[] = L"*QZSpotPriority";
inline constexpr wchar_t QZUsePDFXOutputIntent[] = L"*QZUsePDFXOutputIntent";

// Color: output.
inline constexpr wchar_t QZBlkOverprint[] = L"*QZBlkOverprint";
inline constexpr wchar_t QZBlkOvpCtrl[] = L"*QZBlkOvpCtrl";
inline constexpr wchar_t QZBlkOvpStyle[] = L"*QZBlkOvpStyle";
inline constexpr wchar_t QZCompOverprint[] = L"*QZCompOverprint";
inline constexpr wchar_t QZCompOverprintWSpot[] = L"*QZCompOverprintWSpot";
inline constexpr wchar_t QZOutProfile[] = L"*QZOutProfile";
inline constexpr wchar_t QZProofProfile[] = L"*QZProofProfile";
inline constexpr wchar_t QZPureBlack[] = L"*QZPureBlack";  // how 100 % black is printed

// Color: automatic adjustment.
inline constexpr wchar_t QZCorrection[] = L"*QZCorrection";  // automatic image adjustment
inline constexpr wchar_t QZGradation[] = L"*QZGradation";
inline constexpr wchar_t QZImagePosition[] = L"*QZImagePosition";

// Image.
inline constexpr wchar_t QZDynamicScreen[] = L"*QZDynamicScreen";
inline constexpr wchar_t QZHTScreen[] = L"*QZHTScreen";  // halftone screen
inline constexpr wchar_t QZRasterEdit[] = L"*QZRasterEdit";

// Image enhancement.
inline constexpr wchar_t QZImageWise_RangeType[] = L"*QZImageWise_RangeType";
inline constexpr wchar_t QZImageWise_RangeValue[] = L"*QZImageWise_RangeValue";
inline constexpr wchar_t QZImageWiseRange[] = L"*QZImageWiseRange";

// Clear ink.
inline constexpr wchar_t QZClearCoat[] = L"*QZClearCoat";  // where clear ink is printed
inline constexpr wchar_t QZClearCoatFormName[] = L"*QZClearCoatFormName";
inline constexpr wchar_t QZClearCoatPass[] = L"*QZClearCoatPass";
/// Variable-data master of the clear coat.
inline constexpr wchar_t QZClearCoatTessel[] = L"*QZClearCoatTessel";
inline constexpr wchar_t QZClearDryInk_GlossReduction[] = L"*QZClearDryInk_GlossReduction";
inline constexpr wchar_t QZClearDryInk_LimitCoverage[] = L"*QZClearDryInk_LimitCoverage";
inline constexpr wchar_t QZClearDryInk_PrintClearOnly[] = L"*QZClearDryInk_PrintClearOnly";
inline constexpr wchar_t QZClearDryInk_RangeType[] = L"*QZClearDryInk_RangeType";
inline constexpr wchar_t QZClearDryInk_RangeValue[] = L"*QZClearDryInk_RangeValue";
inline constexpr wchar_t QZGraphicClearCoat[] = L"*QZGraphicClearCoat";
inline constexpr wchar_t QZImageClearCoat[] = L"*QZImageClearCoat";
inline constexpr wchar_t QZSpotColorClearCoat[] = L"*QZSpotColorClearCoat";
inline constexpr wchar_t QZTextClearCoat[] = L"*QZTextClearCoat";

// Special colorants.
inline constexpr wchar_t QZColorant1_LimitCoverage[] = L"*QZColorant1_LimitCoverage";
inline constexpr wchar_t QZColorant1_RangeType[] = L"*QZColorant1_RangeType";
inline constexpr wchar_t QZColorant1_RangeValue[] = L"*QZColorant1_RangeValue";
inline constexpr wchar_t QZColorant1Area[] = L"*QZColorant1Area";
inline constexpr wchar_t QZColorant1Graphic[] = L"*QZColorant1Graphic";
inline constexpr wchar_t QZColorant1Image[] = L"*QZColorant1Image";
inline constexpr wchar_t QZColorant1Pass[] = L"*QZColorant1Pass";
inline constexpr wchar_t QZColorant1PrintOrder[] = L"*QZColorant1PrintOrder";
inline constexpr wchar_t QZColorant1Spot[] = L"*QZColorant1Spot";
inline constexpr wchar_t QZColorant1Text[] = L"*QZColorant1Text";
inline constexpr wchar_t QZColorant2Area[] = L"*QZColorant2Area";
inline constexpr wchar_t QZColorant2Graphic[] = L"*QZColorant2Graphic";
inline constexpr wchar_t QZColorant2Image[] = L"*QZColorant2Image";
inline constexpr wchar_t QZColorant2Pass[] = L"*QZColorant2Pass";
inline constexpr wchar_t QZColorant2Spot[] = L"*QZColorant2Spot";
inline constexpr wchar_t QZColorant2Text[] = L"*QZColorant2Text";
/// Rules the _LimitCoverage settings.
inline constexpr wchar_t QZColorant_NoTonerLimit[] = L"*QZColorant_NoTonerLimit";
/// Display texts of the stations; never shown.
inline constexpr wchar_t QZColorantDispString[] = L"*QZColorantDispString";
inline constexpr wchar_t QZColorantHelpKey[] = L"*QZColorantHelpKey";  // names the help texts; never shown
inline constexpr wchar_t QZColorantQual[] = L"*QZColorantQual";

// Variable data.
inline constexpr wchar_t QZCreateMaster[] = L"*QZCreateMaster";  // stores the job as a master
inline constexpr wchar_t QZEnhancedTJ[] = L"*QZEnhancedTJ";      // maps variable pages onto master pages
inline constexpr wchar_t QZEnTJMasterPageMap[] = L"*QZEnTJMasterPageMap";
inline constexpr wchar_t QZEnTJTotalPagesInRecord[] = L"*QZEnTJTotalPagesInRecord";
inline constexpr wchar_t QZEnTJVariablePageMap[] = L"*QZEnTJVariablePageMap";
inline constexpr wchar_t QZEnTJVarPagesPerRecord[] = L"*QZEnTJVarPagesPerRecord";
inline constexpr wchar_t QZSplitToRec[] = L"*QZSplitToRec";
inline constexpr wchar_t QZSplitToRecNum[] = L"*QZSplitToRecNum";  // pages of one record
inline constexpr wchar_t QZUseMaster[] = L"*QZUseMaster";          // variable-data master of the job

// Watermarks.
/// Text by which a preset finds its watermark.
inline constexpr wchar_t QZ_INTERNAL_WATERMARK_STRING[] = L"*QZ_INTERNAL_WATERMARK_STRING";
inline constexpr wchar_t QZ_WATERMARK[] = L"*QZ_WATERMARK";  // "0": none, then the number
inline constexpr wchar_t QZ_WATERMARK_FIRSTPAGEONLY[] = L"*QZ_WATERMARK_FIRSTPAGEONLY";
inline constexpr wchar_t QZ_WATERMARK_TRANSPARENT[] = L"*QZ_WATERMARK_TRANSPARENT";

// Workflow.
inline constexpr wchar_t QZIP[] = L"*QZIP";  // address of the workflow server
inline constexpr wchar_t QZRelaypathJobId[] = L"*QZRelaypathJobId";
inline constexpr wchar_t QZRLJobAction[] = L"*QZRLJobAction";
inline constexpr wchar_t QZRLNewJobID[] = L"*QZRLNewJobID";
inline constexpr wchar_t QZUserName[] = L"*QZUserName";
inline constexpr wchar_t QZUserPassword[] = L"*QZUserPassword";
inline constexpr wchar_t QZWorkflowFolder[] = L"*QZWorkflowFolder";
inline constexpr wchar_t QZWorkflowName[] = L"*QZWorkflowName";

// Installable options.
inline constexpr wchar_t QZColorant1Opt[] = L"*QZColorant1Opt";
inline constexpr wchar_t QZEmbeddedPackageOpt[] = L"*QZEmbeddedPackageOpt";
inline constexpr wchar_t QZFinisherOpt[] = L"*QZFinisherOpt";
inline constexpr wchar_t QZFoldOpt[] = L"*QZFoldOpt";
/// Feature sets of the server.
inline constexpr wchar_t QZGAEmbeddedFeatureOpt[] = L"*QZGAEmbeddedFeatureOpt";
inline constexpr wchar_t QZGAFeaturesOpt[] = L"*QZGAFeaturesOpt";
inline constexpr wchar_t QZTrappingOpt[] = L"*QZTrappingOpt";  // trapping package

// Entries of mixed media.
inline constexpr wchar_t FinishSet[] = L"*FinishSet";  // a part with its own finishing
inline constexpr wchar_t ImposeMMBkCover[] = L"*ImposeMMBkCover";
inline constexpr wchar_t ImposeMMCover[] = L"*ImposeMMCover";
inline constexpr wchar_t ImposeMMFrCover[] = L"*ImposeMMFrCover";
inline constexpr wchar_t JobTotalCuts[] = L"*JobTotalCuts";  // tabs in one set of a PDF tab
inline constexpr wchar_t KeepsSize[] = L"*KeepsSize";        // ordered with a size of its own; never saved
inline constexpr wchar_t Padding[] = L"*Padding";            // the blank sheet behind a pad
inline constexpr wchar_t PageRange[] = L"*PageRange";        // sheets of an entry
inline constexpr wchar_t QZSubsetBindingForVideoRotation[] = L"*QZSubsetBindingForVideoRotation";
inline constexpr wchar_t TotalCuts[] = L"*TotalCuts";  // tabs in one set
inline constexpr wchar_t Type[] = L"*Type";            // marks a PDF tab

// Text on tabs.
inline constexpr wchar_t Align[] = L"*Align";
inline constexpr wchar_t Color[] = L"*Color";
inline constexpr wchar_t Coord[] = L"*Coord";    // "x:y", whole points
inline constexpr wchar_t CSpace[] = L"*CSpace";  // color space
inline constexpr wchar_t Font[] = L"*Font";
inline constexpr wchar_t Fontsize[] = L"*Fontsize";
inline constexpr wchar_t FontStyle[] = L"*FontStyle";
inline constexpr wchar_t Rotation[] = L"*Rotation";
inline constexpr wchar_t TabNum[] = L"*TabNum";
inline constexpr wchar_t Text[] = L"*Text";

// Limits of the finisher, inside QZFinishConstraints.
inline constexpr wchar_t FeedDir[] = L"*FeedDir";  // SEF or LEF
inline constexpr wchar_t MaxPaperHeight[] = L"*MaxPaperHeight";
inline constexpr wchar_t MaxPaperWidth[] = L"*MaxPaperWidth";
inline constexpr wchar_t MaxSheets[] = L"*MaxSheets";
inline constexpr wchar_t MinPaperHeight[] = L"*MinPaperHeight";
inline constexpr wchar_t MinPaperWidth[] = L"*MinPaperWidth";
inline constexpr wchar_t MinSheets[] = L"*MinSheets";

// Companions of settings, without a control.
inline constexpr wchar_t NotIMplementedYet[] = L"*NotIMplementedYet";  // placeholder of the color settings
inline constexpr wchar_t QZEngAuthPwdEncrypted[] = L"*QZEngAuthPwdEncrypted";  // passwords are enciphered
inline constexpr wchar_t QZImpBinding[] = L"*QZImpBinding";                    // binding of an imposed job
/// File of a virtual printer's template.
inline constexpr wchar_t QZImpTemplateFile[] = L"*QZImpTemplateFile";
inline constexpr wchar_t QZMakeReadyState[] = L"*QZMakeReadyState";
inline constexpr wchar_t QZTemplatePath[] = L"*QZTemplatePath";  // file of the imposition template
inline constexpr wchar_t SelectImposeTemplate[] = L"*SelectImposeTemplate";
inline constexpr wchar_t USEMIXEDMEDIA[] = L"*USEMIXEDMEDIA";  // the medium defines the output profile

// Beginnings of numbered keywords.
inline constexpr wchar_t QZColorant[] = L"*QZColorant";              // then the number of the station
inline constexpr wchar_t QZEnvelopeInsert[] = L"*QZEnvelopeInsert";  // then the number of the insert
inline constexpr wchar_t QZImp[] = L"*QZImp";                        // imposition

// Special options of the description.
inline constexpr wchar_t BookletMaker2[] = L"*BookletMaker2";
inline constexpr wchar_t BookletMaker3[] = L"*BookletMaker3";
inline constexpr wchar_t Brannoc[] = L"*Brannoc";  // one special line of servers
/// Variable-data masters on the server.
inline constexpr wchar_t NumberOfTesselMasters[] = L"*NumberOfTesselMasters";
inline constexpr wchar_t PadCoverMedia[] = L"*PadCoverMedia";  // the paper of a pad cover can be chosen
inline constexpr wchar_t QZAddLetterHeadMediaType[] = L"*QZAddLetterHeadMediaType";
// Papers that the perfect binder takes, in points; a width runs along the spine.
inline constexpr wchar_t QZBookBodyPaperWidthMin[] = L"*QZBookBodyPaperWidthMin";
inline constexpr wchar_t QZBookBodyPaperWidthMax[] = L"*QZBookBodyPaperWidthMax";
inline constexpr wchar_t QZBookBodyPaperHeightMin[] = L"*QZBookBodyPaperHeightMin";
inline constexpr wchar_t QZBookBodyPaperHeightMax[] = L"*QZBookBodyPaperHeightMax";
inline constexpr wchar_t QZBookCoverPaperWidthMin[] = L"*QZBookCoverPaperWidthMin";
inline constexpr wchar_t QZBookCoverPaperWidthMax[] = L"*QZBookCoverPaperWidthMax";
inline constexpr wchar_t QZBookCoverPaperHeightMin[] = L"*QZBookCoverPaperHeightMin";
inline constexpr wchar_t QZBookCoverPaperHeightMax[] = L"*QZBookCoverPaperHeightMax";
inline constexpr wchar_t QZBookEqualHeadFoot[] = L"*QZBookEqualHeadFoot";
/// Conditions of booklet constraints.
inline constexpr wchar_t QZBookExtraConditions[] = L"*QZBookExtraConditions";
/// When the cover must be as wide as the body.
inline constexpr wchar_t QZBookForceEqualWidth[] = L"*QZBookForceEqualWidth";
/// Width to height of the body paper.
inline constexpr wchar_t QZBookHWRatioMax[] = L"*QZBookHWRatioMax";
inline constexpr wchar_t QZBookHWRatioMin[] = L"*QZBookHWRatioMin";
inline constexpr wchar_t QZBookletMaker3[] = L"*QZBookletMaker3";
inline constexpr wchar_t QZBookNoTrimLargerCover[] = L"*QZBookNoTrimLargerCover";
/// The edge with which the binder takes its papers.
inline constexpr wchar_t QZBookOrientCoverSupport[] = L"*QZBookOrientCoverSupport";
inline constexpr wchar_t QZBookOrientSupport[] = L"*QZBookOrientSupport";
inline constexpr wchar_t QZBookPBCoverPos[] = L"*QZBookPBCoverPos";  // the binder takes the body first
inline constexpr wchar_t QZBookPBEngineSpineWidth[] = L"*QZBookPBEngineSpineWidth";
inline constexpr wchar_t QZBookPBMM[] = L"*QZBookPBMM";      // mixed media inside booklets
inline constexpr wchar_t QZBookPBType[] = L"*QZBookPBType";  // what the binder trims
inline constexpr wchar_t QZBookPBVer[] = L"*QZBookPBVer";    // version of the booklet maker
/// The cover of a saddle booklet may differ in size.
inline constexpr wchar_t QZBookSaddleCoverDynamic[] = L"*QZBookSaddleCoverDynamic";
inline constexpr wchar_t QZCDI_MaxN[] = L"*QZCDI_MaxN";        // number of colorant stations
inline constexpr wchar_t QZCDI_Version[] = L"*QZCDI_Version";  // version of the clear and special inks
inline constexpr wchar_t QZCodeBase[] = L"*QZCodeBase";        // code generation of the server
inline constexpr wchar_t QZConstraintTextRGB[] = L"*QZConstraintTextRGB";
inline constexpr wchar_t QZConsumableTypeName[] = L"*QZConsumableTypeName";
inline constexpr wchar_t QZDisableMediaKeysWhenPCSelected[] = L"*QZDisableMediaKeysWhenPCSelected";
inline constexpr wchar_t QZDisplayDeviceStatus[] = L"*QZDisplayDeviceStatus";
/// Names of special toners stay those of the description.
inline constexpr wchar_t QZDispUIStrForSpecTonerFromPPDKey[] = L"*QZDispUIStrForSpecTonerFromPPDKey";
inline constexpr wchar_t QZFinishConstraints[] = L"*QZFinishConstraints";  // limits of finishing subsets
inline constexpr wchar_t QZHandleNupInDriver[] = L"*QZHandleNupInDriver";  // the driver does the N-up
inline constexpr wchar_t QZHeadFootFinishSizeMin[] = L"*QZHeadFootFinishSizeMin";
inline constexpr wchar_t QZHeadFootMaxTrimAdjustment[] = L"*QZHeadFootMaxTrimAdjustment";
inline constexpr wchar_t QZHeadFootTrimMaxPaperSizeHeight[] = L"*QZHeadFootTrimMaxPaperSizeHeight";
inline constexpr wchar_t QZHeadFootTrimMaxPaperSizeWidth[] = L"*QZHeadFootTrimMaxPaperSizeWidth";
inline constexpr wchar_t QZHeadFootTrimMinPaperSizeHeight[] = L"*QZHeadFootTrimMinPaperSizeHeight";
inline constexpr wchar_t QZIsBasicXPSDrvr[] = L"*QZIsBasicXPSDrvr";  // no watermarks, no customizing
/// Job settings flagged for it are enciphered.
inline constexpr wchar_t QZOEMUseJPEncrypt[] = L"*QZOEMUseJPEncrypt";
inline constexpr wchar_t QZPigmatchAvailable[] = L"*QZPigmatchAvailable";
inline constexpr wchar_t QZShowDocumentSizeUI[] = L"*QZShowDocumentSizeUI";
inline constexpr wchar_t QZShowMultiPunchDescription[] = L"*QZShowMultiPunchDescription";
inline constexpr wchar_t QZShowStandardPackageControls[] = L"*QZShowStandardPackageControls";
inline constexpr wchar_t QZSpecialtyColorLicense[] = L"*QZSpecialtyColorLicense";
inline constexpr wchar_t QZTabMaxCut[] = L"*QZTabMaxCut";  // tabs in one set
inline constexpr wchar_t QZTabMaxNum[] = L"*QZTabMaxNum";  // tabs in one job
/// Cipher of job settings; its presence means that the printer identifies users.
inline constexpr wchar_t UseSpecialAlgorithm[] = L"*UseSpecialAlgorithm";

// Groups: the tabs of the window.
inline constexpr wchar_t FPBasic[] = L"FPBasic";
inline constexpr wchar_t FPJobInfo[] = L"FPJobInfo";
inline constexpr wchar_t FPMedia[] = L"FPMedia";
inline constexpr wchar_t FPLayout[] = L"FPLayout";
inline constexpr wchar_t FPColor[] = L"FPColor";
inline constexpr wchar_t FPImage[] = L"FPImage";
inline constexpr wchar_t FPFinishing[] = L"FPFinishing";
inline constexpr wchar_t FPVDP[] = L"FPVDP";
inline constexpr wchar_t FPStamping[] = L"FPStamping";
inline constexpr wchar_t FPSummary[] = L"FPSummary";
inline constexpr wchar_t FPWorkflow[] = L"FPWorkflow";
inline constexpr wchar_t FPGorvel[] = L"FPGorvel";
inline constexpr wchar_t FPPrinterStatus[] = L"FPPrinterStatus";
inline constexpr wchar_t FPAbout[] = L"FPAbout";
inline constexpr wchar_t FPColorant[] = L"FPColorant";
inline constexpr wchar_t FPTools[] = L"FPTools";
inline constexpr wchar_t InstallableOptions[] = L"QZPPInstallableOptions";
inline constexpr wchar_t Common[] = L"common";  // controls without a group

// Sub-groups: the boxes inside a tab.
inline constexpr wchar_t FPMixedMedia[] = L"FPMixedMedia";
inline constexpr wchar_t FPGlossLevel[] = L"FPGlossLevel";
inline constexpr wchar_t FPUserAuthentication[] = L"FPUserAuthentication";
inline constexpr wchar_t FPPopupAccounting[] = L"FPPopupAccounting";
inline constexpr wchar_t FPImageShift[] = L"FPImageShift";
inline constexpr wchar_t FPBookletMaker[] = L"FPBookletMaker";
inline constexpr wchar_t FPStapler[] = L"FPStapler";
inline constexpr wchar_t FPPunch[] = L"FPPunch";
inline constexpr wchar_t FPFold[] = L"FPFold";
inline constexpr wchar_t FPCrease[] = L"FPCrease";
inline constexpr wchar_t FPSlit[] = L"FPSlit";
inline constexpr wchar_t FPTrim[] = L"FPTrim";
inline constexpr wchar_t FPFinisherProfile[] = L"FPFinisherProfile";
inline constexpr wchar_t FPPadPrinting[] = L"FPPadPrinting";
inline constexpr wchar_t FPOffsetJobs[] = L"FPOffsetJobs";
inline constexpr wchar_t FPSlipSheet[] = L"FPSlipSheet";
inline constexpr wchar_t FPCoverPage[] = L"FPCoverPage";
inline constexpr wchar_t FPMailMaking[] = L"FPMailMaking";
inline constexpr wchar_t FPColorMode[] = L"FPColorMode";
inline constexpr wchar_t FPColorInput[] = L"FPColorInput";
inline constexpr wchar_t FPColorSetting[] = L"FPColorSetting";
inline constexpr wchar_t FPColorGradation[] = L"FPColorGradation";
inline constexpr wchar_t FPEnhanceImage[] = L"FPEnhanceImage";
inline constexpr wchar_t FPClearCoat[] = L"FPClearCoat";
inline constexpr wchar_t FPClearDryInk[] = L"FPClearDryInk";
inline constexpr wchar_t FPSplitToRecord[] = L"FPSplitToRecord";
inline constexpr wchar_t FPWatermark[] = L"FPWatermark";
}  // namespace Key
