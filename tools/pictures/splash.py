"""What a player sees first: the game's name and the hall behind it."""
import math
import random

from draw import INK, bent, box, circle, picture, polygon, star, word
from things import coin, crown, gem


@picture('General/title', 900, 420)
def title(pic):
    def arch(x, y):
        return x, y + 34 * ((x - 450) / 380) ** 2

    pic.glow(450, 215, 445, '#ff9df0', 0.55, 205)
    pic.glow(450, 190, 330, '#ffd36b', 0.6, 190)

    name = ''.join(bent(letter, arch) for letter in word('Vora', 'swash', 300, 444, 264, 12))
    pic.path(
        name,
        '#12001f',
        stroke='#12001f',
        stroke_width=40,
        stroke_linejoin='round',
        opacity=0.55,
        transform='translate(0 26)',
        filter=pic.blur(9),
    )
    # The block behind the letters: dark plum, a gold edge, and a deep purple side that gives them weight.
    for drop in (20, 10, 0):
        pic.path(name, INK, stroke=INK, stroke_width=44, stroke_linejoin='round', transform=f'translate(0 {drop})')
    for drop in (14, 7):
        pic.path(
            name, 'none', stroke='#a8500b', stroke_width=34, stroke_linejoin='round', transform=f'translate(0 {drop})'
        )
    pic.path(
        name,
        'none',
        stroke=pic.linear('#fff6bf 0, #ffcf45 .35, #e9800f .7, #ffd75a 1'),
        stroke_width=34,
        stroke_linejoin='round',
    )
    pic.path(
        name, 'none', stroke=pic.linear('#8b2be0 0, #4a1093 .6, #2f0869 1'), stroke_width=24, stroke_linejoin='round'
    )
    for drop in (9, 6, 3):
        pic.path(
            name, '#8f3d06', stroke='#8f3d06', stroke_width=3, stroke_linejoin='round', transform=f'translate(0 {drop})'
        )
    pic.path(
        name, pic.linear('#fffdf0 0, #fff0a0 .25, #ffcb3a .5, #f8951a .72, #ffd65c 1'), stroke='#fff3b5', stroke_width=2
    )
    with pic.inside(name):
        pic.path('M0 0H900V150Q450 90 0 190Z', pic.linear('#fff/.75 0, #fff/.25 1'))
        pic.path(name, 'none', stroke='rim', stroke_width=7)

    # The ribbon with the second word.
    for side in (1, -1):
        with pic.group(transform=None if side == 1 else 'translate(900 0) scale(-1 1)'):
            tail = 'M220 322L92 338L124 368L96 402L262 384Z'
            pic.solid(tail, pic.linear('#b03be0 0, #6a14a8 1'), 7, 0)
            pic.line('M108 346L135 369L113 393L250 376', '#ffcf45', 4)
            pic.path('M190 370L262 384L262 350Z', '#21043c')
    plate = bent(
        'M190 300L710 300Q722 300 722 312L722 366Q722 378 710 378L190 378Q178 378 178 366L178 312Q178 300 190 300Z',
        lambda x, y: (x, y + 22 * ((x - 450) / 300) ** 2 - 14),
    )
    pic.path(plate, INK, stroke=INK, stroke_width=16, stroke_linejoin='round', transform='translate(0 5)')
    pic.path(plate, 'none', stroke='gold', stroke_width=9, stroke_linejoin='round')
    pic.path(plate, pic.linear('#ff6fd8 0, #d024ac .45, #8a0f86 1'), stroke=INK, stroke_width=2)
    with pic.inside(plate):
        pic.path('M170 270H730V330Q450 308 170 338Z', pic.linear('#fff/.5 0, #fff/.08 1'))
    second = ''.join(
        bent(letter, lambda x, y: (x, y + 22 * ((x - 450) / 300) ** 2 - 14))
        for letter in word('CASINO', 'round', 78, 450, 367, 16)
    )
    pic.path(second, '#4d0552', stroke='#4d0552', stroke_width=8, stroke_linejoin='round', transform='translate(0 4)')
    pic.path(second, 'pearl')

    crown(pic, 452, 62, 84)
    coin(pic, 118, 316, 44)
    coin(pic, 172, 350, 34)
    gem(pic, 790, 322, 84, 'blue')
    gem(pic, 728, 352, 56, 'green')
    for x, y, size in (
        (204, 104, 24),
        (690, 132, 28),
        (580, 60, 14),
        (806, 268, 16),
        (96, 262, 18),
        (330, 120, 14),
        (395, 396, 10),
    ):
        pic.twinkle(x, y, size)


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


@picture('General/background', 1920, 1080)
def background(pic):
    chance = random.Random(7)
    pic.path(box(0, 0, 1920, 1080), pic.linear('#1f0550 0, #3a0f86 .6, #2b0760 1'))

    # The far wall: three arches, the middle one open to a bright hall.
    def arch(cx, half, top, foot):
        return f'M{cx - half} {foot}V{top + half}A{half} {half} 0 0 1 {cx + half} {top + half}V{foot}Z'

    hall = pic.linear('#1d0550 0, #3f1094 .4, #7a26c8 .78, #d45cc8 1')
    for cx in (430, 1490):
        pic.path(arch(cx, 186, 224, 800), hall)
        pic.path(arch(cx, 186, 224, 800), pic.radial('#ffc58a/.8 0, #ff8ad0/.3 .45, #ff8ad0/0 1', 0.5, 1, 0.6))
    for x, scale, hue in ((548, 0.82, '#ff9df0'), (452, 0.98, '#8fe6ff'), (338, 1.14, '#ffd75a')):
        slot_machine(pic, x, 806, scale, hue)
        slot_machine(pic, 1920 - x, 806, scale, hue)
    for cx in (430, 1490):
        pic.path(arch(cx, 186, 224, 800), pic.linear('#3f1094/.35 0, #7a26c8/.12 1'))
    pic.path(arch(960, 351, 111, 800), hall)
    pic.glow(960, 800, 420, '#ffc58a', 0.85, 330)
    pic.glow(960, 470, 420, '#b45cff', 0.5, 380)
    for cx, half, top in ((430, 189, 221), (1490, 189, 221), (960, 351, 111)):
        edge = arch(cx, half, top, 800)[:-1]
        pic.line(edge, '#12001f', 30, stroke_linecap='butt', opacity=0.35)
        pic.line(edge, '#5e2406', 20, stroke_linecap='butt')
        pic.line(edge, pic.linear('#fff3b5 0, #ffc235 .3, #c4670c 1'), 14, stroke_linecap='butt')
        pic.line(edge, '#fff6cf', 3, stroke_linecap='butt', opacity=0.8)

    # Columns between the arches.
    for cx in (625, 1295):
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

    # The floor: a red carpet that leads into the light.
    pic.path('M0 800H1920V1080H0Z', pic.linear('#6a1fbe 0, #35097a .35, #16033a 1'))
    for x, hue in ((430, '#ffd75a'), (1490, '#ffd75a'), (625, '#b98aff'), (1295, '#b98aff')):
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

    # Light from above, and lights out of focus.
    rays(
        pic,
        960,
        -260,
        1350,
        [(90 + (i - 4) * 15 + 2 * (i % 2), 3.2 + 1.8 * (i % 3)) for i in range(9)],
        '#ffe2f6',
        0.11,
    )
    for _ in range(60):
        x = chance.choice((-1, 1)) * chance.uniform(0.3, 1) * 760 + 960
        y, r = chance.uniform(150, 1000), chance.uniform(6, 34)
        tint = chance.choice(('#ffb8f4', '#ff9df0', '#ffd0e8', '#c79bff', '#e9a0ff'))
        pic.path(
            circle(round(x), round(y), round(r)),
            pic.radial(f'{tint}/.5 0, {tint}/.35 .7, {tint}/0 1'),
            opacity=round(chance.uniform(0.35, 0.9), 2),
        )

    for side in (1, -1):
        with pic.group(transform=None if side == 1 else 'translate(1920 0) scale(-1 1)'):
            curtain(pic, 400, 236, 0)
    valance(pic)

    pic.path(box(0, 0, 1920, 1080), pic.radial('#12001f/0 0, #12001f/0 .6, #12001f/.5 1', 0.5, 0.5, 0.75))
    for _ in range(26):
        x, y = chance.uniform(300, 1620), chance.uniform(180, 900)
        pic.twinkle(round(x), round(y), round(chance.uniform(4, 13)), '#fff6d8')
