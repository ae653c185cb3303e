"""Request functions: what screens call to ask the game's server."""


def files(subjects, replies):
    """`replies` says in which file each reply is."""
    out = {}
    for subject, (title, calls) in subjects.items():
        out[f"calls/{subject}.h"] = header(title, calls)
        out[f"calls/{subject}.cpp"] = source(subject, calls, replies)
    return out


def asks(call):
    """Whether the function ends with a needCheck parameter."""
    return bool(call.title or call.currency or call.pay == "asked")


def callback(call):
    return "OnSuccess" if call.request.reply == "MsgReceiveResponse" else f"OnReply<{call.request.reply}>"


def parameters(call, declared):
    out = []
    for place, (kind, name) in enumerate(call.parameters):
        last = place == len(call.parameters) - 1
        out.append(f"{kind or callback(call)} {name}{' = {}' if declared and last and not kind else ''}")
    if asks(call):
        out.append(f"bool needCheck{' = true' if declared else ''}")
    return ", ".join(out)


def header(title, calls):
    replies = sorted({c.request.reply for c in calls} - {"MsgReceiveResponse"})
    out = ["#pragma once", "", "#include <string>", "#include <vector>", ""]
    out += ['#include "session/requests/ask.h"', '#include "protocol/messages/message.h"', ""]
    out += [f"class {reply};" for reply in replies] + ([""] if replies else [])
    out += [f"// {title}", ""]
    for call in calls:
        if call.request.note:
            out.append(f"// {call.request.note[0].upper()}{call.request.note[1:]}.")
        out.append(f"void {call.name}({parameters(call, True)});")
    return "\n".join(out + [""])


def source(subject, calls, replies):
    needed = {call.request.subject for call in calls}
    needed |= {replies[call.request.reply] for call in calls if call.request.reply in replies}
    titles = {call.title[0] for call in calls if call.title}
    out = [f'#include "calls/{subject}.h"', ""]
    out += [*(f'#include "messages/{n}.h"' for n in sorted(needed)), *(f'#include "texts/{n}.h"' for n in sorted(titles)), ""]
    for call in calls:
        out += [f"void {call.name}({parameters(call, False)}) {{", *checks(call), f"  {send(call)}", "}", ""]
    return "\n".join(out)


def checks(call):
    names = [name for _, name in call.parameters]
    action = f"{call.request.name}::kCommand"
    again = f"[=] {{ {call.name}({', '.join([*names, 'false'])}); }}"
    if call.pay == "always":
        yield f"  if ({call.price} > 0 && !RequestSender::Get().CheckCash({call.price})) return;"
    if call.pay == "asked" or call.title:
        yield f"  if (needCheck && {call.price} > 0) {{"
        if call.pay != "always":
            yield f"    if (!RequestSender::Get().CheckCash({call.price})) return;"
        if call.title:
            yield f"    return RequestSender::Get().ConfirmCash({call.price}, {action}, texts::{call.title[1]}.id, {again});"
        yield "  }"
    if call.currency:
        in_cash = {"cash": "true", "HungBao": "false"}.get(call.currency, call.currency)
        yield f"  if (needCheck) return RequestSender::Get().ShowCheckUsingCash({call.price}, {in_cash}, {action}, {again});"


def send(call):
    arguments = ", ".join(call.arguments)
    way = f"{{.showLoading = {str(call.overlay).lower()}, .sync = {str(call.request.merged).lower()}}}"
    if call.overlay and call.request.merged:
        way = "{}"
    text = f"Ask({call.request.name}::Create({arguments}), std::move(onResponse), {way});"
    return f"if (RequestSender::Get().IsForDevelopers()) {text}" if call.request.developer else text
