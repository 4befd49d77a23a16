jp_test(test_media2
    SOURCES
        MixedMediaInfoTest.cpp
        MixedMediaSettingsTest.cpp
    LINK jp_model)
