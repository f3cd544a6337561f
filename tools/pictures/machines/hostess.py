"""Ruby, the hostess of the machine that everybody plays first. Around her own face, as people.py has it."""
import random

import people
from draw import INK, circle, sparkle
from machines.brush import both_sides, darker, lighter, paint
from things import gem

SKIN, GLOVE = '#f6bd92', '#6a22a0'
GOWN = '#ff9a9a 0, #ff3048 .22, #d80c34 .55, #86042a 1'
NECKLINE = 'M-88 208C-68 184 -28 180 -2 204C24 180 64 184 86 208'


def arm(pic, upper, glove):
    """Its upper part is bare."""
    people.limb(pic, upper, SKIN, 38)
    pic.line(glove, INK, 52)
    pic.line(glove, pic.linear(f'{lighter(GLOVE, .35)} 0, {GLOVE} .5, {darker(GLOVE, .45)} 1', 0, 0, 1, 0), 40)
    pic.line(glove, lighter(GLOVE, 0.6), 7, opacity=0.8, transform='translate(-8 -6)')


def long_hair(pic):
    hair = 'M-6 -130C78 -138 128 -86 116 -14C112 30 158 62 144 124C134 168 160 200 132 244C112 276 66 268 58 232C40 190 60 150 40 112H-52C-84 122 -122 92 -112 48C-106 18 -124 -8 -112 -52C-96 -104 -58 -126 -6 -130Z'
    pic.solid(hair, pic.linear('#b0506a 0, #5c1c46 .4, #2a0a30 1'), 6, 4)
    waves = 'M100 36Q134 88 112 134Q96 178 122 222M80 86Q100 130 86 168Q76 204 92 244M-104 30Q-118 64 -88 100'
    pic.line(waves, '#e88aa0', 6, opacity=0.65)


def fringe(pic):
    wave = 'M-84 30C-116 -62 -68 -124 4 -122C78 -120 114 -62 94 30C100 60 116 74 108 104C84 88 74 54 78 16C76 -22 52 -54 14 -76C-22 -62 -66 -46 -78 -12C-84 0 -82 14 -84 30Z'
    pic.solid(wave, pic.linear('#d06a80 0, #7a2450 .4, #3a1040 1'), 5, 3)
    pic.line('M8 -82Q-40 -96 -74 -50M24 -78Q78 -66 88 0M-54 -98Q-10 -116 38 -102M44 -84Q84 -60 92 -20', '#f4a8b4', 6, opacity=0.7)


def tiara(pic):
    with pic.at(8, -104, 1, 4):
        paint(pic, 'M-62 22Q0 -6 62 22L56 4L38 8L30 -22L12 -4L0 -40L-12 -4L-30 -22L-38 8L-56 4Z', 'gold')
        gem(pic, 0, -6, 30, 'red')
        pic.path(circle(-31, -20, 5) + circle(31, -20, 5), '#ff5a70', stroke=INK, stroke_width=2)


def gown(pic):
    shape = NECKLINE + 'C98 262 74 304 66 342C72 384 116 418 126 490C136 590 116 700 172 860H-132C-88 720 -124 590 -112 490C-102 418 -64 384 -62 342C-70 304 -98 262 -88 208Z'
    pic.solid(shape, pic.linear(GOWN, 0, 0, 1, 0), 7, 4)
    chance = random.Random(4)
    with pic.inside(shape):
        pic.path('M62 330C84 430 34 560 74 880H260V300Z', '#3a0016', opacity=0.3)
        pic.path('M-70 340C-114 420 -104 520 -114 600L-64 880C-74 640 -88 480 -30 350Z', '#fff', opacity=0.18)
        pic.line('M-70 372Q0 404 72 372M-84 408Q10 446 92 400M-100 446Q20 500 112 436', '#86042a', 5, opacity=0.6)
        sequins = [(chance.randrange(-114, 134), chance.randrange(216, 720), chance.choice((2, 3, 4))) for _ in range(170)]
        pic.path(''.join(circle(*each) for each in sequins), '#ffd8b8', opacity=0.8)
        glints = ((-60, 262, 12), (44, 300, 10), (-70, 476, 16), (30, 520, 12), (84, 600, 14), (-50, 640, 12), (10, 450, 9))
        pic.path(''.join(sparkle(*each) for each in glints), '#fff')
        paint(pic, 'M-80 326Q0 358 80 326V350Q0 382 -80 350Z', 'gold', 3)
    pic.line(NECKLINE, INK, 15)
    pic.line(NECKLINE, 'gold_pale', 8)
    gem(pic, 0, 356, 40, 'red')


def shoulders(pic):
    chest = 'M-28 96C-40 120 -92 120 -108 148C-116 172 -98 214 -88 230H86C98 214 116 172 108 148C92 120 40 120 28 96Z'
    pic.solid(chest, pic.linear(f'{lighter(SKIN, .35)} 0, {SKIN} .6, {darker(SKIN, .12)} 1'), 6, 0)
    pic.path('M-28 96C-24 130 24 130 28 96L34 112Q0 152 -34 112Z', darker(SKIN, 0.3), opacity=0.7)
    pic.line('M-58 140Q-34 150 -18 144M58 140Q34 150 18 144', darker(SKIN, 0.28), 4)


def necklace(pic):
    pic.line('M-46 122Q0 176 46 122', INK, 15)
    pic.line('M-46 122Q0 176 46 122', 'gold', 9)
    for x, y, size in ((-34, 138, 24), (34, 138, 24), (-17, 150, 28), (17, 150, 28), (0, 166, 44)):
        gem(pic, x, y, size, 'red')


def offered_ruby(pic):
    with pic.at(-172, 152, 1, -10), pic.group(transform='scale(-1 1)'):
        people.open_hand(pic, GLOVE)
    pic.line('M-188 194L-154 196', INK, 22)
    pic.line('M-188 194L-154 196', 'gold', 12)
    pic.glow(-178, 68, 100, '#ff8a8a', 0.9)
    gem(pic, -178, 70, 104, 'red')
    pic.twinkle(-146, 38, 34)


def hostess(pic):
    """From head to knees."""
    long_hair(pic)
    arm(pic, 'M92 166L126 214', 'M130 222C166 270 176 318 112 366')
    with pic.at(104, 370, 0.8, -40):
        people.fist(pic, GLOVE)
    arm(pic, 'M-92 166L-118 218', 'M-120 228C-140 280 -176 262 -170 188')
    shoulders(pic)
    gown(pic)
    necklace(pic)
    offered_ruby(pic)
    people.neck(pic, SKIN)
    people.head(pic, SKIN, '#2f9a5a', '#4a1838', True)
    people.smile(pic, '#d8102e')
    fringe(pic)
    tiara(pic)
    for x in (-82, 84):
        gem(pic, x, 56, 30, 'red')


def closed_eyes(pic):
    """Lie over hers for a moment."""
    for _ in both_sides(pic):
        pic.path('M6 8C8 -16 24 -25 36 -23C52 -20 60 -3 57 10C47 28 20 29 6 8Z', darker(SKIN, 0.08))
        pic.line('M7 9Q30 28 55 11M51 16L60 22M55 10L67 13', INK, 6)
