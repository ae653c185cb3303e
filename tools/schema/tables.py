"""Row classes of the configuration tables and their descriptors."""

CPP = {
    "int": "int32_t",
    "long": "int64_t",
    "float": "float",
    "string": "std::string_view",
    "list int": "Ints",
    "list list int": "IntLists",
}
KIND = {
    "int": "Int",
    "long": "Long",
    "float": "Float",
    "string": "String",
    "list int": "Ints",
    "list list int": "IntLists",
}


def files(subjects):
    """{path under generated/: text}"""
    out = {}
    everything = []
    for subject, (title, tables) in subjects.items():
        out[f"tables/{subject}.h"] = header(title, tables)
        everything += tables
    out["tables/forward.h"] = forward(everything)
    out["tables/descriptors.cpp"] = descriptors(subjects, everything)
    return out


def comment(indent, note):
    return f"  // {note}" if note else ""


def header(title, tables):
    text = ["#pragma once", "", '#include "data/tables/row.h"', "", f"// {title}", "namespace tables {", ""]
    for table in tables:
        if table.note:
            text.append(f"// {table.note[0].upper()}{table.note[1:]}.")
        text.append(f"struct {table.name} {{")
        text.append("  int32_t id = 0;")
        for column in table.columns:
            start = " = 0" if column.kind in ("int", "long", "float") else ""
            note = f"  // {column.note}" if column.note else ""
            text.append(f"  {CPP[column.kind]} {column.name}{start};{note}")
        text += ["", f"  static Rows<{table.name}> mapInfo;", "  static const Table& Describe();", "};", ""]
    return "\n".join(text + ["}  // namespace tables", ""])


def forward(tables):
    names = "\n".join(f"struct {table.name};" for table in tables)
    return f"#pragma once\n\nnamespace tables {{\n\n{names}\n\n}}  // namespace tables\n"


def descriptors(subjects, tables):
    text = ["#include <cstddef>", ""]
    text += [f'#include "tables/{subject}.h"' for subject in subjects]
    text += ["", "namespace tables {", "namespace {", ""]
    for table in tables:
        text.append(f"constexpr Column k{table.name}[] = {{")
        for c in table.columns:
            meaning = {"plain": "Plain", "text": "Text", "reward": "Reward"}[c.meaning]
            text.append(
                f'    {{"{c.name}", Column::{KIND[c.kind]}, Column::{meaning}, offsetof({table.name}, {c.name}), '
                f'"{c.refers_to}", {str(c.or_none).lower()}, {str(c.unread).lower()}}},'
            )
        text.append("};")
    text += ["", "}  // namespace", ""]
    text += [f"constinit Rows<{t.name}> {t.name}::mapInfo;" for t in tables]
    text += ["", "namespace {", "", "const Table kTables[] = {"]
    for t in tables:
        text.append(f'    {{"{t.name}", {str(t.loaded).lower()}, sizeof({t.name}), k{t.name}, &{t.name}::mapInfo}},')
    text += ["};", "", "}  // namespace", ""]
    text += [f"const Table& {t.name}::Describe() {{ return kTables[{i}]; }}" for i, t in enumerate(tables)]
    text += ["", "std::span<const Table> All() { return kTables; }", "", "}  // namespace tables", ""]
    return "\n".join(text)
