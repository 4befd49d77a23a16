jp_test(test_sizes
    SOURCES
        BookletTest.cpp
        ColourTest.cpp
        PackagesTest.cpp
        PageSizesTest.cpp
        PageSizeCatalogTest.cpp
        PaperMediaTest.cpp
    LINK jp_model)
