"""The hand of cards of each machine: 10, J, Q, K and A in its own lettering, stuff and colours.

A card is told from all others by any one of the three. The colours are duller than those of the pictures, which pay more.
"""
import math
from dataclasses import dataclass

from draw import INK, box, circle, fitted, points_of, star
from machines.brush import darker, lighter, shades

CARDS = {'10': 172, 'J': 128, 'Q': 160, 'K': 164, 'A': 166}  # and how wide they are
HEIGHT = 165  # of a cell's 206


@dataclass
class Hand:
    face: str  # of letters.json
    stuff: str  # what the letters are made of, see below
    setting: str  # what they are set in: a colour, or a name such as 'gold'; none: the card's own colour
    colours: str  # of 10, J, Q, K, A
    cap: str = ''  # what lies on the letters, or drips from their tops
    trim: str = ''  # what runs along their setting


HANDS = {
    1101: Hand('swash', 'gilt', 'gold', '#5a2ad0 #0f8ac0 #e0982a #8a4ae8 #1f5fe0'),
    1117: Hand('heavy', 'comb', '#fff0b0', '#e8a01f #c8640c #f08a12 #a8480c #ffb81f', cap='#fff3a0'),
    1119: Hand('heavy', 'ice', '#d8f4ff', '#38c8d0 #6a8af0 #8f9af8 #3aa0f0 #62d0f8', cap='#ffffff'),
    1121: Hand('sign', 'wood', '#c88a4a', '#7a9a30 #d88a3a #a8582a #2aa898 #c8402a'),
    1124: Hand('roman', 'metal', 'gold', '#7a8a3a #b87a3a #8a4a7a #c89a5a #b8302a'),
    1126: Hand('creepy', 'plain', '#efe2c0', '#7a4ac8 #5a8a3a #b8404a #4a6a98 #e87a1f', cap='#a8f03a'),
    1127: Hand('slab', 'tent', 'gold', '#1f8ad8 #f0a81f #28a86a #2456d8 #e0283a', trim='bulbs'),
    1129: Hand('swash', 'candy', 'pearl', '#1f9a3a #e0243a #c89a2a #0f8a6a #c8102e', cap='#ffffff'),
    1130: Hand('roman', 'bolt', '#dfe6ff', '#5a6ad8 #8a5ad0 #3a4a98 #4a90d8 #7a8ab0'),
    1131: Hand('heavy', 'waves', 'gold', '#18a070 #e0405a #8a1a5a #e8901f #c8102e'),
    1132: Hand('stencil', 'metal', 'steel', '#7a88a8 #b88a4a #6a78b8 #3a9a98 #a8584a', trim='rivets'),
    1133: Hand('sign', 'stone', '#7a8a7a', '#c0a878 #8aa0b8 #a8b890 #c09870 #8ac0b0', cap='#6ad83a'),
    1135: Hand('sign', 'potion', '#d8fff0', '#a05af0 #2ad0b8 #e83ab0 #ff9a1f #5ae02a'),
    1136: Hand('comic', 'facets', 'steel', '#a868f0 #4ac868 #f0a82a #2ab8d8 #f0486a'),
    1137: Hand('german', 'bricks', '#c8d0e8', '#9098b0 #3a9a68 #d8a83a #5a7ac8 #c83a3a'),
    1138: Hand('heavy', 'sprinkles', '#ffffff', '#a86a4a #5ac8a8 #b08af0 #f0b84a #f078b0', cap='#ffe4f4'),
    1141: Hand('heavy', 'planks', '#e8b04a', '#d8a04a #1a9aa8 #a8683a #c8601f #c8202a', trim='rope'),
    1143: Hand('abril', 'petals', 'pearl', '#58b898 #e89a68 #a888e0 #48a8b0 #f078a8'),
    1144: Hand('swash', 'clover', 'gold', '#8ac02a #0f8a7a #c8b02a #1f9a4a #4ab83a'),
    1145: Hand('slab', 'hide', '#a8683a', '#a88a5a #b8582a #7a5a3a #3a8a88 #a83a2a', trim='stitches'),
    1147: Hand('wide', 'neon', '#2a2468', '#b06aff #5aff9a #ff5ac8 #ffb03a #3ae0ff'),
    1148: Hand('abril', 'stars', 'gold', '#8a2a98 #1a6a8a #b02a6a #3a3ab8 #6a2ac0'),
    1152: Hand('comic', 'leaf', '#f0dc90', '#8a9a2a #c8782a #2a8a5a #a8582a #4aa82a', cap='#a8e84a'),
    1155: Hand('german', 'hot', '#8c86a0', '#e05a1f #c83a2a #f0882a #d8482a #f8a02a', trim='rivets'),
    1156: Hand('german', 'bamboo', '#e8f0b8', '#a8a848 #4a9a6a #c89a5a #5aa83a #2f8a58'),
    1157: Hand('sign', 'bubbles', '#ffc81f', '#3a9ac8 #2ab888 #e0703a #1a78b0 #d84a6a', trim='rivets'),
    1159: Hand('heavy', 'lava', '#a08a98', '#d8306a #f0b81f #c8401f #ff8a1f #f0541f', cap='#5a4656'),
    1160: Hand('roman', 'marble', '', '#2aa890 #d0983a #9a5ac8 #2a58d0 #1a98d0'),
    1161: Hand('heavy', 'scales', '#e8f4f4', '#d8a868 #2aa8a0 #b878b8 #3a88c8 #f07a68', trim='pearls'),
    1163: Hand('roman', 'scales', '#d8d8a0', '#8a7a3a #3a8a5a #7a5a98 #5a9a2a #a8502a'),
    1164: Hand('slab', 'stripes', 'gold', '#8a3a8a #1a9090 #c8481f #1a48c0 #2a8a58'),
    1166: Hand('heavy', 'zebra', '#f4e4c0', '#c8a04a #a8582a #98983a #b87a3a #d8702a'),
    1167: Hand('abril', 'glass', '#b8a0b0', '#8a4ac0 #3a9a6a #d8882a #4a7ac8 #d82a5a'),
}

# ---- Stuffs. Each is drawn over a letter's face, within 100 to each side, in a light and a dark shade of its colour.

SCATTERED = [((i * 71) % 190 - 95, i * 6 - 92) for i in range(32)]


def _rows(across, down, shift=0):
    return [(x + row % 2 * shift, row * down) for row in range(-100 // down, 110 // down) for x in range(-110, 110, across)]


def _marks(tone, width, shape, places, opacity=None):
    """The same line at many places, as one path."""

    def draw(pic, light, dark):
        d = ''.join(f'M{x} {y}{shape}' for x, y in places)
        pic.path(d, 'none', stroke={'light': light, 'dark': dark}[tone], stroke_width=width, opacity=opacity)

    return draw


def _spots(tone, shape, places, opacity=0.8):
    def draw(pic, light, dark):
        pic.path(''.join(f'M{x} {y}{shape}' for x, y in places), {'light': light, 'dark': dark}[tone], opacity=opacity)

    return draw


def _ice(pic, light, dark):
    pic.path('M-100 -90L-20 -90L-70 10ZM10 -90L70 -90L-10 40L-30 10ZM100 -30L30 90L100 90ZM-100 50L-40 90H-100Z', light, opacity=0.6)
    pic.line('M-70 10L-10 40L26 -14M-10 40L0 90M70 -90L34 -14L100 -30', '#fff', 3)


def _facets(pic, light, dark):
    pic.path('M-100 -90L-30 -40L-60 10L-100 0ZM0 -90L40 -30L100 -60V-90ZM-60 10L0 30L-30 90H-90ZM40 -30L70 30L0 30Z', light, opacity=0.75)
    pic.path('M70 30L100 -10V90H60ZM0 30L30 90H-30ZM-30 -40L0 -90H-60Z', dark, opacity=0.55)


def _stone(pic, light, dark):
    for colour, width, shift in ((light, 4, 3), (dark, 5, 0)):
        with pic.at(0, shift):
            pic.line('M-90 -36L-40 -20L-22 12L-50 40L-34 90M-22 12L16 2L34 -36L20 -90M16 2L46 36L100 28', colour, width)


def _wood(pic, light, dark):
    pic.line(''.join(f'M-110 {y}q55 -16 110 0t110 0' for y in range(-80, 90, 18)), dark, 4)
    pic.path(''.join(f'M{x} {y}a9 5 0 1 0 18 0a9 5 0 1 0 -18 0' for x, y in ((-58, -44), (24, 8), (-50, 52), (40, -58))), dark)


def _planks(pic, light, dark):
    pic.line('M-100 -48H100M-100 -6H100M-100 36H100M-30 -90V-48M30 -48V-6M-20 -6V36M40 36V90', dark, 5)
    pic.line(''.join(f'M{x} {y}h30' for x, y in _rows(56, 21, 28)), dark, 2, opacity=0.7)


def _bolt(pic, light, dark):
    pic.path('M-90 -90L-20 -90L-64 0L-100 0ZM60 -90L100 -90V90L20 90Z', light, opacity=0.3)
    bolt = 'M40 -100L-34 6H2L-40 100L58 -22H16L70 -100Z'
    pic.path(bolt, '#ffe24a', stroke='#fffbe0', stroke_width=4)


def _tent(pic, light, dark):
    pic.path(''.join(f'M{x} -100h18v200h-18Z' for x in range(-100, 100, 36)), '#fff8e8', opacity=0.9)


def _stripes(pic, light, dark):
    pic.path(''.join(f'M-110 {y}q110 24 220 0v11q-110 24 -220 0Z' for y in range(-104, 100, 27)), '#ffd04a')


def _zebra(pic, light, dark):
    for y in range(-90, 100, 34):
        pic.path(f'M-100 {y}Q-40 {y - 16} -6 {y + 6}Q-50 {y + 4} -100 {y + 14}ZM100 {y + 16}Q40 {y} 8 {y + 22}Q50 {y + 20} 100 {y + 32}Z', '#3a2010')


def _candy(pic, light, dark):
    pic.path(''.join(f'M{x} 100h23l110 -200h-23Z' for x in range(-210, 120, 48)), '#fff', opacity=0.9)


def _stars(pic, light, dark):
    for i, (x, y) in enumerate(SCATTERED):
        pic.twinkle(x, y, 9 + i % 3 * 6, '#fff0b0')


def _petals(pic, light, dark):
    for x, y in SCATTERED[::2]:
        for turn in range(0, 360, 72):
            with pic.at(x, y, 1.15, turn):
                pic.path('M0 0Q-10 -13 0 -22Q10 -13 0 0Z', light, opacity=0.8)


def _clover(pic, light, dark):
    for i, (x, y) in enumerate(SCATTERED[::2]):
        with pic.at(x, y, 1, i * 40):
            pic.path('M0 0C-18 -4 -14 -22 0 -14C14 -22 18 -4 0 0C4 18 22 14 14 0C22 -14 4 -18 0 0C-4 18 -22 14 -14 0C-22 -14 -4 -18 0 0Z', light, opacity=0.8)


def _sprinkles(pic, light, dark):
    for i, (x, y) in enumerate(SCATTERED):
        with pic.at(x, y + 14, 1, i * 50):
            pic.line('M-6 0H6', ('#fff', '#ffe04a', '#7af0e0', '#ff7ab8')[i % 4], 6)


def _potion(pic, light, dark):
    pic.path('M-110 -100H110V-26q-28 16 -55 0t-55 0t-55 0t-55 0Z', '#e8fff8', opacity=0.75)
    _marks('light', 4, 'a8 8 0 1 0 16 0a8 8 0 1 0 -16 0', [(x, y) for x, y in SCATTERED if y > 0])(pic, light, dark)


def _lava(pic, light, dark):
    pic.line('M-100 -10L-50 6L-24 -30L30 -14L60 -44L100 -30M-50 6L-40 54L-90 80M-40 54L10 66L30 -14M10 66L4 100M10 66L60 40L100 60', dark, 6)


def _glass(pic, light, dark):
    pic.path('M-100 -90H-40L-60 -20L-100 0ZM0 -90L60 -90L30 -10L-10 -30ZM-60 -20L-10 -30L-20 40L-70 50ZM30 -10L100 0V50L50 40Z', light, opacity=0.6)
    pic.line('M-40 -90L-60 -20L-100 0M0 -90L-10 -30L-60 -20L-70 50L-100 90M60 -90L30 -10L-10 -30L-20 40L-70 50M30 -10L100 0M30 -10L50 40L-20 40L0 90M50 40L100 50', '#2c1838', 5)


def _marble(pic, light, dark):
    pic.line('M-100 -60Q-50 -70 -30 -20T40 10T100 60M-80 90Q-50 40 -30 -20M40 10Q60 -50 40 -90', dark, 5, opacity=0.7)


def _badges(pic, light, dark):
    for i, (x, y) in enumerate(((-46, -62), (4, -60), (50, -62), (26, -22), (0, 20), (-16, 62))):
        pic.path(star(x, y, 19, 9, turn=i * 20), '#ffe04a', stroke=dark, stroke_width=3)


def _sunset(pic, light, dark):
    pic.path(circle(10, 16, 36), '#fff09a')
    pic.path('M-100 30H100V100H-100Z', pic.linear('#1ab4c8 0, #0a5a98 1'))
    pic.line('M-14 40H34M-10 52H22M-20 64H8', '#fff09a', 5)
    pic.line('M-44 30Q-30 -14 -34 -52', '#3a1458', 9)
    for turn in (-30, 5, 40, 140, 175, 215):
        with pic.at(-34, -52, 0.66, turn):
            pic.path('M0 0Q36 -26 72 10Q36 -4 0 8Z', '#3a1458')


def _neon(pic, light, dark):
    pass


CIRCLE = 'a{0} {0} 0 1 0 {1} 0a{0} {0} 0 1 0 -{1} 0'
STUFFS = {
    'badges': _badges,
    'bamboo': _marks('dark', 5, 'v54h24v-54Z', _rows(24, 54)),
    'bolt': _bolt,
    'bricks': _marks('dark', 5, 'h46v24h-46Z', _rows(46, 24, 23)),
    'bubbles': _marks('light', 4, CIRCLE.format(9, 18), SCATTERED),
    'candy': _candy,
    'clover': _clover,
    'comb': _marks('dark', 5, 'l18 10v20l-18 10l-18 -10v-20Z', _rows(36, 30, 18)),
    'facets': _facets,
    'gilt': _marks('light', 4.5, 'v-24h26v17h-14v-7', _rows(36, 34)),
    'glass': _glass,
    'hide': _spots('dark', 'q8 -12 20 -6q12 8 4 18q-12 8 -22 2q-6 -6 -2 -14Z', SCATTERED[::2], 0.6),
    'hot': _spots('light', 'l8 -14l6 12l12 4l-14 8l-8 10Z', SCATTERED[::3], 0.9),
    'ice': _ice,
    'lava': _lava,
    'leaf': _marks('dark', 5, 'v-48m0 24l22 -20m-22 20l-22 -20m22 34l18 -16m-18 16l-18 -16', _rows(46, 50, 23)),
    'marble': _marble,
    'metal': _marks('light', 2, 'h70', _rows(88, 9, 44), 0.5),
    'neon': _neon,
    'petals': _petals,
    'plain': _neon,
    'planks': _planks,
    'potion': _potion,
    'scales': _marks('dark', 5, 'a17 17 0 0 0 34 0', _rows(34, 19, 17)),
    'sprinkles': _sprinkles,
    'stars': _stars,
    'stone': _stone,
    'stripes': _stripes,
    'sunset': _sunset,
    'tent': _tent,
    'waves': _marks('light', 3.5, 'a20 20 0 0 1 40 0m-30 0a10 10 0 0 1 20 0', _rows(40, 20, 20)),
    'wood': _wood,
    'zebra': _zebra,
}
FACES = {  # from top to bottom, where it isn't glossy: {0} the colour, {1} lighter, {2} much lighter, {3} darker, {4} much darker
    'metal': '{2} 0, {1} .3, {3} .5, {1} .54, {0} .8, {3} 1',
    'hot': '#fff2a0 0, #ffc03a .25, {0} .62, #4a2030 1',
    'marble': '#ffffff 0, {2} .4, {1} .85, {0} 1',
    'neon': '{4} 0, {4} 1',
    'stone': '{1} 0, {0} .5, {3} 1',
    'sunset': '#6a2aa8 0, #f0407a .3, {0} .55, #ffd84a .72, #ffd84a 1',
    'wood': '{1} 0, {0} .5, {3} 1',
}
TRIMS = {  # along the setting: colour, width, dashes
    'bulbs': ('#fffbe0', 7, '0 15'),
    'pearls': ('#ffffff', 8, '0 17'),
    'rivets': ('#fff6e0', 6, '0 36'),
    'rope': ('#fff0c0', 5, '6 12'),
    'stitches': ('#ffe8b0', 4, '10 9'),
}


def _sampled(path):
    """The path's contours as points a few units apart."""
    contours, last = [], (0, 0)
    for letter, points in points_of(path):
        if letter == 'M':
            contours.append([points[0]])
        elif points:
            controls = [last, *points]
            steps = max(1, round(sum(math.dist(*pair) for pair in zip(controls, controls[1:])) / 9))
            for step in range(1, steps + 1):
                level, share = controls, step / steps
                while len(level) > 1:
                    level = [[a + (b - a) * share for a, b in zip(*pair)] for pair in zip(level, level[1:])]
                contours[-1].append(level[0])
        last = points[-1] if points else contours[-1][0]
    return contours


def _draw_cap(pic, shape, colour):
    """Snow, icing or moss: it covers what the letter leaves free when it is lowered by a wavy depth."""
    lowered = ''.join(
        'M' + 'L'.join(f'{x:.0f} {y + 17 + 8 * math.sin(x / 7):.0f}' for x, y in contour) + 'Z'
        for contour in _sampled(shape)
    )
    free = box(-103, -103, 206, 206) + lowered
    pic.path(free, INK, fill_rule='evenodd', opacity=0.35, transform='translate(0 5)')
    pic.path(free, pic.linear(f'{lighter(colour, .6)} 0, {colour} 1'), fill_rule='evenodd')


def draw_card(pic, machine, text):
    hand, width = HANDS[machine], CARDS[text]
    colour = hand.colours.split()[list(CARDS).index(text)]
    draw_letters(pic, fitted(text, hand.face, -width / 2, -HEIGHT / 2 - 2, width, HEIGHT, 10), hand, colour)


def draw_letters(pic, shape, hand, colour):
    joined, deep = {'stroke_linejoin': 'round'}, darker(colour, 0.65)
    for drop in (6, 0):
        pic.path(shape, INK, stroke=INK, stroke_width=25, transform=f'translate(0 {drop})', **joined)
    pic.path(shape, 'none', stroke=pic.linear(shades(hand.setting or colour)), stroke_width=17, **joined)
    pic.path(shape, deep, stroke=deep, stroke_width=6, **joined)
    tones = colour, lighter(colour, 0.35), lighter(colour, 0.8), darker(colour, 0.3), darker(colour, 0.75)
    pic.path(shape, pic.linear(FACES.get(hand.stuff, '{2} 0, {1} .4, {0} .52, {3} 1').format(*tones)))
    with pic.inside(shape):
        STUFFS[hand.stuff](pic, lighter(colour, 0.7), darker(colour, 0.4))
        if hand.cap:
            _draw_cap(pic, shape, hand.cap)
        if hand.stuff == 'neon':
            for thick, opacity in ((30, 0.3), (20, 0.5), (12, 1)):
                pic.path(shape, 'none', stroke=colour, stroke_width=thick, opacity=opacity)
            pic.path(shape, 'none', stroke='#fff', stroke_width=4)
        else:
            pic.path(shape, 'none', stroke='rim', stroke_width=7)
    if hand.trim:
        tone, thick, dashes = TRIMS[hand.trim]
        pic.line(shape, INK, thick + 4, stroke_dasharray=dashes)
        pic.line(shape, tone, thick, stroke_dasharray=dashes)
