// From the short settings of a ticket to those that a job needs: sizes, catalog media, a booklet's cover.
// All keys are without "*".
#pragma once

#include "jp/core/String.h"

class JPUISession;

/// False when the printer cannot take one of them.
bool AreTicketSettingsPossible(JPUISession& printer, KeyValues settings);

/// Takes the paper and the entries out of a virtual printer's settings when the ticket orders others for
/// `job`. Each has several keys, and those that the ticket leaves out would win over the ones that it gives.
void DropReplacedSettings(JPUISession& printer, const KeyValues& ordered, KeyValues job, KeyValues& printers);

/// A booklet's cover for which the ticket names no paper gets that of the pages, and nothing of a former one.
void CompleteCover(const JPUISession& printer, KeyValues& settings);

/// Sets them in `job`; `printer` answers what the printer has. False when they name a medium that its catalog
/// lacks, or a trim that cannot be worked out.
bool AddTicketSettings(JPUISession& printer, KeyValues settings, KeyValues& job);

/// What the imposition plug-in must know of the sheet.
KeyValues GetSheetSettings(KeyValues settings);
