#include "QZMMFinishing.h"

#include "jp/core/Lists.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZControl.h"

#include <algorithm>
#include <cstdlib>

namespace
{
/// Marks the controls that may vary within a job.
constexpr wchar_t kVaries[] = L"MMFinish";

constexpr const wchar_t* kStaplesAndPunches[] = {Key::QZStapler, Key::QZPunch, Key::QZPunchEdge,
                                                 Key::QZPunchHoleType, Key::QZPunchHoleNumbers};

struct Sheet {
    long width = 0;
    long height = 0;

    /// Also when one is turned.
    bool IsLike(const Sheet& other) const
    {
        const auto near = [](long a, long b) { return std::labs(a - b) <= kSheetTolerance; };
        return (near(width, other.width) && near(height, other.height)) ||
               (near(width, other.height) && near(height, other.width));
    }
};

bool Measure(const QZControlInfo& model, const String& size, Sheet& sheet)
{
    return model.GetPaperSizeDimension(size, sheet.width, sheet.height, kPoint) == kOk;
}
}  // namespace

bool QZMMFinishing::Init(QZControlInfo* model)
{
    if (!model) return false;
    m_model = model;
    for (const wchar_t* name : {Key::FPStapler, Key::FPPunch, Key::FPFold}) {
        Strings keywords;
        model->GetSubGroupControls(Key::FPFinishing, name, keywords);
        for (const String& keyword : keywords)
            if (model->ControlHasFlag(keyword, kVaries)) AddKeyToSubGroup(name, keyword);
    }
    if (m_subGroupKeys.empty()) return false;

    m_halfZFoldValues = GetHalfZFoldLargeSizeValue();
    InitZFoldPairs();
    InitFinishConstraints();
    return true;
}

Strings QZMMFinishing::GetKeys() const
{
    Strings keys;
    for (const auto& [name, ofSubGroup] : m_subGroupKeys)
        keys.insert(keys.end(), ofSubGroup.begin(), ofSubGroup.end());
    return keys;
}

bool QZMMFinishing::GetSubGroups(KeyValues& out) const
{
    for (const auto& [name, keys] : m_subGroupKeys) {
        String title;
        m_model->GetSubGroupName(Key::FPFinishing, name, title);
        out.emplace_back(name, title);
    }
    return true;
}

bool QZMMFinishing::GetKeysInSubGroup(const String& name, KeyValues& out) const
{
    const auto subGroup = m_subGroupKeys.find(name);
    if (subGroup == m_subGroupKeys.end()) return true;
    for (const String& key : subGroup->second)
        out.emplace_back(key, m_model->FindQZControlFromKeyword(key)->m_name);
    return true;
}

bool QZMMFinishing::GetFinishType(const String& key, const String& value, FinishType* type) const
{
    if (!type) return false;
    const bool isStapleOrPunch = std::any_of(std::begin(kStaplesAndPunches), std::end(kStaplesAndPunches),
                                             [&](const wchar_t* keyword) { return key == keyword; });
    const bool isHalfZFold = key == Key::QZFold && m_halfZFoldValues.Index(value) != wxNOT_FOUND;
    *type = isStapleOrPunch ? FINISH_STAPLE_OR_PUNCH : isHalfZFold ? FINISH_HALF_Z_FOLD : FINISH_NONE;
    return true;
}

// ---------------------------------------------------------------------- Half Z-folds

wxArrayString QZMMFinishing::GetHalfZFoldLargeSizeValue() const
{
    wxArrayString values;
    Strings folds;
    if (m_model) m_model->GetControlOptionKeys(Key::QZFold, folds);
    for (const wchar_t* fold : {L"HalfZFoldLargeMedia", L"HalfZFold"})
        if (values.empty() && Has(folds, fold)) values.push_back(fold);
    return values;
}

void QZMMFinishing::InitZFoldPairs()
{
    if (m_halfZFoldValues.empty()) return;
    const KeyValue fold(Key::QZFold, m_halfZFoldValues[0]);
    Strings sizes;
    m_model->GetControlOptionKeys(Key::PageSize, sizes);
    for (const String& size : sizes) {
        // A custom size has another partner with every change; it is measured when someone asks.
        Sheet sheet;
        if (m_model->IsCustomPageSizeOptionKey(size) ||
            m_model->GetPaperSizeDimensionWithFeed(size, sheet.width, sheet.height, kPoint) != kOk)
            continue;

        const bool isLarge = m_model->IsPaperShortEdgeFeed(size);
        String partner;
        if (m_model->GetPaperNameFromSize(isLarge ? sheet.width / 2 : sheet.width * 2, sheet.height,
                                          partner) != kOk ||
            (isLarge && m_model->IsPaperShortEdgeFeed(partner)))
            continue;

        const String& large = isLarge ? size : partner;
        bool blocked = false;
        m_model->IsControlOptionConstrainedByOption({Key::PageSize, large}, fold, blocked);
        if (!blocked) m_zFoldPairs.emplace_back(isLarge ? partner : size, large);
    }
}

bool QZMMFinishing::GetZFoldPPDSheetSizeInfo(const String& size, String& partner, bool* isDocumentSize) const
{
    const auto answer = [&](const KeyValue* pair, bool isDocument) {
        partner = !pair ? String() : isDocument ? pair->value : pair->key;
        if (isDocumentSize) *isDocumentSize = isDocument;
        return pair != nullptr;
    };
    const int document = StrUtl::FindKey(m_zFoldPairs, size, false);
    if (document >= 0) return answer(&m_zFoldPairs[document], true);
    const int large = StrUtl::FindKey(m_zFoldPairs, size, true);
    if (large >= 0) return answer(&m_zFoldPairs[large], false);

    Sheet wanted;
    if (!m_model || !Measure(*m_model, size, wanted)) return answer(nullptr, false);
    const auto isWanted = [&](const String& other) {
        Sheet sheet;
        return Measure(*m_model, other, sheet) && sheet.IsLike(wanted);
    };
    for (const KeyValue& pair : m_zFoldPairs) {
        if (isWanted(pair.key)) return answer(&pair, true);
        if (isWanted(pair.value)) return answer(&pair, false);
    }
    return answer(nullptr, false);
}
