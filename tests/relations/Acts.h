// What a person does in a window, as data: thought up at random, done again, left out to see what remains. A
// list of acts is told as the rows that a test takes.
#pragma once

#include "tests/windows/Driver.h"

#include <optional>
#include <random>

struct Act {
    enum Kind { Choose, Check, Clear, Type, Press };

    Kind kind;
    /// Of the main window; none in a dialog.
    std::string page;
    /// A keyword, or what a button or the row of a list says; none for a field or list without either.
    std::string target;
    /// The entry or the text.
    std::string value = {};
    /// Among the fields of the target, the buttons with its name, or the columns of the row.
    int index = 0;
    /// In the dialog or pop-up that it opens, before its OK.
    std::vector<Act> inside = {};
};
using Acts = std::vector<Act>;

/// In the language of tests.
std::string Tell(const Acts& acts);

using Random = std::mt19937;

template <typename Item>
const Item& Pick(const std::vector<Item>& items, Random& random)
{
    return items[random() % items.size()];
}

/// One thing that a person could do now; none where nothing can be changed. A dialog that one of those `done`
/// has opened is not opened again.
std::optional<Act> ThinkOfAct(const ui_test::Driver& page, Random& random, const Acts& done);
std::optional<Act> ThinkOfActInDialog(const ui_test::Driver& dialog, Random& random);
/// The one that chooses what is there now, for after this one has chosen something else. None for what cannot
/// be chosen back.
std::optional<Act> ThinkOfWayBack(const ui_test::Driver& page, const Act& act);
/// False, with nothing done, where there is no such control or entry, or it is disabled. With `atOnce`, texts
/// are pasted rather than typed key by key.
bool DoAct(const ui_test::Driver& window, const Act& act, bool atOnce = false);
