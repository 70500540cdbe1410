# What the content server hands out: served/ of the packed assets, under the same paths as here.
#
#   NAME.pack.json   becomes the file NAME: a Kiv or Marlo package, or a binary record (tools/packages/Recipe.h)
#   NAME.bundle/     becomes the bundle NAME.bundle, from templates/, settings/, art/ and fonts.txt as in assets/
#                    itself; each folder texts/ASSET/ of files like those of assets/texts becomes the asset ASSET,
#                    and each clips/MOTION.json the videos clips/MOTION/DRAWING (tools/clips/Motion.h)
#   events/NAME/     is a live event, and events/calendar.json says when it runs (tools/packages/Events.h)
#   NAME.award.svg   a square drawing, or a link to one, becomes NAME/thumbnail.bundle and NAME/full_screen.bundle
#
# Other files are only there for recipes to name. What lies in resources/ is also a remote resource, with its path
# from there as its id; a bundle's id may omit ".bundle".
set(served_parts ${CMAKE_BINARY_DIR}/served-parts)
file(GLOB_RECURSE served_sources CONFIGURE_DEPENDS RELATIVE ${CMAKE_CURRENT_LIST_DIR} ${CMAKE_CURRENT_LIST_DIR}/*)
set(served_bundles ${served_sources})
list(FILTER served_bundles INCLUDE REGEX "\\.bundle/")
list(TRANSFORM served_bundles REPLACE "\\.bundle/.*" ".bundle")
list(REMOVE_DUPLICATES served_bundles)
list(TRANSFORM served_sources PREPEND ${CMAKE_CURRENT_LIST_DIR}/)

set(no_icons ${served_parts}/icons.txt)
file(CONFIGURE OUTPUT ${no_icons} CONTENT "# Served bundles use the shipped icons.\n")

source_list(served_list served ${served_sources})

# Pictures are cached by all that they are made from, as the game's own are.
set(picture_makers ${atlas_makers})
list(FILTER picture_makers EXCLUDE REGEX "^assets/")

# Films the drawings of one motion into a folder. The clips are cached by the motion, its drawings and the tool.
file(GLOB clip_makers RELATIVE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/tools/clips/* ${CMAKE_SOURCE_DIR}/tools/assets/Drawing.cpp)
function(add_clips motion folder)
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${motion})
  file(READ ${CMAKE_SOURCE_DIR}/${motion} text)
  string(REGEX MATCHALL "[^\"]+\\.svg" inputs "${text}")
  get_filename_component(beside ${motion} DIRECTORY)
  list(TRANSFORM inputs PREPEND ${beside}/)
  list(APPEND inputs ${motion} ${clip_makers})
  list(TRANSFORM inputs PREPEND ${CMAKE_SOURCE_DIR}/ OUTPUT_VARIABLE input_paths)
  add_custom_command(
    OUTPUT ${folder}/filmed
    COMMAND ${CMAKE_COMMAND} -E rm -rf ${folder}
    COMMAND tools/cached ${folder} ${inputs} -- $<TARGET_FILE:vellicor_clips> {} ${motion}
    COMMAND ${CMAKE_COMMAND} -E touch ${folder}/filmed
    DEPENDS ${input_paths}
    WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
    COMMENT "Filming ${motion}"
    VERBATIM)
endfunction()

set(served_inputs)
foreach(name IN LISTS served_bundles)
  set(source assets/served/${name})
  set(part ${served_parts}/${name})
  set(commands COMMAND vellicor_pack data ${part}/data ${source})
  if(EXISTS ${CMAKE_SOURCE_DIR}/${source}/art)
    file(GLOB_RECURSE drawings RELATIVE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/${source}/art/*)
    list(APPEND commands
         COMMAND tools/cached ${part} ${drawings} ${picture_makers} -- $<TARGET_FILE:vellicor_pack> pictures {}/pictures
                 ${source}/art ${no_icons} ${art_sets}/ph/icons.json)
  endif()
  if(EXISTS ${CMAKE_SOURCE_DIR}/${source}/fonts.txt)
    list(APPEND commands COMMAND vellicor_pack fonts ${part}/fonts ${source}/fonts.txt /usr/share/fonts/truetype)
  endif()
  file(GLOB_RECURSE inputs ${CMAKE_SOURCE_DIR}/${source}/*)
  add_custom_command(
    OUTPUT ${part}/data
    ${commands}
    DEPENDS vellicor_pack ${inputs} ${served_list}
    WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
    COMMENT "Packing ${name}"
    VERBATIM)
  list(APPEND served_inputs ${part}/data)
  file(GLOB motions RELATIVE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/${source}/clips/*.json)
  foreach(motion IN LISTS motions)
    get_filename_component(motion_name ${motion} NAME_WE)
    add_clips(${motion} ${part}/clips/${motion_name})
    list(APPEND served_inputs ${part}/clips/${motion_name}/filmed)
  endforeach()
endforeach()

set(served_awards ${served_sources})
list(FILTER served_awards INCLUDE REGEX "\\.award\\.svg$")
set(award_sizes thumbnail full_screen)
set(award_points 160 280)
foreach(source IN LISTS served_awards)
  file(RELATIVE_PATH name ${CMAKE_CURRENT_LIST_DIR} ${source})
  string(REPLACE ".award.svg" "" name ${name})
  foreach(size points IN ZIP_LISTS award_sizes award_points)
    set(part ${served_parts}/${name}/${size}.bundle)
    add_custom_command(
      OUTPUT ${part}/pictures
      COMMAND ${CMAKE_COMMAND} -E make_directory ${part}/art
      COMMAND sed -e "1s/ width=.[0-9]*. height=.[0-9]*. viewBox/ viewBox/"
              -e "1s/<svg /<svg width='${points}' height='${points}' /" ${source} > ${part}/art/award.svg
      COMMAND ${CMAKE_COMMAND} -E chdir ${part}  # the bundle names its drawing by the path that is given here
              $<TARGET_FILE:vellicor_pack> pictures pictures art ${no_icons} ${CMAKE_SOURCE_DIR}/${art_sets}/ph/icons.json
      DEPENDS vellicor_pack ${source}
      WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
      COMMENT "Packing ${name}/${size}"
      VERBATIM)
    list(APPEND served_inputs ${part}/pictures)
  endforeach()
endforeach()

set(served_languages assets/settings/texts/Languages.xml)
add_custom_command(
  OUTPUT ${served_parts}/packed
  COMMAND vellicor_packages assets/served ${served_parts} ${packed} ${served_languages}
  COMMAND ${CMAKE_COMMAND} -E touch ${served_parts}/packed
  DEPENDS vellicor_packages ${served_list} ${served_sources} ${served_inputs} ${bundles}
          ${CMAKE_SOURCE_DIR}/${served_languages} ${CMAKE_SOURCE_DIR}/assets/levels/catalogue/secret.json
          ${CMAKE_SOURCE_DIR}/assets/levels/catalogue/events.json
          ${CMAKE_SOURCE_DIR}/assets/levels/catalogue/world-map.json
  WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
  COMMENT "Packing what the servers hand out"
  VERBATIM)
list(APPEND bundles ${served_parts}/packed)
