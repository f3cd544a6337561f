"""The music of the hall: a bossa nova in F, 32 bars that run in a circle."""
import numpy as np

import synth
from tunes import LOUDNESS
from synth import CELESTA, Stage, VIBES, air, chance, eased, keys, kick, pitch, strings, struck, time, tock, upright

EIGHTH = 60 / 128 / 2
BAR = 8 * EIGHTH

# Bass note, its fifth (or what serves as one), and the chord as the right hand plays it.
CHORDS = {
    'F': (41, 36, (57, 60, 64, 67)),
    'Dm': (38, 45, (53, 57, 60, 64)),
    'Gm': (43, 38, (53, 58, 62, 65)),
    'C': (36, 43, (52, 58, 62, 69)),
    'Am': (45, 40, (55, 60, 64, 67)),
    'D7': (38, 45, (54, 57, 60, 63)),
    'Bb': (46, 41, (53, 57, 60, 62)),
    'Bbm': (46, 41, (53, 55, 58, 61)),
}
VERSE = 'F Dm Gm C Am D7 Gm C'.split()
BRIDGE = 'Bb Bbm Am D7 Gm C F C'.split()

# Each bar of a tune: eighth in the bar, length in eighths, note.
TUNE = (
    ((1, 1, 72), (2, 1, 76), (3, 3, 79), (6, 1, 76), (7, 1, 74)),
    ((0, 3, 72), (3, 4, 69)),
    ((1, 1, 70), (2, 1, 74), (3, 3, 77), (6, 1, 74), (7, 1, 72)),
    ((0, 3, 69), (3, 4, 74)),
    ((1, 1, 76), (2, 1, 79), (3, 3, 84), (6, 1, 81), (7, 1, 79)),
    ((0, 3, 78), (3, 2, 81), (5, 3, 75)),
    ((0, 3, 74), (3, 2, 70), (5, 1, 74), (6, 2, 77)),
    ((0, 3, 76), (3, 2, 74), (5, 2, 72)),
)
BRIDGE_TUNE = (
    ((0, 6, 81), (6, 1, 77), (7, 1, 81)),
    ((0, 6, 79), (6, 1, 77), (7, 1, 73)),
    ((0, 3, 76), (3, 4, 79)),
    ((1, 1, 78), (2, 1, 81), (3, 5, 84)),
    ((0, 6, 82), (6, 1, 81), (7, 1, 77)),
    ((0, 3, 79), (3, 4, 76)),
    ((1, 1, 72), (2, 1, 76), (3, 4, 79)),
    ((0, 3, 76), (3, 2, 74), (5, 3, 70)),
)


@synth.sound('bg_music', LOUDNESS + 2)  # the lobby plays it at 0.8
def bg_music():
    stage = Stage(32 * BAR, loop=True)
    parts = ((VERSE, TUNE, VIBES), (VERSE, TUNE, None), (BRIDGE, BRIDGE_TUNE, VIBES), (VERSE, TUNE, VIBES))
    for part, (chords, tune, lead) in enumerate(parts):
        for i, name in enumerate(chords):
            bar = part * 8 + i
            accompany(stage, bar, *CHORDS[name], full=part > 1)
            for at, length, note in tune[i]:
                start = bar * BAR + at * EIGHTH + chance.uniform(0, 0.008)
                if lead:
                    stage.add(struck(pitch(note), lead, length * EIGHTH + 1, tremolo=0.35), start, 0.27, 0.15)
                else:  # the second time the piano sings, with a glint above
                    stage.add(keys(pitch(note), length * EIGHTH * 0.95), start, 0.2, -0.15)
                    stage.add(struck(pitch(note + 12), CELESTA, 0.9), start, 0.045, 0.4)
                if part == 3:
                    stage.add(struck(pitch(note + 12), CELESTA, 0.8), start, 0.035, -0.4)
    return stage.room(0.22, 1.5, 4500)


def accompany(stage, bar, root, fifth, chord, full):
    start = bar * BAR
    for at, length, note in ((0, 3, root), (3, 1, root), (4, 3, fifth), (7, 1, fifth)):
        stage.add(upright(pitch(note), length * EIGHTH * 0.92), start + at * EIGHTH, 0.24 if length > 1 else 0.16)
        stage.add(kick(), start + at * EIGHTH, 0.2 if length > 1 else 0.1)
    for at, length in (((0, 2), (3, 2), (6, 2)), ((2, 2), (5, 3)))[bar % 2]:
        for i, note in enumerate(chord):
            stage.add(
                keys(pitch(note), length * EIGHTH * 0.8), start + at * EIGHTH + i * 0.006, 0.085, -0.35 + 0.12 * i
            )
    for note in chord[1:]:
        stage.add(strings(pitch(note), BAR * 0.9, 0.5), start, 0.022 if full else 0.012, (note - 60) / 10)
    for at in range(8):
        t = time(0.07)
        shake = air(0.07, 5000, 11000) * np.minimum(1, t / 0.012) * np.exp(-t / 0.018)
        stage.add(eased(shake), start + at * EIGHTH + chance.uniform(0, 0.004), 0.33 if at % 2 else 0.2, 0.45)
    for at in ((0, 3, 6), (2, 5))[bar % 2]:
        stage.add(tock(1900, 0.01), start + at * EIGHTH, 0.09, -0.5)
