"""Sands of Glory: three gladiators in an arena."""
from draw import box, circle
from machines.brush import ball, both_sides, paint, plaque, shine, stroke, words
from machines.cabinet import Machine
from machines.props import SKIN, face, slab
from machines.scenery import cloud, lights, sky
from things import coin, gold_star

machine = Machine(
    1124,
    'Sands of Glory',
    colour='#a81c24',
    glass='#4a2414',
    accent='#ff5a3a',
    face='round',
    tune={
        'band': 'march', 'scale': 'minor', 'key': 55, 'beats': 108,
        'verse': '1:1--15 6:3--13 7:4--42-4 1:5---..5',
        'bridge': '3:5--57-5 7:9--97 6:8--86-8 V:7--79',
    },
)
TAN = '#d89058'


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#1c0c48', '#b02a5a', '#ff9a4a') if free else ('#2a7ae0', '#a8dcff', '#ffe9b0')))
    cloud(pic, 400, 110, 260, '#ffffff')
    cloud(pic, 1500, 90, 200, '#ffffff')
    stone, dark = ('#b8785a', '#3a1430') if free else ('#f0c888', '#7a4030')
    sag = lambda x: 90 * (1 - ((x - 960) / 960) ** 2)
    for top in (170, 340, 510):
        pic.path(f'M0 {top}Q960 {top + 180} 1920 {top}V960H0Z', pic.linear(f'{stone} 0, {dark} 1'))
        pic.line(f'M0 {top}Q960 {top + 180} 1920 {top}', '#fff0c8', 12)
        pic.path(
            ''.join(f'M{x - 34} {top + 150 + sag(x):.0f}v-80a34 34 0 0 1 68 0v80Z' for x in range(60, 1920, 120)), dark
        )
    for x in (240, 360, 1560, 1680):
        pic.path(f'M{x - 20} {346 + sag(x):.0f}h40v130l-20 -22l-20 22Z', '#d3122f')
    pic.path('M0 690Q960 850 1920 690V960H0Z', pic.linear('#ffdc98 0, #c8803a 1'))
    lights(pic, '#ffe0a0')


@machine.ornament
def column(pic):
    paint(pic, box(-34, -250, 52, 500), 'pearl')
    pic.line('M-20 -240V240M-8 -240V240M4 -240V240', '#c8a070', 3)
    for y in (-272, 244):
        paint(pic, box(-48, y, 80, 28, 10), 'pearl')


def sword(pic):
    paint(pic, 'M-11 30V-64L0 -88L11 -64V30Z', 'steel', 4)
    paint(pic, box(-7, 36, 14, 32, 5), '#8a3a14', 4)
    paint(pic, box(-26, 26, 52, 12, 6), 'gold', 4)
    ball(pic, 0, 72, 9, '#ffc22b', 3)


def shield(pic, colour='#d3122f'):
    paint(pic, circle(0, 0, 66), 'gold')
    paint(pic, circle(0, 0, 54), colour, 2)
    gold_star(pic, 0, 0, 64)


machine.picture(6, 'Shield', '#c89a4a')(shield)


@machine.picture(7, 'Giant', '#3a9a4a')
def giant(pic):
    for _ in both_sides(pic):
        paint(pic, 'M-40 -16Q-84 -24 -72 -76Q-62 -44 -34 -44Z', 'pearl', 4)
    paint(pic, circle(0, 6, 48, 52), TAN)
    paint(pic, 'M-48 12Q-24 34 0 22Q24 34 48 12Q54 70 0 80Q-54 70 -48 12Z', '#8a3a14', 4)
    paint(pic, 'M-52 -14C-52 -76 52 -76 52 -14Z', 'steel_deep')
    face(pic, 6, 19, 6, -8)


@machine.hero
@machine.picture(8, 'Victorios', '#2a6ae0')
def victorios(pic):
    paint(pic, 'M-58 -38C-56 -100 56 -100 58 -38L30 -28H-30Z', '#f0263f')
    pic.line('M0 -50V-82M-16 -48L-28 -76M16 -48L28 -76', '#8a0a24', 3)
    paint(pic, circle(0, 18, 42, 50), SKIN)
    paint(pic, 'M-50 2C-54 -70 54 -70 50 2L46 56L28 66L30 -4L6 -8L0 14L-6 -8L-30 -4L-28 66L-46 56Z', 'gold')
    shine(pic, 'M-34 -20Q-28 -36 -12 -40', 5)
    face(pic, 16, 16, 6, -6)


@machine.picture(9, 'Vera', '#b03ae0')
def vera(pic):
    paint(pic, 'M-54 0C-66 -90 66 -90 54 0Q78 40 58 74H-58Q-78 40 -54 0Z', '#e8581a')
    paint(pic, circle(0, 10, 39, 48), SKIN, 4)
    paint(pic, 'M-46 -12L-54 -48L-24 -34L0 -60L24 -34L54 -48L46 -12Q0 -28 -46 -12Z', 'steel', 4)
    ball(pic, 0, -32, 8, '#35c8ff', 2)
    face(pic, 8, 17, 7, 7)


@machine.wild(10, '#d3122f')
def laurel(pic):
    for _ in both_sides(pic):
        for turn in range(24, 170, 24):
            with pic.at(0, 0, 1, turn):
                paint(pic, 'M8 48Q-10 74 -32 66Q-22 42 8 48Z', '#6fd03a', 3)
    gold_star(pic, 0, 0, 70)


@machine.bonus(11, '#1767dd')
def swords(pic):
    for _ in both_sides(pic):
        with pic.at(0, 0, 1, 38):
            sword(pic)


def purse(pic):
    for x, y in ((-34, 26), (34, 26), (0, -16)):
        coin(pic, x, y, 38)


def fighter(name, head, colour, skin, width):
    @machine.extra(name, 460, 720)
    def whole(pic):
        paint(pic, f'M{-width} -120L{-width - 50} 270H{width + 50}L{width} -120Z', colour)
        for _ in both_sides(pic):
            stroke(pic, 'M-44 150L-58 300', skin, 54)
            paint(pic, 'M-88 240H-26L-28 340H-116Q-112 312 -88 306Z', '#8a4a1a')
            stroke(pic, f'M{-width} -90L{-width - 50} 0L{-width - 44} 50', skin, width * 0.55)
        for x in range(-2, 3):
            paint(pic, box(x * width * 0.36 - 17, 70, 34, 120, 12), '#8a3a14', 4)
        paint(pic, f'M{-width} -126H{width}L{width * 0.8} 80H{-width * 0.8}Z', 'gold' if head is victorios else 'steel')
        pic.line('M0 -90V50M-56 -40Q-26 -14 0 -40Q26 -14 56 -40', '#2a094466', 5)
        paint(pic, box(-width * 0.86, 60, width * 1.72, 32, 10), colour)
        for _ in both_sides(pic):
            paint(pic, circle(-width, -104, 44, 34), 'gold')
        with pic.at(width + 44, -40, 1.9, 6):
            sword(pic)
        with pic.at(-width - 14, 40, 1.35):
            shield(pic, colour)
        with pic.at(0, -206, 1.55):
            head(pic)


for each in (
    ('giant', giant, '#2f8a3a', TAN, 108),
    ('victorios', victorios, '#1f5fe0', SKIN, 92),
    ('vera', vera, '#9a2ad0', SKIN, 78),
):
    fighter(*each)


@machine.extra('purse', 206, 206)
def purse_tile(pic):
    plaque(pic, '#e8a020')
    purse(pic)


@machine.extra('board', 880, 560)
def board(pic):
    slab(pic, 856, 536, '#7a1c1c')
    for row in range(-1, 2):
        for place in range(-2, 3):
            with pic.at(160 * place, 160 * row, 0.95):
                shield(pic, '#b8702a')


def panel(name, title, colour):
    @machine.extra(name, 1140, 760)
    def whole(pic):
        with pic.at(0, 50):
            slab(pic, 1080, 600, colour)
        for _ in both_sides(pic):
            with pic.at(-450, 270, 1.25):
                laurel(pic)
        words(pic, title, 0, -262, min(84 * len(title), 900), 130, '#ffc22b', edge=20)


for each in (
    ('panel_draw', 'WHO WILL FIGHT', '#8a1c24'),
    ('panel_won', 'YOU WON', '#a81c24'),
    ('panel_free', 'FREE SPINS', '#1f4ab8'),
):
    panel(*each)
