/*
 * Checks the DES and AES helpers with known results, round trips and refused input. Keys, initial
 * vectors and ciphers are texts of hex digits, and a refusal is an empty optional.
 */
#include "jp/jobproperties/jpmanager/jobs/EncryptData.h"
#include "tests/jp/core/PrintString.h"

#include <gtest/gtest.h>

namespace
{
const String kDesKey = L"133457799BBCDFF1";
const String kAesKey = L"00067880F5E256C7C47EEF1BB4E86325E82DCEBCDFAD870F21490F3DAED05397";
const String kIv = wxString(L'0', 32);
}  // namespace

TEST(EncryptData, GivesWhatServersExpect)
{
    EXPECT_EQ(EncryptDataDES(kDesKey, L"abc"), String(L"DAADBF9A3C471FC4"));
    EXPECT_EQ(EncryptDataAES(kAesKey, kIv, L"abc"), String(L"C607787ABB403D0909FA3B60BF21B716"));
    // Key and cipher may be in lower case, and text after the key's 16 digits is ignored.
    EXPECT_EQ(DecryptDataDES(kDesKey.Lower() + L"and more", L"daadbf9a3c471fc4"), String(L"abc"));
    EXPECT_NE(EncryptDataAES(kAesKey, kAesKey, L"abc"), EncryptDataAES(kAesKey, kIv, L"abc"));
}

TEST(EncryptData, TextsOfEveryLengthComeBack)
{
    for (size_t length = 0; length < 40; ++length) {
        const String plain = (L"Grüße " + wxString(L'x', 40)).Left(length);
        const String des = EncryptDataDES(kDesKey, plain).value();
        const String aes = EncryptDataAES(kAesKey, kIv, plain).value();
        // Padding is added even to full blocks of 8: length 7 gives 16 digits, length 8 gives 32.
        EXPECT_EQ(des.length(), 16 * (length / 8 + 1));
        // One more byte than the text goes in before padding: length 14 gives 32 digits, 15
        // already 64.
        EXPECT_EQ(aes.length(), 32 * ((length + 1) / 16 + 1));
        EXPECT_EQ(DecryptDataDES(kDesKey, des), plain);
        EXPECT_EQ(DecryptDataAES(kAesKey, kIv, aes), plain);
    }
}

TEST(EncryptData, RefusesWhatItCannotDo)
{
    for (const wchar_t* key : {L"", L"133457799BBCDF", L"133457799BBCDFFG"})
        EXPECT_FALSE(EncryptDataDES(key, L"abc"));
    EXPECT_FALSE(EncryptDataAES(kDesKey, kIv, L"abc"));
    EXPECT_FALSE(EncryptDataAES(kAesKey, L"00", L"abc"));
    // Unlike the ü and ß above, these characters are refused.
    EXPECT_FALSE(EncryptDataDES(kDesKey, L"合言葉"));
    EXPECT_FALSE(EncryptDataAES(kAesKey, kIv, L"5 €"));

    // The last is a whole block without a pad count.
    for (const wchar_t* cipher :
         {L"", L"DAADBF9A3C471FC", L"DA537B0FDDB8486A38", L"secret password!", L"85278D7EC514744A"})
        EXPECT_FALSE(DecryptDataDES(kDesKey, cipher)) << cipher;
    // The second is half a block, 16 digits instead of 32.
    for (const wchar_t* cipher : {L"", L"C66FDF141E75EE42", L"8EA2B7CA516745BFEAFC49904B496089"})
        EXPECT_FALSE(DecryptDataAES(kAesKey, kIv, cipher)) << cipher;
}
