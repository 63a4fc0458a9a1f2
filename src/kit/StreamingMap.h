#pragma once

#include "kit/BlockUtilities.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// The stored content of one cell, from which its block is made when the focus comes near. Derive from this class to
// store more.
class StreamingMapNode {
public:
	using Backdrop = std::shared_ptr<const Material>;
	// The blocks and materials by the names that a saved text uses.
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
	int vIndex = -1; // the block's variant; below 0, a random one is chosen when the block is first shown, and kept

	// The saved text has the names of the block and of the background and the variant, separated by `delimiter`.
	// FromSaveString ignores a text that is cut off; a name that the dictionary lacks stands for no block or
	// background.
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

// A map of any size. The content of all cells is stored, but only the cells around one of them, the focus, have real
// blocks. When the focus moves, some blocks are created and destroyed in each frame: the nearest are created first, the
// farthest destroyed first.
class StreamingMap : public Component {
public:
	struct Pace {
		float deleteRate = 0; // seconds from one pass to the next
		float createRate = 0;
		int actionsPerPass = 3;
	};
	// Both begin with an empty world, unless there is one already. GenerateMap creates a BlockMap for it, SetMap uses
	// one that exists.
	void GenerateMap(int width, int height, int depth, const BlockUtilities::Plan &plan, const Pace &pace);
	void SetMap(BlockMap &map);
	const Ref<BlockMap> &GetMap() const { return blockMap; }

	// The stored content of the cells. Outside the map, reading returns null and writing does nothing.
	int Width() const { return width; }
	int Height() const { return height; }
	int Depth() const { return depth; }
	StreamingMapNode *GetNodeAt(const MapCell &cell) const;
	Ref<Block> GetBlockPrefabAt(const MapCell &cell) const;
	int GetBlockVariantAt(const MapCell &cell) const; // 0 while none has been chosen
	void SetBlockNodeAt(std::unique_ptr<StreamingMapNode> node, const MapCell &cell);
	void SetBlockPrefabAt(const Ref<Block> &prefab, const MapCell &cell, int variant = -1);
	void SetVariantAt(int variant, const MapCell &cell); // ignores cells without stored content
	void SetBackgroundAt(const StreamingMapNode::Backdrop &material, const MapCell &cell);
	void ClearPrefabMap();
	void InitializePrefabMap(int width, int height, int depth);

	// Moves the focus. With `bypassQueue`, all blocks are created and destroyed before the call returns.
	void DrawMap(const MapCell &focus, int radius, bool bypassQueue);
	// Whether `target` is exactly one cell farther from `focus` than the radius that is drawn.
	bool IsOnOuterRim(const MapCell &focus, const MapCell &target) const;
	// Returns how many blocks are still to be created or destroyed.
	int Pending() const { return toBeCreated.size() + toBeDestroyed.size(); }

	// Writes the first layer into the log: a line for each column, with the first letter of each block and N for none.
	void OutputPrefabMap() const;

protected:
	void OnFrame() override;

private:
	int GetIndexFor(const MapCell &cell) const;     // -1 outside
	StreamingMapNode *NodeFor(const MapCell &cell); // adds the node if it is missing; null outside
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
