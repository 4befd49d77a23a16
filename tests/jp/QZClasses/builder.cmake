jp_test(test_builder
    SOURCES
        FamiliesTest.cpp
        InitTest.cpp
        ParserTest.cpp
        XmlFilesTest.cpp
    LINK jp_model)
