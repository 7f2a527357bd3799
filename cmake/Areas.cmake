# An area is one folder and one library. It exports build/<preset>/include/<name>/, which holds a link to its
# own folder only: a file that includes an area which its target does not link does not build.

set(OUR_WARNINGS -Wall -Wextra)
# Only with the compilers that CI has: a newer one's new warning stops nobody.
if("${CMAKE_CXX_COMPILER_ID} ${CMAKE_CXX_COMPILER_VERSION}" MATCHES "^(Clang 14|GNU 12)\\.")
  list(APPEND OUR_WARNINGS -Werror)
endif()
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
  list(APPEND OUR_WARNINGS -Wno-restrict -Wno-stringop-overflow -Wno-array-bounds)  # false alarms on text sums
elseif(CMAKE_CXX_COMPILER_ID STREQUAL "Clang")
  list(APPEND OUR_WARNINGS -Wno-unused-command-line-argument -Wno-potentially-evaluated-expression
       -Wno-string-concatenation)
endif()

include(${CMAKE_CURRENT_LIST_DIR}/BuildSpeed.cmake)

add_custom_target(benchmarks)  # all of them, which ./test does without

# add_area(rules battle/rules simulation): the library `rules` of every .cpp below battle/rules/, which may use
# `simulation`; its tests are tests/battle/rules/**.cpp, its benchmarks benchmarks/battle/rules/**.cpp.
function(add_area name folder)
  set(own ${CMAKE_BINARY_DIR}/include/${name})
  cmake_path(GET folder PARENT_PATH parent)
  file(MAKE_DIRECTORY ${own}/${parent})
  file(CREATE_LINK ${CMAKE_SOURCE_DIR}/${folder} ${own}/${folder} SYMBOLIC)

  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  add_library(${name} STATIC ${sources})
  target_include_directories(${name} PUBLIC ${own})
  target_link_libraries(${name} PUBLIC ${ARGN})
  target_compile_options(${name} PRIVATE ${OUR_WARNINGS})
  speed_up(${name} areas)
  add_area_programs(${name} ${folder} ${name})
endfunction()

# The test and the benchmark program of a folder. Tests may include each other's helpers as "tests/…".
function(add_area_programs name folder)
  file(GLOB_RECURSE tests CONFIGURE_DEPENDS tests/${folder}/*.cpp)
  if(tests)
    add_executable(${name}_tests ${tests})
    target_link_libraries(${name}_tests PRIVATE ${ARGN} GTest::gtest GTest::gtest_main)
    target_compile_options(${name}_tests PRIVATE ${OUR_WARNINGS} -O0)  # optimising tests takes longer than running them
    target_compile_definitions(${name}_tests PRIVATE SOURCE_FOLDER=".")  # a full path would miss the cache
    speed_up(${name}_tests tests <gtest/gtest.h> <tests/Printers.h>)
    target_include_directories(${name}_tests PRIVATE ${CMAKE_BINARY_DIR}/include/tests)
    # Several processes share a program's tests, about one for every two files, so that all cores have work.
    list(LENGTH tests files)
    math(EXPR last "(${files} - 1) / 2")
    math(EXPR shards "${last} + 1")
    # The tests of later areas start more of the client and take longer, so they go first.
    get_directory_property(earlier TESTS)
    list(LENGTH earlier cost)
    foreach(shard RANGE ${last})
      add_test(NAME ${name}.${shard} COMMAND ${name}_tests WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
      set_tests_properties(${name}.${shard} PROPERTIES COST ${cost}
                           ENVIRONMENT "GTEST_TOTAL_SHARDS=${shards};GTEST_SHARD_INDEX=${shard}")
    endforeach()
  endif()
  file(GLOB_RECURSE benchmarks CONFIGURE_DEPENDS benchmarks/${folder}/*.cpp)
  if(benchmarks)
    add_executable(${name}_benchmarks EXCLUDE_FROM_ALL ${benchmarks})
    add_dependencies(benchmarks ${name}_benchmarks)
    target_link_libraries(${name}_benchmarks PRIVATE ${ARGN} benchmark::benchmark benchmark::benchmark_main)
    target_compile_options(${name}_benchmarks PRIVATE ${OUR_WARNINGS})
    target_include_directories(${name}_benchmarks PRIVATE ${CMAKE_BINARY_DIR}/include/tests)
    target_compile_definitions(${name}_benchmarks PRIVATE SOURCE_FOLDER=".")
  endif()
endfunction()

# add_program(ringwake tools/Client.cpp app): a program of one file, which may use `app`.
function(add_program name source)
  add_executable(${name} ${source})
  target_link_libraries(${name} PRIVATE ${ARGN})
  target_compile_options(${name} PRIVATE ${OUR_WARNINGS})
endfunction()

# Gives the tests and benchmarks of an area libraries that the area itself may not use.
function(link_into_programs name)
  foreach(program ${name}_tests ${name}_benchmarks)
    if(TARGET ${program})
      target_link_libraries(${program} PRIVATE ${ARGN})
    endif()
  endforeach()
endfunction()

file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/include/tests)
file(CREATE_LINK ${CMAKE_SOURCE_DIR}/tests ${CMAKE_BINARY_DIR}/include/tests/tests SYMBOLIC)
