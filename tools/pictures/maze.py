"""The maze: a garden of hedges under the moon, with doors in arches of stone."""
import math
import random

import icons
from draw import INK, box, circle, picture, polygon, star
from rewards import framed, placed, scatter, title
from things import crown, gem, gold_star

MAZE = 'packages/MAZE/'
STONE = '#fff0d8 0, #d9b9c4 .5, #8f6fa8 1'
HEDGE = '#35b85a 0, #14803f .3, #07402f 1'
DOORWAY = 'M50 510V200A150 150 0 0 1 350 200V510Z'


def leaves(pic, x, y, width, height, count, seed, size=1):
    dice = random.Random(seed)
    for colour, strength in (('#042a22', 0.35), ('#7fe86a', 0.3), ('#35b85a', 0.5)):
        shapes = ''
        for _ in range(count):
            dx, dy = dice.choice((-1, 1)) * 26 * size, dice.uniform(-18, 18) * size
            at = f'M{x + dice.uniform(0, width):.0f} {y + dice.uniform(0, height):.0f}'
            shapes += f'{at}q{dx / 2:.0f} {dy / 2 - 15 * size:.0f} {dx:.0f} {dy:.0f}q{-dx / 2:.0f} {15 * size - dy / 2:.0f} {-dx:.0f} {-dy:.0f}Z'
        pic.path(shapes, colour, opacity=strength)


def hedge(pic, left, right, top, bottom, fill, bump):
    count = max(1, round((right - left) / bump))
    step = (right - left) / count
    crest = f'q{step / 2:.1f} {-bump * 0.4:.1f} {step:.1f} 0' * count
    pic.path(f'M{left} {bottom}V{top}{crest}V{bottom}Z', pic.linear(fill), stroke='#06261f', stroke_width=4)


def castle(pic, x, y):
    pic.glow(x, y - 70, 260, '#ffd0f0', 0.6)
    for dx, width, height in ((-96, 44, 96), (96, 44, 96), (-48, 52, 128), (48, 52, 128), (0, 62, 160)):
        pic.solid(box(x + dx - width / 2, y - height, width, height), pic.linear(STONE), 3, 0)
        pic.solid(polygon([(x + dx - width * 0.66, y - height), (x + dx, y - height - 62), (x + dx + width * 0.66, y - height)]), 'pink', 3, 0)
        pic.path(box(x + dx - 8, y - height + 20, 16, 28, 8), 'gold', stroke=INK, stroke_width=2)


@picture(MAZE + 'maze_garden', 1920, 1080)
def garden(pic):
    dice = random.Random(5)
    pic.path(box(0, 0, 1920, 1080), pic.linear('#150a4a 0, #43208f .2, #c05ab8 .36, #c05ab8 1'))
    pic.path(''.join(circle(dice.randint(0, 1920), dice.randint(0, 260), dice.choice((1.5, 2, 3))) for _ in range(110)), '#fff', opacity=0.7)
    pic.glow(1680, 230, 190, '#e6f0ff', 0.6)
    pic.path(circle(1680, 230, 54), 'pearl')
    castle(pic, 1450, 380)
    for row, (top, fill) in enumerate(((335, '#3f7f8a 0, #1c3f5e 1'), (372, '#2f9070 0, #103f48 1'), (415, '#2aa060 0, #0a3a38 1'))):
        x = -dice.randint(20, 200)
        while x < 1920:
            length = dice.randint(220, 460)
            hedge(pic, x, x + length, top, 520, fill, 30 + row * 10)
            x += length + 40 + row * 14
    hedge(pic, -20, 1940, 470, 880, HEDGE, 80)
    leaves(pic, 0, 480, 1920, 370, 260, 1)
    pic.path(box(0, 860, 1920, 220), pic.linear('#3a2560 0, #7a5a9e .3, #35205c 1'))
    joints = ''.join(f'M{960 + i * 150} 860L{960 + i * 250} 1080' for i in range(-7, 8)) + 'M0 900H1920M0 960H1920M0 1040H1920'
    pic.line(joints, INK, 4, opacity=0.35)
    for _ in range(16):
        pic.glow(dice.randint(30, 1890), dice.randint(380, 840), 22, '#f4ff9a')


@picture(MAZE + 'maze_thicket', 1920, 1080)
def thicket(pic):
    pic.path(box(0, 0, 1920, 1080), pic.radial('#1c9a4c 0, #0b5a38 .6, #04281f 1', r=0.75))
    leaves(pic, 0, 0, 1920, 1080, 260, 2, 2.4)


@picture(MAZE + 'maze_arch', 400, 540)
def arch(pic):
    for side in (4, 350):
        for row in range(4):
            pic.solid(box(side, 200 + row * 77, 46, 77, 6), pic.linear(STONE), 3, 0)
    for i in range(9):
        a, b = (math.radians(180 + turn * 20) for turn in (i, i + 1))
        corners = [(200 + r * math.cos(t), 200 + r * math.sin(t)) for r, t in ((148, a), (196, a), (196, b), (148, b))]
        pic.solid(polygon(corners), 'gold' if i == 4 else pic.linear(STONE), 3, 0)
    gem(pic, 200, 30, 22)
    pic.solid(box(4, 504, 392, 32, 8), pic.linear(STONE), 3, 0)


def leaf(pic, fill, is_right):
    with pic.group(transform='translate(150 0) scale(-1 1)' if is_right else None):
        wood = 'M0 460V150A150 150 0 0 1 150 0V460Z'
        pic.path(wood, fill)
        with pic.inside(wood):
            pic.line('M38 0V460M76 0V460M113 0V460', INK, 3, opacity=0.35)
            for y in (140, 370):
                pic.solid(box(-10, y, 116, 26, 13), 'gold', 3, 0)
                pic.path(''.join(circle(x, y + 13, 4) for x in (18, 54, 90)), '#7d330a')
            pic.solid(circle(150, 266, 46), 'gold', 4, 3)
            pic.path(circle(150, 256, 13) + polygon([(144, 260), (156, 260), (162, 292), (138, 292)]), INK)
            pic.path(wood, 'none', stroke=INK, stroke_width=6)


for colour in ('red', 'blue', 'purple'):
    picture(f'{MAZE}maze_{colour}_left', 150, 460, None, colour, False)(leaf)
    picture(f'{MAZE}maze_{colour}_right', 150, 460, None, colour, True)(leaf)


@picture(MAZE + 'maze_dead_end', 400, 540)
def dead_end(pic):
    pic.path(DOORWAY, pic.linear('#2c2048 0, #5d4a7e 1'))
    with pic.inside(DOORWAY):
        for row in range(9):
            joints = ''.join(f'M{x + row % 2 * 45} {50 + row * 52}v52' for x in range(30, 400, 90))
            pic.line(f'M0 {50 + row * 52}H400' + joints, INK, 4, opacity=0.6)
    pic.solid(box(188, 300, 24, 204), '#8a5226', 4, 0)
    with pic.at(200, 280, 1, -8):
        pic.solid(box(-96, -62, 192, 124, 14), '#c98a4b', 5, 3)
        pic.line('M-34 -34L34 34M34 -34L-34 34', INK, 28)
        pic.line('M-34 -34L34 34M34 -34L-34 34', '#ff4a55', 18)


@picture(MAZE + 'maze_niche', 400, 540)
def niche(pic):
    pic.path(DOORWAY, pic.radial('#c860e8 0, #5a1ea6 .6, #31086b 1', r=0.7))
    scatter(pic, ((110, 480, 26), (290, 482, 26), (160, 488, 28), (240, 486, 28), (200, 470, 28)))


@picture(MAZE + 'maze_way', 400, 540)
def way(pic):
    pic.path(DOORWAY, pic.linear('#5fc8ff 0, #fff6bf .55, #6fe03a .56, #1fa32a 1'))
    with pic.inside(DOORWAY):
        pic.path('M186 304H214L330 510H70Z', 'gold_pale')
        for corners in ([(50, 130), (160, 250), (160, 316), (50, 470)], [(350, 130), (240, 250), (240, 316), (350, 470)]):
            pic.solid(polygon(corners), pic.linear(HEDGE), 3, 0)
        pic.glow(200, 280, 150)


@picture(MAZE + 'maze_title', 620, 150)
def heading(pic):
    title(pic, 'VORA MAZE', 92, 310, 100, 26)


@picture('KeyGames/maze_board', 200, 120, (48, 48, 48, 48))
def board(pic):
    pic.solid(box(6, 6, 188, 108, 36), 'gold', 5, 2)
    pic.path(box(15, 15, 170, 90, 28), pic.linear('#0f6a48 0, #05301f 1'), stroke=INK, stroke_width=3)


@picture(MAZE + 'maze_frame', 1300, 860)
def frame(pic):
    framed(pic, 10, 10, 1280, 840, '#2cb868 0, #0b5a38 .6, #04281f 1')


def plan(pic, cx, cy, size):
    """A round maze seen from above."""
    with pic.at(cx, cy, size / 100):
        pic.solid(circle(0, 0, 100), 'gold', 4, 3)
        pic.path(circle(0, 0, 90), 'pearl', stroke=INK, stroke_width=2)
        walls = 'M56 0H78M-34 0H-56M0 -56V-78'
        for r, gap in ((78, 90), (56, 320), (34, 130)):
            a, b = (math.radians(gap + side * 1000 / r) for side in (1, -1))
            walls += f'M{r * math.cos(a):.1f} {r * math.sin(a):.1f}A{r} {r} 0 1 1 {r * math.cos(b):.1f} {r * math.sin(b):.1f}'
        pic.line(walls, INK, 14)
        pic.line(walls, '#2cb84a', 9)
        gold_star(pic, 0, 0, 20, ink=2)


@picture(MAZE + 'maze_medal', 480, 520)
def medal(pic):
    plan(pic, 240, 310, 190)
    crown(pic, 240, 90, 96)


@picture('KeyGames/maze_button', 180, 180)
def button(pic):
    plan(pic, 90, 88, 82)
    placed(pic, icons.key, 160, 54, 120, 104)


for name, fill, is_star in (('ahead', 'steel_deep', False), ('special', 'pink', True), ('passed', 'gold', False)):

    @picture(f'{MAZE}maze_stage_{name}', 90, 90, None, fill, is_star)
    def stage(pic, fill, is_star):
        pic.solid(star(45, 45, 42, 32, 8, 4) if is_star else circle(45, 45, 35), fill, 4, 3)
