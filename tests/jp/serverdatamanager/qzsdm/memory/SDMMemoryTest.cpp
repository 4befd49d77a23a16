/*
 * Checks the memory blocks that are handed to a host, and the conversions between the library's
 * own strings and lists and their C forms. The tests cover alignment, sizes near the limit,
 * growth, and null pointers in the lists.
 */
#include "jp/serverdatamanager/qzsdm/memory/SDMMemory.h"
#include "tests/jp/core/PrintString.h"

#include <climits>
#include <gtest/gtest.h>

TEST(SDMMemory, BlocksAreAlignedAndSayWhatTheyHold)
{
    const SDMList list = MakeSDMList({});
    const char* bytes = reinterpret_cast<const char*>(list.get());
    EXPECT_EQ(reinterpret_cast<std::uintptr_t>(bytes) % alignof(std::max_align_t), 0u);
    // The mark sits directly before the address that the host gets, so whatever precedes the
    // content must keep that address aligned.
    EXPECT_EQ(std::string(bytes - 2, 2), "KR");
    EXPECT_EQ(list->ulCount, 0u);
}

TEST(SDMMemory, SizesThatWouldWrapRoundAreRefused)
{
    EXPECT_EQ(SDMAlloc(ULONG_MAX - 4, sdmMemPlain), nullptr);
    // One element more than fits: the count times the size would pass ULONG_MAX and wrap round to
    // a small block.
    EXPECT_THROW(MakeSDMBlock<_SDMJobData>(ULONG_MAX / sizeof(_SDMJobData) + 1), std::bad_alloc);
}

TEST(SDMMemory, ABlockGrowsWithItsContent)
{
    SDMText text = MakeSDMText(L"ab");
    // A refused growth leaves the old block valid, and text still owns it for the next line.
    EXPECT_EQ(SDMRealloc(text.get(), ULONG_MAX - 4), nullptr);
    // Ownership is given up first, since the block may move and the old address would then be
    // freed twice.
    auto* grown = static_cast<wchar_t*>(SDMRealloc(text.release(), 100'000 * sizeof(wchar_t)));
    ASSERT_TRUE(grown);
    text = SDMText(grown);
    grown[99'999] = 0;
    EXPECT_STREQ(grown, L"ab");
}

TEST(SDMMemory, ListsComeBackAsTheyWent)
{
    // The repeated key shows that order and duplicates are kept.
    const KeyValues pairs = {KeyValue(L"title", L"Café 東京"), KeyValue(L"", L"no key"),
                             KeyValue(L"title", L"")};
    EXPECT_EQ(ToKeyValues(MakeSDMList(pairs).get()), pairs);
    EXPECT_EQ(TakeCallocTexts(MakeCallocTexts({L"a", L""}), 2), (Strings{L"a", L""}));
}

TEST(SDMMemory, NullListsAndTextsAreEmpty)
{
    const SDMList keys = MakeSDMKeyList({L"6"});
    EXPECT_EQ(keys->pKeyValues[0].pszValue, nullptr);
    EXPECT_EQ(ToKeyValues(keys.get()), (KeyValues{KeyValue(L"6", L"")}));

    // The count says 3 but there is no array, so the pointer has to be checked before the count is
    // used.
    const SDMKeyValueList withoutEntries{3, nullptr};
    EXPECT_TRUE(ToKeyValues(&withoutEntries).empty());
    EXPECT_TRUE(ToKeyValues(nullptr).empty());
    EXPECT_TRUE(TakeCallocTexts(nullptr, 2).empty());
}
