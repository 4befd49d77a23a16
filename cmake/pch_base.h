// Precompiled for everything below the window layer.
#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include <wx/string.h>
#include <wx/strconv.h>
