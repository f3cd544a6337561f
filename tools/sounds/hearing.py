"""How loud a sound is, in LUFS (ITU-R BS.1770): to the ear, or as far as a phone's speaker brings it."""
import numpy as np

from synth import RATE

PHONE = 400  # Hz: of what lies below, a phone gives next to nothing
FILTERS = (  # of the ear, for 48000 samples a second
    ((1.53512485958697, -2.69169618940638, 1.19839281085285), (1, -1.69065929318241, 0.73248077421585)),
    ((1, -2, 1), (1, -1.99004745483398, 0.99007225036621)),
)


def heard(sound, lowest=0):
    f = np.fft.rfftfreq(sound.shape[-1], 1 / RATE)
    back = np.exp(-2j * np.pi * f / 48000)
    gain = 1 / np.sqrt(1 + (lowest / np.maximum(f, 1)) ** 8)
    for over, under in FILTERS:
        gain = gain * np.abs(np.polyval(over[::-1], back) / np.polyval(under[::-1], back))
    return np.fft.irfft(np.fft.rfft(sound) * gain, sound.shape[-1])


def levels(sound, lowest=0, seconds=0.4):
    """Of one stretch after the other."""
    return levels_of(heard(sound, lowest), seconds)


def levels_of(heard, seconds=0.4):
    size = min(int(seconds * RATE), heard.shape[-1])
    power = np.sum(heard**2, axis=0)
    return 10 * np.log10(power[: len(power) // size * size].reshape(-1, size).mean(axis=1) + 1e-9) - 0.691


def loudness(sound, lowest=0):
    """Of the whole, without its rests."""
    power = 10 ** (levels(sound, lowest) / 10)
    return 10 * np.log10(np.mean(power[power > np.mean(power) / 10]))
