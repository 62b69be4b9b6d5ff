# The libraries, grouped by what a room needs them for. ARCHITECTURE.md says why each was chosen.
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
platform(platform_picture    PkgConfig::sdl2 PkgConfig::epoxy)
platform(platform_text       PkgConfig::freetype2 PkgConfig::harfbuzz PkgConfig::icu_uc)
platform(platform_letters    PkgConfig::icu_uc)
platform(platform_navigation ${RECAST} ${DETOUR})
platform(platform_sound      PkgConfig::sdl2 PkgConfig::libavformat PkgConfig::libavcodec PkgConfig::libavutil
                             PkgConfig::libswscale PkgConfig::libswresample)
platform(platform_numbers    ${GMP})
platform(platform_net        PkgConfig::libcurl OpenSSL::Crypto)
platform(platform_server     PkgConfig::cpp_httplib PkgConfig::sqlite3 OpenSSL::SSL)
