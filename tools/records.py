#!/usr/bin/env python3
"""Makes plain C++ structs from the schemas in proto/.

For each schema a header with its enumerations and structs, and a source file with one constant table a record, from
which engine/Record.cpp encodes and decodes it. Reads the part of the schema language that the schemas use: messages
with required, optional and repeated fields, defaults, enumerations and imports.

usage: records.py OUTPUT_DIR SCHEMA...
"""
import os
import re
import sys

# schema type: (C++ type, FieldType)
SCALARS = {
	"int32": ("std::int32_t", "Int32"),
	"uint32": ("std::uint32_t", "UInt32"),
	"sint32": ("std::int32_t", "SInt32"),
	"int64": ("std::int64_t", "Int64"),
	"uint64": ("std::uint64_t", "UInt64"),
	"sint64": ("std::int64_t", "SInt64"),
	"bool": ("bool", "Bool"),
	"fixed32": ("std::uint32_t", "Fixed32"),
	"sfixed32": ("std::int32_t", "SFixed32"),
	"float": ("float", "Float"),
	"fixed64": ("std::uint64_t", "Fixed64"),
	"sfixed64": ("std::int64_t", "SFixed64"),
	"double": ("double", "Double"),
	"string": ("std::string", "Text"),
	"bytes": ("std::string", "Bytes"),
}
FIELD = re.compile(r"^\t(required|optional|repeated) (\w+) (\w+) = (\d+)(?: \[default = (\S+)\])?;$")
VALUE = re.compile(r"^\t(\w+) = (-?\d+);$")


class Schema:
	def __init__(self, path):
		self.path = path
		self.name = os.path.splitext(os.path.basename(path))[0]
		self.package = ""
		self.blocks = []  # ("enum" or "message", name, comment lines, entries)
		comment, block = [], None
		for number, line in enumerate(open(path, encoding="utf-8"), 1):
			line = line.rstrip("\n")
			if block:
				if line == "}":
					block = None
				else:
					match = (FIELD if block[0] == "message" else VALUE).match(line)
					if not match:
						sys.exit(f"{path}:{number}: cannot read '{line.strip()}'")
					block[3].append(match.groups())
			elif line.startswith("//"):
				comment.append(line)
			elif match := re.match(r"(message|enum) (\w+) \{(\})?$", line):
				block = (match[1], match[2], comment, [])
				self.blocks.append(block)
				comment = []
				if match[3]:
					block = None
			elif line.startswith("package "):
				self.package = line[8:-1]
				comment = []
			elif line and not line.startswith(("syntax", "import")):
				sys.exit(f"{path}:{number}: cannot read '{line}'")

	def messages(self):
		return [block for block in self.blocks if block[0] == "message"]


def member(rule, kind, name, default):
	"""The line of a field in its struct."""
	cpp = SCALARS[kind][0] if kind in SCALARS else f"RecordRef<{kind}>"
	if rule == "repeated":
		return f"\tstd::vector<{cpp}> {name};"
	if kind in SCALARS and cpp != "std::string":
		value = default or ("false" if kind == "bool" else "0")
		return f"\t{cpp} {name} = {value};"
	return f"\t{cpp} {name};"


def header(schema):
	own = {block[1] for block in schema.messages()}
	used = {kind for block in schema.messages() for _, kind, _, _, _ in block[3] if kind not in SCALARS}
	lines = [f"// Made from {os.path.basename(schema.path)}. Change that file, not this one.", "#pragma once", "",
		'#include "engine/Record.h"', "", f"namespace {schema.package} {{"]
	lines += [f"struct {name};" for name in sorted(used | own)]
	for what, name, comment, entries in schema.blocks:
		lines += [""] + comment
		if what == "enum":
			lines.append(f"enum {name} : int {{")
			lines += [f"\t{value} = {number}," for value, number in entries]
		else:
			lines.append(f"struct {name} {{")
			lines += [member(rule, kind, field, default) for rule, kind, field, _, default in entries]
			lines.append("\tstatic const RecordInfo &Info();")
		lines.append("};")
	return "\n".join(lines + ["}", ""])


def entry(record, rule, kind, name, tag, default):
	"""The row of a field in the table of its record."""
	offset = f"offsetof({record}, {name})"
	if kind not in SCALARS:
		if rule == "repeated":
			return f'\trecords::Many<{kind}>({tag}, {offset}, "{name}"),'
		return f'\trecords::One<{kind}>({tag}, FieldRule::{rule.capitalize()}, {offset}, "{name}"),'
	value = {"true": 1, "false": 0, None: 0}.get(default, default)
	return f'\t{{{tag}, FieldRule::{rule.capitalize()}, FieldType::{SCALARS[kind][1]}, {offset}, "{name}", {value}}},'


def source(schema, home):
	"""home: which header has which record of the package"""
	headers = {schema.name} | {home[schema.package, kind] for block in schema.messages()
		for _, kind, _, _, _ in block[3] if kind not in SCALARS}
	lines = [f'#include "records/{name}.h"' for name in sorted(headers)]
	lines += ["", "#include <cstddef>", "", f"namespace {schema.package} {{"]
	for _, name, _, entries in schema.messages():
		entries = sorted(entries, key=lambda field: int(field[3]))
		if entries:
			lines.append(f"static constexpr FieldInfo fieldsOf{name}[] = {{")
			lines += [entry(name, rule, kind, field, tag, default) for rule, kind, field, tag, default in entries]
			lines.append("};")
		fields = f"fieldsOf{name}" if entries else "{}"
		lines.append(f'static constexpr RecordInfo infoOf{name}{{"{schema.package}.{name}", {fields}, &records::Make<{name}>}};')
		lines.append(f"const RecordInfo &{name}::Info()\n{{\n\treturn infoOf{name};\n}}")
	lines.append("static constexpr const RecordInfo *infos[] = {")
	lines += [f"\t&infoOf{name}," for _, name, _, _ in schema.messages()]
	lines += ["};", "static const records::Registration registration{infos};", "}", ""]
	return "\n".join(lines)


def write(path, text):
	"""Leaves a file alone that is right already, so that nothing is compiled again."""
	if os.path.exists(path) and open(path, encoding="utf-8").read() == text:
		return
	with open(path, "w", encoding="utf-8") as file:
		file.write(text)


def main():
	folder = sys.argv[1]
	os.makedirs(folder, exist_ok=True)
	schemas = [Schema(path) for path in sys.argv[2:]]
	home = {(schema.package, name): schema.name for schema in schemas for _, name, _, _ in schema.messages()}
	for schema in schemas:
		write(f"{folder}/{schema.name}.h", header(schema))
		write(f"{folder}/{schema.name}.cpp", source(schema, home))


main()
