"""The clubs' crests, the inbox, and the bubbles of the slot room."""
import player_services
from draw import INK, box, circle, fitted, picture, polygon, rounded
from things import coin, crown, gem, gold_star, heart

HUES = {'millionaire': 'green', 'billionaire': 'blue', 'trillionaire': 'red', 'quadrillionaire': 'pink'}


def crest(pic, hue, metal, letter):
    pic.glow(200, 220, 200, strength=0.6)
    for side in (-1, 1):
        for leaf in range(6):
            with pic.at(200 + side * (172 - leaf * leaf * 4), 190 + leaf * 38, 1, side * (15 + leaf * 13)):
                pic.solid(circle(0, 0, 15, 32), metal, 4, 2)
    inner = 'M200 128Q248 152 306 152C306 260 270 334 200 374C130 334 94 260 94 152Q152 152 200 128Z'
    pic.solid('M200 102Q256 132 328 130C332 264 290 354 200 402C110 354 68 264 72 130Q144 132 200 102Z', metal, 7, 4)
    pic.solid(inner, hue, 3, 4)
    pic.gloss(inner, 200, 150, 130, 70, 0.5)
    pic.solid(fitted(letter, 'round', 145, 180, 110, 116), 'pearl', 7, 0)
    gem(pic, 200, 392, 54, 'blue' if metal == 'steel' else 'pink')
    crown(pic, 200, 84, 124)
    pic.twinkle(318, 110, 26)


def bubble_frame(pic, hue):
    for width, paint in ((20, INK), (13, hue)):
        pic.path(box(12, 12, 116, 116, 26), 'none', stroke=paint, stroke_width=width)
    crown(pic, 30, 27, 38, ink=5)


for club, hue in HUES.items():
    picture(f'Clubs/crest_{club}', 400, 440, None, hue, 'gold', club[0].upper())(crest)
    picture(f'SlotRoom/frame_{club}', 140, 140, None, hue)(bubble_frame)
picture('Clubs/crest_platinum', 400, 440, None, 'steel_deep', 'steel', 'P')(crest)


@picture('packages/PLATINUM_CLUB/frame', 600, 400, (60, 60, 60, 60))
def platinum_frame(pic):
    pic.path(box(2, 2, 596, 396, 56), '#0b0d1c')
    pic.path(box(6, 6, 588, 388, 52), pic.linear('#fff 0, #c9d3e8 .15, #8d9ab8 .6, #e8eefc 1'))
    pic.path(box(17, 17, 566, 366, 41), '#0b0d1c')
    pic.path(box(20, 20, 560, 360, 38), pic.linear('#b4d4ff 0, #6a94e8 .14, #4262c4 .5, #2b3c98 .8, #222a78 1'))
    pic.path(box(26, 26, 548, 348, 33), 'none', stroke='#e8f2ff', stroke_width=3, opacity=0.6)
    for x in (28, 572):
        for y in (28, 372):
            gem(pic, x, y, 46)


@picture('packages/NEW_INBOX/mailbox', 360, 360)
def mailbox(pic):
    pic.glow(180, 180, 178, strength=0.6)
    pic.solid(box(158, 230, 44, 118, 10), 'gold_deep', 6, 2)
    pic.solid(box(282, 40, 16, 130, 6), 'gold', 5, 2)
    pic.solid(rounded([(292, 36), (350, 56), (292, 84)], 6), 'gold', 5, 2)
    body = 'M40 250V150Q40 76 112 76H246Q318 76 318 150V250Z'
    pic.solid(body, 'red', 7, 4)
    pic.gloss(body, 200, 84, 150, 50, 0.6)
    pic.solid('M54 238V152Q54 92 112 92Q170 92 170 152V238Z', 'red_deep', 4, 0)
    with pic.at(98, 190, 1, -12):
        pic.solid(box(-76, -46, 152, 96, 10), 'pearl', 6, 2)
        pic.line('M-70 -40L0 14L70 -40', '#9a86c4', 5)
        heart(pic, 0, 12, 40)
    gold_star(pic, 244, 170, 70, ink=4)
    for x, y, r in ((104, 318, 30), (250, 322, 26), (60, 330, 20)):
        coin(pic, x, y, r)


picture('packages/NEW_INBOX/row', 300, 100, (30, 30, 30, 30), '#1c7f9c 0, #0d5573 1', '#4cc3d6')(player_services.rank_row)
picture('packages/NEW_INBOX/row_chosen', 300, 100, (30, 30, 30, 30), '#c9821a 0, #7d3f0a 1', '#ffe58a')(
    player_services.rank_row
)


@picture('SlotRoom/seat', 120, 120)
def seat(pic):
    pic.solid(box(6, 6, 108, 108, 24), 'gold', 4, 2)
    pic.path(box(12, 12, 96, 96, 18), '#3a1080')


@picture('SlotRoom/balloon', 300, 150)
def balloon(pic):
    pic.solid(polygon([(250, 55), (294, 75), (250, 95)]), '#fff', 5, 0)
    pic.solid(box(6, 6, 262, 138, 34), 'pearl', 5, 2)


@picture('SlotRoom/balloon_above', 264, 138)
def balloon_above(pic):
    pic.solid(polygon([(196, 112), (260, 134), (226, 82)]), '#fff', 5, 0)
    pic.solid(box(6, 6, 232, 120, 30), 'pearl', 5, 2)


@picture('SlotRoom/like', 110, 110)
def like(pic):
    pic.solid('M34 52L52 10Q72 10 64 44H92Q104 48 100 60L92 90Q88 100 78 100H34Z', 'gold', 5, 2)
    pic.solid(box(8, 48, 26, 54, 6), 'blue', 5, 2)


@picture('SlotRoom/poke', 110, 110)
def poke(pic):
    pic.solid('M28 36Q44 18 60 36H96Q110 46 96 56H70Q78 86 56 88H28Z', 'gold', 5, 2)
    pic.solid(box(6, 32, 24, 60, 6), 'pink', 5, 2)
