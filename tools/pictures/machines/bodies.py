"""Bodies for the heads on the reels: who stands or sits beside them. All are drawn around the middle of 380 x 480."""
import people
from draw import INK, box, circle
from machines.brush import both_sides, darker, lighter, paint, stroke
from machines.props import SKIN


def seated(pic, head, fur, belly, holds, size=1.3):
    """An animal with something in its arms."""
    paint(pic, circle(0, 104, 104, 106), fur)
    pic.path(circle(0, 122, 74, 78), pic.radial(f'{belly} .4, {belly}/0 1'))
    for _ in both_sides(pic):
        paint(pic, circle(-84, 180, 46, 42), fur)
        pic.path(circle(-86, 186, 24, 20), belly)
        pic.path(''.join(circle(-86 + x, 158 + y, 6) for x, y in ((-20, 5), (0, 0), (20, 5))), belly)
    with pic.at(0, 122, 0.86):
        holds(pic)
    for _ in both_sides(pic):
        stroke(pic, 'M-88 60C-124 106 -104 142 -58 134', fur, 44)
    with pic.at(0, -46, size):
        head(pic)


def sleeve(pic, d, colour, width=44):
    pic.line(d, INK, width + 11)
    pic.line(d, pic.linear(f'{lighter(colour, .3)} 0, {colour} .5, {darker(colour, .35)} 1'), width)


def standing(pic, head, coat, trim, holds, skin=SKIN, lifted=1):
    """Somebody with one hand on the hip, who lifts something with the other."""
    with pic.at(16, -14, 0.88):
        sleeve(pic, 'M92 12C148 60 152 116 100 142', coat)
        robe = 'M0 -34C64 -38 106 -22 112 28C116 84 88 118 88 150C90 190 112 240 120 300H-120C-112 240 -90 190 -88 150C-88 118 -116 84 -112 28C-106 -22 -64 -38 0 -34Z'
        paint(pic, robe, coat)
        with pic.inside(robe):
            pic.path('M54 -40C110 60 60 160 100 310H160V-40Z', darker(coat, 0.7), opacity=0.28)
            paint(pic, box(-9, -40, 18, 350), trim, 4)
            paint(pic, 'M-110 138Q0 166 110 138V166Q0 194 -110 166Z', trim, 4)
            paint(pic, 'M-74 -50Q-40 10 0 26Q40 10 74 -50L54 -60H-54Z', trim, 4)
        paint(pic, box(-22, 140, 44, 40, 8), 'gold', 4)
        with pic.at(98, 142, 0.8, -24):
            people.fist(pic, skin)
        sleeve(pic, 'M-92 12C-132 74 -158 60 -138 8', coat)
        with pic.at(-136, -70, lifted):
            holds(pic)
        with pic.at(-138, -10, 0.8, 8):
            people.fist(pic, skin)
        with pic.at(0, -100, 1.25):
            head(pic)
