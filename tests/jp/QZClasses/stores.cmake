jp_test(test_stores
    SOURCES
        ExpertColourTest.cpp
        MappingStoresTest.cpp
        MediaSelectionTest.cpp
        PresetStoreTest.cpp
        WatermarkTest.cpp
    LINK jp_model)
