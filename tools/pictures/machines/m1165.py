"""Geode Grotto: gems among dull stones, in a cave of crystals."""
from draw import INK, box, circle, polygon, rounded
from machines.brush import both_sides, darker, lighter, paint, rays, words
from machines.cabinet import Machine
from machines.scenery import hills, lights, scattered, sky
from things import gem

machine = Machine(
    1165,
    'Geode Grotto',
    colour='#12a098',
    glass='#0a2430',
    accent='#5affd8',
    metal='steel',
    face='round',
    rows=4,
    cards=False,
    crowned=True,
    tune={
        'band': 'deep', 'scale': 'minor', 'key': 67, 'beats': 100, 'leads': 'bells vibes flute',
        'verse': '1:1-5-8-5 3:3-5-7-5 6:3-6-8-6 7:4-7-9',
        'bridge': '4:8---6 1:8---5 6:a---8 7:9---7',
    },
)
JACKPOTS = (('MINI', 'green'), ('MINOR', 'blue'), ('MAJOR', 'purple'), ('GRAND', 'red'), ('SUPER', 'pink'))
ZONES = ((2, 2), (3, 3), (3, 4), (4, 4), (5, 4))
STONES = (
    ('#4a6470', ((-84, 30), (-62, -44), (4, -70), (72, -40), (88, 34), (30, 68), (-40, 64))),
    ('#585470', ((-88, 10), (-40, -62), (48, -58), (86, -4), (60, 62), (-56, 60))),
    ('#466660', ((-78, 52), (-80, -20), (-20, -72), (54, -50), (86, 46), (8, 68))),
    ('#645a5e', ((-86, -6), (-58, -56), (26, -66), (84, -22), (70, 50), (-8, 70), (-68, 48))),
)


def crystal(pic, x, y, size, turn, colour):
    with pic.at(x, y, size, turn):
        paint(pic, polygon([(0, -130), (26, -96), (18, 0), (-18, 0), (-26, -96)]), colour, 3)
        pic.path(polygon([(0, -126), (-22, -95), (-15, -3), (-2, -3), (-4, -92)]), '#fff', opacity=0.4)


def cluster(pic, x, y, size, colour):
    pic.glow(x, y - 60 * size, 170 * size, colour, 0.8)
    for share, turn in ((0.6, -56), (0.65, 52), (0.85, -26), (0.8, 26), (1.1, 0)):
        crystal(pic, x, y, size * share, turn, colour)


@machine.backdrop
def backdrop(pic, free):
    rock, glow = ('#3a1450', '#ff7ae0') if free else ('#0c3a48', '#3affd0')
    sky(pic, darker(rock, 0.6), rock, darker(glow, 0.45), rock)
    for seed, tone, longest in ((1, lighter(rock, 0.1), 420), (2, darker(rock, 0.4), 260)):
        spikes = ''.join(
            polygon([(x - 60, 0), (x + 60, 0), (x, 90 + longest * size)]) for x, _, size in scattered(26, seed=seed)
        )
        pic.path(spikes, pic.linear(f'{darker(tone, .5)} 0, {tone} 1'))
    hills(pic, 780, 36, rock, 5)
    for _ in both_sides(pic, 960):
        cluster(pic, 120, 800, 2.2, '#a05aff')
        cluster(pic, 340, 850, 1.7, glow)
        cluster(pic, 560, 930, 0.9, '#ffb84a')
    hills(pic, 900, 16, darker(rock, 0.4), 7, 2)
    lights(pic, glow, 70, 12)


@machine.ornament
def crystals(pic):
    cluster(pic, -4, 300, 0.72, '#a05aff')


def symbol(number, name, component, frequency, amount=None, **more):
    own = f'{machine.id}/Symbol_{number:02}'
    inside = '' if component == 'StoneSymbol' else '<sprite name="_particleAnimator" extends="1165/Halo"/>'
    if amount is not None:
        inside += f'<text name="_winAmountText" extends="1165/GemAmount"{amount}/>'
    return machine.bare(
        number,
        name,
        frequency=frequency,
        inside=inside,
        component=component,
        _targetSpriteRenderer=own,
        _animator=own,
        StopAnimOnSpin=False,
        _tintChildObject=False,
        MaxAmountOnTextAmount=999,
        **{'set': '1165/Gem', **more},
    )


@symbol(1, 'Diamond', 'DiamondSymbol', 5, '')
def diamond(pic):
    pic.glow(0, 0, 103, '#b8f4ff')
    gem(pic, 0, -6, 160)
    pic.twinkle(52, -60, 24)


@symbol(2, 'Free Spins', 'FreeSpinsSymbol', 1, ' y="-0.32" maxSize="84"')
def free_spins(pic):
    paint(pic, circle(0, 0, 92), 'gold')
    pic.path(circle(0, 0, 76), pic.radial('#7affe0 0, #0c8a88 1'), stroke=INK, stroke_width=4)
    rays(pic, 0, 0, 76, '#fff', 12, 0.6)
    words(pic, 'FREE', 0, -56, 124, 36, '#ffe36a', edge=9)
    words(pic, 'SPINS', 0, -12, 156, 36, '#ffe36a', edge=9)


for number, (name, hue) in enumerate(JACKPOTS, 3):

    @symbol(number, name.title(), 'JackpotSymbol', 1)
    def jackpot(pic, name=name, hue=hue):
        rays(pic, 0, 0, 103, '#ffe36a', 12, 1)
        gem(pic, 0, -22, 136, hue)
        words(pic, name, 0, 50, 176, 52, '#ffe36a', edge=10)


for number, (colour, corners) in enumerate(STONES, 8):

    @symbol(number, 'Stone', 'StoneSymbol', 10, set='1165/Stone', grown=1.15)
    def stone(pic, colour=colour, corners=corners, vein=('#2ad0b8', '#a06af8', '#7ad03a', '#ffa030')[number - 8]):
        """Ore: crystals of one colour in a rock."""
        lean = corners[0][1] / 8
        grown = (-36, 0.62, -38), (36, 0.64, 36), (-24, 0.8, -18), (26, 0.74, 16), (lean, 0.94, lean / 2)
        for x, size, turn in grown:
            crystal(pic, x, 36, size, turn, darker(vein, 0.15))
        rock = [(x * 0.9, y * 0.42 + 46) for x, y in corners]
        paint(pic, rounded(rock, 12), colour)
        top = [(x * 0.6, y * 0.5 + 18) for x, y in rock]
        pic.path(rounded(top, 6), lighter(colour, 0.25))
        edges = ''.join(f'M{a} {b}L{x * 0.94} {y * 0.94 + 2}' for (a, b), (x, y) in zip(top, rock))
        pic.line(edges, darker(colour, 0.4), 3)


@machine.hero
def geode(pic):
    paint(pic, rounded([(x * 1.05, y * 1.25) for x, y in STONES[0][1]], 20), STONES[0][0])
    pic.path(circle(0, 0, 68), pic.radial('#fff 0, #ffd96a .5, #e0701a 1'), stroke='#fff2c8', stroke_width=7)
    rays(pic, 0, 0, 66, '#fff', 16, 0.9)
    gem(pic, 0, -2, 92, 'red')


@machine.extra('emblem', 320, 220)
def emblem(pic):
    """On the panel beside the reels: the gem that one digs for."""
    pic.glow(0, 10, 105, machine.accent, 0.9)
    for turn, size, colour in ((62, 0.95, '#a05aff'), (36, 1.15, '#2ad0b8'), (12, 1.3, '#a05aff')):
        crystal(pic, 0, 74, size, -turn, colour)
        crystal(pic, 0, 74, size, turn, colour)
    gem(pic, 0, 46, 112)
    pic.twinkle(38, 6, 24)


for reels, rows in ZONES:
    width, height = reels * machine.cell[0], rows * machine.cell[1]

    @machine.extra(f'zone_{reels}x{rows}', width + 40, height + 40)
    def zone(pic, width=width, height=height):
        """White: the game gives it its colour."""
        edge = box(6 - width / 2, 6 - height / 2, width - 12, height - 12, 22)
        pic.path(edge, pic.radial('#fff/.35 0, #fff/.8 1', r=0.75))
        for thickness, opacity in ((40, 0.25), (26, 0.5), (14, 1)):
            pic.line(edge, '#fff', thickness, opacity=opacity)
