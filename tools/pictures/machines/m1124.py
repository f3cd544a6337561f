"""Sands of Glory: three gladiators in an arena."""
import people
from draw import INK, box, circle
from machines.bodies import standing
from machines.brush import ball, both_sides, paint, plaque, shine, stroke, words
from machines.cabinet import Machine
from machines.props import SKIN, person, slab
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
        'band': 'march', 'scale': 'minor', 'key': 69, 'beats': 108,
        'verse': '1:1--15 6:3--13 7:4--42-4 1:5---..5',
        'bridge': '3:5--57-5 7:9--97 6:8--86-8 V:7--79',
        'finale': '1:8--85--3 4:6--64--1 6:3--36--8 V:7---5-..',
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


@machine.beside
def beside(pic, free):
    with pic.at(452, 690):
        for turn in (-142, 142):
            with pic.at(0, 0, 1.9, turn):
                sword(pic)
        with pic.at(0, 0, 1.15):
            shield(pic)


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


def fighters_face(pic, iris, hair, y, skin=SKIN):
    """It dares whoever looks at it: one corner of the mouth is higher."""
    person(pic, iris, hair, y, skin=skin)
    with pic.at(0, y, 0.62):
        for _ in both_sides(pic):
            pic.line('M10 -24L54 -42', hair, 13)
        pic.line('M-26 58Q4 62 28 48', INK, 6)


@machine.picture(7, 'Giant', '#3a9a4a')
def giant(pic):
    for _ in both_sides(pic):
        paint(pic, 'M-40 -22Q-84 -30 -72 -82Q-62 -50 -34 -50Z', 'pearl', 4)
    fighters_face(pic, '#3aa04a', '#5e2406', 10, TAN)
    beard = 'M-49 14Q-48 44 -24 37Q0 27 24 37Q48 44 49 14Q58 62 24 74L0 86L-24 74Q-58 62 -49 14Z'
    paint(pic, beard, '#a84a1a', 4)
    pic.line('M-30 44L-18 68M30 44L18 68M0 56V76', '#5e2406', 4)
    pic.path('M-20 46Q0 41 20 46Q14 60 0 60Q-14 60 -20 46Z', '#fff', stroke=INK, stroke_width=4)
    paint(pic, 'M-54 -16C-54 -80 54 -80 54 -16Q0 -30 -54 -16Z', 'steel_deep')
    shine(pic, 'M-36 -36Q-28 -54 -10 -58', 5)


@machine.hero
@machine.picture(8, 'Victorios', '#2a6ae0')
def victorios(pic):
    paint(pic, 'M-62 -34C-62 -100 62 -100 62 -34L30 -28H-30Z', '#f0263f')
    pic.line('M0 -50V-82M-16 -48L-30 -76M16 -48L30 -76', '#8a0a24', 3)
    fighters_face(pic, '#2a86d8', '#6a3410', 12)
    paint(pic, 'M-56 6C-62 -74 62 -74 56 6L50 62L27 76L34 40L42 2Q30 -14 10 -10L0 22L-10 -10Q-30 -14 -42 2L-34 40L-27 76L-50 62Z', 'gold')
    shine(pic, 'M-40 -20Q-34 -38 -16 -44', 5)


@machine.picture(9, 'Vera', '#b03ae0')
def vera(pic):
    paint(pic, 'M-56 0C-68 -90 68 -90 56 0Q82 40 60 76H-60Q-82 40 -56 0Z', '#e8581a')
    pic.line('M-60 20Q-68 46 -54 66M60 20Q68 46 54 66', '#8a2a08', 4)
    person(pic, '#2aa87a', '#a83a10', 12, lips='#d8245a')
    paint(pic, 'M-52 -16L-60 -54L-26 -40L0 -68L26 -40L60 -54L52 -16Q0 -36 -52 -16Z', 'steel', 4)
    ball(pic, 0, -40, 9, '#35c8ff', 2)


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
        with pic.at(width + 42, 56, 1.05, 6):
            people.fist(pic, skin)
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


@machine.companion
def companion(pic):
    standing(pic, victorios, '#b82a2a', 'gold', sword, lifted=1.2)
