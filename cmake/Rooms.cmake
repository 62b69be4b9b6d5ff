# A room is a folder of sources and one object library: everything in it is linked, so what registers itself is there.
# Sub-folders that are rooms of their own are left out of it.
# HEADERS names precompiled ones to use in place of the standard headers.
set(ROOM_FOLDERS "" CACHE INTERNAL "")
set(GAME_ROOMS "" CACHE INTERNAL "")

add_library(room_base INTERFACE)
target_include_directories(room_base INTERFACE ${CMAKE_SOURCE_DIR}/src)

function(room name folder)
    cmake_parse_arguments(ROOM "" "HEADERS" "" ${ARGN})
    file(GLOB sources CONFIGURE_DEPENDS ${folder}/*.cpp)
    if(NOT sources)
        return()
    endif()
    add_library(${name} OBJECT ${sources})
    target_link_libraries(${name} PUBLIC room_base ${ROOM_UNPARSED_ARGUMENTS})
    if(ROOM_HEADERS)
        use_headers(${name} ${ROOM_HEADERS})
    else()
        standard_headers(${name})
    endif()
    set(GAME_ROOMS ${GAME_ROOMS} ${name} CACHE INTERNAL "")
endfunction()

# The standard headers are compiled once and shared by every room.
function(standard_headers name)
    if(NOT TARGET standard_headers)
        precompiled_headers(standard_headers "")
    endif()
    use_headers(${name} standard_headers)
endfunction()

# Compiles the standard headers and some more, named as in an #include. Their bytes differ from folder to folder, so the
# compile cache gets a sum of all the text in them instead.
function(precompiled_headers name more)
    set(source ${CMAKE_BINARY_DIR}/${name}.cpp)
    set(headers <standard_headers.h> ${more})
    file(CONFIGURE OUTPUT ${source} CONTENT "")  # written once, or each run of CMake would have it compiled again
    add_library(${name} OBJECT ${source})
    target_link_libraries(${name} PRIVATE room_base)
    target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR}/cmake)
    target_precompile_headers(${name} PRIVATE ${headers})

    # Paths lead from the folder of the build, as the shell would take some names of this one for orders.
    set(compiled CMakeFiles/${name}.dir/cmake_pch.hxx.pch)
    cmake_path(RELATIVE_PATH CMAKE_SOURCE_DIR BASE_DIRECTORY ${CMAKE_CURRENT_BINARY_DIR} OUTPUT_VARIABLE top)
    list(TRANSFORM headers PREPEND "-include;")
    string(REGEX REPLACE "[<>]" "" headers "${headers}")
    add_custom_command(OUTPUT ${compiled}.sum DEPENDS ${CMAKE_CURRENT_BINARY_DIR}/${compiled}
        COMMAND ${CMAKE_CXX_COMPILER} -std=c++20 -I${top}/src -I${top}/cmake ${headers} -E -P -x c++ /dev/null
                | sha256sum > ${compiled}.sum)
    add_custom_target(${name}_sum DEPENDS ${compiled}.sum)
endfunction()

function(use_headers name headers)
    target_precompile_headers(${name} REUSE_FROM ${headers})
    add_dependencies(${name} ${headers}_sum)
endfunction()

# A program from one file or a folder, and the rooms that it is made of.
# HEADERS names precompiled ones to use in place of the standard headers.
function(program name source)
    cmake_parse_arguments(PROGRAM "" "" "ROOMS;LIBS;HEADERS" ${ARGN})
    get_filename_component(source ${source} ABSOLUTE)
    if(IS_DIRECTORY ${source})
        file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${source}/*.cpp)
    elseif(EXISTS ${source})
        set(sources ${source})
    endif()
    if(NOT sources)
        return()
    endif()
    add_executable(${name} ${sources})
    target_link_libraries(${name} PRIVATE room_base ${PROGRAM_LIBS})
    foreach(room ${PROGRAM_ROOMS})
        if(TARGET ${room})
            target_link_libraries(${name} PRIVATE ${room})
        endif()
    endforeach()
    if(PROGRAM_HEADERS)
        use_headers(${name} ${PROGRAM_HEADERS})
    else()
        standard_headers(${name})
    endif()
    set_target_properties(${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR})
endfunction()
