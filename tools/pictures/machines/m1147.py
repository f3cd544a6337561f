"""Star Voyage: a rocket, far worlds, and who lives there."""
from draw import INK, box, circle
from machines.bodies import standing
from machines.brush import ball, both_sides, paint, shine, stroke
from machines.coin_game import CoinMachine
from machines.scenery import hills, scattered, sky, stars
from things import gold_star

machine = CoinMachine(1147, 'Star Voyage', colour='#3a2a9c', glass='#0c0c30', accent='#40f0ff', metal='steel', face='round', studs='bulbs',
    crowned=True,
    tune={
        'band': 'deep', 'scale': 'major', 'key': 67, 'beats': 120, 'leads': 'keys celesta flute',
        'verse': '1:5---8-9 2:8---6-4 6:8---a-9 4:8---6',
        'bridge': '4:6-8-a-8 5:7-9-b-9 3:a---7-5 6:6---8',
        'finale': '1:a-9-8-5 6:6---8 2:9-8-6-4 5:5---7',
    })


@machine.backdrop
def backdrop(pic, free):
    sky(pic, '#03021a', '#0a3848' if free else '#160a48', '#10806a' if free else '#3a1478')
    for x, y, colour in ((260, 380, '#ff40c8'), (1660, 300, '#30c8ff'), (960, 100, '#8a50ff')):
        pic.glow(x, y, 560, colour, 0.6, 340)
    stars(pic, 260, 860)
    with pic.at(320, 290, 1.9):
        planet(pic)
    ball(pic, 1600, 640, 84, '#38b0e8', 0)
    ball(pic, 1700, 200, 34, '#ff7a5a', 0)
    with pic.at(330, 640, 1.1):
        rocket(pic)
    hills(pic, 850, 22, '#8a80b8', 2)
    for x, y, size in scattered(22, 890, 950):
        pic.path(circle(x, y, 20 + 40 * size, 6 + 10 * size), '#4a4078', stroke='#b8b0e0', stroke_width=3)


@machine.beside
def beside(pic, free):
    with pic.at(1580, 330, 0.8, 8):
        pic.path('M-34 30L-90 330H90L34 30Z', pic.linear('#b8ff8a/.6 0, #b8ff8a/0 1'))
        saucer(pic)


@machine.ornament
def fin(pic):
    paint(pic, 'M4 -150L-42 -66V104L4 60Z', '#f0385a')
    for y in (-40, 10, 56):
        ball(pic, -20, y, 10, '#40f0ff', 3)


@machine.picture(6, 'Planet', '#3048c8')
def planet(pic):
    with pic.at(0, 0, 1, -22):
        stroke(pic, 'M-74 0A74 20 0 0 1 74 0', '#ffe08a', 9, 3)
        ball(pic, 0, 0, 50, '#ff8a3a')
        pic.line('M-42 -20Q0 -8 42 -20M-36 32Q0 42 36 32', '#c8481c', 7)
        stroke(pic, 'M-74 0A74 20 0 0 0 74 0', '#ffe08a', 9, 3)


@machine.picture(7, 'Robot', '#e8782a')
def robot(pic):
    stroke(pic, 'M0 -40V-62M-66 6H66', '#9d8cc9', 9, 4)
    ball(pic, 0, -66, 10, '#f0263f')
    paint(pic, box(-56, -42, 112, 108, 24), 'steel')
    paint(pic, box(-44, -26, 88, 44, 18), '#1c2050', 2)
    for x in (-20, 20):
        ball(pic, x, -4, 12, '#40f0ff', 0)
    paint(pic, box(-30, 32, 60, 18, 6), '#ffe95a', 3)
    pic.line('M-15 33v16M0 33v16M15 33v16', INK, 3)


@machine.picture(8, 'Alien', '#b038d8')
def alien(pic):
    for _ in both_sides(pic):
        stroke(pic, 'M-22 -40Q-28 -64 -48 -66', '#6fe03a', 6, 3)
        ball(pic, -50, -66, 9, '#ffe95a')
    paint(pic, 'M0 -54C96 -54 64 40 0 76C-64 40 -96 -54 0 -54Z', '#6fe03a')
    for _ in both_sides(pic):
        pic.path('M-50 -14Q-12 -18 -9 22Q-48 26 -50 -14Z', INK)
        pic.path(circle(-34, -3, 6), '#fff')
    pic.line('M-13 44Q0 54 13 44', INK, 5)


@machine.picture(9, 'Astronaut', '#18b0a0')
def astronaut(pic):
    paint(pic, 'M-62 80Q-60 38 0 38Q60 38 62 80Z', '#ff7a2a')
    paint(pic, box(-72, -28, 144, 42, 12), '#f0385a', 4)
    paint(pic, circle(0, -10, 62), '#f4f0ff')
    paint(pic, box(-46, -42, 92, 68, 32), '#f0a818', 4)
    shine(pic, 'M-32 -12Q-30 -30 -10 -31')
    pic.twinkle(20, 4, 14)


@machine.hero
@machine.wild(10, '#6a30e0')
def rocket(pic):
    with pic.at(0, 0, 1, 32):
        paint(pic, 'M-17 44Q-22 72 0 94Q22 72 17 44Z', '#ffb020', 3)
        for _ in both_sides(pic):
            paint(pic, 'M-26 0Q-58 20 -52 62L-20 40Z', '#f0385a', 4)
        paint(pic, 'M0 -88C42 -50 36 14 22 46H-22C-36 14 -42 -50 0 -88Z', '#f4f0ff')
        paint(pic, 'M0 -88Q20 -70 26 -48H-26Q-20 -70 0 -88Z', '#f0385a', 2)
        ball(pic, 0, -14, 16, '#30c8ff', 5)


@machine.scatter(11, '#e0309a')
def saucer(pic):
    pic.path('M-22 20H22L50 74H-50Z', pic.linear('#f8ffa0 0, #f8ffa0/.1 1'))
    ball(pic, 0, -18, 36, '#70e8ff')
    paint(pic, 'M-78 12Q0 -34 78 12Q0 54 -78 12Z', 'steel')
    for x in (-42, -14, 14, 42):
        ball(pic, x, 14, 6, '#ffe95a', 2)


@machine.coins('#2a78f0')
def lucky_star(pic):
    gold_star(pic, 0, 0, 76)


machine.huge_symbols(saucer, '#e0309a')


@machine.companion
def companion(pic):
    standing(pic, astronaut, '#e8ecf8', '#ff7a2a', lucky_star)
