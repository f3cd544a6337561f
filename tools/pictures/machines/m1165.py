"""Geode Grotto: gems among dull stones, in a cave of crystals."""
from draw import INK, box, circle, polygon, rounded
from machines.bodies import seated
from machines.brush import both_sides, darker, eye, lighter, paint, rays, words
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
    crowned=1.2,
    tune={
        'band': 'deep', 'scale': 'minor', 'key': 64, 'beats': 100, 'leads': 'bells vibes flute',
        'verse': '1:1-5-8-5 3:3-5-7-5 6:3-6-8-6 7:4-7-9',
        'bridge': '4:8---6 1:8---5 6:a---8 7:9---7',
        'finale': '1:8-5-3-5 6:a-8-6-8 4:8-6-4-6 7:7-4-2',
    },
)
JACKPOTS = (('MINI', 'green'), ('MINOR', 'blue'), ('MAJOR', 'purple'), ('GRAND', 'red'), ('SUPER', 'pink'))
ZONES = ((2, 2), (3, 3), (3, 4), (4, 4), (5, 4))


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


@machine.extra('glass', machine.width, machine.height)
def glass(pic):
    """Whatever is found lies in a hollow of the rock."""
    machine._draw_glass(pic)
    width, height = machine.cell
    for x in range(machine.reels):
        for y in range(machine.rows):
            left, top = x * width - machine.width / 2, y * height - machine.height / 2
            hollow = box(left + 11, top + 7, width - 22, height - 14, 30)
            pic.path(hollow, pic.linear('#020a12 0, #1a4a5a 1'), opacity=0.75)
            pic.line(hollow, '#5ad8d0', 3, opacity=0.4)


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


def stone(number):
    """What is worth nothing: four finds that differ in shape as much as in colour, and duller than all that pays."""

    def mark(draw):
        def small(pic):
            with pic.at(0, 0, 0.96):
                draw(pic)

        symbol(number, 'Stone', 'StoneSymbol', 10, set='1165/Stone')(small)
        return draw

    return mark


def bed(pic, colour='#4a6470'):
    """The rock in which crystals stand."""
    rock = [(-88, 62), (-64, 34), (-6, 24), (58, 32), (90, 58), (64, 94), (-58, 94)]
    paint(pic, rounded(rock, 14), colour)
    pic.path(rounded([(-58, 56), (-4, 38), (56, 50), (8, 64)], 8), lighter(colour, 0.3))


@stone(8)
def spires(pic):
    teal = '#1ab8a4'
    for x, size, turn in ((-34, 0.7, -44), (34, 0.68, 44), (-22, 0.94, -20), (24, 0.9, 20), (0, 1.14, 0)):
        crystal(pic, x, 52, size, turn, teal)
    bed(pic)


@stone(9)
def split_geode(pic):
    """A round stone, cut open: rings of agate around a hollow full of amethyst."""
    paint(pic, rounded([(-92, 8), (-66, -66), (4, -92), (72, -62), (94, 14), (58, 78), (-14, 94), (-74, 68)], 34), '#6a5a78')
    for r, colour in ((78, '#f0dcff'), (68, '#a87ae0'), (59, '#e8ccff'), (51, '#3a1070')):
        pic.path(circle(0, 2, r, r * 0.96), colour)
    for i, length in enumerate((1, 0.74, 1.1, 0.8, 0.96, 0.7, 1.06, 0.78)):
        with pic.at(0, 2, 1, i * 45 + 10):
            tip = -54 + 46 * length
            paint(pic, polygon([(-21, -54), (21, -54), (13, tip - 18), (0, tip), (-13, tip - 18)]), '#9a58f0', 3)
            pic.path(polygon([(-15, -51), (-3, -51), (-2, tip - 6), (-10, tip - 18)]), '#fff', opacity=0.45)
    pic.twinkle(-26, -30, 20)


@stone(10)
def cubes(pic):
    def cube(x, y, size):
        green = '#5ab82a'
        with pic.at(x, y, size):
            pic.outline(polygon([(0, -56), (50, -30), (50, 28), (0, 56), (-50, 28), (-50, -30)]), 6)
            pic.path(polygon([(0, -56), (50, -30), (0, -4), (-50, -30)]), lighter(green, 0.6))
            pic.path(polygon([(-50, -30), (0, -4), (0, 56), (-50, 28)]), green)
            pic.path(polygon([(50, -30), (0, -4), (0, 56), (50, 28)]), darker(green, 0.42))
            pic.line('M-44 -27L0 -4L44 -27M0 -4V50', '#e8ffc0', 4, opacity=0.8)

    for place in ((4, -38, 0.94), (-45, 32, 0.92), (46, 38, 0.84)):
        cube(*place)


@stone(11)
def ammonite(pic):
    """A shell that has lain in the rock for ages."""
    shell = 'M92 20C96 -54 44 -92 -8 -90C-66 -88 -96 -42 -92 8C-88 62 -42 92 6 88C28 86 44 78 54 64L92 78Z'
    paint(pic, shell, '#d8802a')
    with pic.inside(shell):
        for turn in range(0, 360, 20):
            with pic.at(0, 0, 1, turn):
                pic.line('M0 -42Q12 -66 4 -96', '#7a3808', 6, opacity=0.75)
    whorl = 'M54 64C78 34 66 -46 0 -50C-48 -50 -60 6 -36 34C-10 58 36 40 34 4C32 -24 -6 -32 -16 -8C-20 8 0 18 8 6'
    pic.line(whorl, INK, 9)
    pic.line(whorl, '#ffd08a', 4, transform='translate(-3 -4)')
    pic.line('M-70 -36Q-48 -74 -8 -78', '#fff', 7, opacity=0.6)


@machine.hero
def geode(pic):
    rock = [(-88, 38), (-65, -55), (4, -88), (76, -50), (92, 42), (32, 85), (-42, 80)]
    paint(pic, rounded(rock, 20), '#4a6470')
    pic.path(circle(0, 0, 68), pic.radial('#fff 0, #ffd96a .5, #e0701a 1'), stroke='#fff2c8', stroke_width=7)
    rays(pic, 0, 0, 66, '#fff', 16, 0.9)
    gem(pic, 0, -2, 92, 'red')


@machine.extra('gems', 380, 168)
def gems(pic):
    """A relief below the words of the panel, which is blank between them."""
    for x, size in ((-112, 96), (112, 96), (0, 128)):
        with pic.at(x, 0, size / 100):
            cut = 'M-36 -38H36L60 -8L0 52L-60 -8ZM-60 -8H60M-28 -8L0 52L28 -8L0 -38L-28 -8L-36 -38M28 -8L36 -38'
            pic.path(cut, '#052a3a', opacity=0.45)
            pic.line(cut, '#8afff0', 3, opacity=0.4)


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


def golem(pic):
    """Grown from the grotto's own stone."""
    for x, y, size, turn, colour in ((-40, -46, 0.5, -24, '#b48aff'), (38, -48, 0.5, 22, '#4ae0d0'), (0, -52, 0.68, 0, '#7ab8ff')):
        crystal(pic, x, y, size, turn, colour)
    stone = 'M-52 -48L-14 -60L34 -54L68 -18L60 38L26 68L-30 66L-64 34L-70 -12Z'
    paint(pic, stone, '#7a8aa8')
    pic.path('M-52 -48L-14 -60L-24 -26L-70 -12ZM34 -54L68 -18L40 -20ZM-64 34L-30 66L-34 44Z', '#ffffff', opacity=0.25)
    for _ in both_sides(pic):
        pic.glow(-26, 2, 30, '#5affea')
        eye(pic, -26, 2, 13, '#1fc8b8')
        pic.line('M-46 -18L-12 -14', INK, 8)
    pic.line('M-22 38Q0 52 22 38', INK, 6)


@machine.companion
def companion(pic):
    seated(pic, golem, '#7a8aa8', '#a8e8e0', geode)
