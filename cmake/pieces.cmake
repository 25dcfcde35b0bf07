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

# What a room hides: a file that has an include only from its neighbours. This target compiles each by itself. A source
# file includes its own header first, so only headers without one are compiled, too.
function(add_each_file_alone target)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS src/*.cpp sandbox/*.cpp tools/*.cpp tests/*.cpp bench/*.cpp)
  file(GLOB_RECURSE headers CONFIGURE_DEPENDS src/*.h sandbox/*.h tools/*.h tests/*.h bench/*.h)
  foreach(source ${sources})
    cmake_path(REPLACE_EXTENSION source h)
    list(REMOVE_ITEM headers ${source})
  endforeach()
  set_source_files_properties(${headers} PROPERTIES LANGUAGE CXX)
  add_library(${target} OBJECT EXCLUDE_FROM_ALL ${headers} ${sources})
  target_compile_options(${target} PRIVATE -O0 -g0 -w)
  target_link_libraries(${target} PRIVATE ${ARGN})
endfunction()
