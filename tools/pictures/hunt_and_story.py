"""The slot hunt with its gifts, and the detective's story book."""
import people
import prizes
import sea_life
from draw import INK, box, circle, picture, rounded, star
from icons import key
from lobby import gold_frame, lettering
from machines.brush import both_sides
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
    title(pic, 'SLOT HUNT', 130, 550, 128, 28)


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
    pic.glow(450, 630, 300)
    crown(pic, 450, 630, 380)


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
    pic.path(box(0, 0, 620, 720), pic.linear(f'#12042b 0, {colour} 1'))
    for i in range(26):
        pic.path(circle(i * 83 % 600 + 10, i * 137 % 330 + 20, 2 + i % 3), '#fff', opacity=0.7)
    pic.glow(*moon, 160)
    pic.path(circle(*moon, 58), pic.linear('#fffbe8 0, #ffe6a8 1'))


def casino(pic):
    """Where the crown was: its case stands open in front of the house."""
    night_sky(pic, '#8a3fe0', (490, 110))
    for i in range(7):
        top = 300 + i * 53 % 120
        pic.path(box(i * 90, top, 84, 420), '#2a0f52')
        pic.path(''.join(box(i * 90 + 14 + 34 * (n % 2), top + 26 + 34 * n, 20, 24) for n in range(8)), '#ffd75a', opacity=0.8)
    shape(pic, box(120, 260, 380, 330, 14), 'red_deep', 6)
    for x in (150, 236, 344, 430):
        shape(pic, box(x, 330, 40, 250, 8), 'gold', 4)
    shape(pic, rounded([(90, 268), (310, 160), (530, 268)], 16), 'gold', 6)
    prizes.letters(pic, 'CASINO', 214, 208, 192, 42)
    pic.path(box(0, 580, 620, 140), '#1b0838')
    shape(pic, rounded([(190, 700), (210, 560), (410, 560), (430, 700)], 8), 'purple', 6)
    pic.path(box(222, 408, 176, 152, 20), '#bff4ff', fill_opacity=0.35, stroke='#fff', stroke_width=5)
    pic.line('M286 430L322 470L300 500L336 546', '#fff', 5)


def harbour(pic):
    night_sky(pic, '#1767dd', (130, 120))
    sea_life.galleon(pic, 400, 330, 300)
    for i, (top, colour) in enumerate(((370, '#2a7ad0'), (440, '#1c5cb0'), (520, '#123f8a'))):
        sea_life.wave_crests(pic, top, 700, 120 + 30 * i, 16, colour, -40 * i)
    shape(pic, box(-20, 590, 680, 160), 'wood', 6)
    for x in (70, 540):
        shape(pic, box(x - 22, 520, 44, 120, 12), 'wood', 6)


def museum(pic):
    pic.path(box(0, 0, 620, 720), pic.linear('#0b4a52 0, #14868a .7, #0a3a44 1'))
    for x in (40, 500):
        shape(pic, box(x, 90, 80, 510, 10), 'pearl', 6)
        for part in (box(x - 16, 60, 112, 44, 10), box(x - 16, 580, 112, 44, 10)):
            shape(pic, part, 'gold', 5)
    shape(pic, box(170, 120, 280, 230, 10), 'gold', 6)
    pic.path(box(190, 140, 240, 190, 4), pic.linear('#3a8ae0 0, #bfe8ff 1'))
    sea_life.volcano(pic, 310, 330, 200)
    pic.path(box(0, 620, 620, 100), '#062a34')
    shape(pic, rounded([(200, 690), (222, 540), (398, 540), (420, 690)], 8), 'pearl', 6)


def theatre(pic):
    pic.path(box(0, 0, 620, 720), pic.radial('#ff9ad0 0, #a3186a .6, #3a0630 1', 0.5, 0.45, 0.8))
    pic.path('M310 0L90 640H530Z', '#fff6c8', opacity=0.25)
    pic.path(box(0, 600, 620, 120), pic.linear('#c4783a 0, #6a3012 1'), stroke=INK, stroke_width=6)
    for _ in both_sides(pic, 310):
        for i in range(4):
            shape(pic, f'M{-20 + i * 44} -10H{40 + i * 44}Q{30 + i * 34} 330 {26 + i * 12} 650H{-30 + i * 12}Q{-10 + i * 34} 330 {-20 + i * 44} -10Z', 'red', 5, 2)
        shape(pic, box(-10, 410, 120, 26, 12), 'gold', 5)
    shape(pic, circle(310, 610, 150, 30), 'gold', 6)


def castle(pic):
    night_sky(pic, '#e9800f', (310, 130))
    for x, top, wide in ((60, 300, 96), (464, 300, 96), (180, 200, 90), (350, 200, 90)):
        shape(pic, box(x, top, wide, 400, 4), 'purple', 6)
        shape(pic, rounded([(x - 14, top + 6), (x + wide / 2, top - 130), (x + wide + 14, top + 6)], 6), 'red', 6)
        pic.path(box(x + wide / 2 - 12, top + 40, 24, 44, 12), '#ffd75a')
    shape(pic, box(130, 380, 360, 300, 8), 'purple', 6)
    pic.path('M0 620Q310 560 620 620V720H0Z', '#2a0f3a', stroke=INK, stroke_width=6)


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
