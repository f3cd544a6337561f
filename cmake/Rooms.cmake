# A room is a folder of the game. It is built as objects, since its components register themselves and nothing else
# names them, and it gets a test program of its own out of its *Test.cpp files. Rooms are listed from the bottom up:
# each may use only those listed before it.
include(GoogleTest)
set(ROOMS_SO_FAR "")

# Everybody shares one precompiled header.
add_library(prelude OBJECT ${CMAKE_SOURCE_DIR}/src/Prelude.cpp)
target_link_libraries(prelude PUBLIC house)
target_precompile_headers(prelude PRIVATE <Prelude.h>)

function(room name)
  set(sources "")
  set(tests "")
  foreach(folder ${ARGN})
    file(GLOB_RECURSE found CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${folder}/*.cpp)
    list(APPEND sources ${found})
  endforeach()
  set(all ${sources})
  set(tests ${all})
  list(FILTER tests INCLUDE REGEX "Test\\.cpp$")
  list(FILTER sources EXCLUDE REGEX "(Test|Benchmark|[Mm]ain)\\.cpp$")

  if(NOT sources)
    return()
  endif()
  add_library(${name} OBJECT ${sources})
  target_link_libraries(${name} PUBLIC house)
  target_precompile_headers(${name} REUSE_FROM prelude)
  list(APPEND ROOMS_SO_FAR ${name})
  set(ROOMS_SO_FAR ${ROOMS_SO_FAR} PARENT_SCOPE)

  if(tests)
    add_executable(${name}_tests ${tests})
    target_link_libraries(${name}_tests PRIVATE ${ROOMS_SO_FAR} GTest::gmock GTest::gtest GTest::gtest_main)
    target_precompile_headers(${name}_tests REUSE_FROM prelude)
    gtest_discover_tests(${name}_tests DISCOVERY_MODE PRE_TEST WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
                         PROPERTIES TIMEOUT 120 ENVIRONMENT
                         "LSAN_OPTIONS=suppressions=${CMAKE_SOURCE_DIR}/tools/leaks.txt:print_suppressions=0")
  endif()

endfunction()
