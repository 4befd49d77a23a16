"""Reads a printer description into the facts that the check of a server folder compares."""

import math
import re
from typing import NamedTuple, Optional

# Comments ("*%") that are statements all the same.
EXTENSIONS = re.compile(r"\*%(VYX\w+|QZShortcut|PaperFeedDirection|CustomPrintSize|ParamCustom\w+)\b")
STATEMENT = re.compile(r"(\*[^\s:]+)[ \t]*([^:/]*)(?:/([^:]*))?(?::[ \t]*(.*))?$", re.S)
BLOCKS = {"*OpenUI": "*CloseUI", "*JCLOpenUI": "*JCLCloseUI", "*OpenUIVYX": "*CloseUIVYX",
          "*OpenGroup": "*CloseGroup", "*OpenSubGroup": "*CloseSubGroup"}
UI_BLOCKS = ("*OpenUI", "*JCLOpenUI", "*OpenUIVYX")
PAIR_LISTS = ("*%VYXUpdate", "*%VYXDisabledBy")
OFF = ("None", "False")


class Statement(NamedTuple):
    line: int
    keyword: str
    option: str
    name: Optional[str]
    value: str


class Control:
    def __init__(self, keyword, kind, group):
        self.keyword, self.kind, self.group = keyword, kind, group
        self.options, self.names, self.default, self.range = [], set(), None, None

    def has_options(self):
        return self.kind in ("PickOne", "PickMany", "Boolean")


class Constraint(NamedTuple):
    line: int
    pairs: list  # what blocks, what is blocked: (keyword, option), the option None for the whole control
    conditions: list  # of pairs


def read_number(text):
    """Not a number, which lies in no range, for any other text."""
    try:
        return float(text)
    except ValueError:
        return math.nan


class Description:
    """What a description says, and in `problems` what is wrong with it, as (line, text)."""

    def __init__(self, path):
        self._problems = {}  # text: first line, number of times
        self.controls, self.sizes, self.constraints, self.special_options = {}, {}, [], []
        self.keywords = set()  # every statement's, and the special options
        self.custom_sizes = False
        self._references, self._defaults, self._blocks = [], [], []
        for statement in self._statements(path.read_text(encoding="utf-8-sig")):
            self._take(statement)
        for line, keyword, name, _ in self._blocks:
            self._problem(line, f"{keyword} {name} is never closed")
        self._add_custom_sizes()
        self._check_references()

    @property
    def problems(self):
        return [(line, text + (f" (and {times - 1} more times)" if times > 1 else ""))
                for text, (line, times) in self._problems.items()]

    def option_exists(self, keyword, option):
        return option in self.controls[keyword].options

    def conflicts(self, settings):
        """The constraints that a set of settings breaks: (keyword, option) pairs that exclude each other."""
        def holds(keyword, option):
            current = settings.get(keyword)
            return current == option if option is not None else current is not None and current not in OFF
        for constraint in self.constraints:
            if all(holds(*pair) for pair in constraint.pairs + constraint.conditions):
                yield [(keyword, settings[keyword]) for keyword, _ in constraint.pairs]

    def _problem(self, line, text):
        first, times = self._problems.get(text, (line, 0))
        self._problems[text] = first, times + 1

    def _statements(self, text):
        lines = re.split(r"\r\n|\r|\n", text)
        if not text.startswith("*PPD-Adobe"):
            self._problem(1, "does not begin with *PPD-Adobe")
        number = 0
        while number < len(lines):
            start, line = number + 1, lines[number]
            number += 1
            if not line.startswith("*") or line == "*End" or line.startswith("*%") and not EXTENSIONS.match(line):
                if line.strip() and not line.startswith("*"):
                    self._problem(start, f"outside every statement: {line.strip()[:40]}")
                continue
            if re.search(r":[ \t]*\"[^\"]*$", line):
                while number < len(lines) and '"' not in lines[number]:
                    line += "\n" + lines[number]
                    number += 1
                if number == len(lines):
                    self._problem(start, "a quote is never closed")
                    return
                line += "\n" + lines[number]
                number += 1
            keyword, option, name, value = STATEMENT.match(line).groups()
            yield Statement(start, keyword, option.strip(), name, (value or "").strip())

    def _take(self, statement):
        keyword, value = statement.keyword, statement.value
        control = self._open_control()
        if not control:
            self.keywords.add(keyword)
        if keyword in BLOCKS:
            self._open(statement)
        elif keyword in BLOCKS.values():
            self._close(statement)
        elif keyword in ("*UIConstraints", "*NonUIConstraints", "*%VYXUIConstraints"):
            self._take_constraint(statement)
        elif keyword == "*%VYXSpecialOption":
            self.keywords.add(statement.option)
            self.special_options.append((statement.line, statement.option, value.strip('"')))
        elif keyword == "*PaperDimension":
            self.sizes[statement.option] = tuple(float(number) for number in value.strip('"').split())
        elif keyword == "*CustomPageSize":
            self.custom_sizes = True
        elif keyword == "*%VYXRange":
            control = control or self.controls.get(statement.option)
            if control:
                control.range = [read_number(end) for end in (value.strip('"').split() + ["", ""])[:2]]
        elif keyword in PAIR_LISTS:
            for item in value.strip('"').split("|"):
                name, equals, option = item.partition("=")
                self._references.append((statement.line, name, option if equals else None))
        elif keyword == "*%QZShortcut":
            self._references.append((statement.line, value, None))
        elif keyword.startswith("*Default"):
            self._defaults.append((statement.line, "*" + keyword[len("*Default"):], value.split("/")[0].strip('"')))
        elif control and keyword == control.keyword:
            if statement.option in control.options:
                self._problem(statement.line, f"{keyword} has the option {statement.option} twice")
            control.options.append(statement.option)
            # The window knows a choice by its name, which ends at a colon.
            name = statement.name or statement.option
            if name in control.names:
                self._problem(statement.line, f"{keyword} has two options named {name}")
            control.names.add(name)
        elif control and not keyword.startswith("*%"):
            self._problem(statement.line, f"{keyword} stands inside {control.keyword}")

    def _open_control(self):
        return self._blocks[-1][3] if self._blocks else None

    def _open(self, statement):
        name, control = statement.value.split("/")[0], None
        if statement.keyword in UI_BLOCKS:
            name = statement.option
            if self._open_control():
                self._problem(statement.line, f"{name} begins inside {self._open_control().keyword}")
            if name in self.controls:
                self._problem(statement.line, f"{name} is there twice")
            group = next((block[2] for block in self._blocks), None)
            control = self.controls[name] = Control(name, statement.value, group)
        self._blocks.append((statement.line, statement.keyword, name, control))

    def _close(self, statement):
        wanted = (BLOCKS[self._blocks[-1][1]], self._blocks[-1][2]) if self._blocks else None
        if (statement.keyword, statement.value) != wanted:
            self._problem(statement.line, f"{statement.keyword} {statement.value} closes a block that is not open")
        if self._blocks:
            self._blocks.pop()

    def _take_constraint(self, statement):
        parts = [read_pairs(part) for part in statement.value.strip('"').split(" | ")]
        if len(parts[0]) != 2:
            self._problem(statement.line, "a constraint names two settings")
            return
        if len(parts) == 1:
            parts.append([])
        for group in parts[1:]:
            self.constraints.append(Constraint(statement.line, parts[0], group))
            if "Both" in statement.option.split("|"):
                self.constraints.append(Constraint(statement.line, parts[0][::-1], group))

    def _add_custom_sizes(self):
        if self.custom_sizes and "*PageSize" in self.controls:
            self.controls["*PageSize"].options.append("CustomPageSize0")
        if self.custom_sizes and "*QZPrintSize" in self.controls:
            self.controls["*QZPrintSize"].options.append("CustomPrintSize")

    def _check_references(self):
        for line, keyword, value in self._defaults:
            control = self.controls.get(keyword)
            if not control:
                if keyword != "*Font":
                    self._problem(line, f"gives a default for {keyword}, which is no setting here")
                continue
            control.default = value
            if control.has_options() and value not in control.options:
                self._problem(line, f"the default of {keyword} is no option: {value}")
            if control.range and not control.range[0] <= read_number(value) <= control.range[1]:
                self._problem(line, f"the default of {keyword} is no number in its range: {value!r}")
        for control in self.controls.values():
            if control.has_options() and not control.options:
                self._problem(0, f"{control.keyword} has no option")
            if control.range and control.range[0] > control.range[1]:
                self._problem(0, f"the range of {control.keyword} ends before it begins")
        for size in self.controls.get("*PageSize", Control("", "", "")).options:
            if size not in self.sizes and size != "CustomPageSize0":
                self._problem(0, f"*PageSize {size} has no *PaperDimension")
        references = list(self._references)
        for constraint in self.constraints:
            references += [(constraint.line, *pair) for pair in constraint.pairs + constraint.conditions]
        for line, name, text in self.special_options:
            if name in ("*QZBookExtraConditions", "*QZFinishConstraints"):
                pairs = re.findall(r"\*?(\w+),([^|,()]+)", text)
                references += [(line, "*" + key, option) for key, option in pairs if "*" + key not in LIMITS]
        for line, keyword, option in dict.fromkeys(references):
            if keyword not in self.controls:
                self._problem(line, f"names {keyword}, which is no setting here")
            elif option is not None and not self.option_exists(keyword, option):
                self._problem(line, f"names {keyword} {option}, which is no option")


# Words of *QZFinishConstraints that are limits and no settings.
LIMITS = {"*MaxSheets", "*MinSheets", "*MaxPaperHeight", "*MinPaperHeight", "*MaxPaperWidth", "*MinPaperWidth",
          "*FeedDir"}


def read_pairs(text):
    """"*A a *B" as [("*A", "a"), ("*B", None)]."""
    pairs = []
    for word in text.split():
        if word.startswith("*"):
            pairs.append((word, None))
        elif pairs:
            pairs[-1] = (pairs[-1][0], word)
    return pairs
