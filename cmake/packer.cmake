# The program that makes the game's data from content/, and the target `content` that runs it.
file(GLOB packer_sources CONFIGURE_DEPENDS packer/*.cpp)
list(FILTER packer_sources EXCLUDE REGEX "/main\\.cpp$")
add_library(packerlib ${library_type} ${packer_sources})
target_include_directories(packerlib PUBLIC ${CMAKE_SOURCE_DIR})
target_link_libraries(packerlib PUBLIC PkgConfig::SDL2 PkgConfig::WEBP PkgConfig::VORBIS)
fenro_batches(packerlib)
# Drawing a few hundred pictures is real work, also in a build for tests. The code never reads errno or floating-point
# exceptions, so the compiler may replace calls such as std::sqrt by single instructions.
target_compile_options(packerlib PRIVATE -O2 -fno-math-errno -fno-trapping-math)

# Pictures and sounds of earlier runs are used again as long as the code that makes them is the same. The files that are
# left out here do not change how a picture or a sound comes out.
file(GLOB sources CONFIGURE_DEPENDS packer/*)
list(FILTER sources EXCLUDE REGEX
	"/(main|CellRules|CsvTable|Output|Preview|Prices|TableRecords|Tables|Templates|Workshop)\\.[a-z]+$")
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${sources})
set(packer_version "")
foreach(source ${sources})
	file(SHA1 ${source} hash)
	string(APPEND packer_version ${hash})
endforeach()
string(SHA1 packer_version "${packer_version}")
set_source_files_properties(packer/Workshop.cpp PROPERTIES COMPILE_DEFINITIONS FENRO_PACKER_VERSION="${packer_version}")

# The program contains the whole game, so that templates are checked against the real components.
add_executable(fenro-pack packer/main.cpp)
target_link_libraries(fenro-pack PRIVATE packerlib engine records game)

file(GLOB_RECURSE content_files CONFIGURE_DEPENDS content/*)
# Without this list, ninja would not notice that a file was removed from content/.
file(GENERATE OUTPUT content.list CONTENT "${content_files}")
# These checksums tell ./run whether the data is still as it was made, and ninja whether anything in it is new.
add_custom_command(
	OUTPUT ${CMAKE_BINARY_DIR}/data.sums
	COMMAND fenro-pack content ${CMAKE_BINARY_DIR}/data
	COMMAND ${CMAKE_COMMAND} -E chdir ${CMAKE_BINARY_DIR}/data
		sh -c "find . -path ./workshop -prune -o -type f -exec sha256sum {} + | sort > ../data.new"
	COMMAND ${CMAKE_COMMAND} -E copy_if_different ${CMAKE_BINARY_DIR}/data.new ${CMAKE_BINARY_DIR}/data.sums
	DEPENDS fenro-pack ${content_files} ${CMAKE_BINARY_DIR}/content.list
	WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
	COMMENT "Packing the game's data"
	VERBATIM)
add_custom_target(content ALL DEPENDS ${CMAKE_BINARY_DIR}/data.sums)
