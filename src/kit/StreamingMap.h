#pragma once

#include "kit/BlockUtilities.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// What a cell is made of while nobody is near it. Derive from it to remember more.
class StreamingMapNode {
public:
	using Backdrop = std::shared_ptr<const Material>;
	// What names in a saved text stand for.
	struct Dictionary {
		std::map<std::string, Ref<Block>, std::less<>> blocks;
		std::map<std::string, Backdrop, std::less<>> materials;
	};

	StreamingMapNode() = default;
	explicit StreamingMapNode(const Ref<Block> &block, int variant = -1, Backdrop background = nullptr)
		: blockPrefab(block), backgroundEntry(std::move(background)), vIndex(variant)
	{
	}
	virtual ~StreamingMapNode() = default;

	Ref<Block> blockPrefab;
	Backdrop backgroundEntry;
	int vIndex = -1; // its look; below 0, one is chosen by chance when the block is first shown, and kept

	// The names of block and background and the look, divided by this sign. A text that is cut off leaves the node as
	// it is, and a name that the dictionary lacks stands for none.
	std::string ToSaveString(char delimiter) const;
	void FromSaveString(std::string_view text, char delimiter, const Dictionary &dictionary);

protected:
	virtual std::string OnToSaveString(char delimiter) const { return (void)delimiter, std::string(); }
	virtual void OnLoadFromString(const std::vector<std::string> &saveEntries, const Dictionary &dictionary)
	{
		(void)saveEntries;
		(void)dictionary;
	}
};

// A world of any size. All of it is known, but only around one cell, the focus, are there real blocks. When the focus
// moves, some blocks come and go in each frame: the nearest come first, the farthest go first.
class StreamingMap : public Component {
public:
	struct Pace {
		float deleteRate = 0; // seconds from one pass to the next
		float createRate = 0;
		int actionsPerPass = 3;
	};
	// Both begin with an empty world: GenerateMap makes a map for its blocks, SetMap takes one that is there.
	void GenerateMap(int width, int height, int depth, const BlockUtilities::Plan &plan, const Pace &pace);
	void SetMap(BlockMap &map);
	const Ref<BlockMap> &GetMap() const { return blockMap; }

	// What the cells are made of. Cells outside are none, and nothing is written there.
	int Width() const { return width; }
	int Height() const { return height; }
	int Depth() const { return depth; }
	StreamingMapNode *GetNodeAt(const MapCell &cell) const;
	Ref<Block> GetBlockPrefabAt(const MapCell &cell) const;
	int GetBlockVariantAt(const MapCell &cell) const; // 0 while none has been chosen
	void SetBlockNodeAt(std::unique_ptr<StreamingMapNode> node, const MapCell &cell);
	void SetBlockPrefabAt(const Ref<Block> &prefab, const MapCell &cell, int variant = -1);
	void SetVariantAt(int variant, const MapCell &cell); // where something is known already
	void SetBackgroundAt(const StreamingMapNode::Backdrop &material, const MapCell &cell);
	void ClearPrefabMap();
	void InitializePrefabMap(int width, int height, int depth);

	// Moves the focus. With the queue bypassed all blocks are there when the call returns.
	void DrawMap(const MapCell &focus, int radius, bool bypassQueue);
	// Whether a cell lies exactly at the edge of what is drawn around another one.
	bool IsOnOuterRim(const MapCell &focus, const MapCell &target) const;
	// Cells whose blocks are still to come or to go.
	int Pending() const { return toBeCreated.size() + toBeDestroyed.size(); }

	// Writes the first layer into the log: a line for each column, with the first letter of each block and N for none.
	void OutputPrefabMap() const;

protected:
	void OnFrame() override;

private:
	int GetIndexFor(const MapCell &cell) const;     // -1 outside
	StreamingMapNode *NodeFor(const MapCell &cell); // a new one where nothing is known; null outside
	bool IsInFocus(const MapCell &cell) const;
	template <class Visit>
	void ForEachInFocus(Visit visit) const;
	void SortAllCollections();
	void InstantiateBlock(const MapCell &cell);
	void DestroyBlock(const MapCell &cell);
	void ShowBackground(const MapCell &cell);

	std::vector<std::unique_ptr<StreamingMapNode>> nodeMap;
	int width = 0, height = 0, depth = 0;
	Ref<BlockMap> blockMap;

	MapCell mFocus;
	int drawRadius = -1; // nothing is drawn yet
	// The last entry is the next one to be handled.
	std::vector<MapCell> toBeCreated, toBeDestroyed;
	Pace mPace;
	float lastDelete = 0, lastCreate = 0;

	DESCRIBED(StreamingMap, Component)
};
