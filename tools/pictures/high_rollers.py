"""The high rollers' lounge: emerald, black and gold."""
import math

from draw import INK, box, circle, picture, polygon, rounded
from hall import arch, chandelier, rays
from things import crown, gem, gold_star

EMERALD = '#1fae86 0, #0b7560 .16, #074a42 .6, #04262a 1'
PIPS = {5: ((-1, -1), (1, -1), (0, 0), (-1, 1), (1, 1)), 6: tuple((x, y) for x in (-1, 1) for y in (-1, 0, 1))}


def die(pic, cx, cy, scale, turn, number, fill, pips):
    with pic.at(cx, cy, scale, turn):
        pic.solid(box(-50, -44, 100, 102, 22), 'gold_deep', rim=0)
        pic.solid(box(-50, -50, 100, 100, 22), fill, ink=3)
        for x, y in PIPS[number]:
            pic.path(circle(x * 24, y * 26, 10), pips, stroke=INK, stroke_width=2)


def dice(pic, cx, cy, scale):
    with pic.at(cx, cy, scale):
        die(pic, -54, 44, 1, -16, 5, 'pearl', 'red')
        die(pic, 54, 48, 1, 14, 6, 'gold', '#074a42')
        crown(pic, 0, -58, 150)
        pic.twinkle(96, -6, 18)


def fan(pic, cx, cy, r, width=5):
    pic.line(f'M{cx - r} {cy}A{r} {r} 0 0 1 {cx + r} {cy}', '#e9b23c', width)
    for step in range(1, 10):
        angle = math.radians(step * 18)
        pic.line(f'M{cx} {cy}L{cx + r * math.cos(angle):.1f} {cy - r * math.sin(angle):.1f}', '#e9b23c90', width * 0.6)


@picture('HighRollers/emblem', 260, 260)
def emblem(pic):
    dice(pic, 130, 148, 0.92)


@picture('HighRollers/point', 100, 100)
def point(pic):
    pic.solid(circle(50, 50, 44), 'gold', ink=4)
    pic.solid(circle(50, 50, 34), pic.linear(EMERALD), ink=2, rim=0)
    gold_star(pic, 50, 52, 54, ink=2)


@picture('HighRollers/frame', 600, 400, (50, 50, 50, 50))
def frame(pic):
    def cut(inset):
        a, b, right, foot = inset, 26 + inset * 0.6, 600 - inset, 400 - inset
        return polygon([(b, a), (600 - b, a), (right, b), (right, 400 - b), (600 - b, foot), (b, foot), (a, 400 - b), (a, b)])

    pic.path(cut(1), '#02141a')
    pic.path(cut(4), 'gold')
    pic.path(cut(11), '#02141a')
    pic.path(cut(13), pic.linear(EMERALD))
    pic.path(cut(20), 'none', stroke='#e9b23c', stroke_width=2, stroke_opacity=0.6)


def plate(pic, fill, edge):
    pic.path(box(2, 2, 196, 76, 16), pic.linear(fill), stroke=edge, stroke_width=3)


picture('HighRollers/plate', 200, 80, (20, 20, 20, 20), '#04343a 0, #021c22 1', '#17806c')(plate)
picture('HighRollers/plate_own', 200, 80, (20, 20, 20, 20), '#c98a1c 0, #7d430a 1', '#ffe08a')(plate)


def arrow(pic, fill, turn):
    with pic.at(24, 24, 1, turn):
        pic.solid(rounded([(0, -19), (20, 15), (-20, 15)], 5), fill, ink=3, rim=0)


picture('HighRollers/up', 48, 48, None, 'green', 0)(arrow)
picture('HighRollers/down', 48, 48, None, 'red', 180)(arrow)


@picture('HighRollers/door', 360, 560)
def door(pic):
    pic.path(box(0, 0, 360, 560, 26), pic.linear(EMERALD))
    pic.path(arch(180, 146, 26, 540), '#02141a80', stroke='#e9b23c', stroke_width=5)
    fan(pic, 180, 172, 130, 4)
    pic.glow(180, 190, 170, strength=0.7)
    dice(pic, 180, 180, 1.05)


@picture('packages/HIGH_ROLLERS_LOUNGE_SCENE/high_rollers_hall', 1920, 1080)
def hall(pic):
    pic.path(box(0, 0, 1920, 1080), pic.linear('#02141a 0, #074a42 .35, #0b7560 .75, #04262a 1'))
    for cx in range(0, 1921, 320):
        pic.path(arch(cx, 124, 170, 830), pic.linear('#021c22 0, #0a6a5a .7, #3fd0a0 1'), stroke='#e9b23c', stroke_width=6)
        fan(pic, cx, 294, 112)
        pic.path(box(cx + 142, 0, 36, 830), pic.linear('#7d430a 0, #ffe08a .45, #a8690f 1', 0, 0, 1, 0))
        gem(pic, cx + 160, 300, 60, 'green')
    pic.path(box(0, 830, 1920, 250), pic.linear('#0d3a3c 0, #010a0e 1'))
    for step in range(-9, 10):
        pic.line(f'M{960 + step * 160} 830L{960 + step * 330} 1080', '#e9b23c50', 3)
    pic.path(polygon([(760, 830), (1160, 830), (1420, 1080), (500, 1080)]), 'red_deep', stroke='#e9b23c', stroke_width=6)
    pic.path(box(0, 818, 1920, 16), 'gold')
    rays(pic, 960, -100, 1300, ((62, 5), (90, 6), (118, 5)), '#fff3b5', 0.1)
    for x in (320, 1600):
        chandelier(pic, x, 90, 0.5)


@picture('packages/HIGH_ROLLERS_LOUNGE/celebs_podium', 720, 250)
def podium(pic):
    for x, top, fill in ((8, 60, 'steel'), (480, 90, 'gold_back'), (244, 8, 'gold')):
        pic.solid(box(x, top, 232, 242 - top, 14), fill)
        pic.path(box(x + 12, top + 22, 208, 208 - top, 10), pic.linear(EMERALD))
