"""The album's stamps and the logos of their collections. Most are souvenirs of our machines."""
import icons
import prizes
from draw import INK, box, circle, picture, polygon, rounded, star
from machines import m1101, m1119, m1121, m1130, m1134
from machines.brush import ball, darker, eye, lighter, paint, rays, shine, stroke
from rewards import placed, title


def icon(draw, natural=160):
    return lambda pic: placed(pic, draw, natural, 0, 0, 170)


def prize(draw, *arguments):
    return icon(lambda pic: draw(pic, *arguments), 200)


def leaf(pic, x, y, turn, size=1):
    with pic.at(x, y, size, turn):
        paint(pic, 'M0 0Q26 -30 60 -4Q30 18 0 0Z', '#3fbf3a', 4)


def ice_cream(pic):
    paint(pic, rounded([(-38, -6), (38, -6), (0, 86)], 6), '#e5a455')
    for x, y, colour in ((-22, -16, '#8fe3b0'), (22, -16, '#fff0c0'), (0, -46, '#ff7ab8')):
        ball(pic, x, y, 28, colour)


def palm(pic):
    paint(pic, circle(0, 72, 66, 14), '#f0c060')
    stroke(pic, 'M-8 68Q10 20 0 -34', '#a8662a', 14)
    for turn in (25, -15, -65, -115, -160, 160):
        leaf(pic, 0, -36, turn, 1.15)


def pyramid(pic):
    ball(pic, 52, -50, 22, '#ff7a2a')
    paint(pic, polygon([(-82, 62), (-6, -66), (82, 62)]), '#f0c060')
    pic.path(polygon([(-6, -66), (82, 62), (26, 62)]), INK, opacity=0.25)
    pic.line('M-32 -22H24M-56 20H52', INK, 3, opacity=0.4)


def fish(pic):
    paint(pic, rounded([(30, 0), (82, -40), (82, 40)], 8), '#ff8a3a')
    paint(pic, circle(-16, 0, 62, 42), '#ff8a3a')
    pic.line('M-14 -38Q2 0 -14 38M16 -32Q28 0 16 32', '#fff', 9)
    eye(pic, -48, -8, 9)


def igloo(pic):
    paint(pic, 'M-80 56Q-78 -58 0 -58Q78 -58 80 56Z', '#cdeeff')
    pic.line('M-56 -24H56M-74 14H74M0 -56V-24M-30 -24V14M34 -24V14M-52 14V54M54 14V54', '#5aa0d8', 3)
    paint(pic, 'M-26 56Q-26 0 0 0Q26 0 26 56Z', '#16306e', 4)


def cactus(pic):
    stroke(pic, 'M-48 -24V6Q-48 24 -20 24M48 -44V-12Q48 6 20 6', '#3aa84a', 20)
    paint(pic, box(-22, -76, 44, 154, 22), '#3aa84a')
    ball(pic, 8, -74, 11, '#ff5cc8')


def tent(pic):
    stroke(pic, 'M-18 -80L14 -30M18 -80L-14 -30', '#a8662a', 6)
    paint(pic, polygon([(0, -56), (70, 72), (-70, 72)]), '#f2d9a8')
    pic.line('M-34 10L-18 -4L0 10L18 -4L34 10', '#d3122f', 7)
    pic.path(polygon([(0, 22), (24, 72), (-24, 72)]), INK)


def round_fruit(colour, rx=56, ry=56):
    def draw(pic):
        paint(pic, circle(0, 12, rx, ry), colour)
        shine(pic, 'M-34 -2Q-28 -20 -12 -24')
        leaf(pic, 0, 12 - ry, -25, 0.9)

    return draw


def cherry(pic):
    stroke(pic, 'M-34 20Q-20 -40 14 -64Q40 -20 36 24', '#5a9a2a', 5)
    leaf(pic, 14, -64, 10)
    ball(pic, -34, 36, 34, '#e8183a')
    ball(pic, 36, 42, 34, '#e8183a')


def grapes(pic):
    leaf(pic, 0, -56, -20)
    for row, count in reversed(list(enumerate((3, 4, 3, 2, 1)))):
        for i in range(count):
            ball(pic, (i - (count - 1) / 2) * 32, row * 25 - 38, 18, '#9a3ae8', 3)


def melon(pic):
    paint(pic, 'M-82 -30H82Q76 62 0 62Q-76 62 -82 -30Z', '#2fae3a')
    pic.path('M-68 -28H68Q60 46 0 46Q-60 46 -68 -28Z', 'red', stroke='#eaffd0', stroke_width=5)
    pic.path(''.join(circle(x, y, 4, 7) for x, y in ((-34, -4), (0, 18), (34, -4), (0, -10))), INK)


def comet(pic):
    paint(pic, 'M-58 8L78 -74L36 -14L80 -24L-8 62Z', '#ff9d2e')
    ball(pic, -34, 36, 36, '#6cd8ff')


def planet(pic):
    with pic.at(0, 0, 1, -20):
        stroke(pic, 'M-78 0A78 22 0 0 1 78 0', '#ffdf57', 8)
        ball(pic, 0, 0, 48, '#ff6a8a')
        stroke(pic, 'M-78 0A78 22 0 0 0 78 0', '#ffdf57', 8)


def earth(pic):
    ball(pic, 0, 0, 66, '#2a8af0')
    with pic.inside(circle(0, 0, 66)):
        pic.path('M-60 -44Q-6 -60 -10 -24Q-40 -6 -14 14Q-12 60 -36 40Q-40 4 -70 -6ZM20 -50Q70 -40 70 10Q46 50 34 16Q4 -4 20 -50Z', '#5fd04a')


def saucer(pic):
    pic.path(polygon([(-24, 20), (24, 20), (52, 82), (-52, 82)]), '#fff6a0', opacity=0.7)
    ball(pic, 0, -24, 36, '#7af0c0')
    paint(pic, circle(0, 4, 80, 26), 'steel')
    for x in (-46, 0, 46):
        ball(pic, x, 10 - abs(x) / 8, 8, '#ff4a55', 2)


# Name, colour, and the stamp that stands on the logo.
REGULAR = {
    ('Diner', '#ff6a9a', 'Burger'): dict(
        Doughnut=m1134.doughnut, Fries=m1134.fries, Shake=m1134.shake, Burger=m1134.burger, Cookie=prize(prizes.cookie),
        Juice=prize(prizes.juice), Ice_Cream=ice_cream, Record=m1134.record, Jukebox=m1134.jukebox),
    ('Desert', '#f0a038', 'Lamp'): dict(
        Palm=palm, Pyramid=pyramid, Sabre=m1101.sabre, Carpet=m1101.carpet, Turban=m1101.turban, Moon=m1101.moon,
        Casket=m1101.casket, Lamp=m1101.lamp, Palace=m1101.palace),
    ('Arctic', '#3a9af0', 'Penguin'): dict(
        Mitten=m1119.mitten, Snowflake=m1119.snowflake, Fish=fish, Igloo=igloo, Penguin=m1119.penguin, Owl=m1119.owl,
        Crystals=m1119.crystals, Bear=m1119.bear, Ice_Crown=m1119.jewelled_crown),
    ('Prairie', '#58b848', 'Wolf'): dict(
        Feather=m1121.feather, Drum=m1121.drum, Cactus=cactus, Tent=tent, Lightning=m1130.bolt, Sun=m1121.sun,
        Wolf=m1121.wolf, Gold_Mask=m1121.golden_mask, Firebird=m1121.thunderbird),
    ('Funfair', '#a85af0', 'Wheel'): dict(
        Ticket=icon(icons.ticket), Bell=icon(icons.bell), Heart=icon(icons.heart), Gift=icon(icons.gift),
        Snail=icon(icons.snail, 200), Wheel=icon(icons.wheel, 200), Claw=prize(prizes.claw, 'gold', 'red'),
        Piggy=prize(prizes.piggy), Trophy=icon(icons.trophy)),
    ('Treasure', '#22b8b0', 'Chest'): dict(
        Coin=icon(icons.coin), Key=icon(icons.key), Compass=prize(prizes.compass), Purse=prize(prizes.bag, 'red'),
        Gold_Pot=prize(prizes.pot), Chest=icon(icons.chest, 220), Gem=icon(icons.gem), Hoard=prize(prizes.piled_coins),
        Crown=icon(icons.crown)),
}
GLOSSY = {
    ('Orchard', '#ff8ad8', 'Cherry'): dict(
        Cherry=cherry, Lemon=round_fruit('#ffe23a', 70, 48), Orange=round_fruit('#ff8a1e'),
        Plum=round_fruit('#6a3ad8', 48, 60), Grapes=grapes, Melon=melon),
    ('Galaxy', '#5a48e0', 'Planet'): dict(
        Star=icon(icons.star), Comet=comet, Planet=planet, Earth=earth, Rocket=icon(icons.rocket), Saucer=saucer),
}


def light(pic, colour):
    return pic.radial(f'{lighter(colour, .75)} 0, {colour} .7, {darker(colour, .3)} 1', r=0.72)


def stamp(pic, colour, draw):
    face = box(0, 0, 176, 168, 8)
    pic.path(face, light(pic, colour))
    with pic.inside(face):
        rays(pic, 88, 88, 130, '#fff', 12, 0.5)
        with pic.at(88, 92, 0.8):
            draw(pic)


def logo(pic, name, colour, draw):
    pic.solid(star(150, 130, 124, 112, 20, 8), 'gold', 5)
    pic.path(circle(150, 130, 100), light(pic, colour), stroke=INK, stroke_width=4)
    with pic.at(150, 122, 0.95):
        draw(pic)
    title(pic, name.upper(), 54 if len(name) < 8 else 48, 150, 270, -50)


for folder, collections in (('STAMPS/Stamps', REGULAR), ('STAMPS_GLOSSY/GlossyStamps', GLOSSY)):
    for (name, colour, hero), stamps in collections.items():
        picture(f'packages/{folder}/logo_{name}', 300, 290, None, name, colour, stamps[hero])(logo)
        for file, draw in stamps.items():
            picture(f'packages/{folder}/{file}', 176, 168, None, colour, draw)(stamp)
