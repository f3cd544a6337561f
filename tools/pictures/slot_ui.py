"""The controls below the reels, and what the pop-ups of all machines are built of.

Plates are grey, so that a machine can give them its colour. A machine makes a title of its own with headline().
"""
import random

from draw import INK, bent, box, circle, picture, rounded, word
from frames import FACES, round_face, sign
from things import coin, crown, gem

GOLD_RIM = '#fffbe0 0, #ffd34a .25, #f5a31d .62, #a8500b 1'
LETTERS = {  # the face of the letters, their side, and the block behind them
    'gold': ('#fffdf0 0, #fff0a0 .25, #ffcb3a .5, #f8951a .75, #ffd65c 1', '#8f3d06', '#e0263c 0, #7a0724 1'),
    'pink': ('#fff 0, #ffd0f4 .25, #ff6ad5 .52, #e01ea6 .78, #ff8fe0 1', '#7a0a5c', '#7a2be0 0, #2f0869 1'),
    'ice': ('#fff 0, #dffaff .25, #6fdcff .52, #2489f5 .78, #8fe6ff 1', '#0d3d96', '#2a3fd0 0, #120a5c 1'),
    'green': ('#fff 0, #eeffb0 .25, #8df03c .52, #2cb62e .78, #9cf55a 1', '#0b5a1e', '#0f7a5a 0, #063324 1'),
    'royal': ('#fffdf0 0, #fff0a0 .25, #ffcb3a .5, #f8951a .75, #ffd65c 1', '#8f3d06', '#8b2be0 0, #2f0869 1'),
}


# --- Titles --------------------------------------------------------------------------------------------------------


def headline(pic, text, hue, size, base, bow=30):
    """One line of thick, bowed letters in a gold edge, standing on base in the middle of the picture."""
    face, side, block = LETTERS[hue]
    middle, unit = pic.width / 2, size / 240

    def arch(x, y):
        return x, y + bow * ((x - middle) / (middle * 0.85)) ** 2

    letters = ''.join(bent(letter, arch) for letter in word(text, 'round', size, middle, base, 8 * unit))

    def layer(paint, width, drop=0):
        pic.line(letters, paint, width * unit, transform=f'translate(0 {drop * unit:.1f})' if drop else None)

    layer(INK, 62, 20)
    layer(INK, 62)
    layer('#a8500b', 50, 14)
    layer(pic.linear(GOLD_RIM), 50)
    layer(pic.linear(block), 34)
    for drop in (12, 6):
        pic.path(letters, side, transform=f'translate(0 {drop * unit:.1f})')
    pic.path(letters, pic.linear(face), stroke='#fff', stroke_width=2, stroke_opacity=0.7)
    waist = base - size * 0.4
    with pic.inside(letters):
        pic.path(
            f'M0 0H{pic.width}V{waist + bow * 1.4:.0f}Q{middle} {waist - bow * 1.4:.0f} 0 {waist + bow * 1.4:.0f}Z',
            '#fff',
            opacity=0.3,
        )


def title(pic, text, hue, size):
    headline(pic, text, hue, size, pic.height / 2 + size * 0.26)
    for share, height, spark in ((0.17, 0.3, 30), (0.8, 0.26, 38), (0.62, 0.72, 22)):
        pic.twinkle(pic.width * share, pic.height * height, spark)


for name, text, hue, size in (
    ('big_win', 'BIG WIN', 'gold', 270),
    ('mega_win', 'MEGA WIN', 'pink', 216),
    ('awesome', 'AWESOME!', 'green', 204),
    ('amazing', 'AMAZING!', 'pink', 214),
    ('epic', 'EPIC!', 'gold', 320),
    ('free_spins', 'FREE SPINS', 'ice', 190),
    ('more_spins', 'MORE SPINS', 'green', 178),
    ('bonus', 'BONUS', 'pink', 260),
    ('jackpot', 'JACKPOT', 'gold', 244),
    ('you_won', 'YOU WON', 'royal', 220),
    ('pay_table', 'PAY TABLE', 'royal', 200),
):
    picture(f'SlotUi/title_{name}', 1300, 380, None, text, hue, size)(title)


@picture('SlotUi/title_legendary', 1300, 520)
def top_title(pic):
    headline(pic, 'WIN', 'gold', 220, 440, 20)
    headline(pic, 'LEGENDARY', 'ice', 196, 236, 40)
    for x, y, size in ((330, 400, 130), (970, 400, 130), (200, 440, 84), (1100, 440, 84)):
        gem(pic, x, y, size, 'blue' if size > 100 else 'pink')
    for x, y, size in ((180, 130, 34), (1010, 96, 42), (760, 330, 26)):
        pic.twinkle(x, y, size)


# --- Plates --------------------------------------------------------------------------------------------------------


@picture('SlotUi/plate', 600, 400, (70, 70, 70, 70))
def plate(pic):
    pic.path(box(20, 20, 560, 360, 50), pic.linear('#fff 0, #b4b4b4 .22, #7a7a7a .7, #565656 1'))
    pic.path(box(44, 44, 512, 312, 26), 'none', stroke='#000', stroke_width=12, opacity=0.3)


@picture('SlotUi/plate_frame', 600, 400, (70, 70, 70, 70))
def plate_frame(pic):
    edge = box(24, 24, 552, 352, 44)
    pic.line(edge, INK, 46)
    pic.line(edge, pic.linear(GOLD_RIM), 37)
    pic.line(edge, pic.linear('#c4670c 0, #7d330a 1'), 25)


@picture('SlotUi/card', 120, 120, (34, 34, 34, 34))
def card(pic):
    """A dent in a plate of whatever colour."""
    pic.path(box(2, 2, 116, 116, 26), '#0a0018', opacity=0.5)
    pic.path(box(3.5, 3.5, 113, 113, 24.5), 'none', stroke=pic.linear('#0a0018/.7 0, #fff/.35 1'), stroke_width=3)


def bulbs(pic, phase):
    """Every other lamp of a frame of this size is lit."""
    right, bottom = pic.width - 24, pic.height - 24
    across, down = 18, 8
    places = [(70 + (right - 116) * i / (across - 1), 24) for i in range(across)]
    places += [(right, 76 + (bottom - 128) * i / (down - 1)) for i in range(down)]
    places += [(pic.width - x, pic.height - y) for x, y in places]
    for i, (x, y) in enumerate(places):
        if i % 2 == phase:
            pic.glow(x, y, 24, '#fff2b0')
            pic.path(circle(x, y, 9), '#fffdf0')
        elif phase == 0:
            pic.path(circle(x, y, 9), '#ffb83a')


picture('SlotUi/bulbs', 1100, 560, None, 0)(bulbs)
picture('SlotUi/bulbs_lit', 1100, 560, None, 1)(bulbs)


@picture('SlotUi/well', 240, 110, (44, 44, 44, 44))
def well(pic):
    """A dark display in a gold rim."""
    pic.path(box(1, 1, 238, 108, 36), INK)
    pic.path(box(4, 4, 232, 102, 33), pic.linear(GOLD_RIM))
    pic.path(box(9, 9, 222, 92, 28), '#12001f')
    pic.path(box(11, 11, 218, 88, 26), pic.linear('#0d0120 0, #1f0648 .45, #3a1080 1'))
    pic.path(box(22, 14, 196, 22, 11), pic.linear('#fff/.14 0, #fff/0 1'))


@picture('SlotUi/meter', 240, 110, (44, 44, 44, 44))
def meter(pic):
    pic.path(box(9, 9, 222, 92, 28), pic.linear('#fff 0, #bbb .3, #666 .75, #8a8a8a 1'))


@picture('SlotUi/meter_frame', 240, 110, (44, 44, 44, 44))
def meter_frame(pic):
    edge = box(8, 8, 224, 94, 29)
    pic.line(edge, INK, 14)
    pic.line(edge, pic.linear(GOLD_RIM), 7)
    pic.path(box(22, 15, 196, 22, 11), pic.linear('#fff/.4 0, #fff/.04 1'))


@picture('SlotUi/heap', 1300, 330)
def heap(pic):
    chance = random.Random(4)
    pic.glow(650, 210, 640, '#ffcf45', 0.7, 120)
    for row, (reach, y) in enumerate(((170, 96), (320, 140), (460, 186), (590, 232), (420, 268))):
        count = reach // 36
        for i in sorted(range(count), key=lambda _: chance.random()):
            x = 650 - reach + 2 * reach * i / (count - 1)
            coin(pic, round(x), y + chance.randint(-12, 10), chance.randint(38, 46), False)
        if row in (2, 3):
            for side, hue in ((-1, 'pink'), (1, 'blue' if row == 2 else 'green')):
                gem(pic, 650 + side * (reach - 110), y - 26, 92, hue)
    for x, y in ((240, 190), (1010, 150), (560, 70), (1190, 220)):
        pic.twinkle(x, y, 30)


# --- Boxes to pick -------------------------------------------------------------------------------------------------


def chest_body(pic, wood):
    front = rounded([(22, 98), (198, 98), (190, 180), (30, 180)], 10)
    pic.solid(front, wood, 7, 3)
    with pic.inside(front):
        for y in (126, 152):
            pic.path(box(20, y, 180, 4), INK, opacity=0.5)
        for x in (36, 164):
            pic.path(box(x, 94, 20, 90), 'gold', stroke='#5e2406', stroke_width=2)
    pic.solid(box(14, 92, 192, 20, 9), 'gold', 4, 2)


@picture('SlotUi/chest_closed', 220, 200)
def closed_chest(pic):
    pic.glow(110, 180, 108, '#14002b', 0.8, 18)
    wood = pic.linear('#c77dff 0, #8a30e6 .45, #4f14a4 1')
    lid = 'M22 98C18 52 42 30 70 28H150C178 30 202 52 198 98Z'
    pic.solid(lid, wood, 7, 3)
    with pic.inside(lid):
        for x in (36, 164):
            pic.path(box(x, 20, 20, 90), 'gold', stroke='#5e2406', stroke_width=2)
    pic.gloss(lid, 110, 40, 80, 22, 0.7)
    chest_body(pic, pic.linear('#a34ef0 0, #6a1dcb .5, #3f0d86 1'))
    pic.solid(circle(110, 110, 27), 'gold', 4, 2)
    pic.path(''.join(word('?', 'round', 46, 110, 126)), '#5e2406')


@picture('SlotUi/chest_empty', 220, 200)
def empty_chest(pic):
    wood = pic.linear('#8f80ae 0, #574a75 1')
    pic.solid('M28 92C20 40 44 16 70 14H150C176 16 200 40 192 92Z', wood, 7, 0)
    pic.path('M38 92C32 50 50 32 72 30H148C170 32 188 50 182 92Z', '#1a0433')
    chest_body(pic, wood)
    cross = 'M86 44L134 88M134 44L86 88'
    pic.line(cross, INK, 26)
    pic.line(cross, '#ff4a55', 15)


# --- The controls --------------------------------------------------------------------------------------------------


@picture('SlotUi/bar', 200, 150, (20, 40, 20, 20))
def bar(pic):
    pic.path(box(0, 0, 200, 14), pic.linear('#12001f/0 0, #12001f/.7 1'))
    pic.path(box(0, 12, 200, 138), INK)
    pic.path(box(0, 15, 200, 11), pic.linear(GOLD_RIM))
    pic.path(box(0, 29, 200, 121), pic.linear('#8137dd 0, #5a1cae .14, #3a0e80 .55, #220650 1'))
    pic.path(box(0, 29, 200, 3), '#e9c7ff', opacity=0.6)


@picture('SlotUi/tab', 160, 64, (44, 30, 44, 8))
def tab(pic):
    """Stands on the bar."""
    rims = ((1, INK), (4, pic.linear('#fffbe0 0, #ffd34a .4, #f5a31d 1')), (9, INK))
    for inset, fill in (*rims, (11, pic.linear('#7a32d4 0, #4a179a 1'))):
        side, bend = 160 - inset, 28 - inset / 2
        pic.path(f'M{inset} 64V{inset + bend}q0 -{bend} {bend} -{bend}H{side - bend}q{bend} 0 {bend} {bend}V64Z', fill)


def big_button(pic, face, side):
    width, height = pic.width, pic.height
    pic.path(box(2, 6, width - 4, height - 6, 56), '#12001f', opacity=0.5)
    pic.path(box(2, 1, width - 4, height - 6, 56), INK)
    pic.path(box(6, 5, width - 12, height - 14, 52), pic.linear(GOLD_RIM))
    pic.path(box(15, 14, width - 30, height - 32, 44), INK)
    pic.path(box(18, 17, width - 36, height - 38, 41), pic.linear(side))
    pic.path(box(18, 17, width - 36, height - 48, 40), pic.linear(face))
    pic.path(box(20, 19, width - 40, height - 52, 38), 'none', stroke='rim', stroke_width=3)
    pic.path(box(34, 24, width - 68, height * 0.26, 20), pic.linear('#fff/.65 0, #fff/.08 1'))


BLUE = ('#a8ecff 0, #3fb4ff .42, #1767dd .78, #3b9bff 1', '#0f3f9e 0, #0b2470 1')
for name, colours in (('spin', FACES['green']), ('stop', FACES['red']), ('auto', BLUE)):
    picture(f'SlotUi/button_{name}', 340, 160, None, *colours)(big_button)
picture('SlotUi/button_max', 190, 124, None, *FACES['gold'])(big_button)


@picture('SlotUi/minus', 100, 100)
def minus(pic):
    round_face(pic, 100, 'green')
    sign(pic, 'M31 47H69', 13)


def bolt(pic, hue):
    round_face(pic, 100, hue)
    sign(pic, rounded([(57, 19), (33, 53), (47, 53), (42, 77), (68, 41), (53, 41)], 2))


picture('SlotUi/fast_off', 100, 100, None, 'purple')(bolt)
picture('SlotUi/fast_on', 100, 100, None, 'gold')(bolt)


@picture('SlotUi/missions', 100, 100)
def missions(pic):
    round_face(pic, 100, 'red')
    crown(pic, 50, 46, 56, 4)


@picture('SlotUi/confetti', 40, 40)
def confetti(pic):
    pic.path(box(6, 12, 28, 16, 3), '#fff')
