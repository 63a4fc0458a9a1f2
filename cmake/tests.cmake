# One test program for each folder below tests/, one benchmark program for each file in bench/.
# Both link the whole game, so a test may use whatever it needs.
enable_testing()

# What tests of several folders share.
file(GLOB sources CONFIGURE_DEPENDS tests/support/*.cpp)
add_library(testsupport OBJECT ${sources})
target_include_directories(testsupport PUBLIC tests)
target_link_libraries(testsupport PUBLIC engine records GTest::gmock)
fenro_batches(testsupport)
target_precompile_headers(testsupport PRIVATE ${standard_headers} ${game_headers} <gmock/gmock.h>)
set(fenro_parts engine records game serverlib packerlib testsupport)

# Tests write their files, such as pictures, here and not in /tmp, where they could meet those of other users' tests.
set(written ${CMAKE_BINARY_DIR}/written)
file(MAKE_DIRECTORY ${written})
# Tests do without the desktop's services. On a machine that has none, their library would leak while it looks for them.
set(alone DBUS_SESSION_BUS_ADDRESS=disabled:)

file(GLOB folders CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR}/tests tests/*)
list(REMOVE_ITEM folders fuzz support)
foreach(folder ${folders})
	file(GLOB_RECURSE sources CONFIGURE_DEPENDS tests/${folder}/*.cpp)
	add_executable(test_${folder} ${sources})
	fenro_batches(test_${folder})
	target_precompile_headers(test_${folder} REUSE_FROM testsupport)
	target_include_directories(test_${folder} PRIVATE tests)
	target_link_libraries(test_${folder} PRIVATE ${fenro_parts} GTest::gmock GTest::gtest_main)
	# Tests play with the real data, so it is packed first. A change within a shared library needs no new link.
	set_target_properties(test_${folder} PROPERTIES
		LINK_DEPENDS ${CMAKE_BINARY_DIR}/data.sums LINK_DEPENDS_NO_SHARED ON)
	# Long test programs run in several shares at once.
	if(folder MATCHES "^(board|elements|screens|tutorial)$")
		set(shares 4)
	else()
		set(shares 1)
	endif()
	# The time limit only ends what hangs: each share takes one to three minutes, but much longer on a busy machine.
	foreach(share RANGE 1 ${shares})
		math(EXPR index "${share} - 1")
		add_test(NAME ${folder}_${share} COMMAND test_${folder})
		set_tests_properties(${folder}_${share} PROPERTIES TIMEOUT 3600
			ENVIRONMENT "TEST_TMPDIR=${written};GTEST_TOTAL_SHARDS=${shares};GTEST_SHARD_INDEX=${index};${alone}")
	endforeach()
endforeach()
add_test(NAME includes_go_down COMMAND python3 ${CMAKE_SOURCE_DIR}/tools/includes.py)
add_test(NAME names_differ COMMAND python3 ${CMAKE_SOURCE_DIR}/tools/names.py)
add_test(NAME texts_exist COMMAND python3 ${CMAKE_SOURCE_DIR}/tools/texts.py)
add_test(NAME layout COMMAND ${CMAKE_SOURCE_DIR}/tools/layout)
set_tests_properties(layout PROPERTIES SKIP_RETURN_CODE 77)
add_dependencies(test_server fenro fenro-server content)

if(NOT FENRO_SANITIZE)
	file(GLOB benches CONFIGURE_DEPENDS bench/*.cpp)
	foreach(source ${benches})
		get_filename_component(name ${source} NAME_WE)
		add_executable(bench_${name} ${source})
		target_link_libraries(bench_${name} PRIVATE ${fenro_parts} benchmark::benchmark_main)
	endforeach()
	set_target_properties(bench_records PROPERTIES EXCLUDE_FROM_ALL ON)
	target_link_libraries(bench_records PRIVATE records_peer)
endif()

# Plays weeks of the game for whoever has changed its tables; no test, for a run takes minutes.
file(GLOB sources CONFIGURE_DEPENDS tools/weeks/*.cpp)
add_executable(weeks ${sources})
target_include_directories(weeks PRIVATE tests)
target_link_libraries(weeks PRIVATE ${fenro_parts})
add_dependencies(weeks content)

include(cmake/fuzz.cmake)

# The tests compare the records with protobuf, the usual library for their format.
find_package(Protobuf REQUIRED)
target_link_libraries(test_records PRIVATE protobuf::libprotobuf)
set_source_files_properties(tests/records/RecordTest.cpp PROPERTIES COMPILE_DEFINITIONS SCHEMAS="${CMAKE_SOURCE_DIR}/proto")
