"""What lives and stands in our seas: whales, reefs, gulls, far islands, and the waves between them."""
import math
import random

from draw import INK, box, circle, polygon, rounded, star
from machines.brush import ball, darker, eye, lighter, paint, stroke

SAND = '#f2cc78'


def gull(pic, x, y, size):
    with pic.at(x, y, size / 100):
        pic.line('M-50 -12Q-26 -34 0 0Q26 -34 50 -12', INK, 15)
        pic.line('M-50 -12Q-26 -34 0 0Q26 -34 50 -12', '#fff', 8)


def cloud(pic, x, y, size, colour, opacity=1):
    """Flat below, with a lit upper edge."""
    shape = 'M-100 0Q-104 -30 -70 -30Q-62 -66 -22 -58Q6 -84 36 -56Q76 -60 78 -28Q106 -26 100 0Z'
    with pic.at(x, y, size / 200):
        pic.path(shape, pic.linear(f'#fff 0, {colour} 1'), fill_opacity=opacity)


def wave_crests(pic, top, width, length, height, colour, phase=0):
    """A band of water from its crests down: each band lies over the one behind it."""
    d, x = f'M{-length + phase} {top}', -length + phase
    while x < width:
        d += f'q{length / 4:.0f} {-height} {length / 2:.0f} 0t{length / 2:.0f} 0'
        x += length
    pic.path(d + 'V1080H-200Z', colour)
    pic.line(d, '#e6ffff', 4, opacity=0.45)


def palm(pic, x, y, size):
    with pic.at(x, y, size / 100):
        stroke(pic, 'M0 0Q14 -50 4 -94', '#b0702e', 11, 4)
        for turn in (-172, -135, -92, -45, 0):
            with pic.at(4, -94, 1, turn):
                paint(pic, 'M0 0Q32 -28 72 6Q34 2 0 0Z', '#42bf3c', 3)
        for x in (-6, 12):
            ball(pic, x, -88, 7, '#a8602a', 2)


def whale(pic, x, y, size):
    """At the surface, to the left, under its own fountain."""
    with pic.at(x, y, size / 300):
        pic.path(circle(0, 66, 190, 30), '#d9fbff', opacity=0.5)
        pic.line('M-62 -96Q-70 -150 -108 -150M-62 -96Q-54 -156 -16 -152M-62 -96V-160', '#e6ffff', 13)
        paint(pic, 'M112 -8Q150 -52 138 -96Q168 -90 178 -66Q196 -92 226 -88Q214 -30 160 22Z', '#3a78e0', 6)
        body = 'M-160 10C-160 -60 -112 -92 -50 -92C40 -92 84 -40 150 -16C160 40 110 72 20 72C-90 72 -160 66 -160 10Z'
        paint(pic, body, '#3a78e0', 7)
        with pic.inside(body):
            pic.path('M-170 24Q-60 60 60 34L40 90H-170Z', '#e6f6ff')
            pic.line('M-110 50V80M-76 56V80M-42 56V80M-8 54V80', '#9cc4e8', 5)
        pic.line('M-158 20Q-110 44 -76 22', INK, 6)
        pic.path(circle(-92, -16, 15, 17), '#fff', stroke=INK, stroke_width=4)
        eye(pic, -96, -13, 9)
        pic.path(circle(-99, -17, 3.5), '#fff')
        pic.glow(-62, 16, 22, '#ff5c9a', 0.7, 15)
        paint(pic, 'M-20 30Q10 70 60 74Q40 30 10 20Z', '#2c62c4', 5)


def dolphin(pic, x, y, size, turn=0):
    with pic.at(x, y, size / 200, turn):
        body = 'M-104 26C-70 -46 20 -74 96 -4C118 -6 128 14 140 40C112 34 104 30 92 26C40 0 -20 4 -58 30Q-86 40 -104 26Z'
        paint(pic, 'M0 -42Q20 -84 52 -78Q38 -50 44 -30Z', '#4a9ae8', 5)
        paint(pic, body, '#4a9ae8', 6)
        with pic.inside(body):
            pic.path('M-110 34Q-30 -10 100 30L60 60H-110Z', '#e6f6ff')
        paint(pic, 'M-14 8Q-20 44 -50 56Q-48 20 -32 8Z', '#3a80cc', 5)
        eye(pic, -58, 2, 6)
        pic.path(circle(-60, 0, 2.2), '#fff')


def reef(pic, x, y, size, seed=1):
    """A shoal with corals, some of which reach above the water."""
    dice = random.Random(seed)
    with pic.at(x, y, size / 300):
        pic.path(circle(0, 20, 190, 66), '#8af0e0', opacity=0.4)
        pic.path(circle(0, 22, 140, 44), '#f2e2a0', opacity=0.5)
        for i, at in enumerate((-92, -40, 14, 66, 106)):
            colour = ('#ff6a9a', '#ff9a3c', '#b05cf0', '#ff5c5c', '#ffcf3a')[(i + seed) % 5]
            tall = 46 + dice.randint(0, 34)
            base = 26 - abs(at) // 8
            if i % 2:
                branches = f'M{at} {base}V{base - tall}M{at} {base - 16}q-22 -8 -22 {-tall * .5:.0f}M{at} {base - 26}q22 -8 22 {-tall * .4:.0f}'
                pic.line(branches, INK, 21)
                pic.line(branches, colour, 12)
                pic.line(branches, lighter(colour), 4, transform='translate(-2 0)')
            else:
                paint(pic, rounded([(at - 34, base + 6), (at - 28, base - tall * .6), (at, base - tall * .8), (at + 28, base - tall * .6), (at + 34, base + 6)], 16), colour, 5)
                pic.path(''.join(circle(at + dx, base - dy, 4) for dx, dy in ((-12, 12), (8, 22), (0, 4), (16, 6))), darker(colour), opacity=0.6)


def turtle(pic, x, y, size, turn=0):
    with pic.at(x, y, size / 200, turn):
        for fin in ('M-40 -50Q-70 -110 -96 -92Q-90 -50 -62 -26Z', 'M-40 50Q-70 110 -96 92Q-90 50 -62 26Z', 'M52 -40Q84 -70 96 -56Q88 -34 66 -24Z', 'M52 40Q84 70 96 56Q88 34 66 24Z'):
            paint(pic, fin, '#6fd06a', 5)
        paint(pic, circle(-92, 0, 32, 26), '#6fd06a', 5)
        for side in (-10, 10):
            eye(pic, -104, side, 5)
        paint(pic, circle(0, 0, 76, 62), '#2f9a5a', 6)
        pic.path(polygon([(-26, -22), (0, -36), (26, -22), (26, 22), (0, 36), (-26, 22)]), '#7ae08a', stroke=INK, stroke_width=4)
        pic.line('M-26 -22L-54 -40M26 -22L54 -40M-26 22L-54 40M26 22L54 40M0 -36V-60M0 36V60', INK, 4)


def tentacles(pic, x, y, size):
    """Of something that is better left alone."""
    with pic.at(x, y, size / 200):
        pic.path(circle(0, 60, 130, 24), '#d9fbff', opacity=0.45)
        for d in ('M-70 60Q-96 -30 -40 -60Q-4 -74 -18 -36', 'M10 62Q-20 -60 34 -112Q76 -138 64 -92', 'M80 60Q116 10 96 -30Q80 -54 68 -28'):
            pic.line(d, INK, 42)
            pic.line(d, '#a83ad0', 30)
            pic.line(d, '#e69aff', 9, stroke_dasharray='1 17', transform='translate(7 0)')


def galleon(pic, x, y, size, sail='#fff4dc', faded=0):
    """Three masts, seen from its side. Far ones take on the colour of the air."""
    with pic.at(x, y, size / 300):
        pic.path(circle(0, 78, 160, 18), '#e6ffff', opacity=0.55)
        for at, tall in ((-76, 118), (6, 156), (84, 112)):
            stroke(pic, f'M{at} 20V{-tall}', '#a8662a', 7, 3)
            for low, wide in ((0, 46), (-tall * 0.48, 34)):
                top = low - tall * 0.42
                paint(pic, f'M{at - wide + 6} {top:.0f}H{at + wide - 6}Q{at + wide + 12} {(top + low) / 2:.0f} {at + wide} {low:.0f}H{at - wide}Q{at - wide + 18} {(top + low) / 2:.0f} {at - wide + 6} {top:.0f}Z', sail, 4)
            paint(pic, f'M{at + 2} {-tall - 4}l30 10l-30 10Z', '#f03a4a', 3)
        paint(pic, 'M-146 -8L-104 14H96L150 -24Q146 52 104 78H-100Q-136 52 -146 -8Z', '#b5682c', 6)
        pic.line('M-128 26H130', '#ffc24a', 7)
        for port in range(-84, 100, 42):
            pic.path(box(port - 9, 40, 18, 16, 3), INK)


def glitter(pic, x, top, bottom, widest, colour='#fff3c0'):
    """The light's way over the water."""
    dice = random.Random(5)
    for i in range(26):
        share = i / 25
        y, half = top + (bottom - top) * share, widest * (0.22 + 0.78 * share)
        for _ in range(2):
            at, long = x + dice.uniform(-half, half), dice.uniform(18, 60) * (0.4 + share)
            pic.path(circle(at, y, long, 3 + 4 * share), colour, opacity=0.55 - 0.3 * share)


def volcano(pic, x, y, size):
    with pic.at(x, y, size / 400):
        cloud(pic, 26, -240, 190, '#ff9a7a', 0.85)
        cloud(pic, -20, -205, 120, '#ff7a5a', 0.85)
        paint(pic, 'M-230 0Q-120 -40 -56 -176Q0 -196 56 -176Q120 -50 240 0Z', '#7a4aa8', 5)
        paint(pic, 'M-56 -176Q0 -196 56 -176Q40 -120 20 -150Q4 -60 -12 -140Q-34 -110 -56 -176Z', '#ff7a2a', 4)
        for at in (-170, -130, 120, 166):
            palm(pic, at, 2, 58)
        pic.path('M-260 4Q0 -22 270 4Z', '#f2cc78')


def star_chart(pic, x, y, r):
    """A compass rose, as old maps have it."""
    pic.path(circle(x, y, r), 'none', stroke='#fff', stroke_width=5, opacity=0.4)
    paint(pic, star(x, y, r * 0.72, r * 0.24, 4, 0, 45), '#bfefff', 4)
    paint(pic, star(x, y, r * 1.12, r * 0.26, 4), '#ffc23a', 5)
    ball(pic, x, y, r * 0.16, '#f03a4a', 3)
    with pic.at(x, y):
        for i in range(16):
            a = math.tau * i / 16
            pic.path(circle(r * 0.88 * math.cos(a), r * 0.88 * math.sin(a), 4), '#fff', opacity=0.6)
