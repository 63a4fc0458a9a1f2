# The records: plain structs that are made from the schemas in proto/. Include them as "records/gs_login.h".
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

# The field tables take long to compile one by one, and gain nothing from more optimization or from sanitizers.
add_library(records ${library_type} ${sources})
set_target_properties(records PROPERTIES UNITY_BUILD ON UNITY_BUILD_BATCH_SIZE 7)
target_compile_options(records PRIVATE -O1 -fno-sanitize=all)
target_include_directories(records PUBLIC ${CMAKE_BINARY_DIR}/generated)
target_link_libraries(records PUBLIC engine)
add_dependencies(records make_records)

# The classes that protoc makes of the same schemas, in a namespace of their own, for the benchmark. They take minutes
# to compile, so only whoever builds bench_records pays for them.
if(NOT FENRO_SANITIZE)
	find_package(Protobuf REQUIRED)
	set(peer ${CMAKE_BINARY_DIR}/peer)
	set(peer_schemas)
	set(peer_sources)
	foreach(schema ${schemas})
		get_filename_component(name ${schema} NAME_WE)
		list(APPEND peer_schemas ${peer}/${name}.proto)
		list(APPEND peer_sources ${peer}/${name}.pb.cc)
	endforeach()
	add_custom_command(
		OUTPUT ${peer_sources}
		COMMAND ${CMAKE_COMMAND} -E make_directory ${peer}
		COMMAND ${CMAKE_COMMAND} -E copy ${schemas} ${peer}
		COMMAND sed -i "s/^package /package peer./" ${peer_schemas}
		COMMAND protobuf::protoc --proto_path=${peer} --cpp_out=${peer} ${peer_schemas}
		DEPENDS ${schemas}
		VERBATIM)
	add_library(records_peer OBJECT EXCLUDE_FROM_ALL ${peer_sources})
	target_compile_options(records_peer PRIVATE -w)
	target_include_directories(records_peer SYSTEM PUBLIC ${CMAKE_BINARY_DIR} ${peer})
	target_link_libraries(records_peer PUBLIC protobuf::libprotobuf)
endif()
