"""What the machines with sevens share."""
from draw import fitted
from machines.brush import lettering


def seven(pic, colour):
    pic.glow(0, 0, 102, '#ffd75a', 0.9)
    lettering(pic, fitted('7', 'round', -66, -84, 134, 160), colour, 'gold', 22)
    pic.twinkle(50, -62, 22)
