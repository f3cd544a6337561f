"""Potion Cellar: a wizard's shelves."""
from draw import box, circle
from machines.bodies import standing
from machines.brush import ball, both_sides, eye, paint, shine, stroke, words
from machines.cabinet import Machine
from machines.props import SKIN, face
from machines.scenery import lights, sky
from things import gold_star

machine = Machine(
    1135,
    'Potion Cellar',
    colour='#6a3a1c',
    board='#1e8a5a',
    glass='#10302c',
    accent='#9af03a',
    tune={
        'band': 'night', 'scale': 'minor', 'key': 62, 'beats': 112, 'leads': 'celesta clarinet vibes',
        'verse': '1:5-4-3-1 6:6-5-3-1 4:8-6-4-6 V:5-..7-..',
        'bridge': '3:5-7-a-7 4:8---6 6:6-8-a-8 V:9---7',
        'finale': '1:1-3-5-8 6:a---8-6 4:6-4-1-4 V:2---5',
    },
)
FLASKS = (
    'M-13 -62H13V-26C74 -6 64 72 0 72S-74 -6 -13 -26Z',
    'M-13 -62H13V-22L56 54Q62 72 42 72H-42Q-62 72 -56 54L-13 -22Z',
    'M-12 -62H12V-36Q38 -30 38 -6V58Q38 72 24 72H-24Q-38 72 -38 58V-6Q-38 -30 -12 -36Z',
)
BREWS = ('#ff4ab0', '#7ae82a', '#2ab8ff')


def flask(pic, kind):
    paint(pic, box(-11, -82, 22, 24, 5), '#c88a4a', 4)
    paint(pic, FLASKS[kind], '#cfeeff')
    with pic.inside(FLASKS[kind]):
        paint(pic, 'M-70 4q35 -14 70 0t70 0V80H-70Z', BREWS[kind], 0)
        pic.path(circle(12, 30, 7) + circle(-8, 50, 5) + circle(20, 54, 4), '#fff', opacity=0.7)
    paint(pic, box(-19, -66, 38, 11, 5), 'gold', 3)
    shine(pic, 'M-22 18Q-30 36 -24 54', 5)


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#2a0838', '#8a2a8a', '#1c0628') if free else ('#08201c', '#24584a', '#081410')))
    bricks = ''.join(
        box(x + y // 80 % 2 * 80 - 80, y, 152, 72, 12) for x in range(0, 2000, 160) for y in range(0, 960, 80)
    )
    pic.path(bricks, '#ffffff', opacity=0.07)
    for row, y in enumerate((300, 520, 740)):
        for left in (130, 1450):
            for place in range(3):
                pic.glow(left + 70 + 104 * place, y - 36, 80, BREWS[(row + place) % 3], 0.6)
                with pic.at(left + 70 + 104 * place, y - 50, 0.68):
                    flask(pic, (row + place) % 3)
            pic.path(box(left, y, 350, 24, 6), pic.linear('#b87a3a 0, #4a2408 1'))
    lights(pic, '#b8ff6a')


@machine.beside
def beside(pic, free):
    pic.glow(452, 640, 190, '#9af03a', 0.9)
    with pic.at(452, 690, 1.15):
        cauldron(pic)


@machine.picture(6, 'Toadstool', '#2a93f5')
def toadstool(pic):
    paint(pic, 'M-16 0H16L26 68H-26Z', 'pearl')
    paint(pic, 'M-72 10C-66 -88 66 -88 72 10Q0 28 -72 10Z', '#f0263f')
    pic.path(circle(-34, -14, 11) + circle(4, -38, 12) + circle(38, -8, 10) + circle(0, 0, 7), '#fff')


@machine.picture(7, 'Spell Book', '#f09a28')
def book(pic):
    with pic.at(0, 0, 1, -10):
        paint(pic, box(-46, -56, 100, 124, 8), 'pearl')
        paint(pic, box(-54, -66, 100, 122, 8), '#7a2ad8')
        pic.line('M-38 -64V54', '#ffc22b', 5)
        gold_star(pic, 4, -6, 58)


@machine.picture(8, 'Cauldron', '#c03ad8')
def cauldron(pic):
    for x, y, r in ((-24, -36, 20), (14, -42, 24), (36, -68, 9)):
        ball(pic, x, y, r, '#7ae82a', 3)
    stroke(pic, 'M-34 50l-10 20M34 50l10 20', '#342858', 10)
    paint(pic, 'M-50 -20C-90 80 90 80 50 -20Z', '#443a70')
    paint(pic, box(-62, -32, 124, 20, 10), '#5a5088')


@machine.picture(9, 'Owl', '#18a878')
def owl(pic):
    paint(pic, 'M-52 -68L-22 -52H22L52 -68C78 20 50 72 0 72S-78 20 -52 -68Z', '#a8682a')
    paint(pic, circle(0, 38, 32, 30), '#ffe0b0', 0)
    for _ in both_sides(pic):
        paint(pic, circle(-25, -18, 25), 'pearl', 3)
        eye(pic, -25, -18, 15, '#ffb020')
    paint(pic, 'M-9 -4H9L0 18Z', 'gold', 3)


@machine.wild(10, '#1767dd')
def wizard(pic):
    paint(pic, 'M-42 0Q-52 60 0 88Q52 60 42 0Z', '#f0f0ff')
    paint(pic, circle(0, 4, 32, 26), SKIN, 3)
    face(pic, 2, 13, 5)
    paint(pic, 'M-68 -10L-34 -24L6 -90L36 -24L68 -10Q0 -2 -68 -10Z', '#7a2ad8')
    gold_star(pic, 2, -40, 28, ink=2)


@machine.hero
@machine.bonus(11, '#7a2ad8')
def potion(pic):
    flask(pic, 0)


def bottle(kind):
    @machine.extra(f'bottle_{kind}', 380, 480)
    def large(pic):
        pic.glow(0, 40, 190, BREWS[kind])
        with pic.at(0, 10, 2.6):
            flask(pic, kind)

    @machine.extra(f'times_{2 * kind + 2}', 280, 200)
    def times(pic):
        words(pic, f'x{2 * kind + 2}', 0, -4, 210, 136, '#ffc22b')


for each in range(3):
    bottle(each)


@machine.extra('table', 1180, 624)
def table(pic):
    pic.path(box(-590, -312, 1180, 624), pic.radial('#2a6a58 0, #081814 1', r=0.7))
    paint(pic, box(-570, 236, 1140, 50, 14), '#a8682a')
    words(pic, 'PICK A POTION', 0, -240, 720, 70, '#9af03a')


@machine.companion
def companion(pic):
    standing(pic, wizard, '#5a30b8', 'gold', potion)
