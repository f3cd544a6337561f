"""The bands: who plays in each, and how.

A pattern is a bar, or several that take turns, with '|' between them. Each character is a step, and the steps of a bar
are equal: '-' holds what was played, '.' rests. A digit names a step of the scale above the chord's root for the bass,
and a note of the chord from below for those who play chords; 'x' is the whole chord, or a stroke on a drum, 'X' a
strong and 'o' a soft one. Loudness is the same for all players: 1 is that of the tune.
"""
from dataclasses import dataclass

from synth import (
    CELESTA,
    GLOCKENSPIEL,
    MARIMBA,
    VIBES,
    accordion,
    brass,
    choir,
    clarinet,
    flute,
    keys,
    kick,
    piano,
    plucked,
    rattle,
    skin,
    snare,
    strings,
    struck,
    tock,
    upright,
    whistle,
)

PLAYERS = {
    'accordion': accordion,
    'banjo': lambda frequency, length: plucked(frequency, length, 0.5, 0.6),
    'bells': lambda frequency, length: struck(frequency, GLOCKENSPIEL, length + 0.6),
    'brass': lambda frequency, length: brass(frequency, length, 0.6),
    'celesta': lambda frequency, length: struck(frequency, CELESTA, length + 0.8),
    'choir': choir,
    'clarinet': clarinet,
    'flute': flute,
    'guitar': plucked,
    'keys': keys,
    'koto': lambda frequency, length: plucked(frequency, length + 0.4, 0.9, 0.75),
    'marimba': lambda frequency, length: struck(frequency, MARIMBA),
    'oud': lambda frequency, length: plucked(frequency, length, 0.8, 1.1),
    'piano': piano,
    'pizzicato': lambda frequency, length: plucked(frequency, 0.2, 0.3, 1.2),
    'strings': strings,
    'upright': upright,
    'vibes': lambda frequency, length: struck(frequency, VIBES, length + 0.8, 0.3),
    'violins': lambda frequency, length: strings(frequency, length, 0.07),
    'voices': lambda frequency, length: choir(frequency, length, 0.07),
    'whistle': whistle,
}
DRUMS = {
    'brush': lambda: rattle(0.05, 2500, 9000, 0.02),
    'clap': lambda: rattle(0.035, 900, 3500),
    'cymbal': lambda: rattle(0.22, 6000, 14000),
    'hat': lambda: rattle(0.02, 7000, 14000),
    'high': lambda: skin(340, 0.07, 0.35),
    'kick': kick,
    'low': lambda: skin(125, 0.16, 0.25),
    'middle': lambda: skin(215, 0.1, 0.3),
    'shaker': lambda: rattle(0.02, 5000, 11000, 0.012),
    'snare': snare,
    'wood': lambda: tock(1500, 0.012),
}


@dataclass
class Band:
    leads: str  # of the verse, of its return, and of the bridge
    bass: str
    chords: dict  # player: (pattern, loudness)
    drums: dict  # likewise
    pad: str = 'strings'  # lies below it all
    depth: float = 0.3  # its loudness
    beats: int = 4
    swing: float = 0  # by how much of an eighth every other one comes late


BANDS = {
    'fair': Band(
        'accordion bells clarinet',
        '1-....|5-....',
        {'piano': ('..x.x.', 0.88)},
        {'kick': ('x.....', 0.48), 'brush': ('..x.x.', 0.45), 'hat': ('o.o.oo', 0.22)},
        beats=3,
    ),
    'jig': Band(
        'whistle accordion banjo',
        '1--5--',
        {'guitar': ('x.xx.x', 0.77)},
        {'low': ('X..x.o', 0.48), 'high': ('..o..x', 0.39), 'shaker': ('xoxxox', 0.34)},
        beats=3,
    ),
    'jungle': Band(
        'marimba flute vibes',
        '1--1..5-|1--1..8-',
        {'guitar': ('1.2.3.2.|1.3.2.3.', 0.66)},
        {
            'low': ('X..x....X..x..x.', 0.54),
            'middle': ('....x..x....x...', 0.42),
            'high': ('..x...x...x..xx.', 0.56),
            'shaker': ('xoxoxoxo', 0.39),
        },
        'choir',
        0.15,
    ),
    'desert': Band(
        'oud flute clarinet',
        '1--1..5-',
        {'banjo': ('..3.2.3.|..3.2.1.', 0.48)},
        {
            'low': ('X.....X.........|X.....X...X.....', 0.54),
            'high': ('..x.x.....x.x.x.|..x.x.....x.xxxx', 0.56),
            'shaker': ('oxoooxoo', 0.34),
        },
    ),
    'east': Band(
        'koto flute bells',
        '1---5---|1---8---',
        {'guitar': ('1.2.3.4.|4.3.2.3.', 0.62)},
        {'wood': ('....x...|....x.xo', 0.39), 'low': ('x.......', 0.32), 'shaker': ('o.o.o.o.', 0.25)},
    ),
    'swing': Band(
        'clarinet brass vibes',
        '1-3-5-6-|8-6-5-3-',
        {'piano': ('..x..x..|x..x....', 0.79)},
        {
            'cymbal': ('x.xox.xo', 0.36),
            'hat': ('..X...X.', 0.36),
            'kick': ('o...o...', 0.32),
            'snare': ('.......o|.....o..', 0.45),
        },
        depth=0.15,
        swing=0.3,
    ),
    'deep': Band(
        'celesta flute keys',
        '1-----5-|1-----8-',
        {'keys': ('1.2.3.2.|1.3.4.3.', 0.57)},
        {'kick': ('X.....x.', 0.54), 'clap': ('....x...', 0.58), 'hat': ('o.o.o.oo', 0.33)},
        'choir',
        0.3,
    ),
    'march': Band(
        'brass flute violins',
        '1.5.1.5.|1.5.8.5.',
        {'brass': ('..x...x.', 0.44)},
        {
            'kick': ('X...x...', 0.54),
            'snare': ('..x.X.xx..x.X.x.|..x.X.xx..x.Xxxx', 0.56),
            'cymbal': ('x.......|........', 0.34),
        },
        depth=0.35,
    ),
    'meadow': Band(
        'banjo whistle accordion',
        '1...5...|1...8...',
        {'guitar': ('..x...x.|..x...xx', 0.79)},
        {'kick': ('x...x...', 0.42), 'brush': ('..x...x.', 0.5), 'shaker': ('oxoxoxox', 0.34)},
    ),
    'fiesta': Band(
        'vibes flute keys',
        '1--15--5',
        {'guitar': ('x--x--x-|..x--x--', 0.79)},
        {'kick': ('x..ox..o', 0.42), 'shaker': ('oxoxoxox', 0.39), 'wood': ('x..x..x.|..x.x...', 0.39)},
    ),
    'night': Band(
        'clarinet celesta pizzicato',
        '1...5...|1...8.7.',
        {'pizzicato': ('..x...x.|..x.x.x.', 0.88)},
        {'kick': ('x.......', 0.35), 'wood': ('....x...|....x.x.', 0.58), 'brush': ('..o.o.o.', 0.42)},
    ),
}
