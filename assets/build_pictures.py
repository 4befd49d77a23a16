#!/usr/bin/env python3
"""Draws the pictures of pictures.txt from the shapes and writes them as C++ data.

    build_pictures.py pictures.cpp
"""

import concurrent.futures
import pathlib
import subprocess
import sys
import xml.etree.ElementTree as xml

HERE = pathlib.Path(__file__).parent
SVG = "http://www.w3.org/2000/svg"


def read_shapes():
    shapes = {}
    for file in sorted(HERE.glob("shapes/*.svg")):
        for symbol in xml.parse(file).iter(f"{{{SVG}}}symbol"):
            shapes[symbol.get("id")] = symbol
    return shapes


def read_pictures():
    for line in (HERE / "pictures.txt").read_text(encoding="utf-8").splitlines():
        if line.strip() and not line.startswith("#"):
            group, name, width, height, *layers = line.split()
            yield group, name, int(width), int(height), layers


def compose(shapes, width, height, layers):
    """One picture as SVG: the needed shapes and their uses."""
    parts = []
    for number, layer in enumerate(layers):
        shape, _, option = layer.partition(":")
        symbol = shapes[shape]
        clip = ""
        if option:
            name, _, level = option.partition("=")
            if name != "level":
                raise SystemExit(f"pictures.txt: unknown option {option!r}")
            top, bottom = int(symbol.get("data-top")), int(symbol.get("data-bottom"))
            filled = (bottom - top) * int(level) / 100
            parts.append(f'<clipPath id="level{number}"><rect width="{width}" y="{bottom - filled}" '
                         f'height="{filled}"/></clipPath>')
            clip = f' clip-path="url(#level{number})"'
        parts.append(xml.tostring(symbol, encoding="unicode"))
        parts.append(f'<g{clip}><use href="#{shape}"/></g>')
    return f'<svg xmlns="{SVG}" width="{width}" height="{height}">{"".join(parts)}</svg>'


def render(svg):
    return subprocess.run(["rsvg-convert"], input=svg.encode(), stdout=subprocess.PIPE, check=True).stdout


def main(target):
    xml.register_namespace("", SVG)
    shapes, pictures = read_shapes(), list(read_pictures())
    drawings = [compose(shapes, width, height, layers) for _, _, width, height, layers in pictures]
    with concurrent.futures.ThreadPoolExecutor() as pool:
        images = list(pool.map(render, drawings))

    lines = ['#include "assets/Pictures.h"', "", "namespace", "{"]
    for number, image in enumerate(images):
        lines.append(f"constexpr unsigned char kPicture{number}[] = {{{','.join(map(str, image))}}};")
    lines += ["}  // namespace", "", "const Picture kPictures[] = {"]
    for number, (group, name, *_) in enumerate(pictures):
        lines.append(f'    {{"{group}", "{name}", kPicture{number}, sizeof kPicture{number}}},')
    lines += ["};", f"const int kPictureCount = {len(pictures)};", ""]
    pathlib.Path(target).write_text("\n".join(lines), encoding="utf-8")


if __name__ == "__main__":
    main(sys.argv[1])
