#pragma once

#include "packer/CsvTable.h"

namespace packer {

// Encodes a table for the game: as the record "QVGame.<record>" with all rows.
std::string EncodeTable(const std::string &record, const CsvTable &table);

}
