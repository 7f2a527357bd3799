# What keeps the build fast. Most compile time goes into the same templates, instantiated again by every file:
# precompiled headers and one unity file a folder do that once. The rest keeps the checkout's path out of
# everything that ccache hashes, so that a second worktree builds from the cache.

# The last two are for __FILE__ in tests, which unity files and build/<preset>/include/ reach by detours.
add_compile_options(-fmacro-prefix-map=${CMAKE_SOURCE_DIR}/= -fmacro-prefix-map=${CMAKE_BINARY_DIR}/unity/../../../=
                    -fmacro-prefix-map=${CMAKE_BINARY_DIR}/include/tests/=)
add_link_options(-fuse-ld=lld)

if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
  # Without it g++ stops inlining in a big unity file, and a battle step takes up to 1.9 times as long.
  add_compile_options(--param=large-unit-insns=1000000)
elseif(CMAKE_CXX_COMPILER_ID STREQUAL "Clang")
  # A precompiled header from the cache has other file times than the checkout, so the compiler goes by contents.
  add_compile_options("SHELL:-Xclang -fvalidate-ast-input-files-content")
  # CMake would also pass the header by its full path; speed_up passes it by a relative one.
  set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -Xclang -include-pch -Xclang <PCH_FILE>)
endif()

# Only headers that rarely change, and in angle brackets: quotes would put the checkout's path in.
set(STANDARD_HEADERS <algorithm> <array> <cmath> <functional> <map> <memory> <optional> <string> <variant> <vector>)
set(ENGINE_HEADERS <filesystem> <future> <engine/registry/Registry.h> <engine/resources/Resources.h>
    <engine/scene/Event.h> <engine/scene/Host.h> <engine/ui/Image.h> <engine/ui/text/Text.h>
    <engine/ui/widgets/Button.h>)

# Precompiles the common headers and those given for a target, and unites its sources. Every area after the engine links
# it, so these areas share one precompiled header, and so do their tests: that of their group, "areas" or "tests".
function(speed_up target group)
  if(NOT TARGET engine OR target STREQUAL "engine")
    set(owner ${target})
    target_precompile_headers(${owner} PRIVATE ${STANDARD_HEADERS} ${ARGN})
  else()
    set(owner headers_of_${group})
    if(NOT TARGET ${owner})
      # It has no code, and its first user's options: the compiler refuses a header that was precompiled with others.
      file(CONFIGURE OUTPUT ${owner}.cpp CONTENT "")
      add_library(${owner} OBJECT ${CMAKE_BINARY_DIR}/${owner}.cpp)
      target_link_libraries(${owner} PRIVATE $<TARGET_PROPERTY:${target},LINK_LIBRARIES>)
      target_compile_options(${owner} PRIVATE $<TARGET_PROPERTY:${target},COMPILE_OPTIONS>)
      target_include_directories(${owner} PRIVATE $<TARGET_PROPERTY:${target},INCLUDE_DIRECTORIES>)
      target_precompile_headers(${owner} PRIVATE ${STANDARD_HEADERS} ${ENGINE_HEADERS} ${ARGN})
    endif()
    target_precompile_headers(${target} REUSE_FROM ${owner})
  endif()
  if(CMAKE_CXX_COMPILER_ID STREQUAL "Clang")
    set(header CMakeFiles/${owner}.dir/cmake_pch.hxx)
    target_compile_options(${target} PRIVATE "SHELL:-Xclang -include -Xclang ${header}")
    # ccache hashes this file in place of the precompiled header, which holds full paths.
    file(CONFIGURE OUTPUT ${header}.pch.sum CONTENT "ccache reads the headers themselves")
  endif()
  if(UNITY)
    unite_by_folder(${target})
  endif()
endfunction()

# Compiles the sources of each folder as one file. CMake's own unity files name their sources by full paths.
function(unite_by_folder target)
  get_target_property(sources ${target} SOURCES)
  set_source_files_properties(${sources} PROPERTIES HEADER_FILE_ONLY ON)
  foreach(source IN LISTS sources)
    file(RELATIVE_PATH name ${CMAKE_SOURCE_DIR} ${source})
    cmake_path(GET name PARENT_PATH folder)
    string(MAKE_C_IDENTIFIER ${folder} group)
    list(APPEND groups ${group})
    file(RELATIVE_PATH path ${CMAKE_BINARY_DIR}/unity ${source})
    string(APPEND text_of_${group} "#include \"${path}\"\n")
  endforeach()
  list(REMOVE_DUPLICATES groups)
  foreach(group IN LISTS groups)
    file(CONFIGURE OUTPUT unity/${group}.cpp CONTENT "${text_of_${group}}")
    target_sources(${target} PRIVATE ${CMAKE_BINARY_DIR}/unity/${group}.cpp)
  endforeach()
endfunction()

# The preset "checked" does not optimise, except these targets, where tests spend their time. They need precompiled
# headers of their own.
function(optimise_when_checked)
  if(NOT CMAKE_BUILD_TYPE)
    foreach(target IN LISTS ARGN)
      target_compile_options(${target} PRIVATE -O2)
    endforeach()
  endif()
endfunction()
