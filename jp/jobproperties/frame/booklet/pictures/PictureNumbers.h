// Which of the shared pictures shows a booklet or a sheet. No window is involved.
#pragma once

#include "jp/jobproperties/JPCC/QZClasses/services/BookletType.h"

/// For SharedBitmaps::GetBM4Bitmap. The cover counts for a saddle booklet: the other kinds have one or not.
int GetTypePicture(const BookletType& type, bool cover);

struct GangUpForm {
    /// The second way: the same page twice on a sheet, in place of two halves of the document.
    bool repeat = false;
    /// The option of the setting for two-sided printing.
    String duplex;
    bool landscape = false;
};

/// For SharedBitmaps::GetBookletBitmap.
int GetGangUpPicture(const GangUpForm& form);
