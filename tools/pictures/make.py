#!/usr/bin/env python3
"""Draws the pictures of the game: all of them, or those whose name holds one of the words given.

Every module in and below this folder adds its pictures to the list. "General/coin" goes to content/pictures/,
"packages/PIGGY/jar" to content/packages/PIGGY/pictures/, "packages/machines/1101/frame" to that machine's package.
"""
import importlib
import pathlib
import re
import sys

sys.dont_write_bytecode = True

from draw import PICTURES, TEMPLATES, Picture

HERE = pathlib.Path(__file__).resolve().parent
CONTENT = HERE.parent.parent / 'content'


def load_modules():
    for file in sorted(HERE.rglob('*.py')):
        if file != HERE / 'make.py':
            importlib.import_module('.'.join(file.relative_to(HERE).with_suffix('').parts))


def place_of(name):
    """The folder of pictures that it belongs to, and its name in there."""
    package, inside = re.fullmatch(r'(packages/(?:machines/)?[^/]+/)?(.+)', name).groups('')
    return CONTENT / package / 'pictures', inside


def write(path, text):
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(text)


def is_wanted(name):
    return len(sys.argv) == 1 or any(word in name for word in sys.argv[1:])


def main():
    load_modules()
    for name, (make, width, height, borders, arguments) in sorted(PICTURES.items()):
        folder, inside = place_of(name)
        if is_wanted(name):
            pic = Picture(width, height)
            make(pic, *arguments)
            write(folder / (inside + '.svg'), pic.text(borders))
    for name, make in TEMPLATES.items():
        if is_wanted(name):
            write(CONTENT / name, make())


main()
