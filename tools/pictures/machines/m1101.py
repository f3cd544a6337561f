"""Sapphire Lamp: a palace in the dunes at night."""
from draw import INK, box, circle, star
from machines.bodies import standing
from machines.brush import ball, both_sides, paint, rays, shine, stroke, words
from machines.cabinet import Machine
from machines.props import person
from machines.scenery import hills, lights, orb, sky, stars
from things import coin, gem, gold_star

machine = Machine(
    1101,
    'Sapphire Lamp',
    colour='#1f5fe0',
    glass='#241a78',
    accent='#35c8ff',
    tune={
        'band': 'desert', 'scale': 'desert', 'key': 62, 'beats': 104,
        'verse': '1:5--65 2:6--54 7:4--32-x 1:1---3-5',
        'bridge': '4:8--7-6 1:5---3-5 4:6-8-9-8 2:6---4',
        'finale': '1:1-3-5-8 7:9---7-4 2:6--5-4-2 1:3---5',
    },
)
DOME = 'M0 -78C8 -52 52 -44 52 -8C52 8 44 16 38 20H-38C-44 16 -52 8 -52 -8C-52 -44 -8 -52 0 -78Z'


@machine.backdrop
def backdrop(pic, free):
    sky(pic, *(('#3a0a5e', '#c02a8a', '#ff9a4a', '#ffd98a') if free else ('#0a0a48', '#2a2aa0', '#a04ac8', '#ff9a8a')))
    stars(pic)
    orb(pic, 1600, 250, 78, '#ffe9b0')
    hills(pic, 640, 36, '#7a3aa8', 3, 1)
    for _ in both_sides(pic, 960):
        for x, top, size in ((90, 470, 0.9), (420, 400, 0.7), (190, 330, 0.6), (300, 500, 1.5)):
            with pic.at(x, top, size):
                pic.path(box(-38, 18, 76, 700), pic.linear('#6a48c8 0, #2a1670 1', 0, 0, 1, 0))
                pic.path(DOME, 'gold')
                pic.path(box(-46, 16, 92, 10, 5), '#ffd34a')
                for y in (60, 150):
                    pic.path(f'M-12 {y + 40}v-28q0 -14 12 -22q12 8 12 22v28Z', '#ffd98a')
    hills(pic, 760, 40, '#c8682e' if free else '#8a3f8e', 2, 4)
    hills(pic, 860, 30, '#e08a3a' if free else '#5a2478', 1.5, 2)
    lights(pic, '#ffd98a')


@machine.ornament
def pillar(pic):
    paint(pic, box(-26, -210, 44, 470, 10), 'gold')
    for y in range(-190, 240, 44):
        pic.line(f'M-24 {y + 22}L16 {y}', '#1f5fe0', 12, stroke_linecap='butt')
    with pic.at(-4, -226, 0.85):
        paint(pic, DOME, '#35c8ff')
    paint(pic, box(-40, 240, 72, 30, 12), 'gold')


@machine.picture(6, 'Sabre', '#18a878')
def sabre(pic):
    with pic.at(0, 0, 1, 38):
        paint(pic, 'M-10 38C-8 0 -14 -40 -36 -62L-22 -66L-30 -96C20 -72 28 -10 12 38Z', 'steel')
        shine(pic, 'M-8 -66C8 -44 10 -10 4 24', 4)
        paint(pic, box(-8, 42, 18, 36, 6), '#d3122f')
        stroke(pic, 'M-28 34Q-20 46 0 42T30 50', '#ffc22b', 10)
        ball(pic, 1, 82, 11, '#ffc22b')


@machine.picture(7, 'Carpet', '#f09a28')
def carpet(pic):
    for x, y in ((-72, 26), (22, 62), (76, -14), (-14, -52)):
        paint(pic, f'M{x} {y - 4}l9 24h-18Z', 'gold', 4)
    rug = 'M-74 22C-40 20 -50 -44 -14 -58C20 -34 44 -56 78 -20C40 -10 56 46 22 58C-10 30 -40 56 -74 22Z'
    paint(pic, rug, '#d81b60')
    with pic.at(2, 0, 0.74):
        pic.line(rug, '#ffd34a', 7)
    pic.path(star(2, 0, 24, 12, 8), '#35c8ff', stroke='#ffd34a', stroke_width=4)


@machine.picture(8, 'Turban', '#b03ae0')
def turban(pic):
    paint(pic, 'M0 -10C-24 -40 -14 -76 22 -88C14 -70 30 -50 0 -10Z', '#35c8ff')
    paint(pic, 'M-56 56C-92 20 -70 -42 0 -44C70 -42 92 20 56 56Q0 30 -56 56Z', 'pearl')
    for _ in both_sides(pic):
        pic.line('M-70 8Q-30 4 0 26M-54 -24Q-20 -18 0 10M-64 38Q-30 26 0 36', '#c88a4a', 4)
    paint(pic, circle(0, 8, 25, 30), 'gold', 4)
    gem(pic, 0, 6, 32, 'red')


@machine.hero
@machine.picture(9, 'Lamp', '#1f6fe8')
def lamp(pic):
    stroke(pic, 'M-76 -22C-92 -48 -50 -46 -58 -64S-30 -84 -20 -72', '#8fe6ff', 11, 3)
    stroke(pic, 'M46 6C84 -26 96 34 44 36', '#ffc22b', 10)
    paint(pic, 'M-4 46H24L28 60L44 70H-24L-8 60Z', 'gold')
    paint(pic, 'M-84 -14L-66 -18C-54 2 -40 6 -26 0H52C66 30 40 54 10 54C-34 54 -60 28 -84 -14Z', 'gold')
    paint(pic, 'M-20 0C-16 -28 40 -28 44 0Z', 'gold')
    ball(pic, 12, -30, 9, '#35c8ff')
    shine(pic, 'M-54 12Q-40 32 -20 38', 5)
    gem(pic, 14, 24, 30)


@machine.wild(10, '#d024ac')
def palace(pic):
    for _ in both_sides(pic):
        with pic.at(-50, 16, 0.42):
            paint(pic, box(-34, 10, 68, 130), 'pearl', 10)
            paint(pic, DOME, '#35c8ff', 10)
    paint(pic, box(-34, 10, 68, 66), 'pearl')
    paint(pic, DOME, 'gold')
    shine(pic, 'M-34 -10Q-32 -30 -14 -40')
    pic.path('M-13 76V48q0 -12 13 -18q13 6 13 18V76Z', INK)


@machine.scatter(11, '#5a2ad8')
def moon(pic):
    paint(pic, 'M14 -66A66 66 0 1 0 62 30A54 54 0 0 1 14 -66Z', 'gold')
    shine(pic, 'M-50 4Q-50 -30 -26 -46')
    gold_star(pic, 34, -18, 46, 'pearl', 9)


@machine.bonus(12, '#1fa32a')
def casket(pic):
    paint(pic, 'M-56 0C-62 -66 62 -66 56 0Z', '#8a2a10')
    for x, y in ((-32, -6), (32, -6), (0, -16)):
        coin(pic, x, y, 21, False)
    paint(pic, box(-62, 2, 124, 60, 8), '#d3122f')
    paint(pic, box(-66, -2, 132, 15, 7), 'gold', 4)
    gem(pic, 0, 26, 32)


@machine.extra('bonus_reel', 236, 624)
def bonus_reel(pic):
    panel = box(-110, -304, 220, 608, 22)
    paint(pic, panel, '#7a2ad8')
    with pic.inside(panel):
        rays(pic, 0, 150, 460, '#ffe9a3', 18, 0.9)
    pic.line(panel, 'gold', 9)
    for i, letter in enumerate('BONUS'):
        words(pic, letter, 16 * (-1) ** i, -250 + 74 * i, 66, 62, '#35c8ff')
    with pic.at(2, 204, 1.12):
        lamp(pic)


def genie(pic):
    person(pic, '#ffb020', '#1a0a44', 6, 0.62, '#4aa8f0')
    paint(pic, 'M-22 44Q0 32 22 44Q14 86 0 90Q-14 86 -22 44Z', '#2a1458', 4)
    pic.line('M-16 32Q0 42 16 32', INK, 5)
    with pic.at(0, -48, 0.8):
        turban(pic)


@machine.companion
def companion(pic):
    standing(pic, genie, '#f4f0ff', 'gold', lamp, '#4aa8f0', 0.9)
