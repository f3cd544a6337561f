"""The sounds that the whole game shares."""
import numpy as np

from synth import (
    CELESTA,
    COIN,
    GLOCKENSPIEL,
    MARIMBA,
    RATE,
    Stage,
    VIBES,
    air,
    bass,
    brass,
    chance,
    eased,
    kick,
    pitch,
    strings,
    struck,
    sound,
    sweep,
    time,
    tock,
)


def coin_hit(height=1.0):
    return struck(2700 * height * chance.uniform(0.94, 1.07), COIN, 0.5)


# --- Touch -----------------------------------------------------------------------------------------------------------


@sound('press', -20)
def press():
    t = time(0.16)
    glide = 2 * np.pi * np.cumsum(380 + 420 * np.exp(-t / 0.014)) / RATE
    stage = Stage(0.3).add(eased(np.sin(glide) * np.exp(-t / 0.035), 0.001, 0.05))
    return stage.add(struck(pitch(88), MARIMBA, 0.2), 0.004, 0.16).room(0.08, 0.3)


@sound('typing', -27)
def typing():
    stage = Stage(0.72, loop=True)
    for i in range(12):
        stage.add(
            tock(chance.uniform(1500, 2100), 0.008),
            i * 0.06 + chance.uniform(0, 0.008),
            chance.uniform(0.5, 1),
            chance.uniform(-0.3, 0.3),
        )
    return stage.room(0.05, 0.2)


@sound('error', -20)
def error():
    stage = Stage(0.8)
    for at, note in ((0, 57), (0.14, 51)):
        stage.add(struck(pitch(note), MARIMBA, 0.5), at).add(struck(pitch(note + 12), MARIMBA, 0.5), at, 0.35)
    return stage.overtones(2).room(0.12, 0.5)


@sound('popup_open', -20)
def popup_open():
    stage = Stage(1.1).add(sweep(0.34, 500, 3200), 0, 0.3)
    for i, note in enumerate((72, 79, 84)):
        stage.add(struck(pitch(note), CELESTA, 0.7), 0.1 + i * 0.055, 0.5 - 0.06 * i, -0.3 + 0.3 * i)
    return stage.room(0.2, 0.8)


@sound('popup_close', -22)
def popup_close():
    stage = Stage(0.6).add(sweep(0.3, 2600, 400), 0, 0.35)
    for i, note in enumerate((79, 72)):
        stage.add(struck(pitch(note), MARIMBA, 0.4), 0.04 + i * 0.06, 0.5)
    return stage.room(0.14, 0.5)


@sound('whoosh', -22)
def whoosh():
    return Stage(0.7).add(sweep(0.6, 350, 3800)).room(0.12, 0.5)


def bubble(start, end, length=0.14):
    """A drop that falls upwards."""
    t = time(length)
    glide = 2 * np.pi * np.cumsum(start * (end / start) ** (t / length)) / RATE
    return eased(np.sin(glide) * np.sin(np.pi * t / length) ** 0.7, 0.002, 0.03)


@sound('Slots/Sounds/Bubbles/poke', -20)
def poke():
    return Stage(0.5).add(bubble(260, 720)).add(bubble(420, 980, 0.09), 0.11, 0.5).room(0.12, 0.4)


@sound('Slots/Sounds/Bubbles/like', -20)
def like():
    stage = Stage(0.9).add(bubble(380, 900, 0.1), 0, 0.4)
    for at, note in ((0.06, 79), (0.16, 86)):
        stage.add(struck(pitch(note), CELESTA, 0.7), at, 0.6)
    return stage.room(0.2, 0.8)


@sound('Slots/Sounds/Bubbles/message_sound', -20)
def message_sound():
    stage = Stage(1)
    for at, note in ((0, 84), (0.13, 79)):
        stage.add(struck(pitch(note), VIBES, 0.8), at, 0.6).add(struck(pitch(note + 12), MARIMBA, 0.3), at, 0.2)
    return stage.room(0.2, 0.8)


# --- Coins and prizes ------------------------------------------------------------------------------------------------


@sound('bling', -19)
def bling():
    """In the keys that tunes may have, G and D rub least, also at the pitches 0.75, 1.33, 1.5 and 2."""
    stage = Stage(1.3)
    for i, note in enumerate((91, 98, 103)):
        stage.add(struck(pitch(note), GLOCKENSPIEL, 1.1), i * 0.06, 0.8 - 0.15 * i, -0.3 + 0.3 * i)
    return stage.room(0.25, 1)


@sound('coin', -20)
def coin():
    return (
        Stage(0.7)
        .add(coin_hit(), 0)
        .add(coin_hit(1.26), 0.07, 0.8)
        .add(struck(pitch(95), CELESTA, 0.5), 0.07, 0.3)
        .room(0.1, 0.5)
    )


@sound('clink', -21)
def clink():
    """One more coin stays on the reels."""
    return Stage(0.4).add(coin_hit(0.8)).add(struck(pitch(88), CELESTA, 0.3), 0.01, 0.4).room(0.1, 0.4)


def coins_flow(stage):
    """Two seconds of them."""
    for i in range(46):
        stage.add(
            coin_hit(chance.choice((0.8, 0.9, 1, 1.12, 1.26))),
            (i + chance.uniform(-0.3, 0.3)) * 2 / 46 % 2,
            chance.uniform(0.3, 1),
            chance.uniform(-0.8, 0.8),
        )
    return stage.room(0.15, 0.6)


sound('coins_flow', -22)(lambda: coins_flow(Stage(2.6)))
sound('Slots/Sounds/big_win', -22)(lambda: coins_flow(Stage(2, loop=True)))


@sound('coins_use', -20)
def coins_use():
    stage = Stage(1.8)
    for i in range(22):
        share = i / 22
        stage.add(
            coin_hit(0.8 + 0.5 * share),
            share * 1.05 + chance.uniform(0, 0.02),
            (1 - 0.6 * share) * chance.uniform(0.6, 1),
            chance.uniform(-0.6, 0.6),
        )
    return stage.add(struck(pitch(91), CELESTA, 0.8), 1, 0.5).room(0.18, 0.8)


def run(stage, notes, step, at=0, volume=0.8, partials=CELESTA):
    for i, note in enumerate(notes):
        stage.add(struck(pitch(note), partials, 1.2), at + i * step, volume, -0.5 + i / max(1, len(notes) - 1))


def sparkles(stage, start, length, count, volume=0.15):
    """Glitter from a scale without wrong notes."""
    for _ in range(count):
        note = chance.choice((84, 86, 88, 91, 93, 96, 98, 100, 103))
        stage.add(
            struck(pitch(note), GLOCKENSPIEL, 0.7),
            start + chance.uniform(0, length),
            volume * chance.uniform(0.4, 1),
            chance.uniform(-0.9, 0.9),
        )


def horns(stage, notes, at, length, volume=0.3):
    for i, note in enumerate(notes):
        stage.add(brass(pitch(note), length, 0.8), at, volume, -0.4 + 0.8 * i / max(1, len(notes) - 1))


@sound('win_small', -19)
def win_small():
    stage = Stage(1.7)
    run(stage, (72, 76, 79, 84, 88), 0.085, partials=VIBES)
    run(stage, (84, 88, 91, 96, 100), 0.085, 0, 0.25, GLOCKENSPIEL)
    return stage.add(coin_hit(), 0.4, 0.18).room(0.22, 1)


@sound('levelUp', -16)
def levelUp():
    stage = Stage(2.9)
    for at, chord, length in (
        (0, (60, 64, 67), 0.16),
        (0.18, (60, 64, 67), 0.16),
        (0.36, (65, 69, 72), 0.3),
        (0.7, (67, 72, 76, 79), 1.3),
    ):
        horns(stage, chord, at, length)
        stage.add(kick(), at, 0.5)
        stage.add(bass(pitch(chord[0] - 24), length), at, 0.4)
    run(stage, (84, 88, 91, 96, 100, 103), 0.06, 0.72, 0.35, GLOCKENSPIEL)
    sparkles(stage, 1.1, 1, 14)
    return stage.room(0.25, 1.4)


@sound('win_big', -16)
@sound('Slots/Sounds/big_win_1', -16)
def win_big(lift=0):
    """The fanfare of a big win. Each lift puts the lowest horn of every chord on top: brighter, in the same key."""
    stage = Stage(5.6)
    beat = 0.2
    tune = (
        (0, (60, 64, 67, 72), 1.6),
        (2, (60, 64, 67, 72), 0.8),
        (3, (62, 65, 69, 74), 0.8),
        (4, (64, 67, 72, 76), 2.6),
        (7, (65, 69, 72, 77), 0.9),
        (8, (65, 69, 72, 77), 1.6),
        (10, (67, 71, 74, 79), 1.7),
        (12, (67, 72, 76, 79, 84), 9),
    )
    for at, chord, length in tune:
        lifted = sorted(note + 12 if i < lift else note for i, note in enumerate(chord))
        horns(stage, lifted, at * beat, length * beat * 0.95, 0.24)
        stage.add(kick(), at * beat, 0.7)
        stage.add(bass(pitch(chord[0] - 24), length * beat), at * beat, 0.5)
        for note in lifted[-2:] if lift else ():
            stage.add(struck(pitch(note + 12), GLOCKENSPIEL, 0.9), at * beat, 0.16 * lift)
    for i in range(24):
        stage.add(air(0.09, 1800, 8000) * np.exp(-time(0.09) / 0.025), i * beat / 2, 0.05 + 0.004 * i, 0.2)
    t = time(2.6)
    stage.add(eased(air(2.6, 3500, 12000) * np.exp(-t / 0.8), 0.003, 0.3), 12 * beat, 0.16)
    run(stage, (72, 76, 79, 84, 88, 91, 96, 100), 0.07, 12 * beat, 0.3, GLOCKENSPIEL)
    sparkles(stage, 2.6, 2.2, 30)
    for i in range(30):
        stage.add(coin_hit(), 2.4 + i * 0.075, 0.1 * (1 - i / 34), chance.uniform(-0.8, 0.8))
    return stage.room(0.25, 1.7)


@sound('win_mega', -16)
@sound('Slots/Sounds/big_win_2', -16)
def win_mega():
    return win_big(1)


@sound('win_top', -16)
@sound('Slots/Sounds/legendary', -16)
def win_top():
    return win_big(2).add(clapping(5.6, 40, lambda share: min(1, share * 4) * min(1, (1 - share) * 3)).sound[0], 0, 0.3)


@sound('Slots/Sounds/big_win_bg', -17)
def big_win_bg():
    """What runs under a big win while its coins are counted. In the key and time of the fanfares."""
    eighth, bars = 0.2, ((60, 64, 67), (57, 60, 64), (65, 69, 72), (67, 71, 74))
    stage = Stage(2 * len(bars) * 8 * eighth, loop=True)
    for bar, chord in enumerate(bars * 2):
        start = bar * 8 * eighth
        for at, note, length in ((0, 0, 3), (3, 7, 3), (6, 12, 2)):
            stage.add(bass(pitch(chord[0] % 12 + 36 + note), length * eighth * 0.85), start + at * eighth, 0.42)
            stage.add(kick(), start + at * eighth, 0.5)
        for at in range(16):
            note = (chord * 2)[at % 5 % len(chord)] + (24 if at % 4 == 3 else 12)
            stage.add(struck(pitch(note), MARIMBA, 0.3), start + at * eighth / 2, 0.2, (-1) ** at * 0.4)
            shake = eased(air(0.06, 5000, 12000) * np.exp(-time(0.06) / 0.016))
            stage.add(shake, start + at * eighth / 2, 0.05 if at % 2 else 0.1, 0.3)
        for at in (2, 6):
            stage.add(tock(1500, 0.012), start + at * eighth, 0.3, -0.3)
        for at in (0, 3) if bar % 2 else (0,):
            horns(stage, chord, start + at * eighth, 1.6 * eighth, 0.1)
        if bar > 3:
            for note in chord:
                stage.add(strings(pitch(note + 12), 7 * eighth, 0.2), start, 0.03, (note - 65) / 12)
    return stage.room(0.18, 0.9)


@sound('boop', -17)
@sound('Slots/Sounds/boop', -17)
def boop():
    """The last coin is counted."""
    stage = Stage(1.4).add(bubble(300, 600, 0.1), 0, 0.6)
    for i, note in enumerate((72, 79, 84, 91)):
        stage.add(struck(pitch(note), VIBES, 1.1), 0.08, 0.4, -0.4 + 0.25 * i)
    return stage.add(kick(), 0.08, 0.5).add(coin_hit(), 0.1, 0.2).room(0.22, 1)


@sound('challengeComplete', -17)
def challengeComplete():
    stage = Stage(2.1)
    horns(stage, (67, 71, 74), 0, 0.14, 0.25)
    horns(stage, (67, 72, 76), 0.17, 0.9, 0.25)
    run(stage, (79, 84, 88, 91), 0.07, 0.17, 0.5)
    sparkles(stage, 0.5, 0.7, 8)
    return stage.room(0.24, 1.2)


@sound('dailyBonus', -18)
def dailyBonus():
    stage = Stage(2.6)
    for i, chord in enumerate(((65, 69, 72, 76), (67, 70, 74, 77), (69, 72, 76, 79))):
        for note in chord:
            stage.add(struck(pitch(note), VIBES, 1.6), i * 0.26, 0.35, (note - 72) / 12)
    run(stage, (84, 88, 91, 96), 0.08, 0.78, 0.4)
    return stage.room(0.25, 1.3)


@sound('RevealChest', -19)
def RevealChest():
    stage = Stage(3)
    for i, note in enumerate((48, 55, 60, 64, 67)):
        stage.add(strings(pitch(note), 1.4, 0.9), 0, 0.12, -0.4 + 0.2 * i)
    stage.add(sweep(1, 300, 4000), 0.1, 0.14)
    run(stage, (72, 76, 79, 83, 86, 91, 95), 0.055, 1, 0.5)
    sparkles(stage, 1.2, 1.1, 18, 0.2)
    return stage.room(0.28, 1.6)


@sound('fortuneWheel', -21)
def fortuneWheel():
    """The pin of a wheel that slows down."""
    stage, at, gap = Stage(5), 0, 0.035
    while at < 4.5:
        stage.add(tock(1150, 0.012), at, 0.7).add(tock(420, 0.02), at, 0.5)
        at += gap
        gap *= 1.062
    return stage.room(0.12, 0.5)


# --- Reels -----------------------------------------------------------------------------------------------------------


@sound('reel_spin', -31)
def reel_spin():
    """Air and wood. It runs all evening, in every machine, so it has no notes."""
    length = 1.2
    stage = Stage(length, loop=True)
    t = time(length)
    stage.add(air(length, 180, 900) * (1 + 0.3 * np.cos(2 * np.pi * t * 10 / length)), 0, 0.28)
    for i in range(20):
        stage.add(tock(620 if i % 2 else 760, 0.012), i * length / 20, 0.45, -0.3 if i % 2 else 0.3)
    return stage.room(0.08, 0.4)


@sound('reel_stop', -23)
def reel_stop():
    """Wood upon wood, without a note, as it is heard more often than anything else."""
    stage = Stage(0.5).add(kick(), 0, 1).add(tock(310, 0.03), 0, 0.6).add(tock(900, 0.012), 0.004, 0.35)
    return stage.add(tock(1350, 0.008), 0.01, 0.2).room(0.1, 0.4)


def special_sound(step):
    """A special symbol has landed: each one more raises the hope. One alone is a soft note."""
    stage = Stage(1.1 + 0.25 * step).add(kick(), 0, 0.6)
    notes = (67, 72, 76, 79, 84, 88, 91)[step : 3 * step - 1]
    run(stage, notes, 0.07, 0, 0.6, VIBES)
    run(stage, [note + 12 for note in notes], 0.07, 0, 0.2, GLOCKENSPIEL)
    if step == 3:
        horns(stage, (72, 76, 79), 0.35, 0.7, 0.2)
    sparkles(stage, 0.3, 0.3 * step, 6 * (step - 1))
    return stage.room(0.22, 1)


@sound('special_sound_1', -25)
def special_sound_1():
    return special_sound(1)


@sound('special_sound_2', -21)
def special_sound_2():
    return special_sound(2)


@sound('special_sound_3', -19)
def special_sound_3():
    return special_sound(3)


@sound('Slots/Sounds/long_drum_roll', -19)
def long_drum_roll():
    """The last reel turns, and everybody holds their breath."""
    length = 5
    stage, at, i = Stage(length), 0, 0
    while at < length - 0.15:
        share = at / length
        skin = air(0.09, 160, 2600) * np.exp(-time(0.09) / 0.02) + 0.6 * tock(190, 0.03)[: int(0.09 * RATE)]
        loud = (0.3 + 0.7 * share) * (1 if i % 2 else 0.8) * chance.uniform(0.85, 1)
        stage.add(eased(skin, 0.001, 0.03), at, loud, -0.25 if i % 2 else 0.25)
        at, i = at + 0.052 - 0.014 * share + chance.uniform(-0.003, 0.003), i + 1
    for note in (48, 55, 60):
        stage.add(strings(pitch(note), length - 0.6, 3.5), 0, 0.08, (note - 54) / 12)
    return stage.room(0.15, 0.7)


# --- People ----------------------------------------------------------------------------------------------------------


def clapping(length, people, swell, loop=False):
    """Each claps in a time and with hands of their own; a few cheer."""
    stage = Stage(length, loop)
    for _ in range(people):
        tone, side, loud = chance.uniform(700, 2300), chance.uniform(-1, 1), chance.uniform(0.3, 1)
        hand = air(0.05, tone * 0.7, tone * 1.5) * np.exp(-time(0.05) / chance.uniform(0.006, 0.013))
        at, gap = chance.uniform(0, 0.5), chance.uniform(0.19, 0.31)
        while at < length - 0.1:
            stage.add(hand, at, loud * swell(at / length), side)
            at += gap * chance.uniform(0.88, 1.12)
    for _ in range(26):
        start, voice = chance.uniform(0, length if loop else length * 0.45), chance.uniform(170, 420)
        span = min(chance.uniform(0.8, 1.9), length if loop else length - start - 0.05)
        s = time(span)
        bend = voice * (1 + 0.25 * np.sin(np.pi * s / span) + 0.012 * np.sin(2 * np.pi * 5.5 * s))
        phase = 2 * np.pi * np.cumsum(bend) / RATE
        vowel = sum(
            np.sin(k * phase)
            * (np.exp(-(((k * voice - 750) / 320) ** 2)) + 0.5 * np.exp(-(((k * voice - 1250) / 350) ** 2)) + 0.03)
            for k in range(1, 12)
        )
        stage.add(vowel * np.sin(np.pi * s / span) ** 1.2, start, 0.1, chance.uniform(-0.9, 0.9))
    return stage.room(0.22, 1.4, 4500)


@sound('LargeCrowd', -20)
def LargeCrowd():
    return clapping(5, 90, lambda share: min(1, share * 5) * min(1, (1 - share) * 2.2) ** 1.5)


@sound('Slots/Sounds/crowd_large', -19)
def crowd():
    return clapping(3, 45, lambda share: min(1, share * 8) * min(1, (1 - share) * 2) ** 1.5)


@sound('LoadingWinner', -30)
def LoadingWinner():
    """The curtain opens over the hall's music, so it has no tune of its own: a rush of air, wood and glitter."""
    stage = Stage(3)
    for i in range(16):
        stage.add(tock(600 + 40 * i, 0.015), i * 0.08, 0.1 + 0.02 * i, (-1) ** i * 0.4)
    stage.add(sweep(1.5, 300, 5000), 0, 0.35)
    sparkles(stage, 1.1, 0.9, 14)
    return stage.room(0.25, 1.4)


@sound('welcomeToVora', -31)
def welcomeToVora():
    """A handful of coins greets the player."""
    stage = Stage(1.4)
    for i in range(5):
        stage.add(coin_hit(0.9 + 0.1 * i), i * 0.09, 0.7 - 0.1 * i, 0.3 * i - 0.6)
    return stage.room(0.2, 0.8)


# --- Cheers ----------------------------------------------------------------------------------------------------------


def cheer(name, loudness, tune, partials):
    """A short tune of its own that ends on a chord, where a host would call out."""

    @sound('Slots/Sounds/' + name, loudness)
    def make():
        end = 0.11 * len(tune)
        stage = Stage(end + 1.5)
        run(stage, tune, 0.11, partials=partials)
        horns(stage, [tune[-1] - below for below in (24, 17, 12, 8)], end, 0.7, 0.2)
        sparkles(stage, end, 0.5, 6)
        return stage.add(kick(), end, 0.4).room(0.22, 1)


cheer('free_spins_1', -18, (72, 76, 79, 76, 79, 84), CELESTA)
cheer('free_spins_2', -18, (67, 72, 76, 79, 81, 83, 84), VIBES)
cheer('Encourage/amazing', -18, (76, 79, 84), CELESTA)
cheer('Encourage/wonderful', -18, (79, 76, 79, 81, 84), MARIMBA)
cheer('Encourage/marvellous', -18, (72, 79, 76, 84), VIBES)
cheer('Encourage/brilliant', -18, (84, 88, 91), GLOCKENSPIEL)
cheer('Encourage/superb', -18, (72, 84), VIBES)
cheer('Encourage/this_is_your_lucky_day', -18, (72, 74, 76, 79, 81, 84), MARIMBA)
cheer('Encourage/we_have_a_winner', -18, (79, 79, 79, 88, 84), CELESTA)
for number, key in enumerate((0, 5, 7, 2, -2), 1):
    cheer(f'bonus_game_{number}', -14, [note + key for note in (72, 76, 79, 72, 79, 84)], MARIMBA)
