# Fuzzers: tests/fuzz/X.cpp gives a reader of outside data bytes that no honest peer or file would hold. The tests run
# each for a moment. A long run by hand, which keeps what it finds:
#
#     build/test/fuzz_Frame -max_total_time=3600 build/test/fuzz
#
# The fuzzer watches which branches the readers take, so they are compiled once more, with its instrumentation.
if(NOT FENRO_SANITIZE)
	return()
endif()
add_library(fuzzed OBJECT
	src/config/AwardList.cpp
	src/config/GiftCondition.cpp
	src/engine/DateTime.cpp
	src/engine/Gzip.cpp
	src/engine/Log.cpp
	src/engine/Record.cpp
	src/engine/Text.cpp
	src/net/CircleQueue.cpp
	src/net/FrameReader.cpp)
target_compile_options(fuzzed PUBLIC -fsanitize=fuzzer)
target_link_options(fuzzed PUBLIC -fsanitize=fuzzer)
target_include_directories(fuzzed PUBLIC ${CMAKE_BINARY_DIR}/generated)
target_link_libraries(fuzzed PUBLIC ZLIB::ZLIB)
add_dependencies(fuzzed make_records)

file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/fuzz)
file(GLOB fuzzers CONFIGURE_DEPENDS tests/fuzz/*.cpp)
foreach(source ${fuzzers})
	get_filename_component(name ${source} NAME_WE)
	add_executable(fuzz_${name} ${source} $<TARGET_OBJECTS:records>)
	target_link_libraries(fuzz_${name} PRIVATE fuzzed)
	add_test(NAME fuzz_${name} COMMAND fuzz_${name} -max_total_time=2 -max_len=4096 -artifact_prefix=fuzz/ -verbosity=0)
endforeach()
