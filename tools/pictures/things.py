"""The things of the game, drawn into any picture at any place: the coin in the title is the coin on the shelf."""
import math

from draw import INK, box, circle, fitted, polygon, rounded, star


def coin(pic, cx, cy, r, edge=True):
    """A thick gold coin with the house's V."""
    with pic.at(cx, cy, r / 64):
        rim = circle(0, 0, 64)
        if edge:
            pic.outline(circle(0, 8, 64), 5)
            pic.outline(rim, 5)
            pic.path(
                'M-64 0V8a64 64 0 0 0 128 0V0Z',
                pic.linear('#7d330a 0, #c4670c .2, #ffb52e .5, #a8500b .8, #6b2a08 1', 0, 0, 1, 0),
            )
            pic.line(
                'M-61 20A64 64 0 0 0 61 20', '#5e2406', 7, stroke_dasharray='2.5 5', opacity=0.45, stroke_linecap='butt'
            )
        else:
            pic.outline(rim, 5)
        pic.path(rim, 'gold')
        pic.path(circle(0, 0, 62), 'none', stroke='gold_pale', stroke_width=4)
        pic.path(
            circle(0, 0, 49),
            pic.radial('#ffcf45 0, #f79a18 .7, #d9700c 1', 0.5, 0.35, 0.7),
            stroke='gold_back',
            stroke_width=5,
        )
        for i in range(16):
            angle = i * math.pi / 8
            pic.path(circle(round(55.5 * math.cos(angle), 1), round(55.5 * math.sin(angle), 1), 2.3), '#c4670c')
        letter = fitted('V', 'swash', -31, -29, 62, 60)
        pic.path(
            letter, '#9c4708', transform='translate(0 4)', stroke='#9c4708', stroke_width=3, stroke_linejoin='round'
        )
        pic.path(letter, 'gold_pale', stroke='#fff1b8', stroke_width=1.5, stroke_linejoin='round')
        with pic.inside(rim):
            pic.path('M-70 10L10 -70H44L-70 44Z', '#fff', opacity=0.22)
            pic.path('M-70 58L58 -70H68L-70 68Z', '#fff', opacity=0.22)


def gem(pic, cx, cy, size, hue='blue'):
    """A cut stone seen from the front: each facet catches the light in its own way."""
    tones = {
        'blue': ('#e8fcff', '#8fe6ff', '#46bdff', '#1f86ee', '#1459c4', '#0d3a93'),
        'pink': ('#fff0fb', '#ffb0ea', '#ff6fd2', '#e83bb0', '#b61b88', '#7a0d60'),
        'green': ('#f4ffe0', '#b9f78a', '#62e063', '#27b84a', '#128a3c', '#095c2c'),
        'red': ('#fff0ec', '#ffae9d', '#ff6464', '#e62a45', '#b01134', '#750722'),
        'purple': ('#f7ecff', '#dcb0ff', '#b46bff', '#8b3df0', '#6421c4', '#431091'),
    }[hue]
    with pic.at(cx, cy, size / 100):
        body = rounded([(-36, -38), (36, -38), (60, -8), (0, 52), (-60, -8)], [7, 7, 7, 8, 7])
        pic.outline(body, 6)
        with pic.inside(body):
            pic.path(polygon([(-62, -40), (62, -40), (62, 54), (-62, 54)]), tones[3])
            facets = [
                (((-36, -38), (-60, -8), (-28, -8)), 1),
                (((-36, -38), (-28, -8), (0, -38)), 2),
                (((0, -38), (-28, -8), (28, -8)), 0),
                (((0, -38), (28, -8), (36, -38)), 2),
                (((36, -38), (28, -8), (60, -8)), 3),
                (((-60, -8), (-28, -8), (0, 54)), 3),
                (((-28, -8), (28, -8), (0, 54)), 2),
                (((28, -8), (60, -8), (0, 54)), 4),
                (((-28, -8), (0, -8), (0, 54)), 1),
            ]
            for corners, tone in facets:
                pic.path(polygon(corners), tones[tone])
            pic.path(polygon([(-60, -8), (60, -8), (0, 54)]), pic.linear('#fff/.0 0, #fff/.0 .45, #fff/.35 1'))
            pic.line('M-60 -8H60M-28 -8L0 54L28 -8L0 -38L-28 -8L-36 -38M28 -8L36 -38', '#fff', 1.6, opacity=0.55)
            pic.path(body, 'none', stroke='rim', stroke_width=5)
        pic.path(polygon([(-30, -33), (-6, -33), (-27, -13), (-48, -13)]), '#fff', opacity=0.55)


def gold_star(pic, cx, cy, size, fill='gold', ink=6, lit=True):
    """A plump star, its points cut in two halves like a badge."""
    with pic.at(cx, cy, size / 100):
        shape = star(0, 4, 66, 37, radius=16)
        pic.solid(shape, fill, ink, 4)
        if lit:
            with pic.inside(shape):
                for i in range(5):
                    a, b = math.radians(-90 + i * 72), math.radians(-54 + i * 72)
                    pic.path(
                        polygon(
                            [(0, 4), (70 * math.cos(a), 4 + 70 * math.sin(a)), (38 * math.cos(b), 4 + 38 * math.sin(b))]
                        ),
                        '#b4530a',
                        opacity=0.2,
                    )
            pic.path(shape, pic.linear('#fff/.45 0, #fff/0 .5'))
            pic.path(circle(-20, -16, 9, 5), '#fff', opacity=0.8, transform='rotate(-38 -20 -16)')


def crown(pic, cx, cy, size, ink=6):
    with pic.at(cx, cy, size / 100):
        body = 'M-52 34L-62 -18Q-62 -24 -56 -20L-32 -2L-5 -42Q0 -48 5 -42L32 -2L56 -20Q62 -24 62 -18L52 34Q0 46 -52 34Z'
        pic.outline(body, ink)
        tips = ((-60, -24, 8), (0, -50, 10), (60, -24, 8))
        for x, y, r in tips:
            pic.outline(circle(x, y, r), ink)
        pic.path(body, 'gold')
        with pic.inside(body):
            pic.path('M0 -60L30 0L10 40H62V-40Z', '#b4530a', opacity=0.18)
            pic.path(body, 'none', stroke='rim', stroke_width=6)
        band = 'M-55 20Q0 34 55 20L52 36Q0 49 -52 36Z'
        pic.path(band, 'gold_back', stroke='#7d330a', stroke_width=2)
        for x, y, r in tips:
            pic.path(
                circle(x, y, r),
                pic.radial('#fff 0, #ffb0ea .25, #f03bb4 .6, #9c0f74 1', 0.5, 0.5, 0.6, fx=0.38, fy=0.28),
            )
        for x, y, hue in ((-32, 31, '#45bdff'), (0, 35, '#ff3d6e'), (32, 31, '#45bdff')):
            pic.path(circle(x, y, 6), hue, stroke='#5e2406', stroke_width=1.5)
            pic.path(circle(x - 1.5, y - 2, 2), '#fff', opacity=0.9)
        pic.path('M-46 -8L-40 12', 'none', stroke='#fff', stroke_width=5, stroke_linecap='round', opacity=0.7)


def padlock(pic, cx, cy, size, broken=False):
    with pic.at(cx, cy, size / 100):
        arch = 'M-26 4V-26a26 26 0 0 1 52 0V4' if not broken else 'M-26 -14V-26a26 26 0 0 1 52 0V4'
        with pic.group(transform='translate(2 -14) rotate(22 26 0)' if broken else None):
            pic.line(arch, INK, 28, stroke_linecap='square' if broken else 'butt')
            pic.line(arch, pic.linear('#fff 0, #cfc3ee .35, #8a78bd 1', 0, -60, 0, 10, True), 16, stroke_linecap='butt')
            pic.line('M-29 -16V-26a29 29 0 0 1 20 -27', '#fff', 4, opacity=0.85)
        body = box(-46, -12, 92, 74, 22)
        pic.solid(body, 'gold', 6, 4)
        pic.gloss(body, 0, -14, 60, 26, 0.7)
        pic.path(box(-36, 47, 72, 5, 2.5), '#b4530a', opacity=0.35)
        hole = 'M0 8a12 12 0 0 1 6.5 22l4 13a3 3 0 0 1 -3 4h-15a3 3 0 0 1 -3 -4l4 -13a12 12 0 0 1 6.5 -22Z'
        if broken:
            crack = 'M14 -18L4 -2L16 8L2 24L14 34L4 48L12 66'
            with pic.inside(body):
                pic.line(crack, '#fff3b5', 10, transform='translate(2 1)')
                pic.path('M14 -18L4 -2L16 8L2 24L14 34L4 48L12 66L18 66L13 50L24 33L11 23L26 7L13 -3L22 -18Z', INK)
            pic.path('M-30 10l9 -6l6 8l-8 6Z', '#b4530a', opacity=0.5)
        else:
            pic.path(hole, '#fff2b0', transform='translate(0 2)')
            pic.path(hole, pic.linear('#2a0944 0, #5a1ea6 1'))


def heart(pic, cx, cy, size, fill='red'):
    with pic.at(cx, cy, size / 100):
        shape = 'M0 46C-24 30 -54 8 -54 -18C-54 -38 -40 -48 -26 -48C-13 -48 -4 -40 0 -31C4 -40 13 -48 26 -48C40 -48 54 -38 54 -18C54 8 24 30 0 46Z'
        pic.solid(shape, fill, 6, 4)
        with pic.inside(shape):
            pic.path('M54 -40C60 10 20 40 -20 60H60Z', '#5e0522', opacity=0.22)
        pic.path(
            'M-42 -16C-42 -30 -34 -37 -25 -37',
            'none',
            stroke='#fff',
            stroke_width=9,
            stroke_linecap='round',
            opacity=0.85,
        )
        pic.path(circle(-40, -3, 4.5), '#fff', opacity=0.8)


def bell(pic, cx, cy, size):
    with pic.at(cx, cy, size / 100):
        clapper = circle(0, 44, 14)
        pic.outline(clapper, 6)
        pic.path(clapper, 'gold_deep')
        pic.outline(circle(0, -52, 11), 6)
        pic.path(circle(0, -52, 8), 'none', stroke='gold', stroke_width=7)
        body = 'M0 -50C30 -50 38 -26 40 0C41 16 46 24 54 32Q58 42 46 42H-46Q-58 42 -54 32C-46 24 -41 16 -40 0C-38 -26 -30 -50 0 -50Z'
        pic.solid(body, 'gold', 6, 4)
        with pic.inside(body):
            pic.path('M16 -60C34 -30 22 20 30 60H70V-60Z', '#b4530a', opacity=0.28)
            pic.path(box(-60, 16, 120, 8), '#b4530a', opacity=0.45)
            pic.path(box(-60, 24, 120, 3), '#fff3b5', opacity=0.7)
            pic.path('M-22 -38C-32 -20 -30 0 -34 10H-20C-20 -4 -20 -22 -10 -40Z', '#fff', opacity=0.65)


def ribbon_text(pic, cx, cy, width, height, text, colours=('#ff6fd8 0, #d024ac .5, #8a0f86 1', '#4d0552')):
    """A small plate with a word."""
    face, dark = colours
    plate = box(cx - width / 2, cy - height / 2, width, height, height * 0.3)
    pic.outline(plate, 5)
    pic.path(plate, 'gold')
    pic.path(
        box(cx - width / 2 + 4, cy - height / 2 + 4, width - 8, height - 8, height * 0.3 - 3),
        pic.linear(face),
        stroke=dark,
        stroke_width=2,
    )
    pic.path(
        box(cx - width / 2 + 8, cy - height / 2 + 6, width - 16, height * 0.32, height * 0.16),
        pic.linear('#fff/.55 0, #fff/.05 1'),
    )
    letters = fitted(text, 'round', cx - width / 2 + 14, cy - height * 0.25, width - 28, height * 0.5, 30)
    pic.path(letters, dark, stroke=dark, stroke_width=5, stroke_linejoin='round', transform='translate(0 2)')
    pic.path(letters, 'pearl')


def glory(pic, x, y, width, height, colour):
    """Soft light and beams in the middle of a panel, which fade before its borders."""
    pic.path(circle(x, y, width / 2, height / 2), pic.radial(f'{colour}/.5 0, {colour}/.2 .6, {colour}/0 1'))
    ends = [(x + width / 2 * math.cos(turn), y + height / 2 * math.sin(turn)) for turn in (math.tau * i / 32 for i in range(32))]
    beams = ''.join(f'M{x} {y}L{a:.0f} {b:.0f}L{c:.0f} {d:.0f}Z' for (a, b), (c, d) in zip(ends[::2], ends[1::2]))
    pic.path(beams, pic.radial(f'{colour}/0 .1, {colour}/.32 .5, {colour}/0 .96'))
