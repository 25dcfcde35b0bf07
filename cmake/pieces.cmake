# Most of what a small file costs is reading the same headers again. So the files of a folder, and of those beside
# it when they are few, are compiled together, as one piece. Names in their unnamed namespaces must differ.
set(FILES_A_PIECE 8 CACHE STRING "After so many files the next folder begins a new piece")

function(build_in_pieces target)
  set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
  get_target_property(sources ${target} SOURCES)
  set(last "")
  set(files 0)
  foreach(source ${sources})
    cmake_path(GET source PARENT_PATH folder)
    if(NOT folder STREQUAL last AND (files EQUAL 0 OR files GREATER_EQUAL FILES_A_PIECE))
      cmake_path(RELATIVE_PATH folder BASE_DIRECTORY ${CMAKE_SOURCE_DIR} OUTPUT_VARIABLE piece)
      string(REPLACE "/" "-" piece ${piece})
      set(files 0)
    endif()
    set(last ${folder})
    math(EXPR files "${files} + 1")
    set_source_files_properties(${source} TARGET_DIRECTORY ${target} PROPERTIES UNITY_GROUP ${piece})
  endforeach()
endfunction()

# These bring the largest headers of all, and wait for the net most of the time.
set_source_files_properties(src/engine/web/websocket.cpp sandbox/web/server.cpp
  PROPERTIES SKIP_UNITY_BUILD_INCLUSION ON COMPILE_OPTIONS $<$<CONFIG:Release>:-O1>)
