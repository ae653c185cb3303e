#!/usr/bin/env python3
"""generate.py OUT: turns schema/ into C++ under OUT and the reference page. Runs with every build."""

import pathlib
import sys

import calls
import messages
import models
import proto
import realm
import reference
import schema
import tables


def main():
    root = pathlib.Path(__file__).resolve().parents[2]
    out = pathlib.Path(sys.argv[1])
    trouble = schema.Trouble()
    texts = {}
    subjects = schema.read_tables(root, trouble)
    synced = schema.read_models(root, subjects, trouble)
    sent = schema.read_messages(root, synced, trouble)
    asked = schema.read_calls(root, sent, trouble)
    if not trouble.lines:
        home = {m.name: subject for subject, (_, ms) in synced.items() for m in ms}
        texts.update(messages.files(sent, home))
        texts.update(proto.files(synced))
        texts.update(reference.files(subjects, synced, sent, asked))
        texts.update(realm.files(synced, sent, home))
        replies = {m.name: subject for subject, (_, ms) in sent.items() for m in ms if m.kind == "reply"}
        texts.update(calls.files(asked, replies))
        texts.update(tables.files(subjects))
        texts.update(models.files(synced, home))
    if trouble.lines:
        sys.exit("\n".join(trouble.lines))
    for name, text in texts.items():
        path = out / name
        path.parent.mkdir(parents=True, exist_ok=True)
        # An unchanged file keeps its time, so that nothing that includes it is compiled again.
        if not path.exists() or path.read_text(encoding="utf-8") != text:
            path.write_text(text, encoding="utf-8")


if __name__ == "__main__":
    main()
