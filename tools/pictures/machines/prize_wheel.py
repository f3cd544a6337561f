"""What the machines with a prize wheel share: their classic symbols, the wheel, and the templates that hold it.

"1158/Wheel" lays the wheel and the pay table over "1158/Machine"; "1158/Paytable" is the table's pop-up.
"""
import math

from draw import INK, TEMPLATES, circle, fitted
from machines.brush import around, ball, darker, label, lettering, lighter, paint, shades, shine, words
from machines.cabinet import Machine

WEDGES, RADIUS = 24, 350
HEIGHT = 12.6  # of the wheel's middle above the reels', in units
BARS = [('Bar3', (5, 5, 5)), ('Bar2', (4, 4, 4)), ('Bar1', (3, 3, 3)), ('AnyBar', (3, 4, 5))]
CHERRIES = [('CherryX3', (2, 2, 2)), ('CherryX2', (2, 2)), ('CherryX1', (2,))]


def sector(first, last, r=RADIUS):
    """From one wedge's left edge to another's right edge; wedge 1 is at the top."""
    a, b = (math.radians(15 * (index - 1)) for index in (first - 0.5, last + 0.5))
    return (
        f'M0 0L{r * math.sin(a):.1f} {-r * math.cos(a):.1f}A{r} {r} 0 0 1 {r * math.sin(b):.1f} {-r * math.cos(b):.1f}Z'
    )


class WheelMachine(Machine):
    """A description adds the wild (1) and the top symbol (7), and draws cherries, bars, seven and wheel in its own way."""

    def __init__(self, id, title, wedges, bars, jackpot_of='', namespace='', **looks):
        super().__init__(id, title, reels=3, rows=5, cell=(250, 112), cards=False, classic=True, **looks)
        self.wedges, self.paytable = wedges, f'{namespace}Paytable_{id}'
        self.bars = bars  # their colours, from the single one
        self.jackpot_of = jackpot_of  # three of these; without them there is none
        self.has_jackpot = bool(jackpot_of)
        self.classes = f'{namespace}SlotGame_{id}' + f' {namespace}SlotOverrides_{id}' * self.has_jackpot
        top = [('WOW', (7, 7, 7))] if self.has_jackpot else [('Wild', (1, 1, 1)), ('Diamond', (7, 7, 7))]
        self.pays = top + [('Seven', (6, 6, 6))] + BARS + CHERRIES

        self.unseen(9, isEmpty=True)

        self.extra('disc', 2 * RADIUS + 10, 2 * RADIUS + 10)(self._draw_disc)
        self.extra('rim', 860, 860)(self._draw_rim)
        self.extra('lamps', 860, 860)(self._draw_lamps)
        self.extra('pointer', 110, 170)(self._draw_pointer)
        self.extra('hub', 230, 230)(self._draw_hub)
        TEMPLATES[f'packages/machines/{id}/templates/Wheel.xml'] = self._wheel_template

    def cherries(self, draw):
        return self.bare(2, 'Cherry', frequency=3)(draw)

    def bar(self, draw):
        """One sign around 0, 0, 196 wide and as high as it is told. A symbol has one to three of them."""
        for count, colour in enumerate(self.bars, 1):

            @self.bare(2 + count, f'Bar {count}')
            def stack(pic, count=count, colour=colour):
                height = (96, 76, 56)[count - 1]
                for place in range(count):
                    with pic.at(0, (place - (count - 1) / 2) * (height + 6)):
                        draw(pic, height, colour)

            @self.extra(f'listed_{2 + count}', 206, 206)
            def pile(pic, count=count, colour=colour):
                """In a list they are small: there one lies on the others, and can be read."""
                for place in range(count):
                    with pic.at(0, (place - (count - 1) / 2) * 26):
                        draw(pic, 104, colour)

        return draw

    def seven(self, draw):
        return self.bare(6, 'Seven', frequency=4)(draw)

    def wheel(self, draw):
        """Above its word."""

        @self.bare(8, 'Wheel', frequency=2, reels=(2,))
        def spin(pic):
            draw(pic)
            label(pic, 'SPIN', self.colour)

        return draw

    def _draw_disc(self, pic):
        def wedge(shape, colour):
            light = f'{darker(colour, .6)} .2, {colour} .62, {lighter(colour, .25)} .9, {darker(colour, .3)} 1'
            pic.path(shape, pic.radial(light, 0, 0, RADIUS, True), stroke='#fff6dc', stroke_width=3)

        for index in range(2, WEDGES):
            wedge(sector(index, index), self.wedges[index % len(self.wedges)])
        wedge(sector(0, 1), '#ffb81f')
        with pic.at(0, 0, 1, -105):
            lettering(pic, fitted('JACKPOT', 'round', 150, -16, 180, 32, 30), '#f0263f', 'pearl', 5)

    def _draw_rim(self, pic):
        metal = pic.linear(shades(self.metal))
        for r, width, fill in (
            (26, 66, INK),
            (49, 11, metal),
            (27, 32, pic.linear(shades(self.colour))),
            (5, 11, metal),
        ):
            pic.path(circle(0, 0, RADIUS + r), 'none', stroke=fill, stroke_width=width)
        for _ in around(pic, WEDGES):
            pic.path(circle(0, -RADIUS - 27, 9), '#fff0c0', stroke=darker(self.colour), stroke_width=2)

    def _draw_lamps(self, pic):
        for _ in around(pic, WEDGES // 2):
            pic.glow(0, -RADIUS - 27, 44, lighter(self.accent))
            pic.path(circle(0, -RADIUS - 27, 11), '#fff')

    def _draw_pointer(self, pic):
        paint(pic, 'M0 58L-38 -14A42 42 0 1 1 38 -14Z', self.metal)
        ball(pic, 0, -24, 20, '#f0263f')

    def _draw_hub(self, pic):
        paint(pic, circle(0, 0, 106), self.metal)
        paint(pic, circle(0, 0, 88), 'green', 3)
        shine(pic, 'M-58 -44Q-30 -76 12 -72')
        words(pic, 'SPIN', 0, 0, 136, 50, '#ffffff', 'green_deep', edge=6)

    # --- The templates

    def _row(self, name, symbols, suffix, x, y, size=70):
        pictures = ''.join(
            f'<image name="symbol{place}" sprite="{self.id}/{"listed" if number in (3, 4, 5) else "symbol"}_{number}" x="{66 * place - 154}" width="{size}" height="{size}"/>'
            for place, number in enumerate(symbols)
        )
        word = '<text name="any" x="52" width="72" height="44" maxSize="30">ANY</text>' * (name == 'AnyBar')
        return (
            f'<object name="{name}" anchor="center" x="{x}" y="{y}" width="380" height="60"{suffix}>{pictures}{word}'
            f'<text name="{name}Pay" extends="PrizeWheel/Pay"/></object>'
        )

    def _wheel_template(self):
        id = self.id
        lines = lambda items, depth: ('\n' + ' ' * depth).join(items)
        entries = lambda field, rows: (f'<entry symbolType="{name}" {field}="{name}Pay"/>' for name, _ in rows)
        wedges = (
            f'<object name="wedge{index}" extends="PrizeWheel/Wedge" rotation="{105 - 15 * index}"'
            + (' active="false"/>' if index == 0 else '/>')
            for index in range(WEDGES)
        )
        pitch = min(66, 600 // len(self.pays))
        tall = pitch * len(self.pays)
        rows = (self._row(*row, '', 0, (tall - pitch) // 2 - pitch * place, pitch + 8) for place, row in enumerate(self.pays))
        listed = self.pays[self.has_jackpot :]
        half = (len(listed) + 1) // 2
        cards = (
            self._row(*row, ' scale="1.5"', -310 + 620 * (place // half), 250 - 100 * (place % half + self.has_jackpot))
            for place, row in enumerate(listed)
        )
        if self.has_jackpot:
            # On a tablet the jackpot stands on the frame, and the title above it.
            title = '\n      <sprite name="Title" component="KeepsShape TabletScaler FadeGroup GivesWay" xScaleFacor="0.82" yScaleFacor="0.82" shift="0 1.62"/>'
            copy = '_isPaytablePopup="true" _jackpotAmountText="jackpot" _betPeyAmountText="WOWPay"'
            top = self._row(*self.pays[0], ' scale="1.5"', -310, 250)
            top += '\n    <text name="jackpot" extends="Slots/Amount" anchor="center" inset="0 0 0 0" x="310" y="236" width="540" height="70" maxSize="56" outline="4 #3A0A08"/>'
            top += f'\n    <text name="jackpotRule" x="310" y="288" width="540" height="40" maxSize="30">Three {self.jackpot_of} at the highest bet win this, or more!</text>'
        else:
            copy, title = 'getFromSlot="true"', ''
            top = '<text name="rule">Pays are multiplied by your bet. WILD stands in for diamonds, sevens and bars, and beside a cherry for another one. SPIN on the line wins a turn of the prize wheel.</text>'
        return f'''<!-- Written by tools/pictures/machines/m{id}.py. -->
<templates>
  <scene name="{id}/Wheel" extends="{id}/Machine">
    <object name="Stage" component="Animator" set="PrizeWheel/Camera"/>
    <object name="SlotMachine" dimsForWins="false" IgnoreBonusGamePrefab="true" ShowPlayingLinesInController="false"
            component="{self.classes}" Paytable="{id}/Paytable"
            CameraAnimator="Stage" SignsBeside="inGamePaytable" SymbolsContainer="SymbolsMask" PaytableAnimator="inGamePaytable"
            JackpotWedgesArray="{', '.join(f'wedge{index}' for index in range(WEDGES))}"
            AmountCategorySymbolSpritesArray="{', '.join(f'PrizeWheel/decal_{letter}' for letter in 'KMBTQES')}">
      <WildGameConfig MinValue="2" ReelsParticipating="false, false, {str(not self.has_jackpot).lower()}" SpecificRows="true" SingleRow="true"/>{title}
      <object name="WheelSounds" extends="PrizeWheel/Sounds"/>
      <object name="Wheel" y="{HEIGHT}" scale="0.01" component="SortingGroup KeepsShape" layer="Gameplay -12">
        <image name="JackpotsAnticipatorObject" extends="Slots/Rays" color="{lighter(self.accent)}" active="false"/>
        <object name="WheelAnimator" component="Animator" set="PrizeWheel/Wheel">
          <image name="WheelTransform" sprite="{id}/disc">
            {lines(wedges, 12)}
          </image>
        </object>
        <object name="WheelWinMasksAnimator" extends="PrizeWheel/Masks"/>
        <image name="rim" sprite="{id}/rim"/>
        <image name="BackLightsAnimator" sprite="{id}/lamps" component="Animator" set="PrizeWheel/Lamps"/>
        <image name="pointer" sprite="{id}/pointer" y="{RADIUS + 22}" scale="0.8">
          <image name="WheelArrowON" sprite="General/glow" width="260" height="260" additive="true"/>
        </image>
        <particles name="ParticlesConfettiUSD" extends="PrizeWheel/Confetti" active="false"/>
      </object>
      <sprite name="WheelSpinButton" sprite="{id}/hub" y="{HEIGHT}" layer="Gameplay -11" component="ButtonCustom TouchBox KeepsShape"
              size="7 7" buttonHitColor="#BBBBBB"/>
      <sprite name="WinButton" extends="PrizeWheel/WinButton" y="{HEIGHT - 2.6:.1f}" active="false"/>
      <object name="Signs">
        <image name="Prize" sprite="SlotUi/well" y="{round(HEIGHT * 100) - 70}" width="860" height="200" active="false"
               component="Animator" first="Appear">
          <text name="PrizeText" extends="Slots/Amount"/>
        </image>
        <image name="Line" sprite="PrizeWheel/line" y="-52"/>
        <image name="PaylineAnimationObject" extends="PrizeWheel/LitLine" active="false"/>
        <image name="inGamePaytable" sprite="SlotUi/meter" color="{self.board}" x="680" y="{214 - tall // 2}" width="420" height="{tall + 50}"
               component="{self.paytable} Animator FadeGroup KeepsShape BesideReels" set="PrizeWheel/Paytable">
          <symbolsTexts>
            {lines(entries('texts', self.pays), 12)}
          </symbolsTexts>
          <image name="frame" sprite="SlotUi/meter_frame" anchor="stretch"/>
          {lines(rows, 10)}
        </image>
      </object>
    </object>
  </scene>

  <popup name="{id}/Paytable" extends="PrizeWheel/Paytable" component="{self.paytable}"
         {copy}>
    <symbolsTexts>
      {lines(entries('textsUI', listed), 6)}
    </symbolsTexts>
    <image name="plate" color="{self.board}"/>
    <image name="wheel" sprite="{id}/symbol_8"/>
    {top}
    {lines(cards, 4)}
  </popup>
</templates>
'''
