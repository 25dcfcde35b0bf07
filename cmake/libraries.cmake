# The outside libraries, all from Debian. Game code never includes them: each is
# wrapped by the engine layer.
find_package(PkgConfig REQUIRED)
find_package(pugixml REQUIRED)
find_package(simdjson REQUIRED)
find_package(spdlog REQUIRED)
find_package(Boost REQUIRED)
find_package(Threads REQUIRED)
pkg_check_modules(packages REQUIRED IMPORTED_TARGET
  sdl2 glesv2 freetype2 icu-uc icu-i18n libzip libcurl libcrypto libssl openal sndfile libpng libwebp)

add_library(libraries INTERFACE)
target_link_libraries(libraries INTERFACE PkgConfig::packages pugixml::pugixml simdjson::simdjson
  spdlog::spdlog Boost::boost Threads::Threads DetourTileCache Detour)

# Only the content packer draws pictures, writes sounds and bakes the grounds of fields.
pkg_check_modules(makers REQUIRED IMPORTED_TARGET harfbuzz librsvg-2.0 ogg)
