"""The servers' side: plain structs of models, requests and replies, for the local realm and for tests."""

from models import accessor, in_order

CPP = {"int": "int32_t", "long": "int64_t", "bool": "bool", "string": "std::string", "bytes": "wire::Bytes"}
START = {"int": " = 0", "long": " = 0", "bool": " = false"}
ONE = {"int": "Int", "long": "Long", "bool": "Bool", "string": "Text", "bytes": "Bytes", "formation": "Formation", "nested formation": "Nested"}
LIST = {"int": "Ints", "long": "Longs", "string": "Texts"}
MAP = {"int": "IntMap", "pairs": "MapOfPairs", "list int": "MapOfInts"}


def files(models, messages, home):
    everything = in_order([m for _, ms in models.values() for m in ms], lambda m: [f.type for f in m.fields])
    sent = [m for _, ms in messages.values() for m in ms]
    requests = sorted((m for m in sent if m.kind == "request"), key=lambda m: m.command)
    replies = [m for m in sent if m.kind == "reply"]
    return {
        "realm/models.h": models_header(everything),
        "realm/messages.h": messages_header(requests, replies),
        "realm/types.cpp": types(everything, requests, replies),
        "realm/mirror.cpp": mirror(everything, requests, replies, messages, models),
    }


def type_of(f):
    if f.shape == "map":
        inner = {"int": "int32_t", "pairs": "std::map<int32_t, int32_t>", "list int": "std::vector<int32_t>"}
        return f"std::map<int32_t, {inner.get(f.type, 'realm::' + f.type)}>"
    if f.type in ("formation", "nested formation"):
        return "Formation"
    one = CPP.get(f.type, f"realm::{f.type}")
    return f"std::vector<{one}>" if f.shape == "list" else one


def kind_of(f):
    known = {"one": ONE, "list": LIST, "map": MAP}[f.shape]
    return known.get(f.type) or {"one": "Model", "list": "ModelList", "map": "ModelMap"}[f.shape]


def clean(name):
    """_shop_id and prop_platform are shop_id and platform here."""
    return name.removeprefix("_").removeprefix("prop_")


def note(f):
    return f"  // {f.note}" if f.note else ""


def struct(name, fields):
    yield f"struct {name} {{"
    for f, member in fields:
        start = START.get(f.type, "") if f.shape == "one" else ""
        yield f"  {type_of(f)} {member}{start};{note(f)}"
    yield "};"


def known_types(names):
    return [f"template <>\nconst Type& TypeOf<{name}>();" for name in names]


def members(model):
    return [(f, accessor(f.name, model.name)) for f in model.fields if f.name != "-"]


def models_header(models):
    out = ["#pragma once", "", '#include "realm/type.h"', "", "// The state that a server keeps of a player.", "namespace realm {", ""]
    for model in models:
        if model.note:
            out.append(f"// {model.note[0].upper()}{model.note[1:]}.")
        out += [*struct(model.name, members(model)), ""]
    out += ["// Everything about a player. What changed of it goes into any reply or push.", "struct Player {"]
    out += [f"  realm::{m.name} {m.name};" for m in roots(models)] + ["};", ""]
    out += known_types([*(m.name for m in models), "Player"])
    return "\n".join(out + ["", "}  // namespace realm", ""])


def roots(models):
    return sorted((m for m in models if m.root), key=lambda m: m.root)


def messages_header(requests, replies):
    asked = [r.name.removesuffix("Request") for r in requests]
    out = ["#pragma once", "", '#include "realm/models.h"', "", "// What clients ask.", "namespace realm::ask {", ""]
    for name, r in zip(asked, requests):
        if r.note:
            out.append(f"// {r.note[0].upper()}{r.note[1:]}.")
        out += [*struct(name, [(f, clean(f.name)) for f in r.fields]), ""]
    out += ["}  // namespace realm::ask", "", "// What servers answer and push.", "namespace realm {", ""]
    for r in replies:
        out += [*struct(r.name, [(f, f.name) for f in r.fields]), ""]
    out += known_types([*(f"ask::{name}" for name in asked), *(r.name for r in replies)])
    return "\n".join(out + ["", "}  // namespace realm", ""])


def rows(name, owner, fields, key):
    if not fields:
        return
    yield f"const Field k{name}[] = {{"
    for f, member in fields:
        model = f"&TypeOf<realm::{f.type}>()" if kind_of(f).startswith("Model") else "nullptr"
        many = {"ModelList": f"&kListOf<realm::{f.type}>", "ModelMap": f"&kMapOf<realm::{f.type}>"}.get(kind_of(f), "nullptr")
        yield f'    {{{key(f)}, Field::{kind_of(f)}, offsetof({owner}, {member}), "{member}", {model}, {many}}},'
    yield "};"


def types(models, requests, replies):
    out = ['#include <cstddef>', "", '#include "realm/messages.h"', ""]
    out += ["// Members lie where the compiler says, with maps among them too.", '#pragma GCC diagnostic ignored "-Winvalid-offsetof"', "", "namespace realm {", ""]

    def add(name, owner, fields, flat="", or_none=False, key=lambda f: f.key):
        table = list(rows(name, owner, fields, key))
        span = f"k{name}" if table else "{}"
        element = {"": "Model", "int": "Int", "long": "Long"}[flat]
        out.extend(["template <>", f"const Type& TypeOf<{owner}>() {{"])
        out.extend("  " + line for line in table)
        out.append(f'  static const {owner} blank{{}};')
        out.append(f'  static const Type type{{"{name}", Field::{element}, {str(or_none).lower()}, {span}, &blank, MakeState<{owner}>}};')
        out.extend(["  return type;", "}"])

    for m in models:
        add(m.name, m.name, members(m), m.flat, m.or_none)
    for m in requests:
        name = m.name.removesuffix("Request")
        add(m.name, f"ask::{name}", [(f, clean(f.name)) for f in m.fields])
    for m in replies:
        add(m.name, m.name, [(f, f.name) for f in m.fields])
    out += ["template <>", "const Type& TypeOf<Player>() {", "  static const Field fields[] = {"]
    out += [f'      {{{m.root}, Field::Model, offsetof(Player, {m.name}), "{m.name}", &TypeOf<realm::{m.name}>(), nullptr}},' for m in roots(models)]
    out += ["  };", "  static const Player blank{};", '  static const Type type{"Player", Field::Model, false, fields, &blank, MakeState<Player>};', "  return type;", "}"]
    text = "\n".join(out + ["", "}  // namespace realm", ""])
    return text.replace("const Field k", "static const Field k")


def mirror(models, requests, replies, messages, by_subject):
    """The client's classes beside the types here, for tests that compare both."""
    out = ['#include "realm/mirror.h"', "", *(f'#include "messages/{s}.h"' for s in messages)]
    out += [*(f'#include "models/{s}.h"' for s in by_subject), '#include "realm/messages.h"', "", "namespace realm {", ""]
    out += ["std::vector<ModelPair> ModelPairs() {", "  return {"]
    out += [f"      {{&TypeOf<{m.name}>(), MakeSynced<models::{m.name}>}}," for m in models]
    out += ["  };", "}", "", "std::vector<ReplyPair> ReplyPairs() {", "  return {"]
    for r in replies:
        shown = ", ".join(f"{{{f.key}, Show(read.{f.name})}}" for f in r.fields)
        out.append(f"      Pair<{r.name}, ::{r.name}>([](const ::{r.name}& read) {{ return ShowObject({{{shown}}}); }}),")
    out += ["  };", "}", "", "std::vector<RequestPair> RequestPairs() {", "  return {"]
    for r in requests:
        name = r.name.removesuffix("Request")
        given = ", ".join(f"asked.{clean(f.name)}" for f in r.fields)
        out.append(f"      Pair<ask::{name}>([](const ask::{name}& asked) -> Request {{ return {r.name}::Create({given}); }}),")
    return "\n".join(out + ["  };", "}", "", "}  // namespace realm", ""])
