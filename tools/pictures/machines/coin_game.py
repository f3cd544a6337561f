"""For machines whose coins stay on the reels: the coins, the huge symbols, and pop-ups in the machine's colours."""
from draw import INK, TEMPLATES, box, circle, picture, star
from machines.brush import burst, darker, label, lighter, shades, words
from machines.cabinet import Machine
from slot_ui import title

JACKPOTS = (('Mini', 14, '#2fc84a'), ('Minor', 15, '#2f8bff'), ('Major', 16, '#b14bff'), ('Grand', 0, '#ff3048'))
WORTH = '<text name="textAmount" extends="CoinGame/Worth"{}/>'

for name, hue in (('MINI', 'green'), ('MINOR', 'ice'), ('MAJOR', 'pink'), ('GRAND', 'gold')):
    picture(f'SlotUi/title_{name.lower()}_jackpot', 1300, 380, None, f'{name} JACKPOT', hue, 140)(title)
picture('SlotUi/title_re_spins', 1300, 380, None, 'RE-SPINS', 'gold', 220)(title)


def disc(pic, colour, metal):
    pic.solid(star(0, 0, 98, 91, 24, 4), pic.linear(shades(metal)), 4, 3)
    light = pic.radial(f'{lighter(colour, .6)} 0, {colour} .6, {darker(colour, .45)} 1', 0.5, 0.36, 0.64)
    pic.path(circle(0, 0, 79), light, stroke=INK, stroke_width=4)
    pic.gloss(circle(0, 0, 77), 0, -58, 62, 34, 0.6)


class ThemedMachine(Machine):
    """Has pop-ups of its own. `popups` takes further templates, as XML."""

    def __init__(self, *description, **more):
        super().__init__(*description, **more)
        self.rules = ''
        self.popups = [self._paytable]
        TEMPLATES[f'packages/machines/{self.id}/templates/Popups.xml'] = self._popups

    def _popups(self):
        parts = '\n'.join(part() for part in self.popups)
        return f'<!-- Written by tools/pictures/machines/coin_game.py. -->\n<templates>\n{parts}\n</templates>\n'

    def _paytable(self):
        return f'  <popup name="{self.id}/Paytable" extends="{self.id}/PaytableLook"{self.rules}/>'


class CoinMachine(ThemedMachine):
    def __init__(self, *description, **more):
        super().__init__(*description, **more)
        self.popups.append(self._bonus)
        self.rules = (
            '\n         bonusText="Six or more stay for three re-spins. Each new one brings the three back."'
            '\n         jackpotText="These win their jackpot in the re-spins. Fill all cells for the GRAND!"'
        )

    def coins(self, colour, kinds=('bonus', 'jackpot'), **fields):
        """Marks the figure on the coins."""

        def mark(figure):
            def draw(pic, shade, word=None):
                disc(pic, shade, self.metal)
                with pic.at(0, -32, 0.56):
                    figure(pic)
                if word:
                    words(pic, word, 0, 38, 136, 42, '#ffe680', darker(shade), edge=7)

            @self.extra('emblem', 206, 206)
            def emblem(pic):
                disc(pic, colour, self.metal)
                with pic.at(0, 0, 0.86):
                    figure(pic)

            linked = {'isLinkedFeatureSymbol': True, **fields}
            self._coin = lambda pic: draw(pic, colour)
            self.bare(13, 'Coin', kinds[0], 3, WORTH.format(''), **linked)(self._coin)
            for name, number, shade in JACKPOTS[:3]:
                kind = kinds[1] if number == 16 else 'normal'
                self.bare(number, name, kind, 0, **linked)(lambda pic, s=shade, n=name: draw(pic, s, n.upper()))
            return figure

        return mark

    def huge_symbols(self, scatter, colour, **coin_fields):
        """They hang on the first row of the second reel, and cover nine cells."""
        across, down = (side / self.scale for side in self.cell)
        size, place = (round(3 * across), round(3 * down)), f'x="{across / 100:.3f}" y="{-down / 100:.3f}"'

        def backing(pic):
            edge = box(6 - size[0] / 2, 6 - size[1] / 2, size[0] - 12, size[1] - 12, 36)
            light = pic.radial(f'{lighter(self.glass, .4)} 0, {self.glass} 1')
            pic.path(edge, light, stroke=pic.linear(shades(self.metal)), stroke_width=12)

        def huge_coin(pic):
            with pic.at(0, 0, 2.9):
                self._coin(pic)

        def huge_scatter(pic):
            backing(pic)
            with pic.at(0, 0, 2.9):
                burst(pic, colour, self.metal, 8)
                with pic.at(0, -18, 0.86):
                    scatter(pic)
                label(pic, 'FREE SPINS', colour)

        for name, draw in (('huge_back', backing), ('huge_coin', huge_coin), ('huge_scatter', huge_scatter)):
            self.extra(name, *size)(draw)
        sprite = lambda name, file, order: (
            f'<sprite name="{name}" sprite="{self.id}/{file}" {place} layer="Gameplay {order}"/>'
        )
        worth = WORTH.format(f' x="{across / 100:.3f}" y="{-down / 100 - 1.05:.3f}" scale="0.027" layer="Gameplay 3"')
        coin = (sprite('symbol', 'huge_coin', 2), sprite('bg', 'huge_back', 1), worth)
        self.unseen(17, 'Covered')
        self.unseen(28, 'Huge scatter', inside=sprite('symbol', 'huge_scatter', 2))
        fields = {'isLinkedFeatureSymbol': True, '_tintChildObject': False, 'TintChildes': 'symbol', **coin_fields}
        self.unseen(29, 'Huge coin', inside='\n    '.join(coin), **fields)

    def _bonus(self):
        id = self.id
        jackpots = ''.join(
            f'''
  <popup name="{id}/{name}" extends="{self.jackpot_popup}">
    <image name="glow" color="{colour}"/>
    <image name="first" sprite="SlotUi/title_{name.lower()}_jackpot"/>
    <image name="emblem" sprite="{f'{id}/symbol_{number}' if number else 'General/crown'}"/>
  </popup>'''
            for name, number, colour in JACKPOTS
        )
        return f'''  <popup name="{id}/Start" extends="Slots/LinkStart">
    <image name="plate" color="{self.board}"/>
    <image name="title" sprite="SlotUi/title_re_spins"/>
    <image name="emblem" sprite="{id}/emblem"/>
  </popup>
  <popup name="{id}/BonusLook" extends="CoinGame/Bonus">
    <image name="WinAmountBg" color="{self.board}"/>
    <image name="plate" color="{self.board}"/>
    <image name="leftEmblem" sprite="{id}/emblem"/><image name="rightEmblem" sprite="{id}/emblem"/>
  </popup>{jackpots}'''

    jackpot_popup = 'CoinGame/Jackpot'
