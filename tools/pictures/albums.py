"""The album: its wall and shelf, book and frames, the envelopes, the genies, the ranking and the claw machine."""
import random

from draw import INK, box, circle, picture, polygon, rounded, star
from machines.brush import ball, both_sides, darker, eye, lighter, paint, rays, shine, stroke
from prizes import paint as hue
from prizes import shape
from rewards import framed, placed, title
from things import crown, gem, gold_star

import people
import pets
import prizes

BASE = 'packages/STAMP_ALBUM_BASE/'


def perforated(width, height, inset=3, step=21, r=6):
    """The outline of a stamp."""
    corners = [(inset, inset), (width - inset, inset), (width - inset, height - inset), (inset, height - inset)]
    path = f'M{inset} {inset}'
    for (ax, ay), (bx, by) in zip(corners, corners[1:] + corners[:1]):
        length = abs(bx - ax) + abs(by - ay)
        count = round(length / step)
        at = lambda way: f'{ax + (bx - ax) * way / length:.1f} {ay + (by - ay) * way / length:.1f}'
        for i in range(1, count):
            path += f'L{at(i * length / count - r)}A{r} {r} 0 0 0 {at(i * length / count + r)}'
        path += f'L{bx} {by}'
    return path + 'Z'


def stamp_frame(pic, colour):
    pic.path(perforated(210, 250), hue(pic, colour), stroke=INK, stroke_width=4, stroke_linejoin='round')
    if colour == 'ice':
        for x in (22, 188):
            gem(pic, x, 22, 34)


for kind, colour in (('regular', 'pearl'), ('diamond', 'ice'), ('glossy', 'rainbow')):
    picture(f'Albums/frame_{kind}', 210, 250, None, colour)(stamp_frame)


@picture('Albums/slot', 210, 250)
def slot(pic):
    pic.path(perforated(210, 250), '#fff', fill_opacity=0.45, stroke='#fff', stroke_width=3)
    pic.path(box(24, 42, 162, 152, 12), 'none', stroke='#fff', stroke_width=4, stroke_dasharray='12 9')


@picture('Albums/plate', 60, 40, (18, 18, 18, 18))
def plate(pic):
    pic.path(box(0, 0, 60, 40, 16), '#fff')


@picture('Albums/bubble', 660, 310)
def bubble(pic):
    """What the genie says, who stands below."""
    body = 'M60 10H600Q650 10 650 60V210Q650 260 600 260H372L330 300L288 260H60Q10 260 10 210V60Q10 10 60 10Z'
    pic.shadow(body, 6, 6)
    pic.solid(body, pic.linear('#fff 0, #fff6e6 .6, #f4dcc0 1'), 7, 0)
    pic.line(body, '#ffb92a', 6)


def ribbon(pic, colour):
    shape(pic, rounded([(6, 6), (234, 6), (218, 36), (234, 66), (6, 66), (22, 36)], 5), colour, 4)


for colour in ('gold', 'red'):
    picture(f'Albums/ribbon_{colour}', 240, 72, (30, 0, 30, 0), colour)(ribbon)


def card(pic, colour):
    framed(pic, 8, 8, 284, 284, f'{lighter(colour, .2)} 0, {darker(colour, .55)} 1', 44, False)


for name, colour in (('teal', '#0e8c8c'), ('glossy', '#c23ad8')):
    picture(f'Albums/card_{name}', 300, 300, (60, 60, 60, 60), colour)(card)


@picture('Albums/cover', 300, 300, (70, 70, 70, 70))
def cover(pic):
    paint(pic, box(8, 8, 284, 284, 40), '#a3202e', 7)
    for corner in ('', 'translate(300 0) scale(-1 1)', 'translate(0 300) scale(1 -1)', 'translate(300 300) scale(-1 -1)'):
        with pic.group(transform=corner or None):
            shape(pic, 'M8 66V48Q8 8 48 8H66Z', 'gold', 3)


def page(pic, side):
    stops = '#f3ddae 0, #fff6dc .08, #fdeec8 .86, #b8894a 1'
    outline = rounded([(3, 3), (757, 3), (757, 857), (3, 857)], [26, 0, 0, 26])
    with pic.group(transform='translate(760 0) scale(-1 1)' if side == 'right' else None):
        pic.path(outline, pic.linear(stops, 0, 0, 1, 0), stroke='#5e2a12', stroke_width=4)
        pic.path(box(24, 22, 702, 816, 16), 'none', stroke='#d9ae62', stroke_width=3, stroke_dasharray='16 10')


for side in ('left', 'right'):
    picture(f'Albums/page_{side}', 760, 860, None, side)(page)


@picture(BASE + 'wall', 1920, 1080)
def wall(pic):
    pic.path(box(0, 0, 1920, 1080), pic.radial('#1fa8a0 0, #0b5f6e .55, #062a45 1', r=0.75))
    chance = random.Random(4)
    for column in range(10):
        for row in range(5):
            with pic.at(column * 210 - 40 + row % 2 * 90, row * 240 - 60, 0.62, chance.randint(-25, 25)):
                pic.path(perforated(210, 250), '#fff', opacity=0.05)
    pic.glow(960, 330, 900, '#b8fff0', 0.35, 420)


@picture(BASE + 'shelf', 2600, 420)
def shelf(pic):
    """The collections stand on its top, the buttons before its boards."""
    pic.path(box(0, 0, 2600, 420), pic.linear('#c27a3c 0, #8a4a20 .16, #6e3414 .6, #40180a 1'))
    pic.path(box(0, 0, 2600, 46), pic.linear('#8a4a20 0, #d9924c .7, #f0b470 1'))
    pic.line(''.join(f'M{x} {y}h{300 + x % 170}' for x, y in ((60, 12), (520, 26), (900, 14), (1330, 30), (1700, 12), (2150, 24))), '#6e3414', 3, opacity=0.35)
    pic.path(box(0, 46, 2600, 14), 'gold', stroke=INK, stroke_width=4)
    pic.path(box(0, 62, 2600, 26), pic.linear('#1c0602/.6 0, #1c0602/0 1'))
    pic.path(box(-40, 100, 2680, 210), pic.linear('#4a200c 0, #7d4018 .12, #8a4a20 .3, #5e2c10 1'), stroke='#2a0e04', stroke_width=6)
    boards = range(22, 2600, 142)
    pic.line(''.join(f'M{x} 106V304' for x in boards), '#2a0e04', 4, opacity=0.45)
    pic.line(''.join(f'M{x + 5} 108V302' for x in boards), '#e0a060', 2, opacity=0.3)
    pic.path(box(0, 306, 2600, 8), '#d9924c', opacity=0.7)
    pic.path(box(0, -4, 2600, 6), INK)


def heading(pic, text, size, over_frame=False):
    title(pic, text, size, 450, 112, 14, over_frame=over_frame)


for path, *looks in (
    (BASE + 'album_title', 'STAMP ALBUM', 104),
    (BASE + 'golden_title', 'GOLDEN ROUND', 96),
    ('packages/STAMPS_MASTER/master_title', 'STAMPS MASTER', 84, True),
    ('packages/CLAW_REDEEM/claw_title', 'LUCKY CLAW', 104, True),
    ('packages/WILD_GENIE/genie_title', 'WILD GENIE', 104),
    ('packages/WILD_GENIE/diamond_title', 'DIAMOND GENIE', 92),
):
    picture(path, 900, 170, None, *looks)(heading)


def closed_book(pic, colour):
    with pic.at(260, 260, 1, -7):
        shape(pic, box(-170, -200, 360, 420, 26), 'paper', 7)
        paint(pic, box(-190, -220, 364, 416, 26), colour, 7)
        pic.path(box(-190, -220, 56, 416, 22), INK, opacity=0.25)
        with pic.at(-86, -140):
            stamp_frame(pic, 'pearl')
            pic.path(box(22, 22, 166, 206, 8), 'blue')
            gold_star(pic, 105, 128, 130)
    pic.twinkle(420, 60, 40)


picture(BASE + 'book', 520, 520, None, '#b8283a')(closed_book)
picture(BASE + 'golden_book', 520, 520, None, 'gold')(closed_book)


# --- Envelopes -----------------------------------------------------------------------------------------------------


def envelope_inside(pic):
    pic.solid(box(10, 10, 600, 380, 28), 'purple_deep', 7, 0)
    pic.glow(310, 60, 280, ry=130)


picture('packages/ENVELOPES/inside', 620, 400)(envelope_inside)


def envelope_front(pic, colour, edges):
    """The pocket. The stamps come out of its notch, which the flap fills as long as it is closed."""
    front = 'M10 34Q10 8 30 22L288 214Q310 230 332 214L590 22Q610 8 610 34V362Q610 390 582 390H38Q10 390 10 362Z'
    shape(pic, front, colour, 7)
    with pic.inside(front):
        for part, edge in enumerate(edges):
            pic.path(box(22, 22, 576, 356, 18), 'none', stroke=edge, stroke_width=17, stroke_dasharray='34 68', stroke_dashoffset=part * 51)
        pic.path('M10 390L270 190Q310 160 350 190L610 390Z', '#fff', opacity=0.22)
        pic.line('M24 380L270 192M596 380L350 192', INK, 4, opacity=0.25)


def envelope_flap(pic, colour, is_scaly=False):
    flap = rounded([(8, 10), (612, 10), (310, 246)], 24)
    shape(pic, flap, colour, 6)
    with pic.inside(flap):
        if is_scaly:
            scales = ''.join(f'M{x + y % 2 * 20} {y * 22 + 8}a20 20 0 0 0 40 0' for y in range(11) for x in range(-10, 620, 40))
            pic.line(scales, '#0b6a24', 4, opacity=0.6)
        pic.line(rounded([(44, 24), (576, 24), (310, 226)], 20), 'gold_pale', 5, opacity=0.8)


def seal(pic, wax, sign):
    shape(pic, star(90, 92, 80, 70, 14, 8), wax, 6)
    pic.path(circle(90, 92, 54), 'none', stroke=INK, stroke_width=4, opacity=0.35)
    with pic.at(90, 90):
        sign(pic)


def dragons_sign(pic):
    with pic.at(-88, -104, 0.53):
        pets.portrait(pic, 'dragon1', pets.GREEN, 1)


for kind, body, edges, wax, sign in (
    ('star', 'paper', ('#f0455a', '#3a86e8'), 'gold', lambda pic: gold_star(pic, 0, 0, 84, 'pearl', 4, False)),
    ('diamond', 'ice', ('#ff6ac8', '#ffffff'), 'pink', lambda pic: gem(pic, 0, 0, 88)),
    ('dragon', 'orange', ('#ffe08a', '#c2341a'), 'gold', dragons_sign),
    ('collection', 'paper', ('#17b0a0', '#ffb92a'), 'red', lambda pic: gold_star(pic, 0, 0, 84, 'pearl', 4, False)),
    ('gold', 'gold', ('#fff6bf', '#e8233a'), 'red', lambda pic: crown(pic, 0, 0, 92, 4)),
    ('glossy', 'rainbow', ('#ffffff', '#ff77fa'), 'pink', lambda pic: gold_star(pic, 0, 0, 84, 'pearl', 4, False)),
):
    picture(f'packages/ENVELOPES/body_{kind}', 620, 400, None, body, edges)(envelope_front)
    picture(f'packages/ENVELOPES/seal_{kind}', 180, 184, None, wax, sign)(seal)
for name in ('green', 'blue', 'purple', 'red', 'gold', 'teal'):
    picture(f'packages/ENVELOPES/flap_{name}', 620, 260, None, name)(envelope_flap)
picture('packages/ENVELOPES/flap_dragon', 620, 260, None, 'green', True)(envelope_flap)


@picture('packages/ENVELOPES/peeping', 520, 290)
def peeping(pic):
    """What looks out of an envelope that opens."""
    signs = (lambda: gem(pic, 105, 122, 120, 'green'), lambda: crown(pic, 105, 120, 130, 5), lambda: gold_star(pic, 105, 122, 140))
    for x, y, turn, face, sign in zip((20, 300, 155), (50, 12, 14), (-14, 14, 0), ('pink', 'blue', 'purple'), signs):
        with pic.at(x, y, 1, turn):
            stamp_frame(pic, 'pearl')
            pic.path(box(20, 22, 170, 206, 8), face)
            sign()


def ground(pic, colour, edge):
    """In the colour of its rarity: light where the envelope lies, dark towards the edges."""
    pic.soft = True
    tones = f'{lighter(colour, .6)} 0, {lighter(colour, .12)} .2, {darker(colour, .12)} .5, {edge} 1'
    pic.path(box(0, 0, 480, 270), pic.radial(tones, 240, 150, 290, True))


for name, colour, edge in (
    ('green', '#12b45a', '#08403c'), ('blue', '#1480f0', '#0a1e66'), ('purple', '#9a2cf0', '#380a70'),
    ('red', '#f0283c', '#5c0838'), ('gold', '#ff9d12', '#96203c'),
):
    picture(f'packages/ENVELOPES/ground_{name}', 480, 270, None, colour, edge)(ground)


@picture('packages/ENVELOPES/burst', 512, 512)
def burst(pic):
    pic.soft = True
    rays(pic, 256, 256, 254, '#fff0b0', 18, 0.75)
    pic.glow(256, 256, 150)


# --- Genies --------------------------------------------------------------------------------------------------------


def genie(pic, skin, cloth, metal):
    with pic.at(230, 0):
        paint(pic, 'M-84 380Q-110 500 -20 520Q30 540 -96 572Q96 560 60 480Q100 440 84 380Z', skin, 6)
        placed(pic, lambda pic: prizes.lamp(pic, metal, 'pearl'), 200, -20, 590, 190)
        paint(pic, 'M-128 262Q0 206 128 262Q120 330 84 396H-84Q-120 330 -128 262Z', skin, 6)
        pic.line('M0 300V352M-52 316Q0 344 52 316', darker(skin, 0.3), 5)
        paint(pic, box(-94, 376, 188, 38, 16), cloth, 5)
        pic.solid(circle(0, 396, 17), 'gold', 4, 2)
        for side in both_sides(pic):
            people.limb(pic, f'M118 272Q186 334 112 344L30 {328 + 8 * side}', skin, 44)
            paint(pic, box(60, 306, 28, 58, 10), 'gold', 4)
        for _ in both_sides(pic):
            with pic.at(-22, 330, 0.8):
                people.fist(pic, lighter(skin, 0.12))
        with pic.at(0, 170, 0.96):
            people.neck(pic, skin)
            for _ in both_sides(pic):
                pic.line(circle(90, 42, 13), INK, 11)
                pic.line(circle(90, 42, 13), '#ffdf57', 5)
            people.head(pic, skin, '#f0a01c', '#2a1a4e', False)
            people.smile(pic)
            paint(pic, 'M-12 82Q0 90 12 82Q18 124 -10 134Q4 110 -12 82Z', '#3a2468', 4)
            paint(pic, 'M0 36Q-30 22 -54 42Q-72 56 -88 36Q-80 66 -50 60Q-16 56 0 46Q16 56 50 60Q80 66 88 36Q72 56 54 42Q30 22 0 36Z', '#3a2468', 4)
        paint(pic, 'M-88 126Q-122 34 0 26Q122 34 88 126Q0 96 -88 126Z', cloth, 6)
        pic.line('M-90 80Q-30 80 0 108Q30 80 90 80M-70 54Q-20 50 0 66Q20 50 70 54', INK, 4, opacity=0.4)
        paint(pic, 'M0 78Q-26 28 26 6Q30 46 0 78Z', '#ffffff', 4)
        gem(pic, 0, 90, 50, 'red' if metal == 'gold' else 'blue')


picture('packages/WILD_GENIE/genie', 460, 690, None, '#38c8b8', '#b03ae0', 'gold')(genie)
picture('packages/WILD_GENIE/diamond_genie', 460, 690, None, '#e07af0', '#6cc8f5', 'ice')(genie)


# --- The ranking ---------------------------------------------------------------------------------------------------


@picture('packages/STAMPS_MASTER/podium', 560, 330)
def podium(pic):
    for place, x, top, metal in ((2, 8, 110, 'steel'), (3, 372, 160, 'bronze'), (1, 190, 50, 'gold')):
        shape(pic, box(x, top, 180, 322 - top, 14), metal, 6)
        prizes.letters(pic, str(place), x + 90 - (16 if place == 1 else 26), top + 72, 32 if place == 1 else 52, 68)
    crown(pic, 280, 260, 90, 4)


def row(pic, colour):
    paint(pic, box(4, 4, 112, 80, 22), colour, 3)


picture('packages/STAMPS_MASTER/row', 120, 88, (30, 30, 30, 30), '#1a5f86')(row)
picture('packages/STAMPS_MASTER/own_row', 120, 88, (30, 30, 30, 30), '#d9800f')(row)


# --- The claw machine ----------------------------------------------------------------------------------------------

CLAW = 'packages/CLAW_REDEEM/'
BALLS = ('#ffd82a', '#ff8a1e', '#4ad03a', '#2a8af0', '#f03a4a', '#ff6ac8', '#9a3ae8')


@picture(CLAW + 'cabinet', 1040, 1040)
def cabinet(pic):
    framed(pic, 10, 60, 1020, 970, '#ff6ac8 0, #8a0f86 1')
    window = box(80, 180, 880, 600, 30)
    pic.solid(window, pic.linear('#16306e 0, #2a6ad8 .7, #6cd8ff 1'), 8)
    with pic.inside(window):
        rays(pic, 520, 760, 700, '#fff', 16, 0.3)
        chance = random.Random(2)
        for layer, y in enumerate((690, 750)):
            for x in range(100 + layer * 45, 980, 94):
                with pic.at(x, y + chance.randint(-14, 14), 1, chance.randint(-50, 50)):
                    ball(pic, 0, 0, 50, chance.choice(BALLS))
                    pic.line('M-50 0H50', INK, 4)
        pic.path('M560 180H700L380 780H240Z', '#fff', opacity=0.07)
    shape(pic, box(70, 810, 900, 180, 40), 'black', 6)


def claw(pic, metal):
    shape(pic, box(102, 0, 16, 470, 4), 'steel', 4)
    with pic.at(110, 0):
        for _ in both_sides(pic):
            shape(pic, 'M14 470Q98 478 96 550Q90 600 46 624Q70 586 68 550Q62 510 8 502Z', metal)
    shape(pic, circle(110, 478, 36), metal)
    shape(pic, circle(110, 478, 13), 'red', 3, 2)


for metal in ('steel', 'gold', 'ice'):
    picture(f'{CLAW}claw_{metal}', 220, 634, None, metal)(claw)


def half_ball(pic, colour, is_top):
    paint(pic, 'M8 130A122 122 0 0 1 252 130Z' if is_top else 'M8 8A122 122 0 0 0 252 8Z', colour, 6)
    if is_top:
        shine(pic, 'M50 90Q66 48 110 36', 12)


for number, colour in enumerate(BALLS, 1):
    picture(f'{CLAW}top_{number}', 260, 138, None, colour, True)(half_ball)
    picture(f'{CLAW}bottom_{number}', 260, 138, None, darker(colour, 0.15), False)(half_ball)


@picture(CLAW + 'stick', 80, 150)
def stick(pic):
    shape(pic, box(32, 50, 16, 92, 6), 'steel', 4)
    ball(pic, 40, 40, 32, '#f03a4a')


@picture(CLAW + 'minus', 100, 100)
def minus(pic):
    shape(pic, circle(50, 50, 42), 'red', 5)
    pic.solid(box(26, 42, 48, 16, 6), '#fff', 3, 0)
