#include "FollowedChoices.h"

#include "JobEntries.h"
#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/services/QZMultiJobInfo.h"

#include <algorithm>

using namespace rules;

namespace
{
/// Nobody goes back further.
constexpr size_t kMostChoices = 100;

const QZMMSetting* FindCover(const MMSettingData& entries, enumMMSettingType kind)
{
    const auto found = std::find_if(entries.m_entries.begin(), entries.m_entries.end(),
                                    [=](const QZMMSetting& entry) { return entry.m_kind == kind; });
    return found == entries.m_entries.end() ? nullptr : &*found;
}

/// What has become of them otherwise since stays. Those that had made way for a booklet's come back whole.
void TakeBackCovers(const FollowedChoice& over, MMSettingData& present)
{
    const bool wasBooklet = AnyOf(over.entries->m_entries, IsBookletCover);
    for (const QZMMSetting& former : over.formerEntries->m_entries) {
        if (!former.IsCover()) continue;
        QZMMSetting next = former;
        if (!wasBooklet || IsBookletCover(former)) {
            const QZMMSetting* cover = FindCover(present, former.m_kind);
            const QZMMSetting* followed = FindCover(*over.entries, former.m_kind);
            if (!cover || !followed) continue;
            next = *cover;
            for (const KeyValue& property : former.m_properties)
                if (cover->GetProperty(property.key) == followed->GetProperty(property.key))
                    next.SetProperty(property);
        }
        (former.m_kind == MM_FRONT_COVER ? present.m_frontCoverProperties : present.m_backCoverProperties) =
            next.m_properties;
        present.UpdateCoverSetting(former.m_kind, true);
    }
}
}  // namespace

FollowedChoices::FollowedChoices(const Values& values, OneJobAtATime& view, JobEntries& entries,
                                 const KeyValues& former, const String& choice)
    : m_values(values),
      m_view(view),
      m_entries(entries),
      m_choices(values.Model().GetMultiJobInfo()->GetFollowedChoices(values.job))
{
    const String customSize = values.Model().GetCustomPaperSizeOptionKey();
    for (const KeyValue& setting : former)
        if (choice.empty() || setting.key == choice)
            m_choice.former.push_back(setting);
        else
            Add(setting.value.StartsWith(customSize) ? KeyValue(setting.key, customSize) : setting, false);
}

FollowedChoices::~FollowedChoices()
{
    if (m_choice.former.empty() || (m_choice.consequences.empty() && !m_choice.formerEntries)) return;
    for (FollowedChoice::Consequence& consequence : m_choice.consequences)
        consequence.value = m_values[consequence.former.key];
    if (m_choice.formerEntries)
        m_choice.entries = std::make_shared<const MMSettingData>(*m_entries.Find(m_values.job));
    m_choices.push_back(std::make_shared<const FollowedChoice>(std::move(m_choice)));
    if (m_choices.size() > kMostChoices) m_choices.erase(m_choices.begin());
}

void FollowedChoices::Add(const KeyValue& former, bool ofEntries)
{
    m_choice.consequences.push_back({former, {}, ofEntries});
}

void FollowedChoices::AddEntries(const MMSettingData& former)
{
    if (!m_choice.formerEntries) m_choice.formerEntries = std::make_shared<const MMSettingData>(former);
}

String FollowedChoices::GetFormer(const String& key) const
{
    for (const KeyValue& chosen : m_choice.former)
        if (chosen.key == key) return chosen.value;
    for (const FollowedChoice::Consequence& consequence : m_choice.consequences)
        if (consequence.former.key == key) return consequence.former.value;
    return m_values.GetCompared(key);
}

MMSettingData::Booklet FollowedChoices::GetFormerBooklet() const
{
    const QZControlInfo& model = m_values.Model();
    const String paper = GetFormer(model.GetPaperSizeKey());
    String lengths;
    const bool isCustom = paper.StartsWith(model.GetCustomPaperSizeOptionKey(), &lengths);
    return {GetFormer(Key::QZRIPBooklet), isCustom ? lengths : paper, GetFormer(Key::QZPCMID)};
}

FollowedChoice& FollowedChoices::Edit(Choice& choice)
{
    const auto copy = std::make_shared<FollowedChoice>(*choice);
    choice = copy;
    return *copy;
}

void FollowedChoices::Release(const Strings& keys)
{
    const auto isReleased = [&](const auto& consequence) { return Has(keys, consequence.former.key); };
    for (Choice& choice : m_choices)
        if (AnyOf(choice->consequences, isReleased)) EraseIf(Edit(choice).consequences, isReleased);
}

// ---------------------------------------------------------------------- Choosing back

bool FollowedChoices::IsOver(const FollowedChoice& choice, const Strings& changed) const
{
    const auto isBack = [this](const KeyValue& former) {
        return m_values.GetCompared(former.key) == former.value;
    };
    return AnyOf(choice.former, [&](const KeyValue& former) { return Has(changed, former.key); }) &&
           std::all_of(choice.former.begin(), choice.former.end(), isBack);
}

Strings FollowedChoices::TakeBack(const Strings& changed, Strings& written)
{
    KeyValues settings;
    KeyValues ofEntries;
    {
        // On the way, a setting may stand against one whose turn has not come yet.
        const ChecksSuspended unchecked(m_values.Model());
        for (size_t first = 0; first < m_choices.size();) {
            if (!IsOver(*m_choices[first], changed)) {
                ++first;
                continue;
            }
            // The way back may have led over other values.
            const Strings keys = KeysOf(m_choices[first]->former);
            for (size_t last = m_choices.size(); last-- > first;) {
                const Choice over = m_choices[last];
                if (KeysOf(over->former) != keys) continue;
                m_choices.erase(m_choices.begin() + last);
                TakeBack(*over, last, settings, ofEntries);
            }
        }
    }
    KeepWhatIsInTheWay(settings);
    StrUtl::AppendKeys(KeysOf(settings), written, true);
    StrUtl::AppendKeys(KeysOf(ofEntries), written, true);
    return KeysOf(settings);
}

/// `later`: the first choice after that. The lists get what has gone.
void FollowedChoices::TakeBack(const FollowedChoice& over, size_t later, KeyValues& settings,
                               KeyValues& ofEntries)
{
    const bool hasEntries = over.entries && TakeBackEntries(over);
    for (const FollowedChoice::Consequence& consequence : over.consequences) {
        const KeyValue followed(consequence.former.key, consequence.value);
        const auto isFormer = [&](const auto& other) { return other.former == followed; };
        const auto next = std::find_if(m_choices.begin() + later, m_choices.end(), [&](const Choice& choice) {
            return AnyOf(choice->consequences, isFormer);
        });
        // A later choice has changed it again, and brings this back.
        if (next != m_choices.end()) {
            std::vector<FollowedChoice::Consequence>& others = Edit(*next).consequences;
            std::find_if(others.begin(), others.end(), isFormer)->former = consequence.former;
            continue;
        }
        // Choosing back may have changed it too, only because it stood there.
        const KeyValue present(followed.key, m_values[followed.key]);
        const bool isReplaced = AnyOf(m_choice.consequences, isFormer);
        if ((present != followed && !isReplaced) || (consequence.ofEntries && !hasEntries)) continue;
        m_view.Write(consequence.former);
        StrUtl::AppendSets({present}, consequence.ofEntries ? ofEntries : settings, true);
    }
}

/// False when they have changed since, and only a part comes back.
bool FollowedChoices::TakeBackEntries(const FollowedChoice& over)
{
    MMSettingData entries = *m_entries.Find(m_values.job);
    const bool isSame =
        entries.IsSame(*over.entries) && entries.m_booklet.type == over.entries->m_booklet.type;
    if (isSame)
        entries = *over.formerEntries;
    else
        TakeBackCovers(over, entries);
    m_entries.Set(m_values.job, entries);
    return isSame;
}

/// `settings` are those that have gone.
void FollowedChoices::KeepWhatIsInTheWay(KeyValues& settings)
{
    const auto isBlocked = [this](const KeyValue& setting) {
        bool blocked = false;
        m_values.Model().IsControlOptionConstrained({setting.key, m_values[setting.key]}, blocked);
        return blocked;
    };
    for (auto found = settings.begin();
         (found = std::find_if(settings.begin(), settings.end(), isBlocked)) != settings.end();) {
        const ChecksSuspended unchecked(m_values.Model());
        m_view.Write(*found);
        settings.erase(found);
    }
}
