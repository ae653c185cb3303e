"""The servers' side: plain structs of models, requests and replies, for the local realm and for tests."""

from models import accessor, in_order, keys
from schema import Field

CPP = {"int": "int32_t", "long": "int64_t", "bool": "bool", "string": "std::string", "bytes": "wire::Bytes"}
START = {"int": " = 0", "long": " = 0", "bool": " = false"}
ONE = {"int": "Int", "long": "Long", "bool": "Bool", "string": "Text", "bytes": "Bytes", "formation": "Formation", "nested formation": "Nested"}
LIST = {"int": "Ints", "long": "Longs", "string": "Texts"}
MAP = {"int": "IntMap", "pairs": "MapOfPairs", "list int": "MapOfInts"}


def files(models, messages, home):
    """Headers by subject, so that a new field builds only its users anew; `home` says where each model is."""
    every = [m for _, ms in models.values() for m in ms]
    sent = [m for _, ms in messages.values() for m in ms]
    requests = sorted((m for m in sent if m.kind == "request"), key=lambda m: m.command)
    replies = [m for m in sent if m.kind == "reply"]
    unasked = sorted((m for m in sent if m.kind == "push"), key=lambda m: m.command)
    out = {
        "realm/player.h": player_header(roots(every)),
        "realm/player.cpp": types("player", [player_type(roots(every))]),
        "realm/pushes.h": pushes_header(unasked),
        "realm/mirror/pairs.cpp": mirror(every, requests, replies, messages, models),
    }
    for subject, (_, ms) in models.items():
        ms = in_order(ms, lambda m: [f.type for f in m.fields])
        out[f"realm/models/{subject}.h"] = models_header(subject, ms, home)
        out[f"realm/models/{subject}.cpp"] = types(f"models/{subject}", map(model_type, ms))
    for subject, (_, ms) in messages.items():
        out[f"realm/messages/{subject}.h"] = messages_header(ms, home)
        out[f"realm/messages/{subject}.cpp"] = types(f"messages/{subject}", map(message_type, ms))
    return out


def needed(structs, home, own=""):
    """The headers of the models inside these structs."""
    found = {home[f.type] for s in structs for f in s.fields if f.type in home} - {own}
    return ['#include "realm/type.h"', *(f'#include "realm/models/{name}.h"' for name in sorted(found))]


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


def struct(name, fields, constants=()):
    yield f"struct {name} {{"
    yield from constants
    for f, member in fields:
        start = START.get(f.type, "") if f.shape == "one" else ""
        yield f"  {type_of(f)} {member}{start};{note(f)}"
    yield "};"


def members(model):
    return [(f, accessor(f.name, model.name)) for f in model.fields if f.name != "-"]


def declared(names):
    """The structs' names, and that their types are written out elsewhere."""
    names = sorted(names)
    apart = {space: [n for n in names if n.startswith("ask::") == (space != "realm")] for space in ("realm", "realm::ask")}
    out = []
    for space, found in apart.items():
        if found:
            out += [f"namespace {space} {{", *(f"struct {n.removeprefix('ask::')};" for n in found), "}"]
    return [*out, "namespace realm {", *(f"template <>\nconst Type& TypeOf<{name}>();" for name in names), "}", ""]


def models_header(subject, models, home):
    out = ["#pragma once", "", *needed(models, home, subject), "", *declared(m.name for m in models), "namespace realm {", ""]
    for model in models:
        if model.note:
            out.append(f"// {model.note[0].upper()}{model.note[1:]}.")
        # Rules also keep flat ones as the lists that travel.
        out += [*struct(model.name, members(model), keys(model) if model.flat else ()), ""]
    return "\n".join([*out, "}  // namespace realm", ""])


def roots(models):
    return sorted((m for m in models if m.root), key=lambda m: m.root)


def player_header(parts):
    out = ["#pragma once", "", '#include "realm/part.h"', "", *declared([*(m.name for m in parts), "Player"]), "namespace realm {", ""]
    out += ["// Everything about a player; who looks into a part includes its subject in realm/models. What", "// changed of it goes into any reply or push.", "struct Player {"]
    return "\n".join([*out, *(f"  Part<realm::{m.name}> {m.name};" for m in parts), "};", "", "}  // namespace realm", ""])


def asked_name(request):
    return request.name.removesuffix("Request")


def messages_header(messages, home):
    requests, replies = ([m for m in messages if m.kind == kind] for kind in ("request", "reply"))
    out = ["#pragma once", "", *needed([*requests, *replies], home), ""]
    out += declared([*(f"ask::{asked_name(r)}" for r in requests), *(r.name for r in replies)])
    if requests:
        out += ["// What clients ask.", "namespace realm::ask {", ""]
        for r in requests:
            if r.note:
                out.append(f"// {r.note[0].upper()}{r.note[1:]}.")
            out += [*struct(asked_name(r), [(f, clean(f.name)) for f in r.fields]), ""]
        out += ["}  // namespace realm::ask", ""]
    out += ["// What servers answer and push.", "namespace realm {", ""]
    for r in replies:
        out += [*struct(r.name, [(f, f.name) for f in r.fields]), ""]
    return "\n".join([*out, "}  // namespace realm", ""])


def pushes_header(pushes):
    out = ["#pragma once", "", '#include "protocol/messages/catalogue.h"', ""]
    names = sorted({p.reply for p in pushes} - {"MsgReceiveResponse"})
    out += ["namespace realm {", "", *(f"struct {name};" for name in names), "", "// A command that a server sends unasked, and what comes with it.", "template <class Fields>"]
    out += ["struct Unasked {", "  int32_t cmd;", "  messages::Server from;", "};", "", "namespace push {"]
    for p in pushes:
        fields = "void" if p.reply == "MsgReceiveResponse" else p.reply
        out.append(f"inline constexpr Unasked<{fields}> k{p.name}{{{p.command}, messages::Server::{p.server.capitalize()}}};")
    return "\n".join([*out, "}  // namespace push", "", "}  // namespace realm", ""])


def row(f, owner, member):
    kind = kind_of(f)
    model = f"&TypeOf<realm::{f.type}>()" if kind.startswith("Model") else "nullptr"
    many = {"ModelList": f"&kListOf<realm::{f.type}>", "ModelMap": f"&kMapOf<realm::{f.type}>"}.get(kind, "nullptr")
    apart = ", true" if owner == "Player" else ""
    return f'{{{f.key}, Field::{kind}, offsetof({owner}, {member}), "{member}", {model}, {many}, "{f.refers_to}"{apart}}}'


def definition(owner, fields, flat="", or_none=False):
    """The type of a struct: `fields` are pairs of a field and its member."""
    element = {"": "Model", "int": "Int", "long": "Long"}[flat]
    yield f"template <>\nconst Type& TypeOf<{owner}>() {{"
    if fields:
        yield "  static const Field fields[] = {"
        yield from (f"      {row(f, owner, member)}," for f, member in fields)
        yield "  };"
    yield f'  static const Type type = TypeFor<{owner}>("{owner}", Field::{element}, {str(or_none).lower()}, {"fields" if fields else "{}"});'
    yield "  return type;\n}"


def types(header, definitions):
    out = [f'#include "realm/{header}.h"', "", "#include <cstddef>", ""]
    out += ["// Members lie where the compiler says, with maps among them too."]
    out += ['#pragma GCC diagnostic ignored "-Winvalid-offsetof"', "", "namespace realm {", ""]
    for lines in definitions:
        out += lines
    return "\n".join([*out, "", "}  // namespace realm", ""])


def model_type(m):
    return definition(m.name, members(m), m.flat, m.or_none)


def player_type(parts):
    return definition("Player", [(Field(m.root, m.name, "one", m.name, set(), "", m.where), m.name) for m in parts])


def message_type(m):
    if m.kind in ("push", "refusal"):
        return []
    if m.kind == "request":
        return definition(f"ask::{asked_name(m)}", [(f, clean(f.name)) for f in m.fields])
    return definition(m.name, [(f, f.name) for f in m.fields])


def mirror(models, requests, replies, messages, by_subject):
    """The client's classes beside the types here, for tests that compare both."""
    out = ['#include "realm/mirror.h"', "", *(f'#include "messages/{s}.h"' for s in messages)]
    out += [*(f'#include "models/{s}.h"' for s in by_subject), *(f'#include "realm/messages/{s}.h"' for s in messages)]
    out += [f'#include "realm/models/{s}.h"' for s in by_subject]
    out += ["", "namespace realm {", ""]
    out += ["std::vector<ModelPair> ModelPairs() {", "  return {"]
    out += [f"      {{&TypeOf<{m.name}>(), MakeSynced<models::{m.name}>}}," for m in models]
    out += ["  };", "}", "", "std::vector<ReplyPair> ReplyPairs() {", "  return {"]
    for r in replies:
        shown = ", ".join(f"{{{f.key}, Show(read.{f.name})}}" for f in r.fields)
        out.append(f"      Pair<{r.name}, ::{r.name}>([](const ::{r.name}& read) {{ return ShowObject({{{shown}}}); }}),")
    out += ["  };", "}", "", "std::vector<RequestPair> RequestPairs() {", "  return {"]
    for r in requests:
        name = asked_name(r)
        given = ", ".join(f"asked.{clean(f.name)}" for f in r.fields)
        out.append(f"      Pair<ask::{name}>([](const ask::{name}& asked) -> Request {{ return {r.name}::Create({given}); }}),")
    return "\n".join(out + ["  };", "}", "", "}  // namespace realm", ""])
