#include "engine/Tag.h"

#include "engine/World.h"

DESCRIBE(Tag, name)

void Tag::Set(Object &object, std::string_view name)
{
	object.GetOrAdd<Tag>().name = name;
}

std::string_view Tag::Of(const Object &object)
{
	const Ref<Tag> tag = object.Get<Tag>();
	return tag ? std::string_view(tag->name) : "";
}

std::vector<Ref<Object>> Tag::FindAll(std::string_view name)
{
	std::vector<Ref<Object>> found;
	World::ForEachTop([&](const Object &top) {
		for (const Ref<Tag> &tag : top.GetAllBelow<Tag>())
			if (tag->name == name)
				found.emplace_back(tag->GetObject());
	});
	return found;
}
