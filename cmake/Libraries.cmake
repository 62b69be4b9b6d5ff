# The libraries, grouped by what a room needs them for. All are packages of Debian 12 (the file packages), and headers of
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

foreach(module sdl2 epoxy freetype2 harfbuzz icu-uc libavformat libavcodec libavutil libswscale libswresample
               libcurl sqlite3 cpp-httplib)
    string(MAKE_C_IDENTIFIER ${module} id)
    pkg_check_modules(${id} REQUIRED IMPORTED_TARGET ${module})
endforeach()

find_library(RECAST Recast REQUIRED)
find_library(DETOUR Detour REQUIRED)
find_library(GMP gmp REQUIRED)

platform(platform_base       fmt::fmt ZLIB::ZLIB OpenSSL::Crypto)
# OpenGL ES 3 runs on phones, desktops and, by Mesa, without a graphics card.
platform(platform_picture    PkgConfig::sdl2 PkgConfig::epoxy)
# 14 languages need real shaping and line breaks.
platform(platform_text       PkgConfig::freetype2 PkgConfig::harfbuzz PkgConfig::icu_uc)
platform(platform_letters    PkgConfig::icu_uc)
# Finds a way in microseconds, and is rebuilt while people walk.
platform(platform_navigation ${RECAST} ${DETOUR})
# One reader for every format, and encoders for films of the player's own.
platform(platform_sound      PkgConfig::sdl2 PkgConfig::libavformat PkgConfig::libavcodec PkgConfig::libavutil
                             PkgConfig::libswscale PkgConfig::libswresample)
# Amounts have no limit.
platform(platform_numbers    ${GMP})
platform(platform_net        PkgConfig::libcurl OpenSSL::Crypto)
# Small, and loses nothing when it is killed.
platform(platform_server     PkgConfig::cpp_httplib PkgConfig::sqlite3 OpenSSL::SSL)
