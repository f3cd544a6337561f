"""The quest's sea chart and market, the night sky of the infinite challenges, and the chase's dial."""
import math
import random

import icons
import sea_life
from draw import INK, box, circle, picture, rounded, sparkle, star
from hunt_and_story import base, lid
from prizes import compass, shape
from rewards import framed, placed, title
from things import coin, gem

WOOD = '#c98a4b 0, #9a5a26 .5, #6e3a14 1'
SAND = '#fff3c4 0, #f5cf7a .6, #d9a04a 1'


def palm(pic, x, y, size):
    with pic.at(x, y, size / 100):
        pic.line('M0 0Q14 -50 4 -96', INK, 20)
        pic.line('M0 0Q14 -50 4 -96', '#a8682e', 12)
        for turn in (-170, -130, -85, -40, 5):
            with pic.at(4, -96, 1, turn):
                pic.solid('M0 0Q34 -26 70 8Q34 -2 0 0Z', 'green', 3, 0)


def ship(pic, x, y, size):
    with pic.at(x, y, size / 200):
        pic.line('M0 20V-150', INK, 12)
        pic.solid('M8 -140Q100 -80 76 -8L8 -8Z', 'pearl', 5, 0)
        pic.solid('M-8 -118Q-74 -70 -66 -8L-8 -8Z', 'red', 5, 0)
        pic.solid('M-104 6L110 6Q90 66 50 70L-62 70Q-94 56 -104 6Z', pic.linear(WOOD), 5, 3)
        pic.path(''.join(circle(at, 36, 9) for at in (-50, 0, 50)), 'gold', stroke=INK, stroke_width=3)


@picture('Quests/sea', 1920, 1080)
def sea(pic):
    """The islands pass over its middle: what lives here keeps above and below them, where a long phone still shows it."""
    pic.path(box(0, 0, 1920, 1080), pic.radial('#5ff0e0 0, #1fb0d0 .5, #0a5299 1', 0.5, 0.45, 0.75))
    for x, y, rx, ry in ((980, 560, 860, 190), (380, 930, 420, 120), (1560, 930, 430, 130), (1300, 190, 460, 90)):
        pic.path(circle(x, y, rx, ry), '#b0fff0', opacity=0.13)
    pic.line(''.join(f'M{x} 0V1080' for x in range(120, 1920, 240)) + ''.join(f'M0 {y}H1920' for y in range(60, 1080, 240)), '#fff', 2, opacity=0.1)
    pic.path(star(960, 540, 620, 90, 4) + star(960, 540, 380, 70, 4, turn=45), '#fff', opacity=0.07)
    dice = random.Random(17)
    waves = ''.join(f'M{dice.randint(0, 1860)} {dice.randint(40, 1060)}q15 -16 30 0q15 -16 30 0' for _ in range(70))
    pic.line(waves, '#d9fbff', 4, opacity=0.45)
    sea_life.reef(pic, 610, 880, 230, 1)
    sea_life.whale(pic, 1512, 896, 216)
    sea_life.galleon(pic, 1222, 915, 130)
    sea_life.dolphin(pic, 1270, 176, 108, -12)
    sea_life.dolphin(pic, 1358, 204, 84, 4)
    for x, y, size in ((560, 176, 56), (630, 214, 40), (1840, 330, 50), (60, 420, 50)):
        sea_life.gull(pic, x, y, size)


@picture('Quests/island', 440, 270)
def island(pic):
    with pic.at(20, 30):
        pic.path(circle(200, 178, 199, 60), '#d9fbff', opacity=0.35)
        pic.path(circle(200, 180, 186, 48), '#e6ffff', opacity=0.45)
        pic.solid('M30 170Q50 116 150 112Q270 96 346 132Q396 170 340 204Q210 236 80 210Q20 196 30 170Z', pic.linear(SAND), 5, 3)
        pic.path('M70 158Q96 126 160 124Q264 110 326 142Q342 158 316 162Q200 176 96 172Q68 168 70 158Z', pic.linear('#9be85a 0, #3fae3a 1'))
        for x, y, size in ((40, 158, 74), (70, 168, 104), (330, 170, 96), (362, 168, 66)):
            sea_life.palm(pic, x, y, size)
        sea_life.paint(pic, rounded([(104, 206), (112, 188), (132, 184), (146, 206)], 8), '#a99ac0', 4)
        pic.solid(star(282, 200, 15, 7, 5, 3), 'pink', 3, 0)


def trail(pic, is_open):
    """Once it is open, it glitters."""
    for i in range(9):
        x, y = 20 + i * 50, 100 - 80 * math.cos(math.pi * i / 8)
        if is_open:
            pic.glow(x, y, 26)
        pic.solid(circle(x, y, 14 if is_open else 11), 'gold' if is_open else '#0c5f94', 3, 2 if is_open else 0)
        if is_open and i % 2:
            pic.path(sparkle(x + 7, y - 9, 17, 0.14), '#fff')


picture('Quests/trail', 440, 200, None, False)(trail)
picture('Quests/trail_open', 440, 200, None, True)(trail)


@picture('Quests/plank', 200, 110, (44, 44, 44, 44))
def plank(pic):
    pic.solid(box(8, 8, 184, 94, 30), pic.linear(WOOD), 6, 3)
    pic.path(box(18, 18, 164, 74, 22), '#3a1a06', opacity=0.55)


@picture('Quests/paper', 200, 200, (50, 50, 50, 50))
def paper(pic):
    pic.solid(box(8, 8, 184, 184, 30), pic.linear(WOOD), 5, 2)
    pic.path(box(17, 17, 166, 166, 22), pic.linear('#1590b8 0, #0b4f86 1'), stroke='#f5cf7a', stroke_width=3)


@picture('Quests/note', 200, 126, (40, 40, 40, 40))
def note(pic):
    """A leaf of the log, for dark words."""
    pic.solid(box(6, 4, 188, 116, 14), pic.linear('#fffbe8 0, #ffeebc .7, #f0cf8c 1'), 4, 2)
    pic.line(box(13, 11, 174, 102, 9), '#c88a3a', 2)


@picture('Quests/board', 1100, 820)
def board(pic):
    framed(pic, 20, 110, 1060, 690, '#2cc4d4 0, #0f76ac .55, #093d75 1')
    palm(pic, 94, 772, 144)
    ship(pic, 985, 730, 150)
    placed(pic, compass, 200, 550, 112, 216)


@picture('Quests/title', 620, 170)
def quest_title(pic):
    title(pic, 'SEA QUEST', 100, 310, 106, 34)


@picture('Quests/emblem', 200, 200)
def emblem(pic):
    pic.solid(circle(100, 100, 92), pic.linear('#3fd6d8 0, #0a5f9f 1'), 5, 3)
    ship(pic, 100, 122, 132)


def awning(pic, x, y, width, height, stripes):
    step = width / stripes
    for i in range(stripes):
        cloth = f'M{x + i * step:.0f} {y}h{step:.0f}v{height}a{step / 2:.0f} {step / 3:.0f} 0 0 1 {-step:.0f} 0Z'
        pic.solid(cloth, 'pearl' if i % 2 else 'red', 4, 0)


@picture('Quests/stall', 200, 200)
def stall(pic):
    pic.solid(box(28, 50, 144, 132, 8), '#5a2c0c', 5, 0)
    coin(pic, 68, 122, 26)
    gem(pic, 128, 120, 60)
    pic.solid(box(16, 140, 168, 48, 10), pic.linear(WOOD), 5, 3)
    awning(pic, 10, 20, 180, 46, 5)


@picture('Quests/market', 1600, 1020)
def market(pic):
    pic.solid(box(30, 90, 1540, 910, 40), pic.linear(WOOD), 7, 4)
    pic.path(box(62, 120, 1476, 850, 24), pic.linear('#2e1404 0, #5e3010 1'), stroke=INK, stroke_width=5)
    pic.line(''.join(f'M{x} 124V966' for x in range(185, 1500, 123)), '#1c0a00', 4, opacity=0.4)
    awning(pic, 8, 40, 1584, 84, 16)
    title(pic, 'MARKET', 110, 800, 112, 16)


def figure_of_eight(cx, cy, width, height, begin, end):
    """In curves that go on in each other's direction. The crossing lies at a quarter and at three quarters."""

    def at(turn):
        share = 1 + math.sin(turn) ** 2
        return cx + width * math.cos(turn) / share, cy + height * math.sin(turn) * math.cos(turn) / share

    def onward(turn):
        return [(b - a) / 0.002 * step / 3 for a, b in zip(at(turn - 0.001), at(turn + 0.001))]

    count = max(4, round((end - begin) * 24))
    step = (end - begin) * math.tau / count
    turns = [begin * math.tau + i * step for i in range(count + 1)]
    path = 'M%.1f %.1f' % at(turns[0])
    for a, b in zip(turns, turns[1:]):
        (x, y), (dx, dy), (ex, ey), (fx, fy) = at(a), onward(a), at(b), onward(b)
        path += f'C{x + dx:.1f} {y + dy:.1f} {ex - fx:.1f} {ey - fy:.1f} {ex:.1f} {ey:.1f}'
    return path


@picture('Quests/night', 1920, 1080)
def night(pic):
    pic.path(box(0, 0, 1920, 1080), pic.radial('#4a2bc4 0, #1d1170 .55, #080430 1', 0.5, 0.4, 0.8))
    for x, y, colour in ((420, 560, '#00a8ff'), (1500, 560, '#e030c8')):
        pic.glow(x, y, 620, colour, 0.42, 420)
    dice = random.Random(8)
    for _ in range(46):
        pic.twinkle(dice.randint(20, 1900), dice.randint(20, 1060), dice.randint(5, 15))
    neon = lambda *colours: pic.linear('{} 0, {} .5, {} 1'.format(*colours), 60, 0, 1860, 0, True)
    light = neon('#00f6ff', '#8aa0ff', '#ff5cc8')
    tube = (54, '#140a52'), (40, neon('#0878c0', '#3c48b8', '#9a2a98')), (27, light), (8, '#f4f0ff')
    eight = figure_of_eight(960, 560, 900, 1050, 0, 1) + 'Z'
    for width in range(190, 60, -16):
        pic.line(eight, '#8a8cff', width, opacity=0.035)  # of one colour: such a faint gradient would show its steps
    for width, colour in tube:
        pic.line(eight, colour, width)
    for layer, (width, colour) in enumerate(tube):  # one strand passes over the other; each layer hides the last one's ends
        strand = figure_of_eight(960, 560, 900, 1050, 0.7 - layer * 0.004, 0.8 + layer * 0.004)
        pic.line(strand, colour, width, stroke_linecap='butt')


picture('Quests/present_lid', 380, 174, None, 'pink')(lid)


@picture('Quests/present_box', 320, 220)
def present_box(pic):
    """Open, and lit from within."""
    base(pic, 'pink')
    pic.solid(box(14, 10, 292, 46, 14), pic.radial('#fffbe0 0, #ffd75a .35, #8a1a6a 1', 0.5, 0.5, 0.6), 6, 0)


@picture('Quests/infinite_title', 1000, 130)
def infinite_title(pic):
    title(pic, 'INFINITE CHALLENGES', 82, 500, 86, 10)


@picture('Quests/neon_card', 200, 200, (50, 50, 50, 50))
def neon_card(pic):
    pic.solid(box(8, 8, 184, 184, 34), pic.linear('#3b23a8 0, #170b5c 1'), 6, 0)
    pic.line(box(12, 12, 176, 176, 30), pic.linear('#00f6ff 0, #ff5cc8 1'), 6)


@picture('Quests/dial', 200, 200)
def dial(pic):
    shape(pic, circle(100, 100, 92), 'gold')
    pic.path(circle(100, 100, 78), pic.linear('#3d2d5c 0, #14082a 1'), stroke=INK, stroke_width=4)
    for i, colour in enumerate(('#6fe03a', '#d6ff70', '#ffdf57', '#ff9d2e', '#ff4a55')):
        ends = [(100 + 62 * math.cos(a), 104 + 62 * math.sin(a)) for a in (math.radians(-150 + i * 24 + d) for d in (4, 20))]
        pic.line('M%.0f %.0fL%.0f %.0f' % (*ends[0], *ends[1]), colour, 13)
    placed(pic, icons.rocket, 160, 100, 146, 56)


@picture('Quests/needle', 140, 140)
def needle(pic):
    with pic.at(70, 70, 1, -60):
        pic.solid(rounded([(0, -62), (9, 0), (-9, 0)], 3), 'pearl', 3, 0)
    shape(pic, circle(70, 70, 12), 'red', 3, 0)
