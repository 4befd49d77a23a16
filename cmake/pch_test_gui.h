// Precompiled for the tests of windows.
#include "pch_gui.h"
#include "pch_test.h"
