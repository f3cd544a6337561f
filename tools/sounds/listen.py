#!/usr/bin/python3
"""Mixes what journeys have heard, and tells whether one would leave the sound on.

    ./test --sounds DIARIES SomeJourney && tools/sounds/listen.py DIARIES/*.txt

For each place: how loud its tunes are and how loud everything together, in LUFS on a phone; the loudest three seconds, and when
they were; the highest peak, in decibels of full scale; and which other sounds are the loudest of all for how much of the time.
Then the buttons that were tapped in silence. '!' marks what is too much. Needs python3-soundfile.
"""
import collections
import functools
import pathlib
import re
import sys

import numpy as np
import soundfile

from hearing import PHONE, levels
from synth import RATE

CONTENT = pathlib.Path(__file__).resolve().parent.parent.parent / 'content'
TOO_LOUD = -15  # LUFS on a phone: tunes have -21
MOST_OF_TIME = 0.2
MOMENT, FADE = 0.1, 1  # seconds: a diary is no finer
BLOCK = int(MOMENT * RATE)
ROOM = 0.7  # the game plays everything that much softer
SOON, BREAK = 3, 600  # moments: an answer to a tap, which comes later where the game was away meanwhile
LOUD = 30  # moments: what is felt as loud
SHORT, TELLING, LONG = 100, 600, 12000  # moments: too few to judge, enough for a habit, and what was mostly slept through


@functools.cache
def files():
    found = collections.defaultdict(list)
    for file in CONTENT.rglob('*.ogg'):
        found[file.stem].append(file)
    return found


@functools.cache
def clip(name, machine, pitch):
    """Its samples, a moment in each row; the peak of each, and its power on a phone. A machine's own file goes first."""
    file = max(files()[name], key=lambda file: machine in file.parts, default=None)
    if not file:
        return np.zeros((1, 2, BLOCK), 'f'), np.zeros(1), np.zeros(1)
    sound, rate = soundfile.read(file, always_2d=True)
    at = np.arange(0, len(sound), pitch * rate / RATE)
    sound = np.array([np.interp(at, np.arange(len(sound)), sound[:, side % sound.shape[1]]) for side in (0, 1)])
    sound = np.pad(sound, ((0, 0), (0, -len(at) % RATE)))  # whole seconds are measured quickly
    power = 10 ** (levels(sound, PHONE, MOMENT) / 10)
    moments = sound.reshape(2, -1, BLOCK).swapaxes(0, 1).astype('f2')[: -(-len(at) // BLOCK)]
    return moments, np.abs(moments).max(axis=(1, 2)), power[: len(moments)]


class Heard:
    def __init__(self, at, machine, text):
        said = lambda what, usual: float((re.search(what + r' ([\d.]+)', text) or (0, usual))[1])
        self.start, self.end, self.name, self.volume = at, None, text.split()[1], said('volume', 1)
        self.is_music, self.goes_on = text.startswith('music'), text.endswith('begins')
        self.clip = self.name, machine, said('pitch', 1)

    def between(self, start, end):
        """The moments of that stretch in which it is heard, those of the clip, and how loud it is in each."""
        size = len(clip(*self.clip)[0])
        last = min(self.end or np.inf, np.inf if self.goes_on else self.start + size)
        at = np.arange(max(start, self.start), min(end, last))
        fades_in = (at - self.start + 0.5) * MOMENT / FADE if self.is_music else 1
        fades_out = (last - at) * MOMENT / FADE if self.end else 1
        return at - start, (at - self.start) % size, self.volume * np.minimum(1, np.minimum(fades_in, fades_out) + 0 * at)


class Stay:
    """What was heard at a place."""

    def __init__(self, sounds, start, end):
        self.start = start * MOMENT
        self.powers = collections.defaultdict(lambda: np.zeros(end - start))
        parts, highest = [], np.zeros(end - start)
        for sound in sounds:
            at, inside, volume = sound.between(start, end)
            if len(at):
                samples, peaks, power = clip(*sound.clip)
                self.powers['the tune' if sound.is_music else sound.name][at] += power[inside] * volume**2
                highest[at] += peaks[inside] * volume
                parts.append((at[0], samples, inside, volume))
        self.power = sum(self.powers.values(), np.zeros(end - start))
        # Only where most comes together all is mixed.
        mixed = lambda moment: sum(
            samples[inside[moment - at]] * volume[moment - at]
            for at, samples, inside, volume in parts
            if 0 <= moment - at < len(inside)
        )
        self.peak = max(np.abs(mixed(moment)).max() for moment in np.argsort(highest)[-20:]) * ROOM if parts else 0

    def loudest(self):
        """Its loudest three seconds: how loud, when, and by what most of all."""
        sums = np.convolve(self.power, np.full(LOUD, 1 / LOUD), 'valid')
        at = sums.argmax()
        most = max(self.powers, key=lambda name: self.powers[name][at : at + LOUD].sum(), default='nothing')
        return 10 * np.log10(sums[at] + 1e-9), self.start + at * MOMENT, most


def read(diary):
    """All that was heard, from when to when the player was where, and the taps that nothing answered."""
    sounds, places, taps, machine = [], [], [], ''
    for line in diary.read_text().splitlines():
        at, text = round(float(line[:10]) / MOMENT), line[10:].strip()
        if text.startswith('in '):
            machine = (re.search(r'slotGame_(\d+)', text) or ('', ''))[1]
            places.append((at, text[3:].replace('slotGame_', '')))
        elif text.startswith('tap on '):
            taps.append((at, text[7:]))
        elif text.startswith(('music ', 'sound ')):
            sounds.append(Heard(at, machine, text))
        else:
            sound = next((each for each in reversed(sounds) if each.name == text.split()[0] and not each.end), None)
            if sound and 'is at volume' in text:
                sound.volume = float(text.split()[-1])
            elif sound and (' ends' in text or 'is cut off' in text):
                sound.end = at
    ends = [start for start, _ in places[1:]] + [at]
    until_heard = lambda tap: next((sound.start - tap for sound in sounds if sound.start >= tap), 0)
    silent = [name for tap, name in taps if SOON < until_heard(tap) < BREAK]
    stays = [(start, min(end, start + LONG), place) for (start, place), end in zip(places, ends)]
    return sounds, [stay for stay in stays if stay[1] - stay[0] >= LOUD], silent


def judge(place, stays):
    power = np.concatenate([stay.power for stay in stays])
    tune = np.concatenate([stay.powers['the tune'] for stay in stays])
    if len(power) < SHORT or not tune.any():
        return
    tune, whole = (10 * np.log10(each[each > 0].mean()) for each in (tune, power))
    loudest, when, most = max(stay.loudest() for stay in stays)
    peak = 20 * np.log10(max(stay.peak for stay in stays) + 1e-9)
    leads = collections.Counter()
    for stay in stays:
        leads.update(np.array(list(stay.powers))[np.argmax(list(stay.powers.values()), axis=0)])
    others = [(name, count / len(power)) for name, count in leads.most_common(4) if name != 'the tune']
    mark = lambda is_too_much: '!' if is_too_much else ' '
    print(
        f'{place[:40]:40} {len(power) * MOMENT:4.0f} s  tune {tune:5.1f}  all {whole:5.1f}  loudest {loudest:5.1f}'
        f'{mark(loudest > TOO_LOUD)} at {when:4.0f} by {most}, peak {peak:5.1f}{mark(peak > 0)}',
        ', '.join(f'{name} {share:.0%}{mark(share > MOST_OF_TIME and len(power) > TELLING)}' for name, share in others),
    )


def main():
    stays, silent = collections.defaultdict(list), collections.Counter()
    for diary in map(pathlib.Path, sys.argv[1:]):
        sounds, places, unanswered = read(diary)
        silent.update(unanswered)
        for start, end, place in places:
            stays[place].append(Stay(sounds, start, end))
    for place, spent in sorted(stays.items()):
        judge(place, spent)
    for name, count in silent.most_common():
        print(f'! {count} silent taps on {name}')


if __name__ == '__main__':
    main()
