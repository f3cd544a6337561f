"""The tournaments' green arena with its cup and pennants, the wild one's fire, and the champions' blue hall."""

import math

import icons
from draw import INK, box, circle, picture, polygon, rounded, star
from rewards import framed, placed, slot_for_amount, title
from things import crown

ARENA = '#22c48a 0, #0b7a5c .55, #053c38 1'
FIRE = '#ff7a3d 0, #d01d5e .55, #5e0a45 1'
VELVET = '#3f7bf0 0, #1c3aae .55, #0c1660 1'


def laurel(pic, cx, cy, r):
    for side in (-1, 1):
        for step in range(7, -1, -1):
            turn = 14 + step * 15
            x, y = cx + side * r * math.sin(math.radians(turn)), cy + r * math.cos(math.radians(turn))
            for lean in (-32, 26):
                with pic.at(x, y, r / 130, 90 - side * (90 + turn + lean)):
                    pic.solid('M0 0Q24 -20 54 0Q24 20 0 0Z', 'green', 4, 0)


def pennants(pic, left, right, y, count):
    step = (right - left) / count
    for i in range(count):
        x = left + i * step
        pic.solid(rounded([(x + 4, y), (x + step - 4, y), (x + step / 2, y + 46)], 4), ('red', 'pearl', 'gold', 'blue')[i % 4], 3, 0)


def cup(pic, cx, cy, size):
    pic.glow(cx, cy, size * 0.62)
    laurel(pic, cx, cy - size * 0.06, size * 0.42)
    placed(pic, icons.trophy, 160, cx, cy, size * 0.8)


@picture('Tournaments/cup', 400, 400)
def large_cup(pic):
    cup(pic, 200, 210, 350)


def emblem(pic, face, draw):
    pic.solid(circle(100, 100, 92), pic.linear(face), 5, 3)
    placed(pic, draw, 160, 100, 90, 140)


picture('Tournaments/emblem', 200, 200, None, ARENA, icons.trophy)(emblem)
picture('Tournaments/emblem_wild', 200, 200, None, FIRE, icons.trophy)(emblem)
picture('Tournaments/emblem_champion', 200, 200, None, VELVET, icons.crown)(emblem)


def sheet(pic, face):
    pic.solid(box(6, 6, 188, 188, 28), 'gold', 4, 2)
    pic.path(box(14, 14, 172, 172, 21), pic.linear(face), stroke=INK, stroke_width=3)


picture('Tournaments/sheet', 200, 200, (44, 44, 44, 44), '#0b7a5c 0, #053c38 1')(sheet)
picture('Tournaments/sheet_wild', 200, 200, (44, 44, 44, 44), '#b81858 0, #5e0a45 1')(sheet)
picture('Tournaments/sheet_champion', 200, 200, (44, 44, 44, 44), '#1c3aae 0, #0c1660 1')(sheet)


@picture('Tournaments/tv', 250, 160)
def tv(pic):
    pic.solid(box(6, 6, 238, 148, 30), 'gold', 5, 3)
    screen = box(18, 18, 214, 124, 20)
    pic.path(screen, pic.radial('#2a4a8f 0, #0a1038 1'), stroke=INK, stroke_width=4)
    pic.gloss(screen, 90, 6, 150, 44, 0.25)


@picture('Tournaments/plate', 120, 64, (24, 24, 24, 24))
def plate(pic):
    pic.path(box(2, 2, 116, 60, 16), '#05081f', opacity=0.55)
    pic.line(box(2, 2, 116, 60, 16), '#fff', 2, opacity=0.25)


@picture('Tournaments/plate_own', 120, 64, (24, 24, 24, 24))
def own_plate(pic):
    pic.path(box(2, 2, 116, 60, 16), pic.linear('#e9930f 0, #a8500b 1'), stroke='#ffe98a', stroke_width=4)


@picture('Tournaments/ring', 200, 102, (50, 50, 50, 50))
def ring(pic):
    pic.line(box(7, 7, 186, 88, 42), INK, 13)
    pic.line(box(7, 7, 186, 88, 42), 'gold', 8)


def arrow(pic, turn, fill):
    with pic.at(40, 40, 1, turn):
        pic.solid(rounded([(0, -34), (32, 4), (13, 4), (13, 32), (-13, 32), (-13, 4), (-32, 4)], 5), fill, 4, 2)


picture('Tournaments/up', 80, 80, None, 0, 'green')(arrow)
picture('Tournaments/down', 80, 80, None, 180, 'red')(arrow)


def medal(pic, metal):
    pic.solid(polygon([(22, 6), (58, 6), (48, 40), (32, 40)]), 'red', 3, 0)
    pic.solid(circle(40, 50, 25), metal, 4, 2)
    pic.path(star(40, 51, 16, 7), '#fff', opacity=0.85)


for place, metal in enumerate(('gold', 'steel', 'gold_deep'), 1):
    picture(f'Tournaments/medal_{place}', 80, 80, None, metal)(medal)


def podium(pic, face, heading):
    framed(pic, 20, 190, 1160, 740, face)
    pennants(pic, 80, 1120, 220, 16)
    cup(pic, 600, 175, 320)
    title(pic, heading, 74, 600, 392, 8)
    slot_for_amount(pic, 130, 620, 940, 160)


picture('Tournaments/result', 1200, 950, None, ARENA, 'TOURNAMENT WINNER')(podium)
picture('Tournaments/result_wild', 1200, 950, None, FIRE, 'WILD TOURNAMENT')(podium)
picture('Tournaments/result_prize', 1200, 950, None, VELVET, 'CONGRATULATIONS')(podium)


@picture('packages/TOURNAMENTS/tournaments_arena', 1660, 1010)
def arena(pic):
    framed(pic, 14, 80, 1632, 916, ARENA)
    pennants(pic, 70, 1590, 110, 24)
    title(pic, 'TOURNAMENTS', 108, 830, 120, 12, over_frame=True)


@picture('packages/TOURNAMENTSCHAMPIONSHALL/champions_hall', 1660, 1010)
def hall(pic):
    framed(pic, 14, 80, 1632, 916, VELVET)
    for x in (52, 1548):
        pic.solid(box(x + 6, 150, 48, 780), pic.linear('#9d8cc9 0, #fff .4, #b9aadd 1', 0, 0, 1, 0), 4, 0)
        pic.line(f'M{x + 21} 160V920M{x + 39} 160V920', '#7d6cae', 3)
        for y in (124, 920):
            pic.solid(box(x - 4, y, 68, 34, 10), 'gold', 4, 2)
    title(pic, 'HALL OF CHAMPIONS', 88, 830, 112, 6, over_frame=True)
    for x in (215, 1445):
        crown(pic, x, 76, 130)
