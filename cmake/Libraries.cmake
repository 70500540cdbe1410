find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
pkg_check_modules(ENGINE_LIBS REQUIRED IMPORTED_TARGET
  sdl2 glesv2 egl freetype2 harfbuzz fribidi openal vorbisfile pugixml fmt rlottie zlib)
pkg_check_modules(NET_LIBS REQUIRED IMPORTED_TARGET libcurl libcrypto zlib liblz4 libzip)
