#!/usr/bin/env python3
"""Draws the pictures of pictures.txt from the shapes. README.md explains how a line is written.

    build_pictures.py FOLDER

FOLDER/PictureData.cpp   the pictures that are compiled in
FOLDER/runtime           those that stand beside the library as files
FOLDER/drawn             each picture as SVG and PNG; one whose SVG stays the same is not rendered again
"""

import concurrent.futures
import dataclasses
import os
import pathlib
import re
import subprocess
import sys
import xml.etree.ElementTree as xml

HERE = pathlib.Path(__file__).resolve().parent
SVG = "http://www.w3.org/2000/svg"

# With their names in PictureSet of Pictures.h.
COMPILED_SETS = {"shared": "Shared", "booklet": "Booklet", "booklet2": "Booklet2", "icon": "Icon",
                 "color": "Color", "tray": "Tray", "other": "Other"}
# With their folders beside the library.
FILE_SETS = {"skin": "Resources/skins/default", "file": "."}
# The largest ones, which screens of double density get in twice the size.
SHARP_SETS = {"booklet", "booklet2"}

GRAY = '<feColorMatrix values=".1 .25 .05 0 .6  .1 .25 .05 0 .6  .1 .25 .05 0 .6  0 0 0 1 0"/>'

NUMBER = r"-?\d+(?:\.\d+)?"
LINE = re.compile(r"(?P<set>\w+)\s+(?:(?P<number>\d+)(?::|(?=\s)))?(?P<name>[\w-]*)"
                  r"\s+(?P<width>[1-9]\d*)\s+(?P<height>[1-9]\d*)\s+(?P<layers>\S.*)")
LAYER = re.compile(rf"(?P<what>[^@:]+)(?:@(?P<x>{NUMBER}),(?P<y>{NUMBER})(?:,(?P<angle>{NUMBER}))?)?"
                   r"(?P<options>(?::[^:]+)*)")


class Fault(Exception):
    """A mistake in the list or in the shapes."""


@dataclasses.dataclass
class Picture:
    line: int
    family: str
    set: str
    number: int  # -1: it has a name alone
    name: str
    width: int
    height: int
    layers: list

    @property
    def path(self):
        return f"{self.set}/{self.name}"


@dataclasses.dataclass
class Layer:
    what: str
    x: float
    y: float
    angle: float
    factor: float = 1
    mirror: bool = False
    gray: bool = False
    color: str = ""
    size: tuple = ()
    level: int = -1


class Artwork:
    """The palette, the shapes and the list of one folder."""

    def __init__(self, folder):
        self.style = re.sub(r"/\*.*?\*/", "", (folder / "palette.css").read_text(encoding="utf-8"), flags=re.S)
        self.palette = dict(re.findall(r"\.([\w-]+)\s*\{\s*color:\s*(#\w+)", self.style))
        self.shapes = read_shapes(folder)
        self.pictures = read_list(folder / "pictures.txt")
        self.by_key = {}
        for picture in self.pictures:
            for key in {picture.name, str(picture.number)} - {"-1"}:
                if self.by_key.setdefault(f"{picture.set}/{key}", picture) is not picture:
                    raise Fault(f"pictures.txt:{picture.line}: {picture.set}/{key} is listed twice")


def read_shapes(folder):
    xml.register_namespace("", SVG)
    shapes = {}
    for file in sorted([*folder.glob("shapes/*.svg"), *folder.glob("own/*.svg")]):
        try:
            elements = xml.parse(file).getroot()
        except xml.ParseError as error:
            raise Fault(f"{file.name}: {error}") from None
        for shape in elements:
            shape.tail = None
            if shapes.setdefault(shape.get("id"), shape) is not shape:
                raise Fault(f"{file.name}: there is another shape {shape.get('id')}")
    return shapes


def read_list(file):
    pictures, family = [], ""
    for number, text in enumerate(file.read_text(encoding="utf-8").splitlines(), 1):
        if text.startswith("## "):
            family = text[3:].strip()
        elif text.strip() and not text.startswith("#"):
            line = LINE.fullmatch(text)
            if not line or line["set"] not in COMPILED_SETS | FILE_SETS or not (line["name"] or line["number"]):
                raise Fault(f"{file.name}:{number}: expected a set, a number or name, width, height, layers")
            pictures.append(Picture(number, family, line["set"], int(line["number"] or -1),
                                    line["name"] or line["number"], int(line["width"]), int(line["height"]),
                                    line["layers"].split()))
    return pictures


def read_layer(text, picture, palette):
    parts = LAYER.fullmatch(text)
    if not parts:
        raise Fault(f"{text} is no layer")
    layer = Layer(parts["what"], float(parts["x"] or picture.width / 2), float(parts["y"] or picture.height / 2),
                  float(parts["angle"] or 0))
    for option in parts["options"].split(":")[1:]:
        if option in ("mirror", "gray"):
            setattr(layer, option, True)
        elif option in palette or re.fullmatch(r"#[0-9A-Fa-f]{6}", option):
            layer.color = palette.get(option, option)
        elif re.fullmatch(r"x\d+(\.\d+)?", option) and float(option[1:]) > 0:
            layer.factor = float(option[1:])
        elif re.fullmatch(r"\d+x\d+", option):
            layer.size = tuple(map(int, option.split("x")))
        elif re.fullmatch(r"level=\d+", option):
            layer.level = int(option[6:])
        else:
            raise Fault(f"unknown option {option}")
    return layer


class Drawing:
    """One picture as SVG that holds just what it needs, so that it changes only when the picture does."""

    def __init__(self, artwork, picture):
        self.artwork = artwork
        self.definitions = {}
        try:
            body = self.stack([picture], 1)
        except Fault as fault:
            raise Fault(f"pictures.txt:{picture.line}: {fault}") from None
        size = f'width="{picture.width}" height="{picture.height}"'
        self.svg = (f'<svg xmlns="{SVG}" {size} class="outline" stroke-miterlimit="2">'
                    f'<style>{artwork.style}</style><defs>{"".join(self.definitions.values())}</defs>{body}</svg>')

    def stack(self, nesting, factor):
        """The layers of the last picture of `nesting`; each of the others has the next one as a layer."""
        picture, groups = nesting[-1], []
        for text in picture.layers:
            layer = read_layer(text, picture, self.artwork.palette)
            enlarged = factor * layer.factor
            content = self.picture(layer, nesting, enlarged) if layer.what[0] == "=" else self.shape(layer)
            across = -layer.factor if layer.mirror else layer.factor
            color = f' color="{layer.color}"' if layer.color else ""
            # Outlines stay one pixel wide at any size.
            group = (f'<g transform="translate({layer.x:g} {layer.y:g}) rotate({layer.angle:g}) '
                     f'scale({across:g} {layer.factor:g})" stroke-width="{1 / enlarged:g}"{color}>{content}</g>')
            groups.append(self.grayed(picture, group) if layer.gray else group)
        return "".join(groups)

    def picture(self, layer, nesting, factor):
        other = self.artwork.by_key.get(layer.what[1:])
        if not other:
            raise Fault(f"there is no picture {layer.what[1:]}")
        if other in nesting:
            raise Fault(f"{other.path} is a layer of itself")
        return (f'<g transform="translate({-other.width / 2:g} {-other.height / 2:g})">'
                f"{self.stack([*nesting, other], factor)}</g>")

    def shape(self, layer):
        shape = self.need(layer.what)
        use = self.sized(layer.what, *layer.size) if layer.size else f'<use href="#{layer.what}"/>'
        if layer.level < 0:
            return use
        if "data-top" not in shape.attrib:
            raise Fault(f"{layer.what} has no level")
        top, bottom = float(shape.get("data-top")), float(shape.get("data-bottom"))
        filled, name = (bottom - top) * layer.level / 100, f"{layer.what}-{layer.level}"
        self.definitions[name] = (f'<clipPath id="{name}"><rect x="-100%" y="{bottom - filled:g}" '
                                  f'width="200%" height="{filled:g}"/></clipPath>')
        return f'<g clip-path="url(#{name})">{use}</g>'

    def sized(self, what, width, height):
        """0% and 100% of the shape come to lie in the middle of its outermost pixels, where the outline runs."""
        def length(match):
            whole = height if "y" in match[1] or match[1] == "height" else width
            return f'{match[1]}="{(whole - 1) * int(match[2]) / 100:g}"'

        name = f"{what}-{width}x{height}"
        shape = re.sub(r'(\w+)="(\d+)%"', length, self.definitions[what])
        self.definitions[name] = shape.replace(f'id="{what}"', f'id="{name}"')
        return f'<use href="#{name}" x="{(1 - width) / 2:g}" y="{(1 - height) / 2:g}"/>'

    def need(self, name):
        shape = self.artwork.shapes.get(name)
        if shape is None:
            raise Fault(f"there is no shape {name}")
        if name not in self.definitions:
            self.definitions[name] = xml.tostring(shape, encoding="unicode")
            for used in re.findall(r'(?:href="|url\()#([\w-]+)', self.definitions[name]):
                self.need(used)
        return shape

    def grayed(self, picture, content):
        name = f"gray-{picture.width}-{picture.height}"
        self.definitions[name] = (f'<filter id="{name}" filterUnits="userSpaceOnUse" x="0" y="0" '
                                  f'width="{picture.width}" height="{picture.height}" '
                                  f'color-interpolation-filters="sRGB">{GRAY}</filter>')
        return f'<g filter="url(#{name})">{content}</g>'


def render(svg, zoom=1):
    return subprocess.run(["rsvg-convert", f"--zoom={zoom}"], input=svg.encode(), stdout=subprocess.PIPE,
                          check=True).stdout


def write_if_changed(file, content):
    if not file.exists() or file.read_bytes() != content:
        file.parent.mkdir(parents=True, exist_ok=True)
        file.write_bytes(content)


def draw(artwork, folder):
    """The PNGs of each picture, in the order of the list: as listed, and of some in twice the size. `folder` keeps
    them for the next time."""

    def images(picture, svg):
        source = folder / f"{picture.path}.svg"
        pngs = {folder / f"{picture.path}.png": 1}
        if picture.set in SHARP_SETS:
            pngs[folder / f"{picture.path}@2.png"] = 2
        if not (all(png.exists() for png in pngs) and source.exists() and source.read_bytes() == svg.encode()):
            # The SVG vouches for the PNGs, so it goes first and comes back last: a build may be interrupted.
            source.unlink(missing_ok=True)
            for png, zoom in pngs.items():
                write_if_changed(png, render(svg, zoom))
            source.write_bytes(svg.encode())
        return [png.read_bytes() for png in pngs]

    drawings = [Drawing(artwork, picture).svg for picture in artwork.pictures]
    with concurrent.futures.ThreadPoolExecutor(os.cpu_count()) as pool:
        return list(pool.map(images, artwork.pictures, drawings))


def write_source(drawn, file):
    arrays, rows = {}, []
    for picture, images in drawn:
        if picture.set in COMPILED_SETS:
            names = [arrays.setdefault(image, f"kPng{len(arrays)}") for image in images]
            rows.append(f'    {{PictureSet::{COMPILED_SETS[picture.set]}, {picture.number}, "{picture.name}", '
                        + ", ".join(f"{name}, sizeof {name}" for name in names) + "},")
    lines = ["// Written by build_pictures.py.", '#include "assets/Pictures.h"', "", "namespace", "{",
             *(f"constexpr unsigned char {array}[] = {{{','.join(map(str, image))}}};"
               for image, array in arrays.items()),
             "}  // namespace", "", "const Picture kPictures[] = {", *rows, "};",
             f"const size_t kPictureCount = {len(rows)};", ""]
    write_if_changed(file, "\n".join(lines).encode())


def write_files(drawn, folder):
    files = {folder / FILE_SETS[picture.set] / f"{picture.name}.png": images[0]
             for picture, images in drawn if picture.set in FILE_SETS}
    for file, image in files.items():
        write_if_changed(file, image)
    for place in FILE_SETS.values():
        for dropped in set((folder / place).glob("*.png")) - files.keys():
            dropped.unlink()


def build(source, target):
    artwork = Artwork(source)
    drawn = list(zip(artwork.pictures, draw(artwork, target / "drawn")))
    write_files(drawn, target / "runtime")
    write_source(drawn, target / "PictureData.cpp")


if __name__ == "__main__":
    if len(sys.argv) != 2:
        sys.exit(__doc__)
    try:
        build(HERE, pathlib.Path(sys.argv[1]))
    except Fault as error:
        sys.exit(str(error))
