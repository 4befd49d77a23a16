jp_test(test_jobs
    SOURCES
        ConversionTest.cpp
        JobsTest.cpp
        SettingListsTest.cpp
    LINK jp_model)
