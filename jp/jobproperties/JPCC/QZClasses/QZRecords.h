// Every record that a feature model owns, complete: for the sources that create and destroy them.
#pragma once

#include "BookletCoverRules.h"
#include "JPCustomizationXml.h"
#include "QZIconInfo.h"
#include "mixedmedia/QZMixedMediaInfo.h"
#include "records/COutProfileData.h"
#include "records/QZCoverPageInfo.h"
#include "records/QZCustomSizeInfo.h"
#include "records/QZEnTJMappingInfo.h"
#include "records/QZHuevantExpertInfo.h"
#include "records/QZJobTemplateInfo.h"
#include "records/QZPadBackCoverInfo.h"
#include "records/QZPaperCatalogBase.h"
#include "records/QZSPDMappingInfo.h"
#include "records/QZSizeCatalogInfo.h"
#include "records/QZSlipSheetInfo.h"
#include "records/QZTrayInfo.h"
#include "records/QZWatermarkInfo.h"

// Records to come.
#if __has_include("QZMultiJobInfo.h")
#include "QZMultiJobInfo.h"
#else
class QZMultiJobInfo
{
public:
    explicit QZMultiJobInfo(class QZControlInfo*) {}
};
#endif
