#!/usr/bin/env python3
"""Lists each include of a higher layer, and each place below the screens that names a part of the home screen.
docs/architecture.md has the layers, the lowest one first, one for each folder of src/: so no circle of includes can
leave its folder. It also lists the circles within config/, garden/ and board/, which must have none."""
import graphlib
import pathlib
import re
import sys

root = pathlib.Path(__file__).resolve().parent.parent
page = (root / "docs/architecture.md").read_text()
floors = re.findall(r"^src/(\w+)/", re.search(r"```\n(.*?)```", page, re.S)[1], re.M)
floor_of = {folder: floor for floor, folder in enumerate(floors)}
without_circles = {folder: {} for folder in ("config", "garden", "board")}  # who includes whom there

faults = []
for file in sorted((root / "src").glob("*/**/*")):
    if file.suffix not in (".h", ".cpp"):
        continue
    name = str(file.relative_to(root / "src"))
    folder = name.split("/")[0]
    if folder not in floor_of:
        sys.exit(f"docs/architecture.md does not say what src/{folder}/ is")
    if folder in without_circles:
        room = name.split(".")[0]  # a header and its source are one
        others = re.findall(r'^#include "([\w/]+)\.h"', file.read_text(), re.M)
        without_circles[folder].setdefault(room, set()).update(other for other in others if other != room)
    for number, line in enumerate(file.read_text().splitlines(), 1):
        included = re.match(r'#include "(\w+)/', line)
        if included and floor_of.get(included[1], 0) > floor_of[folder]:
            faults.append(f"src/{name}:{number}: goes up: {line}")
        if floor_of[folder] < floor_of["screens"] and re.search(r'"/?UILoginRoot\b', line):
            faults.append(f"src/{name}:{number}: knows a part of the home screen; ask windows/HomeScreen.h: {line.strip()}")
for rooms in without_circles.values():
    try:
        graphlib.TopologicalSorter(rooms).prepare()
    except graphlib.CycleError as circle:
        faults.append("files that include each other in a circle: " + ", ".join(sorted(set(circle.args[1]))))
print("\n".join(faults))
sys.exit(bool(faults))
