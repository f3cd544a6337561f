"""What the machines with sevens share."""
from draw import fitted
from machines.cards import Hand, draw_letters


def seven(pic, stuff, colour):
    """Made of one of the stuffs of the cards."""
    pic.glow(0, 0, 102, '#ffd75a', 0.9)
    draw_letters(pic, fitted('7', 'round', -66, -84, 134, 160), Hand('', stuff, 'gold', ''), colour)
    pic.twinkle(50, -62, 22)
