/*
 * Keeps the log of a job's choices and, for each setting, the number of the choice that decides
 * it. Each choice remembers in `replaced` whom it displaced, which forms a chain back through
 * time: `TakeLast` undoes one link, and `Decides` follows it.
 */
#include "FollowedChoice.h"

#include <utility>

namespace
{
/// Nobody goes back further.
constexpr size_t kMostChoices = 100;
}  // namespace

KeyValues FollowedChoice::GetUsersPart() const
{
    KeyValues settings = chosen;
    settings.insert(settings.end(), agreed.begin(), agreed.end());
    return settings;
}

void ChoiceLog::Append(FollowedChoice choice)
{
    if (choice.number == 0) choice.number = choices.empty() ? 1 : choices.back()->number + 1;
    // If a key comes twice, `emplace` keeps the first number, so `replaced` never names the choice
    // itself.
    for (const KeyValue& setting : choice.GetUsersPart())
        choice.replaced.emplace(setting.key, std::exchange(deciding[setting.key], choice.number));
    choices.push_back(std::make_shared<const FollowedChoice>(std::move(choice)));
    if (choices.size() > kMostChoices) choices.erase(choices.begin());
}

std::shared_ptr<const FollowedChoice> ChoiceLog::TakeLast()
{
    const std::shared_ptr<const FollowedChoice> last = choices.back();
    choices.pop_back();
    for (const auto& [key, replaced] : last->replaced)
        if (int& present = deciding[key]; present == last->number) present = replaced;
    return last;
}

const FollowedChoice* ChoiceLog::Find(int number) const
{
    const int first = choices.empty() ? 1 : choices.front()->number;
    // Numbers run without gaps: if the oldest is 5, number 7 is at index 2.
    return number < first ? nullptr : choices[number - first].get();
}

bool ChoiceLog::Decides(const FollowedChoice& choice, const String& key) const
{
    int number = GetDeciding(key);
    // If 2, 5 and 7 set the key, asking for 5 goes from 7 to 5: true.
    while (number > choice.number)
        number = Find(number)->replaced.at(key);
    return number == choice.number;
}

int ChoiceLog::GetDeciding(const String& key) const
{
    const auto found = deciding.find(key);
    return found == deciding.end() ? 0 : found->second;
}
