#!/usr/bin/env python3
"""Draws what children draw, and tells where the head is: drawings.py COUNT FOLDER writes FOLDER/0000.svg and so on.

The network that finds the place for a drawing's face learns from these. Each number is another child's drawing. On the
root element, data-head is the polygon in which the point between the eyes may lie, data-eyes the left and right end of
the eyes that the child itself has drawn, and data-mouth="no" says that it has left out the mouth.

What children draw stands in the tables at the end, a line for each kind. Above them is how it can be built: figures
about 200 across, from the hindmost part to the foremost, with their heads to the right. How a hand puts them on paper
is told in hand.py.
"""
import random
import sys
from cmath import phase, rect
from math import pi, sqrt
from multiprocessing import Pool
from pathlib import Path
from random import choice, choices, gauss, randint, uniform

from hand import CRAYONS, Figure, chance, pick
from shapes import around, between, both, box, curve, dense, frame, middle, oval, sized, tube, whole

ANY = ' '.join(CRAYONS)


class Kind:
    """How often it is drawn, in which colours and ways, and what there is to say about its parts."""
    ears = tail = top = extras = ''
    neck, snout, head, body, legs = 0, .4, 1, 1, 1  # how large, the body's how high
    corners, seeds, face = False, 0, ()
    berries, served, eyes = .25, 0, {2: 89, 1: 5, 3: 6}  # how often

    def __init__(self, often, colours, built, **parts):
        self.often, self.colours, self.built = often, colours, built
        vars(self).update(parts)


# ---- what grows on beasts: its root, tip and width, seen from the middle of a head with radius 1

EARS = dict(pointed=(.5 - .7j, .85 - 1.45j, .7), long=(.3 - .8j, .5 - 2.1j, .45), round=(.5 - .5j, 1.1 - 1.1j, .75),
            big=(.5 - .5j, 1.35 - 1.3j, 1.1), huge=(.8 - .1j, 2.2 - .2j, 1.6), side=(.8 - .4j, 1.6 - .5j, .4),
            hanging=(.8 - .7j, 1.3 + .5j, .5), feelers=(.3 - .9j, .5 - 1.7j, 0), horns=(.3 - .9j, .5 - 1.5j, 0),
            aerial=(-.9j, -1.8j, 0))


def ears(f, kind, at, r, only_one=False):
    if kind not in EARS:
        return
    root, tip, width = EARS[kind]
    size = r * uniform(.8, 1.2)
    for root, tip in both([root * r, root * r + (tip - root) * size], at)[only_one:]:
        if kind == 'pointed':
            side = (tip - root) / abs(tip - root) * 1j * width * size / 2
            f.shape([root - side, tip, root + side], 'ear')
        elif width:
            f.shape(between(root, tip, width * size), 'ear')
        else:
            tip = root + (tip - root) * uniform(.7, 1.1)
            f.line([root, tip], 'feeler')
            if kind != 'horns' and chance(.7):
                f.shape(oval(tip, r * .13), 'feeler')


def tail(f, kind, at, size):
    tip = at + size * complex(-uniform(.5, .9), uniform(-.9, .5))
    if kind == 'long':
        f.limb(curve([at + 8, at - size * .4, tip]), size * .17, 'tail')
    elif kind == 'thick':
        f.shape(tube(curve([at + size * .4, at - size * .2, tip - size * .3]), size * .6, 8), 'tail')
    elif kind == 'bushy':
        f.shape(between(at, tip, size * .4), 'tail')
    elif kind == 'puff':
        f.shape(oval(at - size * .1, size * .2), 'tail')
    elif kind == 'hair':
        for i in range(3):
            f.line(curve([at + 5, at - size * .3, at + size * (.8j - .2 - .12 * i)]), 'tail')


def head(f, k, at, r, side=False):
    """A head with all that grows on it, from the front or from the side."""
    if 'mane' in k.extras:
        mane = [at + p for p in around(22, r * 1.2, r * uniform(1.4, 1.7))]
        f.shape(mane, 'mane', choice(['brown', 'brown', 'black', 'black', None]))
    if 'horn' in k.extras:
        f.shape([at - r * (.2 + .85j), at + r * (uniform(-.1, .4) - 1.8j), at + r * (.2 - .85j)], 'horn', 'yellow')
    snout = k.snout * side
    if not side or 'trunk' not in k.extras:
        ears(f, k.ears, at - r * .2 * snout, r, side and chance(.4))
    skull = oval(at, r * uniform(.92, 1.2), r) if chance(.94) else box(at, r * 1.9, r * 1.7)
    if snout:  # one line around skull and muzzle
        f.shape([p + r * snout * max(0, (p - at).real / r) ** 3 * (1 + .3j) for p in skull], 'head')
        skull = [p + r * snout * (.45 + .1j) for p in skull]
    else:
        skull = f.shape(skull, 'head')
    if 'trunk' in k.extras:
        trunks = both([.4 + .5j, .9 + .9j, 1.1 + 1.6j, 1.5 + 1.5j])
        size = r * uniform(1, 1.4)
        f.limb(curve([at + size * p for p in (trunks[0] if side else choice(trunks))]), r * .35, 'trunk')
        if side:  # the ear lies upon the head
            f.shape(oval(at - r * uniform(.5, 1), r * .55, r * .75), 'ear')
            skull = oval(at + r * .35, r * .75, r * .9)
    dress(f, at, r)
    f.face_on(skull)


def dress(f, at, r):
    """Now and then a head has hair, a hat, a crown or whiskers."""
    worn, colour = pick(nothing=78, hair=7, hat=5, crown=3, whiskers=7), choice([None, *CRAYONS])
    if worn == 'hair':
        up = uniform(1.15, 1.6)
        for i in range(-2, 3):
            f.line([at + r * rect(.95, .3 * i - pi / 2), at + r * rect(up, .35 * i - pi / 2)], 'hair', colour)
    elif worn == 'hat':
        f.shape(box(at - r * 1.2j, r * uniform(.7, 1.3), r * uniform(.5, 1), uniform(.1, 1.1)), 'hat', colour)
        f.line([at - r * (1.1 + .8j), at + r * (1.1 - .8j)], 'hat', colour)
    elif worn == 'crown':
        f.shape([at + r * p for p in (-.6 - .8j, -.7 - 1.5j, -.3 - 1.1j, -1.6j, .3 - 1.1j, .7 - 1.5j, .6 - .8j)], 'hat',
                choice(['yellow', colour]))
    elif worn == 'whiskers':
        for y in (.1, .3, .5)[randint(0, 1):]:
            for whisker in both([r * complex(.4, y), r * complex(uniform(.9, 1.5), y * 1.5 - .2)], at):
                f.line(whisker, 'mark', colour)


def legs(f, xs, rx, ry, length, width):
    """Down from the lower edge of an oval body."""
    feet = pick(none=6, flat=3, round=1)
    for x in xs:
        top = complex(x, ry * sqrt(1 - (x / rx) ** 2))
        end = complex(x * uniform(.9, 1.2), top.imag + length * uniform(.85, 1.1))
        f.limb([top - 8j, end], width)
        if feet == 'flat':
            f.limb([end, end + length * .3], width * .9, 'foot')
        elif feet == 'round':
            f.shape(oval(end + 3, width * .7, width * .5), 'foot')


def spots(f, shape):
    """Some of one colour, anywhere on it."""
    at, size, colour = middle(shape), uniform(6, 15), choice(['black', 'brown', 'red', None, None])
    far = choice([.35, .75, .75])
    for p in choices(shape, k=randint(2, 9)):
        f.shape(oval(at + (p - at) * uniform(0, far), size), 'mark', colour)


def patch(f, shape):
    """Butter, a pocket or a plaster."""
    size, at = uniform(10, 26), middle(shape)
    at += (choice(shape) - at) * uniform(0, .75)
    f.shape(box(at, size * 2, size * uniform(1, 2)) if chance(.6) else oval(at, size), 'mark', choice(list(CRAYONS)))


def serve(f, shape):
    """With a plate, a second edge, syrup or butter. Now and then it wears something, too."""
    f.take_more_crayons()
    at, wide = middle(shape), (frame(shape)[1] - frame(shape)[0]).real / 2
    for what in [pick(nothing=5, plate=3, pan=2, edge=2, ring=3, syrup=4, wave=1, butter=5, stack=3, sugar=1, grid=1,
                      rim=2, cutlery=2, steam=1) for _ in range(2)]:
        colour, aside = choice(list(CRAYONS)), complex(gauss(0, .15), gauss(0, .15)) * wide
        if what in ('plate', 'pan', 'edge', 'ring'):
            size = dict(plate=(1.1, 1.7), pan=(1.05, 1.3), edge=(.78, .93), ring=(.25, .65))
            line = sized(shape, uniform(*size[what]))
            if what in ('plate', 'pan') and chance(.5):  # a full one, below all else
                f.shape(line, what, colour)
                f.parts.insert(0, f.parts.pop())
            else:
                f.line([p + aside * (what == 'ring') for p in line + line[:1]], 'mark', colour)
            if what == 'plate' and chance(.4):  # with a pattern along its edge
                pattern, edge = pick(BERRIES), sized(line, .9)
                for p in edge[::len(edge) // randint(7, 18)]:
                    berry(f, pattern, p, wide * uniform(.05, .09), colour)
            if what == 'pan':
                handle = choice([p - at for p in line if abs(p - at) > wide * .9])
                f.limb([at + handle, at + handle * uniform(1.4, 2)], uniform(10, 26), 'mark', colour)
        elif what == 'syrup':
            edge = [at + aside + p for p in around(randint(5, 8), wide * uniform(.25, .65), mess=.15)]
            f.shape(curve(edge, True), 'mark', colour)
        elif what == 'wave':
            n, high = randint(4, 8), wide * uniform(.1, .5) * 1j
            wave = [wide * (1.4 * i / n - .7) + high * (-1) ** i for i in range(n + 1)]
            f.line(curve([at + aside + p for p in wave]), 'mark', colour)
        elif what == 'rim':  # coloured in no farther
            zigzag = [at + (p - at) * (.97, uniform(.75, .9))[i % 2] for i, p in enumerate(dense(shape, step=5))]
            f.line(zigzag, 'mark', colour)
        elif what == 'butter':
            patch(f, shape)
        elif what == 'cutlery':
            for x in choice([[-1.5], [1.5], [-1.5, 1.5]]):
                tip = at + wide * (x - .4j)
                f.line([tip, tip + wide * uniform(.7, 1.4) * 1j], 'mark', colour)
                if x < 0 or chance(.5):
                    f.line([tip + wide * p for p in (-.15 - .3j, -.15, .15, .15 - .3j)], 'mark', colour)
        elif what == 'steam':
            top = frame(shape)[0].imag
            for x in (-.4, 0, .4):
                wave = [complex(at.real + wide * x + 8 * (-1) ** i, top - 12 - 12 * i) for i in range(4)]
                f.line(wave, 'mark', colour)
        elif what == 'stack':  # more of them below
            edge = sorted((p for p in shape if p.imag > at.imag), key=lambda p: p.real)
            for thick in choice([[14], [20], [11, 22], [12, 24, 36]]):
                f.line([p + thick * 1j for p in edge], 'mark', f.ink)
        elif what == 'sugar':
            for p in choices(shape, k=randint(10, 40)):
                p = at + (p - at) * sqrt(uniform(0, 1))
                f.line([p, p + rect(uniform(0, 6), uniform(0, 7))], 'mark', colour)
        elif what == 'grid':
            for x in (-.6, -.2, .2, .6):
                half = wide * sqrt(.9 - x * x)
                f.line([at + complex(x * wide, -half), at + complex(x * wide, half)], 'mark', colour)
                f.line([at + complex(-half, x * wide), at + complex(half, x * wide)], 'mark', colour)
    if chance(.4):
        dress(f, at, wide * .95)


DICE = [[-.45, .45], [-.5 - .5j, 0, .5 + .5j], [-.45 - .45j, .45 - .45j, -.45 + .45j, .45 + .45j],
        [-.5 - .5j, .5 - .5j, 0, -.5 + .5j, .5 + .5j], [x + y for y in (-.5j, 0, .5j) for x in (-.4, .4)]]


def berries(f, k, shape):
    """Dotted on anywhere, or in some order. Beside a face they mostly lie along the rim."""
    if chance(k.served):
        serve(f, shape)
    if f.has_face:
        if chance(k.berries):
            at, near = middle(shape), choice([.4, .75, .75])
            above = [p for p in shape if p.imag < at.imag]
            dots(f, [at + (p - at) * uniform(near, .88) for p in choices(choice([shape, above]), k=randint(2, 7))])
    elif chance(k.berries):
        n, at, (low, high) = choice([3, 3, 4, 5, 6, 7]), middle(shape), frame(shape)
        how, wide = pick(anywhere=7, dice=2, ring=2, row=2, pair=3, face=2), (high - low) / 2 * uniform(.7, 1.1)
        places, room = as_a_face() if how == 'face' else (arranged(how, n), 1)
        places = [at + complex(p.real * wide.real, p.imag * wide.imag) + complex(gauss(0, 4), gauss(0, 4))
                  for p in places]
        dots(f, places, wide.real * room)
        if how == 'face':
            f.laid = places[:2]
    elif chance(.15):
        choice([spots, patch])(f, shape)


def arranged(how, n):
    """Places for some berries around 0, at most 1 away, and not meant as a face."""
    if how == 'dice':
        return choice(DICE)
    if how == 'ring':
        return [p * rect(.6, gauss(0, .4)) for p in around(n, 1, mess=.1)]
    if how == 'row':
        bend, turn = gauss(0, .3), rect(1, gauss(0, .5))
        row = [2 * i / (n - 1) - 1 for i in range(n)]
        return [complex(x * .7, gauss(bend * (.5 - x * x), .07)) * turn for x in row]
    if how == 'pair':  # two or three above and at least two below, but no mouth
        apart, y = uniform(.2, .55), uniform(-.5, 0)
        places = [complex(gauss(x, .08), gauss(y, .08)) for x in (-apart, apart, 0)[:2 + chance(.3)]]
        n, y = max(2, n - len(places)), y + uniform(.3, .8)
        if n == 2 and chance(.75):
            return places + [complex(gauss(x, .05), gauss(y, .05)) for x in (-apart, apart)]
        return places + [complex(gauss(0, .05), y + .3 * i) for i in range(n)]
    heap = rect(uniform(0, .4), uniform(0, 2 * pi)), uniform(.3, .5)
    places, (near, far) = [], choice([(0, 1), (0, 1), (0, 1), heap])
    for _ in range(40):
        p = near + far * rect(sqrt(uniform(0, .6)), uniform(0, 2 * pi))
        if len(places) < n and all(abs(p - other) > .25 * far for other in places):
            places.append(p)
    return places


def as_a_face():
    """Places for eyes above and a mouth below, and how large the berries may be there."""
    apart, y, half, bend = uniform(.2, .5), uniform(-.45, -.1), uniform(.3, .6), gauss(.3, .15)
    places, n = [complex(x, gauss(y, .03)) for x in (-apart, apart)], randint(5, 9)
    for x in [2 * i / (n - 1) - 1 for i in range(n)]:
        places.append(complex(gauss(x * half, .02), gauss(y + .4 + bend * (1 - x * x), .02)))
    return places, half / (n - 1)


BERRIES = dict(dab=2, full=5, ring=3, stone=1, cross=1, curl=1, chip=2, dash=1, strawberry=2, heart=1, moon=1, flower=1,
               slice=3, drop=2, cherry=1, raspberry=1, blueberry=2)


def dots(f, places, room=22):
    """Berries, chips, slices: all alike, or mixed."""
    f.take_more_crayons()
    crayons = [colour for colour in CRAYONS if colour != f.main or f.filling == 'none']
    size, colour = min(uniform(4, 22), room), choice(crayons + [c for c in crayons if c in ('red', 'blue', f.ink)])
    how, mixed, colourful = pick(BERRIES), chance(.25), chance(.35)
    for at in places:
        how, colour = pick(BERRIES) if mixed else how, choice(crayons) if colourful else colour
        berry(f, how, at, size * uniform(.75, 1.3), colour)


def berry(f, how, at, r, colour):
    """Or what else is laid upon a pancake, with about this radius."""
    def shape(points, colour=colour):
        f.shape([at + r * p for p in points], 'mark', colour)

    def line(points, colour=colour):
        f.line([at + r * p for p in points], 'mark', colour)

    turn = rect(1, uniform(0, 2 * pi))
    if how in ('ring', 'stone', 'cross', 'cherry'):
        shape(around(16, 1))
        for arm in dict(stone=[1], cross=[.6, .6j]).get(how, []):
            line([-arm, arm], colour if how == 'stone' else 'black')
        if how == 'cherry':
            line(curve([-1j, .2 - 2j, complex(uniform(-1, 1), -2.7)]), choice(['green', 'brown']))
    elif how == 'slice':
        r *= 1.5
        shape(around(16, 1))
        inner, spokes = uniform(0, .5), around(choice([0, 3, 6, 9]), 1)
        if inner > .25:
            shape(around(10, inner), choice(['yellow', 'black', 'green', colour]))
        for spoke in spokes:
            line([spoke * inner, spoke * .8], choice(['black', 'brown', colour]))
    elif how == 'strawberry':
        shape([-1 - .8j, 1 - .8j, 1.2j], 'red')
        line([-.9 - 1.3j, -.4 - .8j, -1.4j, .4 - .8j, .9 - 1.3j], 'green')
    elif how == 'heart':
        shape([p / 90 for p in outline(PANCAKES['heart'])])
    elif how == 'drop':
        shape(curve([-1.4j, .8 + .4j, 1j, -.8 + .4j]) + [-1.4j])
    elif how == 'moon':
        shape([p * turn for p in (-1, -.6 + .8j, .6 + .8j, 1)])
    elif how in ('flower', 'raspberry'):
        for petal in around(randint(4, 7), .8) + [0]:
            shape([petal + p for p in around(8, .45)])
    elif how == 'chip':
        shape([p * turn for p in around(choice([3, 3, 4]), 1)])
    elif how == 'dash':
        line([0, 2 * turn])
    elif how == 'dab':
        line([0, .1])
    else:  # round and round
        n = 24 if how == 'curl' else 16 + int(28 * r / f.width)
        line([rect(min(1, 1.3 * i / n), i / 2) for i in range(n)])
        for arm in (.4, .4j, .3 + .3j) if how == 'blueberry' else ():
            line([-arm, arm], 'paper')


def torso(f, k, rx, ry):
    """An oval or a box, perhaps with spots or stripes."""
    if 'wool' in k.extras:
        shape = f.shape(curve([complex(p.real * rx, p.imag * ry) for p in around(18, .9, 1.1)], True))
    else:
        shape = f.shape(oval(0, rx, ry) if chance(.8) else box(0, rx * 1.9, ry * 1.8))
    if chance(.8 if 'spots' in k.extras else .08):
        spots(f, shape)
    elif chance(.7 if 'stripes' in k.extras else .05):
        colour = choice(['black', 'brown', None])
        for x in (-.7, -.4, 0, .3, .6)[randint(0, 2):]:
            half = ry * sqrt(1 - x ** 2) * .85j
            f.line([x * rx - half, x * rx + 4 + half], 'mark', colour)


# ---- how beasts are built

def sideways(f, k):
    """The body lengthwise, legs in a row below, the head at one end."""
    rx, ry, r = 100, uniform(38, 62) * k.body, uniform(38, 58) * k.head
    neck = k.neck * uniform(.7, 1.2) or chance(.15) * uniform(.2, .4)
    up = rect(1, uniform(-1, -.1) if chance(.95) else .3)
    edge = complex(rx * .85 * up.real, ry * .9 * up.imag)
    at = edge + up * r * pick({.5: 40, .95: 25, .2: 25, 1.3: 7})  # overlapping, touching, within, in the air
    tail(f, k.tail, complex(4 - rx, -ry * .25), 80)
    xs = choice([[-70, -42, 42, 70], [-72, -24, 24, 72], [-72, -24, 24, 72], [-60, 60], [-72, -36, 0, 36, 72]])
    legs(f, xs, rx, ry, uniform(35, 85) * k.legs, uniform(16, 26))
    if 'spikes' in k.extras:
        for x in range(-80, 70, 24):
            top = complex(x, 6 - ry * sqrt(1 - (x / rx) ** 2))
            f.shape([top - 11, top - 3 - 28j, top + 11], 'spike')
    if 'wings' in k.extras:
        for x in (-30, 10):
            f.shape(between(x - ry * .7j, x - 25 - (ry + 75) * 1j, 45), 'wing')
    if neck:
        at = edge + complex(neck * uniform(15, 50) + r * .3, -neck * 100 - r * .4)
        throat = f.shape(tube([edge - 16 + 18j, at], r * .9, r * .7), 'neck')
        if 'spots' in k.extras and chance(.6):
            spots(f, sized(throat, .5))
    torso(f, k, rx, ry)
    head(f, k, at, r, k.snout > .6 or 'trunk' in k.extras or f.age > 5 and chance(.6))


def upright(f, k):
    """Circle upon circle, seen from the front, standing like a person or sitting."""
    r = uniform(44, 68)
    rx, ry = r * uniform(.8, 1.3), r * uniform(.95, 1.5)
    tail(f, k.tail, complex(5 - rx, ry * .4), r * 1.2)
    if chance(.35):
        f.twice(f.shape, oval(complex(rx * .65, ry * .88), r * .42, r * .25), 'foot')
    else:
        legs(f, [-rx * .45, rx * .45], rx, ry, r * uniform(.5, 1.1), r * .32)
    if chance(.8):
        shoulder = complex(rx * .85, -ry * .35)
        f.twice(f.limb, [shoulder, shoulder + r * complex(1, gauss(.2, .4))], r * .28, 'arm')
    f.shape(box(-ry * 1j, r * .5, r * .6), 'neck')
    torso(f, k, rx, ry)
    head(f, k, complex(gauss(0, 4), -(ry + r) * pick({1: 30, .84: 35, 1.15: 12, .7: 15, 1.08: 6})), r)


def sitting(f, k):
    """From the side, upright on its hind legs."""
    rx, r, lean = uniform(44, 64), uniform(40, 62) * k.head, rect(1, uniform(.1, .5))
    top = -80j * lean
    tail(f, k.tail, complex(-rx, 60), 80)
    f.limb([top * .4 + rx * .5, complex(rx * uniform(.7, 1.1), 88)], uniform(18, 28))
    back = f.shape([p * lean for p in oval(0, rx, 88)])
    if 'spots' in k.extras:
        spots(f, back)
    f.shape(oval(complex(rx * uniform(-.3, .3), 62), rx * .6, 28), choice(['mark', 'foot']))
    head(f, k, top + complex(r * uniform(0, .5), -r * uniform(.3, 1)), r, chance(.7))


def potato(f, k):
    """Head and body are still one: the limbs grow from the head."""
    rx, ry = uniform(68, 118), uniform(62, 92)
    n, wide = pick({2: 5, 4: 4, 3: 1, 6: 1, 8: 1}), rx * uniform(.35, .65)
    legs(f, [wide * (2 * i / (n - 1) - 1) for i in range(n)], rx, ry, uniform(45, 110), 20)
    if chance(.4):
        f.twice(f.limb, [rx * .9 + 5j, complex(rx + 50, uniform(-25, 30))], 18, 'arm')
    ears(f, k.ears, 0, (rx + ry) / 2)
    dress(f, 0, ry)
    fur = around(randint(15, 25) * 2, 1, uniform(.8, .93)) if chance(.15) else None
    f.face_on(f.shape([complex(p.real * rx, p.imag * ry) for p in fur] if fur else oval(0, rx, ry), 'head'))


def in_one(f, k):
    """Head and body in one outline, as penguins and ghosts have them."""
    wide, high = uniform(52, 88), uniform(75, 125)
    legs(f, [-wide * .4, wide * .4], wide, high, uniform(10, 60), uniform(14, 26))
    if chance(.7):
        tip = complex(wide * uniform(1, 1.7), high * uniform(-.4, .5))
        f.twice(f.shape, between(wide * .8 - high * .2j, tip, wide * .4), 'wing')
    ears(f, k.ears, high * -.45j, wide * .75)
    half = [-1j, .6 - .87j, uniform(.7, 1.05) - .4j, 1 + .3j, .7 + .85j, 1j]
    shape = f.shape(curve(whole([complex(p.real * wide, p.imag * high) for p in half]), True))
    if chance(.3):
        f.shape(oval(high * .35j, wide * .6, high * .45), 'mark')
    elif chance(.15):
        spots(f, [complex(p.real, max(p.imag, 0)) for p in shape])
    f.face_on(oval(high * -.45j, wide * .75, high * .45))


def hill(f, high):
    """A back like a hill, and short legs under it."""
    legs(f, choice([[-50, 50], [-60, -20, 20, 60]]), 999, 0, uniform(15, 35), 16)
    return [complex(105 * p.real, high * p.imag) for p in sorted(around(40, 1), key=lambda p: p.real) if p.imag < .05]


def hedgehog(f, k):
    high, far = uniform(55, 100), uniform(1.1, 1.3)
    back = hill(f, high)
    prickly = [p for p in back if p.real < 60]
    if chance(.5):
        f.shape([p * (far if i % 2 else 1) for i, p in enumerate(prickly)] + [60], 'spike')
    else:
        for p in prickly:
            f.line([p * .95, p * far], 'spike')
    f.shape(back + [complex(uniform(110, 165), uniform(-15, 5))])  # ends in a nose
    if chance(.4):
        for i in range(randint(4, 12)):
            at = choice(prickly) * uniform(.2, .8)
            f.line([at, at - 14 - 12j], 'mark')
    f.face_on(oval(80 - high * .2j, 32, high * .33), .8)


def turtle(f, k):
    high, r = uniform(50, 110), uniform(24, 46)
    if chance(.5):
        f.shape([-95 - 12j, -uniform(120, 150) - 4j, -95], 'tail')
    back = hill(f, high)
    at = complex(105 + r * uniform(.3, 1), -high * uniform(0, .6))
    f.limb([back[-4], at], r * .8, 'neck')
    shell = f.shape(back)
    if chance(.5):
        spots(f, shell)
    head(f, k, at, r)


def only_head(f, k):
    head(f, k, 0, 100)


FOUR_LEGS = {sideways: 50, upright: 25, sitting: 8, potato: 8, only_head: 9}


def bird(f, k):
    rx, ry, r = 82, uniform(44, 62), uniform(33, 50)
    at = complex(rx * uniform(.5, .8) + r * .4, -ry * .8 - r * uniform(.2, .7) - k.neck * 80)
    if not k.neck and chance(.3):  # it flies
        for y in (-1, 1):
            f.shape(between(-10, -40 + y * (ry + 75) * 1j, 50), 'wing')
    else:
        for x in (-14, 18):
            foot = complex(x, ry + uniform(25, 50) * k.legs)
            f.line([x + ry * .9j, foot], 'leg', 'orange')
            f.line([foot + 14 + 13j, foot, foot + 13j - 13], 'leg', 'orange')
    f.shape([-rx * .75 - 12j, -rx - 42 - 30j, -rx - 30 + 8j, -rx * .7 + 16j], 'tail')
    f.shape([at + r * (.8 - .3j), at + r * 1.6, at + r * (.8 + .3j)], 'beak', 'orange')
    if k.neck:
        f.shape(tube(curve([rx * .6, rx - ry * .8j, at]), 26, 22), 'neck')
    f.shape(oval(0, rx, ry, -.1))
    if chance(.6):
        f.line(curve([-40 - 10j, -14 + 22j, 24 - 8j]), 'mark')
    f.face_on(f.shape(oval(at, r), 'head'))


def bee(f, k):
    """From the side, with wings as large as its head or larger."""
    rx, ry, r = uniform(75, 105), uniform(42, 70), uniform(28, 52)
    at = complex(rx + r * uniform(-.3, .8), -ry * uniform(-.1, .6))
    wings, behind, colour = [], chance(.5), choice([None, None, 'blue', 'black'])
    for x in choice([[0], [-25, 15], [-25, 15]]):
        root = complex(x, -ry * uniform(.5, .95))
        tip = root + uniform(60, 120) * rect(1, -pi / 2 + gauss(-.3, .35))
        wings.append(between(root, tip, uniform(35, 75)))
    for wing in wings * behind:
        f.shape(wing, 'wing', colour)
    if chance(.6):
        f.shape([-rx * .93 - 9j, -rx - uniform(15, 45), -rx * .93 + 9j], 'sting', choice(['black', None]))
    if chance(.35):
        legs(f, choice([[-40, 0, 40], [-30, 30]]), rx, ry, uniform(15, 40), 10)
    torso(f, k, rx, ry)
    if chance(.2):  # its head is the body's front
        ears(f, 'feelers', rx * .6 - ry * .2j, ry * .8)
        f.face_on(oval(rx * .62, rx * .33, ry * .7), .8)
    else:
        ears(f, choice(['feelers', 'feelers', 'feelers', '']), at, r)
        f.face_on(f.shape(oval(at, r), 'head'))
    for wing in wings * (not behind):
        f.shape(wing, 'wing', colour)


def fish(f, k):
    rx, ry = 105, uniform(42, 75)
    if chance(.45):
        f.shape([-25 - ry * .85j, -20 - (ry + 38) * 1j, 28 - ry * .85j], 'fin')
    half = ry * uniform(.6, .95) * 1j
    f.shape([-rx * .84, -rx - 50 - half, -rx - 34, -rx - 50 + half], 'tail')
    f.shape(oval(0, rx, ry))
    if chance(.3):
        f.line(curve([18 - ry * .8j, 4, 18 + ry * .8j]), 'mark')
    f.face_on(oval(rx * .5 - ry * .05j, rx * .45, ry * .78), .7)


def butterfly(f, k):
    r, wide = uniform(22, 36), uniform(50, 80)
    f.twice(f.shape, oval(wide - 42j, wide, 47, -.45), 'wing')
    f.twice(f.shape, oval(wide * .8 + 40j, wide * .8, 38, .5), 'wing')
    at = complex(0, -75 - r * uniform(.1, .9))
    ears(f, 'feelers', at, r)
    f.shape(oval(0, r * .7, 80), 'middle')
    f.face_on(f.shape(oval(at, r), 'head') if chance(.7) else oval(-60j, r, 28))


def snake(f, k):
    r, n = uniform(18, 36), randint(3, 6)
    wave = [complex(250 * i / n, (-1) ** i * uniform(24, 48)) for i in range(n + 1)]
    if chance(.25):  # rolled up
        wave = [rect(28 + 4 * i, .62 * i) for i in range(17)]
    along = (wave[-1] - wave[-2]) / abs(wave[-1] - wave[-2]) * r
    at = wave[-1] + along * .7
    f.line([at + along, at + along * 2], 'tongue', 'red')
    if chance(.4):
        f.limb(curve(wave), r * .7, 'body')
    else:
        f.shape(tube(curve(wave), 6, r), 'body')
    f.face_on(f.shape(oval(at, r * 1.2, r, phase(along)), 'head'))


def snail(f, k):
    r, at = uniform(25, 38), complex(uniform(95, 125), uniform(-50, 20))
    ears(f, 'feelers', at, r)
    f.shape(tube(curve([-120 + 66j, -40 + 62j, 60 + 60j, at]), 20, 42), 'foot')
    f.face_on(f.shape(oval(at, r), 'head'))
    f.shape(oval(-20, uniform(62, 76), 66))
    f.line(curve([rect(56 - 2.6 * i, .6 * i) - 20 for i in range(22)]), 'mark')


def caterpillar(f, k):
    at, r = 0, 32
    for i in range(randint(4, 7)):
        for foot in (-9, 9):
            f.line([at + foot + r * .9j, at + foot + (r + 20) * 1j], 'leg')
        f.shape(oval(at, r * uniform(.85, 1.1)), f'part {i}')
        at = complex(at.real + r * uniform(1.4, 1.9), gauss(0, 6))
    at, r = at - r * uniform(.1, .7) * 1j, r * uniform(1.1, 1.5)
    ears(f, 'feelers', at, r)
    f.face_on(f.shape(oval(at, r), 'head'))


def crawler(f, k):
    """A beetle or a spider, from above."""
    rx, ry = uniform(45, 80), uniform(48, 85)
    knee, foot = uniform(10, 30), uniform(20, 65)
    for y in (-45, -15, 15, 45):
        f.twice(f.line, [rx * .8 + y * .5j, rx + knee + y * 1.4j - 25j, rx + foot + y * 1.7j + 15j], 'leg', 'black')
    r = ry * uniform(.35, .65)
    if k.ears or chance(.5):
        ears(f, k.ears, (ry + r * .4) * -1j, r)
        skull = f.shape(oval((ry + r * .4) * -1j, r), 'head', choice(['black', None]))
        f.face_on([complex(p.real, min(p.imag, -ry)) for p in skull])
        f.shape(oval(0, rx, ry))
    else:
        f.face_on(f.shape(oval(0, rx, ry)))
    if 'spots' in k.extras:
        f.line([ry * -1j, ry * 1j], 'mark', 'black')
        for spot in (.5 - .45j, .6 + .1j, .4 + .6j):
            f.twice(f.shape, oval(complex(rx * spot.real, ry * spot.imag), 11), 'mark', 'black')
    if chance(.3):  # it crawls to the right
        f.move(lambda p: p * 1j)


# ---- robots

def arms(f, wide, high):
    arm = [complex(wide * .95, -high * uniform(.3, .7))]
    arm += [arm[0] + complex(uniform(25, 70), uniform(-40, 45))]
    arm += [arm[1] + uniform(-70, 40) * 1j] * chance(.5)
    f.twice(f.limb, arm, uniform(15, 30), 'arm')
    hand = pick(none=4, round=4, claw=3)
    if hand == 'round':
        f.twice(f.shape, oval(arm[-1], 14), 'hand')
    elif hand == 'claw':
        f.twice(f.line, [arm[-1] + 24 - 14j, arm[-1], arm[-1] + 24 + 14j], 'hand')


def robot(f, k):
    wide, high, w, h = uniform(42, choice([76, 110])), uniform(48, 85), uniform(32, 58), uniform(24, 48)
    if chance(.3):  # a head as broad as the body
        w = wide * uniform(.7, 1.05)
    at = (high + h * uniform(.9, 1.5)) * -1j
    alone = chance(.2)  # head and body are one box
    if alone:
        high *= uniform(.9, 1.4)
        w, h, at = wide, high, 0

    def block(at, w, h, name):
        top = choice([1, 1, 1, uniform(0, 1.3)])
        return f.shape(box(at, w * 2, h * 2, top) if chance(.85) else oval(at, w * 1.1, h * 1.1), name)

    ears(f, pick(aerial=4, feelers=4, side=1, none=2), at, h)
    hip = wide * uniform(.4, .65)
    if chance(.85):
        legs(f, [-hip, hip], 999, high, uniform(40, 80), uniform(16, 44))
    else:
        f.twice(f.shape, oval(complex(hip, high + 14), 20), 'wheel', 'black')
    if chance(.85):
        arms(f, wide, high)
    if not alone:
        if chance(.5):
            f.shape(box(-high * 1j, 22, 40), 'neck')
        block(0, wide, high, 'body')
        belly, colour = pick(nothing=5, screen=4, buttons=4, heart=2, dial=2, panel=2), choice(list(CRAYONS))
        if belly == 'screen':
            f.shape(box(-high * .15j, wide * 1.1, high * .8), 'mark', colour)
        elif belly == 'heart':
            f.shape([p * .25 for p in outline(PANCAKES['heart'])], 'mark', 'red')
        elif belly == 'panel':
            f.twice(f.shape, oval(complex(wide * .4, -high * .3), uniform(7, 14)), 'mark', colour)
            f.shape(box(high * uniform(.2, .5) * 1j, wide * uniform(.5, 1.2), 12), 'mark', colour)
        elif belly == 'dial':
            f.shape(oval(0, wide * .4), 'mark')
            f.line([0, wide * rect(.3, gauss(0, 2))], 'mark')
        elif belly == 'buttons':
            for y in (-.6, -.15, .3, .7)[:randint(2, 4)]:
                f.shape(oval(complex(choice([0, 0, wide * .4]), high * y), 8), 'mark', colour)
    skull = block(at, w, h, 'head')
    if alone:
        skull = [complex(p.real, min(p.imag, h * .5)) for p in skull]
        if chance(.4):
            spots(f, box(h * .7j, w, h * .3))
    f.face_on(skull, .7 if alone else .62)


# ---- stars

def star(f, k):
    n = pick({5: 60, 4: 8, 6: 12, 7: 7, 8: 7, 10: 6})
    dent = uniform(38, 60) + 8 * (n > 5)
    points = around(2 * n, 105, dent, mess=.06)
    berries(f, k, f.shape(curve(points, True) if chance(.1) else points))
    if chance(.15):  # it shoots along
        for i in range(3):
            f.line(curve([-50 + 25j * i, -120 + 40j * i, -185 + 50j * i + 30j]), 'trail', choice(['red', None]))
    f.face_on(oval(0, dent), .6)


def knot(f, k):
    """Five lines without lifting the crayon."""
    tips = around(5, 105, mess=.06)
    f.shape(tips[::2] + tips[1::2])
    f.face_on(oval(0, 45), .6)


def rays(f, k):
    """Crossing lines, or a sun."""
    disc = choice([0, uniform(.4, .65)])
    for tip in around(randint(8, 16) if disc else randint(4, 8), 105, mess=.06):
        f.line(curve([tip * disc, tip * rect(.6, gauss(0, .1)), tip]), 'ray')
    f.face_on(f.shape(oval(0, 105 * disc)) if disc else oval(0, 40))


# ---- fruits and pancakes

def outline(k):
    return dense(whole(k.half)) if k.corners or chance(.1) else curve(whole(k.half), True)


def thing(f, k):
    at = k.half[0] + 5j
    if k.top == 'stalk' and chance(.85):
        f.line([at, at + complex(uniform(-10, 14), -uniform(25, 45))], 'stalk', 'brown')
        if chance(.5):
            f.shape(oval(at + 24 - 28j, 24, 11, -.4), 'leaf', 'green')
    elif k.top == 'leaves':
        for x in (-40, -14, 14, 40):
            f.shape([at + x * .8 - 10, at + x * 1.3 - 40j, at + x * .8 + 10], 'leaf', 'green')
    shape = f.shape(outline(k))
    if k.top == 'rind' and chance(.8):  # and what is red begins at the same edge
        f.take_more_crayons()
        shape = f.shape([(p - at) * uniform(.78, .82) + at for p in shape], 'mark', choice(['red', 'red', 'pink']))
    if k.top == 'collar':
        zigzag = [at + complex(x * 20, abs(x) % 2 * 32 - abs(x) * 1.5) for x in range(-3, 4)]
        f.shape(zigzag + [at - 22j], 'mark', 'green') if chance(.6) else f.line(zigzag, 'mark', 'green')
    if k.seeds and chance(.7):
        seeds, colour = [-45 - 30j, -30j, 45 - 30j, -45 + 8j, 8j, 45 + 8j, 45j], choice(['black', None])
        if f.has_face or chance(.5):
            rim = uniform(.7, .85) if f.has_face else uniform(.3, .7)
            seeds = choices(sized(shape, rim), k=randint(2, 8))
        for seed in seeds:
            f.line([seed, seed + k.seeds], 'mark', colour)
    else:
        berries(f, k, shape)
    f.face_on(oval(*k.face) if k.face else shape, .9 if k.face else .5)
    if k.face:
        f.room *= uniform(.38, 1)  # a child's own face may fill more of it


def pile(f, k):
    """Seen from the side."""
    n, thick, wide = randint(2, 6), uniform(12, 26), uniform(75, 105)
    far, slides, straight = uniform(1.5, 2.1), choice([3, 9]), chance(.3)
    for i in range(n):
        at, half = complex(gauss(0, slides), (n / 2 - i - .5) * far * thick), wide * uniform(.92, 1.08)
        f.shape(box(at, half * 2, thick * 1.8) if straight else oval(at, half, thick))
    shape = oval(0, wide, thick * n * .9)
    berries(f, k, shape)
    f.face_on(shape)


def flower(f, k):
    r, n = uniform(38, 52), randint(5, 8)
    if chance(.4):
        f.line(curve([0, gauss(0, 15) + 120j, gauss(0, 25) + 240j]), 'stalk', 'green')
    petal = r * uniform(1.5, 2) * pi / n
    for at in around(n, r + petal * uniform(.7, 1)):
        f.shape(oval(at, petal), 'petal')
    disc = f.shape(oval(0, r), 'middle')
    if not f.has_face and chance(.2):
        for p in choices(sized(disc, .8), k=randint(5, 18)):
            f.line([p * uniform(0, 1)] * 2, 'mark', 'brown')
    else:
        berries(f, k, disc)
    f.face_on(disc)


def house(f, k):
    """With windows and a door, unless it has a face."""
    wide, high = uniform(55, 95), uniform(45, 90)
    if chance(.3):
        f.shape(box(complex(wide * .6, -high - 40), 22, 60), 'chimney', choice(['red', None]))
    f.shape([complex(-wide * uniform(1, 1.3), -high), complex(gauss(0, 8), -high - uniform(50, 100)),
             complex(wide * uniform(1, 1.3), -high)], 'roof', choice(['red', 'red', None]))
    wall = f.shape(box(0, wide * 2, high * 2))
    if not f.has_face:
        size, colour, crossed = uniform(.14, .25) * wide, choice([None, 'blue', 'yellow', 'black']), chance(.5)
        rows, in_row = choice([[-.4], [-.4], [-.5, .3]]), [[-.5, .5], [-.5, .5], [-.6, 0, .6], [0]]
        for at in [complex(x * wide, y * high) for y in rows for x in choice(in_row)]:
            f.shape(box(at, size * 2, size * 2) if chance(.9) else oval(at, size), 'mark', colour)
            if crossed:
                f.line([at - size, at + size], 'mark', colour)
                f.line([at - size * 1j, at + size * 1j], 'mark', colour)
        if chance(.75):
            tall = high * uniform(.5, .9)
            f.shape(box(complex(choice([0, 0, -.4, .4]) * wide, high - tall / 2), wide * uniform(.3, .5), tall), 'mark',
                    choice(['brown', 'red', None]))
    f.face_on(wall, .7)


def car(f, k):
    """Its wheels lie side by side, as eyes do."""
    shape = f.shape(outline(k))
    if not f.has_face and chance(.7):
        f.twice(f.shape, oval(complex(uniform(50, 70), 55), uniform(14, 26)), 'mark', choice(['black', None]))
        if chance(.6):
            f.twice(f.shape, box(-8, 30, 26), 'mark', choice(['blue', None]))
    f.face_on(oval(0, 66, 32), .9)


def grapes(f, k):
    n, r = randint(3, 5), uniform(26, 34)
    f.line([0, gauss(0, 10) - 60j], 'stalk', 'brown')
    for row in range(n):
        for i in range(n - row):
            f.shape(oval(complex(2 * i + row - n + 1, 1.7 * row) * r * .95, r), 'berry')
    f.face_on(oval(n * r * .45j, n * r * .8))


def crescent(f, k):
    turn, bend = rect(1, gauss(0, .9) if chance(.8) else pi / 2), uniform(.7, 1.15)

    def arc(thick, bend):
        return [turn * rect(140 + thick * sqrt(1 - (i / 9) ** 2), pi / 2 + bend * i / 9) for i in range(-9, 10)]
    f.shape(arc(k.thick, bend) + arc(-k.thick, bend)[::-1])
    f.face_on(arc(k.thick * .6, bend * .45) + arc(-k.thick * .6, bend * .45)[::-1], 1)


def cherry(f, k):
    r, top, places = uniform(44, 58), complex(uniform(-10, 40), -150), []
    for x in (-62, 62):
        at = complex(x, uniform(-10, 25))
        f.line(curve([at - r * .9j, at * .7 + top * .4, top]), 'stalk', 'green')
        f.face_on(f.shape(oval(at, r)))
        places += f.head + f.head[:1]
    if not f.has_face:  # either will do
        f.head = places


def spilled(f, k):
    shape = f.shape(curve(around(randint(5, 8), 90, mess=.15), True))
    berries(f, k, shape)
    f.face_on(shape, .5)


# ---- what children draw

IN_PROFILE = {2: 3, 1: 1}  # eyes
BEASTS = dict(
    cat=Kind(10, 'orange black brown', FOUR_LEGS, ears='pointed', tail='long', snout=0),
    dog=Kind(10, 'brown black orange', FOUR_LEGS, ears='hanging', tail='long'),
    rabbit=Kind(6, 'brown pink', FOUR_LEGS, ears='long', tail='puff', snout=0),
    mouse=Kind(3, 'brown blue', FOUR_LEGS, ears='big', tail='long'),
    bear=Kind(3, 'brown', FOUR_LEGS, ears='round', tail='puff'),
    elephant=Kind(7, 'blue violet', FOUR_LEGS, ears='huge', tail='long', snout=0, extras='trunk'),
    pig=Kind(3, 'pink', FOUR_LEGS, ears='pointed', tail='long'),
    cow=Kind(2, 'black brown', FOUR_LEGS, ears='side', tail='hair', extras='spots'),
    lion=Kind(6, 'orange yellow', FOUR_LEGS, ears='round', tail='long', snout=0, extras='mane'),
    fox=Kind(1.5, 'orange red', FOUR_LEGS, ears='pointed', tail='bushy'),
    horse=Kind(5, 'brown black', sideways, ears='pointed', tail='hair', neck=.5, snout=.9, head=.8,
               eyes=IN_PROFILE),
    unicorn=Kind(2, 'pink violet', sideways, ears='pointed', tail='hair', neck=.5, snout=.9, head=.8, extras='horn'),
    zebra=Kind(1, 'black', sideways, ears='pointed', tail='hair', neck=.4, snout=.8, head=.8, extras='stripes'),
    sheep=Kind(2, 'black yellow', sideways, ears='side', tail='puff', extras='wool'),
    giraffe=Kind(4, 'yellow', sideways, ears='horns', tail='long', neck=1.6, snout=.7, head=.7, legs=1.3,
                 extras='spots'),
    dinosaur=Kind(5, 'green', {sideways: 4, upright: 1, sitting: 1}, tail='thick', neck=.9, snout=.7, head=.7,
                  extras='spikes', eyes=IN_PROFILE),
    dragon=Kind(2, 'green red', {sideways: 4, sitting: 1}, tail='thick', neck=.6, snout=.8, head=.8,
                extras='spikes wings'),
    crocodile=Kind(1, 'green', sideways, tail='thick', snout=1.8, legs=.5, head=.6, body=.5, extras='spikes',
                   eyes=IN_PROFILE),
    turtle=Kind(3, 'green', {sideways: 1, turtle: 2}, tail='thick', legs=.4, head=.7, extras='spots'),
    bee=Kind(6, 'yellow yellow orange black', bee, extras='stripes', eyes=IN_PROFILE),
    monkey=Kind(1, 'brown', {upright: 3, only_head: 1}, ears='side', tail='long'),
    frog=Kind(1.5, 'green', {upright: 2, only_head: 1}, ears='round'),
    monster=Kind(12, ANY, {potato: 2, upright: 1, in_one: 2}, ears='horns', eyes={2: 3, 1: 4, 3: 4}),
    owl=Kind(2, 'brown', {upright: 1, in_one: 2}, ears='pointed'),
    penguin=Kind(2, 'black blue', {upright: 1, in_one: 2}),
    bird=Kind(5, 'blue red yellow', bird, eyes=IN_PROFILE),
    flamingo=Kind(1, 'pink', bird, neck=1, legs=1.6),
    fish=Kind(6, 'blue orange red green', fish, eyes=IN_PROFILE),
    butterfly=Kind(5, 'pink violet yellow blue', butterfly),
    snake=Kind(3, 'green', snake),
    snail=Kind(3, 'brown', snail),
    caterpillar=Kind(2, 'green', caterpillar),
    ladybird=Kind(3, 'red', crawler, ears='feelers', extras='spots'),
    spider=Kind(1.5, 'black brown', crawler),
    hedgehog=Kind(3, 'brown', {sideways: 1, hedgehog: 2}, legs=.4, snout=.8, head=.8, extras='spikes'))

ROBOTS = dict(robot=Kind(1, ANY, robot))

STARS = dict(star=Kind(1, 'yellow yellow yellow orange red blue', {star: 70, knot: 11, rays: 19}))

ROUND = [-95j, 67 - 67j, 95, 67 + 67j, 95j]
PEAR = [-112j, 34 - 92j, 42 - 45j, 74 + 10j, 70 + 70j, 98j]
BERRY = [-80j, 62 - 80j, 88 - 30j, 55 + 50j, 108j]
FRUITS = dict(
    apple=Kind(35, 'red green yellow', thing, half=[-72j, 38 - 92j, 88 - 55j, 96 + 5j, 62 + 78j, 82j], top='stalk'),
    orange=Kind(9, 'orange', thing, half=ROUND, top='stalk'),
    plum=Kind(3, 'violet blue', thing, half=[-95j, 52 - 67j, 76, 52 + 67j, 95j], top='stalk'),
    pear=Kind(10, 'green yellow', thing, half=PEAR, face=(20j, 44, 50), top='stalk'),
    strawberry=Kind(14, 'red', thing, half=BERRY, face=(0, 46, 42), top='collar', seeds=8j),
    pineapple=Kind(4, 'yellow', thing, half=[-80j, 50 - 62j, 66, 50 + 70j, 92j], top='leaves', seeds=30 + 30j),
    lemon=Kind(3, 'yellow', thing, half=[-62j, 50 - 52j, 95 - 12j, 118, 95 + 12j, 50 + 52j, 62j]),
    melon=Kind(10, 'green green red', thing, half=[-40j, 115 - 40j, 98 + 18j, 58 + 58j, 72j], corners=True, top='rind',
               seeds=8j),
    banana=Kind(14, 'yellow', crescent, thick=28),
    cherry=Kind(9, 'red', cherry),
    grapes=Kind(7, 'violet green', grapes))

BAKED = 'brown orange yellow'
SERVED = dict(berries=.8, served=.5)
PANCAKES = dict(
    round=Kind(45, BAKED, thing, half=ROUND, **SERVED),
    spilled=Kind(25, BAKED, spilled, **SERVED),
    heart=Kind(18, BAKED, thing, half=[-50j, 20 - 80j, 62 - 92j, 100 - 50j, 78 + 15j, 95j], face=(-8j, 58, 32),
               **SERVED),
    square=Kind(8, BAKED, thing, half=[-85j, 90 - 85j, 90 + 85j, 85j], corners=True, **SERVED),
    triangle=Kind(4, BAKED, thing, half=[-100j, 105 + 85j, 85j], face=(30j, 36, 32), corners=True, **SERVED),
    house=Kind(7, BAKED + ' red', house),
    pile=Kind(10, BAKED, pile, **SERVED),
    car=Kind(4, BAKED + ' red blue', car, half=[-62j, 42 - 60j, 62 - 14j, 112, 99 + 40j, 70 + 66j, 34 + 40j]),
    snowman=Kind(5, BAKED, thing, half=[-135j, 46 - 95j, 32 - 50j, 80 + 20j, 55 + 88j, 98j], face=(-92j, 27, 27)),
    flower=Kind(9, BAKED, flower),
    walking=Kind(5, BAKED, potato),
    moon=Kind(5, BAKED, crescent, thick=36),
    star=Kind(4, BAKED, star),
    mouse=Kind(10, BAKED, only_head, ears='big'),
    bear=Kind(5, BAKED, {only_head: 3, upright: 1}, ears='round'),
    rabbit=Kind(4, BAKED, only_head, ears='long'),
    cat=Kind(3, BAKED, only_head, ears='pointed'),
    fish=Kind(3, BAKED, fish),
    butterfly=Kind(1, BAKED, butterfly),
    dinosaur=Kind(1, BAKED, sideways, tail='thick', neck=.9, head=.7))


def drawing(number):
    random.seed(number)
    kinds, = choices([BEASTS, ROBOTS, STARS, FRUITS, PANCAKES], [25, 13, 12, 17, 33])
    name = pick({name: kind.often for name, kind in kinds.items()})
    kind = kinds[name]
    f = Figure(kind.colours, pick(kind.eyes))
    build = pick(kind.built) if isinstance(kind.built, dict) else kind.built
    build(f, kind)
    return f.svg(name)


def main():
    count, folder = int(sys.argv[1]), Path(sys.argv[2])
    folder.mkdir(parents=True, exist_ok=True)
    with Pool() as pool:
        for number, page in enumerate(pool.imap(drawing, range(count), 100)):
            (folder / f'{number:04}.svg').write_text(page)


if __name__ == '__main__':
    main()
