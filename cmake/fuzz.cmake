# Fuzzers: tests/fuzz/X.cpp throws bytes that no honest peer or file would hold at a reader of outside data. The tests
# run each for a moment. A long run by hand, which keeps what it finds:
#
#     build/test/fuzz_Frame -max_total_time=3600 build/test/fuzz
#
# Clang has the fuzzing engine, so the readers are compiled once more, by Clang.
set(fuzzed_sources
	src/config/AwardList.cpp
	src/config/GiftCondition.cpp
	src/engine/Gzip.cpp
	src/engine/Log.cpp
	src/engine/Record.cpp
	src/engine/Text.cpp
	src/net/CircleQueue.cpp
	src/net/FrameReader.cpp)

find_program(CLANG clang++-16)
if(NOT CLANG OR NOT FENRO_SANITIZE)
	return()
endif()
set(sanitizers -fsanitize=fuzzer,address,undefined -fno-sanitize-recover=undefined)

function(fenro_clang_object source object)
	set(path ${CMAKE_BINARY_DIR}/fuzz.dir/${source}.o)
	get_filename_component(folder ${path} DIRECTORY)
	file(MAKE_DIRECTORY ${folder})
	add_custom_command(
		OUTPUT ${path}
		COMMAND ${CCACHE} ${CLANG} -std=c++20 -O1 -g1 ${sanitizers} -I${CMAKE_SOURCE_DIR}/src -I${CMAKE_BINARY_DIR}/generated
			-MD -MF ${path}.d -c ${CMAKE_SOURCE_DIR}/${source} -o ${path}
		DEPENDS ${source} make_records
		DEPFILE ${path}.d
		COMMENT "Building ${source} for the fuzzers"
		VERBATIM)
	set(${object} ${path} PARENT_SCOPE)
endfunction()

set(fuzzed_objects)
foreach(source ${fuzzed_sources})
	fenro_clang_object(${source} object)
	list(APPEND fuzzed_objects ${object})
endforeach()

file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/fuzz)
file(GLOB fuzzers CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} tests/fuzz/*.cpp)
foreach(source ${fuzzers})
	get_filename_component(name fuzz_${source} NAME_WE)
	fenro_clang_object(${source} object)
	add_custom_command(
		OUTPUT fuzz_${name}
		COMMAND ${CLANG} ${sanitizers} ${object} ${fuzzed_objects} $<TARGET_OBJECTS:records> -lz -o fuzz_${name}
		DEPENDS ${object} ${fuzzed_objects} records $<TARGET_OBJECTS:records>
		COMMAND_EXPAND_LISTS
		VERBATIM)
	add_custom_target(build_fuzz_${name} ALL DEPENDS fuzz_${name})
	add_test(NAME fuzz_${name} COMMAND fuzz_${name} -max_total_time=2 -max_len=4096 -artifact_prefix=fuzz/ -verbosity=0)
endforeach()
