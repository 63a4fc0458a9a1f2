#pragma once

#include "board/LandCover.h"

#include <memory>

// Grey fog over the board. Elements in it do nothing. Plain fog lifts around an element that the player has freed; fog
// with a higher number covers land that is for sale.
class TileGrey : public LandCover {
public:
	void Show(const std::shared_ptr<PlayerMap> &map);
	// Shows the fog of a cell. To be called when the clouds over the cell have disappeared.
	void ShowFogOf(Cell cell);

	// Returns the cells below the fog with this number.
	std::vector<Cell> GetGreyBlocks(int fog) const;
	// Lifts all fog with this number.
	void UngreyBlocks(int fog) { Lift(GetGreyBlocks(fog)); }

protected:
	void OnCreated() override;

private:
	void HandleOnBlockChangeToMovable(const Ref<Object> &freed);
	void Lift(const std::vector<Cell> &cells);

	std::shared_ptr<PlayerMap> mMap;

	DESCRIBED(TileGrey, LandCover)
};
