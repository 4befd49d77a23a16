/*
 * Checks the list helpers of StrUtl, on keys and on pairs of key and value, and its small text
 * functions. Lists may hold a key more than once, so much here settles whether a call touches the
 * first match or all of them. Other cases pass a list as its own source, or decode and encode XML
 * entities.
 */
#include "PrintString.h"
#include "jp/core/StrUtl.h"

#include <gtest/gtest.h>

namespace
{
// "a" occurs twice on purpose, to tell the first match from the later one.
const KeyValues kPairs = {{"a", "1"}, {"b", "2"}, {"a", "3"}};
}

TEST(StrUtl, TheFirstPairCounts)
{
    EXPECT_EQ(StrUtl::FindKey(kPairs, "a", false), 0);
    // The last argument makes the search compare values instead of keys.
    EXPECT_EQ(StrUtl::FindKey(kPairs, "3", true), 2);
    EXPECT_EQ(StrUtl::FindKey(kPairs, "c", false), -1);
    EXPECT_EQ(StrUtl::FindKeyValue(kPairs, {"a", "3"}), 2);
    EXPECT_EQ(StrUtl::GetValue(kPairs, "a"), L"1");
    EXPECT_TRUE(StrUtl::GetValue(kPairs, "c").empty());
}

TEST(StrUtl, SettingNeverAdds)
{
    KeyValues list = kPairs;
    EXPECT_FALSE(StrUtl::SetValue(list, {"c", "9"}));
    EXPECT_TRUE(StrUtl::SetValue(list, {"a", "9"}));
    EXPECT_EQ(list, (KeyValues{{"a", "9"}, {"b", "2"}, {"a", "3"}}));

    // Unlike SetValue, this reaches both entries of "a". The first source pair for a key wins, so
    // 8 holds and 7 is ignored. The empty value leaves "b" at 2, and "c" is not added.
    StrUtl::SetValues({{"b", ""}, {"a", "8"}, {"a", "7"}, {"c", "6"}}, list);
    EXPECT_EQ(list, (KeyValues{{"a", "8"}, {"b", "2"}, {"a", "8"}}));
}

TEST(StrUtl, AppendAndDelete)
{
    KeyValues list = {{"b", "0"}};
    // With true, a key already present is skipped, including one added a moment ago: "b" stays at
    // 0 and only the first "a" enters.
    StrUtl::AppendSets(kPairs, list, true);
    EXPECT_EQ(list, (KeyValues{{"b", "0"}, {"a", "1"}}));
    StrUtl::AppendSets(kPairs, list, false);
    EXPECT_EQ(list.size(), 5u);
    // Each given pair removes one entry. Two of "a" take both that read 1 and leave the one with
    // 3; the unknown "x" is ignored.
    StrUtl::DeleteSets({{"a", ""}, {"a", ""}, {"x", ""}}, list);
    EXPECT_EQ(list, (KeyValues{{"b", "0"}, {"b", "2"}, {"a", "3"}}));
    // Matches by value here, so "0" removes the first "b".
    StrUtl::DeleteSet(list, "0", true);
    EXPECT_EQ(list, (KeyValues{{"b", "2"}, {"a", "3"}}));

    Strings keys = {"x"};
    StrUtl::AppendKeys({"x", "y", "y"}, keys, true);
    EXPECT_EQ(keys, (Strings{"x", "y"}));
}

TEST(StrUtl, AListMayBeItsOwnSource)
{
    KeyValues list = kPairs;
    // The key passed in belongs to an entry that is being removed, and must still match the second
    // "a" afterwards.
    StrUtl::DeleteSet(list, list[0].key, false);
    EXPECT_EQ(list, (KeyValues{{"b", "2"}}));
    // The source grows while it is copied; only the entries present at the start may be added.
    StrUtl::AppendSets(list, list, false);
    EXPECT_EQ(list, (KeyValues{{"b", "2"}, {"b", "2"}}));
    StrUtl::DeleteSets(list, list);
    EXPECT_TRUE(list.empty());

    Strings keys = {"x", "y", "x"};
    StrUtl::DeleteKey(keys, keys[0]);
    EXPECT_EQ(keys, Strings{"y"});
    StrUtl::AppendKeys(keys, keys, false);
    EXPECT_EQ(keys, (Strings{"y", "y"}));
}

TEST(StrUtl, FromListToList)
{
    Strings texts = {"0"};
    // Existing texts stay in front.
    StrUtl::GetStringArray(kPairs, texts, true);
    EXPECT_EQ(texts, (Strings{"0", "1", "2", "3"}));
    KeyValues pairs;
    // Two keys meet four texts: pairing ends with the shorter list.
    StrUtl::GetSetArray({"a", "b"}, texts, pairs);
    EXPECT_EQ(pairs, (KeyValues{{"a", "0"}, {"b", "1"}}));
}

TEST(StrUtl, Comparisons)
{
    // Asks whether each text of the first list occurs in the second, so it is not symmetric, and
    // repeats do not matter.
    EXPECT_TRUE(StrUtl::IsSame({}, {"a"}));
    EXPECT_TRUE(StrUtl::IsSame({"b", "b"}, {"a", "b"}));
    EXPECT_FALSE(StrUtl::IsSame({"a", "c"}, {"a", "b"}));
    EXPECT_TRUE(StrUtl::IsSameKeyValueSet({{"a", "1"}, {"b", "2"}}, {{"b", "2"}, {"a", "1"}}));
    EXPECT_FALSE(StrUtl::IsSameKeyValueSet({{"a", "1"}}, {{"a", "1"}, {"b", "2"}}));
    // A key that is absent must not pass for one with an empty value.
    EXPECT_FALSE(StrUtl::IsSameKeyValueSet({{"a", ""}}, {{"b", ""}}));
}

TEST(StrUtl, PrefixesAndBlanks)
{
    String text;
    StrUtl::AddPrefix(text, '*');
    StrUtl::AddPrefix(text, '*');
    EXPECT_EQ(text, L"*");
    StrUtl::RemovePrefix(text, '*');
    StrUtl::RemovePrefix(text, '*');
    EXPECT_TRUE(text.empty());
    // Only leading blanks go; the tab at the end stays.
    EXPECT_EQ(StrUtl::RemoveSpace("  a b\t "), L"a b\t");
    EXPECT_TRUE(StrUtl::RemoveSpace("   ").empty());
}

TEST(StrUtl, XmlEntitiesAreDecodedOnce)
{
    // "&amp;lt;" becomes "&lt;" and stops there, as decoded text is not scanned again. Numeric
    // references, unknown names and a lone ampersand pass unchanged.
    EXPECT_EQ(StrUtl::ConvertFromXML("&amp;lt; &lt;&#65;&quot;&apos;&gt;&unknown;&"),
              L"&lt; <&#65;\"'>&unknown;&");
    const String text = "a < b && \"c\" > 'd' &amp;";
    EXPECT_EQ(StrUtl::ConvertToXML("<&>"), L"&lt;&amp;&gt;");
    EXPECT_EQ(StrUtl::ConvertFromXML(StrUtl::ConvertToXML(text)), text);
}
