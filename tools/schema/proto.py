"""The player's state as Protocol Buffers, only for the benchmark that compares ours with them."""

SCALAR = {"int": "int32", "long": "int64", "bool": "bool", "string": "string"}


def files(subjects):
    models = {m.name: m for _, ms in subjects.values() for m in ms}
    out = ['syntax = "proto3";', "package proto;", ""]
    out += ["message Ints { repeated int32 values = 1; }", "message Longs { repeated int64 values = 1; }"]
    for model in models.values():
        if not model.flat:
            out.append(f"message {model.name} {{")
            out += [f"  {field(f, models)} f{f.key} = {f.key + 1};" for f in model.fields if f.name != "-"]
            out.append("}")
    out.append("message Player {")
    out += [f"  {m.name} f{m.root} = {m.root + 1};" for m in models.values() if m.root]
    return {"bench/state.proto": "\n".join(out + ["}", ""])}


def field(f, models):
    flat = models[f.type].flat if f.type in models else ""
    if f.shape == "one":
        return f"repeated {SCALAR[flat]}" if flat else SCALAR.get(f.type, f.type)
    if f.shape == "list":
        return f"repeated {SCALAR.get(f.type, f.type)}"
    boxed = {"int": "Ints", "long": "Longs"}.get(flat) or {"list int": "Ints", "pairs": "Ints"}.get(f.type)
    return f"map<int32, {boxed or SCALAR.get(f.type, f.type)}>"
