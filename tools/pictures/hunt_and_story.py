"""The slot hunt with its gifts, and the detective's story book."""
from draw import INK, box, circle, picture, rounded, star
from icons import key
from lobby import gold_frame, lettering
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


def scene(pic, clue, sky, shift):
    window = box(12, 12, 596, 696, 24)
    pic.solid(window, pic.linear(f'#12042b 0, {sky} 1'), 8, 0)
    with pic.inside(window):
        pic.glow(470 - shift * 70, 120, 150)
        pic.path(circle(470 - shift * 70, 120, 56), '#fff6dc')
        for i in range(7):
            top = 430 + (i * 53 + shift * 71) % 140
            pic.path(box(i * 90, top, 84, 300), '#1b0838')
            pic.path(''.join(box(i * 90 + 14 + 34 * (n % 2), top + 26 + 34 * n, 20, 24) for n in range(6)), '#ffd75a')
        pic.glow(310, 330, 260)
        clue(pic, 310, 330, 270)
    pic.line(window, 'gold', 10)


def seal(pic, clue):
    shape(pic, star(130, 130, 122, 106, 16, 6), 'red')
    clue(pic, 130, 130, 150)


for i, sky in enumerate(('#8a3fe0', '#1767dd', '#0f9ea8', '#d81b97', '#e9800f')):
    picture(f'Story/scene_{i + 1}', 620, 720, None, CLUES[i], sky, i)(scene)
    picture(f'Story/seal_{i + 1}', 260, 260, None, CLUES[i])(seal)


@picture('Story/detective', 520, 640)
def detective(pic):
    coat = pic.linear('#e0b060 0, #96601e 1')
    shape(pic, 'M50 626Q50 400 200 380H300Q450 400 450 626Z', coat, 8)
    shape(pic, rounded([(200, 380), (300, 380), (250, 560)], 6), 'pearl')
    shape(pic, rounded([(236, 410), (264, 410), (274, 510), (250, 550), (226, 510)], 5), 'red', 3)
    shape(pic, circle(250, 270, 118, 130), '#ffd2a6', 7)
    pic.path(circle(206, 256, 12, 16) + circle(294, 256, 12, 16), INK)
    shape(pic, 'M250 306Q200 290 166 334Q220 356 250 326Q280 356 334 334Q300 290 250 306Z', '#5e2406', 3, 0)
    shape(pic, 'M140 180Q140 30 210 44Q250 66 290 44Q360 30 360 180Z', coat, 7)
    shape(pic, box(140, 134, 220, 40), 'red', 3)
    shape(pic, circle(250, 186, 190, 30), coat, 7)
    lens(pic, 400, 420, 1.25)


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
