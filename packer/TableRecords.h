#pragma once

#include "packer/CsvTable.h"

namespace packer {

// A table in the form in which the game reads it: the encoded record "QVGame.<record>" with all rows.
std::string EncodeTable(const std::string &record, const CsvTable &table);

}
