# A room is a folder of the game, named by its path below src/. It is built as objects, since its components register
# themselves and nothing else names them. Rooms are listed from the bottom up: each may use only those before it.
include(GoogleTest)
set(ROOMS_SO_FAR "")
set(TESTS_SO_FAR "")
set(SECONDS_FOR_A_TEST 300)
if(CMAKE_BUILD_TYPE STREQUAL Sanitize)
  set(SECONDS_FOR_A_TEST 900)  # a machine's million spins take up to three minutes there
endif()

function(room path)
  set(folder ${CMAKE_SOURCE_DIR}/src/${path})
  if(path STREQUAL desk)
    set(folder ${CMAKE_SOURCE_DIR}/desk)
  endif()
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
  set(tests ${sources})
  list(FILTER tests INCLUDE REGEX "Test\\.cpp$")
  list(FILTER sources EXCLUDE REGEX "(Test|Benchmark|/FilmModule|/Main)\\.cpp$")
  set(TESTS_SO_FAR ${TESTS_SO_FAR} ${tests} PARENT_SCOPE)
  if(NOT sources)
    return()
  endif()

  string(REPLACE / _ name ${path})
  add_library(${name} OBJECT ${sources})
  target_link_libraries(${name} PUBLIC house)
  if(path STREQUAL engine)
    use_prelude(${name} engine_prelude)
  else()
    use_prelude(${name} rooms_prelude)
  endif()
  set(ROOMS_SO_FAR ${ROOMS_SO_FAR} ${name} PARENT_SCOPE)
endfunction()

# One program for the *Test.cpp files of the rooms since the last such program, and for the sources that are named.
# It links the rooms so far.
function(test_program name)
  add_executable(${name} ${TESTS_SO_FAR} ${ARGN} ${CMAKE_SOURCE_DIR}/src/prelude/TestMain.cpp)
  set(TESTS_SO_FAR "" PARENT_SCOPE)
  target_link_libraries(${name} PRIVATE ${ROOMS_SO_FAR} GTest::gmock GTest::gtest)
  use_prelude(${name} tests_prelude)
  gtest_discover_tests(${name} DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60 WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
                       PROPERTIES LABELS ${name} FIXTURES_SETUP ${name} TIMEOUT ${SECONDS_FOR_A_TEST} ENVIRONMENT
                       "LSAN_OPTIONS=suppressions=tools/leaks.txt:print_suppressions=0"
                       ENVIRONMENT_MODIFICATION "JOURNEY_REACHED=set:${CMAKE_BINARY_DIR}/reached")
endfunction()
