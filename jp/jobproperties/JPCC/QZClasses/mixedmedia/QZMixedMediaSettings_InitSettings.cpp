/*
 * Builds the entries that a mixed-media job starts with, and the property list that each kind of
 * entry begins with. A list is made in two steps: the kind selects a set of keywords, then each
 * keyword gets a value from the printer model. The keyword sets are members of the class, so they
 * must be filled before a list is asked for. Tab inserts are the exception, since their properties
 * describe text and come from a fixed list. What the owner offers decides which kinds are created
 * at all.
 */
#include "QZMixedMediaInfo.h"
#include "QZMixedMediaSettings.h"
#include "jp/core/StrFmt.h"
#include "jp/core/StrUtl.h"
#include "jp/jobproperties/JPCC/QZClasses/Keywords.h"
#include "jp/jobproperties/JPCC/QZClasses/QZControlInfo.h"
#include "jp/jobproperties/JPCC/QZClasses/Values.h"

void QZMixedMediaSettings::AddControls(Strings& keys, const String& flag) const
{
    Strings flagged;
    GetModel()->GetControlsWithPPDFlag(flagged, flag);
    StrUtl::AppendKeys(flagged, keys, true);
}

void QZMixedMediaSettings::AddTabPageControls()
{
    // The keys are taken from the same list that supplies the initial values, so a property added
    // to GetTabPageInitSettings turns up in m_tabPageKeys too. The values themselves are not
    // needed here.
    KeyValues text;
    GetTabPageInitSettings(text);
    StrUtl::GetStringArray(text, m_tabPageKeys, false);
}

void QZMixedMediaSettings::AddPaperCatalog()
{
    const QZControlInfo* model = GetModel();
    // One failed condition leaves all four key lists as they are: no catalog, a hidden control, or
    // a NoMixedMedia attribute with any value.
    if (!model->GetPaperCatalog() || model->IsControlHidden(Key::QZPCMID) ||
        !model->GetScopedAttrValueString(L"QZPaperCatalog", L"NoMixedMedia").empty())
        return;
    // The finishing keys and the tab page keys do not get the catalog key here.
    for (Strings* keys : {&m_coverKeys, &m_pageRangeKeys, &m_blankInsertKeys, &m_tabKeys})
        StrUtl::AppendKeys({Key::QZPCMID}, *keys, true);
}

void QZMixedMediaSettings::CreateInitSettings()
{
    // Each kind is appended at once, so the order of the calls below is the order of the entries
    // in m_initialEntries.
    const auto create = [this](std::initializer_list<enumMMSettingType> kinds) {
        for (const enumMMSettingType kind : kinds)
            CreateInitSetting(kind);
    };
    if (m_owner->m_coverPages) create({MM_FRONT_COVER, MM_BACK_COVER});
    create({MM_PAGE_RANGE, MM_BLANK_INSERT});
    if (m_owner->m_tabs) create({MM_TAB, MM_TAB_INSERT});

    const bool tabShift = GetModel()->FindQZControlFromKeyword(Key::QZMMTabShift) != nullptr;
    const bool engineTabShift = GetModel()->FindQZControlFromKeyword(Key::QZEngTabShift) != nullptr;
    if (tabShift || engineTabShift) create({MM_TAB_PAGE_RANGE});
    // back() is the tab page range of the line above, because tabShift alone is enough to create
    // it. An entry created between the two lines would receive the property instead.
    if (tabShift && engineTabShift) m_initialEntries->back().SetProperty({Key::QZEngTabShift, kTrue});

    create({MM_IMPOSED, MM_IMPOSED_COVER});
    if (m_owner->m_finishingSubsetsOffered) create({MM_FINISHING_SUBSET});
}

void QZMixedMediaSettings::CreateInitSetting(enumMMSettingType kind)
{
    KeyValues properties;
    GetInitSettings(kind, properties);
    m_initialEntries->emplace_back(kind, properties, String(), false, 1);
}

void QZMixedMediaSettings::GetInitSettings(enumMMSettingType kind, KeyValues& out) const
{
    // Text properties have no control behind them, so they must not go through the keyword loop
    // below.
    if (kind == MM_TAB_INSERT) return GetTabPageInitSettings(out);

    const String sizeKey = m_owner->GetPaperSizeKey();
    for (const String& keyword : GetProperties(kind)) {
        out.push_back(GetInitSetting(keyword));
        // The custom size key follows its paper size key directly and starts as kFalse, which
        // means that no custom size is set yet.
        if (keyword == sizeKey) out.emplace_back(m_owner->GetCustomPaperSizeKey(), kFalse);
    }
    // GetInitSetting gives "*" to a control that is not internal. For the duplex of a tab this is
    // replaced by kFalse, while any other value, such as the PPD default of an internal control,
    // is kept.
    if (kind == MM_TAB && StrUtl::GetValue(out, Key::QZDuplex) == L"*")
        StrUtl::SetValue(out, {Key::QZDuplex, kFalse});
    // Both go in front of the flagged or borrowed cover keys, ImposeMMCover first. GetProperties
    // takes QZMMCover out of the cover keys it borrows, so that this line does not give the list a
    // second one.
    if (kind == MM_IMPOSED_COVER)
        out.insert(out.begin(), {{Key::ImposeMMCover, kTrue}, {Key::QZMMCover, L"PrintBoth"}});
}

void QZMixedMediaSettings::GetTabPageInitSettings(KeyValues& out) const
{
    const String& font = GetModel()->m_strDefaultFont;
    // A new tab is numbered after the tab inserts already there: with two of them in m_current it
    // gets TabNum 3. The number is not wrapped at the cuts of a set, as ComputeTabPosition does
    // that. Coord stays empty until a position has been calculated.
    const KeyValues text = {{Key::TabNum, StrFmt::GetTxt(m_current.GetTypeSettingCount(MM_TAB_INSERT) + 1)},
                            {Key::Text, L""},
                            {Key::Font, font.empty() ? String(L"Helvetica") : font},
                            {Key::Fontsize, L"12"},
                            {Key::Color, L"0.00:0.00:0.00"},
                            {Key::CSpace, L"RGB"},
                            {Key::Rotation, L"270"},
                            {Key::Align, L"center"},
                            {Key::Coord, L""}};
    StrUtl::AppendSets(text, out, false);
}

KeyValue QZMixedMediaSettings::GetInitSetting(const String& keyword) const
{
    // This test comes first, so the catalog key gets "-1" whether or not its control is internal.
    if (keyword == Key::QZPCMID) return {keyword, L"-1"};
    if (!GetModel()->IsControlInternal(keyword)) return {keyword, L"*"};
    String value;
    // An internal control starts with its PPD default, which has to be converted because the
    // entries hold values in the form of the window.
    GetModel()->GetControlPPDDefault(keyword, value);
    GetModel()->ConvertSettingToUI(keyword, value);
    return {keyword, value};
}

Strings QZMixedMediaSettings::GetProperties(enumMMSettingType kind) const
{
    Strings keys;
    switch (kind) {
        case MM_PAGE_RANGE:
        case MM_TAB_PAGE_RANGE:
            return m_pageRangeKeys;
        case MM_BLANK_INSERT:
            return m_blankInsertKeys;
        case MM_TAB:
            return m_tabKeys;
        case MM_TAB_INSERT:
            return m_tabPageKeys;
        case MM_PDF_TAB:
            keys = m_tabKeys;
            StrUtl::AppendKeys(m_pageRangeKeys, keys, true);
            // Deleted after the two lists are joined, so that it goes whichever of them brought
            // it.
            StrUtl::DeleteKey(keys, Key::QZFold);
            return keys;
        case MM_IMPOSED:
            AddControls(keys, L"ImposeMixedMedia");
            return keys;
        case MM_IMPOSED_COVER: {
            AddControls(keys, L"ImposeMMCover");
            // A list with nothing but the catalog key counts as empty. With {QZPCMID} and a
            // booklet maker below kBookletMaker3 that one key is returned; from kBookletMaker3 on,
            // the keys of an ordinary cover take its place.
            const bool none = keys.empty() || (keys.size() == 1 && keys.front() == Key::QZPCMID);
            if (!none || GetModel()->m_iBMVersion < kBookletMaker3) return keys;
            keys = m_coverKeys;
            StrUtl::DeleteKey(keys, Key::QZMMCover);
            return keys;
        }
        case MM_FINISHING_SUBSET:
            return m_finishingKeys;
        // Front and back covers end here, as does any kind without a case of its own.
        default:
            return m_coverKeys;
    }
}

int QZMixedMediaSettings::GetCurrentInitSettings(enumMMSettingType kind, KeyValues& properties) const
{
    return m_current.GetInitSetting(kind, properties);
}

int QZMixedMediaSettings::SetCurrentInitSettings(enumMMSettingType kind, const KeyValues& properties)
{
    return m_current.SetInitSetting(kind, properties);
}
