"""Classes of the synchronised models."""

import re

CPP = {"int": "int32_t", "long": "int64_t", "bool": "bool"}
SIZE = {"int": 4, "long": 8, "bool": 1}
READ = {"int": "GetPropInt", "long": "GetPropLong", "bool": "GetPropBool"}


def accessor(name, owner):
    """last_draw_10_at is read as LastDraw10At, day_30days as Day30Days."""
    words = re.sub(r"[a-z]+", lambda m: m[0].capitalize(), name.lower()).replace("_", "")
    return words + "_" if words == owner else words


def is_number(field):
    return field.shape == "one" and field.type in CPP


def object_type(field):
    """The C++ class that holds a field that is no number."""
    plain = {"int": "SyncArrayPrimitive<int32_t>", "long": "SyncArrayPrimitive<int64_t>", "string": "SyncString"}
    if field.shape == "map":
        inner = {"pairs": "SyncMapArrayPrimitive", "list int": plain["int"], "list long": plain["long"]}
        if field.type == "int":
            return "SyncMapPrimitive"
        return f"SyncMapObject<{inner.get(field.type, 'models::' + field.type)}>"
    if field.shape == "list":
        return plain[field.type] if field.type in ("int", "long") else f"SyncArrayObject<{held(field)}>"
    return held(field)


def held(field):
    if field.type != "string":
        return f"models::{field.type}"
    return "SyncName" if "name" in field.flags else "SyncLetter" if "letter" in field.flags else "SyncString"


def files(subjects, home):
    """`home` says in which file each model is."""
    out = {}
    for subject, (title, models) in subjects.items():
        out[f"models/forward/{subject}.h"] = forward(models)
        out[f"models/{subject}.h"] = header(subject, title, in_order(models), home)
        out[f"models/{subject}.cpp"] = source(subject, models, home)
    return out


def forward(models):
    """The names of a subject's models, for headers that need no more of them."""
    return "\n".join(["#pragma once", "", *declared({m.name for m in models}), ""])


def declared(names):
    return ["namespace models {", *(f"class {name};" for name in sorted(names)), "}"] if names else []


def named(owners, home):
    """The models in the fields of these."""
    return {f.type for owner in owners for f in owner.fields} & set(home)


def parts(model):
    """Models that lie inside this one."""
    return [f.type for f in model.fields if not model.flat and f.shape == "one" and f.type not in (*CPP, "string")]


def in_order(models, parts=parts):
    """Each after its parts."""
    known, order = {m.name: m for m in models}, []

    def visit(model):
        if model not in order:
            for part in parts(model):
                if part in known:
                    visit(known[part])
            order.append(model)

    for model in models:
        visit(model)
    return order


def header(subject, title, models, home):
    needed = sorted({home[p] for m in models for p in parts(m)} - {subject})
    by_hand = "".join(text for m in models for text, _ in m.by_hand)
    out = ["#pragma once", ""]
    if "std::function" in by_hand:
        out += ["#include <functional>", ""]
    out += [f'#include "models/{n}.h"' for n in needed]
    if any(f.flags & {"name", "letter"} for m in models for f in m.fields):
        out += ['#include "protocol/sync/by_players.h"']
    out += ['#include "protocol/sync/sync_table.h"', ""]
    others = named(models, home) | set(re.findall(r"models::(\w+)", by_hand)) | {m.name for m in models}
    out += [*declared(others), ""]
    if "tables::" in by_hand:
        out += ["namespace tables {", *(f"struct {n};" for n in sorted(set(re.findall(r"tables::(\w+)", by_hand)))), "}", ""]
    out += [f"// {title}", "namespace models {", ""]
    for model in models:
        out += flat_class(model) if model.flat else table_class(model)
    return "\n".join(out + ["}  // namespace models", ""])


def note(text):
    return f"  // {text}" if text else ""


def opening(model, base):
    if model.note:
        yield f"// {model.note[0].upper()}{model.note[1:]}."
    yield f"class {model.name} : public {base} {{"
    yield " public:"


def by_hand(model):
    return [f"  {text};{note(n)}" for text, n in model.by_hand]


def keys(model):
    for f in model.fields:
        if f.name != "-":
            yield f"  static constexpr int32_t KEY_{f.name.strip('_').upper()} = {f.key};"


def flat_class(model):
    kind = CPP[model.flat]
    out = [*opening(model, f"SyncArrayPrimitive<{kind}>"), *keys(model)]
    out += [f"  static constexpr int32_t KEY_LENGTH = {max(f.key for f in model.fields) + 1};  // of a complete list", ""]
    out += [f"  {model.name}();", f"  ~{model.name}() override;", ""]
    for f in model.fields:
        if f.name != "-":
            out.append(f"  {kind} {accessor(f.name, model.name)}() const {{ return (*this)[{f.key}]; }}{note(f.note)}")
    return out + by_hand(model) + ["};", ""]


def layout(model):
    """Numbers with their offsets in the block, and objects in their slots, both by wire key."""
    fields = sorted(model.fields, key=lambda f: f.key)
    numbers, at = [], 0
    for f in fields:
        if is_number(f):
            numbers.append((f, at))
            at += SIZE[f.type]
    return numbers, [f for f in fields if not is_number(f)], at


def member(f):
    return f"_{accessor(f.name, '').lower()}" if f.name != "-" else f"_unnamed{f.key}"


def table_class(model):
    numbers, objects, size = layout(model)
    offsets = {f.key: at for f, at in numbers}
    out = [*opening(model, "SyncTable"), *keys(model)]
    if model.root:
        out.append(f"  static constexpr int32_t ROOT = {model.root};  // its key in a message")
    out.append("")
    out += [f"  {model.name}();", f"  ~{model.name}() override;", "  const SyncLayout& VTable() const override;", ""]
    for f in model.fields:
        if f.name == "-":
            continue
        name = accessor(f.name, model.name)
        if is_number(f):
            out.append(f"  {CPP[f.type]} {name}() const {{ return _primitives.{READ[f.type]}({offsets[f.key]}); }}{note(f.note)}")
        elif f.shape == "one" and f.type == "string":
            out.append(f"  const std::string& {name}() const {{ return {member(f)}.Value(); }}{note(f.note)}")
        else:
            out.append(f"  const {object_type(f)}& {name}() const {{ return {member(f)}; }}{note(f.note)}")
            if object_type(f).startswith("SyncMapObject"):
                out.append(f"  {object_type(f)}& {name}() {{ return {member(f)}; }}")
    out += by_hand(model)
    out += ["", " private:", "  struct Layout;"]
    if numbers:
        out += [f"  uint8_t _flat[{size}] = {{}};", "  SyncStruct _primitives;"]
    out += [f"  {object_type(f)} {member(f)};" for f in objects]
    return out + ["};", ""]


def source(subject, models, home):
    used = named((m for m in models if not m.flat), home)
    includes = sorted({home[name] for name in used} - {subject})
    out = [f'#include "models/{subject}.h"', "", "#include <cstddef>", ""]
    out += [f'#include "models/{name}.h"' for name in includes]
    out += ["", "// The models have virtual functions; their members lie where the compiler says all the same.",
            '#pragma GCC diagnostic ignored "-Winvalid-offsetof"', "", "namespace models {", ""]
    for model in models:
        out += [f"{model.name}::~{model.name}() = default;"]
        out += [f"{model.name}::{model.name}() = default;", ""] if model.flat else table_source(model)
    return "\n".join(out + ["}  // namespace models", ""])


def table_source(model):
    numbers, objects, _ = layout(model)
    places = {f.key: f"{{SyncLayout::Number, {i}}}" for i, (f, _) in enumerate(numbers)}
    places |= {f.key: f"{{SyncLayout::Object, {i + 1}}}" for i, f in enumerate(objects)}
    out = [f"struct {model.name}::Layout {{"]
    out.append("  static constexpr SyncLayout::Key keys[] = {")
    out += [f"      {places.get(key, '{}')}," for key in range(max(places) + 1)]
    out.append("  };")
    if numbers:
        out.append(f"  static constexpr uint8_t sizes[] = {{{', '.join(str(SIZE[f.type]) for f, _ in numbers)}}};")
        out.append(f"  static constexpr uint16_t offsets[] = {{{', '.join(str(at) for _, at in numbers)}}};")
    block = f"offsetof({model.name}, _primitives)" if numbers else "0"
    slots = [block, *(f"offsetof({model.name}, {member(f)})" for f in objects)]
    out.append(f"  static constexpr uint32_t slots[] = {{{', '.join(slots)}}};")
    out.append(f'  static constexpr SyncLayout table{{"{model.name}", keys, {"sizes, offsets" if numbers else "{}, {}"}, slots}};')
    out += ["};", ""]
    start = " : _primitives(Layout::table, _flat)" if numbers else ""
    out.append(f"{model.name}::{model.name}(){start} {{ Init(Layout::table); }}")
    return out + [f"const SyncLayout& {model.name}::VTable() const {{ return Layout::table; }}", ""]
