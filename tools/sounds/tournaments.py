"""What the tournament's TV plays."""

from synth import COIN, Stage, brass, pitch, sound, struck, tock


def chime(notes, step):
    stage = Stage(len(notes) * step + 0.7)
    for i, note in enumerate(notes):
        stage.add(struck(pitch(note), COIN, 0.6), i * step, 0.7, i / len(notes) - 0.5)
    return stage.room()


def ticking(beats, step):
    stage = Stage(beats * step + 0.9)
    for i in range(beats):
        stage.add(tock(900 if i % 2 else 1200), i * step)
    stage.add(struck(pitch(81), COIN, 0.8), beats * step, 0.6)
    return stage.room()


sound('countdown_sound_1', -24)(lambda: ticking(4, 0.3))
sound('countdown_end_sound', -23)(lambda: ticking(8, 0.15))
sound('gift_store_sound', -22)(lambda: chime((79, 84, 88, 91, 96), 0.07))
sound('magic_click', -25)(lambda: chime((88, 95), 0.06))


@sound('like', -21)
def first_place():
    stage = Stage(1.3)
    for at, note, length in ((0, 67, 0.12), (0.13, 72, 0.12), (0.26, 76, 0.6), (0.26, 79, 0.6)):
        stage.add(brass(pitch(note), length), at, 0.6)
    return stage.room()
