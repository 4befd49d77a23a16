jp_test(test_controls
    SOURCES
        ConstraintsTest.cpp
        ControlsTest.cpp
        GroupControlTest.cpp
        OptionControlTest.cpp
        SpecialRulesTest.cpp
    LINK jp_model)
