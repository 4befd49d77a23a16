// Attribute sets, and the virtual printers that are read from them.
#include "jp/serverdatamanager/framework/data/DataVirtualPrinter.h"
#include "tests/jp/core/PrintString.h"

#include <gmock/gmock.h>

using namespace vyx_ap_internal_framework;
using testing::ElementsAre;
using testing::Pair;

TEST(Attributes, ATreeSurvivesTheRoundTrip)
{
    // The native set is read into CHAttributes, changed by key and written back. SetAt replaces
    // the value of "outer" where it stands and keeps its nested set, while the new key goes to the
    // end, so the raw entries come out as none, outer, new.
    AttributeSet set;
    set.Add("none", std::nullopt, true);
    set.Add("outer", "", false, AttributeSet(KeyValues{KeyValue(L"inner", L"東京")}));
    CHAttributes read(set.Get());
    read.SetAt(L"outer", L"changed", true);
    read.SetAt(L"new", L"é", false);

    AttributeSet again = read.GetHAttributes();
    const auto raw = RawAttributes(again.Get());
    ASSERT_EQ(raw.size(), 3u);
    EXPECT_TRUE(raw[0].flag && !raw[0].value && !raw[0].nested);
    EXPECT_STREQ(raw[1].value, "changed");
    EXPECT_STREQ(RawAttributes(raw[1].nested).at(0).value, "東京");
    EXPECT_STREQ(raw[2].value, "é");
}

TEST(Attributes, ASetMayLackArraysAndKeys)
{
    char key[] = "key";
    char* keys[] = {nullptr, key};
    // Both sets claim two entries. The first has a null key at index 0 and no value array, so it
    // yields one pair, "key" with an empty value; the second has no arrays at all. The three calls
    // share pairs, so the empty and the null set must neither add to it nor clear it.
    const LumetraAttributes set{keys, nullptr, nullptr, nullptr, 2},
        empty{nullptr, nullptr, nullptr, nullptr, 2};
    KeyValues pairs;
    for (const LumetraAttributes* each : {&set, &empty, static_cast<const LumetraAttributes*>(nullptr)})
        CHAttributes(each).GetKeyValSet(pairs);
    EXPECT_EQ(pairs, KeyValues{KeyValue(L"key")});
}

TEST(VirtualPrinter, TakesAllSettingsOrTheLockedOnesWithTheirCustomSize)
{
    AttributeSet set(KeyValues{KeyValue(L"LP queue name", L"Print"), KeyValue(L"LP hidden", L"YES"),
                               KeyValue(L"AllowCustom", L"YES"), KeyValue(L"CustomSize", L"1 2"),
                               KeyValue(L"CustomUnit", L"MM")});
    // PageSize is the only entry flagged as locked. The reading with true takes it and, along with
    // it, the unflagged CustomSize, but leaves out CustomUnit and the queue name.
    set.Add("PageSize", "Custom", true);

    CDataVirtualPrinter all(L"a"), locked(L"a");
    all.SetAttributes(set.Get(), false);
    locked.SetAttributes(set.Get(), true);
    EXPECT_FALSE(all.IsLocked() || all.IsDuplicateAllowed());
    EXPECT_EQ(all.GetQueueName(), L"Print");
    EXPECT_EQ(all.GetValue(L"CustomUnit"), L"MM");
    EXPECT_THAT(locked.GetProperties(),
                ElementsAre(Pair(L"AllowCustom", L"yes"), Pair(L"CustomSize", L"1 2"),
                            Pair(L"LP public", L"no"), Pair(L"PageSize", L"Custom"),
                            Pair(L"UseImposition", L"no"), Pair(L"UserOverrides", L"no")));
}

TEST(VirtualPrinter, WhatIsWrittenReadsBack)
{
    CDataVirtualPrinter written(L"Café");
    written.SetQueueType(kQueuePrintAndHold);
    written.SetValue(L"num copies", L"2");
    written.SetValue(L"QZDuplex", L"TopTop");
    written.SetValue(L"empty", L"");
    written.UpdateImposeData({true, L"2-up", L"/local/file.tpl", L""});
    AttributeSet set = written.GetLumetraAttrs();
    // An empty string is written as an entry without a value, not as an empty text.
    EXPECT_TRUE(CHAttributes(set.Get()).Find(L"empty")->m_bNoValue);

    // Reading back only locked entries shows which ones GetLumetraAttrs flags: QZDuplex returns.
    CDataVirtualPrinter read(L"Café");
    read.SetAttributes(set.Get(), true);
    EXPECT_EQ(read.GetQueueType(), kQueuePrintAndHold);
    EXPECT_EQ(read.GetValue(L"QZDuplex"), L"TopTop");
    EXPECT_EQ(read.GetValue(L"num copies"), L"") << "the number of copies is never locked";
    EXPECT_TRUE(read.GetImposeData().m_bUseTemplate);
    EXPECT_EQ(read.GetImposeTemplateDisplayName(), L"2-up");
    // The server path is built from the printer's name, not from the local template path.
    EXPECT_EQ(read.GetServerImposeTemplatePath(), L"/not-scsi0/lp/Café/QZImpTemplateFile");
}
