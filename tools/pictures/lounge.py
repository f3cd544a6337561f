"""The lounge: a hall in emerald and brass, and five rooms around the world with the things that furnish them."""
import math

from draw import INK, box, circle, picture, polygon, rounded, star
from machines.brush import ball, both_sides, darker, lighter, paint, rays, stroke, words
from rewards import framed, title

EMERALD = '#1fb79a 0, #0b6f6a .5, #04303c 1'

# --- The hall ------------------------------------------------------------------------------------------------------


def fan(pic, cx, cy, r, opacity):
    ribs = ''.join(f'M{cx} {cy}l{r * math.cos(math.pi * i / 8):.0f} {-r * math.sin(math.pi * i / 8):.0f}' for i in range(1, 8))
    pic.line(f'M{cx - r} {cy}a{r} {r} 0 0 1 {2 * r} 0' + ribs, '#ffd75a', 3, opacity=opacity)


@picture('Lounge/hall', 1920, 1080)
def hall(pic):
    pic.path(box(0, 0, 1920, 1080), pic.radial(EMERALD, 0.5, 0.35, 0.8))
    for row in range(7):
        for column in range(9):
            fan(pic, column * 240 + 120 * (row % 2), 120 + row * 120, 120, 0.13)
    pic.path(box(0, 840, 1920, 240), pic.linear('#5a2412 0, #220a10 1'))
    pic.path(box(0, 828, 1920, 16), 'gold')
    for x in (0, 1860):
        pic.solid(box(x, -20, 60, 880), pic.linear('#a8500b 0, #ffe68a .4, #c4670c 1', 0, 0, 1, 0), 4, 0)
    for x in (480, 960, 1440):
        pic.glow(x, 60, 420, '#fff0b8', 0.35)


@picture('Lounge/icon', 160, 160)
def icon(pic):
    pic.solid(circle(80, 80, 73), 'gold', 5, 2)
    pic.path(circle(80, 80, 62), pic.radial(EMERALD), stroke=INK, stroke_width=3)
    with pic.at(80, 86, 0.31):
        sofa(pic, '#e8335a', '#ffd75a')
    pic.twinkle(112, 40, 16)


@picture('Lounge/logo', 480, 170)
def logo(pic):
    pic.solid('M110 110a130 100 0 0 1 260 0Z', pic.radial(EMERALD, 0.5, 1, 1), 5, 5, 'gold')
    fan(pic, 240, 110, 92, 0.7)
    title(pic, 'LOUNGE', 104, 240, 140, 0)


def card(pic, face):
    pic.solid(box(8, 8, 184, 184, 34), 'gold', 5, 2)
    pic.path(box(19, 19, 162, 162, 24), pic.linear(face), stroke=INK, stroke_width=3)


for name, face in (('card', '#0e7a72 0, #052f3d 1'), ('card_ruby', '#b3164e 0, #45062a 1'), ('card_done', '#58c93a 0, #12702a 1')):
    picture(f'Lounge/{name}', 200, 200, (50, 50, 50, 50), face)(card)


@picture('packages/LOUNGE_POPUPS_MANAGER/board', 1100, 820)
def board(pic):
    framed(pic, 10, 10, 1080, 800, EMERALD)


@picture('packages/LOUNGE_MAIN/all_done', 900, 200)
def all_done(pic):
    title(pic, 'ALL DONE!', 140, 450, 140, 20)


JIGSAW = 'M147 140h45a28 28 0 1 1 50 0h45v45a28 28 0 1 1 0 50v45h-45a28 28 0 1 0 -50 0h-45Z'


@picture('packages/LOUNGE_POPUPS_MANAGER/found_piece', 460, 460)
def found_piece(pic):
    with pic.at(-250, -155, 2):
        pic.path(JIGSAW, INK, stroke=INK, stroke_width=16)
        with pic.inside(JIGSAW), pic.at(12, 62, 0.29):
            furnished(pic, 0)
        pic.line(JIGSAW, '#ffd75a', 7)
    pic.twinkle(330, 108, 34)


# --- What is seen from the windows: the ground is at 0, and there are 330 on either side ----------------------------


def taj(pic):
    for _ in both_sides(pic):
        paint(pic, box(226, -230, 28, 230), '#f6e6d2', 4)
        paint(pic, 'M218 -230Q240 -290 262 -230Z', '#f6e6d2', 4)
        paint(pic, 'M86 -140Q70 -190 120 -212Q170 -190 154 -140Z', '#f6e6d2', 4)
    paint(pic, 'M-62 -160Q-130 -250 0 -322Q130 -250 62 -160Z', '#fff4e4', 4)
    paint(pic, box(-170, -150, 340, 150), '#f6e6d2', 4)
    for x, size in ((0, 1), (-112, 0.6), (112, 0.6)):
        with pic.at(x, 0, size):
            pic.path('M-38 0V-80Q-38 -108 0 -128Q38 -108 38 -80V0Z', '#8a4a5c')


def clock_tower(pic):
    paint(pic, box(-320, -110, 380, 110), '#c9a05c', 4)
    pic.path(''.join(box(x, -86, 16, 60, 8) for x in range(-300, 40, 36)), '#5a3a3c')
    paint(pic, box(56, -210, 88, 210), '#d9b06a', 4)
    paint(pic, polygon([(52, -284), (100, -356), (148, -284)]), '#4f6a8f', 4)
    paint(pic, box(46, -290, 108, 100, 6), '#e6c07a', 4)
    pic.solid(circle(100, -240, 36), 'pearl', 4, 0)
    pic.line('M100 -266V-240L118 -230', INK, 5)


def volcano(pic):
    paint(pic, rounded([(-300, 0), (-110, -250), (-20, -250), (190, 0)], 14), '#7a5a8c', 4)
    paint(pic, 'M-112 -250H-18L12 -204L-36 -216L-62 -170L-88 -214L-138 -206Z', '#ff6a2a', 4)
    pic.path(box(-340, -50, 680, 60), pic.linear('#5fe6e0 0, #149bc0 1'))
    stroke(pic, 'M230 0Q250 -110 206 -210', '#a8682e', 18, 4)
    for turn in (-175, -130, -85, -40, 5):
        with pic.at(206, -210, 1.5, turn):
            pic.solid('M0 0Q34 -26 70 8Q34 -2 0 0Z', 'green', 2, 0)


def skyline(pic):
    for x, width, height in ((-320, 90, 150), (-220, 80, 230), (-130, 76, 170), (150, 76, 240), (60, 86, 160), (236, 90, 130), (-46, 96, 280)):
        paint(pic, box(x, -height, width, height), '#4a5aa8', 4)
        pic.path(''.join(box(a, b, 10, 14) for a in range(x + 14, x + width - 16, 20) for b in range(16 - height, -20, 30)), '#ffe68a')
    paint(pic, polygon([(-26, -282), (2, -360), (30, -282)]), '#8a9ad8', 4)


def iron_tower(pic):
    pic.path(''.join(circle(x, 0, 56) for x in range(-310, 330, 78)), '#4aa860')
    paint(pic, 'M-130 0Q-30 -140 -8 -356H8Q30 -140 130 0H70Q0 -110 -70 0Z', '#8a5a48', 4)
    for y, half in ((-96, 86), (-186, 46), (-310, 20)):
        paint(pic, box(-half, y, 2 * half, 14, 4), '#c98a5b', 3)


# --- Furniture, each around its middle -----------------------------------------------------------------------------


def rug(pic, cloth, trim):
    paint(pic, circle(0, 0, 330, 66), cloth)
    pic.line(circle(0, 0, 290, 52) + circle(0, 0, 200, 34), trim, 8)
    pic.path(polygon([(-120, 0), (0, -22), (120, 0), (0, 22)]), trim)


def sofa(pic, cloth, trim):
    for _ in both_sides(pic):
        paint(pic, box(120, 70, 26, 44, 8), 'gold')
    paint(pic, 'M-150 30V-50Q-150 -90 -90 -88Q0 -136 90 -88Q150 -90 150 -50V30Z', cloth)
    pic.path(''.join(circle(x, y, 6) for x, y in ((-40, -66), (40, -66), (0, -36))), darker(cloth))
    paint(pic, box(-156, 14, 312, 68, 22), lighter(cloth, 0.15))
    for _ in both_sides(pic):
        with pic.at(92, -16, 1, 14):
            paint(pic, box(-34, -34, 68, 68, 16), trim, 4)
        paint(pic, box(134, -26, 54, 108, 26), cloth)


def lamp(pic, cloth, trim):
    pic.glow(0, -100, 100, strength=0.8)
    stroke(pic, 'M0 -70V180', '#ffc63a', 12)
    paint(pic, 'M-56 196Q0 146 56 196Z', 'gold')
    paint(pic, rounded([(-44, -190), (44, -190), (84, -70), (-84, -70)], 12), trim)
    for x in range(-72, 73, 24):
        ball(pic, x, -56, 8, cloth, 3)


def plant(pic, cloth, trim):
    for turn in (-34, 34, -17, 17, 0):
        with pic.at(0, 70, 1, turn):
            paint(pic, 'M0 0Q-52 -120 0 -226Q52 -120 0 0Z', '#3fbf4a', 4)
            pic.line('M0 -10V-190', '#1a7a30', 3)
    paint(pic, 'M-62 66H62Q76 150 36 170H-36Q-76 150 -62 66Z', cloth)
    paint(pic, box(-70, 52, 140, 26, 12), trim, 4)


def tea_table(pic, cloth, trim):
    for _ in both_sides(pic):
        stroke(pic, 'M50 30Q40 80 80 112', '#ffc63a', 12)
    paint(pic, circle(0, 20, 112, 24), '#a8602e')
    stroke(pic, 'M-54 -56Q-92 -44 -56 -14M16 -24L44 -62', trim, 9, 4)
    ball(pic, -20, -32, 42, trim)
    ball(pic, -20, -80, 10, cloth)
    paint(pic, 'M48 -16H90Q88 14 69 14Q50 14 48 -16Z', cloth, 4)


def chandelier(pic, cloth, trim):
    stroke(pic, 'M0 -96V40', '#ffc63a', 10)
    for _ in both_sides(pic):
        for reach in (104, 52):
            stroke(pic, f'M0 30Q{reach} 84 {reach} 6', '#ffc63a', 8, 4)
            pic.glow(reach, -26, 36)
            paint(pic, rounded([(reach - 12, -42), (reach + 12, -42), (reach + 22, 0), (reach - 22, 0)], 5), trim, 4)
    paint(pic, star(0, 66, 30, 14, 4), cloth, 4)


# In the order of their numbers: size, and place in the room.
FURNITURE = (
    (rug, 680, 150, 650, 690),
    (sofa, 400, 250, 600, 570),
    (lamp, 200, 410, 190, 500),
    (plant, 290, 360, 1130, 530),
    (tea_table, 240, 250, 900, 620),
    (chandelier, 290, 210, 1120, 105),
)
# Name, view, sky, wall, cloth, trim.
ROOMS = (
    ('INDIA', taj, ('#ff8a5c', '#ffe08a'), '#e0702a', '#c2187a', '#ffc63a'),
    ('LONDON', clock_tower, ('#6a9ad8', '#e4eefc'), '#2f6b52', '#c8283c', '#f6e6c2'),
    ('HAWAII', volcano, ('#35b8ff', '#fff3b8'), '#e8b85c', '#14b0b8', '#ff7a9c'),
    ('NEW YORK', skyline, ('#1a1460', '#d0589c'), '#9a4232', '#3a5ad8', '#ffd23a'),
    ('PARIS', iron_tower, ('#b08af0', '#ffd6e6'), '#c878a8', '#7a3ad0', '#fff0d8'),
)


def bare_room(pic, number):
    _, view, sky, wall, cloth, trim = ROOMS[number]
    pic.path(box(0, 0, 1300, 780), pic.radial(f'{lighter(wall, .3)} 0, {wall} .55, {darker(wall, .45)} 1', 0.5, 0.35, 0.75))
    pic.path(''.join(star(x + 50 * (y // 90 % 2), y, 16, 6, 4) for x in range(0, 1300, 100) for y in range(40, 560, 90)), trim, opacity=0.25)
    pic.path(box(0, 580, 1300, 200), pic.linear('#8a4c24 0, #c98a4b 1'))
    pic.line(''.join(f'M{650 + i * 110} 580L{650 + i * 170} 780' for i in range(-6, 7)), '#5a2c12', 3, opacity=0.5)
    pic.solid(box(-10, 560, 1320, 26), 'pearl', 3, 0)
    window = 'M340 450V190Q340 50 640 50Q940 50 940 190V450Z'
    pic.line(window, INK, 38)
    pic.line(window, '#ffc63a', 28)
    pic.path(window, pic.linear(f'{sky[0]} 0, {sky[1]} 1'), stroke=INK, stroke_width=5)
    with pic.inside(window):
        rays(pic, 640, 380, 420, '#fff', 12, 0.4)
        with pic.at(640, 452):
            view(pic)
    for _ in both_sides(pic, 640):
        paint(pic, 'M280 30H420Q400 200 326 300Q360 400 350 490H280Z', cloth)
        paint(pic, box(274, 288, 62, 20, 10), trim, 4)
    stroke(pic, 'M260 30H1020', '#ffc63a', 12)


def furnished(pic, number):
    bare_room(pic, number)
    for draw, _, _, x, y in FURNITURE:
        with pic.at(x, y):
            draw(pic, *ROOMS[number][4:])


def furnished_room(pic, number):
    with pic.at(0, 0, pic.width / 1300):
        furnished(pic, number)


def item(pic, number, draw):
    with pic.at(pic.width / 2, pic.height / 2):
        draw(pic, *ROOMS[number][4:])


def room_logo(pic, number):
    name, *_, trim = ROOMS[number]
    words(pic, name, 190, 46, min(340, 54 * len(name)), 56, trim, edge=10)


for number in range(len(ROOMS)):
    picture(f'Lounge/room_{number + 1}', 1300, 780, None, number)(bare_room)
    picture(f'Lounge/name_{number + 1}', 380, 100, None, number)(room_logo)
    for package in ('LOUNGE_COLLECTION_ROOMS', 'INFINITE_CHALLENGES'):
        picture(f'packages/{package}/Collection{number + 1}_Image', 1300, 780, None, number)(furnished_room)
    for index, (draw, width, height, _, _) in enumerate(FURNITURE):
        picture(f'Lounge/item_{number + 1}_{index + 1}', width, height, None, number, draw)(item)


# --- The puzzles' pieces: three beside each other in two rows, each with its knobs in its neighbours -----------------

# Whether a piece has a knob (1), a hole (-1) or the puzzle's edge (0) at its top, right, bottom and left.
PIECES = ((0, 1, -1, 0), (0, -1, 1, -1), (0, 0, -1, 1), (1, -1, 0, 0), (-1, 1, 0, 1), (1, 0, 0, -1))


def jigsaw(width, height, knobs):
    """Around the middle. A knob reaches 62 beyond its side."""
    x, y = width / 2, height / 2
    corners = ((-x, -y), (x, -y), (x, y), (-x, y))
    d = f'M{-x} {-y}'
    for i, knob in enumerate(knobs):
        (ax, ay), (bx, by) = corners[i], corners[(i + 1) % 4]
        if knob:
            along = lambda share: f'{(ax + bx) / 2 + (bx - ax) * share:.0f} {(ay + by) / 2 + (by - ay) * share:.0f}'
            d += f'L{along(-0.05)}A34 34 0 1 {int(knob > 0)} {along(0.05)}'
        d += f'L{bx} {by}'
    return d + 'Z'


def piece(pic, knobs):
    """Of tinted glass: the part of the picture that it covers can be guessed."""
    with pic.at(pic.width / 2, pic.height / 2):
        shape = jigsaw(434, 390, knobs)
        pic.path(shape, pic.linear('#0f8f86/.72 0, #06525c/.76 .5, #042c40/.82 1'))
        with pic.inside(shape):
            pic.path(polygon([(-320, 60), (60, -320), (180, -320), (-320, 180)]), '#fff', opacity=0.1)
            pic.line(shape, '#b6ffe6', 18, opacity=0.4)
        pic.line(shape, INK, 11)
        pic.line(shape, '#ffd75a', 6)


for number, knobs in enumerate(PIECES, 1):
    picture(f'packages/LOUNGE_COLLECTION_ROOMS/piece_{number}', 562, 518, None, knobs)(piece)
