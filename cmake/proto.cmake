# The records: plain structs that are made from the schemas in proto/. Include them as "records/gs_login.h".
find_package(Python3 REQUIRED COMPONENTS Interpreter)

file(GLOB schemas CONFIGURE_DEPENDS proto/*.proto)
set(folder ${CMAKE_BINARY_DIR}/generated/records)
set(sources)
set(headers)
foreach(schema ${schemas})
	get_filename_component(name ${schema} NAME_WE)
	list(APPEND sources ${folder}/${name}.cpp)
	list(APPEND headers ${folder}/${name}.h)
endforeach()
set(stamp ${CMAKE_BINARY_DIR}/generated/records.stamp)
add_custom_command(
	OUTPUT ${stamp}
	BYPRODUCTS ${sources} ${headers}
	COMMAND ${Python3_EXECUTABLE} ${CMAKE_SOURCE_DIR}/tools/records.py ${folder} ${schemas}
	COMMAND ${CMAKE_COMMAND} -E touch ${stamp}
	DEPENDS ${schemas} tools/records.py
	COMMENT "Making the records"
	VERBATIM)
add_custom_target(make_records DEPENDS ${stamp})

# Their tables take long to compile one by one, and gain nothing from more care.
add_library(records OBJECT ${sources})
set_target_properties(records PROPERTIES UNITY_BUILD ON UNITY_BUILD_BATCH_SIZE 7)
target_compile_options(records PRIVATE -O1 -fno-sanitize=all)
target_include_directories(records PUBLIC ${CMAKE_BINARY_DIR}/generated)
target_link_libraries(records PUBLIC engine)
add_dependencies(records make_records)
