# What all targets share: warnings, visibility, the toolkit, precompiled headers;
# and the three functions by which the folders declare their targets.

add_compile_options(-Wall -Wextra -fvisibility=hidden $<$<COMPILE_LANGUAGE:CXX>:-fvisibility-inlines-hidden> -fPIC)
if(JP_SANITIZE)
    add_compile_options(-fsanitize=${JP_SANITIZE} -fno-omit-frame-pointer)
    add_link_options(-fsanitize=${JP_SANITIZE})
endif()

# jp::wxbase has no window and needs no display; jp::wxgui has both.
find_package(wxWidgets 3.2 REQUIRED COMPONENTS xml base)
include(${wxWidgets_USE_FILE})
add_library(jp_wxbase INTERFACE)
add_library(jp::wxbase ALIAS jp_wxbase)
target_link_libraries(jp_wxbase INTERFACE ${wxWidgets_LIBRARIES})

find_package(wxWidgets 3.2 REQUIRED COMPONENTS html adv core xml base)
add_library(jp_wxgui INTERFACE)
add_library(jp::wxgui ALIAS jp_wxgui)
target_link_libraries(jp_wxgui INTERFACE ${wxWidgets_LIBRARIES})

# The toolkit's headers are large; each set is compiled once for the whole build.
function(jp_precompiled name header)
    file(GENERATE OUTPUT "${CMAKE_CURRENT_BINARY_DIR}/${name}.cpp" CONTENT "")
    add_library(${name} STATIC "${CMAKE_CURRENT_BINARY_DIR}/${name}.cpp")
    target_precompile_headers(${name} PRIVATE "${PROJECT_SOURCE_DIR}/cmake/${header}")
endfunction()
jp_precompiled(jp_pch_base pch_base.h)
jp_precompiled(jp_pch_gui pch_gui.h)

function(jp_use_precompiled name gui)
    if(gui)
        target_precompile_headers(${name} REUSE_FROM jp_pch_gui)
    else()
        target_precompile_headers(${name} REUSE_FROM jp_pch_base)
    endif()
endfunction()

# jp_library(NAME [GUI] SOURCES ... [LINK ...]): one folder, one static library.
function(jp_library name)
    cmake_parse_arguments(ARG "GUI" "" "SOURCES;LINK" ${ARGN})
    add_library(${name} STATIC ${ARG_SOURCES})
    target_include_directories(${name} PUBLIC "${PROJECT_SOURCE_DIR}")
    target_link_libraries(${name} PUBLIC ${ARG_LINK})
    jp_use_precompiled(${name} "${ARG_GUI}")
endfunction()

# For the sanitizers: fonts, GTK and the bus keep memory to the end of the process, and their locks are unknown
# to the search for races.
set(JP_WINDOW_TESTS_ENVIRONMENT ASAN_OPTIONS=detect_leaks=0 TSAN_OPTIONS=ignore_noninstrumented_modules=1)

# jp_test(NAME [GUI [BUS]] SOURCES ... [LINK ...]): one test program. With GUI it runs on a virtual display, with
# BUS beside a session bus of its own.
function(jp_test name)
    cmake_parse_arguments(ARG "GUI;BUS" "" "SOURCES;LINK" ${ARGN})
    add_executable(${name} ${ARG_SOURCES})
    target_link_libraries(${name} PRIVATE ${ARG_LINK} GTest::gmock GTest::gtest_main)
    target_compile_definitions(${name} PRIVATE JP_SOURCE_DIR="${PROJECT_SOURCE_DIR}")
    if(ARG_BUS)
        set(bus dbus-run-session --)
    endif()
    if(ARG_GUI)
        add_test(NAME ${name} COMMAND xvfb-run -a -s "-screen 0 1600x1200x24" ${bus} $<TARGET_FILE:${name}>)
    else()
        add_test(NAME ${name} COMMAND ${name})
    endif()
    set(environment
        LOCPATH=${CMAKE_BINARY_DIR}/locale
        LSAN_OPTIONS=suppressions='${PROJECT_SOURCE_DIR}/tests/leaks.txt':print_suppressions=0)
    if(ARG_GUI)
        list(APPEND environment ${JP_WINDOW_TESTS_ENVIRONMENT})
    endif()
    set_tests_properties(${name} PROPERTIES TIMEOUT 300 ENVIRONMENT "${environment}")
endfunction()

# jp_benchmark(NAME SOURCES ... [LINK ...])
function(jp_benchmark name)
    cmake_parse_arguments(ARG "" "" "SOURCES;LINK" ${ARGN})
    add_executable(${name} ${ARG_SOURCES})
    target_link_libraries(${name} PRIVATE ${ARG_LINK} benchmark::benchmark_main)
endfunction()
