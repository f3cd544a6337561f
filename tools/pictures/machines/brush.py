"""Short ways to paint a machine's figures. A colour is enough: its light and shade are mixed from it."""
import math

from draw import GRADIENTS, INK, box, circle, fitted, star
from things import ribbon_text


def mix(colour, other, share):
    parts = lambda text: [int(text[i : i + 2], 16) for i in (1, 3, 5)]
    return '#' + ''.join(f'{round(a + (b - a) * share):02x}' for a, b in zip(parts(colour), parts(other)))


def lighter(colour, share=0.5):
    return mix(colour, '#ffffff', share)


def darker(colour, share=0.5):
    return mix(colour, '#14002b', share)


def behind_words(colour):
    """A colour on which light words can be read. What is taken from all three parts alike leaves it rich."""
    parts = [int(colour[i : i + 2], 16) for i in (1, 3, 5)]
    excess = max(0, sum(part * share for part, share in zip(parts, (0.3, 0.59, 0.11))) - 100)
    return '#' + ''.join(f'{max(0, round(part - excess)):02x}' for part in parts)


def shades(colour):
    """The stops of a gradient, for '#rrggbb' or a name such as 'gold' and 'steel'."""
    if colour in GRADIENTS:
        return GRADIENTS[colour]
    return f'{lighter(colour, .55)} 0, {colour} .4, {darker(colour, .3)} .82, {darker(colour, .05)} 1'


def paint(pic, d, colour, ink=5):
    """A shape as we model everything: outline, gradient, bright rim."""
    pic.solid(d, pic.linear(shades(colour)), ink, 3 if ink >= 4 else 0)


def stroke(pic, d, colour, width, ink=5):
    """A thick line with an outline: a handle, a stem, a horn."""
    pic.line(d, INK, width + 2 * ink)
    pic.line(d, colour, width)
    pic.line(d, lighter(colour, 0.6), width * 0.3, transform=f'translate(0 {-width * .2:.1f})')


def shine(pic, d, width=6):
    pic.line(d, '#fff', width, opacity=0.75)


def ball(pic, cx, cy, r, colour, ink=4):
    pic.outline(circle(cx, cy, r), ink)
    tones = f'#fff 0, {lighter(colour)} .2, {colour} .55, {darker(colour, .45)} 1'
    pic.path(circle(cx, cy, r), pic.radial(tones, 0.5, 0.5, 0.6, fx=0.36, fy=0.28))


def eye(pic, cx, cy, r, iris=None):
    if iris:
        pic.path(circle(cx, cy, r), iris, stroke=INK, stroke_width=3)
    pic.path(circle(cx, cy, r * (0.6 if iris else 1)), INK)
    pic.path(circle(cx - r * 0.28, cy - r * 0.32, r * 0.3), '#fff')


def both_sides(pic, middle=0):
    """for _ in both_sides(pic): what is drawn appears once more, mirrored."""
    yield 1
    with pic.group(transform=f'translate({2 * middle} 0) scale(-1 1)'):
        yield -1


def around(pic, count, cx=0, cy=0):
    """for _ in around(pic, 6): what is drawn appears so many times in a circle."""
    for i in range(count):
        with pic.at(cx, cy, 1, i * 360 / count):
            yield i


def rays(pic, cx, cy, r, colour, count=14, strength=0.5):
    beams = ''
    for i in range(count):
        a, b = (math.tau * (i + half) / count for half in (0, 0.5))
        beams += (
            f'M{cx} {cy}' + ''.join(f'L{cx + r * math.cos(t):.0f} {cy + r * math.sin(t):.0f}' for t in (a, b)) + 'Z'
        )
    pic.path(beams, pic.radial(f'{colour}/{strength} 0, {colour}/0 1', cx, cy, r, True))


# ---- What a machine's letters are made of. Each is drawn over a letter's face, within 80 to each side.


def _lines(colour, width, shape, places, opacity=None):
    """The same line at many places, as one path."""

    def draw(pic, light, dark):
        d = ''.join(f'M{x} {y}{shape}' for x, y in places)
        pic.path(d, 'none', stroke={'light': light, 'dark': dark}[colour], stroke_width=width, opacity=opacity)

    return draw


def _rows(across, down, shift=0):
    return [(x + row % 2 * shift, row * down) for row in range(-80 // down, 90 // down) for x in range(-90, 90, across)]


SCATTERED = [((i * 93) % 150 - 75, i * 5 - 64) for i in range(26)]


def _ice(pic, light, dark):
    pic.path(
        'M-80 -70L-20 -70L-60 10ZM10 -70L60 -70L-10 40L-30 10ZM80 -20L30 70L80 70ZM-80 40L-40 70H-80Z',
        light,
        opacity=0.55,
    )
    pic.line('M-60 10L-10 40L20 -10M-10 40L0 80M60 -70L30 -10L80 -20', light, 3)


def _candy(pic, light, dark):
    pic.path(''.join(f'M{x} 80h20l90 -160h-20Z' for x in range(-160, 160, 44)), light, opacity=0.75)


def _stone(pic, light, dark):
    pic.line('M-70 -30L-34 -18L-20 10L-44 34L-30 70M-20 10L14 2L30 -30L18 -70M14 2L40 30L80 24', dark, 5)
    pic.line('M-68 -26L-32 -14L-16 12M18 6L42 34', light, 2)


def _wood(pic, light, dark):
    grain = ''.join(f'M-90 {y}q45 -14 90 0t90 0' for y in range(-66, 70, 17))
    pic.line(grain + 'M-34 12a14 7 0 1 0 28 0a14 7 0 1 0 -28 0M20 -26a14 7 0 1 0 28 0a14 7 0 1 0 -28 0', dark, 4)


def _stars(pic, light, dark):
    for i, (x, y) in enumerate(SCATTERED):
        pic.twinkle(x, y, 9 + i % 3 * 5, light)


def _petals(pic, light, dark):
    for x, y in SCATTERED[::2]:
        for turn in range(0, 360, 72):
            with pic.at(x, y, 1, turn):
                pic.path('M0 0Q-10 -13 0 -22Q10 -13 0 0Z', light, opacity=0.75)


def _hide(pic, light, dark):
    for i, (x, y) in enumerate(SCATTERED):
        with pic.at(x, y, 1, i * 50):
            pic.path('M-11 -3Q-5 -12 5 -8Q14 -3 8 6Q-2 11 -9 6Z', dark, opacity=0.85)


def _rivets(pic, light, dark):
    pic.line('M-80 -34H80M-80 14H80M-36 -80V-34M22 -80V-34M-8 -34V14M48 -34V14M-40 14V80M16 14V80', dark, 4)
    pic.path(''.join(f'M{x} {y}h7v7h-7Z' for x in range(-72, 80, 24) for y in (-48, -28, 0, 20)), light)


STUFFS = {
    'bamboo': _lines('dark', 5, 'v48h25v-48Z', _rows(25, 48)),
    'bubbles': _lines('light', 3, 'a9 9 0 1 0 18 0a9 9 0 1 0 -18 0', SCATTERED),
    'candy': _candy,
    'comb': _lines('dark', 4, 'l15 9v17l-15 9l-15 -9v-17Z', _rows(30, 26, 15)),
    'gilt': _lines('light', 4, 'v-20h22v14h-12v-6', _rows(30, 40)),
    'hide': _hide,
    'ice': _ice,
    'leaf': _lines('dark', 4, 'v-40m0 20l18 -18m-18 18l-18 -18', _rows(36, 40)),
    'petals': _petals,
    'rivets': _rivets,
    'scales': _lines('dark', 4, 'a15 15 0 0 0 30 0', _rows(30, 17, 15)),
    'stars': _stars,
    'stone': _stone,
    'wood': _wood,
}


def lettering(pic, shape, colour, metal='gold', edge=18, stuff=None):
    """Letters as jewellery: a metal setting with a coloured heart, which may be of a stuff of the machine's own."""
    joined = {'stroke_linejoin': 'round'}
    for drop in (edge * 0.45, 0):
        pic.path(shape, INK, stroke=INK, stroke_width=edge + 9, transform=f'translate(0 {drop:.1f})', **joined)
    pic.path(shape, 'none', stroke=pic.linear(shades(metal)), stroke_width=edge, **joined)
    pic.path(shape, darker(colour, 0.65), stroke=darker(colour, 0.65), stroke_width=edge / 3, **joined)
    pic.path(
        shape, pic.linear(f'{lighter(colour, .85)} 0, {lighter(colour, .35)} .44, {colour} .5, {darker(colour, .3)} 1')
    )
    if stuff:
        with pic.inside(shape):
            STUFFS[stuff](pic, lighter(colour, 0.75), darker(colour, 0.35))


def words(pic, text, cx, cy, width, height, colour, metal='gold', face='round', edge=14):
    lettering(pic, fitted(text, face, cx - width / 2, cy - height / 2, width, height, 40), colour, metal, edge)


def plaque(pic, colour, metal='gold'):
    """The square that a picture symbol stands on."""
    pic.solid(box(-90, -90, 180, 180, 30), pic.linear(shades(metal)), 5, 2)
    inner = box(-81, -81, 162, 162, 22)
    light = pic.radial(f'{lighter(colour, .55)} 0, {colour} .55, {darker(colour, .5)} 1', r=0.72)
    pic.path(inner, light, stroke=darker(colour, 0.7), stroke_width=3)
    with pic.inside(inner):
        rays(pic, 0, 0, 130, '#fff', 12, 0.45)


def burst(pic, colour, metal='gold', points=14):
    """The badge of a symbol that does more than pay."""
    pic.solid(star(0, -4, 96, 78, points, 10), pic.linear(shades(metal)), 5, 3)
    light = pic.radial(f'{lighter(colour, .6)} 0, {colour} .55, {darker(colour, .55)} 1')
    pic.path(circle(0, -4, 72), light, stroke=INK, stroke_width=4)
    rays(pic, 0, -4, 72, '#fff', 10, 0.6)


def label(pic, text, colour):
    """The word below such a symbol."""
    ribbon_text(
        pic,
        0,
        66,
        184,
        54,
        text,
        (f'{lighter(colour, .35)} 0, {colour} .5, {darker(colour, .4)} 1', darker(colour, 0.7)),
    )
