#!/usr/bin/env python3
"""Shows every kind of window with its pages and dialogs, in each language, on sheets in build/window-sheets.

    window_sheets.py [BUILD]            BUILD is a folder that ./test has built, else build/release
    window_sheets.py --readme [BUILD]   makes only window.png, the picture of the README
    window_sheets.py --screen 1366x768  on a screen of that size

GTK_THEME=Adwaita:dark and GDK_SCALE=2 in the environment show the windows on such desktops.
"""

import argparse
import concurrent.futures
import html
import os
import pathlib
import shutil
import struct
import subprocess
import sys
import tempfile

sys.dont_write_bytecode = True
import contact_sheets

HERE = pathlib.Path(__file__).resolve().parent
SHEETS = HERE.parent / "build/window-sheets"
PROGRAM = "tests/jp/jobproperties/frame/test_look"
WIDTH = 4000


def take_screenshots(build, folder, tests, screen):
    """False when the tests object to something; the screenshots then help to see it."""
    environment = dict(os.environ, JP_SCREENSHOTS=str(folder), LOCPATH=str(build / "locale"), GTEST_BRIEF="1")
    command = ["xvfb-run", "-a", "-s", f"-screen 0 {screen}x24", build / PROGRAM, f"--gtest_filter={tests}"]
    return subprocess.run(command, env=environment).returncode == 0


def cell(file):
    image = file.read_bytes()
    width, height = struct.unpack(">II", image[16:24])
    caption = f'<text y="18" font-size="16">{html.escape(file.stem)}</text>'
    return (width, contact_sheets.CAPTION + height,
            caption + contact_sheets.placed(image, 0, contact_sheets.CAPTION, width, height))


def write_sheets(screenshots):
    sheets = {}
    for file in sorted(screenshots.glob("*.png")):
        sheets.setdefault(file.name.split()[0], []).append(cell(file))
    SHEETS.mkdir(parents=True, exist_ok=True)
    with concurrent.futures.ThreadPoolExecutor() as pool:
        # Cells of like height share a row.
        images = pool.map(lambda cells: contact_sheets.sheet(sorted(cells, key=lambda c: c[1]), WIDTH),
                          sheets.values())
        for name, image in zip(sheets, images):
            (SHEETS / f"{name}.png").write_bytes(image)
    print(f"{sum(map(len, sheets.values()))} screenshots on {len(sheets)} sheets in {SHEETS}")


def main():
    parser = argparse.ArgumentParser(usage=__doc__)
    parser.add_argument("build", nargs="?", type=pathlib.Path, default=HERE.parent / "build/release")
    parser.add_argument("--readme", action="store_true")
    scale = int(os.environ.get("GDK_SCALE", 1))
    parser.add_argument("--screen", default=f"{1600 * scale}x{1200 * scale}")
    arguments = parser.parse_args()
    build = arguments.build.resolve()
    if not (build / PROGRAM).exists():
        sys.exit(f"{build / PROGRAM} is not built; ./test builds it.")

    with tempfile.TemporaryDirectory() as name:
        folder = pathlib.Path(name)
        passed = take_screenshots(build, folder, "*Readme" if arguments.readme else "-*Readme", arguments.screen)
        if not arguments.readme:
            write_sheets(folder)
        elif passed:
            shutil.copyfile(next(folder.glob("*.png")), HERE / "window.png")
    sys.exit(0 if passed else 1)


if __name__ == "__main__":
    main()
