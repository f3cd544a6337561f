"""A new player's first minutes: the two hosts, the greeting, and the boards of the welcome missions."""
import icons
import people
from draw import INK, box, circle, picture, rounded
from rewards import framed, placed, scatter, title
from things import gem, gold_star

LAGOON = '#35d6c4 0, #0e8aa6 .45, #0a3d73 1'
RED_HAIR, DARK_HAIR = '#ffb04a 0, #e8641c .5, #9c2c10 1', '#7a5440 0, #3a2024 1'


def annas_head(pic):
    hair = pic.linear(RED_HAIR)
    pic.solid('M0 -122C70 -124 108 -78 100 -18C96 20 128 40 118 84C110 120 74 128 52 112H-52C-74 128 -110 120 -118 84C-128 40 -96 20 -100 -18C-108 -78 -70 -124 0 -122Z', hair, 6, 4)
    pic.line('M-98 30Q-84 64 -100 96M98 30Q84 64 100 96M-84 -10Q-80 40 -84 100M84 -10Q80 40 84 100', '#8a2a10', 5, opacity=0.5)
    people.neck(pic, people.FAIR)
    people.head(pic, people.FAIR, '#22b86a', '#a8401a', True)
    people.smile(pic, '#e0284e')
    fringe = 'M-84 14C-106 -70 -60 -116 4 -114C66 -112 102 -66 84 14C82 -22 68 -54 44 -76C14 -52 -36 -48 -60 -54C-74 -36 -82 -10 -84 14Z'
    pic.solid(fringe, hair, 5, 3)
    pic.line('M28 -82Q0 -66 -40 -68M-68 -70Q-40 -100 6 -102', '#ffe0a0', 6, opacity=0.8)
    people.both_sides(pic, lambda: pic.solid(circle(80, 44, 8), 'gold', 4, 0))
    gold_star(pic, 62, -78, 42, ink=8)


def marcos_head(pic):
    hair = pic.linear(DARK_HAIR)
    people.neck(pic, people.TANNED)
    pic.solid('M-84 6C-100 -70 -56 -112 0 -110C56 -112 100 -70 84 6Z', hair, 6, 0)
    people.head(pic, people.TANNED, '#8a5020', '#2e1a1c', False)
    people.smile(pic)
    pic.solid('M-82 -6C-106 -70 -78 -110 -44 -108C-24 -138 82 -128 86 -74C96 -50 90 -24 82 -6C78 -30 70 -46 56 -58C10 -36 -34 -48 -56 -58C-70 -42 -78 -26 -82 -6Z', hair, 5, 3)
    pic.line('M-54 -86Q0 -112 58 -88', '#c99a7a', 6, opacity=0.6)


def annas_dress(pic):
    pic.solid('M-106 440C-100 340 -70 320 -74 270C-92 200 -118 170 -104 142C-84 122 -60 118 -40 112Q0 150 40 112C60 118 84 122 104 142C118 170 92 200 74 270C70 320 100 340 106 440Z', 'green', 7, 4)
    pic.solid('M-40 112Q0 150 40 112L62 120Q42 190 0 240Q-42 190 -62 120Z', 'pearl', 5, 0)
    people.both_sides(pic, lambda: pic.line('M62 120Q44 190 2 240', 'gold', 7))
    people.both_sides(pic, lambda: pic.solid(rounded([(4, 152), (42, 134), (42, 178)], 8), 'red', 4, 2))
    pic.solid(circle(0, 157, 11), 'red', 4, 0)
    for y in (272, 318, 364):
        pic.solid(circle(0, y, 9), 'gold', 4, 0)


def marcos_suit(pic):
    pic.solid('M-150 420C-154 190 -124 132 -40 112H40C124 132 154 190 150 420Z', 'blue', 7, 4)
    pic.solid('M-40 110H40L0 230Z', 'pearl', 5, 0)
    people.both_sides(pic, lambda: pic.solid(rounded([(36, 110), (74, 124), (60, 170), (2, 236)], 5), 'blue_deep', 5, 2))
    people.both_sides(pic, lambda: pic.solid(rounded([(4, 140), (42, 122), (42, 168)], 8), 'red', 4, 2))
    pic.solid(circle(0, 145, 11), 'red', 4, 0)


def bust(pic, dress, head):
    with people.portrait(pic), pic.at(0, -12, 0.8):
        dress(pic)
        head(pic)


picture('Welcome/anna', 300, 300, None, annas_dress, annas_head)(bust)
picture('Welcome/marco', 300, 300, None, marcos_suit, marcos_head)(bust)


@picture('Welcome/hostess', 480, 632)
def hostess(pic):
    """Anna from the hips up. One hand offers what stands beside her."""
    sleeve = '#f6ecff'
    with pic.at(210, 146, 1.12):
        annas_dress(pic)
        people.limb(pic, 'M-92 160C-150 230 -170 270 -92 318', sleeve, 44)
        with pic.at(-80, 322, 0.86, 28):
            people.fist(pic, people.FAIR)
        people.limb(pic, 'M92 160C110 250 140 290 188 236', sleeve, 44)
        with pic.at(206, 190, 1, 20):
            people.open_hand(pic, people.FAIR)
        pic.line('M176 226L206 246', INK, 26)
        pic.line('M176 226L206 246', 'gold', 16)
        annas_head(pic)


@picture('Welcome/greeting', 1300, 900)
def greeting(pic):
    framed(pic, 40, 150, 1220, 700, LAGOON)
    pic.glow(830, 400, 360, ry=240)
    pic.glow(300, 420, 330, '#ffd0f0', 0.6)
    with pic.inside(box(66, 176, 1168, 648, 34)), pic.at(64, 236, 0.94):
        hostess(pic)
    placed(pic, icons.chest, 220, 840, 420, 360)
    scatter(pic, [(640, 480, 40), (600, 390, 30), (670, 320, 26), (1060, 480, 46), (1120, 380, 34), (1030, 320, 26)])
    gem(pic, 1150, 480, 44, 'red')
    pic.solid(box(500, 662, 700, 146, 73), pic.linear('#06224a 0, #0c4a7c 1'), 6, 4, 'gold_back')
    title(pic, 'WELCOME!', 170, 650, 190, 26, over_frame=True)
    for x, y, size in ((560, 300, 26), (1150, 270, 30), (960, 280, 22)):
        pic.twinkle(x, y, size)


@picture('Welcome/completed', 1160, 800)
def completed(pic):
    framed(pic, 30, 100, 1100, 670, LAGOON)
    pic.solid(box(420, 450, 640, 150, 75), pic.linear('#06224a 0, #0c4a7c 1'), 6, 4, 'gold_back')
    title(pic, 'MISSION COMPLETE', 88, 580, 130, 16, over_frame=True)


@picture('Welcome/panel', 264, 560)
def panel(pic):
    framed(pic, 10, 10, 244, 540, LAGOON, 44, False)


@picture('Welcome/bubble', 200, 100, (64, 48, 36, 36))
def bubble(pic):
    outline = rounded([(34, 6), (194, 6), (194, 94), (34, 94), (34, 48), (6, 36), (34, 28)], [24, 24, 24, 24, 0, 3, 0])
    pic.solid(outline, 'pearl', 5, 0)
