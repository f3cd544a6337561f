"""Panels, buttons, bars and the other pieces that screens are built of. Most are stretched between their corners."""
import math

from draw import INK, box, circle, picture, polygon, rounded, sparkle
from things import glory

FACES = {  # the face, and the darker side below it
    'green': ('#c8ff5e 0, #5fdc2e .42, #27ab26 .78, #46cc3c 1', '#0b6a22 0, #063d17 1'),
    'purple': ('#d69bff 0, #9a41f5 .42, #6a1dcb .78, #8d3cec 1', '#45109a 0, #260660 1'),
    'gold': ('#fff2a0 0, #ffcf3a .42, #f79a16 .78, #ffb83a 1', '#b4530a 0, #702a06 1'),
    'red': ('#ffa596 0, #ff4c58 .42, #d4152f .78, #f23a4c 1', '#96091f 0, #560419 1'),
}


# --- Panels --------------------------------------------------------------------------------------------------------


@picture('General/balloon_red', 120, 56, (26, 26, 26, 26), '#ff4c58 0, #a80c26 1')
@picture('General/balloon', 120, 56, (26, 26, 26, 26), '#6a24c4 0, #300a6b 1')
def balloon(pic, face):
    """For hints in tight places: its rim is thin."""
    pic.path(box(1, 1, 118, 54, 24), INK)
    pic.path(box(3, 3, 114, 50, 22), 'gold')
    pic.path(box(7, 7, 106, 42, 18), pic.linear(face), stroke=INK, stroke_width=2)


@picture('General/panel', 600, 400, (60, 60, 60, 60))
def panel(pic):
    pic.path(box(2, 2, 596, 396, 56), '#1a0433')
    pic.path(box(6, 6, 588, 388, 52), pic.linear('#fff6bf 0, #ffd34a .12, #ffb121 .5, #d9720d .9, #a8500b 1'))
    pic.path(box(10, 10, 580, 380, 48), pic.linear('#c4670c 0, #e08a14 .3, #ffcf45 .85, #fff3b5 1'))
    pic.path(box(14, 14, 572, 372, 44), pic.linear('#ffe58a 0, #f5a31d .4, #c4670c 1'))
    pic.path(box(19, 19, 562, 362, 39), '#1d0440')
    pic.path(box(22, 22, 556, 356, 36), pic.linear('#8137dd 0, #5a1cae .16, #43128c .6, #300a6b 1'))
    glory(pic, 300, 200, 478, 278, '#8a3af0')
    pic.path(
        box(23.5, 23.5, 553, 353, 34.5),
        'none',
        stroke=pic.linear('#e9c7ff/.9 0, #b07cf5/.35 .2, #b07cf5/.12 .8, #c98bff/.4 1'),
        stroke_width=3,
    )
    for x in (27, 573):
        for y in (27, 373):
            pic.path(circle(x, y + 2, 13.5), '#5e2406', opacity=0.6)
            pic.path(circle(x, y, 13), 'gold', stroke='#7d330a', stroke_width=2)
            pic.path(
                circle(x, y, 8),
                pic.radial('#fff 0, #ffb0ea .2, #f03bb4 .6, #8a0c66 1', 0.5, 0.5, 0.6, fx=0.36, fy=0.26),
                stroke='#7d330a',
                stroke_width=1.5,
            )


@picture('General/panel_inner', 400, 300, (40, 40, 40, 40))
def panel_inner(pic):
    pic.path(box(1, 1, 398, 298, 31), pic.linear('#1a0440 0, #a56bf0/.75 1'))
    pic.path(box(4, 4, 392, 292, 28), pic.linear('#1d0547 0, #290962 .14, #2f0c6c 1'))
    pic.path(
        box(6, 6, 388, 288, 26), 'none', stroke=pic.linear('#0f0126/.8 0, #0f0126/.1 .14, #0f0126/0 1'), stroke_width=5
    )


@picture('General/panel_heading', 560, 116, (110, 0, 110, 0))
def panel_heading(pic):
    for side in (1, -1):
        with pic.group(transform=None if side == 1 else 'translate(560 0) scale(-1 1)'):
            tail = 'M90 34H10L32 71L10 108H96Z'
            pic.solid(tail, pic.linear('#b81d98 0, #7a0f78 1'), 4, 0)
            pic.line('M22 42L40 71L22 100', '#ffcf45', 3.5)
            pic.path('M58 94L96 108V90Z', '#30043a')
    pic.path(box(52, 6, 456, 92, 26), INK)
    pic.path(box(56, 9, 448, 86, 23), pic.linear('#fff6bf 0, #ffd34a .2, #f5a31d .6, #b85f0b 1'))
    pic.path(box(61, 14, 438, 76, 18), '#5a0752')
    pic.path(box(63, 16, 434, 72, 16), pic.linear('#ff86de 0, #e433b8 .38, #b3178f .8, #d42ba8 1'))
    pic.path(box(69, 19, 422, 26, 12), pic.linear('#fff/.6 0, #fff/.08 1'))
    for x in (78, 482):
        pic.path(circle(x, 54, 5), 'gold', stroke='#5a0752', stroke_width=2)


# --- Buttons -------------------------------------------------------------------------------------------------------


def button(pic, hue):
    face, side = FACES[hue]
    pic.path(box(2, 4, 316, 104, 50), '#12001f', opacity=0.45)
    pic.path(box(3, 2, 314, 102, 49), INK)
    pic.path(box(6, 5, 308, 96, 46), pic.linear('#fffbe0 0, #ffd34a .3, #f5a31d .62, #a8500b 1'))
    pic.path(box(11, 10, 298, 86, 41), INK)
    pic.path(box(13, 12, 294, 82, 39), pic.linear(side))
    pic.path(box(13, 12, 294, 73, 36), pic.linear(face))
    pic.path(
        box(14.5, 13.5, 291, 70, 35),
        'none',
        stroke=pic.linear('#fff/.9 0, #fff/.2 .35, #fff/0 .6, #fff/.3 1'),
        stroke_width=3,
    )
    pic.path(box(26, 18, 268, 26, 13), pic.linear('#fff/.7 0, #fff/.1 1'))


for hue in FACES:
    picture(f'General/button_{hue}', 320, 110, (50, 50, 50, 50), hue)(button)


def round_face(pic, size, hue):
    """A round button without its sign."""
    face, side = FACES[hue]
    middle, r = size / 2, size / 2 - 3
    pic.path(circle(middle, middle + 2, r), '#12001f', opacity=0.45)
    pic.path(circle(middle, middle - 1, r), INK)
    pic.path(circle(middle, middle - 1, r - 3), pic.linear('#fffbe0 0, #ffd34a .3, #f5a31d .62, #a8500b 1'))
    pic.path(circle(middle, middle - 1, r - 8), INK)
    pic.path(circle(middle, middle - 1, r - 10), pic.linear(side))
    pic.path(circle(middle, middle - 4, r - 11), pic.linear(face))
    pic.path(
        circle(middle, middle - 4, r - 12.5),
        'none',
        stroke=pic.linear('#fff/.9 0, #fff/.2 .4, #fff/0 .7, #fff/.3 1'),
        stroke_width=3,
    )
    pic.path(circle(middle, middle - r * 0.42, r * 0.56, r * 0.27), pic.linear('#fff/.75 0, #fff/.08 1'))


def sign(pic, d, width=0):
    """A cream sign on a button, as a filled shape or a line, with a shadow that presses it in."""
    paint = (
        {'fill': 'none', 'stroke_width': width, 'stroke_linecap': 'round', 'stroke_linejoin': 'round'} if width else {}
    )
    pic.path(d, **{**paint, 'stroke' if width else 'fill': INK}, opacity=0.55, transform='translate(0 4)')
    pic.path(
        d, **{**paint, 'stroke' if width else 'fill': pic.linear('#fff 0, #fff3d6 .6, #ffdf9e 1', 0, 24, 0, 76, True)}
    )


picture('General/button_round', 110, 110, None, 110, 'purple')(round_face)


@picture('General/close', 100, 100)
def close(pic):
    round_face(pic, 100, 'red')
    sign(pic, 'M35 32L65 62M65 32L35 62', 12)


@picture('General/back', 100, 100)
def back(pic):
    round_face(pic, 100, 'purple')
    sign(pic, 'M46 29L27 47L46 65M29 47H73', 11)


@picture('General/info', 100, 100)
def info(pic):
    round_face(pic, 100, 'purple')
    sign(pic, circle(50, 29, 7.5) + box(43.5, 41, 13, 30, 5))


@picture('General/settings', 100, 100)
def settings(pic):
    round_face(pic, 100, 'purple')
    teeth = []
    for i in range(8):
        for turn, r in ((-14, 20), (-9, 27), (9, 27), (14, 20)):
            angle = math.radians(i * 45 + turn)
            teeth.append((50 + r * math.cos(angle), 47 + r * math.sin(angle)))
    hole = 'M50 39a8 8 0 1 0 0 16a8 8 0 1 0 0 -16Z'
    sign(pic, rounded(teeth, 2.5) + hole)


@picture('General/plus', 100, 100)
def plus(pic):
    round_face(pic, 100, 'green')
    sign(pic, 'M50 28V66M31 47H69', 13)


@picture('General/arrow_left', 100, 100)
def arrow_left(pic):
    round_face(pic, 100, 'purple')
    sign(pic, 'M57 28L37 47L57 66', 13)


@picture('General/arrow_right', 100, 100)
def arrow_right(pic):
    round_face(pic, 100, 'purple')
    sign(pic, 'M43 28L63 47L43 66', 13)


@picture('General/download', 100, 100)
def download(pic):
    round_face(pic, 100, 'purple')
    sign(pic, 'M50 24V50M38 41L50 53L62 41M31 55V66H69V55', 9)


@picture('General/VIcon', 80, 80)  # the name by which the server asks for a check mark
@picture('General/tick', 80, 80)
def tick(pic):
    mark = 'M17 43L33 59L64 22'
    pic.line(mark, INK, 24)
    pic.line(mark, pic.linear('#d6ff70 0, #58d832 .5, #17962a 1', 0, 14, 0, 68, True), 15)
    pic.line('M18 41L33 56L62 21', '#fff', 3.5, opacity=0.6)


# --- Progress and input --------------------------------------------------------------------------------------------


@picture('General/bar_back', 400, 48, (24, 0, 24, 0))
def bar_back(pic):
    pic.path(box(1, 1, 398, 46, 23), INK)
    pic.path(box(3, 3, 394, 42, 21), pic.linear('#fff3b5 0, #ffc235 .3, #e08a14 .65, #a8500b 1'))
    pic.path(box(6.5, 6.5, 387, 35, 17.5), '#14022e')
    pic.path(box(7.5, 8.5, 385, 32, 16), pic.linear('#1a0440 0, #38107a 1'))


@picture('General/bar_fill', 400, 48, (24, 0, 24, 0))
def bar_fill(pic):
    pic.path(box(9, 9, 382, 30, 15), pic.linear('#ffe97a 0, #ffc22b .35, #f98a1c .75, #ffb23c 1'))
    pic.path(box(10, 10, 380, 28, 14), 'none', stroke=pic.linear('#fff/.9 0, #fff/.1 .5, #fff/.35 1'), stroke_width=2)
    pic.path(box(15, 12, 370, 10, 5), pic.linear('#fff/.85 0, #fff/.25 1'))


@picture('General/ring_back', 120, 120)
def ring_back(pic):
    pic.path(circle(60, 61, 57), '#12001f', opacity=0.45)
    pic.path(circle(60, 60, 56), INK)
    pic.path(circle(60, 60, 53), 'gold_back')
    pic.path(circle(60, 60, 50), '#14022e')
    pic.path(circle(60, 60, 34), pic.linear('#4a1299 0, #2b0760 1'))


@picture('General/ring_fill', 120, 120)
def ring_fill(pic):
    pic.path(circle(60, 60, 42), 'none', stroke=pic.linear('#ffe97a 0, #ffc22b .4, #f98a1c 1'), stroke_width=13)
    pic.path(circle(60, 60, 45), 'none', stroke='#fff', stroke_width=3, opacity=0.5)


@picture('General/spinner', 120, 120)
def spinner(pic):
    for i in range(10):
        angle = math.radians(i * 36 - 90)
        x, y, r = round(60 + 43 * math.cos(angle), 1), round(60 + 43 * math.sin(angle), 1), 2.5 + i * 0.85
        pic.path(circle(x, y, r + 3), INK)
        pic.path(circle(x, y, r), pic.radial('#fffbe0 0, #ffd34a .4, #ef8d12 1', 0.5, 0.5, 0.6, fx=0.38, fy=0.28))


@picture('General/slider_knob', 64, 64)
def slider_knob(pic):
    pic.path(circle(32, 34, 29), '#12001f', opacity=0.45)
    pic.path(circle(32, 31, 29), INK)
    pic.path(circle(32, 31, 26), 'gold')
    pic.path(circle(32, 31, 18), 'gold_back')
    pic.path(
        circle(32, 31, 15), pic.radial('#fff 0, #ffb0ea .2, #f03bb4 .6, #8a0c66 1', 0.5, 0.5, 0.6, fx=0.36, fy=0.26)
    )


def toggle(pic, on):
    pic.path(box(1, 3, 126, 60, 30), '#12001f', opacity=0.4)
    pic.path(box(1, 1, 126, 60, 30), INK)
    pic.path(box(4, 4, 120, 54, 27), pic.linear('#fffbe0 0, #ffd34a .3, #f5a31d .62, #a8500b 1'))
    pic.path(box(8, 8, 112, 46, 23), INK)
    pic.path(
        box(10, 10, 108, 42, 21),
        pic.linear('#127a22 0, #3fc43a .5, #8ef04e 1' if on else '#20083f 0, #3b1b66 .6, #54318a 1'),
    )
    x = 95 if on else 33
    pic.path(circle(x, 33, 25), '#12001f', opacity=0.5)
    pic.path(circle(x, 31, 25), INK)
    pic.path(circle(x, 31, 22), pic.linear('#fff 0, #fff1cf .5, #f3c776 1' if on else '#fff 0, #d9cdf0 .5, #9c8bc4 1'))
    pic.path(circle(x, 31, 13), pic.linear('#e8b75c/.7 0, #fffdf5 1' if on else '#8d7bb8/.7 0, #f4efff 1'))


picture('General/toggle_on', 128, 64, None, True)(toggle)
picture('General/toggle_off', 128, 64, None, False)(toggle)


@picture('General/text_field', 400, 80, (30, 30, 30, 30))
def text_field(pic):
    pic.path(box(1, 1, 398, 78, 26), INK)
    pic.path(box(3, 3, 394, 74, 24), pic.linear('#c4670c 0, #ffb92a .6, #ffe58a 1'))
    pic.path(box(7, 7, 386, 66, 20), pic.linear('#cdb8e8 0, #efe4fb .16, #fff8ee 1'))


def page_dot(pic, on):
    pic.path(circle(14, 14, 13), INK)
    if on:
        pic.path(circle(14, 14, 10.5), pic.radial('#fffbe0 0, #ffd34a .4, #ef8d12 1', 0.5, 0.5, 0.6, fx=0.38, fy=0.28))
    else:
        pic.path(circle(14, 14, 10), pic.linear('#3b1170 0, #7d4cc4 1'))


picture('General/dot_on', 28, 28, None, True)(page_dot)
picture('General/dot_off', 28, 28, None, False)(page_dot)


@picture('General/badge', 56, 56)
def badge(pic):
    pic.path(circle(28, 29.5, 25), '#12001f', opacity=0.45)
    pic.path(circle(28, 27, 25), '#fff')
    pic.path(circle(28, 27, 21.5), pic.linear('#ff8a7a 0, #f52f45 .45, #c00d2c 1'))
    pic.path(circle(28, 17, 13, 6.5), pic.linear('#fff/.7 0, #fff/.05 1'))


# --- Light and shade -----------------------------------------------------------------------------------------------


@picture('General/light_rays', 512, 512)
def light_rays(pic):
    pic.soft = True
    fill = pic.radial('#fff6e0/.75 0, #ffd9f2/.45 .45, #f5a8ff/0 1', 0, 0, 254, True)
    with pic.at(256, 256):
        for i in range(14):
            middle, spread = i * 360 / 14, 9 if i % 2 else 6
            for share in (1, 0.6):
                corners = [
                    (256 * math.cos(math.radians(a)), 256 * math.sin(math.radians(a)))
                    for a in (middle - spread * share, middle + spread * share)
                ]
                pic.path(polygon([(0, 0)] + corners), fill, opacity=0.6)
        pic.path(circle(0, 0, 150), pic.radial('#fffbe8/.95 0, #ffe7c4/.5 .3, #ffc0ee/.2 .65, #f5a8ff/0 1'))


@picture('General/glow', 256, 256)
def glow(pic):
    pic.soft = True
    pic.path(
        circle(128, 128, 128), pic.radial('#fff/.95 0, #fff2dc/.62 .2, #ffdcd8/.3 .45, #ffc4f0/.1 .75, #f5a8ff/0 1')
    )


@picture('General/spark', 64, 64)
def spark(pic):
    pic.path(circle(32, 32, 24), pic.radial('#fff6d8/.9 0, #ffdf8a/.4 .4, #ffdf8a/0 1'))
    pic.path(sparkle(32, 32, 31), '#fff')


@picture('General/shadow', 200, 200, (80, 80, 80, 80))
def shadow(pic):
    pic.soft = True
    pic.path(box(36, 36, 128, 128, 40), '#0b0018', opacity=0.7, filter=pic.blur(14, 0.3))
