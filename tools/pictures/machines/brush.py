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
    """It shines from below, and has two lights. With an iris of its own it is a ring of that colour around the pupil."""
    ring = iris or '#8a4ae0'
    tones = f'{lighter(ring, .55)} 0, {ring} .55, {darker(ring, .5)} 1' if iris else f'{lighter(ring, .3)} 0, {ring} .3, {INK} .72'
    pic.path(circle(cx, cy, r, r * 1.12), pic.radial(tones, 0.5, 0.92, 0.85), stroke=INK, stroke_width=3 if iris else 2)
    if iris:
        pic.path(circle(cx, cy - r * 0.05, r * 0.52, r * 0.6), INK)
    pic.path(circle(cx - r * 0.3, cy - r * 0.4, r * 0.34), '#fff')
    pic.path(circle(cx + r * 0.34, cy + r * 0.42, r * 0.17), '#fff', opacity=0.9)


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


def lettering(pic, shape, colour, metal='gold', edge=18):
    """Letters as jewellery: a metal setting with a coloured heart."""
    joined = {'stroke_linejoin': 'round'}
    for drop in (edge * 0.45, 0):
        pic.path(shape, INK, stroke=INK, stroke_width=edge + 9, transform=f'translate(0 {drop:.1f})', **joined)
    pic.path(shape, 'none', stroke=pic.linear(shades(metal)), stroke_width=edge, **joined)
    pic.path(shape, darker(colour, 0.65), stroke=darker(colour, 0.65), stroke_width=edge / 3, **joined)
    pic.path(
        shape, pic.linear(f'{lighter(colour, .85)} 0, {lighter(colour, .35)} .44, {colour} .5, {darker(colour, .3)} 1')
    )


def words(pic, text, cx, cy, width, height, colour, metal='gold', face='round', edge=14):
    lettering(pic, fitted(text, face, cx - width / 2, cy - height / 2, width, height, 40), colour, metal, edge)


def plaque(pic, colour, metal='gold'):
    """The square that a picture symbol stands on."""
    pic.solid(box(-98, -98, 196, 196, 30), pic.linear(shades(metal)), 4, 2)
    inner = box(-90, -90, 180, 180, 23)
    light = pic.radial(f'{lighter(colour, .55)} 0, {colour} .55, {darker(colour, .5)} 1', r=0.72)
    pic.path(inner, light, stroke=darker(colour, 0.7), stroke_width=3)
    with pic.inside(inner):
        rays(pic, 0, 0, 144, '#fff', 12, 0.45)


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
