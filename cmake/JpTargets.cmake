# What all targets share: warnings, visibility, the toolkit, precompiled headers;
# and the functions by which the folders declare their targets.

add_compile_options(-Wall -Wextra -fvisibility=hidden $<$<COMPILE_LANGUAGE:CXX>:-fvisibility-inlines-hidden> -fPIC)
if(JP_SANITIZE)
    # A check of each pointer takes as long as all the others, and who reads through a null pointer is found anyway.
    add_compile_options(-fsanitize=${JP_SANITIZE} -fno-sanitize=null,alignment -fno-omit-frame-pointer
        -D_GLIBCXX_ASSERTIONS)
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

# What `./test tsan` builds; it runs the tests with the label "threads".
add_custom_target(threaded_tests)

# jp_run_test(NAME [GUI [BUS]] [THREADS] [ENVIRONMENT ...] COMMAND ...): one entry of CTest. With GUI it runs on a
# virtual display, with BUS beside a session bus of its own, with THREADS also under the thread sanitizer.
# Whatever a sanitizer reports fails it.
function(jp_run_test name)
    cmake_parse_arguments(ARG "GUI;BUS;THREADS" "" "ENVIRONMENT;COMMAND" ${ARGN})
    set(environment ${ARG_ENVIRONMENT}
        LOCPATH=${CMAKE_BINARY_DIR}/locale
        UBSAN_OPTIONS=halt_on_error=1:print_stacktrace=1)
    set(leaks leaks.txt)
    if(ARG_BUS)
        list(PREPEND ARG_COMMAND dbus-run-session --)
    endif()
    if(ARG_GUI)
        list(PREPEND ARG_COMMAND ${PROJECT_SOURCE_DIR}/tests/virtual_display)
        set(leaks window_leaks.txt)
        list(APPEND environment ASAN_OPTIONS=suppressions='${PROJECT_SOURCE_DIR}/tests/window_faults.txt')
        # The locks of GTK and its libraries are unknown to the search for races.
        list(APPEND environment TSAN_OPTIONS=ignore_noninstrumented_modules=1)
    endif()
    list(APPEND environment LSAN_OPTIONS=suppressions='${PROJECT_SOURCE_DIR}/tests/${leaks}':print_suppressions=0)
    set(seconds 300)
    if(JP_SANITIZE OR CMAKE_BUILD_TYPE STREQUAL Debug)
        set(seconds 1800)
    endif()

    add_test(NAME ${name} COMMAND ${ARG_COMMAND})
    set_tests_properties(${name} PROPERTIES TIMEOUT ${seconds} ENVIRONMENT "${environment}")
    if(ARG_THREADS)
        set_tests_properties(${name} PROPERTIES LABELS threads)
    endif()
endfunction()

# jp_test(NAME [GUI [BUS]] [THREADS] [SHARDS N] SOURCES ... [LINK ...]): one test program, run as above. With SHARDS
# its tests are dealt out to N processes, which CTest can run side by side.
function(jp_test name)
    cmake_parse_arguments(ARG "" "SHARDS" "SOURCES;LINK" ${ARGN})
    add_executable(${name} ${ARG_SOURCES})
    target_link_libraries(${name} PRIVATE ${ARG_LINK} jp_testing GTest::gtest_main)
    set(how ${ARG_UNPARSED_ARGUMENTS})
    if(GUI IN_LIST how)
        target_precompile_headers(${name} REUSE_FROM jp_pch_test_gui)
    else()
        target_precompile_headers(${name} REUSE_FROM jp_pch_test)
    endif()
    if(THREADS IN_LIST how)
        add_dependencies(threaded_tests ${name})
    endif()

    if(NOT ARG_SHARDS)
        jp_run_test(${name} ${how} COMMAND $<TARGET_FILE:${name}>)
        return()
    endif()
    foreach(shard RANGE 1 ${ARG_SHARDS})
        math(EXPR index "${shard} - 1")
        jp_run_test(${name}_${shard} ${how} COMMAND $<TARGET_FILE:${name}>
            ENVIRONMENT GTEST_TOTAL_SHARDS=${ARG_SHARDS} GTEST_SHARD_INDEX=${index})
    endforeach()
endfunction()

# jp_benchmark(NAME SOURCES ... [LINK ...])
function(jp_benchmark name)
    cmake_parse_arguments(ARG "" "" "SOURCES;LINK" ${ARGN})
    add_executable(${name} ${ARG_SOURCES})
    target_link_libraries(${name} PRIVATE ${ARG_LINK} benchmark::benchmark_main)
endfunction()
