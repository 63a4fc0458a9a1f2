# The game itself: every folder below src/ but the engine is one of its subsystems, found by looking.
file(GLOB folders CONFIGURE_DEPENDS src/*)
list(FILTER folders EXCLUDE REGEX "/src/engine$")
fenro_objects(game ${folders})
target_link_libraries(game PUBLIC engine records)
# None that includes a record made from proto/: each new field would compile all of the game again.
set(game_headers src/engine/Component.h src/engine/Object.h src/engine/Text.h src/core/GlobalEventManager.h
	src/config/TableOwner.h)
target_precompile_headers(game PRIVATE ${standard_headers} ${game_headers})
