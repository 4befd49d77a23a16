#!/usr/bin/env python3
"""The scripts of the folder "assets", on small examples."""

import pathlib
import sys
import tempfile
import unittest
from unittest import mock

sys.dont_write_bytecode = True
sys.path.insert(0, str(pathlib.Path(__file__).resolve().parents[2] / "assets"))
import build_pictures
import contact_sheets
import list_texts

SHAPES = """<svg xmlns="http://www.w3.org/2000/svg">
  <symbol id="dot"><circle class="solid" r="2"/></symbol>
  <symbol id="dots"><use href="#dot" x="-3"/><use href="#dot" x="3"/></symbol>
  <symbol id="bar"><rect class="solid" width="5" height="2"/></symbol>
</svg>"""
LIST = """
icon 1:dots 12 12 dots
icon 2:turned 12 12 =icon/dots@6,6,90
skin bar 12 12 bar:cut
"""


class InFolder(unittest.TestCase):
    def setUp(self):
        self.folder = pathlib.Path(self.enterContext(tempfile.TemporaryDirectory()))

    def write(self, name, text):
        (self.folder / name).parent.mkdir(parents=True, exist_ok=True)
        (self.folder / name).write_text(text, encoding="utf-8")


class Pictures(InFolder):
    def setUp(self):
        super().setUp()
        self.write("palette.css", (build_pictures.HERE / "palette.css").read_text(encoding="utf-8"))
        self.write("shapes/all.svg", SHAPES)
        self.write("pictures.txt", LIST)
        self.source = self.folder / "out/PictureData.cpp"

    def build(self):
        """How many pictures were rendered."""
        with mock.patch("build_pictures.render", wraps=build_pictures.render) as render:
            build_pictures.build(self.folder, self.folder / "out")
        return render.call_count

    def test_only_what_changed_is_rendered_again(self):
        self.assertEqual(self.build(), 3)
        written, text = self.source.stat().st_mtime_ns, self.source.read_text()
        self.assertEqual(self.build(), 0)

        self.write("pictures.txt", "# moved\n" + LIST.replace("bar:cut", "bar:on"))
        self.assertEqual(self.build(), 1)
        self.assertEqual(self.source.stat().st_mtime_ns, written, "no compiled picture changed")

        self.write("shapes/all.svg", SHAPES.replace('r="2"', 'r="1"'))
        self.assertEqual(self.build(), 2, "the shape within the shape, and the picture within the picture")
        self.assertNotEqual(self.source.read_text(), text)

    def test_a_failed_run_is_made_up_for(self):
        self.build()
        self.write("pictures.txt", LIST.replace("bar:cut", "bar:on"))
        with mock.patch("build_pictures.render", side_effect=OSError), self.assertRaises(OSError):
            build_pictures.build(self.folder, self.folder / "out")
        self.assertEqual(self.build(), 1)

    def test_the_file_of_a_dropped_picture_goes(self):
        self.build()
        self.write("pictures.txt", LIST.replace("skin bar", "skin beam"))
        self.build()
        self.assertEqual([file.name for file in (self.folder / "out/runtime").rglob("*.png")], ["beam.png"])

    def test_each_family_has_a_contact_sheet(self):
        self.write("pictures.txt", "## Dots and bars\n" + LIST)
        with mock.patch("build_pictures.HERE", self.folder):
            contact_sheets.main(self.folder / "sheets")
        self.assertEqual([file.name for file in (self.folder / "sheets").glob("*.png")], ["dots-and-bars.png"])

    def test_a_mistake_is_named_with_its_line(self):
        for line, message in [("icon 3 12 12 dto", "no shape dto"),
                              ("icon 3 12 12 dot:purple", "unknown option purple"),
                              ("icon 3 12 12 dot@1", "no layer"),
                              ("icon 3 12 12 dot:level=5", "no level"),
                              ("icon 3 12 12 =icon/4", "no picture icon/4"),
                              ("icon 3 12 12 dot =icon/3", "layer of itself"),
                              ("icon 1:other 12 12 dot", "icon/1 is listed twice"),
                              ("icon 3:dots 12 12 dot", "icon/dots is listed twice"),
                              ("icons 3 12 12 dot", "expected a set"),
                              ("icon 3 12 dot", "expected a set")]:
            self.write("pictures.txt", LIST + line)
            with self.subTest(line), self.assertRaisesRegex(build_pictures.Fault, "pictures.txt:5: .*" + message):
                self.build()

    def test_every_shape_of_the_library_is_used(self):
        artwork = build_pictures.Artwork(build_pictures.HERE)
        used = {name for picture in artwork.pictures for name in build_pictures.Drawing(artwork, picture).definitions}
        self.assertEqual(artwork.shapes.keys() - used, set())


class Texts(InFolder):
    def test_the_texts_of_both_look_ups_are_found(self):
        self.write("jp/ui/Panel.cpp", r'''
            // Localize("In a comment")
            label = UILanguageManager::Localize1(kind == "cover" ? "&Cover && Content" : L"R&eset");
            message = UILanguageManager::Localize(L"R&D \"two\"\n"
                                                  L"lines, 5 °");
            name = UILanguageManager::Localize(Lookup("A key", ')', '"')) + R"(Localize("Raw"))";
            title = _("Tile") + wxGetTranslation(wxString("Wrapped")) + Other("Plain");''')
        self.write("jp/ui/Rows.h", 'Row kRows[] = {{L"key", Localizable(L"Row"), wxTRANSLATE("Cell")}};')
        texts = list_texts.texts_of_code(self.folder)
        self.assertEqual(texts["jp.lan"].keys(), {"Cover & Content", "Reset", 'R&D "two"\nlines, 5 °', "Row"})
        self.assertEqual(texts["ColorManagement.po"].keys(), {"Tile", "Wrapped", "Cell"})
        self.assertEqual(texts["jp.lan"]["Reset"], "jp/ui/Panel.cpp:3")

    def test_missing_and_unsafe_translations_show(self):
        self.write("de_DE/jp.lan", "a\\nb\nx\\ny\nEmpty\n\n%d of %s\n%s von %d\n")
        self.write("de_DE/ColorManagement.po", 'msgid "Tile"\nmsgstr ""\n"Kachel"\n\n'
                                               '#, fuzzy\nmsgid "Guess"\nmsgstr "Geraten"\n')
        texts = {"jp.lan": dict.fromkeys(["a\nb", "Empty", "%d of %s", "New"], "here"),
                 "ColorManagement.po": dict.fromkeys(["Tile", "Guess"], "there")}
        self.assertEqual(list(list_texts.faults(texts, self.folder)),
                         ['de_DE/jp.lan changes the placeholders of "%d of %s" of here',
                          'de_DE/jp.lan lacks "Empty" of here',
                          'de_DE/jp.lan lacks "New" of here',
                          'de_DE/ColorManagement.po lacks "Guess" of there'])

    def test_a_server_and_the_library_use_one_word_for_one_thing(self):
        self.write("lang/de_DE/jp.lan", "&Paper...\n&Papier...\nFront Cover\nDeckel\nfront cover\nvorderem Umschlag\n")
        self.write("lang/ja_JP/jp.lan", "Paper:\n用紙：\n")
        self.write("tables/press/media.txt", "*Paper PickOne: Paper | Bogen\n    A = Front cover | Deckel [12]\n")
        self.write("tables/japanese.txt", "# English | Japanese\nPaper | 紙\nFront cover | おもて表紙\n")
        self.assertEqual(list(list_texts.rivals(self.folder / "lang", self.folder / "tables")),
                         ['de_DE: "Paper" is "Bogen" for a server, but "Papier" for the library',
                          'ja_JP: "Paper" is "紙" for a server, but "用紙" for the library'])


if __name__ == "__main__":
    unittest.main()
