#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <algorithm>
#include <vector>

class AssetPool;

// What a block looks like: one variant for each season's skin, of which a copy is shown. It sits on the block's object
// beside its OrientedBlock; the variants are templates below the block, switched off.
class BlockSet : public Component {
public:
	// Variants whose template was destroyed do not count.
	bool HasBlocks() const
	{
		return std::ranges::any_of(blockSet, [](const auto &variant) { return bool(variant); });
	}
	int CurrentIndex() const { return currentBlockIndex; }
	// Chooses a variant. Numbers that are one round too high or too low come around; others show the first variant.
	void SetIndex(int index) { currentBlockIndex = InRange(index); }
	void CycleIndex(int direction)
	{
		std::erase(blockSet, nullptr);
		SetIndex(currentBlockIndex + direction);
	}
	// The set that a block goes by when it has several.
	bool IsDefault() const { return isDefaultSet; }
	void SetIsDefault(bool isDefault) { isDefaultSet = isDefault; }
	// The chosen variant itself, or that of a number; none when there are none.
	Ref<Object> GetCurrentBlock() const { return GetVariant(currentBlockIndex); }
	Ref<Object> GetVariant(int index) const;

	// Shows a copy of the chosen variant in place of the last one.
	void Show();
	// The same, but a copy of that variant that is there already stays as it is.
	void Refresh();
	void RandomiseVariant(); // any of them
	void RandomiseIndex();   // to be shown later
	// One variant more, at the end, or one less. What is shown stays until another is shown. Returns the variant that
	// was taken out, or none when it was not in there.
	void Editor_AddToBlockSet(const Ref<Object> &variant);
	Ref<Object> Editor_RemoveFromBlockSet(const Ref<Object> &variant);
	void SetRotation(Vec3 degrees) { rotation = degrees; }
	void Hide();
	// The copy that is shown. Show and Hide take it away, unless this was set to none before.
	Ref<Object> currentObject;

private:
	int InRange(int index) const;
	AssetPool *Pool() const;

	Ref<Object> rootObject; // above the copy; the block's own object unless the template says otherwise
	std::vector<Ref<Object>> blockSet;
	int currentBlockIndex = 0;
	bool isDefaultSet = false;
	Ref<Object> mShownVariant;
	Vec3 rotation{0};

	DESCRIBED(BlockSet, Component)
};
