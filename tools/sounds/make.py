#!/usr/bin/python3
"""Plays the sounds of the game: all of them, or those whose name holds one of the words given.

Every module in this folder adds its sounds to the list. "coin" goes to content/sounds/, "packages/ENVELOPES/tear" to
content/packages/ENVELOPES/sounds/. Needs python3-numpy and vorbis-tools.
"""
import importlib
import pathlib
import re
import subprocess
import sys

sys.dont_write_bytecode = True

import numpy as np

from synth import RATE, SOUNDS, banded, chance, eased

HERE = pathlib.Path(__file__).resolve().parent
CONTENT = HERE.parent.parent / 'content'


def mastered(stage, loudness):
    sound = stage.sound - stage.sound.mean(axis=1, keepdims=True)
    heard = np.array([banded(channel, 150, 9000) for channel in sound])  # what small speakers and ears make of it
    blocks = [np.mean(heard[:, i : i + RATE // 10] ** 2) for i in range(0, heard.shape[1], RATE // 10)]
    sound *= 10 ** (loudness / 20) / np.sqrt(np.mean(sorted(blocks)[-max(1, len(blocks) // 2) :]))
    peak, ceiling = np.max(np.abs(sound)), 10 ** (-3.2 / 20)
    if peak > ceiling:
        sound *= ceiling / peak
    if not stage.loop:
        sound = np.array([eased(channel, 0.0005, 0.06) for channel in sound])
    return sound


def write(name, sound):
    package, inside = re.fullmatch(r'(packages/(?:machines/)?[^/]+/)?(.+)', name).groups('')
    path = CONTENT / package / 'sounds' / (inside + '.ogg')
    path.parent.mkdir(parents=True, exist_ok=True)
    quality = 4 if 'music' in name else 1 if name.endswith('tune_free') else 3
    data = (np.clip(sound, -1, 1) * 32767).round().astype('<i2').T.tobytes()
    options = f'-Q -r -B 16 -C 2 -R {RATE} -q {quality} -s 1'.split()
    subprocess.run(['oggenc', *options, '-o', path, '-'], input=data, check=True)


def main():
    for file in sorted(HERE.glob('*.py')):
        if file.stem != 'make':
            importlib.import_module(file.stem)
    for name, (make, loudness) in SOUNDS.items():
        if len(sys.argv) == 1 or any(word in name for word in sys.argv[1:]):
            chance.bit_generator.state = np.random.default_rng(5).bit_generator.state
            write(name, mastered(make(), loudness))


if __name__ == '__main__':
    main()
