jp_test(test_catalogs
    SOURCES
        CustomSizeTest.cpp
        PaperCatalogTest.cpp
        SizeCatalogTest.cpp
    LINK jp_model)
