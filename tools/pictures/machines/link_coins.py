"""The coins of the machines that link and collect them."""
from draw import INK, box, circle
from machines.brush import darker, lighter, rays, shades, words

JACKPOTS = ((14, 'MINI', '#2fc84a'), (15, 'MINOR', '#2f8bff'), (16, 'MAJOR', '#b14bff'))
AMOUNT = '<text name="WinSum_Text" extends="Machines/CoinAmount"{}/>'


def disc(pic, colour, rim):
    pic.glow(0, 0, 103, lighter(colour, 0.3), 1)
    rim(pic)
    light = pic.radial(f'{lighter(colour, .7)} 0, {colour} .6, {darker(colour, .45)} 1', fy=0.3)
    pic.path(circle(0, 0, 72), light, stroke=INK, stroke_width=4)
    rays(pic, 0, 0, 72, '#fff', 12, 0.55)
    pic.gloss(circle(0, 0, 70), 0, -58, 62, 34, 0.5)


def add_coins(machine, colour, rim, emblem):
    """Symbols 13 to 17, and the back that hides a turning reel behind one. The rim is drawn around a disc of 72.
    The emblem stands on those that win a jackpot."""
    back = f'<sprite name="BGimage" sprite="{machine.id}/coin_back" layer="Gameplay -1" active="false"/>'
    sign = (
        '<object name="child"><object name="Graphics">'
        f'<sprite name="x" sprite="{machine.id}/times" y="0.56" layer="Gameplay 1" active="false"/></object></object>'
    )

    def coin(number, name, inside, frequency):
        return machine.bare(
            number,
            name,
            frequency=frequency,
            inside=inside + back,
            isLinkedFeatureSymbol=True,
            set='LinkCoin',
            _tintChildObject=False,
            MaxAmountOnTextAmount=9999,
        )

    coin(13, 'Coin', AMOUNT.format(''), 5)(lambda pic: disc(pic, colour, rim))
    coin(17, 'Double', AMOUNT.format('') + sign, 0)(lambda pic: disc(pic, '#19c8d8', rim))
    for number, name, hue in JACKPOTS:

        @coin(number, name.title(), '', 1)
        def jackpot(pic, name=name, hue=hue):
            disc(pic, hue, rim)
            with pic.at(0, -34, 0.5):
                emblem(pic)
            words(pic, name, 0, 18, 166, 50, '#ffe36a', edge=10)

    @machine.extra('times', 80, 80)
    def times(pic):
        words(pic, 'x', 0, -2, 44, 44, '#ffe36a', edge=10)

    width, height = machine.cell

    @machine.extra('coin_back', width, height)
    def coin_back(pic):
        edge = box(3 - width / 2, 3 - height / 2, width - 6, height - 6, 12)
        light = pic.radial(f'{colour} 0, {darker(machine.glass, .2)} 1', r=0.7)
        pic.path(edge, light, stroke=pic.linear(shades('gold')), stroke_width=5)
