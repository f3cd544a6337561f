"""The lobby's furniture: frames, ribbons and banners of the tiles, the gallery, and the footer with its buttons."""

import math

from draw import INK, box, circle, fitted, picture, rounded
from things import coin, crown, gem, gold_star

FIRE = '#fff3a0 0, #ffb020 .4, #f0380f 1'


def lettering(pic, text, x, y, width, height, fill='pearl', ink=4):
    letters = fitted(text, 'round', x, y, width, height, 20)
    pic.outline(letters, ink)
    pic.path(letters, fill)


def bulb(pic, x, y, r=5):
    pic.glow(x, y, r * 2.6, strength=0.7)
    pic.path(circle(x, y, r), '#fffbe0', stroke='#a8500b', stroke_width=1.5)


def gold_frame(pic, x, y, width, height, r, thickness):
    edge = box(x, y, width, height, r)
    pic.line(edge, INK, thickness + 9)
    pic.line(edge, pic.linear('#fff6bf 0, #ffc93a .2, #d9800f .5, #ffd75a .75, #a8500b 1', 0, 0, 0.6, 1), thickness)
    pic.line(box(x - thickness / 4, y - thickness / 4, width + thickness / 2, height + thickness / 2, r + thickness / 4), '#fffbe0', 2, opacity=0.7)


def flame(pic, cx, foot, size, turn=0, ink=4):
    with pic.at(cx, foot, size / 100, turn):
        shape = 'M0 0C-42 0 -52 -40 -30 -66C-28 -52 -20 -48 -16 -48C-22 -76 -8 -96 10 -108C6 -84 22 -74 32 -58C50 -30 36 0 0 0Z'
        pic.outline(shape, ink * 100 / size)
        pic.path(shape, pic.linear('#ff3d1f 0, #ff8a14 .6, #ffc21f 1'))
        pic.path('M0 -4C-20 -4 -24 -24 -12 -36C-8 -28 0 -40 2 -58C22 -38 26 -4 0 -4Z', pic.linear('#ffe066 0, #fffbe0 1'))


# ---- Tiles


@picture('Lobby/tile_frame', 400, 600)
def tile_frame(pic):
    with pic.inside(box(20, 20, 360, 560, 36)):
        pic.path(box(20, 440, 360, 140), pic.linear('#1a0433/0 0, #1a0433/.85 .45, #1a0433/.95 1'))
        pic.path('M20 20H300L20 250Z', pic.linear('#fff/.22 0, #fff/0 .55', 0, 0, 1, 1))
    gold_frame(pic, 20, 20, 360, 560, 36, 14)
    for i in range(9):
        for x in (20, 380):
            bulb(pic, x, 76 + i * 56, 4.5)
    gem(pic, 200, 580, 17, 'pink')


@picture('Lobby/tile_shade', 360, 560)
def tile_shade(pic):
    pic.path(box(6, 6, 348, 548, 30), '#12042b', opacity=0.62)


@picture('Lobby/coming_soon', 360, 560)
def coming_soon(pic):
    shape = box(0, 0, 360, 560, 36)
    pic.path(shape, 'red_deep')
    with pic.inside(shape):
        for i in range(8):
            pic.path(box(i * 45, 0, 45, 560), pic.linear('#5c0620 0, #d61f4c .45, #ff5a76 .6, #6e0826 1', 0, 0, 1, 0))
        for i in range(4):
            pic.solid(circle(45 + i * 90, 20, 52, 56), 'red', ink=3)
    pic.glow(180, 250, 170, '#ffd36b', 0.8)
    gold_star(pic, 180, 250, 104)
    for x, y, size in ((70, 130, 18), (296, 170, 24), (286, 372, 16)):
        pic.twinkle(x, y, size)


def ribbon(pic, text, fill):
    shape = rounded([(10, 12), (222, 12), (200, 40), (222, 68), (10, 68)], 6)
    pic.solid('M10 66L32 86V66Z', 'purple_deep', ink=3, rim=0)
    pic.solid(shape, fill, ink=4)
    width = min(168, len(text) * 30)
    lettering(pic, text, 106 - width / 2, 26, width, 28, ink=3)


for name, text, fill in (
    ('new', 'NEW', 'green'),
    ('special', 'SPECIAL', 'pink'),
    ('on_fire', 'ON FIRE', 'red'),
    ('featured', 'FEATURED', 'blue'),
    ('lines', '100 LINES', 'purple'),
    ('soon', 'SOON', 'steel'),
):
    picture('Lobby/ribbon_' + name, 232, 92, None, text, fill)(ribbon)


def banner(pic, fill, flames):
    for i in range(flames):
        for side in (-1, 1):
            flame(pic, 180 + side * (140 - i * 40), 62, 50 - i * 4, side * (18 - i * 10), 3)
    plate = box(12, 48, 336, 66, 30)
    pic.solid(plate, 'gold', ink=4)
    pic.path(box(20, 56, 320, 50, 24), fill, stroke=INK, stroke_width=2)
    pic.solid(box(96, 20, 168, 40, 18), 'red' if flames else 'pink', ink=4)
    lettering(pic, 'JACKPOT', 112, 29, 136, 22, 'gold_pale', 2.5)


picture('Lobby/jackpot_0', 360, 122, None, 'purple_deep', 0)(banner)
picture('Lobby/jackpot_1', 360, 122, None, 'red_deep', 1)(banner)
picture('Lobby/jackpot_2', 360, 122, None, 'red_deep', 2)(banner)


# ---- The gallery


@picture('Lobby/gallery_back', 410, 620)
def gallery_back(pic):
    pic.path(box(16, 20, 378, 580, 44), pic.linear('#3a0418 0, #a3101f .55, #ff7a14 1'))


@picture('Lobby/gallery_border', 410, 620)
def gallery_border(pic):
    gold_frame(pic, 16, 20, 378, 580, 44, 18)
    for i in range(11):
        for x in (16, 394):
            bulb(pic, x, 70 + i * 48, 6)


@picture('Lobby/gallery_title', 380, 130)
def gallery_title(pic):
    for x, size, turn in ((52, 66, -20), (328, 66, 20), (110, 58, -8), (270, 58, 8), (190, 62, 0)):
        flame(pic, x, 78, size, turn)
    pic.solid(box(24, 52, 332, 68, 30), 'red', ink=5, rim=5, rim_fill='gold')
    lettering(pic, 'HOT SLOTS', 58, 68, 264, 36, 'gold', 3.5)


@picture('Lobby/gallery_cover', 400, 540)
def gallery_cover(pic):
    pic.glow(200, 260, 200, '#ffb020', 0.9)
    flame(pic, 92, 330, 170, -16, 6)
    flame(pic, 308, 330, 170, 16, 6)
    flame(pic, 200, 330, 260, 0, 6)
    pic.solid(box(34, 270, 332, 150, 26), 'gold', ink=6)
    for i in range(3):
        pic.path(box(50 + i * 102, 284, 96, 122, 14), 'pearl', stroke=INK, stroke_width=4)
        lettering(pic, '7', 68 + i * 102, 304, 60, 82, 'red')
    for x, y, r in ((70, 462, 30), (150, 480, 24), (250, 474, 28), (332, 458, 26)):
        coin(pic, x, y, r)


# ---- The footer


@picture('Lobby/footer', 400, 130, (40, 0, 40, 0))
def footer(pic):
    pic.path(box(0, 14, 400, 116), pic.linear('#6a27c9 0, #3d1288 .3, #1c0645 1'))
    pic.path(box(0, 2, 400, 20), INK)
    pic.path(box(0, 6, 400, 12), 'gold')


@picture('Lobby/curtain_left', 190, 900, None, False)
@picture('Lobby/curtain_right', 190, 900, None, True)
def curtain(pic, is_mirrored):
    """Velvet with a golden hem, and the shade that it throws on the tiles."""
    def across(x, width):
        return box(190 - x - width if is_mirrored else x, 0, width, 900)

    def inwards(stops):
        return pic.linear(stops, int(is_mirrored), 0, int(not is_mirrored), 0)

    pic.path(across(152, 38), inwards('#12042bc0 0, #12042b00 1'))
    for x, width in ((0, 34), (33, 42), (74, 36), (109, 37)):
        pic.path(across(x, width), inwards('#2c0748 0, #67168f .45, #7d22a6 .6, #350954 1'))
    pic.path(across(0, 146), pic.linear('#12042bd0 0, #12042b10 .25, #12042b20 .7, #12042bb0 1'))
    pic.path(across(142, 16), INK)
    pic.path(across(145, 10), inwards('#fff6bf 0, #ffc93a .4, #a8500b 1'))
    for y in range(70, 900, 60):
        bulb(pic, 40 if is_mirrored else 150, y, 4.5)


@picture('Lobby/album', 170, 170)
def album(pic):
    with pic.at(85, 85, 1, -8):
        pic.solid(box(-48, -60, 108, 130, 12), 'pearl')
        pic.solid(box(-58, -68, 112, 128, 12), 'blue')
        pic.path(box(-56, -66, 18, 124, 8), 'blue_deep')
        teeth = [(8 + math.cos(i * math.pi / 12) * (38 - i % 2 * 6), -6 + math.sin(i * math.pi / 12) * (38 - i % 2 * 6)) for i in range(24)]
        pic.solid(rounded(teeth, 2), 'pearl', ink=3)
        gold_star(pic, 8, -5, 25, ink=3)


@picture('Lobby/sale', 170, 170)
def sale(pic):
    flame(pic, 104, 92, 78, 14)
    with pic.at(85, 100, 1, -14):
        pic.solid(rounded([(-76, 0), (-44, -40), (70, -40), (70, 40), (-44, 40)], 10), 'red')
        pic.path(circle(-50, 0, 7), INK)
        lettering(pic, 'SALE', -34, -18, 94, 36, 'gold', 3)


@picture('Lobby/challenges', 170, 170)
def challenges(pic):
    for r, fill in ((68, 'red'), (50, 'pearl'), (33, 'red'), (15, 'gold')):
        pic.solid(circle(80, 90, r), fill, ink=5 if r == 68 else 1.5)
    with pic.at(80, 90, 1, -45):
        pic.solid(box(0, -4, 84, 8, 4), 'gold', ink=3, rim=0)
        pic.solid(rounded([(56, 0), (72, -18), (96, -18), (84, 0), (96, 18), (72, 18)], 3), 'blue', ink=3)


@picture('Lobby/season', 170, 170)
def season(pic):
    pic.solid(rounded([(26, 50), (144, 50), (144, 118), (85, 162), (26, 118)], 14), 'pink', rim=6, rim_fill='gold')
    crown(pic, 85, 42, 44, 4)
    gold_star(pic, 85, 108, 31, ink=4)
