"""The wheels of fortune, the chests that are found while spinning, and the clubs' daily bonus."""
import math

from clubs import crest
from draw import INK, box, circle, picture, rounded, star
from prizes import shape
from rewards import framed, plate, slot_for_amount, title
from things import coin, gem, gold_star

# --- Wheels --------------------------------------------------------------------------------------------------------


def point(centre, r, degrees):
    """Degrees with the clock, from the top."""
    return round(centre + r * math.sin(math.radians(degrees)), 1), round(centre - r * math.cos(math.radians(degrees)), 1)


def sector(centre, inner, outer, begin, end):
    a, b, c, d = (point(centre, r, turn) for r, turn in ((outer, begin), (outer, end), (inner, end), (inner, begin)))
    return f'M{a[0]} {a[1]}A{outer} {outer} 0 0 1 {b[0]} {b[1]}L{c[0]} {c[1]}A{inner} {inner} 0 0 0 {d[0]} {d[1]}Z'


def ring(pic, outer, count, hues):
    centre, step = outer + 10, 360 / count
    for i in range(count):
        pic.path(sector(centre, 1, outer, (i - 0.5) * step, (i + 0.5) * step), hues[i % len(hues)], stroke='#ffdf57', stroke_width=5)
    pic.path(circle(centre, centre, outer), pic.radial('#14002b/.55 0, #14002b/.2 .65, #fff/.2 1'), stroke=INK, stroke_width=14)
    pic.path(circle(centre, centre, outer), 'none', stroke='gold', stroke_width=8)


def lit_sector(pic, inner, outer, half):
    wedge = sector(470, inner, outer, -half, half)
    pic.path(wedge, '#fff', opacity=0.25)
    pic.line(wedge, '#fffbe6', 12)


CANDY = ('#e8234a', '#1d7fe8', '#8b2fe0', '#17a345')
for name, outer, count, hues in (
    ('outer', 450, 12, CANDY),
    ('middle', 290, 8, ('#e9800f', '#b3157f')),
    ('inner', 200, 4, ('#0f9ea8', '#3b2bb8')),
    ('plain', 450, 8, CANDY),
):
    picture(f'Wheels/{name}', 2 * outer + 20, 2 * outer + 20, None, outer, count, hues)(ring)
for name, inner, outer, half in (('outer', 300, 446, 15), ('middle', 206, 286, 22.5), ('inner', 114, 196, 45)):
    picture(f'Wheels/{name}_lit', 940, 940, None, inner, outer, half)(lit_sector)


def jackpots_wedge(pic, inner, outer, half):
    """In gold, laid over one wedge of a ring. The wheel's middle lies below the picture."""
    wedge, middle = sector(0, inner, outer, -half, half), pic.width / 2
    with pic.at(middle, outer + 6):
        pic.path(wedge, pic.radial('#f08a0c 0, #ffb81f .72, #ffe06a 1', 0, 0, outer, True), stroke='#fffbe6', stroke_width=6)
        with pic.inside(wedge):
            pic.path(''.join(sector(0, 1, outer, turn, turn + 3) for turn in range(-45, 45, 6)), '#fff', opacity=0.2)


for name, width, height, inner, outer, half in (
    ('outer', 250, 170, 299, 441, 15), ('middle', 236, 126, 205, 282, 22.5), ('inner', 300, 126, 112, 192, 45)
):
    picture(f'Wheels/{name}_jackpot', width, height, None, inner, outer, half)(jackpots_wedge)


def hub(pic, face):
    """The button in a wheel's middle, and what is seen of it while it can't be pressed."""
    pic.path(circle(230, 238, 218), '#12001f', opacity=0.45)
    pic.solid(circle(230, 228, 214), 'gold', 7, 5)
    pic.path(circle(230, 228, 184), pic.radial(face, 0.5, 0.38, 0.66), stroke=INK, stroke_width=7)
    pic.path(circle(230, 228, 172), 'none', stroke='#fff', stroke_width=4, opacity=0.4)
    pic.path('M76 190A160 160 0 0 1 384 190Q230 120 76 190Z', 'gloss', opacity=0.8)
    for turn in range(0, 360, 30):
        x, y = point(0, 199, turn)
        pic.path(circle(230 + x, 228 + y, 8), '#fffbe8', stroke='#a8500b', stroke_width=3)


picture('Wheels/hub', 460, 460, None, '#f0ff8a 0, #7be83a .35, #23a82e .78, #0a6a24 1')(hub)
picture('Wheels/hub_unlit', 460, 460, None, '#8a5ac8 0, #5a2a9a .5, #31086b 1')(hub)


@picture('Wheels/shade', 940, 940)
def shade(pic):
    for begin in (22.5, 180):
        pic.path(sector(470, 1, 450, begin, begin + 157.5), '#14002b', opacity=0.6)


@picture('Wheels/frame', 1010, 1010)
def frame(pic):
    pic.path(circle(505, 505, 474), 'none', stroke=INK, stroke_width=58)
    pic.path(circle(505, 505, 474), 'none', stroke='gold', stroke_width=46)
    pic.path(''.join(circle(*point(505, 474, i * 10), 11) for i in range(36)), '#fffbe8', stroke='#a8500b', stroke_width=3)


@picture('Wheels/pointer', 110, 110)
def pointer(pic):
    shape(pic, rounded([(8, 8), (102, 8), (55, 104)], 16), 'gold', 6)
    pic.solid(circle(55, 38, 16), 'red', 3, 2)


@picture('Wheels/cover', 606, 606)
def cover(pic):
    pic.solid(circle(303, 303, 294), 'gold', 6, 4)
    pic.path(circle(303, 303, 278), pic.radial('#b44cf5 0, #7a2ad0 .75, #3a0a7c 1'), stroke=INK, stroke_width=5)
    for turn in range(0, 360, 30):
        x, y = point(303, 256, turn)
        gold_star(pic, x, y, 34, ink=8)


def heading(pic, first, second):
    size = 84 if max(len(first), len(second)) < 7 else 70
    title(pic, first, size, 220, 96, 30)
    title(pic, second, size, 220, 102 + size, 30)


for name, words in {
    'daily': ('DAILY', 'WHEEL'),
    'fortune': ('SPIN OF', 'FORTUNE'),
    'premium': ('PREMIUM', 'WHEEL'),
    'bonus': ('BONUS', 'WHEEL'),
    'stars': ('STARS', 'WHEEL'),
    'riches': ('WHEEL OF', 'RICHES'),
}.items():
    picture(f'Wheels/title_{name}', 440, 230, None, *words)(heading)


@picture('Wheels/sign', 420, 200, None, '#ff4a55 0, #a80d2c .7, #5e0522 1')
@picture('Wheels/sign_for_words', 460, 290, None, '#5a5cf0 0, #2a1f9c .6, #110848 1')
def sign(pic, face):
    framed(pic, 8, 8, pic.width - 16, pic.height - 16, face, 48)


@picture('Wheels/board', 1200, 860)
def board(pic):
    framed(pic, 20, 90, 1160, 720, '#2f8cf0 0, #123a9a .7, #0b2470 1')
    slot_for_amount(pic, 200, 540, 800, 140)
    title(pic, 'AMAZING!', 140, 600, 140, over_frame=True)


# --- Chests --------------------------------------------------------------------------------------------------------


def chest(pic, wood, metal, stone, is_open):
    if is_open:
        shape(pic, rounded([(40, 30), (420, 30), (400, 200), (60, 200)], 40), metal, 8)
        shape(pic, rounded([(70, 58), (390, 58), (376, 200), (84, 200)], 24), wood + '_deep', 4)
        pic.glow(230, 190, 220, ry=150)
        for x, y in ((230, 130), (170, 160), (290, 160), (100, 195), (360, 195), (190, 200), (270, 200)):
            coin(pic, x, y, 42)
    else:
        shape(pic, 'M40 215C30 110 80 70 130 70H330C380 70 430 110 420 215Z', wood, 8)
        for x in (96, 320):
            shape(pic, box(x, 64, 44, 150, 14), metal, 5)
    shape(pic, rounded([(44, 215), (416, 215), (396, 390), (64, 390)], 18), wood, 8)
    for part in (box(96, 215, 44, 180, 10), box(320, 215, 44, 180, 10), box(28, 198, 404, 42, 16), box(182, 190, 96, 120, 30)):
        shape(pic, part, metal, 5)
    gem(pic, 230, 250, 70, stone)
    pic.twinkle(390, 200, 34)


for name, looks in {'Gold': ('gold', 'red', 'green'), 'Silver': ('steel', 'blue', 'blue'), 'Epic': ('purple', 'gold', 'pink')}.items():
    picture(f'Bonuses/chest_{name}', 460, 410, None, *looks, False)(chest)
    picture(f'Bonuses/chest_{name}_open', 460, 410, None, *looks, True)(chest)


@picture('Bonuses/chest_board', 1000, 900)
def chest_board(pic):
    framed(pic, 20, 60, 960, 790, '#2fd0c0 0, #0c6f7a .6, #073445 1')
    slot_for_amount(pic, 150, 560, 700, 120)
    plate(pic, 200, 34, 800, 100)


# --- The clubs' daily bonus ----------------------------------------------------------------------------------------


@picture('packages/CLUB_DAILY_BONUS/club_board', 1300, 920)
def club_board(pic):
    framed(pic, 20, 80, 1260, 790, '#c2204e 0, #6b0a33 .6, #30041f 1')
    title(pic, 'CLUB BONUS', 130, 650, 128, 24, over_frame=True)


# From the billionaires' to the platinum members', as on the clubs' own page.
for club, looks in enumerate((('blue', 'gold', 'B'), ('red', 'gold', 'T'), ('pink', 'gold', 'Q'), ('steel_deep', 'steel', 'P')), 2):
    picture(f'packages/CLUB_DAILY_BONUS/crest_{club}', 400, 440, None, *looks)(crest)
