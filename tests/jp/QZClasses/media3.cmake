jp_test(test_media3
    SOURCES
        MixedMediaJobFormTest.cpp
    LINK jp_model)
