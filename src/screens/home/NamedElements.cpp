#include "screens/home/NamedElements.h"

#include "config/AwardList.h"
#include "engine/Object.h"
#include "ui/UITextureInfo.h"

namespace namedElements {
std::vector<int> Read(std::string_view elements)
{
	std::vector<int> named;
	for (const Award &award : ReadAwardList(elements))
		named.push_back(award.id);
	return named;
}

void Show(const Ref<UITextureInfo> &picture, std::string_view elements)
{
	if (picture)
		Show(std::vector{picture}, elements);
}

void Show(const std::vector<Ref<UITextureInfo>> &pictures, std::string_view elements)
{
	const std::vector<int> named = Read(elements);
	for (std::size_t i = 0; i < pictures.size(); i++) {
		pictures[i]->GetObject().SetActive(i < named.size());
		if (i < named.size())
			pictures[i]->SetDisplay(named[i]);
	}
}
}
