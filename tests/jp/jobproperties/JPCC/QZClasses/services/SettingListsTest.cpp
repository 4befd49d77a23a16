/*
 * Checks what happens when many settings are handed to the model at once, instead of one after the
 * other. The lists go through SetControlsSettings, and the tests compare the return code with what
 * the controls and jobs hold afterwards. Related checks ask beforehand whether a list could be
 * set, or lock and hide several controls. Keywords without a control appear in most lists, to show
 * that they do not stop the rest.
 */
#include "JobsFixture.h"
#include "jp/jobproperties/JPCC/QZClasses/controls/QZOptionControl.h"

namespace
{
// Adds nothing to Jobs; TEST_F needs a class with the name of the suite.
class SettingLists : public Jobs
{
};
}  // namespace

TEST_F(SettingLists, ApplyAsOneWhole)
{
    CreateJobs(1);
    m_model->LoadSelectedJobs();
    // Heavy paper and duplex exclude each other, also on the way to the last entry.
    const KeyValues list = {{Key::QZMediaType, L"Heavy"},
                            {Key::QZDuplex, L"TopTop"},
                            {L"*Nothing", L"x"},
                            {Key::QZDuplex, L"TopBottom"}};
    // The unknown keyword does not spoil the result, and of the two duplex entries the last one
    // wins, for the controls and for the job.
    EXPECT_EQ(m_model->SetControlsSettings(list, false, false), kOk);
    EXPECT_EQ(Shown(Key::QZMediaType), L"Heavy");
    EXPECT_EQ(Shown(Key::QZDuplex), L"TopBottom");
    EXPECT_EQ(JobValue(0, Key::QZDuplex), L"TopBottom");
    // Constraints on duplex must be active again after the list, even though the keyword was
    // handled twice. The next line proves it: with heavy paper set, a single change of duplex is
    // refused.
    EXPECT_TRUE(m_model->GetControlConstraintEnabled(Key::QZDuplex)) << "although it stands there twice";
    EXPECT_EQ(m_model->SetControlSetting(Key::QZDuplex, L"TopTop"), kConstrained);
}

TEST_F(SettingLists, SkipWhatAJobCannotTake)
{
    CreateJobs(2);
    m_model->LoadSelectedJobs();
    m_model->SetControlOptionEnabled(Key::QZMediaType, L"Heavy", false);
    const KeyValues list = {{Key::QZDuplex, L"TopTop"}, {Key::QZMediaType, L"Heavy"}, {L"*Notes1", L"hello"}};
    // The disabled option makes the call report a failure, yet the entries before and after it are
    // applied and the media type keeps its old value.
    EXPECT_EQ(m_model->SetControlsSettings(list, true, false), kFailed);
    EXPECT_EQ(Shown(Key::QZDuplex), L"TopTop");
    EXPECT_EQ(Shown(Key::QZMediaType), L"Plain");
    EXPECT_EQ(Shown(L"*Notes1"), L"hello");

    m_model->SetJobControlEnabled(1, Key::QZDuplex, false);
    EXPECT_TRUE(m_model->JobsControlValueCanBeSet({Key::QZDuplex, L"TopTop"})) << "job 1 has it already";
    KeyValues refused;
    EXPECT_FALSE(m_model->SettingsCanBeSet({{Key::QZDuplex, L"False"},
                                            {Key::QZDuplex, L"TopBottom"},
                                            {Key::CustomPageSize, L"any"},
                                            {L"*Nothing", L""},
                                            {L"*Nothing", L"x"}},
                                           refused));
    // Each keyword is reported once, with its first refused value: TopBottom and the second
    // *Nothing add no entry. The option False appears as Off, and a custom size is not refused
    // whatever its text.
    EXPECT_EQ(refused, (KeyValues{{Key::QZDuplex, L"Off"}, {L"*Nothing", L""}}));
    EXPECT_TRUE(m_model->SettingsCanBeSet({}, refused));
}

TEST_F(SettingLists, CarryTheCustomSize)
{
    // The rows share one model and depend on their order. The last two bring no size of their own,
    // False not being one, and so show the 600 x 800 left by the second row. CustomPrintSize is
    // accepted as a source but read back as CustomPageSize.
    const struct {
        KeyValues list;
        const wchar_t* size;
    } cases[] = {
        {{{Key::PageSize, L"CustomPageSize0"}, {Key::CustomPageSize, L"500 700"}}, L"500.00 700.00"},
        {{{Key::PageSize, L"CustomPageSize0"}, {Key::CustomPrintSize, L"600 800"}}, L"600.00 800.00"},
        {{{Key::PageSize, L"CustomPageSize0"}}, L"600.00 800.00"},
        {{{Key::PageSize, L"CustomPageSize0"}, {Key::CustomPageSize, L"False"}}, L"600.00 800.00"},
    };
    for (const auto& row : cases) {
        m_model->SetControlsSettings(row.list, false, false);
        KeyValues read;
        m_model->GetControlsSettings({Key::PageSize, L"*Nothing"}, read);
        EXPECT_EQ(read, (KeyValues{{Key::PageSize, L"CustomPageSize0"}, {Key::CustomPageSize, row.size}}));
    }
}

TEST_F(SettingLists, AcceptJobForms)
{
    m_model->SetControlsSettings({{L"*QZTrimTop", L"3.5"}}, false, true);
    // 3.5 mm are 9.921 points, so the control holds the length in thousandths of a point.
    EXPECT_EQ(Shown(L"*QZTrimTop"), L"9921");
}

TEST_F(SettingLists, OfCatalogEntriesAreChecked)
{
    const struct {
        KeyValue setting;
        bool valid;
    } cases[] = {
        {{Key::QZDuplex, L"TopTop"}, true},
        {{Key::QZDuplex, L"Sideways"}, false},
        {{Key::PageSize, L"B5"}, false},
        {{Key::QZUserPageSize, L"anything"}, true},
        {{Key::CustomPageSize, L"anything"}, true},
        {{L"*Nothing", L"x"}, false},
    };
    // Each setting is checked alone. The two keywords for free sizes accept any text, while an
    // unknown keyword is invalid whatever its value.
    for (const auto& row : cases)
        EXPECT_EQ(m_model->IsValidPPDValues({row.setting}), row.valid) << row.setting.key;
    EXPECT_TRUE(m_model->IsValidPPDValues({}));

    // The values are replaced in place; an entry without a control keeps what it had.
    KeyValues defaults = {{Key::QZDuplex, L"TopTop"}, {L"*Nothing", L"x"}};
    m_model->GetPPDDefaults(defaults);
    EXPECT_EQ(defaults[0].value, L"False");
    EXPECT_EQ(defaults[1].value, L"x");
}

TEST_F(SettingLists, LockAndHide)
{
    Strings keys;
    // The unknown keyword is passed over and does not show up among the locked keys.
    m_model->SetControlsLocks({Key::QZDuplex, L"*Nothing"}, true, false);
    m_model->GetLockedKeys(keys);
    EXPECT_EQ(keys, Strings{Key::QZDuplex});

    m_model->SetAllControlsShowHide(false);
    EXPECT_TRUE(m_model->IsAllControlsHidden());
    m_model->SetControlsShowHide({Key::QZDuplex}, true, true);
    EXPECT_FALSE(m_model->IsAllControlsHidden());
    keys.clear();
    m_model->GetHiddenKeys(keys);
    EXPECT_LT(StrUtl::FindString(keys, Key::QZDuplex), 0);
    EXPECT_GE(StrUtl::FindString(keys, Key::QZMediaType), 0);

    // Unlocking all controls also releases QZDuplex, which had been locked by name at the start.
    m_model->SetAllControlLocked(true);
    m_model->SetAllControlLocked(false);
    keys.clear();
    m_model->GetLockedKeys(keys);
    EXPECT_TRUE(keys.empty());
}
