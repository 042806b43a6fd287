# joined_sources(OUT FOLDER...) lists every .cpp below the folders, joined a few to a compilation unit.
#
# Joining makes a full build about four times as fast. Its price: file-level names must be unique within a folder.
# Units never span folders and name their files from the root, so the compiler's cache serves every checkout.
function(joined_sources out)
    set(files_per_unit 8)
    list(TRANSFORM ARGN REPLACE "(.+)" "${PROJECT_SOURCE_DIR}/\\1/*.cpp" OUTPUT_VARIABLE patterns)
    file(GLOB_RECURSE files RELATIVE ${PROJECT_SOURCE_DIR} CONFIGURE_DEPENDS ${patterns})
    list(FILTER files EXCLUDE REGEX "/main\\.cpp$")

    set(units)
    foreach(file ${files})
        cmake_path(GET file PARENT_PATH folder)
        string(MAKE_C_IDENTIFIER ${folder} folder)
        list(LENGTH seen_${folder} place)
        list(APPEND seen_${folder} ${file})
        math(EXPR number "${place} / ${files_per_unit}")
        list(APPEND units ${folder}_${number})
        string(APPEND text_${folder}_${number} "#include \"${file}\"\n")
    endforeach()

    list(REMOVE_DUPLICATES units)
    foreach(unit ${units})
        file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/joined/${unit}.cpp CONTENT "${text_${unit}}")
    endforeach()
    list(TRANSFORM units REPLACE "(.+)" "${PROJECT_BINARY_DIR}/joined/\\1.cpp")
    set(${out} ${units} PARENT_SCOPE)
endfunction()
