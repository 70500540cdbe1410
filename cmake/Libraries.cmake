find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
pkg_check_modules(ENGINE_LIBS REQUIRED IMPORTED_TARGET
  sdl2 glesv2 egl freetype2 harfbuzz fribidi openal vorbisfile pugixml fmt zlib liblz4 vpx)
find_library(WEBM_LIBRARY webm REQUIRED)  # it has no pkg-config file
pkg_check_modules(NET_LIBS REQUIRED IMPORTED_TARGET libcurl libcrypto zlib liblz4 libzip)
pkg_check_modules(SERVER_LIBS REQUIRED IMPORTED_TARGET cpp-httplib sqlite3)
pkg_check_modules(PNG REQUIRED IMPORTED_TARGET libpng)

# Whoever builds without ./play or ./test gets the art sets here.
execute_process(COMMAND ${CMAKE_SOURCE_DIR}/tools/install_art COMMAND_ERROR_IS_FATAL ANY)
set_property(DIRECTORY ${CMAKE_SOURCE_DIR} APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS
  ${CMAKE_SOURCE_DIR}/tools/art/package-lock.json)
