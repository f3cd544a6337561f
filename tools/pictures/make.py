#!/usr/bin/env python3
"""Draws the pictures of the game: all of them, or those whose name holds one of the words given.

Every module in and below this folder adds its pictures to the list. "General/coin" goes to content/pictures/,
"packages/SQUADS/squads_up" to content/packages/SQUADS/pictures/, "packages/machines/1101/..." to that machine's package.
With --check it writes nothing, and fails when a file is not as it would draw it, or is drawn by nobody.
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


WORDS = [word for word in sys.argv[1:] if word != '--check']
ONLY_CHECKS = '--check' in sys.argv
stale = []
drawn = set()


def write(path, text):
    drawn.add(path)
    if ONLY_CHECKS:
        if not path.exists() or path.read_text() != text:
            stale.append(str(path.relative_to(CONTENT)))
        return
    path.parent.mkdir(parents=True, exist_ok=True)
    path.write_text(text)


def is_wanted(name):
    return not WORDS or any(word in name for word in WORDS)


def main():
    load_modules()
    unknown = [word for word in WORDS if not any(word in name for name in (*PICTURES, *TEMPLATES))]
    if unknown:
        sys.exit('No picture has this in its name: ' + ', '.join(unknown))
    for name, (make, width, height, borders, arguments) in sorted(PICTURES.items()):
        folder, inside = place_of(name)
        if is_wanted(name):
            pic = Picture(width, height)
            make(pic, *arguments)
            write(folder / (inside + '.svg'), pic.text(borders))
    for name, make in TEMPLATES.items():
        if is_wanted(name):
            write(CONTENT / name, make())
    if ONLY_CHECKS and not WORDS:
        stale.extend(str(path.relative_to(CONTENT)) for path in CONTENT.rglob('*.svg') if path not in drawn)
    if stale:
        sys.exit('Not as tools/pictures/make.py draws them: ' + ', '.join(stale))


main()
