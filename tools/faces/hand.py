"""How a child draws a figure: its habits, its lines, its colouring in, its faces."""
from cmath import phase, rect
from dataclasses import dataclass
from math import pi, tau
from random import choice, choices, gauss, randint, random, randrange, uniform

from shapes import across, around, between, both, box, curve, dense, frame, middle, oval, sized, tube, visible

CRAYONS = dict(black='#33223F', red='#DB5547', pink='#FFA98F', orange='#F09A23', yellow='#FFC23D', green='#7CCB5E',
               teal='#2FB6AC', blue='#82C5E8', violet='#8F82D8', brown='#87543F')
PAPER = '#FFF7E8'  # left free
RINGED = 'ring', 'pupil', 'iris', 'lid'  # eyes


def chance(p):
    return random() < p


def pick(table=None, **words):
    """One of {this: 4, that: 1}, or of this=4, that=1, as often as the numbers say."""
    table = table or words
    return choices(list(table), list(table.values()))[0]


@dataclass
class Part:
    points: list
    name: str
    closed: bool
    colour: str = None  # its own, if the child has several crayons

    def apart(self):
        """Whether it stays a part of its own when the child draws all others in one outline."""
        return self.colour or not self.closed or self.name == 'mark'


def of_some_make(colour):
    """This crayon, as another box has it."""
    return '#' + ''.join(f'{round(min(255, max(0, int(colour[i:i + 2], 16) + gauss(0, 28)))):02X}' for i in (1, 3, 5))


class Figure:
    """What a child draws, part by part, the hindmost first, and this child's habits."""

    def __init__(self, colours, eyes=2):
        self.age = pick({3: 12, 4: 18, 5: 21, 6: 20, 7: 16, 8: 13})
        tidy = choice([1, 1, 1, uniform(0, .3)])
        self.shake = uniform(.5, 1.3) * (1.2 + .6 * (8 - self.age)) * tidy
        self.lumpy = uniform(.5, 1.5) * (.015 + .012 * (8 - self.age)) * tidy
        self.corners = pick({0: 90, 5: 2, 6: 3, 7: 3, 8: 2})  # of what others draw round
        self.again = chance(.12)  # each outline, as it wasn't good enough
        self.width = choice([uniform(1.5, 4), uniform(3, 7), uniform(6, 11), uniform(9, 14), uniform(13, 19)])
        self.filling = pick(none=33, scribble=42, spiral=3, full=22)
        self.outlines = self.filling == 'none' or chance(.75)
        self.gaps = choice([uniform(.8, 2.4), uniform(1.2, 3), uniform(2, 5)]) if self.outlines else uniform(.7, 1.1)
        self.gaps *= max(1, 4 / self.width)  # Nobody fills a page with a sharp pencil.
        self.crosses = chance(.1)  # Colours in twice, the second time across.
        self.layers = pick(through=9 - self.age, hidden=6, joined=self.age - 2)
        self.limbs = pick(stick=9 - self.age, tube=self.age - 1, oval=1) if self.layers != 'joined' else 'tube'
        self.crayons = pick(one=40, some=45, many=15)
        self.main = choice(colours.split()) if chance(.65) else choice(list(CRAYONS))
        self.ink = self.main if self.crayons == 'one' or chance(.4) else pick(black=7, brown=1, red=1, violet=1)
        self.has_face, self.eyes = chance(.5), eyes
        self.parts, self.colours, self.strokes, self.head = [], {}, [], None
        self.laid = []  # the eyes of a face made of berries

    def shape(self, points, name='body', colour=None):
        """A closed shape, as round or straight as this child makes it."""
        if self.corners and len(points) > 30:
            points = points[randrange(4)::len(points) // self.corners]
        at, points = middle(points), dense(points)
        lumps = [(gauss(0, self.lumpy) / n, n, uniform(0, tau)) for n in (1, 2, 3)]
        points = [at + (p - at) * (1 + sum(a * rect(1, (n + 1) * phase(p - at) + b).real for a, n, b in lumps))
                  for p in points]
        self.parts.append(Part(points, name, True, colour))
        return points

    def line(self, points, name='line', colour=None):
        self.parts.append(Part(points, name, False, colour))

    def twice(self, draw, points, *how):
        """Draws a shape, line or limb and its mirror image."""
        for points in both(points):
            draw(points, *how)

    def limb(self, line, width, name='leg', colour=None):
        """A leg, an arm, a neck or a tail."""
        if self.limbs == 'stick':
            self.line(line, name, colour)
        elif self.limbs == 'oval' and len(line) == 2:
            self.shape(between(*line, width * 1.2), name, colour)
        else:
            self.shape(tube(line, width), name, colour)

    def take_more_crayons(self):
        """For what wouldn't be seen in the one that all is coloured in with."""
        if self.crayons == 'one' and self.filling != 'none':
            self.crayons = 'some'

    def face_on(self, shape, by=.62):
        """Says that this shape is the head, or where else a face looks right."""
        self.head, self.room = sized(shape, by), by

    def move(self, to):
        """All points, each to where it belongs."""
        for points in [self.head, self.laid] + [part.points for part in self.parts]:
            points[:] = map(to, points)

    def colour(self, part):
        if self.crayons == 'one':
            return self.main
        if self.crayons == 'many' and part.name != 'body':
            return part.colour or self.colours.setdefault(part.name, choice(list(CRAYONS)))
        return part.colour or self.main

    # ---- onto the page

    def svg(self, name):
        """The finished page."""
        self.place()
        joined = [part for part in self.parts if self.layers == 'joined' and not part.apart()]
        marks = [part for part in self.parts if part.name == 'mark']
        groups = [[part] for part in self.parts if part not in joined + marks] + [joined] + [[part] for part in marks]
        for i, group in enumerate(groups):
            self.colour_in([part for part in group if part.closed])
            front = [part for part in sum(groups[i:], []) if part.closed and part.name != 'mark']
            for part in group:
                covers = [other.points for other in front if other is not part and self.layers != 'through']
                self.outline(part, covers)
        notes = {'kind': name, 'head': self.head}
        if self.laid:
            notes['eyes'] = self.laid
        elif self.has_face:
            notes |= self.face()
        if chance(.25):
            self.beside()
        low, high = frame([p for line, _, _ in self.strokes for p in line])
        scale = min(1, 460 / max((high - low).real, (high - low).imag))

        def text(points):
            points = [(p - (low + high) / 2) * scale + 256 + 256j for p in points]
            return ' '.join(f'{p.real:.1f},{p.imag:.1f}' for p in points)
        notes = ''.join(f' data-{key}="{note if isinstance(note, str) else text(note)}"' for key, note in notes.items())
        colours = {name: of_some_make(colour) for name, colour in CRAYONS.items()} | dict(paper=PAPER)
        paths = [f'<path d="M{text(line)}" stroke="{colours[colour]}" stroke-width="{width:.1f}"/>\n' if width else
                 f'<path d="M{text(line)}Z" fill="{colours[colour]}"/>\n' for line, colour, width in self.strokes]
        return ('<svg xmlns="http://www.w3.org/2000/svg" width="512" height="512" viewBox="0 0 512 512" fill="none" '
                f'stroke-linecap="round" stroke-linejoin="round"{notes}>\n{"".join(paths)}</svg>\n')

    def place(self):
        """Brings the figure to the page's size, leaning a little, and looking to either side."""
        lean, flip, stretch = rect(1, gauss(0, .06)), choice([-1, 1]), uniform(.86, 1.18)
        large, bent = gauss(0, .0008), gauss(0, .0006)  # what is above, and what is aside
        self.move(lambda p: complex(p.real * (1 - large * p.imag), p.imag + bent * p.real ** 2))
        low, high = frame([p for part in self.parts for p in part.points])
        scale = uniform(400, 460) / max((high - low).real * stretch, (high - low).imag / stretch)
        self.move(lambda p: complex(p.real * flip * stretch, p.imag / stretch) * scale * lean)

    def stroke(self, line, colour, width=0.0, shaky=1.0):
        """The line as this hand draws it, in slow and quick waves. Without a width, it's the edge of something full."""
        waves = [(gauss(0, self.shake) * size * shaky, tau / length, uniform(0, tau))
                 for length, size in ((300, 1), (120, .7), (40, .25))]
        way, last, shaken = 0, line[0], []
        for p in line:
            way, last = way + abs(p - last), p
            shaken.append(p + sum(rect(size, way * pace + start) for size, pace, start in waves))
        self.strokes.append((shaken, colour, width))

    def outline(self, part, covers):
        line = dense(part.points, False)
        if part.closed:
            if not self.outlines:
                return
            start, more = randrange(len(line)), choice([0, 0, 0, uniform(-.12, .1)])  # the ends don't meet, or cross
            line = (line[start:] + line[:start]) * 2
            line = line[:int(len(line) * (.5 + more / 2)) + 1]
        colour = self.ink if part.closed and (self.filling != 'none' or not part.colour) else self.colour(part)
        for piece in visible(line, covers) * (1 + self.again):
            self.stroke(piece, colour, self.width)

    def colour_in(self, parts):
        if not parts or self.filling == 'none':
            return
        if self.filling == 'scribble':
            for _ in range(1 + self.crosses):
                self.scribble([part.points for part in parts], self.colour(parts[0]))
            return
        for part in parts:
            line, colour, width = part.points, self.colour(part), 0
            if self.filling == 'spiral':
                at, width = middle(line), self.width
                low, high = frame(line)
                line *= max(2, round((high - low).real / width / self.gaps / 2))
                line = [at + (p - at) * (1 - i / len(line)) for i, p in enumerate(line)]
            self.stroke(line, colour, width)

    def scribble(self, shapes, colour):
        """To and fro across the shapes, with gaps and over the edge."""
        turn, width = rect(1, choice([gauss(.8, .25), gauss(-.8, .25), gauss(0, .2), gauss(pi / 2, .2)])), self.width
        shapes = [[p / turn for p in shape] for shape in shapes]
        low, high = frame(sum(shapes, []))
        y, end = low.imag + width / 2, high.imag - width / 2
        if self.outlines and chance(.15):  # it has had enough before all is full
            end -= (end - y) * uniform(.1, .5)
        lines, done, back = [], [], False
        while y < end:
            stretches = across(shapes, y)
            if len(stretches) != len(lines):
                lines = [[] for _ in stretches]
                done += lines
            for line, ends in zip(lines, stretches):
                ends = [complex(x + side * gauss(-width * .4, self.shake * 1.5), y + gauss(0, width * .15))
                        for x, side in zip(ends, (-1, 1))]
                line += ends[::-1] if back else ends
            y, back = y + width * self.gaps * uniform(.7, 1.3), not back
        rainbow = self.crayons == 'many' and chance(.5)
        for line in done:
            n = max(2, len(line) // randint(3, 7)) if rainbow else len(line)
            for i in range(0, len(line), n):
                piece = dense([p * turn for p in line[i:i + n + 1]], False, 20)
                self.stroke(piece, choice(list(CRAYONS)) if rainbow else colour, width, .7)

    def face(self):
        """Eyes, mostly a mouth, often a nose, if there's room. Returns what the page notes of them."""
        low, high = frame(self.head)
        head, whole = middle(self.head), min((high - low).real, (high - low).imag) / 2 / self.room
        if whole < 22:
            return {}
        r = whole * (choice([1, uniform(.5, 1.15), uniform(.3, 1)]) if whole > 60 else 1)
        at, turn = head + r * complex(gauss(0, .06), uniform(-.5, .1)), rect(1, gauss(0, .1))
        if r > 45 and chance(.3):  # not in the middle
            at += (whole - r * .55) * rect(uniform(0, 1), uniform(0, tau))
        heads = [self.colour(part) for part in self.parts if part.name == 'head']
        ground = (heads or [self.main])[-1] if self.filling != 'none' else None

        def crayon(*usual):
            if self.filling == 'full' and ground != 'yellow' and chance(.15):
                return 'paper'
            return choice([c for c in (usual if chance(.6) else CRAYONS) if c != ground] or ['yellow'])

        colour = crayon(self.ink, self.ink, 'black', 'black')
        pupil, width = crayon(colour), max(uniform(1.3, 4), min(self.width, r * .2) * choice([1, 1, uniform(.4, 1)]))
        apart = max(r * choice([uniform(.15, .65), uniform(.26, .46)]), width) * turn
        kind = (pick(dot=34, blob=10, ring=12, pupil=20, iris=10, lid=4, almond=5, curl=3, stroke=7, box=4, bow=13,
                     cross=5) if r > 45 else pick(dot=6, stroke=2, bow=2))
        size = max(width * .8, r * uniform(.08, .24) * (uniform(1, 2.2) if kind in ('bow', 'stroke', 'cross') else 1))
        eyes = [at - apart, at + apart]
        if self.eyes == 1:
            eyes, size = [at], size * uniform(1, 2.5)
            kind = pick(blob=1, ring=1, pupil=4) if r > 45 else 'dot'
        elif self.eyes == 3:
            eyes = choice([[at - apart * 1.3, at, at + apart * 1.3], eyes + [at - apart * uniform(.7, 1.3) * 1j]])
        is_free, above = kind in RINGED and chance(.5), r > 45 and pick(nothing=80, brow=8, lashes=12)
        tall, winks = choice([1, 1, uniform(.6, 1.8)]), r > 45 and chance(.07)
        for eye in eyes:
            eye, large = eye + complex(gauss(0, r * .03), gauss(0, r * .05)), size * uniform(.75, 1.3)
            if is_free:
                self.stroke(oval(eye, large * 1.3, large * 1.3 * tall), 'paper', 0, .3)
            self.eye(pick(bow=3, stroke=1, cross=1) if winks else kind, eye, large, tall, colour, pupil, width)
            winks = False
            if above == 'brow':
                self.stroke([eye - size * (1 + 2j), eye + size * (1 - 2.3j)], colour, width * .7, .3)
            elif above == 'lashes':
                for lash in (-2.2, -1.6, -.9):
                    lash *= -1 if kind == 'bow' else 1
                    self.stroke([eye + rect(size * 1.4, lash), eye + rect(size * 2.2, lash)], colour, width * .6, .3)
        notes = {'eyes': [at - apart, at + apart]}
        if chance(.1) and self.eyes == 2:
            return notes | {'mouth': 'no'}
        room = whole * .75 - (at - head).imag
        mouth = uniform(r * .3, min(r * 1.25, max(room, r * .4))) * turn * 1j
        if r > 45 and chance(.45):
            self.nose(at + mouth * uniform(.4, .6), max(width * .5, r * uniform(.03, .12)), crayon(colour), width)
        if r > 45 and chance(.12):
            cheek, line = crayon('pink', 'red'), choice([0, width])
            for x in (-1.3, 1.3):
                self.stroke(oval(at + apart * x + mouth * .7, r * uniform(.06, .13)), cheek, line, .3)
        half = min(r * choice([uniform(.1, .65), uniform(.2, .45), uniform(.2, 1)]),
                   whole - abs(at + mouth - head) * .6)
        self.mouth(at + mouth, half, crayon(colour, colour, 'red'), crayon('red', 'pink'), width)
        return notes

    def eye(self, kind, at, size, tall, colour, pupil, width):
        if kind == 'stroke':
            self.stroke([at - size * 1j, at, at + size * 1j], colour, width, .3)
        elif kind == 'bow':
            self.stroke(curve([at - size, at - size * choice([-.9, 1, 1, 0]) * 1j, at + size]), colour, width, .3)
        elif kind == 'cross':
            for tip in (size * (1 + 1j), size * (1 - 1j)):
                self.stroke([at - tip, at, at + tip], colour, width, .3)
        elif kind == 'box':
            self.stroke(dense(box(at, size * 2.4, size * 2.2)), colour, choice([0, width * .8]), .3)
        elif kind == 'almond':
            for lid in (1j, -1j):
                self.stroke(curve([at - size * 1.7, at + size * lid, at + size * 1.7]), colour, width * .7, .3)
            self.stroke(oval(at, size * .6), pupil, 0, .1)
        elif kind == 'curl':
            self.stroke([at + rect(size * 1.3 * i / 20, i * .7) for i in range(21)], colour, width * .7, .3)
        if kind in RINGED:
            ring = oval(at, size * 1.3, size * 1.3 * tall)
            self.stroke(ring, colour, width * .8, .3)
            if kind == 'lid':
                self.stroke([at - size * 1.2, at + size * 1.2], colour, width * .8, .3)
                at += size * .5j
            elif kind == 'iris':
                self.stroke(sized(ring, .65), pupil, 0, .3)
                pupil = 'black'
            if kind != 'ring':
                at += size * rect(uniform(0, .5), uniform(0, tau))
                self.stroke(oval(at, size * uniform(.25, .6)), pupil, 0, .1)
        elif kind in ('dot', 'blob'):
            size = size if kind == 'blob' else max(width * .7, size * .3)
            self.stroke(oval(at, size, size * tall), colour, 0, .1)

    def nose(self, at, size, colour, width):
        kind = pick(dot=6, ring=1, line=2, hook=1, nostrils=1)
        if kind == 'nostrils':
            for x in (-size, size):
                self.stroke(oval(at + x, size * .5), colour, 0, .1)
        elif kind in ('dot', 'ring'):
            self.stroke(oval(at, size), colour, 0 if kind == 'dot' else width * .7, .1)
        else:
            hook = [at + size * (1.5 + 1j)] if kind == 'hook' else []
            self.stroke([at - size * 2j, at + size * 1j, *hook], colour, width, .3)

    def mouth(self, at, half, colour, inside, width):
        kind = pick(bow=50, open=32, wave=8, laughing=16, lips=6, teeth=6, w=4)
        if kind == 'open':
            self.stroke(oval(at, half * .6, half * uniform(.3, .9)), colour, choice([0, width, width]), .3)
        elif kind == 'wave':
            n, high = randint(4, 9), half * uniform(.1, .3) * 1j
            self.stroke([at + half * (2 * i / n - 1) + high * (-1) ** i for i in range(n + 1)], colour, width, .3)
        elif kind in ('laughing', 'lips'):
            upper = at + half * (uniform(-.3, .3) if kind == 'lips' else 0) * 1j
            line = curve([at - half, at + half * uniform(.3, 1.2) * 1j, at + half]) + [upper]
            if chance(.6):
                self.stroke(line, inside, 0, .3)
            self.stroke(line + line[:1], colour, width, .3)
            for x in (-.6, -.3, 0, .3, .6) if chance(.25) else ():
                self.stroke([at + half * x, at + half * (x + .3j)], colour, width * .6, .3)
        elif kind == 'w':
            self.stroke(curve([at + half * p for p in (-1, -.5 + .5j, 0, .5 + .5j, 1)]), colour, width, .3)
        elif kind == 'teeth':
            corners = box(at, half * 2, half * .8)
            self.stroke(dense(corners + corners[:1]), colour, width * .7, .3)
            for x in (-.5, 0, .5):
                self.stroke([at + half * (x - .4j), at + half * (x + .4j)], colour, width * .7, .3)
        else:
            bend, half = half * gauss(pick({.5: 45, .9: 12, 0: 20, -.5: 15}), .12) * 1j, half * rect(1, gauss(0, .17))
            self.stroke(curve([at - half, at + bend, at + half]), colour, width, .3)
            if chance(.1):  # with its tongue out
                tongue = oval(at + bend + half * .3j, abs(half) * .25, abs(half) * .4)
                self.stroke(tongue, inside, choice([0, width]), .3)
            if chance(.1):  # with dimples
                for end in (-half, half):
                    self.stroke([at + end * (1 - .2j), at + end * (1 + .2j)], colour, width, .3)

    def beside(self):
        """A sun or flower, grass or a name next to the figure."""
        low, high = frame([p for line, _, _ in self.strokes for p in line])
        at = complex(choice([low.real - uniform(30, 60), high.real + uniform(30, 60)]), low.imag + uniform(-30, 99))
        if chance(.3):
            at = complex(uniform(low.real, high.real), low.imag - uniform(45, 70))
        kind, size = pick(sun=8, flower=4, grass=2, name=4, cloud=3, fork=2), uniform(13, 34)
        colour = choice(['yellow', 'red', 'orange'])
        if kind == 'sun':
            self.stroke(oval(at, size), choice(['yellow', colour]), choice([0, 8]), .5)
            for ray in around(choice([0, randint(5, 10), randint(5, 10)]), 1):
                self.stroke([at + (size + 6) * ray, at + (size + 22) * ray], colour, 8, .3)
        elif kind == 'flower':
            self.stroke([at + size * 1j, at + size * 5j], 'green', 8)
            for petal in around(randint(4, 7), size):
                self.stroke(oval(at + petal, size * .55), choice([colour, 'pink']), choice([0, 7]), .3)
            self.stroke(oval(at, size * .5), choice(['yellow', 'brown']), 0, .3)
        elif kind == 'cloud':
            for part in (-1, 0, 1):
                self.stroke(oval(at + size * part, size, size * .7), choice(['blue', self.ink]), choice([0, 8]), .5)
        elif kind == 'fork':
            self.stroke([at - size * 2j, at + size * 4j], self.ink, 8, .5)
            self.stroke([at - size * (1 + 2j), at - size, at + size, at + size * (1 - 2j)], self.ink, 8, .5)
        elif kind == 'grass':
            xs = range(int(low.real), int(high.real), 21)
            self.stroke([complex(x, high.imag + 16 + x % 2 * 18) for x in xs], 'green', 8)
        else:
            letters = [40j, 0, 20 + 40j, 20], [0, 40j, 20 + 40j], [40j, 10, 20 + 40j], [10, 10 + 40j]
            for i in range(4):
                self.stroke([at + p + 32 * i for p in choice(letters)], self.ink, 8, .5)
