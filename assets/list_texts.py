#!/usr/bin/env python3
"""Lists the texts of the code that are translated, what the tables in the folder "lang" lack, and where they differ
from those of the sample servers.

    list_texts.py          what is missing or wrong in each language; fails when there is something
    list_texts.py --all    every text, with its table and the place where it stands
"""

import ast
import pathlib
import re
import sys

HERE = pathlib.Path(__file__).resolve().parent
CODE = ("jp", "toolkit")
TABLES = "companion/servers/tables"
TABLE, CATALOG = "jp.lan", "ColorManagement.po"
PLACEHOLDER = re.compile(r"%[-+#0-9.]*(?:hh?|ll?|z)?[a-zA-Z%]")

LOOK_UPS = {"Localize": TABLE, "Localize1": TABLE, "Localizable": TABLE,
            "_": CATALOG, "wxGetTranslation": CATALOG, "wxTRANSLATE": CATALOG}
# One word in English, several in another language.
HOMONYMS = {"back cover", "basic", "blank", "none", "size"}
WITHOUT_MNEMONIC = ("Localize1", "Localizable")
# Parentheses that hand a text on as it is.
WRAPPERS = ("", "String", "wxString", "wxT", "wxS")

STRING = r'"(?:[^"\\\n]|\\.)*"'
TOKEN = re.compile("|".join([
    # Passed over: comments, raw strings, characters, and strings that are only compared with.
    r"//[^\n]*", r"/\*.*?\*/", r'R"(?P<end>\w*)\(.*?\)(?P=end)"', r"'(?:[^'\\\n]|\\.)'", rf"[=!]=\s*L?{STRING}",
    rf"(?P<text>(?:L?{STRING}\s*)+)", r"(?P<call>\b\w+\s*|)\(", r"(?P<close>\))"]), re.S)


def joined(strings):
    """The text of strings in quotes that follow each other."""
    return "".join(map(ast.literal_eval, re.findall(STRING, strings)))


def looked_up(code):
    """(function, text, line) for each text that C++ code passes to a look-up."""
    calls = [None]
    for token in TOKEN.finditer(code):
        if token["call"] is not None:
            name = token["call"].strip()
            calls.append(calls[-1] if name in WRAPPERS else name)
        elif token["close"] and len(calls) > 1:
            calls.pop()
        elif token["text"] and calls[-1] in LOOK_UPS:
            yield calls[-1], joined(token["text"]), code.count("\n", 0, token.start()) + 1


def texts_of_code(root):
    """For each of the two tables its keys, each with its first place in the code."""
    texts = {TABLE: {}, CATALOG: {}}
    for file in sorted(file for folder in CODE for file in (root / folder).rglob("*")):
        if file.suffix in (".h", ".cpp"):
            for function, text, line in looked_up(file.read_text(encoding="utf-8")):
                key = re.sub("&(&?)", r"\1", text) if function in WITHOUT_MNEMONIC else text
                if key:
                    texts[LOOK_UPS[function]].setdefault(key, f"{file.relative_to(root)}:{line}")
    return texts


def read_table(file):
    text = file.read_text(encoding="utf-8-sig") if file.exists() else ""
    if file.name == CATALOG:
        # An entry that is marked as fuzzy does not get into the catalog.
        entries = re.findall(rf"^(#,.*fuzzy.*\n(?:#.*\n)*)?msgid ((?:{STRING}\s*)+)msgstr ((?:{STRING}\s*)+)", text, re.M)
        return {joined(key): joined(translation) for fuzzy, key, translation in entries if not fuzzy}
    lines = [line.replace("\\n", "\n") for line in text.split("\n")]
    return dict(zip(lines[0::2], lines[1::2]))


def one_line(text):
    return text.replace("\n", "\\n")


def faults(texts, languages):
    for language in sorted(folder for folder in languages.iterdir() if folder.is_dir()):
        for name, keys in texts.items():
            table = read_table(language / name)
            for key, place in sorted(keys.items()):
                if not table.get(key):
                    yield f'{language.name}/{name} lacks "{one_line(key)}" of {place}'
                # The code hands its values to the translation; another placeholder would read the wrong one.
                elif PLACEHOLDER.findall(table[key]) != PLACEHOLDER.findall(key):
                    yield f'{language.name}/{name} changes the placeholders of "{one_line(key)}" of {place}'


def name_of(text):
    """A text without its mnemonic and what follows a name."""
    return re.sub(r"\(&.\)|&|[:：]\s*$|\.\.\.$", "", text).strip()


def texts_of_servers(tables):
    """(language, English, translation) of what the sample servers call their settings."""
    for file in sorted(tables.rglob("*.txt")):
        for line in file.read_text(encoding="utf-8").splitlines():
            names = re.sub(r"^\s*[^|]*?(?:: | = )|\s*\[\d+\]$", "", line).split(" | ")
            if len(names) == 2 and not line.startswith("#"):
                yield "ja_JP" if file.name == "japanese.txt" else "de_DE", *names


def rivals(languages, tables):
    """What the library and the servers, side by side in one window, translate differently."""
    known = {}
    for language in languages.iterdir():
        for name in (TABLE, CATALOG):
            for english, translation in read_table(language / name).items():
                known.setdefault((language.name, name_of(english).lower()), set()).add(name_of(translation))
    for language, english, translation in sorted(set(texts_of_servers(tables))):
        ours = known.get((language, english.lower()), {translation})
        if translation not in ours and english.lower() not in HOMONYMS:
            yield (f'{language}: "{english}" is "{translation}" for a server, '
                   f'but "{" or ".join(sorted(ours))}" for the library')


def main(arguments):
    if arguments not in ([], ["--all"]):
        return __doc__
    texts = texts_of_code(HERE.parent)
    if arguments:
        for name, keys in texts.items():
            for key, place in sorted(keys.items()):
                print(f"{name}\t{one_line(key)}\t{place}")
        return 0
    found = [*faults(texts, HERE / "lang"), *rivals(HERE / "lang", HERE.parent / TABLES)]
    print("\n".join(found) or f"{sum(map(len, texts.values()))} texts; no table lacks one.")
    return 1 if found else 0


if __name__ == "__main__":
    sys.exit(main(sys.argv[1:]))
