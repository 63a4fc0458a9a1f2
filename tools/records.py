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
FIELD = re.compile(r"\t(required|optional|repeated) (\w+) (\w+) = (\d+)(?: \[default = (\S+)\])?;(?: // (.*))?$")
VALUE = re.compile(r"\t+(\w+) = (-?\d+);(?: // (.*))?$")


class Block:
	"""An enumeration or a message."""
	def __init__(self, what, name, comment):
		self.what, self.name, self.comment = what, name, comment
		self.entries = []  # for each line, the groups of FIELD or VALUE
		self.enums = []  # the enumerations inside a message


class Schema:
	def __init__(self, path):
		self.path = path
		self.name = os.path.splitext(os.path.basename(path))[0]
		self.package = ""
		self.blocks = []
		comment, open_blocks = [], []
		for number, line in enumerate(open(path, encoding="utf-8"), 1):
			line = line.rstrip("\n")
			block = open_blocks[-1] if open_blocks else None
			if not line.strip():
				continue
			if line.strip().startswith("//"):
				comment.append(line.strip())
				continue
			if match := re.match(r"\t?(message|enum) (\w+) \{(\})?$", line):
				inner = Block(match[1], match[2], comment)
				(block.enums if block else self.blocks).append(inner)
				if not match[3]:
					open_blocks.append(inner)
			elif block and line.strip() == "}":
				open_blocks.pop()
			elif block and (match := (FIELD if block.what == "message" else VALUE).match(line)):
				block.entries.append(match.groups())
			elif not block and line.startswith("package "):
				self.package = line[8:-1]
			elif block or not line.startswith(("syntax", "import")):
				sys.exit(f"{path}:{number}: cannot read '{line.strip()}'")
			comment = []

	def messages(self):
		return [block for block in self.blocks if block.what == "message"]


def is_large(block):
	"""A message with a field for each request or answer. Its destructor is so long that only the source file of the
	schema compiles it, and not each file that uses the message."""
	return len(block.entries) > 120


def check(schema):
	"""Stops the build when two fields of a record have the same tag, or two values of an enumeration are equal."""
	for block in schema.blocks:
		for part in [block] + block.enums:
			taken = {}
			for entry in part.entries:
				name, number = (entry[2], entry[3]) if part.what == "message" else entry[:2]
				if number in taken:
					sys.exit(f"{schema.path}: {part.name}: {name} and {taken[number]} both have the number {number}")
				taken[number] = name


def member(rule, kind, name, _, default, comment):
	"""The line of a field in its struct."""
	cpp = SCALARS[kind][0] if kind in SCALARS else f"RecordRef<{kind}>"
	value = ""
	if rule == "repeated":
		cpp = f"std::vector<{cpp}>"
	elif kind in SCALARS and cpp != "std::string":
		value = " = " + (default or ("false" if kind == "bool" else "0"))
	return f"\t{cpp} {name}{value};" + (f" // {comment}" if comment else "")


def enumeration(block):
	values = [f"\t{name} = {value}," + (f" // {comment}" if comment else "") for name, value, comment in block.entries]
	return block.comment + [f"enum {block.name} : int {{"] + values + ["};"]


def header(schema):
	own = {block.name for block in schema.messages()}
	used = {field[1] for block in schema.messages() for field in block.entries if field[1] not in SCALARS}
	lines = [f"// Made from {os.path.basename(schema.path)}. Change that file, not this one.", "#pragma once", "",
		'#include "engine/Record.h"', "", f"namespace {schema.package} {{"]
	lines += [f"struct {name};" for name in sorted(used | own)]
	for block in schema.blocks:
		lines.append("")
		if block.what == "enum":
			lines += enumeration(block)
			continue
		lines += block.comment + [f"struct {block.name} {{"]
		for inner in block.enums:
			lines += ["\t" + line for line in enumeration(inner)]
		lines += [member(*field) for field in block.entries]
		lines += ["\tstatic const RecordInfo &Info();"]
		lines += [f"\t~{block.name}();"] if is_large(block) else []
		lines.append("};")
	return "\n".join(lines + ["}", ""])


def entry(record, rule, kind, name, tag, default, _):
	"""The row of a field in the table of its record."""
	what = SCALARS[kind][1] if kind in SCALARS else "Record"
	row = f'{tag}, FieldRule::{rule.capitalize()}, FieldType::{what}, offsetof({record}, {name}), "{name}"'
	if kind not in SCALARS:
		row += f", 0, &{kind}::Info"
	elif default:
		if not SCALARS[kind][1].endswith(("Int32", "Int64", "Bool")):
			sys.exit(f"{record}.{name}: only whole numbers and flags can have a default of their own")
		row += f", {default}"
	return f"\t{{{row}}},"


def source(schema, home):
	"""home: which header has which record of the package"""
	headers = {schema.name} | {home[schema.package, field[1]] for block in schema.messages()
		for field in block.entries if field[1] not in SCALARS}
	lines = [f'#include "records/{name}.h"' for name in sorted(headers)]
	lines += ["", "#include <cstddef>", "", f"namespace {schema.package} {{"]
	for block in schema.messages():
		name, fields = block.name, "{}"
		if block.entries:
			fields = f"fieldsOf{name}"
			lines.append(f"static constexpr FieldInfo {fields}[] = {{")
			lines += [entry(name, *field) for field in sorted(block.entries, key=lambda field: int(field[3]))]
			lines.append("};")
		lines.append(f'static constexpr RecordInfo infoOf{name} = records::Describe<{name}>("{schema.package}.{name}", {fields});')
		lines.append(f"const RecordInfo &{name}::Info()\n{{\n\treturn infoOf{name};\n}}")
		lines += [f"{name}::~{name}() = default;"] if is_large(block) else []
	lines.append(f"static constexpr const RecordInfo *infosOf_{schema.name}[] = {{")
	lines += [f"\t&infoOf{block.name}," for block in schema.messages()]
	lines += ["};", f"static const records::Registration registrationOf_{schema.name}{{infosOf_{schema.name}}};", "}", ""]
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
	home = {(schema.package, block.name): schema.name for schema in schemas for block in schema.messages()}
	for schema in schemas:
		check(schema)
		write(f"{folder}/{schema.name}.h", header(schema))
		write(f"{folder}/{schema.name}.cpp", source(schema, home))


main()
