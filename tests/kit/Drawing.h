#pragma once

#include "engine/Text.h"
#include "kit/BlockUtilities.h"
#include "support/Scene.h"

#include <gtest/gtest.h>

// Maps of walls as drawings: one line a row, # for a block, . for a free cell.
class KitTest : public testing::Test {
protected:
	~KitTest() override { World::End(); }

	Ref<Block> NewRock() { return Copy(rock)->Get<Block>(); }

	BlockMap &Draw(std::string_view drawing, const BlockUtilities::Plan &plan = {})
	{
		BlockMap &map = BlockUtilities::CreateBlockMap(plan);
		MapCell cell;
		for (const std::string &row : Split(drawing, '\n')) {
			for (cell.x = 0; cell.x < int(row.size()); cell.x++)
				BlockUtilities::AddBlockToMap(map, row[cell.x] == '#' ? NewRock() : nullptr, cell, {});
			cell.y++;
		}
		return map;
	}

	// Returns a map as a drawing, in which o stands for a placeholder.
	static std::string Drawing(const BlockMap &map)
	{
		std::string drawing;
		for (int y = 0; y < map.GetMapHeight(); y++) {
			drawing += y ? "\n" : "";
			for (int x = 0; x < map.GetMapWidth(); x++) {
				const Ref<Block> block = map.GetBlockAt({x, y, 0});
				drawing += !block ? '.' : block->isNullBlock ? 'o' : '#';
			}
		}
		return drawing;
	}

	const Ref<Object> rock = ReadTemplates(R"(
object Rock
	OrientedBlock
		Centre_Alone = /
	BlockSet
		blockSet = [Plain, Mossy, Cracked]
	BoxCollider
	object Plain
		active = no
	object Mossy
		active = no
	object Cracked
		active = no
)",
		"rock.txt", nullptr)
								 .at(0);
};
