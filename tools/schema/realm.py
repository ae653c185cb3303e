"""The servers' side: plain structs of models, requests and replies, for the local realm and for tests."""

from models import accessor, in_order
from schema import Field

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
    unasked = sorted((m for m in sent if m.kind == "push"), key=lambda m: m.command)
    return {
        "realm/models.h": models_header(everything),
        "realm/messages.h": messages_header(requests, replies),
        "realm/pushes.h": pushes_header(unasked),
        "realm/model_types.cpp": model_types(everything),
        "realm/message_types.cpp": message_types(requests, replies),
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


def pushes_header(pushes):
    out = ["#pragma once", "", '#include "protocol/messages/catalogue.h"', '#include "realm/messages.h"', ""]
    out += ["namespace realm {", "", "// A command that a server sends unasked, and what comes with it.", "template <class Fields>"]
    out += ["struct Unasked {", "  int32_t cmd;", "  messages::Server from;", "};", "", "namespace push {"]
    for p in pushes:
        fields = "void" if p.reply == "MsgReceiveResponse" else p.reply
        out.append(f"inline constexpr Unasked<{fields}> k{p.name}{{{p.command}, messages::Server::{p.server.capitalize()}}};")
    return "\n".join(out + ["}  // namespace push", "", "}  // namespace realm", ""])


def row(f, owner, member):
    kind = kind_of(f)
    model = f"&TypeOf<realm::{f.type}>()" if kind.startswith("Model") else "nullptr"
    many = {"ModelList": f"&kListOf<realm::{f.type}>", "ModelMap": f"&kMapOf<realm::{f.type}>"}.get(kind, "nullptr")
    return f'{{{f.key}, Field::{kind}, offsetof({owner}, {member}), "{member}", {model}, {many}}}'


def definition(owner, fields, flat="", or_none=False):
    """The type of a struct: `fields` are pairs of a field and its member."""
    element = {"": "Model", "int": "Int", "long": "Long"}[flat]
    yield f"template <>\nconst Type& TypeOf<{owner}>() {{"
    if fields:
        yield "  static const Field fields[] = {"
        yield from (f"      {row(f, owner, member)}," for f, member in fields)
        yield "  };"
    yield f"  static const {owner} blank{{}};"
    yield "  static const Type type{"
    yield f'      "{owner}", Field::{element}, {str(or_none).lower()}, {"fields" if fields else "{}"}, &blank,'
    yield f"      [] {{ return static_cast<void*>(new {owner}); }},"
    yield f"      [](void* object) {{ delete static_cast<{owner}*>(object); }}}};"
    yield "  return type;\n}"


def types(definitions):
    out = ['#include <cstddef>', "", '#include "realm/messages.h"', ""]
    out += ["// Members lie where the compiler says, with maps among them too."]
    out += ['#pragma GCC diagnostic ignored "-Winvalid-offsetof"', "", "namespace realm {", ""]
    for lines in definitions:
        out += lines
    return "\n".join(out + ["", "}  // namespace realm", ""])


def model_types(models):
    player = [(Field(m.root, m.name, "one", m.name, set(), "", m.where), m.name) for m in roots(models)]
    return types([*(definition(m.name, members(m), m.flat, m.or_none) for m in models), definition("Player", player)])


def message_types(requests, replies):
    asked = (definition(f"ask::{r.name.removesuffix('Request')}", [(f, clean(f.name)) for f in r.fields]) for r in requests)
    return types([*asked, *(definition(r.name, [(f, f.name) for f in r.fields]) for r in replies)])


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
