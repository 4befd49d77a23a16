jp_test(test_sample_printers
    SOURCES
        SamplePrintersTest.cpp
    LINK jp_model)
