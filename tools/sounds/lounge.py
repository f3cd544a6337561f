"""The lounge's slow bossa, the tune of its rooms, and one for the place that each puzzle shows."""
from synth import SOUNDS, Stage, bass, keys, pitch, sound, tock
from tunes import Tune

BEAT = 0.56
BARS = ((38, (65, 69, 72, 76)), (43, (65, 69, 71, 76)), (36, (64, 67, 71, 74)), (45, (61, 67, 70, 73))) * 2


SOUNDS['Lounge/rooms'] = (Tune('rooms', 'major', 62, 96, 'keys').music, -22)
for place, *manner in (
    ('india', 'desert', 62, 100, 'vibes'),
    ('london', 'major', 60, 104, 'brass'),
    ('hawaii', 'major', 67, 92, 'marimba'),
    ('new_york', 'blues', 58, 116, 'brass'),
    ('paris', 'minor', 64, 88, 'celesta'),
):
    SOUNDS[f'packages/LOUNGE_COLLECTION_ROOMS/tune_of_{place}'] = (Tune(place, *manner).music, -22)


@sound('Lounge/theme', -19)  # played at 0.6
def theme():
    stage = Stage(len(BARS) * 4 * BEAT, loop=True)
    for bar, (root, chord) in enumerate(BARS):
        start = bar * 4 * BEAT
        for at, note, length in ((0, root, 1.4), (1.5, root + 7, 0.4), (2, root + 7, 1.4), (3.5, root, 0.4)):
            stage.add(bass(pitch(note), length * BEAT), start + at * BEAT, 0.35)
        for at in ((0, 1.5, 3), (1, 2.5))[bar % 2]:
            stage.add(tock(1400), start + at * BEAT, 0.1)
            for note in chord:
                stage.add(keys(pitch(note), BEAT), start + at * BEAT, 0.12)
        for step, note in enumerate(chord[::-1] if bar >= 4 else ()):
            stage.add(keys(pitch(note + 12), BEAT), start + (0.5 + step * 0.75) * BEAT, 0.14)
    return stage.room(0.25, 1.4)
