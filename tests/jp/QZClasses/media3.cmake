jp_test(test_media3
    SOURCES
        MixedMediaConstraintsTest.cpp
        MixedMediaJobFormTest.cpp
        QZMMFinishingTest.cpp
    LINK jp_model)
