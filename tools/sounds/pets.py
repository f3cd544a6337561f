"""What the pets say."""
import numpy as np

from synth import RATE, Stage, air, eased, pitch, sound, time, tock


def chirp(start, end, length):
    """A small voice that glides from one note to another."""
    t = time(length)
    phase = 2 * np.pi * np.cumsum(pitch(start + (end - start) * t / length + 0.3 * np.sin(50 * t))) / RATE
    return eased((np.sin(phase) + 0.3 * np.sin(2 * phase)) * np.sin(np.pi * t / length))


def voice(name, loudness, *chirps):
    @sound('Pets/' + name, loudness)
    def make():
        stage, at = Stage(sum(each[2] for each in chirps) + 0.5), 0
        for start, end, length in chirps:
            stage.add(chirp(start, end, length), at, 0.6)
            at += length + 0.03
        return stage.room(0.12, 0.4)


voice('sleepy', -30, (69, 73, 0.5), (71, 59, 0.8))
voice('wake_up', -26, (57, 74, 0.5), (76, 79, 0.15))
voice('playful', -28, (74, 79, 0.12), (77, 84, 0.16))
voice('energized', -22, (67, 74, 0.12), (71, 79, 0.12), (74, 91, 0.4))
voice('giggling', -23, *[(88 - i, 83 - i, 0.09) for i in range(6)])


@sound('Pets/eating', -23)
def eating():
    stage = Stage(1.6)
    for bite in range(4):
        stage.add(air(0.09, 700, 4200) * np.exp(-35 * time(0.09)), 0.35 + bite * 0.2, 0.7)
    stage.add(chirp(69, 76, 0.25), 1.2, 0.4)
    return stage.room(0.1, 0.3)


@sound('Pets/crack', -20)
def crack():
    stage = Stage(0.4)
    for at, frequency in ((0, 1500), (0.04, 2300), (0.09, 1900)):
        stage.add(tock(frequency, 0.012), at, 0.7)
    return stage.room(0.1, 0.3)
