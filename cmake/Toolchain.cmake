# One way to compile: C++20, every warning an error, the mold linker where it is there.
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_CXX_SCAN_FOR_MODULES OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

if(NOT CMAKE_CXX_COMPILER_ID STREQUAL "Clang" OR CMAKE_CXX_COMPILER_VERSION VERSION_LESS 19)
    message(FATAL_ERROR "Brinefold needs clang 19 or newer: older compilers miscompile its routines. ./play and ./test choose it.")
endif()

add_compile_options(-Wall -Wextra -Werror -Wno-missing-designated-field-initializers -fno-math-errno -ffp-contract=off)
# Some libraries ask for this, and all that shares a precompiled header has to be compiled alike.
add_compile_options(-pthread)
add_link_options(-fuse-ld=mold)

option(SANITIZE "Build with the address and undefined-behaviour sanitizers" OFF)
if(SANITIZE)
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined -fno-omit-frame-pointer)
    add_link_options(-fsanitize=address,undefined)
endif()

# What is compiled in one checkout serves all others on this machine: paths are relative, and the precompiled header is
# known by the sum of what went into it (see Rooms.cmake) instead of by its bytes.
add_compile_options(-ffile-prefix-map=${CMAKE_SOURCE_DIR}/=)
# What the compiler and the cache want to be told. env says it, since the shell takes a quoted word for a command, and the
# name of this folder may need quotes.
set(CMAKE_CXX_COMPILER_LAUNCHER env GLIBC_TUNABLES=glibc.malloc.hugetlb=1)  # large pages: a fifth less time
find_program(CCACHE ccache)
if(CCACHE)
    list(APPEND CMAKE_CXX_COMPILER_LAUNCHER
        CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime CCACHE_BASEDIR=${CMAKE_SOURCE_DIR}
        CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 CCACHE_DEPEND=1 ${CCACHE})
    add_compile_options("SHELL:-Xclang -fno-pch-timestamp")
    # Said in this way, ccache understands it.
    set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -include-pch <PCH_FILE>)
endif()

# Ninja can't read the paths of included files with one of these letters in them: there they lead from the build's folder.
if(CMAKE_SOURCE_DIR MATCHES "[&']")
    string(REPLACE " " "\\\\ " folder ${CMAKE_SOURCE_DIR})
    file(WRITE ${CMAKE_BINARY_DIR}/included.sed "s|${folder}/|../../|g\n")
    list(APPEND CMAKE_CXX_COMPILE_OBJECT "sed -i -f included.sed $DEP_FILE")
endif()
