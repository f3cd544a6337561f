"""The survivor tournament: a volcano at night, and fire wherever there is room for it."""
import random

from draw import INK, box, circle, picture, polygon, rounded
from rewards import framed, title
from things import crown

PACKAGE = 'packages/TOURNAMENT_ROYAL/survivor_'
NIGHT = '#c2331a 0, #6b0f22 .5, #22061f 1'
ROCK = '#5b2a3a 0, #2b1026 1'
TONGUES = (('#ff5a1f 0, #d3122f 1', 1), ('#ffb91f 0, #ff7a1a 1', 0.72), ('#fffbe6 0, #ffdf57 1', 0.42))
FLAME = 'M0 0C-44 0 -58 -34 -44 -66Q-38 -50 -28 -46C-34 -84 -12 -108 8 -130C6 -96 30 -86 32 -58Q42 -64 44 -78C62 -42 48 0 0 0Z'


def flame(pic, x, y, height, ink=3, turn=0):
    """It stands on x, y."""
    for colours, share in TONGUES:
        with pic.at(x, y, height * share / 130, turn):
            if share == 1 and ink:
                pic.outline(FLAME, ink)
            pic.path(FLAME, pic.linear(colours))


def blaze(pic, left, right, base, height, seed=1):
    dice = random.Random(seed)
    count = int((right - left) / (height * 0.42))
    spots = [(left + (right - left) * i / count, height * dice.uniform(0.6, 1)) for i in range(count + 1)]
    for colours, share in TONGUES:
        for x, tall in spots:
            with pic.at(x, base, tall * share / 130):
                pic.path(FLAME, pic.linear(colours))


def volcano(pic, x, base, size):
    with pic.at(x, base, size / 400):
        pic.glow(0, -330, 330, '#ff9a2e')
        flame(pic, 0, -250, 200, 2)
        pic.solid(rounded([(-400, 0), (-170, -130), (-84, -290), (0, -272), (84, -290), (180, -120), (400, 0)], 16), pic.linear(ROCK), 5, 0)
        lava = 'M-82 -286Q0 -262 82 -286L104 -238Q74 -250 70 -190Q62 -150 46 -196Q30 -250 12 -214Q6 -90 -16 -120Q-26 -250 -52 -226Q-80 -170 -102 -246Z'
        pic.solid(lava, pic.linear('#ffdf57 0, #ff5a1f 1'), 3, 0)


def scenery(pic, width, height, draw):
    framed(pic, 20, 20, width - 40, height - 40, NIGHT, bulbs=False)
    with pic.inside(box(48, 48, width - 96, height - 96, 32)):
        draw()
        dice = random.Random(3)
        pic.path(''.join(circle(dice.randint(60, width - 60), dice.randint(60, height - 200), dice.randint(2, 6)) for _ in range(50)), '#ffb91f', opacity=0.6)
        blaze(pic, 40, width - 40, height - 20, 150)


@picture(PACKAGE + 'board', 1500, 860)
def board(pic):
    scenery(pic, 1500, 860, lambda: (volcano(pic, 210, 820, 330), volcano(pic, 1300, 820, 290)))


@picture(PACKAGE + 'notice', 1100, 860)
def notice(pic):
    scenery(pic, 1100, 860, lambda: (volcano(pic, 110, 820, 230), volcano(pic, 990, 820, 230)))


@picture('Survivor/title', 820, 250)
def survivor_title(pic):
    blaze(pic, 170, 650, 170, 160, 5)
    title(pic, 'SURVIVOR', 140, 410, 190, 24)


@picture(PACKAGE + 'crown', 440, 400)
def burning_crown(pic):
    pic.glow(220, 210, 200, '#ff9a2e')
    for x, height, turn in ((150, 220, -22), (290, 220, 22), (220, 330, 0)):
        flame(pic, x, 345, height, 2, turn)
    crown(pic, 220, 280, 230)


@picture(PACKAGE + 'ashes', 440, 400)
def ashes(pic):
    pic.glow(220, 250, 150, '#ff5a1f')
    pic.line('M150 200Q110 150 150 110T140 30M300 200Q340 150 300 116T316 50', '#b9a3c4', 16, opacity=0.45)
    flame(pic, 220, 320, 220, 2)
    for turn in (-16, 16):
        with pic.at(220, 326, 1, turn):
            pic.solid(box(-160, -26, 320, 52, 24), pic.linear(ROCK), 6, 2)
            pic.line('M-110 -4h50M-20 8h60M76 -6h44', '#ff7a1a', 6)


@picture('Survivor/flame', 120, 150)
def one_flame(pic):
    flame(pic, 60, 143, 134, 4)


@picture(PACKAGE + 'blaze', 1920, 300)
def wide_blaze(pic):
    pic.path(box(0, 0, 1920, 300), pic.linear('#ff5a1f/0 0, #ff5a1f/.8 1'))
    blaze(pic, 0, 1920, 330, 290, 7)


@picture(PACKAGE + 'fringe', 260, 70)
def fringe(pic):
    blaze(pic, 0, 260, 80, 78, 2)


@picture(PACKAGE + 'heat', 64, 256)
def heat(pic):
    pic.path(box(0, 0, 64, 256), pic.linear('#ff7a1a/.6 0, #d3122f/.25 1'))


def plaque(pic, face):
    pic.solid(box(6, 6, 148, 108, 26), 'gold', 4, 2)
    pic.path(box(13, 13, 134, 94, 20), pic.linear(face), stroke=INK, stroke_width=3)


picture('Survivor/plaque', 160, 120, (36, 36, 36, 36), '#5e1226 0, #22061f 1')(plaque)
picture(PACKAGE + 'plaque_lit', 160, 120, (36, 36, 36, 36), '#f58a2e 0, #df611a 1')(plaque)


def plate(pic, face):
    pic.solid(box(3, 4, 94, 48, 14), pic.linear(face), 2, 2)


for name, face in {
    'row': '#7a4a8f 0, #47235f 1',
    'row_own': '#63d94a 0, #12802a 1',
    'row_danger': '#ff7a1a 0, #d3122f 1',
    'row_burnt': '#3b3340 0, #1c161f 1',
}.items():
    picture(PACKAGE + name, 100, 56, (20, 20, 20, 20), face)(plate)


@picture(PACKAGE + 'pointer', 60, 36)
def pointer(pic):
    pic.solid(polygon([(6, 2), (54, 2), (30, 30)]), 'gold', 3, 0)
