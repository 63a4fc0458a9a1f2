#pragma once

#include "board/LandCover.h"

#include <memory>

// Grey fog: what stands in it does nothing. Plain fog lifts around an element that the player has freed; fog with a
// number belongs to land that is for sale.
class TileGrey : public LandCover {
public:
	void Show(const std::shared_ptr<PlayerMap> &map);
	// The clouds over a cell have gone: now its fog can be seen.
	void ShowFogOf(Cell cell);

	// The cells below the fog with this number, and lifting all of it.
	std::vector<Cell> GetGreyBlocks(int fog) const;
	void UngreyBlocks(int fog) { Lift(GetGreyBlocks(fog)); }

protected:
	void OnCreated() override;

private:
	void HandleOnBlockChangeToMovable(const Ref<Object> &freed);
	void Lift(const std::vector<Cell> &cells);

	std::shared_ptr<PlayerMap> mMap;

	DESCRIBED(TileGrey, LandCover)
};
