#!/usr/bin/env python3
"""Lists each text that the program uses and content/texts/ does not have, where the player would read an empty line. It
looks at the lists of texts (enLanguage.h, StartBox.h, ...Texts.h), at names that end in Text, at the doors of the
lobby, and at the numbers given to TextOf, GetText and Say, by name or as they are.

`tools/texts.py de >> content/texts/de.csv` adds the English texts that German does not have yet, to be translated
there."""
import pathlib
import re
import sys

root = pathlib.Path(__file__).resolve().parent.parent


def tables(language):
    files = (root / "content/texts").glob("*.csv")
    return [file.read_text() for file in sorted(files) if file.name.split(".")[0] == language]


def numbers(language):
    return set(re.findall(r"^\d+", "\n".join(tables(language)), re.M))


if len(sys.argv) == 2:
    known = numbers(sys.argv[1])
    if not known:
        print("mID,mValue")
    for table in tables("en"):
        about = ""  # the comment above the texts
        for line, number in re.findall(r'^(#.*|(\d+),(?:"(?:[^"]|"")*"|.*))$', table, re.M):
            if not number:
                about = f"\n{line}\n"
            elif number not in known:
                print(about + line)
                about = ""
    sys.exit()

texts = numbers("en")

faults = []
for file in sorted((root / "src").glob("*/**/*.*")):
    code = re.sub(r"//.*", "", file.read_text())
    named = re.findall(r"\b(\w+) = (\d\d+)\b", code)
    if not file.name.endswith(("Texts.h", "enLanguage.h", "StartBox.h")):
        asked = " ".join(re.findall(r"\b(?:TextOf|GetText|Say)(\((?:[^()]|\([^()]*\))*\))", code))
        named = [(name, number) for name, number in named
                 if (name.endswith("Text") and len(number) > 3) or re.search(rf"[( ]{name}( :|\))", asked)]
        named += [("as it is", number) for number in re.findall(r"[( ](\d{4,})(?: :|\))", asked)]
        named += re.findall(r"LobbyDoor (\w+)\((\d+)", code)
    for name, number in named:
        if number not in texts:
            faults.append(f"{file.relative_to(root)}: there is no text {number} ({name}) in content/texts/en*.csv")
print("\n".join(faults))
sys.exit(bool(faults))
