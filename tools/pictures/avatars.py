"""The faces players pick for themselves: eight animals dressed for the evening, and one for who has not picked yet."""
import math

from draw import INK, box, circle, picture, polygon, rounded
from things import crown, gem, gold_star


def backdrop(pic, inner, outer):
    """A square with round corners, so that it also serves under a round mask."""
    frame = box(0, 0, 200, 200, 34)
    pic.path(frame, pic.radial(f'{inner} 0, {outer} 1', 0.5, 0.42, 0.7))
    with pic.inside(frame):
        with pic.at(100, 104):
            for i in range(12):
                a, b = math.radians(i * 30 - 6), math.radians(i * 30 + 6)
                pic.path(
                    polygon([(0, 0), (160 * math.cos(a), 160 * math.sin(a)), (160 * math.cos(b), 160 * math.sin(b))]),
                    '#fff',
                    opacity=0.09,
                )


def mirrored(pic, draw):
    draw()
    with pic.group(transform='translate(200 0) scale(-1 1)'):
        draw()


def suit(pic, colour, tie='red'):
    body = 'M32 214C32 168 62 156 100 156C138 156 168 168 168 214Z'
    pic.solid(body, colour, 6, 3)
    pic.path('M78 156L100 200L122 156Z', '#fff', stroke=INK, stroke_width=3)
    for side in (1, -1):
        with pic.group(transform=None if side == 1 else 'translate(200 0) scale(-1 1)'):
            pic.solid('M100 172L72 160Q68 172 72 186Z', tie, 4, 2)
    pic.solid(box(93, 165, 14, 16, 5), tie, 4, 2)


def eyes(pic, y, gap, r=11):
    for side in (-1, 1):
        x = 100 + side * gap
        pic.path(circle(x, y, r, r * 1.15), INK)
        pic.path(circle(x, y + r * 0.45, r * 0.62, r * 0.5), '#8b3df0', opacity=0.8)
        pic.path(circle(x - r * 0.3, y - r * 0.4, r * 0.38), '#fff')
        pic.path(circle(x + r * 0.35, y + r * 0.35, r * 0.18), '#fff')


def cheeks(pic, y, gap, colour='#ff5f8f'):
    for side in (-1, 1):
        pic.path(circle(100 + side * gap, y, 10, 7), colour, opacity=0.45)


def smile(pic, y, nose='#3b1030', width=15, tongue=True):
    if tongue:
        pic.path(
            f'M{100 - width * .75} {y + 8}Q100 {y + 14} {100 + width * .75} {y + 8}Q{100 + width * .6} {y + 25} 100 {y + 25}Q{100 - width * .6} {y + 25} {100 - width * .75} {y + 8}Z',
            '#7a1030',
            stroke=INK,
            stroke_width=3.5,
            stroke_linejoin='round',
        )
        pic.path(circle(100, y + 20, 6, 3.5), '#ff7f9f')
    pic.line(
        f'M{100 - width} {y + 6}Q{100 - width * .5} {y + 13} 100 {y + 6}Q{100 + width * .5} {y + 13} {100 + width} {y + 6}',
        INK,
        3.5,
    )
    pic.path(
        f'M{100 - 9} {y - 6}Q100 {y - 11} {100 + 9} {y - 6}Q108 {y + 3} 100 {y + 5}Q92 {y + 3} {100 - 9} {y - 6}Z',
        nose,
        stroke=INK,
        stroke_width=2.5,
    )
    pic.path(circle(97, y - 5, 3, 1.7), '#fff', opacity=0.8)


def head(pic, d, fill):
    pic.solid(d, fill, 6, 4)


@picture('Avatars/0', 200, 200)
def fox(pic):
    backdrop(pic, '#7fe3ff', '#1b57c9')
    suit(pic, 'purple', 'gold')
    coat = '#ffc078 0, #ff8a2b .5, #e0560f 1'

    def ear():
        pic.solid('M40 84C30 50 32 26 42 24C58 24 80 42 88 60Z', pic.linear(coat), 6, 3)
        pic.path('M48 74C42 54 42 42 46 40C56 42 66 50 74 62Z', '#5e1c10')

    mirrored(pic, ear)
    face = 'M100 48C140 48 160 76 164 104C166 116 178 122 180 128C160 136 142 164 100 164C58 164 40 136 20 128C22 122 34 116 36 104C40 76 60 48 100 48Z'
    head(pic, face, pic.linear(coat))
    with pic.inside(face):
        mirrored(pic, lambda: pic.path('M10 122C50 104 84 112 100 140V170H10Z', pic.linear('#fff 0, #ffe9d2 1')))
    eyes(pic, 102, 30)
    cheeks(pic, 126, 48)
    smile(pic, 128)


@picture('Avatars/1', 200, 200)
def panda(pic):
    backdrop(pic, '#ffb0ea', '#b0187f')
    suit(pic, 'blue', 'red')
    mirrored(pic, lambda: pic.solid(circle(48, 52, 23), pic.linear('#6b5690 0, #2a1742 1'), 6, 3))
    face = 'M100 36C148 36 172 66 172 102C172 140 140 164 100 164C60 164 28 140 28 102C28 66 52 36 100 36Z'
    head(pic, face, pic.linear('#fff 0, #fdf6ff .6, #d9c6ee 1'))
    mirrored(
        pic,
        lambda: pic.path(
            'M48 108C44 88 62 76 76 80C88 86 84 106 74 116C64 126 50 122 48 108Z', pic.linear('#5b4880 0, #2a1742 1')
        ),
    )
    for side in (-1, 1):
        x = 100 + side * 32
        pic.path(circle(x, 100, 11, 12), '#fff')
        pic.path(circle(x, 101, 8, 9), INK)
        pic.path(circle(x - 3, 97, 3.2), '#fff')
    cheeks(pic, 130, 50)
    smile(pic, 124)


@picture('Avatars/2', 200, 200)
def lion(pic):
    backdrop(pic, '#d69bff', '#54149c')
    mane = []
    for i in range(32):
        r = 92 if i % 2 else 76
        mane.append((100 + r * math.cos(i * math.pi / 16), 112 + r * 0.95 * math.sin(i * math.pi / 16)))
    pic.solid(rounded(mane, 12), pic.linear('#e8742a 0, #b0400f .6, #7d2508 1'), 6, 3)
    mirrored(
        pic,
        lambda: (
            pic.solid(circle(52, 66, 18), pic.linear('#ffd77a 0, #f0a030 1'), 5, 3),
            pic.path(circle(53, 68, 9), '#c4501c'),
        ),
    )
    face = 'M100 56C138 56 156 82 156 112C156 146 134 168 100 168C66 168 44 146 44 112C44 82 62 56 100 56Z'
    head(pic, face, pic.linear('#ffe9a0 0, #ffc648 .6, #f09a28 1'))
    with pic.inside(face):
        pic.path(circle(100, 148, 34, 24), '#fff3d8')
    eyes(pic, 106, 26)
    cheeks(pic, 130, 42)
    smile(pic, 132)
    crown(pic, 100, 45, 54, 9)


@picture('Avatars/3', 200, 200)
def cat(pic):
    backdrop(pic, '#ffe27a', '#e0620f')
    suit(pic, 'red', 'purple')
    coat = '#c9b4f0 0, #9478d0 .6, #6a4fae 1'

    def ear():
        pic.solid('M36 92C26 56 30 26 40 22C56 24 78 40 88 56Z', pic.linear(coat), 6, 3)
        pic.path('M46 76C40 56 42 42 46 40C56 42 66 50 72 58Z', '#ff8fc0')

    mirrored(pic, ear)
    face = 'M100 46C146 46 172 74 172 108C172 144 140 164 100 164C60 164 28 144 28 108C28 74 54 46 100 46Z'
    head(pic, face, pic.linear(coat))
    with pic.inside(face):
        pic.path('M90 40H110L104 70H96ZM68 42L80 64L84 60L80 40ZM132 42L120 64L116 60L120 40Z', '#54389a')
        pic.path(circle(100, 142, 32, 22), '#f1e9ff')
    pic.line('M22 122L50 126M24 142L52 138M178 122L150 126M176 142L148 138', INK, 3.5)
    # Evening shades.
    glasses = 'M40 86Q70 78 100 90Q130 78 160 86L156 108Q148 126 128 124Q110 122 104 102Q100 98 96 102Q90 122 72 124Q52 126 44 108Z'
    pic.solid(glasses, pic.linear('#3a1a6b 0, #12001f 1'), 5, 0)
    pic.line('M40 87Q70 79 100 91Q130 79 160 87', '#ffcf45', 4)
    mirrored(pic, lambda: pic.path('M54 92L72 89L60 114L52 108Z', '#fff', opacity=0.5))
    smile(pic, 132, '#ff6f9f')


@picture('Avatars/4', 200, 200)
def frog(pic):
    backdrop(pic, '#ff9db0', '#b3123f')
    suit(pic, 'purple', 'gold')
    skin = '#d0ff78 0, #6fd83a .55, #2b9a30 1'
    mirrored(pic, lambda: pic.solid(circle(58, 74, 28), pic.linear(skin), 6, 3))
    face = 'M100 66C150 66 180 92 180 122C180 150 144 166 100 166C56 166 20 150 20 122C20 92 50 66 100 66Z'
    head(pic, face, pic.linear(skin))
    with pic.inside(face):
        pic.path(circle(100, 162, 62, 26), '#f0ffc0', opacity=0.8)
    for side in (-1, 1):
        x = 100 + side * 42
        pic.path(circle(x, 74, 18), '#fff', stroke=INK, stroke_width=3.5)
        pic.path(circle(x - side * 2, 76, 11), INK)
        pic.path(circle(x - side * 2 - 4, 71, 4), '#fff')
    cheeks(pic, 120, 60)
    pic.path(
        'M62 118Q100 134 138 118Q132 152 100 152Q68 152 62 118Z',
        '#7a1030',
        stroke=INK,
        stroke_width=4,
        stroke_linejoin='round',
    )
    pic.path('M82 146Q100 130 118 146Q110 151 100 151Q90 151 82 146Z', '#ff7f9f')
    pic.path(circle(92, 104, 2.5) + circle(108, 104, 2.5), '#1c6a24')
    hat = 'M78 12H122L118 50H82Z'
    pic.solid(hat, pic.linear('#6b4aa8 0, #2a1152 1'), 5, 3)
    pic.path('M81 37H119L118 50H82Z', 'gold')
    pic.solid(box(62, 48, 76, 11, 5.5), pic.linear('#6b4aa8 0, #2a1152 1'), 5, 2)


@picture('Avatars/5', 200, 200)
def rabbit(pic):
    backdrop(pic, '#b8ff8a', '#128a4c')
    suit(pic, 'pink', 'blue')
    fur = '#fff 0, #fff1f6 .5, #e3c4e0 1'

    def ear():
        pic.solid('M62 78C44 50 42 12 60 8C80 6 92 40 92 70Z', pic.linear(fur), 6, 3)
        pic.path('M68 66C56 46 54 24 62 22C74 22 80 44 82 62Z', '#ff9fc4')

    mirrored(pic, ear)
    face = 'M100 54C142 54 166 80 166 112C166 146 138 166 100 166C62 166 34 146 34 112C34 80 58 54 100 54Z'
    head(pic, face, pic.linear(fur))
    eyes(pic, 104, 30, 12)
    cheeks(pic, 130, 46)
    pic.path(box(91, 138, 18, 16, 4), '#fff', stroke=INK, stroke_width=3)
    pic.line('M100 140V152', INK, 2)
    smile(pic, 128, '#ff6f9f', tongue=False)
    gold_star(pic, 146, 62, 30, 'gold', 9)


@picture('Avatars/6', 200, 200)
def bear(pic):
    backdrop(pic, '#9fd0ff', '#4a2fc0')
    suit(pic, 'green', 'gold')
    coat = '#d99a62 0, #a8622f .55, #7a3d18 1'
    mirrored(
        pic, lambda: (pic.solid(circle(50, 58, 24), pic.linear(coat), 6, 3), pic.path(circle(51, 60, 12), '#ffcf9a'))
    )
    face = 'M100 40C146 40 170 70 170 106C170 144 140 166 100 166C60 166 30 144 30 106C30 70 54 40 100 40Z'
    head(pic, face, pic.linear(coat))
    pic.path(circle(100, 136, 34, 26), pic.linear('#fff0d8 0, #ffd2a0 1'))
    eyes(pic, 98, 32)
    pic.line('M58 78Q68 72 78 77M142 78Q132 72 122 77', '#54260c', 5)
    cheeks(pic, 124, 54)
    smile(pic, 128)
    # A monocle, as a banker would.
    pic.path(circle(132, 99, 20), '#d8f4ff', opacity=0.3)
    pic.path(circle(132, 99, 20), 'none', stroke=INK, stroke_width=8)
    pic.path(circle(132, 99, 20), 'none', stroke='gold', stroke_width=4.5)
    pic.line('M150 110Q166 134 156 164', '#ffcf45', 2.5)


@picture('Avatars/7', 200, 200)
def penguin(pic):
    backdrop(pic, '#fff0a0', '#f08a1c')
    body = 'M100 20C152 20 172 64 172 110V220H28V110C28 64 48 20 100 20Z'
    head(pic, body, pic.linear('#6a6fd8 0, #34309a .5, #1c1660 1'))
    with pic.inside(body):
        pic.path(
            'M100 92C92 62 50 58 46 98C42 126 54 136 50 220H150C146 136 158 126 154 98C150 58 108 62 100 92Z',
            pic.linear('#fff 0, #fff6ee .6, #e6cdea 1'),
        )
    eyes(pic, 100, 28, 12)
    cheeks(pic, 124, 44)
    beak = 'M100 108C112 108 124 118 124 122C124 130 110 138 100 138C90 138 76 130 76 122C76 118 88 108 100 108Z'
    pic.solid(beak, 'gold', 4, 3)
    pic.line('M78 122Q100 130 122 122', '#8f3d06', 3)
    for side in (1, -1):
        with pic.group(transform=None if side == 1 else 'translate(200 0) scale(-1 1)'):
            pic.solid('M100 172L66 156Q58 172 66 190Z', 'red', 5, 3)
    pic.solid(box(91, 163, 18, 20, 6), 'red', 5, 3)
    gem(pic, 100, 52, 32, 'pink')


@picture('General/profileIcon', 200, 200)
def profile_icon(pic):
    backdrop(pic, '#a45cf0', '#3b0f86')
    body = 'M28 214C28 158 60 140 100 140C140 140 172 158 172 214Z'
    for shape in (body, circle(100, 86, 42)):
        pic.solid(shape, pic.linear('#fff6d8 0, #ffd05a .55, #ee951c 1'), 7, 4)
    pic.path(circle(86, 66, 15, 9), '#fff', opacity=0.65, transform='rotate(-30 86 66)')


@picture('Avatars/Frames/frame-lvl-vip', 240, 260)
def vip_frame(pic):
    """Goes round a face of 200 x 200, twenty pixels from the left, the right and the bottom."""
    for inset, r, width, fill in (
        (12, 42, 22, INK),
        (12, 42, 16, 'gold'),
        (8, 46, 3, 'gold_pale'),
        (17, 37, 4, 'gold_back'),
    ):
        pic.path(box(inset, inset + 20, 240 - 2 * inset, 240 - 2 * inset, r), 'none', stroke=fill, stroke_width=width)
    for x in (24, 216):
        gem(pic, x, 236, 30, 'pink')
    crown(pic, 120, 38, 54, 8)
