"""The map mini-game: a bay of islands, the ships that are shot at, and what they hide."""
import sea_life
from draw import INK, box, circle, picture, rounded, star
from machines.brush import rays
from prizes import shape, stroke
from rewards import framed, title
from things import coin, gem

PACKAGE = 'packages/MINI_GAMES/'
WOOD = '#d98a3d 0, #a5561c .55, #6b3110 1'
SAND = '#fff3bd 0, #f5cf73 .6, #d9a041 1'
IRON = '#a79bc9 0, #4a3c6e .45, #1c1030 1'


def wood(pic, d, ink=5):
    pic.solid(d, pic.linear(WOOD), ink, 3)


def ball(pic, x, y, r):
    pic.solid(circle(x, y, r), pic.radial(IRON, 0.35, 0.3, 0.75), 4, 2)
    pic.path(circle(x - r / 3, y - r / 2.4, r / 4, r / 6), '#fff', opacity=0.7)


def ripples(pic, places, opacity=0.35):
    d = ''.join(f'M{x} {y}q{s} {-s * 0.7:.0f} {2 * s} 0t{2 * s} 0' for x, y, s in places)
    pic.line(d, '#fff', 5, opacity=opacity)


def scattered(count, top, bottom):
    return [(i * 397 % 2560, top + i * 211 % (bottom - top), 14 + i % 3 * 6) for i in range(count)]


def palm(pic, x, y, scale):
    with pic.at(x, y, scale):
        stroke(pic, 'M0 0Q4 -40 18 -70', '#a5561c', 12)
        for turn in (-160, -115, -65, -20):
            with pic.at(18, -70, 1, turn):
                shape(pic, 'M0 0Q26 -20 54 6Q26 10 0 0Z', 'green', 3, 1)


def ship(pic, x, y, scale, sail):
    with pic.at(x, y, scale):
        pic.path(circle(0, 84, 104, 16), '#fff', opacity=0.45)
        stroke(pic, 'M0 40V-100', '#a5561c', 9)
        shape(pic, 'M3 -104L46 -92L3 -80Z', 'gold', 3, 1)
        shape(pic, 'M-48 -72H48Q70 -28 54 18H-54Q-34 -28 -48 -72Z', sail)
        wood(pic, 'M-96 14H-56L-50 32H62L102 16Q88 70 56 84H-62Q-92 62 -96 14Z')
        pic.line('M-84 44H84', '#ffc24a', 5)
        for port in (-40, 0, 40):
            pic.path(circle(port, 62, 8), INK)


def bullseye(pic, x, y, r):
    for share, colour in ((1, '#fff'), (0.7, '#d3122f'), (0.42, '#fff'), (0.2, '#d3122f')):
        pic.path(circle(x, y, r * share), colour, stroke=INK if share == 1 else None, stroke_width=3 if share == 1 else None)


def chest(pic, x, y, scale, is_open=False):
    with pic.at(x, y, scale):
        if is_open:
            pic.solid('M-92 -8L-76 -92H76L92 -8Z', 'gold_deep', 5, 3)
            pic.glow(0, -24, 120)
            rays(pic, 0, -24, 104, '#fff3b0', 12, 0.9)
            for cx, cy in ((-30, -44), (22, -48), (-62, -14), (60, -16), (-18, -14), (22, -12)):
                coin(pic, cx, cy, 25)
            gem(pic, 0, -40, 44, 'pink')
        else:
            wood(pic, 'M-92 -4Q-92 -78 -40 -78H40Q92 -78 92 -4Z')
        wood(pic, box(-92, -4, 184, 84, 8))
        for side in (-70, 50):
            top = -4 if is_open else -76
            shape(pic, box(side, top, 20, 82 - top, 4), 'gold', 3, 2)
        shape(pic, box(-18, -14, 36, 46, 10), 'gold', 3, 2)
        pic.path(circle(0, 8, 6), INK)


def cannon(pic, x, y, scale, turn=0):
    with pic.at(x, y, scale, turn):
        pic.solid('M-36 -84H36L56 40Q56 84 0 84T-56 40Z', pic.linear('#1c1030 0, #8d80b5 .35, #2c1f4a 1', 0, 0, 1, 0), 6, 2)
        shape(pic, box(-56, 6, 112, 20, 8), 'gold', 4, 2)
        shape(pic, circle(0, -84, 46, 22), 'gold', 5, 2)
        pic.path(circle(0, -86, 30, 12), INK)


# --- Backdrops -----------------------------------------------------------------------------------------------------


@picture(PACKAGE + 'mg_chart', 2560, 1080)
def chart(pic):
    """The islands of the round lie over its middle, so what lives here keeps to the gaps and the edges."""
    pic.path(box(0, 0, 2560, 1080), pic.radial('#5fe8e0 0, #1fa8d0 .45, #0a4a98 1', 0.5, 0.5, 0.62))
    for x, y, rx, ry in ((1280, 560, 760, 300), (700, 240, 420, 150), (1880, 800, 460, 170)):
        pic.path(circle(x, y, rx, ry), '#9af6e6', opacity=0.13)
    pic.line(''.join(f'M{x} 0V1080' for x in range(160, 2560, 280)) + ''.join(f'M0 {y}H2560' for y in range(120, 1080, 280)), '#fff', 2, opacity=0.12)
    ripples(pic, scattered(60, 40, 1060), 0.3)
    sea_life.star_chart(pic, 2110, 500, 82)
    for x, y, size, seed in ((470, 560, 250, 1), (2190, 720, 260, 2), (1240, 1010, 190, 3)):
        sea_life.reef(pic, x, y, size, seed)
    sea_life.whale(pic, 490, 310, 220)
    sea_life.tentacles(pic, 180, 640, 220)
    sea_life.galleon(pic, 2070, 346, 200)
    sea_life.turtle(pic, 2400, 620, 120, 20)
    for x, side in ((330, 1), (2230, -1)):
        pic.solid(circle(x - side * 130, 1060, 330, 150), pic.linear(SAND), 6, 4)
        for px, py, size in ((x - 30, 990, 190), (x - side * 200, 980, 140), (x - side * 110, 1000, 110)):
            sea_life.palm(pic, px, py, size)


@picture(PACKAGE + 'mg_sea', 2560, 1080)
def sea(pic):
    """Evening in the bay, seen over the rail: targets float on the second and the fourth band of water."""
    pic.path(box(0, 0, 2560, 340), pic.linear('#3a2a9a 0, #c0489a .5, #ff9a5a .85, #ffd98a 1'))
    pic.glow(1280, 320, 620, '#ffe9a3', 0.9, 330)
    pic.path(circle(1280, 322, 118), pic.linear('#fffbe0 0, #ffd75a 1'))
    for x, y, size, colour in ((300, 150, 330, '#ff9ac0'), (760, 70, 240, '#e07ac0'), (1010, 236, 260, '#ffb48a'), (1640, 246, 230, '#ffb48a'), (1900, 60, 300, '#d070c0'), (2330, 130, 340, '#ff9ac0')):
        sea_life.cloud(pic, x, y, size, colour, 0.6)
    sea_life.volcano(pic, 2010, 332, 360)
    pic.path('M60 332Q150 250 300 236Q340 180 430 196Q520 170 560 236Q660 250 720 332Z', '#7a4aa8', stroke=INK, stroke_width=5)
    pic.path('M40 336Q390 290 740 336Z', '#f2cc78')
    for x, y, size in ((160, 300, 70), (250, 256, 84), (520, 230, 76), (640, 302, 88), (690, 318, 62)):
        sea_life.palm(pic, x, y, size)
    wood(pic, box(352, 140, 72, 70, 4), 4)
    shape(pic, rounded([(336, 146), (388, 92), (440, 146)], 6), 'red', 4, 2)
    for x, y, size in ((880, 150, 60), (960, 112, 44), (1700, 130, 56), (1560, 90, 40)):
        sea_life.gull(pic, x, y, size)
    bands = ('#ffb98a 0, #58c8d8 .1, #2fb0d8 1', '#4cd6e0 0, #2296d0 1', '#34b8dc 0, #1a7cc4 1', '#249cd4 0, #1262b0 1', '#1a80c4 0, #0c4a98 1')
    for i, (top, colours) in enumerate(zip((326, 408, 500, 620, 760), bands)):
        if i:
            sea_life.wave_crests(pic, top, 2600, 150 + 46 * i, 16 + 5 * i, pic.linear(colours, 0, top - 20, 0, top + 200, True), -57 * i)
        else:
            pic.path(box(0, top, 2560, 754), pic.linear(colours, 0, top, 0, top + 200, True))
        if i == 0:
            sea_life.galleon(pic, 980, 340, 120)
            sea_life.galleon(pic, 1580, 344, 136, '#ffd0c0')
        if i == 1:
            sea_life.reef(pic, 620, 474, 210, 2)
        if i == 2:
            sea_life.whale(pic, 2020, 566, 270)
            sea_life.dolphin(pic, 470, 560, 170, -8)
        if i == 3:
            sea_life.reef(pic, 2150, 724, 240, 3)
            sea_life.turtle(pic, 2400, 690, 130, 14)
            sea_life.tentacles(pic, 450, 780, 210)
    sea_life.glitter(pic, 1280, 346, 900, 190)
    wood(pic, box(-20, 930, 2600, 170))
    pic.line(''.join(f'M{x} 960V1080' for x in range(80, 2560, 200)), '#5a280c', 4, opacity=0.6)
    shape(pic, box(-20, 908, 2600, 40), 'gold_deep')


@picture(PACKAGE + 'mg_board', 1200, 860)
def board(pic):
    framed(pic, 14, 14, 1172, 832, '#2fc4dc 0, #1170b5 .6, #0a2a6b 1')


@picture(PACKAGE + 'mg_card', 300, 300, (60, 60, 60, 60))
def card(pic):
    pic.solid(box(8, 8, 284, 284, 36), pic.linear(SAND), 6, 4)
    pic.line(box(24, 24, 252, 252, 24), '#a5561c', 3, opacity=0.6)


@picture('KeyGames/mg_plank', 240, 120, (44, 44, 44, 44))
def plank(pic):
    shape(pic, box(7, 7, 226, 106, 30), 'gold', 5, 2)
    pic.path(box(16, 16, 208, 88, 22), pic.linear('#123f8f 0, #081c52 1'), stroke=INK, stroke_width=3)


@picture(PACKAGE + 'mg_title', 900, 300)
def name(pic):
    title(pic, 'TREASURE', 150, 450, 140, 22)
    title(pic, 'BAY', 140, 450, 262, 0)


# --- The map -------------------------------------------------------------------------------------------------------


def island(pic, kind):
    pic.path(circle(105, 126, 102, 34), '#bffaff', opacity=0.5)
    pic.solid('M22 126Q30 88 105 86T188 126Q170 148 105 148T22 126Z', pic.linear(SAND), 4, 3)
    if kind == 'rock':
        shape(pic, rounded([(56, 118), (84, 34), (108, 66), (126, 50), (156, 118)], 10), 'steel_deep', 4, 3)
    if kind == 'palm':
        palm(pic, 66, 118, 0.95)
        palm(pic, 126, 120, 0.7)
    if kind == 'hut':
        wood(pic, box(70, 72, 70, 50, 4), 4)
        shape(pic, rounded([(50, 80), (105, 26), (160, 80)], 8), 'red', 4, 2)
        pic.path(box(94, 90, 22, 32, 6), INK)
    if kind == 'chest':
        chest(pic, 105, 78, 0.56, True)


for each in ('rock', 'palm', 'hut', 'chest'):
    picture(f'{PACKAGE}mg_island_{each}', 210, 164, None, each)(island)


@picture(PACKAGE + 'mg_mist', 260, 150)
def mist(pic):
    """Lies thinly over what is still to be explored."""
    pic.soft = True
    for x, y, r in ((64, 92, 62), (130, 70, 72), (196, 92, 62), (130, 104, 84)):
        pic.path(circle(x, y, r, r * 0.62), pic.radial('#eafcff/.75 0, #d6f6ff/.5 .55, #bfeeff/0 1'))


@picture(PACKAGE + 'mg_flag', 64, 84)
def flag(pic):
    stroke(pic, 'M12 76V10', '#fff4dc', 5, 3)
    shape(pic, 'M15 10L58 26L15 44Z', 'red', 3, 2)


@picture(PACKAGE + 'mg_way', 70, 24)
def way(pic):
    for x in (11, 35, 59):
        pic.path(circle(x, 12, 7), '#fff4dc', stroke=INK, stroke_width=3)


@picture(PACKAGE + 'mg_ship', 220, 220)
def own_ship(pic):
    ship(pic, 110, 114, 1, 'pearl')
    shape(pic, star(114, 88, 28, 13, 5, 3), 'red', 3, 1)


# --- The encounter -------------------------------------------------------------------------------------------------


def target(pic, kind, hue):
    if kind == 'ship':
        ship(pic, 110, 114, 1, hue)
        return bullseye(pic, 114, 88, 30)
    pic.path(circle(110, 196, 90, 16), '#fff', opacity=0.45)
    wood(pic, 'M58 50H162Q190 122 162 196H58Q30 122 58 50Z')
    for y in (68, 162):
        shape(pic, box(44, y, 132, 16, 8), hue, 3, 1)
    pic.solid(circle(110, 50, 52, 14), 'gold_deep', 4, 2)
    bullseye(pic, 110, 123, 32)


for each, hue in (('ship', 'red'), ('ship', 'purple'), ('barrel', 'gold'), ('barrel', 'steel')):
    picture(f'{PACKAGE}mg_{each}_{hue}', 220, 220, None, each, hue)(target)


@picture(PACKAGE + 'mg_wreck', 220, 70)
def wreck(pic):
    pic.path(circle(110, 42, 96, 20), '#fff', opacity=0.35)
    for x, turn in ((70, -12), (150, 14)):
        with pic.at(x, 38, 1, turn):
            wood(pic, box(-40, -9, 80, 18, 3), 3)


@picture(PACKAGE + 'mg_ball', 80, 80)
def one_ball(pic):
    ball(pic, 40, 40, 34)


@picture(PACKAGE + 'mg_blast', 240, 240)
def blast(pic):
    shape(pic, star(120, 120, 114, 66, 11, 4), 'red', 4, 2)
    pic.path(star(120, 120, 84, 46, 11, 4, 16), 'gold')
    pic.path(star(120, 120, 44, 26, 8, 4), '#fff')


@picture(PACKAGE + 'mg_cannon', 260, 240)
def deck_cannon(pic):
    for x in (18, 194):
        wood(pic, box(x, 124, 48, 110, 20))
    wood(pic, box(52, 160, 156, 60, 8))
    cannon(pic, 130, 128, 1.1)


@picture(PACKAGE + 'mg_map_part', 180, 160)
def map_part(pic):
    pic.solid('M14 22L64 12L112 24L164 12L154 52L170 84L154 112L164 142L112 150L64 138L14 148Z', pic.linear(SAND), 5, 3)
    pic.line('M36 120Q50 60 76 96T108 70', '#a5561c', 6, stroke_dasharray='2 12')
    pic.line('M112 38L140 66M140 38L112 66', '#d3122f', 10)


@picture(PACKAGE + 'mg_chest', 440, 400)
def closed_chest(pic):
    chest(pic, 220, 236, 1.8)


@picture(PACKAGE + 'mg_chest_open', 440, 400)
def open_chest(pic):
    chest(pic, 220, 236, 1.8, True)


@picture('KeyGames/mg_button', 170, 170)
def button(pic):
    shape(pic, circle(85, 85, 76), 'blue', 5, 3)
    cannon(pic, 82, 88, 0.62, 48)
    wood(pic, circle(66, 118, 27), 4)
    shape(pic, circle(66, 118, 8), 'gold', 2, 1)
    ball(pic, 124, 126, 18)
