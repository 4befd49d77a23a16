jp_test(test_jobs
    SOURCES
        ConversionTest.cpp
        JobRecordsTest.cpp
        JobsTest.cpp
        MixedMediaServicesTest.cpp
        PresetContentTest.cpp
        SettingListsTest.cpp
    LINK jp_model)
