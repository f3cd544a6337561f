# The precompiled headers of src/prelude/. Whoever uses one is optimised as it is.
# CMake would also name the header by its whole path, and no two checkouts would share a compiled file.
set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -Xclang -include-pch -Xclang <PCH_FILE>)

function(prelude name header optimisation)
  add_library(${name} OBJECT ${CMAKE_SOURCE_DIR}/src/prelude/Prelude.cpp)
  target_link_libraries(${name} PUBLIC house)
  target_precompile_headers(${name} PRIVATE <prelude/${header}>)
  target_compile_options(${name} PRIVATE ${optimisation})
  # It names the files of this very checkout, so it never comes from the cache.
  set_target_properties(${name} PROPERTIES CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/tools/precompile.sh
                                           OPTIMISATION ${optimisation})
endfunction()

function(use_prelude target name)
  get_target_property(optimisation ${name} OPTIMISATION)
  target_compile_options(${target} PRIVATE ${optimisation})
  target_precompile_headers(${target} REUSE_FROM ${name})
endfunction()

prelude(engine_prelude Standard.h ${ENGINE_OPTIMISATION})
prelude(rooms_prelude Rooms.h ${ROOMS_OPTIMISATION})
prelude(tests_prelude Tests.h -O0)
target_link_libraries(tests_prelude PRIVATE GTest::gmock GTest::gtest)
