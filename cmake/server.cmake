# The game server that every player has at home.
file(GLOB server_sources CONFIGURE_DEPENDS server/*.cpp)
list(FILTER server_sources EXCLUDE REGEX "/main\\.cpp$")
add_library(serverlib ${library_type} ${server_sources})
target_include_directories(serverlib PUBLIC ${CMAKE_SOURCE_DIR})
target_link_libraries(serverlib PUBLIC engine records PkgConfig::SQLITE)
fenro_batches(serverlib)
target_precompile_headers(serverlib PRIVATE ${standard_headers} <records/gs_message.h>)

add_executable(fenro-server server/main.cpp
	src/config/AwardList.cpp src/config/Currencies.cpp src/net/CircleQueue.cpp src/net/FrameReader.cpp)
target_link_libraries(fenro-server PRIVATE serverlib records engine)
