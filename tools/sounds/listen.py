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

from hearing import PHONE, heard, levels_of
from synth import RATE

CONTENT = pathlib.Path(__file__).resolve().parent.parent.parent / 'content'
MOST_ABOVE_TUNE, MOST_OF_TIME = 6, 0.2
BLOCK, FADE = RATE // 10, RATE  # in samples
ROOM = 0.8  # the game plays everything that much softer
SOON = 0.35  # seconds: an answer to a tap
SHORT, LONG = 10, 1200  # seconds: a stay that tells little, and one that was mostly slept through


@functools.cache
def files():
    found = collections.defaultdict(list)
    for file in CONTENT.rglob('*.ogg'):
        found[file.stem].append(file)
    return found


@functools.lru_cache(200)
def clip(name, machine, pitch):
    """As it is, and as a phone plays it. A file of the machine's own goes before others of its name."""
    file = max(files()[name], key=lambda file: machine in file.parts, default=None)
    if not file:
        return np.zeros((4, 1), 'f')
    sound, rate = soundfile.read(file, always_2d=True)
    at = np.arange(0, len(sound), pitch * rate / RATE)
    sound = np.array([np.interp(at, np.arange(len(sound)), sound[:, side % sound.shape[1]]) for side in (0, 1)])
    return np.concatenate([sound, heard(sound, PHONE)]).astype('f')


class Heard:
    def __init__(self, at, machine, text):
        said = lambda what, usual: float((re.search(what + r' ([\d.]+)', text) or (0, usual))[1])
        self.start, self.end, self.name, self.volume = int(at * RATE), None, text.split()[1], said('volume', 1)
        self.is_music, self.goes_on = text.startswith('music'), text.endswith('begins')
        self.clip = self.name, machine, said('pitch', 1)

    def between(self, start, end):
        """Where it begins in that stretch, and its samples."""
        sound = clip(*self.clip)
        last = self.end or (end if self.goes_on else self.start + sound.shape[1])
        at = np.arange(max(start, self.start), min(end, last)) - self.start
        part = sound[:, at % sound.shape[1]] * self.volume
        if self.is_music:
            part *= np.clip(np.minimum(at, last - self.start - at) / FADE, 0, 1)
        return max(0, self.start - start), part


class Stay:
    """What was heard at a place."""

    def __init__(self, sounds, start, end):
        mix, self.powers = np.zeros((4, end - start), 'f'), {}
        for sound in sounds:
            at, part = sound.between(start, end)
            if part.shape[1] < BLOCK:
                continue
            mix[:, at : at + part.shape[1]] += part
            power = self.powers.setdefault('the tune' if sound.is_music else sound.name, np.zeros((end - start) // BLOCK + 2))
            blocks = 10 ** (levels_of(part[2:], 0.1) / 10)
            power[at // BLOCK : at // BLOCK + len(blocks)] += blocks
        self.seconds, self.peak = (end - start) / RATE, np.abs(mix[:2]).max() * ROOM
        self.levels = levels_of(mix[2:])
        self.moments = [(level, start / RATE + 3 * i) for i, level in enumerate(levels_of(mix[2:], 3))]


def read(diary):
    """All that was heard, from when to when the player was where, and the taps that nothing answered."""
    sounds, places, taps, machine = [], [], [], ''
    for line in diary.read_text().splitlines():
        at, text = float(line[:10]), line[10:].strip()
        if text.startswith('in '):
            machine = (re.search(r'slotGame_(\d+)', text) or ('', ''))[1]
            places.append((int(at * RATE), text[3:].replace('slotGame_', '')))
        elif text.startswith('tap on '):
            taps.append((at, text[7:]))
        elif text.startswith(('music ', 'sound ')):
            sounds.append(Heard(at, machine, text))
        else:
            sound = next((each for each in reversed(sounds) if each.name == text.split()[0] and not each.end), None)
            if sound and 'is at volume' in text:
                sound.volume = float(text.split()[-1])
            elif sound and (' ends' in text or 'is cut off' in text):
                sound.end = int(at * RATE)
    ends = [start for start, _ in places[1:]] + [int(at * RATE)]
    is_answered = lambda tap: any(-0.05 < sound.start / RATE - tap < SOON for sound in sounds)
    silent = [name for tap, name in taps if tap < at - SOON and not is_answered(tap)]  # the last one may answer later
    stays = [(start, min(end, start + LONG * RATE), place) for (start, place), end in zip(places, ends)]
    return sounds, [stay for stay in stays if stay[1] - stay[0] > 3 * RATE], silent


def judge(place, stays):
    seconds = sum(stay.seconds for stay in stays)
    tune = np.concatenate([stay.powers.get('the tune', np.zeros(1)) for stay in stays])
    if seconds < SHORT or not tune.any():
        return
    tune = 10 * np.log10(np.mean(tune[tune > 0]))
    whole = 10 * np.log10(np.mean(np.concatenate([10 ** (stay.levels / 10) for stay in stays])))
    loudest, when = max(moment for stay in stays for moment in stay.moments)
    peak = 20 * np.log10(max(stay.peak for stay in stays) + 1e-9)
    leads = collections.Counter()
    for stay in stays:
        leads.update(np.array(list(stay.powers))[np.argmax(list(stay.powers.values()), axis=0)] if stay.powers else ())
    others = [(name, count * BLOCK / RATE / seconds) for name, count in leads.most_common(4) if name != 'the tune']
    mark = lambda is_too_much: '!' if is_too_much else ' '
    print(
        f'{place[:40]:40} {seconds:4.0f} s  tune {tune:5.1f}  all {whole:5.1f}  loudest {loudest:5.1f}'
        f'{mark(loudest > tune + MOST_ABOVE_TUNE)} at {when:4.0f}  peak {peak:5.1f}{mark(peak > 0)}',
        ', '.join(f'{name} {share:.0%}{mark(share > MOST_OF_TIME)}' for name, share in others),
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
