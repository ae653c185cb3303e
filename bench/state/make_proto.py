#!/usr/bin/env python3
"""make_proto.py OUT: the schema's models as messages of Protocol Buffers, to compare with."""

import pathlib
import sys

root = pathlib.Path(__file__).resolve().parents[2]
sys.path.insert(0, str(root / "tools/schema"))
import schema  # noqa: E402

ROOTS = "Trade Activity MSG Inbox Price Battle Communication Inventory Heroes Castle Game Index".split()
PLAIN = {"int": "int32", "long": "int64", "bool": "bool", "string": "string"}

trouble = schema.Trouble()
models = {m.name: m for _, ms in schema.read_models(root, trouble).values() for m in ms}
assert not trouble.lines, trouble.lines


def kind(field):
    flat = {"pairs": "int", "list int": "int", "list long": "long"}.get(field.type)
    flat = flat or (field.type in models and models[field.type].flat)
    if field.shape == "one":
        return f"repeated {PLAIN[flat]}" if flat else PLAIN.get(field.type, field.type)
    held = f"{flat.capitalize()}s" if flat else PLAIN.get(field.type, field.type)
    return f"repeated {held}" if field.shape == "list" else f"map<int32, {held}>"


lines = ['syntax = "proto3";', "package state;", "message Ints { repeated int32 v = 1; }"]
lines.append("message Longs { repeated int64 v = 1; }")
for model in models.values():
    if not model.flat:
        # 0 is no field number there.
        fields = [f"  {kind(f)} {f.name if f.name != '-' else 'unnamed'}_{f.key} = {f.key + 1};" for f in model.fields]
        lines += [f"message {model.name} {{", *fields, "}"]
lines += ["message State {", *(f"  {name} root_{key} = {key + 1};" for key, name in enumerate(ROOTS, 109)), "}"]
pathlib.Path(sys.argv[1]).write_text("\n".join(lines) + "\n", encoding="utf-8")
