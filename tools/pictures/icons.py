"""The things players win, spend and collect, and the signs that tell them something."""
import math

from draw import INK, box, circle, fitted, picture, rounded, star as star_path
from things import bell as draw_bell, coin as draw_coin, crown as draw_crown, gem as draw_gem, gold_star
from things import heart as draw_heart, padlock


@picture('General/coin', 160, 160)
def coin(pic):
    pic.path('M14 92a66 60 0 0 0 132 0Z', '#14002b', opacity=0.45, filter=pic.blur(4))
    draw_coin(pic, 80, 75, 64)


@picture('General/coins_pile', 280, 220)
def coins_pile(pic):
    pic.glow(140, 120, 138, '#ffd36b', 0.5, 100)
    stacks = ((70, 170, 5), (212, 170, 4), (140, 178, 8))
    for x, foot, count in stacks:
        for i in range(count):
            lying_coin(pic, x + (i * 7 % 5 - 2) * 1.6, foot - i * 13, 46)
    draw_coin(pic, 44, 172, 31)
    draw_coin(pic, 232, 170, 34)
    draw_coin(pic, 174, 180, 26)
    pic.twinkle(150, 66, 22)
    pic.twinkle(224, 110, 14)
    pic.twinkle(60, 96, 12)


def lying_coin(pic, cx, cy, r):
    """A coin that lies flat, for stacks."""
    flat, thick = r * 0.42, 12
    edge = f'M{cx - r:.1f} {cy}v{thick}a{r} {flat:.1f} 0 0 0 {2 * r} 0v{-thick}Z'
    top = f'M{cx - r:.1f} {cy}a{r} {flat:.1f} 0 1 1 {2 * r} 0a{r} {flat:.1f} 0 1 1 {-2 * r} 0Z'
    pic.outline(edge + top, 4)
    pic.path(edge, pic.linear('#8f3d06 0, #ffb52e .22, #fff1a8 .38, #e07f10 .65, #7d330a 1', 0, 0, 1, 0))
    pic.line(
        f'M{cx - r + 2:.1f} {cy + 7}a{r - 2} {flat:.1f} 0 0 0 {2 * r - 4} 0',
        '#7d330a',
        7,
        stroke_dasharray='2 6',
        stroke_linecap='butt',
        opacity=0.4,
    )
    pic.path(top, 'gold')
    inner = r * 0.7
    pic.path(
        f'M{cx - inner:.1f} {cy}a{inner:.1f} {inner * .42:.1f} 0 1 1 {2 * inner:.1f} 0a{inner:.1f} {inner * .42:.1f} 0 1 1 {-2 * inner:.1f} 0Z',
        pic.linear('#e08a14 0, #ffc83a 1'),
        stroke='#fff1a8',
        stroke_width=2,
    )


@picture('General/gem', 160, 160)
def gem(pic):
    pic.path('M22 80L80 146L138 80Z', '#14002b', opacity=0.5, filter=pic.blur(4))
    draw_gem(pic, 80, 74, 112)
    pic.twinkle(122, 38, 18)


@picture('General/star', 160, 160)
def star(pic):
    pic.path('M34 70L46 142L80 128L114 142L126 70Z', '#14002b', opacity=0.45, filter=pic.blur(4))
    gold_star(pic, 80, 76, 108)


@picture('General/star_empty', 160, 160)
def star_empty(pic):
    gold_star(pic, 80, 76, 108, pic.linear('#1d0547 0, #4a1b92 1'), lit=False)


@picture('General/lock', 160, 160)
def lock(pic):
    pic.path('M28 80H132V146H28Z', '#14002b', opacity=0.5, filter=pic.blur(4))
    padlock(pic, 80, 82, 100)


@picture('General/lock_broken', 160, 160)
def lock_broken(pic):
    pic.path('M34 86H126V148H34Z', '#14002b', opacity=0.5, filter=pic.blur(4))
    padlock(pic, 80, 90, 92, True)


@picture('General/heart', 160, 160)
def heart(pic):
    pic.path('M20 76L80 146L140 76Z', '#14002b', opacity=0.5, filter=pic.blur(4))
    draw_heart(pic, 80, 80, 118)


@picture('General/crown', 160, 160)
def crown(pic):
    pic.path(circle(80, 134, 52, 10), '#14002b', opacity=0.45, filter=pic.blur(4))
    draw_crown(pic, 80, 88, 104)


@picture('General/bell', 160, 160)
def bell(pic):
    pic.path(circle(80, 128, 54, 18), '#14002b', opacity=0.45, filter=pic.blur(4))
    draw_bell(pic, 80, 84, 106)


@picture('General/trophy', 160, 160)
def trophy(pic):
    pic.path(circle(80, 144, 44, 9), '#14002b', opacity=0.5, filter=pic.blur(4))
    for side in (1, -1):
        with pic.group(transform=None if side == 1 else 'translate(160 0) scale(-1 1)'):
            handle = 'M40 36H22Q14 36 16 46Q20 76 52 78'
            pic.line(handle, INK, 21)
            pic.line(handle, pic.linear('#fff3b5 0, #ffb92a .5, #b4530a 1', 0, 36, 0, 80, True), 10)
    foot = 'M70 84H90L94 118H66Z'
    pic.solid(foot, pic.linear('#a8500b 0, #ffcf45 .3, #e08a14 1'), 5, 0)
    cup = 'M36 20H124C124 66 108 94 80 94C52 94 36 66 36 20Z'
    pic.solid(cup, 'gold', 6, 4)
    with pic.inside(cup):
        pic.path('M100 10H130V100H70C96 84 104 50 100 10Z', '#b4530a', opacity=0.3)
        pic.path('M46 28H58C58 52 62 68 70 80C54 72 46 52 46 28Z', '#fff', opacity=0.6)
    lip = box(30, 12, 100, 14, 7)
    pic.outline(lip, 5)
    pic.path(lip, pic.linear('#fffbe0 0, #ffcf45 .6, #e08a14 1'))
    gold_star(pic, 82, 52, 34, pic.linear('#fff 0, #fff3d6 1'), 4, False)
    base = rounded([(52, 114), (108, 114), (116, 142), (44, 142)], 6)
    pic.solid(base, 'purple', 6, 3)
    pic.path(box(60, 122, 40, 11, 5), 'gold', stroke=INK, stroke_width=2)


@picture('General/gift', 160, 160)
def gift(pic):
    pic.path(circle(80, 140, 62, 12), '#14002b', opacity=0.5, filter=pic.blur(4))
    body = rounded([(24, 66), (136, 66), (130, 142), (30, 142)], 9)
    pic.solid(body, pic.linear('#ff6fd0 0, #d81b97 .6, #a30d74 1'), 6, 3)
    with pic.inside(body):
        pic.path(box(20, 66, 120, 14), '#12001f', opacity=0.35)
        pic.path(box(66, 60, 28, 90), 'gold')
        pic.path(box(66, 60, 6, 90), '#fff', opacity=0.5)
        pic.path(box(104, 60, 40, 90), '#12001f', opacity=0.14)
    lid = box(16, 46, 128, 30, 9)
    pic.solid(lid, 'pink', 6, 3)
    pic.path(box(64, 46, 32, 30), 'gold', stroke='#7d330a', stroke_width=1.5)
    for side in (1, -1):
        with pic.group(transform=None if side == 1 else 'translate(160 0) scale(-1 1)'):
            loop = 'M80 44C60 46 28 44 30 24C32 6 66 8 80 40Z'
            pic.solid(loop, 'gold', 5, 3)
            pic.path('M72 38C60 38 42 36 43 26C45 17 62 24 72 38Z', '#8f3d06', opacity=0.75)
    knot = box(67, 29, 26, 21, 9)
    pic.solid(knot, 'gold', 4, 3)
    pic.twinkle(126, 30, 13)


@picture('General/chest', 220, 200)
def chest(pic):
    pic.path(circle(110, 178, 92, 14), '#14002b', opacity=0.5, filter=pic.blur(5))
    wood = pic.linear('#a34ef0 0, #6a1dcb .5, #3f0d86 1')
    lid = 'M28 88C20 40 44 16 70 14H150C176 16 200 40 192 88Z'
    pic.solid(lid, wood, 7, 0)
    pic.path('M36 88C32 50 50 34 72 32H148C170 34 188 50 184 88Z', pic.linear('#2b0650 0, #7a2a10 1'))
    pic.glow(110, 84, 100, '#ffd75a', 0.9, 60)
    for x, y, r in (
        (58, 88, 21),
        (92, 78, 23),
        (130, 78, 23),
        (163, 88, 21),
        (74, 98, 22),
        (110, 94, 24),
        (146, 98, 22),
    ):
        draw_coin(pic, x, y, r, False)
    draw_gem(pic, 134, 64, 38, 'pink')
    draw_gem(pic, 74, 68, 30, 'green')
    for side in (1, -1):
        with pic.group(transform=None if side == 1 else 'translate(220 0) scale(-1 1)'):
            pic.path('M35 88C32 54 42 26 66 14H84C58 26 52 54 53 88Z', 'gold', stroke='#5e2406', stroke_width=2)
    front = rounded([(22, 98), (198, 98), (190, 180), (30, 180)], 10)
    pic.solid(front, wood, 7, 3)
    with pic.inside(front):
        for y in (126, 152):
            pic.path(box(20, y, 180, 4), '#240552', opacity=0.7)
            pic.path(box(20, y + 4, 180, 2), '#d69bff', opacity=0.35)
        for x in (36, 164):
            pic.path(box(x, 94, 20, 90), 'gold', stroke='#5e2406', stroke_width=2)
            for y in (118, 140, 162):
                pic.path(circle(x + 10, y, 3.5), '#8f3d06')
    rim = box(16, 92, 188, 18, 8)
    pic.solid(rim, 'gold', 6, 2)
    plate = 'M92 98H128V128Q128 142 110 146Q92 142 92 128Z'
    pic.solid(plate, 'gold', 5, 3)
    pic.path('M110 110a7 7 0 0 1 4 12.5l2.5 10h-13l2.5 -10a7 7 0 0 1 4 -12.5Z', INK)
    pic.twinkle(60, 52, 15)
    pic.twinkle(158, 46, 20)


@picture('General/envelope', 160, 160)
def envelope(pic):
    pic.path(box(18, 50, 124, 84, 8), '#14002b', opacity=0.5, filter=pic.blur(4))
    body = box(14, 34, 132, 92, 12)
    pic.solid(body, pic.linear('#fffdf5 0, #ffe9c0 .7, #ffd28f 1'), 6, 0)
    with pic.inside(body):
        pic.path('M10 130L66 76H94L150 130Z', pic.linear('#fff6e0 0, #ffdca0 1'), stroke='#d9924a', stroke_width=3)
        flap = 'M10 30H150L88 84Q80 91 72 84Z'
        pic.path(flap, '#8f4a1a', opacity=0.4, transform='translate(0 7)')
        pic.path(flap, pic.linear('#ffe0f4 0, #ff9bdc .7, #e964c0 1'), stroke='#a8287f', stroke_width=3)
    pic.path(box(16, 36, 128, 88, 10), 'none', stroke='#fff', stroke_width=3, opacity=0.7)
    seal = star_path(80, 84, 25, 21.5, 12, 5)
    pic.solid(seal, 'pink', 5, 3)
    gold_star(pic, 80, 82, 20, 'pearl', 0, False)


@picture('General/ticket', 160, 160)
def ticket(pic):
    shape = 'M20 44H140Q150 44 150 54V66A14 14 0 0 0 150 94V106Q150 116 140 116H20Q10 116 10 106V94A14 14 0 0 0 10 66V54Q10 44 20 44Z'
    with pic.group(transform='translate(80 80) rotate(-12) scale(.9) translate(-80 -80)'):
        pic.shadow(shape, 7, 4)
        pic.solid(shape, 'gold', 6, 3)
        inner = 'M28 53H132Q137 53 137 58V62A22 22 0 0 0 137 98V102Q137 107 132 107H28Q23 107 23 102V98A22 22 0 0 0 23 62V58Q23 53 28 53Z'
        pic.path(inner, 'pink', stroke='#7d330a', stroke_width=2)
        pic.line('M50 58V102M110 58V102', '#fff', 3, stroke_dasharray='1 8', opacity=0.85)
        gold_star(pic, 80, 78, 36, 'pearl', 4, False)


@picture('General/clock', 160, 160)
def clock(pic):
    pic.path(circle(80, 92, 60), '#14002b', opacity=0.5, filter=pic.blur(4))
    top = box(67, 8, 26, 18, 6)
    pic.solid(top, 'gold', 5, 2)
    pic.line('M127 33L134 26', INK, 20)
    pic.line('M127 33L134 26', '#ffb92a', 10)
    face = circle(80, 84, 58)
    pic.solid(face, 'gold', 6, 4)
    pic.path(circle(80, 84, 47), '#5e2406')
    pic.path(circle(80, 85, 45), pic.radial('#fff 0, #fff6e6 .6, #f0d2b0 1', 0.5, 0.4, 0.65))
    pic.path('M80 85V40A45 45 0 0 1 119 107.5Z', pic.linear('#ff9df0/.7 0, #c247f0/.7 1'))
    for i in range(12):
        angle = math.radians(i * 30)
        pic.path(
            circle(round(80 + 37 * math.cos(angle), 1), round(85 + 37 * math.sin(angle), 1), 3.6 if i % 3 == 0 else 2),
            '#5a1ea6',
        )
    pic.line('M80 85V54M80 85L101 97', INK, 7.5)
    pic.path(circle(80, 85, 7), 'gold', stroke=INK, stroke_width=3)
    pic.path('M44 66A42 42 0 0 1 70 44', 'none', stroke='#fff', stroke_width=5, stroke_linecap='round')


@picture('General/xp', 160, 160)
def xp(pic):
    pic.path(circle(80, 94, 56), '#14002b', opacity=0.45, filter=pic.blur(4))
    burst = star_path(80, 80, 72, 56, 8, 14)
    pic.solid(burst, 'gold', 6, 4)
    pic.path(circle(80, 80, 48), 'blue', stroke='#5e2406', stroke_width=4)
    pic.path(circle(80, 62, 36, 22), pic.linear('#fff/.6 0, #fff/.05 1'))
    letters = fitted('XP', 'round', 48, 58, 64, 44, 20)
    pic.path(letters, '#0b2470', stroke='#0b2470', stroke_width=9, stroke_linejoin='round', transform='translate(0 3)')
    pic.path(letters, 'pearl')


@picture('General/vip', 160, 160)
def vip(pic):
    shield = 'M80 34Q110 34 138 44Q142 104 80 148Q18 104 22 44Q50 34 80 34Z'
    pic.shadow(shield, 6, 4)
    pic.solid(shield, 'gold', 6, 4)
    pic.path('M80 46Q106 46 126 53Q127 98 80 133Q33 98 34 53Q54 46 80 46Z', 'purple', stroke='#5e2406', stroke_width=3)
    pic.path('M80 50Q104 50 122 56Q122 66 119 74Q80 62 41 74Q38 66 38 56Q56 50 80 50Z', '#fff', opacity=0.28)
    letters = fitted('VIP', 'round', 45, 66, 70, 34, 40)
    pic.path(letters, INK, stroke=INK, stroke_width=8, stroke_linejoin='round', transform='translate(0 3)')
    pic.path(letters, 'gold_pale')
    gold_star(pic, 80, 114, 16, 'gold', 0, False)
    draw_crown(pic, 80, 36, 44, 9)


@picture('General/wheel', 200, 200)
def wheel(pic):
    pic.path(circle(100, 116, 84), '#14002b', opacity=0.5, filter=pic.blur(5))
    pic.outline(circle(100, 106, 86), 7)
    pic.path(circle(100, 106, 86), 'gold')
    pic.path(circle(100, 106, 74), '#5e2406')
    hues = ('#ff4a78', '#ffc22b', '#8b3df0', '#2fb4ff')
    for i in range(8):
        a, b = math.radians(i * 45 - 112.5), math.radians(i * 45 - 67.5)
        x1, y1, x2, y2 = (
            100 + 72 * math.cos(a),
            106 + 72 * math.sin(a),
            100 + 72 * math.cos(b),
            106 + 72 * math.sin(b),
        )
        pic.path(
            f'M100 106L{x1:.1f} {y1:.1f}A72 72 0 0 1 {x2:.1f} {y2:.1f}Z',
            hues[i % 4],
            stroke='#fff3b5',
            stroke_width=2.5,
        )
        middle = (a + b) / 2
        pic.path(
            star_path(100 + 52 * math.cos(middle), 106 + 52 * math.sin(middle), 10, 5, radius=2), '#fff', opacity=0.9
        )
    pic.path(circle(100, 106, 72), pic.radial('#fff/0 0, #fff/0 .6, #12001f/.35 1'))
    pic.path('M36 86A68 68 0 0 1 164 86Q100 56 36 86Z', '#fff', opacity=0.16)
    for i in range(16):
        angle = math.radians(i * 22.5)
        pic.path(
            circle(round(100 + 80 * math.cos(angle), 1), round(106 + 80 * math.sin(angle), 1), 3.6),
            '#fffbe8' if i % 2 else '#ff8fd0',
            stroke='#8f3d06',
            stroke_width=1.2,
        )
    pic.solid(circle(100, 106, 19), 'gold', 4, 3)
    pic.path(star_path(100, 106, 12, 6, radius=2), '#fff8e0')
    pointer = 'M84 8H116Q122 8 119 15L104 47Q100 54 96 47L81 15Q78 8 84 8Z'
    pic.solid(pointer, 'red', 5, 3)
    pic.path(circle(100, 20, 5), 'gold_pale')


@picture('General/key', 160, 160)
def key(pic):
    with pic.group(transform='rotate(45 80 80)'):
        shape = (
            box(70, 62, 20, 82, 8)
            + rounded([(86, 104), (108, 104), (108, 118), (86, 118)], 4)
            + rounded([(86, 124), (114, 124), (114, 139), (86, 139)], 4)
        )
        head = circle(80, 42, 35)
        pic.outline(shape + head, 6)
        pic.path(shape, pic.linear('#fff1a8 0, #ffb92a .4, #c4670c 1', 0, 0, 1, 0))
        pic.path(head, 'gold')
        with pic.inside(head):
            pic.path(head, 'none', stroke='rim', stroke_width=8)
        pic.path(circle(80, 42, 18), '#2a0944')
        pic.path(circle(80, 42, 21.5), 'none', stroke='gold_back', stroke_width=5)
        pic.path(box(66, 74, 28, 12, 5), 'gold_pale', stroke='#8f3d06', stroke_width=2)
        draw_gem(pic, 80, 43, 24, 'pink')


# --- Signs for what went wrong, and for people -----------------------------------------------------------------------


def round_badge(pic, cx, cy, mark, hue='red'):
    pic.solid(circle(cx, cy, 23), hue, 6, 3)
    pic.line(mark, '#fff', 8)


@picture('General/cloud_offline', 200, 160)
def cloud_offline(pic):
    shape = 'M52 126C26 126 12 110 12 92C12 74 26 60 44 60C48 34 68 18 92 18C116 18 134 32 141 54C166 52 184 68 184 90C184 112 168 126 146 126Z'
    pic.shadow(shape, 8, 5)
    pic.solid(shape, pic.linear('#fff 0, #ead9ff .5, #a985e6 1'), 6, 4)
    with pic.inside(shape):
        pic.path(circle(70, 60, 32, 24), '#fff', opacity=0.6)
        pic.path('M10 130C60 112 130 124 190 84V130Z', '#6a3fc0', opacity=0.25)
    # It is sorry, and the waves of a signal over its head are asleep.
    for r in (10, 21):
        x = r * 0.72
        pic.line(f'M{92 - x:.1f} {50 - x:.1f}A{r} {r} 0 0 1 {92 + x:.1f} {50 - x:.1f}', '#6a35bd', 6)
    pic.path(circle(92, 50, 4.5), '#6a35bd')
    for side in (-1, 1):
        x = 92 + side * 26
        pic.path(circle(x, 82, 11, 13), '#fff', stroke=INK, stroke_width=4)
        pic.path(circle(x, 85, 6, 8), INK)
        pic.path(circle(x - 2, 81, 2.4), '#fff')
        pic.line(f'M{x - side * 12} 62L{x + side * 9} 68', INK, 4.5)
        pic.path(circle(x + side * 16, 100, 8, 5), '#ff6f9f', opacity=0.5)
    pic.line('M81 112Q92 101 103 112', INK, 5)
    pic.solid('M52 100Q42 112 52 117Q62 112 52 100Z', 'blue', 2.5, 0)
    round_badge(pic, 158, 118, 'M149 109L167 127M167 109L149 127')


@picture('General/snail', 200, 160)
def snail(pic):
    pic.path(circle(102, 142, 82, 9), '#14002b', opacity=0.5, filter=pic.blur(4))
    for x, y in ((158, 30), (184, 38)):
        pic.line(f'M166 78Q{x - 2} 60 {x} {y}', INK, 18)
        pic.line(f'M166 78Q{x - 2} 60 {x} {y}', '#ffc36b', 8)
    body = 'M16 140Q8 140 14 132Q34 112 70 112H122C140 112 142 98 142 82C142 62 154 54 168 56C186 58 192 74 188 92C184 122 166 140 138 140Z'
    pic.solid(body, pic.linear('#ffe6ae 0, #ffc36b .5, #ef8f3e 1'), 6, 4)
    for x, y in ((158, 30), (184, 38)):
        pic.outline(circle(x, y, 9), 5)
        pic.path(circle(x, y, 9), '#fff')
        pic.path(circle(x + 2, y + 2, 5), INK)
        pic.path(circle(x, y, 1.8), '#fff')
    pic.line('M166 94Q174 101 181 92', INK, 4.5)
    pic.path(circle(157, 88, 6, 4.5), '#ff6f8f', opacity=0.6)
    shell = circle(84, 76, 54)
    pic.solid(shell, 'purple', 6, 4)
    swirl = 'M84 122A46 46 0 1 1 130 76A36 36 0 0 1 94 112A30 30 0 1 1 116 80A20 20 0 0 1 96 94A16 16 0 1 1 98 72'
    pic.line(swirl, '#3b0b80', 7, opacity=0.75)
    pic.line(swirl, '#ffcf45', 3.5)
    pic.path('M46 60A42 42 0 0 1 72 35', 'none', stroke='#fff', stroke_width=7, stroke_linecap='round', opacity=0.8)


@picture('General/warning', 160, 160)
def warning(pic):
    shape = rounded([(80, 6), (156, 140), (4, 140)], 26)
    pic.shadow(shape, 6, 4)
    pic.solid(shape, 'gold', 6, 4)
    pic.gloss(shape, 80, 50, 60, 34, 0.5)
    mark = 'M70 54Q69 46 80 46Q91 46 90 54L86 92Q85 98 80 98Q75 98 74 92Z' + circle(80, 114, 8.5)
    pic.path(mark, '#fff3b5', transform='translate(0 2.5)')
    pic.path(mark, INK)


@picture('General/device', 200, 160)
def device(pic):
    for x, y, turn, face in ((66, 78, -10, '#6d5a99 0, #3f2d6b 1'), (126, 84, 8, '#8fe6ff 0, #2f8df0 .55, #1459c4 1')):
        with pic.at(x, y, 1, turn):
            case = box(-36, -62, 72, 124, 13)
            pic.shadow(case, 6, 4)
            pic.solid(case, 'gold' if x > 100 else 'steel', 6, 3)
            pic.path(box(-29, -51, 58, 98, 5), pic.linear(face), stroke=INK, stroke_width=3)
            pic.path(box(-8, -57.5, 16, 3, 1.5), INK)
            pic.path(circle(0, 54.5, 3.5), INK)
            with pic.inside(box(-28, -50, 56, 96, 4)):
                pic.path(circle(0, -14, 13), '#fff' if x > 100 else '#a594cf')
                pic.path('M-24 30Q-24 4 0 4Q24 4 24 30Z', '#fff' if x > 100 else '#a594cf')
                pic.path('M-30 -52H10L-30 10Z', '#fff', opacity=0.22)
    pic.solid(circle(36, 128, 20), 'red', 5, 3)
    pic.line('M28 120L44 136M44 120L28 136', '#fff', 7)
    pic.solid(circle(168, 132, 20), 'green', 5, 3)
    pic.line('M159 132L166 139L178 125', '#fff', 7)


@picture('General/rocket', 160, 160)
def rocket(pic):
    with pic.group(transform='rotate(38 80 80)'):
        flame = 'M62 112Q52 138 80 164Q108 138 98 112Z'
        pic.solid(flame, pic.linear('#fff6bf 0, #ffb92a .4, #ff4a3d 1'), 5, 0)
        pic.path('M70 112Q66 130 80 144Q94 130 90 112Z', '#fffbe0')
        for side in (1, -1):
            with pic.group(transform=None if side == 1 else 'translate(160 0) scale(-1 1)'):
                pic.solid('M56 70Q28 86 32 122Q44 108 62 108Z', 'pink', 5, 3)
        hull = 'M80 -8C108 18 114 62 102 112H58C46 62 52 18 80 -8Z'
        pic.solid(hull, pic.linear('#c9b8e8 0, #fff .35, #fff .5, #b49ddc 1', 0, 0, 1, 0), 6, 3)
        with pic.inside(hull):
            pic.path('M40 -10H120V24Q80 12 40 24Z', 'purple')
            pic.path(box(40, 98, 80, 16), 'gold')
        pic.path(circle(80, 54, 17), 'gold', stroke=INK, stroke_width=3)
        pic.path(circle(80, 54, 11), 'blue', stroke=INK, stroke_width=2)
        pic.path(circle(76, 50, 3.5), '#fff')


def bust(pic, x, y, scale, hair, shirt, skin='#ffd2a6'):
    with pic.at(x, y, scale):
        body = 'M-40 52C-40 20 -22 10 0 10C22 10 40 20 40 52Q0 62 -40 52Z'
        pic.solid(body, shirt, 5, 3)
        pic.solid(circle(0, -18, 25), hair, 5, 0)
        pic.path('M-19 -18C-8 -16 6 -22 10 -30C14 -24 18 -20 20 -16C20 0 12 8 0 8C-12 8 -20 0 -19 -18Z', skin)
        for side in (-1, 1):
            pic.path(circle(side * 8, -9, 3), INK)
        pic.line('M-6 -1Q0 4 6 -1', INK, 3)


@picture('General/friends', 160, 160)
def friends(pic):
    pic.path(circle(80, 136, 66, 10), '#14002b', opacity=0.45, filter=pic.blur(4))
    bust(pic, 52, 70, 1, '#8f3d12', 'blue', '#ffdcb8')
    bust(pic, 102, 84, 1.12, '#ffc22b', 'pink')


@picture('General/share', 160, 160)
def share(pic):
    links = 'M46 82L112 42M46 82L112 122'
    pic.line(links, INK, 24)
    pic.line(links, pic.linear('#fff3b5 0, #ffb92a .5, #c4670c 1', 0, 40, 0, 124, True), 12)
    for x, y, r, hue in ((44, 82, 27, 'purple'), (116, 40, 24, 'blue'), (116, 124, 24, 'pink')):
        ball = circle(x, y, r)
        pic.solid(ball, hue, 6, 3)
        pic.path(circle(x - r * 0.3, y - r * 0.45, r * 0.4, r * 0.24), '#fff', opacity=0.75)


@picture('General/hand', 160, 180)
def hand(pic):
    glove = (
        'M42 14Q54 4 64 18L84 66Q88 58 98 60Q106 62 107 70Q114 62 123 67Q130 71 129 79Q138 74 144 81Q148 86 148 96'
        'Q150 128 130 146L84 158Q58 140 44 114Q30 100 32 90Q36 78 50 86L62 96L34 32Q30 20 42 14Z'
    )
    with pic.at(2, 2, 0.95):
        pic.shadow(glove, 8, 5)
        cuff = rounded([(80, 152), (132, 138), (142, 164), (92, 178)], 9)
        pic.solid(glove, pic.linear('#fff 0, #fff6ea .5, #e2c8f2 1'), 6, 0)
        pic.line('M107 74L113 92M129 83L131 98M84 70L92 92', '#b394d9', 5)
        with pic.inside(glove):
            pic.path('M150 80C150 120 110 150 70 140L84 170H160Z', '#a781d6', opacity=0.4)
            pic.line('M45 22L66 72', '#fff', 5)
        pic.solid(cuff, 'purple', 6, 3)
        pic.path(circle(113, 158, 6), 'gold', stroke=INK, stroke_width=2)
