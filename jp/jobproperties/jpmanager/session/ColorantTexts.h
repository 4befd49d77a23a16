// How the modes of specialty colorants read, for printers whose description does not name them itself.
#pragma once

#include "jp/core/String.h"

class QZControlInfo;

/// (key, text in the session's language) for the version of the feature that the printer has.
KeyValues GetColorantTexts(const QZControlInfo& model);
