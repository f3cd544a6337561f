"""The hall of the casino, and the curtains in front of it."""
import math
import random

from draw import box, circle, picture, polygon, star


def curtain(pic, edge, tie, top, fold_count=9):
    """A heavy velvet curtain at the left edge: folds gathered by a golden cord, then falling free."""
    folds = []
    for i in range(fold_count + 1):
        share = i / fold_count
        above, waist, below = edge * share, 18 + (tie - 18) * share, (edge * 0.62) * share - 10
        folds.append((above, waist, below))
    for (a1, w1, b1), (a2, w2, b2) in reversed(list(zip(folds, folds[1:]))):
        shape = (
            f'M{a1 - 2:.1f} {top}C{a1:.1f} 420 {w1:.1f} 520 {w1:.1f} 690C{w1:.1f} 800 {b1:.1f} 860 {b1:.1f} 1085'
            f'L{b2:.1f} 1085C{b2:.1f} 860 {w2:.1f} 800 {w2:.1f} 690C{w2:.1f} 520 {a2:.1f} 420 {a2:.1f} {top}Z'
        )
        pic.path(shape, pic.linear('#3d0752 0, #8c1a9c .28, #d24ccf .46, #8c1a9c .64, #2b0440 1', 0, 0, 1, 0))
    shade = f'M0 {top}H{edge}C{edge} 420 {tie} 520 {tie} 690C{tie} 800 {edge * .62 - 10:.1f} 860 {edge * .62 - 10:.1f} 1085H0Z'
    pic.path(
        shade,
        pic.linear('#1a0030/.62 0, #1a0030/.12 .3, #1a0030/.0 .55, #1a0030/.55 .66, #1a0030/.1 .75, #1a0030/.6 1'),
    )
    pic.path(shade, pic.linear('#1a0030/.6 0, #1a0030/0 .7', 0, 0, 1, 0))
    hem = f'M{edge} {top}C{edge} 420 {tie} 520 {tie} 690C{tie} 800 {edge * .62 - 10:.1f} 860 {edge * .62 - 10:.1f} 1085'
    pic.line(hem, '#5e2406', 13)
    pic.line(
        hem,
        pic.linear('#ffdf57 0, #e9800f .3, #fff1b0 .48, #c4670c .64, #ffcf45 .8, #8f3d06 1', 0, 0, 0, 1085, True),
        8,
    )
    cord = f'M-10 676Q{tie * .55:.0f} 716 {tie + 12} 676'
    pic.line(cord, '#4a1c06', 30)
    pic.line(cord, '#f0981c', 21)
    pic.line(cord, '#ffe58a', 17, stroke_dasharray='3 9', stroke_linecap='butt')
    tassel(pic, tie - 6, 690, 1.25)


def tassel(pic, x, y, scale):
    with pic.at(x, y, scale):
        pic.solid('M-15 26Q0 18 15 26L22 96Q0 106 -22 96Z', pic.linear('#ffd75a 0, #e9800f .6, #a8500b 1'), 4, 0)
        pic.line('M-10 34L-14 94M-3 32L-5 98M4 32L6 98M11 34L15 94', '#8f3d06', 2, opacity=0.6)
        pic.solid(
            circle(0, 12, 17), pic.radial('#fff6bf 0, #ffc935 .4, #c4670c 1', 0.5, 0.5, 0.6, fx=0.35, fy=0.25), 4, 0
        )


def valance(pic):
    """The gathered cloth along the top, in swags with a golden fringe."""
    width = 320
    for i in range(-1, 7):
        x = i * width
        swag = f'M{x} -10H{x + width}V38Q{x + width / 2:.0f} 190 {x} 38Z'
        pic.path(swag, '#12001f', opacity=0.4, transform='translate(0 18)')
        pic.path(swag, pic.linear('#4a0a60 0, #a326ad .45, #e060d8 .8, #8c1a9c 1'))
        with pic.inside(swag):
            for drop in (20, 52, 84):
                pic.line(
                    f'M{x - 4} {drop - 50}Q{x + width / 2:.0f} {drop + 66} {x + width + 4} {drop - 50}',
                    '#3d0752',
                    9,
                    opacity=0.45,
                )
                pic.line(
                    f'M{x - 4} {drop - 42}Q{x + width / 2:.0f} {drop + 76} {x + width + 4} {drop - 42}',
                    '#ff9df0',
                    4,
                    opacity=0.3,
                )
        edge = f'M{x} 38Q{x + width / 2:.0f} 190 {x + width} 38'
        pic.line(edge, '#a8500b', 26, stroke_dasharray='3 3', stroke_linecap='butt', transform='translate(0 10)')
        pic.line(edge, '#5e2406', 14)
        pic.line(edge, '#ffcf45', 8)
        pic.line(edge, '#fff3b5', 2.5, transform='translate(0 -2)')
    for i in range(0, 7):
        tassel(pic, i * width, 26, 0.9)


def slot_machine(pic, x, foot, scale, hue):
    """One of the machines of the hall, seen through an arch: only its lights need to read."""
    with pic.at(x, foot, scale):
        pic.glow(0, -150, 150, hue, 0.5, 190)
        pic.path(box(-62, -40, 124, 44, 8), '#1c0440')
        pic.path(
            'M-58 -36V-236Q-58 -262 -34 -262H34Q58 -262 58 -236V-36Z',
            pic.linear('#7c2fd4 0, #4a1299 .5, #25055a 1'),
            stroke='#1c0440',
            stroke_width=5,
        )
        pic.path(
            box(-46, -300, 92, 46, 20), pic.linear('#fff3c4 0, #ffb92a .5, #e0620f 1'), stroke='#1c0440', stroke_width=5
        )
        pic.path(star(0, -277, 15, 7, radius=2), '#fff')
        pic.path(box(-46, -236, 92, 84, 10), '#ffcf45')
        pic.path(box(-41, -231, 82, 74, 7), '#1c0440')
        for i in (-1, 0, 1):
            pic.path(box(i * 26 - 11.5, -227, 23, 66, 4), pic.linear(f'{hue} 0, #fff 0.5, {hue} 1'))
            pic.path(circle(i * 26, -194, 7), ('#ff3d6e', '#ffb21c', '#7a2fd0')[i + 1])
        pic.path('M-52 -140H52L62 -112H-62Z', pic.linear('#b98aff 0, #5c1aa8 1'))
        for i in (-1, 0, 1):
            pic.path(circle(i * 30, -126, 9, 6), ('#ff5cc8', '#ffd75a', '#62e063')[i + 1])
        pic.path(box(-40, -98, 80, 50, 8), pic.linear('#5c1aa8 0, #2b0760 1'), stroke='#ffb92a', stroke_width=2.5)
        pic.path(star(0, -73, 16, 8, radius=2), '#ffcf45')


def rays(pic, x, y, length, angles, colour, strength):
    """Beams with soft edges: each is three wedges, one in another."""
    fill = pic.radial(f'{colour}/{strength} 0, {colour}/{strength * .5:.3f} .5, {colour}/0 1', 0, 0, length, True)
    with pic.at(x, y):
        for angle, spread in angles:
            for share in (1, 0.72, 0.42):
                corners = [
                    (length * math.cos(math.radians(a)), length * math.sin(math.radians(a)))
                    for a in (angle - spread * share, angle + spread * share)
                ]
                pic.path(polygon([(0, 0)] + corners), fill)


def arch(cx, half, top, foot):
    return f'M{cx - half} {foot}V{top + half}A{half} {half} 0 0 1 {cx + half} {top + half}V{foot}Z'


def wall(pic, reach=1):
    """The far wall: arches with machines, the middle one open to a bright hall. It goes on behind the curtains when it
    reaches further."""
    side_arches = [960 + side * (530 + 390 * i) for i in range(reach) for side in (-1, 1)]
    light = pic.linear('#1d0550 0, #3f1094 .4, #7a26c8 .78, #d45cc8 1')
    for cx in side_arches:
        pic.path(arch(cx, 186, 224, 800), light)
        pic.path(arch(cx, 186, 224, 800), pic.radial('#ffc58a/.8 0, #ff8ad0/.3 .45, #ff8ad0/0 1', 0.5, 1, 0.6))
    for x, scale, hue in ((548, 0.82, '#ff9df0'), (452, 0.98, '#8fe6ff'), (338, 1.14, '#ffd75a')):
        slot_machine(pic, x, 806, scale, hue)
        slot_machine(pic, 1920 - x, 806, scale, hue)
    for x, scale, hue in ((152, 1.3, '#ff9df0'), (6, 1.46, '#8fe6ff')):
        if reach > 1:
            slot_machine(pic, x, 806, scale, hue)
            slot_machine(pic, 1920 - x, 806, scale, hue)
    for cx in side_arches:
        pic.path(arch(cx, 186, 224, 800), pic.linear('#3f1094/.35 0, #7a26c8/.12 1'))
    pic.path(arch(960, 351, 111, 800), light)
    pic.glow(960, 800, 420, '#ffc58a', 0.85, 330)
    pic.glow(960, 470, 420, '#b45cff', 0.5, 380)
    for cx, half, top in [(cx, 189, 221) for cx in side_arches] + [(960, 351, 111)]:
        edge = arch(cx, half, top, 800)[:-1]
        pic.line(edge, '#12001f', 30, stroke_linecap='butt', opacity=0.35)
        pic.line(edge, '#5e2406', 20, stroke_linecap='butt')
        pic.line(edge, pic.linear('#fff3b5 0, #ffc235 .3, #c4670c 1'), 14, stroke_linecap='butt')
        pic.line(edge, '#fff6cf', 3, stroke_linecap='butt', opacity=0.8)
    for i in range(reach):
        column(pic, 625 - 390 * i)
        column(pic, 1295 + 390 * i)


def column(pic, cx):
    pic.path(
        box(cx - 34, 330, 68, 480),
        pic.linear('#1a0440 0, #6322bd .3, #b07cf5 .42, #5517a3 .7, #1a0440 1', 0, 0, 1, 0),
    )
    for i in (-1, 0, 1):
        pic.path(box(cx + i * 19 - 2, 336, 4, 440), '#1a0440', opacity=0.25)
    for y, half, height in ((300, 52, 18), (318, 42, 16), (770, 42, 14), (784, 54, 24)):
        pic.path(
            box(cx - half, y, 2 * half, height, 5),
            pic.linear('#7d330a 0, #ffb92a .25, #fff3b5 .42, #e9800f .75, #6b2a08 1', 0, 0, 1, 0),
            stroke='#3d1404',
            stroke_width=2,
        )
    pic.solid(star(cx, 264, 26, 12.5, radius=5), 'gold', 4, 2)


def floor(pic, lamps):
    """A red carpet that leads into the light."""
    pic.path('M0 800H1920V1080H0Z', pic.linear('#6a1fbe 0, #35097a .35, #16033a 1'))
    for x, hue in lamps:
        pic.glow(x, 812, 130, hue, 0.45, 120)
    carpet = 'M640 800H1280L1640 1080H280Z'
    pic.path(carpet, pic.linear('#ff8fb8 0, #d0248e .2, #86127e .6, #4a0a60 1'))
    with pic.inside(carpet):
        for i in range(-9, 10):
            pic.line(
                f'M{960 + i * 64} 800L{960 + i * 64 + 560 + i * 72} 1080M{960 + i * 64} 800L{960 + i * 64 - 560 + i * 72} 1080',
                '#ffcf45',
                2.5,
                opacity=0.16,
            )
    for side in (1, -1):
        pic.path(
            polygon(
                [(960 + side * 324, 800), (960 + side * 308, 800), (960 + side * 640, 1080), (960 + side * 690, 1080)]
            ),
            pic.linear('#fff3b5 0, #ffb92a .4, #a8500b 1'),
        )
    pic.glow(960, 806, 620, '#ffe0b0', 0.85, 90)


def blurred_lights(pic, chance, count=60):
    for _ in range(count):
        x = chance.choice((-1, 1)) * chance.uniform(0.3, 1) * 760 + 960
        y, r = chance.uniform(150, 1000), chance.uniform(6, 34)
        tint = chance.choice(('#ffb8f4', '#ff9df0', '#ffd0e8', '#c79bff', '#e9a0ff'))
        pic.path(
            circle(round(x), round(y), round(r)),
            pic.radial(f'{tint}/.5 0, {tint}/.35 .7, {tint}/0 1'),
            opacity=round(chance.uniform(0.35, 0.9), 2),
        )


def shade_corners(pic, strength):
    pic.path(
        box(0, 0, 1920, 1080), pic.radial(f'#12001f/0 0, #12001f/0 .6, #12001f/{strength} 1', 0.5, 0.5, 0.75)
    )


@picture('General/background', 1920, 1080)
def background(pic):
    chance = random.Random(7)
    pic.path(box(0, 0, 1920, 1080), pic.linear('#1f0550 0, #3a0f86 .6, #2b0760 1'))
    wall(pic)
    floor(pic, ((430, '#ffd75a'), (1490, '#ffd75a'), (625, '#b98aff'), (1295, '#b98aff')))
    rays(
        pic,
        960,
        -260,
        1350,
        [(90 + (i - 4) * 15 + 2 * (i % 2), 3.2 + 1.8 * (i % 3)) for i in range(9)],
        '#ffe2f6',
        0.11,
    )
    blurred_lights(pic, chance)
    for side in (1, -1):
        with pic.group(transform=None if side == 1 else 'translate(1920 0) scale(-1 1)'):
            curtain(pic, 400, 236, 0)
    valance(pic)
    shade_corners(pic, '.5')
    for _ in range(26):
        x, y = chance.uniform(300, 1620), chance.uniform(180, 900)
        pic.twinkle(round(x), round(y), round(chance.uniform(4, 13)), '#fff6d8')


def chandelier(pic, x, y, scale):
    with pic.at(x, y, scale):
        pic.glow(0, 150, 420, '#ffd9a0', 0.75, 300)
        pic.line('M0 -200V20', '#5e2406', 14)
        pic.line('M0 -200V20', '#ffcf45', 7, stroke_dasharray='10 7', stroke_linecap='butt')
        for reach, drop in ((230, 92), (150, 128), (66, 150)):
            for side in (1, -1):
                arm = f'M0 40C{side * reach * .3:.0f} {drop + 90} {side * reach} {drop + 100} {side * reach} {drop}'
                pic.line(arm, '#5e2406', 15)
                pic.line(arm, pic.linear('#fff3b5 0, #ffb92a .5, #c4670c 1'), 9)
        for reach, drop in ((230, 92), (150, 128), (66, 150)):
            for side in (1, -1):
                with pic.at(side * reach, drop):
                    pic.solid('M-17 0H17L11 14H-11Z', 'gold', 3, 0)
                    pic.path(box(-6, -34, 12, 34, 3), 'pearl')
                    pic.glow(0, -46, 54, '#ffe9a3', 1)
                    pic.path('M0 -66C10 -50 9 -38 0 -36C-9 -38 -10 -50 0 -66Z', '#fffbe6')
                    for i, length in enumerate((26, 38, 26)):
                        drop_x = (i - 1) * 11
                        pic.path(
                            f'M{drop_x} 18L{drop_x + 5} {18 + length * .7:.0f}L{drop_x} {18 + length}L{drop_x - 5} {18 + length * .7:.0f}Z',
                            pic.linear('#fff 0, #c9f2ff .5, #8ea6ff 1'),
                            opacity=0.9,
                        )
        pic.solid('M-22 16Q0 4 22 16L30 78Q0 118 -30 78Z', 'gold', 5, 3)
        pic.solid('M0 200L-15 226L0 262L15 226Z', pic.linear('#fff 0, #b5f1ff .4, #6f8bff 1'), 4, 0)
        for tx, ty, size in ((0, 222, 20), (-230, 40, 16), (150, 76, 18), (66, 180, 10)):
            pic.twinkle(tx, ty, size)


@picture('General/hall', 1920, 1080)
def hall(pic):
    """The same hall once the curtains are open: the lobby."""
    chance = random.Random(11)
    pic.path(box(0, 0, 1920, 1080), pic.linear('#1a0548 0, #4a17a0 .55, #2b0760 1'))
    wall(pic, reach=3)
    floor(pic, ((430, '#ffd75a'), (1490, '#ffd75a'), (40, '#ff9df0'), (1880, '#ff9df0')))
    chandelier(pic, 960, 20, 1.05)
    chandelier(pic, 430, -40, 0.6)
    chandelier(pic, 1490, -40, 0.6)
    blurred_lights(pic, chance, 34)
    shade_corners(pic, '.55')
    for _ in range(18):
        x, y = chance.uniform(60, 1860), chance.uniform(120, 760)
        pic.twinkle(round(x), round(y), round(chance.uniform(4, 12)), '#fff6d8')


@picture('General/curtain', 1000, 1080)
def closed_curtain(pic):
    """The left half of the closed curtain; the other one is its mirror image."""
    folds = 11
    chance = random.Random(3)
    pic.path(box(0, 0, 984, 1080), '#2b0440')
    edges = [0] + [round((i + chance.uniform(-0.18, 0.18)) * 984 / folds) for i in range(1, folds)] + [984]
    for left, right in zip(edges, edges[1:]):
        sway = chance.uniform(-10, 10)
        shape = (
            f'M{left - 1} 0C{left + sway - 1:.0f} 400 {left - sway - 1:.0f} 760 {left - 1} 1080'
            f'H{right + 1}C{right - sway + 1:.0f} 760 {right + sway + 1:.0f} 400 {right + 1} 0Z'
        )
        pic.path(shape, pic.linear('#3a0650 0, #86189a .26, #c840c6 .45, #86189a .66, #2b0440 1', 0, 0, 1, 0))
    pic.path(box(0, 0, 984, 1080), pic.linear('#1a0030/.7 0, #1a0030/.15 .3, #1a0030/.05 .6, #1a0030/.7 1'))
    pic.path(box(0, 0, 984, 1080), pic.linear('#1a0030/.55 0, #1a0030/0 .8', 0, 0, 1, 0))
    # Two bands of gold along the foot, and the hem where the halves meet.
    for y, height in ((938, 12), (962, 34)):
        pic.path(box(0, y, 984, height), pic.linear('#7d330a 0, #ffc235 .3, #fff1b0 .45, #c4670c 1'), opacity=0.9)
    for left, right in zip(edges, edges[1:]):
        pic.path(box(left, 930, right - left, 70), pic.linear('#1a0030/.6 0, #1a0030/0 .45, #1a0030/.65 1', 0, 0, 1, 0))
    pic.line('M978 -10V1090', '#3d1404', 20)
    pic.line('M978 -10V1090', pic.linear('#c4670c 0, #fff1b0 .45, #e9800f 1', 970, 0, 986, 0, True), 13)
    for y in range(14, 1080, 36):
        pic.path(circle(978, y, 4.5), '#fff6cf')


@picture('General/valance', 1920, 190)
def closed_valance(pic):
    valance(pic)


@picture('General/beam', 520, 1300)
def beam(pic):
    pic.soft = True
    """The light of a spot on the ceiling, with soft edges."""
    rays(pic, 260, 0, 1300, [(90, 10.5)], '#ffe2f6', 0.2)
