"""Classes of requests and replies, the pushes, and the catalogue of all commands."""

from models import CPP, declared, named, object_type

PARAMETER = {
    "int": ("int32_t", "addInt"),
    "long": ("int64_t", "addLong"),
    "bool": ("bool", "addBoolean"),
    "string": ("std::string_view", "addString"),
    "list int": ("std::span<const int32_t>", "addArrayInt"),
    "formation": ("const ForceData&", None),
    "nested formation": ("const ForceData&", None),
}
GETTER = {"int": "Int", "long": "Long", "bool": "Boolean"}


def written(f):
    return f.type if f.shape == "one" else f"{f.shape} {f.type}"


def files(subjects, home):
    out = {}
    for subject, (title, messages) in subjects.items():
        requests = [m for m in messages if m.kind == "request"]
        replies = [m for m in messages if m.kind == "reply"]
        pushes = [m for m in messages if m.kind == "push"]
        refusals = [m for m in messages if m.kind == "refusal"]
        out[f"messages/{subject}.h"] = header(title, requests, replies, pushes, refusals, home)
        out[f"messages/{subject}.cpp"] = source(subject, requests, replies, home)
    out["messages/catalogue.cpp"] = catalogue([m for _, ms in subjects.values() for m in ms])
    return out


def note(text):
    return f"  // {text}" if text else ""


def parameters(request):
    return ", ".join(f"{PARAMETER[written(f)][0]} {f.name}" for f in request.fields)


def header(title, requests, replies, pushes, refusals, home):
    out = ["#pragma once", "", '#include "protocol/messages/message.h"', "", *declared(named(replies, home)), ""]
    out += [f"// {title}", ""]
    for r in requests:
        if r.note:
            out.append(f"// {r.note[0].upper()}{r.note[1:]}.")
        out += [
            f"class {r.name} : public Request {{",
            " public:",
            f"  static constexpr int32_t kCommand = {r.command};",
            f"  explicit {r.name}(FBEncode en) : Request(kCommand, std::move(en)) {{}}",
            f"  static {r.name} Create({parameters(r)});",
            "};",
            "",
        ]
    for r in replies:
        out += [f"class {r.name} : public MsgReceiveResponse {{", " public:", f"  {r.name}();", f"  ~{r.name}() override;", ""]
        out += [f"  {property_type(f)} {f.name}{start(f)};{note(f.note)}" for f in r.fields]
        out += ["", " protected:", "  void DecodeMsg(const MsgDecode& de) override;", "};", ""]
    if pushes:
        out += ["namespace push {"]
        out += [f"inline constexpr Push<{p.reply}> k{p.name}{{{p.command}, {str(p.merged).lower()}}};" for p in pushes]
        out += ["}", ""]
    if refusals:
        out += ["namespace refusal {"]
        out += [f"inline constexpr int32_t k{r.name} = {r.command};{note(r.note)}" for r in refusals]
        out += ["}", ""]
    return "\n".join(out)


def property_type(f):
    if f.shape == "one":
        if f.type in CPP:
            return CPP[f.type]
        if f.type in ("string", "bytes"):
            return {"string": "std::string", "bytes": "wire::Value"}[f.type]
    return f"Shared<{object_type(f)}>"


def start(f):
    return {"int": " = 0", "long": " = 0", "bool": " = false"}.get(f.type, "") if f.shape == "one" else ""


def source(subject, requests, replies, home):
    models = sorted({home[name] for name in named(replies, home)})
    out = [f'#include "messages/{subject}.h"', "", *(f'#include "models/{m}.h"' for m in models)]
    if any(f.flags & {"name", "letter"} for r in replies for f in r.fields):
        out.append('#include "protocol/sync/by_players.h"')
    out.append("")
    for r in requests:
        out += [f"{r.name} {r.name}::Create({parameters(r)}) {{", "  FBEncode en;"]
        for f in r.fields:
            adder = PARAMETER[written(f)][1]
            if adder:
                out.append(f"  en.{adder}({f.key}, {f.name});")
            elif f.type == "formation":
                out.append(f"  AddForce(en, {f.name});")
            else:
                out.append(f"  en.AddFbEncode({f.key}, CreatePVPForce({f.name}));")
        out += [f"  return {r.name}(std::move(en));", "}", ""]
    for r in replies:
        out += [f"{r.name}::{r.name}() = default;", f"{r.name}::~{r.name}() = default;"]
        out += [f"void {r.name}::DecodeMsg(const MsgDecode& de) {{", "  if (!Success()) return;"]
        out += [f"  {decode(f)}" for f in sorted(r.fields, key=lambda f: f.key)]
        out += ["}", ""]
    return "\n".join(out)


def decode(f):
    optional = "optional" in f.flags
    if f.shape == "one" and f.type in CPP:
        get = f"MsgDecodeExt::tryGet{GETTER[f.type]}(de, " if optional else f"de.get{GETTER[f.type]}("
        return f"{f.name} = {get}{f.key});"
    if f.shape == "one" and f.type == "string":
        clean = "by_players::Name" if "name" in f.flags else "by_players::Letter" if "letter" in f.flags else ""
        return f"{f.name} = {clean}(de.getString({f.key}));" if clean else f"{f.name} = de.getString({f.key});"
    if f.shape == "one" and f.type == "bytes":
        return f"{f.name} = BytesOf(de.getObject({f.key}));"
    value = f"MsgDecodeExt::tryGetObject(de, {f.key})" if optional else f"de.getObject({f.key})"
    return f"{'ReadIfAny' if 'or none' in f.flags else 'Read'}({f.name}, {value});"


def catalogue(messages):
    out = ['#include "protocol/messages/catalogue.h"', "", "namespace messages {", "namespace {", ""]
    for m in messages:
        if m.fields:
            out.append(f"constexpr Field k{m.name}[] = {{")
            for f in m.fields:
                out.append(f'    {{{f.key}, "{f.name}", "{written(f)}", {str("secret" in f.flags).lower()}}},')
            out.append("};")
    server = {"game": "Game", "account": "Account", "chat": "Chat"}
    out += ["", "constexpr Command kCommands[] = {"]
    for m in sorted((m for m in messages if m.kind == "request"), key=lambda m: m.command):
        fields = f"k{m.name}" if m.fields else "{}"
        out.append(
            f'    {{{m.command}, "{m.name}", Server::{server[m.server]}, {fields}, "{m.reply}", '
            f"{str(m.merged).lower()}}},"
        )
    out += ["};", "", "constexpr Reply kReplies[] = {"]
    out += [f'    {{"{m.name}", k{m.name}}},' for m in messages if m.kind == "reply"]
    out += ["};", "", "}  // namespace", ""]
    out += ["std::span<const Command> Commands() { return kCommands; }", "std::span<const Reply> Replies() { return kReplies; }"]
    return "\n".join(out + ["", "}  // namespace messages", ""])
