#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

#include <algorithm>
#include <vector>

class AssetPool;

// What a block looks like: one variant for each season's skin, of which a copy is shown. It sits on the block's object
// beside its OrientedBlock; the variants are inactive templates below the block.
class BlockSet : public Component {
public:
	// Whether there is any variant. Variants whose template was destroyed do not count.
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
	// Whether tools add variants to this set when a block has several sets.
	bool IsDefault() const { return isDefaultSet; }
	void SetIsDefault(bool isDefault) { isDefaultSet = isDefault; }
	// The template of the chosen variant, or of the variant with this number. Null when there are no variants.
	Ref<Object> GetCurrentBlock() const { return GetVariant(currentBlockIndex); }
	Ref<Object> GetVariant(int index) const;

	// Shows a copy of the chosen variant in place of the last one.
	void Show();
	// Shows the chosen variant as Show does, unless a copy of it is shown already.
	void Refresh();
	void RandomiseVariant(); // shows a random variant
	void RandomiseIndex();   // only chooses a random variant, to be shown later
	// Adds a variant at the end, or removes one and returns it; null when the set does not have it. What is shown stays
	// until another variant is shown.
	void Editor_AddToBlockSet(const Ref<Object> &variant);
	Ref<Object> Editor_RemoveFromBlockSet(const Ref<Object> &variant);
	void SetRotation(Vec3 degrees) { rotation = degrees; }
	void Hide();
	// The copy that is shown. Show and Hide take it away, unless this was set to null before.
	Ref<Object> currentObject;

private:
	int InRange(int index) const;
	AssetPool *Pool() const;

	Ref<Object> rootObject; // the parent of the copy; the block's own object if the template names none
	std::vector<Ref<Object>> blockSet;
	int currentBlockIndex = 0;
	bool isDefaultSet = false;
	Ref<Object> mShownVariant;
	Vec3 rotation{0};

	DESCRIBED(BlockSet, Component)
};
