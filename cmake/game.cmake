# The game itself: every folder below src/ but the engine is one of its subsystems, found by looking.
file(GLOB folders CONFIGURE_DEPENDS src/*)
list(FILTER folders EXCLUDE REGEX "/src/engine$")
fenro_objects(game ${folders})
target_link_libraries(game PUBLIC engine records)
