#!/usr/bin/env python3
"""The sample server and the tools that make and check it."""

import json
import pathlib
import re
import shutil
import subprocess
import sys
import tempfile
import unittest
import unittest.mock

ROOT = pathlib.Path(__file__).resolve().parents[3]
SERVERS = ROOT / "companion" / "servers"
sys.path.insert(0, str(SERVERS))

import build_descriptions  # noqa: E402
from description import Description  # noqa: E402


def check(folder):
    run = subprocess.run([sys.executable, SERVERS / "check", folder], capture_output=True, text=True)
    return run.returncode, run.stdout + run.stderr


def description_of(text):
    with tempfile.TemporaryDirectory() as folder:
        path = pathlib.Path(folder) / "test.ppd"
        path.write_text(text, encoding="utf-8")
        return Description(path)


class Sample(unittest.TestCase):
    def test_fits_together(self):
        for name in ("sample", "sample-studio"):
            code, output = check(SERVERS / name)
            self.assertEqual(code, 0, output)

    def test_made_from_its_tables(self):
        for path, text in build_descriptions.outputs().items():
            self.assertTrue(path.read_bytes() == text.encode("utf-8"),
                            f"{path.name} differs from its tables; run build_descriptions.py")

    def test_tells_all_texts_without_japanese(self):
        texts = build_descriptions.japanese()
        known = {text: japanese for text, japanese in texts.items() if text not in ("Paper source", "Energy saving")}
        with unittest.mock.patch.dict(texts, known, clear=True):
            with self.assertRaisesRegex(build_descriptions.TableError, "'Paper source'\n.*'Energy saving'$"):
                build_descriptions.outputs()

    def test_tells_a_slip_of_the_tables(self):
        expand = build_descriptions.expand
        for table, line, message in [("constraints.txt", "*QZStaplr Center <> *QZFold", "no printer has .QZStaplr"),
                                     ("finishing.txt", "*QZBand PickOn: Band", "no type 'PickOn'")]:
            def expand_with_slip(path):
                yield from expand(path)
                if path.name == table:
                    yield table, line
            with self.subTest(line), unittest.mock.patch("build_descriptions.expand", expand_with_slip):
                with self.assertRaisesRegex(build_descriptions.TableError, f"^{table}: {message}$"):
                    build_descriptions.outputs()

    def test_an_included_setting_names_no_others_that_are_left_out(self):
        with tempfile.TemporaryDirectory() as name:
            folder = pathlib.Path(name)
            (folder / "sizes.txt").touch()
            (folder / "all.txt").write_text("group G: G\n*A Boolean: A\n*B Boolean: B\n*C Boolean: C\n"
                                            "    update: *A\n    disabled: *A=True|*B=True\n")
            (folder / "some.txt").write_text(f"include {folder}/all only *B *C\n")
            controls = build_descriptions.Tables(folder, ["some"]).controls
        self.assertEqual(controls["*C"].attributes, {"disabled": "*B=True"})

    def test_documents_name_settings_of_the_press(self):
        press = Description(SERVERS / "sample/descriptions/en/press.ppd")
        pairs = []
        for path in [*ROOT.glob("samples/hosts/*.xml"), *ROOT.glob("samples/user/*presets.xml")]:
            text = path.read_text(encoding="utf-8")
            pairs += re.findall(r'<KeyValue key="(\w+)" value="([^"]*)"', text.split("<ListOfLockedVPkeys>")[0])
            pairs += re.findall(r'<Key Control="\*(\w+)">"([^"]*)"', text)
            pairs += re.findall(r'\b(QZ\w+|PageSize)="([^"]*)"', "".join(re.findall("<Settings .*", text)))
        self.assertGreater(len(pairs), 30)
        for keyword, value in pairs:
            control = press.controls.get("*" + keyword)
            if control and control.has_options():
                self.assertIn(value, [*control.options, "ÿ"], keyword)  # left to each document


def patch(name, *path_and_value):
    """An edit of a data file: the member at the path becomes the value, or goes when that is None."""
    def edit(folder):
        file = folder / name
        content = json.loads(file.read_text(encoding="utf-8"))
        *path, last, value = path_and_value
        place = content
        for step in path:
            place = place[step]
        if value is None:
            del place[last]
        else:
            place[last] = value
        file.write_text(json.dumps(content), encoding="utf-8")
    return edit


def replace(name, old, new):
    def edit(folder):
        file = folder / name
        text = file.read_text(encoding="utf-8")
        assert old in text
        file.write_text(text.replace(old, new, 1), encoding="utf-8")
    return edit


PRESS = "descriptions/en/press.ppd"
BROKEN_FOLDERS = [
    # edit of the sample, what the check must say
    (lambda folder: (folder / "server.json").unlink(), "server.json: is missing"),
    (replace("trays.json", "[", "[,"), "trays.json: cannot be read"),
    (replace("users.json", '"Guest"', '"*"'), "users.json: has '*' twice"),
    (patch("server.json", "feature", {}), "a member 'feature' that nothing reads"),
    (patch("devices.json", 0, "descriptions", "PPD", "en", "press.ppd"), "there is no file press.ppd"),
    (patch("resources.json", "preset", "A5 booklet", "files", "template file", "../x"), "leaves the folder"),
    (lambda folder: (folder / "files/jobs/101/page-2.jpg").unlink(), "there is no file /jobs/101/page-2.jpg"),
    (patch("devices.json", 0, "defaults", "QZFinisherOpt", "FS300"), "*QZFinisherOpt has no option FS300"),
    (patch("devices.json", 0, "defaults", "QZStapler", "Center"), "*QZOutputBin Tray1 and *QZStapler Center exclude"),
    (patch("devices.json", 0, "attributes", "vidInput2MediaName", "A4"), "vidInput2MediaName is not SRA3"),
    (patch("devices.json", 0, "attributes", "vidInput2CurrentLevel", "2800"), "the level of tray 2 is not 5"),
    (patch("trays.json", 2, "media", 99), "Tray 3 holds no medium"),
    (patch("catalog.json", "entries", 0, "id", 12), "two entries have the same id"),
    (patch("catalog.json", "entries", 0, "values", "Dimension", "595 800"), "its dimension is not that of A4"),
    (patch("catalog.json", "entries", 1, "ppd", "QZMediaType", "Cloth"), "*QZMediaType has no option Cloth"),
    (patch("catalog.json", "entries", 0, "ppd", "QZMediaWeight", "ExtraHeavy"), "*QZMediaWeight ExtraHeavy exclude"),
    (patch("color.json", "profiles", "sRGB", None), "names no known source profile"),
    (patch("color.json", "lists", "SPECIALTYTONERS.Clear.Dovrik.RGBVALUES", None), "has no color values"),
    (replace("color.json", "SUBTYPE=SUBSTITUTE", "SUBTYPE=NAMED"), "the spot colors GROUP1 are never offered"),
    (patch("jobs.json", "102", "attributes", "RangeProp1_5", "QZPCMID:77"), "77 is not in the catalog"),
    (patch("jobs.json", "102", "attributes", "RangeProp1_5", "QZPCMID:21"), "SRA3 and *QZStapler 2Left exclude"),
    (patch("users.json", "Guest", "password", "secret"), "must be a crypt hash"),
    (patch("strings/de.json", "InputSlot", "Tray9", "Fach 9"), "InputSlot Tray9 is not in en.json"),
    (replace(PRESS, "*QZFold/Fold", "*QZFlod/Fold"), "lacks *QZFold, and no reason"),
    (replace(PRESS, "*DefaultQZDuplex: False", "*DefaultQZDuplex: Maybe"), "the default of *QZDuplex is no option"),
    (replace("descriptions/de/press.ppd", "*QZFold GateFold/", "*QZFold Gate/"), "differs from descriptions/en"),
    (replace("keywords.txt", "*QZDuplex", "*QZDuplex: too dear"), "*QZDuplex is there after all"),
]


class Check(unittest.TestCase):
    def test_names_each_fault(self):
        for number, (edit, expected) in enumerate(BROKEN_FOLDERS):
            with self.subTest(expected), tempfile.TemporaryDirectory() as root:
                folder = pathlib.Path(root) / "server"
                shutil.copytree(SERVERS / "sample", folder)
                edit(folder)
                code, output = check(folder)
                self.assertEqual(code, 1, output)
                self.assertIn(expected, output)
                self.assertNotIn("Traceback", output)


CONTROL = "*OpenUI *A/A: PickOne\n*DefaultA: x\n*A x/X: \"\"\n*CloseUI: *A\n"
BROKEN_DESCRIPTIONS = [
    # text after the first line, line and beginning of the message
    ("*OpenGroup: G/G\n" + CONTROL, 2, "*OpenGroup G is never closed"),
    (CONTROL.replace("*CloseUI: *A", "*CloseUI: *B"), 5, "*CloseUI *B closes a block that is not open"),
    ("*OpenUI *B/B: PickOne\n" + CONTROL + "*CloseUI: *B\n", 3, "*A begins inside *B"),
    (CONTROL + CONTROL, 6, "*A is there twice"),
    (CONTROL.replace("*A x", "*B x"), 4, "*B stands inside *A"),
    (CONTROL.replace("*Close", '*A y/X:2: ""\n*Close'), 5, "*A has two options named X"),
    (CONTROL + "*UIConstraints: *A x *B y\n" * 2, 6, "names *B, which is no setting here (and 1 more times)"),
    (CONTROL + "*UIConstraints: *A x *A y\n", 6, "names *A y"),
    (CONTROL + '*%VYXUIConstraints Both: "*A x *A | *A y"\n', 6, "names *A y"),
    ('*%VYXSpecialOption *QZFinishConstraints: "(A,z|MaxSheets,5)"\n' + CONTROL, 2, "names *A z"),
    ('*OpenUIVYX *B/B: Range\n*%VYXRange: "0 30"\n*DefaultB: \n*CloseUIVYX: *B\n', 4,
     "the default of *B is no number in its range: ''"),
    ('*OpenUIVYX *B/B: Range\n*%VYXRange: "0-30"\n*DefaultB: 5\n*CloseUIVYX: *B\n', 4,
     "the default of *B is no number in its range: '5'"),
    (CONTROL + '*JCLBegin: "never\nended\n', 6, "a quote is never closed"),
    (CONTROL + "stray text\n", 6, "outside every statement"),
]


class Descriptions(unittest.TestCase):
    def test_a_sound_one_has_no_problem(self):
        sound = description_of('*PPD-Adobe: "4.3"\r\n*% a comment: "\r\n*Code: "two\r\nlines"\r\n*End\r\n' + CONTROL)
        self.assertEqual(sound.problems, [])
        self.assertEqual(sound.controls["*A"].options, ["x"])

    def test_faults_have_their_line(self):
        for text, line, message in BROKEN_DESCRIPTIONS:
            with self.subTest(message):
                problems = description_of('*PPD-Adobe: "4.3"\n' + text).problems
                self.assertIn((line, message), [(at, found[:len(message)]) for at, found in problems])


class Rules(unittest.TestCase):
    """How the rules of constraints.txt become statements."""

    def statements(self, rules):
        controls = {}
        for keyword, keys in (("*A", "None a1 a2"), ("*B", "False b1 b2")):
            controls[keyword] = build_descriptions.Control(keyword, "PickOne", "")
            controls[keyword].options = [build_descriptions.Option(key, key) for key in keys.split()]
        with tempfile.TemporaryDirectory() as folder:
            path = pathlib.Path(folder) / "constraints.txt"
            path.write_text(rules, encoding="utf-8")
            return list(build_descriptions.Constraints(path, controls).statements)

    def test_expand(self):
        for rules, expected in [
            ("*A a1 -> *B", ["*UIConstraints: *A a1 *B"]),
            ("*A a1 <> *B b1", ["*UIConstraints: *A a1 *B b1", "*UIConstraints: *B b1 *A a1"]),
            ("set TWO = b1 b2\n*A !None !a2 -> *B $TWO", ["*UIConstraints: *A a1 *B b1", "*UIConstraints: *A a1 *B b2"]),
            ("auto: *A a1 <> *B b1", ['*%VYXUIConstraints Auto: "*A a1 *B b1"', "*UIConstraints: *B b1 *A a1"]),
            ("*A a1 -> *B b1 if *A None", ['*%VYXUIConstraints: "*A a1 *B b1 | *A None"']),
            ("*A a1 -> *Missing x", []),
        ]:
            with self.subTest(rules):
                self.assertEqual(self.statements(rules), expected)

    def test_refuse_what_no_printer_has(self):
        for rules in ("*A a3 -> *B", "*A a1 * *B"):
            with self.subTest(rules), self.assertRaises(build_descriptions.TableError):
                self.statements(rules)


if __name__ == "__main__":
    unittest.main()
