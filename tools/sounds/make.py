#!/usr/bin/python3
"""Plays the sounds of the game: all of them, or those whose name holds one of the words given.

Every module in this folder adds its sounds to the list. "coin" goes to content/sounds/, "packages/ENVELOPES/tear" to
content/packages/ENVELOPES/sounds/. Needs python3-numpy and opus-tools.
"""
import importlib
import multiprocessing
import pathlib
import re
import subprocess
import sys

sys.dont_write_bytecode = True

import numpy as np

import hearing
from synth import RATE, SOUNDS, chance, eased

HERE = pathlib.Path(__file__).resolve().parent
CONTENT = HERE.parent.parent / 'content'
LOWS = 150  # Hz: nobody hears how strong a rumble is below
TUNE = 10  # seconds: what runs in a circle for longer is one
TIGHTER = {'1124': 22, '1143': 28, '1157': 22}  # kbit/s: machines with long tunes, or three, fit in 0.8 MB all the same


def mastered(stage, loudness):
    """A tune is as loud as asked on the whole, any other sound at its loudest."""
    sound = stage.sound - stage.sound.mean(axis=1, keepdims=True)
    has = hearing.loudness(sound, hearing.PHONE) if is_tune(stage) else hearing.levels(sound, LOWS).max()
    sound *= 10 ** ((loudness - has) / 20)
    peak, ceiling = np.max(np.abs(sound)), 10 ** (-3.2 / 20)
    if peak > ceiling:
        sound = limited(sound, ceiling) if is_tune(stage) else sound * ceiling / peak
    if not stage.loop:
        sound = np.array([eased(channel, 0.0005, 0.06) for channel in sound])
    return sound


def limited(sound, ceiling, block=250):
    """Softer for a hundredth of a second around each peak, and as loud as before elsewhere."""
    size = sound.shape[1]
    starts = np.arange(0, size, block)
    peaks = np.maximum.reduceat(np.abs(sound).max(axis=0), starts)
    peaks = np.max([np.roll(peaks, by) for by in (-1, 0, 1)], axis=0)
    return sound * np.interp(np.arange(size), starts + block / 2, np.minimum(1, ceiling / peaks), period=size)


def is_tune(stage):
    return stage.loop and stage.sound.shape[1] > TUNE * RATE


def make(name):
    play, loudness = SOUNDS[name]
    chance.bit_generator.state = np.random.default_rng(5).bit_generator.state
    stage = play()
    data = (np.clip(mastered(stage, loudness), -1, 1) * 32767).round().astype('<i2').T.tobytes()
    package, inside = re.fullmatch(r'(packages/(?:machines/)?[^/]+/)?(.+)', name).groups('')
    path = CONTENT / package / 'sounds' / (inside + '.ogg')
    path.parent.mkdir(parents=True, exist_ok=True)
    bitrate = TIGHTER.get(pathlib.Path(name).parent.name, 32) if is_tune(stage) else 56
    pack = f'opusenc --quiet --raw --raw-rate {RATE} --serial 1 --cvbr --bitrate {bitrate} -'
    subprocess.run([*pack.split(), path], input=data, check=True)


def main():
    for file in sorted(HERE.glob('*.py')):
        if file.stem not in ('make', 'listen'):
            importlib.import_module(file.stem)
    unknown = [word for word in sys.argv[1:] if not any(word in name for name in SOUNDS)]
    if unknown:
        sys.exit('No sound has this in its name: ' + ', '.join(unknown))
    wanted = [name for name in SOUNDS if len(sys.argv) == 1 or any(word in name for word in sys.argv[1:])]
    with multiprocessing.Pool(3) as pool:
        pool.map(make, wanted, 1)


if __name__ == '__main__':
    main()
