"""The maze's tiptoeing tune, and its doors."""
from synth import CELESTA, MARIMBA, Stage, bass, kick, pitch, sound, struck, sweep, tock

BEAT = 0.55
BARS = ((38, (62, 65, 69, 74)), (34, (62, 65, 70, 74)), (43, (62, 67, 70, 76)), (45, (61, 64, 69, 73))) * 2


@sound('packages/MAZE/maze_theme', -22)
def theme():
    stage = Stage(len(BARS) * 4 * BEAT, loop=True)
    for bar, (root, chord) in enumerate(BARS):
        start = bar * 4 * BEAT
        for beat in (0, 2):
            stage.add(bass(pitch(root + 7 * (beat // 2)), BEAT * 0.6), start + beat * BEAT, 0.35)
        for step, note in enumerate((0, 2, 1, 2, 3, 2, 1, 2)):
            stage.add(struck(pitch(chord[note]), MARIMBA), start + step * BEAT / 2, 0.25, note / 3 - 0.5)
        for at, note in ((0, 3), (1.5, 2), (2, 1)) if bar >= 4 else ():
            stage.add(struck(pitch(chord[note] + 12), CELESTA), start + at * BEAT, 0.25)
    return stage.room(0.25, 1.4)


@sound('packages/MAZE/maze_unlock', -22)
def unlock():
    stage = Stage(1)
    for at, frequency in ((0, 1500), (0.07, 1100), (0.18, 600)):
        stage.add(tock(frequency), at, 0.6)
    stage.add(sweep(0.5, 300, 900), 0.2, 0.25)
    return stage.room(0.15, 0.5)


@sound('packages/MAZE/maze_blocked', -22)
def blocked():
    stage = Stage(1.5)
    for at, note in ((0.45, 50), (0.7, 45)):
        stage.add(kick(), at, 0.5)
        stage.add(struck(pitch(note), MARIMBA), at, 0.6)
    return stage.room(0.15, 0.5)
