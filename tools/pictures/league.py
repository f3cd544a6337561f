"""The league of stars: a night sky, a star in a laurel wreath, and the podium of its winners."""
import math
import random

from draw import INK, box, circle, picture, polygon, word
from teams import plate
from things import gold_star

PACKAGE = 'packages/LEAGUE_OF_STARS/'


def wreath(pic, cx, cy, r):
    for side in (1, -1):
        for i in range(7):
            angle = 14 + i * 17
            x, y = cx + side * r * math.sin(math.radians(angle)), cy + r * math.cos(math.radians(angle))
            with pic.at(x, y, r / 80, side * (62 - angle)):
                pic.solid('M0 8Q-15 -8 0 -28Q15 -8 0 8Z', 'gold', 3, 0)


def emblem(pic, cx, cy, size):
    with pic.at(cx, cy, size / 200):
        disc = circle(0, 0, 72)
        pic.solid(disc, pic.radial('#58c8ff 0, #1a4fd0 .6, #0d1a66 1'), 5, 4)
        wreath(pic, 0, 0, 78)
        gold_star(pic, 0, -6, 92)
        pic.twinkle(44, -52, 16)


picture('League/emblem', 200, 200, None, 100, 98, 196)(emblem)


def sky(pic, width, height, colours='#070b38 0, #12207a .55, #3a2aa8 1'):
    frame, inner = box(4, 4, width - 8, height - 8, 56), box(20, 20, width - 40, height - 40, 42)
    pic.solid(frame, 'gold', 4, 3)
    pic.path(inner, pic.linear(colours), stroke=INK, stroke_width=5)
    dice = random.Random(7)
    with pic.inside(inner):
        pic.glow(width * 0.2, height, width * 0.5, '#38d6ff', 0.4, height * 0.6)
        pic.glow(width * 0.9, height * 0.1, width * 0.4, '#c05cff', 0.35, height * 0.5)
        for _ in range(150):
            spot = circle(dice.uniform(0, width), dice.uniform(0, height), dice.uniform(1, 3))
            pic.path(spot, '#dff1ff', opacity=round(dice.uniform(0.25, 0.85), 2))
        for x, y in ((0.05, 0.3), (0.27, 0.36), (0.93, 0.55), (0.07, 0.72), (0.8, 0.08)):
            pic.twinkle(width * x, height * y, 16)


picture(PACKAGE + 'league_sky', 1760, 980, None, 1760, 980)(sky)
picture('Desk/league_dawn', 1760, 980, None, 1760, 980, '#2a0b4a 0, #8a1f6e .55, #e0683a 1')(sky)
picture(PACKAGE + 'league_card', 1240, 920, None, 1240, 920)(sky)
picture(PACKAGE + 'league_plate', 200, 120, (30, 30, 30, 30), '#3560d8 0, #1d3394 1', '#a9dcff')(plate)
picture(PACKAGE + 'league_plate_own', 200, 120, (30, 30, 30, 30), '#e8a322 0, #b05c0c 1', '#fff3b5')(plate)


@picture(PACKAGE + 'league_podium', 520, 480)
def podium(pic):
    for x in (60, 460):
        pic.path(polygon([(x, 470), (190, 10), (330, 10)]), pic.linear('#bfeaff/0 0, #bfeaff/.3 1'))
    pic.glow(260, 160, 170)
    for x, height, place, colour in ((24, 120, '2', 'blue'), (340, 92, '3', 'purple'), (176, 168, '1', 'red')):
        width = 168 if place == '1' else 156
        pic.solid(box(x, 468 - height, width, height, 12), colour, 5, 3)
        pic.solid(box(x - 8, 460 - height, width + 16, 24, 10), 'gold', 5, 2)
        digit = ''.join(word(place, 'round', 40 + height * 0.4, x + width / 2, 462 - height * 0.16))
        pic.solid(digit, 'pearl', 4, 0)
    gold_star(pic, 92, 288, 76, 'steel')
    gold_star(pic, 428, 322, 66, 'pink')
    emblem(pic, 260, 158, 270)
