// Two options that stand for the same thing, such as a page size and the size name of a medium, share their
// constraints: what blocks the one blocks the other, and is blocked by it in turn.
#pragma once

class QZOption;

void CopyConstraints(const QZOption& from, QZOption& to);

/// Takes back one copy.
void RemoveCopiedConstraints(const QZOption& from, QZOption& to);
