"""The slot hunt with its gifts, and the detective's story book."""
import people
import prizes
import sea_life
from draw import INK, box, circle, picture, rounded, star
from icons import key
from lobby import gold_frame, lettering
from machines.brush import both_sides, lighter
from prizes import shape, stroke
from rewards import framed, placed, title
from things import bell, crown, gem, gold_star

# --- The slot hunt -------------------------------------------------------------------------------------------------


def lens(pic, x, y, scale):
    with pic.at(x, y, scale):
        stroke(pic, 'M36 36L80 80', '#a8500b', 20)
        shape(pic, circle(0, 0, 56), 'gold')
        shape(pic, circle(0, 0, 42), 'blue', 3)


@picture('packages/SLOT_HUNT/hunt', 170, 170)
def hunt(pic):
    lens(pic, 68, 68, 1)
    gem(pic, 68, 70, 58, 'pink')


def item(pic, hue):
    shape(pic, star(50, 50, 46, 36, 10, 3), 'gold', 3)
    gem(pic, 50, 52, 56, hue)


def lid(pic, hue):
    for side in (-1, 1):
        shape(pic, f'M190 96Q{190 + side * 70} -30 {190 + side * 120} 40Q{190 + side * 110} 96 190 96Z', 'gold')
    shape(pic, box(14, 90, 352, 70, 16), hue, 7)
    shape(pic, box(158, 84, 64, 80, 10), 'gold', 4)


def base(pic, hue):
    shape(pic, box(14, 10, 292, 200, 16), hue, 7)
    shape(pic, box(132, 10, 56, 200), 'gold', 4)


def count(pic, items):
    shape(pic, star(90, 90, 84, 68, 12, 5), 'red')
    title(pic, str(items), 100, 90, 122, 0)


for items, hue in ((3, 'blue'), (4, 'pink'), (5, 'red')):
    picture(f'packages/SLOT_HUNT/item_{items}', 100, 100, None, hue)(item)
    picture(f'packages/SLOT_HUNT/lid_{items}', 380, 174, None, hue)(lid)
    picture(f'packages/SLOT_HUNT/base_{items}', 320, 220, None, hue)(base)
    picture(f'packages/SLOT_HUNT/count_{items}', 180, 180, None, items)(count)


@picture('packages/SLOT_HUNT/hunt_board', 1100, 920)
def hunt_board(pic):
    framed(pic, 20, 80, 1060, 790, '#4cc74a 0, #12802a .6, #06351a 1')
    title(pic, 'SLOT HUNT', 130, 550, 128, 28, over_frame=True)


# --- The story book ------------------------------------------------------------------------------------------------


@picture('Story/cover', 1720, 980)
def cover(pic):
    shape(pic, box(10, 10, 1700, 960, 44), 'red_deep', 8, 4)
    pic.line(box(30, 30, 1660, 920, 30), '#ffc24a', 5)
    pic.path(box(52, 56, 1616, 884, 20), '#d9bd8a')


@picture('Story/front', 860, 980)
def front(pic):
    shape(pic, box(10, 10, 840, 960, 44), 'red_deep', 8, 4)
    pic.line(box(96, 50, 714, 880, 30), '#ffc24a', 8)
    pic.line('M62 20V960', '#5e0a14', 10)
    for x, turn in ((788, 180), (112, 270)):
        with pic.at(x, 914, 1, turn):
            pic.path('M0 0H130Q40 20 20 130H0Z', 'gold', stroke='#5e0a14', stroke_width=4)
    medal = circle(450, 622, 256)
    pic.solid(circle(450, 622, 280), 'gold', 8, 5)
    pic.path(medal, INK)
    with pic.inside(medal):
        with pic.at(140, 330):
            casino(pic)
        pic.path(medal, pic.radial('#2a0944/0 .4, #2a0944/.75 1'))
    pic.line(medal, '#5e2406', 7)
    pic.glow(450, 760, 250, ry=180)
    crown(pic, 450, 770, 270)
    pic.twinkle(560, 690, 40)


@picture('Story/bubbles', 128, 128)
def bubbles(pic):
    for x, y, radius in ((24, 30, 14), (84, 18, 7), (100, 72, 18), (48, 92, 9), (16, 110, 5), (62, 56, 5)):
        pic.path(circle(x, y, radius), '#ffffff', opacity=0.14)


def stars(pic, count):
    for i in range(count):
        gold_star(pic, 165 + 110 * i - 55 * (count - 1), 55, 86)


for number in (1, 2, 3):
    picture(f'Story/stars_{number}', 330, 110, None, number)(stars)


@picture('Story/leaves', 1600, 880)
def leaves(pic):
    paper = pic.linear('#f3dfb4 0, #fff6dc .12, #fff1d0 .42, #c9a56b .5, #fff1d0 .58, #fff6dc .88, #f3dfb4 1', 0, 0, 1, 0)
    pic.path(box(2, 2, 1596, 876, 18), paper, stroke='#8a6533', stroke_width=3)
    for x in (36, 850):
        pic.line(box(x, 34, 714, 812, 12), '#c9a56b', 3)


CLUES = (
    lambda pic, x, y, size: crown(pic, x, y, size),
    lambda pic, x, y, size: gem(pic, x, y, size * 0.85, 'red'),
    lambda pic, x, y, size: placed(pic, key, 200, x, y, size),
    lambda pic, x, y, size: bell(pic, x, y, size),
    lambda pic, x, y, size: gold_star(pic, x, y, size),
)


def night_sky(pic, colour, moon):
    pic.path(box(0, 0, 620, 720), pic.linear(f'#12042b 0, {colour} .8, {lighter(colour, .45)} 1'))
    for i in range(26):
        pic.path(circle(i * 83 % 600 + 10, i * 137 % 330 + 20, 2 + i % 3), '#fff', opacity=0.7)
    pic.glow(*moon, 190)
    pic.path(circle(*moon, 58), pic.linear('#fffbe8 0, #ffe6a8 1'))
    for x, y, r in ((-18, -14, 13), (20, 8, 9), (-8, 26, 7)):
        pic.path(circle(moon[0] + x, moon[1] + y, r), '#e8c47c', opacity=0.5)


def lamp(pic, x, y, height):
    """A lantern on its post, with its light on what is around it."""
    stroke(pic, f'M{x} {y}V{y - height}', '#5a3a8a', 10, 4)
    pic.glow(x, y - height - 20, 96, '#ffd75a')
    shape(pic, rounded([(x - 17, y - height - 42), (x + 17, y - height - 42), (x + 11, y - height), (x - 11, y - height)], 4), 'gold_pale', 4)
    shape(pic, rounded([(x - 24, y - height - 40), (x, y - height - 62), (x + 24, y - height - 40)], 4), 'purple', 4)


def towers(pic, ground, colour, windows, shift):
    """A row of houses, each with its own roof; the light comes from the street below."""
    for i in range(9):
        x, wide, top = i * 78 - shift, 70, ground - 130 - (i * 71 + shift * 3) % 170
        roof = (f'L{x + 35} {top - 54}', f'V{top - 20}H{x + 20}V{top - 44}H{x + 50}V{top - 20}H{x + wide}', f'Q{x + 35} {top - 58} {x + wide} {top}', '')[i % 4]
        pic.path(f'M{x} {ground}V{top}{roof}L{x + wide} {top}V{ground}Z', pic.linear(f'{colour} 0, {lighter(colour, .22)} 1'))
        lit = [n for n in range(12) if (n * 7 + i * 5) % 4]
        pic.path(''.join(box(x + 12 + 18 * (n % 3), top + 18 + 30 * (n // 3), 11, 17, 2) for n in lit), windows, opacity=0.85)


def casino(pic):
    """Where the crown was: its case stands open in front of the house."""
    night_sky(pic, '#8a3fe0', (512, 96))
    for x, lean in ((70, 120), (550, -150)):
        pic.path(f'M{x} 560L{x + lean - 50} -20H{x + lean + 70}Z', pic.linear('#fff6c8/0 0, #fff6c8/.38 1'))
    towers(pic, 590, '#4a2288', '#ffb0ea', 34)
    towers(pic, 640, '#2a0f52', '#ffd75a', 8)
    pic.glow(310, 420, 330, '#ff8a3c', 0.75)
    shape(pic, box(112, 262, 396, 330, 14), 'red_deep', 6)
    for x in (196, 282, 368):
        pic.path(f'M{x} 580V390a28 28 0 0 1 56 0V580Z', pic.linear('#fff3b5 0, #ffb91f 1'), stroke=INK, stroke_width=5)
    for x in (134, 240, 338, 444):
        shape(pic, box(x, 330, 42, 254, 8), 'gold', 4)
        for y in (322, 572):
            shape(pic, box(x - 8, y, 58, 18, 6), 'gold', 4)
    shape(pic, rounded([(76, 272), (310, 146), (544, 272)], 16), 'gold', 6)
    pic.path(rounded([(132, 258), (310, 164), (488, 258)], 10), 'red_deep')
    prizes.letters(pic, 'CASINO', 206, 208, 208, 44)
    for i in range(17):
        pic.path(circle(94 + 27 * i, 286, 7), '#fff6c8' if i % 2 else '#ff6fd2', stroke=INK, stroke_width=3)
    pic.path(box(0, 588, 620, 140), pic.linear('#5a2a9a 0, #1b0838 1'), stroke=INK, stroke_width=6)
    shape(pic, 'M206 590H414L500 730H120Z', 'red', 5)
    for x in (58, 562):
        lamp(pic, x, 640, 190)
    shape(pic, rounded([(196, 700), (214, 560), (406, 560), (424, 700)], 8), 'purple', 6)
    shape(pic, box(196, 550, 228, 26, 10), 'gold', 5)
    pic.path(box(222, 398, 176, 152, 20), '#bff4ff', fill_opacity=0.35, stroke='#fff', stroke_width=5)
    pic.line('M286 420L322 460L300 490L336 536', '#fff', 5)


def harbour(pic):
    night_sky(pic, '#1767dd', (130, 110))
    sea_life.cloud(pic, 240, 176, 230, '#8ac0ff', 0.5)
    pic.path('M500 176L-40 60V250Z', pic.linear('#fff6c8/0 0, #fff6c8/.6 1', 0, 0, 1, 0))
    pic.path('M380 372Q430 300 500 306Q590 300 640 372Z', '#3a2a6a', stroke=INK, stroke_width=6)
    shape(pic, rounded([(466, 322), (480, 206), (540, 206), (554, 322)], 5), 'pearl', 6)
    for top, half in ((232, 34), (282, 40)):
        pic.path(f'M{510 - half} {top + 24}L{513 - half} {top}H{507 + half}L{510 + half} {top + 24}Z', '#e62a45')
    pic.glow(510, 176, 120, '#ffe9a3')
    shape(pic, box(484, 156, 52, 46, 6), 'gold_pale', 5)
    shape(pic, rounded([(472, 160), (510, 116), (548, 160)], 6), 'red', 5)
    sea_life.galleon(pic, 226, 346, 330)
    for i, (top, colour) in enumerate(((384, '#2a8ae0'), (446, '#1c6cc4'), (516, '#12489a'))):
        sea_life.wave_crests(pic, top, 700, 120 + 30 * i, 16, colour, -40 * i)
    sea_life.glitter(pic, 130, 392, 584, 90)
    for x, y, size in ((330, 96, 70), (396, 142, 46), (64, 238, 52)):
        sea_life.gull(pic, x, y, size)
    pic.path(box(-20, 588, 680, 160), pic.linear('#e8a860 0, #8a4a1c 1'), stroke=INK, stroke_width=7)
    pic.line('M-10 628H640M-10 672H640M120 590V628M420 590V628M250 630V672M520 630V672M80 674V720M360 674V720', '#5a2a0c', 5, opacity=0.7)
    for x in (58, 562):
        shape(pic, box(x - 24, 500, 48, 132, 14), 'wood', 6)
        stroke(pic, f'M{x - 24} 548Q{x} 562 {x + 24} 548M{x - 24} 568Q{x} 582 {x + 24} 568', '#ffe0a0', 9, 4)
    stroke(pic, 'M82 560Q120 640 170 604', '#ffe0a0', 9, 4)
    for x, y in ((432, 566), (468, 486)):
        shape(pic, box(x - 38, y, 76, 76, 6), 'wood', 5)
        pic.line(f'M{x - 30} {y + 10}L{x + 30} {y + 66}', '#7a3c10', 8)


def museum(pic):
    pic.path(box(0, 0, 620, 720), pic.linear('#0b4a52 0, #1a9a98 .75, #0a3a44 1'))
    pic.path('M120 620V250Q120 30 310 30Q500 30 500 250V620Z', pic.radial('#7ff0dc 0, #1f9c98 .6, #0e5a60 1', 0.5, 0.42, 0.7), stroke='#0a3a44', stroke_width=14)
    pic.path('M310 40L150 400H470Z', pic.linear('#fff6c8/.6 0, #fff6c8/0 1'))
    for x, hue in ((30, 'pink'), (508, 'blue')):
        shape(pic, box(x, 196, 84, 112, 6), 'gold', 5)
        pic.path(box(x + 12, 208, 60, 88, 3), hue)
        pic.path(circle(x + 42, 240, 17), '#fff0d0')
        pic.path(f'M{x + 12} 296Q{x + 42} 236 {x + 72} 296Z', '#4a1a5a')
    shape(pic, box(170, 108, 280, 224, 10), 'gold', 6)
    pic.path(box(190, 128, 240, 184, 4), pic.linear('#3a8ae0 0, #bfe8ff 1'), stroke='gold_back', stroke_width=6)
    sea_life.volcano(pic, 310, 312, 196)
    pic.path(box(0, 588, 620, 140), '#0c4a56', stroke=INK, stroke_width=6)
    tiles = ''
    for row in range(3):
        top, low = 592 + row * 42, 634 + row * 42
        for i in range(-4, 5):
            if (i + row) % 2 == 0:
                a, b = ((y - 420) / 172 * 94 for y in (top, low))
                tiles += f'M{310 + i * a - a / 2:.0f} {top}h{a:.0f}L{310 + i * b + b / 2:.0f} {low}h{-b:.0f}Z'
    pic.path(tiles, '#7fe0d0', opacity=0.55)
    for x in (-14, 554):
        shape(pic, box(x, 60, 80, 560, 10), 'pearl', 6)
        pic.line(f'M{x + 24} 110V580M{x + 42} 110V580M{x + 60} 110V580', '#d9b48a', 5)
        for part in (box(x - 16, 36, 112, 46, 10), box(x - 16, 588, 112, 46, 10)):
            shape(pic, part, 'gold', 5)
    for _ in both_sides(pic, 310):
        stroke(pic, 'M190 558Q140 640 92 558', '#e62a45', 14, 5)
        shape(pic, box(180, 548, 18, 112, 6), 'gold', 4)
        shape(pic, circle(189, 540, 16), 'gold', 4)
        shape(pic, circle(189, 662, 30, 10), 'gold', 4)
    shape(pic, rounded([(220, 700), (238, 566), (382, 566), (400, 700)], 8), 'pearl', 6)
    shape(pic, box(222, 540, 176, 36, 18), 'red', 5)


def theatre(pic):
    pic.path(box(0, 0, 620, 720), pic.radial('#ffb0e0 0, #b8207a .55, #3a0630 1', 0.5, 0.5, 0.75))
    towers(pic, 520, '#9a2a86', '#ffe0a0', 20)
    pic.path(box(0, 500, 620, 100), pic.linear('#7a1a6a 0, #4a0a40 1'))
    for x, lean in ((120, 190), (500, -190)):
        pic.path(f'M{x} -10L{x + lean - 140} 640H{x + lean + 140}Z', pic.linear('#fff6c8/.55 0, #fff6c8/.12 1'))
    pic.path(box(0, 572, 620, 150), pic.linear('#e09a4c 0, #7a3a16 1'), stroke=INK, stroke_width=6)
    pic.line(''.join(f'M{310 + i * 46} 576L{310 + i * 84} 720' for i in range(-6, 7)), '#5a2408', 4, opacity=0.6)
    for _ in both_sides(pic, 310):
        for i in range(4):
            shape(pic, f'M{-20 + i * 44} -10H{40 + i * 44}Q{30 + i * 34} 330 {26 + i * 12} 650H{-30 + i * 12}Q{-10 + i * 34} 330 {-20 + i * 44} -10Z', 'red', 5, 2)
        stroke(pic, 'M-10 416Q60 452 110 408', '#ffc24a', 16, 5)
        for x in (84, 100, 116):
            pic.line(f'M{x} 430v44', '#ffc24a', 7)
    for i in range(5):
        x = -10 + i * 128
        shape(pic, f'M{x} -20V60Q{x + 64} 150 {x + 128} 60V-20Z', 'red', 5)
        pic.line(f'M{x + 8} 72Q{x + 64} 144 {x + 120} 72', '#ffc24a', 10)
    shape(pic, circle(310, 616, 160, 32), 'gold', 6)
    pic.path(circle(310, 610, 134, 22), '#ffe9a3')
    for i in range(6):
        x = 60 + i * 100
        pic.glow(x, 672, 56, '#fff3b5')
        shape(pic, f'M{x - 26} 706a26 26 0 0 1 52 0Z', 'gold', 4)


def castle(pic):
    night_sky(pic, '#c0307a', (310, 120))
    for x, y, size in ((120, 210, 200), (520, 176, 170)):
        sea_life.cloud(pic, x, y, size, '#ff9a5a', 0.6)
    pic.path('M-10 560L70 360L150 470L250 330L380 500L500 340L640 540V720H-10Z', pic.linear('#8a2a5a 0, #c04a3a 1'))
    pic.path('M-10 600Q150 470 310 500Q480 470 630 600V720H-10Z', '#5a1a52')
    for x, top, wide in ((50, 320, 96), (474, 320, 96), (176, 216, 92), (352, 216, 92)):
        shape(pic, box(x, top, wide, 360, 4), 'purple', 6)
        pic.path(''.join(box(x + 14 + 34 * (n % 2), top + 110 + 30 * n, 22, 10, 3) for n in range(4)), '#5a1ea6', opacity=0.7)
        stroke(pic, f'M{x + wide / 2} {top - 120}v-44', '#5a3a8a', 6, 3)
        shape(pic, f'M{x + wide / 2 + 2} {top - 166}l36 13l-36 13Z', 'gold', 4)
        shape(pic, rounded([(x - 16, top + 6), (x + wide / 2, top - 136), (x + wide + 16, top + 6)], 6), 'red', 6)
        pic.glow(x + wide / 2, top + 64, 44, '#ffd75a')
        pic.path(box(x + wide / 2 - 13, top + 36, 26, 50, 13), '#ffe680', stroke=INK, stroke_width=5)
    wall = 'M122 690V392h44v26h40v-26h44v26h120v-26h44v26h40v-26h44V690Z'
    shape(pic, wall, 'purple', 6)
    pic.path('M216 690V520a94 94 0 0 1 188 0V690Z', pic.linear('#ffd75a 0, #ff8a2a 1'), stroke=INK, stroke_width=8)
    pic.path('M-10 640Q120 580 216 610L150 730H-10ZM630 640Q500 580 404 610L470 730H630Z', '#2f7a3a', stroke=INK, stroke_width=6)
    pic.path('M216 606H404L480 730H140Z', '#e8b070', stroke=INK, stroke_width=6)
    for x, y, size in ((44, 650, 120), (108, 690, 90), (576, 650, 120), (512, 690, 90)):
        shape(pic, rounded([(x, y - size), (x + size * .36, y), (x - size * .36, y)], 8), 'green_deep', 5)
    for x, y, size in ((96, 150, 1), (470, 70, 0.8), (196, 66, 0.6)):
        with pic.at(x, y, size):
            pic.path('M0 0Q-14 -18 -40 -12Q-26 -4 -26 8Q-12 2 0 14Q12 2 26 8Q26 -4 40 -12Q14 -18 0 0Z', '#2a0944')


def scene(pic, place, clue, at):
    window = box(12, 12, 596, 696, 24)
    pic.path(window, INK, stroke=INK, stroke_width=16)
    with pic.inside(window):
        place(pic)
        x, y, size = at
        pic.glow(x, y, size * 0.95)
        clue(pic, x, y, size)
        pic.twinkle(x + size * 0.42, y - size * 0.4, size * 0.16)
    pic.line(window, 'gold', 10)


def seal(pic, clue):
    shape(pic, star(130, 130, 122, 106, 16, 6), 'red')
    clue(pic, 130, 130, 150)


PLACES = ((casino, (310, 486, 150)), (harbour, (300, 560, 170)), (museum, (310, 455, 250)), (theatre, (310, 480, 230)), (castle, (310, 500, 220)))
for i, (place, at) in enumerate(PLACES):
    picture(f'Story/scene_{i + 1}', 620, 720, None, place, CLUES[i], at)(scene)
    picture(f'Story/seal_{i + 1}', 260, 260, None, CLUES[i])(seal)


@picture('Story/detective', 520, 640)
def detective(pic):
    cloth, coat = '#c98a3a', pic.linear('#eac078 0, #bd8238 .5, #855118 1')
    with pic.at(226, 252, 1.05):
        shape(pic, 'M-150 380C-156 170 -112 132 -44 114H44C112 132 156 170 150 380Z', coat, 7)
        shape(pic, rounded([(-40, 108), (40, 108), (0, 260)], 6), 'pearl')
        shape(pic, rounded([(-13, 134), (13, 134), (22, 220), (0, 250), (-22, 220)], 5), 'red', 4)
        for _ in both_sides(pic):
            shape(pic, rounded([(30, 104), (82, 118), (76, 168), (96, 178), (6, 300)], 7), coat, 6)
        for y in (262, 300):
            shape(pic, circle(-44, y, 9), 'gold', 4, 0)
        people.limb(pic, 'M-112 190C-176 260 -130 312 -64 300', cloth, 50)
        with pic.at(-44, 296, 0.95, -8):
            people.fist(pic, people.FAIR)
        people.neck(pic, people.FAIR)
        people.head(pic, people.FAIR, '#2a86d8', '#5e2406', False)
        moustache = 'M0 38Q-34 22 -62 46Q-76 58 -84 46Q-80 78 -44 74Q-14 72 0 56Q14 72 44 74Q80 78 84 46Q76 58 62 46Q34 22 0 38Z'
        shape(pic, moustache, pic.linear('#b0602a 0, #5e2406 1'), 5, 2)
        pic.line('M-16 76Q0 86 16 76', INK, 5)
        shape(pic, 'M-98 -54Q-102 -196 -38 -186Q0 -166 38 -186Q102 -196 98 -54Z', coat, 7)
        pic.line('M-70 -150Q-60 -168 -40 -168', '#fff', 7, opacity=0.55)
        shape(pic, 'M-99 -92Q0 -70 99 -92V-54Q0 -36 -99 -54Z', 'red', 4)
        shape(pic, 'M-166 -54Q-120 -84 0 -62Q120 -84 166 -54Q120 -18 0 -30Q-120 -18 -166 -54Z', coat, 7)
        lens(pic, 146, 96, 1.05)
        people.limb(pic, 'M104 200C170 260 206 250 212 196', cloth, 50)
        with pic.at(208, 160, 0.95, -42):
            people.fist(pic, people.FAIR)


@picture('Desk/story_tile', 400, 600)
def story_tile(pic):
    """The way to the book, among the machines of the lobby."""
    window = box(20, 20, 360, 560, 36)
    pic.path(window, pic.linear('#12042b 0, #5b21a8 .6, #e9800f 1'))
    with pic.inside(window):
        pic.path(circle(316, 92, 40), '#fff6dc')
        pic.glow(200, 300, 230)
        with pic.at(26, 64, 0.62):
            detective(pic)
        with pic.at(110, 286, 0.21, -6):
            front(pic)
        pic.path(box(20, 430, 360, 150), pic.linear('#1a0433/0 0, #1a0433/.9 .4, #1a0433 1'))
    gold_frame(pic, 20, 20, 360, 560, 36, 14)
    for y, text in ((456, 'DETECTIVE'), (510, 'STORY')):
        lettering(pic, text, 200 - len(text) * 14, y, len(text) * 28, 40, 'gold')
