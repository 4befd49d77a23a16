jp_test(test_builder
    SOURCES
        ParserTest.cpp
    LINK jp_model)
