"""From a machine's short description: its backdrops, frame, title, tile and symbols, and the template that holds them.

    machine = Machine(1117, 'Honey Hollow', colour='#f0a020', glass='#3a1c06', accent='#7ee04a')

    @machine.backdrop
    def backdrop(pic, free): ...                # free: as it looks during free spins

    @machine.picture(6, 'Bee', '#45bdff')       # likewise wild, scatter, bonus, jackpot, and bare for all the rest
    def bee(pic): ...                           # around 0, 0, within 80 to each side

The pictures are "1117/frame", "1117/symbol_6" and so on; the template is "1117/Machine". Numbers are those of the
machine's rules in desk/game/slots/machines/. In a machine's scene 100 pixels are one unit.
"""
from dataclasses import dataclass, field

from draw import INK, TEMPLATES, box, circle, fitted, picture
from machines import scenery
from machines.brush import ball, behind_words, both_sides, burst, darker, label, lettering, lighter, plaque, rays, shades
from machines.cards import CARDS, draw_card

MACHINES = []
WINDOW_Y = -52  # of the window's middle, between the top bar and the controls
MARGIN = 130  # around the window, in the picture of the frame


@dataclass
class Symbol:
    name: str
    kind: str = 'normal'  # or scatter, bonus, jackpot, wild
    frequency: int = 6  # how often it passes by while the reels turn
    fields: dict = field(default_factory=dict)  # of its SlotSymbol
    inside: str = ''  # further objects, as XML
    is_drawn: bool = True
    reels: tuple = ()  # on which it passes by, from 0; none: on all


class Machine:
    def __init__(
        self,
        id,
        title,
        colour,
        glass,
        accent,
        metal='gold',
        face='swash',
        studs='gems',
        reels=5,
        rows=3,
        cell=None,
        cards=True,
        classic=False,
        tune=None,
        board=None,
        crowned=False,
    ):
        """Colours: of the frame, behind the symbols, of title and lights; of the pop-ups, if not the frame's.
        Studs: 'gems', 'bulbs' or 'notches'. Classic: every other row is blank.
        Crowned: jackpots stand above the reels, and the title is a smaller sign above their right half; 1.2: a larger one, where
        the camera stands further away. Tune: see tools/sounds/tunes.py."""
        self.id, self.title, self.tune, self.board = id, title, tune or {}, board or colour
        self.colour, self.glass, self.accent, self.metal, self.face, self.studs = (
            colour,
            glass,
            accent,
            metal,
            face,
            studs,
        )
        self.reels, self.rows, self.classic, self.crowned = reels, rows, classic, crowned
        self.cell = cell or (min(1180 // reels, 280), 624 // rows)
        self.width, self.height = self.cell[0] * reels, self.cell[1] * rows
        self.scale = min(self.cell[0], self.cell[1] * (1.75 if classic else 1)) / 206  # of the symbols
        self.symbols, self._ornament, self._backdrop, self._hero = {}, None, None, None
        self._beside, self._has_companion = lambda pic, free: None, False
        MACHINES.append(self)

        self.extra('frame', self.width + 2 * MARGIN, self.height + 2 * MARGIN)(self._draw_frame)
        self.extra('glass', self.width, self.height)(self._draw_glass)
        self.extra('title', *((350, 80) if crowned else (760, 170)))(self._draw_title)
        self.extra('winbox', self.cell[0] + 40, round(206 * self.scale) + 40)(self._draw_glow)
        self.extra('anticipation', self.cell[0] + 40, self.height + 40)(self._draw_glow)
        picture(f'slotsIcons/icon_{id}', 360, 560)(self._draw_tile)
        TEMPLATES[f'packages/machines/{id}/templates/Machine.xml'] = self._template
        for number, card in enumerate(CARDS if cards else (), 1):
            self.card(number, card)

    # --- What a description says

    def extra(self, name, width, height):
        """Any further picture of the package, drawn around 0, 0."""

        def mark(draw):
            def centred(pic):
                with pic.at(width / 2, height / 2):
                    draw(pic)

            picture(f'packages/machines/{self.id}/{self.id}/{name}', width, height)(centred)
            return draw

        return mark

    def backdrop(self, draw):
        def whole(pic, free):
            pic.soft = True
            draw(pic, free)
            self._beside(pic, free)
            scenery.vignette(pic)

        for name, free in (('backdrop', False), ('backdrop_free', True)):
            picture(f'packages/machines/{self.id}/{self.id}/{name}', scenery.WIDTH, scenery.HEIGHT, None, free)(whole)
        self._backdrop = draw
        return draw

    def beside(self, draw):
        """What stands beside the reels, around x 452 and 1480 and above y 760. The tile has only the backdrop."""
        self._beside = draw
        return draw

    def companion(self, draw):
        """Stands on the right of the reels and lives a little, within 380 x 480. See bodies.py."""
        self._has_companion = True
        return self.extra('companion', 380, 480)(draw)

    def ornament(self, draw):
        """Stands on the middle of the frame's left side, and mirrored on its right. It may reach out by 100, but only by 46
        between -195 and -10, where widgets open."""
        self._ornament = draw
        return draw

    def hero(self, draw):
        """The figure on the lobby's tile."""
        self._hero = draw
        return draw

    def bare(self, number, name, kind='normal', frequency=6, inside='', reels=(), grown=1, **fields):
        """A symbol that is only what is drawn, within 100 to each side once it has grown."""
        self.symbols[number] = Symbol(name, kind, frequency, fields, inside, reels=reels)

        def mark(draw):
            def larger(pic):
                with pic.at(0, 0, grown):
                    draw(pic)

            self.extra(f'symbol_{number}', 206, 206)(draw if grown == 1 else larger)
            return draw

        return mark

    def unseen(self, number, name='Empty', frequency=0, inside='', **fields):
        """A symbol without a picture of its own."""
        self.symbols[number] = Symbol(name, 'normal', frequency, fields, inside, False)

    def picture(self, number, name, colour, **more):
        def dress(pic, draw):
            plaque(pic, colour, self.metal)
            with pic.at(0, 0, 1.08):
                draw(pic)
            pic.twinkle(78, -80, 16)

        return self._dressed(dress, number, name, **{'frequency': 4, **more})

    def wild(self, number, colour, word='WILD', **more):
        return self._special(number, 'wild', word, colour, 14, isWild=True, **more)

    def scatter(self, number, colour, word='FREE SPINS', **more):
        return self._special(number, 'scatter', word, colour, 8, **more)

    def bonus(self, number, colour, word='BONUS', **more):
        return self._special(number, 'bonus', word, colour, 20, **{'reels': (0, 2, 4), **more})

    def jackpot(self, number, colour, word='JACKPOT', **more):
        return self._special(number, 'jackpot', word, colour, 11, **more)

    def _special(self, number, kind, word, colour, points, **more):
        def dress(pic, draw):
            burst(pic, colour, self.metal, points)
            with pic.at(0, -18, 0.86):
                draw(pic)
            label(pic, word, colour)
            pic.twinkle(58, -68, 18)

        return self._dressed(dress, number, word.title(), kind=kind, **{'frequency': 2, **more})

    def _dressed(self, dress, number, name, **more):
        def mark(draw):
            self.bare(number, name, **more)(lambda pic: dress(pic, draw))
            return draw

        return mark

    def card(self, number, text):
        """See machines/cards.py."""
        self.bare(number, text)(lambda pic: draw_card(pic, self.id, text))

    # --- The cabinet

    def _window(self, grown=0, radius=0):
        return box(
            -self.width / 2 - grown, -self.height / 2 - grown, self.width + 2 * grown, self.height + 2 * grown, radius
        )

    def _draw_glass(self, pic):
        dark, (step, _) = darker(self.glass, 0.55), self.cell
        pic.path(
            self._window(),
            pic.linear(f'{dark} 0, {self.glass} .3, {lighter(self.glass, .12)} .5, {self.glass} .7, {dark} 1'),
        )
        for reel in range(self.reels):
            x = reel * step - self.width / 2
            pic.path(
                box(x, -self.height / 2, step, self.height),
                pic.linear('#12001f/.5 0, #12001f/0 .1, #12001f/0 .9, #12001f/.5 1', 0, 0, 1, 0),
            )
            if reel:
                pic.path(box(x - 2.5, -self.height / 2, 5, self.height), pic.linear(shades(self.metal)))

    def _draw_frame(self, pic):
        right, bottom, metal = self.width / 2, self.height / 2, pic.linear(shades(self.metal))
        pic.path(self._window(), pic.linear('#12001f/.55 0, #12001f/0 .05, #12001f/0 .95, #12001f/.55 1'))
        rings = (
            (30, 62, 48, INK),
            (50, 12, 62, metal),
            (29, 28, 44, pic.linear(shades(self.colour))),
            (39, 3, 52, '#ffffff55'),
            (9, 10, 24, metal),
            (2, 4, 18, INK),
        )
        for grown, width, radius, fill in rings:
            pic.path(self._window(grown, radius), 'none', stroke=fill, stroke_width=width)
        across, down = self.reels * (1 if self.studs == 'gems' else 4), 3 if self.studs == 'gems' else 10
        sides = (1,) if self.crowned else (-1, 1)  # jackpots would half cover what decorates the top
        places = [(self.width * (i / across - 0.5), y * (bottom + 29)) for i in range(1, across) for y in sides]
        places += [(x * (right + 29), self.height * (i / down - 0.5)) for i in range(1, down) for x in (-1, 1)]
        for x, y in places:
            self._draw_stud(pic, round(x), round(y))
        for _ in both_sides(pic):
            for y in sides:
                pic.solid(circle(-right - 22, y * (bottom + 22), 32), metal, 5, 3)
                ball(pic, -right - 22, y * (bottom + 22), 19, self.accent, 3)
            if self._ornament:
                with pic.at(-right - 36, 0):
                    self._ornament(pic)

    def _draw_stud(self, pic, x, y):
        if self.studs == 'bulbs':
            pic.glow(x, y, 26, lighter(self.accent), 0.9)
            pic.path(circle(x, y, 8), '#fffbe6', stroke=self.accent, stroke_width=2)
        elif self.studs == 'notches':
            pic.path(f'M{x - 13} {y}l13 -11l13 11l-13 11Z', self.accent, stroke=INK, stroke_width=3)
        else:
            pic.solid(f'M{x - 28} {y}l28 -22l28 22l-28 22Z', pic.linear(shades(self.metal)), 3, 0)
            ball(pic, x, y, 10, self.accent, 2)

    def _draw_title(self, pic):
        with pic.at(0, 0, 0.46 if self.crowned else 1):
            self._draw_letters_of_title(pic)

    def _draw_letters_of_title(self, pic):
        text = self.title if self.face == 'swash' else self.title.upper()
        width = min(640, 58 * len(text))
        pic.glow(0, 0, 380, self.accent, 0.8, 84)
        lettering(
            pic,
            fitted(text, self.face, -width / 2, -58, width, 116 if self.face == 'swash' else 96, 25),
            self.accent,
            self.metal,
            20,
        )
        pic.twinkle(-width / 2 + 14, -44, 24)
        pic.twinkle(width / 2 - 30, 30, 18)

    def _draw_glow(self, pic):
        edge = box(26 - pic.width / 2, 26 - pic.height / 2, pic.width - 52, pic.height - 52, 24)
        for width, opacity in ((44, 0.12), (32, 0.18), (22, 0.3), (13, 0.9)):
            pic.line(edge, '#ffc22b', width, opacity=opacity)
        pic.line(edge, '#fffbe0', 6)
        for side in (1, -1):
            pic.twinkle(side * (pic.width / 2 - 32), side * (32 - pic.height / 2), 26)

    def _draw_tile(self, pic):
        with pic.inside(box(0, 0, 360, 560, 36)):
            with pic.at(-50, -30, 0.66):
                self._backdrop(pic, False)
            rays(pic, 180, 262, 300, lighter(self.accent), 14, 0.7)
            pic.glow(180, 262, 200, lighter(self.accent), 0.8)
            with pic.at(180, 262, 1.85):
                self._hero(pic)
            for x, y, size in ((56, 130, 22), (306, 170, 16), (296, 400, 24)):
                pic.twinkle(x, y, size)

    # --- The template

    def _symbol_template(self, number, symbol):
        sprite = f'{self.id}/symbol_{number}' if symbol.is_drawn else 'Machines/no_symbol'
        fields = ''.join(f' {key}="{_text(value)}"' for key, value in symbol.fields.items())
        head = f'  <sprite name="{self.id}/Symbol_{number:02}" extends="Machines/Symbol" sprite="{sprite}" scale="{self.scale:.3f}"{fields}'
        return head + (f'>\n    {symbol.inside}\n  </sprite>' if symbol.inside else '/>')

    def _banner(self):
        """What announces the free spins: in the machine's colour, between two of the symbols that win them."""
        yield f'<image name="plate" color="{self.board}"/>'
        yield f'<image name="rays" color="{lighter(self.board, .6)}"/>'
        for number, symbol in self.symbols.items():
            if symbol.kind == 'scatter' and symbol.is_drawn:
                yield from (f'<image name="{side}Emblem" sprite="{self.id}/symbol_{number}"/>' for side in ('left', 'right'))
                break

    def _template(self):
        id, size = self.id, 206 * self.scale
        symbols = [
            self.symbols.get(number, Symbol('None', frequency=0, is_drawn=False))
            for number in range(max(self.symbols) + 1)
        ]
        listed = lambda values: ', '.join(_text(value) for value in values)
        frequencies = listed(symbol.frequency for symbol in symbols)
        settings = {
            'gameId': id,
            'numberOfReels': self.reels,
            'reelHeight': self.rows + 4,
            'isClassic': self.classic,
            'horizontalReelPaddingPercent': f'{100 * (self.cell[0] / size - 1):.2f}',
            'verticalSymbolPaddingPercent': f'{100 * (self.cell[1] / size - 1):.2f}',
            'symbolPrefabs': listed(f'{id}/Symbol_{number:02}' for number in range(len(symbols))),
            'symbolFrequencies': frequencies,
            'symbolFreeSpinsFrequencies': frequencies,
            'symbolSetNames': listed(symbol.name for symbol in symbols[1:]),
            'lineboxPrefab': f'{id}/WinBox',
            'ReelAnticipationPrefab': f'{id}/Anticipation',
            'Paytable': f'{id}/PaytableLook',
            'FreeSpins': f'{id}/FreeSpinsLook',
            'ReFreeSpins': f'{id}/FreeSpinsAgainLook',
        }
        bonus, board = '', ''
        for symbol in symbols:
            if symbol.kind == 'bonus' and symbol.reels:
                settings['BonusGame'] = f'{id}/PickBoardLook'
                reels = listed(reel in symbol.reels for reel in range(self.reels))
                bonus = f'\n      <BonusGameConfig MinValue="2" ReelsParticipating="{reels}"/>'
                board = f'''
  <popup name="{id}/PickBoardLook" extends="Slots/PickBoard" endPopupParent="{id}/BonusEndLook">
    <image name="plate" color="{self.board}"/>
    <object name="startPopupParent"><image name="startPlate" color="{self.board}"/></object>
  </popup>'''
        flags = lambda symbol: ''.join(
            f' {key}="true"' for key in ('isWild', 'isLong', 'isEmpty', 'isSticky') if symbol.fields.get(key)
        )
        by_reel = ' perReelFrequency="true" perReelFreeSpinsFrequency="true"'
        on_reels = lambda symbol: listed(symbol.frequency * (reel in symbol.reels) for reel in range(self.reels))
        strips = [f'<entry freq="{on_reels(symbol)}"/>' for symbol in symbols]
        info = [
            f'<entry symbolIndex="{number}"{flags(symbol)}{by_reel * bool(symbol.reels)}/>'
            for number, symbol in enumerate(symbols)
        ]
        sets = [
            f'<entry typeofSet="{symbol.kind}" symbols="{number}"/>' for number, symbol in enumerate(symbols) if number
        ]
        lines = lambda items, depth: ('\n' + ' ' * depth).join(items)
        tables = ('reelFrequencies', 'reelFreeSpinsFrequencies') if any(symbol.reels for symbol in symbols) else ()
        # Between top bar and crown there is little room; a tablet has more.
        size = 1.2 * self.crowned
        grown = 1.754 / (size or 1)
        small = f'x="4.1" y="4.13" scale="{size:.2f}" component="TabletScaler FadeGroup GivesWay" xScaleFacor="{grown:.2f}" yScaleFacor="{grown:.2f}" shift="-4.1 0.23"'
        place = small if self.crowned else f'y="{(WINDOW_Y + self.height / 2 + 88) / 100}"'
        companion = f'\n      <sprite name="Companion" extends="Machines/Companion" sprite="{id}/companion"/>' * self._has_companion
        tables = ''.join(f'\n      <{name}>\n        {lines(strips, 8)}\n      </{name}>' for name in tables)
        return f'''<!-- Written by tools/pictures/machines/m{id}.py. -->
<templates>
  <scene name="{id}/Machine" extends="Machines/Base">
    <object name="SlotMachine" {lines((f'{key}="{_text(value)}"' for key, value in settings.items()), 12)}>
      <symbolInfo>
        {lines(info, 8)}
      </symbolInfo>
      <symbolSets>
        {lines(sets, 8)}
      </symbolSets>{tables}{bonus}
      <sprite name="Backdrop" sprite="{id}/backdrop"/>
      <sprite name="FreeSpinsBg" sprite="{id}/backdrop_free"/>
      <particles name="Dust" color="{lighter(self.accent)}99"/>
      <sprite name="GameMask" sprite="{id}/glass"/>
      <object name="SymbolsMask" width="{self.width / 100}" height="{self.height / 100}"/>
      <object name="reelCenter" x="{(1 - self.reels % 2) * self.cell[0] / 200}" y="{(WINDOW_Y + (1 - self.rows % 2) * self.cell[1] / 2) / 100}"/>
      <sprite name="Frame" sprite="{id}/frame"/>
      <sprite name="Title" sprite="{id}/title" {place}/>{companion}
      <object name="Music" component="GameSounds">
        <soundsList>
          <entry name="bgMusic" type="bgMusic" audioclip="{id}/tune" loop="true" isMusic="true" AudioType="Music"/>
          <entry name="freeSpinsBg" type="freeSpinsBg" audioclip="{id}/tune_free" loop="true" isMusic="true" AudioType="Music"/>
          <entry name="welcome" type="welcome" audioclip="{id}/greeting"/>
          <entry name="win1" audioclip="{id}/win_1"/>
          <entry name="win2" audioclip="{id}/win_2"/>
          <entry name="win3" audioclip="{id}/win_3"/>
          <entry name="win4" audioclip="{id}/win_4"/>
        </soundsList>
      </object>
    </object>
  </scene>

  <popup name="{id}/PaytableLook" extends="Slots/Paytable"><image name="plate" color="{behind_words(self.board)}"/></popup>
  <popup name="{id}/FreeSpinsLook" extends="Slots/FreeSpinsStart">
    {lines(self._banner(), 4)}
  </popup>
  <popup name="{id}/FreeSpinsAgainLook" extends="Slots/FreeSpinsAgain">
    {lines(self._banner(), 4)}
  </popup>
  <popup name="{id}/BonusEndLook" extends="Slots/BonusEnd"><image name="plate" color="{self.board}"/></popup>{board}
  <sprite name="{id}/WinBox" extends="Machines/Glow" sprite="{id}/winbox"/>
  <sprite name="{id}/Anticipation" extends="Machines/Glow" sprite="{id}/anticipation" layer="Gameplay 12"/>
{lines((self._symbol_template(number, symbol) for number, symbol in enumerate(symbols)), 0)}
</templates>
'''


def _text(value):
    return str(value).lower() if isinstance(value, bool) else str(value)


@picture('Machines/no_symbol', 206, 206)
def no_symbol(pic):
    pic.soft = True
