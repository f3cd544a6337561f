"""The top bar: its band, the wells of the balance and the level, its buttons, and the banners of the clubs."""
import things
from draw import INK, box, circle, fitted, picture, rounded, star
from frames import FACES, round_face, sign

RIM = '#fffbe0 0, #ffd34a .3, #f5a31d .62, #a8500b 1'


@picture('TopBar/band', 120, 128, (10, 0, 10, 0))
def band(pic):
    pic.path(box(0, 104, 120, 24), pic.linear('#12001f/.6 0, #12001f/0 1'))
    pic.path(box(0, 0, 120, 110), INK)
    pic.path(box(0, 0, 120, 96), pic.linear('#9a4af0 0, #6a20c8 .3, #48129a .55, #34096f 1'))
    pic.path(box(0, 0, 120, 40), pic.linear('#fff/.3 0, #fff/.05 1'))
    pic.path(box(0, 97, 120, 10), pic.linear(RIM))


@picture('TopBar/well', 200, 72, (38, 0, 38, 0))
def well(pic):
    pic.path(box(0, 0, 200, 72, 36), INK)
    pic.path(box(3, 3, 194, 66, 33), pic.linear(RIM))
    pic.path(box(8, 8, 184, 56, 28), pic.linear('#0b0120 0, #1d0547 .35, #2f0c6c 1'))


@picture('TopBar/fill', 200, 48, (24, 0, 24, 0))
def fill(pic):
    """Grey, since the game tints it."""
    pic.path(box(0, 0, 200, 48, 24), pic.linear('#fff 0, #e4e4e4 .4, #969696 .85, #c4c4c4 1'))
    pic.path(box(12, 5, 176, 14, 7), '#fff', opacity=0.8)


@picture('TopBar/plate', 420, 128)
def plate(pic):
    """What the two buttons in the middle are set in."""
    pic.solid(rounded([(4, -30), (416, -30), (404, 122), (16, 122)], 44), pic.linear(RIM), 4, 0)
    pic.path(rounded([(12, -30), (408, -30), (397, 114), (23, 114)], 38), pic.linear('#12002b 0, #2b075c 1'))


def half_button(pic, hue, corners):
    face, side = FACES[hue]
    outline = lambda inset, lift=0: rounded(
        [(inset, inset), (186 - inset, inset), (186 - inset, 102 - inset - lift), (inset, 102 - inset - lift)], corners
    )
    pic.path(outline(0), INK)
    pic.path(outline(3), pic.linear(side))
    pic.solid(outline(3, 8), pic.linear(face), 0, 3)
    pic.path(box(14, 9, 158, 32, 14), pic.linear('#fff/.6 0, #fff/.08 1'))


picture('TopBar/store', 186, 102, None, 'green', [26, 12, 12, 40])(half_button)
picture('TopBar/sale', 186, 102, None, 'red', [12, 26, 40, 12])(half_button)


@picture('TopBar/home', 100, 100)
def home(pic):
    round_face(pic, 100, 'purple')
    sign(pic, rounded([(50, 21), (80, 48), (70, 48), (70, 70), (57, 70), (57, 54), (43, 54), (43, 70), (30, 70),
                       (30, 48), (20, 48)], 3))


@picture('TopBar/portrait', 112, 112)
def portrait(pic):
    """Lies over the player's face, and covers its corners."""
    frame = box(10, 10, 92, 92, 22)
    pic.path(frame, 'none', stroke=INK, stroke_width=18)
    pic.path(frame, 'none', stroke=pic.linear(RIM), stroke_width=11)


def club_banner(pic, hue, letter):
    cloth = rounded([(8, -10), (68, -10), (68, 84), (38, 106), (8, 84)], 6)
    pic.solid(cloth, pic.linear(RIM), 4, 0)
    pic.solid(rounded([(14, -10), (62, -10), (62, 80), (38, 98), (14, 80)], 4), hue, 0, 2)
    things.crown(pic, 38, 26, 30, ink=6)
    pic.solid(fitted(letter, 'round', 24, 48, 28, 28), 'pearl', 3, 0)


for club, hue, letter in (('millionaire', 'green', 'M'), ('billionaire', 'blue', 'B'), ('trillionaire', 'red', 'T'),
                          ('quadrillionaire', 'pink', 'Q'), ('platinum', 'steel', 'P')):
    picture(f'TopBar/club_{club}', 76, 112, None, hue, letter)(club_banner)


def hanging_sign(pic, hue, words=''):
    """Its upper edge lies behind the well of the balance."""
    outline = lambda inset: rounded([(inset, -30), (332 - inset, -30), (332 - inset, 70 - inset), (inset, 70 - inset)], 28 - inset)
    pic.path(outline(0), INK)
    pic.path(outline(3), pic.linear(RIM))
    pic.path(outline(7), hue)
    pic.path(box(14, 8, 304, 22, 11), pic.linear('#fff/.3 0, #fff/.05 1'))
    if words:
        things.crown(pic, 40, 36, 44, ink=5)
        pic.solid(fitted(words, 'round', 74, 26, min(238, 21 * len(words)), 24), 'gold_pale', 4, 0)


for hue in ('green', 'purple', 'red'):
    picture(f'TopBar/sign_{hue}', 332, 70, None, hue + '_deep')(hanging_sign)
for club, hue, words in (('millionaire', 'green', 'MILLIONAIRES'), ('billionaire', 'blue', 'BILLIONAIRES'),
                         ('trillionaire', 'red', 'TRILLIONAIRES'), ('quadrillionaire', 'purple', 'QUADRILLIONAIRES'),
                         ('platinum', 'steel', 'PLATINUM CLUB')):
    picture(f'TopBar/sign_{club}', 332, 70, None, hue + '_deep', words)(hanging_sign)


@picture('TopBar/tag', 120, 44, (22, 0, 22, 0))
def tag(pic):
    pic.path(box(0, 0, 120, 44, 22), INK)
    pic.path(box(2.5, 2.5, 115, 39, 19.5), pic.linear(RIM))
    pic.path(box(5.5, 5.5, 109, 33, 16.5), pic.linear('#1d0547 0, #3a1080 1'))


@picture('TopBar/burst', 90, 90)
def burst(pic):
    pic.solid(star(45, 45, 41, 32, 12, 3), 'pink', 3, 2)
