"""Composes each machine's music and jingle.

A machine's description in tools/pictures/machines/ may name its tune's scale, key (a MIDI note), beats a minute and lead.
"""
import importlib
import pathlib
import random
import sys

from synth import (
    CELESTA,
    GLOCKENSPIEL,
    MARIMBA,
    SOUNDS,
    VIBES,
    Stage,
    bass,
    brass,
    keys,
    kick,
    pitch,
    strings,
    struck,
    tock,
)

TOOLS = pathlib.Path(__file__).resolve().parent.parent
SCALES = {
    'major': (0, 2, 4, 5, 7, 9, 11),
    'minor': (0, 2, 3, 5, 7, 8, 10),
    'desert': (0, 1, 4, 5, 7, 8, 10),
    'blues': (0, 2, 4, 5, 7, 9, 10),
    'five tones': (0, 3, 3, 5, 7, 10, 10),
    'east': (0, 2, 4, 7, 7, 9, 9),
}
LEADS = {
    'marimba': lambda frequency, length: struck(frequency, MARIMBA),
    'celesta': lambda frequency, length: struck(frequency, CELESTA, length + 0.8),
    'vibes': lambda frequency, length: struck(frequency, VIBES, length + 0.8, 0.3),
    'bells': lambda frequency, length: struck(frequency, GLOCKENSPIEL, length + 0.6),
    'keys': keys,
    'brass': lambda frequency, length: brass(frequency, length, 0.6),
}
RHYTHMS = ((0, 2, 3, 4, 6), (0, 3, 4, 6), (0, 1, 2, 4), (0, 2, 4, 5, 6), (0, 3, 6))  # the eighths on which notes begin
PROGRESSIONS = ((0, 5, 3, 4), (0, 3, 0, 4), (0, 6, 5, 6), (0, 2, 3, 4))


class Tune:
    def __init__(self, seed, scale='major', key=65, beats=112, lead='vibes'):
        self.chance, self.scale, self.key = random.Random(seed), SCALES[scale], key
        self.eighth, self.lead = 30 / beats, LEADS[lead]
        self.greeting = random.Random(f'{seed} greets').sample((0, 2, 4, 4, 7, 7, 9), 7)

    def note(self, step, octave=0):
        return pitch(self.key + self.scale[step % 7] + 12 * (step // 7 + octave))

    def motif(self):
        """Notes of the chord on the beat, their neighbours in between."""
        notes, step = [], 0
        for at in self.chance.choice(RHYTHMS):
            step = (
                step + self.chance.choice((-1, 1))
                if at % 2
                else self.chance.choice([s for s in (0, 2, 4, 7) if 0 < abs(s - step) < 5])
            )
            notes.append((at, step))
        return notes

    def music(self, driven=False):
        """Eight bars that run in a circle: a call and its answer, twice, with another ending."""
        stage, call, answer = Stage(64 * self.eighth, loop=True), self.motif(), self.motif()
        bars = (call, answer, call, [(0, 4), (4, 2)], call, answer, self.motif(), [(0, 2), (2, 0)])
        for bar, (root, notes) in enumerate(zip(self.chance.choice(PROGRESSIONS) * 2, bars)):
            start = bar * 8 * self.eighth
            self.accompany(stage, start, root)
            if driven:
                self.drive(stage, start, root)
            for (at, step), end in zip(notes, [at for at, _ in notes[1:]] + [8]):
                sound = self.lead(self.note(root + step, -(root > 4)), (end - at) * self.eighth * 0.9)
                stage.add(sound, start + at * self.eighth, 0.3, 0.15)
        return stage.room(0.22, 1.3)

    def accompany(self, stage, start, root):
        for at, step in ((0, 0), (3, 0), (4, 4), (6, 0)):
            stage.add(bass(self.note(root + step, -2), self.eighth * 1.4), start + at * self.eighth, 0.26)
        for at in range(8):
            stage.add(tock(1700, 0.01) if at % 4 else kick(), start + at * self.eighth, 0.05 if at % 2 else 0.16, -0.3)
        for step in (0, 2, 4):
            stage.add(strings(self.note(root + step, -1), 7 * self.eighth), start, 0.045, (step - 2) / 4)

    def drive(self, stage, start, root):
        """Wood and glints that hurry on."""
        for at in range(16):
            stage.add(tock(1250 if at % 4 else 900, 0.012), start + at * self.eighth / 2, 0.06 if at % 2 else 0.12, 0.4)
        for at, step in enumerate((0, 2, 4, 7, 4, 2, 7, 4)):
            stage.add(struck(self.note(root + step, 1), GLOCKENSPIEL, 0.4), start + at * self.eighth, 0.05, -0.4)
        for at in (2, 6):
            stage.add(kick(), start + at * self.eighth, 0.2)

    def jingle(self):
        stage = Stage(1.8)
        for i, step in enumerate((*self.greeting, 14)):
            stage.add(self.lead(self.note(step), 0.5 if i == 7 else 0.14), i * 0.09, 0.5, i / 8 - 0.5)
            stage.add(struck(self.note(step, 1), GLOCKENSPIEL, 0.7), i * 0.09, 0.14)
        return stage.room(0.22, 1)


def free_spins(machine):
    """Another tune by the same players: higher or lower, and faster."""
    manner = {'key': 65, 'beats': 112} | machine.tune
    manner |= {'key': manner['key'] + (5 if manner['key'] < 65 else -7), 'beats': manner['beats'] * 1.19}
    return Tune(f'{machine.id} free spins', **manner).music(driven=True)


sys.path.append(str(TOOLS / 'pictures'))
for file in sorted((TOOLS / 'pictures/machines').glob('m[0-9]*.py')):
    machine = importlib.import_module('machines.' + file.stem).machine
    tune, folder = Tune(machine.id, **machine.tune), f'packages/machines/{machine.id}/{machine.id}'
    SOUNDS[f'{folder}/tune'] = (tune.music, -22)
    SOUNDS[f'{folder}/tune_free'] = (lambda machine=machine: free_spins(machine), -22)
    SOUNDS[f'{folder}/jingle'] = (tune.jingle, -17)
