/*
 * Connects ATK's value interface to the Answers of a number field: reads go through GetNumber, and
 * a new value is passed to Enter. Without Answers, reads give a default Number and writes do
 * nothing.
 */
#include "Numbers.h"

#include "Answers.h"

namespace accessibility
{
namespace
{
Number GetNumber(AtkValue* object)
{
    const Answers* answers = Answers::Of(ATK_OBJECT(object));
    return answers ? answers->GetNumber() : Number();
}
}  // namespace

void InitNumber(void* data, void*)
{
    AtkValueIface& value = *static_cast<AtkValueIface*>(data);
    value.get_value_and_text = [](AtkValue* object, double* number, char** text) {
        *number = GetNumber(object).value;
        // The text is optional for the caller; null says there is none.
        if (text) *text = nullptr;
    };
    value.get_range = [](AtkValue* object) {
        const Number number = GetNumber(object);
        return atk_range_new(number.least, number.greatest, nullptr);
    };
    value.set_value = [](AtkValue* object, double number) {
        if (Answers* answers = Answers::Of(ATK_OBJECT(object))) answers->Enter(number);
    };
}
}  // namespace accessibility
