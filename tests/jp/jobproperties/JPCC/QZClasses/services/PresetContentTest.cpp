/*
 * Checks which settings the model writes into a preset and in which form. Most tests add note
 * controls to the model of the shared fixture, record a preset and look up single keys in the
 * result. Covered are keys left out by preset type, keys that depend on a catalog entry, number
 * formats and the watermark name. The last test follows the server preset record that the model
 * keeps for each job.
 */
#include "JobsFixture.h"

#include <clocale>

namespace
{
class PresetContent : public Jobs
{
protected:
    // The control is created without a value, so the setting has to follow; the flags matter only
    // to the test that needs a media key.
    void AddNote(const wchar_t* keyword, const wchar_t* value, const wchar_t* flags = L"")
    {
        m_model->CreateControl(Key::FPJobInfo, UI_NOTE, flags, {keyword, L""}, false);
        m_model->SetControlSetting(keyword, value);
    }

    // The settings for mixed media are filled as well but dropped, as the tests look only at the
    // main list.
    KeyValues Record(TMPLT_TYPE type)
    {
        KeyValues settings;
        KeyValues mixedMedia;
        m_model->GetCurrentJobPropertiesForPreset(settings, mixedMedia, {}, type, 0);
        return settings;
    }
};

bool Has(const KeyValues& settings, const wchar_t* key)
{
    return StrUtl::FindKey(settings, key, false) >= 0;
}
}  // namespace

TEST_F(PresetContent, LeavesOutWhatBelongsToOneJob)
{
    for (const wchar_t* keyword :
         {Key::QZLockJob, Key::QZPersUserPWD, Key::QZDSPassword, Key::QZUserPassword, Key::QZDSUserName})
        AddNote(keyword, L"mine");
    for (const TMPLT_TYPE type : {TMPLT_LOCAL, TMPLT_SERVER}) {
        const KeyValues settings = Record(type);
        EXPECT_TRUE(Has(settings, Key::QZDuplex));
        EXPECT_FALSE(Has(settings, Key::QZLockJob));
        EXPECT_FALSE(Has(settings, Key::QZPersUserPWD));
        EXPECT_FALSE(Has(settings, Key::QZDSPassword));
        EXPECT_FALSE(Has(settings, Key::QZUserPassword));
        // The user name is the one key treated differently by type: a local preset keeps it, a
        // server preset does not.
        EXPECT_EQ(Has(settings, Key::QZDSUserName), type == TMPLT_LOCAL);
    }

    wxArrayString server;
    wxArrayString local;
    m_model->GetKeyListToExcludeFromSaveServerPreset(server);
    m_model->GetKeyListToExcludeFromSaveLocalPreset(local);
    // Adding a keyword to either list, or removing one, means changing its count here. The loop
    // then holds the rule that whatever a local preset leaves out, a server preset leaves out too.
    EXPECT_EQ(server.size(), 37u);
    EXPECT_EQ(local.size(), 32u);
    for (const wxString& keyword : local)
        EXPECT_NE(server.Index(keyword), wxNOT_FOUND) << keyword;
}

TEST_F(PresetContent, KeepsTheMediaKeysOfACatalogEntry)
{
    AddNote(Key::QZDestination, L"tray", L"MediaKey");
    AddNote(Key::QZPCMID, L"-1");
    // With -1 no catalog entry is chosen and the media key stays out. With an entry such as 4711
    // it is recorded.
    EXPECT_FALSE(Has(Record(TMPLT_LOCAL), Key::QZDestination));
    m_model->SetControlSetting(Key::QZPCMID, L"4711");
    EXPECT_TRUE(Has(Record(TMPLT_LOCAL), Key::QZDestination));
}

TEST_F(PresetContent, IsInJobForm)
{
    CreateJobs(2);
    // Job 0 is loaded and saved with the spelling 3.5. The preset has to format the value itself,
    // as 3.50, and not repeat the job's text.
    Load(0, {{L"QZTrimTop", L"3.5"}});
    Save(0);
    m_model->SetControlsSettings(
        {{L"*QZTrimTop", L"3.5"}, {Key::PageSize, L"CustomPageSize0"}, {Key::CustomPageSize, L"500 700"}},
        false, true);
    const KeyValues settings = Record(TMPLT_LOCAL);
    EXPECT_EQ(StrUtl::GetValue(settings, L"*QZTrimTop"), L"3.50") << "a preset speaks for no job";
    EXPECT_EQ(StrUtl::GetValue(settings, Key::CustomPageSize), L"500.00 700.00");
}

TEST_F(PresetContent, HasTheSameDecimalPointEverywhere)
{
    // setlocale returns null where the locale is not installed, and the test is then skipped.
    if (!std::setlocale(LC_NUMERIC, "de_DE.UTF-8")) GTEST_SKIP() << "no locale with a decimal comma";
    AddNote(Key::QZBookCoverSize, L"612,5 792");
    m_model->SetControlSetting(Key::PageSize, L"CustomPageSize0");
    const KeyValues settings = Record(TMPLT_LOCAL);
    // The locale holds for the whole process, so it is put back before the checks; tests that run
    // later would otherwise format numbers with a comma.
    std::setlocale(LC_NUMERIC, "C");
    EXPECT_EQ(StrUtl::GetValue(settings, Key::QZBookCoverSize), L"612.5 792");
    EXPECT_EQ(StrUtl::GetValue(settings, Key::CustomPageSize), L"612.00 792.00");
}

TEST_F(PresetContent, NamesItsWatermark)
{
    AddNote(Key::QZ_WATERMARK, L"0");
    // Tells a missing key from an empty name. Number 0 yields the key with an empty value, whereas
    // an empty number, 7 and -1 yield no key at all.
    const auto text = [&] {
        const KeyValues settings = Record(TMPLT_LOCAL);
        return Has(settings, Key::QZ_INTERNAL_WATERMARK_STRING)
                   ? StrUtl::GetValue(settings, Key::QZ_INTERNAL_WATERMARK_STRING)
                   : String(L"absent");
    };
    EXPECT_EQ(text(), L"");
    for (const wchar_t* number : {L"", L"7", L"-1"}) {
        m_model->SetControlSetting(Key::QZ_WATERMARK, number);
        EXPECT_EQ(text(), L"absent") << number;
    }
}

TEST_F(PresetContent, EachJobKnowsItsServerPreset)
{
    CreateJobs(2);
    const KeyValues first = {
        {L"PresetName", L"Booklets"}, {L"PresetType", L"3"}, {L"PresetTimestampModified", L"17"}};
    // A record without a preset type is not stored, so the job still has none.
    m_model->SetJobServerPresetFromJobSettings(0, {{L"PresetName", L"Nameless type"}});
    KeyValues record;
    EXPECT_FALSE(m_model->RetrieveJobServerPreset(0, record));

    m_model->SetJobServerPresetFromJobSettings(0, first);
    // Setting works only for a job without a record; replacing one takes UpdateJobServerPreset,
    // which in turn refuses an empty list. After both refusals the first record is still intact.
    EXPECT_FALSE(m_model->SetJobServerPreset(0, {KeyValue(L"other")})) << "a job keeps its record";
    EXPECT_FALSE(m_model->UpdateJobServerPreset(0, {}));
    EXPECT_TRUE(m_model->RetrieveJobServerPreset(0, record));
    EXPECT_EQ(record, first);
    EXPECT_TRUE(m_model->UpdateJobServerPreset(300, first)) << "any number of jobs";

    // Job 1 had no record until now. The reset gives it one with three entries and an empty name,
    // and clearing removes the record altogether.
    m_model->ResetSelectedJobServerPreset();
    EXPECT_TRUE(m_model->RetrieveJobServerPreset(1, record));
    EXPECT_EQ(record.size(), 3u);
    EXPECT_EQ(StrUtl::GetValue(record, L"PresetName"), L"");
    m_model->ClearServerPresetInfo();
    EXPECT_FALSE(m_model->RetrieveJobServerPreset(1, record));
}
