"""Composes tunes from a few words, and gives each machine its own.

    Tune('fair', '1:5-3-5- 6:8---7- 4:6-4-6- 5:5', '4:8-6-8- 1:...', 'major', 67, 124)

Verse and bridge are four bars each, and so is the finale, a machine's last verse. Before the colon stands the step of the
scale on which the bar's chord is built (V is the major one that leads home in minor), after it the melody in equal steps:
'-' holds the note, '.' rests, and what is left out at the end is held as well. 1 is the key's note and 8 the one above it;
'a' to 'e' go on from 9, and 'v', 'w', 'x' lie below 1. The rest is done here: each part is said twice, the second time with
another ending, and 32 bars run in a circle.

The bands are in bands.py, and each machine's words in its description in tools/pictures/machines/.
"""
import functools
import importlib
import pathlib
import re
import sys

import numpy as np

from bands import BANDS, DRUMS, PLAYERS
from hearing import levels
from synth import GLOCKENSPIEL, RATE, SOUNDS, Stage, chance, pitch, struck

TOOLS = pathlib.Path(__file__).resolve().parent.parent
STEPS = 'vwx123456789abcde'
HIGHEST_END = 9  # steps above the key's note: whoever holds a higher one is shrill
LOUDNESS = -21  # of a tune, in LUFS on a phone
SHARED = {0, 4, 7}  # C, E and G, in which the bells, coins and fanfares of the whole game ring
STRENGTH = {'X': 1.3, 'o': 0.5}
SCALES = {  # and the chord that leads home
    'major': ((0, 2, 4, 5, 7, 9, 11), '5'),
    'minor': ((0, 2, 3, 5, 7, 8, 10), 'V'),
    'dorian': ((0, 2, 3, 5, 7, 9, 10), '7'),
    'desert': ((0, 1, 4, 5, 7, 8, 10), '2'),
    'blues': ((0, 2, 4, 5, 7, 9, 10), '4'),
}
# What is played, by which lead, how strong the drums are, whether a second voice joins in, and the bars without drums.
# A waltz has short bars and plays it all, other tunes the first four.
FORM = (('verse', 0, 0.8, False, 0), ('verse', 1, 1, True, 0), ('bridge', 2, 0.9, False, 0), ('verse', 0, 1, True, 4))
FORM += FORM[2:]
# A machine is heard for an hour: it has a melody more, and is soft and loud in turn.
LONG = (('verse', 0, 0.8, False, 0), ('verse', 1, 1, True, 0), ('bridge', 2, 0.9, False, 4), ('finale', 0, 1, True, 0))
LONG += LONG[2:]
SWELL = (0.85, 1, 0.75, 1.15, 0.75, 1.15)
LIVELY = tuple((part, lead, 1.2, True, 0) for part, lead in zip(('verse', 'bridge') * 3, (0, 1, 1, 2, 2, 0)))


def events(pattern, bar=0):
    """The start and the length of each note, in bars, and what it is."""
    bars = pattern.split('|')
    steps = bars[bar % len(bars)]
    for at, what in enumerate(steps):
        if what not in '-.':
            rest = steps[at + 1 :]
            yield at / len(steps), (1 + len(rest) - len(rest.lstrip('-'))) / len(steps), what


@functools.cache
def gain(play, *note):
    """Makes all players equally loud. It leaves no trace in the chance of what is played."""
    state, chance.bit_generator.state = chance.bit_generator.state, np.random.default_rng(5).bit_generator.state
    sound = play(*note)
    chance.bit_generator.state = state
    return 10 ** ((-20 - levels(np.array([sound, sound]), 100, 0.1).max()) / 20)


class Tune:
    def __init__(self, band, verse, bridge, scale='major', key=65, beats=112, leads=None, finale=None):
        self.band, (self.scale, self.way_home) = BANDS[band], SCALES[scale]
        self.key = 60 + key % 12
        self.bar = round(self.band.beats * 60 / beats * RATE, -3) / RATE  # a round number of samples: that is quick
        self.leads = [PLAYERS[name] for name in (leads or self.band.leads).split()]
        self.parts = {'verse': self.rounded(verse, '1'), 'bridge': self.rounded(bridge, self.way_home)}
        self.parts['finale'] = self.rounded(finale or verse, '1')
        self.sound = functools.cache(lambda player, note, length: player(pitch(note), length))

    def rounded(self, words, last):
        """Says four bars twice, the second time with the given chord at the end."""
        steps = self.band.beats * 2
        bars = [(chord, notes.ljust(steps, '-')) for chord, notes in (bar.split(':') for bar in words.split())]
        (chord, notes), root = bars[2], self.chord(last)[0]
        before = STEPS.index(notes.strip('-.')[-1]) - 3
        end = min((root - 7, root, root + 7), key=lambda step: (step > HIGHEST_END, abs(step - before)))
        ending = STEPS[max(end, -3) + 3].ljust(steps - 2, '-') + '..'
        return bars + bars[:2] + [(self.way_home if last == '1' else chord, notes), (last, ending)]

    def chord(self, name):
        """Swing adds a seventh, or the sixth where that would lie a half tone below the root."""
        root = int(name.replace('V', '5')) - 1
        if not self.band.swing:
            return root, root + 2, root + 4, root + 7
        return root, root + 2, root + 4, root + (5 if self.rubs(root + 6, root, name) else 6)

    def rubs(self, step, other, chord):
        return (self.pitch(step, chord) - self.pitch(other, chord)) % 12 in (1, 11)

    def pitch(self, step, chord):
        return self.key + height(self.scale, step) + (chord == 'V' and step % 7 == 6)

    def fitting(self, step, chord):
        """The note of the chord that is nearest."""
        return next(near for near in (step, step - 1, step + 1) if near % 7 in [each % 7 for each in self.chord(chord)])

    def fits(self, higher=0):
        """Whether the bells are in tune with it: under a chord, no more than one of their notes rubs on the average."""
        chords = [chord for part in self.parts.values() for chord, _ in part]
        rubs = [
            any((self.pitch(step, chord) + higher - note) % 12 in (1, 11) for step in self.chord(chord))
            for chord in chords
            for note in SHARED
        ]
        return sum(rubs) <= len(chords)

    def strangers(self, higher=0):
        """How many notes of the bells its scale doesn't know."""
        return len(SHARED - {(self.key + higher + step) % 12 for step in self.scale})

    def checked(self, name):
        if not self.fits():
            sys.exit(f'{name}: in its key the sounds that the whole game shares are out of tune. They want C, E and G.')
        return self

    def music(self, form=FORM, loud=(1,) * 6):
        parts = 6 if self.band.beats == 3 else 4
        form, loud = form[:parts], loud[:parts]
        stage = Stage(8 * len(form) * self.bar, loop=True)
        for number, (part, lead, drums, is_joined, rest) in enumerate(form):
            for bar, (chord, notes) in enumerate(self.parts[part], 8 * number):
                self.accompany(stage, bar, chord, drums * (bar % 8 >= rest))
                self.sing(stage, bar, chord, notes, self.leads[lead], is_joined)
        stage.sound *= self.swell(loud, stage.sound.shape[1])
        return stage.room(0.2, 1.3)

    def swell(self, loud, size):
        """How loud each moment is: the last bar of a part leads over to the next."""
        bars = [8 * part + bar for part in range(len(loud)) for bar in (0, 7)]
        return np.interp(np.arange(size) / RATE / self.bar, bars, np.repeat(loud, 2), period=8 * len(loud))

    def sing(self, stage, bar, chord, notes, lead, is_joined):
        for at, length, what in events(notes):
            step = STEPS.index(what) - 3
            if at == 0 or length > 0.25 or at == 0.5 and any(self.rubs(step, each, chord) for each in self.chord(chord)):
                step = self.fitting(step, chord)
            self.play(stage, lead, self.pitch(step, chord), bar, at, length, 0.9 if at % 0.5 else 1, 0.1)
            if is_joined:
                self.play(stage, lead, self.pitch(self.fitting(step - 2, chord), chord), bar, at, length, 0.45, -0.35)

    def accompany(self, stage, bar, chord, drums):
        band, steps = self.band, self.chord(chord)
        chord_notes = sorted({57 + (self.pitch(step, chord) - 57) % 12 for step in steps})
        chord_notes += [chord_notes[0] + 12]
        for at, length, what in events(band.bass, bar):
            interval = self.pitch(steps[0] + int(what) - 1, chord) - self.pitch(steps[0], chord)
            root = 36 + self.pitch(steps[0], chord) % 12
            self.play(stage, PLAYERS['upright'], root + interval, bar, at, length, 0.8)
        for name, (pattern, loud) in band.chords.items():
            for at, length, what in events(pattern, bar):
                for i, note in enumerate(chord_notes[:-1] if what == 'x' else [chord_notes[int(what) - 1]]):
                    self.play(stage, PLAYERS[name], note, bar, at, length, loud / (2 if what == 'x' else 1), i / 4 - 0.6)
        for i, note in enumerate(chord_notes[:-1]):
            self.play(stage, PLAYERS[band.pad], note, bar, 0, 0.9, band.depth / 2, i / 2 - 0.5)
        for i, (name, (pattern, loud)) in enumerate(band.drums.items() if drums else ()):
            for at, _, what in events(pattern, bar):
                strength = drums * loud * STRENGTH.get(what, 0.85) * chance.uniform(0.9, 1)
                stage.add(DRUMS[name](), self.time(bar, at), strength * gain(DRUMS[name]), (-1) ** i * 0.15 * i)

    def play(self, stage, player, note, bar, at, length, loud, side=0):
        sound = self.sound(player, note, length * self.bar * 0.95)
        loud *= gain(player, pitch(69 if note > 50 else 45), 0.4)
        stage.add(sound, self.time(bar, at) + chance.uniform(0, 0.006), loud, side)

    def time(self, bar, at):
        """Where it swings, every second eighth comes late."""
        eighth = at * self.band.beats * 2
        late = self.band.swing * (1 - abs(eighth % 2 - 1))
        return (bar + (eighth + late) / self.band.beats / 2) * self.bar

    def jingle(self, notes, higher=0):
        """A few quick notes in the tune's key, or that many steps of it higher."""
        whole, lead = len(notes) * (0.05 + self.bar / self.band.beats / 14), self.leads[0]
        stage = Stage(whole + 1.1)
        for at, length, what in events(notes):
            note = self.key + height(self.scale, STEPS.index(what) - 3 + higher)
            rings_on = 0.5 if at + length > 0.99 else 0
            stage.add(lead(pitch(note), length * whole + rings_on), at * whole, gain(lead, pitch(69), 0.4))
            stage.add(struck(pitch(note + 12), GLOCKENSPIEL, 0.7), at * whole, 0.05)
        return stage.room(0.22, 1)

    def win(self, notes):
        """It is merry: where the tune is in minor, it starts from the third step, as the major key beside it does."""
        return self.jingle(notes, 2 if self.scale[2] == 3 else 0)


def height(scale, step):
    return scale[step % 7] + 12 * (step // 7)


def of_machine(machine):
    """Its tune, the same for free spins, but higher and faster, a greeting, and four ways to hear of a win."""
    words = {'key': 65, 'beats': 112} | machine.tune
    tune = Tune(**words).checked(machine.id)
    higher = min(filter(tune.fits, range(1, 12)), key=lambda steps: (tune.strangers(steps), abs(steps - 5)))
    livelier = Tune(**words | {'key': words['key'] + higher, 'beats': words['beats'] * 1.19})
    yield 'tune', lambda: tune.music(LONG, SWELL), LOUDNESS
    yield 'tune_free', lambda: livelier.music(LIVELY), LOUDNESS
    hook = re.sub('[^1-9a-c]', '', ''.join(notes for _, notes in tune.parts['verse']))[:3]
    above = ''.join(STEPS[STEPS.index(note) + 2] for note in hook)
    yield 'greeting', lambda: tune.jingle(hook + '-' + above + 'a'), -18
    for number, notes in enumerate((hook + '8', above + '.8', hook + '.a-8', hook + hook + '-8'), 1):
        yield f'win_{number}', lambda notes=notes: tune.win(notes), -17


sys.path.append(str(TOOLS / 'pictures'))
for file in sorted((TOOLS / 'pictures/machines').glob('m[0-9]*.py')):
    machine = importlib.import_module('machines.' + file.stem).machine
    for name, make, loudness in of_machine(machine):
        SOUNDS[f'packages/machines/{machine.id}/{machine.id}/{name}'] = (make, loudness)
