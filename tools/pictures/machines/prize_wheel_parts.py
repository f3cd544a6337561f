"""The parts of a prize wheel that look the same on every machine."""
from draw import box, fitted, picture, polygon
from machines.brush import both_sides, lettering, paint, words
from machines.prize_wheel import RADIUS, sector


def decal(pic, letter):
    lettering(pic, fitted(letter, 'round', 11, 11, 34, 34), '#ffc22b', 'gold_deep', 3)


for letter in 'KMBTQES':
    picture(f'PrizeWheel/decal_{letter}', 56, 56, None, letter)(decal)


def mask(pic, first, last):
    with pic.at(110, RADIUS + 15):
        pic.path(sector(first, last), '#fff', opacity=0.22)
        pic.line(sector(first, last), '#ffe23a', 20, opacity=0.5)
        pic.line(sector(first, last), '#fff', 8)


picture('PrizeWheel/mask_narrow', 220, RADIUS + 30, None, 1, 1)(mask)
picture('PrizeWheel/mask_wide', 220, RADIUS + 30, None, 0.5, 1.5)(mask)


@picture('PrizeWheel/line', 880, 70)
def line(pic):
    pic.path(box(60, 33, 760, 4), '#e8203c', opacity=0.45)
    for _ in both_sides(pic, 440):
        paint(pic, polygon([(14, 8), (72, 35), (14, 62)]), 'red', 4)


@picture('PrizeWheel/lit_line', 800, 220)
def lit_line(pic):
    for width, opacity in ((34, 0.2), (20, 0.4), (9, 1)):
        pic.line(box(24, 20, 752, 180, 30), '#ffc22b', width, opacity=opacity)
    pic.line(box(24, 20, 752, 180, 30), '#fff', 3)


@picture('PrizeWheel/collect', 420, 140)
def collect(pic):
    paint(pic, box(10, 10, 400, 120, 44), 'green', 6)
    words(pic, 'COLLECT', 210, 68, 300, 52, '#ffffff', 'green_deep', edge=6)
