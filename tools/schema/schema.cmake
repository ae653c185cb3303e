# What tools/schema makes of schema/: a header per schema file, and sources for two floors.
file(GLOB_RECURSE SCHEMA_FILES CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/schema schema/*.schema)
file(GLOB SCHEMA_TOOL CONFIGURE_DEPENDS tools/schema/*.py)
set(GENERATED ${CMAKE_BINARY_DIR}/generated)
set(GENERATED_data ${GENERATED}/tables/descriptors.cpp)
set(GENERATED_protocol ${GENERATED}/messages/catalogue.cpp)
set(GENERATED_session "")
set(GENERATED_realm ${GENERATED}/realm/player.cpp ${GENERATED}/realm/mirror/pairs.cpp)
set(SCHEMA_OUTPUTS ${GENERATED_data} ${GENERATED}/tables/forward.h)
foreach(file IN LISTS SCHEMA_FILES)
  string(REPLACE ".schema" ".h" header ${file})
  list(APPEND SCHEMA_OUTPUTS ${GENERATED}/${header})
  string(REPLACE ".schema" ".cpp" source ${file})
  if(file MATCHES "^(models|messages)/")
    list(APPEND GENERATED_protocol ${GENERATED}/${source})
    list(APPEND GENERATED_realm ${GENERATED}/realm/${source})
    list(APPEND SCHEMA_OUTPUTS ${GENERATED}/realm/${header})
    if(file MATCHES "^models/")
      string(REPLACE "models/" "models/forward/" names ${header})
      list(APPEND SCHEMA_OUTPUTS ${GENERATED}/${names})
    endif()
  elseif(file MATCHES "^calls/")
    list(APPEND GENERATED_session ${GENERATED}/${source})
  endif()
endforeach()
list(APPEND SCHEMA_OUTPUTS ${GENERATED_protocol} ${GENERATED_session} ${GENERATED_realm}
  ${GENERATED}/realm/player.h ${GENERATED}/realm/pushes.h
  ${GENERATED}/bench/state.proto ${GENERATED}/reference.html)
list(TRANSFORM SCHEMA_FILES PREPEND ${CMAKE_SOURCE_DIR}/schema/)

add_custom_command(
  OUTPUT ${SCHEMA_OUTPUTS}
  COMMAND python3 ${CMAKE_SOURCE_DIR}/tools/schema/generate.py ${GENERATED}
  DEPENDS ${SCHEMA_FILES} ${SCHEMA_TOOL}
  COMMENT "Reading schema/")
add_custom_target(schema DEPENDS ${SCHEMA_OUTPUTS})
add_dependencies(options schema)
