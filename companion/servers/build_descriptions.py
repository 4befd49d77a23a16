#!/usr/bin/env python3
"""Writes the sample servers' printer descriptions and display strings from the tables beside this file.

    build_descriptions.py            write them
    build_descriptions.py --check    write nothing; fail when one is out of date

Each printer has a folder of tables: one file for each family of settings, the page
sizes, the constraints, and the statements about the printer as a whole, which are
copied as they stand. The same tables give the description of every language; the
Japanese texts stand apart, in japanese.txt.

A table of settings reads like this; "English | German" may be one text for both:

    group KEY: English | German
    box KEY: English | German
    frame KEY: English | German        a box drawn as a frame, its labels in line
    *Keyword Type: English | German
        range: 1 99                    attributes (see ATTRIBUTES)
        default: 1                     a range needs it; else it is the first option
        Option = English | German [icon id]
    list NAME                          options for several settings (options: NAME)
    repeat n: 1, 2                     the lines up to "end", with {n} filled in;
    end                                "_" in a value stands for a blank
    include press/media without *A *B  the settings of another table, but for these
    include press/media only *A *B     these alone; "?" and "*" stand for any letters
    change *Keyword                    other attributes for an included setting
"""

import fnmatch
import functools
import itertools
import json
import pathlib
import re
import sys

HERE = pathlib.Path(__file__).resolve().parent
TABLES = HERE / "tables"

ENGLISH, GERMAN, JAPANESE = range(3)
LANGUAGES = {"en": (ENGLISH, "English", "ISOLatin1"), "de": (GERMAN, "German", "UTF-8"),
             "ja": (JAPANESE, "Japanese", "UTF-8")}

# Server and description file: folder of tables, statements of the whole printer, families.
PRINTERS = {
    ("sample", "press.ppd"): ("press", "head.ppd", ["job", "media", "layout", "booklet", "color", "image",
                                                    "finishing", "vdp", "colorants", "pages", "installable"]),
    ("sample", "press-pcl.pdd"): ("press", "head-pcl.ppd", ["job", "media", "finishing", "installable"]),
    ("sample", "office.ppd"): ("office", "head.ppd", ["settings"]),
    **{("sample-studio", f"{name}.ppd"): ("studio", f"{name}-head.ppd", ["common", name])
       for name in ("book", "color", "foil", "white", "card")},
}

# Attribute of a table: statement that carries it.
ATTRIBUTES = {
    "flags": "VYXFlags",  # "Rerip": a change processes the job again; "MixedMedia": single pages can differ
    "uitype": "VYXUIType",
    "range": "VYXRange",
    "precision": "VYXPrecision",
    "unit": "VYXUnit",
    "maxlength": "VYXMaxLength",
    "update": "VYXUpdate",  # controls to look at again after a change, beside those that it disables
    "disabled": "VYXDisabledBy",
    "hidden": "VYXHidden",
}
OPTION_TYPES = ("PickOne", "Boolean")
TYPES = (*OPTION_TYPES, "Range", "FloatRange", "Note")
ON_OFF = ("Off | Aus", "On | Ein")


class TableError(Exception):
    """A fault in the tables; the text begins with the file."""


@functools.cache
def japanese():
    texts = {}
    for where, line in expand(TABLES / "japanese.txt"):
        english, bar, text = line.partition(" | ")
        if not bar:
            raise TableError(f'{where}: not "English | Japanese": {line}')
        texts[english] = text
    return texts


class Names:
    """A display text in all languages."""

    without_japanese = {}  # a dict keeps the order

    def __init__(self, text):
        parts = [part.strip() for part in text.split(" | ")]
        english, german = parts[ENGLISH], parts[-1]
        # What German says alike, such as "A4", may be a name in Japanese too.
        if english not in japanese() and german != english:
            self.without_japanese[english] = None
        self.texts = (english, german, japanese().get(english, english))

    def __getitem__(self, language):
        return self.texts[language]


class Option:
    def __init__(self, key, text, icon=None):
        self.key, self.names, self.icon = key, Names(text), icon


class Control:
    def __init__(self, keyword, kind, text):
        self.keyword, self.kind, self.names = keyword, kind, Names(text)
        self.attributes, self.options, self.default = {}, [], None

    def option_keys(self):
        return [option.key for option in self.options]

    def is_standard(self):
        """Whether readers without the maker's extensions understand it."""
        return self.kind == "PickOne" or self.kind == "Boolean" and self.option_keys() == ["False", "True"]


class Place:
    """A group or a box: a name and the controls in it."""

    def __init__(self, key, text):
        self.key, self.names = key, Names(text)
        self.controls, self.boxes, self.framed = [], {}, False


class PageSize:
    def __init__(self, key, width, height, feed, margin, text):
        self.option = Option(key, text)
        self.width, self.height, self.feed, self.margin = int(width), int(height), feed, int(margin)


class Tables:
    """The settings of one printer, read from its families."""

    def __init__(self, folder, families):
        self.sizes = read_sizes(folder / "sizes.txt")
        self.lists = {"sizes": [size.option for size in self.sizes]}
        self.groups, self.controls = {}, {}
        self.included = set()
        self.waiting = []  # (control, place of the statement, list name): lists may stand further down
        for family in families:
            self._read(folder / f"{family}.txt")
        for group in self.groups.values():
            group.boxes = {key: box for key, box in group.boxes.items() if box.controls}
        for control, where, name, position in reversed(self.waiting):
            if name not in self.lists:
                raise TableError(f"{where}: no list {name!r}")
            control.options[position:position] = self.lists[name]
        for control in self.controls.values():
            self._finish(control)

    def _read(self, path, choice="without", chosen=()):
        group = place = control = options = None
        for where, line in expand(path):
            text = line.strip()
            if line.startswith(" "):
                if options is None:
                    raise TableError(f"{where}: nothing that this belongs to: {text}")
                if control is None or not self._read_attribute(control, where, text):
                    options.append(read_option(where, text))
                continue
            word, _, rest = text.partition(" ")
            key, _, names = rest.partition(": ")
            control = options = None
            if word == "include":
                name, *choice = rest.split()
                own = set(self.controls)
                self._read(TABLES / f"{name}.txt", *choice[:1], choice[1:])
                self.included |= self.controls.keys() - own
            elif word == "change":
                control = self.controls[rest]
                options = control.options
            elif word == "list":
                options = self.lists[rest] = []
            elif word == "group":
                group = place = self.groups.setdefault(key, Place(key, names))
            elif word in ("box", "frame"):
                place = group.boxes.setdefault(key, Place(key, names))
                place.framed |= word == "frame"
            elif word.startswith("*"):
                if key not in TYPES:
                    raise TableError(f"{where}: no type {key!r}")
                control = Control(word, key, names)
                options = control.options
                if any(fnmatch.fnmatchcase(word[1:], pattern[1:]) for pattern in chosen) != (choice == "only"):
                    continue
                if word in self.controls:
                    raise TableError(f"{where}: {word} is there already")
                self.controls[word] = control
                place.controls.append(control)
            else:
                raise TableError(f"{where}: not understood: {text}")

    def _read_attribute(self, control, where, text):
        name, colon, value = text.partition(": ")
        if not colon or " " in name:
            return False
        if name == "default":
            control.default = value
        elif name == "keys":
            control.options += [Option(key, names) for key, names in zip(value.split(), ON_OFF)]
        elif name == "options":
            self.waiting.append((control, where, value, len(control.options)))
        elif name in ATTRIBUTES:
            control.attributes[name] = value
        else:
            raise TableError(f"{where}: no attribute {name!r}")
        return True

    def _leave_out_absent(self, control):
        """What an included setting says about others that this printer lacks."""
        for name in {"update", "disabled"} & control.attributes.keys():
            others = control.attributes[name].split("|")
            control.attributes[name] = "|".join(other for other in others if other.partition("=")[0] in self.controls)
            if not control.attributes[name]:
                del control.attributes[name]

    def _finish(self, control):
        if control.keyword in self.included:
            self._leave_out_absent(control)
        if control.kind == "Boolean" and not control.options:
            control.options = [Option(key, names) for key, names in zip(("False", "True"), ON_OFF)]
        if control.kind in OPTION_TYPES:
            keys = control.option_keys()
            control.default = control.default or keys[0]
            if control.default not in keys or len(set(keys)) < len(keys):
                raise TableError(f"{control.keyword}: unknown default or an option that stands twice")


def read_option(where, text):
    found = re.fullmatch(r"(\S+)(?: = (.*?))?(?: \[(\d+)\])?", text)
    if not found:
        raise TableError(f"{where}: not an option: {text}")
    key, names, icon = found.groups()
    return Option(key, names or key, icon)


def read_sizes(path):
    return [PageSize(*line.split(None, 5)) for _, line in expand(path)]


def expand(path):
    """The lines of a table with their places, without comments, repeated blocks written out."""
    block, rows = None, []
    for number, line in enumerate(path.read_text(encoding="utf-8").splitlines(), 1):
        line = line.rstrip()
        if not line or line.lstrip().startswith("#"):
            continue
        where = f"{path.name}:{number}"
        if line.startswith("repeat "):
            names, _, values = line[len("repeat "):].partition(": ")
            rows = [dict(zip(names.split(), row.replace("_", "\0").split())) for row in values.split(",")]
            block = []
        elif line == "end":
            for row in rows:
                for place, text in block:
                    for name, value in row.items():
                        text = text.replace("{%s}" % name, value.replace("\0", " "))
                    yield place, text
            block = None
        elif block is not None:
            block.append((where, line))
        else:
            yield where, line


class Constraints:
    """The rules of constraints.txt as statements."""

    named, known = {}, set()  # of all printers: the keywords in rules with their places, and those of settings

    def __init__(self, path, controls):
        self.known.update(controls)
        self.controls, self.sets, self.statements = controls, {}, {}  # a dict keeps the order
        for where, line in expand(path):
            if line.startswith("set "):
                name, _, options = line[len("set "):].partition(" = ")
                self.sets["$" + name] = self._options(options)
            else:
                self._add(where, line)

    def _add(self, where, line):
        found = re.fullmatch(r"(auto: )?(.+?) (<>|->) (.+?)(?: if (.+))?", line)
        if not found:
            raise TableError(f"{where}: not a rule: {line}")
        self.named.update((keyword, where) for keyword in re.findall(r"\*\w+", line))
        auto, left, arrow, right, condition = found.groups()
        sides = [self._side(where, side) for side in (left, right)]
        conditions = condition.split() if condition else []
        if None in sides or any(word not in self.controls for word in conditions[::2]):
            return  # about a setting that this description leaves out
        for one, other in itertools.product(*map(self._with_print_sizes, sides)):
            self._block(one, other, condition, auto)
            if arrow == "<>":
                self._block(other, one, condition)

    def _block(self, one, other, condition, auto=None):
        if auto or condition:
            kind = " Auto" if auto else ""
            text = f"{one} {other}" + (f" | {condition}" if condition else "")
            self.statements[f'*%VYXUIConstraints{kind}: "{text}"'] = None
        else:
            self.statements[f"*UIConstraints: {one} {other}"] = None

    def _with_print_sizes(self, side):
        if "*QZPrintSize" not in self.controls:
            return side
        return side + [choice.replace("*PageSize", "*QZPrintSize").replace("CustomPageSize0", "CustomPrintSize")
                       for choice in side if choice.startswith("*PageSize ")]

    def _options(self, text):
        return [option for word in text.split() for option in self.sets.get(word, [word])]

    def _side(self, where, text):
        """"*Keyword option" for each option meant; None for a setting that is not there."""
        keyword, _, options = text.partition(" ")
        if keyword not in self.controls:
            return None
        keys = self.controls[keyword].option_keys()
        words = self._options(options)
        if not words:
            if not {"None", "False"} & set(keys):
                raise TableError(f"{where}: {keyword} has no None or False: name the options")
            return [keyword]
        unknown = [word for word in words if word.lstrip("!") not in keys and word != "CustomPageSize0"]
        if unknown:
            raise TableError(f"{where}: {keyword} has no option {', '.join(unknown)}")
        if words[0].startswith("!"):
            words = [key for key in keys if "!" + key not in words]
        return [f"{keyword} {word}" for word in words]


class Writer:
    """One description in one language."""

    def __init__(self, tables, language):
        self.tables, self.language, self.lines = tables, language, []

    def write(self, statement):
        self.lines.append(statement)

    def named(self, thing):
        return f"{thing.key}/{thing.names[self.language]}"

    def control(self, control):
        opening = "OpenUI" if control.is_standard() else "OpenUIVYX"
        self.write(f"*{opening} {control.keyword}/{control.names[self.language]}: {control.kind}")
        for name, value in control.attributes.items():
            self.write(f'*%{ATTRIBUTES[name]}: "{value}"')
        icons = [f"{option.key}={option.icon}" for option in control.options if option.icon]
        if icons:
            self.write(f'*%VYXIcon: "{"|".join(icons)}"')
        default = control.default or ""
        self.write(f"*Default{control.keyword[1:]}: " + (f'"{default}"' if control.kind == "Note" else default))
        for option in control.options:
            self.write(f'{control.keyword} {self.named(option)}: ""')
        self.write(f"*{opening.replace('Open', 'Close')}: {control.keyword}")

    def groups(self):
        shown = [group for group in self.tables.groups.values() if group.key != "common"]
        for group in shown:
            if group.key != "InstallableOptions":
                self.write(f'*%VYXGroup {self.named(group)}: ""')
        for control in self.tables.groups.get("common", Place("", "")).controls:
            self.control(control)
        for group in shown:
            self.write(f"\n*OpenGroup: {self.named(group)}")
            for control in group.controls:
                self.control(control)
            for box in group.boxes.values():
                if box.framed:
                    self.write(f'*%VYXSubGroup {group.key}|{self.named(box)}: "Align"')
                self.write(f"*OpenSubGroup: {self.named(box)}")
                for control in box.controls:
                    self.control(control)
                self.write(f"*CloseSubGroup: {box.key}")
            self.write(f"*CloseGroup: {group.key}")

    def sizes(self):
        for size in self.tables.sizes:
            name, width, height, margin = self.named(size.option), size.width, size.height, size.margin
            self.write(f'*PaperDimension {name}: "{width} {height}"')
            self.write(f'*ImageableArea {name}: "{margin} {margin} {width - margin} {height - margin}"')
            self.write(f"*%PaperFeedDirection {size.option.key}: {size.feed}")


def describe(server, name, locale):
    """The text of one description."""
    folder, head, families = PRINTERS[server, name]
    folder = TABLES / folder
    tables = Tables(folder, families)
    language, language_name, encoding = LANGUAGES[locale]

    writer = Writer(tables, language)
    writer.write('*PPD-Adobe: "4.3"')
    writer.write("*% Made by build_descriptions.py: edit the tables, not this file.")
    writer.write('*FormatVersion: "4.3"')
    writer.write('*FileVersion: "1.0"')
    writer.write(f"*LanguageVersion: {language_name}")
    writer.write(f"*LanguageEncoding: {encoding}")
    writer.write(f'*PCFileName: "{name.upper()}"')
    writer.write((folder / head).read_text(encoding="utf-8"))
    writer.groups()
    writer.write("")
    writer.sizes()
    writer.write("")
    writer.lines += Constraints(folder / "constraints.txt", tables.controls).statements
    text = "\n".join(writer.lines) + "\n"
    # Readers guess the encoding of a file without this mark from the host and its locale.
    return text if text.isascii() else "\ufeff" + text


def display_strings(locale):
    """The server's texts in one language: strings.txt, with the option names of the press."""
    folder, _, families = PRINTERS["sample", "press.ppd"]
    controls = Tables(TABLES / folder, families).controls
    language, contexts, texts = LANGUAGES[locale][0], {}, None
    for where, line in expand(TABLES / "strings.txt"):
        if not line.startswith(" "):
            texts = contexts.setdefault(line[len("context"):].strip(), {})
        elif line.strip().startswith("options: "):
            control = controls[line.split()[1]]
            texts.update((option.key, option.names[language]) for option in control.options)
        else:
            key, equals, names = line.strip().partition(" = ")
            if not equals:
                raise TableError(f"{where}: not a text: {line.strip()}")
            texts[key] = Names(names)[language]
    return json.dumps(contexts, ensure_ascii=False, indent=2) + "\n"


def outputs():
    """Each file with its text."""
    for found in (Names.without_japanese, Constraints.named, Constraints.known):
        found.clear()
    texts = {}
    for locale in LANGUAGES:
        for server, name in PRINTERS:
            texts[HERE / server / "descriptions" / locale / name] = describe(server, name, locale)
        for server in dict.fromkeys(server for server, _ in PRINTERS):
            texts[HERE / server / "strings" / f"{locale}.json"] = display_strings(locale)
    if Names.without_japanese:
        raise TableError("\n".join(f"japanese.txt: nothing for {text!r}" for text in Names.without_japanese))
    if unknown := Constraints.named.keys() - Constraints.known:
        raise TableError("\n".join(f"{Constraints.named[keyword]}: no printer has {keyword}" for keyword in unknown))
    return texts


def main(arguments):
    if arguments not in ([], ["--check"]):
        return __doc__
    only_check = bool(arguments)
    stale = []
    for path, text in outputs().items():
        data = text.encode("utf-8")
        if path.is_file() and path.read_bytes() == data:
            continue
        stale.append(str(path.relative_to(HERE)))
        if not only_check:
            path.parent.mkdir(parents=True, exist_ok=True)
            path.write_bytes(data)
    for path in stale:
        print(f"{path}: {'differs from its tables; run build_descriptions.py' if only_check else 'written'}")
    return 1 if only_check and stale else 0


if __name__ == "__main__":
    try:
        sys.exit(main(sys.argv[1:]))
    except TableError as error:
        sys.exit(str(error))
