"""A small pen for the game's pictures: paths, gradients that are made when used, and the one way we model a shape.

Light comes from above. Every shape has a thick plum outline, a gradient, a bright rim at the top, a warm one at the
bottom, and a soft gloss. Gradients do nearly all of it; filters are for soft shadows only, as they are slow to draw.
"""
import json
import math
import os
import re
from contextlib import contextmanager

INK = '#2a0944'

# Stops from top to bottom: colour[/opacity] place.
GRADIENTS = {
    'gold': '#fff6bf 0, #ffdf57 .22, #ffb91f .52, #e9800f .8, #ffc24a 1',
    'gold_back': '#a8500b 0, #d9800f .35, #ffd75a .75, #fff3b5 1',
    'gold_deep': '#c4670c 0, #7d330a 1',
    'gold_pale': '#fffbe6 0, #ffeb9a .45, #ffcf4d 1',
    'purple': '#c77dff 0, #9238ee .4, #6318bd .8, #8a3fe0 1',
    'purple_deep': '#5a1ea6 0, #31086b 1',
    'pink': '#ffb3ec 0, #ff5cc8 .4, #d81b97 .82, #ff6fd0 1',
    'red': '#ffa08c 0, #ff4a55 .35, #d3122f .8, #ff5b5b 1',
    'red_deep': '#a80d2c 0, #5e0522 1',
    'green': '#d6ff70 0, #6fe03a .35, #1fa32a .8, #63d94a 1',
    'green_deep': '#12802a 0, #07481f 1',
    'blue': '#b5f1ff 0, #45bdff .38, #1767dd .82, #4db2ff 1',
    'blue_deep': '#1450b8 0, #0b2470 1',
    'steel': '#ffffff 0, #dcd3f2 .35, #9d8cc9 .78, #d9cdf5 1',
    'steel_deep': '#7d6cae 0, #43306f 1',
    'pearl': '#ffffff 0, #fff4dc .55, #ffd9a0 1',
    'rim': '#fff/.95 0, #fff/.25 .3, #fff/0 .5, #fff/0 .8, #ffe6a8/.5 1',
    'gloss': '#fff/.75 0, #fff/.12 1',
}


def number(value):
    text = f'{value:.2f}'.rstrip('0').rstrip('.') if isinstance(value, float) else str(value)
    return '0' if text == '-0' else text


# --- Paths ---------------------------------------------------------------------------------------------------------


def polygon(points):
    return 'M' + 'L'.join(f'{number(float(x))} {number(float(y))}' for x, y in points) + 'Z'


def rounded(points, radius):
    """A polygon with round corners; the radius may be one for all corners or a list."""
    count = len(points)
    radii = radius if isinstance(radius, (list, tuple)) else [radius] * count
    parts = []
    for i, (x, y) in enumerate(points):
        ends = []
        for ox, oy in (points[i - 1], points[(i + 1) % count]):
            length = math.hypot(ox - x, oy - y)
            share = min(radii[i] / length, 0.5) if length else 0
            ends.append((x + (ox - x) * share, y + (oy - y) * share))
        (ax, ay), (bx, by) = ends
        parts.append(f'{"L" if parts else "M"}{ax:.1f} {ay:.1f}Q{x:.1f} {y:.1f} {bx:.1f} {by:.1f}')
    return ''.join(parts) + 'Z'


def circle(cx, cy, r, ry=None):
    ry = ry or r
    return (
        f'M{number(float(cx - r))} {number(float(cy))}a{number(float(r))} {number(float(ry))} 0 1 1 '
        f'{number(float(2 * r))} 0a{number(float(r))} {number(float(ry))} 0 1 1 {number(float(-2 * r))} 0Z'
    )


def box(x, y, width, height, r=0):
    r = min(r, width / 2, height / 2)
    if not r:
        return f'M{number(x)} {number(y)}h{number(width)}v{number(height)}h{number(-width)}Z'
    n = number
    return (
        f'M{n(x + r)} {n(y)}h{n(width - 2 * r)}a{n(r)} {n(r)} 0 0 1 {n(r)} {n(r)}v{n(height - 2 * r)}'
        f'a{n(r)} {n(r)} 0 0 1 {n(-r)} {n(r)}h{n(2 * r - width)}a{n(r)} {n(r)} 0 0 1 {n(-r)} {n(-r)}'
        f'v{n(2 * r - height)}a{n(r)} {n(r)} 0 0 1 {n(r)} {n(-r)}Z'
    )


def star(cx, cy, outer, inner, points=5, radius=0, turn=0):
    corners = []
    for i in range(points * 2):
        angle = math.radians(turn - 90 + i * 180 / points)
        length = inner if i % 2 else outer
        corners.append((cx + math.cos(angle) * length, cy + math.sin(angle) * length))
    return rounded(corners, [radius, radius * 0.4] * points) if radius else polygon(corners)


def sparkle(cx, cy, size, waist=0.1):
    """A twinkle of light: four thin points."""
    w = size * waist
    return (
        f'M{cx:.1f} {cy - size:.1f}Q{cx + w:.1f} {cy - w:.1f} {cx + size:.1f} {cy:.1f}'
        f'Q{cx + w:.1f} {cy + w:.1f} {cx:.1f} {cy + size:.1f}Q{cx - w:.1f} {cy + w:.1f} {cx - size:.1f} {cy:.1f}'
        f'Q{cx - w:.1f} {cy - w:.1f} {cx:.1f} {cy - size:.1f}Z'
    )


def points_of(path):
    """The commands of an absolute path, H and V turned into L."""
    x = y = 0.0
    commands = []
    for letter, rest in re.findall(r'([MLHVQCZ])([^MLHVQCZ]*)', path):
        values = [float(v) for v in re.findall(r'-?\d*\.?\d+', rest)]
        if letter == 'H':
            letter, values = 'L', [values[0], y]
        elif letter == 'V':
            letter, values = 'L', [x, values[0]]
        if values:
            x, y = values[-2:]
        commands.append((letter, list(zip(values[::2], values[1::2]))))
    return commands


def bent(path, bend):
    """The path with every point sent through bend(x, y); long lines are cut, so that they bend too."""
    out = []
    last = (0, 0)
    for letter, points in points_of(path):
        if letter == 'L':
            steps = max(1, int(math.dist(last, points[0]) / 60))
            for i in range(1, steps + 1):
                x, y = (a + (b - a) * i / steps for a, b in zip(last, points[0]))
                out.append('L%.1f %.1f' % bend(x, y))
        else:
            out.append(letter + ' '.join('%.1f %.1f' % bend(*p) for p in points))
        if points:
            last = points[-1]
    return ''.join(out)


with open(os.path.join(os.path.dirname(__file__), 'letters.json')) as file:
    LETTERS = json.load(file)


def word(text, face, size, cx, base, spacing=0):
    """One path for each letter, the word centred on cx and standing on base."""
    scale = size / 1000
    width = 0
    for c in text:  # sum() would round otherwise from Python 3.12 on
        width += LETTERS[face][c][0] * scale + spacing
    x = cx - (width - spacing) / 2
    paths = []
    for c in text:
        advance, outline = LETTERS[face][c]
        paths.append(bent(outline, lambda px, py, x=x: (x + px * scale, base + py * scale)))
        x += advance * scale + spacing
    return paths


def fitted(text, face, x, y, width, height, spacing=0):
    """The letters as one path, stretched to fill a box."""
    path = ''.join(word(text, face, 1000, 0, 0, spacing))
    every = [p for _, points in points_of(path) for p in points]
    left, right = min(p[0] for p in every), max(p[0] for p in every)
    top, bottom = min(p[1] for p in every), max(p[1] for p in every)
    return bent(
        path, lambda px, py: (x + (px - left) * width / (right - left), y + (py - top) * height / (bottom - top))
    )


def fade_paint(attributes):
    """Lets a single paint carry the opacity: the shape's own makes the game draw it on a layer as large as the picture."""
    has_fill, has_stroke = attributes.get('fill') != 'none', 'stroke' in attributes
    if 'opacity' not in attributes or 'filter' in attributes or has_fill == has_stroke:
        return attributes
    paint = 'fill_opacity' if has_fill else 'stroke_opacity'
    return {paint if key == 'opacity' else key: value for key, value in attributes.items()}


# --- Pictures ------------------------------------------------------------------------------------------------------


class Picture:
    soft = False  # nothing in it is sharp: the game never draws it larger than it is, and stretches it instead

    def __init__(self, width, height):
        self.width, self.height = width, height
        self._lines, self._defs, self._names = [], [], {}
        self._depth = 1

    # Elements.

    def _tag(self, tag, attributes, end='/>'):
        if tag == 'path':
            attributes = fade_paint(attributes)
        text = ''.join(
            f' {key.rstrip("_").replace("_", "-")}="{self._value(key, value)}"'
            for key, value in attributes.items()
            if value is not None
        )
        self._lines.append('  ' * self._depth + f'<{tag}{text}{end}')

    def _value(self, key, value):
        if key in ('fill', 'stroke') and value in GRADIENTS:
            return self.linear(GRADIENTS[value], name=value)
        return number(value) if isinstance(value, (int, float)) else value

    def path(self, d, fill=None, **more):
        self._tag('path', {'d': d, 'fill': fill, **more})

    def line(self, d, stroke, width, **more):
        self._tag(
            'path',
            {
                'd': d,
                'fill': 'none',
                'stroke': stroke,
                'stroke_width': width,
                'stroke_linecap': 'round',
                'stroke_linejoin': 'round',
                **more,
            },
        )

    @contextmanager
    def group(self, **attributes):
        self._tag('g', attributes, '>')
        self._depth += 1
        yield
        self._depth -= 1
        self._lines.append('  ' * self._depth + '</g>')

    def at(self, x, y, scale=1, turn=0):
        move = f'translate({number(x)} {number(y)})'
        move += f' rotate({number(turn)})' if turn else ''
        move += f' scale({number(scale)})' if scale != 1 else ''
        return self.group(transform=move)

    def inside(self, d):
        return self.group(clip_path=self._define('clip', f'<clipPath id="@"><path d="{d}"/></clipPath>'))

    # Definitions, each made once; @ stands for the name.

    def _define(self, kind, text, name=None):
        if text not in self._names:
            count = sum(1 for other in self._names.values() if other.startswith(kind))
            self._names[text] = name or f'{kind}{count + 1}'
            self._defs.append(text.replace('@', self._names[text]))
        return f'url(#{self._names[text]})'

    def _gradient(self, kind, spec, where, absolute, name=None):
        stops = ''
        for stop in spec.split(','):
            colour, place = stop.split()
            colour, _, opacity = colour.partition('/')
            stops += f'<stop offset="{place}" stop-color="{colour}"'
            stops += f' stop-opacity="{opacity}"/>' if opacity else '/>'
        where = ''.join(f' {key}="{number(value)}"' for key, value in where.items())
        where += ' gradientUnits="userSpaceOnUse"' if absolute else ''
        return self._define(
            'shade' if kind == 'linear' else 'light', f'<{kind}Gradient id="@"{where}>{stops}</{kind}Gradient>', name
        )

    def linear(self, spec, x1=0, y1=0, x2=0, y2=1, absolute=False, name=None):
        return self._gradient('linear', spec, {'x1': x1, 'y1': y1, 'x2': x2, 'y2': y2}, absolute, name)

    def radial(self, spec, cx=0.5, cy=0.5, r=0.5, absolute=False, **more):
        return self._gradient('radial', spec, {'cx': cx, 'cy': cy, 'r': r, **more}, absolute)

    def blur(self, amount, margin=0.2):
        size = number(1 + 2 * margin)
        return self._define(
            'blur',
            f'<filter id="@" x="{number(-margin)}" y="{number(-margin)}" width="{size}" '
            f'height="{size}"><feGaussianBlur stdDeviation="{number(amount)}"/></filter>',
        )

    # How we model things.

    def shadow(self, d, drop=6, soft=4, opacity=0.5, ink=6):
        self.path(
            d,
            '#14002b',
            stroke='#14002b',
            stroke_width=ink,
            stroke_linejoin='round',
            opacity=opacity,
            transform=f'translate(0 {number(drop)})',
            filter=self.blur(soft),
        )

    def outline(self, d, ink=5, colour=INK):
        self.path(d, colour, stroke=colour, stroke_width=2 * ink, stroke_linejoin='round')

    def solid(self, d, fill, ink=5, rim=3, rim_fill='rim', rule=None):
        """A shape with its outline, its colour and light along its inner edge."""
        if ink:
            self.outline(d, ink)
        self.path(d, fill, fill_rule=rule)
        if rim:
            with self.inside(d):
                self.path(d, 'none', stroke=rim_fill, stroke_width=2 * rim)

    def gloss(self, d, cx, cy, rx, ry, strength=1):
        """The reflection of the light above: an ellipse cut to the shape."""
        with self.inside(d):
            self.path(circle(cx, cy, rx, ry), 'gloss', opacity=strength if strength != 1 else None)

    def glow(self, cx, cy, r, colour='#ffe9a3', strength=1, ry=None):
        fill = self.radial(
            f'{colour}/{number(.95 * strength)} 0, {colour}/{number(.45 * strength)} .3, '
            f'{colour}/{number(.12 * strength)} .65, {colour}/0 1'
        )
        self.path(circle(cx, cy, r, ry), fill)

    def twinkle(self, cx, cy, size, colour='#fff'):
        self.glow(cx, cy, size * 0.8, strength=0.8)
        self.path(sparkle(cx, cy, size), colour)

    def text(self, borders=None):
        soft = ' class="soft"' if self.soft else ''
        sliced = ' data-borders="{} {} {} {}"'.format(*borders) if borders else ''
        head = (
            f'<svg xmlns="http://www.w3.org/2000/svg" width="{self.width}" height="{self.height}" '
            f'viewBox="0 0 {self.width} {self.height}"{soft}{sliced}>'
        )
        defs = ['  <defs>'] + ['    ' + d for d in self._defs] + ['  </defs>'] if self._defs else []
        return '\n'.join([head] + defs + self._lines + ['</svg>', ''])


# --- The list of pictures ------------------------------------------------------------------------------------------

PICTURES = {}
TEMPLATES = {}  # that go with pictures: by their path in content/, the function that gives the text


def picture(name, width, height, slices=None, *arguments):
    """Marks a function as the maker of a picture. Slices are the borders left, top, right, bottom that never stretch."""

    def mark(make):
        PICTURES[name] = (make, width, height, slices, arguments)
        return make

    return mark
