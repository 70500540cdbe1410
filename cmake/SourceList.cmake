# source_list(variable name source...): writes the list to a file and names it in the variable. What is made from all
# sources of a folder depends on this file, too: a source that is deleted changes no other file, but it changes the list.
function(source_list variable name)
  set(path ${CMAKE_BINARY_DIR}/sources/${name}.txt)
  file(CONFIGURE OUTPUT ${path} CONTENT "${ARGN}" @ONLY)
  set(${variable} ${path} PARENT_SCOPE)
endfunction()
