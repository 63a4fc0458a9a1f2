#include "engine/Template.h"

#include "engine/TextLine.h"
#include "engine/World.h"

#include <algorithm>
#include <iterator>
#include <map>

namespace {
// A value that is filled in once the whole tree stands, since it may name things that come later.
struct OpenField {
	const TextLine *line;
	Object *object;
	Component *component;
	std::string_view name;
	std::string_view value;
};

std::string PathOf(const Object &object)
{
	Ref<Object> parent = object.Parent();
	return parent ? PathOf(*parent) + "/" + object.Name() : object.Name();
}

// Finds what the values of one object name.
class TreeReader : public FieldReader {
public:
	TreeReader(Object &root, Object &self) : mRoot(root), mSelf(self) {}

	Referable &FindTarget(std::string_view path, std::string_view className) override
	{
		Object &object = FindObject(path);
		if (className.empty())
			return object;
		Component *component = object.FindComponent(KindOf(className));
		if (!component)
			throw FieldError(PathOf(object) + " has no " + std::string(className));
		return *component;
	}

	Referable &FindAbove(std::string_view className) override
	{
		Component *component = mSelf.FindComponentAbove(KindOf(className));
		if (!component)
			throw FieldError("nothing above has a " + std::string(className));
		return *component;
	}

private:
	Object &FindObject(std::string_view path)
	{
		if (path == ".")
			return mSelf;
		if (path == "/")
			return mRoot;
		bool isFromSelf = path.starts_with("./");
		Ref<Object> found = isFromSelf ? mSelf.Find(path.substr(2)) : mRoot.Find(path);
		if (!found)
			throw FieldError(
				"there is no object \"" + std::string(path) + "\" below " + PathOf(isFromSelf ? mSelf : mRoot));
		return *found;
	}

	static const Description &KindOf(std::string_view className)
	{
		const Description *kind = Description::Find(className);
		if (!kind)
			throw FieldError("there is no component class " + std::string(className));
		return *kind;
	}

	Object &mRoot;
	Object &mSelf;
};

class Reader {
public:
	Reader(std::string_view fileName, const TemplateSource &source) : mFileName(fileName), mSource(source) {}

	std::vector<Ref<Object>> Read(std::string_view text)
	{
		mLines = SplitLines(text);
		std::vector<Ref<Object>> roots;
		while (mNext < mLines.size()) {
			mOpenFields.clear();
			Object &root = ReadObject(nullptr);
			for (const OpenField &field : mOpenFields)
				Fill(root, field);
			roots.emplace_back(root);
		}
		return roots;
	}

private:
	// Returns the next line if it belongs to the one at the given depth, and null if not. Throws when it has too many
	// tabs.
	const TextLine *NextBelow(int depth)
	{
		if (mNext >= mLines.size() || mLines[mNext].depth <= depth)
			return nullptr;
		const TextLine &line = mLines[mNext];
		if (line.depth != depth + 1)
			Fail(line, nullptr, "it stands too far in");
		return &mLines[mNext++];
	}

	Object &ReadObject(Object *parent)
	{
		const TextLine *line = NextBelow(parent ? mLines[mNext].depth - 1 : -1);
		if (!line || !line->text.starts_with("object "))
			Fail(mLines[mNext - 1], parent, "an object must stand here");
		Object &object = MakeObject(*line, parent);
		std::map<std::string_view, int> mentions;
		while (const TextLine *next = NextBelow(line->depth)) {
			std::size_t equals = next->text.find('=');
			if (next->text.starts_with("object ")) {
				mNext--;
				ReadObject(&object);
			} else if (equals != std::string_view::npos) {
				mOpenFields.push_back(Split(*next, object, nullptr));
			} else {
				ReadComponent(*next, object, mentions[next->text]++);
			}
		}
		return object;
	}

	Object &MakeObject(const TextLine &line, Object *parent)
	{
		std::string_view name = Trim(line.text.substr(7)), base;
		if (std::size_t colon = name.find(" : "); colon != std::string_view::npos) {
			base = Trim(name.substr(colon + 3));
			name = Trim(name.substr(0, colon));
		}
		if (parent && base.empty())
			if (Ref<Object> existing = parent->Find(name))
				return *existing;
		if (base.empty()) {
			Object &object = World::NewTemplate(std::string(name));
			if (parent) {
				object.SetParent(*parent);
				object.SetLayer(parent->GetLayer());
			}
			return object;
		}
		Ref<Object> source = mSource ? mSource(base) : nullptr;
		if (!source)
			Fail(line, parent, "there is no template " + std::string(base));
		Object &object = World::CopyTemplate(*source, parent);
		object.SetName(std::string(name));
		return object;
	}

	void ReadComponent(const TextLine &line, Object &object, int mention)
	{
		const Description *kind = Description::Find(line.text);
		if (!kind)
			Fail(line, &object, "there is no component class " + std::string(line.text));
		Component *component = nullptr;
		for (const auto &existing : object.Components())
			if (&existing->GetDescription() == kind && mention-- == 0)
				component = existing.get();
		if (!component)
			component = &object.Add(*kind);
		while (const TextLine *next = NextBelow(line.depth))
			mOpenFields.push_back(Split(*next, object, component));
	}

	OpenField Split(const TextLine &line, Object &object, Component *component)
	{
		std::size_t equals = line.text.find('=');
		if (equals == std::string_view::npos)
			Fail(line, &object, "a value must stand here, like name = value");
		return {&line, &object, component, Trim(line.text.substr(0, equals)), Trim(line.text.substr(equals + 1))};
	}

	void Fill(Object &root, const OpenField &field)
	{
		TreeReader reader(root, *field.object);
		try {
			if (field.component)
				FillComponent(*field.component, field, reader);
			else
				FillObject(*field.object, field, reader);
		} catch (const std::exception &error) {
			Fail(*field.line, field.object, error.what());
		}
	}

	static void FillComponent(Component &component, const OpenField &open, TreeReader &reader)
	{
		if (open.name == "enabled") {
			bool isEnabled = true;
			FieldText<bool>::Read(isEnabled, open.value, reader);
			component.SetEnabled(isEnabled);
			return;
		}
		const Field *field = component.GetDescription().FindField(open.name);
		if (!field)
			throw FieldError(
				std::string(component.GetDescription().Name()) + " has no field " + std::string(open.name));
		field->kind->read(field->at(component), open.value, reader);
	}

	static void FillObject(Object &object, const OpenField &open, TreeReader &reader)
	{
		Vec3 vector;
		bool flag;
		if (open.name == "position") {
			FieldText<Vec3>::Read(vector, open.value, reader);
			object.SetLocalPosition(vector);
		} else if (open.name == "rotation") {
			FieldText<Vec3>::Read(vector, open.value, reader);
			object.SetLocalAngles(vector);
		} else if (open.name == "scale") {
			FieldText<Vec3>::Read(vector, open.value, reader);
			object.SetLocalScale(vector);
		} else if (open.name == "layer") {
			object.SetLayerOfTree(LayerOf(open.value));
		} else if (open.name == "active") {
			FieldText<bool>::Read(flag, open.value, reader);
			object.SetActive(flag);
		} else {
			throw FieldError("an object has no " + std::string(open.name));
		}
	}

	[[noreturn]] void Fail(const TextLine &line, const Object *object, const std::string &what)
	{
		std::string place = std::string(mFileName) + ":" + std::to_string(line.number) + ": ";
		throw TemplateError(place + (object ? PathOf(*object) + ": " : "") + what);
	}

	std::string_view mFileName;
	const TemplateSource &mSource;
	std::vector<TextLine> mLines;
	std::size_t mNext = 0;
	std::vector<OpenField> mOpenFields;
};
}

std::vector<Ref<Object>> ReadTemplates(std::string_view text, std::string_view fileName, const TemplateSource &source)
{
	return Reader(fileName, source).Read(text);
}

std::vector<std::string> OpenFields(const Object &tree)
{
	std::vector<std::string> open;
	for (const auto &component : tree.Components())
		for (const Description *kind = &component->GetDescription(); kind; kind = kind->Base())
			for (const Field &field : kind->OwnFields())
				if (field.kind->isNone && field.kind->isNone(field.at(*component)))
					open.push_back(PathOf(tree) + ": " + component->GetDescription().Name() + "." + field.name);
	for (const Ref<Object> &child : tree.Children())
		std::ranges::move(OpenFields(*child), std::back_inserter(open));
	return open;
}
