#include "sandbox/walk/LevelEditor.h"

#include "core/AssetBundleMgr.h"
#include "engine/Tag.h"
#include "engine/World.h"

#include <ranges>

DESCRIBE(LevelEditor, AddNodes, RemoveNodes)

namespace {
constexpr const char *MarkTag = "LevelEditor";

void Mark(Object &place, const Ref<Object> &mark)
{
	if (const Ref<Object> made = AddChild(place, mark))
		Tag::Set(*made, MarkTag);
}
}

void LevelEditor::AddNodes()
{
	const Ref<Object> dot = AssetBundleMgr::Find("ic_gamemap_dot").Template();
	const Ref<Object> border = AssetBundleMgr::Find("AreaProsess").Template();
	for (const Ref<Object> &area : GetObject().Children()) {
		for (const Ref<Object> &cell : area->Children())
			Mark(*cell, dot);
		Mark(*area, border);
	}
}

void LevelEditor::RemoveNodes()
{
	for (const Ref<Object> &mark : Tag::FindAll(MarkTag) | std::views::reverse)
		DestroyNow(mark);
}
