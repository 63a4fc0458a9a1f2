#!/usr/bin/env python3
"""The compiler reads several files of a folder at once (fenro_batches in CMakeLists.txt). So this lists each file-local
name that two files of a folder have, and each file-local name that is also a function in a header: a call in the next
file could mean the wrong one. CMakeLists.txt reads from the list which files it has to compile alone."""
import collections
import pathlib
import re
import sys

root = pathlib.Path(__file__).resolve().parent.parent
DECLARED = re.compile(
    r"(?:struct|class|enum(?: class)?|using) (\w+)(?!.*;$)"
    r"|(?!namespace|template|using|static_assert|return)[\w:][^(={;]*?[ *&](?!struct|enum|int\b)(\w+)(?:\[.*?\])*\s*([(={;])(?!\*)")


def names(file):
    """The names that a file declares outside of classes and functions, each with its line: first those that are local
    to the file (static, or in an unnamed namespace), then the functions that other files can call."""
    kept, shared, depth, start = {}, {}, 0, None
    code = re.sub(r'//.*|"(?:\\.|[^"\\\n])*"', "", file.read_text())
    for number, line in enumerate(code.splitlines(), 1):
        if not re.match(r"[\w{}]", line):
            continue  # all other lines are indented
        depth -= line.startswith("}")
        if line == "namespace {":
            start = depth
        elif depth == start and line.startswith("}"):
            start = None
        elif found := DECLARED.match(re.sub(r"<(?:[^<>]|<[^<>]*>)*>", "", line)):
            name, is_function = found[1] or found[2], found[3] == "("
            if start is not None or line.startswith("static "):
                for each in [name, *re.findall(r", (\w+) = ", line)]:
                    kept.setdefault(each, number)
            elif is_function and depth == 0:
                shared.setdefault(name, number)
        depth += line.endswith("{")
    return kept, shared


faults = []
for top in "src", "server", "packer", "tests":
    told = {name: f"{file.relative_to(root)}:{line}" for place in {"src", top} for file in (root / place).rglob("*.h")
        for name, line in names(file)[1].items()}
    for folder in [root / top, *(root / top).rglob("*/")]:
        first = {}
        for file in sorted(folder.glob("*.cpp")):
            for name, line in names(file)[0].items():
                place = f"{file.relative_to(root)}:{line}"
                other = first.setdefault(name, place)
                if other != place:
                    faults.append(f"{place}: {other} keeps a {name}, too")
                elif name in told:
                    faults.append(f"{place}: {told[name]} has a {name}, too")
print("\n".join(faults))
sys.exit(bool(faults))
