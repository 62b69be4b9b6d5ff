# The libraries, grouped by what a room needs them for. All are packages of Debian (the file packages), and headers of
# theirs stay in few .cpp files. The object tree, the interface, ray casts, the mixer and the reader of models are our own:
# packages fitted less well than a few hundred lines.
find_package(PkgConfig REQUIRED)
find_package(ZLIB REQUIRED)
find_package(OpenSSL REQUIRED)
find_package(fmt REQUIRED)

function(platform name)
    add_library(${name} INTERFACE)
    target_link_libraries(${name} INTERFACE ${ARGN})
endfunction()

# Asked for together, since each question takes a while.
pkg_check_modules(picture REQUIRED IMPORTED_TARGET sdl2 epoxy x11)
pkg_check_modules(sound   REQUIRED IMPORTED_TARGET libpulse)
pkg_check_modules(text    REQUIRED IMPORTED_TARGET freetype2 harfbuzz)
pkg_check_modules(letters REQUIRED IMPORTED_TARGET icu-uc)
pkg_check_modules(film    REQUIRED IMPORTED_TARGET libavformat libavcodec libavutil libswscale libswresample)
pkg_check_modules(net     REQUIRED IMPORTED_TARGET libcurl)
pkg_check_modules(server  REQUIRED IMPORTED_TARGET cpp-httplib sqlite3)

find_library(RECAST Recast REQUIRED)
find_library(DETOUR Detour REQUIRED)
find_library(GMP gmp REQUIRED)

platform(platform_base       fmt::fmt ZLIB::ZLIB OpenSSL::Crypto)
# OpenGL ES 3 runs on phones, desktops and, by Mesa, without a graphics card.
platform(platform_picture    PkgConfig::picture)
# 14 languages need real shaping and line breaks.
platform(platform_text       PkgConfig::text PkgConfig::letters)
platform(platform_letters    PkgConfig::letters)
# Finds a way in microseconds, and is rebuilt while people walk.
platform(platform_navigation ${RECAST} ${DETOUR})
# One reader for every format, and encoders for films of the player's own. SDL plays, and has libpulse with it.
platform(platform_sound      PkgConfig::picture PkgConfig::film PkgConfig::sound)
# Amounts have no limit.
platform(platform_numbers    ${GMP})
platform(platform_net        PkgConfig::net OpenSSL::Crypto)
# Small, and loses nothing when it is killed.
platform(platform_server     PkgConfig::server OpenSSL::SSL)
