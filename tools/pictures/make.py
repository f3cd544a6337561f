#!/usr/bin/env python3
"""Draws the pictures of the game into content/pictures: all of them, or those whose name holds one of the words given."""
import os
import sys

sys.dont_write_bytecode = True

import avatars  # noqa: F401  (each of these fills the list of pictures)
import frames  # noqa: F401
import hall  # noqa: F401
import icons  # noqa: F401
import machine  # noqa: F401
import splash  # noqa: F401
from draw import PICTURES, Picture

FOLDER = os.path.join(os.path.dirname(os.path.abspath(__file__)), '..', '..', 'content', 'pictures')


def write(name, text):
    path = os.path.join(FOLDER, name)
    os.makedirs(os.path.dirname(path), exist_ok=True)
    with open(path, 'w') as file:
        file.write(text)


def main():
    for name, (make, width, height, _, arguments) in PICTURES.items():
        if len(sys.argv) == 1 or any(word in name for word in sys.argv[1:]):
            pic = Picture(width, height)
            make(pic, *arguments)
            write(name + '.svg', pic.text())
    slices = [
        f'  <picture name="{name}" left="{s[0]}" top="{s[1]}" right="{s[2]}" bottom="{s[3]}"/>'
        for name, (_, _, _, s, _) in sorted(PICTURES.items())
        if s
    ]
    write('slices.xml', '\n'.join(['<slices>', *slices, '</slices>', '']))


main()
