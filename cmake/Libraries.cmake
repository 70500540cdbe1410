find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
pkg_check_modules(ENGINE_LIBS REQUIRED IMPORTED_TARGET
  sdl2 glesv2 egl freetype2 harfbuzz fribidi openal pugixml fmt zlib liblz4 vpx)
pkg_check_modules(OPUS REQUIRED opusfile)
find_library(WEBM_LIBRARY webm REQUIRED)  # it has no pkg-config file
pkg_check_modules(NET_LIBS REQUIRED IMPORTED_TARGET libcurl libcrypto zlib liblz4 libzip)
pkg_check_modules(SERVER_LIBS REQUIRED IMPORTED_TARGET cpp-httplib sqlite3)
pkg_check_modules(PNG REQUIRED IMPORTED_TARGET libpng)
pkg_check_modules(JPEG REQUIRED libjpeg)

# Whoever builds without ./play or ./test gets the art sets here.
execute_process(COMMAND ${CMAKE_SOURCE_DIR}/tools/install_art COMMAND_ERROR_IS_FATAL ANY)
set_property(DIRECTORY ${CMAKE_SOURCE_DIR} APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS
  ${CMAKE_SOURCE_DIR}/tools/art/package-lock.json)

# The debug menu's Packages page shows what the game was built with. By the end, every folder has named its libraries.
function(write_pack_info)
  set(libraries)
  get_cmake_property(variables CACHE_VARIABLES)
  foreach(variable IN LISTS variables)
    if(variable MATCHES "^[A-Z]+_LIBS_([a-z].*)_VERSION$")
      list(APPEND libraries "${CMAKE_MATCH_1} ${${variable}}\n")
    endif()
  endforeach()
  list(SORT libraries)
  list(REMOVE_DUPLICATES libraries)
  list(JOIN libraries "" text)
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/assets/pack.info
       CONTENT "${CMAKE_CXX_COMPILER_ID} ${CMAKE_CXX_COMPILER_VERSION}\n${text}" @ONLY)
endfunction()
cmake_language(DEFER CALL write_pack_info)
