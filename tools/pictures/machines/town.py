"""A white town on its cliffs above the sea, by day and by night."""
import random

from draw import box, circle, polygon
from machines.brush import shades


class Town:
    """Everything stands on the height y."""

    def __init__(self, pic, night):
        self.pic, self.night = pic, night
        self.wall = '#98a4dc 0, #6a78b8 .7, #4a5698 1' if night else '#ffffff 0, #f2f0fa .55, #c4c8e8 1'
        self.side = '#4a5698 0, #2e3870 1' if night else '#b8bede 0, #8a94c8 1'
        self.roof = '#aab4e8' if night else '#dfe4ff'
        self.blue = '#2a50c0 0, #142a80 1' if night else '#6ab8ff 0, #1f6ae0 .5, #1040a8 1'
        self.pane = '#ffd95a' if night else '#1a58d8'

    def cliff(self, d):
        tones = '#5a4a7a 0, #2a2450 .5, #141438 1' if self.night else '#f0d0a0 0, #c08a5a .4, #7a4a3a 1'
        self.pic.path(d, self.pic.linear(tones))

    def block(self, x, y, width, height, depth=16):
        rise = depth / 2
        self.pic.path(f'M{x + width} {y - height}l{depth} {-rise}V{y}H{x + width}Z', self.pic.linear(self.side))
        self.pic.path(f'M{x} {y - height}l{depth} {-rise}H{x + width + depth}l{-depth} {rise}Z', self.roof)
        self.pic.path(box(x, y - height, width, height), self.pic.linear(self.wall))

    def window(self, x, y, width=14, height=22):
        if self.night:
            self.pic.glow(x + width / 2, y + height / 2, width * 2.4, '#ffd95a', 0.6)
        self.pic.path(f'M{x:.0f} {y + height:.0f}V{y + width / 2:.0f}a{width / 2} {width / 2} 0 0 1 {width} 0V{y + height:.0f}Z', self.pane)

    def house(self, x, y, width, height, colour=None):
        self.block(x, y, width, height)
        if colour:
            self.pic.path(box(x, y - height, width, height), colour, opacity=0.35)
        count = width // 42
        for i in range(count):
            for row in range(max(1, height // 56)):
                self.window(x + width * (i + 0.5) / count - 7, y - height + 16 + row * 48)
        self.pic.path(box(x + width / 2 - 10, y - 30, 20, 30, 3), '#a8481f')

    def church(self, x, y, width):
        pic, r, top, middle = self.pic, width * 0.36, y - width * 0.68, x + width * 0.52
        self.block(x, y, width, width * 0.7)
        pic.path(box(middle - r, top - r / 2, 2 * r, r / 2), pic.linear(self.wall))
        pic.path(f'M{middle - r * 1.04} {top - r / 2}a{r * 1.04} {r} 0 0 1 {r * 2.08} 0Z', pic.linear(self.blue))
        pic.line(f'M{middle - r * .6} {top - r * .8}Q{middle - r * .5} {top - r * 1.2} {middle - r * .1} {top - r * 1.36}', '#fff', r / 10, opacity=0.6)
        for place, size, rise in ((0.38, 0.24, 0.36), (0.1, 0.12, 0.5), (0.76, 0.12, 0.5)):
            self.window(x + width * place, y - width * rise, width * size, width * size * 1.5)

    def belfry(self, x, y, width):
        pic, height = self.pic, width * 2.1
        self.block(x, y, width, height, 10)
        pic.path(f'M{x - 4} {y - height}Q{x + width / 2} {y - height - width * 1.1} {x + width + 4} {y - height}Z', pic.linear(self.blue))
        for across, up in ((0.14, 1.9), (0.56, 1.9), (0.35, 1.25)):
            self.window(x + width * across, y - width * up, width * 0.3, width * 0.48)
            pic.path(f'M{x + width * (across + .05)} {y - width * (up - .42)}q{width / 10} {-width * .34} {width / 5} 0Z', '#ffc22b')

    def mill(self, x, y, r):
        pic = self.pic
        pic.path(f'M{x - r} {y}L{x - r * .8} {y - r * 2.2}H{x + r * .8}L{x + r} {y}Z', pic.linear(self.wall, 0, 0, 1, 0))
        pic.path(f'M{x - r} {y - r * 2.1}L{x} {y - r * 3.2}L{x + r} {y - r * 2.1}Z', pic.linear(shades('#8a4a24')))
        for turn in range(10, 370, 45):
            with pic.at(x, y - r * 2.3, 1, turn):
                pic.line(f'M0 0V{-r * 1.9}', '#8a5a34', 4)
                pic.path(f'M0 {-r * .5}L{r * .42} {-r * 1.7}L0 {-r * 1.8}Z', '#b8c0ec' if self.night else '#fff')
        self.window(x - 8, y - r * 1.3, 16, 24)

    def temple(self, x, y, width):
        pic, stone = self.pic, self.pic.linear('#c8d0f4 0, #8a94cc 1' if self.night else '#ffffff 0, #e0def0 1')
        gable = lambda size, foot, top: polygon([(x - width * size, y - width * foot), (x, y - width * top), (x + width * size, y - width * foot)])
        pic.path(box(x - width * 0.46, y - width * 0.43, width * 0.92, width * 0.38), '#ffd98a' if self.night else '#8aa0d8')
        pic.path(gable(0.56, 0.5, 0.76), stone)
        pic.path(gable(0.4, 0.53, 0.69), '#2a3a80' if self.night else '#4a6ac8')
        for up, reach, height in ((0.5, 0.54, 0.07), (0.06, 0.54, 0.06), (0, 0.6, 0.05)):
            pic.path(box(x - width * reach, y - width * up, 2 * width * reach, width * height), stone)
        columns = ''.join(box(x - width * (0.5 - 0.184 * i), y - width * 0.44, width * 0.08, width * 0.4) for i in range(6))
        pic.path(columns, stone, stroke='#8a94cc', stroke_width=1.5)

    def stairs(self, x, y, width, count):
        steps = [(x + i * 12, y - (i + 1) * 13) for i in range(count)]
        self.pic.path(''.join(box(*step, width, 13) for step in steps), self.roof)
        self.pic.path(''.join(box(a, b + 8, width, 5) for a, b in steps), '#5a66a8' if self.night else '#a8b0d8')

    def cypress(self, x, y, height):
        tree = f'M{x} {y - height}C{x + height * .2} {y - height * .4} {x + height * .14} {y} {x} {y}C{x - height * .14} {y} {x - height * .2} {y - height * .4} {x} {y - height}Z'
        self.pic.path(tree, self.pic.linear('#3a6a7a 0, #12304a 1' if self.night else '#7ac04a 0, #2a7a3a .5, #12482c 1', 0, 0, 1, 0))

    def blossoms(self, x, y, r):
        """Over a wall."""
        chance = random.Random(x)
        cloud = ''.join(circle(round(chance.gauss(x, r / 2)), round(chance.gauss(y, r * 0.3)), chance.randrange(5, 10)) for _ in range(26))
        self.pic.path(cloud, '#5a1a7a' if self.night else '#c81a7a', transform='translate(2 5)')
        self.pic.path(cloud, '#b04ac0' if self.night else '#ff5ab0')
