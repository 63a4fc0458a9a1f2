# The program that makes the game's data from content/, and the target `content` that runs it.
file(GLOB packer_sources CONFIGURE_DEPENDS packer/*.cpp)
list(FILTER packer_sources EXCLUDE REGEX "/main\\.cpp$")
add_library(packerlib OBJECT ${packer_sources})
target_include_directories(packerlib PUBLIC ${CMAKE_SOURCE_DIR})
target_link_libraries(packerlib PUBLIC PkgConfig::SDL2)
# Drawing a few hundred pictures is real work, also in a build for tests.
target_compile_options(packerlib PRIVATE -O2)

add_executable(fenro-pack packer/main.cpp)
target_link_libraries(fenro-pack PRIVATE packerlib engine)
