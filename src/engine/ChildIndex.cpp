#include "engine/ChildIndex.h"

#include "engine/Object.h"

void ChildIndex::Add(Object &child)
{
	OfName &all = mNames[child.mName];
	// A renamed child may belong between others; a new one is the last.
	Object *before = all.last;
	while (before && before->mOrder > child.mOrder)
		before = before->mPreviousOfName;
	Object *after = before ? before->mNextOfName : all.first;
	child.mPreviousOfName = before;
	child.mNextOfName = after;
	(before ? before->mNextOfName : all.first) = &child;
	(after ? after->mPreviousOfName : all.last) = &child;
}

void ChildIndex::Remove(Object &child)
{
	auto place = mNames.find(child.mName);
	OfName &all = place->second;
	(child.mPreviousOfName ? child.mPreviousOfName->mNextOfName : all.first) = child.mNextOfName;
	(child.mNextOfName ? child.mNextOfName->mPreviousOfName : all.last) = child.mPreviousOfName;
	child.mPreviousOfName = child.mNextOfName = nullptr;
	if (!all.first)
		mNames.erase(place);
}

Object *ChildIndex::Find(std::string_view name) const
{
	auto place = mNames.find(name);
	return place == mNames.end() ? nullptr : place->second.first;
}
