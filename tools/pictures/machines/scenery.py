"""Pieces of a backdrop, which is 1920 x 960. The reels hide x from 470 to 1450; a plain phone sees from 190 to 1730."""
import math
import random

from draw import box, circle, polygon, sparkle
from machines.brush import darker, lighter

WIDTH, HEIGHT = 1920, 960


def sky(pic, *colours):
    stops = ', '.join(f'{colour} {i / (len(colours) - 1):.2f}' for i, colour in enumerate(colours))
    pic.path(box(0, 0, WIDTH, HEIGHT), pic.linear(stops))


def scattered(count, top=0, bottom=HEIGHT, seed=1):
    """Places all over the width, each with a number from 0 to 1."""
    chance = random.Random(seed)
    return [(chance.randrange(WIDTH), chance.randrange(top, bottom), chance.random()) for _ in range(count)]


def stars(pic, count=120, bottom=560, colour='#fff'):
    places = scattered(count, 0, bottom)
    pic.path(
        ''.join(sparkle(x, y, 14 * size) if size > 0.85 else circle(x, y, 1 + 2 * size) for x, y, size in places),
        colour,
        opacity=0.85,
    )


def lights(pic, colour, count=26, largest=46, seed=2):
    """Specks out of focus: dust, snow, bubbles, embers."""
    for x, y, size in scattered(count, seed=seed):
        pic.path(circle(x, y, 6 + largest * size**2), pic.radial(f'{colour}/.5 0, {colour}/.3 .7, {colour}/0 1'))


def orb(pic, cx, cy, r, colour):
    """A sun or a moon."""
    pic.glow(cx, cy, r * 3.6, colour, 0.8)
    pic.path(circle(cx, cy, r), pic.linear(f'{lighter(colour, .8)} 0, {colour} 1'))


def cloud(pic, cx, cy, size, colour):
    puffs = ((-0.6, 0.1, 0.3), (-0.25, -0.1, 0.42), (0.2, -0.05, 0.36), (0.6, 0.12, 0.28))
    shape = ''.join(circle(cx + x * size, cy + y * size * 0.5, r * size, r * size * 0.55) for x, y, r in puffs)
    pic.path(shape, pic.linear(f'{colour}/.75 0, {colour}/.1 1'))


def hills(pic, y, height, colour, waves=2.5, shift=0):
    """Dunes, meadows, snow or a sea."""
    crest = [
        (x, y - height * math.sin(shift + waves * math.tau * x / WIDTH) * (0.7 + 0.3 * math.cos(x / 310 + shift)))
        for x in range(0, WIDTH + 1, 24)
    ]
    pic.path(
        polygon(crest + [(WIDTH, HEIGHT), (0, HEIGHT)]),
        pic.linear(f'{lighter(colour, .25)} 0, {colour} .3, {darker(colour, .5)} 1'),
    )


def mountains(pic, y, height, colour, cap=None, count=9, seed=3):
    chance = random.Random(seed)
    for i in chance.sample(range(count), count):
        x, tall = (i + chance.random() * 0.6) * WIDTH / (count - 0.5), height * chance.uniform(0.6, 1)
        top, half = y - tall, tall * 0.95
        body = polygon([(x, top), (x + half, y), (x + half, HEIGHT), (x - half, HEIGHT), (x - half, y)])
        pic.path(body, pic.linear(f'{lighter(colour, .2)} 0, {darker(colour, .3)} 1'))
        if cap:
            edge = [(0, 0), (0.34, 0.36), (0.16, 0.3), (0.06, 0.42), (-0.08, 0.28), (-0.2, 0.38), (-0.3, 0.31)]
            pic.path(polygon([(x + a * tall, top + b * tall) for a, b in edge]), cap)
        shade = [
            (x, top),
            (x + half, y),
            (x + half * 0.2, y),
            (x - half * 0.06, top + tall * 0.55),
            (x + half * 0.08, top + tall * 0.3),
        ]
        pic.path(polygon(shade), pic.linear('#14002b/.3 0, #14002b/0 1'))


def firs(pic, y, height, colour, count=30, seed=4):
    trees = ''
    for x, foot, size in scattered(count, y, y + 50, seed):
        tall = height * (0.55 + 0.45 * size)
        side = [(0.13, 0.7), (0.06, 0.7), (0.21, 0.38), (0.11, 0.38), (0.29, 0)]
        outline = [(0, 1)] + side + [(-a, b) for a, b in reversed(side)]
        trees += polygon([(round(x + a * tall), round(foot - b * tall)) for a, b in outline])
    pic.path(trees, pic.linear(f'{lighter(colour, .2)} 0, {darker(colour, .35)} 1'))
    pic.path(box(0, y, WIDTH, HEIGHT - y), pic.linear(f'{darker(colour, .35)} 0, {darker(colour, .6)} 1'))


def leaves(pic, cx, cy, rx, ry, colour, ink=5):
    """The crown of a tree, or a bush: tufts, each lit from above. Without ink it stands far away."""
    size, chance = min(rx, ry), random.Random(round(cx))

    def tuft(x, y, r):
        around = [(x + r * 0.62 * math.cos(i * math.tau / 6), y + r * 0.5 * math.sin(i * math.tau / 6)) for i in range(6)]
        return ''.join(circle(round(a), round(b), round(r * 0.52)) for a, b in around)

    shape = circle(cx, cy, rx * 0.8, ry * 0.8)
    for i in range(9):
        turn = math.tau * i / 9
        shape += tuft(cx + rx * 0.72 * math.cos(turn), cy + ry * 0.72 * math.sin(turn), size * chance.uniform(0.34, 0.48))
    if ink:
        pic.outline(shape, ink)
    pic.path(shape, pic.linear(f'{lighter(colour, .1)} 0, {darker(colour, .25)} .6, {darker(colour, .55)} 1'))
    places = [(chance.uniform(-0.68, 0.68), -0.66 + i * 0.1) for i in range(14)] if ink else [(-0.2, -0.3), (0.3, 0)]
    lit = pic.linear(f'{lighter(colour, .55)} 0, {lighter(colour, .15)} .4, {colour}/0 1')
    for x, y in places:
        if x * x + y * y < 0.62:
            pic.path(tuft(cx + rx * x, cy + ry * y, size * chance.uniform(0.26, 0.38)), lit)


def vignette(pic):
    pic.path(box(0, 0, WIDTH, HEIGHT), pic.radial('#0c001c/0 .6, #0c001c/.55 1', r=0.75))
