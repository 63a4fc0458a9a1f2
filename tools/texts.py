#!/usr/bin/env python3
"""Names each text that the program asks for and content/texts/ does not have, as the player would read an empty line.
Seen are the lists of texts (enLanguage.h, ...Texts.h) and the numbers that TextOf, GetText and Say are given."""
import pathlib
import re
import sys

root = pathlib.Path(__file__).resolve().parent.parent
tables = [file.read_text() for file in (root / "content/texts").glob("en*.csv")]
texts = set(re.findall(r"^\d+", "\n".join(tables), re.M))

faults = []
for file in sorted((root / "src").glob("*/**/*.*")):
    code = file.read_text()
    numbers = dict(re.findall(r"\b(\w+) = (\d\d+)\b", code))
    if not file.name.endswith(("Texts.h", "enLanguage.h")):
        asked = " ".join(re.findall(r"\b(?:TextOf|GetText|Say)(\((?:[^()]|\([^()]*\))*\))", code))
        numbers = {name: number for name, number in numbers.items() if re.search(rf"[( ]{name}( :|\))", asked)}
    for name, number in numbers.items():
        if number not in texts:
            faults.append(f"{file.relative_to(root)}: there is no text {number} ({name})")
print("\n".join(faults))
sys.exit(bool(faults))
