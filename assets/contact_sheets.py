#!/usr/bin/env python3
"""Shows the pictures, one sheet for each family: on light and on dark ground, at real size and enlarged.

    contact_sheets.py [FOLDER]      the sheets go to FOLDER, else to build/contact-sheets
"""

import base64
import concurrent.futures
import pathlib
import re
import sys

sys.dont_write_bytecode = True
import build_pictures

WIDTH, GAP, CAPTION = 1400, 8, 26
GROUNDS = ("#F0F0F0", "#282C37")


def render(width, height, content):
    return build_pictures.render(f'<svg xmlns="{build_pictures.SVG}" width="{width}" height="{height}" '
                                 f'font-family="sans-serif" font-size="10">{content}</svg>')


def placed(image, x, y, width, height):
    return (f'<image x="{x}" y="{y}" width="{width}" height="{height}" '
            f'href="data:image/png;base64,{base64.b64encode(image).decode()}"/>')


def enlarged(picture, image, zoom):
    """The renderer blurs what it enlarges; so only the middle of each large pixel is kept, and spread over it."""
    width, height, middle = picture.width * zoom, picture.height * zoom, zoom // 2
    dots = "".join(f"M{middle} {row + 0.5}H{width}" for row in range(middle, height, zoom))
    return render(width, height,
                  f'<mask id="dots"><path stroke="white" stroke-dasharray="1 {zoom - 1}" d="{dots}"/></mask>'
                  f'<filter id="spread" filterUnits="userSpaceOnUse" color-interpolation-filters="sRGB">'
                  f'<feMorphology operator="dilate" radius="{middle}"/></filter>'
                  f'<g filter="url(#spread)"><g mask="url(#dots)">{placed(image, 0, 0, width, height)}</g></g>')


def cell(picture, image):
    """Width, height and SVG of one picture in its four forms."""
    forms = [(image, picture.width, picture.height)]
    zoom = 5 if max(picture.width, picture.height) <= 24 else 3
    if (picture.width + GAP) * (zoom + 1) < WIDTH:
        forms.insert(0, (enlarged(picture, image, zoom), picture.width * zoom, picture.height * zoom))
    width = max(sum(form[1] + GAP for form in forms) + GAP, 6 * len(picture.name))
    band = forms[0][2] + 2 * GAP
    parts = [] if picture.number < 0 else [f'<text y="11" font-weight="bold">{picture.number}</text>']
    parts.append(f'<text y="22">{picture.name}</text>')
    for row, ground in enumerate(GROUNDS):
        x, y = GAP, CAPTION + row * band
        parts.append(f'<rect y="{y}" width="{width}" height="{band}" fill="{ground}"/>')
        for form, form_width, form_height in forms:
            parts.append(placed(form, x, y + GAP, form_width, form_height))
            x += form_width + GAP
    return width, CAPTION + len(GROUNDS) * band, "".join(parts)


def sheet(cells, sheet_width=WIDTH):
    """Rows of cells, each (width, height, SVG)."""
    x, y, bottom, parts = GAP, GAP, 0, []
    for width, height, content in cells:
        if x > GAP and x + width > sheet_width:
            x, y = GAP, bottom
        parts.append(f'<g transform="translate({x} {y})">{content}</g>')
        x, bottom = x + width + GAP, max(bottom, y + height + GAP)
    return render(sheet_width, bottom, f'<rect width="100%" height="100%" fill="white"/>{"".join(parts)}')


def main(folder):
    artwork = build_pictures.Artwork(build_pictures.HERE)
    families = {}
    for picture, (image, *_) in zip(artwork.pictures, build_pictures.draw(artwork, folder / "drawn")):
        families.setdefault(re.sub(r"\W+", "-", picture.family.lower()), []).append((picture, image))
    with concurrent.futures.ThreadPoolExecutor() as pool:
        sheets = pool.map(lambda drawn: sheet(cell(*each) for each in drawn), families.values())
        for name, image in zip(families, sheets):
            (folder / f"{name}.png").write_bytes(image)
    print(f"{len(artwork.pictures)} pictures on {len(families)} sheets in {folder}")


if __name__ == "__main__":
    try:
        main(pathlib.Path(sys.argv[1]) if sys.argv[1:] else build_pictures.HERE.parent / "build/contact-sheets")
    except build_pictures.Fault as error:
        sys.exit(str(error))
