"""The reference page for people: everything the schema knows, with links and a search field."""

import html

from models import accessor

HEAD = """<!doctype html>
<html lang="en"><meta charset="utf-8"><title>Protocol and tables</title>
<style>
body { font: 15px/1.45 system-ui, sans-serif; margin: 0 auto; max-width: 60rem; padding: 1rem; color: #2b2118; background: #fbf7ee }
input { font: inherit; width: 100%; padding: .5rem; position: sticky; top: .5rem; border: 1px solid #b39b6d; border-radius: 4px }
section { margin: 1.2rem 0 } h2 { margin-top: 2rem; border-bottom: 2px solid #9c2f23 } h3 { margin: 0; font-size: 1rem }
table { border-collapse: collapse; width: 100% } td { padding: .1rem .6rem .1rem 0; vertical-align: top } td:first-child { width: 3rem; color: #8a7a5c }
a { color: #9c2f23 } small { color: #6d5f47 }
</style>
<h1>Protocol and tables</h1>
<input type="search" placeholder="Search names and meanings" aria-label="Search">
"""

SCRIPT = """<script>
const sections = [...document.querySelectorAll('section')].map(s => [s, s.textContent.toLowerCase()]);
document.querySelector('input').oninput = e => {
  const words = e.target.value.toLowerCase().split(/\\s+/);
  for (const [section, text] of sections) section.hidden = !words.every(w => text.includes(w));
};
</script>
"""


def files(tables, models, messages, calls):
    known = {x.name for group in (tables, models, messages) for _, items in group.values() for x in items if getattr(x, "kind", "") != "push"}
    users = {}
    for _, items in calls.values():
        for call in items:
            users.setdefault(call.request.name, []).append(call.name)
    out = [HEAD]
    out += part("Requests, replies and pushes", messages, lambda m: message(m, users, known))
    out += part("The player's state", models, lambda m: model(m, known))
    out += part("Tables", tables, lambda t: table(t, known))
    return {"reference.html": "".join(out) + SCRIPT}


def part(title, subjects, show):
    yield f"<h2>{title}</h2>\n"
    for subject, items in subjects.values():
        yield f"<p>{html.escape(subject)}</p>\n"
        yield from (show(item) for item in items)


def linked(text, known):
    return " ".join(f'<a href="#{word}">{word}</a>' if word in known else html.escape(word) for word in text.split())


def section(name, title, note, rows):
    body = "".join(f"<tr><td>{key}<td>{name}<td>{kind}<td><small>{html.escape(text)}</small>" for key, name, kind, text in rows)
    note = f" <small>{html.escape(note)}</small>" if note else ""
    return f'<section id="{name}"><h3>{title}{note}</h3><table>{body}</table></section>\n'


def written(f, known):
    words = f.type if f.shape == "one" else f"{f.shape} {f.type}"
    refers = f" &rarr; {linked(f.refers_to, known)}" if f.refers_to else ""
    return ", ".join([linked(words, known) + refers, *sorted(f.flags)])


def message(m, users, known):
    rows = [(f.key, f.name, written(f, known), f.note) for f in m.fields]
    if m.kind == "reply":
        return section(m.name, m.name, m.note, rows)
    if m.kind == "refusal":
        return section(f"refusal-{m.command}", f"{m.command} refusal {m.name}", m.note, rows)
    facts = [f"{m.server} server"] + (["merged"] if m.merged else []) + (["for developers"] if m.developer else [])
    if m.kind == "push":
        return section(f"push-{m.server}-{m.command}", f"{m.command} push {m.name}: {linked(m.reply, known)}", ", ".join(facts), rows)
    called = "".join(f" <small>{name}</small>" for name in users.get(m.name, []))
    title = f"{m.command} {m.name} &rarr; {linked(m.reply, known)}{called}"
    return section(m.name, title, "; ".join(filter(None, [m.note, ", ".join(facts)])), rows)


def model(m, known):
    rows = [(f.key, accessor(f.name, m.name) if f.name != "-" else "-", written(f, known), f.note) for f in m.fields]
    kind = f"list of {m.flat}" if m.flat else f"root {m.root}" if m.root else ""
    return section(m.name, m.name, "; ".join(filter(None, [m.note, kind])), rows)


def table(t, known):
    rows = []
    for c in t.columns:
        refers = f" &rarr; {linked(c.refers_to, known)}" if c.refers_to else ""
        meaning = "" if c.meaning == "plain" else f" ({c.meaning})"
        rows.append(("", c.name, f"{c.kind}{meaning}{refers}{', unread' if c.unread else ''}", c.note))
    return section(t.name, t.name, "; ".join(filter(None, [t.note, "" if t.loaded else "not loaded"])), rows)
