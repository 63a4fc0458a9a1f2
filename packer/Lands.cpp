#include "packer/Lands.h"

namespace packer {

Lands::Lands(const std::filesystem::path &file, const PictureBook &book)
{
	if (!std::filesystem::exists(file))
		return;
	for (Line &line : ReadLines(file)) {
		mRecipe += line.Text() + "\n";
		const std::string kind = line.Word();
		if (kind == "land") {
			line.Word();
			Look &look = mLooks.emplace_back();
			look.light = book.ReadColor(line);
			look.dark = book.ReadColor(line);
			look.isSand = line.NextIs("sand");
			if (look.isSand)
				line.Word();
			line.ExpectEnd();
		} else if (mLooks.empty()) {
			line.Fail("the first line of a land is \"land NAME LIGHT DARK\"");
		} else if (kind == "areas") {
			while (!line.IsDone())
				mByArea[line.Whole()] = int(mLooks.size()) - 1;
		} else if (kind == "small" || kind == "large") {
			auto &plants = kind == "small" ? mLooks.back().small : mLooks.back().large;
			while (!line.IsDone()) {
				plants.push_back(line.Word());
				if (!book.Has(plants.back()))
					line.Fail("there is no picture " + plants.back());
				mRecipe += book.Recipe(plants.back());
			}
		} else {
			line.Fail("\"" + kind + "\" is none of land, areas, small, large");
		}
	}
}

const Lands::Look *Lands::Of(int area) const
{
	if (mLooks.empty())
		return nullptr;
	const auto place = mByArea.find(area);
	return &mLooks[place == mByArea.end() ? area % mLooks.size() : place->second];
}

}
