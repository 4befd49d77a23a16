// From what a host's documents say to the records of the layers below.
#pragma once

#include "JPXMLInput.h"

#include <vyxjp/jptypes.h>
#include <vyxjp/sdm.h>

// Texts are cut to fit, at the end of a character.
SDMSettings MakeSDMSettings(const CJPXMLInputData& document);
JPUIInfo MakeUIInfo(const CJPXMLInputData& document);

/// For a sum of JPW_FLAG constants.
JPUIScope GetScopeFromFlags(long flags);
/// True where the jobs are those of the server; the other scopes take their one job from the document.
bool EditsServerJobs(JPUIScope scope);

/// Removes the templates that came with server presets; sub-folders stay.
void CleanCustomImposeTemplateFolder();
