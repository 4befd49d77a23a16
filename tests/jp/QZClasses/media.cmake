jp_test(test_media
    SOURCES
        MMSettingDataTest.cpp
        MixedMediaFormTest.cpp
        QZMMRangeTest.cpp
        QZMMSettingTest.cpp
        TabPositionsTest.cpp
    LINK jp_model)
