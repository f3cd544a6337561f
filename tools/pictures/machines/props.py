"""What several machines put on their stages: faces, bulbs, prize wheels and large wilds."""
import math

import people
from draw import INK, box, circle, picture
from machines.brush import around, ball, both_sides, eye, lighter, paint, rays, shades, words

SKIN = '#ffc08a'


def face(pic, y=0, apart=18, size=7, smile=12):
    """Two eyes and a mouth; with a smile below 0 it scowls."""
    for _ in both_sides(pic):
        eye(pic, -apart, y, size * 1.3)
        if smile < 0:
            pic.line(f'M{-apart - 11} {y - 15}L{-apart + 10} {y - 7}', INK, 6)
        else:
            pic.path(circle(-apart - 9, y + 15, 7, 5), '#ff5c7a', opacity=0.5)
    pic.line(f'M-12 {y + 24}q12 {smile} 24 0', INK, 4)


def person(pic, iris, hair, y=10, size=0.62, skin=SKIN, lips=None):
    """Somebody's head. A woman has lips, and smiles; what a man's mouth does depends on his beard."""
    with pic.at(0, y, size):
        people.neck(pic, skin)
        people.head(pic, skin, iris, hair, bool(lips))
        if lips:
            people.smile(pic, lips)


def spoke(radius, degrees):
    """The point so far clockwise from the top."""
    return f'{radius * math.sin(math.radians(degrees)):.1f} {-radius * math.cos(math.radians(degrees)):.1f}'


def wedge(radius, degrees):
    return f'M0 0L{spoke(radius, -degrees / 2)}A{radius} {radius} 0 0 1 {spoke(radius, degrees / 2)}Z'


def wheel(pic, radius, rim, wedges):
    """Each wedge is its angle against the clock, its colour and its lines of words."""
    paint(pic, circle(0, 0, radius + 34), rim, 7)
    for angle, colour, lines in wedges:
        with pic.at(0, 0, 1, -angle):
            pic.path(wedge(radius, 360 / len(wedges)), pic.linear(shades(colour)), stroke='#ffe08a', stroke_width=6)
            height = 84 if len(lines) == 1 and len(lines[0]) < 4 else 42
            for row, line in enumerate(lines):
                width = min(len(line) * height * 0.72, 206 - 46 * row)
                words(pic, line, 0, -radius + 46 + height / 2 + 60 * row, width, height, '#ffffff', edge=5)
    for _ in around(pic, 3 * len(wedges)):
        pic.glow(0, radius + 17, 24)
        ball(pic, 0, radius + 17, 8, '#fff0a0', 2)
    paint(pic, circle(0, 0, 74), 'gold')


def slab(pic, width, height, colour, edge='gold'):
    """The panel of a large wild, or of a board."""
    panel = box(-width / 2, -height / 2, width, height, 26)
    paint(pic, panel, colour)
    with pic.inside(panel):
        rays(pic, 0, 0, max(width, height) * 0.7, lighter(colour, 0.8), 18, 0.7)
    pic.line(panel, edge, 10)


@picture('Machines/bulb', 90, 90)
def bulb(pic):
    pic.glow(45, 45, 45, '#ffd75a')
    paint(pic, circle(45, 45, 24), 'gold', 3)
    ball(pic, 45, 45, 17, '#fff3b5', 1)


@picture('Machines/pointer', 110, 130)
def pointer(pic):
    paint(pic, 'M55 122L22 60A37 37 0 1 1 88 60Z', 'gold')
    ball(pic, 55, 43, 17, '#f0263f')


@picture('Machines/window_shade', 1180, 624)
def window_shade(pic):
    pic.soft = True
    pic.path(box(0, 0, 1180, 624), '#0c001c')
