// The dialogs behind "Edit..." and "Define Cover...": the paper of a book's body or cover with its medium,
// tray and the rest. True when the user has confirmed; the jobs have the new paper then, and the windows show
// it. A dialog around `page` takes it back when it is cancelled.
#pragma once

class JPUIContainer;

bool EditBodyPaper(JPUIContainer& page);
bool EditCoverPaper(JPUIContainer& page);
