"""Sugar Peaks: mountains of ice cream, and all that is sweet."""
from draw import box, circle
from machines.brush import around, ball, both_sides, darker, eye, lighter, paint, shine, stroke
from machines.coin_game import CoinMachine
from machines.scenery import cloud, hills, lights, sky

machine = CoinMachine(1138, 'Sugar Peaks', colour='#ff6fb8', glass='#6a1c5a', accent='#7af0e0', metal='pearl', studs='bulbs',
    crowned=1.2,
    tune={
        'band': 'fiesta', 'scale': 'major', 'key': 72, 'beats': 128, 'leads': 'bells flute celesta',
        'verse': '1:5-8-7-5 6:6-8-5 4:4-6-8-6 5:5-9-7',
        'bridge': '2:6-9-8-6 5:7-9-5 3:7-5-a-7 6:8---6',
        'finale': '1:3--5--8- 4:6--8--a- 2:9--6--4- 5:7--5--2-',
    })
DOUGH, SPRINKLES = '#e0a050', ('#ffffff', '#45bdff', '#ffe95a', '#6fe03a')


def swirl(pic, colour='#ff3a7a'):
    paint(pic, circle(0, 0, 60), '#fff4f8')
    for _ in around(pic, 6):
        pic.path('M0 0Q30 -22 0 -59A59 59 0 0 1 30 -51Q42 -12 0 0Z', colour)
    shine(pic, 'M-44 -22A50 50 0 0 1 -18 -46')


def lolly(pic, x, y, size, colour, length):
    stroke(pic, f'M{x} {y}v{length}', '#fff4f8', 14 * size, 4)
    with pic.at(x, y, size):
        swirl(pic, colour)


def peak(pic, x, foot, size, colour):
    """A mountain of soft ice with a cherry."""
    with pic.at(x, foot, size):
        for step, half in enumerate((190, 165, 136, 104, 70, 34)):
            top = -62 * (step + 1)
            layer = f'M{-half} {top + 66}C{-half - 44} {top + 10} {-half + 20} {top} 0 {top + 14}C{half - 20} {top - 14} {half + 44} {top + 6} {half} {top + 60}Q0 {top + 96} {-half} {top + 66}Z'
            pic.path(layer, pic.linear(f'#ffffff 0, {lighter(colour, .3)} .35, {colour} .7, {darker(colour, .25)} 1'))
        ball(pic, 0, -386, 26, '#f0263f', 3)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, '#6a2ab8' if free else '#58c8f0', '#e060c8' if free else '#b8ecff', '#ffd0e8', '#fff0d8')
    for step, colour in enumerate(('#ff7a9a', '#ffc860', '#a0f090', '#90b8ff')):
        pic.line(f'M{40 + 34 * step} 900A{920 - 34 * step} {820 - 34 * step} 0 0 1 {1880 - 34 * step} 900', colour, 35, opacity=0.6)
    for x, y in ((260, 170), (1660, 200), (900, 70)):
        cloud(pic, x, y, 260, '#ffffff')
    for x, foot, size, colour in ((560, 800, 1.1, '#a0e8d0'), (1360, 800, 1.1, '#ffb0d8'), (330, 820, 1.3, '#ffb0d8'), (1610, 820, 1.3, '#a0e8d0'), (90, 830, 1.1, '#e8c8ff'), (1850, 830, 1.1, '#ffe0a0')):
        peak(pic, x, foot, size, colour)
    hills(pic, 780, 46, '#ff9ad0', 3)
    hills(pic, 880, 30, '#80e8c8', 2, 2)
    for _ in both_sides(pic, 960):
        lolly(pic, 250, 560, 1.4, '#ff3a7a', 330)
        lolly(pic, 390, 700, 0.9, '#30b8f0', 220)
    lights(pic, '#ffffff', 40, 16)


@machine.ornament
def cane(pic):
    path = 'M-4 230V-170C-4 -240 -76 -240 -76 -176'
    stroke(pic, path, '#fff4f8', 28)
    pic.path(path, 'none', stroke='#f0263f', stroke_width=28, stroke_dasharray='22 22')


@machine.picture(6, 'Bonbon', '#38b8f0')
def bonbon(pic):
    with pic.at(0, 0, 1, -28):
        for _ in both_sides(pic):
            paint(pic, 'M-34 0L-76 -32Q-66 0 -76 32Z', '#ffd23a')
        paint(pic, circle(0, 0, 46, 38), '#ff8a1f')
        shine(pic, 'M-20 -30Q-32 0 -20 30M2 -34Q-8 0 2 34M24 -28Q16 0 24 28', 7)


@machine.picture(7, 'Chocolate', '#60d060')
def chocolate(pic):
    with pic.at(0, 0, 0.86, 14):
        paint(pic, box(-48, -78, 96, 130, 8), '#8a4a20')
        for x in (-42, 2):
            for y in (-72, -36, 0):
                paint(pic, box(x, y, 40, 32, 6), '#a85c2a', 3)
        paint(pic, 'M-54 0l12 -12l12 12l12 -12l12 12l12 -12l12 12l12 -12l12 12l12 -12V80H-54Z', 'steel', 4)
        paint(pic, box(-56, 14, 112, 68, 6), '#ff4a9a')
        pic.line('M-56 28H56M-56 68H56', '#ffe95a', 6)


@machine.picture(8, 'Ice cream', '#9a58e8')
def ice_cream(pic):
    paint(pic, 'M-38 0H38L0 82Z', DOUGH)
    pic.line('M-26 16L12 50M-4 12L22 34M26 16L-12 50M4 12L-22 34', '#9a5a20', 3)
    for x, y, colour in ((0, -48, '#fff0c0'), (-24, -14, '#80e8c8'), (24, -14, '#ff8ac0')):
        ball(pic, x, y, 29, colour)


@machine.picture(9, 'Cupcake', '#ffb830')
def cupcake(pic):
    paint(pic, 'M-54 10H54L40 76H-40Z', '#38b8f0')
    pic.line('M-28 22L-22 70M0 22V70M28 22L22 70', '#1767dd', 5)
    for y, width, colour in ((6, 66, '#ff6fb8'), (-18, 50, '#ffa8d8'), (-38, 32, '#fff0f8')):
        paint(pic, box(-width, y - 17, 2 * width, 34, 17), colour, 4)
    ball(pic, 0, -62, 15, '#e8183f')


@machine.hero
@machine.wild(10, '#20b8b0')
def gingerbread(pic):
    stroke(pic, 'M-56 4L0 16L56 4M0 10V40L-28 68M0 40L28 68', '#c87a34', 32)
    paint(pic, circle(0, -36, 44, 40), '#c87a34')
    for _ in both_sides(pic):
        eye(pic, -16, -44, 8)
        pic.path(circle(-28, -28, 7), '#ff7a9a')
        pic.line('M-52 -6l-4 8l3 7l-4 6M-34 54l5 8l9 2', '#fff', 4)
        paint(pic, 'M0 6L-20 -4V16Z', '#e8183f', 3)
    pic.line('M-17 -24Q0 -6 17 -24', '#fff', 6)
    for y, colour in ((26, '#6fe03a'), (44, '#45bdff')):
        ball(pic, 0, y, 6, colour, 2)


@machine.scatter(11, '#7a38e0')
def lollipop(pic):
    lolly(pic, 0, -10, 0.95, '#30b8f0', 80)


machine.coins('#ff4a9a')(swirl)


@machine.companion
def companion(pic):
    with pic.at(0, 40, 2.3):
        gingerbread(pic)
