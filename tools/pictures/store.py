"""The two coin stores, the punch card and the piggy bank."""
import random

import prizes
from draw import INK, box, circle, picture, polygon, rounded, star
from purchase import AMETHYST, EMERALD, RUBY, SAPPHIRE, banner, framed, headline
from things import coin, gold_star, ribbon_text

NIGHT = '#2b2170 0, #171045 1'
ROSE = '#ff8fd0 0, #e0409f .35, #8a1470 1'


def hall(pic, wall, light):
    """A treasury: light from above, arches, and gold along the floor."""
    pic.soft = True
    w, h = pic.width, pic.height
    pic.path(box(0, 0, w, h), pic.linear(wall))
    for x in range(-40, w, 250):
        pic.path(f'M{x} {h}V330a100 100 0 0 1 200 0V{h}Z', pic.linear(f'{light}/.22 0, {light}/0 1'), stroke='#ffd34a', stroke_opacity=0.25, stroke_width=6)
    pic.glow(w / 2, 300, 900, light, 0.4, 420)
    dice = random.Random(7)
    for row in range(3):
        for x in range(-20, w + 40, 46):
            heap = 110 * abs(x - w / 2) / w
            pic.path(circle(x + dice.randint(-14, 14), h - 70 - heap + row * 52 + dice.randint(-10, 10), 38, 30), 'gold', stroke='#7d330a', stroke_width=3)
    pic.path(box(0, h - 260, w, 260), pic.linear('#12001f/0 0, #12001f/.55 1'))


picture('Store/classic_hall', 1920, 1080, None, '#5a0f3c 0, #35083c .6, #1a0428 1', '#ff7ab0')(hall)
picture('Store/modular_hall', 1920, 1080, None, '#0b4f7a 0, #0d2a66 .55, #0a0f3a 1', '#6fe3ff')(hall)


@picture('Store/band', 400, 150, (20, 20, 20, 30))
def band(pic):
    pic.path(box(0, 0, 400, 150), INK)
    pic.path(box(0, 0, 400, 134), pic.linear('#3a1080 0, #1d0440 1'))
    pic.path(box(0, 134, 400, 12), 'gold')


picture('Store/title', 700, 140, None, 'COIN STORE')(banner)
picture('Store/piggy_title', 760, 150, None, 'PIGGY BANK', ROSE)(banner)
picture('Store/punch_title', 940, 160, None, 'PURCHASE CARD', SAPPHIRE)(banner)


def card(pic, face):
    w, h = pic.width, pic.height
    with pic.inside(framed(pic, 0, 0, w, h, 44, face, 8)):
        for turn in range(0, 360, 30):
            with pic.at(w / 2, h * 0.24, turn=turn):
                pic.path(polygon([(0, 0), (-70, -h), (70, -h)]), '#fff', opacity=0.06)
        pic.glow(w / 2, h * 0.24, w * 0.55, '#fff', 0.45)


for name, face in (('blue', SAPPHIRE), ('green', EMERALD), ('red', RUBY), ('black', NIGHT), ('purple', AMETHYST), ('gold', '#ffe27a 0, #e08a12 .5, #7a3206 1')):
    picture(f'Store/card_{name}', 400, 700, None, face)(card)
picture('Store/bonus_card', 580, 780, None, EMERALD)(card)
picture('Store/piggy_board', 1560, 820, None, '#35c6d6 0, #1478b8 .4, #173078 1')(card)
picture('Store/punch_board', 1360, 720, None, RUBY)(card)


@picture('Store/well', 200, 120, (36, 36, 36, 36))
def well(pic):
    pic.path(box(2, 2, 196, 116, 28), '#12001f', fill_opacity=0.62, stroke='#ffd34a', stroke_opacity=0.7, stroke_width=3)


@picture('Store/sign', 90, 300, (40, 44, 40, 44))
def sign(pic):
    framed(pic, 0, 0, 90, 300, 36, ROSE, 4)


@picture('Store/burst', 170, 170)
def burst(pic):
    pic.solid(star(85, 85, 80, 66, 16, 3), 'red', 4, 2)
    pic.line(circle(85, 85, 60), '#ffe9a3', 3)


def ribbon(pic, text, colours):
    ribbon_text(pic, 120, 34, 226, 54, text, colours)


picture('Store/ribbon_popular', 240, 68, None, 'POPULAR', (ROSE, '#4d0552'))(ribbon)
picture('Store/ribbon_best', 240, 68, None, 'BEST VALUE', (RUBY, '#4d0552'))(ribbon)


@picture('Store/arrow', 110, 120)
def arrow(pic):
    pic.solid(rounded([(55, 112), (8, 56), (34, 56), (34, 8), (76, 8), (76, 56), (102, 56)], 7), pic.linear('#f0b8ff 0, #a13cf0 1'), 5, 3)


@picture('Store/hole', 160, 160)
def hole(pic):
    pic.path(circle(80, 80, 72), '#12001f', fill_opacity=0.7, stroke='gold', stroke_width=8)
    pic.path(star(80, 82, 42, 20, 5, 4), '#fff', opacity=0.16)


@picture('Store/punch', 160, 160)
def punch(pic):
    pic.solid(circle(80, 80, 72), 'green', 5, 4)
    gold_star(pic, 80, 80, 104)


@picture('Store/cover', 160, 190)
def cover(pic):
    face = box(3, 3, 154, 184, 24)
    pic.path(face, pic.linear('#ffffff 0, #c9d0e6 .45, #8d96b8 1', 0, 0, 1, 1), stroke='#4a4f78', stroke_width=4)
    with pic.inside(face):
        for x in range(-190, 160, 36):
            pic.path(polygon([(x, 190), (x + 14, 190), (x + 204, 0), (x + 190, 0)]), '#fff', opacity=0.3)
    coin(pic, 80, 95, 46)


@picture('Store/piggy', 700, 620)
def piggy(pic):
    skin = pic.radial('#ffe0f2 0, #ff9bd2 .45, #e0479f .85, #b02a80 1', 0.4, 0.3, 0.8)
    pic.glow(340, 585, 300, '#12001f', 0.6, 34)
    for x, y, r in ((250, 70, 38), (440, 56, 30), (340, 110, 62)):
        coin(pic, x, y, r)
    prizes.stroke(pic, 'M92 350C20 350 14 270 56 272C92 276 70 330 22 306', '#ff9bd2', 16, 7)
    for x in (220, 440):
        pic.solid(box(x, 470, 76, 104, 28), 'pink', 8, 3)
    pic.solid('M520 230Q540 120 604 122Q636 190 596 280Z', 'pink', 8, 3)
    body = circle(346, 350, 270, 200)
    pic.solid(body, skin, 9, 6)
    for x in (150, 370):
        pic.solid(box(x, 492, 88, 104, 32), skin, 8, 3)
        pic.path(box(x + 4, 566, 80, 26, 13), '#8a1470')
    pic.gloss(body, 290, 220, 160, 54, 0.6)
    pic.solid(box(262, 176, 150, 22, 11), '#3a0630', 4, 0)
    pic.solid('M420 232Q410 116 484 104Q538 170 512 250Z', skin, 8, 3)
    pic.path('M446 214Q442 152 478 136Q506 178 494 222Z', '#d0328c')
    pic.solid(circle(606, 378, 70, 58), skin, 8, 4)
    pic.path(circle(590, 378, 10, 19) + circle(630, 378, 10, 19), '#8a1470')
    for x, size in ((486, 1), (566, 0.8)):
        pic.path(circle(x, 296, 27 * size, 34 * size), '#fff', stroke=INK, stroke_width=6)
        pic.path(circle(x + 7, 299, 15 * size, 20 * size), INK)
        pic.path(circle(x + 2, 290, 6 * size), '#fff')
    pic.path(circle(440, 386, 40, 28), '#ff5aa8', opacity=0.55)
    pic.line('M468 440Q510 486 560 462', INK, 9)
    belly = circle(262, 378, 138, 116)
    pic.solid(belly, 'gold', 7, 4)
    glass = circle(262, 378, 120, 98)
    pic.path(glass, pic.radial('#b02a80 0, #5a0c50 .7, #34063a 1', 0.5, 0.7, 0.7), stroke='#5e2406', stroke_width=5)
    with pic.inside(glass):
        for x, y, r in ((170, 440, 34), (352, 440, 34), (214, 412, 36), (310, 410, 36), (262, 392, 38), (196, 466, 36), (262, 450, 40), (328, 468, 36)):
            coin(pic, x, y, r)
        pic.path('M150 300H250L170 480H90Z', '#fff', opacity=0.2)
        pic.path('M272 290H296L216 480H192Z', '#fff', opacity=0.14)
    pic.line('M166 344Q186 300 232 292', '#fff', 9, opacity=0.85)
    for x, y, size in ((90, 170, 30), (660, 220, 22), (40, 470, 20)):
        pic.twinkle(x, y, size)


@picture('Desk/store_announcement', 400, 780)
def announcement(pic):
    card(pic, ROSE)
    with pic.at(40, 40, 1.6):
        prizes.piggy(pic)
    for text, y, width in (('YOUR PIGGY', 400, 310), ('SAVES WITH', 480, 310), ('EVERY SPIN', 560, 310)):
        headline(pic, text, 200 - width / 2, y, width, 52, 'pearl', 6)
    ribbon_text(pic, 200, 690, 290, 70, 'TAKE A LOOK', (SAPPHIRE, '#0a1450'))
