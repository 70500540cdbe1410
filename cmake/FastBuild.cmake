# Compiling in batches, with precompiled system headers, makes a cold build four times cheaper.
#
# CMake's own UNITY_BUILD and target_precompile_headers write the checkout's path into what they generate, so ccache
# could share nothing between two checkouts. What is generated here has the same bytes everywhere.

option(VELLICOR_FAST_BUILD "Compile in batches, with precompiled headers" ON)

set(smallest_batch_folder 6)

# What is being worked on is compiled by itself, so that a changed line doesn't compile a whole batch again. tools/build
# lists the sources that differ from the last commit, but none before the whole suite runs.
set(changed_list ${CMAKE_BINARY_DIR}/changed-sources.txt)
if(NOT EXISTS ${changed_list})
  file(TOUCH ${changed_list})
endif()
file(STRINGS ${changed_list} changed_sources)
list(TRANSFORM changed_sources PREPEND ${CMAKE_SOURCE_DIR}/)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${changed_list})

# batch_sources(variable name include-folder most): replaces the sources in the variable by generated files that
# include at most `most` of them. A batch holds sources of one folder; small folders join their top folder.
function(batch_sources variable name root most)
  set(folders)
  foreach(source IN LISTS ${variable})
    file(RELATIVE_PATH path ${root} ${source})
    get_filename_component(folder ${path} DIRECTORY)
    list(APPEND folders ${folder})
    list(APPEND in_folder_${folder} ${path})
  endforeach()
  list(REMOVE_DUPLICATES folders)

  set(groups)
  foreach(folder IN LISTS folders)
    set(group ${folder})
    list(LENGTH in_folder_${folder} count)
    if(count LESS smallest_batch_folder)
      string(REGEX MATCH "^(tests/)?[^/]+|^tests$" group ${folder})
    endif()
    list(APPEND groups ${group})
    list(APPEND in_group_${group} ${in_folder_${folder}})
  endforeach()
  list(REMOVE_DUPLICATES groups)

  set(batches)
  foreach(group IN LISTS groups)
    list(LENGTH in_group_${group} count)
    math(EXPR parts "(${count} + ${most} - 1) / ${most}")
    string(REPLACE "/" "-" stem ${group})
    foreach(part RANGE 1 ${parts})
      math(EXPR first "(${part} - 1) * ${count} / ${parts}")
      math(EXPR length "${part} * ${count} / ${parts} - ${first}")
      list(SUBLIST in_group_${group} ${first} ${length} together)
      foreach(path IN LISTS together)
        if(${root}/${path} IN_LIST changed_sources)
          list(REMOVE_ITEM together ${path})
          string(REPLACE "/" "-" alone ${path})
          add_batch(${name}/${alone} ${path})
        endif()
      endforeach()
      add_batch(${name}/${stem}-${part}.cpp ${together})
    endforeach()
  endforeach()
  set(${variable} ${batches} PARENT_SCOPE)
endfunction()

# add_batch(name path...): generates a file that includes these sources, and adds it to `batches`.
macro(add_batch name)
  set(lines ${ARGN})
  list(TRANSFORM lines REPLACE ".+" "#include \"\\0\"\n")
  list(JOIN lines "" text)
  file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/batches/${name} CONTENT "${text}" @ONLY)
  list(APPEND batches ${CMAKE_BINARY_DIR}/batches/${name})
endmacro()

# precompile(name header...): makes build/<preset>/<name>.pch from these files of cmake/. The compiler reads them from
# its standard input and runs in the file system's root, which keeps the checkout's path out of the result.
function(precompile name)
  string(TOUPPER "${CMAKE_BUILD_TYPE}" type)
  separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${type}}")
  get_directory_property(options COMPILE_OPTIONS)
  list(TRANSFORM ARGN PREPEND ${CMAKE_SOURCE_DIR}/cmake/ OUTPUT_VARIABLE headers)
  set(stem ${CMAKE_BINARY_DIR}/${name})
  add_custom_command(
    OUTPUT ${stem}.pch
    COMMAND cat ${headers} | ${CMAKE_CXX_COMPILER} ${flags} ${options} -std=c++${CMAKE_CXX_STANDARD}
            -fpch-instantiate-templates -Xclang -fno-pch-timestamp -MD -MF ${stem}.d -x c++-header - -o ${stem}.pch
    DEPENDS ${headers}
    DEPFILE ${stem}.d
    WORKING_DIRECTORY /
    COMMENT "Precompiling the ${name} headers"
    VERBATIM)
  add_custom_target(precompiled_${name} DEPENDS ${stem}.pch)
endfunction()

if(VELLICOR_FAST_BUILD)
  precompile(common CommonHeaders.h)
  if(VELLICOR_TESTS)
    precompile(testing CommonHeaders.h TestingHeaders.h)
  endif()
endif()

# compile_fast(target [ROOT include-folder] [HEADERS common|testing] [BATCH most]): has the target's sources compiled
# in batches, with precompiled headers. The sources must be given by absolute paths below the include folder.
function(compile_fast target)
  if(NOT VELLICOR_FAST_BUILD)
    return()
  endif()
  cmake_parse_arguments(FAST "" "ROOT;HEADERS;BATCH" "" ROOT ${CMAKE_SOURCE_DIR} HEADERS common BATCH 16 ${ARGN})
  get_target_property(sources ${target} SOURCES)
  batch_sources(sources ${target} ${FAST_ROOT} ${FAST_BATCH})
  set_target_properties(${target} PROPERTIES SOURCES "${sources}")

  set(headers ${CMAKE_BINARY_DIR}/${FAST_HEADERS}.pch)
  target_compile_options(${target} PRIVATE "SHELL:-include-pch \"${headers}\"")
  set_source_files_properties(${sources} PROPERTIES OBJECT_DEPENDS ${headers})
  add_dependencies(${target} precompiled_${FAST_HEADERS})
endfunction()
