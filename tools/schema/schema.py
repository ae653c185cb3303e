"""Reads the files of schema/. What the lines mean is told in docs/schema.md."""

import difflib
import pathlib
import re
from dataclasses import dataclass, field


class Trouble:
    """Collects everything that is wrong, so that one run reports it all."""

    def __init__(self):
        self.lines = []

    def add(self, where, text, name=None, known=()):
        near = difflib.get_close_matches(name, list(known), 1) if name else []
        hint = f"; did you mean '{near[0]}'?" if near else ""
        self.lines.append(f"{where[0]}:{where[1]}: error: {text}{hint}")


@dataclass
class Line:
    where: tuple
    text: str
    note: str


def read_lines(path, root):
    """Declarations with their field lines: [(Line, [Line, ...]), ...] and the file's first comment."""
    title, blocks = "", []
    for number, raw in enumerate(path.read_text(encoding="utf-8").splitlines(), 1):
        text, _, note = raw.partition("#")
        note = note.strip()
        if not text.strip():
            title = title or note
            continue
        line = Line((path.relative_to(root), number), text.strip(), note)
        if text[0].isspace() and blocks:
            blocks[-1][1].append(line)
        else:
            blocks.append((line, []))
    return title, blocks


@dataclass
class Column:
    name: str
    kind: str  # int, long, float, string, list int, list list int
    meaning: str = "plain"  # plain, text, reward
    refers_to: str = ""
    or_none: bool = False
    unread: bool = False
    note: str = ""
    where: tuple = None


@dataclass
class Table:
    name: str
    subject: str
    loaded: bool
    note: str
    where: tuple
    columns: list = field(default_factory=list)


COLUMN_KINDS = {
    "int": ("int", "plain"),
    "long": ("long", "plain"),
    "float": ("float", "plain"),
    "string": ("string", "plain"),
    "text": ("int", "text"),
    "list int": ("list int", "plain"),
    "list list int": ("list list int", "plain"),
    "reward": ("list int", "reward"),
    "rewards": ("list list int", "reward"),
}


def read_tables(root, trouble):
    """Subjects in file order: {subject: (title, [Table, ...])}."""
    subjects, seen = {}, {}
    for path in sorted((root / "schema/tables").glob("*.schema")):
        title, blocks = read_lines(path, root)
        tables = []
        for head, lines in blocks:
            match = re.fullmatch(r"table (\w+)(, loaded)?", head.text)
            if not match:
                trouble.add(head.where, f"expected 'table NAME' or 'table NAME, loaded', not '{head.text}'")
                continue
            table = Table(match[1], path.stem, bool(match[2]), head.note, head.where)
            if table.name in seen:
                trouble.add(head.where, f"table {table.name} is already in {seen[table.name].where[0]}")
            seen[table.name] = table
            table.columns = [c for c in (read_column(line, trouble) for line in lines) if c]
            names = [c.name for c in table.columns]
            for column in table.columns:
                if names.count(column.name) > 1 or column.name == "id":
                    trouble.add(column.where, f"{table.name} has two columns {column.name}")
            tables.append(table)
        subjects[path.stem] = (title, tables)
    for table in seen.values():
        for column in table.columns:
            if column.refers_to and column.refers_to not in seen:
                trouble.add(column.where, f"no table {column.refers_to}", column.refers_to, seen)
    return subjects


def read_column(line, trouble):
    match = re.fullmatch(r"(\w+)\s+([\w ]+?)(?: -> (\w+)( or none)?)?(, unread)?", line.text)
    if not match:
        trouble.add(line.where, f"expected 'NAME TYPE [-> TABLE [or none]][, unread]', not '{line.text}'")
        return None
    name, written, refers_to, or_none, unread = match.groups()
    if written not in COLUMN_KINDS:
        trouble.add(line.where, f"no column type '{written}'", written, COLUMN_KINDS)
        return None
    kind, meaning = COLUMN_KINDS[written]
    return Column(name, kind, meaning, refers_to or "", bool(or_none), bool(unread), line.note, line.where)


@dataclass
class Field:
    key: int
    name: str  # of a model in lower case with underscores, "-" for none; of a reply as in C++
    shape: str  # one, list, map
    type: str  # int, long, bool, string, bytes, pairs, list int, formation, or a model
    flags: set
    note: str
    where: tuple
    refers_to: str = ""  # the table that its ids name; of a map, that its keys name


@dataclass
class Model:
    name: str
    subject: str
    flat: str  # "" or the type of its elements
    note: str
    where: tuple
    root: int = 0  # its key in messages, for the player's own state
    or_none: bool = False  # a flat one that may be empty
    fields: list = field(default_factory=list)
    by_hand: list = field(default_factory=list)  # declarations whose definitions are written by hand


PLAIN = {"int", "long", "bool", "string"}
BY_PLAYERS = {"name", "letter"}  # strings that are cleaned as they arrive


def read_models(root, tables, trouble):
    """{subject: (title, [Model, ...])}"""
    known_tables = {t.name for _, ts in tables.values() for t in ts}
    subjects, seen = {}, {}
    for path in sorted((root / "schema/models").glob("*.schema")):
        title, blocks = read_lines(path, root)
        models = []
        for head, lines in blocks:
            match = re.fullmatch(r"model (\w+)(?:, root (\d+))?|flat (\w+), (int|long)(, or none)?", head.text)
            if not match:
                trouble.add(head.where, f"expected 'model NAME' or 'flat NAME, int|long', not '{head.text}'")
                continue
            model = Model(match[1] or match[3], path.stem, match[4] or "", head.note, head.where)
            model.root, model.or_none = int(match[2] or 0), bool(match[5])
            if model.name in seen:
                trouble.add(head.where, f"model {model.name} is already in {seen[model.name].where[0]}")
            seen[model.name] = model
            for line in lines:
                if line.text.startswith("+"):
                    model.by_hand.append((line.text[1:].strip(), line.note))
                else:
                    read_field(line, model.fields, trouble, typed=not model.flat)
            for f in model.fields if model.flat else []:
                f.type = model.flat
            models.append(model)
        subjects[path.stem] = (title, models)
    for model in seen.values():
        for f in model.fields:
            if not model.flat and f.type not in PLAIN | {"pairs", "list int"} and f.type not in seen:
                trouble.add(f.where, f"no model or type {f.type}", f.type, [*seen, *PLAIN])
            if f.refers_to and f.refers_to not in known_tables:
                trouble.add(f.where, f"no table {f.refers_to}", f.refers_to, known_tables)
    return subjects


def read_field(line, fields, trouble, typed=True):
    # "0-6" is a formation, whose troops have a key each.
    pattern = r"(\d+)(?:-6)?\s+([\w-]+)" + (r"\s+(.*?)((?:, [\w ]+)*)" if typed else "")
    text, _, refers_to = (part.strip() for part in line.text.partition("->"))
    match = re.fullmatch(pattern, text)
    if not match:
        trouble.add(line.where, f"expected 'KEY NAME{' TYPE[, FLAG]' if typed else ''} [-> TABLE]', not '{line.text}'")
        return
    key, name = int(match[1]), match[2]
    written = match[3] if typed else ""
    flags = {flag.strip() for flag in match[4].split(",") if flag.strip()} if typed else set()
    if written.endswith(" or none"):
        written, flags = written.removesuffix(" or none"), flags | {"or none"}
    shape = next((s for s in ("list", "map") if written.startswith(s + " ")), "one")
    kind = written if shape == "one" else written[len(shape) + 1 :]
    if kind in BY_PLAYERS:
        kind, flags = "string", flags | {kind}
    for flag in flags - {"secret", "optional", "or none"} - BY_PLAYERS:
        trouble.add(line.where, f"no flag '{flag}'", flag, ["secret", "optional"])
    if any(f.key == key for f in fields):
        trouble.add(line.where, f"key {key} is used twice")
    if name != "-" and any(f.name == name for f in fields):
        trouble.add(line.where, f"{name} is there twice")
    if key > 255:
        trouble.add(line.where, "a key is at most 255")
    fields.append(Field(key, name, shape, kind, flags, line.note, line.where, refers_to))


@dataclass
class Message:
    kind: str  # request, reply, push, refusal
    name: str  # of requests and replies with Request or Response at its end
    subject: str
    note: str
    where: tuple
    command: int = 0
    reply: str = "MsgReceiveResponse"
    server: str = "game"  # game, account, chat
    merged: bool = True  # the player's models are merged from the reply
    developer: bool = False
    fields: list = field(default_factory=list)


COMMAND = r"(request|push) (\d+) (\w+)(?: -> (\w+))?((?:, [\w ]+)*)"
REPLY = r"reply (\w+Response)"
REFUSAL = r"refusal (\d+) (\w+)"
MESSAGE_FLAGS = ["not merged", "merged", "to account", "to chat", "from chat", "for developers"]


def read_messages(root, models, trouble):
    """{subject: (title, [Message, ...])}"""
    known_models = {m.name for _, ms in models.values() for m in ms}
    subjects, seen = {}, {}
    for path in sorted((root / "schema/messages").glob("*.schema")):
        title, blocks = read_lines(path, root)
        messages = []
        for head, lines in blocks:
            message = read_message(head, path.stem, trouble)
            if not message:
                continue
            for line in lines:
                read_field(line, message.fields, trouble)
            place = message.name if message.kind != "push" else (message.server, message.command)
            if place in seen:
                trouble.add(head.where, f"{place} is already in {seen[place].where[0]}")
            seen[place] = message
            messages.append(message)
        subjects[path.stem] = (title, messages)
    replies = {m.name for m in seen.values() if m.kind == "reply"} | {"MsgReceiveResponse"}
    for message in seen.values():
        if message.reply not in replies:
            trouble.add(message.where, f"no reply {message.reply}", message.reply, replies)
        own = {"formation", "nested formation"} if message.kind == "request" else {"bytes", *known_models}
        for f in message.fields:
            if f.type not in PLAIN | own:
                trouble.add(f.where, f"no type {f.type} in a {message.kind}", f.type, [*own, *PLAIN])
    return subjects


def read_message(head, subject, trouble):
    if match := re.fullmatch(REPLY, head.text):
        return Message("reply", match[1], subject, head.note, head.where)
    if match := re.fullmatch(REFUSAL, head.text):
        return Message("refusal", match[2], subject, head.note, head.where, int(match[1]))
    match = re.fullmatch(COMMAND, head.text)
    if not match:
        trouble.add(head.where, f"expected a request, reply, push or refusal, not '{head.text}'")
        return None
    kind, command, name, reply, written_flags = match.groups()
    flags = {flag.strip() for flag in written_flags.split(",") if flag.strip()}
    for flag in flags - set(MESSAGE_FLAGS):
        trouble.add(head.where, f"no flag '{flag}'", flag, MESSAGE_FLAGS)
    server = next((s for s in ("account", "chat") if {f"to {s}", f"from {s}"} & flags), "game")
    merged = "not merged" not in flags if kind == "request" else "merged" in flags
    name += "Request" if kind == "request" else ""
    reply = reply or "MsgReceiveResponse"
    return Message(kind, name, subject, head.note, head.where, int(command), reply, server, merged, "for developers" in flags)


@dataclass
class Call:
    name: str
    request: Message
    parameters: list  # [(C++ type, name)], the callback as ("", "onResponse")
    arguments: list
    where: tuple
    overlay: bool = True
    price: str = ""
    pay: str = ""  # "" no check, "always", "asked"
    title: tuple = ()  # of the question whether to spend it: the text's file and name
    currency: str = ""  # that it is spent in, with an offer to buy more


CALL_TYPES = {
    "int": "int32_t",
    "long": "int64_t",
    "bool": "bool",
    "string": "const std::string&",
    "list int": "const std::vector<int32_t>&",
    "formation": "const ForceData&",
    "nested formation": "const ForceData&",
}
CALL = r"call (\w+)\(([^)]*)\) -> (\w+)(?:\(([^)]*)\))?((?:, [\w /]+)*)"


def read_calls(root, messages, trouble):
    """{subject: (title, [Call, ...])}"""
    requests = {m.name: m for _, ms in messages.values() for m in ms if m.kind == "request"}
    subjects, seen = {}, {}
    for path in sorted((root / "schema/calls").glob("*.schema")):
        title, blocks = read_lines(path, root)
        calls = []
        for head, lines in blocks:
            call = read_call(head, requests, trouble)
            if not call:
                continue
            if call.name in seen:
                trouble.add(head.where, f"{call.name} is already in {seen[call.name].where[0]}")
            seen[call.name] = call
            calls.append(call)
        subjects[path.stem] = (title, calls)
    return subjects


def read_call(line, requests, trouble):
    match = re.fullmatch(CALL, line.text)
    if not match:
        trouble.add(line.where, f"expected 'call NAME(PARAMETERS) -> REQUEST[(ARGUMENTS)][, CHECK]', not '{line.text}'")
        return None
    name, written, request_name, given, options = match.groups()
    request = requests.get(request_name + "Request")
    if not request:
        trouble.add(line.where, f"no request {request_name}", request_name, [n.removesuffix("Request") for n in requests])
        return None
    words = [p.split() for p in written.split(",") if p.strip()]
    names = [w[-1] for w in words]
    arguments = names if given is None else [a.strip() for a in given.split(",") if a.strip()]
    if len(arguments) != len(request.fields):
        trouble.add(line.where, f"{request.name} has {len(request.fields)} fields, not {len(arguments)}")
        return None
    kinds = {}
    for argument, f in zip(arguments, request.fields):
        kinds[argument] = CALL_TYPES[f.type if f.shape == "one" else f"{f.shape} {f.type}"]
    parameters = []
    for word in words:
        kind = CALL_TYPES.get(word[0], "") if len(word) == 2 else kinds.get(word[-1], "")
        if not kind and word[-1] != "onResponse":
            trouble.add(line.where, f"{word[-1]} is no field of {request.name}; say its type: 'int {word[-1]}'")
        parameters.append((kind, word[-1]))
    if "onResponse" not in names:
        parameters.append(("", "onResponse"))
    call = Call(name, request, parameters, arguments, line.where)
    for option in (o.strip() for o in options.split(",") if o.strip()):
        if option == "no overlay":
            call.overlay = False
        elif m := re.fullmatch(r"pay (\w+)( if asked)?", option):
            call.price, call.pay = m[1], "asked" if m[2] else "always"
        elif m := re.fullmatch(r"confirm (\w+) titled (\w+)/(\w+)", option):
            call.price, call.title = m[1], (m[2], m[3])
        elif m := re.fullmatch(r"spend (\w+) in (\w+)", option):
            call.price, call.currency = m[1], m[2]
        else:
            trouble.add(line.where, f"no check '{option}'")
    if call.price and call.price not in names:
        trouble.add(line.where, f"no parameter {call.price}", call.price, names)
    return call
