"""Diamond Dig: a mole and his mine."""
from draw import INK, box, circle, polygon
from machines.bodies import seated
from machines.brush import ball, both_sides, eye, paint, shine, stroke
from machines.coin_game import CoinMachine
from machines.scenery import hills, lights, scattered, sky
from things import gem

machine = CoinMachine(1136, 'Diamond Dig', colour='#a8602c', glass='#33202a', accent='#4af0d8', metal='steel', face='round',
    crowned=True,
    tune={
        'band': 'meadow', 'scale': 'major', 'key': 60, 'beats': 116, 'leads': 'banjo clarinet accordion',
        'verse': '1:1.3.5-3 1:5.6.8-6 4:6.4.8-6 5:5.4.2',
        'bridge': '4:8.8.6-4 1:5.5.3-1 4:6.6.8-6 5:9.8.7-5',
        'finale': '1:8-8.5.3. 6:6-6.8.a. 4:8-6.4.6. 5:7-5-2',
    })
WOOD = '#b87434'


@machine.backdrop
def backdrop(pic, free):
    sky(pic, '#1a0e1c', '#1c4a6a' if free else '#4a2a2c', '#28a0a8' if free else '#8a5030', '#2a1820')
    pic.path(''.join(polygon([(x - 60, 0), (x + 60, 0), (x, 90 + 240 * size)]) for x, _, size in scattered(36)), pic.linear('#1a0e1c 0, #6a4038 1'))
    hills(pic, 780, 40, '#5a3430', 4)
    for x, y, size in scattered(34, 330, 930, 7):
        hue = ('blue', 'pink', 'green')[x % 3]
        pic.glow(x, y, 90, '#8fe6ff', 0.5)
        gem(pic, x, y, 26 + 44 * size, hue)
    for _ in both_sides(pic, 960):
        stroke(pic, 'M215 960V150M100 160H520M215 330L390 166', WOOD, 44)
    pic.line('M1526 180V286', INK, 5)
    pic.glow(1526, 330, 240, '#ffc860')
    with pic.at(1526, 330, 0.75):
        lantern(pic)
    pic.line(''.join(f'M{x} 880l-20 60' for x in range(0, 1960, 80)), '#6a3c1c', 20)
    pic.line('M0 890H1920M0 930H1920', '#b8b0d0', 9)
    lights(pic, '#ffd890', 30, 12)


@machine.beside
def beside(pic, free):
    stroke(pic, 'M342 752H562', WOOD, 16)
    with pic.at(452, 676):
        cart(pic)


@machine.ornament
def prop(pic):
    for y, hue in ((-212, 'green'), (16, 'pink'), (214, 'blue')):
        gem(pic, -8, y, 84, hue)


@machine.picture(6, 'Lantern', '#2a80d8')
def lantern(pic):
    stroke(pic, 'M-26 -42C-34 -86 34 -86 26 -42', '#9d8cc9', 6, 3)
    paint(pic, 'M-28 -34H28Q54 10 28 50H-28Q-54 10 -28 -34Z', '#ffe070')
    paint(pic, 'M0 -16Q26 22 0 36Q-26 22 0 -16Z', '#ff7a1a', 2)
    paint(pic, 'M-38 -30L-18 -56H18L38 -30Z', '#e8283f')
    paint(pic, box(-42, 48, 84, 24, 8), '#e8283f')


@machine.picture(7, 'Pick', '#38b048')
def pick(pic):
    with pic.at(0, 4, 1, 35):
        stroke(pic, 'M0 -62V74', WOOD, 16)
        paint(pic, 'M-76 -22Q0 -112 76 -22Q0 -62 -76 -22Z', 'steel')
        paint(pic, box(-14, -74, 28, 40, 6), 'gold', 4)


@machine.picture(8, 'Cart', '#9040e0')
def cart(pic):
    for x, y, hue in ((-36, -32, 'pink'), (36, -32, 'green'), (0, -44, 'blue')):
        gem(pic, x, y, 58, hue)
    paint(pic, 'M-66 -12H66L52 50H-52Z', '#c86a30')
    paint(pic, box(-74, -22, 148, 20, 8), 'steel', 4)
    for x in (-32, 32):
        ball(pic, x, 54, 20, '#6a6090')
        ball(pic, x, 54, 6, '#ffc22b', 2)


@machine.hero
@machine.picture(9, 'Mole', '#f0a020')
def mole(pic):
    paint(pic, 'M-66 78C-84 -92 84 -92 66 78Z', '#7a6288')
    for _ in both_sides(pic):
        pic.glow(-48, 34, 24, '#ff6f9a', 0.7)
    pic.path(circle(0, 40, 36, 27), '#ecd0c8')
    paint(pic, 'M-58 -26C-58 -92 58 -92 58 -26Q76 -22 70 -14Q0 -26 -70 -14Q-76 -22 -58 -26Z', '#ffc22b')
    pic.path('M-64 -11Q0 -22 64 -11Q0 -8 -64 -11Z', INK, opacity=0.4)
    pic.glow(0, -48, 42, '#fff6c0', 0.9)
    ball(pic, 0, -48, 19, '#e8fcff')
    paint(pic, 'M-20 42Q0 50 20 42Q16 66 0 66Q-16 66 -20 42Z', '#8a1238', 4)
    paint(pic, box(-9, 45, 18, 13, 3), '#ffffff', 2)
    for _ in both_sides(pic):
        eye(pic, -25, 6, 14, '#4aa8f0')
        pic.line('M-30 32L-62 24M-30 40L-62 44', INK, 3)
        paint(pic, 'M-76 82Q-80 58 -58 56Q-32 54 -30 82Z', '#ff9ab0', 4)
        pic.line('M-62 68V82M-46 68V82', INK, 3)
    ball(pic, 0, 28, 14, '#ff6f9a', 3)


@machine.wild(10, '#e8502a')
def plunger(pic):
    stroke(pic, 'M0 10V-52', '#c8cce0', 11)
    stroke(pic, 'M-42 -56H42', WOOD, 17)
    paint(pic, box(-46, -6, 92, 70, 10), '#e8283f')
    paint(pic, box(-52, -16, 104, 18, 8), 'gold', 4)
    pic.path('M6 8L-18 38H-2L-8 58L20 28H4Z', '#ffe95a', stroke=INK, stroke_width=4)
    stroke(pic, 'M46 40Q72 36 66 8', '#4a3860', 5, 2)


@machine.scatter(11, '#18a090')
def shaft(pic):
    pic.path(box(-44, -46, 88, 110), pic.radial('#8ff0ff 0, #14002b 1', 0.5, 0.8, 0.7))
    stroke(pic, 'M-46 62V-52M46 62V-52M-64 -48H64', WOOD, 18, 4)
    shine(pic, 'M-26 62L-8 16M26 62L8 16M-20 48H20M-13 30H13', 4)


@machine.coins('#18b8c8')
def diamond(pic):
    gem(pic, 0, 0, 150)


@machine.companion
def companion(pic):
    seated(pic, mole, '#6a5a7a', '#c8b8d0', diamond)
