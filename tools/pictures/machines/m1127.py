"""Big Top Lion: an evening at the circus."""
from draw import INK, box, circle, star
from machines.bodies import seated
from machines.brush import around, ball, both_sides, paint, stroke, words
from machines.cabinet import Machine
from machines.props import face, slab
from machines.scenery import lights, sky

machine = Machine(
    1127,
    'Big Top Lion',
    colour='#1f6fe8',
    glass='#3a0c3a',
    accent='#ffd02b',
    studs='bulbs',
    face='round',
    tune={
        'band': 'fair', 'scale': 'major', 'key': 60, 'beats': 168, 'leads': 'brass accordion bells',
        'verse': '1:5-3-5 1:8---5 4:6-8-6 5:5---7',
        'bridge': '4:8-8-a 1:8-5 2:6-6-9 5:7',
        'finale': '1:8-5-3 6:6---8 2:9-8-6 5:7-5',
    },
)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, '#2a0a48', '#12062a')
    for i in range(-12, 12):
        colour = (('#7a2ad8', '#ffc22b') if free else ('#1f4ac8', '#e8dcf0'))[i % 2]
        pic.path(f'M960 -260L{960 + i * 150} 420q75 70 150 0Z', pic.linear(f'#1c0838 0.2, {colour} 1'))
    pic.path(circle(960, 900, 1100, 190), '#d3122f', stroke='#ffd34a', stroke_width=12)
    pic.path(circle(960, 930, 1020, 170), pic.linear('#ffd98a 0, #b8682a 1'))
    lights(pic, '#ffd98a')


@machine.beside
def beside(pic, free):
    for x in (404, 1540):
        pic.path(f'M{x} 300L{x - 170} 800H{x + 170}Z', pic.linear('#fff3b5/.6 0, #fff3b5/.05 1'))
    with pic.at(404, 680, 1.3):
        seal(pic)


@machine.picture(6, 'Balloons', '#35b8ff')
def balloons(pic):
    pic.line('M-36 0L0 76L36 4M0 -10V76', INK, 3)
    for x, y, colour in ((-38, -14, '#f0263f'), (38, -10, '#6fe03a'), (0, -38, '#ffd02b')):
        ball(pic, x, y, 33, colour)


@machine.picture(7, 'Seal', '#f03bb4')
def seal(pic):
    for _ in both_sides(pic):
        paint(pic, 'M-30 34Q-78 40 -80 70Q-48 76 -22 56Z', '#4a64a8', 4)
    paint(pic, 'M0 -34C-34 -34 -38 -4 -40 26C-42 58 -30 74 0 74S42 58 40 26C38 -4 34 -34 0 -34Z', '#6a86c8')
    pic.path(circle(0, 48, 24, 22), '#b8c8f0')
    face(pic, -8, 16, 6, 0)
    for _ in both_sides(pic):
        pic.line('M-18 12L-50 4M-18 18L-52 20', INK, 3)
        paint(pic, circle(-9, 14, 13, 11), '#dce6ff', 3)
    paint(pic, circle(0, 5, 9, 6), INK, 0)
    ball(pic, -4, -56, 24, '#ffd02b')
    pic.path(star(-4, -56, 16, 7), '#f0263f')


@machine.picture(8, 'Elephant', '#3fc43a')
def elephant(pic):
    for _ in both_sides(pic):
        paint(pic, circle(-48, -4, 32, 44), '#a8a0d8')
        pic.path(circle(-52, -2, 18, 28), '#ffb0d0')
    paint(pic, circle(0, -4, 42, 46), '#b8b0e8')
    face(pic, -12, 19, 6)
    stroke(pic, 'M0 12V48Q4 72 30 60', '#b8b0e8', 22, 4)
    paint(pic, 'M-24 -44L0 -78L24 -44Z', '#f0263f', 4)


@machine.picture(9, 'Clown', '#9440f2')
def clown(pic):
    for _ in both_sides(pic):
        paint(pic, star(-46, -10, 32, 24, 7, 12), '#ff7a1f', 4)
        paint(pic, 'M0 62L-40 46V78Z', '#35c8ff', 4)
    paint(pic, circle(0, 6, 44, 48), '#fff4ec')
    pic.line('M-22 26q22 24 44 0', '#f0263f', 12)
    face(pic, -8, 17, 7, 0.1)
    ball(pic, 0, 10, 13, '#f0263f', 3)
    paint(pic, 'M-28 -36L0 -84L28 -36Z', '#3fc43a', 4)


@machine.hero
@machine.wild(10, '#d3122f')
def lion(pic):
    paint(pic, star(0, 0, 82, 64, 13, 22), '#c8540f')
    for _ in both_sides(pic):
        paint(pic, circle(-36, -38, 14), '#ffc24a', 3)
    paint(pic, circle(0, 2, 48), '#ffc24a', 4)
    paint(pic, circle(0, 24, 26, 20), 'pearl', 2)
    face(pic, -6, 20, 7, 0.1)
    pic.path('M-13 8H13L0 22Z', INK)
    pic.line('M-14 30q7 8 14 -4q7 12 14 4', INK, 4)


@machine.scatter(11, '#1767dd')
def tent(pic):
    pic.line('M0 -50V-82l24 8l-24 8', '#ffd02b', 6)
    paint(pic, box(-56, 0, 112, 62), 'pearl')
    pic.path('M0 6L22 62H-22Z', INK)
    paint(pic, 'M0 -58Q30 -14 70 4H-70Q-30 -14 0 -58Z', '#f0263f')
    pic.path('M0 -54L-36 3H-14ZM0 -54L36 3H14Z', '#fff')


def toy_box(pic, is_open):
    """A box of the circus, whose lid flies up when its jack springs out."""
    if is_open:
        paint(pic, 'M-84 -10L-104 -62L-64 -84L-44 -20Z', '#1f6fe8')
        pic.solid(box(-84, -24, 168, 44, 8), '#1c0838', 5, 0)
    paint(pic, box(-88, -6, 176, 108, 12), '#f0263f')
    with pic.inside(box(-88, -6, 176, 108, 12)):
        for x in (-62, -14, 34, 82):
            pic.path(f'M{x} -10h-24l-16 120h24Z', '#ffd02b')
    pic.path(star(0, 50, 38, 17), '#fff', stroke=INK, stroke_width=4)
    if is_open:
        return
    paint(pic, box(-98, -42, 196, 42, 12), '#1f6fe8')
    ball(pic, 0, -46, 13, '#ffd02b')


@machine.extra('box', 240, 240)
def closed_box(pic):
    toy_box(pic, False)


@machine.extra('box_open', 240, 240)
def open_box(pic):
    toy_box(pic, True)


def jack(name, draw):
    """The figure that springs out of a box, on its spring."""

    @machine.extra(name, 220, 260)
    def on_spring(pic):
        if draw:
            with pic.at(0, -38, 1.02):
                draw(pic)
        for y in (52, 72, 92, 112):
            pic.line(f'M-26 {y + 8}Q0 {y + 22} 26 {y - 6}', INK, 15)
            pic.line(f'M-26 {y + 8}Q0 {y + 22} 26 {y - 6}', '#c8d4ec', 7)


for name, figure in (('jack_1', clown), ('jack_2', lion), ('jack_3', elephant), ('jack_4', seal), ('jack_none', None)):
    jack(name, figure)


@machine.bonus(12, '#3fc43a')
def jack_in_the_box(pic):
    with pic.at(0, -26, 0.62):
        clown(pic)
    with pic.at(0, 28, 0.62):
        paint(pic, box(-88, -6, 176, 84, 12), '#f0263f')
        for x in (-44, 0, 44):
            pic.path(star(x, 36, 18, 8), '#ffd02b')


@machine.extra('big_wild', 472, 624)
def big_wild(pic):
    slab(pic, 452, 604, '#c8142f')
    for _ in around(pic, 14, 0, -70):
        paint(pic, 'M-26 -176Q-14 -206 4 -216Q6 -196 26 -176Z', '#ff9a1f', 3)
    pic.line(circle(0, -70, 176), 'gold', 16)
    with pic.at(0, -70, 1.9):
        lion(pic)
    words(pic, 'WILD', 0, 206, 370, 116, '#ffd02b')


@machine.companion
def companion(pic):
    seated(pic, lion, '#f0a83a', '#ffe0a0', balloons)
