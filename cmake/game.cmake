# The game itself: all folders below src/ except the engine.
file(GLOB folders CONFIGURE_DEPENDS src/*)
list(FILTER folders EXCLUDE REGEX "/src/engine$")
fenro_objects(game ${folders})
target_link_libraries(game PUBLIC engine records)
# Precompiled headers. None of them may include a record made from proto/, or each new field would compile the whole
# game again.
set(game_headers src/engine/Component.h src/engine/Object.h src/engine/Text.h src/core/GlobalEventManager.h
	src/config/TableOwner.h)
target_precompile_headers(game PRIVATE ${standard_headers} ${game_headers})
