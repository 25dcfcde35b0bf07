# Most of what a small file costs is reading the same headers again. So a room, the first two folders below src/,
# sandbox/, tools/ or tests/, is compiled as one piece, and a new file can only meet its own room: names in unnamed
# namespaces differ within one.
#
# The largest rooms are cut, so that a changed file is compiled soon: these folders are pieces of their own.
set(LARGE_FOLDERS
  "src/screens/(battlescene/hud|growth/altar|guild/institution|roster/pets|world/(stages|tutorial))")

function(build_in_pieces target)
  set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
  get_target_property(sources ${target} SOURCES)
  foreach(source ${sources})
    cmake_path(GET source PARENT_PATH folder)
    cmake_path(RELATIVE_PATH folder BASE_DIRECTORY ${CMAKE_SOURCE_DIR})
    string(REGEX MATCH "^(${LARGE_FOLDERS}|[^/]+(/[^/]+)?(/[^/]+)?)" piece ${folder})
    string(REPLACE "/" "-" piece ${piece})
    set_source_files_properties(${source} TARGET_DIRECTORY ${target} PROPERTIES UNITY_GROUP ${piece})
  endforeach()
endfunction()

# These bring the largest headers of all, and wait for the net most of the time.
set_source_files_properties(src/engine/web/websocket.cpp sandbox/web/server.cpp
  PROPERTIES SKIP_UNITY_BUILD_INCLUSION ON COMPILE_OPTIONS $<$<CONFIG:Release>:-O1>)
